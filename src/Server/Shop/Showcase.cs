/*
 * Answers the clients' queries about the shop and changes nothing. Each query reads the clock
 * once, asks Shelves for the wares of that time, and passes them to the private methods that shape
 * them for the client. PackFacts adds the odds and ratings, and the player's Customer record tells
 * what has been bought. Prices, ends and limits come from the wares, so they are changed in
 * Shelves or the table, not here.
 */
using Velmora.Server.Cards;
using Velmora.Server.Changes;
using Velmora.Server.Content;
using Velmora.Server.GraphQl;
using Velmora.Server.Players;

namespace Velmora.Server.Shop;

/// <summary>The shelves as clients get them.</summary>
sealed class Showcase(World world, Shelves shelves, PackFacts facts, CardAnswers cards, TimeProvider clock) : IOperations
{
    /// <summary>The look of an offer's button.</summary>
    const string Template = "default";

    public sealed record PackInput(string PackId);
    public sealed record OfferInput(string SpecialOfferId);

    /// <summary>
    /// A fixed answer that looks at neither the player nor the switches.
    /// </summary>
    [Query("shop.getShopStatus")]
    public object Status() => new { success = true };

    [Query("shop.getShop")]
    public object Shop(Player player)
    {
        // One time for the whole answer, so that its shelves can't fall on two different days
        // around midnight.
        var now = clock.GetUtcNow();
        // Count is above zero only while a tally exists and still runs, so the lookup in Taken
        // below finds its entry.
        var areGemsTaken = player.Shop.Count(Till.FreeGems, now) > 0;
        // Special packs vanish once they are used up, while the others stay and are marked as not
        // for purchase.
        return new
        {
            specialOffers = shelves.Offers(now).Select(offer => Offer(offer, player, now)),
            dailyDeals = new { results = shelves.Deals(player, now).Select(deal => Deal(deal, player, now)) },
            shop = new
            {
                freeGemsClaimed = areGemsTaken,
                freeGemsCount = world.Economy.FreeGems.Gems,
                nextFreeGemsStartTime = areGemsTaken ? player.Shop.Taken[Till.FreeGems].Until : Days.Tomorrow(now),
                cardPackShop = shelves.Packs(player, now).Select(ware => Pack(ware, player, now)),
                specialOfferPackShop = shelves.SpecialPacks(player, now).Where(ware => ware.IsLeftFor(player, now)).Select(ware => Pack(ware, player, now)),
                boosterPackShop = shelves.Boosters().Select(Boosters),
                currencyPackShop = shelves.CurrencyPacks(player, now).Select(CurrencyPack),
                leaguePackShop = LeaguePacks(player, now),
            },
        };
    }

    [Query("shop.getLatestPickOneBundleEvent")]
    public object TwoTeams(Player player)
    {
        var now = clock.GetUtcNow();
        // The event is null for a new player or with the offers switched off. One that has ended
        // is still sent, with its last score.
        return new { @event = shelves.TwoTeams(player, now) is { } latest ? TwoTeams(latest, player, now) : null };
    }

    /// <summary>Also packs that are only won.</summary>
    [Query("shop.getPackFromName")]
    public object PackFromName(string packName)
    {
        // The name is matched against the pack's key, whatever its case, and the key goes back as
        // both id and machineName.
        var pack = FindPack(packName);
        return new { id = pack.Key, name = pack.Name, machineName = pack.Key };
    }

    [Query("shop.getPackPreview")]
    public object PackPreview(PackInput input) => facts.Preview(FindPack(input.PackId), clock.GetUtcNow());

    /// <summary>A client may ask just after the offer's end.</summary>
    [Query("shop.getSpecialOfferPreview")]
    public object OfferPreview(Player player, OfferInput input)
    {
        var now = clock.GetUtcNow();
        // Looks at today's offers first, then at those of a day ago. With offers of three days,
        // "offer-19998" ends as day 20001 begins: five minutes later only the second look finds
        // it.
        var offer = new[] { now, now.AddDays(-1) }
            .SelectMany(time => shelves.Offers(time).Concat(shelves.TwoTeams(player, time)?.Sides.Select(side => side.Offer) ?? []))
            .FirstOrDefault(known => known.Id == input.SpecialOfferId);
        // An unknown id and an offer without a pack get the same refusal. The preview is worked
        // out for now, even if the offer was found a day back.
        return facts.Preview(offer?.Pack ?? throw new Refusal("This offer isn't known."), now);
    }

    /// <summary>
    /// Searches the whole table, whatever a pack's Sold says.
    /// </summary>
    Pack FindPack(string key) => Array.Find(world.Shop.Packs, pack => pack.Key.Equals(key, StringComparison.OrdinalIgnoreCase)) ?? throw new Refusal("This pack isn't known.");

