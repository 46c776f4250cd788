namespace Velmora.Game.Leagues;

/// <summary>When a league can be played. Most have no window, and are always open.</summary>
public static class LeagueWindow
{
    public static bool IsLimited(this LeagueConfig league) => league is { LeagueStartTime: not null, LeagueEndTime: not null };

    public static bool IsWithinWindow(this LeagueConfig league, DateTime now) => league.LeagueStartTime <= now && now < league.LeagueEndTime;

    public static bool IsOpenNow(this LeagueConfig league, DateTime now) => league.LeagueStartTime == null || league.IsWithinWindow(now);

    public static bool IsTimeLocked(this LeagueConfig league, DateTime now) => league.IsLimited() && !league.IsWithinWindow(now);
}
