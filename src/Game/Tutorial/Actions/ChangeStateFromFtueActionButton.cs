/*
 * Shows a button on the tutorial's overlay after a delay; its press ends the action and sets off
 * the change of state.
 */
using Velmora.Game.Framework;

namespace Velmora.Game.Tutorial;

/// <summary>Completes at the press, before the state changes.</summary>
public sealed class ChangeStateFromFtueActionButton : BaseFtueAction
{
    [Inject] readonly IGameStateService _states = null!;

    public required EGameState GoToState { get; init; }
    public required string ButtonText { get; init; }
    public float ShowButtonAfterTime { get; init; }

    protected override void StartInternal() => Run(async token =>
    {
        await Frames.Delay(ShowButtonAfterTime, token);
        if (Views.Ftue() is not { } overlay) Fail();
        else
        {
            // Complete, Fail and Stop all cancel this token, so the button goes however the run
            // ends.
            token.Register(overlay.HideActionButton);
            overlay.DisplayActionButton(ButtonText, OnPressed);
        }
    });

    void OnPressed()
    {
        Complete();
        Detached.Run(() => _states.SetStateAsync(GoToState));
    }
}
