using Velmora.Game.Framework;

namespace Velmora.Game.Tutorial;

/// <summary>Gives a reward a moment to appear, and leaves the screen to it for as long as it is shown.</summary>
public sealed class WaitForRewardOverlayClosed : BaseFtueAction
{
    const double SecondsToAppear = 3;

    bool IsShown => Views.TryGetView(EViewKey.RewardsView, out var view) && view.IsVisible;

    protected override void StartInternal() => CompleteAfter(async token =>
    {
        var end = Frames.GameTime + SecondsToAppear;
        await Frames.Until(() => IsShown || Frames.GameTime >= end, token);
        if (BlockInput) Bus.Publish(new BlockInputEvent(false));
        await Frames.UntilPatiently(() => !IsShown, token);
        if (BlockInput) Bus.Publish(new BlockInputEvent(true));
    });
}
