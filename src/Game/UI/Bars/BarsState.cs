namespace Velmora.Game.UI;

/// <summary>The layouts that the two bars can take.</summary>
public enum BarsState
{
    /// <summary>The bar has no place here.</summary>
    None = int.MinValue,
    General = 0,
    ClubProgression = 1,
    Home = 2,
    Squad = 3,
    HalfTimeSubstitution = 4,
    DailyDrills = 5,
    PreMatch = 6,
    PostMatch = 7,
    Shop = 8,
    Division = 9,
    Scout = 10,
    VersusEvent = 11,
    Collection = 12,
    CardInspector = 13,
    QuickMatchResult = 14,
    Leagues = 15,
    ShopPurchasePopup = 16,
    DailyRewards = 17,
    Explore = 18,
    Currency = 19,
}
