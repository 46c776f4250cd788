/*
 * Subscribes to the messages of daily rewards and drills, of events, and of social features, and
 * names the builder that turns each into a record. OnInjected calls the three Hear methods once; a
 * second call would double the records. They pass messages on to product analytics alone, except
 * for Talent Scout deeds, which OnTalentScoutEvent sorts by kind and sends to attribution as well.
 * The subscriptions lie in the service's bag and end with Dispose.
 */
using Velmora.Game.Daily;
using Velmora.Game.Events;
using Velmora.Game.Social;
using Velmora.Game.TalentScout;
using static Velmora.Game.Analytics.AnalyticsEvents;

namespace Velmora.Game.Analytics;

/// <summary>The messages of what comes back each day or week, and of what players do together.</summary>
public sealed partial class AnalyticsService
{
    /// <summary>
    /// The type argument picks the message and the argument its builder. A message with no line in
    /// a Hear method leaves no record, however often it is published.
    /// </summary>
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
        // The builder has the same name as the message type, so it is qualified by its class to
        // mean the method.
        Product<TalentScoutViewAnalyticEvent>(AnalyticsEvents.TalentScoutViewAnalyticEvent);
        // Takes On rather than Product because the builder depends on EventType, and some values
        // yield no record at all.
        On<TalentScoutAnalyticEvent>(OnTalentScoutEvent);
        Product<TalentScoutRewardTrackTriggeredAnalyticEvent>(FtueEventScoutRewardTrackFirstContact);
        Product<TalentScoutTokensTriggeredAnalyticEvent>(FtueEventTalentScoutTokenFirstContact);
        Product<EventBannerTapped>(DueloBannerTapped);
        Product<DueloChooseSide>(DueloSidePicked);
        Product<DueloLevelUpAnalyticEvent>(DueloIndividualProgression);
        Product<SwapsWidgetClickedAnalyticEvent>(SwapsWidgetClicked);
        Product<SwapsOverviewTileClickedAnalyticEvent>(SwapsOverviewTileClicked);
        Product<SwapsPlacedCardAnalyticsEvent>(SwapsPlacedCard);
        Product<SwapsRemovedCardAnalyticsEvent>(SwapsRemovedCard);
        Product<SwapsConfirmSwapAnalyticsEvent>(SwapsConfirmSwapCompletion);
    }

    /// <summary>
    /// To let attribution have one of these too, subscribe it with Both in place of Product; adding
    /// a second line for the same message would send two records.
    /// </summary>
    void HearSocial()
    {
        Product<SocialReferNewFriendViewAnalyticEvent>(SocialReferNewFriendView);
        Product<SocialReferMessageAcceptAnalyticEvent>(SocialReferMessageAccept);
        Product<SocialReferGenerateLinkAnalyticEvent>(SocialReferGenerateLink);
        Product<SocialReferOpenRewardTrackAnalyticEvent>(SocialReferOpenRewardTrack);
        Product<LeaderboardViewedAnalyticEvent>(LeaderboardViewed);
        Product<UnlockLeaderboardAnalyticEvent>(UnlockLeaderboard);
        Product<LeaderboardEventAssistantAnalyticEvent>(LeaderboardEventAssistant);
        Product<LeaderboardEventViewedAnalyticEvent>(LeaderboardEventViewed);
        Product<LeaderboardEventClaimedAnalyticEvent>(LeaderboardEventClaimed);
        Product<LeaderboardEventPartneredConfirmedAnalyticEvent>(LeaderboardEventPartneredConfirmed);
        Product<LeaderboardEventPartnerCodeSharedAnalyticEvent>(LeaderboardEventPartnerCodeShared);
        Product<PlayerProfileViewedAnalyticEvent>(PlayerProfileViewed);
        Product<ExploreAnalyticEvent>(Explore);
        Product<ExploreProfilesAnalyticEvent>(ExploreProfiles);
        Product<ExploreProfileInteractionAnalyticEvent>(ExploreProfileInteraction);
        Product<EditProfileAnalyticEvent>(EditProfile);
    }

    void OnTalentScoutEvent(TalentScoutAnalyticEvent m)
    {
        // The three builders turn one message type into three different records. Another EventType
        // gives null, which ends here without a send, so a new kind stays silent until it has its
        // own arm.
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
