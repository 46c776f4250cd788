/*
 * Draws the track as a column of cells and claims the rewards of its steps. Init stores the track
 * and builds the cells, so it has to come before any focus or claim. A claim, from a step or by
 * bundle id, passes through the private ClaimRewards, which marks the task in _claiming, lets
 * Redeem talk to the rewards service, then clears the mark and raises Changed. UpdateStep weighs
 * the points, _claiming and the task's status to choose how a step looks.
 */
using Avalonia;
using Avalonia.Controls;
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Framework;
using Velmora.Game.Rewards;
using Velmora.Game.UI;
using State = Velmora.Game.Rewards.ClubProgressionRewardUI.State;

namespace Velmora.Game.Events;

/// <summary>The player's own track of the event, from the bottom up, in the colour of his side.</summary>
public partial class VersusEventRewardsProgression : UserControl
{
    const int Start = -1;

    static readonly TimeSpan ScrollDuration = TimeSpan.FromSeconds(1);

    [Inject] readonly RewardsService _rewards = null!;
    [Inject] readonly ToastNotificationService _toasts = null!;
    [Inject] readonly ISceneObjectInstantiator _instantiator = null!;
    [Inject] readonly SoundPlayer _sounds = null!;

    List<RewardTrackTask> _tasks = [];
    VersusEventConfig.ConfigPerEventType _edition = new();
    TeamSide _side;
    int _points;
    RewardTrackTask? _claiming;

    public VersusEventRewardsProgression() => InitializeComponent();

    /// <summary>A claim is over, whatever came of it.</summary>
    public event Action? Changed;

    public bool IsClaimingReward => _claiming != null;

    int CurrentLevel => VersusTrack.GetLevel(_tasks, _points);

    /// <summary>False for a track without steps.</summary>
    public bool Init(UserRewardTrack track, int points, VersusEventConfig.ConfigPerEventType edition, TeamSide side)
    {
        if (track.Tasks.Count == 0)
        {
            TinyLog.Error("VersusEventRewardsProgression::Init - UserRewardTracks is null or empty");
            return false;
        }
        if (_tasks == track.Tasks) return true;
        (_tasks, _points, _edition, _side) = (track.Tasks, points, edition, side);
        (CurrentPoints.Icon, CurrentPoints.Text) = (_rewards.GetSpriteForCategory(RewardKinds.EventTokens)?.Image, DataUtil.ToAmountText(points));
        // Range runs from -1 to the last index and Reverse puts the last step on top: three tasks
        // give 2, 1, 0, -1, with the start cell at the bottom.
        Steps.Show<int, VersusStepCell>([.. Enumerable.Range(Start, _tasks.Count + 1).Reverse()], _instantiator.Instantiate<VersusStepCell>, Show);
        return true;
    }

    /// <summary>On the last step that is reached.</summary>
    public void SetImmediateFocus() => Road.SetImmediateFocus(PlaceOf(CurrentLevel - 1));

    /// <summary>
    /// An id that no task bears ends quietly. There is no place to fly from, as the press didn't
    /// come from a step.
    /// </summary>
    public Task ClaimRewards(string bundleId) => _tasks.Find(task => task.RewardBundleId == bundleId) is { } task ? ClaimRewards(task, null) : Task.CompletedTask;

    /// <summary>The tick answers the press at once, and goes again when the server doesn't give the reward.</summary>
    async Task ClaimRewards(RewardTrackTask task, Point? place)
    {
        if (IsClaimingReward || task.Status != VersusTrack.Completed) return;
        _claiming = task;
        try
        {
            UpdateSteps();
            if (_rewards.GetRewardPreview(task)?.ClaimSoundEvent is { } sound) _sounds.Post(sound);
            // Detached, so that the claim doesn't wait for the scrolling to end.
            Detached.Run(() => Road.SetFocus(PlaceOf(_tasks.IndexOf(task)), ScrollDuration));
            if (await Redeem(task, place)) task.Status = VersusTrack.Claimed;
        }
        finally
        {
            // Cleared before the steps are redrawn and before Changed, whose listeners read
            // IsClaimingReward. After a failed claim the status is still Completed, so the step
            // falls back from claimed to claimable.
            _claiming = null;
            UpdateSteps();
            Changed?.Invoke();
        }
    }

    async Task<bool> Redeem(RewardTrackTask task, Point? flyFrom)
    {
        if (!await _rewards.UpdatePendingRewards())
        {
            _toasts.ShowNotification(new(ToastNotificationType.Error, "MarketMenu/GeneralError", Delay: 4));
            return false;
        }
        // an earlier claim went through, and only its answer was lost
        if (_rewards.IsRewardClaimed(task.RewardBundleId)) return true;
        return (await _rewards.ClaimReward(task.RewardBundleId, Showing.FlyFrom(flyFrom), new(_edition.AnalyticsSourceName, _tasks.IndexOf(task) + 1, CurrentLevel))).Success;
    }

    /// <summary>
    /// Cells count from the top, tasks from the bottom: with three tasks, index 2 has place 0,
    /// index 0 has place 2 and Start has place 3.
    /// </summary>
    int PlaceOf(int index) => _tasks.Count - 1 - index;

    void Show(VersusStepCell cell, int index)
    {
        (cell.Index, cell.Start.IsVisible, cell.Step.IsVisible) = (index, index == Start, index != Start);
        // The start cell stands for no task; ShowStep would look up index -1 in the list.
        if (index == Start) cell.Start.Show(_edition, _side);
        else ShowStep(cell.Step, index);
    }

    void ShowStep(ClubProgressionRewardUI step, int index)
    {
        var (task, preview, ink) = (_tasks[index], _rewards.GetRewardPreview(_tasks[index], inHighDefinition: true), _edition.TextColorOf(_side));
        step.Classes.Set("right", index % 2 == 1);
        step.Initialize(new()
        {
            DisplayedLevel = index + 1,
            ClubSupporters = task.Target,
            RewardSprite = preview?.Sprite,
            Value = preview?.Label ?? "",
            ClaimLevelRewardsAction = place => Detached.Run(() => ClaimRewards(task, place)),
        });
        step.OverrideColorAndIcon(_edition.ColorOf(_side), CurrentPoints.Icon, _edition.IsOverrideClaimButtonColor, ink != null, ink ?? default);
        UpdateStep(step, index, animate: false);
    }

    void UpdateSteps()
    {
        foreach (var cell in Steps.Children.OfType<VersusStepCell>().Where(cell => cell is { IsVisible: true, Index: not Start })) UpdateStep(cell.Step, cell.Index, animate: true);
    }

    void UpdateStep(ClubProgressionRewardUI step, int index, bool animate)
    {
        var fill = VersusTrack.GetItemFill(_tasks, index, VersusTrack.GetNormalizeFillAmount(_tasks, _points));
        // Too few points lock a step whatever its status. Once it is full, the step being claimed
        // already counts as claimed.
        var state = fill < 1 ? State.Locked : _tasks[index] == _claiming || _tasks[index].Status == VersusTrack.Claimed ? State.Claimed : State.Claimable;
        step.InitializeProgressBar(fill);
        // Only a change is passed on, so a redraw of the whole column animates just the steps that
        // differ.
        if (state != step.CurrentState) step.SetState(state, animate);
    }
}
