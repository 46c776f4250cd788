/*
 * Works out which wares a player can see at a given time. Each shelf picks rows of the PackTable
 * by day number, league or stage event, and the Of methods turn them into Wares with an id, a
 * price, an end and a limit. What looks like chance comes from SecretDice under a fixed name, so
 * asking again gives the same answer. All joins the shelves, except for Deals, which must be asked
 * for separately.
 */
using Velmora.Server.Changes;
using Velmora.Server.Content;
using Velmora.Server.Events;
using Velmora.Server.Players;

namespace Velmora.Server.Shop;

/// <summary>What is for sale to a player at a time. It all follows from the world and the clock, so nothing is stored.</summary>
sealed class Shelves(World world, EventCalendar calendar, SecretDice chance, Switches switches)
{
    PackTable Table => world.Shop;

    /// <summary>All that can be ordered.</summary>
    public IEnumerable<Ware> All(Player player, DateTimeOffset now) =>
    [
        .. Packs(player, now), .. SpecialPacks(player, now), .. LeaguePacks(player, now), .. Boosters(), .. CurrencyPacks(player, now), .. Offers(now),
        .. TwoTeams(player, now)?.Sides.Select(side => side.Offer).Where(offer => offer.End > now) ?? [],
    ];

    public IEnumerable<Ware> Packs(Player player, DateTimeOffset now) => Sold("always").Select(Of).Concat(OnStage(player, now, Sold("stage").Select(Of)));

    public IEnumerable<Ware> SpecialPacks(Player player, DateTimeOffset now)
    {
        // Needs at least one pack sold as "offer", as the day number is divided by their count.
        var turns = Sold("offer");
        // a day ahead of the offers, so that no pack stands twice in the shop
        yield return Of(turns[(Days.Of(now) + 1) % turns.Length]) with { End = Days.Tomorrow(now) };
        if (world.HasTutorial && !player.FtueCompleted)
            foreach (var pack in Sold("tutorial"))
                yield return Of(pack) with { Limit = 1, IsDaily = false };
    }

    /// <summary>The player's leagues take turns. One that he has entered today joins tomorrow, so that what the shop has offered him stays.</summary>
    public int LeagueOfDay(Player player, DateTimeOffset now)
    {
        var today = Days.Of(now);
        // The first league is open to everybody, so with a pack for it in the table this list is
        // never empty.
        int[] open = [.. Sold("league").Select(pack => pack.League!.Value).Distinct()
            .Where(id => id == League.First || player.Squads.Exists(squad => squad.League == id && squad.Created < Days.Start(today)))];
        // With three leagues open, day 20000 gives the one at index 2. The choice shifts when a
        // league joins the list.
        return open[today % open.Length];
    }

    public IEnumerable<Ware> LeaguePacks(Player player, DateTimeOffset now)
    {
        var league = LeagueOfDay(player, now);
        return Sold("league").Where(pack => pack.League == league).Select(pack => Of(pack) with { End = Days.Tomorrow(now) });
    }

    /// <summary>
    /// Boosters get neither an end nor a limit here.
    /// </summary>
    public IEnumerable<Ware> Boosters() => Table.Boosters.Select(pack =>
        new Ware(pack.Key, pack.Name, new(pack.Price, pack.Currency)) { Amounts = Given((Currency.Stamina, pack.Stamina), (Currency.Injury, pack.Injury)) });

    public IEnumerable<Ware> CurrencyPacks(Player player, DateTimeOffset now) =>
        Table.Coins.Select(pack => Of(pack, Currency.Coins)).Concat(OnStage(player, now, Table.StageTokens.Select(pack => Of(pack, Currency.WorldStage))));

    /// <summary>Each player has his own.</summary>
    public List<Ware> Deals(Player player, DateTimeOffset now)
    {
        // The name holds player and day, so the deals stay the same until midnight UTC. The odds
        // are drawn in the table's order, and changing that order changes the deals of the running
        // day.
        var dice = chance.For($"deals/{player.Id}/{Days.Of(now)}");
        return [.. Table.DailyDeal.Odds.Select(odds => world.Draw(dice, odds, _ => true)).Select((footballer, place) =>
            new Ware($"deal-{Days.Of(now)}-{place}", footballer.Name, new(Table.DailyDeal.Coins[footballer.Rarity], Currency.Coins))
            {
                Footballer = footballer,
                End = Days.Tomorrow(now),
                Limit = 1,
            })];
    }

