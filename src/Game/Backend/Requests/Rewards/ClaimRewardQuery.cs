namespace Velmora.Game.Backend;

/// <summary>Trades a pending bundle for what is in it.</summary>
public sealed class ClaimRewardQuery(string bundleId) : BackendMutation<List<Bundle>>(
    "user.redeemRewardBundle",
    $$"""mutation User($bundleId:RedeemRewardBundleInput!) { user { redeemRewardBundle(input: $bundleId) { {{RewardSelection.Redeemed}} } } }""",
    new { bundleId = new { bundleId } })
{
    public override bool IsQuiet => true;
}
