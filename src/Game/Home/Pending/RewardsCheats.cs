namespace Velmora.Game.Home;

/// <summary>The match whose rewards developers can work on. No panel reads it yet.</summary>
public static class RewardsCheats
{
    public static string? MatchId { get; set; }
    public static string? UserId { get; set; }
}
