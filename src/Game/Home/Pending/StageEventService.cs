using Velmora.Game.Backend;

namespace Velmora.Game.Home;

/// <summary>No stage event is on, and none has ended, unless somebody says so here.</summary>
public sealed class StageEventService
{
    public StageEvent? CurrentEvent { private get; set; }

    /// <summary>Of the league that belongs to the running event.</summary>
    public string? LeagueCountryCode { get; set; }

    public bool HasEventJustEnded { get; set; }

    public bool HasShopEventJustEnded { get; set; }

    public Task FetchActiveStageEvent() => Task.CompletedTask;

    public StageEvent? GetActiveStageEvent() => CurrentEvent;

    public void MarkEndEventSeen() => HasEventJustEnded = false;

    public void MarkShopEventSeen() => HasShopEventJustEnded = false;
}
