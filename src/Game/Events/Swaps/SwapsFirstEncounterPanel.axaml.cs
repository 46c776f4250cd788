using Avalonia.Controls;
using Velmora.Game.App;
using Velmora.Game.Backend;

namespace Velmora.Game.Events;

/// <summary>Introduces a swap that the player hasn't begun: what it gives, and what it takes.</summary>
public partial class SwapsFirstEncounterPanel : UserControl
{
    [Inject] readonly SwapsService _swaps = null!;

    public SwapsFirstEncounterPanel() => InitializeComponent();

    public void Init(ScheduledSwap swap)
    {
        Header.Init(swap.TitleTerm);
        Description.SetTerm(swap.DescriptionTerm, ("AMOUNT_VALUE", swap.NumberOfCards));
        Breakdown.SetupRequirements(checkMet: false);
        Reward.Init(swap, _swaps.CurrentSpecificPlayerCardData);
        CardCount.SetTerm("Swaps/CardsNeeded", ("PARAM_VALUE", swap.NumberOfCards));
    }
}
