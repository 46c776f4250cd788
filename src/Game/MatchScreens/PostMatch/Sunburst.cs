/*
 * Draws a disc with triangular rays around it, all in the Glow brush; the rays are built once for
 * a radius of 1 and scaled to the control at each render.
 */
using Avalonia;
using Avalonia.Controls;
using Avalonia.Media;

namespace Velmora.Game.MatchScreens;

/// <summary>Golden rays behind a winner.</summary>
public sealed class Sunburst : Control
{
    /// <summary>Turned by this many degrees it looks the same again.</summary>
    public const double Period = 20;

    /// <summary>
    /// With a Period of 20 there are 18 rays, each 10 degrees wide with a gap of 10: ray 1 has its
    /// tips at 20 and 30 degrees.
    /// </summary>
    static readonly Geometry Rays = new PolylineGeometry(
        Enumerable.Range(0, (int)(360 / Period)).SelectMany(ray => new[] { default, Tip(ray * Period), Tip((ray + 0.5) * Period) }), isFilled: true);

    public override void Render(DrawingContext context)
    {
        var glow = this.FindResource("Glow") as IBrush;
        var (middle, radius) = (new Rect(Bounds.Size).Center, Bounds.Width / 2);
        context.DrawEllipse(glow, null, middle, radius * 0.7, radius * 0.7);
        // Scaled first, then moved; the other way round the move would be scaled too.
        using (context.PushTransform(Matrix.CreateScale(radius, radius) * Matrix.CreateTranslation(middle))) context.DrawGeometry(glow, null, Rays);
    }

    static Point Tip(double degrees) => new(Math.Cos(Matrix.ToRadians(degrees)), Math.Sin(Matrix.ToRadians(degrees)));
}
