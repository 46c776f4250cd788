/*
 * Counts cards whose player plays in one lane.
 */
using Velmora.Game.App;
using Velmora.Game.Backend;

namespace Velmora.Game.Leagues;

public sealed class PositionRequirement : CardCountRequirement
{
    /// <summary>A lane: "FWD", "MID", "DEF" or "GKP".</summary>
    public required string Position { get; init; }

    public override ERequirementType RequirementType => ERequirementType.POSITION;
    /// <summary>
    /// The term is built from the value as it was given, so each lane needs a term of its own:
    /// "FWD" asks for Leagues/Requirements/Position_FWD.
    /// </summary>
    public override string LocTerm => $"Leagues/Requirements/Position_{Position}";
    public override string ParamValue => Position;

    protected override bool Fits(CardData card) => card.Player.Position == DataUtil.PositionFromAcronym(Position);
}
