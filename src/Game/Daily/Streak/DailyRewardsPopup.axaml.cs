/*
 * Runs the daily claim from the opening to the last effect. OnOpenAsync takes the service's last
 * answer as _streak and Greet draws it; a claim then passes through ClaimReward, ShowOutcome and
 * Celebrate, and a video leads through ClaimDouble into the same path. Alone checks _isBusy and
 * _isLeaving, so that claims and leaving don't overlap. Currencies alone fly to the top bar;
 * anything else, or a claim joined with a video's reward, appears in the rewards' view.
 */
using Avalonia.Controls.Shapes;
using R3;
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Framework;
using Velmora.Game.PlayerStore;
using Velmora.Game.Rewards;
using Velmora.Game.Shop;
using Velmora.Game.UI;

namespace Velmora.Game.Daily;

public readonly record struct DailyRewardViewedAnalyticEvent;

/// <param name="RewardType">A pack's key, else the reward's kind.</param>
public readonly record struct DailyRewardClaimedAnalyticEvent(int Day, string RewardType, int RewardAmount, bool DoubledWithAds);

/// <summary>The seven days of the login streak. Today's reward is claimed here, and doubled by a video.</summary>
public partial class DailyRewardsPopup : VelmoraBaseView
{
    public enum EFtueState { Ftue = 0, Regular = 1 }

    /// <summary>
    /// Neutral while a reward waits, Claim after a claim made here, ClaimedIdle when the popup
    /// greets with nothing to claim.
    /// </summary>
    public enum EClaimState { Neutral = 0, Claim = 1, ClaimedIdle = 2 }

    const string Placement = "DailyStreak_placement_1";
    const int LastDay = 7;
    const double SecondsToLeave = 0.1, SecondsBeforeCover = 0.2, LongestFlight = 4;

    [Inject] readonly DailyRewardsService _service = null!;
    [Inject] readonly RewardsService _rewards = null!;
    [Inject] readonly PlayerManager _player = null!;
    [Inject] readonly BarsService _bars = null!;
    [Inject] readonly AdsService _ads = null!;
    [Inject] readonly IViewService _views = null!;
    [Inject] readonly SoundPlayer _sounds = null!;
    [Inject] readonly DateTimeUtil _time = null!;
    [Inject] readonly Frames _frames = null!;
    [Inject] readonly Bus _bus = null!;

    /// <summary>
    /// In the order of the panel's children, which has to be that of the days: ClaimReward finds
    /// day 1 at index 0.
    /// </summary>
    readonly List<DailyRewardsElement> _days;
    Animator _animator = null!;
    /// <summary>
    /// What is drawn now. It can lag behind the service's LastResponse until Follow or ShowOutcome
    /// takes that over.
    /// </summary>
    LoginStreakProgress _streak = null!;

    /// <summary>While something is claimed.</summary>
    bool _isBusy;

    /// <summary>It may be seen for a moment longer, and must claim nothing that it can no longer show.</summary>
    bool _isLeaving;

    public DailyRewardsPopup()
    {
        InitializeComponent();
        _days = [.. Days.Children.OfType<DailyRewardsElement>()];
    }

    /// <summary>Until the end of the first streak's last day.</summary>
    public static TimeSpan FirstStreakLeft(LoginStreakProgress streak) => TimeSpan.FromDays(LastDay - streak.CurrentDay)
        + (streak.HasReward ? TimeSpan.FromDays(1) : TimeSpan.FromMinutes(Math.Max(0, streak.NextRewardAvailableInMinutes ?? 0)));

    protected override void OnInjected()
    {
        _animator = new(this, _frames);
        Ground.Club = _player.GetUserClub()?.CrestId ?? "";
        Claim.Click += (_, _) => Alone(() => ClaimReward());
        // Not wrapped in Alone, because the handler calls Alone itself, and an inner call would
        // find _isBusy set and do nothing.
        Double.Click += (_, _) => OnTapDoubleRewardBtn();
        Close.Click += (_, _) => Alone(Leave);
        Continue.Click += (_, _) => Alone(Leave);
    }

