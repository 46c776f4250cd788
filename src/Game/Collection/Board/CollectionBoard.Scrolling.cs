using Velmora.Game.UI;

namespace Velmora.Game.Collection;

// Being led from flower to flower: through the sets that one card fits (set scrolling), or to wherever some card could be placed (card scrolling).
public sealed partial class CollectionBoard
{
    [Inject] readonly BarsService _bars = null!;

    IReadOnlyList<int> _setIds = [], _setIdsForCardScrolling = [];
    int _currentSetIndex;
    bool _setScrolling;
    HexagonTileSet? _activeTileSet;

    /// <summary>The set that lights up for the waiting card.</summary>
    public HexagonTile? ActiveTile { get; private set; }

    public void StartSetScrolling(IReadOnlyList<int> setIds) => Detached.Run(async () =>
    {
        (_setIds, _currentSetIndex, _setScrolling) = ([.. setIds], 0, true);
        _bars.TabBarVisibility.Value = false;
        if (!IsFocused) Focus();
        // a set may have been found while the board was hidden
        UpdateAllTiles();
        await _frames.Delay(Settings.TimeBeforeStartScrolling, this.LifetimeToken());
        if (_setScrolling) GoToSet(0);
    });

    public void OnStopSetScrolling()
    {
        SetActiveTile(null);
        (_setIds, _setScrolling) = (_setIdsForCardScrolling, false);
    }

    /// <param name="setIds">One of each flower in which a card could be placed; may be empty.</param>
    public void StartCardScrolling(IReadOnlyList<int> setIds)
    {
        _setIdsForCardScrolling = [.. setIds];
        if (!_setScrolling) (_setIds, _currentSetIndex) = (_setIdsForCardScrolling, 0);
        LeaveActiveTileSet();
    }

    /// <summary>After the last comes the first.</summary>
    public void GoToSet(int direction)
    {
        if (_setIds.Count == 0) return;
        SkipIntro();
        _currentSetIndex = (_currentSetIndex + direction + _setIds.Count) % _setIds.Count;
        var tile = FindTileOfSet(_setIds[_currentSetIndex]);
        LeaveActiveTileSet();
        ShowCursor(null);
        SetActiveTile(_setScrolling ? tile : null);
        if (tile == null) return;
        var flower = FlowerOf(tile);
        if (!_setScrolling) (_activeTileSet = flower).PlayAvailableCard();
        _sounds.Post("AUE_UI_COLLECTIONBOARD_MOVE");
        FlyTo(flower.Plan, Settings.ScrollingZoomSpeed);
    }

    void SetActiveTile(HexagonTile? tile)
    {
        ActiveTile?.StopAvailableCard();
        (ActiveTile = tile)?.PlayAvailableCard();
        Flowers.Classes.Set("leading", tile != null);
    }

    void LeaveActiveTileSet()
    {
        _activeTileSet?.StopAvailableCard();
        _activeTileSet = null;
    }
}
