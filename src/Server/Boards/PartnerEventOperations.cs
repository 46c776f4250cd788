/*
 * Answers clients' questions about partner events and lets a player accept a partner's code.
 * PartnerEvents picks the event, then Answer combines it with the player's entry from ScoreStore
 * and, if he has one, the standings from Ranking. Accept alone changes anything: looking at an
 * event doesn't make a player take part.
 */
using Velmora.Server.Changes;
using Velmora.Server.Content;
using Velmora.Server.GraphQl;
using Velmora.Server.Pictures;
using Velmora.Server.Players;
using Velmora.Server.Rewards;

namespace Velmora.Server.Boards;

/// <summary>The partner events as clients ask for them. An id that is nobody's is answered with nothing.</summary>
sealed class PartnerEventOperations(World world, PartnerEvents events, ScoreStore scores, Ranking ranking, Switches switches, TimeProvider clock) : IOperations
{
    public sealed record Choice(string EventId);
    public sealed record Filters(DateTimeOffset? MinStartTime = null, DateTimeOffset? MaxEndTime = null);
    public sealed record Invitation(string InviteCode, string EventId);

    /// <summary>
    /// PartnerEvents.Count checks the same switch, so while clients are told that events are off,
    /// deeds score nothing either.
    /// </summary>
    [Query("experiments.rotatingEventsExperiment")]
    public object? Experiment(Field field) => switches.PartnerEvent ? world.Experiments[field.Name] : new { rotatingEventsEnabled = false };

    [Query("events.getRotatingPlayerActiveEvent")]
    public object Active(Player player) => Answer(events.Running(clock.GetUtcNow()), player);

    /// <summary>
    /// Past events can be asked for too, but while number 12 runs, "partners-13" gives null, as
    /// does an id that can't be parsed.
    /// </summary>
    [Query("events.getRotatingPlayerEvent")]
    public object? Chosen(Player player, Choice input) => events.Find(input.EventId, clock.GetUtcNow()) is { } contest ? Answer(contest, player) : null;

    /// <summary>
    /// Comparing with a missing bound gives false, so the negated test lets everything through
    /// where a filter is absent. With both bounds, an event must lie wholly between them, and
    /// touching a bound is allowed.
    /// </summary>
    [Query("events.getRotatingEvents")]
    public object Latest(Filters? input = null) =>
        events.Latest(clock.GetUtcNow()).Where(contest => !(contest.Board.Start < input?.MinStartTime || contest.Board.End > input?.MaxEndTime)).Select(Describe);

    /// <summary>
    /// Only a look-up, which pairs nobody. It gives null for an unknown code, the player's own
    /// code, a host who has a partner, or an event that is over for this player.
    /// </summary>
    [Query("events.getRotatingEventPartnerByInviteCode")]
    public object? FindPartner(Player player, Invitation input) =>
        events.FindHost(input.EventId, input.InviteCode, player, clock.GetUtcNow()) is { } host ? new { username = host.Entrant.Name } : null;

    /// <summary>
    /// Where FindPartner answers null, Pair throws a Refusal, and it also refuses a guest who has a
    /// partner. The guest needs no deed beforehand, since Pair puts him on the board first.
    /// </summary>
    [Mutation("events.acceptRotatingEventPartnerInvitation")]
    public object Accept(Transaction transaction, Player player, Invitation input) =>
        new { partnerUsername = events.Pair(input.EventId, input.InviteCode, player, transaction.Now).Name };

    object Answer(PartnerEvent contest, Player player)
    {
        var entry = scores.Find(contest.Id, player.Id);
        // The order of the tests matters: after the end the status is COMPLETED even for a player
        // without an entry, whose leaderboard stays null.
        return new
        {
            status = events.IsOver(contest, player, clock.GetUtcNow()) ? "COMPLETED" : entry is null ? "ACTIVE" : entry.Partner is null ? "JOINED" : "PARTNERED",
            leaderboard = entry is null ? null : Leaderboard(contest, player, entry),
            @event = Describe(contest),
        };
    }

    object Leaderboard(PartnerEvent contest, Player player, Entry entry)
    {
        // The entry is never null here, so the player's own standing has a real rank even when he
        // is below the listed places.
        var (best, own) = ranking.Read(contest.Board, player, entry);
        // CatchUp promises the bundle under the event's id, which is how it is found again;
        // without one the id is empty. The same CatchUp removes the number from OpenPartnerEvents
        // whether or not the rank earned a prize, so rewardsProcessed can be true with no bundle.
        return new
        {
            inviteCode = entry.Code,
            rewardBundleId = player.Bundles.Find(bundle => (bundle.Kind, bundle.Source) == (BundleKind.RotatingEvent, contest.Id))?.Id ?? "",
            rewardsProcessed = !player.OpenPartnerEvents.Contains(contest.Number),
            userPosition = Position(own),
            leaderboard = best.Select(Position),
        };
    }

    /// <summary>
    /// Prize brackets are spread into one row per rank: if the last bracket reaches up to 10, ten
    /// rows come out. This needs the last prize to have the highest UpTo and the brackets to leave
    /// no gap.
    /// </summary>
    object Describe(PartnerEvent contest) => new
    {
        id = contest.Id,
        eventId = contest.Number,
        activityType = contest.Round.Activity,
        name = contest.Round.Name,
        localizationKeyName = $"Social/Event/Titles/{contest.Round.Activity}",
        startTime = contest.Board.Start,
        endTime = contest.Board.End,
        rankRewards =
            from rank in Enumerable.Range(1, world.Boards.Event.Prizes[^1].UpTo)
            let prize = world.Boards.Event.PrizeOf(rank)!
            select new { rank, reward = RewardAnswers.Promised(prize.Kind, prize.Value) },
    };

    /// <summary>
    /// Partners share one rank, while userPoints are each one's own.
    /// </summary>
    static object Position(Standing standing) =>
        new { totalPoints = standing.Score, user = User(standing.Entrant, standing.Rank), partner = standing.Partner is { } partner ? User(partner, standing.Rank) : null };

    static object User(Entrant entrant, int rank) => new { userId = entrant.Id, username = entrant.Name, rank, userPoints = entrant.Points, crestUrl = Gallery.Crest(entrant.Crest) };
}
