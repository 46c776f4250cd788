namespace Velmora.Game.Backend;

/// <summary>The card that a footballer has in an edition, as nobody owns it yet.</summary>
public sealed class GetCardByPlayerIdQuery(int playerId, string edition) : BackendQuery<CardData>(
    "cards.getCardByPlayerId",
    """
    query Cards ($input:GetCardByPlayerIdInput!) { cards { getCardByPlayerId(input: $input) {
      edition rarity template primaryPitchArea
      proRataStats { attack defense pressing possession overallRating }
      headshotSource { baseUrl hash }
      player { id position firstName lastName birthDate country countryCode leagueCountry gender }
    } } }
    """,
    new { input = new { playerId, edition } });
