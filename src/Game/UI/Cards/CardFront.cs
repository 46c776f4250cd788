/*
 * Draws the layers in front of the footballer, in the fixed coordinates of a card 480 wide and 680
 * high. Show and the three properties only store values and ask for a redraw when one differs;
 * Render does the rest. Its order matters, since each layer covers the ones before it. The shapes,
 * the pip rows and the grey picture are static, so all cards share them.
 */
using Avalonia;
using Avalonia.Controls;
using Avalonia.Media;
using Avalonia.Media.Imaging;
using Material.Icons;
using Velmora.Game.App;

namespace Velmora.Game.UI;

/// <summary>What lies before the footballer: the plate of his name, the card's level, its edition's logo, its edge.</summary>
public sealed class CardFront : Control
{
    static readonly Geometry Shade = Geometry.Parse("M0,390 L480,344 V436 L0,482Z");
    static readonly Geometry Plate = Geometry.Parse("M0,482 L480,436 V680 H0Z");
    static readonly Geometry Stripe = Geometry.Parse("M0,474 L480,428 V438 L0,484Z");
    static readonly Geometry Arrow = new IconExtension(MaterialIconKind.ChevronDoubleUp).ProvideValue();
    static readonly Point ArrowPlace = new(84, 326), LogoPlace = new(76, 432);
    /// <summary>
    /// Made when the first grey card is drawn, then kept for all of them.
    /// </summary>
    static readonly Lazy<Bitmap> Grey = new(DrawGrey);
    static readonly IBrush EmptyPip = CardLook.Find<IBrush>("EdgeLight")!;
    /// <summary>
    /// The index is the number of pips in the row, so row 0 is empty and the last row holds all of
    /// them.
    /// </summary>
    static readonly Geometry[] PipRows = [.. Enumerable.Range(0, GameConstants.Skills.MAX_LEVEL + 1).Select(DrawPips)];

    CardLook? _look;
    EditionLook? _edition;
    int _level;

    /// <summary>A frame around the card, for one that is chosen, lit up or hurt.</summary>
    public IBrush? Outline { get; set => Change(ref field, value); }

    /// <summary>Tells of a boosted overall rating where there is no room for the number.</summary>
    public bool HasBoostArrow { get; set => Change(ref field, value); }

    /// <summary>Takes the colours out of itself and all that lies behind.</summary>
    public bool IsGrey { get; set => Change(ref field, value); }

    public void Show(CardLook look, EditionLook? edition, int level)
    {
        if (_look == look && _edition == edition && _level == level) return;
        (_look, _edition, _level) = (look, edition, level);
        InvalidateVisual();
    }

    public override void Render(DrawingContext context)
    {
        // Nothing is drawn until Show has given a look.
        if (_look == null) return;
        // The plate and its bands run to the full width of 480, so the clip has to cut them to the
        // card's inner shape.
        using (context.PushGeometryClip(CardParts.Inside))
        {
            context.DrawGeometry(CardParts.Shade, null, Shade);
            context.DrawGeometry(_look.Plate, null, Plate);
            context.DrawGeometry(_edition?.Stripe ?? _look.Accent, null, Stripe);
        }
        context.DrawGeometry(null, CardParts.Edge, CardParts.Inside);
        // The full row goes down first in the empty colour, and the reached levels are painted
        // over it. The level is clamped, so 0 still fills one pip.
        context.DrawGeometry(EmptyPip, null, PipRows[^1]);
        context.DrawGeometry(_look.Accent, null, PipRows[Math.Clamp(_level, 1, GameConstants.Skills.MAX_LEVEL)]);
        if (_look.Glints != null) context.DrawGeometry(Brushes.White, null, _look.Glints);
        if (HasBoostArrow) context.DrawIcon(Arrow, _look.BoostInk, ArrowPlace, 76);
        // The logo is drawn with the stripe's brush, so an edition needs both to get one.
        if (_edition is { Logo: { } logo, Stripe: { } ink })
        {
            context.DrawEllipse(_look.Plate, new Pen(ink, 5), LogoPlace, 42, 42);
            context.DrawIcon(logo, ink, LogoPlace, 50);
        }
        // The grey acts on what is already drawn, so the outline comes after it and keeps its
        // colour.
        if (IsGrey) TakeColours(context);
        if (Outline != null) context.DrawGeometry(null, new Pen(Outline, 14, lineJoin: PenLineJoin.Round), CardParts.Shape);
    }

    /// <summary>
    /// The setters pass their own backing field by reference, so the new value is stored here, and
    /// an equal one costs no redraw.
    /// </summary>
    void Change<T>(ref T part, T value)
    {
        if (EqualityComparer<T>.Default.Equals(part, value)) return;
        part = value;
        InvalidateVisual();
    }

    /// <summary>Only a picture can be blended.</summary>
    static void TakeColours(DrawingContext context)
    {
        // Saturation blending keeps the lightness of what lies below and takes the saturation of
        // the picture, which is none for grey. The clip holds it to the card's outer shape.
        using (context.PushGeometryClip(CardParts.Shape))
        using (context.PushRenderOptions(new() { BitmapBlendingMode = BitmapBlendingMode.Saturation }))
            context.DrawImage(Grey.Value, CardParts.Shape.Bounds);
    }

    static Bitmap DrawGrey()
    {
        // One pixel is enough, as the picture has a single colour and is stretched over the card.
        var grey = new RenderTargetBitmap(new(1, 1));
        using var canvas = grey.CreateDrawingContext();
        canvas.FillRectangle(Brushes.Gray, new(0, 0, 1, 1));
        return grey;
    }

    /// <summary>
    /// Pips start 54 apart, at 115, 169 and so on. Each is 42 wide and leans 8 to the left at its
    /// foot, which leaves a gap of 12.
    /// </summary>
    static Geometry DrawPips(int count) =>
        Geometry.Parse(string.Concat(Enumerable.Range(0, count).Select(i => $"M{115 + 54 * i},638 h42 l-8,14 h-42Z ")));
}
