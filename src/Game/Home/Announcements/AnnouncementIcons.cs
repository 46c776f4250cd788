using Avalonia.Media;
using Material.Icons;
using Velmora.Game.App;

namespace Velmora.Game.Home;

/// <summary>The pictures that an announcement can ask for by name.</summary>
public static class AnnouncementIcons
{
    static readonly Dictionary<string, MaterialIconKind> Icons = new(StringComparer.OrdinalIgnoreCase)
    {
        ["Maintenance"] = MaterialIconKind.Mower,
        ["News"] = MaterialIconKind.Bullhorn,
        ["Gift"] = MaterialIconKind.Gift,
        ["Shop"] = MaterialIconKind.Store,
        ["Event"] = MaterialIconKind.Trophy,
    };

    /// <summary>None for an unknown name.</summary>
    public static Geometry? Find(string? id) => Icons.TryGetValue(id ?? "", out var icon) ? new IconExtension(icon).ProvideValue() : null;
}
