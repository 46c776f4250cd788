using Velmora.Server.Changes;
using Velmora.Server.Content;
using Velmora.Server.GraphQl;
using Velmora.Server.Pictures;
using Velmora.Server.Players;

namespace Velmora.Server.Events;

/// <summary>The versus events and the stage events, as clients ask for them.</summary>
sealed class EventOperations(World world, EventCalendar calendar, VersusContest contest, VersusScores scores, TimeProvider clock) : IOperations
{
    /// <summary>Clients ask for them once in a run.</summary>
    const int WeeksListed = 6;

    /// <summary>The one kind of stage event that clients know.</summary>
    const string StageKind = "cwc_2025";

    public sealed record EventInput(string EventId);
    public sealed record JoinInput(string TeamId);

    DateTimeOffset Now => clock.GetUtcNow();

    /// <summary>Clients keep sending a player to an event that he hasn't joined, so none is listed that would turn him away.</summary>
    [Query("events.dueloXEvents")]
    public object OpenEvents(Player player) => calendar.VersusFrom(Now, WeeksListed).Where(week => !VersusContest.IsBehind(player, week)).Select(Event);

    [Query("events.dueloXTeams")]
    public object TeamsOf(EventInput input) => calendar.VersusFrom(Now, WeeksListed).Where(week => week.Id == input.EventId).SelectMany(Teams);

    /// <summary>The oldest first.</summary>
    [Query("events.dueloXPlayerEvents")]
    public object JoinedEvents(Player player) => player.Events.Versus.Select(Joined);

    [Query("events.dueloXPlayerEvent")]
    public object? JoinedEvent(Player player, EventInput input) =>
        player.Events.Versus.Find(entry => calendar.Week(entry.Week).Id == input.EventId) is { } entry ? Joined(entry) : null;

    [Mutation("events.joinEvent")]
    public object Join(Transaction transaction, Player player, JoinInput input)
    {
        var week = calendar.Versus(transaction.Now) ?? throw VersusContest.NotOpen();
        var side = input.TeamId == week.TeamId(0) ? 0 : input.TeamId == week.TeamId(1) ? 1 : throw VersusContest.NotOpen();
        return new { joinEventRewardBundleId = contest.Join(player, week, side), @event = Event(week) };
    }

    /// <summary>The one that runs or ran last, and the next, so that nobody misses its start.</summary>
    [Query("init.seasonalEvents")]
    public object StageEvents(Player player) => new[] { calendar.LatestStage(player, Now), calendar.NextStage(Now) }.OfType<Stage>().Distinct()
        .Select(stage => new { eventId = stage.Id, eventName = StageKind, startDate = stage.Start, endDate = stage.End });

    object Joined(VersusEntry entry)
    {
        var week = calendar.Week(entry.Week);
        return new { @event = Event(week), player = new { teamId = week.TeamId(entry.Side), playerPointsContributed = entry.Points, rewardsClaimed = entry.IsClaimed } };
    }

    object Event(VersusWeek week) => new { eventId = week.Id, eventName = week.Edition.Name, startTime = week.Start, endTime = week.End, eventBackgroundUrl = "", teams = Teams(week) };

    IEnumerable<object> Teams(VersusWeek week) => week.Edition.Sides.Select((team, side) => new
    {
        teamId = week.TeamId(side),
        eventId = week.Id,
        teamName = team.Name,
        divisionBackgroundUrl = "",
        leaderName = world.Footballer(team.Leader).Last,
        leaderPicUrl = new ServedPath(Gallery.Faces + Gallery.Face(world.Footballer(team.Leader))),
        currentPoints = scores.OfSide(week, side, Now),
    });
}