    protected override async Task OnOpenAsync(CancellationToken token)
    {
        // Leave sets this and nothing else clears it, so a popup opened again would otherwise
        // ignore its buttons.
        _isLeaving = false;
        _sounds.LoadBank(AudrelAudioExtensions.BANKS.SB_LOGINSTREAK);
        _sounds.Post("AUE_DAILYREWARD_MAP_APPEAR");
        _sounds.Post("AUE_DAILYREWARD_ACTIVE_START");
        // The subscriptions end with the close token, so each opening makes its own.
        _bus.Subscribe<AdsEvents.RewardedAdReceivedRewardEvent>(watched => Alone(() => ClaimDouble(watched.AdInfo))).RegisterTo(CloseCancellationToken);
        _bus.Subscribe<AdsEvents.GetAdsQueryEvent>(_ => UpdateDailyRewardAdButton()).RegisterTo(CloseCancellationToken);
        _bus.Subscribe<RenewedEvent>(_ => Follow()).RegisterTo(CloseCancellationToken);
        _animator.Set("TopIsOn", true);
        _streak = _service.LastResponse ?? new();
        // Days and configs are paired by position. If the counts differ, the view still opens, but
        // no day is filled.
        if (_streak.StreakConfigs.Count != _days.Count) TinyLog.Error("Mismatch between streak configs and daily rewards elements");
        else Greet();
        await base.OnOpenAsync(token);
    }

    protected override Task OnCloseAsync(bool isInstant, CancellationToken token)
    {
        _sounds.Post("AUE_DAILYREWARD_ACTIVE_STOP");
        // The delay leaves the bank loaded for sounds that are still ending.
        _sounds.UnloadSoundBank(AudrelAudioExtensions.BANKS.SB_LOGINSTREAK, delaySeconds: 3);
        return base.OnCloseAsync(isInstant, token);
    }

    /// <summary>The next day has come.</summary>
    void Follow()
    {
        // Moves on only from a day without a waiting reward to one that has it. During a claim it
        // stays out, as ShowOutcome takes the new answer itself.
        if (_isBusy || _isLeaving || _streak.HasReward || _service.LastResponse is not { HasReward: true } next) return;
        _streak = next;
        Greet();
    }

    void Greet()
    {
        ShowDays();
        _animator.Set("ClaimState", _streak.HasReward ? EClaimState.Neutral : EClaimState.ClaimedIdle);
        _animator.Set("FTUEStates", _streak.IsFtueStreak ? EFtueState.Ftue : EFtueState.Regular);
        OfferVideo();
        _bus.Publish(new DailyRewardViewedAnalyticEvent());
    }

    void ShowDays()
    {
        // Day 5 with its reward waiting gives 2 + 1 = 3 days; once claimed, with 90 minutes to the
        // next, 2 days and 90 minutes.
        if (_streak.IsFtueStreak) FirstWeekEnd.Init(_time.GetServerTime() + FirstStreakLeft(_streak));
        // The server sends minutes, which become a point in server time. Null leaves the next day
        // Locked.
        var next = _streak.NextRewardAvailableInMinutes is { } minutes ? _time.GetServerTime().AddMinutes(minutes) : (DateTime?)null;
        foreach (var (element, day) in _days.Zip(_streak.StreakConfigs))
        {
            // The line is the child right after the day, if that is a Rectangle; past the last
            // child this is null.
            var line = Days.Children.ElementAtOrDefault(Days.Children.IndexOf(element) + 1) as Rectangle;
            element.Init(new(day, _streak.IsFtueStreak, next, _streak.CurrentDay, _streak.RewardBundleId), line);
        }
    }

    /// <summary>Presses count for nothing meanwhile.</summary>
    void Alone(Func<Task> work) => Detached.Run(async () =>
    {
        // A press that comes too early is dropped, not queued.
        if (_isBusy || _isLeaving) return;
        _isBusy = true;
        try
        {
            await work();
        }
        finally
        {
            // Also after a failure or a cancelled wait; otherwise even the close button would stay
            // dead.
            _isBusy = false;
        }
    });

    async Task Leave()
    {
        // Set before the first wait and kept, so nothing can start between the animation and the
        // close.
        _isLeaving = true;
        _sounds.Post("AUE_DAILYREWARD_MAP_DISAPPEAR");
        _animator.Set("ScreenOut", true);
        await _frames.DelayUnscaled(SecondsToLeave, CloseCancellationToken);
        _service.ClosePopup(this);
    }

