using System.Text.Json.Nodes;
using Velmora.Server.Album;
using Velmora.Server.Boards;
using Velmora.Server.Cards;
using Velmora.Server.Changes;
using Velmora.Server.Content;
using Velmora.Server.Matches;
using Velmora.Server.Players;
using Velmora.Server.Rewards;
using Velmora.Server.Shop;

namespace Velmora.Tests;

/// <summary>The clock begins on a Saturday at noon, twelve hours before the end of an event for wins.</summary>
public class BoardTests
{
    const string Position = "{ score rank username userId }";
    const string EventMembers = """
        { status event { id activityType } leaderboard { inviteCode rewardBundleId rewardsProcessed
          userPosition { totalPoints user { userId rank } partner { userId userPoints } } leaderboard { totalPoints user { userId rank } } } }
        """;

    [Fact]
    public async Task EqualScoresHaveDistinctRanksWithRealPlayersFirstAndTheEarlierBeforeTheLater()
    {
        await using var server = await TestServer.StartAsync();
        var (early, late) = (await server.PlayAsGuest(), await server.PlayAsGuest());
        var rival = (await Board(server))["top20"]![9]!;
        foreach (var id in new[] { early, late })
        {
            await Do(server, id, (transaction, player) => server.Service<ScoreStore>().Add(server.Service<Leaderboards>().Find(Leaderboards.Weekly)!.Id, player, (int)rival["score"]!, transaction.Now));
            server.Clock.Turn(TimeSpan.FromMilliseconds(5));
        }

        var board = await Board(server);
        var tied = board["top20"]!.AsArray().Where(position => (int)position!["score"]! == (int)rival["score"]!).ToList();
        Assert.Equal([early, late], tied.Take(2).Select(position => (string)position!["userId"]!));
        Assert.Equal(Enumerable.Range(1, 20), board["top20"]!.AsArray().Select(position => (int)position!["rank"]!));
        Assert.Equal((int)tied[1]!["rank"]!, (int)board["userPosition"]!["rank"]!);
    }

    [Theory]
    [InlineData(18, 4, 20)]
    [InlineData(45, 1, 3)]
    public async Task ARegularPlayerEndsTheWeekOnTheListAndAKeenOneOnThePodium(int pointsADay, int best, int worst)
    {
        await using var server = await TestServer.StartAsync();
        var id = await server.PlayAsGuest();
        server.Clock.Turn(TimeSpan.FromHours(36));
        Assert.Empty((await Board(server))["top20"]!.AsArray());
        var leading = 0;
        for (var day = 0; day < 7; day++)
        {
            await Win(server, id, pointsADay / 3);
            server.Clock.Turn(TimeSpan.FromHours(23.99));
            var last = leading;
            Assert.True((leading = (int)(await Board(server))["top20"]![0]!["score"]!) > last);
        }
        Assert.InRange((int)(await Board(server))["userPosition"]!["rank"]!, best, worst);
        server.Clock.Turn(TimeSpan.FromHours(1));
        Assert.Equal(Ranking.Unranked, (int)(await Board(server))["userPosition"]!["rank"]!);
    }

    [Fact]
    public async Task TheAlbumsBoardCountsAllSetsAndFollowsANewName()
    {
        await using var server = await TestServer.StartAsync();
        var id = await server.PlayAsGuest();
        await Do(server, id, (transaction, player) =>
        {
            player.Album.Completed.UnionWith([301, 302, 303]);
            transaction.Announce(new SetCompleted(player, server.Service<World>().Album.Flowers[0].Sets[0]));
            player.Name = "<b>Ann</b>";
            transaction.Announce(new PlayerRenamed(player));
        });

        var own = (await Board(server, Leaderboards.Collections))["userPosition"]!;
        Assert.Equal((3, "<b>Ann</b>"), ((int)own["score"]!, (string?)own["username"]));
        Assert.Contains("&lt;b&gt;Ann", await Page(TimeSpan.Zero));
        Assert.DoesNotContain("Ann", await Page(TimeSpan.FromMinutes(6)));

        async Task<string> Page(TimeSpan later)
        {
            var code = (await server.Ask("query { user { leaderboardPageCode } }"))["data"]!["user"]!["leaderboardPageCode"];
            server.Clock.Turn(later);
            return (await server.Send($"leaderboard?type={Leaderboards.Collections}&code={code}")).Text;
        }
    }

