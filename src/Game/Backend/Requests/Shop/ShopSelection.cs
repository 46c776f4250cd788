/*
 * Holds pieces of GraphQL text as constants that the shop's queries insert between braces of their
 * own. A field added to Card also reaches the daily deals, the quick-sell cards and, through
 * Preview, both previews.
 */
namespace Velmora.Game.Backend;

/// <summary>What the shop's requests select.</summary>
static class ShopSelection
{
    public const string Card = """
        id playerId name firstName lastName edition season rarity league leagueCountry countryCode position primaryPitchArea template
        proRataStats { attack defense pressing possession overallRating } headshotSource { baseUrl hash }
        """;

    /// <summary>
    /// Brings its own field name and braces, so it stands beside other fields.
    /// </summary>
    public const string Sets = "collectionsSet { cardTypes { key values } userCards { key values } }";

    public const string Pack = "price currency endTime pack { id label machineName } overallProbabilities { value likelihood }";

    public const string Offer = "id label machineName currency price endTime purchased rarity template packContents { typeField currency quantity description }";

    public const string Preview = $$"""
        editions totalCards overallProbabilities { likelihood value }
        editionComposition { key value } ovrCompositionByEdition { key value { min max } } cards { {{Card}} }
        """;
}
