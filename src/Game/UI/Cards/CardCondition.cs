/*
 * Draws a round badge with an icon and a ring that is filled as far as the given share.
 * ShowStamina and ShowInjury both store their values through Show, which asks for a redraw only
 * when something changed. Render then reads the stored pair, where a missing band means an injury.
 * All places are fixed numbers around one middle point, so the drawing does not follow the
 * control's size.
 */
using Avalonia;
using Avalonia.Controls;
using Avalonia.Media;
using Material.Icons;
using Velmora.Game.App;
using Velmora.Game.Backend;

namespace Velmora.Game.UI;

/// <summary>How fit the footballer is: his stamina, or his injury.</summary>
public sealed class CardCondition : Control
{
    const double Radius = 24.5;

    static readonly Point Middle = new(34, 34);
    static readonly IBrush Ground = CardLook.Find<IBrush>("Dim")!;
    static readonly IBrush Good = CardLook.Find<IBrush>("Good")!;
    static readonly IBrush Caution = CardLook.Find<IBrush>("Caution")!;
    static readonly IBrush Warning = CardLook.Find<IBrush>("Warning")!;
    static readonly IBrush Bad = CardLook.Find<IBrush>("Bad")!;
    static readonly Geometry Bolt = new IconExtension(MaterialIconKind.LightningBolt).ProvideValue();
    static readonly Geometry Bag = new IconExtension(MaterialIconKind.MedicalBag).ProvideValue();

    (double Share, StaminaThreshold? Band) _shown;

    public void ShowStamina(double share, StaminaThreshold band) => Show(share, band);

    /// <param name="share">The part of the injury that is still to come.</param>
    public void ShowInjury(double share) => Show(share, null);

    public override void Render(DrawingContext context)
    {
        var (share, band) = _shown;
        context.DrawEllipse(Ground, null, Middle, 34, 34);
        if (band == null) context.DrawIcon(Bag, Bad, Middle, 38);
        else context.DrawIcon(Bolt, Brushes.White, Middle, 30);
        // An injury has no band, so it falls to the last case together with the lowest stamina and
        // is drawn in Bad.
        var ink = band switch { StaminaThreshold.High => Good, StaminaThreshold.MidHigh => Caution, StaminaThreshold.MidLow => Warning, _ => Bad };
        var pen = new Pen(ink, 9, lineCap: PenLineCap.Round);
        // An arc that ends where it starts draws nothing, so a full ring needs an ellipse. At 0 or
        // less only the ground and the icon remain.
        if (share >= 1) context.DrawEllipse(null, pen, Middle, Radius, Radius);
        else if (share > 0) context.DrawGeometry(null, pen, DrawArc(share));
    }

    void Show(double share, StaminaThreshold? band)
    {
        // The pair starts as (0, null), which Render already draws as an injury with an empty
        // ring, so an equal first call can return too.
        if (_shown == (share, band)) return;
        _shown = (share, band);
        InvalidateVisual();
    }

    static StreamGeometry DrawArc(double share)
    {
        var arc = new StreamGeometry();
        using var line = arc.Open();
        line.BeginFigure(Middle - new Point(0, Radius), isFilled: false);
        var (sin, cos) = Math.SinCos(2 * Math.PI * share);
        // The arc runs clockwise from the top. A share of 0.25 gives sin 1 and cos 0, so it ends
        // at (58.5, 34), right of the middle. Beyond one half the flag must choose the longer way
        // round, or 0.75 would be drawn as the short quarter.
        line.ArcTo(Middle + new Point(sin * Radius, -cos * Radius), new Size(Radius, Radius), 0, share > 0.5, SweepDirection.Clockwise);
        line.EndFigure(isClosed: false);
        return arc;
    }
}
