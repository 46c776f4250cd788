/*
 * Puts one requirement into a sentence with its icon and, on request, shows how far the placed
 * cards meet it. Init writes the words, with the parameter that the requirement's type calls for;
 * CheckIfRequirementsAreMet adds a check mark or a count.
 */
using Avalonia.Controls;
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Leagues;

namespace Velmora.Game.Events;

/// <summary>A requirement in words.</summary>
public partial class SwapsRequirementInfo : UserControl
{
    [Inject] readonly SwapsConfig _config = null!;

    public SwapsRequirementInfo() => InitializeComponent();

    /// <summary>
    /// The style class holds the state, so what is seen and what is read can't differ.
    /// </summary>
    public bool IsMet { get => Badge.Classes.Contains("met"); set => Badge.Classes.Set("met", value); }

    /// <param name="wanted">None for any card.</param>
    public void Init(SwapBaseRequirement? wanted)
    {
        Icon.Init(wanted?.Requirement);
        if (wanted == null) Demand.SetTerm("Swaps/AnyCard");
        else Demand.SetTerm(wanted.LocTerm, ("AMOUNT_VALUE", wanted.CardsRequired), ParameterOf(wanted.Requirement));
    }

    /// <summary>
    /// Judges the placed cards together, not one by one. With 2 matching cards of 3 required and
    /// the requirement unmet, the text is "2 / 3"; once it is met, the check mark takes its place.
    /// </summary>
    public void CheckIfRequirementsAreMet(SwapBaseRequirement wanted, IReadOnlyList<UserFootballer> placed)
    {
        CheckMark.IsVisible = IsMet = wanted.Requirement.MeetRequirement(placed, out var matching);
        (AmountFilled.IsVisible, AmountFilled.Text) = (!IsMet, $"{matching.Count} / {wanted.CardsRequired}");
    }

    (string, object?) ParameterOf(BaseRequirement requirement) => requirement switch
    {
        NationalityRequirement country => ("COUNTRY_VALUE", DataUtil.LocalizedCountryFromCountryCode(country.Nationality)),
        SpecialEditionRequirement edition => ("EDITION_VALUE", _config.LookOf(edition.Edition) is { } look ? Terms.Get(look.NameTerm) : edition.Edition),
        OverallRequirement => ("OVR_VALUE", requirement.ParamValue),
        PositionRequirement => ("CARD_ROLE", requirement.ParamValue),
        CardLevelRequirement => ("LEVEL_VALUE", requirement.ParamValue),
        _ => ("PARAM_VALUE", requirement.ParamValue),
    };
}
