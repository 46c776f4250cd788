/*
 * Fetches the day's drills and the week's goals, compares each answer with the copy before it and
 * publishes the difference on the bus. Loads, claims and RequestDataUpdate go through GetLatest,
 * which shares one Fetch at a time. Fetch hands the answer to Take, where TakeDay and TakeWeek
 * publish a reset for a new period or else the list of changes. Progress made while the screen
 * isn't open is also queued, and a single loop shows it as toasts once no match is shown. Fetch
 * and RequestDataUpdate compare the session after waiting, so an answer for an earlier session is
 * dropped.
 */
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Framework;
using Velmora.Game.PlayerStore;
using Velmora.Game.Rewards;
using Velmora.Game.Seasons;
using static Velmora.Game.Backend.DDStatusEnum;

namespace Velmora.Game.Daily;

/// <summary>Keeps the game's copy of the day's drills and the week's challenge, and tells how each new copy differs from the last.</summary>
public sealed partial class DailyDrillsService : IDisposable
{
    /// <summary>
    /// Counts from the first request and isn't extended by later ones: requests at 0, 0.5 and 1.9
    /// seconds make one fetch after 2.
    /// </summary>
    const double REQUEST_UPDATE_DELAY_IN_SECONDS = 2;
    const string ViewOpenedKey = "DailyViewOpened";

    readonly QueryManager _queries;
    readonly RewardsService _rewards;
    readonly IViewService _views;
    readonly PlayerManager _player;
    readonly ClubProgressionService _club;
    readonly DailyDrillsConfig _config;
    readonly PreferenceStore _preferences;
    readonly Frames _frames;
    readonly Bus _bus;

    readonly Bag _subscriptions = new();
    /// <summary>
    /// Holds at most one entry per drill, because ShowNotification merges a newer update into the
    /// waiting one.
    /// </summary>
    readonly List<DailyUpdate> _notificationQueue = [];
    /// <summary>
    /// The last fetch started, finished or not. It is never null, so it can be awaited without a
    /// check.
    /// </summary>
    Task _fetch = Task.CompletedTask;
    bool _isDataUpdateRequested, _showingNotification;

    public DailyDrillsService(
        QueryManager queries, RewardsService rewards, IViewService views, PlayerManager player, ClubProgressionService club, DailyDrillsConfig config,
        PreferenceStore preferences, Frames frames, Bus bus)
    {
        (_queries, _rewards, _views, _player, _club, _config, _preferences, _frames, _bus) = (queries, rewards, views, player, club, config, preferences, frames, bus);
        bus.Subscribe<OnCloseDailyDrillsEvent>(OnCloseDailyDrills).AddTo(_subscriptions);
        bus.Subscribe<LogOutEvent>(_ => OnLogOut()).AddTo(_subscriptions);
        bus.Subscribe<RequestDataUpdateEvent>(_ => RequestDataUpdate()).AddTo(_subscriptions);
    }

    /// <summary>Something may have moved a drill.</summary>
    public readonly record struct RequestDataUpdateEvent;

    public UserDailyDrills? UserDailyDrills { get; private set; }

    public UserWeeklyGoals? UserWeeklyGoals { get; private set; }

    /// <summary>The row of all first, then the drills in the server's order.</summary>
    public IReadOnlyList<DailyDrillsTaskData> DailyDrillsTasks { get; private set; } = [];

    /// <summary>
    /// Rebuilt by TakeWeek, after TakeDay has published: during the day's events it is still the
    /// week of the answer before.
    /// </summary>
    public WeeklyChallengeData? WeeklyChallengeData { get; private set; }

    /// <summary>Of the day or the week. A finished day without an end is asked for until the next one has come.</summary>
    public DateTime? NextEnd => UserDailyDrills is { ExpiryTime: null, Status: CLAIMED } ? Renewal.Overdue : new[] { UserDailyDrills?.ExpiryTime, UserWeeklyGoals?.ExpiryTime }.Min();

    /// <summary>Also when it failed.</summary>
    public bool FirstLoadCompleted { get; private set; }

    /// <summary>
    /// False until both the day and the week are there. The day's own reward counts as well as
    /// those of its drills.
    /// </summary>
    public bool HasUnclaimedDailyRewards => UserWeeklyGoals != null && UserDailyDrills is { } day && (Waits(day) || day.Tasks.Exists(Waits));

    public bool HasUnclaimedWeeklyRewards => UserDailyDrills != null && UserWeeklyGoals is { } week && (Waits(week) || week.Milestones.Exists(Waits));

    public bool HasUnclaimedRewards => HasUnclaimedDailyRewards || HasUnclaimedWeeklyRewards;

    /// <summary>
    /// Only the presence of the key counts, not the number stored under it.
    /// </summary>
    public bool ViewHasOpened => _preferences.Has(ViewOpenedKey);

