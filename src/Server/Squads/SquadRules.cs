using Velmora.Server.Cards;
using Velmora.Server.Content;
using Velmora.Server.GraphQl;
using Velmora.Server.Players;

namespace Velmora.Server.Squads;

/// <param name="Cards">Those who activate it.</param>
sealed record ActiveTrait(Trait Trait, OwnedCard[] Cards);

/// <summary>What an eleven is worth together, and who may stand in it.</summary>
sealed class SquadRules(World world, CardRules cards, Stamina stamina, GameServerOptions options)
{
    public const int Size = 11;

    public int TraitCount => world.Traits.Length;

    public static OwnedCard[] Cards(Player player, IEnumerable<SquadPlace> roster) =>
        [.. roster.Where(p => p.Area != "SUB").Select(place => player.Cards.Find(card => card.Id == place.Card)).OfType<OwnedCard>()];

    /// <summary>Empty places count as nothing, so a short squad is a weak one.</summary>
    public CardStats Team(OwnedCard[] eleven)
    {
        var stats = eleven.Select(cards.Stats).ToList();
        var traits = Traits(eleven).ToList();
        int Value(Func<CardStats, int> part, string skill, string trait) =>
            (int)Math.Round((stats.Sum(part) + SharedSkills(eleven, skill)) / (double)Size) + traits.Sum(t => t.Trait.Gives.GetValueOrDefault(trait));
        return new(
            Value(s => s.Attack, "ATK", "attack"), Value(s => s.Defense, "DEF", "defense"), Value(s => s.Possession, "POS", "possession"),
            Value(s => s.Pressing, "PRE", "pressing"), Value(s => s.OverallRating, "", "overall"));
    }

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
        return [.. among.Where(card => trait.Of!.Fits(world.Footballer(card.Footballer), day))];
    }

    /// <summary>Skills that help a lane or the whole team count once for each card that they reach.</summary>
    int SharedSkills(OwnedCard[] eleven, string stat) => (
        from card in eleven
        from skill in cards.Won(card)
        where skill.Gives == stat && skill.Target != "FOOTBALLER"
        select skill.Value * eleven.Count(other => skill.Target == "TEAM" || skill.Target == $"POSITIONAL_LANE_{world.Footballer(other.Footballer).Lane}")).Sum();
}
