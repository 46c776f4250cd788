using Avalonia;
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Cards;
using Velmora.Game.Framework;
using Velmora.Game.PlayerStore;
using Velmora.Game.Squad;
using Velmora.Game.UI;

namespace Velmora.Game.Collection;

/// <summary>Owns the board while the player is in the collection, remembers where he looked, and leads him to the sets that others ask for.</summary>
public sealed class CollectionBoardService : IDisposable
{
    [Inject] readonly IGameStateService _states = null!;
    [Inject] readonly IViewService _views = null!;
    [Inject] readonly ISceneObjectInstantiator _instantiator = null!;
    [Inject] readonly CollectionService _collection = null!;
    [Inject] readonly PlayerManager _player = null!;
    [Inject] readonly SquadService _squad = null!;
    [Inject] readonly BarsService _bars = null!;

    readonly Bag _subscriptions = new();

    bool _isStarted;

    public CollectionBoardService(Bus bus)
    {
        bus.Subscribe<StartSetScrollingEvent>(OnStartSetScrolling).AddTo(_subscriptions);
        bus.Subscribe<OpenSpecificSetEvent>(OnOpenSpecificSet).AddTo(_subscriptions);
        bus.Subscribe<LogOutEvent>(_ => (IsInSquadCollection, LastCam) = (false, null)).AddTo(_subscriptions);
    }

    public CollectionBoard? ActiveBoard { get; private set; }

    public string? LastSelectedBoardName { get; private set; }

    /// <summary>The player has last seen the list of his cards, and comes back to it.</summary>
    public bool IsInSquadCollection { get; set; }

    /// <summary>What the collection is being entered for.</summary>
    public CollectionViewInfo Request { get; private set; } = new();

    /// <summary>Waits to be placed in the set that is opened next.</summary>
    public UserFootballer? SpecificFootballerToPlace { get; set; }

    /// <summary>The board starts at this set's flower, and then takes the wish back: -1.</summary>
    public int OverrideFocusedSetId { get; set; } = -1;

    /// <summary>Where the player looked when he left.</summary>
    public (Point Position, double FieldOfView)? LastCam { get; private set; }

    /// <summary>The board is seen only while <see cref="CollectionView"/> holds it.</summary>
    public Task InstantiateCollectionAsync()
    {
        var map = _collection.GetBoards()[0];
        LastSelectedBoardName = map.Name;
        ActiveBoard = _instantiator.Instantiate<CollectionBoard>();
        ActiveBoard.SetDebug(_collection.IsDebug);
        return ActiveBoard.BuildBoardAsync(map, _collection.Config.TileSize);
    }

    /// <summary>Brings the board's screen, before <see cref="RunBoard"/>.</summary>
    public async Task OpenView(CollectionViewInfo info, CancellationToken token = default)
    {
        IsInSquadCollection = false;
        _bars.TopBarVisibility.Value = false;
        if (ActiveBoard != null) await _views.ShowViewAsync(EViewKey.Collection, info, token);
    }

    /// <summary>A board that was built behind the card list has its start still before it.</summary>
    public void RunBoard(CollectionViewInfo info)
    {
        var isScrolling = info.SetIds.Count > 0;
        if (!_isStarted) StartBoard(instant: isScrolling);
        else ActiveBoard?.ShowBoard();
        if (isScrolling) ActiveBoard?.StartSetScrolling(info.SetIds);
    }

    public void SetBoardInteractable(bool canInteract) => ActiveBoard?.SetInteractable(canInteract);

    /// <summary>The board rests behind something that covers it, and its screen with it. When they come back, cards may have got better.</summary>
    public void SetCovered(bool isCovered)
    {
        if (!_views.TryGetView<CollectionView>(EViewKey.Collection, out var view) || !view.IsOpen) return;
        view.IsVisible = !isCovered;
        if (isCovered)
        {
            ActiveBoard?.HideBoard();
            return;
        }
        ActiveBoard?.ShowBoard();
        view.OnCardsChanged();
    }

    /// <param name="cards">The list that the card comes from.</param>
    public async Task ForceOpenCardInspector(UserFootballer footballer, IReadOnlyList<UserFootballer> cards)
    {
        var card = _player.GetFootballerById(footballer.FootballerId) ?? footballer;
        var area = card.CardData.PrimaryPitchArea;
        var inspector = await _views.ShowViewAsync(EViewKey.CardInspector, new CardInspectorViewInfo(card)
        {
            Cards = cards,
            QuickSwapFromPitch = _squad.TryGetQuickSwipeNextCardData(area, card, isFromCollection: true),
            SelectedPitchArea = area,
            FromCollectionState = true,
            OnCloseCallback = () => SetCovered(false),
        });
        if (inspector is { IsOpen: true }) SetCovered(true);
    }

    public void Release()
    {
        if (ActiveBoard is not { } board) return;
        if (_isStarted) LastCam = (board.CameraPosition, board.FieldOfView);
        (ActiveBoard, _isStarted) = (null, false);
        // its screen stands until the next one has come
        board.End();
    }

    /// <summary>For developers: switches it on, or off again.</summary>
    public void ActivateDebugMode()
    {
        _collection.IsDebug = !_collection.IsDebug;
        ActiveBoard?.SetDebug(_collection.IsDebug);
    }

    public void Dispose() => _subscriptions.Dispose();

    void StartBoard(bool instant)
    {
        if (ActiveBoard is not { } board) return;
        _isStarted = true;
        if (!instant && OverrideFocusedSetId == -1 && LastCam is { } camera) board.StartBoardAtPosition(camera.Position, camera.FieldOfView);
        else board.StartBoard(instant);
    }

    void OnStartSetScrolling(StartSetScrollingEvent request)
    {
        SpecificFootballerToPlace = request.Footballer;
        Detached.Run(() => LeadTo(new() { SetIds = [.. request.SetIds.Order()], AllSetCount = request.AllSetCount }));
    }

    void OnOpenSpecificSet(OpenSpecificSetEvent request) => Detached.Run(() => LeadTo(new() { SpecificId = request.SetId }));

    async Task LeadTo(CollectionViewInfo info)
    {
        (IsInSquadCollection, Request) = (false, info);
        try
        {
            await _views.DestroyViewAsync(EViewKey.CardInspector);
            if (ActiveBoard != null)
            {
                await OpenView(info);
                RunBoard(info);
            }
            else if (_states.CurrentStateRp.CurrentValue != EGameState.Collection) await _states.SetStateAsync(EGameState.Collection);
            // he is in the collection, and the album hasn't come
            else _collection.ShowGeneralError();
        }
        finally
        {
            if (ReferenceEquals(Request, info)) Request = new();
        }
    }
}
