/*
 * Turns a map into flowers of hexagons and shows them through a camera that players and code move.
 * Injection must come first, since it supplies the services and the bus; then BuildBoardAsync
 * creates and links the flowers, and StartBoard opens them and flies to the first. Input and
 * flights only change the state of _camera: FollowCamera steps it frame by frame, and ShowCamera
 * turns its position and scale into the matrix of the whole board. The intro, set scrolling and
 * celebrations run as detached tasks that share fields, so each looks again at that state after
 * waiting.
 */
using Avalonia;
using Avalonia.Controls;
using Avalonia.Input;
using Avalonia.Media;
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Framework;
using Velmora.Game.Social;

namespace Velmora.Game.Collection;

/// <summary>
/// The board of the album: flowers of hexagons under a camera. It is built before it is on the stage, fills the ground of
/// <see cref="CollectionView"/> while that is open, and is destroyed when the player leaves the collection.
/// </summary>
public sealed partial class CollectionBoard : UserControl, IInjected, IDisposable
{
    const int TutorialSetId = 308;

    static readonly Point MiddleOfStage = new(720, 1280);

    [Inject] readonly CollectionService _collection = null!;
    [Inject] readonly CollectionBoardService _boards = null!;
    [Inject] readonly LeaderboardService _leaderboards = null!;
    [Inject] readonly ISceneObjectInstantiator _instantiator = null!;
    [Inject] readonly SoundPlayer _sounds = null!;
    [Inject] readonly Frames _frames = null!;
    [Inject] readonly Bus _bus = null!;

    readonly List<HexagonTileSet> _tileSets = [];
    readonly MatrixTransform _view = new();
    readonly Bag _subscriptions = new();

    BoardLayout _layout = new(new(), 0);
    BoardCamera _camera = null!;
    /// <summary>
    /// Set exactly while a frame callback drives the camera, so that a second movement joins the
    /// running one instead of stepping twice per frame.
    /// </summary>
    IDisposable? _movement;
    /// <summary>
    /// Set only while the intro runs. SkipIntro clears it, and StartBoard reads it again after its
    /// waits to learn whether the flight is still wanted.
    /// </summary>
    FlowerPlan? _introFocus;
    /// <summary>
    /// The zoom last handed to the petals; null at first, so the first ShowCamera reaches them.
    /// </summary>
    double? _shownZoom;
    bool _isInteractable = true, _hasArrived;
    /// <summary>
    /// A count and not a flag, because celebrations may overlap: with two running, the end of one
    /// leaves 1 and the board stays locked.
    /// </summary>
    int _completions;

    public CollectionBoard()
    {
        InitializeComponent();
        World.RenderTransform = _view;
        // Only focus that arrives as by Tab shows the cursor. MoveCursor therefore focuses with
        // that method, while a plain Focus() hides the frame.
        GotFocus += (_, focus) => ShowCursor(focus.NavigationMethod == NavigationMethod.Tab && !_setScrolling ? _cursor ?? NearestToCamera() : null);
    }

    /// <summary>The player has pressed a discovered set.</summary>
    public event Action<Set>? OpenedSet;

    public string LocKeyName { get; private set; } = "";

    /// <summary>Not before the first flight has landed, while it leads to sets or celebrates one, nor while somebody has switched it off.</summary>
    public bool CanInteract => _isInteractable && _hasArrived && !_setScrolling && _completions == 0;

    public EBoundType ClosestBound => _camera.ClosestBound;

    public Point CameraPosition => _camera.Position;

    public double FieldOfView => _camera.FieldOfView;

    BoardCameraSettings Settings => _collection.Config.Camera;

    IEnumerable<Hexagon> Hexagons => _tileSets.SelectMany(flower => flower.Hexagons);

    IEnumerable<HexagonTile> SetTiles => _tileSets.SelectMany(flower => flower.Petals);

    public void OnInjected()
    {
        // A camera with empty bounds stands in until the map is known, so that bus events and the
        // public properties find one.
        _camera = new(Settings, default);
        _bus.Subscribe<ZoomEvent>(OnZoom).AddTo(_subscriptions);
        _bus.Subscribe<CancelZoomEvent>(_ => OnCancelZoom()).AddTo(_subscriptions);
        _bus.Subscribe<InputTouchSwipingEvent>(OnSwipe).AddTo(_subscriptions);
        _bus.Subscribe<InputTouchHoldReleaseEvent>(OnTouchRelease).AddTo(_subscriptions);
    }

