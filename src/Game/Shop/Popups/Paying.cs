using Avalonia.Media;
using R3;
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Framework;
using Velmora.Game.Rewards;
using Velmora.Game.UI;

namespace Velmora.Game.Shop;

/// <summary>What all popups share in which the player pays.</summary>
public static class Paying
{
    /// <summary>Piles of coins and gems grow with their amount.</summary>
    public static IImage PileOf(CurrencyType currency, int count) =>
        currency is CurrencyType.COINS or CurrencyType.GEMS && RewardUtils.RewardConfig.TryGetCurrencyAmountTexture(currency, count, out var pile) ? pile.Image
        : (count > 1 ? RewardUtils.GetCurrencyStackOfferSprite(currency) : null) ?? RewardUtils.GetCurrencySprite(currency);

    /// <summary>Until the result is disposed, the wallet stands above the popup to be read, and no card beneath hears a press.</summary>
    public static IDisposable HoldWalletInFront(this BarsService bars, InputService input)
    {
        input.SetInputBlock(true);
        return Disposable.Combine(
            Disposable.Create(() => input.SetInputBlock(false)),
            bars.TopBarState.Borrow(BarsState.ShopPurchasePopup),
            bars.TopBarInteractivity.Borrow(false),
            bars.TopBarCanvasSortingOrder.Borrow(ViewTable.GetLayerIndex(EViewLayer.Popup) + 1));
    }
}