    /// <param name="fromVideo">What has come already, and is shown with the day's own as one sum.</param>
    async Task ClaimReward(List<Bundle>? fromVideo = null)
    {
        if (!_streak.HasReward || _streak.Today is not { } day)
        {
            // The video's reward has been claimed by now, so it is shown even though the day has
            // nothing to add.
            if (fromVideo != null) await ShowSum(fromVideo);
            TinyLog.Error(_streak.HasReward ? "Trying to claim invalid daily reward. Streak config not found." : "Trying to claim invalid daily reward.");
            return;
        }
        var element = _days[day.Day - 1];
        // Plays before the answer is known. After a failure ShowDays sets the day back from the
        // data.
        element.PlayClaim();
        _sounds.Post("AUE_DAILYREWARD_CLAIM");
        // Only a plain claim of currencies flies. The service then shows nothing, since Fly does
        // it here.
        var flies = fromVideo == null && DailyRewardsService.IsCurrenciesOnly(day);
        var result = await Claim.WhileBusy(() => flies ? _service.ClaimDailyReward(Showing.Nothing) : ClaimUnderCover(fromVideo));
        // The claim may outlast the popup; nothing is drawn on a closed one.
        if (!IsOpen) return;
        ShowOutcome(result.Success);
        if (result.Success) await Celebrate(day, element, flies);
        // only the answer may have been lost
        else if (!_streak.HasReward) _player.RefreshWalletAfter(day.Rewards.Select(reward => reward.RewardKind));
    }

    /// <summary>What isn't coins or gems comes in the rewards' popup, for which this one makes way.</summary>
    async Task<ClaimResult> ClaimUnderCover(List<Bundle>? fromVideo)
    {
        // Ends MakeWay with the popup or with the claim, whichever comes first.
        using var claiming = CancellationTokenSource.CreateLinkedTokenSource(CloseCancellationToken);
        Detached.Run(() => MakeWay(claiming.Token));
        // With a video the service is told to show nothing, so that both rewards appear together
        // below. If the claim brought no bundles, the video's are shown alone.
        var result = await _service.ClaimDailyReward(fromVideo == null ? Showing.Popup : Showing.Nothing);
        if (fromVideo != null) await ShowSum([.. fromVideo, .. result.Bundles ?? []]);
        // Has to come before the cover is lifted, or a MakeWay that is still waiting could cover
        // the popup afterwards.
        claiming.Cancel();
        _animator.Set("covered", false);
        return result;
    }

    async Task ShowSum(List<Bundle> rewards)
    {
        // Packs stay single, while other rewards are added up by kind: 50 and 100 coins become one
        // bundle of 150.
        var packs = rewards.FindAll(reward => reward.Kind == RewardKinds.CardPack);
        var sums = rewards.Except(packs).GroupBy(reward => reward.Kind, (kind, same) => new Bundle { Kind = kind, Value = { Value = same.Sum(one => one.Value.Value) } });
        if (rewards.Count > 0) await _rewards.Show([.. sums, .. packs]);
    }

    async Task MakeWay(CancellationToken token)
    {
        // If no rewards' view opens, this waits until the claim cancels it.
        await _frames.Until(() => _views.IsOpen(EViewKey.RewardsView), token);
        await _frames.Delay(SecondsBeforeCover, token);
        _animator.Set("covered", true);
    }

    /// <summary>A reward waits again after a failed claim, and when the one that was claimed had been left from an earlier day.</summary>
    void ShowOutcome(bool isClaimed)
    {
        // Read before _streak is replaced, since the new answer may already be on another day.
        if (isClaimed && _streak.CurrentDay == LastDay) _animator.Set("FTUEStates", EFtueState.Regular);
        // Without an answer from the service, a successful claim empties the bundle id by hand,
        // which makes the day's element count as claimed.
        if (_service.LastResponse is { } known) _streak = known;
        else if (isClaimed) _streak.RewardBundleId = "";
        ShowDays();
        _animator.Set("ClaimState", _streak.HasReward ? EClaimState.Neutral : EClaimState.Claim);
        // With a reward still waiting, the video is offered again and the closing sounds are left
        // out.
        if (_streak.HasReward)
        {
            OfferVideo();
            return;
        }
        _sounds.Post("AUE_DAILYREWARD_ACTIVE_STOP");
        _sounds.Post(_streak.CurrentDay == LastDay ? "AUE_DAILYREWARD_COMPLETEDALL" : "AUE_DAILYREWARD_NEXTREWARD_UNLOCKED");
    }

