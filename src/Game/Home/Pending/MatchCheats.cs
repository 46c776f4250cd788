namespace Velmora.Game.Home;

/// <summary>What developers can change about a match. No panel sets it yet.</summary>
public static class MatchCheats
{
    public static bool OverrideMatchInteractionsEnabled { get; set; }
    public static bool MatchInteractionsEnabled { get; set; }
    public static bool UsePlaceholderNarrative { get; set; }
    public static bool UseRandomTraitsEnabled { get; set; }
}
