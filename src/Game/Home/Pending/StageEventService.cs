namespace Velmora.Game.Home;

/// <summary>No stage event is on.</summary>
public sealed class StageEventService
{
    public Task FetchActiveStageEvent() => Task.CompletedTask;
}
