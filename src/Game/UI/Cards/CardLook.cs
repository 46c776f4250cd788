using Avalonia;
using Avalonia.Media;
using Velmora.Game.App;
using Velmora.Game.Backend;

namespace Velmora.Game.UI;

/// <summary>The material of one rarity. All looks are resources of CardMaterials.axaml, so that all cards share one copy.</summary>
public sealed record CardLook
{
    static CardLook[]? _polished;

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

    /// <summary>How bright the frame has become, from 0 to 1.</summary>
    public double Polish { get; init; }

    /// <summary>A common card is polished from level to level; the others keep the look of their rarity.</summary>
    public static CardLook Of(CardData card) => card.Rarity != "COMMON" && Find<CardLook>(card.Rarity) is { } look
        ? look
        : (_polished ??= [.. Enumerable.Range(0, GameConstants.Skills.MAX_LEVEL).Select(PolishCommon)])[Math.Clamp(card.Level, 1, GameConstants.Skills.MAX_LEVEL) - 1];

    static CardLook PolishCommon(int times)
    {
        var (plain, polish) = (Find<CardLook>("COMMON")!, times / (GameConstants.Skills.MAX_LEVEL - 1.0));
        return plain with { Polish = polish, Foil = plain.Foil + polish * 0.3, PatternFill = new SolidColorBrush(Colors.White, 0.06 + polish * 0.12).ToImmutable() };
    }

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
