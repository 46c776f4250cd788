/*
 * Draws the season's points as a row of stones, from the two numbers that Show stores before it
 * asks for a redraw.
 */
using Avalonia;
using Avalonia.Controls;
using Avalonia.Media;

namespace Velmora.Game.Seasons;

/// <summary>A slanted stone for each point of the season; those that are won are lit.</summary>
public sealed class SeasonPointsBar : Control
{
    const double Gap = 6, Slant = -14;

    int _divisions, _progress;

    public void Show(int progress, int divisions)
    {
        (_progress, _divisions) = (progress, divisions);
        InvalidateVisual();
    }

    public override void Render(DrawingContext context)
    {
        // At a width of 600 and 20 points each stone gets 30: 24 drawn and 6 left as gap.
        var (lit, dark, width) = (this.FindResource("Flood") as IBrush, this.FindResource("Hairline") as IBrush, Bounds.Width / _divisions);
        // Skews around the middle height, so the row leans without drifting sideways.
        using var cut = context.PushTransform(Matrix.CreateTranslation(0, -Bounds.Height / 2) * Matrix.CreateSkew(Matrix.ToRadians(Slant), 0) * Matrix.CreateTranslation(0, Bounds.Height / 2));
        for (var point = 0; point < _divisions; point++)
            context.DrawRectangle(point < _progress ? lit : dark, null, new Rect(point * width, 0, width - Gap, Bounds.Height), Gap, Gap);
    }
}
