using Velmora.Game.Framework;
using Velmora.Game.Home;
using Velmora.Game.Rewards;

namespace Velmora.Game.Tutorial;

/// <summary>Leaves the screen to the welcome pack that home opens.</summary>
public sealed class WaitForWelcomePackClaimed : BaseFtueAction
{
    [Inject] readonly RewardsService _rewards = null!;

    bool IsShown => Views.TryGetView(EViewKey.RewardsView, out var view) && view.IsVisible;

    /// <summary>A claim that has failed shows nothing.</summary>
    bool HasHomeGreeted => !Views.TryGetView<HomeScreen>(EViewKey.MainMenu, out var home) || !home.IsOpen || home.ReadyToPlay;

    protected override void StartInternal() => CompleteAfter(async token =>
    {
        if (!_rewards.TryGetFtuePendingRewards(out _) && !Views.TryGetView(EViewKey.RewardsView, out _)) return;
        await Frames.Until(() => IsShown || HasHomeGreeted, token);
        Bus.Publish(new BlockInputEvent(false));
        // other rewards may come before it
        await Frames.UntilPatiently(() => !IsShown && HasHomeGreeted, token);
        Bus.Publish(new BlockInputEvent(true));
    });
}
