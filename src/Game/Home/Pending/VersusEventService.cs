namespace Velmora.Game.Home;

/// <summary>No versus event is on.</summary>
public sealed class VersusEventService
{
    public bool HasActiveEvent => false;

    /// <summary>The player has chosen his side in the active event.</summary>
    public bool IsTeamSelected => false;

    public Task GetLatest() => Task.CompletedTask;
}
