namespace Velmora.Game.App;

/// <summary>The player has confirmed that he signs out. Whoever holds anything of him forgets it.</summary>
/// <param name="IsReplaced">He hasn't asked for it: another has signed in in his place, and is on his way home.</param>
public readonly record struct LogOutEvent(bool IsReplaced = false);
