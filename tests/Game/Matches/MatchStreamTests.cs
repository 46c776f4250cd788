/*
 * Drives the match sockets over fake connections and checks the events, reconnects and messages
 * that result. Start opens a MatchWebSocket whose events land in _events and whose losses are
 * counted in _losses. A test then speaks as the server through _sockets.Listener, or breaks the
 * line with Cut, and reads _sockets.Connects and _sockets.Sent. Delays pass only when Pass turns
 * the hand clock, so a reconnect becomes visible after Pass and not before. The quick match socket
 * is built directly where it is tested.
 */
using System.Net.WebSockets;
using Avalonia.Headless.XUnit;
using Avalonia.Threading;
using static Velmora.Game.Matches.MatchWebSocketMessages;
using static Velmora.Tests.FakeSockets;

namespace Velmora.Tests;

public class MatchStreamTests
{
    const string Address = "ws://127.0.0.1:1/match/";
    const string NoSubstitute = """{"type":"intervalActions","version":1,"data":{"substitutions":[]}}""";
    const string NoChanges = """{"type":"halfTimeActions","version":1,"data":{"substitutions":[]}}""";

    readonly HandClock _clock = new();
    readonly FakeSockets _sockets = new();
    readonly QueryManager _queries = new FakeServer().CreateQueries();
    readonly List<EventData> _events = [];
    readonly Frames _frames;
    int _losses;

    public MatchStreamTests() => _frames = new(_clock);

    /// <summary>
    /// Each row pairs a frame with the event it must become, or with an empty text for none. A
    /// "MatchEnd" phase turns into SecondHalfEnd while a "SecondHalfEnd" phase is dropped, "goal"
    /// in small letters is not recognised, and the time "45+2" ends as minute 0.
    /// </summary>
    public static TheoryData<string, string> ShortMatchFrames => new()
    {
        { Deed("Goal"), "Goal home 12' 3:1 a-b, 1 traits" },
        { Deed("YellowCard", team: "Home"), "CardYellow away 12' 3:1 a-b, 1 traits" },
        { Deed("Save", time: "45+2"), "Save home 0' 3:1 a-b, 1 traits" },
        { Deed("Miss").Replace("""["a"]""", "[]"), "Miss away 0' 0:0 -b, 1 traits" },
        { Deed("RedCard").Replace("build_up_actions", "other"), "CardRed home 12' 3:1 a-, 0 traits" },
        { Phase("MatchEnd"), "SecondHalfEnd away 0' 0:0 -, 0 traits" },
        { Phase("SecondHalfEnd"), "" },
        { Deed("goal"), "" },
        { Deed("Goal").Replace("narrative", "other"), "" },
        { Phase("MatchStart").Replace("\"Phase\"", "\"other\""), "" },
        { """{ "type": "NarrativeFinished" }""", "" },
        { "{ broken", "" },
    };

    [Theory, MemberData(nameof(ShortMatchFrames))]
    public async Task A_frame_becomes_one_event_or_none(string frame, string expected)
    {
        await Start();
        _sockets.Listener.Message(frame);

        // Concatenating all events checks their number too: no event gives an empty text, and a
        // second one would lengthen it. TacticalTraits has to be set on each event, even when it
        // holds 0 traits.
        Assert.Equal(expected, string.Concat(_events.Select(one =>
            $"{one.Type} {(one.IsHome ? "home" : "away")} {one.Time}' {one.HomeIntensity}:{one.AwayIntensity} {one.Footballer1Id}-{one.Footballer2Id}, {one.TacticalTraits!.Count} traits")));
    }

