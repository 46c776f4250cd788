/*
 * Puts one of two things on the same button: a demand for cards with its count, or a trait boost
 * with its multiplier. Each Init method sets Requirement or TraitConfig, clears the other and ends
 * in Show, which picks the icons and the animation state by which of the two is set. After that,
 * UpdateRequirementValue renews the text and SetIsFulfilled the look, independently of each other.
 */
using Avalonia.Automation;
using Avalonia.Controls;
using Velmora.Game.App;
using Velmora.Game.Squad;

namespace Velmora.Game.Leagues;

/// <summary>Tells how far the eleven meets one of a tier's demands for cards, or whether it has a trait that the tier boosts.</summary>
public partial class SquadRequirementButton : Button
{
    [Inject] readonly Frames _frames = null!;

    public SquadRequirementButton() => InitializeComponent();

    public enum AnimState { BoostUnfulfilled = 0, BoostFulfilled = 1, RequirementsUnfulfilled = 2, RequirementsFulfilled = 3 }

    /// <summary>A button has either this or a <see cref="TraitConfig"/>.</summary>
    public BaseRequirement? Requirement { get; private set; }

    public TraitConfig? TraitConfig { get; private set; }

    public bool IsFulfilled { get; private set; }

    protected override Type StyleKeyOverride => typeof(Button);

    public void InitRequirement(BaseRequirement requirement, bool isFulfilled, string countryCode)
    {
        (Requirement, TraitConfig) = (requirement, null);
        AutomationProperties.SetName(this, Terms.Get("SquadsMenu/Drawer/Requirement"));
        // NoTier keeps a number off the crest, so a demand for a country shows the country's crest
        // alone.
        if (requirement is NationalityRequirement) Detached.Run(() => TierIcon.InitAsync(LeagueTierIcon.NoTier, countryCode));
        else Sign.Init(requirement);
        UpdateRequirementValue();
        Show(isFulfilled);
    }

    public void InitTraitBoost(TraitConfig traitConfig, bool isFulfilled, int effectMultiplier)
    {
        (Requirement, TraitConfig) = (null, traitConfig);
        AutomationProperties.SetName(this, Terms.Get(traitConfig.NameLocTerm));
        Value.Text = $"{effectMultiplier}x";
        Show(isFulfilled);
    }

    /// <summary>Tells the count of the last test.</summary>
    public void UpdateRequirementValue()
    {
        if (Requirement != null) Value.Text = $"{Requirement.CountValue}/{Requirement.ValueString}";
    }

    public void SetIsFulfilled(bool isFulfilled)
    {
        // The Init methods call Show directly, since IsFulfilled starts as false and a first false
        // would be dropped here.
        if (isFulfilled != IsFulfilled) Show(isFulfilled);
    }

    void Show(bool isFulfilled)
    {
        IsFulfilled = isFulfilled;
        Mark.IsVisible = Requirement != null;
        TierIcon.IsVisible = Requirement is NationalityRequirement;
        TraitIcon.IsVisible = TraitConfig != null;
        if (TraitConfig != null) TraitIcon.Show(TraitConfig, isFulfilled);
        // Adding 1 steps from an unfulfilled state to its fulfilled one: a met demand gives 2 + 1
        // = RequirementsFulfilled. The enum's values must keep this pairing.
        new Animator(this, _frames).Set("Type", (TraitConfig != null ? AnimState.BoostUnfulfilled : AnimState.RequirementsUnfulfilled) + (isFulfilled ? 1 : 0));
    }
}
