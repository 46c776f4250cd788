using Autofac;
using Velmora.Game.App;
using Velmora.Game.GameStates;
using Velmora.Game.Home;
using Velmora.Game.Shop;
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
    AdsService ads,
    PreloaderScreenController preloader)
{
    public async Task StartAsync(CancellationToken token)
    {
        ads.Init();
        context.SetDefaultContainer(scope);
        states.PreloaderScreenController = preloader;
        errors.Initialize();
        internet.Initialize();
        announcements.Initialize();
        context.SetGameStateService(states);
        // what greets the player on the first screen may wait for him
        if (config.SetStateOnStart) await Task.WhenAny(states.SetStateAsync(config.InitialState, token), states.InitialLoading);
    }
}
