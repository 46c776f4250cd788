/*
 * Builds the records of the daily reward and the drills from the messages that report them. The
 * methods keep no state and send nothing; a caller passes the result on to the analytics service.
 */
using Velmora.Game.Daily;

namespace Velmora.Game.Analytics;

/// <summary>The login streak and the drills.</summary>
public static partial class AnalyticsEvents
{
    public static AnalyticsEvent DailyRewardViewed() => new("dailyReward-pageViewed");
    public static AnalyticsEvent DailyRewardClaimed(DailyRewardClaimedAnalyticEvent m) =>
        new("dailyReward-claimed", ("day", m.Day), ("rewardType", m.RewardType), ("rewardAmount", m.RewardAmount), ("Double", m.DoubledWithAds));
    public static AnalyticsEvent DailyDrillViewOpened() => new("dailyDrill-view");
    public static AnalyticsEvent DailyDrillTaskCompleted(DailyDrillsTaskCompletedAnalyticEvent m) => new("dailyDrill-taskCompleted", ("key", m.Key), ("drillType", m.DrillType));
    public static AnalyticsEvent DailyDrillAllTaskCompleted(DailyDrillsAllTaskCompletedAnalyticEvent m) => new("dailyDrill-allTasksCompleted", ("key", m.Key));
    /// <summary>
    /// Comes from a drill message but bears a weeklyChallenge name, so a search for dailyDrill
    /// records misses it. The milestone passes through TextOf first.
    /// </summary>
    public static AnalyticsEvent DailyDrillMilestoneReached(DailyDrillsMilestoneReachedAnalyticEvent m) =>
        new("weeklyChallenge-milestoneAchieved", ("milestoneReached", TextOf(m.MilestoneReached)));
}
