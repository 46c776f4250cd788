/*
 * Plays the player's club management within one visit: upgrades, scouting, purchases, album,
 * swaps, sales and climbing. Spend runs the whole round, while the tutorial calls Upgrade and
 * Climb by themselves. Coach judges which cards play, which are spare and what a tier still lacks;
 * the visit carries out the requests and holds the Day in which they are counted. Each step looks
 * at the player as the step before left him, so the order decides what gets the money first.
 */
using Velmora.Server.Album;
using Velmora.Server.Cards;
using Velmora.Server.Content;
using Velmora.Server.Drills;
using Velmora.Server.Leagues;
using Velmora.Server.Players;
using Velmora.Server.Scout;
using Velmora.Server.Shop;
using Velmora.Server.Squads;
using Velmora.Server.Swaps;

namespace Velmora.WorldTool;

/// <summary>What a sensible player does between matches, in the order in which his money goes.</summary>
sealed class Manager(Visit visit)
{
    /// <summary>A single card is bought when it is so much better than the weakest of its lane.</summary>
    const int WorthIt = 4;

    /// <summary>So many spare cards are kept for swaps.</summary>
    const int Stock = 20;

    /// <summary>He pays no more gems than this for missing XP.</summary>
    const int Impatience = 3;

    readonly Coach _coach = new(visit);

    Player Player => visit.Player;
    World World => visit.World;

    /// <summary>
    /// The album comes before swaps and sales because cards in use are not spare, and swaps come
    /// before sales so that they can choose from the full stock. Climbing is last, when new cards
    /// may already meet the next tier's demands.
    /// </summary>
    public void Spend()
    {
        visit.Claim();
        Upgrade();
        if (visit.ClubLevel >= World.Economy.Features["TALENT_SCOUT"])
            Scout();
        BuyDeals();
        BuyPacks();
        FillAlbum();
        Swap();
        // Spare lists the weakest first, so the 20 strongest stay: of 26 spare cards 6 are sold,
        // of 20 or fewer none.
        visit.Sell(_coach.Spare().SkipLast(Stock));
        Climb();
    }

    public void Climb()
    {
        foreach (var entry in Player.Leagues.Where(entry => entry.Season.IsOver && visit.Get<Demands>().ToClimb(Player, entry).TrueForAll(demand => demand.IsMet)).ToList())
        {
            var league = World.League(entry.League);
            var asks = league.After(league.Tier(entry.Tier))!.Asks;
            // Eleven returns the best he has even if it falls short, hence the check: he climbs
            // only to a tier whose asks he can field.
            if (_coach.CanPlay(_coach.Eleven(asks), asks))
                visit.Ask<LeagueOperations>(leagues => leagues.Climb(visit.Transaction, Player, new(entry.League)));
        }
    }

    public void Upgrade()
    {
        var rules = visit.Get<CardRules>();
        var playing = Player.Leagues.Where(entry => entry.League != League.Tutorial).SelectMany(entry => _coach.Eleven(_coach.Goal(World.League(entry.League)).Asks));
        // Cheapest first, and a card in several elevens only once. ToList fixes the choice before
        // upgrades change the ratings it rests on. Each card then rises until it reaches the last
        // level, needs more than 3 gems or can't be paid for.
        foreach (var card in _coach.Eleven().Concat(playing).Select(place => place.Card).Distinct().OrderBy(rules.Coins).ToList())
            while (card.Level < CardRules.LastLevel && rules.GemsForXp(card) is var gems and <= Impatience && visit.CanPay(new(gems, Currency.Gems))
                && new Cost(visit.Get<Discounts>().Coins(Player, card), Currency.Coins) is var price && visit.CanPay(price))
            {
                // Takes the first option offered for the next level, and adds a gem payment only
                // if XP is missing.
                var input = new CardOperations.UpgradeInput(card.Id, rules.Offered(card, card.Level + 1)[0].Id, gems > 0 ? new(Currency.Gems, gems, price.Price) : null);
                visit.Spend<CardOperations>(Purpose.Upgrades, price, cards => cards.Upgrade(visit.Transaction, Player, input));
                // Spend is given the coin price alone, so the gems are entered here; otherwise the
                // day's earnings in gems would come out too low.
                visit.Day.Spent.Add((Purpose.Upgrades, new(gems, Currency.Gems)));
                visit.Day.Upgrades++;
            }
    }

