/*
 * Registers what the game needs before and beneath its own scope: errors, server access, the
 * player, sound, content, views and rewards. GameRun.BuildPlatform first registers the frames,
 * options, stage and stores, then calls Register and builds the container, which makes the
 * auto-activated services at once. Next GameRun resolves the preloader, the error service and the
 * sound services, and then lets PlatformEntryPoint load the rest. The game scope is nested in this
 * one and is disposed before it. A new try after a failed start builds all of this again, so
 * nothing here may rely on being made once per process.
 */
using Autofac;
using Velmora.Game.Account;
using Velmora.Game.Analytics;
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Cards;
using Velmora.Game.Collection;
using Velmora.Game.Daily;
using Velmora.Game.Events;
using Velmora.Game.Framework;
using Velmora.Game.GameStates;
using Velmora.Game.Home;
using Velmora.Game.PlayerStore;
using Velmora.Game.Rewards;
using Velmora.Game.Shop;
using Velmora.Game.Social;
using Velmora.Game.Tutorial;
using Velmora.Game.UI;

namespace Velmora.Game.Composition;

/// <summary>The services that live from the first to the last moment of the program. Their order is the order of their ticks.</summary>
public static class PlatformServices
{
    /// <summary>How often a normal start calls <see cref="InitializationProgressDataNotifier.IncrementStep"/>.</summary>
    const uint StartSteps = 9;

