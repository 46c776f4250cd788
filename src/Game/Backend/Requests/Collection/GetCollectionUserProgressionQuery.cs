namespace Velmora.Game.Backend;

/// <summary>The sets that the player has discovered, and how full they are.</summary>
public sealed class GetCollectionUserProgressionQuery() : BackendQuery<List<UserProgressionSet>>(
    "cards.collectionSets.sets", "query User { cards { collectionSets { sets { id completedCards requiredCards } } } }");
