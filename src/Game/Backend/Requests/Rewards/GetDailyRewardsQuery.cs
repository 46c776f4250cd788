/*
 * Reads the player's login streak and answers two questions about it: whether a reward can be
 * claimed, and which configured day is the current one. Both are worked out from the loaded fields
 * at each call, so they follow later changes to them.
 */
using Newtonsoft.Json;

namespace Velmora.Game.Backend;

/// <summary>How many days in a row the player has come, and what each day brings.</summary>
public sealed class GetDailyRewardsQuery() : BackendQuery<LoginStreakProgress>("user.loginStreakProgress", $$"""
    query User { user { loginStreakProgress {
      currentDay rewardBundleId minutesToNextReward isFtueStreak streakConfig { day rewards { {{RewardSelection.AnyReward}} } }
    } } }
    """);

public sealed class LoginStreakProgress
{
    public int CurrentDay { get; set; }
    public string RewardBundleId { get; set; } = "";

    /// <summary>
    /// Null when the server names no waiting time, which is not the same as zero minutes.
    /// </summary>
    [JsonProperty("minutesToNextReward")]
    public int? NextRewardAvailableInMinutes { get; set; }

    public bool IsFtueStreak { get; set; }

    [JsonProperty("streakConfig")]
    public List<StreakConfig> StreakConfigs { get; set; } = [];

    public bool HasReward => !string.IsNullOrEmpty(RewardBundleId);

    /// <summary>
    /// Searches by the day's number, not by position: a CurrentDay of 3 finds the entry whose Day
    /// is 3, wherever it stands. Null when no entry matches.
    /// </summary>
    public StreakConfig? Today => StreakConfigs.Find(day => day.Day == CurrentDay);
}

public sealed record StreakConfig(int Day, List<RewardEntry> Rewards);
