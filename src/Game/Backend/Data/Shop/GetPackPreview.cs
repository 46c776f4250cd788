/*
 * Carries a preview of what a pack can hold: sample cards, counts and rating ranges by edition,
 * and odds. Nulls are skipped, so the lists stay empty rather than null.
 */
using Newtonsoft.Json;

namespace Velmora.Game.Backend;

/// <summary>What can be in a pack or a special offer.</summary>
[JsonObject(ItemNullValueHandling = NullValueHandling.Ignore)]
public sealed class GetPackPreview
{
    /// <summary>Some of those that can be drawn.</summary>
    public List<ShopSingleCardData> Cards { get; set; } = [];

    public List<EditionComposition> EditionComposition { get; set; } = [];
    public List<OvrCompositionByEdition> OvrCompositionByEdition { get; set; } = [];

    /// <summary>
    /// The key is spelled out because the property's name differs from it and wouldn't match.
    /// </summary>
    [JsonProperty("overallProbabilities")]
    public List<OverallProbabilities> OverallProbalities { get; set; } = [];

    /// <summary>
    /// Sent by itself; Cards.Count is no substitute, as Cards holds only some.
    /// </summary>
    public int TotalCards { get; set; }
    public List<string> Editions { get; set; } = [];
}

/// <summary>
/// The JSON sends key and value pairs, which these attributes map to the constructor's parameters.
/// </summary>
public sealed record EditionComposition([JsonProperty("key")] string Edition, [JsonProperty("value")] int Count);

public sealed record OvrCompositionByEdition([JsonProperty("key")] string Edition, [JsonProperty("value")] MinMaxOvr OvrRange);

public sealed record MinMaxOvr(int Min, int Max);
