/*
 * Draws everything behind the footballer, from the shadow and the frame up to the foil. Show
 * stores the look and the edition, while Light and HasShadow are styled properties that cause a
 * redraw by themselves. Render turns Light into a gradient band and lays it over both the rim and
 * the pattern, so they shine at the same place. The brush for the resting light is shared by all
 * cards.
 */
using Avalonia;
using Avalonia.Controls;
using Avalonia.Media;
using Avalonia.Media.Immutable;

namespace Velmora.Game.UI;

/// <summary>What lies behind the footballer: frame, pattern and light. Drawn by one control, since a list has many cards.</summary>
public sealed class CardGround : Control
{
    /// <summary>Where the light band stands when nothing moves it.</summary>
    public const double RestingLight = 0.36;

    /// <summary>0 left of the card, 1 right of it.</summary>
    public static readonly StyledProperty<double> LightProperty = AvaloniaProperty.Register<CardGround, double>(nameof(Light), RestingLight);

    public static readonly StyledProperty<bool> HasShadowProperty = AvaloniaProperty.Register<CardGround, bool>(nameof(HasShadow), true);

    static readonly BoxShadows Shadow = BoxShadows.Parse("0 0 60 46 #B3000000");
    static IBrush? _restingFoil;

    CardLook? _look;
    EditionLook? _edition;

    /// <summary>
    /// Only the two properties are covered here; the look and the edition are plain fields, so Show
    /// must ask for the redraw itself.
    /// </summary>
    static CardGround() => AffectsRender<CardGround>(LightProperty, HasShadowProperty);

    public double Light { get => GetValue(LightProperty); set => SetValue(LightProperty, value); }

    public bool HasShadow { get => GetValue(HasShadowProperty); set => SetValue(HasShadowProperty, value); }

    public void Show(CardLook look, EditionLook? edition)
    {
        if (_look == look && _edition == edition) return;
        (_look, _edition) = (look, edition);
        InvalidateVisual();
    }

    public override void Render(DrawingContext context)
    {
        if (_look == null) return;
        // The exact comparison works because the default and the reset use the same constant.
        // Cards at rest then reuse one brush, and any other light gets a new one for each drawing.
        var foil = Light == RestingLight ? _restingFoil ??= CatchLight(Light) : CatchLight(Light);
        // Without a fill or a pen, the rectangle adds only its box shadow. The next line draws the
        // glow in the same way.
        if (HasShadow) context.DrawRectangle(null, null, new RoundedRect(new Rect(40, 88, 400, 560), 60), Shadow);
        context.DrawRectangle(null, null, new RoundedRect(new Rect(20, 20, 440, 640), 28, 80, 28, 80), _look.Glow);
        context.DrawGeometry(_look.Frame, null, CardParts.Shape);
        if (_look.Polish > 0)
            using (context.PushOpacity(_look.Polish)) context.DrawGeometry(CardParts.Polish, null, CardParts.Rim);
        using (context.PushOpacity(_look.Foil)) context.DrawGeometry(foil, null, CardParts.Rim);
        // This clip lasts to the end of the method, so the shadow, the glow and the rim must be
        // drawn before it.
        using var inside = context.PushGeometryClip(CardParts.Inside);
        context.DrawRectangle(_look.Face, null, new Rect(0, 0, 480, 680));
        context.DrawGeometry(_look.PatternFill, null, _look.Pattern);
        context.DrawEllipse(_edition?.Beam ?? _look.Beam, null, new Point(260, 240), 280, 280);
        context.DrawRectangle(CardParts.Vignette, null, new Rect(0, 0, 480, 480));
        using (context.PushOpacity(_look.Foil)) context.DrawGeometry(foil, null, _look.Pattern);
    }

    /// <summary>A brush that can change listens to its stops, and they would keep each frame's brush for good.</summary>
    static ImmutableLinearGradientBrush CatchLight(double light)
    {
        // Stretches the light's range so that the band can leave the card on both sides. Light 0
        // puts its middle at -0.3 and light 1 at 1.3, each 0.3 beyond an edge, which is half the
        // band's width. The resting 0.36 gives 0.276.
        var middle = light * 1.6 - 0.3;
        return new(CardParts.Foil, startPoint: new(middle - 0.3, 0.4, RelativeUnit.Relative), endPoint: new(middle + 0.3, 0.6, RelativeUnit.Relative));
    }
}
