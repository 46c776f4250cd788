/*
 * Sends the trait ids together and gets a list that pairs each returned trait with footballer ids.
 */
namespace Velmora.Game.Backend;

/// <summary>The player's footballers who would activate each of the traits.</summary>
public sealed class GetActivatingFootballersForTraitsQuery(IEnumerable<int> traitIds) : BackendQuery<List<FootballersForTrait>>(
    "footballers.getActivatingFootballersForTraits",
    """
    query Footballers($input: GetFootballersForTraitsInput!) { footballers {
      getActivatingFootballersForTraits(input: $input) { traitId footballerIds }
    } }
    """,
    new { input = new { traitIds } });

/// <summary>
/// Match entries by TraitId, not by their place in the list.
/// </summary>
public sealed record FootballersForTrait(int TraitId, List<string> FootballerIds);
