/*
 * Lists the player's unclaimed bundles with their rewards; a reward's value is selected only if it
 * is an amount or a pack name.
 */
namespace Velmora.Game.Backend;

/// <summary>All that waits to be claimed.</summary>
public sealed class GetPendingRewardsQuery() : BackendQuery<List<PendingRewardBundle>>("user.userRewardBundles.pendingRewardBundles", $$"""
    query User { user { userRewardBundles { pendingRewardBundles {
      bundleId bundleKind sourceId rewards { id bundleId claimed reward { {{RewardSelection.AmountOrPack}} } }
    } } } }
    """)
{
    public override bool IsQuiet => true;
}