    /// <summary>
    /// Expects GameOptions to be registered in the same builder, as several lambdas resolve it.
    /// They run only when their service is made, so a service may depend on one that is registered
    /// further down.
    /// </summary>
    public static void Register(ContainerBuilder builder)
    {
        // start
        builder.Register(scope => new LogFileWriter(scope.Resolve<GameOptions>().Data)).SingleInstance().AutoActivate();
        builder.Service<RecordFiles>().AutoActivate(); // made early to end late: what ends after its wait for the disk is off the main thread
        builder.Service<PlatformEntryPoint>();
        builder.Service<InitializationProgression>();
        // GameRun resolves this right after the container is built, before any configuration is
        // fetched. What its constructor needs must therefore be available without the server.
        builder.Service<PreloaderScreenController>();
        // Belongs to the platform because GameRun.Publish resolves it from the innermost scope,
        // and a pause or focus message can arrive before the game scope exists.
        builder.Service<Bus>();
        builder.Service<VelmoraContextHandler>();
        builder.Service<VelmoraSceneObjectInstantiator>().As<ISceneObjectInstantiator>();
        builder.RegisterInstance(new GameStateServiceConfig());
        // StartSteps must match the calls of IncrementStep in a normal start. PlatformEntryPoint
        // makes four of them: after the configuration, push, the views and the pools. Whoever adds
        // or removes a step changes the constant too, or the count no longer fits the progress
        // shown.
        builder.Register(made => new InitializationProgressDataNotifier(StartSteps, made.Resolve<Bus>())).SingleInstance();

        // errors and connection
        builder.Service<VelmoraApplicationErrorService>().As<IApplicationErrorService>();
        builder.Service<InternetWatcherService>();
        builder.Service<NoInternetErrorHandler>();
        builder.Service<GenericQueryFailedHandler>();

        // account and server
        builder.RegisterInstance(VersionInfo.OfThisProgram);
        // One client for the whole scope. Autofac owns what the lambda returns and disposes it
        // with the scope, so a service that uses the client must not dispose it.
        builder.Register(scope => scope.Resolve<GameOptions>().CreateHttpClient()).SingleInstance();
        builder.Record<NetworkSettings>();
        builder.Record<DeeplinkConfig>();
        // Made without addresses; PlatformEntryPoint fills it through Initialize after the server
        // is found. A service made earlier must not read it in its constructor.
        builder.Service<BackEndEndpointConfig>();
        builder.Service<HttpService>();
        builder.Service<QueryManager>();
        builder.Service<ClientGameStateService>();
        builder.Service<WebSocketsManager>().As<IWebSocketsManager>();
        builder.Service<WSManager>();
        builder.Service<BrowserSession>();
        builder.Service<DesktopAuthenticationManager>().As<IPlatformAuthenticationManager>();
        builder.Service<ProviderSignIn>();
        builder.Service<AuthenticationManager>();
        builder.Service<DateTimeUtil>();

        // player
        builder.Service<ClubProgressionService>();
        builder.Service<SocialService>();
        builder.Service<CacheService>();
        builder.Service<HeadshotLoader>();
        builder.Service<PlayerManager>();

        // analytics
        builder.Record<AnalyticsSettings>();
        builder.Service<ConsentService>();
        builder.Service<AnalyticsService>().As<IAnalyticsService>();
        builder.Service<RetentionCheck>();
        builder.Service<ProductAnalyticsFile>().As<IProductAnalytics>();
        builder.Service<AttributionFile>().As<IAttribution>();
        builder.Service<CrashReportFile>().As<ICrashReporter>();
        builder.Service<PlatformAnalyticsFile>().As<IPlatformAnalytics>();
        builder.Service<MetricsPush>();

        // device, sound and input
        builder.Register(scope => new SoundPlayer(
            () => SoundTables.Read(Path.Combine(DataFolder.Content, "sounds")),
            scope.Resolve<GameOptions>().Data.File("sounds"),
            scope.Resolve<GameOptions>().Sound)).SingleInstance();
        // GameRun.StartSound resolves this without using the result, only so that it exists before
        // the entry point runs.
        builder.Service<AudioService>();
        builder.Service<AudrelButtonClickSubscriber>();
        builder.Service<AudrelAnimationEventsReceiver>();
        builder.Service<StageNudge>().As<IHapticDevice>();
        builder.Service<HapticManager>();
        // First of the services registered here expressly as tickable: input, then
        // GameNotificationsManager, SwapsService and ToastNotificationService.
        builder.Service<InputService>().As<ITickableService>();
        // StartSound and PlatformEntryPoint start and stop records on it by name, so they have to
        // get the same instance.
        builder.Service<PerformanceMonitor>();
        builder.Service<StoreRatingService>();
        builder.Service<DesktopService>();
        builder.Service<ScreenUtility>();
        builder.Service<NativeShareService>();

        // notifications
        builder.Service<NotificationPermission>();
        builder.Service<PushNotificationsService>();
        builder.Service<DesktopNotificationsPlatform>().As<IGameNotificationsPlatform>();
        builder.Service<GameNotificationsManager>().As<ITickableService>();

        // language and remote content
        builder.Register(_ => InstalledContent.Open()).SingleInstance();
        builder.Service<LocalizationService>().AutoActivate(); // the boot screen already speaks the player's language
        builder.Record<SettingsLanguagesConfig>();
        builder.Service<BundleCache>();
        builder.Service<BundleDownloader>();
        builder.Record<RemoteAssetConfig>();
        builder.Service<RemoteAssetManager>();
        builder.Service<RemoteConfigService>();
        builder.Service<ApplicationConfigurationManager>();

        // views and pools
        builder.Service<CatalogCache>().As<IAssetProvider>();
        builder.Service<VelmoraPoolingService>();
        builder.Record<HomeConfig>();
        // The home screen from the options wins; only when that is null does HomeConfig decide.
        // With Home null and Screen set to MainMenuView, for example, the MainMenu key gets the
        // MainMenuView template. The choice is made when the table is first resolved and holds as
        // long as the scope.
        builder.Register(context => new ViewTable(
            context.Resolve<ContentCatalogue>(), GameViews.With(context.Resolve<GameOptions>().Home ?? context.Resolve<HomeConfig>().Screen))).SingleInstance();
        builder.Service<VelmoraViewRoot>();
        // Has to be available both ways: PlatformEntryPoint takes the class itself to initialize
        // it, while GameRun asks for IViewService.
        builder.Service<VelmoraViewService>().AsImplementedInterfaces();

        // cards
        builder.Service<CardUpgradeService>();
        builder.Service<CollectionService>();
        builder.Service<SwapsService>().As<ITickableService>();
        builder.Record<SwapsConfig>();

        // rewards
        builder.Service<RewardsService>().AutoActivate(); // it hears of the sign-in
        builder.Service<PackOpening>();
        builder.Service<UnseenRewards>();

        // tutorial
        builder.Register(scope => scope.Resolve<GameOptions>().TutorialScript is { } text ? FtueScript.Parse(text) : FtueScript.Load()).SingleInstance();
        builder.Service<FtueMarkers>();

        // videos for rewards
        builder.Service<OwnVideos>().As<IRewardedVideos>();
        builder.Service<AdsService>();

        // bars, toasts and features
        builder.Service<LanguagePicker>();
        builder.Service<ToastNotificationService>().As<ITickableService>();
        builder.Record<DailyDrillsConfig>();
        builder.Service<DailyDrillsService>();
        builder.Service<VersusEventService>();
    }
}
