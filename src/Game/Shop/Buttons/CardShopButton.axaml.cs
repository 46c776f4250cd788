/*
 * Shows a single card for buying or selling, and hides the price and stops presses once the deal
 * is done. The state lives in PurchasedVisual alone, which Purchased reads back.
 */
using Avalonia.Controls;
using Velmora.Game.Backend;

namespace Velmora.Game.Shop;

public enum CardShopType
{
    Buy = 0,
    Sell = 1,
}

/// <summary>One card with its price: what the player pays for it, or what he gets.</summary>
public partial class CardShopButton : ShopBaseButton
{
    public CardShopButton() => InitializeComponent();

    public CardShop? Data { get; private set; }

    public bool Purchased => PurchasedVisual.IsVisible;

    protected override Button CostVisual => Cost;

    public void SetData(CardShopType type, CardShop offer, int index, Action<int> touchCallback, bool waitLoadDelay, bool doIntro)
    {
        Init(index, touchCallback, doIntro, waitLoadDelay);
        // A sale pays coins, whatever currency the offer names.
        SetPrice(Cost, type == CardShopType.Sell ? CurrencyType.COINS : offer.Currency, offer.Price);
        SetPurchased(offer.Purchased);
        // Data still holds the previous offer here, so the card is built again only when the offer
        // has changed.
        if (offer != Data) CardHolder.CreateCard(offer.UserFootballer, showCollectionIcon: true).HideStaminaInjuryGauges();
        Data = offer;
    }

    public void SetPurchased(bool isPurchased = true) => (IsEnabled, Cost.IsVisible, PurchasedVisual.IsVisible) = (!isPurchased, !isPurchased, isPurchased);
}
