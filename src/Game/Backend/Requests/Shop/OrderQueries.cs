using Newtonsoft.Json;

namespace Velmora.Game.Backend;

/// <summary>The first step of an order: the server notes what is wanted, and answers with the order's id. Nothing is paid yet.</summary>
public sealed class PostShopPaymentOrderQuery(PostShopPaymentOrderQuery.Input input) : BackendMutation<string>(
    "shop.prepareOrder.id", "mutation Shop($input:PrepareOrderInput!) { shop { prepareOrder(input: $input) { id } } }", new { input })
{
    /// <summary>One of the lists holds one id.</summary>
    public sealed record Input(
        string Currency, string[]? PackIds = null, string[]? CurrencyPackIds = null, [property: JsonProperty("mixedPacksIds")] string[]? MixedPacks = null,
        string[]? UserCardIds = null);
}

/// <summary>The second step: pays. However often it is sent, an order is paid once.</summary>
public sealed class PostShopOrderCompleteQuery(string orderId) : BackendMutation<string>(
    "shop.completeOrder.id",
    "mutation Shop($input:CompleteOrderInput!) { shop { completeOrder(input: $input) { id } } }",
    new { input = new { orderId, modality = "balance", provider = "balance" } });

/// <summary>The third step: the ids of the packs that the order brought. Refused for an order that isn't paid.</summary>
public sealed class GetShopPaymentOrderDetailQuery(string id) : BackendQuery<List<string>>(
    "shop.getOrderData.userPackIds", "query Shop($input:GetOrderDataInput!) { shop { getOrderData(input: $input) { userPackIds } } }", new { input = new { id } });

/// <summary>Opens a bought pack. Asked again, it tells the same cards.</summary>
public sealed class GetRedeemCardPackQuery(string packId) : BackendMutation<RedeemPack>(
    "cards.redeemPack",
    $$"""mutation Cards ($input:RedeemPackInput!) { cards { redeemPack(input: $input) { cards { {{Selection.Card}} } } } }""",
    new { input = new { packId } })
{
    /// <summary>Without an answer the player asks again, and gets to see the same cards.</summary>
    public override bool IsQuiet => true;
}
