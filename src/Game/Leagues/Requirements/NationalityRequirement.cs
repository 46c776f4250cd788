/*
 * Counts cards whose player belongs to one country, with a least overall if one is set.
 */
using Velmora.Game.App;
using Velmora.Game.Backend;

namespace Velmora.Game.Leagues;

public sealed class NationalityRequirement : CardCountRequirement
{
    /// <summary>A country's name or its code.</summary>
    public required string Nationality { get; init; }

    public override ERequirementType RequirementType => ERequirementType.Nationality;
    public override string LocTerm => WithOverall("Leagues/Requirements/Nationality");
    public override string PlayMatchRequirementLocTerm => WithOverall("Leagues/Popup/PlayMatch_Requirement");
    public override string CountryValue => DataUtil.ToCountryLeague(Nationality);
    public override string CountryAdjValue => DataUtil.ToCountryAdj(Nationality);

    /// <summary>
    /// The value may come in either form, so both are tried. Each is compared exactly, case
    /// included.
    /// </summary>
    protected override bool Fits(CardData card) => card.Player.Country == Nationality || card.Player.CountryCode == Nationality;
}
