using Velmora.Game.Account;
using Velmora.Game.Framework;

namespace Velmora.Game.Tutorial;

public sealed class ChangeState : BaseFtueAction
{
    [Inject] readonly IGameStateService _states = null!;
    [Inject] readonly DynamicFtueService _tutorial = null!;

    public required EGameState GoToState { get; init; }

    protected override void StartInternal() => CompleteAfter(async _ =>
    {
        if (GoToState == EGameState.Login) Bus.Publish(new LoginTriggerEvent(LoginTrigger.FtueNewUserFlow));
        var change = _states.SetStateAsync(GoToState);
        // the sign-in screen waits for a trigger's step, which therefore can't wait for it
        if (GoToState != EGameState.Login || !_tutorial.IsActive) await change;
    });
}
