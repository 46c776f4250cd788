/*
 * Gives a player new drills when the day changes, follows their progress and turns what is done
 * into reward bundles. CatchUp deals the drills; Advance raises their progress and promises a
 * drill's pay once it is done. The claim of that pay comes back through Hear, which adds its
 * weekly points and, when no drill's pay is left waiting, promises the day's reward. Day, tasks,
 * reward flag and points by Monday are kept in player.Drills.
 */
using Velmora.Server.Changes;
using Velmora.Server.Content;
using Velmora.Server.Events;
using Velmora.Server.Players;
using Velmora.Server.Rewards;
using Velmora.Server.Squads;

namespace Velmora.Server.Drills;

/// <summary>Deals each day's drills, and promises what they earn: a drill its pay, all of them the day's reward, their points the week's milestones.</summary>
sealed class DrillRules(World world, RewardGiver rewards, SquadRules squads, Progress progress, SecretDice chance, Switches switches, EventPay events, TimeProvider clock)
    : ICatchUp, IListener<BundleClaimed>
{
    public Reward[] PayOf(Player player, Drill drill) =>
        [new(Currency.Coins, $"{drill.Coins}"), new(RewardKind.WeeklyPoints, $"{drill.Points}"), .. events.ForDrill(player, clock.GetUtcNow())];

    public bool IsDue(Player player, DateTimeOffset now) => switches.Drills && Days.Of(now) > player.Drills.Day;

    public void CatchUp(Transaction transaction, Player player)
    {
        // The old day is settled first, because RewardDay reads the day and the flag that are
        // overwritten below.
        var book = player.Drills;
        // who did them all and only forgot to claim them has earned the day too
        if (book.Tasks.Count > 0 && book.Tasks.TrueForAll(task => task.IsDone()))
            RewardDay(player);
        (book.Day, book.IsDayRewarded) = (Days.Of(transaction.Now), false);
        // Deal seeds its dice with the book's day, so the new day must be set before.
        book.Tasks = [.. Deal(player).Select(drill => new DrillTask(drill))];
        // A week stays open while a bundle with one of its prizes is unclaimed: the claim may
        // still add points there, and the milestones need the sum so far.
        var open = player.Bundles.Select(DrillPrize.In).OfType<DrillPrize>().Select(prize => prize.Day).Append(book.Day).Select(DrillPrize.MondayOf);
        foreach (var ended in book.Points.Keys.Except(open).ToList())
            book.Points.Remove(ended);
    }

    /// <param name="progress">From the progress so far to the new one. It never falls.</param>
    public void Advance(Player player, string objective, Func<int, int> progress)
    {
        foreach (var task in player.Drills.Tasks.Where(task => task.Drill.Objective == objective && !task.IsDone()))
        {
            // With progress 3 and target 5, a result of 9 gives 5, and a result of 1 leaves 3.
            task.Progress = Math.Clamp(progress(task.Progress), task.Progress, task.Drill.Target);
            if (task.IsDone())
                Promise(player, DrillPrize.OfDay(player.Drills.Day, objective), PayOf(player, task.Drill));
        }
    }

    public void Hear(Transaction transaction, BundleClaimed claim)
    {
        if (DrillPrize.In(claim.Bundle) is not { Period: DrillPrize.Daily } prize)
            return;
        var (player, book) = (claim.Player, claim.Player.Drills);
        // The whole day's prize gets here too, so weekly points in it count before the return
        // below.
        AddPoints(player, DrillPrize.MondayOf(prize.Day), claim.Given.Where(given => given.Reward.Kind == RewardKind.WeeklyPoints).Sum(given => given.Amount));
        if (prize.Name == DrillPrize.WholeDay)
            return;
        if (book.Tasks.TrueForAll(task => task.IsDone() && DrillPrize.OfDay(book.Day, task.Drill.Objective).WaitingFor(player) is null))
            RewardDay(player);
    }

    public int TraitsOf(Player player, Squad squad) => squads.Traits(SquadRules.Cards(player, squad.Roster)).Count();

    /// <summary>In the pool's order.</summary>
    IEnumerable<Drill> Deal(Player player)
    {
        var (pool, dice) = (world.Economy.Drills.Pool, chance.For($"{player.Id}/drills/{player.Drills.Day}"));
        // Draws only among the drills that he can do, and deals fewer if there aren't enough;
        // Intersect then restores the pool's order.
        return pool.Intersect(pool.Where(drill => CanDo(player, drill)).OrderBy(_ => dice.Next()).Take(world.Economy.Drills.Tasks));
    }

    /// <summary>Matches can always be played, and they pay for the shop.</summary>
    bool CanDo(Player player, Drill drill) => drill.Objective switch
    {
        Objective.Traits => player.Squads.Exists(squad => TraitsOf(player, squad) >= drill.Target),
        Objective.Changes => player.Cards.Count > SquadRules.Size,
        Objective.Gifts => progress.ClubLevel(player.Supporters) >= world.Economy.Features["TALENT_SCOUT"],
        _ => true,
    };

    void RewardDay(Player player)
    {
        // Hear and CatchUp can both ask for the same day's reward; the flag lets only the first
        // promise it.
        if (!player.Drills.IsDayRewarded)
            Promise(player, DrillPrize.OfDay(player.Drills.Day), world.Economy.Drills.Day);
        player.Drills.IsDayRewarded = true;
    }

    /// <summary>Points belong to the week in which their drill was done, whenever it is paid.</summary>
    void AddPoints(Player player, int monday, int points)
    {
        var before = player.Drills.Points.GetValueOrDefault(monday);
        player.Drills.Points[monday] = before + points;
        // From 40 points with 30 more, milestones at 50 and 70 are both promised, and one at 40 is
        // not promised again.
        foreach (var milestone in world.Economy.Drills.Week.Where(milestone => before < milestone.Points && milestone.Points <= before + points))
            Promise(player, DrillPrize.OfWeek(monday, milestone.Points), milestone.Gives);
    }

    void Promise(Player player, DrillPrize prize, Reward[] gives) => rewards.Promise(player, BundleKind.TrackTask, $"{prize}", gives);
}
