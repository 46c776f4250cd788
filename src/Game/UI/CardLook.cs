/*
 * Holds the brushes, shapes and colours with which CardFace dresses a card; what is not required
 * has a default, so a material may do without glints or glow.
 */
using Avalonia.Media;

namespace Velmora.Game;

/// <summary>The material of one rarity. The four of them are resources of CardMaterials.axaml.</summary>
public sealed class CardLook
{
    public required IBrush Frame { get; init; }
    public required IBrush Face { get; init; }
    public required IBrush Plate { get; init; }
    public required IBrush Ink { get; init; }
    public required IBrush Accent { get; init; }
    public required Color Light { get; init; }
    public required Geometry Pattern { get; init; }
    public required IBrush PatternFill { get; init; }
    public IBrush NameInk { get; init; } = Brushes.White;
    public Geometry? Glints { get; init; }
    public BoxShadows Glow { get; init; }
    /// <summary>
    /// Opacity of the moving sheen; at 0 there is none.
    /// </summary>
    public double Foil { get; init; }
}
