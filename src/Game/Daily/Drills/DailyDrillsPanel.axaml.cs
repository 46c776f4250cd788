using Avalonia.Controls;
using Avalonia.Input;
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Framework;
using Velmora.Game.PlayerStore;
using Velmora.Game.Rewards;
using Velmora.Game.UI;

namespace Velmora.Game.Daily;

/// <summary>The day's drills that aren't claimed yet and the time that is left for them; after the last one, the time until the next.</summary>
public partial class DailyDrillsPanel : UserControl
{
    [Inject] readonly DailyDrillsService _drills = null!;
    [Inject] readonly PlayerManager _player = null!;
    [Inject] readonly ISceneObjectInstantiator _instantiator = null!;
    [Inject] readonly SoundPlayer _sounds = null!;
    [Inject] readonly Frames _frames = null!;
    [Inject] readonly Bus _bus = null!;

    UserDailyDrills? _day;
    string _analyticKey = "";

    public DailyDrillsPanel() => InitializeComponent();

    /// <summary>A row was pressed while no claim was running.</summary>
    public event Action<DailyDrillsTaskElement>? OnTaskClick;

    /// <summary>The server has answered, yes or no. The task ends when the points have landed.</summary>
    public event Action<Task>? OnClaimDone;

    /// <summary>Where a drill's points fly to.</summary>
    public Control? FlyTarget { get; set; }

    /// <summary>One claim after the other. Meanwhile nothing else looks as if it could be claimed.</summary>
    public bool IsBusy
    {
        get => Blocker.IsVisible;
        private set
        {
            Blocker.IsVisible = value;
            Classes.Set("busy", value);
        }
    }

    IEnumerable<DailyDrillsTaskElement> Elements => Tasks.Children.OfType<DailyDrillsTaskElement>();

    public DailyDrillsTaskElement? GetACompletedTaskElementTransform() => Elements.FirstOrDefault(element => element.TaskData.Status == DDStatusEnum.COMPLETED);

    public void Init(IReadOnlyList<DailyDrillsTaskData> tasks, UserDailyDrills? day, string analyticKey)
    {
        _analyticKey = analyticKey;
        Fly.WantedSprite = RewardUtils.GetRewardSprite(RewardKinds.WeeklyPoints, isHD: false);
        RefreshTasks(tasks, day, isFromInit: true);
    }

    public void RefreshTasks(IReadOnlyList<DailyDrillsTaskData> tasks, UserDailyDrills? day, bool isFromInit)
    {
        Clear();
        _day = day;
        var isOver = day?.Status == DDStatusEnum.CLAIMED;
        (OpenTasks.IsVisible, AllTasksCompleted.IsVisible) = (!isOver, isOver);
        if (!isOver) Tasks.Children.AddRange(tasks.Where(task => task.Status != DDStatusEnum.CLAIMED).Select(CreateElement));
        else if (!isFromInit) _sounds.Post("AUE_DAILYDRILLS_COMPLETEDTYPOGRAPHY");
        StartCountdown();
    }

    public void UpdateTasks(IReadOnlyList<DailyUpdate> updates, UserDailyDrills? day)
    {
        if (_day is { ExpiryTime: null } && day is { ExpiryTime: not null })
        {
            _day = day;
            StartCountdown();
        }
        foreach (var element in Elements)
            if (updates.FirstOrDefault(update => update.From.Id == element.TaskData.Id) is { } update)
                element.UpdateProgression(update);
        _sounds.Post("AUE_UI_GLOBAL_FILLINGCRICLE_PROGRESS_STOP");
    }

    /// <summary>No rows, and no countdown runs.</summary>
    public void Clear()
    {
        foreach (var element in Elements.ToList()) element.Destroy();
        Timer.IsVisible = NextTimer.IsVisible = false;
    }

    void StartCountdown()
    {
        NextDrills.IsVisible = _day?.ExpiryTime != null;
        if (_day?.ExpiryTime is { } end) (AllTasksCompleted.IsVisible ? NextTimer : Timer).Init(end);
    }

    DailyDrillsTaskElement CreateElement(DailyDrillsTaskData task)
    {
        var element = _instantiator.Instantiate<DailyDrillsTaskElement>();
        element.Init(task with
        {
            IsNotAvailable = Gives(DDRewardKind.STAMINA_REFILL_BOOSTER) ? _player.IsBoosterCapReached(CurrencyType.StaminaRefill)
                : Gives(DDRewardKind.INJURY_HEAL_BOOSTER) && _player.IsBoosterCapReached(CurrencyType.InjuryHeal),
        });
        element.OnClick += OnElementClick;
        return element;

        bool Gives(DDRewardKind kind) => task.Rewards.Any(reward => reward.RewardKind == kind);
    }

    void OnElementClick(DailyDrillsTaskElement element)
    {
        if (IsBusy) return;
        if (element.TaskData is { Status: DDStatusEnum.COMPLETED } task && task.Progress >= task.Target) Detached.Run(() => Claim(element));
        else OnTaskClick?.Invoke(element);
    }

    async Task Claim(DailyDrillsTaskElement element)
    {
        var (task, place, isByKeys) = (element.TaskData, Tasks.Children.IndexOf(element), element.Button.Classes.Contains(":focus-visible"));
        IsBusy = true;
        var landing = FlyPoints(element);
        try
        {
            await element.Claim(_drills.ClaimDailyDrillsTask(task.Id, element.MiddleOnStage(), task.IsNotAvailable));
        }
        finally
        {
            IsBusy = false;
        }
        OnClaimDone?.Invoke(landing);
        // the rows have moved up: nobody means the one that leads away from where he has just claimed, and who claims from top to bottom means none of them
        var hasMore = GetACompletedTaskElementTransform() != null;
        foreach (var open in Elements.Where(row => row.TaskData.Status == DDStatusEnum.ACTIVE && (hasMore || Tasks.Children.IndexOf(row) == place)))
            open.IgnorePresses(_frames, Presses.Hurry);
        if (isByKeys)
        {
            // a new row takes the focus only once it has its place
            UpdateLayout();
            GetACompletedTaskElementTransform()?.Button.Focus(NavigationMethod.Tab);
        }
        if (task.IsCompleteAllTask) _bus.Publish(new DailyDrillsAllTaskCompletedAnalyticEvent(_analyticKey));
        else _bus.Publish(new DailyDrillsTaskCompletedAnalyticEvent(_analyticKey, task.ObjectiveId ?? ""));
    }

    Task FlyPoints(DailyDrillsTaskElement element) => FlyTarget == null || element.TaskData.WeeklyPoints == 0 ? Task.CompletedTask
        : Fly.CurrencyFly(element.MiddleIn(Fly), FlyTarget.MiddleIn(Fly), CurrencyType.None);
}
