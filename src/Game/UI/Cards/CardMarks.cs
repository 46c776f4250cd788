/*
 * Draws a row of round marks, each with an optional picture, icon and count. Show keeps the list
 * and asks for a redraw when its content differs. Render first measures the whole row, then
 * derives a scale and a left edge from Room, and last walks through the marks from left to right.
 * Extra is used for the measuring, the plates and the steps alike, so the three agree on how long
 * a mark is.
 */
using System.Globalization;
using Avalonia;
using Avalonia.Controls;
using Avalonia.Controls.Documents;
using Avalonia.Media;

namespace Velmora.Game.UI;

/// <summary>The card's marks, side by side.</summary>
public sealed class CardMarks : Control
{
    /// <summary>When set, the row begins where a single mark would, and shrinks to this width: it stays off a rating that is large.</summary>
    public static readonly StyledProperty<double?> RoomProperty = AvaloniaProperty.Register<CardMarks, double?>(nameof(Room));

    const double Radius = 38, Step = 84, CountWidth = 44;

    static readonly BoxShadows Shadow = BoxShadows.Parse("0 3 20 0 #99000000");
    static readonly Pen Edge = new(Brushes.White, 5);

    IReadOnlyList<CardMark> _marks = [];

    static CardMarks() => AffectsRender<CardMarks>(RoomProperty);

    public double? Room { get => GetValue(RoomProperty); set => SetValue(RoomProperty, value); }

    public void Show(IReadOnlyList<CardMark> marks)
    {
        // Marks are records and compare by value, so an equal new list causes no redraw. The list
        // itself is kept, so a change needs a new list, not an edit of the old one.
        if (_marks.SequenceEqual(marks)) return;
        _marks = marks;
        InvalidateVisual();
    }

    public override void Render(DrawingContext context)
    {
        if (_marks.Count == 0) return;
        // Two marks, one of them with a count, take 76 + 84 + 44 = 204.
        var width = 2 * Radius + (_marks.Count - 1) * Step + _marks.Sum(Extra);
        // Without Room the division gives null and the scale is 1. A Room of 102 for a width of
        // 204 gives 0.5, and a row that fits is not enlarged.
        var scale = Math.Min(1, Room / width ?? 1);
        // Without Room the row is centred; with it, the row starts one radius left of the middle,
        // as a single mark would.
        var left = Bounds.Width / 2 - (Room == null ? width / 2 : Radius);
        // Scaling comes before the move, so the left edge stays in the control's own units.
        using var placed = context.PushTransform(Matrix.CreateScale(scale, scale) * Matrix.CreateTranslation(left, 0));
        var x = Radius;
        foreach (var mark in _marks)
        {
            var middle = new Point(x, Radius);
            // The edge is 5 thick and half of it falls outside the shape, so 2.5 less keeps the
            // mark within its radius.
            var circle = new Rect(middle, default(Size)).Inflate(Radius - 2.5);
            if (mark.Picture != null) context.DrawImage(mark.Picture, circle.Inflate(12));
            else context.DrawRectangle(mark.Fill, Edge, new RoundedRect(circle.WithWidth(circle.Width + Extra(mark)), Radius), Shadow);
            if (mark.Icon != null) context.DrawIcon(mark.Icon, mark.Ink, middle, 40);
            if (mark.Count is { } count) DrawCount(context, count, mark.Ink, middle.WithX(x + CountWidth));
            x += Step + Extra(mark);
        }
    }

    /// <summary>
    /// Only null means no count; a count of 0 is drawn and takes its room.
    /// </summary>
    static double Extra(CardMark mark) => mark.Count == null ? 0 : CountWidth;

    void DrawCount(DrawingContext context, int count, IBrush ink, Point middle)
    {
        var face = new Typeface(TextElement.GetFontFamily(this), weight: FontWeight.Bold);
        // Two digits or more get the smaller size to fit the same width.
        var text = new FormattedText($"{count}", CultureInfo.InvariantCulture, FlowDirection.LeftToRight, face, count < 10 ? 50 : 36, ink);
        // Text is placed by its upper left corner, so half its size is taken off to centre it.
        context.DrawText(text, middle - new Vector(text.Width, text.Height) / 2);
    }
}
