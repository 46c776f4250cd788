/*
 * Claims the pending welcome bundle between the start and end of the overlay's pack pointer,
 * refreshes the player and completes. With no bundle pending it completes at once.
 */
using Velmora.Game.Framework;
using Velmora.Game.PlayerStore;
using Velmora.Game.Rewards;

namespace Velmora.Game.Tutorial;

/// <summary>Opens a new player's welcome, if it waits.</summary>
public sealed class ClaimFtuePendingRewards : BaseFtueAction
{
    [Inject] readonly RewardsService _rewards = null!;
    [Inject] readonly PlayerManager _player = null!;

    protected override void StartInternal()
    {
        if (_rewards.TryGetFtuePendingRewards(out var bundleId)) Run(token => Claim(bundleId, token));
        else Complete();
    }

    async Task Claim(string bundleId, CancellationToken token)
    {
        Views.Ftue()?.StartPackPointer();
        await _rewards.ClaimReward(bundleId);
        Views.Ftue()?.CompletePackPointer();
        // Not awaited, so completion hangs only on the full refresh below.
        Detached.Run(() => _player.RefreshPlayerWallet());
        await _player.RefreshAllPlayer();
        // Cancellation skips only the completion; the rewards view is still destroyed after the
        // next frame.
        if (!token.IsCancellationRequested) Complete();
        await Frames.Next();
        await Views.DestroyViewAsync(EViewKey.RewardsView, isInstant: true);
    }
}
