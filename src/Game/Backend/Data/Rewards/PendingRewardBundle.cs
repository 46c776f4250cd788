using Newtonsoft.Json;

namespace Velmora.Game.Backend;

/// <summary>What the player has won for one thing, and what waits on the server until he claims it.</summary>
public sealed class PendingRewardBundle
{
    [JsonProperty("bundleId")]
    public string Id { get; set; } = "";

    /// <summary>What it was won for.</summary>
    public string BundleKind { get; set; } = "";

    /// <summary>Which one of that kind: the match, the tier, the event.</summary>
    public string SourceId { get; set; } = "";

    public List<PendingReward> Rewards { get; set; } = [];
}

public sealed class PendingReward
{
    public string Id { get; set; } = "";
    public string BundleId { get; set; } = "";
    public bool Claimed { get; set; }
    public RewardEntry Reward { get; set; } = new();
}
