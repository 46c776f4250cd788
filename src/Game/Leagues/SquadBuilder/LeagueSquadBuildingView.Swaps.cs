/*
 * Replaces a card on the league's pitch with one from a drawer, in two ways that share
 * _userFootballerToSwapIn; whether DragCard is set tells them apart. InitiateSwap puts the
 * incoming card into the swap bar, a press on the pitch then goes through Choose, and CompleteSwap
 * or CancelSwap answers. A touch held on a drawer's card runs DragFromDrawer instead, and its
 * release ends in Drop. Both ways leave through CloseSwap, which clears the shared fields, and
 * exchange the cards through Swap.
 */
using Avalonia;
using Avalonia.Input;
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Cards;
using Velmora.Game.Framework;
using Velmora.Game.Squad;
using Velmora.Game.UI;

namespace Velmora.Game.Leagues;

/// <summary>A card of a drawer comes onto the pitch: pressed, paired with the one that makes way and confirmed; or carried onto that one.</summary>
public sealed partial class LeagueSquadBuildingView
{
    /// <summary>A card that is let go nearer than this to where it was taken has only been pressed slowly.</summary>
    const double ShortestDrag = 48;

    [Inject] readonly VelmoraPoolingService _pools = null!;

    /// <summary>
    /// Null while no card is coming in. TakeFromDrawer sets it and CloseSwap clears it, each
    /// together with SquadActionState.
    /// </summary>
    UserFootballer? _userFootballerToSwapIn;
    /// <summary>
    /// Changed only in Choose, so that the card's reveal, the swap bar and the stats preview keep
    /// step with it.
    /// </summary>
    ICardComponent? _selectedPitchCard;

    /// <summary>Where the press that is being held began.</summary>
    Point? _holdStart;

    protected override bool IsTopBarTaken => base.IsTopBarTaken || IsSwapping;

    bool IsSwapping => _userFootballerToSwapIn != null && DragCard == null;

    bool IsDraggingFromDrawer => _userFootballerToSwapIn != null && DragCard != null;

    public void InitiateSwap(UserFootballer footballer)
    {
        // A second card can't replace one that is already pending, since TakeFromDrawer moves the
        // state away from Idle.
        if (!_state.IsIdle) return;
        TakeFromDrawer(footballer, ESquadActionState.SwapWith);
        Choose(null);
    }

    public void AddSelectedCardFromPitchToSwap(ICardComponent card)
    {
        if (!IsSwapping) return;
        _sounds.Post("AUE_UI_CARD_SELECTSUBPLAYER");
        Choose(card);
    }

    /// <summary>
    /// Asks SquadActionState and not DragCard, because TakeFromDrawer calls SetState before
    /// DragFromDrawer has made the card to carry.
    /// </summary>
    protected override EAnimatorParamSquadState GetState() =>
        _userFootballerToSwapIn == null ? base.GetState()
        : _state.SquadActionState == ESquadActionState.Dragging ? EAnimatorParamSquadState.DragDrawerSwap
        : EAnimatorParamSquadState.SwapWith;

    protected override void OnCardPressed(PitchCard card)
    {
        // During a swap the state is SwapWith, so the usual handling of a press is passed over and
        // the card is only chosen.
        if (_state.IsIdle) base.OnCardPressed(card);
        if (!IsSwapping) return;
        AddSelectedCardFromPitchToSwap(card.Card);
        // A card reached by keyboard hands the focus on to MainButton, which is ConfirmSwap during
        // a swap. Choose must run first, as it enables that button.
        if (card.Classes.Contains(":focus-visible")) MainButton.Focus(NavigationMethod.Tab);
    }

    protected override void ShowHideStaminaOverlay()
    {
        if (!IsSwapping) base.ShowHideStaminaOverlay();
    }

    protected override void OnToggleTraitsDrawer()
    {
        if (!IsSwapping) base.OnToggleTraitsDrawer();
    }

    protected override void OnTouchHoldStartInternal(InputTouchHoldStartEvent hold)
    {
        _holdStart = hold.Position;
        // A drawer's card is lifted only from an open panel whose list stands still, and only in
        // the idle state; otherwise the base class handles the hold. A hold on such a panel that
        // hits no card does nothing.
        if (CurrentOpenedPanel is not { CollectionScrollVelocityIsZero: true } || !_state.IsIdle) base.OnTouchHoldStartInternal(hold);
        else if (hold.Raycast.List2D.OfType<CardCell>().FirstOrDefault()?.Card.FootballerData is { } footballer) Detached.Run(() => DragFromDrawer(footballer, hold.Position));
    }

