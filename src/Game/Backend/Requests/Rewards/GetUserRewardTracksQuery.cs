/*
 * Reads the reward tracks of the kind given, with their tasks and the rewards of both. The kind is
 * the request's only variable, and the answer is a wrapper around the list of tracks.
 */
using Newtonsoft.Json;

namespace Velmora.Game.Backend;

/// <summary>The player's reward tracks of one kind.</summary>
public sealed class GetUserRewardTracksQuery(RewardTrackType type) : BackendQuery<RewardTracks>(
    "rewardTracks",
    $$"""
    query RewardTracks ($input: RewardTrackType!) { rewardTracks { userRewardTracks(rewardTrackType: $input) {
      {{RewardSelection.Track}}
      tasks { {{RewardSelection.Task}} objectiveType rewards { {{RewardSelection.AnyReward}} } }
      rewards { {{RewardSelection.AnyReward}} }
    } } }
    """,
    new { input = type });

/// <summary>
/// A null in the answer is skipped instead of assigned, so the list keeps its empty default and can
/// be looped over without a null check.
/// </summary>
[JsonObject(ItemNullValueHandling = NullValueHandling.Ignore)]
public sealed class RewardTracks
{
    public List<UserRewardTrack> UserRewardTracks { get; set; } = [];
}

public enum RewardTrackType
{
    ANY = -1,
    TALENT_SCOUT = 0,
    SEASON_REWARDS = 1,
    LEAGUE_REWARDS = 2,
    DUELO_EVENT = 3,
    SOCIAL_REFERRALS = 4,
}
