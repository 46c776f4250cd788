/*
 * Splits a match's events at the half-time whistles and turns each half around, so that its latest
 * event stands first; the order of the list alone decides the half.
 */
using Velmora.Game.Matches;
using static Velmora.Game.Matches.MatchWebSocketMessages;

namespace Velmora.Game.MatchScreens;

/// <summary>What happened in each half, the latest first, without the whistles that start and end it.</summary>
public sealed record KeyEventHalves(IReadOnlyList<KeyEventData> First, IReadOnlyList<KeyEventData> Second)
{
    public static KeyEventHalves Of(IReadOnlyList<KeyEventData> events)
    {
        // A SecondHalfStart counts only after the FirstHalfEnd; if either is missing, the second
        // half stays empty.
        var rest = events.SkipWhile(one => one.Type != MatchEventType.FirstHalfEnd).SkipWhile(one => one.Type != MatchEventType.SecondHalfStart);
        return new(Half(events, MatchEventType.FirstHalfStart, MatchEventType.FirstHalfEnd), Half(rest, MatchEventType.SecondHalfStart, MatchEventType.SecondHalfEnd));
    }

    /// <summary>
    /// From start, goal, card, end it makes card, goal.
    /// </summary>
    static List<KeyEventData> Half(IEnumerable<KeyEventData> events, MatchEventType start, MatchEventType end) =>
        [.. events.TakeWhile(one => one.Type != end).Where(one => one.Type != start).Reverse()];
}