    /// <summary>
    /// An "Error" frame counts only when it has a data object, and a "Save" without team, minute or
    /// footballer gives nothing. Where both spellings of the footballer's id are present,
    /// footballerId wins, so the goal belongs to "a" and not to "b".
    /// </summary>
    [Theory]
    [InlineData("""{ "type": "QuickMatchFinished" }""", "end")]
    [InlineData("""{ "type": "Error", "data": {} }""", "Error  False 0")]
    [InlineData("""{ "type": "Error" }""", "")]
    [InlineData("""{ "data": { "eventType": "Goal", "footballerId": "a", "footballer_id": "b", "team": "home", "minute": 80 } }""", "Goal a True 80")]
    [InlineData("""{ "data": { "eventType": "Save" } }""", "")]
    public async Task A_league_frame_becomes_one_event_or_none(string frame, string expected)
    {
        var stream = new QuickMatchWebSocket(_sockets, _queries, VersionInfo.OfThisProgram, Address);
        stream.EventReceived += _events.Add;
        await stream.StartMatch("m1");
        _sockets.Listener.Message(frame);

        Assert.Equal(expected, string.Concat(_events.Select(one => one.IsEndOfMatch ? "end" : $"{one.Type} {one.Footballer1Id} {one.IsHome} {one.Time}")));
    }

    /// <summary>
    /// An encrypted address connects to a remote host, a plain one only to the own machine. An id
    /// that would climb out of the match path stops the connection even on an allowed address, and
    /// then no connect is recorded at all.
    /// </summary>
    [Theory]
    [InlineData("wss://game.test/match/", "m-1_a", true)]
    [InlineData("ws://localhost:5/match/", "m1", true)]
    [InlineData("ws://game.test/match/", "m1", false)]
    [InlineData(Address, "../graphql", false)]
    public async Task The_token_goes_only_where_it_is_safe(string address, string matchId, bool connects)
    {
        await new QuickMatchWebSocket(_sockets, _queries, VersionInfo.OfThisProgram, address).StartMatch(matchId);

        Assert.Equal(connects ? [address + matchId] : [], _sockets.Connects.Select(connect => connect.Url));
    }

    /// <summary>
    /// The refused retries show the waiting times: the first comes between 0.4 and 0.6 seconds
    /// after the cut, the second between 1.4 and 1.7. With the second refusal the loss is told,
    /// once, and five more seconds bring neither a third retry nor a second loss.
    /// </summary>
    [AvaloniaFact]
    public async Task A_lost_connection_is_made_anew_twice_and_then_told()
    {
        await Start();
        _sockets.Listener.Message(Phase("MatchStart"));
        // The token changes after the first connect, so the header checked below shows that a
        // retry reads the current one.
        _queries.AuthToken = "renewed";
        _sockets.Refuses = true;
        _sockets.Cut();

        // The seconds add up from row to row, and each pair is read right after its own wait.
        // ToList runs the waits before the header checks that follow.
        Assert.Equal([(1, 0), (2, 0), (2, 0), (3, 1), (3, 1)], new[] { 0.4, 0.2, 0.8, 0.3, 5 }.Select(seconds =>
        {
            Pass(seconds);
            return (_sockets.Connects.Count, _losses);
        }).ToList());
        Assert.Equal("Bearer renewed", _sockets.Connects[1].Headers["Authorization"]);
        Assert.Equal(["0", "1", "1"], _sockets.Connects.Select(connect => connect.Headers["X-Frames-Heard"]));
    }

    /// <summary>
    /// A normal close in mid-match is told as a loss without any retry, so the connects stay at 1.
    /// Once the end of the match was heard, even a close with a server error is neither retried nor
    /// told.
    /// </summary>
    [AvaloniaTheory]
    [InlineData("FirstHalfEnd", WebSocketCloseStatus.NormalClosure, 1)]
    [InlineData("MatchEnd", WebSocketCloseStatus.NormalClosure, 0)]
    [InlineData("MatchEnd", WebSocketCloseStatus.InternalServerError, 0)]
    public async Task A_close_is_a_loss_only_before_the_end_of_the_match(string lastPhase, WebSocketCloseStatus code, int losses)
    {
        await Start();
        _sockets.Listener.Message(Phase(lastPhase));
        _sockets.Listener.Closed(code);
        Pass(3);

        Assert.Equal((1, losses), (_sockets.Connects.Count, _losses));
    }

