/*
 * Describes a swap in progress as JSON carries it: its times, the cards placed and the
 * requirements still unmet, each of which holds clauses that pair a kind of requirement with a
 * value. Nulls in the JSON are skipped for the two classes, so their texts and lists keep their
 * empty start values.
 */
using Newtonsoft.Json;

namespace Velmora.Game.Backend;

/// <summary>A swap of cards for a reward that the player has begun.</summary>
[JsonObject(ItemNullValueHandling = NullValueHandling.Ignore)]
public sealed class ActiveSwaps
{
    public string Id { get; set; } = "";
    public string UserId { get; set; } = "";

    /// <summary>The scheduled swap that it belongs to.</summary>
    public int SwapId { get; set; }

    public DateTime StartTime { get; set; }
    public DateTime EndTime { get; set; }
    public string RewardBundleId { get; set; } = "";
    /// <summary>
    /// Null as long as no completion time has been told.
    /// </summary>
    public DateTime? CompletedOn { get; set; }
    public string Status { get; set; } = "";
    public List<SwapRequirements> UnmetRequirements { get; set; } = [];
    public List<CardData> PlacedCards { get; set; } = [];
}

[JsonObject(ItemNullValueHandling = NullValueHandling.Ignore)]
public sealed class SwapRequirements
{
    public int Id { get; set; }
    public string Name { get; set; } = "";
    public string TargetType { get; set; } = "";
    public int CardsRequired { get; set; }
    public string LocalizationKey { get; set; } = "";

    [JsonProperty("conditions")]
    public List<RequirementClause> Clauses { get; set; } = [];
}

/// <summary>
/// Value may be null here, since this record does not skip nulls as the classes above do.
/// </summary>
public sealed record RequirementClause(ERequirementType RequirementType, ClauseValue? Value);

/// <summary>A number or a text.</summary>
public sealed record ClauseValue(double? Number, [property: JsonProperty("value")] string? StringValue);
