/*
 * Pins the rules by which squad cards are proposed, counted and sorted. Most cases go through
 * QuickSwipe.Propose, which gets a pool of cards, the wanted area, the card looked at and whether
 * that card comes from the collection, and returns one card or null. The others check how a
 * trait's effects become team stats and in what order cards are offered. Card builds the cards
 * from the short notation.
 */
using static Velmora.Game.Backend.EPitchAreaType;

namespace Velmora.Tests;

public class SquadRuleTests
{
    /// <summary>A card is "name:area:second area:rating:stamina:level". The one looked at has 70, stamina 50 and level 2; a striker is wanted.</summary>
    [Theory]
    [InlineData(ST, false, "a:ST::75:60:1 b:ST::80:60:1 c:ST::70:99:5", "b")]
    [InlineData(ST, false, "a:ST::75:60:1 b:ST::90:40:1", "b")]
    [InlineData(ST, false, "a:ST::75:60:1 b:ST::90:10:3", "a")]
    [InlineData(ST, false, "a:ST::80:60:1 b:ST::80:50:3", "a")]
    [InlineData(ST, false, "a:ST::75:50:1 b:LW:ST:90:99:5", "a")]
    [InlineData(ST, false, "a:ST::90:40:1 b:LW:ST:91:99:1", "a")]
    [InlineData(ST, false, "a:ST::60:99:5 b:CM::99:99:5", null)]
    [InlineData(CM, false, "a:ST::61:99:1", "a")]
    [InlineData(CM, false, "a:ST::60:99:1", null)]
    [InlineData(GK, false, "a:ST::40:99:1", "a")]
    [InlineData(CM, false, "a:LW:ST:70:99:1", null)]
    [InlineData(ST, true, "a:ST::65:40:1 b:ST::60:40:1", "b")]
    [InlineData(ST, true, "a:ST::70:40:1 b:LW:ST:69:50:2", "b")]
    [InlineData(CM, true, "a:ST::70:40:1 b:ST::71:10:1", "a")]
    public void The_quick_swap_proposes_the_greatest_gain(EPitchAreaType own, bool isFromCollection, string pool, string? proposed)
    {
        var proposal = QuickSwipe.Propose(pool.Split(' ').Select(Card), ST, Card($"own:{own}::70:50:2"), isFromCollection);

        Assert.Equal(proposed, proposal?.FootballerId);
    }

    /// <summary>
    /// Were the AM out of place in CM, it would count as 60 and the card with 69 would win. The DM
    /// with 75 beats the CM with 71, so it too counts as a primary CM.
    /// </summary>
    [Theory]
    [InlineData("a:CM::69:99:5", null)]
    [InlineData("a:CM::71:99:5 b:DM::75:40:1", "b")]
    public void Who_plays_before_or_behind_the_centre_is_at_home_there(string pool, string? proposed) =>
        Assert.Equal(proposed, QuickSwipe.Propose(pool.Split(' ').Select(Card), CM, Card("own:AM::70:50:2"), isFromCollection: false)?.FootballerId);

    [Fact]
    public void A_boosted_trait_counts_its_last_effect_on_a_stat_cut_towards_zero()
    {
        var trait = new TacticalTrait
        {
            Effects = [new() { Mechanic = EMechanic.STATS_DEFENSE, Value = 9 }, new() { Mechanic = EMechanic.STATS_DEFENSE, Value = -3.7f }, new() { Mechanic = EMechanic.OVR, Value = 1.9f }],
        };

        // The later defence effect replaces the 9 instead of adding to it. The cut comes before
        // the multiplier: -3.7 becomes -3 and then -6, where doubling first would give -7. In the
        // same way 1.9 becomes 1 and then 2.
        Assert.Equivalent(new SquadTeamStats { TeamDef = -6, TeamOvr = 2 }, SquadService.GetModifiedStats(trait, multiplier: 2));
    }

    [Fact]
    public void Cards_are_offered_by_area_and_rating()
    {
        var cards = "a:CM::60:0:1 b:LW:ST:70:0:1 c:ST::50:0:1 d:CM::80:0:1".Split(' ').Select(Card).ToList();

        Assert.Equal("cbda", string.Concat(FootballerSorts.PitchAreaFootballersSort(cards).Select(card => card.FootballerId)));
        // For ST the primary c comes before the secondary b, although b has the higher rating. The
        // two that fit neither way stand as a before d, although d is rated 80 and a 60.
        Assert.Equal("cbad", string.Concat(FootballerSorts.PrimarySecondaryPositionFootballersSort(cards, ST).Select(card => card.FootballerId)));
    }

    static UserFootballer Card(string text)
    {
        var parts = text.Split(':');
        // Stamina below 20 gives the red colour, so 10 in a case means a tired card.
        return new()
        {
            FootballerId = parts[0],
            Stamina = int.Parse(parts[4]),
            StaminaUiColor = int.Parse(parts[4]) < 20 ? "Red" : "Green",
            CardData = new()
            {
                UserCardId = parts[0],
                PrimaryPitchArea = Enum.Parse<EPitchAreaType>(parts[1]),
                SecondaryPitchAreas = parts[2] == "" ? [] : [Enum.Parse<EPitchAreaType>(parts[2])],
                OverallRating = int.Parse(parts[3]),
                Level = int.Parse(parts[5]),
            },
        };
    }
}
