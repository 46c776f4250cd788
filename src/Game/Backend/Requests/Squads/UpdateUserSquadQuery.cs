/*
 * Sends id, name and roster together in one mutation; the answer brings name and dates, but not
 * the roster.
 */
namespace Velmora.Game.Backend;

/// <summary>Saves a squad's roster.</summary>
public sealed class UpdateUserSquadQuery(string id, string name, IEnumerable<SquadRosterEntry> roster) : BackendMutation<UpdatedSquad>(
    "squads.updateSquad",
    "mutation Squads($squad:SquadsUpdateInput!) { squads { updateSquad(squad:$squad) { id name createdOn lastUpdated } } }",
    new { squad = new { id, name, roster } })
{
    public override bool IsQuiet => true;
}
