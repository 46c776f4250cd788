namespace Velmora.Game.Backend;

/// <summary>The album: its boards, and the sets that lie on them.</summary>
public sealed record Collections(List<Map>? Maps, List<Set>? Sets);

/// <summary>A board of hexagons.</summary>
public sealed record Map
{
    public string Id { get; init; } = "";
    public string Name { get; init; } = "";
    public int StartTileId { get; init; }
    public string LocaKeyName { get; init; } = "";
    public List<Tile> Tiles { get; init; } = [];
}

public sealed record Tile
{
    public int TileId { get; init; }
    public ETileStatus Status { get; init; }
    public int? SetId { get; init; }
    public ETileType TileType { get; init; }

    /// <summary>Of a reward tile: the sets around it.</summary>
    public List<int> RequiredSetIds { get; init; } = [];

    public Coordinates Coordinates { get; init; }
    public List<DivisionReward> CompletionRewards { get; init; } = [];
}

/// <summary>A hexagon's place; the three add up to 0.</summary>
public readonly record struct Coordinates(int X, int Y, int Z);

public enum ETileStatus
{
    AVAILABLE = 0,
    COMING_SOON = 1,
}

public enum ETileType
{
    REWARD = 0,
    SET = 1,
    EMPTY = 2,
}
