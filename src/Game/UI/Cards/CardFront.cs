using Avalonia.Controls;
using Avalonia.Media;
using Velmora.Game.App;

namespace Velmora.Game.UI;

/// <summary>What lies before the footballer: the plate of his name, the card's level, its edge.</summary>
public sealed class CardFront : Control
{
    static readonly Geometry Shade = Geometry.Parse("M0,390 L480,344 V436 L0,482Z");
    static readonly Geometry Plate = Geometry.Parse("M0,482 L480,436 V680 H0Z");
    static readonly Geometry Stripe = Geometry.Parse("M0,474 L480,428 V438 L0,484Z");
    static readonly IBrush EmptyPip = CardLook.Find<IBrush>("EdgeLight")!;
    static readonly Geometry[] PipRows = [.. Enumerable.Range(0, GameConstants.Skills.MAX_LEVEL + 1).Select(DrawPips)];

    CardLook? _look;
    EditionLook? _edition;
    int _level;
    IBrush? _outline;

    /// <summary>A frame around the card, for one that is chosen, lit up or hurt.</summary>
    public IBrush? Outline
    {
        get => _outline;
        set
        {
            if (_outline == value) return;
            _outline = value;
            InvalidateVisual();
        }
    }

    public void Show(CardLook look, EditionLook? edition, int level)
    {
        if (_look == look && _edition == edition && _level == level) return;
        (_look, _edition, _level) = (look, edition, level);
        InvalidateVisual();
    }

    public override void Render(DrawingContext context)
    {
        if (_look == null) return;
        using (context.PushGeometryClip(CardParts.Inside))
        {
            context.DrawGeometry(CardParts.Shade, null, Shade);
            context.DrawGeometry(_look.Plate, null, Plate);
            context.DrawGeometry(_edition?.Stripe ?? _look.Accent, null, Stripe);
        }
        context.DrawGeometry(null, CardParts.Edge, CardParts.Inside);
        context.DrawGeometry(EmptyPip, null, PipRows[^1]);
        context.DrawGeometry(_look.Accent, null, PipRows[Math.Clamp(_level, 1, GameConstants.Skills.MAX_LEVEL)]);
        if (_look.Glints != null) context.DrawGeometry(Brushes.White, null, _look.Glints);
        if (_outline != null) context.DrawGeometry(null, new Pen(_outline, 14, lineJoin: PenLineJoin.Round), CardParts.Shape);
    }

    static Geometry DrawPips(int count) =>
        Geometry.Parse(string.Concat(Enumerable.Range(0, count).Select(i => $"M{115 + 54 * i},638 h42 l-8,14 h-42Z ")));
}
