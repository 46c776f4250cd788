namespace Velmora.Game.PlayerStore;

/// <summary>What has happened since the player signed in, and isn't stored anywhere.</summary>
sealed class PlayerVisit
{
    public bool HasFinishedTutorial { get; set; }
    public bool IsLeftInPeace { get; set; }
    public bool JustGainedXp { get; set; }
    public bool HasSeenDivisions { get; set; }
}
