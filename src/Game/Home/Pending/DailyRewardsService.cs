namespace Velmora.Game.Home;

/// <summary>Coming back every day pays nothing yet.</summary>
public sealed class DailyRewardsService
{
    /// <summary>True when there are rewards to show.</summary>
    public Task<bool> RequestDailyRewards() => Task.FromResult(false);

    public Task ShowDailyRewardsPopup(CancellationToken token) => Task.CompletedTask;
}
