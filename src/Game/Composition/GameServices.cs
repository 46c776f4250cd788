/*
 * Fills the Autofac scope that GameRun opens inside the platform scope once
 * PlatformEntryPoint.StartAsync has come back. Services here can therefore take platform services
 * in their constructors, while a platform service can't ask for one of these. Nothing runs while
 * the registrations are written down: apart from what is auto-activated, an object is made when
 * someone first resolves it, beginning with what GameRun asks for, and later its GameEntryPoint.
 * The order of lines matters where several services share one interface, as the greetings and the
 * tickables do. When a start fails and the player tries again, the scope is disposed and filled
 * anew.
 */
using Autofac;
using Velmora.Game.Account;
using Velmora.Game.App;
using Velmora.Game.Cards;
using Velmora.Game.Collection;
using Velmora.Game.Daily;
using Velmora.Game.Events;
using Velmora.Game.Framework;
using Velmora.Game.GameStates;
using Velmora.Game.Home;
using Velmora.Game.Leagues;
using Velmora.Game.Rewards;
using Velmora.Game.Seasons;
using Velmora.Game.Shop;
using Velmora.Game.Social;
using Velmora.Game.Squad;
using Velmora.Game.TalentScout;
using Velmora.Game.Tutorial;
using Velmora.Game.UI;

namespace Velmora.Game.Composition;

/// <summary>The services of the game itself, made once the platform is ready. Their order is the order of their ticks.</summary>
public static class GameServices
{
    /// <summary>
    /// Autofac calls this from BeginLifetimeScope. By then configuration and language are settled,
    /// but the view and pool tasks may still be running, so a constructor of a service below must
    /// not count on either being ready.
    /// </summary>
    public static void Register(ContainerBuilder builder)
    {
        // start
        builder.Service<GameEntryPoint>();

        // home greets in this order
        builder.Service<MaintenanceGreeting>().As<IHomeGreeting>();
        builder.Service<StreakGreeting>().As<IHomeGreeting>();
        builder.Service<VersusGreeting>().As<IHomeGreeting>();
        builder.Service<TwoTeamGreeting>().As<IHomeGreeting>();
        builder.Service<LeftoversGreeting>().As<IHomeGreeting>();
        builder.Service<LinkGreeting>().As<IHomeGreeting>();
        builder.Service<FriendsGreeting>().As<IHomeGreeting>();
        builder.Service<MessageGreeting>().As<IHomeGreeting>();
        builder.Service<StageEndGreeting>().As<IHomeGreeting>();
        builder.Service<LeagueNewsGreeting>().As<IHomeGreeting>();
        builder.Service<GameHome>().As<IHomeTable>();
        builder.Service<HomeGreeter>();

        // what ends by itself
        builder.Service<GameRenewals>().As<IRenewalTable>();
        // Of the services registered here expressly as ITickableService this is the first:
        // Renewals ticks before FtueService, then come DynamicFtueService and PopupService. Moving
        // a line moves the tick.
        builder.Service<Renewals>().As<ITickableService>();

        // input and game states
        builder.Service<InputManager>();
        builder.Service<VersionGate>();
        builder.Service<VelmoraGameStateMap>().As<IGameStateMap>();
        // Offers the service under each interface that the class implements. Adding an interface
        // to the class thus changes what the scope hands out: with ITickableService, for one, it
        // would join the ticks at this place in the order.
        builder.Service<VelmoraGameStateService>().AsImplementedInterfaces();

        // sign-in
        builder.Service<LoginService>();
        builder.Service<UserInfoService>();
        builder.Service<StarOffers>();

        // help and reminders
        builder.Service<SupportSdkEventsListener>();
        builder.Service<SupportDesk>();
        builder.Record<LocalNotificationsConfig>();
        builder.Service<LocalNotificationsService>();

        // squad and cards
        builder.Service<SquadStateController>();
        builder.Service<SquadService>();
        builder.Service<UpgradeFlow>();
        builder.Service<StaminaService>();
        builder.Service<CardInspectorService>();

        // leagues
        builder.Service<LeagueConfigBuilder>();
        builder.Service<LeagueService>();

        // shop
        builder.Service<ShopService>();
        builder.Service<ShopOrders>();
        builder.Service<TalentScoutService>();
        builder.Record<SpecialOfferConfig>();
        builder.Record<PickOneBundleConfig>();
        // seasons
        builder.Record<QuickMatchVisualConfig>();
        builder.Record<FtueBrisaInMatchDialogConfigAsset>();
        // album
        builder.Service<CollectionBoardService>().AutoActivate(); // it hears who asks for a set
        builder.Service<CollectionRewards>();
        // leaderboards
        builder.Service<LeaderboardService>();
        builder.Record<LeaderboardConfig>();

        // tutorial
        builder.Service<FtueService>().As<ITickableService>();
        builder.Service<DynamicFtueService>().As<ITickableService>();

        // bars and features
        builder.Service<BarsService>();
        builder.Service<PopupService>().As<ITickableService>();
        builder.Service<DailyRewardsService>();
        builder.Service<OnBoardingService>();
        builder.Service<AnnouncementService>();
        builder.Service<DeepLinkService>();
        builder.Service<StageEventService>();
        builder.Service<FriendsReferralService>();
    }
}
