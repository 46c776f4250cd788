namespace Velmora.Game.Home;

/// <summary>There are no daily drills yet.</summary>
public sealed class DailyDrillsService
{
    public Task GetLatest(bool forceUpdate, bool doAutoClaimReward) => Task.CompletedTask;
}
