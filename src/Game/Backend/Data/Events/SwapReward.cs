/*
 * Pairs a reward's kind with one set of values for all kinds; unfilled texts stay null and numbers
 * 0.
 */
using Newtonsoft.Json;

namespace Velmora.Game.Backend;

public sealed record SwapReward(string RewardKind, SwapRewardValue RewardValue);

/// <summary>Each kind of reward fills its own members.</summary>
public sealed class SwapRewardValue
{
    public int Value { get; set; }
    public string? Name { get; set; }
    public string? LeagueId { get; set; }
    /// <summary>
    /// Also set through StarBoostId: {"starBoostId":"a"} arrives here as "a", and of two spellings
    /// in one answer the later wins.
    /// </summary>
    public string? StatBoostId { get; set; }
    public string? PlayerId { get; set; }

    [JsonProperty("id")]
    public string? CardTypeId { get; set; }

    public string? Edition { get; set; }
    public int Amount { get; set; }

    /// <summary>Both spellings occur.</summary>
    [JsonProperty("starBoostId")]
    string? StarBoostId { set => StatBoostId = value; }
}
