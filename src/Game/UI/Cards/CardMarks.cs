using Avalonia;
using Avalonia.Controls;
using Avalonia.Media;

namespace Velmora.Game.UI;

/// <summary>The card's marks, side by side.</summary>
public sealed class CardMarks : Control
{
    const double Radius = 38, Step = 84;

    static readonly BoxShadows Shadow = BoxShadows.Parse("0 3 20 0 #99000000");
    static readonly Pen Edge = new(Brushes.White, 5);

    IReadOnlyList<CardMark> _marks = [];

    public void Show(IReadOnlyList<CardMark> marks)
    {
        if (_marks.SequenceEqual(marks)) return;
        _marks = marks;
        InvalidateVisual();
    }

    public override void Render(DrawingContext context)
    {
        var x = Bounds.Width / 2 - (_marks.Count - 1) * Step / 2;
        foreach (var mark in _marks)
        {
            var middle = new Point(x, Radius);
            var circle = new Rect(middle, default(Size)).Inflate(Radius - 2.5);
            if (mark.Picture != null) context.DrawImage(mark.Picture, circle.Inflate(12));
            else context.DrawRectangle(mark.Fill, Edge, new RoundedRect(circle, Radius), Shadow);
            if (mark.Icon != null) context.DrawIcon(mark.Icon, mark.Ink, middle, 40);
            x += Step;
        }
    }
}