    async Task Celebrate(StreakConfig day, DailyRewardsElement element, bool flies)
    {
        // One event goes out for each reward of the day, not one for the whole claim.
        foreach (var reward in day.Rewards)
        {
            var type = reward.RewardKind == RewardKinds.CardPack ? reward.RewardValue.Name ?? "" : reward.RewardKind;
            _bus.Publish(new DailyRewardClaimedAnalyticEvent(day.Day, type, reward.RewardValue.Value, DoubledWithAds: false));
        }
        Particles.Play(day.Day == LastDay ? Bursts.Confetti : Bursts.Sparks, element.MiddleIn(Particles));
        // Each flight refreshes the wallet itself; without flights it is refreshed here, and
        // nobody waits for it.
        if (flies) await Fly(day.Rewards, element);
        else Detached.Run(() => _player.RefreshPlayerWallet(includeTokens: true));
    }

    /// <summary>Ends when the last currency has landed in the top bar.</summary>
    async Task Fly(List<RewardEntry> rewards, DailyRewardsElement from)
    {
        // The shared top bar is borrowed until the method ends, and the popup's own top is turned
        // off meanwhile.
        using var shown = _bars.TopBarVisibility.Borrow(true);
        _animator.Set("TopIsOn", false);
        Continue.IsEnabled = false;
        var flights = Task.WhenAll(rewards.Select(reward =>
        {
            // Turns the landing callback into a task, so that all flights can be awaited together.
            var landed = new TaskCompletionSource();
            var currency = DataUtil.CurrencyFilterToCurrencyType(reward.RewardKind);
            Detached.Run(() => _player.RefreshPlayerWalletWithPrediction(reward.RewardValue.Value, currency, from.Rewards.GetCurrencyPosition(), landed.SetResult, includeTokens: true));
            return landed.Task;
        }));
        // The limit keeps a flight that never reports from locking Continue. Closing the popup
        // ends the wait too, without throwing, because WhenAny only returns the finished task.
        await Task.WhenAny(flights, _frames.DelayUnscaled(LongestFlight, CloseCancellationToken));
        _animator.Set("TopIsOn", true);
        Continue.IsEnabled = true;
    }

    /// <summary>What a video brings goes by the day, which may have turned since the videos were listed.</summary>
    void OfferVideo()
    {
        // Shows what is known at once; GetAdsQueryEvent updates the button again.
        UpdateDailyRewardAdButton();
        Detached.Run(_ads.GetAdsData);
    }

    /// <summary>
    /// Needs a video for the placement and a config for today, and stays hidden for a day with a
    /// special pack.
    /// </summary>
    void UpdateDailyRewardAdButton() =>
        Double.IsVisible = _ads.GetAvailableRewardedVideoForPlacement(Placement) != null && _streak.Today is { } day && !DailyRewardsRewardContainer.HasSpecialPack(day);

    void OnTapDoubleRewardBtn()
    {
        if (_isBusy || _isLeaving) return;
        // Without a video the button is checked again, and so hidden. A reward still pending from
        // an earlier video is claimed without a new one; otherwise the ad is shown, and its reward
        // event starts ClaimDouble.
        if (_ads.GetAvailableRewardedVideoForPlacement(Placement) is not { } video) UpdateDailyRewardAdButton();
        else if (video.PendingUserRewardBundleIds is [_, ..]) Alone(() => ClaimDouble(null));
        else _ads.ShowRewardedAd(video.AdUnitId, Placement);
    }

    async Task ClaimDouble(AdInfo? watched)
    {
        // Both bars stay locked until the method ends, so through the day's claim and the showing
        // of the rewards as well.
        using var top = _bars.TopBarInteractivity.Borrow(false);
        using var tabs = _bars.TabBarInteractivity.Borrow(false);
        _sounds.Post("AUE_DAILYREWARD_X2_UNLOCKED");
        // ClaimAdReward fills this list. It may stay empty, and ShowSum then shows nothing.
        List<Bundle> fromVideo = [];
        await Double.WhileBusy(() => _ads.ClaimAdReward(Placement, fromVideo));
        // after a failure the claim asks once more, and tells the player
        await QueryManager.Quietly(_service.RequestDailyRewards);
        // If the popup was closed meanwhile, the day's own reward is left unclaimed and the
        // video's is shown alone.
        if (IsOpen) await ClaimReward(fromVideo);
        else await ShowSum(fromVideo);
        UpdateDailyRewardAdButton();
        // Null when a pending reward was claimed, as no ad was watched for it just now.
        if (watched is { } info) _ads.SendAdWatchedAnalytics(Placement, info);
    }
}
