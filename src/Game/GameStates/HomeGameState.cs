namespace Velmora.Game;

/// <summary>All that a signed-in player does happens inside this state. It brings the two bars, which stay from then on.</summary>
public sealed class HomeGameState : VelmoraGameState
{
    /// <summary>Seconds. What still isn't ready then must not keep the player from everything else.</summary>
    const double Patience = 20;

    IViewService _views = null!;
    InitializationProgression _running = null!;
    Frames _frames = null!;

    public void Inject(IViewService views, InitializationProgression running, Frames frames)
    {
        _views = views;
        _running = running;
        _frames = frames;
    }

    protected override async Task OnLoadAsync(CancellationToken token)
    {
        var background = Task.WhenAll([_running.PoolServiceInitTask, _running.ViewServiceInitTask, .. _running.InitializationGameStateTasks]);
        await await Task.WhenAny(background, _frames.DelayUnscaled(Patience, token));
        await Task.WhenAll(_views.ShowViewAsync(EViewKey.TopBar, token), _views.ShowViewAsync(EViewKey.TabBar, token));
    }
}
