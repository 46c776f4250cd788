/*
 * Carries a reward track and its tasks from JSON, with rewards and a bundle id on both levels.
 * Statuses are kept as the text that was sent.
 */
using Newtonsoft.Json;

namespace Velmora.Game.Backend;

/// <summary>Tasks with a reward each, and rewards for doing them all.</summary>
[JsonObject(ItemNullValueHandling = NullValueHandling.Ignore)]
public sealed class UserRewardTrack
{
    public string Name { get; set; } = "";
    public string Status { get; set; } = "";
    /// <summary>
    /// Null when no time is given; the other members fall back to empty texts and lists.
    /// </summary>
    public DateTime? StartTime { get; set; }
    public DateTime? ExpiryTime { get; set; }
    public string RewardBundleId { get; set; } = "";
    public List<RewardTrackTask> Tasks { get; set; } = [];
    public List<RewardEntry> Rewards { get; set; } = [];
}

/// <summary>
/// Json.NET applies this setting class by class, so it is repeated here to keep Rewards an empty
/// list when null is sent.
/// </summary>
[JsonObject(ItemNullValueHandling = NullValueHandling.Ignore)]
public sealed class RewardTrackTask
{
    public string Id { get; set; } = "";
    public string Name { get; set; } = "";
    public string Status { get; set; } = "";
    public int Progress { get; set; }
    public int Target { get; set; }
    public string RewardBundleId { get; set; } = "";
    public string ObjectiveType { get; set; } = "";
    public List<RewardEntry> Rewards { get; set; } = [];
}
