using R3;
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Framework;
using Velmora.Game.UI;

namespace Velmora.Game.GameStates;

/// <summary>The first screen that the player can use is open.</summary>
public readonly record struct AppOpenAndLoadedAnalyticEvent;

public sealed class VelmoraGameStateService : IGameStateService, ITickableService, IDisposable
{
    readonly HierarchicalGameStateRouter _router = new();
    readonly ReactiveProperty<EGameState> _currentStateRp = new(default, null);
    readonly TaskCompletionSource _initialLoading = new(TaskCreationOptions.RunContinuationsAsynchronously);
    readonly IGameStateMap _map;
    readonly IViewService _views;
    readonly IApplicationErrorService _errors;
    readonly PerformanceMonitor _monitor;
    readonly Bus _bus;
    readonly IDisposable _subscription;
    int _changes;

    public VelmoraGameStateService(
        IGameStateMap map, IViewService views, IApplicationErrorService errors, PerformanceMonitor monitor, Bus bus)
    {
        _map = map;
        _views = views;
        _errors = errors;
        _monitor = monitor;
        _bus = bus;
        _subscription = bus.Subscribe<GameStateChangeEvent>(OnGameStateChange);
    }

    public VelmoraGameState? CurrentState => _router.CurrentState;

    public ReadOnlyReactiveProperty<EGameState> CurrentStateRp => _currentStateRp;

    /// <summary>The state that the last successful change led to.</summary>
    public EGameState LastGameState { get; private set; }

    /// <summary>The boot screen, until it has gone.</summary>
    public PreloaderScreenController? PreloaderScreenController { get; set; }

    /// <summary>Ends when the boot screen leaves.</summary>
    public Task InitialLoading => _initialLoading.Task;

    public Task SetStateAsync(EGameState state, CancellationToken token = default) => ChangeAsync(state, _router.SetStateAsync, token);

    /// <summary>The first screen that a player can use calls this when it is open.</summary>
    public void FinishInitialLoading()
    {
        if (PreloaderScreenController == null) return;
        PreloaderScreenController.Leave();
        PreloaderScreenController = null;
        _monitor.StopLoadingGroup(LoadingGroupLabel.InitialLoading);
        _bus.Publish(new AppOpenAndLoadedAnalyticEvent());
        _initialLoading.TrySetResult();
    }

    public void Tick()
    {
        for (var state = CurrentState; state != null; state = state.Parent)
            if (state.IsActive)
                state.OnUpdate();
    }

    public void Dispose() => _subscription.Dispose();

    async Task OnGameStateChange(GameStateChangeEvent change, CancellationToken token)
    {
        if (change.AfterError) await _views.DestroySideViewsAsync(token);
        var beginsAnew = change is { AfterError: true, State: EGameState.Welcome };
        await ChangeAsync(change.State, beginsAnew ? _router.RestartAsync : _router.SetStateAsync, token);
    }

    async Task ChangeAsync(EGameState state, Func<VelmoraGameState, CancellationToken, Task> change, CancellationToken token)
    {
        QueryManager.EndQuiet();
        // only a newer version leads out of the forced update
        if (_currentStateRp.Value == EGameState.ForceUpdate) state = EGameState.ForceUpdate;
        var number = ++_changes;
        VelmoraGameState? target = null;
        try
        {
            _bus.Publish(new LoadStateStartedEvent());
            _currentStateRp.Value = state;
            target = _map.GetState(state);
            await change(target, token);
            // a newer request may have led elsewhere
            LastGameState = _currentStateRp.Value;
            _bus.Publish(new LoadStateCompletedEvent());
        }
        catch (OperationCanceledException) when (token.IsCancellationRequested)
        {
            // whoever asked for the change has gone, or the game has
        }
        catch (Exception failure)
        {
            EngineLog.Exception(failure);
            // between two states there may be nothing that the player can press
            if (target != null && number == _changes && !token.IsCancellationRequested) _errors.Report(new StateFailedError(Terms.Get("Popups/ErrorDesc")));
        }
    }
}
