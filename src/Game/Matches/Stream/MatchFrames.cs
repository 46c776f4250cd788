/*
 * Translates parsed stream messages into the game's events, without keeping any state.
 * MatchWebSocket uses ToShortMatchEvent and QuickMatchWebSocket uses ToLeagueEvent; both rely on
 * DeedOf for the outcome names. A null tells the stream to raise no event, while an exception ends
 * up in MatchStream, which logs it and goes on.
 */
using System.Globalization;
using static Velmora.Game.Matches.MatchWebSocketMessages;

namespace Velmora.Game.Matches;

/// <summary>Makes events of the streams' messages. A message of an unknown kind gives none; a broken one throws.</summary>
public static class MatchFrames
{
    /// <summary>
    /// The type is settled first, so an unknown kind gives null even without a narrative, while a
    /// known kind without one throws.
    /// </summary>
    public static EventData? ToShortMatchEvent(Data data)
    {
        if (TypeOf(data) is not { } type) return null;
        var narrative = data.Narrative ?? throw new FormatException("A match event has no narrative.");
        // Only the first build-up action counts. It is read apart from the deed: a goal with no
        // actor gets minute 0 and an empty first id, yet keeps its second footballer and traits.
        var buildUp = data.Event?.Footballer?.BuildUpActions?.FirstOrDefault();
        // without its actor nothing of the footballer's part counts
        var deed = data.Event?.Footballer is { OutcomeAction.ActorIds: [_, ..] } footballer ? footballer : null;
        return new()
        {
            MomentId = data.MomentId,
            Type = type,
            IsHome = deed?.OutcomeAction!.Team == "home",
            Time = int.TryParse(deed?.Time, CultureInfo.InvariantCulture, out var minute) ? minute : 0,
            HomeIntensity = deed?.HomeIntensityScore ?? 0,
            AwayIntensity = deed?.AwayIntensityScore ?? 0,
            Footballer1Id = deed?.OutcomeAction!.ActorIds![0] ?? "",
            Footballer2Id = buildUp?.ActorIds?.FirstOrDefault() ?? "",
            TacticalTraits = buildUp == null ? [] : buildUp.TacticalTraits,
            Narrative = narrative.Data,
        };
    }

    /// <summary>
    /// League messages are flat and carry the minute as a number. Saves and misses are dropped, and
    /// phase names such as "MatchEnd" give null because only DeedOf is asked.
    /// </summary>
    public static EventData? ToLeagueEvent(Data data) => DeedOf(data.EventType) is { } type and not (MatchEventType.Save or MatchEventType.Miss)
        ? new() { Type = type, Footballer1Id = data.LeagueFootballerId, IsHome = data.Team == "home", Time = data.Minute }
        : null;

    static MatchEventType? TypeOf(Data data) => data.EventType switch
    {
        "PhaseEvent" => PhaseOf(Outcome(data.Event?.Phase?.OutcomeAction)),
        "FootballerEvent" => DeedOf(Outcome(data.Event?.Footballer?.OutcomeAction)),
        _ => null,
    };

    /// <summary>
    /// A missing action throws, but an action with an unknown or null name passes through and
    /// becomes null in the switches below.
    /// </summary>
    static string? Outcome(OutcomeAction? action) => (action ?? throw new FormatException("A match event has no outcome.")).OutcomeActionType;

    static MatchEventType? PhaseOf(string? outcome) => outcome switch
    {
        "MatchStart" => MatchEventType.FirstHalfStart,
        "FirstHalfEnd" => MatchEventType.FirstHalfEnd,
        "SecondHalfStart" => MatchEventType.SecondHalfStart,
        "MatchEnd" => MatchEventType.SecondHalfEnd,
        _ => null,
    };

    static MatchEventType? DeedOf(string? outcome) => outcome switch
    {
        "Goal" => MatchEventType.Goal,
        "Save" => MatchEventType.Save,
        "Miss" => MatchEventType.Miss,
        "Injury" => MatchEventType.Injury,
        "YellowCard" => MatchEventType.CardYellow,
        "RedCard" => MatchEventType.CardRed,
        _ => null,
    };
}
