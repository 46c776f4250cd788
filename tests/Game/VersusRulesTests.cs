/*
 * Checks the pure rules of the versus event with plain numbers: how points fill the reward track,
 * where the indicator stands, which pack is shown and who leads. No clock, window or service is
 * needed, and the track of 100, 200 and 400 points is only read.
 */
namespace Velmora.Tests;

public class VersusRulesTests
{
    static readonly List<RewardTrackTask> Track = [new() { Target = 100 }, new() { Target = 200 }, new() { Target = 400 }];

    /// <summary>
    /// The first segments are worth a quarter each, whatever their length in points: 150 gives 0.25
    /// + 0.5 * 0.25 = 0.375, and 399 gives 0.5 + 0.995 * 0.25 = 0.74875. Reaching the last target
    /// jumps to 1, and more points change nothing.
    /// </summary>
    [Theory]
    [InlineData(0, 0, 0, 0, 0, 0)]
    [InlineData(50, 0, 0.125, 0.5, 0, 0)]
    [InlineData(100, 1, 0.25, 1, 0, 0)]
    [InlineData(150, 1, 0.375, 1, 0.5, 0)]
    [InlineData(399, 2, 0.74875, 1, 1, 0.995)]
    [InlineData(400, 3, 1, 1, 1, 1)]
    [InlineData(900, 3, 1, 1, 1, 1)]
    public void Points_fill_the_track_segment_by_segment(int points, int level, double fill, double first, double second, double third)
    {
        var filled = VersusTrack.GetNormalizeFillAmount(Track, points);
        Assert.Equal((level, fill), (VersusTrack.GetLevel(Track, points), Math.Round(filled, 9)));
        Assert.Equal([first, second, third], Enumerable.Range(0, 3).Select(step => VersusTrack.GetItemFill(Track, step, filled)));
    }

    /// <summary>
    /// The numbers fit 11.4 units per percent away from an even share: 55 to 45 gives 57. The lean
    /// is capped at 114, so 75 percent goes no further, and no points at all count as even.
    /// </summary>
    [Theory]
    [InlineData(0, 100, -114)]
    [InlineData(50, 50, 0)]
    [InlineData(0, 0, 0)]
    [InlineData(300, 100, 114)]
    [InlineData(55, 45, 57)]
    public void The_ball_leans_with_the_scores_but_never_far(int left, int right, int x) => Assert.Equal(x, VersusStanding.GetIndicatorX(VersusStanding.GetShare(left, right)));

    /// <summary>
    /// The last two cases give numbered packs whose keys carry no win or lose part, unlike the lost
    /// ones above.
    /// </summary>
    [Theory]
    [InlineData(VersusEventType.DueloXmas2024, TeamSide.Right, true, "")]
    [InlineData(VersusEventType.DueloXmas2024, TeamSide.Right, false, "duelo_xmas_south_lose")]
    [InlineData(VersusEventType.DueloTorvane, TeamSide.Left, false, "duelo_torvane_goat_lose")]
    [InlineData(VersusEventType.DueloIndonesia, TeamSide.Left, true, "duelo_1_pack")]
    [InlineData(VersusEventType.DueloVireya, TeamSide.Right, false, "duelo_2_pack")]
    public void The_prize_looks_like_edition_side_and_outcome(VersusEventType edition, TeamSide side, bool hasWon, string key) =>
        Assert.Equal(key, VersusStanding.GetPackKey(edition, side, hasWon));

    [Fact]
    public void A_tie_goes_to_the_right_side() =>
        Assert.Equal(TeamSide.Right, new VersusEventData { VersusEventTeams = [new() { CurrentPoints = 7 }, new() { CurrentPoints = 7 }] }.LeadingSide);
}
