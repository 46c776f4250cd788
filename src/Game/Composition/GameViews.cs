/*
 * Holds the table that ties each view key to the layer it is shown on and the template it is made
 * from. PlatformServices passes the list through With, which settles the template of the main
 * menu, and gives the result to the ViewTable together with the content catalogue. The list is
 * built once and not changed afterwards; a choice made at the start yields a changed copy of an
 * entry instead. A new view needs an entry here with a key of its own, and a layer chosen by what
 * must stay visible beside it.
 */
using Velmora.Game.Account;
using Velmora.Game.Cards;
using Velmora.Game.Collection;
using Velmora.Game.Daily;
using Velmora.Game.DevTools;
using Velmora.Game.Events;
using Velmora.Game.Framework;
using Velmora.Game.Home;
using Velmora.Game.Leagues;
using Velmora.Game.MatchScreens;
using Velmora.Game.Rewards;
using Velmora.Game.Seasons;
using Velmora.Game.Shop;
using Velmora.Game.Social;
using Velmora.Game.Squad;
using Velmora.Game.TalentScout;
using Velmora.Game.Tutorial;
using Velmora.Game.UI;

namespace Velmora.Game.Composition;

/// <summary>
/// The layer decides what can be on screen together. MatchExperience lies on Background and
/// Scoreboard on a layer of its own, so both show at once; HalfTimeSub on SquadBuilding can
/// likewise lie over HalfTimeQuick. MissingResource and SellConfirmation are both on Popup, so one
/// takes the place of the other. The same holds for Training, HomeSquad, HalfTimeSub and KeyEvents,
/// which share SquadBuilding. Templates may repeat where keys may not: LanguageConfirm and
/// LogOutConfirm both use GenericPopup, and stay two views because their keys differ.
/// </summary>
public static class GameViews
{
    /// <summary>
    /// Every view of the game. Views that are seen together need layers of their own, since a layer holds one view;
    /// all state screens share the lowest layer, where the next one takes the place of the last.
    /// </summary>
    public static IReadOnlyList<ViewDefinition> All { get; } =
    [
        // start, dialogs, bars and toasts
        new(EViewKey.Welcome, EViewLayer.Background, Template.Of<WelcomeView>()),
        new(EViewKey.Preloader, EViewLayer.Background, Template.Of<PreloaderView>()),
        new(EViewKey.ToastNotification, EViewLayer.Notification, Template.Of<ToastNotificationView>()),
        new(EViewKey.InGameLoading, EViewLayer.Loading, Template.Of<LoadingView>()),
        new(EViewKey.TopBar, EViewLayer.TopBar, Template.Of<TopBarView>()),
        new(EViewKey.TabBar, EViewLayer.TabBar, Template.Of<TabBarView>()),

        // account
        new(EViewKey.Login, EViewLayer.Background, Template.Of<SignupView>()),
        new(EViewKey.PickYourStar, EViewLayer.Background, Template.Of<PickYourStarView>()),
        new(EViewKey.ConfirmLogin, EViewLayer.Foreground, Template.Of<ConfirmLoginView>()),
        new(EViewKey.UserInfo, EViewLayer.Background, Template.Of<UserInfoView>()),
        new(EViewKey.ForceUpdate, EViewLayer.Background, Template.Of<ForceUpdateView>()),

        // squad and cards
        new(EViewKey.Squad, EViewLayer.Background, Template.Of<SquadBuildingView>()),
        new(EViewKey.SquadCollection, EViewLayer.Background, Template.Of<SquadCollectionView>()),
        new(EViewKey.CardInspector, EViewLayer.Inspector, Template.Of<CardInspectorView>()),
        new(EViewKey.Training, EViewLayer.SquadBuilding, Template.Of<TrainingView>()),
        new(EViewKey.Swaps, EViewLayer.Swaps, Template.Of<SwapsView>()),
        new(EViewKey.OnboardingSquad, EViewLayer.Popup, Template.Of<OnBoardingSquadView>()),
        new(EViewKey.VideoTransitionStamina, EViewLayer.Foreground, Template.Of<StaminaTransitionView>()),
        new(EViewKey.VideoTransitionQuickMatch, EViewLayer.Foreground, Template.Of<VFXFootballTransitionView>()),
        new(EViewKey.SkillInspector, EViewLayer.Overlay, Template.Of<SkillInspectorView>()),

        // a league's squad and its season
        new(EViewKey.LeagueSquadBuilding, EViewLayer.Background, Template.Of<LeagueSquadBuildingView>()),
        new(EViewKey.QuickMatchExperience, EViewLayer.Background, Template.Of<QuickMatchView>()),

        // choosing a league, and its prestige
        new(EViewKey.LeagueSelection, EViewLayer.Background, Template.Of<LeagueSelectionView>()),
        new(EViewKey.LeagueRewards, EViewLayer.Leaderboard, Template.Of<LeagueRewardsView>()),

        // album
        new(EViewKey.Collection, EViewLayer.Background, Template.Of<CollectionView>()),

        // before a match
        new(EViewKey.GameModeIntro, EViewLayer.Background, Template.Of<GameModeIntroView>()),
        new(EViewKey.MatchMaking, EViewLayer.Background, Template.Of<MatchMakingView>()),
        new(EViewKey.HomeSquad, EViewLayer.SquadBuilding, Template.Of<HomeSquadView>()),
        new(EViewKey.KickOff, EViewLayer.Background, Template.Of<KickOffView>()),
        new(EViewKey.FakeHalfTime, EViewLayer.Background, Template.Of<FakeHalfTimeView>()),
        new(EViewKey.FakeMatchExperience, EViewLayer.Background, Template.Of<FakeMatchExperience>()),

        // the halves of a match, and the pause between them
        new(EViewKey.MatchExperience, EViewLayer.Background, Template.Of<ShortMatchExperienceView>()),
        new(EViewKey.Scoreboard, EViewLayer.Scoreboard, Template.Of<ViewScoreboard>()),
        new(EViewKey.HalfTimeQuick, EViewLayer.Background, Template.Of<HalfTimeQuickView>()),
        new(EViewKey.HalfTimeSub, EViewLayer.SquadBuilding, Template.Of<HaltTimeSubView>()),
        new(EViewKey.MatchInteractions, EViewLayer.Background, Template.Of<MatchInteractionsView>()),

        // between the matches of a season
        new(EViewKey.FreeKickInterruptionPopup, EViewLayer.Popup, Template.Of<FreeKickInterruptionPopup>()),

        // rewards
        new(EViewKey.RewardsView, EViewLayer.Rewards, Template.Of<RewardsPopupView>()),
        new(EViewKey.BoosterCapReached, EViewLayer.Rewards, Template.Of<BoosterCapReachedPopup>()),
        new(EViewKey.RewardedVideo, EViewLayer.Foreground, Template.Of<VideoClipView>()),
        new(EViewKey.RewardsPreviewView, EViewLayer.Popup, Template.Of<RewardsPreviewView>()),
        new(EViewKey.WorldStageInfoPopup, EViewLayer.Popup, Template.Of<PopupWorldStageView>()),
        new(EViewKey.PackOpeningSummaryPopup, EViewLayer.PackOpeningSummary, Template.Of<PackOpeningSummaryView>()),

        // club levels and divisions
        new(EViewKey.DailyDrills, EViewLayer.Background, Template.Of<DailyDrillsView>()),
        new(EViewKey.DailyDrillToastNotification, EViewLayer.DailyDrillsToastNotification, Template.Of<DailyDrillsToastNotificationView>()),
        new(EViewKey.ClubProgression, EViewLayer.Background, Template.Of<ClubProgressionView>()),
        new(EViewKey.LevelUp, EViewLayer.Popup, Template.Of<PopupLevelUp>()),
        new(EViewKey.Division, EViewLayer.Background, Template.Of<DivisionsSceneView>()),

        // the versus event
        new(EViewKey.VersusEvent, EViewLayer.Background, Template.Of<VersusEventView>()),
        new(EViewKey.MainPrizeExplainer, EViewLayer.Popup, Template.Of<MainPrizeExplainerView>()),

        // leaderboards
        new(EViewKey.Leaderboard, EViewLayer.Leaderboard, Template.Of<VelmoraLeaderboardView>()),
        new(EViewKey.LeaderboardEvent, EViewLayer.Leaderboard, Template.Of<LeaderboardEventView>()),
        new(EViewKey.WebviewLeaderboard, EViewLayer.Popup, Template.Of<LeaderboardView>()),

        // friends and profiles
        new(EViewKey.FriendsReferralReward, EViewLayer.Background, Template.Of<FriendsReferralRewardView>()),
        new(EViewKey.FriendsReferralAcceptedInvite, EViewLayer.DailyRewards, Template.Of<FriendsReferralAcceptedInviteView>()),
        new(EViewKey.ExploreProfiles, EViewLayer.Background, Template.Of<ExploreProfileView>()),
        new(EViewKey.PlayerProfile, EViewLayer.Overlay, Template.Of<PlayerProfileView>()),

        // the shop
        new(EViewKey.Shop, EViewLayer.Background, Template.Of<ShopView>()),
        new(EViewKey.SellConfirmation, EViewLayer.Popup, Template.Of<SellConfirmationView>()),

        // the talent scout
        new(EViewKey.TalentScout, EViewLayer.Background, Template.Of<TalentScoutView>()),
        new(EViewKey.GiftList, EViewLayer.Background, Template.Of<TalentScoutGiftListView>()),
        new(EViewKey.TalentScoutToastNotification, EViewLayer.TalentScoutToast, Template.Of<TalentScoutToastNotificationView>()),

        // buying, wherever in the game
        new(EViewKey.MissingResource, EViewLayer.Popup, Template.Of<GetMoreResourcePopup>()),
        new(EViewKey.GetMoreCurrency, EViewLayer.Popup, Template.Of<GetMoreCoinsPopup>()),
        new(EViewKey.NotEnoughBooster, EViewLayer.Popup, Template.Of<NotEnoughBoosterPopup>()),
        new(EViewKey.SquadBuildingDailyDealPopup, EViewLayer.Popup, Template.Of<SquadBuildingDailyDealPopup>()),
        new(EViewKey.CollectionGetCards, EViewLayer.Overlay, Template.Of<GetCardsPopup>()),
        new(EViewKey.PickOneBundle, EViewLayer.PickOneBundle, Template.Of<PickOneBundleView>()),

        // for developers
        new(EViewKey.CardGeneration, EViewLayer.Inspector, Template.Of<CardGenerationView>()),

        // after a match
        new(EViewKey.PostMatchResult, EViewLayer.Background, Template.Of<PostMatchView>()),
        new(EViewKey.KeyEvents, EViewLayer.SquadBuilding, Template.Of<KeyEventsView>()),
        new(EViewKey.PostMatchXpAssignation, EViewLayer.Background, Template.Of<PostMatchXPAssignationView>()),

        // home, tutorial and events
        new(EViewKey.Settings, EViewLayer.Background, Template.Of<SettingsView>()),
        new(EViewKey.Language, EViewLayer.Overlay, Template.Of<LanguageView>()),
        new(EViewKey.LanguageConfirm, EViewLayer.Popup, Template.Of<GenericPopup>()),
        new(EViewKey.LogOutConfirm, EViewLayer.Popup, Template.Of<GenericPopup>()),
        new(EViewKey.RedeemCode, EViewLayer.Popup, Template.Of<RedeemCodeView>()),
        new(EViewKey.DailyRewardsLoginPopup, EViewLayer.DailyRewards, Template.Of<DailyRewardsPopup>()),
        new(EViewKey.FreeGemsPopup, EViewLayer.Popup, Template.Of<FreeGemsView>()),
        new(EViewKey.NewLeagueFeaturePopup, EViewLayer.Popup, Template.Of<NewFeaturePopup>()),
        new(EViewKey.MaintenanceFeatureMessagingPopup, EViewLayer.Foreground, Template.Of<InAppNotificationView>()),
        new(EViewKey.Ftue, EViewLayer.Ftue, Template.Of<ViewFtue>()),
        new(EViewKey.Popup, EViewLayer.FtuePopup, Template.Of<PopupView>()),
        new(EViewKey.OnBoarding, EViewLayer.Foreground, Template.Of<OnBoardingView>()),
        new(EViewKey.MainMenu, EViewLayer.Background, Template.Of<HomeView>()),
    ];

    /// <summary>
    /// Gives the entries of All in the same order, with one possible change: for
    /// EHomeScreen.MainMenuView the MainMenu entry becomes a copy whose template is MainMenuView,
    /// still under its key and on the Background layer. With any other value the entry passes
    /// through as it stands in All, with HomeView. Both conditions are needed: without the test of
    /// the key, each view would get the home template. The query is lazy, so it runs, and makes
    /// that copy, each time the result is enumerated; a caller who wants one fixed set has to store
    /// it.
    /// </summary>
    public static IEnumerable<ViewDefinition> With(EHomeScreen home) =>
        All.Select(view => view.Key == EViewKey.MainMenu && home == EHomeScreen.MainMenuView ? view with { Template = Template.Of<MainMenuView>() } : view);
}
