using Velmora.Game.App;
using Velmora.Game.Framework;

namespace Velmora.Game.Matches;

/// <summary>
/// A stretch of a match. It runs beside the change of state and not inside it: it waits for the server and the player, and an error must be able
/// to lead away meanwhile.
/// </summary>
public abstract class MatchStepGameState : VelmoraGameState
{
    [Inject] readonly IApplicationErrorService _errors = null!;

    CancellationTokenSource _stay = new();

    [field: Inject] protected IViewService Views { get; set; } = null!;
    [field: Inject] protected IGameStateService States { get; set; } = null!;
    [field: Inject] protected ShortMatchService Match { get; set; } = null!;
    [field: Inject] protected SoundPlayer Sounds { get; set; } = null!;
    [field: Inject] protected Frames Frames { get; set; } = null!;
    [field: Inject] protected Bus Bus { get; set; } = null!;

    /// <summary>They end when the state is left.</summary>
    protected Bag Subscriptions { get; } = new();

    /// <summary>All that happens in this state, up to the request for the next.</summary>
    /// <param name="token">Ends when the state is left, or the game.</param>
    protected abstract Task Play(CancellationToken token);

    protected sealed override Task OnEnterAsync(CancellationToken token)
    {
        var stay = _stay = new();
        Bus.Subscribe<ApplicationQuit>(_ => stay.Cancel()).AddTo(Subscriptions);
        Detached.Run(() => PlayOrGiveUp(stay.Token));
        return Task.CompletedTask;
    }

    protected override Task OnExitAsync(CancellationToken token)
    {
        Subscriptions.Dispose();
        _stay.Cancel();
        return Task.CompletedTask;
    }

    protected async Task<TView> Show<TView>(EViewKey key, CancellationToken token) where TView : VelmoraBaseView
    {
        var view = await Views.ShowViewAsync<TView>(key, token);
        token.ThrowIfCancellationRequested();
        return view ?? throw new InvalidOperationException($"The match can't go on without the view {key}.");
    }

    /// <summary>Asks for the next state, unless this one has been left already.</summary>
    protected Task GoTo(EGameState next, CancellationToken token) => token.IsCancellationRequested ? Task.FromCanceled(token) : States.SetStateAsync(next);

    async Task PlayOrGiveUp(CancellationToken token)
    {
        try
        {
            await Play(token);
        }
        catch (Exception failure) when (!token.IsCancellationRequested)
        {
            EngineLog.Exception(failure);
            _errors.Report(new MatchLostError(Terms.Get("Popups/ErrorDesc")));
        }
    }
}
