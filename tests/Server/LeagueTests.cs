using System.Text.Json.Nodes;
using Velmora.Server.Content;
using Velmora.Server.Leagues;
using Velmora.Server.Players;
using Velmora.Server.Rewards;

namespace Velmora.Tests;

public class LeagueTests
{
    static async Task<JsonNode> Do(TestServer server, string field, int league) =>
        await server.Ask($"mutation {{ leagues {{ {field}(input: {{ leagueId: {league} }}) {{ currentTier {{ tierId seasonMatches }} }} }} }}");

    static Task Score(TestServer server, string id, int points) => server.Change(id, player => server.Service<LeagueTracks>().Score(player, player.Leagues[0], points));

    [Theory]
    [InlineData("nothing", null)]
    [InlineData("key", "requirements_unmet")]
    [InlineData("points", "requirements_unmet")]
    [InlineData("level", "requirements_unmet")]
    [InlineData("cards", "requirements_unmet")]
    [InlineData("other league", "requirements_unmet")]
    public async Task The_last_tier_takes_all_that_it_asks_for_and_has_none_above(string lacking, string? refusal)
    {
        await using var server = await TestServer.StartAsync();
        var id = await server.PlayAsGuest();
        var stars = server.Service<World>().Footballers.Where(footballer => footballer.Country == "GB-ENG").OrderByDescending(footballer => footballer.Overall);
        await server.Change(id, player => player.Unlocks.Add(new("", RewardKind.League, "1")));
        await server.Change(id, player =>
        {
            (player.Leagues[0].Tier, player.Leagues[0].Best, player.Leagues[1].Tier) = (3, lacking == "points" ? 14 : 15, lacking == "other league" ? 6 : 7);
            player.Supporters = lacking == "level" ? 1749 : 1750;
            player.Unlocks.Add(new("", RewardKind.LeagueTier, lacking == "key" ? "3" : "4"));
            player.Cards.AddRange(stars.Take(lacking == "cards" ? 4 : 5).Select(star => new OwnedCard { Id = $"{star.Id}", Footballer = star.Id, Level = 5 }));
        });

        Assert.Equal(refusal, TestServer.Code(await Do(server, "upgradeLeagueTier", 0)));
        Assert.Equal("requirements_unmet", TestServer.Code(await Do(server, "upgradeLeagueTier", 0)));
        Assert.Equal(refusal is null ? 4 : 3, server.Player(id).Leagues[0].Tier);
    }

    [Fact]
    public async Task A_new_league_begins_with_the_players_strongest_eleven()
    {
        await using var server = await TestServer.StartAsync();
        var id = await server.PlayAsGuest();
        var striker = server.Service<World>().Footballers.Where(footballer => footballer.Area == "ST").MaxBy(footballer => footballer.Overall)!;
        await server.Change(id, player =>
        {
            player.Cards.Add(new() { Id = "star", Footballer = striker.Id });
            var roster = player.Squads.Find(squad => squad.League == League.First)!.Roster;
            var front = roster.FindIndex(place => place.Area == "ST");
            roster[front] = roster[front] with { Card = "star" };
        });

        await server.Change(id, player => player.Unlocks.Add(new("", RewardKind.League, "1")));
        await server.Ask("query { squads { userSquads { id } } }");

        Assert.Equal([false, true, true], server.Player(id).Squads.Select(squad => squad.Roster.Exists(place => place.Card == "star")));
    }

    [Fact]
    public async Task A_season_is_begun_anew_only_when_it_is_over_and_pays_again_all_but_the_key()
    {
        await using var server = await TestServer.StartAsync();
        var id = await server.PlayAsGuest();
        var first = (await Do(server, "restartLeagueTier", 0)).ToJsonString();
        await Score(server, id, 12);
        Assert.Equal(first, (await Do(server, "restartLeagueTier", 0)).ToJsonString());

        await server.Change(id, player => player.Leagues[0].Season.Matches.ForEach(match => match.Score = new(0, 1)));
        Assert.NotEqual(first, (await Do(server, "restartLeagueTier", 0)).ToJsonString());
        await Score(server, id, 13);

        var won = server.Player(id).Bundles.Where(bundle => bundle.Kind == BundleKind.TrackTask).Select(bundle => bundle.Source);
        Assert.Equal(["season-0/2", "season-0/5", "season-0/9", "season-0/12", "league-0/10", "season-0/2", "season-0/5", "season-0/9", "league-0/25"], won);
    }

    [Theory]
    [InlineData(League.First, false, 5)]
    [InlineData(League.First, true, null)]
    [InlineData(League.Tutorial, false, null)]
    public async Task A_season_is_told_of_until_its_summary_has_been_shown_but_not_in_the_tutorial(int league, bool isShown, int? wins)
    {
        await using var server = await TestServer.StartAsync();
        server.Switches.Tutorial = league == League.Tutorial;
        var id = await server.PlayAsGuest();
        await server.Change(id, player =>
        {
            foreach (var (place, match) in player.Leagues[0].Season.Matches.Index()) match.Score = new(place < 5 ? 1 : 0, 0);
        });
        if (isShown) await server.Ask($"mutation {{ leagues {{ acknowledgeSeason(input: {{ leagueId: {league} }}) }} }}");
        await Do(server, "restartLeagueTier", league);

        var standing = await server.Ask($"{{ leagues {{ userLeague(input: {{ userLeagueId: \"{server.Player(id).Leagues[0].Id}\" }}) {{ endedSeason {{ seasonSummary {{ wins }} }} }} }} }}");
        Assert.Equal(wins, (int?)standing["data"]!["leagues"]!["userLeague"]!["endedSeason"]?["seasonSummary"]!["wins"]);
    }

    [Theory]
    [InlineData(4, 1)]
    [InlineData(10, null)]
    public async Task Who_climbs_in_the_middle_of_a_season_keeps_his_boost(int played, int? boost)
    {
        await using var server = await TestServer.StartAsync();
        var id = await server.PlayAsGuest();
        var english = server.Service<World>().Footballers.First(footballer => footballer.Country == "GB-ENG");
        await server.Change(id, player =>
        {
            player.Unlocks.Add(new("", RewardKind.LeagueTier, "1"));
            player.Cards.AddRange([new() { Id = "one", Footballer = english.Id }, new() { Id = "other", Footballer = english.Id }]);
            (player.Leagues[0].Best, player.Leagues[0].Season.Boost) = (12, 1);
            player.Leagues[0].Season.Matches[..played].ForEach(match => match.Score = new(1, 0));
        });

        Assert.Null(TestServer.Refusal(await Do(server, "upgradeLeagueTier", 0)));
        Assert.Equal((1, boost), (server.Player(id).Leagues[0].Tier, server.Player(id).Leagues[0].Season.Boost));
    }

    [Fact]
    public async Task A_league_that_is_closed_or_anothers_is_refused()
    {
        await using var server = await TestServer.StartAsync();
        var other = await server.PlayAsGuest();
        await Do(server, "restartLeagueTier", 0);
        await server.PlayAsGuest();

        Assert.Equal("league_locked", TestServer.Code(await Do(server, "restartLeagueTier", 1)));
        var peek = await server.Ask($"{{ leagues {{ userLeague(input: {{ userLeagueId: \"{server.Player(other).Leagues[0].Id}\" }}) {{ squadId }} }} }}");
        Assert.Equal("league_locked", TestServer.Code(peek));
    }
}
