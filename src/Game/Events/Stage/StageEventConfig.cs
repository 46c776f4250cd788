using Avalonia.Media;
using Newtonsoft.Json;
using Velmora.Game.Backend;
using Velmora.Game.Collection;
using Velmora.Game.Rewards;

namespace Velmora.Game.Events;

public sealed class StageEventConfig
{
    public Dictionary<EStageEventType, StageEventAsset> StageEvents { get; init; } = [];
}

/// <summary>How a kind of stage event dresses the game.</summary>
public sealed class StageEventAsset
{
    /// <summary>The heart of the event's flower in the album.</summary>
    public int SpecificRewardTiletId { get; init; }

    /// <summary>Shown on that heart in the place of its reward.</summary>
    public Sprite? SpecificSetRewardTexture { get; init; }

    /// <summary>The sign over that flower.</summary>
    [JsonIgnore]
    public Template StageEventCollectionHighlightTemplate { get; } = Template.Of<HexagonTileSetHighlight>();

    public Sprite? CollectionSetEmptySlotSprite { get; init; }
    public Sprite? LeaderboardEventBackgroundSprite { get; init; }
    public Sprite? WeeklyChallengeBackgroundSprite { get; init; }

    /// <summary>Home's sky. Without it the two colours aren't used.</summary>
    public Sprite? HomeBackgroundMaterial { get; init; }

    [JsonConverter(typeof(ColorJsonConverter))] public Color HomeTopBackgroundColor { get; init; }
    [JsonConverter(typeof(ColorJsonConverter))] public Color HomeBottomBackgroundColor { get; init; }

    /// <summary>Of the league that belongs to the event.</summary>
    public string LeagueCountryCode { get; set; } = "";
}
