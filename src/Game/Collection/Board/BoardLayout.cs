using Avalonia;
using Velmora.Game.Backend;
using Velmora.Game.Framework;

namespace Velmora.Game.Collection;

/// <summary>A reward tile and the tiles of the sets that it asks for.</summary>
public sealed record FlowerPlan(Tile RewardTile, IReadOnlyList<Tile> Petals, Point Position);

/// <summary>Where the flowers of a map lie. The hexagons stand on a corner; X runs along a row, Z from row to row downwards.</summary>
public sealed class BoardLayout
{
    /// <summary>From a flower's heart to a petal of each flower that touches it.</summary>
    static readonly Coordinates[] NeighboursDirection = [new(2, -1, -1), new(1, -2, 1), new(-1, -1, 2), new(-2, 1, 1), new(-1, 2, -1), new(1, 1, -2)];

    readonly Map _map;

    public BoardLayout(Map map, double size)
    {
        _map = map;
        Flowers = [.. map.Tiles.Where(IsValid).Where(tile => tile.TileType == ETileType.REWARD).Select(heart =>
            new FlowerPlan(heart, map.Tiles.FindAll(tile => Requires(heart, tile.SetId)), PositionOf(heart.Coordinates, size)))];
        if (Flowers.Count == 0) return;
        var places = Flowers.Select(flower => flower.Position).ToList();
        Bounds = new(new Point(places.Min(at => at.X), places.Min(at => at.Y)), new Point(Math.Max(0, places.Max(at => at.X)), Math.Max(0, places.Max(at => at.Y))));
    }

    public IReadOnlyList<FlowerPlan> Flowers { get; }

    /// <summary>Holds the camera.</summary>
    public Rect Bounds { get; }

    /// <param name="size">From a hexagon's middle to its corner.</param>
    public static Point PositionOf(Coordinates at, double size) => new(size * Math.Sqrt(3) * (at.X + at.Z / 2.0), 1.5 * size * at.Z);

    /// <summary>The flower that is shown first: that of the wished set, without a wish (-1) that of the map's start, or else the first.</summary>
    public FlowerPlan? FindFocus(int overrideSetId)
    {
        var setId = overrideSetId != -1 ? overrideSetId : _map.Tiles.Find(tile => tile.TileId == _map.StartTileId)?.SetId;
        return Flowers.LastOrDefault(flower => Requires(flower.RewardTile, setId)) ?? Flowers.FirstOrDefault();
    }

    public IEnumerable<FlowerPlan> GetNeighbours(FlowerPlan flower)
    {
        var heart = flower.RewardTile.Coordinates;
        return NeighboursDirection
            .Select(way => _map.Tiles.Find(tile => tile.Coordinates == new Coordinates(heart.X + way.X, heart.Y + way.Y, heart.Z + way.Z))?.SetId)
            .Select(setId => Flowers.FirstOrDefault(other => Requires(other.RewardTile, setId))).OfType<FlowerPlan>();
    }

    static bool Requires(Tile heart, int? setId) => setId is { } id && heart.RequiredSetIds.Contains(id);

    static bool IsValid(Tile tile)
    {
        var (x, y, z) = tile.Coordinates;
        if (x + y + z == 0) return true;
        TinyLog.Error($"Invalid coordinates for tile: {tile.TileId}. x: {x}, y: {y}, z: {z}. x + y + z should equal 0.");
        return false;
    }
}
