using Velmora.Game.Daily;

namespace Velmora.Game.Analytics;

/// <summary>The login streak and the drills.</summary>
public static partial class AnalyticsEvents
{
    public static AnalyticsEvent DailyRewardViewed() => new("dailyReward-pageViewed");
    public static AnalyticsEvent DailyRewardClaimed(DailyRewardClaimedAnalyticEvent m) =>
        new("dailyReward-claimed", ("day", m.Day), ("rewardType", m.RewardType), ("rewardAmount", m.RewardAmount), ("Double", m.DoubledWithAds));
}
