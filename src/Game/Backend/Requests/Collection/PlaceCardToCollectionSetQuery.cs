namespace Velmora.Game.Backend;

/// <summary>Puts a card into a set: on an empty place, or on that of another card.</summary>
public sealed class PlaceCardToCollectionSetQuery(int collectionSetId, string userCardId, string? swapOutUserCardId = null) : BackendMutation<PlaceCardToCollectionSet>(
    "cards.addCardToCollectionSet",
    """
    mutation PlaceCardToCollectionSet ($input:AddCardToCollectionInput!) { cards { addCardToCollectionSet(input: $input) {
      userCardId collectionSetId discoveredSetIds generatedRewardBundles { rewardBundleId rewardTileId }
    } } }
    """,
    new { input = new { userCardId, swapOutUserCardId, collectionSetId } });

public sealed class PlaceCardToCollectionSet
{
    public int CollectionSetId { get; set; }

    /// <summary>The neighbours that the set has uncovered by becoming full.</summary>
    public List<int> DiscoveredSetIds { get; set; } = [];

    public List<GeneratedCollectionRewardBundle> GeneratedRewardBundles { get; set; } = [];
}

/// <summary>A reward that waits, and the tile on which it was earned.</summary>
public sealed record GeneratedCollectionRewardBundle(string RewardBundleId, int RewardTileId);
