namespace Velmora.Game.Shop;

/// <summary>A player in the tutorial has tried to buy a pack.</summary>
public readonly record struct FtueCardPackBoughtEvent(bool IsCardPackBought);

public readonly record struct GetMoreResourcePopupOpenedAnalyticEvent(string Location, string Resource, float NbMore, string Purpose);

public readonly record struct GetMoreResourcePopupClosedAnalyticEvent(string Location, string Resource, float NbMore, string Purpose);
