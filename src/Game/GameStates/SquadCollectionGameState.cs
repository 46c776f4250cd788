/*
 * Shows the player's cards and opens the inspector when the bus asks for a card. Entering marks
 * the squad screen as Collection, subscribes and hides the top bar, then opens the first screen.
 * Exit ends the subscription and sets the mark back to Pitch, while the top bar returns only on
 * unload. A derived state can replace the first screen and IsAlbum and keep the rest of this
 * course.
 */
using Velmora.Game.App;
using Velmora.Game.Cards;
using Velmora.Game.Framework;
using Velmora.Game.PlayerStore;
using Velmora.Game.Squad;
using Velmora.Game.UI;

namespace Velmora.Game.GameStates;

/// <summary>All cards of the player, without a top bar.</summary>
public class SquadCollectionGameState : VelmoraGameState
{
    [Inject] readonly IViewService _views = null!;
    [Inject] readonly PlayerManager _player = null!;
    [Inject] readonly BarsService _bars = null!;
    [Inject] readonly SquadService _squadService = null!;
    [Inject] readonly SquadStateController _squadState = null!;
    [Inject] readonly CardInspectorService _inspector = null!;
    [Inject] readonly HapticManager _haptics = null!;
    [Inject] readonly Frames _frames = null!;
    [Inject] readonly Bus _bus = null!;

    IDisposable? _subscription;

    /// <summary>Here a card is asked for its sets, not for a place in the squad.</summary>
    protected virtual bool IsAlbum => false;

    /// <summary>Cards that are on their way belong to the list.</summary>
    protected override async Task OnLoadAsync(CancellationToken token)
    {
        _haptics.LoadHapticBank(AudrelHapticExtentions.HAPTICBANKS.HB_COLLECTION);
        await _views.PreloadViewAsync(EViewKey.VideoTransitionStamina, token);
        // The cover appears only when a refresh is running; it hides the wait until the reserve is
        // complete, so the list doesn't open on half of it.
        if (_player.IsRefreshPlayerReserveInProgress) await _views.BehindCover(() => _frames.Until(() => !_player.IsRefreshPlayerReserveInProgress, token), token);
    }

    protected override Task OnEnterAsync(CancellationToken token)
    {
        EngineLog.Log("Entered CardCollectionGameState");
        _squadState.SquadScreenState = ESquadScreenState.Collection;
        // Subscribed before the first screen opens, so a request made while it opens is heard too.
        _subscription = _bus.Subscribe<ShowCardInspectorEvent>(OnShowCardInspector);
        _bars.TopBarVisibility.Value = false;
        return OpenFirstScreen(token);
    }

    /// <summary>
    /// An override that doesn't open SquadCollection leaves OnShowCardInspector without its list,
    /// and requests are then cancelled until that view is there.
    /// </summary>
    protected virtual Task OpenFirstScreen(CancellationToken token) =>
        _views.ShowViewAsync(EViewKey.SquadCollection, new SquadCollectionInfo(CrossBoardButtonInteractable: false), token);

    protected override Task OnExitAsync(CancellationToken token)
    {
        _subscription?.Dispose();
        _squadState.SquadScreenState = ESquadScreenState.Pitch;
        return Task.CompletedTask;
    }

    protected override Task OnUnloadAsync(CancellationToken token)
    {
        _haptics.UnLoadHapticBank(AudrelHapticExtentions.HAPTICBANKS.HB_COLLECTION);
        _bars.TopBarVisibility.Value = true;
        return _views.HideViewAsync(EViewKey.CardInspector, token: token);
    }

    Task OnShowCardInspector(ShowCardInspectorEvent request, CancellationToken token)
    {
        // Refuses when an inspector is already open, the request has no card, or the list view
        // can't be found. The asker learns of it through CancelCallback, not through an exception.
        if (_inspector.IsOpen || request.CardData is not { } card || !_views.TryGetView<SquadCollectionView>(EViewKey.SquadCollection, out var list))
        {
            request.CancelCallback?.Invoke();
            return Task.CompletedTask;
        }
        // One area serves both the search for the next card and the inspector's selection, so the
        // two agree.
        var area = card.CardData.PrimaryPitchArea;
        return _views.ShowViewAsync(EViewKey.CardInspector, new CardInspectorViewInfo(card)
        {
            Cards = list.Collection.CollectionList,
            QuickSwapFromPitch = _squadService.TryGetQuickSwipeNextCardData(area, card, isFromCollection: true),
            SelectedPitchArea = area,
            FromCollectionState = IsAlbum,
            ShowBoostedStat = request.ShowBoostedStat,
            OnCloseCallback = request.CloseCallback,
        }, token);
    }
}
