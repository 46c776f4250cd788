using Velmora.Server.Content;
using Velmora.Server.GraphQl;
using Velmora.Server.Players;

namespace Velmora.Server.Cards;

/// <summary>What a card is worth at its level, and what the next one takes.</summary>
sealed class CardRules(World world)
{
    public const int LastLevel = 5;
    const int Best = 99;

    readonly Dictionary<string, Skill> _skills = world.Skills.Skills.ToDictionary(s => s.Id);

    /// <summary>The XP of the last level: a card keeps earning until then.</summary>
    public int MaxXp => world.Upgrades.Levels[^1].Xp;

    /// <summary>With the boosts in it.</summary>
    public CardStats Stats(OwnedCard card)
    {
        var (plain, boost) = (Plain(card), Boosts(card));
        return new(plain.Attack + boost.Attack, plain.Defense + boost.Defense, plain.Possession + boost.Possession, plain.Pressing + boost.Pressing, plain.OverallRating + boost.OverallRating);
    }

    /// <summary>What level and own skills have added to the card.</summary>
    public CardStats Boosts(OwnedCard card)
    {
        var (plain, level) = (Plain(card), world.Upgrades.Levels[card.Level - 1]);
        int Of(int stat, string name) => Math.Min(Best - stat, level.Stats + Won(card).Where(s => s.Target == "FOOTBALLER" && s.Gives == name).Sum(s => s.Value));
        return new(Of(plain.Attack, "ATK"), Of(plain.Defense, "DEF"), Of(plain.Possession, "POS"), Of(plain.Pressing, "PRE"), Math.Min(Best - plain.OverallRating, level.Overall));
    }

    public IEnumerable<Skill> Won(OwnedCard card) => card.Skills.Select(id => _skills[id]);

    /// <summary>None at level 1, one at levels 2 to 4, two to choose from at the last.</summary>
    public Skill[] Offered(OwnedCard card, int level)
    {
        var footballer = world.Footballer(card.Footballer);
        return world.Skills.Offers[footballer.Lane].TryGetValue(level, out var offers)
            ? [.. offers[footballer.Id % offers.Length].Ids.Select(id => _skills[id])]
            : [];
    }

    /// <summary>For skills that work in percent: 1.15 when the card has 15 more of it.</summary>
    public double Factor(OwnedCard card, string gives) => 1 + Won(card).Where(skill => skill.Gives == gives).Sum(skill => skill.Value) / 100.0;

    public CardLevel Next(OwnedCard card) => After(card.Level);

    /// <summary>The last level follows itself.</summary>
    public CardLevel After(int level) => world.Upgrades.Levels[Math.Min(level, LastLevel - 1)];

    public int MissingXp(OwnedCard card) => card.Level == LastLevel ? 0 : Math.Max(0, Next(card).Xp - card.Xp);

    public int GemsForXp(OwnedCard card) => (int)Math.Ceiling(MissingXp(card) / (double)world.Upgrades.XpPerGem);

    public int Coins(OwnedCard card) => card.Level == LastLevel ? 0 : (int)Math.Round(Next(card).Coins * world.Upgrades.CoinsTimes[world.Footballer(card.Footballer).Rarity]);

    /// <param name="skill">The chosen one; only the last level asks for it.</param>
    public void Raise(OwnedCard card, string? skill)
    {
        var offered = Offered(card, card.Level + 1);
        if ((skill is null ? offered.Length == 1 ? offered[0] : null : offered.FirstOrDefault(s => s.Id == skill)) is not { } won)
            throw new Refusal("This skill isn't on offer.");
        card.Skills = [.. card.Skills, won.Id];
        card.Level++;
    }

    /// <summary>As printed on a new card.</summary>
    public static CardStats Plain(Footballer footballer) =>
        footballer is { Stats: [var attack, var defense, var possession, var pressing], Overall: var overall }
            ? new(attack, defense, possession, pressing, overall)
            : throw new InvalidDataException($"{footballer.Name} needs four stats.");

    CardStats Plain(OwnedCard card) => Plain(world.Footballer(card.Footballer));
}
