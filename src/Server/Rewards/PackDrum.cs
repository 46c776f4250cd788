using Velmora.Server.Content;
using Dice = Velmora.Art.Dice;

namespace Velmora.Server.Rewards;

/// <summary>All who can be in a pack on one day, sorted into its bands of ratings.</summary>
sealed class PackDrum(World world, Pack pack, DateTimeOffset now)
{
    readonly Dictionary<string, Footballer[]> _bands = pack.Slots.SelectMany(slot => slot.Odds.Keys).Distinct().ToDictionary(
        band => band, band => world.Footballers.Where(World.InBand(band)).Where(footballer => pack.Of?.Fits(footballer, world.Day(now)) ?? true).ToArray());

    public IEnumerable<Footballer> Candidates => _bands.Values.SelectMany(band => band).Distinct();

    /// <summary>For each card a band by its chance, then one of the footballers in it, all alike.</summary>
    public List<Footballer> Draw(Dice dice) =>
        [.. pack.Slots.SelectMany(slot => Enumerable.Range(0, slot.Cards).Select(_ => dice.Pick(_bands[dice.Pick([.. slot.Odds.Keys], band => (float)slot.Odds[band])])))];

    /// <summary>What players are told: the chance that any one card of the pack is of this sort.</summary>
    public double ChanceOf(Func<Footballer, bool> sort) =>
        pack.Slots.Sum(slot => slot.Cards * slot.Odds.Sum(band => band.Value * _bands[band.Key].Count(sort) / _bands[band.Key].Length)) / pack.Slots.Sum(slot => slot.Cards);
}
