namespace Velmora.Game.PlayerStore;

/// <summary>A feature that opens when the player's club has reached a level.</summary>
public sealed class FeatureUnlockData
{
    public bool Unlocked { get; set; }

    /// <summary>What the player was last shown.</summary>
    public bool LastUnlockedState { get; set; }

    public int ClubLevel { get; init; }
}
