namespace Velmora.Game.Backend;

/// <summary>Asks for an opponent for this squad. The answer is the id of a ticket, to be polled.</summary>
public sealed class CreateInstantMatchQuery(string squadId) : BackendMutation<string>(
    "matches.instantMatch.matchMakingTicketId",
    "mutation Matches($input:InstantMatchInput!){matches{instantMatch(input:$input){matchMakingTicketId}}}",
    new { input = new { squadId } });
