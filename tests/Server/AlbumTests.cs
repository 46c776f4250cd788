/*
 * Tests how cards are placed into album sets: which placings are refused, what a full set pays and
 * announces, and that a discovered set stays so. Begin gives a guest a known hand of cards, Place
 * sends the mutation and returns the raw answer, and TestServer.Refusal reads the reason from it,
 * or null. Results are checked in the answer, in the stored player and in what Ear has heard.
 */
using System.Text.Json.Nodes;
using Velmora.Server.Album;
using Velmora.Server.Changes;
using Velmora.Server.Content;

namespace Velmora.Tests;

public class AlbumTests
{
    const int Keepers = 301, Anybody = 308;

    /// <summary>
    /// Passed to StartAsync by its type, it then notes card ids and set names in one list, so that
    /// their order can be checked too.
    /// </summary>
    sealed class Ear : IListener<CardPlaced>, IListener<SetCompleted>
    {
        public List<string> Heard { get; } = [];

        public void Hear(Transaction transaction, CardPlaced placed) => Heard.Add(placed.Card.Id);

        public void Hear(Transaction transaction, SetCompleted completed) => Heard.Add(completed.Set.Name);
    }

    [Theory]
    [InlineData("nobody's", Keepers, null, "no such card")]
    [InlineData("k1", 999, null, "no such set")]
    [InlineData("striker", Keepers, null, "doesn't fit")]
    [InlineData("k0", Anybody, null, "lies in a set")]
    [InlineData("k0", Keepers, "k0", "lies in a set")]
    [InlineData("twin", Keepers, null, "in the set already")]
    [InlineData("k1", Keepers, "k2", "isn't in this set")]
    [InlineData("striker", Keepers, "k0", "doesn't fit")]
    public async Task ACardThatHasNoRightToItsPlaceChangesNothing(string card, int set, string? leaving, string reason)
    {
        await using var server = await TestServer.StartAsync();
        var id = await Begin(server);
        // The cases rely on this card lying in the keepers' set: k0 is taken, its twin shows the
        // same footballer, and k2 can't leave a set in which it doesn't lie.
        await Place(server, "k0", Keepers);

        Assert.Contains(reason, TestServer.Refusal(await Place(server, card, set, leaving)));
        Assert.Equal(["k0"], server.Player(id).Cards.Where(owned => owned.Set is not null).Select(owned => owned.Id));
    }

    [Fact]
    public async Task AFullSetPaysAndIsToldOnceHoweverItsCardsChange()
    {
        await using var server = await TestServer.StartAsync(typeof(Ear));
        var id = await Begin(server);
        await Place(server, "k0", Keepers);
        await Place(server, "k1", Keepers);
        var last = (await Place(server, "k2", Keepers))["data"]!["cards"]!["addCardToCollectionSet"]!;
        // After the restart the rules must work from what was stored, and Ear begins with an empty
        // list. The answer for the third card was read before.
        await server.Restart();

        Assert.Equal(Keepers, (int)last["generatedRewardBundles"]!.AsArray().Single()!["rewardTileId"]!);
        Assert.NotEmpty(last["discoveredSetIds"]!.AsArray());
        Assert.Subset(server.Player(id).Album.Discovered, last["discoveredSetIds"]!.AsArray().Select(set => (int)set!).ToHashSet());
        Assert.Contains("full", TestServer.Refusal(await Place(server, "k3", Keepers)));
        // The set holds three cards, so a fourth gets in only by swapping. The twin may enter as
        // its double leaves, and that frees k0 for the other set.
        Assert.Null(TestServer.Refusal(await Place(server, "k3", Keepers, leaving: "k1")));
        Assert.Null(TestServer.Refusal(await Place(server, "twin", Keepers, leaving: "k0")));
        Assert.Null(TestServer.Refusal(await Place(server, "k0", Anybody)));
        Assert.Single(server.Player(id).Bundles, bundle => bundle.Kind == "COLLECTION_REWARD");
        // Neither swap in the completed set is announced, nor is the set itself again; only k0 in
        // its new set is heard.
        Assert.Equal(["k0"], server.Service<Ear>().Heard);
    }

    [Fact]
    public async Task TheFeedHearsEachCardAndThenTheFullSet()
    {
        await using var server = await TestServer.StartAsync(typeof(Ear));
        await Begin(server);
        foreach (var card in (string[])["k0", "k1", "k2"]) await Place(server, card, Keepers);
        Assert.Equal(["k0", "k1", "k2", "Safe hands"], server.Service<Ear>().Heard);
    }

    [Fact]
    public async Task ASetStaysDiscoveredWhenItsCardHasGone()
    {
        await using var server = await TestServer.StartAsync();
        var id = await Begin(server);
        Assert.DoesNotContain(345, await Discovered());
        await server.Change(id, player => player.Cards.Add(new() { Id = "named", Footballer = 10708 }));
        // Read while the card is owned, and compared as a whole after its removal, so no other set
        // may come or go either.
        var with = await Discovered();
        await server.Change(id, player => player.Cards.RemoveAll(card => card.Id == "named"));

        Assert.Contains(345, with);
        Assert.Equal(with, await Discovered());

        async Task<List<int>> Discovered() =>
            [.. (await server.Ask("query User { cards { collectionSets { sets { id } } } }"))["data"]!["cards"]!["collectionSets"]!["sets"]!.AsArray().Select(set => (int)set!["id"]!)];
    }

    /// <summary>Four keepers, a double of the first, and a striker: no others, since those that he was dealt discover sets by chance.</summary>
    static async Task<string> Begin(TestServer server)
    {
        var id = await server.PlayAsGuest();
        var all = server.Service<World>().Footballers;
        var keepers = all.Where(footballer => footballer.Area == "GK").Take(4).ToList();
        await server.Change(id, player =>
        {
            player.Cards.Clear();
            // The rosters are emptied along with the cards, so that no squad names a card that is
            // gone.
            foreach (var squad in player.Squads) squad.Roster = [];
            foreach (var (i, keeper) in keepers.Index()) player.Cards.Add(new() { Id = $"k{i}", Footballer = keeper.Id });
            player.Cards.Add(new() { Id = "twin", Footballer = keepers[0].Id });
            player.Cards.Add(new() { Id = "striker", Footballer = all.First(footballer => footballer.Area == "ST").Id });
        });
        return id;
    }

    /// <summary>
    /// Without a leaving card the swap field is null and the card needs a free place.
    /// </summary>
    static Task<JsonNode> Place(TestServer server, string userCardId, int collectionSetId, string? leaving = null) => server.Ask(
        "mutation Place($input: AddCardToCollectionInput!) { cards { addCardToCollectionSet(input: $input) { discoveredSetIds generatedRewardBundles { rewardTileId } } } }",
        new { input = new { userCardId, collectionSetId, swapOutUserCardId = leaving } });
}
