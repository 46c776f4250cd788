using Newtonsoft.Json;

namespace Velmora.Game.Backend;

/// <summary>One reward that the server has given.</summary>
public sealed class Bundle
{
    /// <summary>That of the pending reward which it was.</summary>
    public string Id { get; set; } = "";

    public string BundleId { get; set; } = "";

    [JsonProperty("rewardKind")]
    public string Kind { get; set; } = "";

    [JsonProperty("redeemedRewardValue")]
    public RewardValue Value { get; set; } = new();
}

/// <summary>Each kind of reward fills its own members.</summary>
public sealed class RewardValue
{
    public int Value { get; set; }
    public string? LeagueId { get; set; }
    public int? StatBoostId { get; set; }
    public int Amount { get; set; }

    /// <summary>The key of the pack that held the <see cref="Cards"/>.</summary>
    public string? Name { get; set; }

    public List<CardData>? Cards { get; set; }
}
