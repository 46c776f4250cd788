/*
 * Carries what a player bought, sold or claimed, as when Buyback announces a CardSold.
 */
using Velmora.Server.Players;

namespace Velmora.Server.Shop;

sealed record ItemBought(Player Player, Ware Ware);

/// <summary>The card is gone already.</summary>
sealed record CardSold(Player Player, OwnedCard Card, int Coins);

sealed record FreeGemsClaimed(Player Player, int Gems);
