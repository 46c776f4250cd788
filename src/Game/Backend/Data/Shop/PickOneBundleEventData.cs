using Newtonsoft.Json;

namespace Velmora.Game.Backend;

/// <summary>Two teams with an offer each, of which the player may buy one.</summary>
public sealed class PickOneBundleEventData
{
    [JsonProperty("id")]
    public string EventId { get; set; } = "";

    public string EventName { get; set; } = "";
    public DateTime StartTime { get; set; }
    public DateTime? EndTime { get; set; }
    public string BackgroundAssetId { get; set; } = "";

    /// <summary>The left one first.</summary>
    [JsonProperty(NullValueHandling = NullValueHandling.Ignore)]
    public List<PickOneBundleTeamData> Teams { get; set; } = [];
}

public sealed class PickOneBundleTeamData
{
    [JsonProperty("id")]
    public string TeamId { get; set; } = "";

    public string EventId { get; set; } = "";
    public string TeamName { get; set; } = "";
    public string TeamColor { get; set; } = "";

    /// <summary>The key of the team's colours and texts.</summary>
    public string AssetId { get; set; } = "";

    public int CurrentScore { get; set; }
    public SpecialOffer? SpecialOffer { get; set; }
}
