using Velmora.Server.Cards;
using Velmora.Server.Content;
using Velmora.Server.GraphQl;
using Velmora.Server.Players;

namespace Velmora.Server.Squads;

/// <param name="Cards">Those who activate it.</param>
sealed record ActiveTrait(Trait Trait, OwnedCard[] Cards);

/// <summary>Who may stand in an eleven, and which traits they have together.</summary>
sealed class SquadRules(World world, CardRules cards, Stamina stamina, GameServerOptions options)
{
    public const int Size = 11;
    const int LaneSize = 5;

    public int TraitCount => world.Traits.Length;

    public static OwnedCard[] Cards(Player player, IEnumerable<SquadPlace> roster) => [.. Lineup(player, roster).Select(place => place.Card)];

    /// <summary>The player's cards that stand on the pitch.</summary>
    public static Placed[] Lineup(Player player, IEnumerable<SquadPlace> roster) =>
    [
        .. from place in roster
           let card = player.Cards.Find(card => card.Id == place.Card)
           where card is not null && place.Area != "SUB"
           select new Placed(card, place.Area),
    ];

    /// <summary>Only such an eleven may play.</summary>
    public static bool IsComplete(Placed[] lineup) => lineup.Length == Size && lineup.Count(place => place.Area == "GK") == 1;

    /// <summary>The eleven for a match, or the refusal that says why it can't play.</summary>
    public static Placed[] ReadyLineup(Player player, Squad squad, DateTimeOffset now, bool injuredMayPlay = false)
    {
        var lineup = Lineup(player, squad.Roster);
        return !IsComplete(lineup) ? throw new Refusal("A match needs eleven cards, one of them in goal.", "squad_incomplete")
            : !injuredMayPlay && lineup.Any(place => place.Card.IsInjured(now)) ? throw new Refusal("Somebody is injured. Heal or change that card first.", "squad_injured")
            : lineup;
    }

    /// <summary>The one in which a league's squad plays; none for any other squad.</summary>
    public Tier? TierOf(Player player, string? squadId) =>
        player.Leagues.Find(entry => entry.Squad == squadId) is { } entry ? world.League(entry.League).Tier(entry.Tier) : null;

    public double TeamStamina(OwnedCard[] eleven) => eleven.Length == 0 ? 100 : eleven.Average(card => stamina.Of(card, options.Clock.GetUtcNow()));

    public IEnumerable<ActiveTrait> Traits(OwnedCard[] eleven) => world.Traits
        .Select(trait => new ActiveTrait(trait, Activating(trait, eleven)))
        .Where(active => active.Cards.Length >= active.Trait.Cards);

    /// <summary>Stores a squad that holds only own cards, none twice.</summary>
    public void Save(Player player, Squad squad, string name, List<SquadPlace> roster)
    {
        var ids = roster.Select(place => place.Card).OfType<string>().ToList();
        if (roster.Count > Size || ids.Distinct().Count() != ids.Count || ids.Exists(id => player.Cards.TrueForAll(card => card.Id != id)))
            throw new Refusal("A squad holds up to eleven cards of your own, each once.");
        if (roster.Exists(place => place.Area != "SUB" && !Lanes.Areas.Contains(place.Area)))
            throw new Refusal("There is no such place on the pitch.");
        if (IsCrowded([.. Lineup(player, roster).Select(place => place.Area)]))
            throw new Refusal("There is no room for so many in one place.");
        squad.Name = name;
        squad.Roster = roster;
        squad.Updated = options.Clock.GetUtcNow();
        Discover(player, squad);
    }

    /// <summary>A trait counts as discovered from the first time that one of the player's squads has it.</summary>
    public void Discover(Player player, Squad squad)
    {
        foreach (var active in Traits(Cards(player, squad.Roster)))
            player.Traits.TryAdd(active.Trait.Id, options.Clock.GetUtcNow());
    }

    /// <summary>The cards that count towards a trait, whether they are enough or not.</summary>
    public OwnedCard[] Activating(Trait trait, IReadOnlyCollection<OwnedCard> among)
    {
        string Side(OwnedCard card, string part) => world.Footballer(card.Footballer) is var f && part == "club" ? f.Club.Name : f.Country;
        if (trait.Same is { } same)
            return among.GroupBy(card => Side(card, same)).MaxBy(group => group.Count())?.ToArray() ?? [];
        if (trait.Different is { } different)
            return [.. among.DistinctBy(card => Side(card, different))];
        var day = world.Day(options.Clock.GetUtcNow());
        return [.. among.Where(card => trait.Of!.Fits(Shown(card), day))];

        // a rating counts as the card has it by now
        Footballer Shown(OwnedCard card) =>
            world.Footballer(card.Footballer) is var plain && trait.Of.MinOverall is null ? plain : plain with { Overall = cards.Stats(card).OverallRating };
    }

    /// <summary>A lane has room for five, the goal and each flank for one.</summary>
    static bool IsCrowded(List<string> areas) =>
        areas.CountBy(Lanes.Of).Any(lane => lane.Value > LaneSize) || areas.CountBy(area => area).Any(area => area.Value > 1 && area.Key[0] is 'G' or 'L' or 'R');
}
