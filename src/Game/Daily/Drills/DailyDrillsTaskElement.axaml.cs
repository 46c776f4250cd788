/*
 * Shows one drill in the list or in a toast, and keeps its look in classes set through the
 * animator. Init fills the row from scratch, UpdateProgression moves it on from what it shows, and
 * both play the intro when the drill becomes claimable. Claim wraps a claim that the caller has
 * started; presses are ignored during it and during the intro. OnInjected has to run before these,
 * because it creates the animator.
 */
using Avalonia.Controls;
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Framework;
using static Velmora.Game.App.AudrelHapticExtentions.HAPTICEVENTS;

namespace Velmora.Game.Daily;

/// <summary>A drill's row: what it asks, how far it is, what it pays. It turns gold when it can be claimed. With the class <c>told</c> it is a toast's.</summary>
public partial class DailyDrillsTaskElement : UserControl, IInjected
{
    [Inject] readonly DailyDrillsService _drills = null!;
    [Inject] readonly DailyDrillsConfig _config = null!;
    [Inject] readonly DeeplinkConfig _links = null!;
    [Inject] readonly ISceneObjectInstantiator _instantiator = null!;
    [Inject] readonly SoundPlayer _sounds = null!;
    [Inject] readonly HapticManager _haptics = null!;
    [Inject] readonly Frames _frames = null!;

    Animator _animator = null!;

    public DailyDrillsTaskElement() => InitializeComponent();

    /// <summary>Whatever its status, unless it is just lighting up or being claimed.</summary>
    public event Action<DailyDrillsTaskElement>? OnClick;

    public DailyDrillsTaskData TaskData { get; private set; } = null!;

    public Button Button => Drill;

    /// <summary>Where an open drill is played.</summary>
    public EGameState? Destination => TaskData is { Status: DDStatusEnum.ACTIVE, ObjectiveId: { } objective } && _links.TryGetGameState(objective, out var state) ? state : null;

    public void OnInjected()
    {
        _animator = new(this, _frames);
        Drill.Click += (_, _) =>
        {
            if (!Classes.Contains("intro") && !Classes.Contains("claiming")) OnClick?.Invoke(this);
        };
    }

    public void Init(DailyDrillsTaskData task)
    {
        // Comes first, because Destination below reads it.
        TaskData = task;
        Progression.Init(task);
        TaskName.SetTerm(task.NameTerm, ("0", task.Target));
        Icon.Data = new IconExtension(_config.IconOf(task.ObjectiveId)).ProvideValue();
        Way.IsVisible = Destination != null;
        // A row can be filled again, so the old badges go first. The copied list lets them leave
        // Children during the loop.
        foreach (var badge in Badges.Children.ToList()) badge.Destroy();
        Badges.Children.AddRange(DailyDrillsTaskCurrencyElement.For(task, _instantiator));
        _animator.Set("all", task.IsCompleteAllTask);
        _animator.Set("claimable", task.LooksClaimable);
        _animator.Set("idle", false);
        if (task.LooksClaimable) Detached.Run(PlayIntroAnim);
    }

    public void UpdateProgression(DailyUpdate update)
    {
        // The service's rows don't carry IsNotAvailable; the panel worked it out for Init, so it
        // is kept from there.
        TaskData = update.To with { IsNotAvailable = TaskData.IsNotAvailable };
        Progression.UpdateProgression(TaskData);
        // Only for a claim made on this row: the service fetches before its claim ends, so the
        // update arrives while the row is still claiming.
        _animator.Set("claimed", TaskData.Status == DDStatusEnum.CLAIMED && Classes.Contains("claiming"));
        // A drill that was already completed has lit up before. The row of all is exempt, since it
        // can be completed at 4/5 and become claimable only at 5/5.
        if (!TaskData.LooksClaimable || update.From is { Id: not "", Status: DDStatusEnum.COMPLETED }) return;
        _animator.Set("claimable", true);
        Detached.Run(PlayIntroAnim);
        PlayCompletionSound();
    }

    /// <summary>Takes no press until the claim has ended, however it ends.</summary>
    public async Task Claim(Task claim)
    {
        _animator.Set("idle", false);
        _animator.Set("claiming", true);
        try
        {
            // Waits for the longer of the two, so a quick answer doesn't cut the press short. A
            // claim that returns false ends like one that succeeds; one that throws is passed on
            // after the finally.
            await Task.WhenAll(_animator.PlayAsync("press", Durations.Move), claim);
        }
        finally
        {
            _animator.Set("claiming", false);
        }
    }

    async Task PlayIntroAnim()
    {
        if (TaskData.IsCompleteAllTask)
            foreach (var badge in Badges.Children.OfType<DailyDrillsTaskCurrencyElement>())
                badge.PlayRedeemReadyIntroAnim();
        await _animator.PlayAsync("intro", Durations.Move);
        // Read after the animation, because the drill may have been claimed meanwhile.
        _animator.Set("idle", TaskData.LooksClaimable);
    }

    /// <summary>It looks ahead: the drill that will finish the week has its own, and after that none has one.</summary>
    void PlayCompletionSound()
    {
        if (_drills.WeeklyChallengeData is not { } week || week.WeeklyGoalPoints >= week.Goal) return;
        // The first match wins, also for the row of all. With a goal of 100, a drill of 15 points
        // at 85 gets the last tier's sound and no haptic; at 70 it gets the usual pair.
        var (sound, haptic) = week.WeeklyGoalPoints + TaskData.WeeklyPoints >= week.Goal ? ("AUE_DAILYDRILLS_TASKTOLASTTIER_COMPLETED", null)
            : TaskData.IsCompleteAllTask ? ("AUE_DAILYDRILLS_COMPLETEDALLTASKS", HAPTIC_DAILYDRILLS_COMPLETEDALLTASKS)
            : ("AUE_DAILYDRILLS_TASKCOMPLETED", (string?)HAPTICS_DAILYDRILLS_TASKCOMPLETED);
        _sounds.Post(sound);
        if (haptic != null) _haptics.PlayHaptic(haptic);
    }
}
