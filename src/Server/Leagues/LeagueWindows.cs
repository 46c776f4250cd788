using Velmora.Server.Content;
using Velmora.Server.Events;

namespace Velmora.Server.Leagues;

/// <summary>When a league can be played. Most always can; that of the stage events only with them.</summary>
sealed class LeagueWindows(EventCalendar calendar)
{
    /// <summary>So long after its end the matches of a season that is on the screen can still be played.</summary>
    static readonly TimeSpan Grace = TimeSpan.FromHours(1);

    /// <summary>The window that is open, or the next; none for a league without one.</summary>
    public Stage? Of(League league, DateTimeOffset now) => league.StageOnly ? calendar.NextStage(now) : null;

    public bool IsOpen(League league, DateTimeOffset now) => Of(league, now - Grace) is not { } window || window.Start <= now;
}
