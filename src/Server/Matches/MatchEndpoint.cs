using Microsoft.AspNetCore.Http;
using Velmora.Server.Accounts;

namespace Velmora.Server.Matches;

/// <summary>Lets a player, and nobody else, listen to his match.</summary>
sealed class MatchEndpoint(Tokens tokens, MatchStore matches, MatchSockets sockets, MatchTeller teller, Switches switches, TimeProvider clock)
{
    public async Task Serve(HttpContext http)
    {
        var (player, id) = (tokens.PlayerOf(http.Request.Headers.Authorization), http.Part("id"));
        int? refusal = switches.Match.Unreachable ? StatusCodes.Status503ServiceUnavailable
            : player is null ? StatusCodes.Status401Unauthorized
            : matches.Find(player, id) is not { League: null } ? StatusCodes.Status404NotFound
            : !http.WebSockets.IsWebSocketRequest ? StatusCodes.Status400BadRequest
            : null;
        if (refusal is not null)
        {
            http.Response.StatusCode = refusal.Value;
            return;
        }

        using var seat = await sockets.Take(id);
        using var socket = await http.WebSockets.AcceptWebSocketAsync();
        await new MatchStream(socket, seat, player!, id, teller, switches.Match, clock).Run(http.RequestAborted);
    }
}
