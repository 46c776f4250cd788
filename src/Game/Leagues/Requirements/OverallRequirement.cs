using Velmora.Game.Backend;

namespace Velmora.Game.Leagues;

public sealed class OverallRequirement : CardCountRequirement
{
    public override ERequirementType RequirementType => ERequirementType.MIN_OVR;
    public override string LocTerm => "Leagues/Requirements/OVR";
    public override string PlayMatchRequirementLocTerm => WithOverall("Leagues/Popup/PlayMatch_Requirement");

    /// <summary>Here the overall is all that is asked, so it can't be ignored.</summary>
    protected override bool Fits(CardData card) => card.OverallRating >= MinimumOverall;
}
