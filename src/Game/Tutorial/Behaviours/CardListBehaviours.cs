/*
 * Points the tutorial at one card of a list, and does what choosing that card means. FindTarget
 * goes through the open screen and gives null as long as the screen, its list or a fitting card is
 * missing. Clicked then hands the card to the screen or element that owns it, instead of pressing
 * a button.
 */
using Avalonia.Controls;
using Velmora.Game.Backend;
using Velmora.Game.Cards;
using Velmora.Game.Framework;
using Velmora.Game.Leagues;
using Velmora.Game.UI;

namespace Velmora.Game.Tutorial;

/// <summary>The first card of the open drawer.</summary>
public sealed class FtueSelectCardFromDrawerCollectionBehaviour : BaseFtueBehaviour
{
    const double TimeToRead = 3;

    [Inject] readonly ToastNotificationService _toasts = null!;
    [Inject] readonly FtueService _classic = null!;
    [Inject] readonly IGameStateService _states = null!;
    [Inject] readonly Frames _frames = null!;

    public override double Patience => ShortPatience;

    LeagueSquadBuildingView? Squad => Screen<LeagueSquadBuildingView>(EViewKey.LeagueSquadBuilding);

    CollectionUI? List => Squad?.CurrentOpenedPanel?.CollectionUI;

    public override void Clicked()
    {
        // The list is read anew at the press. A card in it implies an open Squad, hence the
        // null-forgiving operator.
        if (List?.CollectionList is [var first, ..]) Squad!.InitiateSwap(first);
    }

    /// <summary>Without a card to swap in, the tutorial can't go on at all.</summary>
    public override async Task OnTargetMissing()
    {
        // Only a list that is there and empty ends the tutorial; a closed screen or drawer gives
        // null and returns here.
        if (List?.CollectionList is not []) return;
        _toasts.ShowNotification(new(ToastNotificationType.Error, "MarketMenu/GeneralError", Delay: 4));
        await _frames.Delay(TimeToRead);
        await Views.DestroyViewAsync(EViewKey.Ftue);
        // Comes back only once the server has confirmed, and throws if the player signs out
        // meanwhile, so the main menu isn't opened then.
        await _classic.SetFtueCompleted();
        await _states.SetStateAsync(EGameState.MainMenu);
    }

    protected override Control? FindTarget() => List is { CollectionList: [var first, ..] } list ? list.ShowCell(first) : null;
}

/// <summary>The first card of the inspector's list of replacements, or the player's star in it.</summary>
public sealed class FtueSelectCardFromInspectorCollectionBehaviour : BaseFtueBehaviour
{
    [Inject] readonly PreferenceStore _preferences = null!;

    /// <summary>
    /// Kept by FindTarget, so that a press swaps in the very card that was shown.
    /// </summary>
    UserFootballer? _card;

    public bool ChoosePickYourStar { get; set; }

    CardInspectorView? Inspector => Screen<CardInspectorView>(EViewKey.CardInspector);

    public override void Clicked()
    {
        if (_card != null) Inspector?.InstantiateCardFromCollection(_card);
    }

    protected override Control? FindTarget()
    {
        if (Inspector?.Collection is not { CollectionList: [var first, ..] } list) return null;
        var star = ChoosePickYourStar ? _preferences.GetText(FtueMarkers.StarNameKey) : null;
        // Without a star's name, or with one that no card bears, the first card is taken.
        _card = list.CollectionList.FirstOrDefault(card => card.CardData.CardName == star, first);
        return list.ShowCell(_card);
    }
}

/// <summary>The first card of the training screen that can rise.</summary>
public sealed class FtueSelectCardFromUpgradableTrainingCardBehaviour : BaseFtueBehaviour
{
    public override void Clicked() => (Place as TrainingCardElement)?.OnUpgradeClicked();

    protected override Control? FindTarget() =>
        Screen<TrainingView>(EViewKey.Training)?.TrainingCards.FirstOrDefault(element => element.UpgradeState == EUpgradedState.Upgradable);
}