    protected override void OnTouchHoldReleaseInternal(InputTouchHoldReleaseEvent release)
    {
        if (_holdStart is not { } start) return;
        _holdStart = null;
        if (IsDraggingFromDrawer)
        {
            // Measured between the raw touch points, before ToPitch: from (100, 100) to (130, 140)
            // is 50 and counts as a drag, to (120, 130) is about 36 and counts as a press.
            Drop(release.Position, hasMoved: ((Vector)(release.Position - start)).Length >= ShortestDrag);
            return;
        }
        base.OnTouchHoldReleaseInternal(release);
        // in the tutorial nothing is moved on the pitch, and a long press is a press
        if (!_player.GetFtueCompletionStatus() && GetTouchedCard(release.Raycast, release.Position) is { } card) OnCardPressed(card);
    }

    protected override void RevertDragCard()
    {
        // Taken before the base call, so the clean-up below has the card whatever becomes of
        // DragCard there. For a card dragged from the pitch it is null, and only the base part
        // runs.
        var carried = IsDraggingFromDrawer ? DragCard : null;
        base.RevertDragCard();
        if (carried == null) return;
        carried.Card.ReleaseToPool();
        carried.Destroy();
        CloseSwap();
    }

    void TakeFromDrawer(UserFootballer footballer, ESquadActionState action)
    {
        (_userFootballerToSwapIn, _state.SquadActionState) = (footballer, action);
        // The field and the state are set by now, as GetState reads both when the squad's state is
        // shown.
        CloseDrawer();
        _sounds.Post("AUE_UI_CARD_SELECTSUBPLAYER");
        SetState();
    }

    Task DragFromDrawer(UserFootballer footballer, Point from)
    {
        TakeFromDrawer(footballer, ESquadActionState.Dragging);
        _sounds.Post("AUE_UI_CARD_SELECTPLAYER");
        // From here on IsSwapping is false and IsDraggingFromDrawer is true.
        var card = DragCard = new(_pools.GetCardInstance(GameConstants.Cards.LITE_CARD));
        card.Card.SetData(footballer);
        LeagueUtils.ShowOrHideTierCrest(CountryCode, _leagues, card.Card);
        card.StartAt(ToPitch(from), scale: 1);
        Pitch.Children.Add(card);
        return Carry(card, offset: default);
    }

    /// <summary>Beside all cards it goes back into its drawer.</summary>
    void Drop(Point place, bool hasMoved)
    {
        // Both are read before RevertDragCard, which ends in CloseSwap and clears
        // _userFootballerToSwapIn. That also sets the state back to Idle, without which
        // InitiateSwap would return at once.
        var (coming, slot) = (_userFootballerToSwapIn!, Pitch.GetAreaUnder(ToPitch(place)));
        RevertDragCard();
        if (!hasMoved) InitiateSwap(coming);
        else if (slot?.Entry?.FootballerData is not { } leaving) _openPreviousDrawer?.Invoke();
        else
        {
            // The incoming card has no slot on the pitch, so its primary area serves as the place
            // it comes from and the other one goes to.
            var (area, ownArea) = (slot.Area.ToString(), coming.CardData.PrimaryPitchArea.ToString());
            SendCardChangedAnalytics(leaving.CardData.UserCardId, area, ownArea);
            SendCardChangedAnalytics(coming.CardData.UserCardId, ownArea, area);
            Swap(leaving, coming);
        }
    }

    /// <summary>The card that is to make way, or none; the top bar shows what the swap would make of the team.</summary>
    void Choose(ICardComponent? card)
    {
        // The old card is covered before the new one is revealed, so choosing the same card twice
        // leaves it revealed.
        _selectedPitchCard?.SetReveal(false);
        (_selectedPitchCard = card)?.SetReveal(true);
        _controls.SwapBar.Show(IsSwapping ? _userFootballerToSwapIn : null, card?.FootballerData, CountryCode);
        Detached.Run(() => _squad.PreviewStatsUpdateFromInspectorSwap(GetUserSquad(), card?.FootballerData, _userFootballerToSwapIn));
    }

    void CompleteSwap()
    {
        // Both are copied into locals because CloseSwap clears the fields before Swap needs them.
        if (_selectedPitchCard?.FootballerData is not { } leaving || _userFootballerToSwapIn is not { } coming) return;
        CloseSwap();
        _sounds.Post("AUE_UI_CARD_PLACE");
        Swap(leaving, coming);
    }

    void CancelSwap()
    {
        // Goes back one step at a time: with a pitch card chosen only that choice is dropped, and
        // the next call ends the swap.
        if (_selectedPitchCard == null) CloseSwap();
        else Choose(null);
    }

    void CloseSwap()
    {
        (_userFootballerToSwapIn, _state.SquadActionState) = (null, ESquadActionState.Idle);
        // Must follow the clearing above: IsSwapping is then false, and the swap bar is given no
        // cards.
        Choose(null);
        SetState();
        ShowStaminaStatsEffect();
    }

    void Swap(UserFootballer leaving, UserFootballer coming) => Detached.Run(async () =>
    {
        // Awaited first, so that the requirements are judged with the new card in the squad.
        await SwapWithCollection(leaving.FootballerId, coming.FootballerId);
        await UpdateRequirements();
    });
}