    public Task BuildBoardAsync(Map boardMap, float size)
    {
        (LocKeyName, _layout) = (boardMap.LocaKeyName, new(boardMap, size));
        // The bounds are fixed when a camera is made, so a new layout needs a new camera.
        _camera = new(Settings, _layout.Bounds);
        foreach (var plan in _layout.Flowers)
        {
            var flower = _instantiator.Instantiate<HexagonTileSet>();
            flower.Initialize(plan, Effects);
            _tileSets.Add(flower);
            Flowers.Children.Add(flower);
        }
        // Needs a loop of its own: FlowerOf finds only flowers that are already in _tileSets, and
        // a neighbour may come later in the layout.
        foreach (var flower in _tileSets) flower.Neighbours = [.. _layout.GetNeighbours(flower.Plan).Select(FlowerOf)];
        _camera.Put(_layout.FindFocus(_boards.OverrideFocusedSetId)?.Position ?? default, Settings.MaxFieldOfView);
        ShowCamera();
        return Task.CompletedTask;
    }

    /// <summary>The flowers open, seen from afar; unless instant, the camera then comes down on the first of them.</summary>
    public void StartBoard(bool instant) => Detached.Run(async () =>
    {
        // Kept in a local because the service's wish is reset to -1 below, while the highlighting
        // after the opening still needs it.
        var wishedSetId = _boards.OverrideFocusedSetId;
        var focus = _layout.FindFocus(wishedSetId);
        (_hasArrived, _introFocus, _boards.OverrideFocusedSetId) = (instant, instant ? null : focus, -1);
        ShowBoard();
        if (!instant) _sounds.Post("AUE_UI_COLLECTIONBOARD_INTRO_ANIMATION");
        if (focus != null) await OpenFlowers(FlowerOf(focus));
        foreach (var flower in _tileSets) flower.TryHighlightTileSet(wishedSetId);
        // Set scrolling that began meanwhile makes its own flights, which this one would replace.
        if (_introFocus != null && !_setScrolling) await FocusOnInitialTile(_introFocus);
        (_hasArrived, _introFocus) = (true, null);
    });

    public void StartBoardAtPosition(Point position, double fieldOfView)
    {
        // An instant start leaves no intro focus, hence no flight that would carry the camera away
        // from the place given here.
        StartBoard(instant: true);
        _camera.Put(position, fieldOfView);
        ShowCamera();
    }

    public void ShowBoard()
    {
        IsVisible = true;
        // the tab that led here would keep the arrow keys
        if (_isInteractable && !IsFocused) Focus();
    }

    public void HideBoard()
    {
        IsVisible = false;
        Messaging.Hide();
    }

    public void SetInteractable(bool canInteract) => _isInteractable = canInteract;

    public void SetDebug(bool isDebug) => Ground.Classes.Set("debug", isDebug);

    /// <summary>On the stage; none for a tile that the board doesn't have.</summary>
    public Point? GetTilePosition(int tileId) => Hexagons.FirstOrDefault(hexagon => hexagon.Tile.TileId == tileId)?.Position * _view.Matrix;

    public HexagonTile? FindTileOfSet(int setId) => SetTiles.FirstOrDefault(tile => tile.TileSet?.Id == setId);

    public void OpenTutorialTile()
    {
        if (FindTileOfSet(TutorialSetId)?.TileSet is { } set) OpenedSet?.Invoke(set);
    }

    /// <summary>The set's panel has closed after these placements.</summary>
    public void OnCardPlaced(Set set, int newCardCount, IReadOnlyList<int> discoveredSetIds) => Detached.Run(async () =>
    {
        if (FindTileOfSet(set.Id) is not { } tile) return;
        // the set may have been opened from a card, far from where the camera is
        FlyTo(FlowerOf(tile).Plan, Settings.ZoomSpeed);
        // A completed set holds back the discoveries below until its celebration is over; any
        // other update runs alongside them.
        if (_collection.TryGetUserProgressionSet(set.Id, out var progress) && progress.IsCompleted) await Celebrate(tile, newCardCount);
        else Detached.Run(() => tile.UpdateTile(newCardCount));
        // The player may have left the collection during the celebration.
        if (!this.IsAlive()) return;
        var discovered = Discover(discoveredSetIds, set.SetName);
        UpdateAllTiles();
        await _collection.FetchCollectionUserProgression(force: true);
        foreach (var unknown in discovered.Where(found => found.IsAlive() && !_collection.TryGetUserProgressionSet(found.TileSet!.Id, out _)))
            TinyLog.Error($"Cannot find user progression for tile {unknown.Tile.TileId}");
    });

