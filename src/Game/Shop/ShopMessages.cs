namespace Velmora.Game.Shop;

/// <summary>The day's free gems have come, or were taken.</summary>
public readonly record struct ShopDailyRewardStatusChangedEvent;

/// <summary>The popup that sells all cards of a pack has opened or closed.</summary>
public readonly record struct SellAllCardsPopupEvent(bool PopupIsOpened);

/// <summary>A purchase has begun or ended.</summary>
public readonly record struct TransactionTakingPlaceEvent(bool IsInActiveTransaction);
