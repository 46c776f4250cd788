using System.Diagnostics.CodeAnalysis;
using Avalonia.Media;
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Framework;
using Velmora.Game.Shop;

namespace Velmora.Game.Events;

/// <summary>Which stage event runs and how it dresses the game, and whether the player must be told that it has ended, or that its shop has closed.</summary>
public sealed class StageEventService(QueryManager queries, ShopService shop, ContentCatalogue catalogue, PreferenceStore preferences, DateTimeUtil time)
{
    const string EndedSeen = "StageEventEndedSeen_", ConversionSeen = "StageEventConversionSeen_";

    StageEventConfig _config = new();
    StageEvent? _currentEvent;

    /// <summary>None after a question without an answer.</summary>
    List<StageEvent>? _stageEvents = [];

    public bool HasEventJustEnded => FindUntold(EndedSeen) != null;

    public bool HasShopEventJustEnded => FindUntold(ConversionSeen) is { } last && shop.CurrencyPacks.Count > 0 && shop.CurrencyPacks.All(pack => pack.CurrencyType != GetCurrencyTypeForStageEvent(last.EvenType));

    public static CurrencyType GetCurrencyTypeForStageEvent(EStageEventType type) => type == EStageEventType.cwc_2025 ? CurrencyType.WORLD_STAGE_CURRENCY : CurrencyType.None;

    public async Task Initialize() => _config = await catalogue.LoadAsync<StageEventConfig>(nameof(StageEventConfig));

    /// <summary>The end of the running event, else the next one's start.</summary>
    public DateTime? NextChange => _stageEvents == null ? Renewal.Overdue
        : _currentEvent?.EndDate ?? _stageEvents.Where(stage => !stage.EventEnded(time.GetServerTime())).Min(stage => (DateTime?)stage.StartDate);

    /// <summary>An event that is known is kept until it has ended; only then is the server asked again.</summary>
    public async Task FetchActiveStageEvent()
    {
        if (_currentEvent?.EventEnded(time.GetServerTime()) == false) return;
        _currentEvent = null;
        if (await queries.Send(new GetStageEventsQuery()) is not { Data: { } events, Errors: [] })
        {
            _stageEvents = null;
            TinyLog.Error("Failed to fetch stage events.");
            return;
        }
        var now = time.GetServerTime();
        (_stageEvents, _currentEvent) = (events, events.Find(stage => stage.StartDate <= now && !stage.EventEnded(now)));
    }

    public StageEvent? GetActiveStageEvent() => _currentEvent;

    public bool TryGetCurrentStageEventData([NotNullWhen(true)] out StageEventAsset? data) =>
        (data = _currentEvent == null ? null : _config.StageEvents.GetValueOrDefault(_currentEvent.EvenType)) != null;

    /// <summary>Whether the running event belongs to the league of this country.</summary>
    public bool IsOfLeague(string? countryCode) => TryGetCurrentStageEventData(out var stage) && stage.LeagueCountryCode == countryCode;

    /// <summary>Whatever event runs.</summary>
    public bool TryGetSpecialRewardForStageEvent(int tileId, [NotNullWhen(true)] out IImage? texture) =>
        (texture = _config.StageEvents.Values.FirstOrDefault(stage => stage.SpecificRewardTiletId == tileId)?.SpecificSetRewardTexture?.Image) != null;

    /// <summary>The first that has begun, unless one of another kind ends before it.</summary>
    public StageEvent? GetLastEvent() => _stageEvents?.Where(stage => stage.StartDate <= time.GetServerTime())
        .Aggregate((StageEvent?)null, (last, next) => last == null || next.EndDate < last.EndDate && next.EvenType != last.EvenType ? next : last);

    public void MarkEndEventSeen() => Mark(EndedSeen);

    /// <summary>Then the event's own end is no news either.</summary>
    public void MarkShopEventSeen()
    {
        Mark(ConversionSeen);
        Mark(EndedSeen);
    }

    void Mark(string notice)
    {
        if (GetLastEvent() is { } last) preferences.Set(notice + last.EventId, 1);
    }

    /// <summary>The last event, when none runs and the player hasn't seen this notice of it.</summary>
    StageEvent? FindUntold(string notice) =>
        _currentEvent?.EventEnded(time.GetServerTime()) != false && GetLastEvent() is { } last && preferences.GetInt(notice + last.EventId) != 1 ? last : null;
}
