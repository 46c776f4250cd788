/*
 * Describes an offer of boosters and derives from its MixedPack what is shown: counts, a quantity
 * text and the type. An offer may lack a pack, and the derived members then give 0 or an empty
 * text. Activity and end time can arrive under two JSON names each, and private setters lead both
 * to the same property.
 */
using Newtonsoft.Json;
using Velmora.Game.App;

namespace Velmora.Game.Backend;

/// <summary>Boosters that are for sale.</summary>
public sealed class BoosterPackShop
{
    /// <summary>
    /// Stamina and Injury are compared exactly with a content's BoosterType. Bundle is what
    /// BoosterType gives for a pack of several contents.
    /// </summary>
    public const string Stamina = "STAMINA", Injury = "INJURY", Bundle = "BUNDLE";

    public string Id { get; set; } = "";
    public MixedPack? MixedPack { get; set; }
    public int Price { get; set; }
    public string Description { get; set; } = "";
    public string Currency { get; set; } = "";
    public bool IsActive { get; set; }
    public DateTime? EndTime { get; set; }
    public string Template { get; set; } = "";

    public string MixedPackID => MixedPack?.Id ?? "";

    /// <summary>What is paid.</summary>
    public CurrencyType CurrencyType => DataUtil.CurrencyFilterToCurrencyType(Currency);

    public int Count => MixedPack?.ContentCount ?? 0;

    public int StaminaCount => CountOf(Stamina);

    public int InjuryCount => CountOf(Injury);

    public string Quantity => MixedPack?.ContentQuantity ?? "";

    /// <summary>
    /// Goes by the number of contents: one gives its own type, and two or more give BUNDLE even
    /// when their types are equal.
    /// </summary>
    public string BoosterType => MixedPack?.Contents switch
    {
        null or [] => "",
        [var only] => only.BoosterType,
        _ => Bundle,
    };

    /// <summary>
    /// Has only a setter, so it is read from JSON but never written. JsonProperty lets Json.NET use
    /// it although it is private.
    /// </summary>
    [JsonProperty("is_active")]
    bool OtherIsActive { set => IsActive = value; }

    [JsonProperty("end_time")]
    DateTime? OtherEndTime { set => EndTime = value; }

    int CountOf(string boosterType) => MixedPack?.Contents.Find(content => content.BoosterType == boosterType)?.Quantity ?? 0;
}

public sealed class MixedPack
{
    public string Id { get; set; } = "";
    public string MachineName { get; set; } = "";
    public string Label { get; set; } = "";

    /// <summary>
    /// Skipping null keeps this a list, which the sum below and CountOf rely on.
    /// </summary>
    [JsonProperty(NullValueHandling = NullValueHandling.Ignore)]
    public List<Content> Contents { get; set; } = [];

    public int ContentCount => Contents.Sum(content => content.Quantity);

    /// <summary>
    /// Contents of 3 and 2 give "3 + 2", a single one of 5 gives "5" and none gives "0". From three
    /// on, only the first two appear.
    /// </summary>
    public string ContentQuantity => Contents is [var first, var second, ..] ? $"{first.Quantity} + {second.Quantity}" : $"{ContentCount}";

    public sealed class Content
    {
        [JsonProperty("typeField")]
        public string Type { get; set; } = "";

        public string BoosterType { get; set; } = "";
        public int Quantity { get; set; }
    }
}
