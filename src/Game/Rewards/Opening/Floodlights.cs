using Avalonia;
using Avalonia.Controls;
using Avalonia.Media;
using Velmora.Game.UI;

namespace Velmora.Game.Rewards;

/// <summary>Lamps at the edges of the stage, whose beams meet at the card.</summary>
public sealed class Floodlights : Control
{
    const double BeamWidth = 520;
    const double LampSize = 260;
    const double WidestSweep = 0.5;
    const int Cones = 6;

    /// <summary>In the order in which they are lit.</summary>
    static readonly Point[] Lamps = [new(70, 2330), new(1370, 2330), new(50, 190), new(1390, 190), new(-10, 1500), new(1450, 1500)];

    static readonly IBrush Filament = CardLook.Shine(Colors.White);

    int _lit;
    Color _color;
    double _strength, _astray, _phase;

    public Floodlights() => IsHitTestVisible = false;

    public Point Target { get; set; }

    public static Point PlaceOf(int lamp) => Lamps[lamp];

    /// <param name="strength">From 0 to 1.</param>
    public void Show(int lit, Color color, double strength)
    {
        if ((lit, color, strength) == (_lit, _color, _strength)) return;
        (_lit, _color, _strength) = (lit, color, strength);
        InvalidateVisual();
    }

    /// <summary>The beams search the night, each in its own time.</summary>
    /// <param name="astray">From 0, where all meet at the card, to 1.</param>
    public void Sweep(double astray, double phase)
    {
        (_astray, _phase) = (astray, phase);
        InvalidateVisual();
    }

    public override void Render(DrawingContext context)
    {
        if (_strength <= 0) return;
        var halo = CardLook.Shine(Faded(1));
        foreach (var (number, lamp) in Lamps.Take(_lit).Index())
        {
            DrawBeam(context, lamp, WidestSweep * _astray * Math.Sin(_phase + number / 2 * 2) * (number % 2 == 0 ? 1 : -1));
            context.DrawEllipse(halo, null, lamp, LampSize, LampSize);
            context.DrawEllipse(Filament, null, lamp, LampSize * 0.4 * _strength, LampSize * 0.4 * _strength);
        }
    }

    /// <summary>Narrow cones within wider ones: the edge looks soft without a blur.</summary>
    void DrawBeam(DrawingContext context, Point lamp, double turn)
    {
        var way = (Vector)(Target - lamp).Transform(Matrix.CreateRotation(turn));
        var end = lamp + way * (1.25 + 0.6 * _astray);
        var light = new LinearGradientBrush
        {
            StartPoint = new(lamp, RelativeUnit.Absolute),
            EndPoint = new(end, RelativeUnit.Absolute),
            GradientStops = { new(Faded(0.2), 0), new(Faded(0), 1) },
        };
        for (var cone = 0; cone < Cones; cone++)
        {
            var aside = new Vector(-way.Y, way.X).Normalize() * BeamWidth * (1 - 0.13 * cone);
            context.DrawGeometry(light, null, new PolylineGeometry([lamp, end + aside, end - aside], isFilled: true));
        }
    }

    Color Faded(double opacity) => new((byte)(255 * opacity * _strength), _color.R, _color.G, _color.B);
}
