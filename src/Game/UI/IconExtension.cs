using Avalonia.Media;
using Material.Icons;

namespace Velmora.Game.UI;

/// <summary>An icon's outline for any Geometry property: <c>Data="{game:Icon Trophy}"</c>.</summary>
public sealed class IconExtension(MaterialIconKind kind)
{
    static readonly Dictionary<MaterialIconKind, Geometry> Parsed = [];

    public Geometry ProvideValue()
    {
        if (!Parsed.TryGetValue(kind, out var outline))
            Parsed[kind] = outline = Geometry.Parse(MaterialIconDataProvider.GetData(kind));
        return outline;
    }
}
