using Velmora.Server.Changes;
using Velmora.Server.Content;
using Velmora.Server.GraphQl;
using Velmora.Server.Players;
using Velmora.Server.Rewards;

namespace Velmora.Server.Drills;

/// <summary>The day and the week as clients get them. They take any other end or number of tasks for a new period.</summary>
sealed class DrillOperations(World world, RewardGiver rewards, RewardAnswers answers, DrillRules rules, Switches switches) : IOperations
{
    const string Active = "ACTIVE", Completed = "COMPLETED", Claimed = "CLAIMED";

    [Query("rewardTracks.userDailyDrills")]
    public object? Day(Player player)
    {
        var (book, day) = (player.Drills, DrillPrize.OfDay(player.Drills.Day));
        return !switches.Drills ? null : new
        {
            name = "Daily drills",
            status = Status(player, day, book.IsDayRewarded),
            startTime = Days.Start(day.Day),
            expiryTime = Days.Start(day.End),
            rewardBundleId = day.WaitingFor(player)?.Id ?? "",
            rewards = Promised(world.Economy.Drills.Day),
            tasks = book.Tasks.Select(task => Task(player, DrillPrize.OfDay(book.Day, task.Drill.Objective), task.Progress, task.Drill.Target, rules.PayOf(player, task.Drill))),
        };
    }

    /// <summary>A week has no reward beside its milestones.</summary>
    [Query("rewardTracks.userWeeklyGoals")]
    public object? Week(Player player)
    {
        var monday = DrillPrize.MondayOf(player.Drills.Day);
        var points = player.Drills.Points.GetValueOrDefault(monday);
        return !switches.Drills ? null : new
        {
            name = "Weekly goals",
            status = Active,
            startTime = Days.Start(monday),
            expiryTime = Days.Start(monday + DrillPrize.DaysInWeek),
            rewardBundleId = "",
            rewardTrackType = "WeeklyGoals",
            rewards = Promised([]),
            tasks = world.Economy.Drills.Week.Select(milestone => Task(player, DrillPrize.OfWeek(monday, milestone.Points), points, milestone.Points, milestone.Gives)),
        };
    }

    /// <summary>Pays what ended days and weeks have left waiting, and nothing else. A drill paid here may still reach a milestone of its week.</summary>
    [Mutation("user.autoClaimRewardBundles")]
    public object AutoClaim(Transaction transaction, Player player)
    {
        List<object> paid = [];
        while (player.Bundles.Find(bundle => DrillPrize.In(bundle)?.End <= player.Drills.Day) is { } left)
            paid.Add(new { bundleId = left.Id, redeemedRewards = rewards.Redeem(transaction, player, left.Id).Select(given => answers.Redeemed(player, left.Id, given)) });
        return paid;
    }

    static object Task(Player player, DrillPrize prize, int progress, int target, Reward[] gives) => new
    {
        id = $"{prize}",
        name = prize.Name,
        objectiveType = prize.Name,
        status = Status(player, prize, progress >= target),
        progress,
        target,
        rewardBundleId = prize.WaitingFor(player)?.Id ?? "",
        // one that was done before its event was joined brings none of its tokens
        rewards = prize.WaitingFor(player)?.Rewards.Select(reward => RewardAnswers.Promised(reward.Kind, reward.Value)) ?? Promised(gives),
    };

    static string Status(Player player, DrillPrize prize, bool isEarned) => prize.WaitingFor(player) is not null ? Completed : isEarned ? Claimed : Active;

    static IEnumerable<object> Promised(Reward[] gives) => gives.Select(reward => RewardAnswers.Promised(reward.Kind, reward.Value));
}
