/*
 * Drives card swaps over GraphQL against a running server: cards are placed into an offered swap
 * one by one, then the attempt is completed and its reward arrives as a bundle. Begin comes first
 * in these tests, because it signs the guest in, gives him known cards and skips weeks until the
 * Keeper swap is on offer, so the content must schedule that swap in some week. Fill, Complete and
 * Sell then act as the client, while Change and Service reach into the server to set up or check
 * what the client cannot. The test of SwapCheck runs without a server, on the world's content
 * alone.
 */
using System.Text.Json.Nodes;
using Velmora.Server.Boards;
using Velmora.Server.Content;
using Velmora.Server.Players;
using Velmora.WorldTool;

namespace Velmora.Tests;

public class SwapTests
{
    /// <summary>
    /// Adding, completing and listing all ask for these same fields, so Placed and Complete can
    /// work on an attempt from any of them.
    /// </summary>
    const string Attempt = "{ id status rewardBundleId unmetRequirements { name } placedCards { userCardId } }";
    const string Keeper = "DefendersForKeeper", Spares = "SpareParts";

    [Theory]
    [InlineData("nobody's", "no such card")]
    [InlineData("playing", "in use")]
    [InlineData("collected", "in use")]
    [InlineData("d0", "in a swap already")]
    [InlineData("d1", "in a swap already")]
    public async Task ACardThatIsNotFreeIsRefused(string card, string reason)
    {
        // Two swaps are begun, so that d0 is refused by the swap that already holds it and d1 by a
        // different one.
        await using var server = await TestServer.StartAsync();
        var id = await Begin(server);
        await Fill(server, Keeper, "d0");
        await Fill(server, Spares, "d1");
        await server.Change(id, player => player.Cards.Find(owned => owned.Id == "d2")!.Set = 308);

        // Only "playing" and "collected" are stand-alone cases that need a lookup; d0, d1 and the
        // unknown id go to the server as they are written.
        var meant = card switch { "playing" => server.Player(id).DivisionSquad().Roster[0].Card!, "collected" => "d2", _ => card };
        Assert.Contains(reason, TestServer.Refusal(await Add(server, await IdOf(server, Keeper), meant)));
    }

    [Fact]
    public async Task TheCardsLeaveOnceAndTheNamedCardComesInAPackThatCounts()
    {
        await using var server = await TestServer.StartAsync();
        var id = await Begin(server);
        // Taken before anything is placed: three cards leave and one comes, so a player with 40
        // cards must end with 38. The first reward has to name a footballer, or there is no
        // playerId to parse.
        var promised = (int.Parse((string)(await Offer(server, Keeper))["rewards"]![0]!["rewardValue"]!["playerId"]!), server.Player(id).Cards.Count - 2);
        // The cards go in out of numerical order, which shows that the attempt lists them as they
        // were placed.
        var attempt = await Fill(server, Keeper, "d2", "d0", "d1");
        Assert.Equal(["d2", "d0", "d1"], Placed(attempt));
        Assert.Contains("full", TestServer.Refusal(await Add(server, await IdOf(server, Keeper), "d3")));

        var done = (await Complete(server, attempt))["data"]!["swaps"]!["completeSwap"]!;
        // The restart between the two completions makes the second refusal, and the list of placed
        // cards after it, depend on what was stored and not on memory.
        await server.Restart();
        Assert.NotNull(TestServer.Refusal(await Complete(server, attempt)));
        Assert.Equal(["d2", "d0", "d1"], Placed((await Attempts(server)).Single()!));
        var (events, now) = (server.Service<PartnerEvents>(), server.Clock.GetUtcNow());
        // The event that counts opened packs must be running before the bundle is redeemed, or the
        // score looked up below would have nothing to count.
        events.SkipTo("REDEEM_CARD_PACK", now);
        await server.Ask("mutation ($input: X!) { user { redeemRewardBundle(input: $input) { id } } }", new { input = new { bundleId = (string)done["rewardBundleId"]! } });

        Assert.Equal(1, server.Service<ScoreStore>().Find(events.Running(now).Id, id)?.Score);
        var cards = server.Player(id).Cards;
        // The last card in the list is taken for the new one, so this also relies on a won card
        // being added at the end.
        Assert.Equal(promised, (cards[^1].Footballer, cards.Count));
        Assert.DoesNotContain(cards, card => card.Id is "d0" or "d1" or "d2");
    }

