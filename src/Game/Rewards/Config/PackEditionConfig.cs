using Avalonia.Media;
using Newtonsoft.Json;

namespace Velmora.Game.Rewards;

/// <summary>How one pack is called, and how it looks wherever it is shown.</summary>
public sealed class PackEditionConfig
{
    public string PackTitle_LocalizeID { get; init; } = "";
    public string PackProbabilityText_LocalizeID { get; init; } = "";
    public string PackDiscountText_LocalizeID { get; init; } = "";

    /// <summary>Offers show this pack's own backgrounds, not the default pack's.</summary>
    public bool OverridePackBackgroundOffer { get; init; }

    public Sprite? PackBackgroundOffer { get; init; }
    public Sprite? DailyDealPackTemplate { get; init; }
    public Sprite? PackWeeklyBanner { get; init; }
    public PackOpeningVisualsEntry? PackOpeningMaterials { get; init; }

    public Sprite? HomePackSprite { get => field ?? PackOpeningMaterials?.Texture; init; }

    public bool IsBestOfSeries { get; init; }
    public bool IsWeeklyChallengePack { get; init; }
    public bool IsLeaguePack { get; init; }

    /// <summary>The code of the country or league whose flag goes with the pack.</summary>
    public string? Flags { get; init; }

    // the colours of its widgets at home
    [JsonConverter(typeof(ColorJsonConverter))] public Color BackCircleColor { get; init; }
    [JsonConverter(typeof(ColorJsonConverter))] public Color BoxColor { get; init; }
    [JsonConverter(typeof(ColorJsonConverter))] public Color ProgressFillColor { get; init; }
    [JsonConverter(typeof(ColorJsonConverter))] public Color TimerColor { get; init; }
    [JsonConverter(typeof(ColorJsonConverter))] public Color BigWidgetBackgroundColor { get; init; } = Colors.White;
    [JsonConverter(typeof(ColorJsonConverter))] public Color BigWidgetProgressFillColor { get; init; } = Colors.White;
    [JsonConverter(typeof(ColorJsonConverter))] public Color BigWidgetTimerColor { get; init; } = Colors.White;
}
