using Velmora.Server.Changes;
using Velmora.Server.Content;
using Velmora.Server.Players;

namespace Velmora.Server.Events;

/// <summary>Stage tokens are good until the shop of their event closes. What is left then turns into coins, also for who comes back only in a later event.</summary>
sealed class StageTokens(World world, EventCalendar calendar, Switches switches) : ICatchUp
{
    public bool IsDue(Player player, DateTimeOffset now) => HasSpoilt(player, now) || calendar.StageShopUntil(player, now) > player.Events.StageTokensUntil;

    public void CatchUp(Transaction transaction, Player player)
    {
        if (HasSpoilt(player, transaction.Now) && player.Wallet.Remove(Currency.WorldStage, out var tokens))
            player.Earn(Currency.Coins, tokens * world.Economy.StageEvent.CoinsPerToken);
        if (calendar.StageShopUntil(player, transaction.Now) is { } closes && closes > player.Events.StageTokensUntil)
            player.Events.StageTokensUntil = closes;
    }

    bool HasSpoilt(Player player, DateTimeOffset now) => switches.Events && player.Amount(Currency.WorldStage) > 0 && now >= player.Events.StageTokensUntil;
}
