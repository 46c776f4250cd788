/*
 * Sells the shop's goods and hands out the day's free gems. Ordered goods take two steps:
 * PrepareOrder notes a ware and its price on the player, and CompleteOrder finds that ware again,
 * sells it and stores the resulting ids for OrderData. Daily deals and league packs need no order.
 * All these sales end in Sell, which checks the limit, takes the price, counts the purchase and
 * gives the goods, in that order. Free gems have no ware, so they are counted and paid out apart.
 */
using Velmora.Server.Changes;
using Velmora.Server.Content;
using Velmora.Server.GraphQl;
using Velmora.Server.Players;
using Velmora.Server.Rewards;

namespace Velmora.Server.Shop;

/// <summary>Buying. Price and goods change hands together; a pack then waits among the player's rewards until it is opened.</summary>
sealed class Till(World world, Shelves shelves, RewardGiver rewards) : IOperations
{
    public const string FreeGems = "free-gems";

    const int OrdersKept = 20;

    public sealed record OrderInput(string Currency, string[]? PackIds = null, string[]? CurrencyPackIds = null, string[]? MixedPacksIds = null, string[]? UserCardIds = null);
    public sealed record CompleteInput(string OrderId);
    public sealed record IdInput(string Id);
    public sealed record DealInput(string DailyDealId, string Currency);
    public sealed record LeaguePackInput(int LeagueId, string MachineName);

    [Mutation("shop.prepareOrder")]
    public object PrepareOrder(Transaction transaction, Player player, OrderInput input)
    {
        // The lists are joined, so it doesn't matter which one holds the id; two ids in different
        // lists are refused, just like none.
        string[] ids = [.. input.PackIds ?? [], .. input.CurrencyPackIds ?? [], .. input.MixedPacksIds ?? [], .. input.UserCardIds ?? []];
        if (ids is not [var id])
            throw new Refusal("An order is for one thing.");
        var ware = Find(shelves.All(player, transaction.Now), id, input.Currency);
        var order = new Order(Guid.NewGuid().ToString(), ware.Id, ware.Cost.Price, ware.Cost.Currency);
        player.Shop.Orders.Add(order);
        // The 21st order pushes out the oldest, paid or not, and that one can then be neither
        // completed nor read.
        if (player.Shop.Orders.Count > OrdersKept)
            player.Shop.Orders.RemoveAt(0);
        return new { id = order.Id };
    }

    /// <summary>An order that is paid stays as it is.</summary>
    [Mutation("shop.completeOrder")]
    public object CompleteOrder(Transaction transaction, Player player, CompleteInput input)
    {
        var orders = player.Shop.Orders;
        var order = orders.Find(own => own.Id == input.OrderId) ?? throw new Refusal("This order isn't known.", "order_unknown");
        if (order.PackIds is null)
        {
            // The ware must still be on sale at the noted price: an order made at 500 finds
            // nothing once the ware costs 400, and is refused rather than charged differently.
            var ware = Find(shelves.All(player, transaction.Now).Where(sold => sold.Cost.Price == order.Price), order.Ware, order.Currency);
            // Goods without a pack or card give an empty list, because null means unpaid and would
            // let the order be charged again. If Sell refuses, the order stays unpaid.
            orders[orders.IndexOf(order)] = order with { PackIds = Sell(transaction, player, ware) is { } pack ? [pack] : [] };
        }
        return new { id = order.Id };
    }

    [Query("shop.getOrderData")]
    public object OrderData(Player player, IdInput input) =>
        new { userPackIds = player.Shop.Orders.Find(order => order.Id == input.Id)?.PackIds ?? throw new Refusal("This order isn't paid.", "order_not_paid") };

    [Mutation("shop.purchaseDailyDeal")]
    public object BuyDeal(Transaction transaction, Player player, DealInput input) =>
        new { userCardId = Sell(transaction, player, Find(shelves.Deals(player, transaction.Now), input.DailyDealId, input.Currency)) };

    [Mutation("shop.purchaseLeaguePack")]
    public object BuyLeaguePack(Transaction transaction, Player player, LeaguePackInput input) =>
        new { userPackId = Sell(transaction, player, Find(shelves.LeaguePacks(player, transaction.Now).Where(ware => ware.Pack!.League == input.LeagueId), input.MachineName)) };

    [Mutation("shop.claimFreeGems")]
    public object ClaimFreeGems(Transaction transaction, Player player)
    {
        if (player.Shop.Count(FreeGems, transaction.Now) > 0)
            throw new Refusal("Today's gems are taken.", "sold_out");
        player.Shop.Take(FreeGems, transaction.Now, Days.Tomorrow(transaction.Now));
        player.Earn(Currency.Gems, world.Economy.FreeGems.Gems);
        transaction.Announce(new FreeGemsClaimed(player, world.Economy.FreeGems.Gems));
        return new { success = true };
    }

    /// <summary>
    /// Without a currency the first ware with this id wins, whatever it is sold for.
    /// </summary>
    static Ware Find(IEnumerable<Ware> wares, string id, string? currency = null) =>
        wares.FirstOrDefault(ware => ware.Id == id && (currency ?? ware.Cost.Currency) == ware.Cost.Currency) ?? throw new Refusal("This isn't for sale now.", "not_for_sale");

    /// <returns>The id of the player's new pack or card, when there is one.</returns>
    string? Sell(Transaction transaction, Player player, Ware ware)
    {
        var now = transaction.Now;
        // This comes before Pay, so that nobody is charged for a ware that is then refused.
        // Without a limit only a rival can stand in the way.
        if (!ware.IsLeftFor(player, now))
            throw new Refusal("You can't have more of this.", "sold_out");
        if (!player.Pay(ware.Cost))
            throw new Refusal("You can't pay for this.", "not_enough");
        // Only limited wares are counted, so a ware that serves as another's Rival needs a limit
        // of its own. The count gets an end: tomorrow for a daily ware, else the ware's own end,
        // if it has one.
        if (ware.Limit is not null)
            player.Shop.Take(ware.Id, now, ware.IsDaily ? Days.Tomorrow(now) : ware.End ?? DateTimeOffset.MaxValue);
        foreach (var (currency, amount) in ware.Amounts)
            player.Earn(currency, amount);
        var id = ware.Pack is { } pack ? rewards.GrantPack(player, pack.Key) : ware.Footballer is { } footballer ? Sign(player, footballer, now) : null;
        transaction.Announce(new ItemBought(player, ware));
        return id;
    }

    static string Sign(Player player, Footballer footballer, DateTimeOffset now)
    {
        player.Cards.Add(new() { Id = Guid.NewGuid().ToString(), Footballer = footballer.Id, StaminaAt = now });
        return player.Cards[^1].Id;
    }
}
