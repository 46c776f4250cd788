using Avalonia;
using Avalonia.Controls;
using Avalonia.Input;
using Avalonia.Layout;
using Velmora.Game.App;
using Velmora.Game.Backend;

namespace Velmora.Game.Collection;

/// <summary>The limit of the zoom to which the camera is nearer.</summary>
public enum EBoundType
{
    Min = 0,
    Max = 1,
}

/// <summary>
/// The board of the album; for now a plain list of the discovered sets, without a camera. It is built before it is on the stage,
/// fills the ground of <see cref="CollectionView"/> while that is open, and is destroyed when the player leaves the collection.
/// </summary>
public sealed class CollectionBoard : UserControl
{
    [Inject] readonly CollectionService _collection = null!;
    [Inject] readonly CollectionRewards _rewards = null!;

    Map _map = new();

    /// <summary>The player has pressed a discovered set.</summary>
    public event Action<Set>? OpenedSet;

    public string LocKeyName => _map.LocaKeyName;

    public bool CanInteract { get; private set; }

    public EBoundType ClosestBound { get; private set; }

    public Point CameraPosition { get; private set; }

    public double FieldOfView { get; private set; }

    public Task BuildBoardAsync(Map boardMap, float size)
    {
        _map = boardMap;
        UpdateAllTiles();
        return Task.CompletedTask;
    }

    public void StartBoard(bool instant) => (IsVisible, CanInteract) = (true, true);

    public void StartBoardAtPosition(Point position, double fieldOfView) => (IsVisible, CanInteract, CameraPosition, FieldOfView) = (true, true, position, fieldOfView);

    public void ShowBoard() => IsVisible = true;

    public void HideBoard() => IsVisible = false;

    public void SetInteractable(bool canInteract) => CanInteract = canInteract;

    public void SetDebug(bool isDebug) => Classes.Set("debug", isDebug);

    /// <summary>On the stage; none for a tile that the board doesn't have.</summary>
    public Point? GetTilePosition(int tileId) => null;

    /// <summary>A key that the screen has no use for, while nothing covers the board.</summary>
    public void HandleKey(KeyEventArgs press)
    {
    }

    public void OnZoomButtonClicked(bool isZoomIn) => ClosestBound = isZoomIn ? EBoundType.Min : EBoundType.Max;

    public void StartSetScrolling(IReadOnlyList<int> setIds)
    {
    }

    public void OnStopSetScrolling()
    {
    }

    /// <param name="setIds">One of each flower in which a card could be placed; may be empty.</param>
    public void StartCardScrolling(IReadOnlyList<int> setIds)
    {
    }

    public void GoToSet(int direction)
    {
    }

    /// <summary>The set's panel has closed after these placements.</summary>
    public void OnCardPlaced(Set set, int newCardCount, IReadOnlyList<int> discoveredSetIds) => Detached.Run(async () =>
    {
        await _rewards.TryClaimRewardForTile(_map.Tiles.First(tile => tile.SetId == set.Id).TileId, isRewardTile: false);
        await _rewards.TryClaimRewardForTile(_collection.GetRewardTileIdOfSpecificSet(set.Id), isRewardTile: true);
        foreach (var id in discoveredSetIds) _collection.SendNewDiscoveredSet(id, set.SetName);
        await _collection.FetchCollectionUserProgression(force: true);
    });

    /// <summary>Cards or progress have changed: the counts of the badges, and sets that new cards have discovered.</summary>
    public void UpdateAllTiles()
    {
        var list = new WrapPanel { Margin = new(48, 0), ItemSpacing = 16, LineSpacing = 16, VerticalAlignment = VerticalAlignment.Center };
        foreach (var tile in _map.Tiles)
        {
            if (!_collection.TryGetSetFromTile(tile, out var set) || !_collection.TryGetUserProgressionSet(set.Id, out _)) continue;
            var button = new Button { Classes = { "secondary" }, FontSize = 40, Content = Terms.Get(set.LocaKeyName) };
            button.Click += (_, _) => OpenedSet?.Invoke(set);
            list.Children.Add(button);
        }
        Content = list;
    }
}
