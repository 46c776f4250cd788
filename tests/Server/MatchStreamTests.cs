/*
 * Checks the match as a client follows it over the socket: frames in a fixed order, a pause at
 * half-time, then the rest once the player or the clock ends the pause. Arrange stages both halves
 * so that a whole match yields exactly the frames in Script, and many tests compare match.Names
 * with it. TestMatch gathers frames across sockets, so a reconnect that loses or repeats one shows
 * up as a difference. Other tests cover substitutions, strangers, broken messages and ending
 * half-time by request. Card ids come from _eleven, in roster order with the keeper first, and
 * _reserve.
 */
using System.Net.WebSockets;
using Velmora.Server.Matches.Engine;
using Velmora.Server.Players;
using static Velmora.Server.Matches.Engine.MomentKind;

namespace Velmora.Tests;

public sealed class MatchStreamTests : IAsyncLifetime
{
    /// <summary>
    /// Follows from the cues in Arrange plus the frames that open and close the halves; change both
    /// together. Tests also use its positions: frame 1 is the goal, 2 the save, 3 the booking, 5
    /// the start of half-time and 7 the miss.
    /// </summary>
    static readonly string[] Script = ["MatchStart", "Goal", "Save", "YellowCard", "FirstHalfEnd", "HalftimeStarted", "SecondHalfStart", "Miss", "Goal", "MatchEnd"];

    TestServer _server = null!;
    string _id = "";
    string[] _eleven = [], _reserve = [];

    Player Player => _server.Player(_id);

    public async ValueTask InitializeAsync()
    {
        _server = await TestServer.StartAsync();
        _id = await _server.PlayAsGuest();
        // The null-forgiving mark relies on a new guest's squad having a card in each place.
        _eleven = [.. Player.Squads[0].Roster.Select(place => place.Card!)];
        _reserve = [.. Player.Cards.Select(card => card.Id).Except(_eleven)];
        Arrange();
    }

    public ValueTask DisposeAsync() => _server.DisposeAsync();

    [Fact]
    public async Task TheSecondHalfWaitsForThePlayer()
    {
        using var match = await TestMatch.AtHalfTime(_server, _id);
        // None of these texts may end half-time or close the socket. The skipped event is
        // understood, though: its number 2 is expected in SkippedMoment below, while the null
        // substitution has no effect.
        foreach (var noise in new[] { "no json", "null", "{}", """{"type":"skippedEvent","data":{"skippedMomentId":2}}""", """{"type":"intervalActions","data":{"substitutions":[null]}}""" })
            await match.SendText(noise);
        _server.Clock.Turn(TimeSpan.FromMinutes(11));
        // Gives the server a request after the clock has moved, so the check below shows that
        // eleven minutes do not end half-time.
        await _server.Ask("query { init { serverTime } }");
        Assert.False(match.Stored.IsOver);

        await match.Send("halfTimeActions");
        await match.Hear();

        Assert.Equal(Script, match.Names);
        Assert.Equal((WebSocketCloseStatus.NormalClosure, new Score(2, 0), 2), (match.CloseStatus, match.Stored.Score, match.Stored.SkippedMoment));
        Assert.Equal(86_300, (int)match.Frames[5]["data"]!["halfTimeInterval"]!);
        // Frames in which something happened must carry a list of commentary, though it may be
        // empty; the others are not checked.
        Assert.All(match.Frames.Where(frame => TestMatch.Happened(frame) is not null), frame => Assert.NotNull(frame["data"]!["narrative"]!["data"]!.AsArray()));
    }

    [Fact]
    public async Task AFrameNamesWhoActsAndWhoStandsAgainstHim()
    {
        using var match = await TestMatch.AtHalfTime(_server, _id);
        // Kept in roster order, so index 0 is the opposing keeper, as in _eleven.
        var theirs = match.Stored.Opponent.Squad.Roster.ConvertAll(place => place.Card);
        (string? Team, string? Actor, string? Other) Read(int frame) => TestMatch.Happened(match.Frames[frame]) is { } told
            ? ((string?)told["outcome_action"]!["team"], (string?)told["outcome_action"]!["actor_ids"]![0], (string?)told["build_up_actions"]![0]!["actor_ids"]![0])
            : default;

        var (goal, save, booking) = (Read(1), Read(2), Read(3));

        Assert.True(goal.Team == "home" && _eleven[1..].Contains(goal.Actor) && goal.Other == theirs[0]);
        // The save was staged with Home false, yet the frame says "home": the cue names the side
        // that shoots, the frame the side of the keeper who acts. The shooter is then found in the
        // build-up and cannot be the keeper.
        Assert.True(save.Team == "home" && save.Actor == _eleven[0] && theirs[1..].Contains(save.Other));
        Assert.True(booking.Team == "away" && theirs.Contains(booking.Actor) && _eleven.Contains(booking.Other));
        // a first eleven has four defenders, and the trait that they give must be shown in the keeper's duel
        Assert.InRange((int)TestMatch.Happened(match.Frames[2])!["away_intensity_score"]!, 3, 5);
    }

