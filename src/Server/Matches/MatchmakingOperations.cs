/*
 * Takes a player from a search to a match that has been kicked off. Search leaves a ticket on the
 * player, and Poll trades it for a match by way of Start. The match takes over the ticket's id, so
 * a client that polls again with the same id gets the same match instead of a second one. Both
 * steps check the squad through Ready, since it may have changed between them.
 */
using Velmora.Server.Changes;
using Velmora.Server.GraphQl;
using Velmora.Server.Pictures;
using Velmora.Server.Players;
using Velmora.Server.Squads;

namespace Velmora.Server.Matches;

/// <summary>From the wish to play to a match. A ticket costs nothing; the poll that finds the opponent starts the match.</summary>
sealed class MatchmakingOperations(
    MatchStore matches, Opponents opponents, Referee referee, AbandonedMatches abandoned, Progress progress, SecretDice chance, Switches switches, GameServerOptions options) : IOperations
{
    /// <summary>For loading the opponent and opening the socket.</summary>
    static readonly TimeSpan TimeToConnect = TimeSpan.FromMinutes(2);

    public sealed record SquadInput(string SquadId);
    public sealed record TicketInput(string MatchMakingTicketId);

    [Mutation("matches.instantMatch")]
    public object Search(Transaction transaction, Player player, SquadInput input)
    {
        // This comes before the check, so that Ready sees the player as the abandoned match leaves
        // him.
        abandoned.PlayOut(transaction, player);
        Ready(player, input.SquadId, transaction.Now);
        // A new search replaces the ticket before it, whose id then no longer starts a match.
        player.MatchTicket = new(options.NewId(), input.SquadId);
        return new { matchMakingTicketId = player.MatchTicket.Id };
    }

    [Mutation("matches.pollInstantMatch")]
    public object Poll(Transaction transaction, Player player, TicketInput input)
    {
        if (switches.Match.EmptyPolls > 0)
        {
            switches.Match.EmptyPolls--;
            return new { instantMatch = (object?)null };
        }
        // Once the ticket is used up or replaced, the id is looked up among the player's stored
        // matches, and an unknown one is refused.
        var match = player.MatchTicket is { } ticket && ticket.Id == input.MatchMakingTicketId
            ? Start(transaction, player, ticket)
            : matches.Get(player, input.MatchMakingTicketId);
        return new { instantMatch = Found(match) };
    }

    Match Start(Transaction transaction, Player player, MatchTicket ticket)
    {
        var squad = Ready(player, ticket.SquadId, transaction.Now);
        // The opponent is chosen while LatestMatch still names the previous match, which is how
        // Opponents avoids the same rival twice running. KickOff also plays the first half, so the
        // match is stored with its moments.
        var match = referee.KickOff(transaction, player, ticket.Id, squad, opponents.For(transaction, player, chance.For(player)));
        matches.Add(match);
        player.MatchTicket = null;
        // Gives the client two minutes from now; when a socket drops before the end,
        // MatchTeller.Leave sets a new time.
        player.LatestMatch = new(match.Id, transaction.Now + TimeToConnect);
        return match;
    }

    static Squad Ready(Player player, string squadId, DateTimeOffset now)
    {
        // Only the division squad can play; the id from the client must name it.
        var squad = player.DivisionSquad();
        if (squad.Id != squadId)
            throw new Refusal("You have no such squad.");
        SquadRules.ReadyLineup(player, squad, now);
        return squad;
    }

    object Found(Match match)
    {
        var division = progress.Division(match.Opponent.DivisionPoints).Now;
        return new
        {
            matchId = match.Id,
            scheduledOn = match.Started,
            homeTeam = true,
            playerSquadId = match.SquadId,
            playerSquadName = match.SquadName,
            opponentUserName = match.Opponent.Name,
            opponentProfilePicture = Gallery.Avatar(match.Opponent.Id),
            opponentSquadId = match.Opponent.Squad.Id,
            opponentSquadName = match.Opponent.Club.Name,
            opponentTierId = division.Id,
            opponentTierName = $"{division.Name} {division.Rank}",
            opponentDivision = division.Name,
        };
    }
}
