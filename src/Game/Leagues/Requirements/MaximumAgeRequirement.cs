/*
 * Counts cards whose player is no older than MaximumAge.
 */
using Velmora.Game.Backend;

namespace Velmora.Game.Leagues;

public sealed class MaximumAgeRequirement : AgeRequirement
{
    public int MaximumAge { get; init; }

    public override ERequirementType RequirementType => ERequirementType.Age_Max;
    public override string LocTerm => WithOverall("Leagues/Requirements/Age_U23");
    public override string PlayMatchRequirementLocTerm => WithOverall("Leagues/Popup/PlayMatch_Requirement_U23");
    public override string AgeValue => $"{MaximumAge}";

    /// <summary>
    /// The limit itself counts: with a MaximumAge of 23, an age of 23 fits and 24 doesn't.
    /// </summary>
    protected override bool Fits(int age) => age <= MaximumAge;
}
