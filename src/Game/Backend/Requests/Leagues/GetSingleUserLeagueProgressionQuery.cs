/*
 * Asks for one league's progress in full: the shared league, upgrade and tier selections, and also
 * the season's times, the current tier's best points and summary, and the season targets of the
 * next tier.
 */
namespace Velmora.Game.Backend;

/// <summary>
/// The id is nested twice, since the variable and the field of its input object share a name: "7"
/// goes out as userLeagueId: { userLeagueId: "7" }.
/// </summary>
public sealed class GetSingleUserLeagueProgressionQuery(string userLeagueId) : BackendQuery<UserLeague>(
    "leagues.userLeague",
    $$"""
    query Leagues ($userLeagueId:GetUserLeagueInput!) { leagues { userLeague(input: $userLeagueId) {
      {{LeagueSelection.League}} {{LeagueSelection.Upgrade}} startTime endTime
      currentTier { {{LeagueSelection.Tier}} bestSeasonPoints seasonSummary { {{LeagueSelection.Summary}} } }
      nextTierSeasonRewardTrack { seasonTargets { objectiveType targetValue rewards { {{RewardSelection.AnyReward}} } } }
    } } }
    """,
    new { userLeagueId = new { userLeagueId } });
