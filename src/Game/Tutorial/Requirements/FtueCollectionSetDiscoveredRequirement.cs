/*
 * Met when the collection service finds the player's progress for SetId; how far it goes doesn't
 * matter.
 */
using Velmora.Game.Collection;

namespace Velmora.Game.Tutorial;

public sealed class FtueCollectionSetDiscoveredRequirement : FtueRequirement
{
    [Inject] readonly CollectionService _collection = null!;

    public required int SetId { get; init; }

    public override bool IsMet() => _collection.TryGetUserProgressionSet(SetId, out _);
}
