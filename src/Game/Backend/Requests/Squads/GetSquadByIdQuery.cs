namespace Velmora.Game.Backend;

/// <summary>Any squad, also that of an opponent, with its owner's club.</summary>
public sealed class GetSquadByIdQuery(string squadId) : BackendQuery<UserSquadById>(
    "squads.getSquad",
    $$"""
    query Squads($squadId:String!) { squads { getSquad(squadId: $squadId) {
      {{Selection.Squad}}
      squadClubInfo { id name crestId crestUrl }
    } } }
    """,
    new { squadId });
