using System.Net.WebSockets;
using System.Text.Json.Nodes;
using Velmora.Server.Changes;
using Velmora.Server.Content;
using Velmora.Server.Leagues;
using Velmora.Server.Matches.Engine;
using Dice = Velmora.Art.Dice;

namespace Velmora.Tests;

public class SeasonMatchTests
{
    /// <summary>All that the socket tells, up to its normal close.</summary>
    static async Task<List<JsonNode>> Hear(TestServer server, string match, string path = "league-match")
    {
        using var socket = new ClientWebSocket();
        if (server.Token is not null)
            socket.Options.SetRequestHeader("Authorization", $"Bearer {server.Token}");
        await socket.ConnectAsync(new($"ws{server.Server.Address[4..]}/{path}/{match}"), default);
        var (frames, buffer) = (new List<JsonNode>(), new byte[1024]);
        while (await socket.ReceiveAsync(buffer, default) is { MessageType: WebSocketMessageType.Text } frame)
            frames.Add(JsonNode.Parse(buffer.AsSpan(0, frame.Count))!);
        Assert.Equal(WebSocketCloseStatus.NormalClosure, socket.CloseStatus);
        return frames;
    }

    static async Task Refused(string status, Task hearing) => Assert.Contains($"'{status}'", (await Assert.ThrowsAsync<WebSocketException>(() => hearing)).Message);

    [Fact]
    public async Task A_match_is_settled_once_before_it_is_told_and_told_alike_to_whoever_asks_again()
    {
        await using var server = await TestServer.StartAsync();
        var id = await server.PlayAsGuest();
        (server.Switches.Match.FirstHalf, server.Switches.Match.SecondHalf) =
            ([new(MomentKind.Goal, Home: false), new(MomentKind.Save), new(MomentKind.Goal)], [new(MomentKind.Injury), new(MomentKind.Goal)]);
        var fixture = server.Player(id).Leagues[0].Season.Matches[0];

        var frames = await Hear(server, fixture.Id);
        Assert.Equal(frames.Select(frame => frame.ToJsonString()), (await Hear(server, fixture.Id)).Select(frame => frame.ToJsonString()));

        Assert.Equal(["Goal away", "Goal home", "Injury home", "Goal home"], frames[..^1].Select(frame => $"{frame["data"]!["eventType"]} {frame["data"]!["team"]}"));
        Assert.Equal("QuickMatchFinished", (string?)frames[^1]["type"]);
        var roster = await server.Ask($$"""query { leagues { opponentSquad(input: { teamId: "{{fixture.Opponent}}" }) { roster { footballerId } } } }""");
        Assert.Contains((string)frames[0]["data"]!["footballerId"]!, roster.ToJsonString());

        var player = server.Player(id);
        Assert.Equal((1, 3, 3, 0), (player.Leagues[0].Season.Played, player.Leagues[0].Season.Points, player.Leagues[0].Prestige, player.DivisionPoints));
        Assert.Single(player.Bundles, bundle => bundle.Source == fixture.Id);
        Assert.Equal(11, player.Cards.Count(card => card.Stamina == 97));
        Assert.Equal((string?)frames[2]["data"]!["footballerId"], Assert.Single(player.Cards, card => card.Injury is not null).Id);
    }

    [Fact]
    public async Task Only_its_player_gets_a_match_and_only_when_it_is_next()
    {
        await using var server = await TestServer.StartAsync();
        var id = await server.PlayAsGuest();
        var matches = server.Player(id).Leagues[0].Season.Matches;
        await Refused("404", Hear(server, matches[1].Id));
        await Hear(server, matches[0].Id);
        await Refused("404", Hear(server, matches[0].Id, path: "match"));

        var stranger = await server.PlayAsGuest();
        await Refused("404", Hear(server, matches[0].Id));
        await Refused("404", Hear(server, matches[1].Id));
        var his = server.Player(stranger).Leagues[0].Season.Matches[0].Id;
        await server.Service<Transactions>().Run(transaction => transaction.Delete(stranger));
        await Refused("404", Hear(server, his));
        server.Token = null;
        await Refused("401", Hear(server, matches[1].Id));
        Assert.Equal(1, server.Player(id).Leagues[0].Season.Played);
    }

