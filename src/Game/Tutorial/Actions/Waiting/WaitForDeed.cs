namespace Velmora.Game.Tutorial;

/// <summary>Waits for the message that tells of something the player does. Who is led to another screen meanwhile won't do it: then the step fails.</summary>
public abstract class WaitForDeed<TMessage> : BaseFtueAction
{
    protected override void StartInternal()
    {
        Listen<TMessage>(Hear);
        FailElsewhere();
    }

    protected virtual void Hear(TMessage message) => Complete();
}
