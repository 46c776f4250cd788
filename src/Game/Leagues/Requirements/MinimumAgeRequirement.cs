/*
 * Counts cards whose player is at least MinimumAge years old.
 */
using Velmora.Game.Backend;

namespace Velmora.Game.Leagues;

public sealed class MinimumAgeRequirement : AgeRequirement
{
    public int MinimumAge { get; init; }

    public override ERequirementType RequirementType => ERequirementType.Age_Min;
    public override string LocTerm => WithOverall("Leagues/Requirements/Age_O30");
    public override string PlayMatchRequirementLocTerm => WithOverall("Leagues/Popup/PlayMatch_Requirement_030");
    public override string AgeValue => $"{MinimumAge}";

    /// <summary>
    /// The limit itself counts: with a MinimumAge of 30, an age of 30 fits and 29 doesn't.
    /// </summary>
    protected override bool Fits(int age) => age >= MinimumAge;
}
