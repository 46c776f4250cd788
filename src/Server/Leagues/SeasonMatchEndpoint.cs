/*
 * Serves the socket on which a league match is told: the door checks token and match, the referee
 * decides and settles it in a transaction, and only then do its moments go out as JSON frames
 * before the socket closes. Nothing that the client sends alters the result, and coming back for a
 * played match tells the stored one again.
 */
using System.Net.WebSockets;
using System.Text.Json;
using Microsoft.AspNetCore.Http;
using Velmora.Server.Accounts;
using Velmora.Server.Changes;
using Velmora.Server.GraphQl;
using Velmora.Server.Matches;
using Velmora.Server.Matches.Engine;
using Velmora.Server.Players;

namespace Velmora.Server.Leagues;

/// <summary>Tells a player, and nobody else, a match of his season: all of it at once, after it has been settled.</summary>
sealed class SeasonMatchEndpoint(Tokens tokens, PlayerStore players, Transactions transactions, SeasonReferee referee, Switches switches)
{
    static readonly TimeSpan TimeToClose = TimeSpan.FromSeconds(5);

    public async Task Serve(HttpContext http)
    {
        if (MatchDoor.Admit(http, tokens, switches.Match, (asker, match) => players.Find(asker) is { } known && referee.Admits(known, match)) is not var (player, id))
            return;

        try
        {
            // Waits before the handshake is answered and before anything is decided, so the match
            // is still unplayed when the client gives up.
            if (switches.Match.SeasonStream == StreamEnding.NeverOpened)
                await Task.Delay(Timeout.Infinite, http.RequestAborted);
            using var socket = await http.WebSockets.AcceptWebSocketAsync();
            // Decide runs to its end before the first frame leaves, and it gets no abort token, so
            // a client that goes away meanwhile doesn't cancel the settlement.
            await Tell(socket, await Decide(player, id), http.RequestAborted);
        }
        catch (Exception gone) when (gone is WebSocketException or OperationCanceledException or IOException)
        {
            // The match stands, and what it has won waits.
        }
    }

    async Task<object[]> Decide(string player, string id)
    {
        try
        {
            var match = await transactions.Run(transaction => referee.Decide(transaction, transaction.Find(player) ?? throw new Refusal("You have no such match."), id));
            // Saves and misses are dropped: a goal, a save and a yellow card make two events and
            // the finish. The finish must stay last, because Tell cuts off the last frame to
            // withhold it.
            return [.. match.Moments.Where(moment => moment.Kind is not (MomentKind.Save or MomentKind.Miss)).Select(Told), new { type = "QuickMatchFinished", version = 1 }];
        }
        catch (Refusal refusal)
        {
            // The socket is already accepted, so a refusal can't become a status code and travels
            // as the only frame.
            return [new { type = "Error", version = 1, data = new { message = refusal.Message } }];
        }
    }

    static object Told(Moment moment) => new
    {
        type = "QuickMatchEvent",
        version = 1,
        data = new { eventType = $"{moment.Kind}", footballerId = moment.Card, team = moment.Home ? "home" : "away", minute = moment.Minute },
    };

    async Task Tell(WebSocket socket, object[] frames, CancellationToken aborted)
    {
        var ending = switches.Match.SeasonStream;
        foreach (var frame in ending is StreamEnding.ClosedEarly or StreamEnding.Stalled ? frames[..^1] : frames)
            await socket.SendAsync(JsonSerializer.SerializeToUtf8Bytes(frame), WebSocketMessageType.Text, endOfMessage: true, aborted);
        // Holds the socket until the client sends something, closes it or drops the request.
        if (ending is StreamEnding.LeftOpen or StreamEnding.Stalled)
            await socket.ReceiveAsync(new byte[1], aborted);

        // CloseAsync waits for the client's answer, so a silent one would hold the request;
        // running out of time ends in Serve's catch.
        using var limit = CancellationTokenSource.CreateLinkedTokenSource(aborted);
        limit.CancelAfter(TimeToClose);
        await socket.CloseAsync(ending == StreamEnding.Broken ? WebSocketCloseStatus.InternalServerError : WebSocketCloseStatus.NormalClosure, null, limit.Token);
    }
}