    [Theory]
    [InlineData("Save")]
    [InlineData("HalftimeStarted")]
    [InlineData("MatchEnd")]
    public async Task ANewSocketGoesOnAfterTheLastFrame(string cutBefore)
    {
        // Makes the server drop the socket just before the named frame, so the client has
        // everything up to it.
        _server.Switches.Match.CutBefore(cutBefore);
        using var match = await TestMatch.Find(_server, _id);
        await match.Connect();
        // The last frame is reached only once half-time has been ended, so here the message must
        // go out before the cut. In the other two cases the second socket sends it.
        if (cutBefore == "MatchEnd")
            await match.Send("halfTimeActions");
        await match.Hear();
        Assert.NotEqual(WebSocketCloseStatus.NormalClosure, match.CloseStatus);
        Assert.DoesNotContain(cutBefore, match.Names);

        await match.Connect();
        if (cutBefore != "MatchEnd")
            await match.Send("halfTimeActions");
        await match.Hear();

        Assert.Equal(Script, match.Names);
    }

    [Fact]
    public async Task WhatWasLostOnItsWayIsToldAgain()
    {
        using var match = await TestMatch.AtHalfTime(_server, _id);
        await match.Leave();
        // Throws away the save, the booking and both half-time frames as if they had never
        // arrived. Setting Heard to 2 makes the client claim just the first two, so the server has
        // to tell the other four again.
        match.Frames.RemoveRange(2, 4);
        match.Heard = 2;

        await match.Connect();
        await match.Send("halfTimeActions");
        await match.Hear();

        Assert.Equal(Script, match.Names);
    }

    [Theory]
    [InlineData("the server restarts")]
    [InlineData("the socket is cut")]
    [InlineData("the old socket is still open")]
    public async Task AMatchGoesOnFromHalfTimeWhen(string mishap)
    {
        using var match = await TestMatch.AtHalfTime(_server, _id);
        _server.Clock.Turn(TimeSpan.FromMinutes(5));
        // The third case matches neither condition: the old socket stays open while a second one
        // connects.
        if (mishap == "the server restarts")
            await _server.Restart();
        if (mishap == "the socket is cut")
        {
            _server.Switches.Match.Cut();
            await match.Hear();
        }
        // Stages the halves again before the second is played, so that Script also holds for a
        // server that has been restarted.
        Arrange();

        await match.Connect();
        await match.Send("halfTimeActions", (_eleven[9], _reserve[0]));
        await match.Hear();

        Assert.Equal(Script, match.Names);
        // The change sent over the new socket must be stored once, and the frames must still run
        // through without a gap.
        Assert.Single(match.Stored.Substitutions);
    }

    [Fact]
    public async Task StrangersNeitherHearNorSteer()
    {
        using var match = await TestMatch.Find(_server, _id);
        // Without a token the handshake is answered with 401. A signed-in guest who does not own
        // the match gets 404 instead.
        _server.Token = null;
        Assert.Contains("401", (await Assert.ThrowsAsync<WebSocketException>(match.Connect)).Message);

        await _server.PlayAsGuest();

        Assert.Contains("404", (await Assert.ThrowsAsync<WebSocketException>(match.Connect)).Message);
        Assert.NotNull(TestServer.Refusal(await TestMatch.Poll(_server, match.Id)));
        foreach (var document in new[]
        {
            "query($id:String!) { matches { shortMatch(matchId: $id) { matchId } } }",
            "query($id:String!) { matches { matchXpDistributions(matchId: $id) { matchId } } }",
            "mutation($id:String!) { matches { htActions(input: { matchId: $id, substitutions: [] }) { matchId } } }",
        })
            Assert.Equal("You have no such match.", TestServer.Refusal(await _server.Ask(document, new { id = match.Id })));
        // The refused calls must leave no trace: half-time was not ended and no frame was sent.
        Assert.Equal((false, 0), (match.Stored.IsOver, match.Stored.FramesSent));
    }

