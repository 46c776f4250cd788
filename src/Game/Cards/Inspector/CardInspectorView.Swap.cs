using Avalonia.Controls;
using Avalonia.Input;
using Avalonia.Interactivity;
using Velmora.Game.Backend;
using Velmora.Game.Framework;
using Velmora.Game.UI;

namespace Velmora.Game.Cards;

/// <summary>Swipes, and the two ways to a swap: the card that is proposed, or one of the list.</summary>
public partial class CardInspectorView
{
    CardSwap _swap = null!;
    bool _isSwapping;

    /// <summary>The card that is proposed, if there is one.</summary>
    public UserFootballer? QuickSwap => _swap.Proposition;

    /// <summary>What the card that is proposed or chosen would make of the team.</summary>
    bool ShowsTeam => Selection.IsVisible ? Selection.WantsTeamStats : Mode == CardInspectorMode.Swap && _swap.Proposition != null;

    public CollectionUI Collection => Selection.Collection;

    /// <summary>A swipe to the right does the same.</summary>
    Button MainButton => Mode switch
    {
        CardInspectorMode.Swap => SwapPanel.QuickSwap,
        CardInspectorMode.Upgrade => UpgradePanel.Upgrade,
        CardInspectorMode.CollectionSet => SetsPanel.ToSet,
        _ => CarePanel.Pay,
    };

    public void InstantiateCardFromCollection(UserFootballer footballer) => Selection.InstantiateCardFromCollection(footballer);

    void WireSwap()
    {
        SwapPanel.QuickSwap.Click += (_, _) => Detached.Run(DoQuickSwap);
        SwapPanel.SwapWith.Click += (_, _) => Detached.Run(OpenCollection);
        CarePanel.Replace.Click += (_, _) => Detached.Run(OpenCollection);
        SetsPanel.ReplaceInSet.Click += (_, _) => Detached.Run(OpenCollection);
        Selection.ConfirmSwap.Click += (_, _) => Detached.Run(DoSwapWith);
        Selection.Changed += OnSelectionChanged;
        SwipePanel.Follow(Swipes);
        CardPlace.Follow(Swipes);
        CardPlace.SwipeAnimCompleted += OnSwiped;
    }

    void ShowSwipes()
    {
        SwipePanel.UpdateCardInspectorMode(Mode, Mode == CardInspectorMode.Swap ? _swap.Proposition : null, _cards);
        Swipes.UseSwipeRight = MainButton is { IsVisible: true, IsEnabled: true };
        Swipes.UseSwipeLeft = Mode == CardInspectorMode.CollectionSet
            ? SetsPanel.ReplaceInSet.IsVisible
            : _swap.IsAllowed && Mode is CardInspectorMode.Swap or CardInspectorMode.Injury;
    }

    /// <summary>A better card may cost the team a trait that is worth more.</summary>
    async Task WeighProposal(UserFootballer proposition)
    {
        if (await _swap.UpdateStateBar(proposition) is not { } tried) return;
        var isGood = Strength(tried).CompareTo(Strength(_squad.GetSquadTeamStats())) >= 0;
        SwapPanel.Recommend(isGood);
        // the keys may have been handed to it already
        if (!isGood && SwapPanel.QuickSwap.IsFocused) SwapPanel.SwapWith.Focus(NavigationMethod.Tab);

        static (int, int) Strength(SquadTeamStats team) => (team.TeamOvr, team.TeamAtk + team.TeamPre + team.TeamPos + team.TeamDef);
    }

    void OnSwiped(ESwipeDirection direction)
    {
        if (!IsOpen) return;
        if (direction == ESwipeDirection.Left) Detached.Run(OpenCollection);
        else if (MainButton.IsEnabled) MainButton.RaiseEvent(new RoutedEventArgs(Button.ClickEvent));
        // a card that is being swapped stays away
        if (!_isSwapping) CardPlace.ComeBack();
    }

    Task OpenCollection()
    {
        if (_isSwapping) return Task.CompletedTask;
        if (Mode == CardInspectorMode.CollectionSet) return Selection.OpenForSet(_footballer, SetsPanel.GetReplacements(), _cards);
        return _swap.IsAllowed ? Selection.Open(_swap, _cards, canClose: _info!.Injury == null) : Task.CompletedTask;
    }

    void OnSelectionChanged()
    {
        var isLeft = !Screen.IsVisible && !Selection.IsVisible;
        Screen.IsVisible = !Selection.IsVisible;
        if (isLeft) ComeBack();
        else ShowTopBar();
    }

    async Task DoQuickSwap()
    {
        if (_isSwapping || _swap.Proposition is not { } proposition || !await Swap(proposition, SwapPanel.QuickSwap)) return;
        _bus.Publish(new QuickSwapAnalyticEvent());
        Leave();
    }

    async Task DoSwapWith()
    {
        if (_isSwapping || Selection.Chosen is not { } chosen) return;
        if (Mode == CardInspectorMode.CollectionSet)
        {
            await ReplaceInSet(chosen);
            return;
        }
        if (_info!.Injury is { } injury)
        {
            await SubstituteInMatch(injury, chosen);
            return;
        }
        if (_player.IsInjured(_footballer)) _stamina.TellInjuryChoice("swap", _footballer, _info.Place?.RosterEntry, _info.Place?.IsMidMatch == true);
        if (await Swap(chosen, Selection.ConfirmSwap)) Leave();
    }

    /// <summary>However it ends, the card's panel then tells where it lies.</summary>
    async Task ReplaceInSet(UserFootballer chosen)
    {
        (_isSwapping, IsHitTestVisible) = (true, false);
        try
        {
            if (await Selection.ConfirmSwap.WhileBusy(() => SetsPanel.ReplaceCard(chosen))) _sounds.Post("AUE_UI_COLLECTIONBOARD_CARDSWAPPED");
        }
        finally
        {
            (_isSwapping, IsHitTestVisible) = (false, true);
        }
        if (IsOpen) Selection.OnCloseSwapClicked();
    }

    /// <summary>The match closes the inspector as soon as it knows of the substitute.</summary>
    async Task SubstituteInMatch(MatchInjury injury, UserFootballer chosen)
    {
        (_isSwapping, Selection.IsHitTestVisible) = (true, false);
        Selection.ConfirmSwap.Classes.Add("busy");
        _stamina.TellInjuryChoice("swap", _footballer, _info!.Place?.RosterEntry, doneInMatch: true);
        var change = _swap.Make(chosen);
        injury.OnSubstitute(_footballer.FootballerId, chosen.FootballerId);
        await change;
    }

    /// <summary>After a swap that the server didn't take the inspector stays, so that the player can try again.</summary>
    async Task<bool> Swap(UserFootballer other, Button pressed)
    {
        _sounds.Post("AUE_MATCH_EVENT_SUBSTITUTION");
        (_isSwapping, IsHitTestVisible) = (true, false);
        var isMade = false;
        try
        {
            isMade = await pressed.WhileBusy(() => _swap.Make(other));
        }
        finally
        {
            (_isSwapping, IsHitTestVisible) = (isMade, !isMade);
            if (!isMade) CardPlace.ComeBack();
        }
        if (isMade && _swap.IsFromCollection && _views.TryGetView<SquadCollectionView>(EViewKey.SquadCollection, out var list))
            list.Collection.RefreshTemplate(_footballer, other);
        return isMade;
    }
}
