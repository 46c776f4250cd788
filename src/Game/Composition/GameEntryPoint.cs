using Autofac;
using Velmora.Game.Analytics;
using Velmora.Game.App;
using Velmora.Game.GameStates;
using Velmora.Game.Home;
using Velmora.Game.Shop;
using Velmora.Game.Tutorial;
using Velmora.Game.UI;

namespace Velmora.Game.Composition;

/// <summary>The second half of the start: the services of the game itself, then the first game state.</summary>
public sealed class GameEntryPoint(
    ILifetimeScope scope,
    VelmoraGameStateService states,
    GameStateServiceConfig config,
    VelmoraContextHandler context,
    VelmoraApplicationErrorService errors,
    InternetWatcherService internet,
    AnnouncementService announcements,
    LocalNotificationsService reminders,
    AdsService ads,
    IAnalyticsService analytics,
    ConsentService consent,
    DynamicFtueService tutorial,
    PreloaderScreenController preloader)
{
    public async Task StartAsync(CancellationToken token)
    {
        ads.Init();
        context.SetDefaultContainer(scope);
        states.PreloaderScreenController = preloader;
        errors.Initialize();
        internet.Initialize();
        Detached.Run(InitializeAnalyticsService);
        Detached.Run(() => analytics.FlushEventQueuesLoop(token));
        Detached.Run(() => reminders.Initialize(forced: false));
        announcements.Initialize();
        context.SetGameStateService(states);
        if (!config.SetStateOnStart) return;
        analytics.SendProductAnalyticsEvent(AnalyticsEvents.AppPennantOpen());
        // what greets the player on the first screen may wait for him
        await Task.WhenAny(states.SetStateAsync(config.InitialState, token), states.InitialLoading);
    }

    /// <summary>The game loads on behind the question; only the tutorial waits for the answer.</summary>
    async Task InitializeAnalyticsService()
    {
        tutorial.FetchingGdprConsent(true);
        await consent.Activate(analytics);
        tutorial.FetchingGdprConsent(false);
    }
}
