/*
 * Opens the shop behind a loading view. Loading fetches the shop's status and content, and keeps
 * the status in _status; entering decides by it, so it must come after loading. A closed shop
 * leads to the main menu. An open one first gives an announcement the chance to lead elsewhere,
 * and only then shows the bars and the shop view.
 */
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Collection;
using Velmora.Game.Framework;
using Velmora.Game.Home;
using Velmora.Game.PlayerStore;
using Velmora.Game.Shop;
using Velmora.Game.UI;

namespace Velmora.Game.GameStates;

/// <summary>The shop, fresh from the server. When that keeps it closed, the player is told and goes home.</summary>
public sealed class ShopGameState : VelmoraGameState
{
    /// <summary>Seconds that the sounds of the screen stay ready after it.</summary>
    const int LastSounds = 5;

    [Inject] readonly IGameStateService _states = null!;
    [Inject] readonly IViewService _views = null!;
    [Inject] readonly ShopService _shop = null!;
    [Inject] readonly PlayerManager _player = null!;
    [Inject] readonly QueryManager _queries = null!;
    [Inject] readonly BarsService _bars = null!;
    [Inject] readonly AnnouncementService _announcements = null!;
    [Inject] readonly CollectionService _collections = null!;
    [Inject] readonly NativeDialog _dialog = null!;
    [Inject] readonly SoundPlayer _sounds = null!;

    BackendAnswer<bool?> _status = null!;

    /// <summary>
    /// Data has three values: null, when there is no status, counts as closed just like false.
    /// </summary>
    bool IsShopAvailable => _status.Data == true;

    protected override async Task OnLoadAsync(CancellationToken token)
    {
        _sounds.LoadBank(AudrelAudioExtensions.BANKS.SB_SHOP);
        await _views.ShowViewAsync(EViewKey.InGameLoading, token);
        // side by side: it is hardly ever closed
        var status = _queries.Send(new GetShopStatusQuery());
        await _shop.GetLatest(forceUpdate: true, token);
        _status = await status;
    }

    protected override async Task OnEnterAsync(CancellationToken token)
    {
        if (!IsShopAvailable)
        {
            // This path lies outside the try below, so the loading view stays up until
            // OnUnloadAsync hides it.
            await TurnAway(token);
            return;
        }
        try
        {
            // Only a player who has completed the FTUE gets announcements here. True means that
            // the game is already bound for another state, so neither the bars nor the shop may
            // appear.
            if (_player.GetFtueCompletionStatus() && await _announcements.LeadElsewhere("Shop")) return;
            _bars.TabBarVisibility.Value = _bars.TopBarVisibility.Value = true;
            await Task.WhenAll(_views.ShowViewAsync(EViewKey.Shop, token), _views.HideViewAsync(EViewKey.InGameLoading, isInstant: true));
        }
        finally
        {
            // Also reached when an announcement leads elsewhere or the shop view fails to open, so
            // the loading view can't stay behind.
            await _views.HideViewAsync(EViewKey.InGameLoading);
        }
    }

    protected override Task OnUnloadAsync(CancellationToken token)
    {
        _sounds.UnloadSoundBank(AudrelAudioExtensions.BANKS.SB_SHOP, LastSounds);
        // Runs detached: leaving the shop doesn't wait for the collection progress to be fetched.
        Detached.Run(() => _collections.FetchCollectionUserProgression(force: false, updatePlayers: true));
        return _views.HideViewAsync(EViewKey.InGameLoading);
    }

    async Task TurnAway(CancellationToken token)
    {
        // of a server that can't be reached he has been told already
        if (_status.IsReached) await ShowShopUnavailableAsync();
        TinyLog.Error("Shop is unavailable going back to main menu");
        await _states.SetStateAsync(EGameState.MainMenu, token);
    }

    Task ShowShopUnavailableAsync() => _dialog.AskAsync(Terms.Get("Popups/ShopUnavailableTitle"), Terms.Get("Popups/ShopUnavailableDescription"), Terms.Get("Common/Ok"));
}
