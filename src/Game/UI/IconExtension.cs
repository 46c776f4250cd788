using Avalonia.Media;
using Material.Icons;

namespace Velmora.Game.UI;

/// <summary>An icon's outline for any Geometry property: <c>Data="{game:Icon Trophy}"</c>.</summary>
public sealed class IconExtension(MaterialIconKind kind)
{
    static readonly Dictionary<MaterialIconKind, Geometry> Parsed = [];

    /// <summary>Such icons turn round on a mirrored stage; a tick or a question mark must not.</summary>
    public static bool PointsSideways(Geometry? outline) =>
        Parsed.Any(icon => icon.Value == outline && $"{icon.Key}" is var name && (name.Contains("Left") || name.Contains("Right")));

    public Geometry ProvideValue()
    {
        if (!Parsed.TryGetValue(kind, out var outline))
            Parsed[kind] = outline = Geometry.Parse(MaterialIconDataProvider.GetData(kind));
        return outline;
    }
}
