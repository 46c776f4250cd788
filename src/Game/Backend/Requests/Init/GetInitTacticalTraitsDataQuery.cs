/*
 * Loads the full list of tactical traits with their effects, quietly and with no input to narrow
 * it.
 */
namespace Velmora.Game.Backend;

/// <summary>All tactical traits that there are.</summary>
public sealed class GetInitTacticalTraitsDataQuery() : BackendQuery<List<TacticalTrait>>(
    "init.tacticalTraits", "query Init { init { tacticalTraits { id name effects { id mechanic target operator value isPercentageValue } } } }")
{
    public override bool IsQuiet => true;
}
