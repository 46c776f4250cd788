/*
 * Claims, shows, closes and rewinds the daily rewards from the panel. The streak service does the
 * work, except that a rewind goes out as a query. The streak is then requested again, so that it
 * doesn't go on with the state from before the rewind.
 */
using System.ComponentModel;
using Velmora.Game.Backend;
using Velmora.Game.Daily;
using Velmora.Game.Framework;
using Velmora.Game.Rewards;

namespace Velmora.Game.DevTools;

public sealed class DailyRewardsCheats(DailyRewardsService streak, IViewService views, QueryManager queries)
{
    public enum EFtueOverride
    {
        None = 0,
        ForceFtue = 1,
        ForceNoFtue = 2,
    }

    bool _claimInProgress;

    [Category("Daily Rewards")]
    public EFtueOverride OverrideFtueStreak { get; set; }

    /// <summary>
    /// A negative value is dropped and the former one stays: after 24, writing -5 leaves 24.
    /// </summary>
    [Category("Rewind Daily Rewards")]
    public int RewindHours { get; set => field = value < 0 ? field : value; } = 24;

    [Category("Daily Rewards")]
    public async Task ClaimDailyReward()
    {
        // A second press while a claim is still awaited does nothing. The finally below frees the
        // flag even when the claim throws, or no later press would get through.
        if (_claimInProgress) return;
        _claimInProgress = true;
        try
        {
            await streak.ClaimDailyReward(Showing.Nothing);
        }
        finally
        {
            _claimInProgress = false;
        }
    }

    [Category("Daily Rewards")]
    public async Task ShowPopup()
    {
        AdminPanel.ClosePanel();
        // Requested first, so that the popup opens on a fresh answer.
        await streak.RequestDailyRewards();
        await streak.ShowDailyRewardsPopup(DailyRewardsService.ShowDailyRewardsPopupMode.ForceShow);
    }

    [Category("Daily Rewards")]
    public void ClosePopup()
    {
        if (views.TryGetView(EViewKey.DailyRewardsLoginPopup, out var popup) && popup.IsOpen) streak.ClosePopup(popup);
    }

    [Category("Rewind Daily Rewards")]
    public async Task ApplyRewind()
    {
        await queries.Send(new RewindDailyRewardsClaimCheatQuery(RewindHours));
        await streak.RequestDailyRewards();
    }
}
