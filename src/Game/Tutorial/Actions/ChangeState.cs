using Velmora.Game.Account;
using Velmora.Game.Framework;

namespace Velmora.Game.Tutorial;

public sealed class ChangeState : BaseFtueAction
{
    [Inject] readonly IGameStateService _states = null!;

    public required EGameState GoToState { get; init; }

    protected override void StartInternal() => CompleteAfter(async _ =>
    {
        if (GoToState == EGameState.Login) Bus.Publish(new LoginTriggerEvent(LoginTrigger.FtueNewUserFlow));
        await _states.SetStateAsync(GoToState);
    });
}
