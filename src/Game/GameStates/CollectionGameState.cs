/*
 * Opens the collection on the album's board or on the list of cards, and switches between them on
 * ChangeCollectionStateEvent. OnLoadAsync settles in _hasAlbum whether there is a board at all,
 * and the later steps go by that answer. OpenFirstScreen picks the first screen, and
 * ChangeCollectionState handles later switches. The subscription lasts from OnEnterAsync to
 * OnUnloadAsync, which also releases the boards.
 */
using Velmora.Game.App;
using Velmora.Game.Cards;
using Velmora.Game.Collection;
using Velmora.Game.Framework;
using Velmora.Game.Home;
using Velmora.Game.PlayerStore;
using Velmora.Game.UI;

namespace Velmora.Game.GameStates;

/// <summary>The album's board, and one press away all cards. Where the album is switched off, or doesn't come, there are only the cards.</summary>
public sealed class CollectionGameState : SquadCollectionGameState
{
    [Inject] readonly CollectionService _collection = null!;
    [Inject] readonly CollectionBoardService _boards = null!;
    [Inject] readonly CollectionRewards _rewards = null!;
    [Inject] readonly PlayerManager _player = null!;
    [Inject] readonly AnnouncementService _announcements = null!;
    [Inject] readonly IViewService _views = null!;
    [Inject] readonly BarsService _bars = null!;
    [Inject] readonly SoundPlayer _sounds = null!;
    [Inject] readonly HapticManager _haptics = null!;
    [Inject] readonly Bus _bus = null!;

    IDisposable? _subscription;
    /// <summary>
    /// Settled once in each load. An album that becomes ready later in the visit doesn't change it.
    /// </summary>
    bool _hasAlbum;

    protected override bool IsAlbum => true;

    protected override async Task OnLoadAsync(CancellationToken token)
    {
        _sounds.LoadBank(AudrelAudioExtensions.BANKS.SB_COLLECTIONBOARD);
        _haptics.LoadHapticBank(AudrelHapticExtentions.HAPTICBANKS.HB_COLLECTIONBOARD);
        Detached.Run(() => _views.PreloadViewAsync(EViewKey.SquadCollection, token));
        // WaitAsync ends only the waiting when the token is cancelled; the fetch itself runs on.
        if (_collection is { IsCollectionEnabled: true, Ready: false }) await _views.BehindCover(() => _collection.Fetch().WaitAsync(token), token);
        // Read again because a fetch can end without the album being ready. Enabled but not ready
        // shows an error and leaves the cards; switched off leaves the cards without an error.
        _hasAlbum = _collection is { IsCollectionEnabled: true, Ready: true };
        if (_collection.IsCollectionEnabled && !_hasAlbum) _collection.ShowGeneralError();
        await base.OnLoadAsync(token);
    }

    protected override async Task OnEnterAsync(CancellationToken token)
    {
        _subscription = _bus.Subscribe<ChangeCollectionStateEvent>(change => Detached.Run(() => ChangeCollectionState(change.GoToSquadCollection)));
        // Asked only once the tutorial is completed. When it leads elsewhere, the base's entering
        // is skipped, but the subscription already exists and is ended on unload.
        if (_player.GetFtueCompletionStatus() && await _announcements.LeadElsewhere("Collection")) return;
        await base.OnEnterAsync(token);
    }

    protected override async Task OpenFirstScreen(CancellationToken token)
    {
        // Not awaited, and started even when the cards open first.
        if (_hasAlbum) Detached.Run(_boards.InstantiateCollectionAsync);
        if (!_hasAlbum || _boards.IsInSquadCollection)
        {
            await OpenSquadCollection(token);
            return;
        }
        // Kept in a local so that the view and the board's run get the same request, whatever
        // happens during the two awaits.
        var request = _boards.Request;
        await _boards.OpenView(request, token);
        await _rewards.TryClaimReward(token);
        _boards.RunBoard(request);
        _bus.Publish(new CollectionBoardOpenedAnalyticEvent(FromSquadCollection: false));
    }

    /// <summary>A reward that is still in the air has lifted the top bar.</summary>
    protected override Task OnExitAsync(CancellationToken token)
    {
        if (_views.TryGetView(EViewKey.TopBar, out var topBar)) topBar.SetScreenSpaceCamera();
        return base.OnExitAsync(token);
    }

    protected override Task OnUnloadAsync(CancellationToken token)
    {
        // Null if the state is unloaded without having been entered.
        _subscription?.Dispose();
        if (_hasAlbum) Detached.Run(() => _collection.FetchCollectionUserProgression(updatePlayers: true));
        _boards.Release();
        _sounds.UnloadSoundBank(AudrelAudioExtensions.BANKS.SB_COLLECTIONBOARD, 3);
        return base.OnUnloadAsync(token);
    }

    /// <summary>
    /// The event carries no token, so a switch isn't cancelled when the state is left.
    /// </summary>
    Task ChangeCollectionState(bool goToSquadCollection)
    {
        _boards.SetBoardInteractable(!goToSquadCollection);
        return goToSquadCollection ? OpenSquadCollection(CancellationToken.None) : OpenCollectionBoard();
    }

    Task OpenSquadCollection(CancellationToken token)
    {
        // OpenFirstScreen reads this flag to choose the cards over the board. Without an album it
        // is left alone, and the button to the board is disabled below.
        if (_hasAlbum) _boards.IsInSquadCollection = true;
        _boards.ActiveBoard?.HideBoard();
        _bars.TopBarVisibility.Value = false;
        return _views.ShowViewAsync(EViewKey.SquadCollection, new SquadCollectionInfo(CrossBoardButtonInteractable: _hasAlbum), token);
    }

    /// <summary>
    /// Starts from an empty request, not from the pending one that OpenFirstScreen takes. Here the
    /// board runs before the reward is claimed; on the first opening it is the other way round.
    /// </summary>
    async Task OpenCollectionBoard()
    {
        await _boards.OpenView(new());
        _bus.Publish(new CollectionBoardOpenedAnalyticEvent(FromSquadCollection: true));
        _boards.RunBoard(new());
        await _rewards.TryClaimReward(CancellationToken.None);
    }
}
