/*
 * Keeps one filter chip for each requirement of the swap, besides the chip for any card.
 * CreateRequirements builds them, and later changes go through Change, which sets the any-card
 * chip and raises FiltersChanged. The active filters are read from the chips themselves, so there
 * is no second list to keep in step.
 */
using Avalonia.Controls;
using Velmora.Game.Framework;
using Velmora.Game.Leagues;

namespace Velmora.Game.Events;

/// <summary>The requirements that still want cards, as filters of the drawer. "Any card" is on while no other is.</summary>
public partial class SwapsRequirementsPanel : UserControl
{
    [Inject] readonly SwapsService _swaps = null!;
    [Inject] readonly ISceneObjectInstantiator _instantiator = null!;

    public SwapsRequirementsPanel()
    {
        InitializeComponent();
        AnyCard.Init(null);
        AnyCard.Chip.Click += (_, _) => Change(SelectAnyCard);
    }

    public event Action? FiltersChanged;

    public List<BaseRequirement> ActiveFilters => [.. Widgets.Where(widget => widget.FilterIsActive).Select(widget => widget.CurrentRequirement!.Requirement)];

    IEnumerable<SwapsRequirement> Widgets => Wanted.Children.Cast<SwapsRequirement>();

    /// <summary>The first requirement that wants cards is chosen.</summary>
    public void CreateRequirements(SwapDataConfig swap)
    {
        foreach (var old in Widgets.ToList()) old.Destroy();
        foreach (var requirement in swap.SwapBaseRequirements)
        {
            var widget = _instantiator.Instantiate<SwapsRequirement>();
            widget.Init(requirement);
            widget.Chip.Click += (_, _) => Change(() => widget.FilterIsActive = !widget.FilterIsActive);
            Wanted.Children.Add(widget);
        }
        // Must come before the choice below, since it hides the requirements that want no more
        // cards.
        ShowAmounts(swap);
        Widgets.FirstOrDefault(widget => !widget.IsFinished)?.FilterIsActive = true;
        AnyCard.FilterIsActive = ActiveFilters.Count == 0;
    }

    public void RefreshRequirements(SwapDataConfig swap) => Change(() => ShowAmounts(swap));

    void ShowAmounts(SwapDataConfig swap)
    {
        var placed = _swaps.GetUserFootballersFromPlacedCards(swap.Swap.Id);
        // With 3 cards required and 1 counted the chip shows 2x; at 0 it hides and its filter goes
        // off.
        foreach (var widget in Widgets) widget.SetWantedAmount(widget.CurrentRequirement!.CardsRequired - widget.CurrentRequirement.CountIn(placed));
        AnyCard.SetWantedAmount(swap.AnyCardAmount(placed));
        Wanted.IsVisible = Widgets.Any(widget => !widget.IsFinished);
        Separator.IsVisible = AnyCard.IsVisible && Wanted.IsVisible;
    }

    void SelectAnyCard()
    {
        foreach (var widget in Widgets) widget.FilterIsActive = false;
    }

    /// <summary>
    /// Compares the filters before and after, so listeners hear only of a real change. Pressing
    /// "any card" while it is already on raises nothing, but a requirement that is filled while
    /// active does.
    /// </summary>
    void Change(Action change)
    {
        var before = ActiveFilters;
        change();
        AnyCard.FilterIsActive = ActiveFilters.Count == 0;
        if (!before.SequenceEqual(ActiveFilters)) FiltersChanged?.Invoke();
    }
}
