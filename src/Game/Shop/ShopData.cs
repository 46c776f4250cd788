using Velmora.Game.Backend;

namespace Velmora.Game.Shop;

/// <summary>All that the shop holds for one player. A sign-out leaves it behind whole: the next one sees nothing of the last one's deals and cards.</summary>
sealed class ShopData
{
    public List<DailyDealsShop> DailyDeals { get; } = [];
    public List<CurrencyPackShop> CurrencyPacks { get; } = [];
    public List<BoosterPackShop> BoosterPacks { get; } = [];
    public List<SpecialOffer> SpecialOffers { get; } = [];
    public List<CardPackShop> SpecialPacks { get; } = [];
    public Dictionary<CurrencyType, List<CardPackShop>> CardPacks { get; set; } = [];
    public LeaguePackShop? LeaguePacks { get; set; }
    public GetLatestPickOneBundleEventResponse? TwoTeamOffer { get; set; }

    /// <summary>The last that came for each pack and offer, by its id.</summary>
    public Dictionary<string, GetPackPreview> Previews { get; } = [];

    public List<ShopService.SpecialOffersSeenData> Seen { get; init; } = [];

    public int FreeGems { get; set; }
    public bool IsFreeGemsClaimed { get; set; } = true;
    public DateTime? NextFreeGems { get; set; }

    /// <summary>The pages fetched so far, and where the next begins.</summary>
    public List<CardShop> SellingCards { get; } = [];
    public string? Cursor { get; set; }

    public bool IsLoaded { get; set; }
}
