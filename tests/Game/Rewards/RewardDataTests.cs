/*
 * Checks how rewards are turned into what the player sees: pictures by amount, the contents of the
 * reward popup, and the look and opening of card packs. It also reads event records from JSON with
 * odd spellings and gaps, and compares the server's pack list with the game's configuration, so a
 * pack added to one alone fails here.
 */
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Velmora.Tests;

public class RewardDataTests
{
    /// <summary>
    /// The coin steps are out of order on purpose of the search: the highest step reached must be
    /// found by its number, not by its place.
    /// </summary>
    static readonly RewardConfig Library = new()
    {
        DefaultSprite = "default",
        Entries = [new("coins", null, "coins-hd", "coins-sd", default)],
        CoinsValueSprites = { [1000] = "many", [0] = "few", [100] = "some" },
        GemsValueSprites = { [0] = "gem", [50] = "gems" },
    };

    /// <summary>
    /// 99 coins reach step 0 and 100 reach step 100 exactly. Below all steps, coins fall back to
    /// the picture of their entry, found despite its lower case, while gems have no entry and get
    /// their lowest step. A kind without either gets the default.
    /// </summary>
    [Theory]
    [InlineData("COINS", 99, "few")]
    [InlineData("COINS", 100, "some")]
    [InlineData("COINS", 5000, "many")]
    [InlineData("COINS", -1, "coins-hd")]
    [InlineData("GEMS", -3, "gem")]
    [InlineData("LEAGUE_UNLOCK", 1, "default")]
    [InlineData("GOLD_FIVE", 1, "pack:Legendary")]
    public void An_amount_has_the_picture_of_the_highest_step_that_it_reaches(string kind, int amount, string picture) =>
        Assert.Equal(picture, Library.GetSprite(kind, isHD: true, amount)!.Name);

    /// <summary>
    /// The second COINS of 20 is dropped, not added, and GEMS without a value is left out. A pack's
    /// amount is its number of cards, here 3, and a pack without a name goes by its kind.
    /// </summary>
    [Theory]
    [InlineData("gold_five", "gold_five")]
    [InlineData(null, "CARD_PACK")]
    public void The_popup_gets_the_first_amount_of_a_kind_and_the_pack_by_its_name(string? name, string key)
    {
        Bundle[] given =
        [
            new() { Kind = "CARD_PACK", Value = { Name = name, Cards = [new(), new(), new()] } },
            new() { Kind = "COINS", Value = { Value = 10 } }, new() { Kind = "COINS", Value = { Value = 20 } }, new() { Kind = "GEMS" },
        ];

        var data = RewardUtils.GetRewardData(given);

        Assert.Equal(("COINS 10, CARD_PACK 3", key), (string.Join(", ", data.List.Select(entry => $"{entry.Category} {entry.Amount}")), data.CardPackKey));
    }

    [Fact]
    public void Every_pack_of_the_server_has_its_look_and_a_way_to_be_opened()
    {
        var config = RewardUtils.PacksEditionConfig;
        Assert.All(JObject.Parse(File.ReadAllText(Path.Combine(DataFolder.Content, "world", "packs.json")))["packs"]!, pack =>
        {
            Assert.True(config.PackDataKeyExist((string)pack["key"]!), $"{pack["key"]} is not in Packs_Edition_Configs.json");
            // An opening is chosen by the total of cards over all slots of the pack.
            Assert.True(config.TryGetPackOpening(pack["slots"]!.Sum(slot => (int)slot["cards"]!), out _), $"No opening shows the cards of {pack["key"]}");
        });
    }

    /// <summary>
    /// Both "starBoostId" and "statBoostId" fill the same property, a number is read as text, and a
    /// list given as null becomes an empty one.
    /// </summary>
    [Fact]
    public void Records_of_events_bear_both_spellings_unknown_names_and_missing_lists()
    {
        Assert.Equal("4", Read<SwapRewardValue>("""{ "starBoostId": "4" }""").StatBoostId);
        Assert.Equal("5", Read<SwapRewardValue>("""{ "statBoostId": 5 }""").StatBoostId);
        Assert.Equal("next", Read<StageEvent>("""{ "eventName": "cup_2031", "eventId": "next" }""").EventId);
        Assert.Empty(Read<ActiveSwaps>("""{ "placedCards": null }""").PlacedCards);
        Assert.Empty(Read<UserRewardTrack>("""{ "tasks": null }""").Tasks);

        static T Read<T>(string json) => JsonConvert.DeserializeObject<T>(json)!;
    }

    [Fact]
    public void Developers_have_a_sample_card_of_each_rarity() =>
        Assert.Equal(["RARE", "RARE", "LIMITED", "LEGENDARY", "COMMON"], DebugCardMocks.GetCards().Where(card => card.Stats.OverallRating > 0).Select(card => card.Rarity));
}
