/*
 * Offers the waiting streak reward on a home visit. Prepare starts the request early and Greet
 * awaits its result, so Prepare should run first; without it the stored task is simply false.
 */
using Velmora.Game.Home;
using Velmora.Game.PlayerStore;
using Velmora.Game.Tutorial;

namespace Velmora.Game.Daily;

/// <summary>The day's reward.</summary>
public sealed class StreakGreeting(DailyRewardsService streak, PlayerManager player, DynamicFtueService tutorial) : IHomeGreeting
{
    Task<bool> _request = Task.FromResult(false);

    public void Prepare() => _request = player.GetFtueCompletionStatus() && !tutorial.IsActive ? streak.RequestDailyRewards() : Task.FromResult(false);

    public async Task<bool> Greet(HomeVisit visit)
    {
        // The visit is checked before the await, so an unsuitable one does not wait for the
        // request, and again after it, since the player may have left meanwhile.
        if (visit is { IsFree: true, HasReadNotice: false } && await _request && !visit.IsOver)
            await streak.ShowDailyRewardsPopup(DailyRewardsService.ShowDailyRewardsPopupMode.OnlyIfRewardAvailable, visit.Left);
        return true;
    }
}
