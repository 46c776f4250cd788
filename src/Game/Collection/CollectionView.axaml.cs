/*
 * Hosts the active board as a child control and moves between browsing, being led through sets,
 * and one open set. OnInitializeAsync takes the board and picks the state from the request; a
 * per-frame tick and bus subscriptions, started on opening and dropped on closing, then keep the
 * screen current. Changed cards refresh the panels at once but only flag the tiles, which
 * FollowBoard redraws later. Tab bar and board input are switched through shared services, so a
 * state that turns them off needs a way out that turns them on.
 */
using Avalonia.Input;
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Framework;
using Velmora.Game.PlayerStore;
using Velmora.Game.Shop;
using Velmora.Game.Social;
using Velmora.Game.Tutorial;
using Velmora.Game.UI;

namespace Velmora.Game.Collection;

/// <summary>The album's screen: the board as its ground, and over it the controls for browsing, for being led from set to set, or one open set.</summary>
public partial class CollectionView : VelmoraBaseView<CollectionViewInfo>
{
    /// <summary>Is offered when the shop has none of a set's own packs.</summary>
    const string PACK_ID = "mystery_five_gems";

    [Inject] readonly CollectionService _collection = null!;
    [Inject] readonly CollectionBoardService _boards = null!;
    [Inject] readonly PlayerManager _player = null!;
    [Inject] readonly BarsService _bars = null!;
    [Inject] readonly ShopService _shop = null!;
    [Inject] readonly IViewService _views = null!;
    [Inject] readonly OnBoardingService _stories = null!;
    [Inject] readonly IGameStateService _states = null!;
    [Inject] readonly SoundPlayer _sounds = null!;
    [Inject] readonly Frames _frames = null!;
    [Inject] readonly Bus _bus = null!;

    readonly Bag _subscriptions = new();

    CollectionBoard? _board;
    /// <summary>
    /// Raised by Hold and OnCardsChanged and lowered by FollowBoard, so several changes before a
    /// redraw cost one redraw.
    /// </summary>
    bool _hasTileNews;

    public CollectionView()
    {
        InitializeComponent();
        Tabs.Init(isInCollection: false, CrossBoard);
        Info.Click += (_, _) => Detached.Run(() => _stories.StartOnBoardingAsync(EOnBoarding.Collection, forced: true));
        Leaderboard.Click += (_, _) => LeaderboardButtonClicked();
        Zoom.Click += (_, _) => Board?.OnZoomButtonClicked(isZoomIn: ZoomIn.IsVisible);
        SetsScrollPanel.PreviousSet.Click += (_, _) => Board?.GoToSet(-1);
        SetsScrollPanel.NextSet.Click += (_, _) => Board?.GoToSet(1);
        SetsScrollPanel.StopScrolling.Click += (_, _) => OnStopSetScrollingClicked();
        SetPanel.CloseClicked += CloseSet;
        SetPanel.GetCardsClicked += () => Detached.Run(GetCardsButtonClicked);
    }

    /// <summary>The screen stays a moment longer than its board, until the next one takes its place.</summary>
    CollectionBoard? Board => _board.IsAlive() ? _board : null;

    /// <summary>Shows the player's cards as they are now.</summary>
    public void OnCardsChanged()
    {
        _hasTileNews = true;
        SetPanel.Refresh();
        // a full set may have changed his rank
        Leaderboard.Init();
        ShowProgress();
    }

    protected override Task OnInitializeAsync(CollectionViewInfo args, CancellationToken token)
    {
        // Comes first because ShowProgress and the scrolling calls below reach the board through
        // the field set here.
        Hold(_boards.ActiveBoard);
        CardScrollPanel.Candidates.Close();
        // A set that is asked for again while open keeps its panel; a different one is closed
        // through CloseSet, which still reports its placed cards to the board.
        if (SetPanel.OpenedSet?.Id != args.SpecificId) CloseSet();
        ShowProgress();
        // Being led through sets wins over a single set. With no SetIds and SpecificId 7, set 7
        // opens if the album knows it and no set is open; otherwise the view falls back to
        // StopSetScrolling.
        if (args.SetIds.Count > 0) StartedSetScrolling(args);
        else if (SetPanel.OpenedSet == null && _collection.TryGetSetFromSetId(args.SpecificId, out var set)) OpenSpecificSet(set);
        else StopSetScrolling();
        return Task.CompletedTask;
    }

