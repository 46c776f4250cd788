namespace Velmora.Game.Tutorial;

/// <summary>Waits until the player has answered the question about his records.</summary>
public sealed class WaitForGDPR : BaseFtueAction
{
    [Inject] readonly DynamicFtueService _tutorial = null!;

    protected override void StartInternal() => CompleteAfter(token => Frames.UntilPatiently(() => !_tutorial.WaitingForGdpr, token));
}
