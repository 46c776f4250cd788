/*
 * Shows one milestone and passes its click on to the bar that made it. Init sets the look from the
 * week's points at that time; while the bar climbs, its owner calls PlayHit and PlayReached to
 * bring the mark up to date.
 */
using Avalonia.Automation;
using Avalonia.Controls;
using Velmora.Game.App;
using Velmora.Game.Framework;
using Velmora.Game.Rewards;

namespace Velmora.Game.Daily;

/// <summary>A mark on the week's bar: its reward above, its points below.</summary>
public partial class WeeklyChallengeMilestoneElement : UserControl
{
    [Inject] readonly RewardsService _rewards = null!;
    [Inject] readonly SoundPlayer _sounds = null!;
    [Inject] readonly HapticManager _haptics = null!;
    [Inject] readonly Frames _frames = null!;

    public WeeklyChallengeMilestoneElement()
    {
        InitializeComponent();
        Milestone.Click += (_, _) => OnClick?.Invoke(this);
    }

    public event Action<WeeklyChallengeMilestoneElement>? OnClick;

    /// <summary>
    /// Null until Init, which therefore has to run before the element can be clicked or placed.
    /// </summary>
    public WeeklyChallengeMilestoneData Data { get; private set; } = null!;

    public void Init(WeeklyChallengeData week, WeeklyChallengeMilestoneData milestone)
    {
        Data = milestone;
        Required.Text = $"{milestone.Target}";
        // Compares by reference, so the milestone has to be the very instance from this week's
        // list; a record with equal values would not be marked as final.
        Classes.Set("final", ReferenceEquals(milestone, week.Milestones[^1]));
        Classes.Set("reached", week.WeeklyGoalPoints >= milestone.Target);
        Prize.IsVisible = milestone.Rewards.Count > 0;
        // Without a reward the prize is hidden, and picture, text and accessible name stay
        // untouched.
        if (milestone.Rewards is not [var reward, ..]) return;
        var preview = _rewards.GetRewardPreview(reward.Category, reward.RewardValue, inHighDefinition: true);
        (Picture.Source, Value.Text, Value.IsVisible) = (preview.Sprite?.Image, DataUtil.ToAmountText(reward.RewardValue), reward.RewardKind != DDRewardKind.CARD_PACK);
        AutomationProperties.SetName(Milestone, preview.Label);
    }

    public void PlayHit()
    {
        if (Classes.Contains("final"))
        {
            _sounds.Post("AUE_DAILYDRILLS_POSTREWARDS_WEEKLYCHALLENGE_COMPLETED");
            _haptics.PlayHaptic(AudrelHapticExtentions.HAPTICEVENTS.HAPTICS_DAILYDRILLS_POSTREWARDS);
        }
        else _sounds.Post("AUE_DAILYDRILLS_NEWTIER_REACHED");
        // Not awaited: the caller goes on at once and has to allow time for the animation itself.
        Detached.Run(() => new Animator(this, _frames).PlayAsync("hit", Durations.Feast));
    }

    /// <summary>
    /// Init may have found the milestone still out of reach, so the climb sets the class when it
    /// gets there.
    /// </summary>
    public void PlayReached() => Classes.Set("reached", true);
}
