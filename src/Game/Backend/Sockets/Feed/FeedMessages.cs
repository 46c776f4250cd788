/*
 * Defines the typed messages of the match feed: each concrete record fixes its type name and
 * carries a payload, or none. WSManager finds the record by the type in the envelope and builds it
 * from the whole envelope, so the payload comes from its data field. A new message needs a record
 * here and an entry in WSManager.WebSocketMessageTypes under the same name.
 */
using Newtonsoft.Json;

namespace Velmora.Game.Backend;

// The messages of a match that is told in words, each with what it carries.

/// <summary>Marks a failure of the server.</summary>
public abstract record ServerErrorMessage<TPayload>(string Type, TPayload Data) : WebSocketMessage<TPayload>(Type, Data), IServerErrorMessage;

/// <summary>
/// Lets code recognise a server error without knowing the payload type of the generic base.
/// </summary>
public interface IServerErrorMessage;

public sealed record BackendErrorWsMessage(BackendErrorWsPayload Data) : ServerErrorMessage<BackendErrorWsPayload>("error", Data);

/// <summary>
/// Matching by name ignores case but not the underscore, so is_critical has to be named.
/// </summary>
public sealed record BackendErrorWsPayload(string Kind, string Description, [property: JsonProperty("is_critical")] bool IsCritical);

public sealed record FirstHalfFinishedWsMessage(FirstHalfFinishedWsPayload Data) : WebSocketMessage<FirstHalfFinishedWsPayload>("firstHalfFinished", Data);

public sealed record FirstHalfFinishedWsPayload(int HalfTimeInterval);

public sealed record HalfTimeReachedWsMessage() : WebSocketMessage("halfTimeReached");

/// <summary>
/// The type is spelled with a small t, unlike "halfTimeReached", and the lookup is case-sensitive.
/// </summary>
public sealed record HalfTimeStartedWsMessage(HalfTimeStartedWsPayload Data) : WebSocketMessage<HalfTimeStartedWsPayload>("halftimeStarted", Data);

public sealed record HalfTimeStartedWsPayload(int HalfTimeInterval, string HalfTimeIntervalExpires);

public sealed record HalfTimeActionsWsMessage(SubstitutionsWsPayload Data) : WebSocketMessage<SubstitutionsWsPayload>("halfTimeActions", Data);

public sealed record IntervalActionsWsMessage(SubstitutionsWsPayload Data) : WebSocketMessage<SubstitutionsWsPayload>("intervalActions", Data);

/// <summary>
/// Shared by the half-time and interval messages; only the message type tells them apart.
/// </summary>
public sealed record SubstitutionsWsPayload(IReadOnlyList<Substitution> Substitutions);

/// <summary>
/// Either id can be null, so check both before swapping footballers.
/// </summary>
public sealed record Substitution(string? ReplacedFootballerId, string? SubstituteFootballerId);

public sealed record MatchReactionWsMessage(ReactionWsPayload Data) : WebSocketMessage<ReactionWsPayload>("matchReaction", Data);

public sealed record OpponentReactionWsMessage(ReactionWsPayload Data) : WebSocketMessage<ReactionWsPayload>("opponentReaction", Data);

public sealed record ReactionWsPayload(int MomentId, string ReactionType, string Identifier);

public sealed record NarrativeMomentWsMessage(NarrativeMomentWsPayload Data) : WebSocketMessage<NarrativeMomentWsPayload>("narrativeMoment", Data);

/// <summary>
/// GoalEvent and OtherEvent can both be null. SubMoments is worked out from Narrative on each read:
/// "Shot@ Saved@" gives "Shot" and "Saved", and a null Narrative gives an empty list.
/// </summary>
public sealed record NarrativeMomentWsPayload(string? Narrative, int MomentId, int HomeIntensity, int AwayIntensity, int Minute, MatchGoal? GoalEvent, MatchEvent? OtherEvent)
{
    /// <summary>The steps in which the moment is told; "@" parts them.</summary>
    [JsonIgnore] public IReadOnlyList<string> SubMoments => [.. (Narrative ?? "").Split('@', StringSplitOptions.RemoveEmptyEntries).Select(step => step.Trim())];
}

public sealed record NarrativeFinishedWsMessage() : WebSocketMessage("narrativeFinished");

public sealed record SecondHalfFinishedWsMessage() : WebSocketMessage("secondHalfFinished");
