using Velmora.Game.Backend;

namespace Velmora.Game.Rewards;

/// <summary>How a claim has ended.</summary>
/// <param name="Message">Why it failed.</param>
/// <param name="PendingRewardBundle">What was claimed, also when that failed: the player has it already, or gets it later.</param>
/// <param name="Bundles">All that the server has given.</param>
/// <param name="RewardData">What the popup showed, or would have shown.</param>
public readonly record struct ClaimResult(
    bool Success, string Message = "", bool IsCardPack = false,
    PendingRewardBundle? PendingRewardBundle = null, IReadOnlyList<Bundle>? Bundles = null, RewardData? RewardData = null)
{
    /// <summary>The one failure of which the player has been told.</summary>
    public const string BackendError = "Backend error";
}
