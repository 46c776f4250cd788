using Velmora.Game.App;

namespace Velmora.Game.Tutorial;

/// <summary>Waits for a press on what the hand points at.</summary>
public sealed class WaitForButtonClicked : BaseFtueAction
{
    [Inject] readonly InputService _input = null!;

    /// <summary>Lifts one block of the cards' input for as long as it waits.</summary>
    public bool UnblockCardInteraction { get; init; }

    public bool HideBrisaDialog { get; init; }

    protected override void StartInternal()
    {
        if (Views.Ftue() is not { } overlay)
        {
            Fail();
            return;
        }
        if (UnblockCardInteraction) _input.SetInputBlock(false);
        overlay.ActivateButton(Complete);
        Token.Register(() =>
        {
            if (UnblockCardInteraction) _input.SetInputBlock(true);
            if (HideBrisaDialog) overlay.HideBrisaDialog();
            overlay.DeactivateButton();
            overlay.StopPointer();
        });
    }
}
