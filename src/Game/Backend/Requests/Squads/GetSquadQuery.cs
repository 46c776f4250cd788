namespace Velmora.Game.Backend;

/// <summary>The player's squads: that of the division alone, or those of the leagues as well.</summary>
public sealed class GetSquadQuery(bool includeLeagueSquads) : BackendQuery<List<UserSquad>>(
    "squads.userSquads",
    $$"""
    query User($includeLeagueSquads:Boolean) { squads {
      userSquads(includeLeagueSquads: $includeLeagueSquads) { {{Selection.Squad}} createdOn lastUpdated }
    } }
    """,
    new { includeLeagueSquads });