    /// <summary>He signs who helps, looks under a locked card when tokens abound, and gives one cheap card a day while the track has prizes or a drill asks for it.</summary>
    void Scout()
    {
        var (scouting, desk, rules) = (visit.Get<Scouting>(), Player.Scout, World.Economy.Scout);
        visit.Ask<ScoutOperations>(scout => scout.Recommendations(visit.Transaction, Player));
        // Needs at least two locked finds and opens the first. The tokens must cover a RARE price
        // on top of the unlock, so that he can still sign one afterwards.
        if (desk.Finds.FindAll(find => find.IsLocked) is [var locked, _, ..] && Player.Amount(Currency.TalentTokens) >= rules.Tokens["RARE"] + rules.Unlock.Tokens)
            visit.Spend<ScoutOperations>(Purpose.Scout, new(rules.Unlock.Tokens, Currency.TalentTokens), scout => scout.Unlock(visit.Transaction, Player, new(locked.Id, Currency.TalentTokens)));
        // Helps is asked anew for each find, so after one signing the next has to improve on the
        // new eleven.
        foreach (var find in desk.Finds.FindAll(find => !find.IsLocked && !find.IsTaken))
            if (scouting.Prices(find)[0] is var price && visit.CanPay(price) && Helps(World.Footballer(find.Footballer)))
            {
                visit.Spend<ScoutOperations>(Purpose.Scout, price, scout => scout.Purchase(visit.Transaction, Player, new(find.Id, price.Currency)));
                visit.Day.Scouted++;
                visit.Day.TopDrops += find.IsTopDrop ? 1 : 0;
            }
        var cheap = new Cost(rules.Coins["COMMON"], Currency.Coins);
        var isAsked = Player.Drills.Tasks.Exists(task => !task.IsDone() && task.Drill.Objective == Objective.Gifts);
        // Day.Gifts is shared by all visits of the day, which keeps it to one gift even though
        // Spend runs twice. Only a find offered at the COMMON coin price will do, and top drops
        // are left out.
        if (visit.Day.Gifts == 0 && (isAsked || desk.PointsUntil <= visit.Now || desk.Points < rules.Track[^1].Points) && visit.CanPay(cheap)
            && desk.Finds.Find(find => find is { IsLocked: false, IsTaken: false, IsTopDrop: false } && scouting.Prices(find).Contains(cheap)) is { } gift)
        {
            visit.Spend<Gifts>(Purpose.Scout, cheap, gifts => gifts.Send(visit.Transaction, Player, new(gift.Id, cheap.Currency)));
            visit.Day.Gifts++;
        }
        visit.Claim();
    }

    void BuyDeals()
    {
        // Where tests each deal only when the loop reaches it, so money and need are judged after
        // the purchase before. A list made in advance would lose that.
        foreach (var deal in visit.Get<Shelves>().Deals(Player, visit.Now).Where(deal => CanBuy(deal) && Helps(deal.Footballer!)))
            visit.Buy(deal);
    }

