/*
 * Plays a match as the client does. Search returns a ticket, Poll turns it into a match, and Find
 * wraps that; Connect then opens the socket, and Hear gathers frames until the one a test waits
 * for. AtHalfTime and Play chain these steps for tests that need only the result. Requests and the
 * socket carry whatever token the TestServer holds at that moment, so the given player must be the
 * one signed in.
 */
using System.Net.WebSockets;
using System.Text;
using System.Text.Json;
using System.Text.Json.Nodes;
using Velmora.Server.Matches;

namespace Velmora.Tests;

/// <summary>A short match of whoever is signed in, played over a real socket.</summary>
sealed class TestMatch(TestServer server, string player, JsonNode found) : IDisposable
{
    /// <summary>
    /// Replaced on every Connect, because a ClientWebSocket can be connected only once; Frames
    /// stays and grows over all of them.
    /// </summary>
    ClientWebSocket _socket = new();

    public string Id => (string)found["matchId"]!;
    public string OpponentSquad => (string)found["opponentSquadId"]!;
    /// <summary>
    /// The player's latest match on the server, which is no longer the one under Id once he has
    /// begun another.
    /// </summary>
    public Match Stored => server.Server.LastMatchOf(player)!;
    public WebSocketCloseStatus? CloseStatus => _socket.CloseStatus;

    /// <summary>How many frames have reached the client, when it says so as it connects.</summary>
    public int? Heard { get; set; }

    /// <summary>All that has come in, over every socket.</summary>
    public List<JsonNode> Frames { get; } = [];
    public string[] Names => [.. Frames.Select(Name)];

    public static Task<JsonNode> Search(TestServer server, string player) =>
        server.Ask("mutation Matches($input:InstantMatchInput!){matches{instantMatch(input:$input){matchMakingTicketId}}}",
            new { input = new { squadId = server.Player(player).Squads[0].Id } });

    public static Task<JsonNode> Poll(TestServer server, string ticket) =>
        server.Ask("mutation Matches($input:PollInstantMatchInput!){matches{pollInstantMatch(input:$input){instantMatch{matchId homeTeam opponentUserName opponentSquadId}}}}",
            new { input = new { matchMakingTicketId = ticket } });

    public static async Task<TestMatch> Find(TestServer server, string player)
    {
        var ticket = (string)(await Search(server, player))["data"]!["matches"]!["instantMatch"]!["matchMakingTicketId"]!;
        // Polls just once, so the match must be there at the first asking.
        return new(server, player, (await Poll(server, ticket))["data"]!["matches"]!["pollInstantMatch"]!["instantMatch"]!);
    }

    public static async Task<TestMatch> AtHalfTime(TestServer server, string player)
    {
        var match = await Find(server, player);
        await match.Connect();
        await match.Hear("HalftimeStarted");
        return match;
    }

    /// <summary>From the search to the socket's close.</summary>
    public static async Task<TestMatch> Play(TestServer server, string player, params (string Out, string In)[] swaps)
    {
        var match = await AtHalfTime(server, player);
        await match.Send("halfTimeActions", swaps);
        // Stops at the frame and not at the close, so the socket is still open and Leave has to
        // drop it.
        await match.Hear("MatchEnd");
        await match.Leave();
        return match;
    }

    /// <summary>Another player who has saved an eleven of the same footballers: the next opponent, and an even one.</summary>
    /// <returns>His id.</returns>
    public static async Task<string> AddTwin(TestServer server, string player)
    {
        // PlayAsGuest puts the twin's token in place of the player's. The squad must be saved
        // under the twin's, and the player's is put back at the end so that the caller goes on as
        // himself.
        var own = server.Token;
        var twin = await server.PlayAsGuest();
        // Copies footballers by position, so the twin may not own more cards than the player. His
        // card ids stay, which keeps the roster read below valid.
        await server.Change(twin, other =>
        {
            for (var i = 0; i < other.Cards.Count; i++)
                other.Cards[i] = other.Cards[i] with { Footballer = server.Player(player).Cards[i].Footballer };
        });
        var squad = server.Player(twin).Squads[0];
        await server.Ask("mutation($squad:SquadsUpdateInput!){squads{updateSquad(squad:$squad){id}}}",
            new { squad = new { id = squad.Id, name = squad.Name, roster = squad.Roster.Select(place => new { footballerId = place.Card, pitchArea = place.Area }) } });
        server.Token = own;
        return twin;
    }

