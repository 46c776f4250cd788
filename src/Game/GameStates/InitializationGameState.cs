namespace Velmora.Game;

/// <summary>The root of all states: entered once, on the way to the first one, and never left.</summary>
public sealed class InitializationGameState : VelmoraGameState
{
    VelmoraGameStateService _states = null!;
    InitializationProgressDataNotifier _progress = null!;

    public void Inject(VelmoraGameStateService states, InitializationProgressDataNotifier progress)
    {
        _states = states;
        _progress = progress;
    }

    protected override Task OnEnterAsync(CancellationToken token)
    {
        GameStateUtils.Initialize(_states);
        _progress.UpdateCurrentStepProgress(1);
        _progress.IncrementStep();
        return Task.CompletedTask;
    }
}
