namespace Velmora.Game.Backend;

/// <summary>Whether the shop is open.</summary>
public sealed class GetShopStatusQuery() : BackendQuery<bool?>("shop.getShopStatus.success", "query Shop { shop { getShopStatus { success } } }");
