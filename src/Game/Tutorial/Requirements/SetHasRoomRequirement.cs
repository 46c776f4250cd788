using Velmora.Game.Collection;

namespace Velmora.Game.Tutorial;

/// <summary>A set of the album lacks so many cards, or more.</summary>
public sealed class SetHasRoomRequirement : FtueRequirement
{
    [Inject] readonly CollectionService _collection = null!;

    public required int SetId { get; init; }
    public required int Cards { get; init; }

    public override bool IsMet() => _collection.TryGetUserProgressionSet(SetId, out var set) && set.MissingCards >= Cards;
}
