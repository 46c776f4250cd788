namespace Velmora.Game;

/// <param name="CompletedFtue">The player has the tutorial behind him.</param>
/// <param name="IsUnreachable">The server has refused nothing, it did not answer: the same attempt may succeed later.</param>
public readonly record struct LoginResult(bool Success, bool CompletedFtue = false, bool IsUnreachable = false);
