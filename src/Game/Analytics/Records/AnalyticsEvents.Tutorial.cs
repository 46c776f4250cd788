/*
 * Builds the analytics records for the steps that teach a new player the game. Each method makes a
 * fresh AnalyticsEvent and hands it back, and the caller has to pass it on, as RetentionCheck does
 * with its own record. The names fall into families by prefix: ftue-pennant, tutorial and ftue2,
 * with one shared name for feature unlocks. All but that last one carry a name and no properties,
 * so the string alone tells one step from another.
 */
namespace Velmora.Game.Analytics;

/// <summary>The steps of the tutorials.</summary>
public static partial class AnalyticsEvents
{
    /// <summary>
    /// The reported name says intro and nothing of a coach, so look for the string in reports, not
    /// for the method's name.
    /// </summary>
    public static AnalyticsEvent FtueEventAssistantCoachViewed() => new("ftue-pennant-intro-view");
    public static AnalyticsEvent FtueEventRegistrationIntroViewed() => new("ftue-pennant-registrationIntro-view");
    public static AnalyticsEvent FtueEventPlayAsGuest() => new("ftue-pennant-playAsGuest");
    public static AnalyticsEvent FtueEventUserNameAndClubConfirmed() => new("ftue-pennant-usernameAndClub-confirm");
    public static AnalyticsEvent FtueEventFirstMatchStarted() => new("ftue-pennant-firstMatch-start");
    public static AnalyticsEvent FtueEventFirstMatchEnded() => new("ftue-pennant-firstMatch-end");
    public static AnalyticsEvent FtueEventFreePackClaimed() => new("ftue-pennant-claimFreePack");
    /// <summary>
    /// DivisionsPromotion uses the same string, so the name doesn't tell which of the two methods
    /// made a record.
    /// </summary>
    public static AnalyticsEvent FtueEventDivisionPromotionViewed() => new("ftue-pennant-division-promotion");
    public static AnalyticsEvent FtueEventSquadBuildingTuto2Started() => new("ftue-pennant-squadBuildingTutorial2-start");
    public static AnalyticsEvent FtueEventFinalMatchPrep() => new("ftue-pennant-finalMatch-Preparation");
    /// <summary>
    /// Differs from the name in FtueEventFinalMatchPrep only by the small p of preparation. The two
    /// steps stay apart only where names are compared with regard to case.
    /// </summary>
    public static AnalyticsEvent FtueEventFinalMatchPrepared() => new("ftue-pennant-finalMatch-preparation");
    /// <summary>
    /// From here the match is called seasonFinalMatch, while its two preparation steps say
    /// finalMatch. A filter on ftue-pennant-finalMatch finds the preparation but neither the start
    /// nor the end.
    /// </summary>
    public static AnalyticsEvent FtueEventFinalMatchStarted() => new("ftue-pennant-seasonFinalMatch-start");
    public static AnalyticsEvent FtueEventFinalMatchEnded() => new("ftue-pennant-seasonFinalMatch-end");
    public static AnalyticsEvent FtueEventSquadBuilderFirstContact() => new("tutorial-squadBuilder-firstContact");
    public static AnalyticsEvent FtueEventSquadBuilderOVRExplanation() => new("tutorial-squadBuilder-OVRExplanation");
    public static AnalyticsEvent FtueEventSquadBuilderTacticalTraitsExplanation() => new("tutorial-squadBuilder-tacticalTraitsExplanation");
    public static AnalyticsEvent FtueEventTacticalTraitsFirstContact() => new("tutorial-tacticalTraits-firstContact");
    public static AnalyticsEvent FtueEventTacticalTraitsTellMeMore() => new("tutorial-tacticalTraits-tellMeMore");
    public static AnalyticsEvent FtueEventCollectionFirstContact() => new("tutorial-collection-firstContact");
    public static AnalyticsEvent FtueEventCollectionTellMeMore() => new("tutorial-collection-tellMeMore");
    public static AnalyticsEvent FtueEventTalentScoutTokenFirstContact() => new("tutorial-talentScoutTokens-firstContact");
    public static AnalyticsEvent FtueEventScoutRewardTrackFirstContact() => new("tutorial-scoutRewardTrack-firstContact");
    public static AnalyticsEvent FtueEventDrillRewardTrackFirstContact() => new("tutorial-drillRewardTrack-firstContact");
    public static AnalyticsEvent Ftue2WelcomeLeaguesInfo() => new("ftue2-welcomeLeaguesInfo");
    public static AnalyticsEvent Ftue2CardSwapIntro1() => new("ftue2-cardSwap-Intro1");
    public static AnalyticsEvent Ftue2CardSwapIntro2() => new("ftue2-cardSwap-Intro2");
    public static AnalyticsEvent Ftue2CardSwapConfirm() => new("ftue2-cardSwap-Confirm");
    public static AnalyticsEvent Ftue2Season1Explain() => new("ftue2-season1-Explain");
    public static AnalyticsEvent Ftue2TierIntro() => new("ftue2-tierIntro");
    public static AnalyticsEvent Ftue2TierIntroPlayAgain() => new("ftue2-tierIntro-PlayAgain");
    public static AnalyticsEvent Ftue2TierUpgrade() => new("ftue2-tierUpgrade");
    public static AnalyticsEvent Ftue2TierUpgradeSwap() => new("ftue2-tierUpgrade-swap");
    public static AnalyticsEvent Ftue2TierUpgradeSwapSuccess() => new("ftue2-tierUpgrade-swapSuccess");
    public static AnalyticsEvent Ftue2LeaguePrestigeInfo() => new("ftue2-leaguePrestigeInfo");
    public static AnalyticsEvent Ftue2CollectionRedirect() => new("ftue2-collection-Redirect");
    public static AnalyticsEvent Ftue2ShopInfo() => new("ftue2-shopInfo");
    public static AnalyticsEvent Ftue2ShopLeave() => new("ftue2-shopLeave");
    public static AnalyticsEvent Ftue2DailyDrillInfo() => new("ftue2-dailyDrillInfo");
    public static AnalyticsEvent Ftue2FinalGoodbye() => new("ftue2-finalGoodbye");
    /// <summary>
    /// One name serves all features, and tutorial_desc tells which one was shown: the argument
    /// "shop" gives brisaTutorial-view with tutorial_desc set to shop. A further feature needs no
    /// new method, only its own text.
    /// </summary>
    public static AnalyticsEvent FtueFeatureUnlock(string tutorialDesc) => new("brisaTutorial-view", ("tutorial_desc", tutorialDesc));
}
