namespace Velmora.Game.Account;

/// <param name="IsUnreachable">The server has refused nothing, it did not answer: the same attempt may succeed later.</param>
/// <param name="OtherClub">The account has a club already, this one. Nothing has changed: the guest decides whether he leaves his own for it.</param>
/// <param name="MustWait">After too many wrong passwords the server tries none for a while, not even the right one.</param>
/// <param name="IsTooNew">A newer version has stored the player. He has been told, and his key is still good.</param>
public readonly record struct LoginResult(bool Success, bool IsUnreachable = false, string? OtherClub = null, bool MustWait = false, bool IsTooNew = false);
