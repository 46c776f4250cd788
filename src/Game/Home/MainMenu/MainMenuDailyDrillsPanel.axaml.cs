/*
 * Rotates through the player's open daily drills on the main menu. Init subscribes to the two
 * daily bus events and calls Refresh, which sets the panel up from DailyDrillsService and, if a
 * drill is open, starts UpdateDailyDrillsCycle detached. That loop hands one drill per turn to
 * ShowTask. Refresh and the loop are tied by _cycle, which is cancelled and replaced on each
 * refresh.
 */
using Avalonia.Controls;
using R3;
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Daily;
using Velmora.Game.Framework;

namespace Velmora.Game.Home;

/// <summary>Shows the day's open drills one after the other, each with its rewards, and leads to them.</summary>
public partial class MainMenuDailyDrillsPanel : UserControl
{
    const double CycleTime = 4;

    [Inject] readonly DailyDrillsService _drills = null!;
    [Inject] readonly ISceneObjectInstantiator _instantiator = null!;
    [Inject] readonly Frames _frames = null!;
    [Inject] readonly Bus _bus = null!;

    CancellationTokenSource _cycle = new();

    public MainMenuDailyDrillsPanel()
    {
        InitializeComponent();
        DailyDrills.Click += (_, _) => _bus.Publish(new GameStateChangeEvent(EGameState.DailyDrills));
    }

    /// <summary>
    /// Call it once for a panel, since a second call would subscribe a second time.
    /// </summary>
    public void Init()
    {
        _bus.Subscribe<OnDailyReset>(_ => Refresh()).RegisterTo(this.LifetimeToken());
        _bus.Subscribe<OnDailyUpdate>(_ => Refresh()).RegisterTo(this.LifetimeToken());
        Refresh();
    }

    void Refresh()
    {
        // The loop of the last refresh still holds the old token. Without this cancel it would go
        // on writing its outdated drills beside the new loop. The new source is linked to the
        // panel's lifetime, so the loop also ends with the panel.
        _cycle.Cancel();
        _cycle = CancellationTokenSource.CreateLinkedTokenSource(this.LifetimeToken());
        (IsVisible, News.IsVisible, Timer.IsVisible, NextTimer.IsVisible) = (_drills.UserDailyDrills != null, _drills.HasUnclaimedRewards, false, false);
        var open = GetDailyDrillsTasks();
        if (_drills.UserDailyDrills?.ExpiryTime is { } end) (open.Count > 0 ? Timer : NextTimer).Init(end);
        (Drill.IsVisible, AllDone.IsVisible) = (open.Count > 0, open.Count == 0);
        Classes.Remove("claimable");
        if (open.Count > 0) Detached.Run(() => UpdateDailyDrillsCycle(open, _cycle.Token));
    }

    /// <summary>
    /// A claimed task with IsCompleteAllTask empties the list, whatever state the others are in,
    /// and Refresh then shows AllDone and NextTimer.
    /// </summary>
    List<DailyDrillsTaskData> GetDailyDrillsTasks() => _drills.DailyDrillsTasks.Any(task => task is { IsCompleteAllTask: true, Status: DDStatusEnum.CLAIMED }) ? []
        : [.. _drills.DailyDrillsTasks.Where(task => task.Status is DDStatusEnum.ACTIVE or DDStatusEnum.COMPLETED)];

    async Task UpdateDailyDrillsCycle(List<DailyDrillsTaskData> open, CancellationToken token)
    {
        var animator = new Animator(this, _frames);
        ShowTask(open[0]);
        // The first drill is already up, so turns start at 1: three drills go 0, 1, 2, 0. A single
        // drill never enters the loop.
        for (var turn = 1; open.Count > 1; turn++)
        {
            // With two or more drills the loop has no end of its own, so it relies on this token
            // to stop it.
            await _frames.DelayUnscaled(CycleTime, token);
            ShowTask(open[turn % open.Count]);
            Detached.Run(() => animator.PlayAsync("turning", Durations.Move));
        }
    }

    void ShowTask(DailyDrillsTaskData task)
    {
        Progression.Init(task);
        // The list is copied first, because the children change while it is walked.
        foreach (var old in Rewards.Children.ToList()) old.Destroy();
        Rewards.Children.AddRange(DailyDrillsTaskCurrencyElement.For(task, _instantiator));
        Objective.SetTerm(task.NameTerm, ("0", task.Target));
        Classes.Set("claimable", task.LooksClaimable);
        TimerPlace.IsVisible = !task.LooksClaimable;
    }
}