    [Fact]
    public async Task ANeighboursProfileTellsOfAsManySetsAsTheBoard()
    {
        await using var server = await TestServer.StartAsync();
        await server.PlayAsGuest();
        foreach (var position in (await Board(server, Leaderboards.Collections))["top20"]!.AsArray())
        {
            var answer = await server.Ask("query($id: X) { social { getPlayerProfile(userId: $id) { completedSetsCount } } }", new { id = (string?)position!["userId"] });
            Assert.Equal((int)position["score"]!, (int)answer["data"]!["social"]!["getPlayerProfile"]!["completedSetsCount"]!);
        }
    }

    [Fact]
    public async Task EachEventCountsItsOwnDeedsOnly()
    {
        await using var server = await TestServer.StartAsync();
        var id = await server.PlayAsGuest();
        var world = server.Service<World>();
        var ware = new Ware("ware", "Ware", new(1, "COINS"));
        Dictionary<string, int> counted = [];
        foreach (var _ in world.Boards.Event.Rounds)
        {
            await Do(server, id, (transaction, player) =>
            {
                foreach (var (home, league) in new (int, int?)[] { (2, 0), (2, 0), (2, null), (1, 0), (0, null) })
                    transaction.Announce(new MatchEnded(player, "match", new(home, 1), 0, 0, league));
                foreach (var bought in new[] { ware, ware, ware with { Pack = world.Shop.Packs[0] }, ware with { Footballer = world.Footballers[0] } })
                    transaction.Announce(new ItemBought(player, bought));
                transaction.Announce(new FreeGemsClaimed(player, 5));
                transaction.Announce(new PackOpened(player, []));
                transaction.Announce(new CardUpgraded(player, player.Cards[0]));
                transaction.Announce(new CardPlaced(player, player.Cards[0], world.Album.Flowers[0].Sets[0]));
            });
            var running = await Event(server);
            counted[(string)running["event"]!["activityType"]!] = (int)running["leaderboard"]!["userPosition"]!["totalPoints"]!;
            server.Clock.Turn(TimeSpan.FromDays(3));
        }
        Assert.Equal(new()
        {
            ["WIN_ANY_MATCH"] = 3,
            ["WIN_LEAGUE_MATCH"] = 2,
            ["WIN_DIVISION_MATCH"] = 1,
            ["BUY_ANY_ITEM"] = 4,
            ["BUY_APLAYER"] = 2,
            ["REDEEM_CARD_PACK"] = 1,
            ["UPGRADE_CARD"] = 1,
            ["PLACE_CARD_IN_COLLECTION"] = 1,
        }, counted);
    }

    [Fact]
    public async Task APairStandsOnceAndBothArePaidOnceAlsoWhenTheClockIsSetBack()
    {
        await using var server = await TestServer.StartAsync();
        var (host, code, contest) = await Host(server);
        var guest = await server.PlayAsGuest();
        await Win(server, guest, 50);
        Assert.Null(await Accept(server, code, contest));
        await Win(server, host, 49);

        var list = (await Event(server))["leaderboard"]!["leaderboard"]!.AsArray();
        Assert.Equal((guest, 100), ((string?)list[0]!["user"]!["userId"], (int)list[0]!["totalPoints"]!));
        Assert.DoesNotContain(host, list.Select(position => (string?)position!["user"]!["userId"]));

        foreach (var days in new[] { 1, -1, 1 })
        {
            server.Clock.Turn(TimeSpan.FromDays(days));
            await Win(server, guest, 1);
            await Win(server, host, 1);
        }
        var ended = await Event(server, contest);
        Assert.Equal(("COMPLETED", 100), ((string?)ended["status"], (int)ended["leaderboard"]!["userPosition"]!["totalPoints"]!));
        Assert.Equal(Prize(guest).Id, (string?)ended["leaderboard"]!["rewardBundleId"]);
        Assert.Equal((contest, "gold_five"), (Prize(host).Source, Prize(host).Rewards[0].Value));

        RewardBundle Prize(string id) => Assert.Single(server.Player(id).Bundles, bundle => bundle.Kind == BundleKind.RotatingEvent);
    }

