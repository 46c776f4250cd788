namespace Velmora.Game.Shop;

/// <summary>The day's free gems have come, or were taken.</summary>
public readonly record struct ShopDailyRewardStatusChangedEvent;

/// <summary>The list of all cards to sell has opened or closed.</summary>
public readonly record struct SellAllCardsPopupEvent(bool PopupIsOpened);

/// <summary>A purchase has begun or ended.</summary>
public readonly record struct TransactionTakingPlaceEvent(bool IsInActiveTransaction);

/// <summary>The answer to a purchase, a sale or a claim never came: the server may have done it all the same.</summary>
public readonly record struct ShopAnswerLostEvent;

/// <summary>A full refresh of the shop has ended.</summary>
public readonly record struct ShopGetLatestEvent;

/// <summary>Something was bought, opened or claimed in the shop.</summary>
public readonly record struct ShopItemPurchasedEvent(bool HasCards);

/// <summary>The cards to sell have been read anew.</summary>
public readonly record struct ShopSellCardsUpdatedEvent;

/// <summary>The card has left the list of those to sell.</summary>
public readonly record struct ShopCardSoldEvent(string UserCardId);

public readonly record struct ShopPurchaseBoosterAnalyticEvent(string RefillType, int RefillCost);
