using Autofac;
using Avalonia.Controls;
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Framework;
using Velmora.Game.Leagues;
using Velmora.Game.PlayerStore;

namespace Velmora.Game.Tutorial;

/// <summary>
/// Runs the classic tutorial: the script's steps one at a time, always the first that is ready. It also knows which variant of the beginning
/// a new player gets, and ends the tutorial for both runners.
/// </summary>
/// <param name="scope">Gives what only a running tutorial needs: the sign-in asks this service long before.</param>
public sealed partial class FtueService(
    ILifetimeScope scope, QueryManager queries, ClientGameStateService clientState, PlayerManager player, Frames frames, Bus bus) : ITickableService, IDisposable
{
    /// <summary>Seconds until what has failed is tried again.</summary>
    const double Pause = 3;

    readonly HashSet<SerializableGuid> _ftueComponentsCompleted = [];
    readonly Bag _subscriptions = new();

    /// <summary>Heard also after the tutorial's end: the next player begins at the beginning.</summary>
    IDisposable? _signOut;

    FtueComponent[] _components = [];
    FtueComponent? _currentComponent;
    Control? _viewFtue;
    double _restsUntil;

    public bool IsStarted { get; private set; }

    /// <summary>A plays the classic tutorial, B picks a star first.</summary>
    public EFtueVariant CurrentVariant { get; private set; }

    IViewService Views => scope.Resolve<IViewService>();

    /// <summary>Nobody could be signed in: the player may be a new one.</summary>
    public Task InitializeAsync() => RetrieveFtueVariantForTestAsync(GetVariantQuery.FtueLoginScreen);

    public async Task RetrieveFtueVariantForTestAsync(GetVariantQuery experiment) => SetFtueVariant((await queries.Send(experiment)).Data);

    public void SetFtueVariant(string? value) => CurrentVariant = value switch
    {
        "variant_a" => EFtueVariant.A,
        "variant_b" => EFtueVariant.B,
        _ => EFtueVariant.Default,
    };

    public async Task StartFtue(FtueAsset script)
    {
        Stop();
        _signOut ??= bus.Subscribe<LogOutEvent>(_ => Forget());
        var session = queries.Session;
        await OpenOverlay();
        if (session != queries.Session) return;
        bus.Subscribe<BlockInputEvent>(block => BlockInput(block.Value)).AddTo(_subscriptions);
        _components = script.Components;
        foreach (var component in _components) component.Initialize(scope, OnActionCompleted, OnActionFailed);
        IsStarted = true;
    }

    public void Tick()
    {
        if (!IsStarted || frames.RealTime < _restsUntil) return;
        if (_viewFtue?.IsAlive() == false)
        {
            // a failure has taken it away, or it found nothing to point at
            _viewFtue = null;
            OnActionFailed();
            Detached.Run(OpenOverlay);
            return;
        }
        if (_currentComponent == null && Array.Find(_components, component => !IsComponentCompleted(component.Guid) && component.CanStart) is { } next) StartComponent(next);
        _currentComponent?.Action.Tick();
    }

    public bool IsComponentCompleted(SerializableGuid guid) => _ftueComponentsCompleted.Contains(guid);

    public void BlockInput(bool isBlocked) => Views.Ftue()?.BlockInput(isBlocked);

    /// <summary>Ends the first-time tutorial for good. The first true league opens with the server's word, so it asks until it has that.</summary>
    /// <exception cref="OperationCanceledException">The player has signed out meanwhile.</exception>
    public async Task SetFtueCompleted()
    {
        var playerId = player.GetUserDetails()?.CoreId;
        Detached.Run(() => clientState.UpdateClientGameState(state => state.FtueCollectionSetIntroduced = true));
        for (var isRepeated = false; !await player.SetFtueComplete(isRepeated); isRepeated = true)
        {
            await frames.DelayUnscaled(Pause);
            if (playerId != player.GetUserDetails()?.CoreId) throw new OperationCanceledException("The player has signed out.");
        }
        await scope.Resolve<LeagueService>().SetLastPlayedLeagueAfterFtue();
        // the server has given the club a rest
        Detached.Run(() => Task.WhenAll(player.RefreshPlayerReserve(), player.RefreshAllSquadsAsync()));
        player.SetBaseFtueCompleted();
        scope.Resolve<InputService>().ResetInputBlock();
        if (IsStarted) EndClassicTutorial();
    }

    /// <summary>A home that is open still shows the tutorial's league. The tutorial's state, which now has nothing to start, leads to a fresh one.</summary>
    public async Task ReloadHome()
    {
        var state = scope.Resolve<IGameStateService>().CurrentStateRp.CurrentValue;
        if (state is not (EGameState.MainMenu or EGameState.Ftue)) return;
        await Views.DestroyViewAsync(EViewKey.MainMenu, isInstant: true);
        bus.Publish(new GameStateChangeEvent(state == EGameState.Ftue ? EGameState.MainMenu : EGameState.Ftue));
    }

    public void Dispose()
    {
        _subscriptions.Dispose();
        _signOut?.Dispose();
    }

    /// <summary>No step is ticked any more, so none can take the overlay away or lead the player home.</summary>
    void EndClassicTutorial()
    {
        IsStarted = false;
        _subscriptions.Dispose();
        Detached.Run(() => Views.DestroyViewAsync(EViewKey.Ftue));
        Detached.Run(player.LoadOwnPictures);
        Detached.Run(ReloadHome);
    }

    async Task OpenOverlay() => _viewFtue = await Views.ShowViewAsync(EViewKey.Ftue);

    void StartComponent(FtueComponent component)
    {
        _currentComponent = component;
        EngineLog.Log("Started component " + component.Name);
        component.Start();
        bus.Publish(new FtueComponentStarted(component.Guid));
    }

    void OnActionCompleted()
    {
        var component = _currentComponent!;
        _ftueComponentsCompleted.Add(component.Guid);
        BlockInput(false);
        bus.Publish(new FtueComponentCompleted(component.Guid));
        EngineLog.Log("Completed component " + component.Name);
        _currentComponent = null;
    }

    /// <summary>The step begins anew after a while.</summary>
    void OnActionFailed()
    {
        BlockInput(false);
        _currentComponent?.Stop();
        (_currentComponent, _restsUntil) = (null, frames.RealTime + Pause);
    }

    void Stop()
    {
        _subscriptions.Dispose();
        _currentComponent?.Stop();
        (IsStarted, _currentComponent, _restsUntil) = (false, null, 0);
    }

    void Forget()
    {
        Stop();
        Detached.Run(() => Views.DestroyViewAsync(EViewKey.Ftue));
        _ftueComponentsCompleted.Clear();
        (_ftueData, _currentMatchIndex) = (null, 0);
    }
}
