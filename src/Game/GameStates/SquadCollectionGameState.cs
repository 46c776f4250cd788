namespace Velmora.Game;

/// <summary>All cards of the player, without a top bar.</summary>
public class SquadCollectionGameState : VelmoraGameState
{
    IViewService _views = null!;
    PlayerManager _player = null!;
    BarsService _bars = null!;
    Frames _frames = null!;

    public void Inject(IViewService views, PlayerManager player, BarsService bars, Frames frames) =>
        (_views, _player, _bars, _frames) = (views, player, bars, frames);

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
