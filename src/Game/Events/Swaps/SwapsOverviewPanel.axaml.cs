using Avalonia.Controls;
using Velmora.Game.Backend;
using Velmora.Game.Framework;

namespace Velmora.Game.Events;

/// <summary>A tile for each swap of the schedule.</summary>
public partial class SwapsOverviewPanel : UserControl
{
    [Inject] readonly SwapsService _swaps = null!;
    [Inject] readonly ISceneObjectInstantiator _instantiator = null!;

    public SwapsOverviewPanel() => InitializeComponent();

    /// <summary>In the place of what stood there: the tiles of an earlier schedule, or those that tell that the first are coming.</summary>
    public void Init(Func<ScheduledSwap, Task> onSwapClicked)
    {
        _swaps.UpdateCurrentSwapsSeen();
        Header.Init("Swaps/Title");
        Empty.IsVisible = !_swaps.HasScheduledSwaps;
        foreach (var old in Tiles.Children.ToList()) old.Destroy();
        foreach (var swap in _swaps.ScheduledSwaps)
        {
            var tile = _instantiator.Instantiate<SwapsOverviewTile>();
            Tiles.Children.Add(tile);
            tile.Init(swap, onSwapClicked);
        }
    }

    public void RefreshSwapsState()
    {
        foreach (var tile in Tiles.Children.Cast<SwapsOverviewTile>()) tile.Refresh();
    }
}
