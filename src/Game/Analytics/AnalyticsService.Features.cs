using Velmora.Game.Daily;
using static Velmora.Game.Analytics.AnalyticsEvents;

namespace Velmora.Game.Analytics;

/// <summary>The messages of what comes back each day or week, and of what players do together.</summary>
public sealed partial class AnalyticsService
{
    void HearDaily()
    {
        Product<DailyRewardViewedAnalyticEvent>(DailyRewardViewed);
        Product<DailyRewardClaimedAnalyticEvent>(DailyRewardClaimed);
        Product<DailyDrillsViewAnalyticEvent>(DailyDrillViewOpened);
        Product<DailyDrillsTaskCompletedAnalyticEvent>(DailyDrillTaskCompleted);
        Product<DailyDrillsAllTaskCompletedAnalyticEvent>(DailyDrillAllTaskCompleted);
        Product<DailyDrillsMilestoneReachedAnalyticEvent>(DailyDrillMilestoneReached);
        Product<DrillRewardTrackTriggeredAnalyticEvent>(FtueEventDrillRewardTrackFirstContact);
    }
}
