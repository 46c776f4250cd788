using System.ComponentModel;

namespace Velmora.Game.Social;

/// <summary>What developers can change about the feed of profiles.</summary>
public sealed class SocialCheats
{
    /// <summary>Every page is asked for with <see cref="NextCursor"/>.</summary>
    [Category("Social")]
    public bool ForceNextCursor { get; set; }

    [Category("Social")]
    public int NextCursor { get; set; }
}
