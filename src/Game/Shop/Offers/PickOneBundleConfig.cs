using Avalonia.Media;
using Newtonsoft.Json;
using Velmora.Game.Rewards;

namespace Velmora.Game.Shop;

/// <summary>Colours and texts of the teams of the two-team offers.</summary>
public sealed record PickOneBundleConfig(List<PickOneBundleVisualConfig> VisualConfigs)
{
    public PickOneBundleVisualConfig? FindVisualConfig(string assetId) => VisualConfigs.Find(team => team.Name.Equals(assetId, StringComparison.InvariantCultureIgnoreCase));
}

public sealed class PickOneBundleVisualConfig
{
    /// <summary>The asset id by which the server names the team.</summary>
    public required string Name { get; init; }

    public string CardPackKey { get; init; } = "";

    [JsonConverter(typeof(ColorJsonConverter))] public Color MainColor { get; init; }
    [JsonConverter(typeof(ColorJsonConverter))] public Color BackgroundColor { get; init; }

    /// <summary>The same for both teams.</summary>
    public string MainOfferTitleLoc { get; init; } = "";

    public string TeamOfferTitleLoc { get; init; } = "";
    public string TeamNameLoc { get; init; } = "";
    public int DiscountPercentage { get; init; } = 50;
}
