using Velmora.Game.Framework;
using Velmora.Game.Rewards;

namespace Velmora.Game.Tutorial;

/// <summary>Claims what matches have brought. Nothing can be pressed until the first popup is open.</summary>
public sealed class ClaimPendingRewards : BaseFtueAction
{
    [Inject] readonly RewardsService _rewards = null!;

    protected override void StartInternal()
    {
        Run(GuardInput);
        Run(Claim);
    }

    async Task GuardInput(CancellationToken token)
    {
        Bus.Publish(new BlockInputEvent(true));
        await Frames.Until(() => Views.IsOpen(EViewKey.RewardsView), token);
        Bus.Publish(new BlockInputEvent(false));
    }

    async Task Claim(CancellationToken token)
    {
        await _rewards.ClaimAllMatchPendingRewards();
        if (!token.IsCancellationRequested)
        {
            // there may have been no popup
            Bus.Publish(new BlockInputEvent(false));
            Complete();
        }
        await Frames.Next();
        await Views.DestroyViewAsync(EViewKey.RewardsView, isInstant: true);
    }
}
