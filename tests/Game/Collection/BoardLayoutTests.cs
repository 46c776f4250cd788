/*
 * Checks how the tiles of an album map become flowers on a plane, which flower the camera looks at
 * first and which ones are neighbours. A reward tile is the heart of a flower, and its required
 * set ids tie it to the petals, whose set id equals their tile id here. The layout is built from
 * the map and a tile size of 2.
 */
using Avalonia;

namespace Velmora.Tests;

public class BoardLayoutTests
{
    /// <summary>Two flowers that touch, and one far from both.</summary>
    static readonly Map Album = new()
    {
        StartTileId = 12,
        Tiles =
        [
            Heart(1, new(0, 0, 0), 11), Heart(2, new(2, 1, -3), 12), Heart(3, new(9, 0, -9), 13),
            Petal(11, new(1, 0, -1)), Petal(12, new(1, 1, -2)), Petal(13, new(8, 0, -8)),
        ],
    };

    /// <summary>
    /// Across is 2 * √3 * (x + z / 2) and down is 2 * 1.5 * z, so (0, 1, -1) lies at -1.732, -3.
    /// </summary>
    [Theory]
    [InlineData(1, -1, 0, 3.464, 0)]
    [InlineData(0, 1, -1, -1.732, -3)]
    public void A_flower_lies_at_its_heart(int x, int y, int z, double across, double down)
    {
        var at = new BoardLayout(new() { Tiles = [Heart(1, new(x, y, z), 11)] }, 2).Flowers.Single().Position;
        Assert.Equal((across, down), (Math.Round(at.X, 3), at.Y));
    }

    /// <summary>
    /// The lone flower lies up and left of the origin, yet the bounds still stretch to the origin.
    /// </summary>
    [Fact]
    public void The_camera_may_always_go_up_to_the_origin() =>
        Assert.Equal(default(Point), new BoardLayout(new() { Tiles = [Heart(1, new(-1, 2, -1), 11)] }, 2).Bounds.BottomRight);

    /// <summary>
    /// With -1 the start tile 12 leads to heart 2, set 13 leads to heart 3, and the unknown 99
    /// falls back to the first flower, not to the start.
    /// </summary>
    [Theory]
    [InlineData(-1, 2)]
    [InlineData(13, 3)]
    [InlineData(99, 1)]
    public void The_first_look_is_at_the_wished_set_or_the_start_or_the_first_flower(int wished, int heart) =>
        Assert.Equal(heart, new BoardLayout(Album, 2).FindFocus(wished)?.RewardTile.TileId);

    [Fact]
    public void Neighbours_are_the_flowers_that_touch()
    {
        var layout = new BoardLayout(Album, 2);
        Assert.Equal(["2", "1", ""], layout.Flowers.Select(flower => string.Join(' ', layout.GetNeighbours(flower).Select(other => other.RewardTile.TileId))));
    }

    static Tile Heart(int id, Coordinates at, int setId) => new() { TileId = id, TileType = ETileType.REWARD, Coordinates = at, RequiredSetIds = [setId] };

    static Tile Petal(int id, Coordinates at) => new() { TileId = id, SetId = id, TileType = ETileType.SET, Coordinates = at };
}
