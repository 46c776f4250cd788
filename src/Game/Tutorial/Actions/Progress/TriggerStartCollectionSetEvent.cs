/*
 * Publishes the start event for the tutorial's collection set and completes without waiting.
 */
using Velmora.Game.Rewards;

namespace Velmora.Game.Tutorial;

public sealed class TriggerStartCollectionSetEvent : BaseFtueAction
{
    protected override void StartInternal()
    {
        Bus.Publish(new StartFtueCollectionSetEvent());
        Complete();
    }
}
