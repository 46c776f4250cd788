using Newtonsoft.Json;

namespace Velmora.Game.Backend;

/// <summary>Cards and currencies together, once and for a while.</summary>
public sealed class SpecialOffer
{
    public string ID { get; set; } = "";

    [JsonProperty("label")]
    public string Name { get; set; } = "";

    /// <summary>The key of its texts and picture, and of the pack in it.</summary>
    [JsonProperty("machineName")]
    public string NameID { get; set; } = "";

    /// <summary>The look of its button.</summary>
    public string Template { get; set; } = "";

    [JsonProperty("packContents", NullValueHandling = NullValueHandling.Ignore)]
    public List<ContentOffer> PackContent { get; set; } = [];

    public string Currency { get; set; } = "";
    public string Rarity { get; set; } = "";
    public int Price { get; set; }
    public DateTime? EndTime { get; set; }
    public bool Purchased { get; set; }

    /// <summary>Comes with a request of its own, which may have failed.</summary>
    [JsonIgnore]
    public GetPackPreview? Preview { get; set; }

    /// <summary>An offer without an end isn't.</summary>
    public bool IsActive(DateTime now) => EndTime >= now;

    public sealed class ContentOffer
    {
        public const string CardType = "CARD", CurrencyType = "CURRENCY";

        [JsonProperty("typeField")]
        public string ContentType { get; set; } = "";

        /// <summary>Of cards: their ratings, such as "75-84".</summary>
        public string Description { get; set; } = "";

        public string Currency { get; set; } = "";

        [JsonProperty("quantity")]
        public int Amount { get; set; }
    }
}
