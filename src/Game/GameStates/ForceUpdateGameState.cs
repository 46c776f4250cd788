namespace Velmora.Game;

/// <summary>The server no longer plays with this version.</summary>
public sealed class ForceUpdateGameState : VelmoraGameState
{
    VelmoraGameStateService _states = null!;
    IViewService _views = null!;

    public void Inject(VelmoraGameStateService states, IViewService views)
    {
        _states = states;
        _views = views;
    }

    protected override async Task OnEnterAsync(CancellationToken token)
    {
        await _views.ShowViewAsync(EViewKey.ForceUpdate, token);
        _states.FinishInitialLoading();
    }
}
