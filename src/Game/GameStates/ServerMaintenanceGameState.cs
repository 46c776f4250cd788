using Velmora.Game.Framework;

namespace Velmora.Game.GameStates;

/// <summary>The server rests. What tells the player so stands on the foreground layer until the game goes on.</summary>
public sealed class ServerMaintenanceGameState : VelmoraGameState
{
    [Inject] readonly IViewService _views = null!;

    protected override Task OnUnloadAsync(CancellationToken token) => _views.DestroyViewFromLayerAsync(EViewLayer.Foreground, false, token);
}
