using Newtonsoft.Json;

namespace Velmora.Game.Backend;

/// <summary>A pack of cards that is for sale.</summary>
public sealed class CardPackShop
{
    [JsonProperty("pack")]
    public PackContent PackContent { get; set; } = new();

    public int Price { get; set; }

    [JsonConverter(typeof(OpenEnumConverter))]
    public CurrencyType Currency { get; set; }

    /// <summary>None for a pack that stays.</summary>
    public DateTime? EndTime { get; set; }

    public List<OverallProbabilities> OverallProbabilities { get; set; } = [];
    public int PurchaseCountToday { get; set; }
    public bool CanPurchase { get; set; }

    /// <summary>Comes with a request of its own, which may have failed.</summary>
    [JsonIgnore]
    public GetPackPreview? Preview { get; set; }
}

public sealed class PackContent
{
    public string Id { get; set; } = "";
    public string Label { get; set; } = "";

    /// <summary>The key of the pack's name and look.</summary>
    public string MachineName { get; set; } = "";
}

/// <summary>One line of a pack's odds.</summary>
public sealed class OverallProbabilities
{
    /// <summary>The least and the best rating of the line.</summary>
    public List<int> Value { get; set; } = [];

    /// <summary>The chance that a card of the pack has such a rating, in percent.</summary>
    public float Likelihood { get; set; }
}
