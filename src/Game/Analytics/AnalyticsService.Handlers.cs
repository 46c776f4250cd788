/*
 * Maps messages from the program, tutorial, squad, match, shop, leagues and album to records, and
 * picks the sinks for each. Where one message makes one record, the Hear methods name the builder
 * in Product or Both. Where a record depends on state, on a condition or on other sinks, On leads
 * to a handler further down. The handlers share a few fields: one remembers that the home load was
 * told, and two follow substitution clicks from the start of a match to its end. Handlers run
 * inside Try, so an exception is logged and doesn't reach the publisher.
 */
using Avalonia;
using Avalonia.Controls;
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Cards;
using Velmora.Game.Collection;
using Velmora.Game.Daily;
using Velmora.Game.GameStates;
using Velmora.Game.Home;
using Velmora.Game.Leagues;
using Velmora.Game.Matches;
using Velmora.Game.MatchScreens;
using Velmora.Game.PlayerStore;
using Velmora.Game.Rewards;
using Velmora.Game.Seasons;
using Velmora.Game.Shop;
using Velmora.Game.Squad;
using Velmora.Game.Tutorial;
using Velmora.Game.UI;
using static Velmora.Game.Analytics.AnalyticsEvents;

namespace Velmora.Game.Analytics;

/// <summary>Which message becomes which record, for which sinks.</summary>
public sealed partial class AnalyticsService
{
    /// <summary>
    /// The ON_BOARDING values are compared with ViewState and the PAGE values with PageIndex.
    /// ON_BOARDING_RESERVE and PAGE_OVR are both 1, so the place in the tuple tells them apart.
    /// They must stay equal to the numbers that SendOnBoardingSquadViewData carries.
    /// </summary>
    const int ON_BOARDING_SQUAD = 0, ON_BOARDING_RESERVE = 1, ON_BOARDING_TRAIT = 2, PAGE_OVR = 1, PAGE_TRAIT = 3;
    /// <summary>
    /// The density at a scaling of 1; a window scaled by 1.5 is reported as 144.
    /// </summary>
    const double UnscaledDotsPerInch = 96;

    /// <summary>
    /// Holds a handle from the first match start until a match end, and is null in between.
    /// </summary>
    IDisposable? _subButtonClickedSubscription;
    /// <summary>
    /// The first tells whether a substitution was clicked since the last half-time record, the
    /// second whether this run's home load has been reported.
    /// </summary>
    bool _subButtonClicked, _isHomeLoadTold;

    void HearProgram()
    {
        On<HomePageLoadingCompletedAnalyticEvent>(OnHomePageLoadingCompleted);
        On<ApplicationPause>(OnApplicationPause);
        On<BackendQueryErrorEvent>(OnBackendQueryError);
        Product<ApplicationQuit>(AppPennantClosed);
        Product<AppOpenAndLoadedAnalyticEvent>(OpenAndLoaded);
        Product<NotificationSentAnalyticEvent>(NotificationSent);
        Product<NotificationOpenedAnalyticEvent>(m => NotificationOpened(m.Title, m.Text));
        Product<InAppNotificationViewedAnalyticEvent>(InAppNotificationViewed);
        Product<InAppNotificationCTAClickedAnalyticEvent>(InAppNotificationCTAClicked);
        Product<MainMenuViewOpened>(AnalyticsEvents.MainMenuViewOpened);
        Product<SettingViewOpenedAnalyticEvent>(SettingViewOpened);
        Product<OpenSupportAnalyticEvent>(OpenSupportDesk);
        // One message makes one of two records here, by its flag;
        // SquadViewOpenedOrClosedAnalyticEvent is split likewise in HearSquad.
        Product<SquadMutedOrNotAnalyticEvent>(m => m.IsMute ? SquadMuted() : SquadUnMuted());
        Product<AnalyticRedeemSuccessEvent>(m => RedeemSuccessAnalyticEvent(m.Code));
        Both<RatePopupShown>(_ => AnalyticsEvents.RatePopupShown());
    }

    void HearTutorial()
    {
        On<SendFtueAnalyticEventAnalyticEvent>(OnSendFtueAnalyticEventReceived);
        On<SendOnBoardingSquadViewData>(OnOnBoardingSquadViewDataReceived);
        Product<PickYourStarPageAnalyticEvent>(PickYourStarPageOpened);
        Product<StarSelectionEvent>(StarSelectionAnalyticEvent);
        Product<UserInfoSetAnalyticEvent>(FtueEventUserNameAndClubConfirmed);
    }

