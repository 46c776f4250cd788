using Velmora.Server.Content;
using Velmora.Server.Players;

namespace Velmora.Server.Album;

/// <summary>Where a set lies, in cube coordinates.</summary>
sealed record Petal(CardSet Set, Flower Flower, int[] At);

/// <summary>The album as it is for everybody: where its sets lie, and who fits them.</summary>
sealed class AlbumBoard(World world, GameServerOptions options)
{
    static readonly int[][] Around = [[1, -1, 0], [1, 0, -1], [0, 1, -1], [-1, 1, 0], [-1, 0, 1], [0, -1, 1]];

    Fits? _fits;

    public IReadOnlyList<Petal> Petals { get; } =
        [.. world.Album.Flowers.SelectMany(flower => flower.Sets.Zip(Around, (set, step) => new Petal(set, flower, [.. flower.At.Zip(step, (a, b) => a + b)])))];

    public Petal? Find(int setId) => Petals.FirstOrDefault(petal => petal.Set.Id == setId);

    /// <summary>The sets that touch it, also those of other flowers.</summary>
    public IEnumerable<Petal> Neighbours(Petal petal) => Petals.Where(other => other.At.Zip(petal.At, (a, b) => Math.Abs(a - b)).Max() == 1);

    /// <summary>The ids of the sets that a footballer fits today. Ages change, so they are worked out for all once a day.</summary>
    public int[] SetsOf(int footballer)
    {
        var day = world.Day(options.Clock.GetUtcNow());
        var fits = _fits;
        if (fits?.Day != day)
            _fits = fits = new(day, world.Footballers.ToDictionary(f => f.Id, f => Petals.Where(petal => petal.Set.Of.Fits(f, day)).Select(petal => petal.Set.Id).ToArray()));
        return fits.Sets[footballer];
    }

    /// <summary>For each footballer, the sets that he fits and in which none of these cards of him lies yet.</summary>
    public Func<int, int[]> OpenSets(IEnumerable<OwnedCard> cards)
    {
        var holding = cards.Where(card => card.Set is not null).ToLookup(card => card.Footballer, card => card.Set!.Value);
        return footballer => holding.Contains(footballer) ? [.. SetsOf(footballer).Except(holding[footballer])] : SetsOf(footballer);
    }

    sealed record Fits(DateOnly Day, Dictionary<int, int[]> Sets);
}
