/*
 * Keeps the latest login streak answer and the time of the next one, and both are cleared on
 * logout. A request fills them, a claim uses the stored answer and then requests again, and the
 * popup opens only when an answer is stored. While the popup is open, the bars are borrowed and
 * deep links are held off by a counter. Dispose ends the logout subscription.
 */
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Framework;
using Velmora.Game.Home;
using Velmora.Game.PlayerStore;
using Velmora.Game.Rewards;
using Velmora.Game.UI;

namespace Velmora.Game.Daily;

/// <summary>The login streak: asks the server for it, again when its next day opens, claims the day's reward, and shows its popup.</summary>
public sealed class DailyRewardsService : IDisposable
{
    public enum ShowDailyRewardsPopupMode
    {
        ForceShow = 0,
        OnlyIfRewardAvailable = 1,
    }

    readonly QueryManager _queries;
    readonly PlayerManager _player;
    readonly RewardsService _rewards;
    readonly IViewService _views;
    readonly BarsService _bars;
    readonly DeepLinkService _links;
    readonly DateTimeUtil _time;
    readonly IDisposable _subscription;

    public DailyRewardsService(QueryManager queries, PlayerManager player, RewardsService rewards, IViewService views, BarsService bars, DeepLinkService links, DateTimeUtil time, Bus bus)
    {
        (_queries, _player, _rewards, _views, _bars, _links, _time) = (queries, player, rewards, views, bars, links, time);
        _subscription = bus.Subscribe<LogOutEvent>(_ => Forget());
    }

    public bool IsFeatureEnabled => _player.IsInitialized && _player.Experiments.LoginStreakEnabled;

    /// <summary>None when the last request failed.</summary>
    public LoginStreakProgress? LastResponse { get; private set; }

    /// <summary>When the next day opens. None while a reward waits, and before the streak was asked for.</summary>
    public DateTime? NextReward { get; private set; }

    /// <summary>True when the streak is known.</summary>
    public async Task<bool> RequestDailyRewards()
    {
        if (!IsFeatureEnabled) return false;
        // The session is compared again after the await, so an answer that arrives after a change
        // of session leaves the stored streak untouched.
        var session = _queries.Session;
        var answer = await _queries.Send(new GetDailyRewardsQuery());
        if (session != _queries.Session) return false;
        LastResponse = answer.Errors.Count == 0 ? answer.Data : null;
        // A failed request counts as overdue at once. Otherwise a time is set only when no reward
        // waits and the server gave minutes: 0 becomes 1, so the next day is at least a minute
        // ahead, and 90 gives server time plus 90 minutes.
        NextReward = LastResponse == null ? Renewal.Overdue
            : LastResponse is { HasReward: false, NextRewardAvailableInMinutes: { } minutes } ? _time.GetServerTime().AddMinutes(Math.Max(1, minutes)) : null;
        return LastResponse != null;
    }

    public async Task<ClaimResult> ClaimDailyReward(Showing showing)
    {
        // A claim may come before any request or after a failed one, so the streak is fetched
        // first. The feature is checked after that, since the await may have changed it.
        if (LastResponse == null) await RequestDailyRewards();
        if (!IsFeatureEnabled || LastResponse is not { } streak) return new(false);
        if (!streak.HasReward)
        {
            TinyLog.Error("[DailyRewards]Trying to claim a unready daily reward.");
            return new(false);
        }
        await _rewards.UpdatePendingRewards();
        var result = await _rewards.ClaimReward(streak.RewardBundleId, showing, new(IsSent: false));
        // The failure is only logged here; the caller learns of it from the returned result. If
        // the refresh fails too, the old streak is put back so the claim can be tried again. After
        // a successful claim it is not put back, so the same bundle is not offered twice.
        if (!result.Success) TinyLog.Error($"[DailyRewards]Unable to claim bundle id {streak.RewardBundleId}");
        // after a failure too: perhaps only the answer was lost
        if (!await RequestDailyRewards() && !result.Success) LastResponse = streak;
        return result;
    }

    /// <summary>Ends when the popup has closed.</summary>
    public async Task ShowDailyRewardsPopup(ShowDailyRewardsPopupMode mode, CancellationToken token = default)
    {
        // ForceShow skips only the check for a waiting reward; it still needs the feature and a
        // stored streak.
        if (!IsFeatureEnabled || LastResponse is not { } streak || mode == ShowDailyRewardsPopupMode.OnlyIfRewardAvailable && !streak.HasReward) return;
        using var loans = BorrowBars();
        // The finally block takes the count back even when the token cancels the wait, and the
        // borrowed bars are returned after that.
        _links.IgnoreDeepLinkCount++;
        try
        {
            await _views.UntilClosed(await _views.ShowViewAsync(EViewKey.DailyRewardsLoginPopup, token), token);
        }
        finally
        {
            _links.IgnoreDeepLinkCount--;
        }
    }

    public void ClosePopup(VelmoraBaseView popup) => Detached.Run(() => _views.DestroyViewAsync(popup, isInstant: true));

    public void Dispose() => _subscription.Dispose();

    /// <summary>
    /// A null day gives false, but a day with an empty reward list gives true, because TrueForAll
    /// holds for an empty list.
    /// </summary>
    public static bool IsCurrenciesOnly(StreakConfig? day) => day?.Rewards.TrueForAll(reward => reward.RewardKind is RewardKinds.Coins or RewardKinds.Gems) == true;

    /// <summary>
    /// The caller must dispose the returned bag, which gives all the loans back together. The
    /// sorting order puts the top bar one step above the DailyRewards layer.
    /// </summary>
    Bag BorrowBars()
    {
        var loans = new Bag();
        loans.Add(_bars.TabBarVisibility.Borrow(false));
        loans.Add(_bars.TopBarState.Borrow(BarsState.DailyRewards));
        loans.Add(_bars.TopBarVisibility.Borrow(false));
        loans.Add(_bars.TopBarInteractivity.Borrow(false));
        loans.Add(_bars.TopBarCanvasSortingOrder.Borrow(ViewTable.GetLayerIndex(EViewLayer.DailyRewards) + 1));
        return loans;
    }

    void Forget() => (LastResponse, NextReward) = (null, null);
}
