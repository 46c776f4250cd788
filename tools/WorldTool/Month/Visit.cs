using Velmora.Server.Changes;
using Velmora.Server.Content;
using Velmora.Server.Players;
using Velmora.Server.Rewards;
using Velmora.Server.Shop;
using Velmora.Server.Swaps;

namespace Velmora.WorldTool;

/// <summary>A player at the server. He reads his own state freely, and changes it only by the operations that a client asks for.</summary>
sealed class Visit(Sandbox server, Transaction transaction, Player player, Day day)
{
    public Player Player => player;
    public Transaction Transaction => transaction;
    public Day Day => day;
    public DateTimeOffset Now => transaction.Now;
    public World World => Get<World>();
    public int ClubLevel => Get<Progress>().ClubLevel(player.Supporters);

    public T Get<T>() where T : notnull => server.Get<T>();

    public Visit As(string other) => new(server, transaction, transaction.Player(other), day);

    public Footballer Person(OwnedCard card) => World.Footballer(card.Footballer);

    public bool CanPay(Cost cost) => player.Amount(cost.Currency) >= cost.Price;

    /// <summary>One request, and then what the server catches up before the next.</summary>
    public void Ask<T>(Func<T, object?> request) where T : notnull
    {
        request(Get<T>());
        Get<CatchUps>().Run(transaction, player);
    }

    /// <summary>A request whose price is noted under its purpose.</summary>
    public void Spend<T>(Purpose purpose, Cost cost, Func<T, object?> request) where T : notnull
    {
        Ask(request);
        day.Spent.Add((purpose, cost));
    }

    /// <summary>Claims all that waits, and all that follows from it. Boosters without room would wait again.</summary>
    public void Claim()
    {
        while (player.Bundles.Find(waiting => waiting.Source != BundleKind.NoRoom) is { } bundle)
        {
            day.Packs += bundle.Rewards.Count(reward => reward.Kind == RewardKind.Pack);
            Ask<RewardOperations>(rewards => rewards.RedeemBundle(transaction, player, new(bundle.Id)));
        }
    }

    public void Buy(Ware ware)
    {
        if (ware.Footballer is not null)
            Spend<Till>(Purpose.Deals, ware.Cost, till => till.BuyDeal(transaction, player, new(ware.Id, ware.Cost.Currency)));
        else
        {
            Ask<Till>(till => till.PrepareOrder(transaction, player, new(ware.Cost.Currency, [ware.Id])));
            Spend<Till>(Purpose.Packs, ware.Cost, till => till.CompleteOrder(transaction, player, new(player.Shop.Orders[^1].Id)));
        }
        Claim();
    }

    public void Swap(SwapOffer offer, List<OwnedCard> cards)
    {
        cards.ForEach(card => Ask<SwapOperations>(swaps => swaps.Add(player, new(offer.Id, card.Id))));
        Ask<SwapOperations>(swaps => swaps.Complete(transaction, player, new(player.Swaps[^1].Id)));
        day.Swaps++;
        Claim();
    }

    public void Sell(IEnumerable<OwnedCard> cards)
    {
        foreach (var card in cards.ToList())
        {
            Ask<Buyback>(shop => shop.Sell(transaction, player, new(card.Id)));
            day.Sales += World.Shop.Sell[Person(card).Rarity];
        }
    }
}
