using Avalonia.Input;
using Velmora.Game.App;
using Velmora.Game.Cards;
using Velmora.Game.Framework;
using Velmora.Game.UI;

namespace Velmora.Game.Squad;

/// <summary>The way to the inspector, which the present game state opens, and back.</summary>
public partial class SquadBuildingView
{
    bool _inspectorOpen;

    public void LoadInspectorWithCard(PitchCard? card)
    {
        if (card == null || _inspectorOpen || !_state.AllowInspector) return;
        AbandonDrag();
        CloseDrawer();
        _inspectorOpen = true;
        _state.SquadActionState = ESquadActionState.Inspector;
        _sounds.Post("AUE_UI_CARD_FOCUSCARD");
        Detached.Run(() => LoadInspector(card.FootballerId));
    }

    /// <summary>By the pointer or by a key.</summary>
    protected virtual void OnCardPressed(PitchCard card) => LoadInspectorWithCard(card);

    protected void OnTouchPressInternal(InputTouchPressEvent press)
    {
        if (GetTouchedCard(press.Raycast, press.Position) is { } card) OnCardPressed(card);
    }

    /// <summary>The inspector has closed, with a swap or without.</summary>
    protected virtual void OnSwapCompleted()
    {
        if (!this.IsAlive()) return;
        LeaveInspector();
        // it also closes when the game goes on to another screen
        if (!IsOpen || _states.CurrentStateRp.CurrentValue is not (EGameState.Squad or EGameState.HalfTime or EGameState.QuickMatch)) return;
        Refresh();
        // a panel may have opened while the inspector was fading
        _bars.TopBarState.SetOwn(BarsState.Squad);
        StartChangeEffect(newTraits: 0);
    }

    /// <summary>A swap starts from the squad that the server holds.</summary>
    async Task LoadInspector(string? footballerId)
    {
        var isByKeys = Pitch.Cards.Any(card => card.Classes.Contains(":focus-visible"));
        GetCard(footballerId)?.SetHighlight(true);
        await WaitForSave();
        GetCard(footballerId)?.SetHighlight(false);
        if (Pitch.Formation.FindSlot(footballerId) is not { Entry: { FootballerData: { } footballer } entry } slot)
        {
            LeaveInspector();
            return;
        }
        StopChangeEffect();
        var eleven = Pitch.Cards.Select(card => card.FootballerId).ToHashSet();
        _bus.Publish(GetCurrentStats());
        var proposition = _squad.TryGetQuickSwipeNextCardData(entry.PitchAreaType, footballer, isFromCollection: false, _inspector.IsInjuredInMatch);
        await _bus.PublishAsync(new ShowCardInspectorEvent(null, entry, proposition, OnClosed, LeaveInspector, Pitch.Formation.GetPureIndexValue(slot)));
        // a state that is still on its way in doesn't listen yet
        if (_inspectorOpen && !_inspector.IsOpen) LeaveInspector();

        void OnClosed()
        {
            OnSwapCompleted();
            // the keys go on from who has come on
            if (isByKeys && IsOpen) Pitch.Cards.FirstOrDefault(card => !eleven.Contains(card.FootballerId))?.Focus(NavigationMethod.Tab);
        }
    }

    void LeaveInspector()
    {
        _inspectorOpen = false;
        _state.SquadActionState = ESquadActionState.Idle;
    }
}
