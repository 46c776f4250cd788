/*
 * Describes a trait as a list of effects, each with a mechanic, a target, an operator and a value
 * that may be a percentage; these types only hold the data and apply nothing.
 */
namespace Velmora.Game.Backend;

/// <summary>What a tactical trait does while it is active.</summary>
public sealed class TacticalTrait
{
    public int Id { get; set; }
    public string Name { get; set; } = "";
    public List<TacticalTraitEffect> Effects { get; set; } = [];
}

public sealed class TacticalTraitEffect
{
    public int Id { get; set; }
    public EMechanic Mechanic { get; set; }
    public string Target { get; set; } = "";
    public EOperator Operator { get; set; }
    public float Value { get; set; }
    public bool IsPercentageValue { get; set; }
}

/// <summary>
/// An effect whose Mechanic is never set reads as STATS_ATTACK, the zero value.
/// </summary>
public enum EMechanic
{
    STATS_ATTACK = 0,
    STATS_DEFENSE = 1,
    STATS_POSSESSION = 2,
    STATS_PRESSING = 3,
    OVR = 4,
}

public enum EOperator
{
    ADD = 0,
    SUBTRACT = 1,
}
