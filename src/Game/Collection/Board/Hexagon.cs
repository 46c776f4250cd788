using Avalonia;
using Avalonia.Animation.Easings;
using Avalonia.Controls;
using Avalonia.Input;
using Avalonia.Media;
using Velmora.Game.Backend;
using Velmora.Game.Framework;

namespace Velmora.Game.Collection;

/// <summary>A piece of the board: its background is the colour of its face. The shape is a style of <see cref="CollectionBoard"/>.</summary>
public abstract class Hexagon : UserControl
{
    /// <summary>From the middle to a corner, with the gap to the next piece.</summary>
    public const double Radius = 250;

    [Inject] readonly Frames _frames = null!;

    readonly ScaleTransform _size = new();

    protected Hexagon() => (RenderTransform, Opacity) = (_size, 0);

    public Tile Tile { get; protected set; } = new();

    /// <summary>Of its middle, on the board.</summary>
    public Point Position { get; set; }

    public ParticleLayer Effects { protected get; set; } = null!;

    public bool IsComingSoon => Tile.Status == ETileStatus.COMING_SOON;

    /// <summary>Comes out of the ground.</summary>
    public async Task Appear(TimeSpan delay)
    {
        if (delay > TimeSpan.Zero) await _frames.Delay(delay.TotalSeconds, this.LifetimeToken());
        await Tween(0, 1, Durations.Move, new BackEaseOut(), share => (_size.ScaleX, _size.ScaleY, Opacity) = (0.4 + 0.6 * share, 0.4 + 0.6 * share, Math.Min(1, share)));
    }

    /// <summary>Rises, turns over and lands with its new face, which it gets while it stands on edge.</summary>
    protected async Task TurnOver(Action changeFace)
    {
        ZIndex = 1;
        await Tween(0, 1, Durations.Move, new CubicEaseIn(), OnEdge);
        changeFace();
        await Tween(1, 0, Durations.Reveal, new BackEaseOut(), OnEdge);
        ZIndex = 0;

        void OnEdge(double share) => (_size.ScaleX, _size.ScaleY) = (1 - share, 1 + 0.2 * Math.Abs(share));
    }

    protected void Play(ParticleBurst burst) => Effects.Play(burst, Position - (Vector)Effects.Bounds.Position);

    protected void Paint(Color material) => Background = new SolidColorBrush(material).ToImmutable();

    protected override void OnPointerPressed(PointerPressedEventArgs e) => Classes.Set("pressed", e.Properties.IsLeftButtonPressed);

    protected override void OnPointerReleased(PointerReleasedEventArgs e) => Classes.Remove("pressed");

    protected override void OnPointerCaptureLost(PointerCaptureLostEventArgs e) => Classes.Remove("pressed");

    Task Tween(double from, double to, TimeSpan length, Easing easing, Action<double> set) => _frames.TweenAsync(from, to, length, set, easing, this.LifetimeToken());
}
