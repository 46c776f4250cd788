using Velmora.Server.Changes;
using Velmora.Server.Content;
using Velmora.Server.GraphQl;
using Velmora.Server.Players;
using Velmora.Server.Rewards;

namespace Velmora.Server.Streaks;

/// <summary>A reward for each day on which the player comes. One that he leaves waits for him, and the next day follows when he has taken it.</summary>
sealed class StreakOperations(World world, RewardGiver rewards) : IOperations
{
    /// <summary>Asking is what counts as coming: no catching up, which others' deeds cause too.</summary>
    [Query("user.loginStreakProgress")]
    public object Progress(Transaction transaction, Player player)
    {
        var (days, today) = (world.Economy.Streak, Days.Of(transaction.Now));
        var waiting = player.Bundles.Find(bundle => bundle.Kind == BundleKind.Streak);
        if (waiting is not null)
            player.Streak = player.Streak.Stay(today);
        else if (today > player.Streak.ReachedOn)
        {
            player.Streak = player.Streak.Next(today, days.Length);
            waiting = rewards.Promise(player, BundleKind.Streak, $"{player.Streak.Day}", days[player.Streak.Day - 1]);
        }
        return new
        {
            currentDay = player.Streak.Day,
            rewardBundleId = waiting?.Id ?? "",
            minutesToNextReward = waiting is null ? (int?)Math.Ceiling((Days.Start(player.Streak.ReachedOn + 1) - transaction.Now).TotalMinutes) : null,
            isFtueStreak = player.Streak.IsFirst,
            streakConfig = days.Select((day, i) => new { day = i + 1, rewards = day.Select(reward => RewardAnswers.Promised(reward.Kind, reward.Value)) }),
        };
    }

    /// <summary>What a video gives once more: all of the player's present day but a pack.</summary>
    public static Reward[] SameAgain(World world, Player player) =>
        player.Streak is { Day: 0 } or { IsDoubled: true } ? [] : Array.FindAll(world.Economy.Streak[player.Streak.Day - 1], reward => reward.Kind != RewardKind.Pack);
}