    /// <summary>The one that ends first stands first.</summary>
    public IEnumerable<Ware> Offers(DateTimeOffset now) => Enumerable.Range(Days.Of(now) - Table.Offers.Days + 1, Table.Offers.Days)
        .Select(start => Of(Table.Offers.Turns[start % Table.Offers.Turns.Length], $"offer-{start}", Days.Start(start + Table.Offers.Days)));

    /// <summary>The one that runs, or ran last. A new club is left in peace.</summary>
    public TwoTeamEvent? TwoTeams(Player player, DateTimeOffset now)
    {
        // Null when the switch is off, or until the player's account is FromHours old.
        var rules = Table.TwoTeams;
        if (!switches.TwoTeamOffers || now < player.Created.AddHours(rules.FromHours))
            return null;
        // With Every at 7 and Days at 3, day 20000 falls in turn 2857, which began on day 19999
        // and ends as day 20002 begins. It is still returned, with its end past, until the next
        // turn on day 20006.
        var turn = Days.Of(now) / rules.Every;
        var (id, start) = ($"two-teams-{turn}", Days.Start(turn * rules.Every));
        var end = start.AddDays(rules.Days);
        // Whole hours, counted no further than the end, so the score then stands still.
        var hours = (int)((now < end ? now : end) - start).TotalHours;
        // Each side's offer names the other as its rival through 1 - side, so a turn must have
        // just two teams.
        return new(id, start, end, [.. rules.Turns[turn % rules.Turns.Length].Select((team, side) =>
            new TwoTeamSide(team, Score($"{id}-{side}", hours), Of(team.Offer, $"{id}-{side}", end) with { Rival = $"{id}-{1 - side}" }))]);
    }

    /// <summary>Made-up supporters come hour by hour.</summary>
    int Score(string side, int hours)
    {
        // The dice start afresh under the side's id, so the hours gone by are drawn again alike
        // and a new hour only adds 0 to 40. After ten hours a side has at most 400, the same for
        // all players.
        const int MostInAnHour = 40;
        var dice = chance.For(side);
        return Enumerable.Range(0, hours).Sum(_ => dice.Below(MostInAnHour + 1));
    }

    /// <summary>These are sold only while the shop of a stage event is open.</summary>
    IEnumerable<Ware> OnStage(Player player, DateTimeOffset now, IEnumerable<Ware> wares) =>
        calendar.StageShopUntil(player, now) is { } closes ? wares.Select(ware => ware with { End = closes }) : [];

    /// <summary>
    /// Keeps the table's order, on which the daily turns of special packs and leagues rest.
    /// </summary>
    Pack[] Sold(string when) => Array.FindAll(Table.Packs, pack => pack.Sold == when);

    /// <summary>
    /// The ware's id is the pack's key, so purchases are counted under that key. The price needs a
    /// currency, which a pack for sale must therefore have.
    /// </summary>
    static Ware Of(Pack pack) => new(pack.Key, pack.Name, new(pack.Price, pack.Currency!)) { Pack = pack, Limit = pack.Daily, IsDaily = true };

    static Ware Of(CurrencyPack pack, string gives) => new(pack.Key, pack.Name, new(pack.Price, pack.Currency)) { Amounts = [(gives, pack.Count)] };

    /// <summary>
    /// The id comes from the caller and names the run, such as "offer-20000", so a purchase in one
    /// run doesn't use up the limit of the next.
    /// </summary>
    Ware Of(Offer offer, string id, DateTimeOffset end)
    {
        // Throws unless just one pack in the table has this key.
        var pack = Table.Packs.Single(known => known.Key == offer.Pack);
        return new(id, pack.Name, new(offer.Price, offer.Currency))
        {
            Pack = pack,
            Amounts = Given((Currency.Coins, offer.Coins), (Currency.Gems, offer.Gems)),
            Rarity = offer.Rarity,
            End = end,
            Limit = 1,
        };
    }

    /// <summary>
    /// Leaves out what an offer or booster doesn't give, so clients get no lines with a zero.
    /// </summary>
    static (string, int)[] Given(params (string Currency, int Amount)[] amounts) => Array.FindAll(amounts, given => given.Amount > 0);
}

sealed record TwoTeamEvent(string Id, DateTimeOffset Start, DateTimeOffset End, TwoTeamSide[] Sides);

sealed record TwoTeamSide(OfferTeam Team, int Score, Ware Offer);
