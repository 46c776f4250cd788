/*
 * Names the shop's sections and maps a currency to the one that sells it.
 */
using Velmora.Game.Backend;

namespace Velmora.Game.Shop;

public enum ShopSections
{
    /// <summary>
    /// Lies below zero, so an unset value of this type means DailyDeals, not None.
    /// </summary>
    None = -1,
    DailyDeals = 0,
    CardPacks = 1,
    GemsPack = 2,
    CoinsPack = 3,
    SellCards = 4,
    SpecialOffers = 5,
    BoostersPack = 6,
    WorldStageEvent = 7,
}

/// <summary>The open shop shall show this section.</summary>
public readonly record struct SetSelectTabEvent(ShopSections Section);

public static class ShopSection
{
    /// <summary>
    /// A currency without a section gives None, which ShopService.OpenShop turns into DailyDeals.
    /// </summary>
    public static ShopSections Selling(CurrencyType currency) => currency switch
    {
        CurrencyType.COINS => ShopSections.CoinsPack,
        CurrencyType.GEMS => ShopSections.GemsPack,
        CurrencyType.StaminaRefill or CurrencyType.InjuryHeal => ShopSections.BoostersPack,
        CurrencyType.WORLD_STAGE_CURRENCY => ShopSections.WorldStageEvent,
        _ => ShopSections.None,
    };
}
