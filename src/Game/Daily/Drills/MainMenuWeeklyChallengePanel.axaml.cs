/*
 * Sums up the week and the day in one button, which publishes a state change to the drills when
 * pressed. Init copies everything from its two arguments and follows neither, so it has to run
 * again after a change.
 */
using Avalonia.Controls;
using Velmora.Game.App;
using Velmora.Game.Framework;

namespace Velmora.Game.Daily;

/// <summary>The week's bar as one button that leads to the drills, with how many of today's are done.</summary>
public partial class MainMenuWeeklyChallengePanel : UserControl
{
    [Inject] readonly Frames _frames = null!;
    [Inject] readonly Bus _bus = null!;

    public MainMenuWeeklyChallengePanel()
    {
        InitializeComponent();
        WeeklyChallenge.Click += (_, _) => _bus.Publish(new GameStateChangeEvent(EGameState.DailyDrills));
    }

    public void Init(WeeklyChallengeData week, DailyDrillsService drills)
    {
        Progression.Init(week);
        Title.SetTerm("DailyDrillsMenu/Weekly_Header", ("PARAM_VALUE", week.Title));
        // The total is returned and the finished ones come through the out parameter; 2 of 3 fills
        // the term with 0 = 2 and 1 = 3.
        var total = drills.GetDailyDrillsTaskCompletionRatio(out var done, includeCompleteAllTask: false);
        Done.SetTerm("HomeMenu/WeeklyChallenge", ("0", done), ("1", total));
        News.IsVisible = drills.HasUnclaimedRewards;
        if (News.IsVisible) PlayClaimableAnim();
    }

    public void PlayClaimableAnim() => Detached.Run(() => new Animator(this, _frames).PlayAsync("claimable", Durations.Reveal));
}
