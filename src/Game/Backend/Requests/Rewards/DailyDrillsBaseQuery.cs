/*
 * Reads the weekly goals and the daily drills in one request. The result path stops at their
 * common parent, so both land in one response.
 */
namespace Velmora.Game.Backend;

/// <summary>The drills of the day and the goals of the week.</summary>
public sealed class DailyDrillsBaseQuery() : BackendQuery<DailyDrillsBaseResponse>("rewardTracks", $$"""
    query RewardTracks { rewardTracks {
      userWeeklyGoals { {{RewardSelection.Track}} rewardTrackType tasks { {{RewardSelection.Task}} {{Rewards}} } {{Rewards}} }
      userDailyDrills { {{RewardSelection.Track}} tasks { {{RewardSelection.Task}} objectiveType {{Rewards}} } {{Rewards}} }
    } }
    """)
{
    /// <summary>
    /// Used for the rewards of single tasks as well as for those of the whole track.
    /// </summary>
    const string Rewards = $$"""rewards { {{RewardSelection.AmountOrPack}} }""";

    public override bool IsQuiet => true;
}

/// <summary>
/// Either half may be null, so check each on its own.
/// </summary>
public sealed record DailyDrillsBaseResponse(UserDailyDrills? UserDailyDrills, UserWeeklyGoals? UserWeeklyGoals);
