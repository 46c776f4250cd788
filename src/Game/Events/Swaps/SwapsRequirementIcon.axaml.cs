/*
 * Chooses how a requirement is drawn from its type. Nationalities get a flag, special editions a
 * coloured sign, and all others a short text from WordsFor; null shows the sign for any card. Only
 * the chosen part is switched on.
 */
using Avalonia.Controls;
using Velmora.Game.App;
using Velmora.Game.Framework;
using Velmora.Game.Leagues;
using Velmora.Game.UI;

namespace Velmora.Game.Events;

/// <summary>A requirement at a glance: a flag, an edition's sign, or a few letters.</summary>
public partial class SwapsRequirementIcon : UserControl
{
    [Inject] readonly SwapsConfig _config = null!;

    public SwapsRequirementIcon() => InitializeComponent();

    /// <param name="requirement">None for any card.</param>
    public void Init(BaseRequirement? requirement)
    {
        AnyCard.IsVisible = requirement == null;
        if (requirement is NationalityRequirement country) InitNationality(country.Nationality);
        else if (requirement is SpecialEditionRequirement edition) InitSpecialEdition(_config.LookOf(edition.Edition));
        else if (requirement != null) (Words.IsVisible, Words.Text) = (true, WordsFor(requirement));
    }

    /// <summary>
    /// An overall requirement with the value 80 becomes the local abbreviation, a space and 80.
    /// Types without a case of their own use their own term, or the bare value when that term is
    /// empty.
    /// </summary>
    static string WordsFor(BaseRequirement requirement) => requirement switch
    {
        PositionRequirement lane => Terms.Get($"Swaps/Position_{DataUtil.ToPositionAcronym(lane.Position)}"),
        OverallRequirement => $"{Terms.Get("SquadsMenu/OverallAbr")} {requirement.ParamValue}",
        CardLevelRequirement => $"{Terms.Get("Common/LVL")} {requirement.ParamValue}",
        MaximumAgeRequirement => $"≤ {requirement.AgeValue}",
        MinimumAgeRequirement => $"≥ {requirement.AgeValue}",
        StatRequirement stat => $"{DataUtil.ToStatAcronym(stat.StatType)} {requirement.ParamValue}",
        _ => requirement.LocTerm == "" ? requirement.ParamValue : Terms.Get(requirement.LocTerm, requirement.Parameters),
    };

    void InitNationality(string code)
    {
        Flag.Source = DataUtil.CountryCodeToFlag(code);
        // A code without a flag leaves the image hidden and is logged, rather than showing an
        // empty picture.
        Flag.IsVisible = Flag.Source != null;
        if (!Flag.IsVisible) TinyLog.Warning($"flags {code} was not found");
    }

    void InitSpecialEdition(EditionLook? look)
    {
        Edition.IsVisible = true;
        // Without a look or a logo the edition's place is still shown, but its background and sign
        // are left as they were.
        if (look?.Logo is { } sign) (Edition.Background, EditionSign.Data) = (look.Stripe, sign);
    }
}
