namespace Velmora.Game.Backend;

/// <summary>The stars of which a new player may pick one.</summary>
public sealed class GetYourStarQuery() : BackendQuery<List<TalentScoutCardData?>>("cards.pickStarCardChoices.cards", """
    query Cards { cards { pickStarCardChoices { cards {
      id playerId name firstName lastName edition season rarity league leagueCountry countryCode
      proRataStats { attack defense pressing possession overallRating } position headshotSource { baseUrl hash } primaryPitchArea template
    } } } }
    """);