    /// <summary>
    /// An event goes by its outcome type, and any other frame, or an event without one, by the
    /// frame's own type.
    /// </summary>
    public static string Name(JsonNode frame) => (string)(Happened(frame)?["outcome_action"]!["outcome_action_type"] ?? frame["type"])!;

    /// <summary>
    /// An event about a footballer is preferred to one about a phase; null means that the frame
    /// carries neither. The frame must have data.
    /// </summary>
    public static JsonNode? Happened(JsonNode frame) => frame["data"]!["event"]?["Footballer"] ?? frame["data"]!["event"]?["Phase"];

    /// <summary>A socket that is still open stays so.</summary>
    public Task Connect()
    {
        _socket = new();
        if (server.Token is not null)
            _socket.Options.SetRequestHeader("Authorization", $"Bearer {server.Token}");
        // Without a number the header is left out altogether, while 0 is sent as 0.
        if (Heard is not null)
            _socket.Options.SetRequestHeader("X-Frames-Heard", $"{Heard}");
        return _socket.ConnectAsync(new($"ws{server.Server.Address[4..]}/match/{Id}"), TestContext.Current.CancellationToken);
    }

    /// <summary>Up to the frame with this name, or to the close.</summary>
    public async Task Hear(string? until = null)
    {
        // One minute for the whole wait, however many frames come in meanwhile.
        using var limit = new CancellationTokenSource(TimeSpan.FromMinutes(1));
        var buffer = new byte[8192];
        for (var length = 0; ;)
        {
            // A frame may come in several parts, and each is written behind the last; only the end
            // of the message resets length. A whole frame must fit into the buffer.
            var part = await _socket.ReceiveAsync(buffer.AsMemory(length), limit.Token);
            length += part.Count;
            if (part.MessageType == WebSocketMessageType.Close)
            {
                // A close is welcome only when no frame was named; otherwise the awaited frame
                // never came and the test fails. The answer below completes the closing handshake.
                Assert.Null(until);
                await _socket.CloseOutputAsync(WebSocketCloseStatus.NormalClosure, null, limit.Token);
                return;
            }
            if (!part.EndOfMessage)
                continue;
            // Added before the name is compared, so the awaited frame is the last in Frames when
            // Hear returns.
            Frames.Add(JsonNode.Parse(buffer.AsSpan(0, length))!);
            length = 0;
            if (Name(Frames[^1]) == until)
                return;
        }
    }

    public Task Send(string type, params (string Out, string In)[] swaps) => SendText(JsonSerializer.Serialize(new
    {
        type,
        version = 1,
        data = new { substitutions = swaps.Select(swap => new { replacedFootballerId = swap.Out, substituteFootballerId = swap.In }) },
    }));

    /// <summary>
    /// Sends the text unchanged as one complete message, so it need not be valid JSON.
    /// </summary>
    public Task SendText(string text) => _socket.SendAsync(Encoding.UTF8.GetBytes(text), WebSocketMessageType.Text, true, TestContext.Current.CancellationToken);

    /// <summary>Drops the socket without a word, and waits until the server has let go of it.</summary>
    public async Task Leave()
    {
        // Abort sends no closing handshake, so the server finds out in its own time. Without the
        // wait, a following Connect could meet the old socket still registered.
        _socket.Abort();
        while (server.Service<MatchSockets>().IsOpen(Id))
            await Task.Delay(5, TestContext.Current.CancellationToken);
    }

    public void Dispose() => _socket.Dispose();
}
