using Velmora.Server.Cards;
using Velmora.Server.Content;
using Velmora.Server.Leagues;
using Velmora.Server.Players;
using Velmora.Server.Squads;

namespace Velmora.WorldTool;

/// <summary>Chooses cards as an ordinary player does: by their rating and by what is asked for, without a thought of traits.</summary>
sealed class Coach(Visit visit)
{
    /// <summary>In points of overall, for a card whose flank is taken.</summary>
    const int OutOfPlace = 10;

    static readonly Dictionary<string, (int Least, int Most, string Centre)> Room = new()
    {
        ["GKP"] = (1, 1, "GK"),
        ["DEF"] = (3, 5, "CB"),
        ["MID"] = (3, 5, "CM"),
        ["FWD"] = (1, 4, "ST"),
    };

    sealed record Candidate(OwnedCard Card, Footballer Person, int Overall, Ask[] Meets);

    Player Player => visit.Player;

    public int Overall(OwnedCard card) => visit.Person(card).Overall + visit.World.Upgrades.Levels[card.Level - 1].Overall;

    public int Overall(Placed[] eleven) => visit.Get<TeamRating>().Of(eleven).Fresh.OverallRating;

    public bool Fits(OwnedCard card, Ask ask) => visit.Get<Demands>().IsMet(ask with { Cards = 1 }, [card]);

    public IEnumerable<Ask> Unmet(Ask[]? asks, IEnumerable<OwnedCard> cards) => (asks ?? []).Where(ask => !visit.Get<Demands>().IsMet(ask, cards));

    public bool CanPlay(Placed[] eleven, Ask[]? asks) => SquadRules.IsComplete(eleven) && !Unmet(asks, eleven.Select(place => place.Card)).Any();

    /// <summary>The best that the healthy cards can do, also where that isn't enough.</summary>
    public Placed[] Eleven(Ask[]? asks = null, IEnumerable<OwnedCard>? among = null)
    {
        var bench = Candidates(asks ?? [], (among ?? Player.Cards).Where(card => !card.IsInjured(visit.Now))).DistinctBy(one => one.Person.Id).ToList();
        List<(Candidate Who, string Area)> eleven = [];
        while (eleven.Count < SquadRules.Size)
        {
            var open = Open(asks ?? [], eleven.Select(place => place.Who));
            var lanes = LanesWithRoom([.. eleven.Select(place => place.Who.Person.Lane)]);
            var taken = eleven.Select(place => place.Area).Where(area => area[0] is 'L' or 'R').ToHashSet();
            if (bench.Where(one => lanes.Contains(one.Person.Lane))
                .MaxBy(one => (one.Meets.Count(open.Contains), one.Overall - (taken.Contains(one.Person.Area) ? OutOfPlace : 0))) is not { } next)
                break;
            bench.Remove(next);
            eleven.Add((next, taken.Contains(next.Person.Area) ? Room[next.Person.Lane].Centre : next.Person.Area));
        }
        return [.. eleven.Select(place => new Placed(place.Who.Card, place.Area))];
    }

    public void Field(Squad squad, Placed[] eleven) => visit.Ask<SquadOperations>(squads => squads.Update(visit.Transaction, Player,
        new(squad.Id, squad.Name, [.. eleven.Select(place => new SquadOperations.PlaceInput(place.Area, place.Card.Id))])));

    /// <summary>The weakest cards that fill a swap; null where these can't.</summary>
    public List<OwnedCard>? ForSwap(Swap swap, IEnumerable<OwnedCard> among)
    {
        List<Candidate> spare = [.. Candidates(swap.Asks, among)], chosen = [];
        while (chosen.Count < swap.Cards && spare.Count > 0)
        {
            var open = Open(swap.Asks, chosen);
            chosen.Add(spare.MaxBy(one => (one.Meets.Count(open.Contains), -one.Overall))!);
            spare.Remove(chosen[^1]);
        }
        return chosen.Count == swap.Cards && Open(swap.Asks, chosen).Count == 0 ? chosen.ConvertAll(one => one.Card) : null;
    }

    /// <summary>The tier that he wants to play next in a league: the one that he is in while he can't field it, else the one above.</summary>
    public Tier Goal(League league) => Player.Leagues.Find(entry => entry.League == league.Id) is not { } entry ? league.Tiers[0]
        : league.Tier(entry.Tier) is var now && CanPlay(Eleven(now.Asks), now.Asks) ? league.After(now) ?? now : now;

    /// <summary>The weakest first: those that no squad, no set, no goal and no second eleven needs.</summary>
    public List<OwnedCard> Spare()
    {
        var second = Eleven(among: Player.Cards.Except(Eleven().Select(place => place.Card)));
        var kept = visit.World.Leagues.Where(league => league.Id != League.Tutorial).SelectMany(league => Eleven(Goal(league).Asks)).Concat(second).Select(place => place.Card.Id);
        var needed = Player.CardsInUse();
        needed.UnionWith(kept);
        return [.. Player.Cards.Where(card => !needed.Contains(card.Id) && !card.IsInjured(visit.Now)).OrderBy(Overall)];
    }

    /// <summary>With boosters where he has them.</summary>
    /// <param name="orGems">There is no other way to play.</param>
    public void Heal(Squad squad, bool orGems = false)
    {
        foreach (var card in SquadRules.Cards(Player, squad.Roster).Where(card => card.IsInjured(visit.Now)))
            if (visit.Get<Stamina>().HealPrices.FirstOrDefault(price => visit.CanPay(price) && (orGems || price.Currency != Currency.Gems)) is { } cost)
                visit.Spend<FootballerOperations>(Purpose.Matches, cost, cards => cards.Heal(Player, new(cost.Currency, card.Id)));
    }

    public void Refresh(Squad squad)
    {
        var boosters = visit.Get<Stamina>().SquadPrices.First(price => price.Currency == Currency.Stamina);
        if (visit.CanPay(boosters) && visit.Get<TeamRating>().Of(SquadRules.Lineup(Player, squad.Roster)).Fatigue < -1)
            visit.Spend<SquadOperations>(Purpose.Matches, boosters, squads => squads.Refill(Player, new(squad.Id, boosters.Currency, [])));
    }

    IEnumerable<Candidate> Candidates(Ask[] asks, IEnumerable<OwnedCard> cards) =>
        cards.Select(card => new Candidate(card, visit.Person(card), Overall(card), Array.FindAll(asks, ask => Fits(card, ask)))).OrderByDescending(one => one.Overall);

    static List<Ask> Open(Ask[] asks, IEnumerable<Candidate> chosen) => [.. asks.Where(ask => chosen.Count(one => one.Meets.Contains(ask)) < ask.Cards)];

    /// <summary>The last places are kept for the lanes that are still too thin.</summary>
    static HashSet<string> LanesWithRoom(List<string> filled)
    {
        int In(string lane) => filled.Count(one => one == lane);
        var isTight = Room.Sum(lane => Math.Max(0, lane.Value.Least - In(lane.Key))) >= SquadRules.Size - filled.Count;
        return [.. Room.Where(lane => In(lane.Key) < (isTight ? lane.Value.Least : lane.Value.Most)).Select(lane => lane.Key)];
    }
}
