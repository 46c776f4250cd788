/*
 * Checks that packs are drawn at the odds players are told, and that rewards are paid once. The
 * odds test works on PackDrum directly, without a server. The others put a bundle or pack into a
 * player through RewardGiver inside server.Change, then claim or open it through the API and
 * compare answer and stored player.
 */
using System.Text.Json.Nodes;
using Velmora.Server.Content;
using Velmora.Server.Rewards;

namespace Velmora.Tests;

public class RewardTests
{
    const string Value = "... on RewardAmount { value } ... on PackCards { cards { userCardId } }";

    static readonly World World = new(Path.Combine(AppContext.BaseDirectory, "content", "world"));

    public static TheoryData<string, int> Packs => [.. World.Shop.Packs.Select(pack => (pack.Key, pack.Key is "gold_five" or "league_italy" ? 100_000 : 5_000))];

    [Theory]
    [MemberData(nameof(Packs))]
    public void DrawnPacksMatchTheOddsThatPlayersAreTold(string key, int draws)
    {
        var pack = World.Shop.Packs.Single(one => one.Key == key);
        // One fixed moment serves both the drum and the Fits check, so both judge footballers as
        // of the same day.
        var now = new DateTimeOffset(2027, 1, 1, 0, 0, 0, TimeSpan.Zero);
        var (drum, dice) = (new PackDrum(World, pack, now), new Art.Dice(key));
        var size = pack.Slots.Sum(slot => slot.Cards);

        var drawn = Enumerable.Range(0, draws).SelectMany(_ => drum.Draw(dice)).CountBy(footballer => footballer.Id).ToDictionary(count => World.Footballer(count.Key), count => count.Value);

        Assert.Equal(draws * size, drawn.Values.Sum());
        // A pack without a restriction has no Of, and then any footballer passes.
        Assert.All(drawn.Keys, footballer => Assert.True(pack.Of?.Fits(footballer, World.Day(now)) ?? true));
        foreach (var rarity in (string[])["COMMON", "LIMITED", "RARE", "LEGENDARY"])
        {
            // The expected number of cards, not of packs. With a chance of 0.01 and 5,000 draws of
            // five cards, 250 are expected; the root is about 15.8, so 187 to 313 pass. The root
            // of the expected count is never below the binomial deviation, so the range errs on
            // the wide side.
            var told = drum.ChanceOf(footballer => footballer.Rarity == rarity) * draws * size;
            // four standard deviations; a chance of none allows no card
            Assert.InRange(drawn.Where(card => card.Key.Rarity == rarity).Sum(card => card.Value), told - 4 * Math.Sqrt(told), told + 4 * Math.Sqrt(told));
        }
    }

    [Fact]
    public async Task ABundleIsGivenOnceToItsOwnerAndBoostersBeyondTheirCapWait()
    {
        await using var server = await TestServer.StartAsync();
        var id = await server.PlayAsGuest();
        // Playing as another guest replaces server.Token, so the owner's is kept for the way back.
        var (owner, cap, bundle) = (server.Token, World.Economy.Stamina.Cap, "");
        await server.Change(id, player =>
        {
            // Leaves room for exactly two boosters, whatever number the guest started with.
            player.Earn("STAMINA_REFILL_BOOSTER", cap - 2 - player.Amount("STAMINA_REFILL_BOOSTER"));
            bundle = server.Service<RewardGiver>().Promise(
                player, BundleKind.Tier, "7", new("COINS", "30"), new("STAMINA_REFILL_BOOSTER", "5"), new("GEMS", "0"), new("COINS", "12")).Id;
        });
        var coins = server.Player(id).Amount("COINS");

        await server.PlayAsGuest();
        Assert.Equal("reward_not_pending", TestServer.Code(await Claim(server, bundle)));
        server.Token = owner;
        var given = (await Claim(server, bundle))["data"]!["user"]!["redeemRewardBundle"]!.AsArray();
        // Refused although three boosters still wait: what is left over does not keep the old
        // bundle claimable.
        Assert.Equal("reward_not_pending", TestServer.Code(await Claim(server, bundle)));

        // The two coin rewards arrive as one, 30 + 12 = 42, the zero gems are not listed, and only
        // two of the five boosters fit.
        Assert.Equal(["COINS 42", "STAMINA_REFILL_BOOSTER 2"], given.Select(one => $"{one!["rewardKind"]} {one["redeemedRewardValue"]!["value"]}"));
        Assert.Equal((coins + 42, cap), (server.Player(id).Amount("COINS"), server.Player(id).Amount("STAMINA_REFILL_BOOSTER")));

        await server.Change(id, player => bundle = server.Service<RewardGiver>().Promise(player, BundleKind.Tier, "8", new Reward("STAMINA_REFILL_BOOSTER", "4")).Id);
        await Claim(server, bundle);
        // With the owner at the cap, all four new boosters wait too. They join the three left from
        // before, 5 - 2 + 4 = 7, in a single reward.
        Assert.Equal("7", Assert.Single(server.Player(id).Bundles.SelectMany(waiting => waiting.Rewards), reward => reward.Kind == "STAMINA_REFILL_BOOSTER").Value);
    }

    [Fact]
    public async Task ABoughtPackWaitsUntilItIsOpenedAndThenTellsTheSameCardsAgain()
    {
        await using var server = await TestServer.StartAsync();
        var id = await server.PlayAsGuest();
        var (pack, before) = ("", server.Player(id).Cards.Count);
        await server.Change(id, player => pack = server.Service<RewardGiver>().GrantPack(player, "gold_five"));
        Assert.Contains(server.Player(id).Bundles, bundle => bundle.Kind == "SHOP_REWARDS");

        var first = await Open(pack);
        // The restart shows that the second answer comes from stored data and not from the memory
        // of the running server.
        await server.Restart();
        var second = await Open(pack);

        Assert.Equal(5, first["data"]!["cards"]!["redeemPack"]!["cards"]!.AsArray().Count);
        Assert.Equal(first.ToJsonString(), second.ToJsonString());
        Assert.Equal("reward_not_pending", TestServer.Code(await Claim(server, pack)));
        Assert.Equal("reward_not_pending", TestServer.Code(await Open("unknown")));
        // Opened twice, yet only five cards were added.
        Assert.Equal(before + 5, server.Player(id).Cards.Count);

        Task<JsonNode> Open(string packId) =>
            server.Ask("mutation($input:RedeemPackInput!) { cards { redeemPack(input: $input) { cards { userCardId } } } }", new { input = new { packId } });
    }

    /// <summary>
    /// In a string with two dollar signs only double braces insert a value, so the single braces of
    /// the query stay as they are.
    /// </summary>
    static Task<JsonNode> Claim(TestServer server, string bundleId) => server.Ask(
        $$"""mutation($input:RedeemRewardBundleInput!) { user { redeemRewardBundle(input: $input) { rewardKind redeemedRewardValue { {{Value}} } } } }""", new { input = new { bundleId } });
}
