/*
 * Requests for the shop's popups, sent over the bus with the ware to show, where there is one.
 * Publishing returns no outcome, so a sender that needs to know passes callbacks, as
 * SpecialOffersSection does with Bought.
 */
using Avalonia.Media;
using Velmora.Game.Backend;

namespace Velmora.Game.Shop;

// No screen opens a popup of the shop itself: it asks the purchase panel with one of these.

public readonly record struct ShopOpenSpecialOfferPopupEvent(SpecialOffer Data, Action? OnSuccessCallback = null, Action? OnCloseCallback = null);

public readonly record struct ShopOpenSpecialOfferCardPopupEvent(CardPackShop Data, Action? OnSuccessCallback = null, Action? OnCloseCallback = null, bool FromHomeScreen = false);

public readonly record struct ShopOpenCurrencyPackPopupEvent(
    CurrencyType CurrencyType, CurrencyPackShop Data, IImage? Texture = null, Action? OnSuccessCallback = null, Action? OnCloseCallback = null);

public readonly record struct ShopOpenBoosterPackPopupEvent(BoosterPackShop Data);

public readonly record struct ShopOpenBuyCardPopupEvent(CardShop Data, Action? OnSuccessCallback = null, Action? OnCloseCallback = null);

/// <summary>
/// The defaults apply only when the constructor is called with Data. A default value of the struct
/// skips them, and has CanPurchase and ShowCardPreview false.
/// </summary>
public readonly record struct ShopOpenBuyCardPackPopupEvent(
    CardPackShop Data, Action? OnSuccessCallback = null, Action? OnCloseCallback = null,
    int DailyPurchaseLimit = 0, int PurchaseCountToday = 0, bool CanPurchase = true, bool IsLeaguePack = false, bool ShowCardPreview = true);

public readonly record struct ShopOpenCardPackProbabilityPopupEvent(CardPackShop Data, Action? OnCloseCallback = null);

public readonly record struct ShopOpenSellCardPopupEvent(CardShop Data, Action? OnSuccessCallback = null, Action? OnCloseCallback = null);

/// <summary>
/// Carries no cards, as SellAllCardPopup takes them from ShopService when it is shown.
/// </summary>
public readonly record struct ShopOpenSellAllCardPopupEvent(Action? OnSuccessCardSoldCallback = null, Action? OnCloseCallback = null);

public readonly record struct ShopCloseSellAllCardPopupEvent;
