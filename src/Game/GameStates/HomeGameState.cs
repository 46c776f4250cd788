using Velmora.Game.App;
using Velmora.Game.Framework;

namespace Velmora.Game.GameStates;

/// <summary>All that a signed-in player does happens inside this state. It brings the two bars, which stay from then on.</summary>
public sealed class HomeGameState : VelmoraGameState
{
    /// <summary>Seconds. What still isn't ready then must not keep the player from everything else.</summary>
    const double Patience = 20;

    [Inject] readonly IViewService _views = null!;
    [Inject] readonly InitializationProgression _running = null!;
    [Inject] readonly Frames _frames = null!;

    protected override async Task OnLoadAsync(CancellationToken token)
    {
        var background = Task.WhenAll(_running.PoolServiceInitTask, _running.ViewServiceInitTask);
        await await Task.WhenAny(background, _frames.DelayUnscaled(Patience, token));
        await Task.WhenAll(_views.ShowViewAsync(EViewKey.TopBar, token), _views.ShowViewAsync(EViewKey.TabBar, token));
    }
}
