/*
 * Counts the cards that have reached Level, which also takes the place of the least overall in the
 * text's parameter.
 */
using Velmora.Game.Backend;

namespace Velmora.Game.Leagues;

public sealed class CardLevelRequirement : CardCountRequirement
{
    public int Level { get; init; }

    public override ERequirementType RequirementType => ERequirementType.CARD_LEVEL;
    public override string LocTerm => "Leagues/Requirements/CardLevel";
    public override string ParamValue => $"{Level}";

    protected override bool Fits(CardData card) => card.Level >= Level;
}
