namespace Velmora.Game.Backend;

/// <summary>The stage event that runs or ran last, and the next.</summary>
public sealed class GetStageEventsQuery() : BackendQuery<List<StageEvent>>(
    "init.seasonalEvents", "query Init { init { seasonalEvents { endDate startDate eventId eventName } } }");
