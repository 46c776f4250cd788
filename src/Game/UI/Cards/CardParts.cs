/*
 * Looks up the looks that cards share once, on first use of the class, so the resources must be
 * loaded by then.
 */
using Avalonia.Media;
using Avalonia.Media.Immutable;

namespace Velmora.Game.UI;

/// <summary>Shapes and colours that all cards share, from CardMaterials.axaml.</summary>
static class CardParts
{
    public static readonly Geometry Shape = CardLook.Find<Geometry>("CardShape")!;
    public static readonly Geometry Inside = CardLook.Find<Geometry>("CardInside")!;
    public static readonly Geometry Rim = CardLook.Find<Geometry>("CardRim")!;
    public static readonly IBrush Vignette = CardLook.Find<IBrush>("CardVignette")!;
    public static readonly IBrush Polish = CardLook.Find<IBrush>("CardPolish")!;
    public static readonly IBrush Shade = CardLook.Find<IBrush>("CardShade")!;
    /// <summary>
    /// A stroke is centred on its outline, so 1.5 falls on either side.
    /// </summary>
    public static readonly Pen Edge = new(CardLook.Find<IBrush>("CardEdge"), 3);
    /// <summary>
    /// A snapshot: later changes to the brush's stops don't reach it.
    /// </summary>
    public static readonly IReadOnlyList<ImmutableGradientStop> Foil = CardLook.Find<LinearGradientBrush>("CardFoil")!.GradientStops.ToImmutable();
}
