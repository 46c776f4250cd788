/*
 * Drives a test server as guest players and checks what it refuses and what it stores: one server
 * per data folder, usernames, squads and redeemable codes. PlayAsGuest also signs the new guest
 * in, so a later Ask speaks for the guest made last. Refusals are read from the answer, and the
 * stored player is then compared to show what changed.
 */
using System.Text.Json.Nodes;
using Velmora.Server;

namespace Velmora.Tests;

public class PlayerTests
{
    [Fact]
    public async Task OnlyOneServerHasThePlayers()
    {
        var data = Directory.CreateTempSubdirectory().FullName;
        // The second start must fail while the first server still runs, hence the inner block. Its
        // end disposes the first server, and the start after it proves that the folder is free
        // again.
        await using (await GameServer.StartAsync(new(data)))
            await Assert.ThrowsAsync<IOException>(() => GameServer.StartAsync(new(data)));

        await using var next = await GameServer.StartAsync(new(data));
    }

    [Theory]
    [InlineData("ab", "min_length")]
    [InlineData("a name that never wants to end", "max_length")]
    [InlineData("Sh1t happens? sHiT!", "offensive_username")]
    [InlineData("taken ONE", "username_exists")]
    [InlineData("Taken\u200b one", "invalid")]
    public async Task RefusesNames(string name, string code)
    {
        await using var server = await TestServer.StartAsync();
        Assert.Null(TestServer.Refusal(await Rename("Taken one")));
        // Each Rename plays as a new guest, so "taken ONE" collides with another player's name
        // although the case differs.
        Assert.Equal(code, TestServer.Code(await Rename(name)));

        async Task<JsonNode> Rename(string name)
        {
            await server.PlayAsGuest();
            return await server.Ask("mutation User($input:SetUsernameInput!) { user { setUsername(input: $input) { username } } }", new { input = new { username = name } });
        }
    }

    [Fact]
    public async Task ASquadHoldsOwnCardsOnce()
    {
        await using var server = await TestServer.StartAsync();
        // The stranger is made first: the guest made last is signed in, and the squad saved below
        // must be that guest's.
        var foreign = server.Player(await server.PlayAsGuest()).Cards[0].Id;
        var player = server.Player(await server.PlayAsGuest());
        var (squad, cards) = (player.Squads[0].Id, player.Cards.Select(card => card.Id).ToArray());

        // A stranger's card, one card twice, and twelve cards in one squad.
        foreach (var wrong in new[] { [foreign], [cards[0], cards[0]], cards[..12] })
            Assert.NotNull(TestServer.Refusal(await Save(wrong)));
        // These cards are accepted further down with their usual areas, so only the area can be
        // the cause here.
        Assert.NotNull(TestServer.Refusal(await Save(cards[5..], "on the moon")));
        Assert.NotNull(TestServer.Refusal(await Save(cards[..6], "CM")));
        Assert.NotNull(TestServer.Refusal(await Save(cards[..2], "GK")));
        // None of the refused saves may have left a trace in the stored roster.
        Assert.Equal(player.Squads[0].Roster, server.Player(player.Id).Squads[0].Roster);
        Assert.Null(TestServer.Refusal(await Save(cards[5..])));
        Assert.Equal(cards[5..], server.Player(player.Id).Squads[0].Roster.Select(place => place.Card));

        // Without an area, a card takes the one at its index in the starting roster. The remainder
        // keeps a twelfth card in range: index 11 uses place 0 again.
        Task<JsonNode> Save(string[] ids, string? area = null) => server.Ask("mutation Squads($squad:SquadsUpdateInput!){squads{updateSquad(squad:$squad){id name createdOn lastUpdated}}}",
            new { squad = new { id = squad, name = "First eleven", roster = ids.Select((id, i) => new { footballerId = id, pitchArea = area ?? player.Squads[0].Roster[i % 11].Area, positionalLane = "MID" }) } });
    }

    [Fact]
    public async Task ACodePaysOnce()
    {
        await using var server = await TestServer.StartAsync();
        var player = await server.PlayAsGuest();
        var coins = server.Player(player).Amount("COINS");
        // The order matters: the code is first redeemed in lower case with a leading space, so the
        // refusal of the plain spelling shows that both count as one code.
        foreach (var (code, refusal) in new[]
        {
            ("nonsense", "This code isn't known."), ("LASTSUMMER", "This code has expired."),
            (" firstwhistle", null), ("FIRSTWHISTLE", "User has reached maximum number of redemptions"),
        })
        {
            var answer = await server.Ask("mutation User($input:RedeemCodeInput!){ user { redeemCode(input: $input) { rewardKind redeemedRewardValue { ... on RewardAmount { value } ... on PackCards { cards { userCardId } } } } } }",
                new { input = new { redeemableCode = code } });
            Assert.Equal(refusal, (string?)answer["errors"]?[0]?["extensions"]?["client_error"]);
            if (refusal is null)
                Assert.Equal("""{"rewardKind":"COINS","redeemedRewardValue":{"value":500}}""", answer["data"]!["user"]!["redeemCode"]!.ToJsonString());
        }
        // Four attempts, one payment: the refused ones added nothing to the 500.
        Assert.Equal(coins + 500, server.Player(player).Amount("COINS"));
    }
}
