using System.Diagnostics.CodeAnalysis;
using Avalonia.Media;
using Velmora.Game.Backend;

namespace Velmora.Game.Home;

/// <param name="SpecificRewardTiletId">The heart of the event's flower in the album.</param>
public sealed record StageEventAsset(int SpecificRewardTiletId, IImage? CollectionSetEmptySlotSprite = null)
{
    /// <summary>Shown on that heart in the place of its reward.</summary>
    public IImage? SpecificSetRewardTexture { get; init; }

    /// <summary>Home's sky while the event runs. Without it the two colours aren't used.</summary>
    public IImage? HomeBackgroundMaterial { get; init; }

    /// <summary>Behind the drills.</summary>
    public IImage? WeeklyChallengeBackgroundSprite { get; init; }

    public Rewards.Sprite? LeaderboardEventBackgroundSprite { get; init; }

    public Color HomeTopBackgroundColor { get; init; }

    public Color HomeBottomBackgroundColor { get; init; }

    /// <summary>Of a <see cref="Collection.HexagonTileSetHighlight"/>.</summary>
    public Template? StageEventCollectionHighlightTemplate { get; init; }
}

/// <summary>No stage event is on, and none has ended, unless somebody says so here.</summary>
public sealed class StageEventService
{
    public StageEvent? CurrentEvent { private get; set; }

    /// <summary>Of the league that belongs to the running event.</summary>
    public string? LeagueCountryCode { get; set; }

    public StageEventAsset? CurrentEventData { private get; set; }

    public bool HasEventJustEnded { get; set; }

    public bool HasShopEventJustEnded { get; set; }

    public Task FetchActiveStageEvent() => Task.CompletedTask;

    public StageEvent? GetActiveStageEvent() => CurrentEvent;

    public bool TryGetCurrentStageEventData([NotNullWhen(true)] out StageEventAsset? data) => (data = CurrentEventData) != null;

    public bool TryGetSpecialRewardForStageEvent(int tileId, [NotNullWhen(true)] out IImage? texture) =>
        (texture = CurrentEventData?.SpecificRewardTiletId == tileId ? CurrentEventData.SpecificSetRewardTexture : null) != null;

    public void MarkEndEventSeen() => HasEventJustEnded = false;

    public void MarkShopEventSeen() => HasShopEventJustEnded = false;
}
