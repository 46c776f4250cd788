namespace Velmora.Game.Account;

/// <param name="IsUnreachable">The server has refused nothing, it did not answer: the same attempt may succeed later.</param>
/// <param name="OtherClub">The account has a club already, this one. Nothing has changed: the guest decides whether he leaves his own for it.</param>
/// <param name="MustWait">After too many wrong passwords the server tries none for a while, not even the right one.</param>
public readonly record struct LoginResult(bool Success, bool IsUnreachable = false, string? OtherClub = null, bool MustWait = false);
