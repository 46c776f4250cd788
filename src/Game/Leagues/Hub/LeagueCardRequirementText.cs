using Avalonia.Controls;
using Velmora.Game.App;

namespace Velmora.Game.Leagues;

/// <summary>Tells which cards the eleven has to field before a season.</summary>
public sealed class LeagueCardRequirementText : TextBlock
{
    protected override Type StyleKeyOverride => typeof(TextBlock);

    /// <summary>A demand for a country, an age or an edition has words of its own; of the others the line counts the cards.</summary>
    public void Init(BaseRequirement? requirement)
    {
        if (requirement is CardCountRequirement cards and (NationalityRequirement or AgeRequirement or SpecialEditionRequirement))
            this.SetTerm(
                cards.PlayMatchRequirementLocTerm, ("PARAM_VALUE", cards.ValueString), ("AMOUNT_VALUE", cards.MinimumOverall),
                ("COUNTRY_VALUE", cards.CountryValue), ("AGE_VALUE", cards.AgeValue), ("EDITION_VALUE", cards.EditionValue));
        else if (requirement != null) this.SetTerm(requirement.LocTerm, requirement.CountedParameters);
    }
}
