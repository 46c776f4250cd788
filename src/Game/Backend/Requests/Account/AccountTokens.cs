namespace Velmora.Game.Backend;

/// <param name="Access">Proves the account for a short while.</param>
/// <param name="Refresh">Gets new tokens, also after a restart. For a guest it is the only key to the game.</param>
public sealed record AccountTokens(string Access, string? Refresh);
