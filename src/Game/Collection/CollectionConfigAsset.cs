using Avalonia.Media;
using Newtonsoft.Json;
using Velmora.Game.Rewards;

namespace Velmora.Game.Collection;

/// <summary>How the album is dressed. What lies on it comes from the server.</summary>
public sealed record CollectionConfigAsset
{
    public const string Key = "CollectionGlobalConfig";

    /// <summary>From a hexagon's middle to its corner, as the flowers are laid out: what it has over a drawn one is the path between them.</summary>
    public float TileSize { get; init; }

    public BoardCameraSettings Camera { get; init; } = new();

    [JsonConverter(typeof(ColorJsonConverter))]
    public Color DefaultTileMaterial { get; init; }

    [JsonConverter(typeof(ColorJsonConverter))]
    public Color ComingSoonTileMaterial { get; init; }

    [JsonConverter(typeof(ColorJsonConverter))]
    public Color CompletedTileMaterial { get; init; }

    /// <summary>By the set's type.</summary>
    public Dictionary<string, CollectionSetAsset> CollectionSetData { get; init; } = [];
}

public sealed record CollectionSetAsset
{
    [JsonConverter(typeof(ColorJsonConverter))]
    public Color SetMaterial { get; init; }

    /// <summary>On the tile of a set without a country.</summary>
    public string Icon { get; init; } = "Cards";

    /// <summary>The seed of the stadium behind the open set. Without one it is the player's own.</summary>
    public string? SpecificBackground { get; init; }

    /// <summary>The shop's packs that help to fill it.</summary>
    public List<string> SpecificPackForGetMoreCards { get; init; } = [];
}
