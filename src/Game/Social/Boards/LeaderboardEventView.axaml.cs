/*
 * Shows one partner event in the state that FirstState derives from it, and keeps it up to date
 * while open. Opening shows the event that was handed in and starts a fetch; Follow then decides
 * whether the service's latest event may replace it, and ShowLatest does so through TryShowEvent.
 * Show is the one place that sets State and the panels. A finished event with a reward leads
 * through SetCompletedData to ClaimReward, and while that claim is busy the view neither follows
 * news nor leaves.
 */
using Avalonia.Controls;
using R3;
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Events;
using Velmora.Game.Framework;
using Velmora.Game.PlayerStore;
using Velmora.Game.Rewards;
using Velmora.Game.UI;

namespace Velmora.Game.Social;

/// <param name="OnClose">Gets the event as the player has seen it last.</param>
public sealed record LeaderboardEventViewInfo(LeaderboardActiveEvent ActiveEvent, Action<LeaderboardActiveEvent>? OnClose = null);

/// <summary>A partner event: its prizes before the player takes part, then its ranking, and after its end his reward.</summary>
public partial class LeaderboardEventView : VelmoraBaseView<LeaderboardEventViewInfo>
{
    [Inject] readonly LeaderboardService _leaderboards = null!;
    [Inject] readonly LeaderboardConfig _config = null!;
    [Inject] readonly RewardsService _rewards = null!;
    [Inject] readonly StageEventService _stage = null!;
    [Inject] readonly PlayerManager _player = null!;
    [Inject] readonly BarsService _bars = null!;
    [Inject] readonly IViewService _views = null!;
    [Inject] readonly IGameStateService _states = null!;
    [Inject] readonly ISceneObjectInstantiator _instantiator = null!;
    [Inject] readonly SoundPlayer _sounds = null!;
    [Inject] readonly Bus _bus = null!;

    Action<LeaderboardActiveEvent>? _onClose;
    LeaderboardActiveEvent _event = null!;
    /// <summary>
    /// The fetch begun by SetCompletedData. TryClaim waits for it, and it starts out completed so
    /// that the wait is harmless when no fetch was begun.
    /// </summary>
    Task _pendingRewards = Task.CompletedTask;

    public LeaderboardEventView() => InitializeComponent();

    public enum EViewState
    {
        Locked, NoPartner, SharePage, EnterCode, ConfirmCode, WithPartner, EventFinishedWithRewards, EventFinishedWithoutRewards, EventFinishedNotProcessedRewards,
    }

    public EViewState State { get; private set; }

    protected override void OnInjected()
    {
        Ground.Club = _player.GetUserClub()?.CrestId ?? "";
        Close.Click += (_, _) => Leave();
        GotIt.Click += (_, _) => Leave();
        Claim.Click += (_, _) => Detached.Run(ClaimReward);
        WirePartnerPages();
    }

    protected override Task OnInitializeAsync(LeaderboardEventViewInfo info, CancellationToken token)
    {
        (_event, _onClose) = info;
        return Task.CompletedTask;
    }

    protected override Task OnOpenAsync(CancellationToken token)
    {
        // Everything registered with the close token is undone when the view closes: the tab bar
        // is given back and the subscriptions end.
        _bars.TabBarVisibility.Borrow(false).RegisterTo(CloseCancellationToken);
        // The first value is the state in which the view opens. Without Skip(1) it would count as
        // a change and close the view at once.
        _states.CurrentStateRp.DistinctUntilChanged().Skip(1).Subscribe(_ => Leave()).RegisterTo(CloseCancellationToken);
        _bus.Subscribe<UpdateWidget>(_ => Follow()).RegisterTo(CloseCancellationToken);
        Detached.Run(() => QueryManager.Quietly(LookForPartner));
        _sounds.LoadBank(AudrelAudioExtensions.BANKS.SB_SOCIAL);
        if (_stage.TryGetCurrentStageEventData(out var stage)) StageBackground.Source = stage.LeaderboardEventBackgroundSprite?.Image;
        // TryShowEvent is false when the configuration has no data for this event, and then no
        // view is reported.
        if (TryShowEvent()) _bus.Publish(new LeaderboardEventViewedAnalyticEvent(_event.Event!.Name, _leaderboards.HoursLeft, _event.Status == LeaderboardEventStatus.PARTNERED));
        return base.OnOpenAsync(token);
    }

