/*
 * Darkens the stage except for a lit frame around a target. Show stores what is wanted and starts
 * a motion that calls Move; Move brings darkness and focus closer to it and asks for a redraw, and
 * Render paints their present values. The motion ends itself once both have arrived, and the
 * picture stays as it is until Show starts another.
 */
using Avalonia;
using Avalonia.Controls;
using Avalonia.Media;
using Velmora.Game.Framework;

namespace Velmora.Game.Tutorial;

/// <summary>Turns the lights down on the whole stage, and leaves one on the target.</summary>
public sealed class FtueSpotlight : Control, IDisposable
{
    const double Halo = 22, Edge = 6;

    /// <summary>The light begins this much wider, and closes in.</summary>
    const double Opening = 260;

    [Inject] readonly Frames _frames = null!;

    IDisposable? _motion;
    Rect? _target;
    double _corner;
    double _darkness, _wantedDarkness;

    /// <summary>From 0, when a target comes, to 1.</summary>
    double _focus;

    public FtueSpotlight() => IsHitTestVisible = false;

    public Color Shade { get; set; }

    public Color Light { get; set; }

    public void Show(double darkness, Rect? target, double corner)
    {
        if (darkness == _wantedDarkness && target == _target) return;
        // A light that is already on keeps its focus and jumps to the new target; one that comes
        // out of nothing closes in from wide.
        if (_target == null) _focus = 0;
        (_wantedDarkness, _target, _corner) = (darkness, target, corner);
        _motion ??= _frames.OnAnimate(Move);
    }

    public void Dispose()
    {
        _motion?.Dispose();
        _motion = null;
    }

    public override void Render(DrawingContext context)
    {
        var shade = new SolidColorBrush(Shade, _darkness);
        var stage = new Rect(Bounds.Size);
        if (_target is not { } target)
        {
            if (_darkness > 0) context.FillRectangle(shade, stage);
            return;
        }
        // Falls from 282 at focus 0 over 54.5 at 0.5 to 22 at 1: the frame closes fast, then
        // settles.
        var margin = Halo + Opening * Math.Pow(1 - _focus, 3);
        // at the stage's edge the frame closes, too
        var lit = target.Inflate(margin).Intersect(stage.Deflate(Edge / 2));
        // Half the shorter side is the limit: ViewFtue gives double.MaxValue for a hexagon, which
        // then gets fully rounded ends.
        var corner = Math.Min(_corner + margin, Math.Min(lit.Width, lit.Height) / 2);
        // Even-odd leaves the inner rectangle unpainted, since it lies in both.
        if (_darkness > 0)
            context.DrawGeometry(shade, null, new GeometryGroup { FillRule = FillRule.EvenOdd, Children = [new RectangleGeometry(stage), new RectangleGeometry(lit, corner, corner)] });
        var glow = new BoxShadow { Blur = 56, Spread = 6, Color = Color.FromArgb((byte)(150 * _focus), Light.R, Light.G, Light.B) };
        context.DrawRectangle(null, new Pen(new SolidColorBrush(Light, _focus), Edge), new RoundedRect(lit, corner), new BoxShadows(glow));
    }

    void Move()
    {
        // Without animation, a step of 2 brings focus to its end in a single frame, as 2 * 0.6 is
        // above 1.
        var step = Durations.Move > TimeSpan.Zero ? _frames.Delta / Durations.Move.TotalSeconds : 2;
        _darkness += Math.Clamp(_wantedDarkness - _darkness, -step, step);
        _focus = Math.Min(1, _focus + step * 0.6);
        InvalidateVisual();
        if (_focus == 1 && Math.Abs(_darkness - _wantedDarkness) < 0.001) Dispose();
    }
}
