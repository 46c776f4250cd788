namespace Velmora.Game.Shop;

/// <summary>The player looks at one team's bundle.</summary>
public readonly record struct PickOneBundleOfferInfoViewEvent(string EventName, string LeftSideName, string RightSideName, float TimeLeftInHours, string TeamSide);

/// <summary>The player wants to buy one team's bundle.</summary>
public readonly record struct PickOneBundleOfferPurchaseTapEvent(string EventName, string LeftSideName, string RightSideName, float TimeLeftInHours, string TeamSide);

public readonly record struct HomeScreenPickOneBundleTappedEvent(string EventName, string LeftSideName, string RightSideName, float TimeLeftInHours);