    [Theory]
    [InlineData("unmet")]
    [InlineData("sold")]
    [InlineData("squad")]
    [InlineData("album")]
    [InlineData("week")]
    public async Task ASwapThatIsNoLongerSoundTakesNothing(string trouble)
    {
        await using var server = await TestServer.StartAsync();
        var id = await Begin(server);
        // The striker is accepted into the swap although it wants defenders; the answer merely
        // reports one unmet requirement, and the refusal comes on completion.
        var attempt = await Fill(server, Keeper, "d0", "d1", trouble == "unmet" ? "striker" : "d2");
        Assert.Equal(trouble == "unmet" ? 1 : 0, attempt["unmetRequirements"]!.AsArray().Count);
        if (trouble == "sold") await Sell(server, "d1");
        // The other troubles also start from a full and sound attempt, and spoil it only
        // afterwards. Here d1 takes the second place of the first squad.
        if (trouble == "squad") await server.Change(id, player => player.Squads[0].Roster[1] = player.Squads[0].Roster[1] with { Card = "d1" });
        if (trouble == "album") await server.Change(id, player => player.Cards.Find(card => card.Id == "d1")!.Set = 308);
        if (trouble == "week") SkipWeeks(server, 1);
        // Counted after the trouble, since selling d1 already takes a card away; the comparison
        // must show only what the refused completion did.
        var before = (server.Player(id).Cards.Count, server.Player(id).Bundles.Count);

        Assert.Matches("asks for|in use|is over", TestServer.Refusal(await Complete(server, attempt)));
        Assert.Equal(before, (server.Player(id).Cards.Count, server.Player(id).Bundles.Count));
    }

    [Fact]
    public async Task ASoldCardLeavesItsPlaceToAnother()
    {
        await using var server = await TestServer.StartAsync();
        await Begin(server);
        await Fill(server, Keeper, "d0", "d1", "d2");
        await Sell(server, "d1");

        Assert.Equal(["d0", "d2"], Placed((await Attempts(server)).Single()!));
        // One card is enough to fill the swap again, because d0 and d2 kept their places when d1
        // was sold.
        Assert.Null(TestServer.Refusal(await Complete(server, await Fill(server, Keeper, "d3"))));
    }

    [Fact]
    public async Task ASwapEndsAfterItsRepeatsAndComesBackOnlyInALaterWeek()
    {
        await using var server = await TestServer.StartAsync();
        await Begin(server);
        // Round 0 uses d0 to d4, round 1 d5 to d9 and round 2 d10 to d14, so no round needs a card
        // that an earlier one has spent.
        for (var round = 0; round < 3; round++)
            Assert.Null(TestServer.Refusal(await Complete(server, await Fill(server, Spares, [.. Enumerable.Range(5 * round, 5).Select(i => $"d{i}")]))));
        var old = await IdOf(server, Spares);
        Assert.Contains("as often", TestServer.Refusal(await Add(server, old, "d15")));

        SkipWeeks(server, 1);
        Assert.Empty(await Attempts(server));
        // Fill looks the swap up by name in the new week, so it must be on offer there too, and
        // the add must succeed again.
        await Fill(server, Spares, "d15");

        // Even with the clock back in the first week, the old id stays closed. The card is d16
        // because d15 already lies in the later attempt.
        SkipWeeks(server, -1);
        Assert.Contains("is over", TestServer.Refusal(await Add(server, old, "d16")));
    }

