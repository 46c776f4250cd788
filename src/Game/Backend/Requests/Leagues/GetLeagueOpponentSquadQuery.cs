/*
 * Fetches one opposing team by its id and reshapes it for code that works with squads of the
 * UserSquadById kind. The selected fields fill OpponentSquad, and ToSquad then turns that into a
 * squad, wrapping each card in footballer data.
 */
using Newtonsoft.Json;

namespace Velmora.Game.Backend;

/// <summary>One of the elevens that a season is played against.</summary>
public sealed class GetLeagueOpponentSquadQuery(string teamId) : BackendQuery<OpponentSquad>(
    "leagues.opponentSquad",
    $$"""
    query Leagues($teamId: GetOpponentSquadInput!) { leagues { opponentSquad(input: $teamId) {
      id name teamOvr squadClubInfo { {{Selection.Club}} }
      roster { footballerId card {
        userCardId cardName description imageHash edition template rarity overallRating serialNumber primaryPitchArea secondaryPitchAreas
        player { position firstName lastName country countryCode leagueCountry }
        headshotSource { baseUrl hash }
        proRataStats { attack defense pressing possession }
        boostStats { attack defense pressing possession overallRating }
      } }
    } } }
    """,
    new { teamId = new { teamId } })
{
    // The variables hold the opponent's team id and nothing about the player who asks.
    public override bool IsPersonal => false;
}

/// <summary>
/// The property can't be called Roster like its JSON field, because the nested record already has
/// that name; hence the explicit JSON names.
/// </summary>
public sealed record OpponentSquad(
    string Id, string Name, int TeamOvr, [property: JsonProperty("roster")] List<OpponentSquad.Roster> TeamRoster, [property: JsonProperty("squadClubInfo")] SquadClubInfo? ClubInfo)
{
    /// <summary>
    /// Makes one entry for each place, in the same order, and writes the footballer's id both to
    /// the entry and to its data. An empty roster gives an empty squad, but a null one makes Select
    /// throw.
    /// </summary>
    public UserSquadById ToSquad() => new()
    {
        Id = Id,
        Name = Name,
        TeamOvr = TeamOvr,
        SquadClubInfo = ClubInfo,
        Roster = [.. TeamRoster.Select(place => new SquadRosterEntry
        {
            FootballerId = place.FootballerId,
            FootballerData = new() { FootballerId = place.FootballerId, CardData = place.Card },
        })],
    };

    public sealed record Roster(string FootballerId, CardData Card);
}
