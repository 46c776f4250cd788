using Avalonia;
using Avalonia.Media;
using Avalonia.Media.Immutable;
using Avalonia.Styling;
using Material.Icons;
using SkiaSharp;
using Velmora.Game.App;
using Velmora.Game.Backend;

namespace Velmora.Game.UI;

/// <summary>What the cards of one edition share. An ordinary edition has only its name; a special one also its light, its logo, its effect and its sound.</summary>
public sealed class EditionLook
{
    public const string Fallback = "season";

    const int ParticleSize = 96, IconSize = 24;

    Color _color;

    /// <summary>The templates that a card can have.</summary>
    public static IReadOnlyList<string> Names => field ??=
        [.. Application.Current!.Styles.OfType<Styles>().SelectMany(styles => styles.Resources.Keys.ToList()).OfType<string>().Where(key => CardLook.Find<EditionLook>(key) != null).Order()];

    public required string NameTerm { get; init; }

    public Color Color
    {
        init
        {
            _color = value;
            Beam = CardLook.Shine(new Color(0xB4, value.R, value.G, value.B));
            Stripe = new ImmutableSolidColorBrush(value);
        }
    }

    public MaterialIconKind? Sign { get; init; }

    /// <summary>How the signs of its effect fly; see <see cref="ParticleBurst"/>.</summary>
    public double Speed { get; init; }
    public double Spread { get; init; } = 360;
    public double Gravity { get; init; }
    public double Spin { get; init; }

    /// <summary>A state of the upgrade's sound switch.</summary>
    public string UpgradeSound { get; init; } = "REGULAR";

    public IBrush? Beam { get; private init; }
    public IBrush? Stripe { get; private init; }

    public Geometry? Logo => Sign is { } sign ? new IconExtension(sign).ProvideValue() : null;

    /// <summary>A shower of its sign.</summary>
    public ParticleBurst? Effect => Sign is not { } sign ? null : field ??= new(DrawSheet(sign), 60)
    {
        Colors = [_color, _color, Colors.White],
        Size = 110,
        Life = 2.2,
        Drag = 2,
        Speed = Speed,
        Spread = Spread,
        Gravity = Gravity,
        Spin = Spin,
    };

    public static EditionLook? TryFindEdition(string? template) => string.IsNullOrEmpty(template) ? null : CardLook.Find<EditionLook>(template.ToLowerInvariant());

    /// <summary>A card of an edition that this build doesn't know looks like an ordinary one.</summary>
    public static EditionLook Of(CardData card)
    {
        if (TryFindEdition(card.Template) is { } edition) return edition;
        if (!string.IsNullOrEmpty(card.Template))
            EngineLog.Error($"Could not find card for: template={card.Template}, rarity={card.Rarity}, level={card.Level}.\nFallback: {Fallback} will be use instead");
        return TryFindEdition(Fallback)!;
    }

    /// <summary>Gives its light and its signs to a card's upgrade.</summary>
    public static EditionLook OfUpgrade(string template)
    {
        if (TryFindEdition(template) is { } edition) return edition;
        if (!string.IsNullOrEmpty(template)) EngineLog.Error($"Could not find card upgrade animator for: template={template}.\nFallback: {Fallback} will be use instead");
        return TryFindEdition(Fallback)!;
    }

    static ParticleSheet DrawSheet(MaterialIconKind sign) => new(ParticleSize, canvas =>
    {
        using var outline = SKPath.ParseSvgPathData(IconOutlines.Of(sign));
        using var white = new SKPaint { Color = SKColors.White, IsAntialias = true };
        canvas.Scale((float)ParticleSize / IconSize);
        canvas.DrawPath(outline, white);
    }, sides: 12);
}
