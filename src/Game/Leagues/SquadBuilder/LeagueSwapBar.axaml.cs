using Avalonia.Controls;
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.PlayerStore;

namespace Velmora.Game.Leagues;

/// <summary>The card that is to come on, beside the one that is to make way for it.</summary>
public partial class LeagueSwapBar : Grid
{
    [Inject] readonly PlayerManager _player = null!;

    public LeagueSwapBar() => InitializeComponent();

    /// <summary>Without cards it gives its own back to their pool.</summary>
    public void Show(UserFootballer? coming, UserFootballer? leaving, string countryCode)
    {
        Show(SwapIn, coming, countryCode);
        Show(SwapWith, leaving, countryCode);
        ConfirmSwap.IsEnabled = leaving != null;
        Hint.SetTerm(leaving == null ? "Leagues/Squad/Swap_Choose" : "Leagues/Squad/Swap_Chosen");
        CancelText.SetTerm(leaving == null ? "Common/Cancel" : "Leagues/Squad/BTN/ChooseAnother");
    }

    void Show(SquadRequirementCardInfo place, UserFootballer? footballer, string countryCode)
    {
        if (footballer != null && footballer == place.Card?.FootballerData) return;
        place.Init(footballer, countryCode);
        if (place.Card is not { } card) return;
        card.HideCollectionIcon();
        card.HideStaminaInjuryGauges();
        if (_player.Experiments.StaminaEnabled) card.ShowOrHideStaminaGauge();
        if (_player.Experiments.InjuryEnabled) card.ShowOrHideInjuryGauge();
    }
}
