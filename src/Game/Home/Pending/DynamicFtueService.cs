namespace Velmora.Game.Home;

/// <summary>No tutorial accompanies the player yet.</summary>
public sealed class DynamicFtueService
{
    /// <summary>A tutorial leads the player: home greets him with nothing else.</summary>
    public bool IsActive { get; set; }

    public bool CanTriggerCardUpgradeFtue => false;

    public Task FetchLastSeasonFinished() => Task.CompletedTask;
}
