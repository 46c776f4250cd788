/*
 * Decides how a match goes on after an injury. Begin tries its cases in order: it closes the
 * request if injuries are off or the card isn't found, cancels it if the inspector is already
 * open, plays on if nobody in reserve is fit, and otherwise opens the inspector for a choice. A
 * chosen substitute is only passed to the server and the inspector; the match comes back through
 * the inspector's onClose, which leads to End.
 */
using Velmora.Game.Backend;
using Velmora.Game.Cards;
using Velmora.Game.Framework;
using Velmora.Game.MatchScreens;
using Velmora.Game.PlayerStore;
using Velmora.Game.Squad;

namespace Velmora.Game.Matches;

/// <summary>Play has stopped for one of the player's cards: he picks who comes on, if he has anybody. One of the request's callbacks lets play go on.</summary>
public sealed class InjuryBreak(
    ShortMatchService match, CardInspectorService inspector, SquadService squad, PlayerManager player, IViewService views, SoundPlayer sounds)
{
    public async Task Begin(ShowCardInspectorEvent request)
    {
        if (!player.Experiments.InjuryEnabled || FindInjured(request) is not { } injured)
            request.CloseCallback?.Invoke();
        else if (inspector.IsOpen)
            request.CancelCallback?.Invoke();
        else if (player.GetFootballerReserve(excludeInjured: true, excludeActiveSquad: true).TrueForAll(inspector.IsInjuredInMatch))
            await PlayOn(request);
        else
            await AskForSubstitute(injured, request);
    }

    UserFootballer? FindInjured(ShowCardInspectorEvent request)
    {
        // A request without a card ends like one with an unknown card: the error is logged, and
        // Begin closes the request.
        var injured = request.CardData == null ? null : player.GetFootballerByCardId(request.CardData.CardData.UserCardId);
        if (injured == null) TinyLog.Error("An injured UserFootballer should exists to be shown in the card inspector.");
        return injured;
    }

    async Task PlayOn(ShowCardInspectorEvent request)
    {
        await match.SendInjurySubstitutions([]);
        End(request);
    }

    async Task AskForSubstitute(UserFootballer injured, ShowCardInspectorEvent request)
    {
        var area = injured.CardData.PrimaryPitchArea;
        await inspector.InitInjuryPanelDuringMatch(
            player.GetSquadRosterEntryFromFootballerId(injured.FootballerId), injured, squad.TryGetQuickSwipeNextCardData(area, injured, isFromCollection: true), area,
            onClose: () => End(request),
            onSubstitute: (leaving, coming) => Detached.Run(() => Substitute(leaving, coming)));
        // If the inspector has closed again by the time the await returns, hiding the match here
        // would undo what End has shown and leave it hidden.
        if (inspector.IsOpen) ShowMatch(false);
    }

    async Task Substitute(string injuredId, string substituteId)
    {
        sounds.Post("AUE_MATCH_EVENT_SUBSTITUTION");
        // Only the two ids reach the server, as SendInjurySubstitutions leaves the slot out. The
        // inspector finishes the swap after the send has completed.
        await match.SendInjurySubstitutions([new(injuredId, substituteId, SlotIndex: -1)]);
        inspector.FinishSwapWithForInjuryMidMatch();
    }

    void End(ShowCardInspectorEvent request)
    {
        ShowMatch(true);
        request.CloseCallback?.Invoke();
    }

    void ShowMatch(bool isShown)
    {
        // A view that isn't found is passed over. The scoreboard is hidden rather than closed, so
        // it keeps its subscription to the score.
        if (views.TryGetView<ShortMatchExperienceView>(EViewKey.MatchExperience, out var presentation)) presentation.ToggleObjsOnInjuryEvent(isShown);
        if (views.TryGetView(EViewKey.Scoreboard, out var scoreboard)) scoreboard.IsVisible = isShown;
    }
}
