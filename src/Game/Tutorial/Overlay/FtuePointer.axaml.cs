using Avalonia;
using Avalonia.Controls;
using Avalonia.Media;
using Velmora.Game.Framework;

namespace Velmora.Game.Tutorial;

/// <summary>The hand that shows where to press. It taps for a while and then rests on its target.</summary>
public partial class FtuePointer : Canvas, IDisposable
{
    const int Taps = 12;
    const double Lean = -24, Lift = 54;

    /// <summary>The room that the hand needs beside and below its tip.</summary>
    static readonly Size Reach = new(280, 300);

    [Inject] readonly Frames _frames = null!;

    IDisposable? _motion;

    /// <summary>Counted in taps, from the moment when the hand came.</summary>
    double _time;

    public FtuePointer()
    {
        InitializeComponent();
        Pose(lift: 0, ripple: 1);
    }

    public double Size { get; set; } = 1;

    public bool IsUpsideDown { get; set; }

    /// <summary>In the hand's own units.</summary>
    public Point TipPosition { get; private set; }

    /// <summary>The tip lies off the target's middle, so that its label can still be read; the hand comes from where there is room.</summary>
    public void PointAt(Rect target, Size stage)
    {
        var offset = new Vector(Math.Min(target.Width * 0.3, 260), Math.Min(target.Height * 0.2, 80));
        var across = target.Center.X + offset.X + Reach.Width > stage.Width ? -1 : 1;
        var down = IsUpsideDown || target.Center.Y + offset.Y + Reach.Height > stage.Height ? -1 : 1;
        Put(target.Center + new Vector(offset.X * across, offset.Y * down), across, down);
    }

    /// <summary>With the finger down.</summary>
    public void Carry(Point place)
    {
        Rest();
        Put(place, 1, 1);
    }

    public void Show(bool isShown)
    {
        if (isShown == IsVisible) return;
        IsVisible = isShown;
        if (isShown) Play();
        else Rest();
    }

    /// <summary>One that is tapping goes on as it is.</summary>
    public void Play()
    {
        if (_motion != null || Durations.Feast <= TimeSpan.Zero) return;
        _time = 0;
        _motion = _frames.OnAnimate(Move);
        Pose(lift: 3, ripple: 1);
        Tip.Opacity = 0;
    }

    /// <summary>Taps now, and as often again.</summary>
    public void Insist()
    {
        Play();
        _time = 1.2;
    }

    public void Dispose() => Rest();

    void Put(Point tip, int across, int down)
    {
        var place = Matrix.CreateScale(Size * across, Size * down) * Matrix.CreateTranslation(TipPosition = tip);
        if (Tip.RenderTransform?.Value != place) Tip.RenderTransform = new MatrixTransform(place);
    }

    void Rest()
    {
        _motion?.Dispose();
        _motion = null;
        Tip.Opacity = 1;
        Pose(lift: 0, ripple: 1);
    }

    /// <summary>A tap: quickly down, a moment there while the ring spreads, slowly up.</summary>
    void Move()
    {
        const double Down = 0.3, Up = 0.45;
        _time += Durations.Feast > TimeSpan.Zero ? _frames.Delta / Durations.Feast.TotalSeconds * 1.15 : Taps + 1;
        var beat = _time % 1;
        var lift = beat < Down ? (_time < 1 ? 3 : 1) * Math.Cos(beat / Down * Math.PI / 2) : beat < Up ? 0 : (1 - Math.Cos((beat - Up) / (1 - Up) * Math.PI)) / 2;
        Tip.Opacity = Math.Min(1, _time * 6);
        Pose(_time > Taps - 1 + Down ? 0 : lift, ripple: beat < Down ? 1 : (beat - Down) / (1 - Down));
        if (_time >= Taps) Rest();
    }

    void Pose(double lift, double ripple)
    {
        var size = 0.94 + 0.08 * lift;
        var held = Matrix.CreateScale(size, size) * Matrix.CreateTranslation(0, Lift * lift) * Matrix.CreateRotation(Matrix.ToRadians(Lean));
        Glove.RenderTransform = new MatrixTransform(held);
        Shadow.RenderTransform = new MatrixTransform(held * Matrix.CreateTranslation(6 + 8 * lift, 12 + 16 * lift));
        var spread = 1.2 - Math.Pow(1 - ripple, 3);
        (Ripple.Opacity, Ripple.RenderTransform) = (1 - ripple, new ScaleTransform(spread, spread));
    }
}
