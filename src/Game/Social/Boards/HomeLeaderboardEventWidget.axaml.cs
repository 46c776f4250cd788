/*
 * Shows the active partner event on a home tile and animates what has changed since the player
 * last saw it. Init stores the token and calls UpdateWidget, which runs again on the bus event and
 * after the event's view closes. At home it goes on to ShowProgress, which compares the event with
 * the status and points remembered in LeaderboardService, so they outlive this widget. The
 * animations it starts run detached, and wait for OnArrived and a short delay before they play.
 */
using R3;
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Framework;
using Velmora.Game.Home;
using Velmora.Game.PlayerStore;
using static Velmora.Game.Backend.LeaderboardEventStatus;

namespace Velmora.Game.Social;

/// <summary>Leads to the partner event. It is locked until the player takes part, then tells his rank, and cheers for the points won since he was last at home.</summary>
public partial class HomeLeaderboardEventWidget : HomeWidget
{
    /// <summary>Seconds between its arrival and what it has to tell.</summary>
    const double Delay = 0.5;

    static readonly TimeSpan BlobTime = TimeSpan.FromSeconds(5);

    [Inject] readonly LeaderboardService _leaderboards = null!;
    [Inject] readonly LeaderboardConfig _config = null!;
    [Inject] readonly PlayerManager _player = null!;
    [Inject] readonly PreferenceStore _preferences = null!;
    [Inject] readonly DateTimeUtil _time = null!;
    [Inject] readonly IViewService _views = null!;
    [Inject] readonly Frames _frames = null!;
    [Inject] readonly Bus _bus = null!;

    /// <summary>
    /// Once completed it stays so: an animation asked for before the arrival waits, and a later one
    /// passes straight through.
    /// </summary>
    readonly TaskCompletionSource _arrived = new();
    CancellationToken _token;
    bool _isHome;

    public HomeLeaderboardEventWidget()
    {
        InitializeComponent();
        PartnerEvent.Click += (_, _) => Detached.Run(OnClick);
    }

    /// <param name="isHome">Anywhere else it only shows which event it is.</param>
    public void Init(CancellationToken token, bool isHome)
    {
        (_token, _isHome) = (token, isHome);
        // The token must be set by now, since UpdateWidget can start animations that wait with it.
        base.Init();
        UpdateWidget();
        if (isHome) _bus.Subscribe<UpdateWidget>(_ => UpdateWidget()).RegisterTo(token);
    }

    public Task PlayGainPts(int points = 1)
    {
        GainedPoints.Text = $"+{points}";
        return Animator.PlayAsync("GainPoints", Durations.Feast);
    }

    /// <summary>It is the event that locks this tile, never the club's level.</summary>
    protected override Task OnArrived()
    {
        // TrySetResult, unlike SetResult, doesn't throw if the tile arrives more than once.
        _arrived.TrySetResult();
        return Task.CompletedTask;
    }

    void UpdateWidget()
    {
        Notification.IsVisible = !_leaderboards.IsLeaderboardEventOpened && !_player.ForceDisableNotifications;
        var (shown, wasActive) = (_leaderboards.ActiveEvent, IsActive);
        var data = shown == null ? null : _config.FindEventData(shown);
        // Inactive without an event, or with one the config doesn't know. The container is asked
        // to lay out anew only when this changes, hence the old value read above.
        IsActive = data != null;
        if (_isHome && IsActive != wasActive) RequestContainerUpdate();
        if (shown?.Event is not { } running || data == null) return;
        (Tile.Title, Icon.Source) = (Terms.Get(data.Title), data.Icon.Image);
        Timer.Init(running.EndTime);
        if (_isHome) ShowProgress(running, shown.Status, shown.Leaderboard?.UserPosition?.User);
    }

    void ShowProgress(Event running, LeaderboardEventStatus status, EventUser? user)
    {
        // Read before the next line overwrites them. As the new values are stored at once, a
        // second update with the same points gains 0 and doesn't cheer again.
        var (wasLocked, lastPoints) = (_leaderboards.LastStatusInHomeScreen == ACTIVE, _leaderboards.LastPointsInHomeScreen);
        (_leaderboards.LastStatusInHomeScreen, _leaderboards.LastPointsInHomeScreen) = (status, user?.UserPoints ?? 0);
        // Last 40 and now 55 gives 15. With NoPoints there is nothing to compare with, so the
        // first look doesn't cheer the whole total.
        var gained = lastPoints == LeaderboardService.NoPoints ? 0 : _leaderboards.LastPointsInHomeScreen - lastPoints;
        var hasJustJoined = wasLocked && status == JOINED && gained > 0;
        // Someone who has just joined is still shown locked, so that PlayGainPointVfx can open the
        // lock before his eyes.
        Animator.Set("locked", user == null || status == ACTIVE || hasJustJoined);
        Place.IsVisible = user != null;
        if (user == null) return;
        Rank.Text = $"{user.Rank}";
        Animator.Set("Placement", user.Rank);
        // 6 hours left are 0.25 days and pass; 30 hours are 1.25 and don't, nor does an event that
        // has ended or has no end time. A player who has just joined gets the unlocking instead.
        if (!hasJustJoined && status == JOINED && (running.EndTime - _time.GetServerTime())?.TotalDays is > 0 and < 1) Detached.Run(() => TryPlayPartnerInfoAssistant(running));
        if (gained > 0) Detached.Run(() => PlayGainPointVfx(running, gained, playUnlockEvent: wasLocked));
    }

    async Task PlayGainPointVfx(Event running, int points, bool playUnlockEvent)
    {
        if (LeaderboardService.ShouldPlayFeedbackInHomeScreen(running.ActivityType))
        {
            await WaitForItsMoment();
            await PlayGainPts(points);
        }
        if (!playUnlockEvent) return;
        // After the points this only adds another delay, since the arrival is already past.
        await WaitForItsMoment();
        _bus.Publish(new UnlockLeaderboardAnalyticEvent(running.Name, _leaderboards.HoursLeft));
        Animator.Set("locked", false);
        await Animator.PlayAsync("unlocking", Durations.Feast);
    }

    /// <summary>Once for each event, on its last day.</summary>
    async Task TryPlayPartnerInfoAssistant(Event running)
    {
        // Waiting comes before the preference is touched: if the widget's token is cancelled
        // meanwhile, the message isn't marked as shown. Between the check and the mark nothing is
        // awaited, so of two waiting calls only one plays.
        await WaitForItsMoment();
        var key = $"{running.ActivityType}";
        if (_preferences.GetInt(key) == 1) return;
        _preferences.Set(key, 1);
        _bus.Publish(new LeaderboardEventAssistantAnalyticEvent(_leaderboards.HoursLeft));
        await Animator.PlayAsync("messaging", BlobTime);
    }

    async Task WaitForItsMoment()
    {
        await _arrived.Task.WaitAsync(_token);
        await _frames.Delay(Delay, _token);
    }

    async Task OnClick()
    {
        if (_leaderboards.ActiveEvent is { } shown)
            await _views.ShowViewAsync(EViewKey.LeaderboardEvent, new LeaderboardEventViewInfo(shown, seen => Detached.Run(() => OnViewClosed(seen))), _token);
    }

    /// <summary>
    /// The view may close after this widget's token has ended: the reset is still done, but the
    /// tile is left alone.
    /// </summary>
    async Task OnViewClosed(LeaderboardActiveEvent seen)
    {
        // who hasn't seen its end will see it the next time
        if (seen.Status == COMPLETED && _leaderboards.CanResetActiveEvent) await _leaderboards.ResetActiveEvent();
        if (!_token.IsCancellationRequested) UpdateWidget();
    }
}
