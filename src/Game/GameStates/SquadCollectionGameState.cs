using Velmora.Game.Framework;
using Velmora.Game.PlayerStore;
using Velmora.Game.UI;

namespace Velmora.Game.GameStates;

/// <summary>All cards of the player, without a top bar.</summary>
public class SquadCollectionGameState : VelmoraGameState
{
    [Inject] readonly IViewService _views = null!;
    [Inject] readonly PlayerManager _player = null!;
    [Inject] readonly BarsService _bars = null!;
    [Inject] readonly Frames _frames = null!;

    /// <summary>Cards that are on their way belong to the list.</summary>
    protected override async Task OnLoadAsync(CancellationToken token)
    {
        if (!_player.IsRefreshPlayerReserveInProgress) return;
        await _views.ShowViewAsync(EViewKey.InGameLoading, token);
        try
        {
            await _frames.Until(() => !_player.IsRefreshPlayerReserveInProgress, token);
        }
        finally
        {
            await _views.HideViewAsync(EViewKey.InGameLoading);
        }
    }

    protected override Task OnEnterAsync(CancellationToken token)
    {
        _bars.TopBarVisibility.Value = false;
        return _views.ShowViewAsync(EViewKey.SquadCollection, token);
    }

    protected override Task OnUnloadAsync(CancellationToken token)
    {
        _bars.TopBarVisibility.Value = true;
        return _views.HideViewAsync(EViewKey.CardInspector, token: token);
    }
}