    void HearSquad()
    {
        On<ClubRankedUpAnalyticEvent>(OnClubRankedUp);
        Product<ClubProgressionViewOpenedAnalyticEvent>(m => ClubProgressionViewOpened(m.ViewSource));
        Product<DetailedCardClickedEvent>(DetailedCardClicked);
        Product<QuickSwapAnalyticEvent>(QuickSwap);
        Product<TraitsViewOpenedAnalyticEvent>(TraitsViewOpened);
        Product<SquadViewOpenedOrClosedAnalyticEvent>(m => m.IsOpen ? SquadViewOpened(m) : SquadViewClosed(m));
        Product<AnalyticRefillStaminaEvent>(RefillStaminaAnalyticEvent);
        Product<AnalyticInjuryHealedOrSwapEvent>(InjuryHealedOrSwapInMatchAnalyticEvent);
        Both<AnalyticTeamRefillStaminaPurchasedAnalyticEvent>(RefillStaminaPurchasedAnalyticEvent);
        Product<SelectSkillAnalyticEvent>(SelectSkillUpgradeAnalyticEvent);
        Both<UpgradeAnalyticEvent>(AnalyticsEvents.UpgradeAnalyticEvent);
        Both<TrainingUpgradeAnalyticEvent>(AnalyticsEvents.TrainingUpgradeAnalyticEvent);
        Product<TrainingViewOpenedAnalyticEvent>(AnalyticsEvents.TrainingViewOpenedAnalyticEvent);
        Product<TrainingNotUpgradableCardClickedAnalyticEvent>(AnalyticsEvents.TrainingNotUpgradableCardClickedAnalyticEvent);
        Product<SortButtonClickedAnalyticEvent>(SortButtonClicked);
        Product<FilterButtonClickedAnalyticEvent>(FilterButtonClicked);
        Product<HomeScreenStaminaTappedEvent>(HomeScreenStaminaTap);
    }

    void HearMatch()
    {
        // These four need a handler: they read the squad's stats, choose sinks, or keep the
        // substitution state from one message to the next.
        On<PlayMatchAnalyticEvent>(OnPlayMatch);
        On<MatchStartedAnalyticEvent>(OnMatchStarted);
        On<HalfTimeBackToMatchEvent>(HalfTimeBackToMatchEventReceived);
        On<MatchEndedAnalyticEvent>(OnMatchEnded);
        Product<MatchFoundAnalyticEvent>(m => MatchFound(m.LoadTime));
        Product<HalfTimeReachedAnalyticEvent>(m => HalfTimeReached(m.UserGoalsScored, m.UserGoalsConceded));
        Product<KeyEventClickedAnalyticEvent>(KeyEventClicked);
        Product<MatchSquadErrorsAnalyticEvent>(m => MatchSquadErrors(m.Code, m.Title, m.Message));
        Product<AnalyticMatchStopperEvent>(MatchStopperAnalyticEvent);
    }

    void HearShop()
    {
        On<CardClickedAnalyticEvent>(OnCardClicked);
        On<AdWatchedAnalyticEvent>(OnAdWatched);
        // Goes to attribution alone, so Product and Both don't fit.
        On<AdRevenueAnalyticEvent>(m => SendAttributionEvent(AdRevenue(m)));
        Product<RewardClaimedAnalyticEvent>(RewardClaimed);
        Both<MarketViewOpenedAnalyticEvent>(_ => MarketViewOpened());
        Product<FootballerSoldAnalyticEvent>(FootballerSold);
        Both<SpecialOfferTapAnalyticEvent>(m => SpecialOfferTap(m.HoursRemaining));
        Product<ShopPurchaseBoosterAnalyticEvent>(ShopPurchaseBooster);
        Product<GetMoreResourcePopupOpenedAnalyticEvent>(GetMoreResourcePopupOpened);
        Product<GetMoreResourcePopupClosedAnalyticEvent>(GetMoreResourcePopupClosed);
        Product<AdButtonTappedAnalyticEvent>(m => AdButtonClicked(m.Location));
        Product<HomeScreenPickOneBundleTappedEvent>(PickOneBundleViewed);
        Product<PickOneBundleOfferInfoViewEvent>(PickOneBundleOfferInfoViewed);
        Product<PickOneBundleOfferPurchaseTapEvent>(PickOneBundleOfferTapped);
    }

