namespace Velmora.Game.Backend;

/// <summary>Takes the day's free gems.</summary>
public sealed class PostShopClaimRewardQuery() : BackendMutation<bool?>("shop.claimFreeGems.success", "mutation Shop { shop { claimFreeGems { success } } }");

/// <summary>Answers with the id of the player's new card.</summary>
public sealed class PostShopPurchaseDailyCardQuery(string dailyDealId, string currency) : BackendMutation<string>(
    "shop.purchaseDailyDeal.userCardId",
    "mutation Shop ($input: PurchaseDailyDealInput!) { shop { purchaseDailyDeal(input: $input) { userCardId } } }",
    new { input = new { dailyDealId, currency } });

/// <summary>Answers with the id under which the pack is opened.</summary>
public sealed class PostShopLeaguePackPurchaseQuery(string machineName, int leagueId) : BackendMutation<string>(
    "shop.purchaseLeaguePack.userPackId",
    "mutation Shop($input:PurchaseLeaguePackInput!) { shop { purchaseLeaguePack(input: $input) { userPackId } } }",
    new { input = new { leagueId, machineName } });