    [Fact]
    public async Task BadSubstitutionsAreLeftOutAndTheStoredSquadStays()
    {
        _server.Switches.Match.FirstHalf = [new(RedCard), new(MomentKind.Injury)];
        // Makes the first reserve unusable through an injury that does not run out.
        await _server.Change(_id, player => player.Cards.Find(card => card.Id == _reserve[0])!.Injury = new(default, DateTimeOffset.MaxValue));
        using var match = await TestMatch.AtHalfTime(_server, _id);
        var (sentOff, hurt) = (match.Stored.Own(RedCard)[0], match.Stored.Own(MomentKind.Injury)[0]);
        // Nine can still be taken off. The bad pairs below bring on, in order, an injured card,
        // one already playing, a rival's, the hurt one, and a reserve already used; the last two
        // take off a card that is not playing and one sent off.
        var fit = _eleven.Except([sentOff, hurt]).ToArray();
        (string, string)[] bad =
        [
            (fit[1], _reserve[0]), (fit[1], fit[2]), (fit[1], match.Stored.Opponent.Cards[0].Id), (fit[1], hurt), (fit[1], _reserve[1]), (_reserve[2], _reserve[3]), (sentOff, _reserve[2]),
        ];
        (string, string)[] good = [(fit[1], _reserve[2]), (fit[2], _reserve[3]), (fit[3], _reserve[4]), (fit[4], fit[1]), (fit[0], fit[2])];

        // Refused because this man is not hurt: between halves such a message may replace just an
        // injured card, as the next one does.
        await match.Send("intervalActions", (fit[1], _reserve[1]));
        await match.Send("intervalActions", (hurt, _reserve[1]));
        // The good pairs include men who left and return in another place. The last pair would be
        // of that kind too, but comes after five accepted changes and is dropped. The earlier swap
        // for the injured man does not count towards the five.
        await match.Send("halfTimeActions", [.. bad, .. good, (fit[5], fit[3])]);
        await match.Hear();

        Assert.Equal([(hurt, _reserve[1]), .. good], match.Stored.Substitutions.Select(made => (made.Out, made.In.Id)));
        // Substitutions belong to the match and must not alter the saved squad.
        Assert.Equal(_eleven, Player.Squads[0].Roster.Select(place => place.Card));
    }

    /// <summary>A card that has left may come back in another place, and the pairs come in any order.</summary>
    [Fact]
    public async Task WhoStandsOnTheScreenAfterHalfTimePlaysOn()
    {
        var dice = new Random(35);
        for (var round = 0; round < 200; round++)
        {
            // After the shuffle the first five entries are the places that may change, so however
            // many swaps follow, no more than five places differ from the start.
            var (screen, places) = (_eleven.ToArray(), Enumerable.Range(0, _eleven.Length).ToArray());
            dice.Shuffle(places);
            // Draws from owned cards not on the screen, which lets a man who left return
            // elsewhere. With A replaced by X and then D by A, the pairs are A to X and D to A,
            // and they may arrive in either order.
            for (var change = 0; change < 12; change++)
                screen[places[dice.Next(5)]] = dice.GetItems(_eleven.Concat(_reserve).Except(screen).ToArray(), 1)[0];
            using var match = await TestMatch.Find(_server, _id);

            await _server.Ask("mutation($htActions:HTActions!) { matches { htActions(input: $htActions) { matchId } } }", new
            {
                htActions = new
                {
                    matchId = match.Id,
                    substitutions = places.Where(place => screen[place] != _eleven[place]).Select(place => new { outFootballerId = _eleven[place], inFootballerId = screen[place] }),
                },
            });

            // Sorted on both sides, because who plays matters here and not in which place.
            Assert.Equal(screen.Order(), match.Stored.Lineup().Select(place => place.Card.Id).Order());
        }
    }

