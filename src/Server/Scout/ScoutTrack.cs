/*
 * Keeps a points track for the scout. Hear adds the points of each claimed bundle to the player's
 * ScoutDesk and promises a bundle for each step they reach, while Track shows the same steps to
 * clients. Both ask Standing which term runs and what counts in it, and both build step ids with
 * IdOf, by which Track finds the bundles that Hear promised.
 */
using Velmora.Server.Changes;
using Velmora.Server.Content;
using Velmora.Server.GraphQl;
using Velmora.Server.Players;
using Velmora.Server.Rewards;

namespace Velmora.Server.Scout;

/// <summary>The scout's points count when they are claimed. The track begins anew every so many days; what it has promised keeps waiting.</summary>
sealed class ScoutTrack(World world, RewardGiver rewards, TimeProvider clock) : IOperations, IListener<BundleClaimed>
{
    ScoutRules Rules => world.Economy.Scout;

    public static Reward Points(int amount) => new(RewardKind.ScoutPoints, $"{amount}");

    [Query("rewardTracks.userTalentScoutRewardTrack")]
    public object Track(Player player)
    {
        var (points, until) = Standing(player.Scout, clock.GetUtcNow());
        // The first step in the table's order that is still out of reach, so the steps must stand
        // with the lowest points first.
        var active = Array.Find(Rules.Track, step => step.Points > points);
        return new
        {
            name = "scout",
            status = active is null ? "COMPLETED" : "ACTIVE",
            startTime = until.AddDays(-Rules.TrackDays),
            expiryTime = until,
            rewardBundleId = "",
            rewards = Array.Empty<object>(),
            tasks = Rules.Track.Select(step =>
            {
                var id = IdOf(step, until);
                // A step that is reached but has no bundle waiting under its id must have been
                // claimed.
                var waiting = player.Bundles.Find(bundle => bundle.Kind == BundleKind.Scout && bundle.Source == id);
                return new
                {
                    id,
                    name = id,
                    status = step == active ? "ACTIVE" : points < step.Points ? "LOCKED" : waiting is null ? "CLAIMED" : "COMPLETED",
                    progress = points,
                    target = step.Points,
                    rewardBundleId = waiting?.Id ?? "",
                    objectiveType = RewardKind.ScoutPoints,
                    rewards = step.Gives.Select(reward => RewardAnswers.Promised(reward.Kind, reward.Value)),
                };
            }),
        };
    }

    public void Hear(Transaction transaction, BundleClaimed claimed)
    {
        var (player, won) = (claimed.Player, claimed.Given.Where(given => given.Reward.Kind == RewardKind.ScoutPoints).Sum(given => given.Amount));
        if (won == 0)
            return;
        var (before, until) = Standing(player.Scout, transaction.Now);
        (player.Scout.Points, player.Scout.PointsUntil) = (before + won, until);
        // Only steps crossed by this claim: from 80 points, winning 50 promises the steps at 100
        // and 130, but neither 80 again nor 150.
        foreach (var step in Rules.Track.Where(step => before < step.Points && step.Points <= before + won))
            rewards.Promise(player, BundleKind.Scout, IdOf(step, until), step.Gives);
    }

    (int Points, DateTimeOffset Until) Standing(ScoutDesk desk, DateTimeOffset now) =>
        desk.PointsUntil > now ? (desk.Points, desk.PointsUntil) : (0, Days.Start((Days.Of(now) / Rules.TrackDays + 1) * Rules.TrackDays));

    /// <summary>
    /// The term's end is part of the id, so the same step in the next term gets a bundle of its
    /// own.
    /// </summary>
    static string IdOf(Milestone step, DateTimeOffset until) => $"scout-{Days.Of(until)}/{step.Points}";
}
