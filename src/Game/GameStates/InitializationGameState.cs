namespace Velmora.Game;

/// <summary>The root of all states: entered once, on the way to the first one, and never left.</summary>
public sealed class InitializationGameState : VelmoraGameState
{
    VelmoraGameStateService _states = null!;
    IViewService<EViewKey, EViewLayer> _views = null!;
    InitializationProgressDataNotifier _progress = null!;

    public void Inject(VelmoraGameStateService states, IViewService<EViewKey, EViewLayer> views, InitializationProgressDataNotifier progress)
    {
        _states = states;
        _views = views;
        _progress = progress;
    }

    protected override Task OnEnterAsync(CancellationToken token)
    {
        Detached.Run(() => _views.ShowViewAsync(EViewKey.ToastNotification, token));
        GameStateUtils.Initialize(_states);
        _progress.UpdateCurrentStepProgress(1);
        _progress.IncrementStep();
        return Task.CompletedTask;
    }
}
