namespace Velmora.Game.Backend;

/// <summary>Claims what was left in the drills of days and weeks that have ended.</summary>
public sealed class AutoClaimRewardBundlesQuery() : BackendMutation<List<RedeemedBundle>>("user.autoClaimRewardBundles", $$"""
    mutation User { user { autoClaimRewardBundles { bundleId redeemedRewards { {{RewardSelection.Redeemed}} } } } }
    """)
{
    public override bool IsQuiet => true;
}

public sealed record RedeemedBundle(string BundleId, List<Bundle> RedeemedRewards);
