using Velmora.Server.Content;
using Velmora.Server.GraphQl;
using Velmora.Server.Players;
using Velmora.Server.Rewards;
using Velmora.Server.Scout;
using Velmora.Server.Shop;
using Velmora.Server.Swaps;

namespace Velmora.WorldTool;

/// <param name="Ends">The server refused to do it once more.</param>
/// <param name="Paid">In coins, like what came back.</param>
public sealed record Trade(string Kind, string Name, int Rounds, bool Ends, double Paid, double Back)
{
    public double Return => Back / Paid;
    public bool GainsWithoutEnd => !Ends && Return > 1 + 1e-9;
}

/// <summary>
/// A rich player and his accomplice repeat every trade of the game while the clock stands still, and sell what it brings.
/// All they own is counted at the most coins that it can be turned into. So where no single trade can be repeated at a gain, no chain of them can.
/// </summary>
public sealed class Trader
{
    /// <summary>The first rounds take the prizes that come only once, and aren't counted when the trade goes on.</summary>
    const int FirstRounds = 25, CountedRounds = 60;
    const int Fortune = 10_000_000;

    readonly Sandbox _server;
    readonly World _world;
    readonly string _player, _accomplice;
    readonly Dictionary<string, double> _rates;

    Trader(Sandbox server, string player, string accomplice)
    {
        (_server, _world, _player, _accomplice) = (server, server.Get<World>(), player, accomplice);
        _rates = new()
        {
            [Currency.Coins] = 1,
            [Currency.Gems] = _world.Shop.Coins.Max(pack => pack.Count / (double)pack.Price),
            [Currency.TalentTokens] = _world.Economy.Scout.Tokens.Max(price => _world.Shop.Sell[price.Key] / (double)price.Value),
            [Currency.WorldStage] = _world.Economy.StageEvent.CoinsPerToken,
        };
    }

    public static async Task<List<Trade>> Run(World world)
    {
        using var server = new Sandbox(world, seed: 1, world.Events.Start);
        var trader = new Trader(server, await server.Join(), await server.Join());
        // the first day of a stage event: its shop is open
        server.Now = world.Events.Start.AddDays(world.Events.VersusWeeks * world.Events.Versus.Days);
        return [.. await trader.Shop(), .. await trader.Scout(), .. await trader.Swaps()];
    }

    async Task<List<Trade>> Shop()
    {
        var shelves = _server.Get<Shelves>();
        List<Trade> trades = [];
        foreach (var ware in await _server.Visit(_player, new(), visit => shelves.All(visit.Player, visit.Now).Concat(shelves.Deals(visit.Player, visit.Now)).ToList()))
            trades.Add(await Repeat(ware.Pack is not null ? "Packs and offers" : ware.Footballer is not null ? "Daily deals" : "Currencies and boosters", ware.Id, visit => visit.Buy(ware)));
        return trades;
    }

    /// <summary>The card that they want is always on the table, as if new deals cost nothing.</summary>
    async Task<List<Trade>> Scout()
    {
        var scouting = _server.Get<Scouting>();
        List<Trade> trades = [];
        foreach (var rarity in _world.Shop.Sell.Keys)
            foreach (var (currency, isGift) in new[] { (Currency.Coins, false), (Currency.Gems, false), (Currency.TalentTokens, false), (Currency.Coins, true), (Currency.Gems, true) })
            {
                var footballer = _world.Footballers.First(one => one.Rarity == rarity).Id;
                trades.Add(await Repeat(isGift ? "Gifts to an accomplice" : "The scout's cards", $"{rarity} for {currency}", visit =>
                {
                    scouting.DealIfOver(visit.Player, visit.Now);
                    var find = visit.Player.Scout.Finds[0] = new("find", visit.Player.Scout.Deals, 1, footballer, IsTopDrop: currency == Currency.TalentTokens, IsLocked: false);
                    var price = scouting.Prices(find).First(cost => cost.Currency == currency);
                    if (isGift)
                        Give(visit, find, price);
                    else
                        visit.Spend<ScoutOperations>(Purpose.Scout, price, scout => scout.Purchase(visit.Transaction, visit.Player, new(find.Id, currency)));
                }));
            }
        return trades;
    }

