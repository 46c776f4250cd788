/*
 * Decides what may lie over the pitch, with CurrentOpenedPanel as the shared state that SetState
 * reads for the screen's look. Opening a drawer first hides the overlay and closes the former
 * drawer, and toggling the overlay first closes the drawer. A drawer needs AddDrawer before it is
 * opened, so that it knows the pitch and its buttons are answered.
 */
using Velmora.Game.Backend;
using Velmora.Game.UI;

namespace Velmora.Game.Squad;

/// <summary>What comes up from below: a drawer or the stamina overlay, one at a time.</summary>
public partial class SquadBuildingView
{
    readonly List<ICardComponent> _highlightedCards = [];

    public SquadViewExpendablePanel? CurrentOpenedPanel { get; private set; }

    public bool IsDrawerPanelShown => CurrentOpenedPanel != null;

    public bool IsStaminaOverlayOpen => StaminaController.IsStaminaOverlayOpen;

    public void HighlightSquadFootballers(IEnumerable<UserFootballer> footballers)
    {
        // Footballers without a card on the pitch drop out here. Further calls add to the list
        // until UnhighlightCards empties it.
        _highlightedCards.AddRange(footballers.Select(footballer => GetCard(footballer.FootballerId)).OfType<ICardComponent>());
        _highlightedCards.ForEach(card => card.SetReveal(true));
    }

    public void UnhighlightCards()
    {
        _highlightedCards.ForEach(card => card.SetReveal(false));
        _highlightedCards.Clear();
    }

    public void RefreshTraitsPanel() => TraitsPanel.RefreshTraitsPanel();

    /// <summary>Nothing opens while the player is busy with a card.</summary>
    public void OpenDrawer(SquadViewExpendablePanel drawer)
    {
        if (!_state.IsIdle) return;
        StaminaController.HideStaminaOverlay();
        // Has to run before the new drawer is assigned, or it would close that one.
        CloseDrawer();
        CurrentOpenedPanel = drawer;
        SetState();
        drawer.Open();
    }

    public virtual void CloseDrawer()
    {
        if (CurrentOpenedPanel is not { } drawer) return;
        // Cleared before Close, so a CloseDrawer event raised from there finds nothing open and
        // returns; SetState also needs it cleared.
        CurrentOpenedPanel = null;
        drawer.Close();
        UnhighlightCards();
        SetState();
        ShowStaminaStatsEffect();
    }

    /// <summary>Lets a drawer lie over the pitch, and answers its buttons.</summary>
    protected void AddDrawer(SquadViewExpendablePanel drawer)
    {
        drawer.Pitch = Pitch;
        drawer.PitchShown += Pitch.RefreshSlots;
        drawer.CloseDrawer += CloseDrawer;
        drawer.DrawerButtonClicked += OnDrawerButtonClicked;
    }

    protected virtual void OnDrawerButtonClicked()
    {
        if (CurrentOpenedPanel?.IsExpanded == true) CurrentOpenedPanel.SetOpenState();
        else CurrentOpenedPanel?.SetExpendedState();
    }

    protected virtual void InitTraitPanel()
    {
        if (Pitch.UserSquad is { } squad) TraitsPanel.Init(squad, _player.DiscoveredTraits);
    }

    protected virtual void OnToggleTraitsDrawer()
    {
        if (!_state.AllowTraitsDrawer) return;
        InitTraitPanel();
        if (CurrentOpenedPanel == TraitsPanel) CloseDrawer();
        else OpenDrawer(TraitsPanel);
    }

    protected virtual void ShowHideStaminaOverlay()
    {
        // The drawer goes even when the open inspector then keeps the overlay from toggling.
        CloseDrawer();
        if (!_inspectorOpen) StaminaController.ToggleStaminaOverlay();
    }

    void OnStaminaOverlayToggled()
    {
        SetState();
        Pitch.RefillCards();
        ShowConditions();
        DivisionsPanel.Info.IsVisible = !IsStaminaOverlayOpen;
    }

    /// <summary>A refill in the inspector is taken up when that closes.</summary>
    void OnStaminaRefilled()
    {
        if (_inspectorOpen) return;
        // The stored squad comes first, as the cards and the conditions below are drawn from it.
        Pitch.TakeOverStoredSquad();
        Pitch.RefillCards();
        ShowSquad();
        RefreshTopBarStats();
    }

    void OnOverallClicked()
    {
        StaminaController.HideStaminaOverlay();
        // CloseDrawer puts the stamina effect into the top bar itself, so it is shown directly
        // only when no drawer was open.
        if (IsDrawerPanelShown) CloseDrawer();
        else if (!_inspectorOpen) ShowStaminaStatsEffect();
    }
}
