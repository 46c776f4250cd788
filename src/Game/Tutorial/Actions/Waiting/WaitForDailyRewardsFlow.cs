using Velmora.Game.Daily;

namespace Velmora.Game.Tutorial;

/// <summary>Shows the login streak, if a reward waits in it.</summary>
public sealed class WaitForDailyRewardsFlow : BaseFtueAction
{
    [Inject] readonly DailyRewardsService _dailyRewards = null!;

    protected override void StartInternal() => CompleteAfter(async token =>
    {
        await _dailyRewards.RequestDailyRewards().WaitAsync(token);
        await _dailyRewards.ShowDailyRewardsPopup(DailyRewardsService.ShowDailyRewardsPopupMode.OnlyIfRewardAvailable, token);
    });
}
