namespace Velmora.Game.Backend;

/// <summary>Asks whether a ticket has its match yet.</summary>
public sealed class PollInstantMatchQuery(string matchMakingTicketId) : BackendMutation<PollInstantMatch>(
    "matches.pollInstantMatch",
    """
    mutation Matches($input:PollInstantMatchInput!) { matches { pollInstantMatch(input:$input) { instantMatch {
      matchId scheduledOn homeTeam playerSquadId playerSquadName
      opponentUserName opponentProfilePicture opponentSquadName opponentSquadId opponentTierId opponentTierName opponentDivision
    } } } }
    """,
    new { input = new { matchMakingTicketId } });

/// <param name="InstantMatch">None while the server still looks.</param>
public sealed record PollInstantMatch(InstantMatchDetails? InstantMatch);