    /// <summary>First what a tier waits for, then the offers, then the pack that suits his team. The rest he saves.</summary>
    void BuyPacks()
    {
        var shelves = visit.Get<Shelves>();
        List<Ware> packs = [.. shelves.All(Player, visit.Now).Where(ware => ware.Pack is not null)];
        // Measured once, before any pack is opened, so the limits below don't shift while he buys.
        var team = _coach.Overall(_coach.Eleven());
        // Lacks is worked out again after each pack, so he stops as soon as his goal's asks are
        // met.
        foreach (var ware in shelves.LeaguePacks(Player, visit.Now))
            while (CanBuy(ware) && Lacks(World.League(ware.Pack!.League!.Value)).Count > 0)
                visit.Buy(ware);
        // The order here is the order of buying. A team of 70 takes stage packs and all offers
        // with amounts, LIMITED ones too, then silver_five and mystery_five_gems; from 76 on only
        // gold_five follows the offers.
        var wanted = packs.Where(ware => ware.Pack!.Sold == "stage" || (ware.Amounts.Count > 0 && (ware.Rarity != "LIMITED" || team < 75)))
            .Concat(packs.Where(ware => ware.Id == (team < 66 ? "bronze_five" : team < 76 ? "silver_five" : "gold_five") || (ware.Id == "mystery_five_gems" && team < 76)));
        foreach (var ware in wanted)
            while (CanBuy(ware))
                visit.Buy(ware);
        // Checked after the other purchases, which may have finished the drill already; one pack
        // at most.
        if (Player.Drills.Tasks.Exists(task => !task.IsDone() && task.Drill.Objective is Objective.Purchases or Objective.Cards)
            && packs.Find(ware => ware.Id == "bronze_five") is { } cheap && CanBuy(cheap))
            visit.Buy(cheap);
    }

    /// <summary>Each card into the set that the fewest footballers fit.</summary>
    void FillAlbum()
    {
        var board = visit.Get<AlbumBoard>();
        // Counts how many footballers fit each set. A card that fits sets of 12 and 300 goes to
        // the one of 12, which is harder to fill.
        var choice = World.Footballers.SelectMany(footballer => board.SetsOf(footballer.Id)).CountBy(set => set).ToDictionary();
        // Completed sets are passed over, and so is a set that already holds the same footballer;
        // a second copy goes to another set or stays free.
        foreach (var card in Player.Cards.FindAll(card => card.Set is null))
            if (board.SetsOf(card.Footballer).Where(set => !Player.Album.Completed.Contains(set) && !Player.Cards.Exists(other => other.Set == set && other.Footballer == card.Footballer))
                .OrderBy(set => choice[set]).ToList() is [var set, ..])
                visit.Ask<AlbumOperations>(album => album.Place(visit.Transaction, Player, new(card.Id, set)));
        visit.Claim();
    }

    void Swap()
    {
        var spare = _coach.Spare();
        // The last offer has first pick of the spare cards. Each is repeated until its limit is
        // reached or the cards no longer fill it.
        foreach (var offer in SwapWeek.Of(Player, visit.Now, World.Swaps).Offers.Reverse())
            while (Player.Swaps.Count(attempt => attempt.Offer == offer.Id) < offer.Swap.Repeats && _coach.ForSwap(offer.Swap, spare) is { } cards)
            {
                // Taken off the list at once, so that no card is put into two swaps.
                spare.RemoveAll(cards.Contains);
                visit.Swap(offer, cards);
            }
    }

    bool CanBuy(Ware ware) => visit.CanPay(ware.Cost) && ware.IsLeftFor(Player, visit.Now);

    List<Ask> Lacks(League league)
    {
        var asks = _coach.Goal(league).Asks;
        return [.. _coach.Unmet(asks, _coach.Eleven(asks).Select(place => place.Card))];
    }

    /// <summary>
    /// A footballer he owns never helps. Otherwise he must be 4 points above someone of his lane in
    /// the eleven, whose level bonus counts: 74 against 70 is enough, 73 is not. Failing that, he
    /// helps if he fits an ask that a league's goal still lacks, tried with a card made up for the
    /// test.
    /// </summary>
    bool Helps(Footballer footballer) => !Player.Cards.Exists(card => card.Footballer == footballer.Id)
        && (_coach.Eleven().Any(place => place.Lane == footballer.Lane && _coach.Overall(place.Card) + WorthIt <= footballer.Overall)
            || Player.Leagues.SelectMany(entry => Lacks(World.League(entry.League))).Any(ask => _coach.Fits(new() { Id = "", Footballer = footballer.Id }, ask)));
}
