using Newtonsoft.Json;

namespace Velmora.Game.Backend;

/// <summary>An amount of one currency, for another.</summary>
public sealed class CurrencyPackShop
{
    public string Id { get; set; } = "";
    public string Name { get; set; } = "";
    public int Count { get; set; }
    public int Price { get; set; }

    /// <summary>What is paid.</summary>
    public string Currency { get; set; } = "";

    /// <summary>What is got.</summary>
    [JsonProperty("packCurrencyType"), JsonConverter(typeof(OpenEnumConverter))]
    public CurrencyType CurrencyType { get; set; }
}
