using R3;
using Velmora.Game.Framework;

namespace Velmora.Game.Tutorial;

/// <summary>Waits for the message that tells of something the player does. Who is led to another screen meanwhile won't do it: then the step fails.</summary>
public abstract class WaitForDeed<TMessage> : BaseFtueAction
{
    [Inject] readonly IGameStateService _states = null!;

    protected override void StartInternal()
    {
        Listen<TMessage>(Hear);
        _states.CurrentStateRp.DistinctUntilChanged().Skip(1).Subscribe(_ => Fail()).RegisterTo(Token);
    }

    protected virtual void Hear(TMessage message) => Complete();
}
