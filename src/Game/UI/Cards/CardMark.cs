using Avalonia;
using Avalonia.Media;

namespace Velmora.Game.UI;

/// <summary>A round mark on the card's upper edge: can be upgraded, wanted by a set, belongs to a league.</summary>
public sealed record CardMark
{
    public IBrush? Fill { get; init; }

    /// <summary>Stands in the place of the round plate.</summary>
    public IImage? Picture { get; init; }

    public Geometry? Icon { get; init; }
    public IBrush Ink { get; init; } = Brushes.White;

    /// <summary>Stands beside the icon, and makes the mark longer.</summary>
    public int? Count { get; init; }
}

static class IconDrawing
{
    /// <summary>Draws an icon's outline as large as fits into a square.</summary>
    public static void DrawIcon(this DrawingContext context, Geometry icon, IBrush ink, Point middle, double size)
    {
        var bounds = icon.Bounds;
        var scale = size / Math.Max(bounds.Width, bounds.Height);
        using (context.PushTransform(Matrix.CreateTranslation(-bounds.Center) * Matrix.CreateScale(scale, scale) * Matrix.CreateTranslation(middle)))
            context.DrawGeometry(ink, null, icon);
    }
}
