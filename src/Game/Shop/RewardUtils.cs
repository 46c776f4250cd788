using Avalonia.Media.Imaging;
using Velmora.Art;

namespace Velmora.Game;

public static class RewardUtils
{
    public static Bitmap GetCurrencySprite(CurrencyType currency) => Pictures.Of(currency switch
    {
        CurrencyType.GEMS => Currency.Gems,
        CurrencyType.TALENT_TOKENS => Currency.TalentTokens,
        CurrencyType.StaminaRefill => Currency.Stamina,
        CurrencyType.InjuryHeal => Currency.InjuryKit,
        CurrencyType.XP => Currency.Experience,
        _ => Currency.Coins,
    });
}
