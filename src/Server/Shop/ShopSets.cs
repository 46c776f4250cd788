using Velmora.Server.Content;

namespace Velmora.Server.Shop;

/// <summary>The album's sets into which the shop's cards fit, as clients get them.</summary>
sealed class ShopSets(World world, TimeProvider clock)
{
    public object Of(IEnumerable<Footballer> footballers)
    {
        var day = world.Day(clock.GetUtcNow());
        var sets = world.Album.Flowers.SelectMany(flower => flower.Sets);
        return new
        {
            cardTypes = footballers.Distinct().Select(footballer => new { key = $"{footballer.Id}", values = sets.Where(set => set.Of.Fits(footballer, day)).Select(set => set.Id) }),
            userCards = Array.Empty<object>(),
        };
    }
}