    void HearLeagues()
    {
        Product<LeagueSquadViewOpenAnalyticEvent>(LeagueSquadViewOpen);
        // The one league message that attribution gets as well.
        Both<LeagueSeasonFinishedAnalyticEvent>(LeagueSeasonFinished);
        Product<LeagueUpgradeTierAnalyticEvent>(LeagueUpgradeTier);
        Product<LeagueFreeKickAnalyticEvent>(LeagueFreeKickReward);
        Product<LeagueTapToSkipAnalyticEvent>(LeagueTapToSkip);
        Product<LeaguePrestigeReachedAnalyticEvent>(LeaguePrestigeReachedEvent);
        Product<LeaguePrestigeRewardClaimedAnalyticEvent>(LeaguePrestigeRewardClaimedEvent);
        Product<LeagueOpponentTacticViewedAnalyticEvent>(LeagueOpponentTacticViewedEvent);
        Product<LeagueOpponentTacticResolvedAnalyticEvent>(LeagueOpponentTacticResolvedEvent);
    }

    void HearAlbum()
    {
        Product<CardPlacedAnalyticEvent>(CardPlacedInCollectionSet);
        Product<CardReplacedAnalyticEvent>(CardReplacedInCollectionSet);
        Product<CollectionBoardOpenedAnalyticEvent>(CollectionBoardOpened);
        Product<CollectionSetDiscoveredAnalyticEvent>(CollectionSetDiscovered);
        Product<CollectionRewardClaimedAnalyticEvent>(CollectionRewardClaimed);
    }

    /// <summary>Once in a run, and not while the tutorial lasts.</summary>
    void OnHomePageLoadingCompleted(HomePageLoadingCompletedAnalyticEvent m)
    {
        // A load during the tutorial returns before the flag is set, so the first load after it is
        // still reported in the same run.
        if (_isHomeLoadTold || !preferences.Has(PlayerManager.FtueCompletedKey)) return;
        _isHomeLoadTold = true;
        SendProductAnalyticsEvent(PennantHomepageLoadfinish(m.LoadingTime));
    }

    void OnApplicationPause(ApplicationPause m)
    {
        // Only the way into the background is recorded; the message for coming back is passed
        // over.
        if (m.IsPaused) SendProductAnalyticsEvent(AppPennantToBackground());
    }

    void OnBackendQueryError(BackendQueryErrorEvent m)
    {
        // The two sinks are judged apart: the record may go out now while the exception waits in
        // its queue for crash reporting, or the other way round.
        SendProductAnalyticsEvent(BackendQueryErrorAnalyticEvent(m));
        SendCrashReportException(new BackendQueryErrorException(m));
    }

    /// <summary>The game's screen is its window.</summary>
    AnalyticsEvent OpenAndLoaded()
    {
        var window = TopLevel.GetTopLevel(stage);
        // Without a stage or a window the scale is 1 and the size 0 by 0, so the record is still
        // made. A client area of 1280 by 720 at scale 1.5 is reported as 1920 by 1080 pixels at
        // 144 dots per inch.
        var scale = window?.RenderScaling ?? 1;
        return PennantOpenLoadfinish((float)frames.RealTime, PixelSize.FromSize(window?.ClientSize ?? default, scale), UnscaledDotsPerInch * scale);
    }

    void OnSendFtueAnalyticEventReceived(SendFtueAnalyticEventAnalyticEvent m)
    {
        // The two flags are independent: the sender may ask for both sinks, for one, or for none.
        if (m.SendToProductAnalytics) SendProductAnalyticsEvent(m.AnalyticEvent);
        if (m.SendToAttribution) SendAttributionEvent(m.AnalyticEvent);
    }

    void OnOnBoardingSquadViewDataReceived(SendOnBoardingSquadViewData m)
    {
        // The page counts only in the squad state. (0, 1, true) gives the OVR explanation and (0,
        // 3, true) the one on traits, but (0, 3, false) matches no arm and sends nothing. In the
        // reserve and trait states IsTellMeMore alone decides.
        var record = (m.ViewState, m.PageIndex, m.IsTellMeMore) switch
        {
            (ON_BOARDING_SQUAD, PAGE_OVR, false) => FtueEventSquadBuilderFirstContact(),
            (ON_BOARDING_SQUAD, PAGE_OVR, true) => FtueEventSquadBuilderOVRExplanation(),
            (ON_BOARDING_SQUAD, PAGE_TRAIT, true) => FtueEventSquadBuilderTacticalTraitsExplanation(),
            (ON_BOARDING_RESERVE, _, false) => FtueEventCollectionFirstContact(),
            (ON_BOARDING_RESERVE, _, true) => FtueEventCollectionTellMeMore(),
            (ON_BOARDING_TRAIT, _, false) => FtueEventTacticalTraitsFirstContact(),
            (ON_BOARDING_TRAIT, _, true) => FtueEventTacticalTraitsTellMeMore(),
            _ => null,
        };
        if (record != null) SendProductAnalyticsEvent(record);
    }

