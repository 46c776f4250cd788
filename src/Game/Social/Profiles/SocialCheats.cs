namespace Velmora.Game.Social;

/// <summary>What developers can change about the feed of profiles.</summary>
public sealed class SocialCheats
{
    /// <summary>Every page is asked for with <see cref="NextCursor"/>.</summary>
    public bool ForceNextCursor { get; set; }

    public int NextCursor { get; set; }
}
