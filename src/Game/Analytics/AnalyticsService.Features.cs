using Velmora.Game.Daily;
using Velmora.Game.TalentScout;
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

    void HearEvents()
    {
        Product<TalentScoutViewAnalyticEvent>(AnalyticsEvents.TalentScoutViewAnalyticEvent);
        On<TalentScoutAnalyticEvent>(OnTalentScoutEvent);
        Product<TalentScoutRewardTrackTriggeredAnalyticEvent>(FtueEventScoutRewardTrackFirstContact);
        Product<TalentScoutTokensTriggeredAnalyticEvent>(FtueEventTalentScoutTokenFirstContact);
    }

    void OnTalentScoutEvent(TalentScoutAnalyticEvent m)
    {
        var record = m.EventType switch
        {
            ETalentScoutEvent.Buy => BuyTalentScoutAnalyticEvent(m),
            ETalentScoutEvent.SendGift => SendTalentScoutAsGiftAnalyticEvent(m),
            ETalentScoutEvent.ReceiveGift => ReceiveTalentScoutGiftAnalyticEvent(m),
            _ => null,
        };
        if (record != null) SendToBoth(record);
    }
}
