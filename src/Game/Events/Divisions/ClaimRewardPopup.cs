/*
 * Presents a reward with its amount in the shared ladder popup and runs the caller's callback only
 * after Present has completed; a cancelled Present skips it.
 */
using Avalonia.Media;

namespace Velmora.Game.Events;

public sealed class ClaimRewardPopup : LadderPopup
{
    /// <param name="onClaim">Called when the popup is gone.</param>
    public async Task Show(string rewardName, string amount, IImage? picture, Action? onClaim)
    {
        await Present("DIVISIONS_TIER_REWARD", picture, $"{amount} {rewardName}".Trim(), "Common/Claim", "AUE_UI_REWARD_DIVISION_TIER_UNCHANGED");
        onClaim?.Invoke();
    }
}
