namespace Velmora.Game.Home;

/// <summary>What developers can change about a season. No panel sets it yet.</summary>
public static class LeaguesCheats
{
    /// <summary>Every match runs as if the player hurried it.</summary>
    public static bool SpeedRunLeagueMatches { get; set; }
}
