using Newtonsoft.Json;

namespace Velmora.Game.Backend;

/// <summary>A card that the talent scout offers.</summary>
public sealed class Recommendation
{
    public string ID { get; set; } = "";
    public string UserID { get; set; } = "";
    public string CardTypeID { get; set; } = "";
    public string Status { get; set; } = "";
    public DateTime StartTime { get; set; }
    public DateTime EndTime { get; set; }

    [JsonProperty("recommendation")]
    public string RecommendationMessage { get; set; } = "";

    public bool IsTopDrop { get; set; }
    public int SlotNumber { get; set; }

    [JsonProperty("prices")]
    public List<TalentScoutPrice> PriceList { get; set; } = [];

    [JsonProperty("unlockPrices")]
    public List<TalentScoutPrice> UnlockPriceList { get; set; } = [];

    public List<int> ApplicableCollectionSetIds { get; set; } = [];

    [JsonProperty("card")]
    public TalentScoutCardData CardData { get; set; } = new();

    [JsonIgnore]
    public string FullName => CardData.Name;

    /// <summary>What recruiting the card costs in this currency; nothing when it can't be paid in it.</summary>
    public int? GetPrice(CurrencyType currency) => PriceList.Find(price => price.Currency == currency.ToString())?.Price;

    public override string ToString() => $"Name: {CardData.Name}, Rating: {CardData.Stats.Ovr}";
}

/// <summary>Who sent a gift of the talent scout.</summary>
public sealed class SenderData
{
    public string Username { get; set; } = "";
    public string ProfilePictureUrl { get; set; } = "";
}