    protected override Task OnOpenAsync(CancellationToken token)
    {
        _sounds.Post("AUE_AMB_COLLECTIONBOARD_START");
        SetZoom(isZoomIn: false);
        Leaderboard.Init();
        _frames.OnTick(FollowBoard).AddTo(_subscriptions);
        _bus.Subscribe<ReplacedCard>(_ => OnCardsChanged()).AddTo(_subscriptions);
        _bus.Subscribe<PlayerReserveUpdatedEvent>(_ => OnCardsChanged()).AddTo(_subscriptions);
        _bus.Subscribe<CollectionFetchedEvent>(_ => OnCardsChanged()).AddTo(_subscriptions);
        return base.OnOpenAsync(token);
    }

    protected override Task OnCloseAsync(bool isInstant, CancellationToken token)
    {
        _sounds.Post("AUE_AMB_COLLECTIONBOARD_STOP");
        _subscriptions.Dispose();
        // Closes the panel directly, since CloseSet would bring back the tab bar and report to the
        // board on the way out.
        SetPanel.Close();
        // the board outlives a visit to the card list; one that has ended is taken apart with this view
        if (_board.IsAlive()) Hold(null);
        return base.OnCloseAsync(isInstant, token);
    }

    protected override void OnKeyDown(KeyEventArgs e)
    {
        base.OnKeyDown(e);
        // Keys reach the board only when nothing has handled them and neither a set, the board
        // chooser nor the candidate list is showing.
        if (!e.Handled && !SetPanel.IsVisible && !CrossBoard.IsVisible && !CardScrollPanel.IsActive) Board?.HandleKey(e);
    }

    void Hold(CollectionBoard? board)
    {
        // Detached first because the same board can be held again, and a second subscription would
        // call OpenSpecificSet twice for one event.
        _board?.OpenedSet -= OpenSpecificSet;
        BoardPlace.Child = _board = board;
        if (board == null) return;
        board.OpenedSet += OpenSpecificSet;
        BoardName.SetTerm(board.LocKeyName);
        _hasTileNews = true;
    }

    /// <summary>News wait until the board is at rest: it must first show what the player has just done.</summary>
    void FollowBoard()
    {
        if (Board is not { } board) return;
        // ZoomIn is to show just while the closest bound is Max. When the bound turns to Max with
        // ZoomIn hidden, the two sides differ and the icons flip once; on the next tick they
        // agree, so the sound isn't repeated.
        if (ZoomIn.IsVisible != (board.ClosestBound == EBoundType.Max)) SetZoom(!ZoomIn.IsVisible);
        if (!_hasTileNews || !board.CanInteract || SetPanel.IsVisible) return;
        // Lowered before the redraw, so news raised during it is kept for a later tick.
        _hasTileNews = false;
        board.UpdateAllTiles();
    }

    void SetZoom(bool isZoomIn)
    {
        (ZoomIn.IsVisible, ZoomOut.IsVisible) = (isZoomIn, !isZoomIn);
        _sounds.Post(isZoomIn ? "AUE_UI_COLLECTIONBOARD_ZOOMIN" : "AUE_UI_COLLECTIONBOARD_ZOOMOUT");
    }

    /// <summary>The strip's arrows lead to each flower once.</summary>
    void ShowProgress()
    {
        var cards = _collection.GetAllCardsNotInASet();
        CardScrollPanel.Init(cards);
        // If the cards fit open sets 3, 4 and 9, with 3 and 4 around flower 20 and 9 in none (-1),
        // the board gets only set 3: the first set met stands for its flower.
        var sets = cards.SelectMany(card => _collection.GetOpenSetIds(card.CardData)).Distinct().Select(id => (Id: id, Flower: _collection.GetRewardTileIdOfSpecificSet(id)));
        Board?.StartCardScrolling([.. sets.Where(set => set.Flower != -1).DistinctBy(set => set.Flower).Select(set => set.Id)]);
        CompletedSets.SetTerm("CollectionBoard/CompletedSets", ("PARAM_VALUE", _collection.GetCompletedSetCount()));
    }

