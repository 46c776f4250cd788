/*
 * Picks the picture for a currency, and the picture and text for a club level reward. A reward
 * that is neither pack nor league is turned into a currency first; its value is shortened as an
 * amount if it parses as a whole number, and shown as it stands if not.
 */
using Avalonia.Media;
using Avalonia.Media.Imaging;
using Material.Icons;
using Velmora.Art;
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.UI;

namespace Velmora.Game.Shop;

public static class RewardUtils
{
    static readonly IImage Trophy = new DrawingImage(
        new GeometryDrawing { Geometry = new IconExtension(MaterialIconKind.Trophy).ProvideValue(), Brush = Brushes.Gold });

    /// <summary>
    /// COINS has no arm of its own: it and each currency not listed here get the coin picture.
    /// </summary>
    public static Bitmap GetCurrencySprite(CurrencyType currency) => Pictures.Of(currency switch
    {
        CurrencyType.GEMS => Currency.Gems,
        CurrencyType.TALENT_TOKENS => Currency.TalentTokens,
        CurrencyType.StaminaRefill => Currency.Stamina,
        CurrencyType.InjuryHeal => Currency.InjuryKit,
        CurrencyType.XP => Currency.Experience,
        _ => Currency.Coins,
    });

    /// <summary>The picture and the amount of what a club level brings. Packs and leagues come without an amount.</summary>
    public static (IImage Sprite, string Amount) GetRewardPreview(ClubProgressionReward reward) => reward.Kind switch
    {
        "CARD_PACK" => (Pictures.Pack(PackDesign.Limited), ""),
        "LEAGUE_UNLOCK" => (Trophy, ""),
        _ => (GetCurrencySprite(DataUtil.CurrencyFilterToCurrencyType(reward.Kind)), int.TryParse(reward.Value, out var amount) ? DataUtil.ToAmountText(amount) : reward.Value),
    };
}
