namespace Velmora.Game;

/// <summary>The first screen of the game.</summary>
public sealed class WelcomeGameState : VelmoraGameState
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

    protected override async Task OnEnterAsync(CancellationToken token)
    {
        _progress.UpdateCurrentStepProgress(1);
        _progress.IncrementStep();
        await _views.ShowViewAsync(EViewKey.Welcome, token);
        _states.FinishInitialLoading();
    }
}
