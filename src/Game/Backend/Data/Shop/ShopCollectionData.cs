/*
 * Keeps two maps from card ids to set numbers; JSON fills each either directly or through a
 * write-only list property, which converts its entries and replaces the same map.
 */
using Newtonsoft.Json;

namespace Velmora.Game.Backend;

/// <summary>The album's sets into which the shop's cards fit. Servers send them as maps, or as lists of entries.</summary>
[JsonObject(ItemNullValueHandling = NullValueHandling.Ignore)]
public sealed class ShopCollectionData
{
    [JsonProperty("card_types")]
    public Dictionary<string, List<int>> CollectionSetsForCardId { get; set; } = [];

    [JsonProperty("user_cards")]
    public Dictionary<string, List<int>> CollectionSetsForUserCardId { get; set; } = [];

    [JsonProperty]
    Entry[] CardTypes { set => CollectionSetsForCardId = ToMap(value); }

    [JsonProperty]
    Entry[] UserCards { set => CollectionSetsForUserCardId = ToMap(value); }

    /// <summary>
    /// An empty list under the card type still wins; only a missing or null one leads to the user
    /// card's.
    /// </summary>
    public List<int> SetsOf(string cardTypeId, string userCardId) =>
        CollectionSetsForCardId.GetValueOrDefault(cardTypeId) ?? CollectionSetsForUserCardId.GetValueOrDefault(userCardId) ?? [];

    /// <summary>
    /// Of entries with the same key the first is kept, since ToDictionary would throw on the
    /// second.
    /// </summary>
    static Dictionary<string, List<int>> ToMap(Entry[] entries) => entries.DistinctBy(entry => entry.Key).ToDictionary(entry => entry.Key, entry => entry.Values);

    sealed record Entry(string Key, List<int> Values);
}
