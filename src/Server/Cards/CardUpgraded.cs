using Velmora.Server.Players;

namespace Velmora.Server.Cards;

/// <param name="Card">At its new level.</param>
sealed record CardUpgraded(Player Player, OwnedCard Card);
