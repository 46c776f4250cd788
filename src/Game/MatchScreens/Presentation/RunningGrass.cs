using Avalonia;
using Avalonia.Controls;
using Avalonia.Media;
using Avalonia.Media.Immutable;

namespace Velmora.Game.MatchScreens;

/// <summary>Mown stripes that come from the horizon at the upper edge and run through under the ball.</summary>
public sealed class RunningGrass : Control
{
    const int Stripes = 7;

    /// <summary>How many stripes have passed.</summary>
    public double Way
    {
        get;
        set
        {
            field = value;
            InvalidateVisual();
        }
    }

    public override void Render(DrawingContext context)
    {
        for (var stripe = -1; stripe < Stripes; stripe++)
        {
            var nearness = (stripe + Way % 1) / Stripes;
            var (top, bottom) = (Depth(nearness), Depth(nearness + 0.5 / Stripes));
            context.FillRectangle(new ImmutableSolidColorBrush(Colors.MediumSeaGreen, 0.16 * Math.Clamp(nearness * 2, 0, 1)), new Rect(0, top, Bounds.Width, bottom - top));
        }
    }

    double Depth(double nearness) => Bounds.Height * Math.Pow(Math.Clamp(nearness, 0, 1), 2.2);
}
