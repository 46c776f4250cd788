using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Cards;
using Velmora.Game.UI;

namespace Velmora.Game.Squad;

/// <summary>The drawer of the reserves who would help to meet a tier's requirement, or to bring out a trait that the league boosts.</summary>
public partial class SquadViewExpendableLeaguePanel : SquadViewExpendablePanel, IDisposable
{
    [Inject] readonly DateTimeUtil _time = null!;

    public SquadViewExpendableLeaguePanel() => InitializeComponent();

    public CollectionUI CollectionUI => Collection;

    public override IReadOnlyList<ICardComponent> Cards => Collection.CardWidgets;

    /// <summary>Only then can a card be dragged out.</summary>
    public bool CollectionScrollVelocityIsZero => Collection.ScrollVelocityIsZero;

    /// <param name="footballers">The injured among them are counted, and not shown.</param>
    /// <param name="effectMultiplier">-1 for none.</param>
    /// <param name="traitConfig">Without one the drawer is about the requirement.</param>
    public async Task Init(
        IReadOnlyList<UserFootballer> footballers, int tierNumber, int inSquadCount, bool isFulfilled, int effectMultiplier, TraitConfig? traitConfig, string countryCode)
    {
        InSquadCount.Text = inSquadCount.ToString();
        InCollectionCount.Text = footballers.Count.ToString();
        Animator.Set("IsFulfilled", isFulfilled);
        Trait.IsVisible = ConditionLine.IsVisible = traitConfig != null;
        TierIcon.IsVisible = traitConfig == null;
        if (traitConfig != null) ShowTrait(traitConfig, isFulfilled, effectMultiplier);
        else await ShowRequirement(tierNumber, isFulfilled, countryCode);
        Collection.Display = new(CountryCode: countryCode);
        await Collection.Init([.. footballers.Where(footballer => !footballer.HasInjury(_time.GetServerTime()))]);
    }

    /// <summary>Says in words what the requirement asks for.</summary>
    /// <param name="hasFlag">It asks for the league's own country.</param>
    public void ShowCondition(string text, bool hasFlag) => (Condition.Text, ConditionLine.IsVisible, TierIcon.IsVisible) = (text, true, hasFlag);

    public override void Close()
    {
        base.Close();
        Collection.Clear();
    }

    public void Dispose() => Collection.Clear();

    void ShowTrait(TraitConfig trait, bool isFulfilled, int effectMultiplier)
    {
        Title = Terms.Get(trait.NameLocTerm);
        TraitIcon.Show(trait, isFulfilled);
        Condition.SetTerm(trait.ConditionLocTerm);
        Description.SetTerm(isFulfilled ? "SquadsMenu/TraitMet" : "SquadsMenu/TraitNotMet");
        EffectMultiplier.Text = effectMultiplier == -1 ? "" : $"{effectMultiplier}x";
    }

    Task ShowRequirement(int tierNumber, bool isFulfilled, string countryCode)
    {
        Title = Terms.Get("SquadsMenu/Drawer/Requirement");
        Description.SetTerm(isFulfilled ? "SquadsMenu/Drawer/Met" : "SquadsMenu/Drawer/NotMet");
        return TierIcon.InitAsync(tierNumber, countryCode);
    }
}
