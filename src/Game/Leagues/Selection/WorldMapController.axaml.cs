using Avalonia.Controls;
using Velmora.Art;
using Velmora.Game.App;
using Velmora.Game.Framework;

namespace Velmora.Game.Leagues;

/// <summary>The world with the ladder's regions on it. It is larger than its frame, and can be dragged.</summary>
public partial class WorldMapController : UserControl
{
    [Inject] readonly LeagueService _leagues = null!;
    [Inject] readonly ISceneObjectInstantiator _instantiator = null!;

    public WorldMapController() => InitializeComponent();

    public event Action<RegionConfig>? OnRegionSelected;

    List<WorldMapRegionElement> Elements => [.. Map.Children.OfType<WorldMapRegionElement>()];

    /// <summary>Begins at the region that was played last.</summary>
    /// <param name="isInMainMenu">The map is only to be looked at.</param>
    public void Init(bool isInMainMenu = false)
    {
        Scroll.IsHitTestVisible = !isInMainMenu;
        foreach (var element in Elements) element.Destroy();
        foreach (var region in _leagues.Config.Regions) Place(region, canInteract: !isInMainMenu);
        if (Choose(_leagues.LastPlayedLeague?.RegionId) is >= 0 and var place) Scroll.SetImmediateFocus(place);
        if (World.Source == null) Detached.Run(async () => World.Source = await Pictures.WorldMapAsync());
    }

    /// <summary>Lights the region, and brings it as far into the middle as the map's edges allow.</summary>
    public void FocusOnRegion(string? regionId)
    {
        if (Choose(regionId) is >= 0 and var place) Detached.Run(() => Scroll.SetFocus(place, Durations.Reveal));
    }

    int Choose(string? regionId)
    {
        foreach (var element in Elements) element.Classes.Set("chosen", element.Config.Id == regionId);
        return Map.Children.ToList().FindIndex(part => part is WorldMapRegionElement element && element.Config.Id == regionId);
    }

    void Place(RegionConfig region, bool canInteract)
    {
        var element = _instantiator.Instantiate<WorldMapRegionElement>();
        var place = region.WorldMapCoordinates * Map.Width / WorldMap.Size;
        Canvas.SetLeft(element, place.X - element.Width / 2);
        Canvas.SetTop(element, place.Y - element.Marker.Height / 2);
        Map.Children.Add(element);
        element.OnRegionSelected += selected => OnRegionSelected?.Invoke(selected);
        element.Init(region, canInteract);
    }
}
