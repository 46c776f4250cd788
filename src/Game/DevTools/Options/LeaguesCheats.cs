using System.ComponentModel;

namespace Velmora.Game.DevTools;

public sealed class LeaguesCheats
{
    /// <summary>Every match of a season runs as if the player hurried it.</summary>
    public static bool SpeedRunLeagueMatches { get; set; }

    [Category("Leagues")]
    public bool ToggleSpeedRunLeagueMatches { get => SpeedRunLeagueMatches; set => SpeedRunLeagueMatches = value; }
}
