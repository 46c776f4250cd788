using Newtonsoft.Json;

namespace Velmora.Game.Backend;

/// <param name="cursor">None for the first page.</param>
public sealed class GetShopPlayerSellCardQuery(string? cursor) : BackendQuery<GetShopPlayerSellCardResponse>("shop.getQuickSellCards", $$"""
    query Shop($input:GetQuickSellCardsInput!) { shop { getQuickSellCards(input: $input) {
      next {{ShopSelection.Sets}}
      results { id locked card { {{ShopSelection.Card}} price boosted_rating boosted_attack boosted_defense boosted_pressing boosted_possession } }
    } } }
    """, new { input = new { cursor } })
{
    /// <summary>The first page comes with the shop, and nobody waits for it.</summary>
    public override bool IsQuiet => cursor == null;
}

/// <param name="Next">The cursor of the next page; none after the last.</param>
public sealed record GetShopPlayerSellCardResponse(
    string? Next, [JsonProperty("results")] List<ShopSellingCard>? ShopSellingCard, [JsonProperty("collectionsSet")] ShopCollectionData? ShopCollectionData);

public sealed class PostShopSellCardQuery(string userCardId) : BackendMutation<bool?>(
    "shop.quickSellCard.success", "mutation Shop($input:QuickSellCardInput!) { shop { quickSellCard(input: $input) { success } } }", new { input = new { userCardId } });
