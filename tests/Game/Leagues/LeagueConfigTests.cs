/*
 * Checks how league data becomes what the game works with: the place of points on the prestige
 * track, the card demands of a tier and the colour of a story.
 */
using Autofac;
using Avalonia.Media;

namespace Velmora.Tests;

public class LeagueConfigTests
{
    /// <summary>
    /// The steps start at 0, 100 and 250 and end at 100, 250 and 500. With 180 points the second
    /// step is under way: 250 required, 100 as threshold, next index 1. Exactly 100 already belongs
    /// to that step. From 500 on, the last step stays the next one and the threshold is 0.
    /// </summary>
    [Theory]
    [InlineData(0, 100, 0, 0)]
    [InlineData(100, 250, 100, 1)]
    [InlineData(180, 250, 100, 1)]
    [InlineData(500, 500, 0, 2)]
    [InlineData(520, 500, 0, 2)]
    public void Points_have_their_place_on_the_prestige_track(int points, int required, int threshold, int next)
    {
        var track = new PrestigeTrack([new("a", 0, points, 100, []), new("b", 100, points, 250, []), new("c", 250, points, 500, [])]);
        Assert.Equal((points, required, threshold, next), (track.Points, track.RequiredPoints, track.MinThreshold(-1), track.NextIndex(-1)));
        // -1 asks for the track's own points; any other number, here 120, is placed instead of
        // them, so the result is the same in each case.
        Assert.Equal((100, 1), (track.MinThreshold(120), track.NextIndex(120)));
    }

    [Fact]
    public void A_prestige_track_without_steps_has_no_next_one() => Assert.Equal((0, -1), (new PrestigeTrack([]).Points, new PrestigeTrack([]).NextIndex(-1)));

    [Fact]
    public void Demands_that_cannot_be_read_are_left_out_and_a_tier_without_any_for_cards_has_none()
    {
        // Only the first demand can be read: its type may be in small letters, but "many" is no
        // number and "Shoes" no known type.
        var asked = new UnlockRequirement { CardRequirements = [new("min_ovr", "75", 3, 60), new("MIN_OVR", "many", 1, null), new("Shoes", "42", 1, null)] };
        Tier[] tiers = [new() { Id = 7, UnlockRequirement = asked }, new() { Id = 8, UnlockRequirement = new() { MinimumClubLevel = 5 } }];
        using var scope = new ContainerBuilder().Build();

        var config = new LeagueConfigBuilder(scope).CreateConfigs([new() { LeaguesInfos = [new() { ID = 5, Tiers = [.. tiers] }, new() { ID = 2 }] }]);

        // Given as 5 and 2, the leagues are expected in the order of their ids.
        Assert.Equal([2, 5], config.Leagues.Select(league => league.Id));
        Assert.True(config.FindTierConfig(7)!.Requirements is [OverallRequirement { MinimumOverall: 75, CardAmount: 3 }]);
        // A club level is no card demand, so the list is empty and not null.
        Assert.Empty(config.FindTierConfig(8)!.Requirements);
    }

    /// <summary>
    /// The data puts opacity last, Avalonia's Color.Parse first, so the 80 moves to the front. A
    /// text without opacity is not read as opaque: like an empty one, it gives the default colour.
    /// </summary>
    [Theory]
    [InlineData("#C8102E80", "#80C8102E")]
    [InlineData("", "#7DFF6161")]
    [InlineData("#C8102E", "#7DFF6161")]
    public void A_story_has_its_colour_with_the_opacity_last(string told, string shown) =>
        Assert.Equal(Color.Parse(shown), new OnboardingStoryConfig(new() { TextDisplayColorHex = told }).TextDisplayColor);
}
