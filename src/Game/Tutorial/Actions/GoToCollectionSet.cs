/*
 * Publishes an event that scrolls to one collection set, and completes without waiting for the
 * scrolling to end.
 */
using Velmora.Game.Collection;

namespace Velmora.Game.Tutorial;

public sealed class GoToCollectionSet : BaseFtueAction
{
    [Inject] readonly DynamicFtueService _tutorial = null!;

    public required int SetId { get; init; }

    /// <summary>The card with which the album is introduced goes along.</summary>
    public bool SendFootballer { get; init; } = true;

    protected override void StartInternal()
    {
        // Without SendFootballer the event carries null in place of the card.
        Bus.Publish(new StartSetScrollingEvent([SetId], AllSetCount: 1, SendFootballer ? _tutorial.CollectionSetUserFootballer : null));
        Complete();
    }
}
