using Velmora.Server.Players;

namespace Velmora.Server.Accounts;

/// <summary>A player has got a new game token: his game has started.</summary>
sealed record SignedIn(Player Player);
