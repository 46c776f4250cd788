using Avalonia;
using Avalonia.Input;
using Avalonia.VisualTree;
using Velmora.Game.App;
using Velmora.Game.Backend;

namespace Velmora.Game.Squad;

/// <summary>Lifting a card, carrying it, and putting it down.</summary>
public partial class SquadBuildingView
{
    /// <summary>Seconds in which the lanes close ranks, before the change is judged and saved.</summary>
    const double SettleTime = 0.5;

    protected PitchCard? DragCard { get; set; }

    /// <summary>None while the tutorial keeps the cards in their places.</summary>
    protected PitchSlot? DragCardOriginSlot { get; set; }

    protected virtual void OnTouchHoldStartInternal(InputTouchHoldStartEvent hold)
    {
        if (!IsDrawerPanelShown && !IsStaminaOverlayOpen && _state.AllowCardMove) DoCardGrabInternal(hold);
    }

    protected virtual void DoCardGrabInternal(InputTouchHoldStartEvent hold)
    {
        if (GetTouchedCard(hold.Raycast, hold.Position) is not { } card) return;
        _state.SquadActionState = ESquadActionState.Dragging;
        Detached.Run(() => DoDragCard(card, card.Position - ToPitch(hold.Position)));
    }

    /// <param name="offset">From the pointer to the middle of the card.</param>
    protected virtual async Task DoDragCard(PitchCard card, Vector offset)
    {
        _sounds.Post("AUE_UI_CARD_SELECTPLAYER");
        DragCard = card;
        if (!_player.GetFtueCompletionStatus()) return;
        DragCardOriginSlot = Pitch.GetSlot(card);
        await Carry(card, offset);
    }

    /// <summary>The card follows the pointer as long as it is the <see cref="DragCard"/>.</summary>
    protected async Task Carry(PitchCard card, Vector offset)
    {
        card.IsHeld = true;
        ShowAvailableSlots();
        while (DragCard == card)
        {
            var pointer = _input.GetWorldPosFromTouch(Pitch);
            Pitch.Carry(card, pointer + offset);
            DragCheckForAreaOver(pointer);
            await _frames.Next(CloseCancellationToken);
        }
    }

    protected virtual void ShowAvailableSlots()
    {
        Pitch.Formation.OfferSwaps(DragCard!.Card.CardData!);
        if (DragCardOriginSlot != null) Pitch.Formation.OfferFreePlaces(DragCardOriginSlot);
        Pitch.RefreshSlots();
    }

    protected virtual void OnTouchHoldReleaseInternal(InputTouchHoldReleaseEvent release)
    {
        if (DragCard == null) return;
        var target = Pitch.GetAreaUnder(ToPitch(release.Position));
        if (target != null && DragCardOriginSlot != null && target != DragCardOriginSlot) Detached.Run(() => DropCardOnSlot(target));
        else RevertDragCard();
        if (_state.SquadActionState != ESquadActionState.Updating) _state.SquadActionState = ESquadActionState.Idle;
    }

    /// <summary>The lanes are in order at once, so the next card can be lifted while these still glide.</summary>
    protected virtual async Task DropCardOnSlot(PitchSlot target)
    {
        var moved = new[] { DragCardOriginSlot!.Entry, target.Entry }.OfType<SquadRosterEntry>().Select(entry => (Entry: entry, From: entry.PitchArea)).ToList();
        Pitch.Formation.Move(DragCardOriginSlot, target);
        foreach (var (entry, from) in moved) SendCardChangedAnalytics(entry.FootballerData!.CardData.UserCardId, from, entry.PitchArea);
        Animator.Set("TraitsHint", false);
        ResetDragCard();
        _squad.MoveSubs(id => Pitch.Formation.FindSlot(id) is { } slot ? Pitch.Formation.GetPureIndexValue(slot) : null);
        _hasUnsavedDrop = true;
        _currentFetchSquadPreviewId++;
        await Saving(async () =>
        {
            await _frames.Delay(SettleTime, CloseCancellationToken);
            var saving = UpdatePlayerInSquadData();
            Detached.Run(() => FetchSquadPreview(Pitch.UserSquad!, isHover: false));
            await saving;
        });
    }

    protected virtual void RevertDragCard()
    {
        if (DragCard != null) ResetDragCard();
    }

    protected void ResetDragCard()
    {
        _sounds.Post("AUE_UI_CARD_PLACE");
        DragCard?.IsHeld = false;
        (DragCard, DragCardOriginSlot) = (null, null);
        Pitch.Formation.EndDrag();
        Pitch.HoveredSlot = null;
    }

    protected void SendCardChangedAnalytics(string cardId, string oldPosition, string newPosition)
    {
        if (oldPosition != newPosition) _bus.Publish(new FootballerPositionChangedAnalyticEvent(oldPosition, newPosition, cardId));
    }

    /// <summary>None where a drawer or a panel of this screen lies over the card.</summary>
    protected PitchCard? GetTouchedCard(InputRaycast raycast, Point place) => raycast.List3D.OfType<PitchCard>()
        .FirstOrDefault(card => Pitch.Cards.Contains(card) && this.InputHitTest(place, enabledElementsOnly: false) is Visual front && Pitch.IsVisualAncestorOf(front));

    /// <summary>The screen fills the stage, so their places are the same.</summary>
    protected Point ToPitch(Point onStage) => this.TranslatePoint(onStage, Pitch) ?? default;

    /// <summary>The pitch changes under the held card: it goes back.</summary>
    void AbandonDrag()
    {
        if (DragCard == null) return;
        RevertDragCard();
        _state.SquadActionState = ESquadActionState.Idle;
    }

    void DragCheckForAreaOver(Point pointer)
    {
        var slot = Pitch.GetAreaUnder(pointer);
        if (slot != Pitch.HoveredSlot) Pitch.HoveredSlot = slot;
    }
}
