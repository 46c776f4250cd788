/*
 * Works out a match's score, lead and result from its events, adding one goal at a time. Home
 * goals count as the player's own.
 */
using Velmora.Game.Matches;
using static Velmora.Game.Matches.MatchWebSocketMessages;

namespace Velmora.Game.Seasons;

/// <summary>A score, from the player's side.</summary>
public readonly record struct Goals(int Own, int Opponent)
{
    /// <summary>Below 0 when the player is behind.</summary>
    public int Lead => Own - Opponent;

    public EMatchResult Result => Lead > 0 ? EMatchResult.Win : Lead < 0 ? EMatchResult.Lost : EMatchResult.Draw;

    /// <summary>
    /// Goals at home, away and home run 1:0, 1:1, 2:1, and the last is the score. No goals give
    /// 0:0, a draw.
    /// </summary>
    public static Goals Of(IEnumerable<EventData> events) => Running(events).LastOrDefault();

    /// <summary>The score after each goal.</summary>
    public static IEnumerable<Goals> Running(IEnumerable<EventData> events)
    {
        var score = new Goals();
        foreach (var goal in events.Where(moment => moment.Type == MatchEventType.Goal)) yield return score = score.With(goal);
    }

    public Goals With(EventData goal) => goal.IsHome ? new(Own + 1, Opponent) : new(Own, Opponent + 1);
}