    /// <summary>
    /// Both changes are handed over while the line is down and leave with the reconnect. The
    /// SecondHalfStart heard afterwards settles them, so the second cut and reconnect send nothing
    /// more.
    /// </summary>
    [AvaloniaFact]
    public async Task Changes_wait_for_the_connection_and_go_out_once()
    {
        var stream = await Start();
        _sockets.Cut();
        await stream.SendInjurySubstitutions([new("out", "in")]);
        await stream.SendSubstitutions([]);
        Pass(1);
        _sockets.Listener.Message(Phase("SecondHalfStart"));
        _sockets.Cut();
        Pass(2);

        Assert.Equal(
            ["""{"type":"intervalActions","version":1,"data":{"substitutions":[{"replacedFootballerId":"out","substituteFootballerId":"in"}]}}""", NoChanges],
            _sockets.Sent);
    }

    /// <summary>
    /// Here no frame of the second half arrives before the cut, so nothing shows that the server
    /// got the changes. Both are therefore sent again, in their first order.
    /// </summary>
    [AvaloniaFact]
    public async Task Changes_that_a_dying_connection_swallowed_go_out_again()
    {
        var stream = await Start();
        await stream.SendInjurySubstitutions([]);
        await stream.SendSubstitutions([]);
        _sockets.Cut();
        Pass(1);

        Assert.Equal([NoSubstitute, NoChanges, NoSubstitute, NoChanges], _sockets.Sent);
    }

    /// <summary>
    /// EndMatch comes while a retry is pending and has to cancel it: still one connect, and no loss
    /// told.
    /// </summary>
    [AvaloniaFact]
    public async Task A_match_that_was_left_is_not_called_again()
    {
        var stream = await Start();
        _sockets.Cut();
        await stream.EndMatch();
        Pass(3);

        Assert.Equal((1, 0), (_sockets.Connects.Count, _losses));
    }

    [Fact]
    public async Task What_is_asked_while_a_match_is_told_is_asked_anew()
    {
        FakeServer server = new();
        var queries = server.CreateQueries();
        await new QuickMatchWebSocket(_sockets, queries, VersionInfo.OfThisProgram, Address).StartMatch("m1");
        server.Answer("userGlobalRanking", () =>
        {
            // The end of the match arrives while the first answer is under way, which makes that
            // answer outdated. The count of requests serves as tier, so a result of 2 proves that
            // the query was sent a second time.
            if (server.Requests.Count == 1) _sockets.Listener.Message("""{ "type": "QuickMatchFinished" }""");
            return new() { Content = new StringContent($$"""{ "data": { "user": { "userGlobalRanking": { "tierId": {{server.Requests.Count}} } } } }""") };
        });

        Assert.Equal(2, (await queries.Send(new GetUserGlobalRankingQuery())).Data!.TierId);
    }

    /// <summary>
    /// The handlers are attached before StartMatch, so nothing that happens during the connect
    /// escapes _events or _losses.
    /// </summary>
    async Task<MatchWebSocket> Start()
    {
        var stream = new MatchWebSocket(_sockets, _queries, VersionInfo.OfThisProgram, _frames, Address);
        stream.EventReceived += _events.Add;
        stream.Lost += () => _losses++;
        await stream.StartMatch("m1");
        return stream;
    }

    /// <summary>
    /// Moves time in steps of 0.05 seconds, so 0.4 takes eight. In each step the clock turns first,
    /// then the frames see the new time, and last the dispatcher runs what they have set off.
    /// </summary>
    void Pass(double seconds)
    {
        for (var step = 0; step < Math.Round(seconds * 20); step++)
        {
            _clock.Turn(TimeSpan.FromSeconds(0.05));
            _frames.Step();
            Dispatcher.UIThread.RunJobs();
        }
    }
}
