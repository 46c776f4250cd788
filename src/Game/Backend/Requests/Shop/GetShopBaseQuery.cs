/*
 * Fetches the whole shop in one request: special offers, daily deals and the shop's own lists of
 * packs and currency, with the state of the free gems. The answer is read at shop.getShop into
 * GetShopBaseResponse, whose nested records follow the nesting of the query. In the query text
 * double braces insert a shared selection, while single braces belong to GraphQL.
 */
using Newtonsoft.Json;

namespace Velmora.Game.Backend;

/// <summary>All that is for sale.</summary>
public sealed class GetShopBaseQuery() : BackendQuery<GetShopBaseResponse>("shop.getShop", $$"""
    query Shop { shop { getShop {
      specialOffers { {{ShopSelection.Offer}} }
      dailyDeals { results { id cardTypeId endTime price purchased currency cardType { {{ShopSelection.Card}} } {{ShopSelection.Sets}} } }
      shop {
        freeGemsClaimed freeGemsCount nextFreeGemsStartTime
        cardPackShop { {{ShopSelection.Pack}} purchaseCountToday canPurchase }
        boosterPackShop { id price description currency isActive endTime template mixedPack { id machineName label contents { typeField boosterType quantity } } }
        specialOfferPackShop { {{ShopSelection.Pack}} }
        currencyPackShop { id name count price currency packCurrencyType }
        leaguePackShop { leagueId dailyPurchaseLimit shopPacks { canPurchase purchaseCountToday shopPack { {{ShopSelection.Pack}} } } }
      }
    } } }
    """);

/// <summary>
/// The attributes tie the server's names to members that are named differently, such as shop to
/// ShopBase.
/// </summary>
public sealed record GetShopBaseResponse(
    [JsonProperty("shop")] GetShopBaseResponse.Shop? ShopBase,
    [JsonProperty("dailyDeals")] GetShopBaseResponse.DailyDeals? DailyDealsContent,
    List<SpecialOffer>? SpecialOffers)
{
    public sealed record DailyDeals([JsonProperty("results")] List<DailyDealsShop>? DealsList);

    /// <summary>
    /// CardPackShop serves two lists, but only cardPackShop selects purchaseCountToday and
    /// canPurchase; special offer packs come without them.
    /// </summary>
    public sealed record Shop(
        [JsonProperty("cardPackShop")] List<CardPackShop>? CardPackShopList,
        [JsonProperty("specialOfferPackShop")] List<CardPackShop>? SpecialOffersPackShop,
        [JsonProperty("currencyPackShop")] List<CurrencyPackShop>? CurrencyPackShopList,
        [JsonProperty("boosterPackShop")] List<BoosterPackShop>? BoosterPackShopList,
        [JsonProperty("leaguePackShop")] LeaguePackShop? LeaguePackOffers,
        int FreeGemsCount, bool FreeGemsClaimed, DateTime? NextFreeGemsStartTime);
}
