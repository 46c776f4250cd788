using Newtonsoft.Json;

namespace Velmora.Game.Backend;

/// <summary>The packs of today's league, of which only a few can be bought.</summary>
public sealed class LeaguePackShop
{
    public int LeagueId { get; set; }
    public int DailyPurchaseLimit { get; set; }

    [JsonProperty("shopPacks", NullValueHandling = NullValueHandling.Ignore)]
    public List<ShopLeaguePacks> PacksList { get; set; } = [];
}

public sealed class ShopLeaguePacks
{
    [JsonProperty("shopPack")]
    public CardPackShop Pack { get; set; } = new();

    public bool CanPurchase { get; set; }
    public int PurchaseCountToday { get; set; }
}
