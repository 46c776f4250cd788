using Avalonia;
using Avalonia.Controls;
using Avalonia.Media;
using SkiaSharp;
using Velmora.Art;

namespace Velmora.Game.UI;

/// <summary>What flies through the air when something was won.</summary>
public static class Bursts
{
    static readonly ParticleSheet Paper = new(32, canvas => canvas.Fill(Shape.Box(4, 8, 24, 16, 3), SKColors.White), sides: 12);

    static readonly ParticleSheet Spark = new(64, canvas => canvas.Fill(Shape.Box(0, 0, 64, 64),
        SKShader.CreateRadialGradient(new(32, 32), 32, [SKColors.White, SKColors.White.WithAlpha(90), SKColors.Transparent], [0, 0.25f, 1], SKShaderTileMode.Clamp)));

    static readonly ParticleSheet Coin = new(96, canvas => Currencies.Draw(canvas, SKRect.Create(96, 96), Currency.Coins), sides: 12);

    static readonly Dictionary<Currency, ParticleBurst> Gains = [];

    /// <summary>For titles, promotions and great cards.</summary>
    public static ParticleBurst Confetti { get; } = new(Paper, 200)
    {
        Colors = Theme("Legendary", "Chalk", "Own", "Good"),
        Size = 52,
        Life = 4,
        Speed = 4200,
        Spread = 70,
        Gravity = 1300,
        Drag = 2,
        Spin = 2.5,
    };

    /// <summary>For what lights up or falls into place.</summary>
    public static ParticleBurst Sparks { get; } = new(Spark, 60)
    {
        Colors = Theme("Legendary", "Chalk", "Warning"),
        Size = 40,
        Life = 0.9,
        Speed = 1700,
        Gravity = 900,
        Drag = 2.5,
        Glows = true,
    };

    /// <summary>For XP that reaches a card.</summary>
    public static ParticleBurst Xp { get; } = Sparks with { Count = 18, Speed = 900, Colors = [.. Theme("Xp"), Colors.White] };

    /// <summary>Light that gathers at its goal.</summary>
    public static ParticleBurst Light { get; } = new(Spark, 26)
    {
        Colors = Theme("Legendary", "Chalk", "Warning"),
        Size = 56,
        Life = 1.2,
        Speed = 420,
        Glows = true,
    };

    /// <summary>Coins that spring up; with a goal they fly into the wallet.</summary>
    public static ParticleBurst Coins { get; } = new(Coin, 24) { Size = 84, Life = 1.4, Speed = 1500, Spread = 130, Gravity = 2400, Spin = 2 };

    /// <summary>Pieces of a currency that gather at their goal.</summary>
    public static ParticleBurst Of(Currency currency) => Gains.TryGetValue(currency, out var burst) ? burst
        : Gains[currency] = new(new(96, canvas => Currencies.Draw(canvas, SKRect.Create(96, 96), currency)), 10) { Size = 84, Speed = 900, Spread = 130 };

    static Color[] Theme(params string[] keys) => [.. keys.Select(key => ((ISolidColorBrush)Application.Current!.FindResource(key)!).Color)];
}
