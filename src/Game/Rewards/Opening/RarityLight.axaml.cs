using Avalonia;
using Avalonia.Controls;
using Avalonia.Media;

namespace Velmora.Game.Rewards;

/// <summary>The light behind a card, spreading from the point where this control stands: a glow in the colour of its rarity, and rays.</summary>
public partial class RarityLight : Canvas
{
    const int RayCount = 12;
    const double Reach = 1700;

    readonly RotateTransform _turn = new();
    Color _color;

    public RarityLight()
    {
        InitializeComponent();
        Rays.Data = DrawRays();
        Rays.RenderTransform = _turn;
    }

    /// <summary>Degrees by which the rays are turned.</summary>
    public double Turn { get => _turn.Angle; set => _turn.Angle = value; }

    /// <summary>Both strengths go from 0 to 1.</summary>
    public void Show(Color color, double glow, double rays)
    {
        if (color != _color)
        {
            _color = color;
            Glow.Fill = Fading(color, 0.32);
            Rays.Fill = Fading(color, 0.4);
        }
        // the brushes fade, not the shapes: that needs no layer
        ((Brush)Glow.Fill!).Opacity = glow;
        ((Brush)Rays.Fill!).Opacity = 0.7 * rays;
        Rays.IsVisible = rays > 0;
    }

    static RadialGradientBrush Fading(Color color, double halfWay) => new()
    {
        GradientStops = { new(color, 0), new(new Color((byte)(255 * halfWay), color.R, color.G, color.B), 0.5), new(new Color(0, color.R, color.G, color.B), 1) },
    };

    static StreamGeometry DrawRays()
    {
        var rays = new StreamGeometry();
        using var pen = rays.Open();
        for (var ray = 0; ray < RayCount; ray++)
        {
            var width = ray % 2 == 0 ? 0.24 : 0.12;
            pen.BeginFigure(new(Reach, Reach));
            pen.LineTo(Edge(ray - width));
            pen.LineTo(Edge(ray + width));
            pen.EndFigure(true);
        }
        return rays;

        static Point Edge(double ray) => new(Reach * (1 + Math.Cos(ray * Math.Tau / RayCount)), Reach * (1 + Math.Sin(ray * Math.Tau / RayCount)));
    }
}
