/*
 * Sends a candidate roster as a variable of a query, not a mutation, and gets back the traits and
 * team stats that the server works out for it.
 */
namespace Velmora.Game.Backend;

/// <summary>What the team would be with another roster. Nothing is saved.</summary>
public sealed class SquadPreviewQuery(string squadId, IEnumerable<SquadRosterEntry> roster, bool isLeague) : BackendQuery<SquadPreview>(
    "squads.squadPreview",
    $$"""
    query Squads($squad:SquadPreviewInput!) { squads { squadPreview(squad:$squad) {
      traits { discoveredTraitsQty totalTraitsQty traits { {{Selection.ActiveTraits}} } }
      {{Selection.TeamStats}}
    } } }
    """,
    new { squad = new { roster, squadId, isLeague } })
{
    public override bool IsQuiet => true;
}
