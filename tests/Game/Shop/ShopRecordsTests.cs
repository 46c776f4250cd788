/*
 * Feeds small JSON answers through BackendJson and compares the shop records that come out. The
 * cases pin the tolerance of the reading: camel case and snake case names, sets written as a list
 * of pairs or as an object, and null where a list or a pack could stand.
 */
namespace Velmora.Tests;

public class ShopRecordsTests
{
    const string Stamina = """{ "boosterType": "STAMINA", "quantity": 3 }""", Injury = """{ "boosterType": "INJURY", "quantity": 2 }""";

    /// <summary>
    /// With injury, stamina and injury again the count adds up all entries, 2 + 3 + 2 = 7, while
    /// the text names two parts and the injury count stays 2. Null contents give the quantity "0",
    /// a null pack an empty text.
    /// </summary>
    [Theory]
    [InlineData($$"""{ "contents": [{{Stamina}}, {{Injury}}] }""", "BUNDLE", "3 + 2", 5, 3, 2)]
    [InlineData($$"""{ "contents": [{{Injury}}, {{Stamina}}, {{Injury}}] }""", "BUNDLE", "2 + 3", 7, 3, 2)]
    [InlineData($$"""{ "contents": [{{Injury}}] }""", "INJURY", "2", 2, 0, 2)]
    [InlineData("""{ "contents": null }""", "", "0", 0, 0, 0)]
    [InlineData("null", "", "", 0, 0, 0)]
    public void A_pack_of_boosters_tells_what_is_in_it(string mixedPack, string type, string quantity, int count, int stamina, int injury)
    {
        var pack = BackendJson.Read<BoosterPackShop>($$"""{ "mixedPack": {{mixedPack}} }""")!;

        Assert.Equal((type, quantity, count, stamina, injury), (pack.BoosterType, pack.Quantity, pack.Count, pack.StaminaCount, pack.InjuryCount));
    }

    /// <summary>
    /// Set 308 must come from the card types even where the user's cards name set 1, and from the
    /// user's cards where card types are absent.
    /// </summary>
    [Theory]
    [InlineData("leagueCountry", """{ "cardTypes": [{ "key": "7", "values": [308] }], "userCards": null }""")]
    [InlineData("league_country", """{ "card_types": { "7": [308] }, "user_cards": { "7": [1] } }""")]
    [InlineData("league_country", """{ "userCards": [{ "key": "7", "values": [308] }] }""")]
    public void A_deal_is_read_in_both_spellings(string country, string sets)
    {
        var deal = BackendJson.ReadAnswer<DailyDealsShop>($$"""
            { "data": { "price": 900.0, "cardType": { "id": "7", "rarity": "rare", "{{country}}": "FR", "boost": { "defense_boost": 2 } }, "collectionsSet": {{sets}} } }
            """, "").Data!;

        var card = CardsUtils.ParseSingleCardDataIntoFootballerData(deal.CardData, deal).CardData;

        Assert.Equal((900, "RARE", "FR", 2, 308), (deal.Price, card.Rarity, card.Player.Country, card.BoostStats.Defense, Assert.Single(card.ApplicableCollectionSetIds)));
    }

    [Theory]
    [InlineData("isActive", "endTime")]
    [InlineData("is_active", "end_time")]
    public void Boosters_are_read_in_both_spellings(string active, string end)
    {
        // Two o'clock at an offset of two hours is midnight in UTC. DateTime equality compares
        // ticks and ignores the kind.
        var pack = BackendJson.Read<BoosterPackShop>($$"""{ "{{active}}": true, "{{end}}": "2030-01-01T02:00:00+02:00" }""")!;

        Assert.Equal((true, new DateTime(2030, 1, 1)), (pack.IsActive, pack.EndTime));
    }
}
