/*
 * Carries one daily card offer from JSON, with its price, end and card data. UserFootballer stays
 * out of JSON and starts as a blank object, so code must fill it before the card is drawn.
 */
using Newtonsoft.Json;

namespace Velmora.Game.Backend;

/// <summary>One of today's cards.</summary>
public sealed class DailyDealsShop
{
    public string ID { get; set; } = "";
    public string CardTypeId { get; set; } = "";
    public DateTime EndTime { get; set; }
    public int Price { get; set; }
    public bool Purchased { get; set; }

    [JsonConverter(typeof(OpenEnumConverter))]
    public CurrencyType Currency { get; set; }

    [JsonProperty("cardType")]
    public ShopSingleCardData CardData { get; set; } = new();

    /// <summary>
    /// Null when the JSON brings no set.
    /// </summary>
    [JsonProperty("collectionsSet")]
    public ShopCollectionData? ShopCollectionData { get; set; }

    /// <summary>The card to draw.</summary>
    [JsonIgnore]
    public UserFootballer UserFootballer { get; set; } = new();
}
