using Velmora.Game.Backend;

namespace Velmora.Game.Leagues;

/// <summary>A step of a league's prestige track.</summary>
/// <param name="MinimumPointThreshold">What the step before asks for.</param>
/// <param name="PointProgress">The player's points in the league.</param>
public sealed record LeagueRewardConfig(string RewardId, int MinimumPointThreshold, int PointProgress, int PointRequired, List<RewardEntry> Rewards)
{
    /// <summary>The server's word: "COMPLETED" is reached and not yet claimed.</summary>
    public string Status { get; set; } = "";
}
