/*
 * Shows the week's points against its goal and claims milestones as the bar passes them. Init
 * draws a week at once and builds its marks; UpdateProgression later swaps in a newer copy and
 * starts Climb, which raises ShownPoints by one at a time and hands the milestones at that point
 * to Meet. _week is shared by all of these and may be replaced while Climb is waiting, so it is
 * read anew after each wait. _isUpdatingProgression keeps a second climb from starting and blocks
 * clicks on the marks meanwhile.
 */
using Avalonia.Controls;
using Avalonia.Media;
using Velmora.Game.Backend;
using Velmora.Game.Framework;
using Velmora.Game.Rewards;
using Velmora.Game.UI;

namespace Velmora.Game.Daily;

/// <summary>The week's bar. It climbs point by point, and claims each milestone that it meets on the way.</summary>
public partial class WeeklyChallengeProgressionUI : UserControl, IDisposable
{
    const int MID_TIME_REMAINING_DAYS = 2, LOW_TIME_REMAINING_HOURS = 12;
    const double SecondsForWholeBar = 5, SecondsBeforeReward = 1;

    [Inject] readonly DailyDrillsService _drills = null!;
    [Inject] readonly RewardsService _rewards = null!;
    [Inject] readonly IViewService _views = null!;
    [Inject] readonly ISceneObjectInstantiator _instantiator = null!;
    [Inject] readonly SoundPlayer _sounds = null!;
    [Inject] readonly Frames _frames = null!;

    /// <summary>
    /// Null until the first week comes. A resize before that does not read it, because
    /// PlaceMilestones uses it only for existing marks.
    /// </summary>
    WeeklyChallengeData? _week;
    VelmoraBaseView? _rewardPreviewView;
    bool _isUpdatingProgression;

    public WeeklyChallengeProgressionUI()
    {
        InitializeComponent();
        Track.SizeChanged += (_, _) => PlaceMilestones();
        Timer.Ticked += left =>
        {
            Timer.Classes.Set("low", left.TotalHours <= LOW_TIME_REMAINING_HOURS);
            // Days holds whole days, so the middle colour begins below three days: 2 days and 23
            // hours still counts as 2. It ends at 12 hours, where the low one takes over.
            Timer.Classes.Set("mid", left.TotalHours > LOW_TIME_REMAINING_HOURS && left.Days <= MID_TIME_REMAINING_DAYS);
        };
    }

    /// <summary>A milestone can be pressed to see its rewards.</summary>
    public bool ListenToClickEvents { get => Marks.IsHitTestVisible; set => Marks.IsHitTestVisible = value; }

    /// <summary>Its own countdown, which changes colour as the week runs out.</summary>
    public bool ShowsTimer { get; set; } = true;

    public int ShownPoints { get; private set; }

    public Control PointsDisplay => Points;

    IEnumerable<WeeklyChallengeMilestoneElement> Milestones => Marks.Children.OfType<WeeklyChallengeMilestoneElement>();

    /// <summary>A milestone's place, counted from the middle of the bar.</summary>
    public static double PlaceOf(double left, double width, int target, int goal) => left - width / 2 + width * (goal < 1 ? 1 : Math.Clamp(target / (double)goal, 0, 1));

    public void Init(WeeklyChallengeData week)
    {
        if (week.Milestones.Count == 0) return;
        Points.Icon = RewardUtils.GetRewardSprite(RewardKinds.WeeklyPoints, isHD: false);
        // Sets _week, which PlaceMilestones needs once there are marks.
        UpdateProgression(week, instant: true);
        Timer.IsVisible = false;
        if (ShowsTimer && week.Expiry != null) Timer.Init(week.Expiry);
        // Works on a copy, since taking a mark out of the children during their enumeration would
        // break the loop.
        foreach (var element in Milestones.ToList()) element.Destroy();
        foreach (var milestone in week.Milestones)
        {
            var element = _instantiator.Instantiate<WeeklyChallengeMilestoneElement>();
            element.Init(week, milestone);
            element.OnClick += pressed => Detached.Run(() => OnWeeklyMilestoneClick(pressed));
            Marks.Children.Add(element);
            // A later match overwrites an earlier one, so the farthest pack with a background
            // decides. Without a match the backdrop stays as it was.
            if (milestone.Rewards is [{ RewardKind: DDRewardKind.CARD_PACK, PackName: { } pack }, ..] && RewardUtils.PacksEditionConfig.TryGetWeeklyDrillBackground(pack, out var sprite))
                Backdrop.Source = sprite.Image;
        }
        // The track may have its size already, and then no SizeChanged would come to place the new
        // marks.
        PlaceMilestones();
    }