    [Theory]
    [InlineData("own code")]
    [InlineData("host is taken")]
    [InlineData("guest is taken")]
    [InlineData("event is over")]
    [InlineData("unknown event")]
    public async Task AnInvitationThatCannotHoldIsRefused(string why)
    {
        await using var server = await TestServer.StartAsync();
        var (_, otherCode, _) = await Host(server);
        var (_, code, contest) = await Host(server);
        if (why != "own code") await server.PlayAsGuest();
        if (why.EndsWith("taken")) Assert.Null(await Accept(server, why == "host is taken" ? code : otherCode, contest));
        if (why == "host is taken") await server.PlayAsGuest();
        if (why == "event is over") server.Clock.Turn(TimeSpan.FromHours(12));

        var before = Scores();
        Assert.NotNull(await Accept(server, code, why == "unknown event" ? " " : contest));
        Assert.Equal(before, Scores());

        List<string> Scores() => server.Rows().FindAll(row => row.StartsWith("scores"));
    }

    [Fact]
    public async Task WhoseHostDeletesHimselfGoesOnAloneWithHisOwnPoints()
    {
        await using var server = await TestServer.StartAsync();
        var (host, code, contest) = await Host(server);
        var guest = await server.PlayAsGuest();
        await Accept(server, code, contest);
        await Win(server, guest, 200);
        await Do(server, host, (transaction, _) => transaction.Delete(host));

        var running = await Event(server);
        Assert.Equal(("JOINED", 200), ((string?)running["status"], (int)running["leaderboard"]!["leaderboard"]![0]!["totalPoints"]!));
        Assert.DoesNotContain(server.Rows(), row => row.StartsWith("scores") && row.Contains(host));
    }

    /// <summary>A new player who has joined the event, and is the one who asks.</summary>
    static async Task<(string Id, string Code, string Event)> Host(TestServer server)
    {
        var id = await server.PlayAsGuest();
        await Win(server, id, 1);
        var running = await Event(server);
        return (id, (string)running["leaderboard"]!["inviteCode"]!, (string)running["event"]!["id"]!);
    }

    static Task Do(TestServer server, string id, Action<Transaction, Player> deed) => server.Service<Transactions>().Run(transaction => deed(transaction, transaction.Player(id)));

    static Task Win(TestServer server, string id, int matches) => Do(server, id, (transaction, player) =>
    {
        for (var i = 0; i < matches; i++) transaction.Announce(new MatchEnded(player, "match", new(1, 0), 0, 0, League: 0));
    });

    static async Task<JsonNode> Board(TestServer server, string type = Leaderboards.Weekly) =>
        (await server.Ask($"query($request: X) {{ user {{ leaderboard(request: $request) {{ top20 {Position} userPosition {Position} }} }} }}", new { request = new { leaderboardType = type } }))["data"]!["user"]!["leaderboard"]!;

    static async Task<JsonNode> Event(TestServer server, string? eventId = null) => (await server.Ask(
        $"query($input: X) {{ events {{ found: {(eventId is null ? "getRotatingPlayerActiveEvent" : "getRotatingPlayerEvent(input: $input)")} {EventMembers} }} }}", new { input = new { eventId } }))["data"]!["events"]!["found"]!;

    static async Task<string?> Accept(TestServer server, string inviteCode, string eventId) => TestServer.Refusal(await server.Ask(
        "mutation($input: X) { events { acceptRotatingEventPartnerInvitation(input: $input) { partnerUsername } } }", new { input = new { inviteCode, eventId } }));
}