    protected override Task OnCloseAsync(bool isInstant, CancellationToken token)
    {
        _onClose?.Invoke(_event);
        _sounds.UnloadSoundBank(AudrelAudioExtensions.BANKS.SB_SOCIAL, VelmoraLeaderboardView.LastSounds);
        return base.OnCloseAsync(isInstant, token);
    }

    void Leave()
    {
        // Close, GotIt, a change of game state and ShowLatest all come through here, so none of
        // them closes the view during a claim.
        if (!Claim.IsBusy()) Detached.Run(() => _views.DestroyViewAsync(this));
    }

    /// <summary>A friend may have entered the player's code meanwhile.</summary>
    async Task LookForPartner()
    {
        await _leaderboards.FetchActiveLeaderboardEvent();
        // The view may have closed during the fetch, and its controls are then left alone.
        if (IsOpen) Follow();
    }

    /// <summary>Only the end of the event takes the player from a code.</summary>
    void Follow()
    {
        if (Claim.IsBusy() || _leaderboards.ActiveEvent is not { } latest || latest == _event) return;
        // While a page is open, a partner who has joined the same event changes nothing here, and
        // _event stays the old one. A completed event or one with another id replaces the page.
        if (!Pages.IsVisible || latest.Status == LeaderboardEventStatus.COMPLETED || latest.Event?.Id != _event.Event?.Id) ShowLatest();
    }

    void ShowLatest()
    {
        // A search still under way belongs to the event being replaced, and its answer must not
        // open a confirm page over the new one.
        _search.Cancel();
        // Without a latest event the old one is kept, because OnCloseAsync still hands it to the
        // caller.
        _event = _leaderboards.ActiveEvent ?? _event;
        if (_leaderboards.ActiveEvent == null || !TryShowEvent()) Leave();
    }

    bool TryShowEvent()
    {
        if (_config.FindEventData(_event) is not { } data) return false;
        _leaderboards.OpenedEventId = _event.Event!.Id;
        Icon.Source = data.Icon.Image;
        Title.SetTerm(data.Title);
        Description.SetTerm(data.Description);
        LockedDescription.SetTerm(data.LockedDescription);
        Timer.Init(_event.Event.EndTime);
        InitLeaderboard();
        // The states on the stack belong to the event as it was before. Back must not lead to
        // them.
        _lastState.Clear();
        Show(FirstState());
        return true;
    }

    /// <summary>
    /// The order of the cases matters. No leaderboard means Locked, even after the end. Next comes
    /// the clock: a JOINED event whose time is up gives EventFinishedNotProcessedRewards, not
    /// NoPartner. What is left after the status cases is COMPLETED, and there RewardsProcessed is
    /// asked before the bundle, since an empty bundle means no reward once processing is done.
    /// </summary>
    EViewState FirstState() => _event switch
    {
        { Leaderboard: null } => EViewState.Locked,
        { Status: not LeaderboardEventStatus.COMPLETED } when _leaderboards.IsActiveEventOver => EViewState.EventFinishedNotProcessedRewards,
        { Status: LeaderboardEventStatus.JOINED } => EViewState.NoPartner,
        { Status: LeaderboardEventStatus.PARTNERED } => EViewState.WithPartner,
        { Status: not LeaderboardEventStatus.COMPLETED } => EViewState.Locked,
        { Leaderboard.RewardsProcessed: false } => EViewState.EventFinishedNotProcessedRewards,
        { Leaderboard.RewardBundleId: null or "" } => EViewState.EventFinishedWithoutRewards,
        _ => EViewState.EventFinishedWithRewards,
    };

    /// <summary>The partner's pages lie over the state from which they were opened.</summary>
    void Show(EViewState state)
    {
        State = state;
        Pages.IsVisible = state is EViewState.SharePage or EViewState.EnterCode or EViewState.ConfirmCode;
        // The early return leaves the panels beneath as they were, for example NoPartner under
        // EnterCode.
        if (Pages.IsVisible)
        {
            ShowPage();
            return;
        }
        (Locked.IsVisible, NoPartner.IsVisible, WithPartner.IsVisible) = (state == EViewState.Locked, state == EViewState.NoPartner, state == EViewState.WithPartner);
        WithRewards.IsVisible = state == EViewState.EventFinishedWithRewards;
        // Both states share this panel. Result tells them apart: nothing won, or still counting.
        WithoutRewards.IsVisible = state is EViewState.EventFinishedWithoutRewards or EViewState.EventFinishedNotProcessedRewards;
        Result.SetTerm(state == EViewState.EventFinishedWithoutRewards ? "Social/Event/Result/Nothing" : "Social/Event/Result/Counting");
        if (WithRewards.IsVisible) Detached.Run(() => _pendingRewards = SetCompletedData());
    }

