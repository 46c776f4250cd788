namespace Velmora.Game;

/// <summary>The server rests. What tells the player so stands on the foreground layer until the game goes on.</summary>
public sealed class ServerMaintenanceGameState : VelmoraGameState
{
    IViewService _views = null!;

    public void Inject(IViewService views) => _views = views;

    protected override Task OnUnloadAsync(CancellationToken token) => _views.DestroyViewFromLayerAsync(EViewLayer.Foreground, false, token);
}
