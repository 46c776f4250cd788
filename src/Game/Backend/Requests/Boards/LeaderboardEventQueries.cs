/*
 * Covers the partner event from lookup to partnership: the running event, one by its id, those
 * that have ended, the player behind an invite code and the acceptance of that code. The first
 * argument of each request is the dotted path to its result and follows the nesting of the query
 * text, so the two must change together. Looking up an invite code and accepting it take the same
 * code and event id, but only the acceptance is a mutation.
 */
using Velmora.Game.App;

namespace Velmora.Game.Backend;

/// <summary>The partner event that runs now.</summary>
public sealed class FetchActiveLeaderboardEventQuery() : BackendQuery<LeaderboardActiveEvent>(
    "events.getRotatingPlayerActiveEvent", $$"""query Events { events { getRotatingPlayerActiveEvent { {{Members}} } } }""")
{
    /// <summary>
    /// Position uses this twice, for the user and for the partner, so a field added here is fetched
    /// for both.
    /// </summary>
    const string User = "userId username rank userPoints crestUrl";
    const string Position = $$"""totalPoints user { {{User}} } partner { {{User}} }""";

    /// <summary>
    /// Shared with FetchSpecificLeaderboardEventQuery, hence internal: both requests fill a
    /// LeaderboardActiveEvent and must select the same fields. Position also appears twice, once
    /// for the player's own place and once for the rows of the board.
    /// </summary>
    internal const string Members = $$"""
        status leaderboard { inviteCode rewardBundleId rewardsProcessed userPosition { {{Position}} } leaderboard { {{Position}} } }
        event { id eventId activityType name localizationKeyName startTime endTime rankRewards { rank reward { {{RewardSelection.AmountOrPack}} } } }
        """;
}

/// <summary>Nothing, and no error, for an unknown id.</summary>
public sealed class FetchSpecificLeaderboardEventQuery(string eventId) : BackendQuery<LeaderboardActiveEvent>(
    "events.getRotatingPlayerEvent",
    $$"""query Events ($input: GetRotatingPlayerEventInput!) { events { getRotatingPlayerEvent(input: $input) { {{FetchActiveLeaderboardEventQuery.Members}} } } }""",
    new { input = new { eventId } });

/// <summary>The partner events that have ended.</summary>
public sealed class FetchLastLeaderboardEventQuery(DateTime now) : BackendQuery<List<RotatingEvent>>(
    "events.getRotatingEvents",
    "query Events ($input: RotatingEventFilters) { events { getRotatingEvents(input: $input) { id endTime } } }",
    new { input = new { minStartTime = (string?)null, maxEndTime = DataUtil.ToRfc3339String(now) } });

/// <summary>
/// Holds just the two fields that the query for ended events selects; the details of an event need
/// a request of their own.
/// </summary>
public sealed record RotatingEvent(string Id, DateTime? EndTime);

/// <summary>Nothing, and no error, for a code that is nobody's.</summary>
public sealed class FetchPlayerFromInviteCodeQuery(string inviteCode, string eventId) : BackendQuery<string>(
    "events.getRotatingEventPartnerByInviteCode.username",
    "query Events($input: RotatingEventPartnerByInviteCodeInput!) { events { getRotatingEventPartnerByInviteCode(input: $input) { username } } }",
    new { input = new { inviteCode, eventId } });

/// <summary>
/// The result is typed as object, so no partner name is offered to the caller. The name is still
/// selected because GraphQL requires at least one field on an object result.
/// </summary>
public sealed class AcceptPartnershipQuery(string inviteCode, string eventId) : BackendMutation<object>(
    "events.acceptRotatingEventPartnerInvitation",
    "mutation Events($input: RotatingLeaderboardInviteInput!) { events { acceptRotatingEventPartnerInvitation(input: $input) { partnerUsername } } }",
    new { input = new { inviteCode, eventId } });

/// <summary>For developers: an event of this kind begins now.</summary>
public sealed class StartNewLeaderboardEventCheatQuery(LeaderboardEventType type) : BackendMutation<object>(
    "debug",
    "mutation Debug($input: DebugStartRotatingEventInput!) { debug { startNewRotatingEvent(input: $input) } }",
    new { input = new { eventId = (int)type } });