    void InitLeaderboard()
    {
        // The rows are copied to a list first, so that destroying them can't disturb the
        // enumeration. Clearing is needed because each ShowLatest fills the same containers again.
        foreach (var row in Container.Children.Concat(UserPositionContainer.Children).ToList()) row.Destroy();
        var own = _event.Leaderboard?.UserPosition;
        (Prizes.IsVisible, UserPositionContainer.IsVisible) = (_event.Leaderboard == null, own != null);
        // The player's own place gets a row apart from the list. If the list holds him too, he is
        // shown in both, marked as the current user.
        if (own != null) Add(own, UserPositionContainer);
        foreach (var position in _event.Leaderboard?.LeaderboardList ?? []) Add(position, Container);
        if (!Prizes.IsVisible) return;
        LockedRank1.InitRewardPreview(RewardOf(1));
        LockedRank2.InitRewardPreview(RewardOf(2));
        LockedRank3.InitRewardPreview(RewardOf(3));

        void Add(EventUserPosition position, Panel place)
        {
            var row = _instantiator.Instantiate<LeaderboardEventUserPosition>();
            row.Init(position, isCurrentUser: position.User?.UserId == own?.User?.UserId, RewardOf(position.User?.Rank));
            place.Children.Add(row);
        }
    }

    /// <summary>
    /// A rank without a prize gives null, which hides the preview element.
    /// </summary>
    RewardPreview? RewardOf(int? rank) => _event.Event!.RankRewards.Find(reward => reward.Rank == rank) is { } won ? _rewards.GetRewardPreview([won.Reward]) : null;

    /// <summary>Until the bundle is known, and when it never is, the rank's reward stands for it.</summary>
    async Task SetCompletedData()
    {
        EndReward.InitRewardPreview(RewardOf(_event.Leaderboard!.UserPosition?.User?.Rank));
        await _rewards.UpdatePendingRewards();
        if (PendingReward() is { } pending) EndReward.InitRewardPreview(pending);
    }

    /// <summary>
    /// Null when the bundle has no preview, no pending info, or has been claimed. TryClaim relies
    /// on this to see whether something is left.
    /// </summary>
    RewardPreview? PendingReward() =>
        _rewards.GetRewardPreview(_event.Leaderboard!.RewardBundleId, inHighDefinition: true) is { PendingRewardInfo.Claimed: false } preview ? preview : null;

    /// <summary>After a claim that failed the screen stays, for another try.</summary>
    async Task ClaimReward()
    {
        // WhileBusy makes Claim.IsBusy true for the whole attempt, which is what Leave and Follow
        // check.
        if (await Claim.WhileBusy(TryClaim)) await _views.DestroyViewAsync(this);
    }

    /// <summary>True when nothing is left to claim.</summary>
    async Task<bool> TryClaim()
    {
        await _pendingRewards;
        // With nothing listed and a failed update it is unknown whether the reward was given, so
        // this is an error. After an update that succeeds, a reward still not listed counts as
        // given and the method returns true.
        if (PendingReward() == null && !await _rewards.UpdatePendingRewards()) return Fail("MarketMenu/GeneralError");
        var bundleId = _event.Leaderboard!.RewardBundleId;
        // what the server no longer lists has been given: to a claim whose answer was lost, or on another machine
        if (PendingReward() is { } reward)
        {
            var isPack = reward.RewardKind == DDRewardKind.CARD_PACK;
            if (!(await _rewards.ClaimReward(bundleId, isPack ? Showing.Bought : Showing.FlyFrom(EndReward.MiddleOnStage()))).Success) return false;
        }
        // The event may still name this bundle as due. Remembering the id lets CanResetActiveEvent
        // see it as paid.
        _leaderboards.ClaimedBundleId = bundleId;
        return true;
    }
}