    /// <summary>
    /// Only for wares with a pack, so not for boosters, currency packs or deals. The odds are kept
    /// by PackFacts for the day, so asking for them with each ware costs little after the first
    /// time.
    /// </summary>
    object Pack(Ware ware, Player player, DateTimeOffset now) => new
    {
        price = ware.Cost.Price,
        currency = ware.Cost.Currency,
        endTime = ware.End,
        pack = new { id = ware.Id, label = ware.Name, machineName = ware.Pack!.Key },
        overallProbabilities = facts.Odds(ware.Pack, now),
        purchaseCountToday = player.Shop.Count(ware.Id, now),
        canPurchase = ware.IsLeftFor(player, now),
    };

    object LeaguePacks(Player player, DateTimeOffset now)
    {
        // Made a list because it is read twice. It has at least one pack, since LeagueOfDay
        // chooses only among leagues that have packs.
        var packs = shelves.LeaguePacks(player, now).ToList();
        // The limit shown for the league is that of its first pack, and 0 stands for no limit.
        return new
        {
            leagueId = shelves.LeagueOfDay(player, now),
            dailyPurchaseLimit = packs[0].Limit ?? 0,
            shopPacks = packs.Select(ware => new
            {
                canPurchase = ware.IsLeftFor(player, now),
                purchaseCountToday = player.Shop.Count(ware.Id, now),
                shopPack = Pack(ware, player, now),
            }),
        };
    }

    /// <summary>
    /// Needs a ware from Shelves.Deals, which sets the footballer.
    /// </summary>
    object Deal(Ware deal, Player player, DateTimeOffset now) => new
    {
        id = deal.Id,
        cardTypeId = $"{deal.Footballer!.Id}",
        endTime = deal.End,
        price = deal.Cost.Price,
        currency = deal.Cost.Currency,
        purchased = !deal.IsLeftFor(player, now),
        cardType = cards.Card(deal.Footballer),
        collectionsSet = cards.Sets(player, [deal.Footballer.Id]),
    };

    /// <summary>
    /// Bought is judged by the entry in Taken, not by Count, which falls to 0 when the tally runs
    /// out. An offer that has ended therefore still shows as bought until Customer drops the entry.
    /// The contents begin with the cards and their ratings, such as "70-79", followed by any coins
    /// and gems.
    /// </summary>
    object Offer(Ware offer, Player player, DateTimeOffset now) => new
    {
        id = offer.Id,
        label = offer.Name,
        machineName = offer.Pack!.Key,
        price = offer.Cost.Price,
        currency = offer.Cost.Currency,
        endTime = offer.End,
        purchased = player.Shop.Taken.ContainsKey(offer.Id),
        rarity = offer.Rarity,
        template = Template,
        packContents = offer.Amounts.Select(given => new { typeField = "CURRENCY", currency = given.Currency, quantity = given.Amount, description = "" })
            .Prepend(new { typeField = "CARD", currency = "", quantity = offer.Pack.Cards, description = facts.Ratings(offer.Pack, now) }),
    };

    /// <summary>
    /// A team's id is that of its offer, so a client can ask for the offer's preview with it. The
    /// offer itself is shaped like any other special offer.
    /// </summary>
    object TwoTeams(TwoTeamEvent latest, Player player, DateTimeOffset now) => new
    {
        id = latest.Id,
        eventName = string.Join(" v ", latest.Sides.Select(side => side.Team.Name)),
        startTime = latest.Start,
        endTime = latest.End,
        backgroundAssetId = "",
        teams = latest.Sides.Select(side => new
        {
            id = side.Offer.Id,
            eventId = latest.Id,
            teamName = side.Team.Name,
            teamColor = side.Team.Color,
            assetId = side.Team.Asset,
            currentScore = side.Score,
            specialOffer = Offer(side.Offer, player, now),
        }),
    };

    /// <summary>
    /// Whatever isn't stamina is called "INJURY", which holds as long as Shelves.Boosters gives
    /// only these two.
    /// </summary>
    static object Boosters(Ware ware) => new
    {
        id = ware.Id,
        price = ware.Cost.Price,
        currency = ware.Cost.Currency,
        description = ware.Name,
        isActive = true,
        endTime = ware.End,
        template = Template,
        mixedPack = new
        {
            id = ware.Id,
            machineName = ware.Id,
            label = ware.Name,
            contents = ware.Amounts.Select(given => new { typeField = "BOOSTER", boosterType = given.Currency == Currency.Stamina ? "STAMINA" : "INJURY", quantity = given.Amount }),
        },
    };

    /// <summary>
    /// Reads just the first amount, as Shelves puts a single one into a currency pack.
    /// </summary>
    static object CurrencyPack(Ware ware) =>
        new { id = ware.Id, name = ware.Name, price = ware.Cost.Price, currency = ware.Cost.Currency, count = ware.Amounts[0].Amount, packCurrencyType = ware.Amounts[0].Currency };
}