    public void FirstTimeViewOpened() => _preferences.Set(ViewOpenedKey, 1);

    /// <returns>How many rows there are.</returns>
    public int GetDailyDrillsTaskCompletionRatio(out int amountCompleted, bool includeCompleteAllTask)
    {
        // With five drills, two claimed and one completed, this gives 3 of 5; with the row of all,
        // still active, 3 of 6.
        var rows = DailyDrillsTasks.Where(row => includeCompleteAllTask || !row.IsCompleteAllTask).ToList();
        amountCompleted = rows.Count(row => row.Status is COMPLETED or CLAIMED);
        return rows.Count;
    }

    public int GetDailyDrillsTaskClaimedCount() => DailyDrillsTasks.Count(row => row is { IsCompleteAllTask: false, Status: CLAIMED });

    /// <summary>Who asks while a fetch is on its way shares that one.</summary>
    public Task GetLatest(bool forceUpdate, bool doAutoClaimReward) =>
        !_fetch.IsCompleted ? _fetch : FirstLoadCompleted && !forceUpdate ? Task.CompletedTask : _fetch = Fetch(doAutoClaimReward);

    /// <summary>All requests of the next moments make one fetch.</summary>
    public void RequestDataUpdate() => Detached.Run(async () =>
    {
        if (_isDataUpdateRequested) return;
        var session = _queries.Session;
        _isDataUpdateRequested = true;
        try
        {
            await _frames.Delay(REQUEST_UPDATE_DELAY_IN_SECONDS);
        }
        finally
        {
            // Cleared before the fetch, so news that comes while it runs starts a delay of its own
            // and isn't lost. The finally keeps a failed delay from blocking later requests.
            _isDataUpdateRequested = false;
        }
        // a fetch on its way may have left before the news
        await _fetch;
        if (session == _queries.Session) await GetLatest(forceUpdate: true, doAutoClaimReward: false);
    });

    public void Dispose() => _subscriptions.Dispose();

    static bool Waits(DDGoal goal) => goal.Status == COMPLETED;

    async Task Fetch(bool doAutoClaimReward)
    {
        var session = _queries.Session;
        var answer = await _queries.Send(new DailyDrillsBaseQuery());
        // it may have come for a player who has left
        if (session != _queries.Session) return;
        // An answer without data leaves the old copy as it is, and the first load still counts as
        // completed below.
        if (answer.Data is { } tracks) Take(tracks);
        if (doAutoClaimReward) await AutoClaimExpiredRewardsAsync();
        // Checked again, since the session may have changed during the automatic claim.
        if (session == _queries.Session) FirstLoadCompleted = true;
    }

    void Take(DailyDrillsBaseResponse tracks)
    {
        // Both old halves are kept and both new ones set before anything is published, so a
        // handler doesn't find a new day beside an old week in these two properties.
        var (dayBefore, weekBefore) = (UserDailyDrills, UserWeeklyGoals);
        (UserDailyDrills, UserWeeklyGoals) = tracks;
        if (UserDailyDrills != null) TakeDay(dayBefore, UserDailyDrills);
        if (UserWeeklyGoals != null) TakeWeek(weekBefore, UserWeeklyGoals);
    }

    void TakeDay(UserDailyDrills? before, UserDailyDrills day)
    {
        // Must be read before SetRows replaces the list, or there would be nothing to compare
        // with.
        var rowsBefore = DailyDrillsTasks;
        var claimed = day.Tasks.Count(task => task.Status == CLAIMED);
        // The row of all counts claimed drills, not completed ones: five drills with two claimed
        // and three completed make 2/5.
        SetRows([new("", day.Name, day.Status, claimed, day.Tasks.Count, DailyDrillsTaskRewardData.Of(day)) { IsCompleteAllTask = true }, .. day.Tasks.Select(CreateRow)]);
        if (!DrillPeriods.IsSameDay(before, day))
        {
            _bus.Publish(new OnDailyReset());
            // A drill that was completed but not claimed when its day ended can no longer be
            // claimed from the list, so its reward is fetched automatically.
            if (before?.Tasks.Exists(Waits) == true) AutoClaimExpiredRewards();
            return;
        }
        // Rows are paired by place, not by id, which relies on the server keeping its order within
        // a day. Going from 1/3 to 2/3 counts, and so does completed to claimed at 3/3, though
        // ShowNotification drops the latter because its progress is the same.
        List<DailyUpdate> updates = [.. rowsBefore.Zip(DailyDrillsTasks, (from, to) => new DailyUpdate(from, to))
            .Where(row => row.From.Status != row.To.Status || row.From.Progress != row.To.Progress)];
        updates.ForEach(ShowNotification);
        if (updates.Count > 0) _bus.Publish(new OnDailyUpdate(updates));
    }