    [Theory]
    [InlineData("short")]
    [InlineData("injured")]
    [InlineData("not what the tier asks for")]
    public async Task An_eleven_that_may_not_play_hears_an_error_and_loses_nothing(string eleven)
    {
        await using var server = await TestServer.StartAsync();
        var id = await server.PlayAsGuest();
        await server.Change(id, player =>
        {
            var squad = player.Squads.Single(squad => squad.League == 0);
            if (eleven == "short")
                squad.Roster = squad.Roster[..10];
            else if (eleven == "injured")
                player.Cards.Single(card => card.Id == squad.Roster[3].Card).Injury = new(server.Clock.GetUtcNow(), server.Clock.GetUtcNow().AddHours(1));
            else
                player.Leagues[0].Tier = 4;
        });

        var told = Assert.Single(await Hear(server, server.Player(id).Leagues[0].Season.Matches[0].Id));
        Assert.Equal(("Error", true), ((string?)told["type"], told["data"] is not null));
        Assert.Equal(0, server.Player(id).Leagues[0].Season.Played);
    }

    [Theory]
    [InlineData(2, null, 0, 0)]
    [InlineData(3, null, 6, 4)]
    [InlineData(4, 0, 8, 4)]
    [InlineData(5, 0, 2, 0)]
    public async Task Tactics_count_within_their_window_and_a_boost_for_the_rest_of_the_season(int played, int? boost, int ownAttack, int opponentsDefense)
    {
        await using var server = await TestServer.StartAsync();
        var (referee, tier) = (server.Service<SeasonReferee>(), server.Service<World>().League(0).Tiers[0]);
        var rival = server.Service<LeagueClubs>().Get("0-1");
        var plain = referee.Sides(new() { Begun = default, Matches = [] }, tier, rival.Lineup(), rival);

        var (home, away) = referee.Sides(new()
        {
            Begun = default,
            Matches = [.. Enumerable.Repeat(new SeasonMatch("", "") { Score = new(0, 0) }, played)],
            Tactics = [new(Match: 3, Lasts: 2, "deep-block") { Player = "all-out" }],
            Boost = boost,
        }, tier, rival.Lineup(), rival);

        Assert.Equal((ownAttack, opponentsDefense), (home.Values.Attack - plain.Home.Values.Attack, away.Values.Defense - plain.Away.Values.Defense));
        Assert.Equal(ownAttack, home.Eleven[9].Attack.Total - plain.Home.Eleven[9].Attack.Total);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public async Task Opponents_try_tactics_only_where_the_player_can_answer_them(bool isSwitchedOn)
    {
        await using var server = await TestServer.StartAsync();
        var player = server.Player(await server.PlayAsGuest());
        var world = server.Service<World>();
        world.Experiments["leaguesOpponentTacticsExperiment"]!["enabled"] = isSwitchedOn;

        var season = server.Service<Seasons>().Draw(player, world.League(0), world.League(0).Tiers[^1], server.Clock.GetUtcNow());

        Assert.Equal(isSwitchedOn, season.Tactics.Count > 0);
    }

    [Fact]
    public async Task An_eleven_as_good_as_its_tier_wins_the_key_to_the_next_within_a_few_seasons()
    {
        await using var server = await TestServer.StartAsync();
        var (world, clubs, referee, dice) = (server.Service<World>(), server.Service<LeagueClubs>(), server.Service<SeasonReferee>(), new Dice("seasons"));
        foreach (var (league, tier) in world.Leagues.SelectMany(league => league.Tiers[..^1].Select(tier => (league, tier))))
        {
            var opponents = world.Opponents.Where(opponent => opponent.Tier == tier.Id).ToList();
            var own = clubs.Get(opponents.MinBy(opponent => Math.Abs(opponent.Overall - tier.Overall))!.Id).Lineup();
            var matches = opponents.Take(league.Matches).Select(opponent => referee.Sides(new() { Begun = default, Matches = [] }, tier, own, clubs.Get(opponent.Id))).ToList();
            var lacking = tier.Overall - matches[0].Home.Values.OverallRating;
            matches = matches.ConvertAll(sides => (sides.Home.With(new(lacking, lacking, lacking, lacking)), sides.Away));
            var key = server.Service<LeagueTracks>().Season(league, tier).Steps.Single(step => step.Reward.Kind == "LEAGUE_TIER_UNLOCK").Points;

            var won = Enumerable.Range(0, 100).Count(_ => matches.Sum(Points) >= Math.Max(key, league.After(tier)!.Points ?? 0));

            Assert.True(won >= 20, $"Tier {tier.Number} of {league.Name} is won in {won} of 100 seasons.");
        }

        int Points((Team Home, Team Away) sides)
        {
            var first = MatchEngine.Play(1, sides.Home, sides.Away, [], dice, 0);
            return world.Ladder.PointsFor(Score.After([.. first, .. MatchEngine.Play(2, sides.Home, sides.Away, first, dice, 0)]).Lead(home: true));
        }
    }
}