    [Fact]
    public async Task ASubstituteKeeperFacesTheSecondHalfsShots()
    {
        using var match = await TestMatch.Play(_server, _id, (_eleven[0], _reserve[0]));

        // Frame 7 is the miss by the away side, so the one named in its build-up is the keeper now
        // standing in goal.
        Assert.Equal(_reserve[0], (string?)TestMatch.Happened(match.Frames[7])!["build_up_actions"]![0]!["actor_ids"]![0]);
    }

    [Fact]
    public async Task TheSocketStaysForAnInjuryOfTheSecondHalf()
    {
        _server.Switches.Match.SecondHalf = [new(MomentKind.Injury)];
        using var match = await TestMatch.AtHalfTime(_server, _id);
        await match.Send("halfTimeActions");
        // Stops listening at the last frame, while the socket is still open for the replacement of
        // the injured man. The server closes it after that change.
        await match.Hear("MatchEnd");
        var hurt = match.Stored.Own(MomentKind.Injury)[0];

        await match.Send("intervalActions", (hurt, _reserve[0]));
        await match.Hear();

        Assert.Equal((hurt, WebSocketCloseStatus.NormalClosure), (match.Stored.Substitutions.Single().Out, match.CloseStatus));
        Assert.InRange(Player.Cards.Find(card => card.Id == hurt)!.Injury!.Until - _server.Clock.GetUtcNow(), TimeSpan.FromHours(3), TimeSpan.FromHours(12));
        // The replacement did not touch the saved squad, so the hurt card is still in it and the
        // next search is refused.
        Assert.Equal("squad_injured", TestServer.Code(await TestMatch.Search(_server, _id)));
    }

    [Fact]
    public async Task ASilentClientGetsTheSecondHalfInTheEnd()
    {
        _server.Switches.Match.SecondHalf = [new(MomentKind.Injury)];
        using var match = await TestMatch.AtHalfTime(_server, _id);

        // Nobody ends half-time or replaces the injured man. A day later the rest is told and the
        // socket closes normally all the same.
        _server.Clock.Turn(TimeSpan.FromDays(1));
        await match.Hear();

        Assert.Equal(("MatchEnd", WebSocketCloseStatus.NormalClosure), (match.Names[^1], match.CloseStatus));
    }

    [Fact]
    public async Task AMessageWithoutEndIsNotTakenForTheFinalWhistle()
    {
        using var match = await TestMatch.AtHalfTime(_server, _id);

        // Longer than the server accepts in one message. It must close the socket for that reason
        // and leave the match waiting at half-time.
        await match.SendText(new string(' ', 9000));
        await match.Hear();

        Assert.Equal((WebSocketCloseStatus.MessageTooBig, false), (match.CloseStatus, match.Stored.IsOver));
    }

    [Fact]
    public async Task HalfTimeCanAlsoBeEndedByARequest()
    {
        const string Selection = "{ scores { homeScore awayScore homeTeam } yellowCards { homeTeam } }";
        using var match = await TestMatch.AtHalfTime(_server, _id);

        var first = await _server.Ask($"query($id:String!) {{ matches {{ shortMatch(matchId: $id) {Selection} }} }}", new { id = match.Id });
        var second = await _server.Ask($"mutation($htActions:HTActions!) {{ matches {{ htActions(input: $htActions) {Selection} }} }}",
            new { htActions = new { matchId = match.Id, squadId = "", substitutions = new[] { new { outFootballerId = _eleven[5], inFootballerId = _reserve[0] } } } });
        await match.Hear();

        Assert.Equal("""{"scores":[{"homeScore":"1","awayScore":"0","homeTeam":true}],"yellowCards":[{"homeTeam":false}]}""", first["data"]!["matches"]!["shortMatch"]!.ToJsonString());
        // Each goal carries the score it led to, so the two home goals read 1 and 2. The request's
        // answer already covers the second half.
        Assert.Equal(["1", "2"], second["data"]!["matches"]!["htActions"]!["scores"]!.AsArray().Select(goal => (string?)goal!["homeScore"]));
        Assert.Equal(Script, match.Names);
        Assert.Single(match.Stored.Substitutions);
    }

    void Arrange()
    {
        // Home false on a save or a miss means that the away side shoots. The order here is the
        // order of the frames in Script.
        _server.Switches.Match.FirstHalf = [new(Goal), new(Save, Home: false), new(YellowCard, Home: false)];
        _server.Switches.Match.SecondHalf = [new(Miss, Home: false), new(Goal)];
    }
}
