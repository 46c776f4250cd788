using Velmora.Game.Leagues;

namespace Velmora.Game.Seasons;

/// <summary>Which rewards of a season stand on its track, where, and which a result wins.</summary>
public static class SeasonTrackRules
{
    const double REWARD_TRACK_RIGHT_MARGIN = 50;

    /// <summary>One for each number of points. A key that was won before, and has opened its door, is left out.</summary>
    public static IEnumerable<SeasonRewardConfig> Shown(IEnumerable<SeasonRewardConfig> rewards, int bestSeasonPoints, Func<SeasonRewardConfig, bool> isUnlocked) =>
        rewards.Where(reward => reward.PointRequired > 0 && !(WasWon(reward, bestSeasonPoints) && isUnlocked(reward))).DistinctBy(reward => reward.PointRequired);

    public static IEnumerable<SeasonRewardConfig> Crossed(IEnumerable<SeasonRewardConfig> rewards, int from, int to, int bestSeasonPoints) =>
        rewards.Where(reward => from < reward.PointRequired && reward.PointRequired <= to && !WasWon(reward, bestSeasonPoints));

    public static double Place(int points, int maximum, double width) => Math.Clamp(width * points / maximum, 0, width - REWARD_TRACK_RIGHT_MARGIN);

    static bool WasWon(SeasonRewardConfig reward, int bestSeasonPoints) =>
        reward.RewardKind is ELeagueRewardType.LEAGUE_TIER_UNLOCK or ELeagueRewardType.LEAGUE_UNLOCK && reward.PointRequired <= bestSeasonPoints;
}
