namespace Velmora.Game.Account;

/// <param name="IsUnreachable">The server has refused nothing, it did not answer: the same attempt may succeed later.</param>
/// <param name="OtherClub">The account has a club already, this one. Nothing has changed: the guest decides whether he leaves his own for it.</param>
public readonly record struct LoginResult(bool Success, bool IsUnreachable = false, string? OtherClub = null);