    void OnClubRankedUp(ClubRankedUpAnalyticEvent m)
    {
        SendProductAnalyticsEvent(ClubRankedUp(m.NewRank));
        // Product analytics gets each new rank, attribution only the steps of five up to 30: rank
        // 25 reaches both, while 12 and 35 stay with product analytics.
        if (m.NewRank <= 30 && m.NewRank % 5 == 0) SendAttributionEvent(AttributionClubRankedUp(m.NewRank));
    }

    void OnPlayMatch(PlayMatchAnalyticEvent m)
    {
        // The message carries no strength or stamina, so both are read from the squad as it stands
        // when the message arrives.
        var team = playerManager.GetSquadTeamStats();
        // This league gets an extra record, for attribution; the general one below is sent for it
        // too.
        if (m.LeagueName == "League_France") SendAttributionEvent(PlayMatchLeagueFrance(m.GameMode, team.TeamOvr, team.TeamStamina, m.Location));
        SendProductAnalyticsEvent(PlayMatch(m.GameMode, team.TeamOvr, team.TeamStamina, m.Location));
    }

    /// <summary>
    /// Starts listening for substitution clicks. The ??= keeps a single subscription when several
    /// starts come without an end between them; a plain assignment would lose the older handle, and
    /// its handler would stay on the bus.
    /// </summary>
    void OnMatchStarted(MatchStartedAnalyticEvent m)
    {
        SendProductAnalyticsEvent(MatchStarted(m.TeamOvr, m.TeamStamina));
        // a season begins like a match, but tells of no end
        _subButtonClickedSubscription ??= Subscribe<SubButtonClicked>(_ => _subButtonClicked = true);
    }

    void HalfTimeBackToMatchEventReceived(HalfTimeBackToMatchEvent m)
    {
        SendProductAnalyticsEvent(HalfTimeActionsTriggered(_subButtonClicked, m.BackToMatchButtonClicked));
        // Cleared after the record has read it, so the next half-time record doesn't count the
        // same click again.
        _subButtonClicked = false;
    }

    void OnMatchEnded(MatchEndedAnalyticEvent m)
    {
        SendProductAnalyticsEvent(MatchEnded(m.UserGoalsScored, m.UserGoalsConceded, m.UserMatchSkip));
        _subButtonClickedSubscription?.Dispose();
        // Must be null again, or the ??= in OnMatchStarted would keep the disposed handle and miss
        // the clicks of the next match. An end without a start does no harm, as the handle is null
        // then.
        _subButtonClickedSubscription = null;
    }

    void OnCardClicked(CardClickedAnalyticEvent m)
    {
        // Missing coins take precedence: such a click goes to product analytics alone, even from
        // the home screen. Other clicks go to both sinks, with the builder chosen by where the
        // card was clicked.
        if (m.IsInsufficientCoinClicked) SendProductAnalyticsEvent(GetMoreCoinsClicked(m));
        else SendToBoth(m.FromHomeScreen ? CardClickedFromHomeScreen(m) : CardClicked(m));
    }

    void OnAdWatched(AdWatchedAnalyticEvent m)
    {
        SendProductAnalyticsEvent(AdWatched(m));
        SendAttributionEvent(AdWatched(m));
    }

    /// <summary>
    /// A bundle of kind CARD_PACK is measured by its number of cards, so a pack of five gives 5 and
    /// one without a card list gives 0; other kinds give their own value. RewardLevel belongs to
    /// the claim, so the bundles in it share the same level.
    /// </summary>
    static AnalyticsEvent RewardClaimed(RewardClaimedAnalyticEvent m) => RewardClaimPennant(
        [.. m.Rewards.Select(bundle => new AnalyticsEvents.RewardData(bundle.Kind, bundle.Id, bundle.Kind == "CARD_PACK" ? bundle.Value.Cards?.Count ?? 0 : bundle.Value.Value, m.RewardLevel))],
        m.Source, m.CurrentProgressionLevel);
}
