using Newtonsoft.Json;
using Velmora.Game.Backend;

namespace Velmora.Game.Matches;

/// <summary>What travels on the streams of division and league matches, and the event that the game makes of it.</summary>
public static class MatchWebSocketMessages
{
    public enum MatchEventType
    {
        CardYellow = 0,
        CardRed = 1,
        Goal = 2,
        Injury = 3,
        Save = 4,
        Miss = 5,

        /// <summary>Made by the game itself when the second half starts.</summary>
        Substitution = 6,

        FirstHalfStart = 7,
        SecondHalfStart = 8,
        FirstHalfEnd = 9,
        SecondHalfEnd = 10,

        /// <summary>A league match couldn't be played.</summary>
        Error = 11,
    }

    /// <summary>
    /// One moment of a match. On the stream the first footballer is the one who acts; in the events of <see cref="ShortMatchService"/> the first
    /// is the player's and the second the opponent's, and <see cref="IsHome"/> tells that the player's acted.
    /// </summary>
    public sealed class EventData
    {
        public int MomentId { get; init; }
        public bool IsHome { get; init; }

        /// <summary>The last word of a league match.</summary>
        public bool IsEndOfMatch { get; init; }

        /// <summary>The minute.</summary>
        public int Time { get; init; }

        public int HomeIntensity { get; init; }
        public int AwayIntensity { get; init; }
        public MatchEventType Type { get; init; }
        public string? Footballer1Id { get; set; }
        public string? Footballer2Id { get; set; }

        /// <summary>The traits that acted in the build-up.</summary>
        public List<TacticalTrait>? TacticalTraits { get; init; }

        /// <summary>The commentary, line by line. Of an error, the server's reason.</summary>
        public List<string>? Narrative { get; set; }
    }

    // from the server

    public sealed record Message(string? Type, int Version, Data? Data);

    /// <param name="HalfTimeInterval">Seconds.</param>
    /// <param name="Message">Why a league match couldn't be played.</param>
    public sealed record Data(
        int MomentId, int Minute, string? Team, [JsonProperty("footballerId")] string? LeagueFootballerId, string? EventType,
        int HalfTimeInterval, Event? Event, Narrative? Narrative, string? Message = null);

    public sealed record Event(Footballer? Footballer, Phase? Phase);

    public sealed record Footballer(
        string? Time,
        [JsonProperty("home_intensity_score")] int HomeIntensityScore,
        [JsonProperty("away_intensity_score")] int AwayIntensityScore,
        [JsonProperty("outcome_action")] OutcomeAction? OutcomeAction,
        [JsonProperty("build_up_actions")] List<BuildUpAction?>? BuildUpActions);

    public sealed record Phase([JsonProperty("outcome_action")] OutcomeAction? OutcomeAction);

    public sealed record OutcomeAction(
        [JsonProperty("actor_ids")] List<string>? ActorIds, [JsonProperty("outcome_action_type")] string? OutcomeActionType, string? Team);

    public sealed record BuildUpAction(
        [JsonProperty("actor_ids")] List<string>? ActorIds, [JsonProperty("tactical_traits")] List<TacticalTrait>? TacticalTraits);

    /// <param name="ActorId">The footballer through whom the trait acted.</param>
    public sealed record TacticalTrait([JsonProperty("actor_id")] string ActorId, [JsonProperty("id")] int TraitId, TraitEffect Effect);

    public sealed record TraitEffect([JsonProperty("stat")] EFootballerStatType StatType, [JsonProperty("modifier")] int ModifierValue);

    public sealed record Narrative(List<string>? Data);

    // to the server

    public sealed record SubstitutionsMessage(SubstitutionData Data) : WebSocketMessage<SubstitutionData>("halfTimeActions", Data);

    public sealed record InjurySubstitutionsMessage(SubstitutionData Data) : WebSocketMessage<SubstitutionData>("intervalActions", Data);

    public sealed record SkippedEventMessage(SkippedEventData Data) : WebSocketMessage<SkippedEventData>("skippedEvent", Data);

    public sealed record SubstitutionData(IReadOnlyList<SubstitutionDataEntry> Substitutions);

    public sealed record SubstitutionDataEntry(string? ReplacedFootballerId, string? SubstituteFootballerId);

    public sealed record SkippedEventData(int SkippedMomentId);
}