    [Theory]
    [InlineData(0, 5, "bronze_five", "times a week")]
    [InlineData(1, 2, "bronze_five", "sell for 80")]
    [InlineData(1, 9, "bronze_five", "sell for 360")]
    [InlineData(1, 5, "nothing", "neither")]
    public void TheWorldsCheckFindsABadSwap(int repeats, int cards, string pack, string fault)
    {
        // The world is read from the content folder beside the test assembly. Assert.Single asks
        // for exactly one fault, so a row may break one rule only: 2 cards at 40 apiece make the
        // 80 in the message, and 9 make the 360.
        var world = new World(Path.Combine(AppContext.BaseDirectory, "content", "world"));
        var swap = new Swap(1, "Test", "Easy", repeats, cards, [], [new("CARD_PACK", pack)]);
        Assert.Contains(fault, Assert.Single(SwapCheck.Run(world, new([swap], [[1]]))));
    }

    /// <summary>A guest with spare defenders and a striker, in a week that wants defenders.</summary>
    static async Task<string> Begin(TestServer server)
    {
        var id = await server.PlayAsGuest();
        var footballers = server.Service<World>().Footballers;
        // Seventeen defenders, d0 to d16, are what the longest test uses up: fifteen in three
        // rounds and two more afterwards.
        await server.Change(id, player => player.Cards.AddRange(
        [
            .. footballers.Where(f => f.Lane == "DEF").Take(17).Select((f, i) => new OwnedCard { Id = $"d{i}", Footballer = f.Id }),
            new() { Id = "striker", Footballer = footballers.First(f => f.Lane == "FWD").Id },
        ]));
        while (!(await Offers(server)).Any(offer => (string?)offer!["name"] == Keeper)) SkipWeeks(server, 1);
        return id;
    }

    /// <summary>
    /// A negative number turns the clock back.
    /// </summary>
    static void SkipWeeks(TestServer server, int weeks) => server.Clock.Turn(TimeSpan.FromDays(7 * weeks));

    static async Task<JsonArray> Offers(TestServer server) =>
        (await server.Ask("{ init { scheduledSwaps { swaps { id name rewards { rewardValue { ... on CardPlayerEditionRewardValue { playerId } } } } } } }"))["data"]!["init"]!["scheduledSwaps"]!["swaps"]!.AsArray();

    /// <summary>
    /// Throws unless exactly one swap on offer has this name.
    /// </summary>
    static async Task<JsonNode> Offer(TestServer server, string name) => (await Offers(server)).Single(offer => (string?)offer!["name"] == name)!;

    static async Task<int> IdOf(TestServer server, string name) => (int)(await Offer(server, name))["id"]!;

    static async Task<JsonArray> Attempts(TestServer server) => (await server.Ask($"{{ swaps {{ getActiveSwaps {Attempt} }} }}"))["data"]!["swaps"]!["getActiveSwaps"]!.AsArray();

    /// <summary>
    /// Returns the whole answer, errors included, so that a test can read the refusal; Fill goes
    /// straight to the attempt and suits only cards that should be accepted.
    /// </summary>
    static Task<JsonNode> Add(TestServer server, int swapId, string userCardId) =>
        server.Ask($"mutation ($input: X!) {{ swaps {{ addCardToSwap(input: $input) {Attempt} }} }}", new { input = new { swapId, userCardId } });

    /// <summary>
    /// Returns the attempt as it stood after the last card, so at least one card must be given.
    /// </summary>
    static async Task<JsonNode> Fill(TestServer server, string name, params string[] cards)
    {
        JsonNode? attempt = null;
        foreach (var card in cards) attempt = (await Add(server, await IdOf(server, name), card))["data"]!["swaps"]!["addCardToSwap"];
        return attempt!;
    }

    /// <summary>
    /// Takes the id of the player's attempt, which is not the id of the offer that Add sends.
    /// </summary>
    static Task<JsonNode> Complete(TestServer server, JsonNode attempt) =>
        server.Ask($"mutation ($input: X!) {{ swaps {{ completeSwap(input: $input) {Attempt} }} }}", new { input = new { userSwapId = (string)attempt["id"]! } });

    static Task<JsonNode> Sell(TestServer server, string userCardId) =>
        server.Ask("mutation ($input: X!) { shop { quickSellCard(input: $input) { success } } }", new { input = new { userCardId } });

    static IEnumerable<string> Placed(JsonNode attempt) => attempt["placedCards"]!.AsArray().Select(card => (string)card!["userCardId"]!);
}