    void StartedSetScrolling(CollectionViewInfo request)
    {
        SetsScrollPanel.Init(request.SetIds.Count, request.AllSetCount, _boards.SpecificFootballerToPlace);
        // A single set leaves nothing to step to, and until GetFtueCompletionStatus is true the
        // arrows stay hidden whatever the count.
        SetsScrollPanel.PreviousSet.IsVisible = SetsScrollPanel.NextSet.IsVisible = _player.GetFtueCompletionStatus() && request.SetIds.Count > 1;
        Browsing.IsVisible = _bars.TabBarVisibility.Value = false;
    }

    /// <summary>
    /// Leaves tab bar and board input alone because its callers differ: the stop button turns both
    /// on, while OpenSpecificSet turns both off.
    /// </summary>
    void StopSetScrolling()
    {
        SetsScrollPanel.Close();
        Browsing.IsVisible = !SetPanel.IsVisible;
        Board?.OnStopSetScrolling();
        _boards.SpecificFootballerToPlace = null;
    }

    void OnStopSetScrollingClicked()
    {
        _bars.TabBarVisibility.Value = true;
        StopSetScrolling();
        _boards.SetBoardInteractable(true);
    }

    void OpenSpecificSet(Set set)
    {
        if (SetPanel.IsVisible) return;
        _bars.TabBarVisibility.Value = false;
        SetPanel.Open(set);
        _boards.SetBoardInteractable(false);
        // Runs after the panel has opened, because StopSetScrolling shows the browsing controls
        // unless the panel is visible.
        StopSetScrolling();
    }

    /// <summary>The board then shows what was placed, and pays for it.</summary>
    void CloseSet()
    {
        if (SetPanel.OpenedSet is not { } set) return;
        SetPanel.Close();
        Browsing.IsVisible = _bars.TabBarVisibility.Value = true;
        _boards.SetBoardInteractable(true);
        // PlacedCard and DiscoveredSetIds are read after SetPanel.Close, so Close must not clear
        // them.
        if (SetPanel.PlacedCard > 0) Board?.OnCardPlaced(set, SetPanel.PlacedCard, [.. SetPanel.DiscoveredSetIds]);
        ShowProgress();
    }

    /// <summary>The packs are the shop's, and may be on their way.</summary>
    async Task GetCardsButtonClicked()
    {
        await SetPanel.GetCards.WhileBusy(() => _shop.GetLatest(forceUpdate: false, CloseCancellationToken));
        // The view or the set may have been closed during the wait for the shop.
        if (!IsOpen || SetPanel.OpenedSet == null) return;
        // One known pack of the set's own is enough to leave out PACK_ID; if the shop has neither,
        // no popup opens.
        var packs = FindPacks(SetPanel.SpecificPackId) is [_, ..] own ? own : FindPacks([PACK_ID]);
        if (packs.Count == 0) return;
        Board?.HideBoard();
        Detached.Run(() => _views.ShowViewAsync(EViewKey.CollectionGetCards, new GetCardsPopup.GetCardsPopupInfo(
            packs, SetPanel.OpenedSet?.CountryCode,
            OnCloseCallback: () => _boards.SetCovered(false),
            OnPlayLeagueCallback: () => Detached.Run(() => _states.SetStateAsync(EGameState.MainMenu)),
            OnOfferPreviewOpenCallback: () => _boards.SetCovered(true),
            OnPurchaseSuccessCallback: () => Detached.Run(() => Task.WhenAll(_shop.GetLatest(forceUpdate: true), _collection.FetchCollectionUserProgression())))));

        List<CardPackShop> FindPacks(IEnumerable<string> ids) => [.. ids.Select(id => _shop.TryGetPackById(id, out var pack) ? pack : null).OfType<CardPackShop>()];
    }

    void LeaderboardButtonClicked()
    {
        // A missing board fails this pattern just as a busy one does, and the click then does
        // nothing.
        if (Board is { CanInteract: true }) Detached.Run(() => _views.ShowViewAsync(EViewKey.Leaderboard, new LeaderboardInfo(Leaderboard.LeaderboardType)));
    }
}
