using Avalonia.Media;
using Material.Icons;
using static Material.Icons.MaterialIconKind;

namespace Velmora.Game.App;

/// <summary>An icon's outline for any Geometry property: <c>Data="{game:Icon Trophy}"</c>.</summary>
public sealed class IconExtension(MaterialIconKind kind)
{
    static readonly Dictionary<MaterialIconKind, Geometry> Parsed = [];
    static readonly MaterialIconKind[] Sideways =
    [
        ArrowLeft, ArrowRight, ArrowLeftThick, ArrowRightThick, ArrowRightBold, ChevronLeft, ChevronRight, ChevronDoubleLeft, ChevronDoubleRight, MenuLeft, MenuRight, FastForward,
    ];

    /// <summary>Such icons turn round on a mirrored stage; a tick or a question mark must not.</summary>
    public static bool PointsSideways(Geometry? outline) => Sideways.Any(kind => Parsed.TryGetValue(kind, out var parsed) && parsed == outline);

    public Geometry ProvideValue()
    {
        if (!Parsed.TryGetValue(kind, out var outline))
            Parsed[kind] = outline = Geometry.Parse(IconOutlines.Of(kind));
        return outline;
    }
}
