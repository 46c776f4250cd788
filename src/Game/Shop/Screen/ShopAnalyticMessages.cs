namespace Velmora.Game.Shop;

public readonly record struct MarketViewOpenedAnalyticEvent;

public readonly record struct FootballerSoldAnalyticEvent(string CardId, string FootballerId, int Ovr);

public readonly record struct SpecialOfferTapAnalyticEvent(int HoursRemaining);

/// <summary>The player has pressed a card of the day, or a pack.</summary>
public readonly record struct CardClickedAnalyticEvent(
    float Cost, string Currency, string CardId = "", int Ovr = 0, string PackId = "", string Description = "", bool FromHomeScreen = false, bool IsInsufficientCoinClicked = false);