    /// <summary>A bar that is climbing already goes on to the new points.</summary>
    public void UpdateProgression(WeeklyChallengeData week, bool instant)
    {
        _week = week;
        // A goal below 1 is shown at once, because Climb divides by it. A climb only goes up:
        // fewer points than are shown leave the bar where it is.
        if (instant || week.Goal < 1) Show(week.WeeklyGoalPoints);
        else if (!_isUpdatingProgression) Detached.Run(Climb);
    }

    public void Dispose() => OnCloseRewardsPreviewRequested();

    /// <summary>
    /// 30 points of 120 fill a quarter; without a goal the bar is full.
    /// </summary>
    void Show(int points) => (ShownPoints, Points.Text, Fill.Value) = (points, $"{points}", _week!.Goal < 1 ? 1 : points / (double)_week.Goal);

    void PlaceMilestones()
    {
        // With the fill at 0, a track 400 wide and a goal of 100, a target of 25 lands at 0 - 200
        // + 100 = -100, left of the middle.
        foreach (var element in Milestones) element.RenderTransform = new TranslateTransform(PlaceOf(Fill.Bounds.Left, Track.Bounds.Width, element.Data.Target, _week!.Goal), 0);
    }

    async Task Climb()
    {
        _isUpdatingProgression = true;
        _sounds.Post("AUE_UI_REWARD_PROGRESSBAR_HORIZONTAL_START");
        try
        {
            while (ShownPoints < _week!.WeeklyGoalPoints)
            {
                // The pace follows the goal: at 100 points each takes about 0.05 seconds, so 20 to
                // 60 needs about 2 seconds, plus the stops at milestones.
                await _frames.Delay(SecondsForWholeBar / _week.Goal, this.LifetimeToken());
                // a new week may have begun meanwhile
                if (ShownPoints >= _week.WeeklyGoalPoints) break;
                Show(ShownPoints + 1);
                // Steps of one point let equality find each target on the way; those at or below
                // the starting points are not met. The list is fixed first, because the condition
                // reads ShownPoints, which another Init may change during the wait.
                foreach (var met in _week.Milestones.Where(milestone => milestone.Target == ShownPoints).ToList()) await Meet(met);
            }
        }
        finally
        {
            // Runs as well when the wait is cancelled or a claim throws, or else the sound would
            // go on and the marks would stay deaf to clicks.
            _sounds.Post("AUE_UI_REWARD_PROGRESSBAR_HORIZONTAL_STOP");
            _isUpdatingProgression = false;
        }
    }

    async Task Meet(WeeklyChallengeMilestoneData milestone)
    {
        // Matches by id, since the mark may hold an older copy of the milestone than _week does.
        var element = Milestones.FirstOrDefault(shown => shown.Data.Id == milestone.Id);
        // COMPLETED is the one status that leads to a claim; with any other the mark is merely set
        // to reached.
        var waits = milestone.Status == DDStatusEnum.COMPLETED;
        if (waits && element != null)
        {
            element.PlayHit();
            await _frames.Delay(SecondsBeforeReward, this.LifetimeToken());
        }
        element?.PlayReached();
        // Claims even if no mark was found, then without a place on the stage. The climb waits
        // here until the claim is done.
        if (waits) await _drills.ClaimWeeklyMilestone(milestone.Id, element?.MiddleOnStage());
    }

    async Task OnWeeklyMilestoneClick(WeeklyChallengeMilestoneElement element)
    {
        if (_isUpdatingProgression || element.Data.Rewards is not [_, ..] rewards) return;
        if (rewards.FirstOrDefault(reward => reward.RewardKind == DDRewardKind.CARD_PACK) is { } pack)
        {
            await _rewards.OpenCardPackPreview(pack.PackName ?? "", OnCloseRewardsPreviewRequested, this.LifetimeToken());
            return;
        }
        // A value of 0 is shown as 1.
        List<RewardsPreviewView.RewardData> lines = [.. rewards.Select(reward => new RewardsPreviewView.RewardData(reward.RewardKind, reward.RewardValue == 0 ? 1 : reward.RewardValue, reward.PackName))];
        _rewardPreviewView = await _views.ShowViewAsync(EViewKey.RewardsPreviewView, new RewardsPreviewView.RewardsPreviewViewInfo(lines, OnCloseRewardsPreviewRequested));
    }

    void OnCloseRewardsPreviewRequested()
    {
        // The field is cleared right after, so that the preview's own close request and Dispose
        // don't destroy the same view twice.
        if (_rewardPreviewView is { } preview) Detached.Run(() => _views.DestroyViewAsync(preview));
        _rewardPreviewView = null;
    }
}