    void Give(Visit visit, Find find, Cost price)
    {
        visit.Spend<Gifts>(Purpose.Scout, price, gifts => gifts.Send(visit.Transaction, visit.Player, new(find.Id, price.Currency)));
        var (gift, other) = (visit.Player.Bundles.FindLast(bundle => bundle.Kind == BundleKind.Scout)!.Source, visit.As(_accomplice));
        other.Ask<Gifts>(gifts => gifts.Redeem(other.Transaction, other.Player, new(gift)));
    }

    async Task<List<Trade>> Swaps()
    {
        List<Trade> trades = [];
        for (var week = 0; week < _world.Swaps.Weeks.Length; week++, _server.Now += TimeSpan.FromDays(7))
            foreach (var offer in await _server.Visit(_player, new(), visit => SwapWeek.Of(visit.Player, visit.Now, _world.Swaps).Offers))
                trades.Add(await Repeat("Swaps", offer.Swap.Key, visit => visit.Swap(offer, Procure(visit, offer.Swap))));
        return trades;
    }

    /// <summary>They get the weakest cards that fill a swap for what the shop would pay, and pay the upgrades that it asks for.</summary>
    List<OwnedCard> Procure(Visit visit, Swap swap)
    {
        var market =
            from level in swap.Asks.Where(ask => ask.Type == "CARD_LEVEL").Select(ask => ask.Number()).Prepend(1)
            from footballer in _world.Footballers
            select new OwnedCard { Id = $"{Guid.NewGuid()}", Footballer = footballer.Id, Level = level };
        var cards = new Coach(visit).ForSwap(swap, market)!;
        var price = new Cost(cards.Sum(card => _world.Shop.Sell[visit.Person(card).Rarity] + _world.Upgrades.Levels[..card.Level].Sum(level => level.Coins)), Currency.Coins);
        visit.Player.Pay(price);
        visit.Player.Cards.AddRange(cards);
        visit.Day.Spent.Add((Purpose.Deals, price));
        return cards;
    }

    async Task<Trade> Repeat(string kind, string name, Action<Visit> trade)
    {
        List<(double Paid, double Back)> rounds = [];
        await _server.Visit(_player, new(), visit =>
        {
            Array.ForEach(Currency.Money, currency => visit.Player.Wallet[currency] = Fortune);
            Cash(visit);
        });
        try
        {
            await _server.Visit(_player, new(), visit =>
            {
                while (rounds.Count < FirstRounds + CountedRounds)
                    rounds.Add(Round(visit, trade));
            });
        }
        catch (Refusal) when (rounds.Count > 0)
        {
            // The trade's limit.
        }
        var ends = rounds.Count < FirstRounds + CountedRounds;
        var counted = ends ? rounds : rounds[FirstRounds..];
        return new(kind, name, rounds.Count, ends, counted.Sum(round => round.Paid), counted.Sum(round => round.Back));
    }

    (double Paid, double Back) Round(Visit visit, Action<Visit> trade)
    {
        var before = Cash(visit);
        visit.Day.Spent.Clear();
        trade(visit);
        var paid = visit.Day.Spent.Sum(spent => spent.Cost.Price * _rates[spent.Cost.Currency]);
        return (paid, Cash(visit) - before + paid);
    }

    /// <summary>Both claim and sell all that they can.</summary>
    /// <returns>What they have then, in coins.</returns>
    double Cash(Visit visit) => new[] { visit, visit.As(_accomplice) }.Sum(one =>
    {
        one.Claim();
        var inUse = one.Player.CardsInUse();
        one.Sell(one.Player.Cards.Where(card => !inUse.Contains(card.Id)));
        return _rates.Sum(rate => one.Player.Amount(rate.Key) * rate.Value);
    });
}
