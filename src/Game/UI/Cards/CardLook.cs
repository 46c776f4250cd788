using Avalonia;
using Avalonia.Media;

namespace Velmora.Game.UI;

/// <summary>The material of one rarity. All looks are resources of CardMaterials.axaml, so that all cards share one copy.</summary>
public sealed class CardLook
{
    public required IBrush Frame { get; init; }
    public required IBrush Face { get; init; }
    public required IBrush Plate { get; init; }
    public required IBrush Ink { get; init; }
    public required IBrush Accent { get; init; }
    public required Color Light { init => Beam = Shine(value); }
    public IBrush? Beam { get; private init; }
    public required Geometry Pattern { get; init; }
    public required IBrush PatternFill { get; init; }
    public IBrush NameInk { get; init; } = Brushes.White;

    /// <summary>For a boosted overall rating, on the face.</summary>
    public IBrush BoostInk { get; init; } = new SolidColorBrush(0xFF6BFFB0).ToImmutable();

    public Geometry? Glints { get; init; }
    public BoxShadows Glow { get; init; }
    public double Foil { get; init; }

    public static CardLook Of(string rarity) => Find<CardLook>(rarity) ?? Find<CardLook>("COMMON")!;

    public static T? Find<T>(string key) where T : class => Application.Current!.TryGetResource(key, null, out var look) ? look as T : null;

    /// <summary>Light from behind the footballer, fading to all sides.</summary>
    public static IBrush Shine(Color light) =>
        new RadialGradientBrush { GradientStops = { new(light, 0), new(new Color(0, light.R, light.G, light.B), 1) } }.ToImmutable();
}

/// <summary>The mark of a skill.</summary>
public sealed class SkillLook
{
    public required Geometry Icon { get; init; }

    /// <summary>The higher its tier, the rarer the metal around a skill.</summary>
    public static IBrush EdgeOf(int tier) => CardLook.Find<IBrush>(tier switch { <= 1 => "EdgeLight", 2 => "Common", 3 => "Limited", 4 => "Rare", _ => "Legendary" })!;

    /// <summary>A skill without a mark of its own gets a question mark.</summary>
    public static Geometry IconOf(string key) => (CardLook.Find<SkillLook>(key) ?? CardLook.Find<SkillLook>("unknown-skill")!).Icon;
}