    DailyDrillsTaskData CreateRow(DDTask task)
    {
        var trigger = _config.FindObjectiveTrigger(task.ObjectiveId);
        // The row is still made, with a null trigger that SetRows passes over.
        if (trigger == null) TinyLog.Warning("DailyDrillsService :: Unable to find objective trigger for objective " + task.ObjectiveId);
        return new(task.Id, task.Name, task.Status, task.Progress, task.Target, DailyDrillsTaskRewardData.Of(task)) { ObjectiveId = task.ObjectiveId, ObjectiveTrigger = trigger };
    }

    void SetRows(List<DailyDrillsTaskData> rows)
    {
        // The old triggers go first: if a trigger is in both lists, the other order would leave it
        // unregistered.
        foreach (var row in DailyDrillsTasks) row.ObjectiveTrigger?.Unregister();
        DailyDrillsTasks = rows;
        foreach (var row in rows) row.ObjectiveTrigger?.Register(_bus);
    }

    void TakeWeek(UserWeeklyGoals? before, UserWeeklyGoals week)
    {
        WeeklyChallengeData = WeeklyChallengeData.Of(week);
        if (!DrillPeriods.IsSameWeek(before, week))
        {
            _bus.Publish(new OnWeeklyReset());
            return;
        }
        // The old week can't be null here as long as IsSameWeek is false for a missing one.
        // Milestones are paired by place, like the drills.
        List<WeeklyUpdate> updates = [.. before!.Milestones.Zip(week.Milestones, (from, to) => new WeeklyUpdate(from, to))
            .Where(step => step.From.Status != step.To.Status || step.From.Progress != step.To.Progress)];
        if (updates.Count > 0) _bus.Publish(new OnWeeklyUpdate(updates));
    }

    void ShowNotification(DailyUpdate update)
    {
        if (update.From.Progress == update.To.Progress || _views.TryGetView(EViewKey.DailyDrills, out var screen) && screen.ViewState == EViewState.Opened) return;
        // a newcomer hears of one thing at a time
        if (!_player.GetFtueCompletionStatus()) return;
        // a drill that has gone on while its toast waited is told of once
        if (_notificationQueue.Find(waiting => waiting.To.Id == update.To.Id) is { } earlier)
        {
            _notificationQueue.Remove(earlier);
            // A waiting 1 to 2 followed by 2 to 3 becomes 1 to 3, and goes to the end of the
            // queue.
            update = update with { From = earlier.From };
        }
        _notificationQueue.Add(update);
        // A loop that is already running picks up the new entry by itself.
        if (!_showingNotification) Detached.Run(ShowNotifications);
    }

    async Task ShowNotifications()
    {
        _showingNotification = true;
        try
        {
            while (_notificationQueue.Count > 0)
            {
                if (IsMatchShown())
                {
                    // The loop then starts over rather than going on, because signing out empties
                    // the queue and the first entry would be missing.
                    await _frames.Until(() => !IsMatchShown());
                    // the player may have signed out meanwhile
                    continue;
                }
                var update = _notificationQueue[0];
                // Taken out before it is shown, so progress made during the toast becomes a new
                // entry instead of changing the one on screen.
                _notificationQueue.RemoveAt(0);
                if (await _views.ShowViewAsync<DailyDrillsToastNotificationView>(EViewKey.DailyDrillToastNotification) is { } toast) await toast.ShowTaskAsync(update);
                await _views.HideViewAsync(EViewKey.DailyDrillToastNotification);
            }
        }
        finally
        {
            // Also after a failure, or no later toast would be shown. Entries left over wait for
            // the next notification to start the loop.
            _showingNotification = false;
        }
    }

    /// <summary>The server has decided a match before it is shown: no drill may tell how it will end.</summary>
    bool IsMatchShown() => _views.IsOpen(EViewKey.MatchExperience)
        || _views.TryGetView<QuickMatchView>(EViewKey.QuickMatchExperience, out var season) && season is { IsOpen: true, KeepsResult: true };

    void OnCloseDailyDrills(OnCloseDailyDrillsEvent closing)
    {
        // Set before the event goes out, so whoever reads it on the state change finds the new
        // value.
        _player.LastSquadEntryPoint = ESquadEntryPoint.DailyDrills;
        _bus.Publish(new GameStateChangeEvent(closing.GameState));
    }

    void OnLogOut()
    {
        // The next sign-in must not share a fetch or claim begun for the last player.
        _fetch = _autoClaim = Task.CompletedTask;
        (FirstLoadCompleted, UserDailyDrills, UserWeeklyGoals, WeeklyChallengeData) = (false, null, null, null);
        // Goes through SetRows instead of just emptying the list, so the triggers are unregistered
        // from the bus.
        SetRows([]);
        _notificationQueue.Clear();
    }
}
