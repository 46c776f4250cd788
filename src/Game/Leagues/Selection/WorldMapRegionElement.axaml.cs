using Avalonia.Animation.Easings;
using Avalonia.Controls;
using Avalonia.Media;
using Velmora.Game.App;
using Velmora.Game.Daily;
using Velmora.Game.Framework;
using Velmora.Game.UI;

namespace Velmora.Game.Leagues;

/// <summary>
/// A region's pin on the map, with the number of its leagues that are open. One that can be pressed hops now and then: an open region is chosen,
/// and one that the club has earned leads to the reward that opens it.
/// </summary>
public partial class WorldMapRegionElement : UserControl
{
    /// <summary>All regions may be open, and the map must still be at rest most of the time.</summary>
    const double LeastRest = 20, MostRest = 40;

    [Inject] readonly LeagueService _leagues = null!;
    [Inject] readonly ClubProgressionService _club = null!;
    [Inject] readonly Frames _frames = null!;

    readonly ScaleTransform _size = new();
    readonly TranslateTransform _hop = new();

    Animator _animator = null!;

    /// <summary>The club level that opens the region, as long as it is locked.</summary>
    int? _level;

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
        _level = isUnlocked ? null : leagues.Min(league => league.ClubLevelToUnlock);
        if (_level is { } level) Condition.SetTerm("Leagues/Requirements/ClubLevel", ("PARAM_VALUE", level));
        else Condition.SetTerm("Leagues/Menu/Region_Leagues");
        Earned.IsVisible = _club.HasReached(_level);
        Region.IsEnabled = canInteract && (isUnlocked || Earned.IsVisible);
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
        if (!this.IsAlive()) return;
        if (_level is { } level) _club.OpenAt(level);
        else OnRegionSelected?.Invoke(Config);
    }
}
