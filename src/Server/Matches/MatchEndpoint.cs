/*
 * Admits a player to the socket of his short match, takes the match's seat, and hands both to a
 * MatchStream that runs until it ends or the request is aborted.
 */
using Microsoft.AspNetCore.Http;
using Velmora.Server.Accounts;

namespace Velmora.Server.Matches;

/// <summary>Lets a player, and nobody else, listen to his match.</summary>
sealed class MatchEndpoint(Tokens tokens, MatchStore matches, MatchSockets sockets, MatchTeller teller, Switches switches, TimeProvider clock)
{
    public async Task Serve(HttpContext http)
    {
        // A league match is answered with 404 here, even to its own player.
        if (MatchDoor.Admit(http, tokens, switches.Match, (asker, match) => matches.Find(asker, match) is { League: null }) is not var (player, id))
            return;

        using var seat = await sockets.Take(id);
        // A returning client's count of heard frames reaches the teller before the stream starts;
        // without a readable number this is skipped.
        if (int.TryParse(http.Request.Headers["X-Frames-Heard"], out var heard))
            await teller.Resume(player, id, heard);
        using var socket = await http.WebSockets.AcceptWebSocketAsync();
        await new MatchStream(socket, seat, player, id, teller, switches.Match, clock).Run(http.RequestAborted);
    }
}
