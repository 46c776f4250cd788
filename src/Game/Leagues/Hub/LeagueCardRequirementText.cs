using Avalonia.Controls;
using Velmora.Game.App;

namespace Velmora.Game.Leagues;

/// <summary>Tells which cards the eleven has to field before a season.</summary>
public sealed class LeagueCardRequirementText : TextBlock
{
    protected override Type StyleKeyOverride => typeof(TextBlock);

    /// <summary>Only a demand for a country, an age or an edition changes the line.</summary>
    public void Init(BaseRequirement? requirement)
    {
        if (requirement is not (CardCountRequirement cards and (NationalityRequirement or AgeRequirement or SpecialEditionRequirement))) return;
        this.SetTerm(
            cards.PlayMatchRequirementLocTerm, ("PARAM_VALUE", cards.ValueString), ("AMOUNT_VALUE", cards.MinimumOverall),
            ("COUNTRY_VALUE", cards.CountryValue), ("AGE_VALUE", cards.AgeValue), ("EDITION_VALUE", cards.EditionValue));
    }
}
