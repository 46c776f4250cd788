/*
 * Builds the tile from the drills service on each Init, and leads to the drills' screen by
 * publishing a state change when pressed. Nothing here follows the service, so Init or
 * UpdateNotificationGO has to be called again after a change.
 */
using Velmora.Game.Framework;
using Velmora.Game.Home;

namespace Velmora.Game.Daily;

/// <summary>Home's tile of the day's drills: a tick for each that is claimed, and a dot while one waits.</summary>
public partial class HomeDailyDrillsWidget : HomeWidget
{
    [Inject] readonly DailyDrillsService _drills = null!;
    [Inject] readonly Bus _bus = null!;

    public HomeDailyDrillsWidget()
    {
        InitializeComponent();
        DailyDrills.Click += (_, _) => _bus.Publish(new GameStateChangeEvent(EGameState.DailyDrills));
    }

    public override void Init()
    {
        base.Init();
        Checkmarks.Children.Clear();
        // The ratio returns the total, here without the complete-all task. Ticks fill by count
        // from the first mark: 2 claimed of 3 ticks the first two, whichever drills they were.
        for (var i = 0; i < _drills.GetDailyDrillsTaskCompletionRatio(out _, includeCompleteAllTask: false); i++)
        {
            var mark = new DailyDrillsCheckmarkElement();
            mark.ShowCheckmark(i < _drills.GetDailyDrillsTaskClaimedCount());
            Checkmarks.Children.Add(mark);
        }
        UpdateNotificationGO(includeWeeklyChallengeRewards: false);
        if (_drills.UserDailyDrills?.ExpiryTime is { } end) Timer.Init(end);
        else Timer.IsVisible = false;
    }

    public void UpdateNotificationGO(bool includeWeeklyChallengeRewards) =>
        News.IsVisible = includeWeeklyChallengeRewards ? _drills.HasUnclaimedRewards : _drills.HasUnclaimedDailyRewards;
}
