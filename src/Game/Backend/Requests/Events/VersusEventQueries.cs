/*
 * Lists the versus events, tells which of them the player has joined, loads the teams and joins a
 * side. The requests build their query text from the constants of VersusSelection, so a change
 * there reaches several of them at once. Joining sends only a team id, and its answer brings the
 * event back with the points of its teams. All requests here are quiet.
 */
using Newtonsoft.Json;
using static Velmora.Game.Backend.VersusSelection;

namespace Velmora.Game.Backend;

static class VersusSelection
{
    public const string Team = "teamId eventId teamName divisionBackgroundUrl leaderName leaderPicUrl currentPoints";
    public const string Head = "eventId startTime endTime eventName eventBackgroundUrl";
    /// <summary>
    /// Head stands apart from the teams because joining selects Head too, but only the id and
    /// points of each team.
    /// </summary>
    public const string Whole = $$"""{{Head}} teams { {{Team}} }""";
    /// <summary>
    /// Puts the event and the player's part in it side by side, the shape that PlayerEvent is read
    /// from.
    /// </summary>
    public const string Joined = $$"""event { {{Whole}} } player { teamId playerPointsContributed rewardsClaimed }""";
}

/// <summary>The versus event that runs, and those to come.</summary>
public sealed class GetVersusEventDueloXEventsQuery() : BackendQuery<List<VersusEventData>>(
    "events.dueloXEvents", $$"""query Events { events { dueloXEvents { {{Whole}} } } }""")
{
    public override bool IsQuiet => true;
}

/// <summary>Those that the player has joined.</summary>
public sealed class GetVersusEventDueloXPlayerEventsQuery() : BackendQuery<List<PlayerEvent>>(
    "events.dueloXPlayerEvents", $$"""query Events { events { dueloXPlayerEvents { {{Joined}} } } }""")
{
    public override bool IsQuiet => true;
}

/// <summary>
/// The path stops at "events", one level above the field. An event that the player hasn't joined
/// thus arrives as a response whose PlayerEvent is null, instead of the whole result being null.
/// </summary>
public sealed class GetVersusEventDueloXPlayerActiveEventQuery(string eventId) : BackendQuery<GetVersusEventDueloXPlayerActiveEventResponse>(
    "events", $$"""query Events($eventId:String!) { events { dueloXPlayerEvent(input: { eventId:$eventId}) { {{Joined}} } } }""", new { eventId })
{
    public override bool IsQuiet => true;
}

/// <param name="PlayerEvent">None when the player hasn't joined it.</param>
public sealed record GetVersusEventDueloXPlayerActiveEventResponse([JsonProperty("dueloXPlayerEvent")] PlayerEvent? PlayerEvent);

public sealed class GetVersusEventDueloXTeamsQuery(string eventId) : BackendQuery<List<VersusEventTeams>>(
    "events.dueloXTeams", $$"""query Events($eventId:String!) { events { dueloXTeams(input: { eventId:$eventId}) { {{Team}} } } }""", new { eventId })
{
    public override bool IsQuiet => true;
}

/// <summary>Joins a side.</summary>
public sealed class UpdateVersusEventDueloXTeamsChosenQuery(string teamId) : BackendMutation<JoinEvent>(
    "events.joinEvent",
    $$"""mutation Events($teamId:String!) { events { joinEvent(input: { teamId: $teamId }) { joinEventRewardBundleId event { {{Head}} teams { teamId currentPoints } } } } }""",
    new { teamId })
{
    public override bool IsQuiet => true;
}

/// <summary>
/// Either part can be null, so check the bundle id and the event separately.
/// </summary>
public sealed record JoinEvent(string? JoinEventRewardBundleId, VersusJoinEvent? Event);

/// <param name="VersusEventTeams">Their points are without the reward for joining.</param>
public sealed record VersusJoinEvent(string EventId, DateTime StartTime, DateTime? EndTime, [JsonProperty("teams")] List<VersusEventTeams>? VersusEventTeams);
