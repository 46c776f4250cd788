using Velmora.Game.Backend;

namespace Velmora.Game.Shop;

/// <param name="ActionCallback">Gets the other currency, its cost, and whether the player has that much.</param>
/// <param name="ShopCallback">Gets the currency of which the player wants more.</param>
public sealed record NotEnoughBoosterInfo(
    CurrencyType BoosterCurrencyType, int BoosterUserWalletAmount, int BoosterCost,
    CurrencyType SecondaryCurrencyType, int SecondaryUserWalletAmount, int SecondaryCost,
    Action<CurrencyType, int, bool>? ActionCallback = null, Action<CurrencyType>? ShopCallback = null, Action? CloseCallback = null)
{
    /// <summary>The boosters are for the whole squad.</summary>
    public bool IsTeamOperation { get; init; }
}
