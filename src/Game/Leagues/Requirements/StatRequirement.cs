/*
 * Counts cards on which one stat, or the overall, reaches MinimumValue.
 */
using Velmora.Game.App;
using Velmora.Game.Backend;

namespace Velmora.Game.Leagues;

public sealed class StatRequirement : CardCountRequirement
{
    public EFootballerStatType StatType { get; init; }
    public int MinimumValue { get; init; }

    /// <summary>
    /// Derived from StatType, so the kind and the stat that is tested can't drift apart.
    /// </summary>
    public override ERequirementType RequirementType => StatType switch
    {
        EFootballerStatType.ATT => ERequirementType.MIN_ATT,
        EFootballerStatType.DEF => ERequirementType.MIN_DEF,
        EFootballerStatType.POS => ERequirementType.MIN_POS,
        EFootballerStatType.PRE => ERequirementType.MIN_PRE,
        EFootballerStatType.OVR => ERequirementType.MIN_OVR,
        _ => ERequirementType.NONE,
    };

    /// <summary>
    /// Relies on the order of the enum: stats before OVR have a term of their own, while OVR and
    /// those after it share the overall's.
    /// </summary>
    public override string LocTerm => StatType < EFootballerStatType.OVR ? $"Leagues/Requirements/Stat_{StatType}" : "Leagues/Requirements/OVR";
    public override string ParamValue => $"{MinimumValue}";

    /// <summary>
    /// OTHER fits no card, even with a MinimumValue of 0.
    /// </summary>
    protected override bool Fits(CardData card) => StatType switch
    {
        EFootballerStatType.OTHER => false,
        EFootballerStatType.OVR => card.OverallRating >= MinimumValue,
        _ => DataUtil.GetStatValue(card, StatType) >= MinimumValue,
    };
}
