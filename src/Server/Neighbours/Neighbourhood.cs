using Velmora.Server.Cards;
using Velmora.Server.Content;
using Velmora.Server.Pictures;
using Velmora.Server.Players;
using Dice = Velmora.Art.Dice;

namespace Velmora.Server.Neighbours;

/// <summary>
/// Made-up players from the weakest eleven of the world to the best. They follow from the world's data, so nothing is stored,
/// and they are <see cref="Player"/>s, so that every answer tells of them as of real ones. Nobody may change them.
/// </summary>
sealed class Neighbourhood
{
    const int Count = 200;

    /// <summary>Where the cards of the world's elevens stand, in their order.</summary>
    public static readonly string[] Areas = ["GK", "LB", "CB", "CB", "RB", "LM", "CM", "RM", "LW", "ST", "RW"];

    readonly World _world;
    readonly CardRules _cards;
    readonly Lazy<Player[]> _all;

    public Neighbourhood(World world, CardRules cards)
    {
        (_world, _cards) = (world, cards);
        _all = new(MoveIn);
    }

    public IReadOnlyList<Player> All => _all.Value;

    /// <summary>Whether a neighbour or his club has this name. No real player may take it.</summary>
    public bool Bears(string name) =>
        All.Any(neighbour => neighbour.Name.Equals(name, StringComparison.OrdinalIgnoreCase) || neighbour.Club.Name.Equals(name, StringComparison.OrdinalIgnoreCase));

    public List<OwnedCard> Cards(Opponent eleven, Dice dice) => [.. eleven.Eleven.Select(footballer => Card(footballer, eleven.CardLevel, dice))];

    Player[] MoveIn()
    {
        var elevens = _world.Opponents.OrderBy(eleven => eleven.Overall).ToArray();
        var names = new HashSet<string>();
        return [.. Enumerable.Range(0, Count).Select(i => Neighbour(i, elevens[i * (elevens.Length - 1) / (Count - 1)], names))];
    }

    Player Neighbour(int number, Opponent eleven, HashSet<string> taken)
    {
        var dice = new Dice($"neighbour/{number}");
        var (name, club) = Names(dice, taken);
        var founded = new DateTimeOffset(_world.Economy.Year, 1, 1, 0, 0, 0, TimeSpan.Zero);
        var cards = Cards(eleven, dice);
        var standing = Math.Pow((number + dice.Next()) / Count, 2);
        return new()
        {
            Id = Id(dice),
            Name = name,
            Club = new(Id(dice), Gallery.AnyCrest(dice)) { Name = club },
            Created = founded,
            Supporters = (int)(standing * _world.ClubLevels[^1].Supporters),
            DivisionPoints = (int)(standing * _world.Economy.Divisions[^1].Points),
            Cards = cards,
            Squads = [new() { Id = Id(dice), Name = club, Created = founded, Updated = founded, Roster = Squad.Line(cards, Areas) }],
        };
    }

    (string Player, string Club) Names(Dice dice, HashSet<string> taken)
    {
        while (true)
        {
            var (first, second, club) = (dice.Pick(_world.Names.First), dice.Pick(_world.Names.Second), dice.Pick(_world.Names.First));
            if (taken.Add(first + second) && taken.Add($"{club} {second}s"))
                return (first + second, $"{club} {second}s");
        }
    }

    OwnedCard Card(int footballer, int level, Dice dice)
    {
        var card = new OwnedCard { Id = Id(dice), Footballer = footballer, Xp = _world.Upgrades.Levels[level - 1].Xp };
        while (card.Level < level)
            _cards.Raise(card, dice.Pick(_cards.Offered(card, card.Level + 1)).Id);
        return card;
    }

    static string Id(Dice dice) => new Guid([.. Enumerable.Range(0, 16).Select(_ => (byte)dice.Below(256))]).ToString();
}
