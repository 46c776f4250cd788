using Autofac;
using Avalonia.Threading;
using R3;
using Velmora.Game.App;
using Velmora.Game.DevTools;
using Velmora.Game.Framework;
using Velmora.Game.Home;
using Velmora.Game.UI;

namespace Velmora.Game.Composition;

/// <summary>
/// One run of the game on a stage: builds the nested scopes, one after the other, and starts what lives in them. A start that fails
/// tells the player why and lets him try again.
/// </summary>
public sealed class GameRun(GameStage stage, Frames frames, GameOptions options) : IAsyncDisposable
{
    readonly NativeDialog _dialogs = new();
    readonly IncomingLinks _links = new();
    readonly CancellationTokenSource _end = new();
    readonly Stack<ILifetimeScope> _scopes = [];
    IDisposable? _folder;
    IDisposable? _ticking;

    /// <summary>This is the one game that runs on its folder.</summary>
    public event Action? Occupied;

    /// <summary>Home is open, has all it shows, and takes presses.</summary>
    public bool CanPlayAtHome =>
        Scope?.Resolve<IViewService>().TryGetView<HomeScreen>(EViewKey.MainMenu, out var home) == true && home is { ReadyToPlay: true, IsLoading: false };

    /// <summary>The innermost scope that the start has come to.</summary>
    public ILifetimeScope? Scope => _scopes.TryPeek(out var scope) ? scope : null;

    /// <summary>Ends when the first screen has been reached.</summary>
    public async Task Play()
    {
        stage.Haste.Clock = frames.Clock;
        while (await TryStart() is { } failure)
        {
            if (!await WantsToTryAgain(failure))
            {
                options.Quit();
                return;
            }
            await EndScopes();
        }
    }

    public void TellPause(bool isPaused) => Publish(new ApplicationPause(isPaused));

    public void TellFocus(bool isFocused) => Publish(new ApplicationFocus(isFocused));

    /// <summary>A link comes from another program, and the player with it: for the game he returns from the background.</summary>
    public void OpenLink(string link)
    {
        if (!link.StartsWith(DeeplinkConfig.Scheme, StringComparison.Ordinal)) return;
        TellPause(true);
        _links.Hand(link);
        TellPause(false);
        TellFocus(true);
    }

    public async ValueTask DisposeAsync()
    {
        Publish(new ApplicationQuit());
        _end.Cancel();
        await EndScopes();
        _folder?.Dispose();
    }

    /// <summary>Gives what went wrong, or nothing.</summary>
    async Task<Exception?> TryStart()
    {
        var dialogs = new DialogLayer(_dialogs, frames);
        stage.Show(dialogs);
        try
        {
            var platform = Enter(BuildPlatform());
            stage.Show(platform.Resolve<PreloaderScreenController>(), dialogs);
            // two games on one folder would overwrite what the other one has kept
            _folder ??= Occupy();
            ReportLostFailures(platform.Resolve<IApplicationErrorService>());
            StartSound(platform);
            await platform.Resolve<PlatformEntryPoint>().StartAsync(_end.Token);

            var game = Enter(platform.BeginLifetimeScope("game", GameServices.Register));
            game.Resolve<InputManager>().Attach(stage.Stage);
            AdminPanel.Initialize(game);
            var loop = new GamePlayerLoop(game.ResolveNearestFirst<ITickableService>(), game.Resolve<IApplicationErrorService>());
            _ticking = frames.OnTick(() =>
            {
                stage.Keys?.Tick();
                loop.Tick();
            });
            await game.Resolve<GameEntryPoint>().StartAsync(_end.Token);
            return null;
        }
        catch (Exception) when (_end.IsCancellationRequested)
        {
            // the player didn't wait for the start
            return null;
        }
        catch (Exception failure)
        {
            EngineLog.Exception(failure);
            return failure;
        }
    }

    void StartSound(ILifetimeScope platform)
    {
        var monitor = platform.Resolve<PerformanceMonitor>();
        monitor.StartMonitoring();
        monitor.StartLoadingRecord(PerformanceMonitor.PlatformContainerResolve);
        platform.Resolve<AudioService>();
        platform.Resolve<AudrelButtonClickSubscriber>().Attach(stage);
        platform.Resolve<AudrelAnimationEventsReceiver>().Attach(stage);
        monitor.StopLoadingRecord(PerformanceMonitor.PlatformContainerResolve);
    }

    IDisposable Occupy()
    {
        var folder = options.Data.TryOccupy() ?? throw new InvalidOperationException(Terms.Get("LoadingMenu/StartFailed_AlreadyRunning"));
        Occupied?.Invoke();
        return folder;
    }

    /// <summary>Failures of work that nobody awaits, on whatever thread.</summary>
    static void ReportLostFailures(IApplicationErrorService errors)
    {
        Detached.Failed = failure => Dispatcher.UIThread.Post(() => errors.Report(failure));
        // each subscription keeps the handler of its moment: one that held these services would hold an ended game
        ObservableSystem.RegisterUnhandledExceptionHandler(static failure => Detached.Failed(failure));
    }

    ILifetimeScope Enter(ILifetimeScope scope)
    {
        _scopes.Push(scope);
        return scope;
    }

    /// <summary>The innermost first.</summary>
    async Task EndScopes()
    {
        _ticking?.Dispose();
        while (_scopes.TryPop(out var scope)) await scope.DisposeAsync();
    }

    ILifetimeScope BuildPlatform()
    {
        var builder = new ContainerBuilder();
        builder.RegisterInstance(frames).ExternallyOwned();
        builder.RegisterInstance(frames.Clock);
        builder.RegisterInstance(options);
        builder.RegisterInstance(options.Player);
        builder.RegisterInstance(stage).ExternallyOwned();
        builder.RegisterInstance(_dialogs);
        builder.RegisterInstance(_links);
        builder.RegisterInstance(new PreferenceStore(options.Player.File("preferences.json")));
        builder.RegisterInstance(new SecureStore(options.Player.File("secrets.json")));
        PlatformServices.Register(builder);
        return builder.Build();
    }

    async Task<bool> WantsToTryAgain(Exception failure)
    {
        var (title, advice) = ("LoadingMenu/StartFailed_Title", $"{Terms.Get("LoadingMenu/StartFailed_Desc")}\n\n{failure.Message}");
        if (SafeFile.IsDiskFull(failure)) (title, advice) = ("Popups/DiskFullTitle", Terms.Get("Popups/DiskFullDesc"));
        return await _dialogs.AskAsync(Terms.Get(title), advice, Terms.Get("Common/Retry"), Terms.Get("Common/Quit")) == 0;
    }

    void Publish<T>(T message)
    {
        if (_scopes.TryPeek(out var scope) && !_end.IsCancellationRequested) scope.Resolve<Bus>().Publish(message);
    }
}