    /// <summary>Cards or progress have changed: the counts of the badges, and sets that new cards have discovered.</summary>
    public void UpdateAllTiles()
    {
        foreach (var flower in _tileSets) flower.UpdateTiles();
    }

    public void Dispose()
    {
        _subscriptions.Dispose();
        _movement?.Dispose();
    }

    HexagonTileSet FlowerOf(FlowerPlan plan) => _tileSets.First(flower => flower.Plan == plan);

    HexagonTileSet FlowerOf(HexagonTile tile) => _tileSets.First(flower => flower.Petals.Contains(tile));

    async Task OpenFlowers(HexagonTileSet first)
    {
        first.StartTile();
        await AllStartedAreOpen();
        // the ripple doesn't reach a flower that touches no other
        foreach (var flower in _tileSets) flower.StartTile();
        await AllStartedAreOpen();

        // Flowers not yet started don't count, so this waits only for those that are opening. The
        // wait ends with the board's lifetime.
        Task AllStartedAreOpen() => _frames.Until(() => _tileSets.TrueForAll(flower => flower.InAnimCompleted || !flower.IsStarted), this.LifetimeToken());
    }

    /// <summary>False when there is none to skip.</summary>
    bool SkipIntro()
    {
        if (_introFocus is not { } focus) return false;
        (_hasArrived, _introFocus) = (true, null);
        foreach (var flower in _tileSets) flower.StartTile();
        // Put ends any flight, which also releases the wait in FocusOnInitialTile, and uses the
        // field of view at which that flight would have landed.
        _camera.Put(focus.Position, Settings.StartingFieldOfView);
        ShowCamera();
        return true;
    }

    Task FocusOnInitialTile(FlowerPlan focus)
    {
        FlyTo(focus, Settings.ZoomSpeed);
        return _frames.Until(() => !_camera.IsMoving, this.LifetimeToken());
    }

    async Task Celebrate(HexagonTile tile, int newCardCount)
    {
        Detached.Run(() => _leaderboards.FetchLeaderboard(ELeaderboardType.COMPLETED_COLLECTIONS));
        _completions++;
        try
        {
            await FlowerOf(tile).SetTileCompleted(tile, newCardCount);
        }
        finally
        {
            // Runs on failure and cancellation too; a count left above 0 would keep CanInteract
            // false.
            _completions--;
        }
    }

    List<HexagonTile> Discover(IEnumerable<int> setIds, string bySetName)
    {
        // Repeated ids count once, and ids without a tile drop out. The list is fixed before the
        // loop, since Discover may change what IsDiscoverable answers and the caller goes through
        // the result again.
        var tiles = setIds.Distinct().Select(FindTileOfSet).OfType<HexagonTile>().Where(tile => tile.IsDiscoverable).ToList();
        foreach (var tile in tiles)
        {
            tile.Discover();
            _collection.SendNewDiscoveredSet(tile.TileSet!.Id, bySetName);
        }
        return tiles;
    }

    void FlyTo(FlowerPlan flower, double speed)
    {
        // This only sets the target; without FollowCamera no frame would carry the board there.
        _camera.FlyTo(flower.Position, speed);
        FollowCamera();
    }

    /// <summary>Takes frames only for as long as the camera moves.</summary>
    void FollowCamera() => _movement ??= _frames.OnAnimate(() =>
    {
        _camera.Step(_frames.Delta);
        ShowCamera();
        if (_camera.IsMoving) return;
        // Comes after ShowCamera, so the resting place is drawn too. The field must become null,
        // or ??= would keep the ended subscription and the next movement would stand still.
        _movement?.Dispose();
        _movement = null;
    });

    void ShowCamera()
    {
        // The order matters: the camera's place goes to the origin, is scaled there, then moves to
        // the middle. With the camera at (100, 0) and scale 2, the board's (150, 0) lands on (820,
        // 1280).
        _view.Matrix = Matrix.CreateTranslation(-_camera.Position) * Matrix.CreateScale(_camera.Scale, _camera.Scale) * Matrix.CreateTranslation(MiddleOfStage);
        // Uses the matrix just set, so the message keeps to its tile while the board moves.
        if (Messaging.Anchor is { } tile) Messaging.PointAt((tile.Position - new Vector(0, Hexagon.Radius / 2)) * _view.Matrix, 2 * MiddleOfStage.X);
        // Mere panning leaves the zoom equal and spares the walk through the petals.
        if (_shownZoom == _camera.ZoomRatioPercentage) return;
        _shownZoom = _camera.ZoomRatioPercentage;
        foreach (var petal in SetTiles) petal.ShowZoom(_camera.ZoomRatioPercentage);
    }
}
