/*
 * Counts cards of one edition; in a list they must also reach the least overall, unless the caller
 * ignores it.
 */
using Velmora.Game.App;
using Velmora.Game.Backend;

namespace Velmora.Game.Leagues;

public sealed class SpecialEditionRequirement : CardCountRequirement
{
    public required string Edition { get; init; }

    public override ERequirementType RequirementType => ERequirementType.EDITION;
    /// <summary>
    /// With a MinimumOverall above 0 the term ends in _OVR, so both forms must exist.
    /// </summary>
    public override string LocTerm => WithOverall("Leagues/Requirements/SpecialEdition");
    public override string PlayMatchRequirementLocTerm => WithOverall("Leagues/Popup/PlayMatch_Requirement_SpecialEdition");
    public override string EditionValue => DataUtil.ToSpecialEventEdition(Edition);

    /// <summary>Of a single card only the edition is asked.</summary>
    public override bool MeetRequirement(UserFootballer userFootballer, bool ignoreOVR = false) => Fits(userFootballer.CardData);

    /// <summary>
    /// The edition must match exactly, case included.
    /// </summary>
    protected override bool Fits(CardData card) => card.Edition == Edition;
}
