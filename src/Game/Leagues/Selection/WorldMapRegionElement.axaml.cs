using Avalonia.Animation.Easings;
using Avalonia.Controls;
using Avalonia.Media;
using Velmora.Game.App;
using Velmora.Game.Framework;
using Velmora.Game.UI;

namespace Velmora.Game.Leagues;

/// <summary>A region's pin on the map, with the number of its leagues that are open. That of an open region hops now and then.</summary>
public partial class WorldMapRegionElement : UserControl
{
    /// <summary>All regions may be open, and the map must still be at rest most of the time.</summary>
    const double LeastRest = 20, MostRest = 40;

    [Inject] readonly LeagueService _leagues = null!;
    [Inject] readonly Frames _frames = null!;

    readonly ScaleTransform _size = new();
    readonly TranslateTransform _hop = new();

    Animator _animator = null!;

    public WorldMapRegionElement()
    {
        InitializeComponent();
        Marker.RenderTransform = new TransformGroup { Children = { _size, _hop } };
        Region.Click += (_, _) => Detached.Run(Select);
    }

    public event Action<RegionConfig>? OnRegionSelected;

    public RegionConfig Config { get; private set; } = null!;

    public void Init(RegionConfig region, bool canInteract)
    {
        (Config, _animator) = (region, new(this, _frames));
        var leagues = region.Leagues.FindAll(league => league.IsSelectable);
        var isUnlocked = _leagues.IsRegionUnlocked(region);
        RegionName.SetTerm("Leagues/" + region.NameLocalizationKey);
        Progression.Text = $"{leagues.Count(_leagues.IsLeagueUnlocked)}/{leagues.Count}";
        if (!isUnlocked && leagues.Min(league => league.ClubLevelToUnlock) is { } level) Condition.SetTerm("Leagues/Requirements/ClubLevel", ("PARAM_VALUE", level));
        else Condition.SetTerm("Leagues/Menu/Region_Leagues");
        Region.IsEnabled = isUnlocked && canInteract;
        _animator.Set("IsActive", isUnlocked);
        Detached.Run(Region.IsEnabled ? Invite : Hop);
    }

    async Task Invite()
    {
        await _animator.PlayAsync("In", Durations.Reveal, share => _size.ScaleX = _size.ScaleY = new BackEaseOut().Ease(share), _frames);
        while (true)
        {
            await _frames.Delay(double.Lerp(LeastRest, MostRest, Random.Shared.NextDouble()), this.LifetimeToken());
            await Hop();
        }
    }

    Task Hop() => _animator.PlayAsync("IdleBreak", Durations.Reveal, share => _hop.Y = -24 * Math.Sin(Math.PI * share), _frames);

    async Task Select()
    {
        await _animator.PlayAsync("Selected", Durations.Quick, share => _size.ScaleX = _size.ScaleY = 1 + 0.25 * Math.Sin(Math.PI * share), _frames);
        if (this.IsAlive()) OnRegionSelected?.Invoke(Config);
    }
}
