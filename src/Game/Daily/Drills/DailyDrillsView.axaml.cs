using R3;
using Velmora.Game.Backend;
using Velmora.Game.Events;
using Velmora.Game.Framework;
using Velmora.Game.Home;
using Velmora.Game.PlayerStore;
using Velmora.Game.Rewards;

namespace Velmora.Game.Daily;

/// <summary>The week's challenge above the day's drills. It shows what the end of a day has paid, and claims the milestones that wait.</summary>
public partial class DailyDrillsView : VelmoraBaseView
{
    [Inject] readonly DailyDrillsService _drills = null!;
    [Inject] readonly DeepLinkService _links = null!;
    [Inject] readonly StageEventService _stage = null!;
    [Inject] readonly PlayerManager _player = null!;
    [Inject] readonly SoundPlayer _sounds = null!;
    [Inject] readonly Bus _bus = null!;

    public DailyDrillsView() => InitializeComponent();

    /// <summary>Where the tutorial points at, when it asks the player to claim a drill.</summary>
    public DailyDrillsTaskElement? GetCompletedTaskTransform() => Day.GetACompletedTaskElementTransform();

    protected override void OnInjected()
    {
        Day.FlyTarget = Week.PointsDisplay;
        Day.OnTaskClick += element => Leave(element.Destination);
        Day.OnClaimDone += landing => Detached.Run(() => OnClaimDone(landing));
        Close.Click += (_, _) => Leave(EGameState.MainMenu);
        Info.Click += (_, _) => OnOpenTooltip();
        Retry.Click += (_, _) => Detached.Run(() => Load(force: true));
    }

    protected override async Task OnOpenAsync(CancellationToken token)
    {
        SetBackground();
        await base.OnOpenAsync(token);
        if (!IsOpen) return;
        _sounds.Post("AUE_UI_GLOBAL_TEXTAPPEAR");
        if (_player.GetFtueCompletionStatus() && _links is { IsDeepLink: true, Target: EGameState.DailyDrills }) _links.DeeplinkUsed();
        // nobody waits for it, so the way back is open meanwhile
        Detached.Run(() => Load(force: false));
    }

    protected override Task OnCloseAsync(bool isInstant, CancellationToken token)
    {
        Day.Clear();
        return base.OnCloseAsync(isInstant, token);
    }

    void SetBackground()
    {
        StageGround.Source = _stage.TryGetCurrentStageEventData(out var stage) ? stage.WeeklyChallengeBackgroundSprite?.Image : null;
        if (StageGround.Source == null) Ground.Club = _player.GetUserClub()?.CrestId ?? "";
    }

    async Task Load(bool force)
    {
        var closing = CloseCancellationToken;
        (Loading.IsVisible, Missing.IsVisible, Info.IsEnabled) = (true, false, false);
        if (force || !_drills.FirstLoadCompleted) await _drills.GetLatest(force, doAutoClaimReward: false);
        closing.ThrowIfCancellationRequested();
        (Loading.IsVisible, Missing.IsVisible) = (false, _drills.WeeklyChallengeData == null);
        if (_drills.WeeklyChallengeData is not { } week) return;
        Tracks.IsVisible = Info.IsEnabled = true;
        Week.Init(week);
        Day.Init(_drills.DailyDrillsTasks, _drills.UserDailyDrills, week.AnalyticKey);
        _bus.Subscribe<OnDailyReset>(_ => RefreshTasks()).RegisterTo(closing);
        _bus.Subscribe<OnDailyUpdate>(change => Day.UpdateTasks(change.Updates, _drills.UserDailyDrills)).RegisterTo(closing);
        _bus.Subscribe<OnWeeklyUpdate>(_ => OnPointsChanged()).RegisterTo(closing);
        _bus.Subscribe<OnWeeklyReset>(_ => Week.Init(_drills.WeeklyChallengeData!)).RegisterTo(closing);
        // the day may end while the player is here
        _bus.Subscribe<RewardsPaidEvent>(_ => Detached.Run(() => VerifyClaimableRewards(closing))).RegisterTo(closing);
        Detached.Run(() => VerifyClaimableRewards(closing));
        _drills.FirstTimeViewOpened();
        _bus.Publish(new OnOpenDailyDrillsEvent());
    }

    async Task VerifyClaimableRewards(CancellationToken closing)
    {
        if (_drills.HasAutoRedeemedBundles)
        {
            await _drills.ShowAutoRedeemedBundlesAsync();
            // the points that were paid overnight may not have been counted yet
            await _drills.GetLatest(forceUpdate: true, doAutoClaimReward: false).WaitAsync(closing);
            if (_drills.WeeklyChallengeData is { } week) Week.Init(week);
        }
        foreach (var milestone in _drills.WeeklyChallengeData?.Milestones ?? [])
            if (milestone.Status == DDStatusEnum.COMPLETED && !closing.IsCancellationRequested)
                await _drills.ClaimWeeklyMilestone(milestone.Id);
    }

    void RefreshTasks() => Day.RefreshTasks(_drills.DailyDrillsTasks, _drills.UserDailyDrills, isFromInit: false);

    /// <summary>The next drill can be claimed while the points of the last still fly.</summary>
    async Task OnClaimDone(Task landing)
    {
        if (IsOpen) RefreshTasks();
        await landing;
        if (IsOpen) Week.UpdateProgression(_drills.WeeklyChallengeData);
    }

    /// <summary>The player may have claimed a drill, left, and come back before the answer.</summary>
    void OnPointsChanged()
    {
        if (!Day.IsBusy) Detached.Run(() => OnClaimDone(landing: Task.CompletedTask));
    }

    void OnOpenTooltip()
    {
        if (_drills.WeeklyChallengeData is not { } week) return;
        Tooltip.Open(week);
        _bus.Publish(new DrillRewardTrackTriggeredAnalyticEvent());
    }

    void Leave(EGameState? destination)
    {
        if (destination is { } state) _bus.Publish(new OnCloseDailyDrillsEvent(state));
    }
}
