using Avalonia.Media;
using Velmora.Game.Backend;
using Velmora.Game.UI;

namespace Velmora.Game.Rewards;

/// <summary>How much is made of a card when it comes out of a pack. The rarer it is, the more lamps are lit for it before it turns.</summary>
/// <param name="Token">The theme's name for its colour.</param>
/// <param name="Suspense">How long it stays face down, in feasts.</param>
/// <param name="Rays">How strongly it shines outwards, from 0 to 1.</param>
/// <param name="Spins">Whole turns that it makes before the face shows.</param>
public sealed record RevealStyle(string Token, int Lamps, double Suspense, double Rays, int Spins, string Sound, string Haptic)
{
    public static readonly RevealStyle Common = new("Common", 0, 0.15, 0, 0, "AUE_UI_OPENPACK_ANIMATEDSEQUENCE_REVEAL", "hap_transient_strength_40_20ms");
    public static readonly RevealStyle Limited = new("Limited", 2, 0.7, 0.35, 0, "AUE_POE_CARDREVEAL_START", "hap_transient_strength_60_20ms");
    public static readonly RevealStyle Rare = new("Rare", 4, 1.3, 0.7, 1, "AUE_POE_CARDREVEAL_MYSTERY4_START", "hap_transient_strength_80_20ms");
    public static readonly RevealStyle Legendary = new("Legendary", 6, 2.2, 1, 3, "AUE_POE_CARDREVEAL_MYSTERY10_START", "hap_transient_strength_100_20ms");

    public ISolidColorBrush Brush => CardLook.Find<ISolidColorBrush>(Token)!;

    public Color Color => Brush.Color;

    public string NameTerm => $"Common/Rarity_{Token.ToUpperInvariant()}";

    /// <summary>A rarity that isn't known comes without ado.</summary>
    public static RevealStyle Of(CardData card) => card.Rarity switch
    {
        "LEGENDARY" => Legendary,
        "RARE" => Rare,
        "LIMITED" => Limited,
        _ => Common,
    };
}
