using Velmora.Game.Backend;
using Velmora.Game.Framework;
using Velmora.Game.PlayerStore;

namespace Velmora.Game.Cards;

/// <summary>A screen asks the present game state to open the inspector.</summary>
/// <param name="CardData">The card, when it doesn't stand on the pitch.</param>
/// <param name="CancelCallback">Called instead when an inspector is open already.</param>
public readonly record struct ShowCardInspectorEvent(
    UserFootballer? CardData, SquadRosterEntry? RosterEntry = null, UserFootballer? QuickSwipeProposition = null,
    Action? CloseCallback = null, Action? CancelCallback = null, int SlotIndex = -1, bool ShowBoostedStat = true, bool IsSentOff = false);

/// <summary>The ways into the inspector for a card of the squad. Their tasks end when it is open.</summary>
public sealed class CardInspectorService(IViewService views, PlayerManager player)
{
    readonly List<UserFootballer> _playersInjuredDuringCurrentMatch = [];

    public bool IsOpen => views.TryGetView(EViewKey.CardInspector, out var inspector) && inspector.IsVisible;

    /// <summary>His own record tells it only after the match.</summary>
    public bool IsInjuredInMatch(UserFootballer footballer) => _playersInjuredDuringCurrentMatch.Exists(injured => injured.FootballerId == footballer.FootballerId);

    /// <summary>Answers the squad screen's request.</summary>
    public Task OpenFromSquad(ShowCardInspectorEvent request, bool isMidMatch, string? countryCode = null)
    {
        if (!IsOpen && request.RosterEntry is { FootballerData: { } footballer } entry)
            return Init(entry, footballer, request.QuickSwipeProposition, request.CloseCallback, request.SlotIndex, countryCode, isMidMatch, request.IsSentOff);
        request.CancelCallback?.Invoke();
        return Task.CompletedTask;
    }

    public Task Init(
        SquadRosterEntry entry, UserFootballer footballer, UserFootballer? proposition, Action? onClose, int slotIndex, string? countryCode, bool isMidMatch,
        bool isSentOff = false) =>
        views.ShowViewAsync(EViewKey.CardInspector, new CardInspectorViewInfo(player.GetFootballerById(footballer.FootballerId) ?? footballer)
        {
            Place = new(entry, slotIndex, isMidMatch, isSentOff),
            InjuredInMatch = _playersInjuredDuringCurrentMatch,
            QuickSwapFromPitch = proposition,
            SelectedPitchArea = entry.PitchAreaType,
            CountryCode = countryCode,
            OnCloseCallback = onClose,
        });

    /// <summary>The player must choose a substitute. The inspector stays until <see cref="FinishSwapWithForInjuryMidMatch"/>.</summary>
    public Task InitInjuryPanelDuringMatch(
        SquadRosterEntry? entry, UserFootballer injured, UserFootballer? proposition, EPitchAreaType area, Action? onClose, Action<string, string> onSubstitute)
    {
        _playersInjuredDuringCurrentMatch.Add(injured);
        return views.ShowViewAsync(EViewKey.CardInspector, new CardInspectorViewInfo(injured)
        {
            Place = new(entry, SlotIndex: -1, IsMidMatch: true),
            Injury = new(onSubstitute),
            InjuredInMatch = _playersInjuredDuringCurrentMatch,
            QuickSwapFromPitch = proposition,
            SelectedPitchArea = area,
            OnCloseCallback = onClose,
        });
    }

    /// <summary>The match knows of the substitute.</summary>
    public void FinishSwapWithForInjuryMidMatch() => Detached.Run(() => views.DestroyViewAsync(EViewKey.CardInspector));

    /// <summary>The match is over.</summary>
    public void ClearInjuredDuringMatchList() => _playersInjuredDuringCurrentMatch.Clear();
}
