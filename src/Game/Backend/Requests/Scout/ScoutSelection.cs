/*
 * Holds the field lists and the payment variables of the scout's requests. The lists nest: Deal
 * contains Recommendation, which contains Card, so a change to Card reaches the deals and the
 * unlocked slot alike.
 */
namespace Velmora.Game.Backend;

/// <summary>What the requests of the talent scout share.</summary>
static class ScoutSelection
{
    /// <summary>
    /// Describes a card on offer, which is nobody's yet; Selection.Card asks for a userCardId and
    /// skills instead.
    /// </summary>
    public const string Card = """
        id playerId name firstName lastName edition template season rarity league leagueCountry countryCode position primaryPitchArea
        proRataStats { attack defense pressing possession overallRating } headshotSource { baseUrl hash }
        """;

    public const string Recommendation = $$"""
        id userId cardTypeId status startTime endTime recommendation isTopDrop slotNumber applicableCollectionSetIds
        card { {{Card}} } prices { price currency } unlockPrices { price currency }
        """;

    public const string Deal = $$"""recommendations { {{Recommendation}} } refreshPrices { price currency }""";

    /// <summary>
    /// Sends the currency as the text of its value. The refresh request builds its own variables,
    /// as it has no recommendation id and converts the currency differently.
    /// </summary>
    public static object Paying(string recommendationId, CurrencyType currency) => new { input = new { recommendationId, currencyType = $"{currency}" } };
}
