using System.Text.Json.Nodes;
using Velmora.Server.Content;
using Velmora.Server.Leagues;
using Velmora.Server.Players;

namespace Velmora.Tests;

public class InterruptionTests
{
    static Task<JsonNode> Choose(TestServer server, string tactic) =>
        server.Ask($$"""mutation { leagues { choosePlayerTactic(input: { leagueId: 0, matchNumber: 3, tacticName: "{{tactic}}" }) } }""");

    static Task<JsonNode> Kick(TestServer server, int league = League.First) => server.Ask($$"""
        mutation { leagues { pickShootingDrillReward(input: { leagueId: {{league}} }) { redeemedRewards {
          bundleId rewardKind redeemedRewardValue { ... on RewardAmount { value } ... on LeagueStatBoostsRewardValue { statBoostId } }
        } } } }
        """);

    static void Play(Player player, int matches) => player.Leagues[0].Season.Matches[..matches].ForEach(match => match.Score = new(1, 0));

    [Theory]
    [InlineData("all-out", 3, 100_000, 5, null, 0)]
    [InlineData("keep-shape", 3, 0, 5, null, 5)]
    [InlineData("all-out", 3, 100_000, 4, "insufficient_funds", 4)]
    [InlineData("all-out", 3, 0, 5, "tactic_not_offered", 5)]
    [InlineData("high-press", 3, 100_000, 5, "tactic_not_offered", 5)]
    [InlineData("all-out", 2, 100_000, 5, "tactic_not_due", 5)]
    [InlineData("all-out", 4, 100_000, 5, "tactic_not_due", 5)]
    public async Task A_tactic_is_taken_once_when_it_is_due_offered_and_paid(string tactic, int played, int supporters, int gems, string? refusal, int gemsLeft)
    {
        await using var server = await TestServer.StartAsync();
        var id = await server.PlayAsGuest();
        await server.Change(id, player =>
        {
            (player.Supporters, player.Wallet[Currency.Gems]) = (supporters, gems);
            player.Leagues[0].Season.Tactics.Add(new(3, 2, "deep-block"));
            Play(player, played);
        });

        Assert.Equal(refusal, TestServer.Code(await Choose(server, tactic)));
        Assert.Equal(refusal ?? "tactic_not_due", TestServer.Code(await Choose(server, tactic)));
        Assert.Equal((refusal is null ? tactic : null, gemsLeft), (server.Player(id).Leagues[0].Season.Tactics[0].Player, server.Player(id).Amount(Currency.Gems)));
    }

    [Theory]
    [InlineData(5, null, true)]
    [InlineData(5, 4, false)]
    [InlineData(10, null, false)]
    public async Task The_free_kick_gives_one_prize_a_season_from_its_points_on(int played, int? broughtBoost, bool canBoost)
    {
        await using var server = await TestServer.StartAsync();
        var id = await server.PlayAsGuest();
        var target = server.Service<World>().Ladder.FreeKick.FromPoints[1];
        await server.Change(id, player => player.Leagues[0].Season.Points = target - 1);
        Assert.Equal("free_kick_not_due", TestServer.Code(await Kick(server)));

        HashSet<string> kinds = [];
        for (var season = 0; season < 60; season++)
        {
            await server.Change(id, player =>
            {
                player.Leagues[0].Season = new Season { Begun = default, Matches = player.Leagues[0].Season.Matches, Points = target, Boost = broughtBoost };
                Play(player, played);
            });
            var coins = server.Player(id).Amount(Currency.Coins);
            var prize = (await Kick(server))["data"]!["leagues"]!["pickShootingDrillReward"]!["redeemedRewards"]!.AsArray().Single()!;
            Assert.Equal("free_kick_not_due", TestServer.Code(await Kick(server)));

            var (kind, value, after) = ((string)prize["rewardKind"]!, prize["redeemedRewardValue"], server.Player(id));
            Assert.Equal(((string?)prize["bundleId"], (int?)value?["statBoostId"] ?? broughtBoost), (after.Leagues[0].Season.FreeKick, after.Leagues[0].Season.Boost));
            Assert.Equal(coins + (kind == Currency.Coins ? (int)value!["value"]! : 0), after.Amount(Currency.Coins));
            kinds.Add(kind);
        }
        Assert.Equal(canBoost, kinds.Contains("LEAGUE_STAT_BOOSTS"));
        Assert.Empty(server.Player(id).Unlocks);
    }

    [Fact]
    public async Task No_free_kick_brings_a_pack_before_that_of_a_newcomers_first_season()
    {
        await using var server = await TestServer.StartAsync();
        server.Switches.Tutorial = true;
        var id = await server.PlayAsGuest();
        for (var kick = 0; kick < 60; kick++)
        {
            await server.Change(id, player => (player.Leagues[0].Season.Points, player.Leagues[0].Season.FreeKick) = (15, null));
            var prize = (await Kick(server, League.Tutorial))["data"]!["leagues"]!["pickShootingDrillReward"]!["redeemedRewards"]![0]!;
            Assert.NotEqual("CARD_PACK", (string?)prize["rewardKind"]);
        }
    }
}
