/*
 * Draws the week from a WeeklyChallengeData that the caller hands to Init, and asks the drills
 * service only whether a weekly reward waits. Init fills title, countdown, progress and reward,
 * then lets UpdateColors repaint the parts when the last reward is a card pack. IsBig has to be
 * set before that, since the colours depend on it.
 */
using Avalonia.Media;
using Velmora.Game.Framework;
using Velmora.Game.Home;
using Velmora.Game.PlayerStore;
using Velmora.Game.Rewards;
using Velmora.Game.UI;

namespace Velmora.Game.Daily;

/// <summary>Home's tile or banner of the week: its last reward in that pack's colours, the points on the way there, and the time that is left.</summary>
public partial class HomeWeeklyChallengeWidget : HomeWidget
{
    [Inject] readonly RewardsService _rewards = null!;
    [Inject] readonly PlayerManager _player = null!;
    [Inject] readonly Bus _bus = null!;

    public HomeWeeklyChallengeWidget()
    {
        InitializeComponent();
        WeeklyChallenge.Click += (_, _) => _bus.Publish(new GameStateChangeEvent(EGameState.DailyDrills));
    }

    public bool IsBig
    {
        get => Classes.Contains("big");
        set
        {
            // The style class is itself the state. A change after Init restyles the tile but
            // leaves the progress and timer colours of the other size until UpdateColors runs
            // again.
            Classes.Set("big", value);
            Timer.Classes.Set("countdown", value);
        }
    }

    public void Init(WeeklyChallengeData week, DailyDrillsService drills)
    {
        base.Init();
        Title.Text = week.Title;
        if (week.Expiry is { } end) Timer.Init(end);
        else Timer.IsVisible = false;
        // Takes the last milestone's own progress, not WeeklyGoalPoints, which is the highest of
        // them all. A week without milestones shows 0 of 0.
        Progress.Init(0, week.Goal, week.Milestones is [.., var last] ? last.Progress : 0, showUnmodifiedValue: false);
        Reward.Source = week.FinalReward is { } reward ? _rewards.GetRewardPreview(reward.Category, reward.RewardValue).Sprite?.Image : null;
        if (week.FinalReward is { RewardKind: DDRewardKind.CARD_PACK, PackName: { } pack }) UpdateColors(pack);
        News.IsVisible = drills.HasUnclaimedWeeklyRewards && !_player.BaseFtueCompletedThisSession;
    }

    public void UpdateColors(string cardPackOverride)
    {
        var pack = RewardUtils.PacksEditionConfig.GetPackData(cardPackOverride);
        // The default pack leaves the brushes as they are.
        if (pack == RewardUtils.PacksEditionConfig.DefaultPack) return;
        if (!pack.IsWeeklyChallengePack)
        {
            TinyLog.Error($"Card pack '{cardPackOverride}' should be a weekly challenge pack.");
            return;
        }
        BackCircle.Fill = CardLook.Shine(pack.BackCircleColor);
        Box.Background = new SolidColorBrush(pack.BoxColor);
        WeeklyChallenge.Background = new SolidColorBrush(pack.BigWidgetBackgroundColor);
        Progress.Fill = new SolidColorBrush(IsBig ? pack.BigWidgetProgressFillColor : pack.ProgressFillColor);
        Timer.Foreground = new SolidColorBrush(IsBig ? pack.BigWidgetTimerColor : pack.TimerColor);
    }
}
