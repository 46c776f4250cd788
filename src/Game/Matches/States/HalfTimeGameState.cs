/*
 * Runs the break between the halves on the squad screen. Play waits until the end of the
 * substitution time is known, shows the squad with the substitution view, and then waits for the
 * player's return or the start of the second half. It goes on to the match interactions if they
 * are enabled and time remains, otherwise straight to the second half.
 */
using Velmora.Game.App;
using Velmora.Game.Cards;
using Velmora.Game.DevTools;
using Velmora.Game.Framework;
using Velmora.Game.MatchScreens;
using Velmora.Game.PlayerStore;
using Velmora.Game.Squad;
using static Velmora.Game.App.AudrelAudioExtensions;

namespace Velmora.Game.Matches;

/// <summary>The squad screen between the halves, until the player goes back to the match or the time is up.</summary>
public sealed class HalfTimeGameState : MatchStepGameState
{
    [Inject] readonly SquadStateController _squadState = null!;
    [Inject] readonly CardInspectorService _inspector = null!;
    [Inject] readonly PlayerManager _player = null!;

    /// <summary>
    /// The cheat value counts only when both the admin panel and the override are on; otherwise the
    /// player's own setting decides.
    /// </summary>
    bool HasInteractions => AdminPanel.IsEnabled && MatchCheats.OverrideMatchInteractionsEnabled ? MatchCheats.MatchInteractionsEnabled : _player.IsPlayerInteractionsEnabled;

    protected override async Task OnLoadAsync(CancellationToken token)
    {
        Sounds.LoadBank(BANKS.SB_SQUADBUILDING);
        await Views.PreloadViewAsync(EViewKey.Squad, token);
        await Views.PreloadViewAsync(EViewKey.HalfTimeSub, token);
    }

    protected override async Task Play(CancellationToken token)
    {
        var isOver = false;
        // Subscribed before the first wait, so that an event published during a later await is
        // remembered in isOver.
        Bus.Subscribe<HalfTimeBackToMatchEvent>(_ => isOver = true).AddTo(Subscriptions);
        Bus.Subscribe<ShowCardInspectorEvent>((request, _) => OnShowCardInspector(request)).AddTo(Subscriptions);
        Bus.Publish(new HalfTimeReachedAnalyticEvent(Match.HomeScore, Match.AwayScore));
        _squadState.SquadContextState = ESquadContextState.HalfTime;
        // no server announces the half time of a scripted match
        await Frames.Until(() => Match.IsSubstitutionFinishTimeSet || Match.IsScripted, token);
        Match.UpdateHalfTime();
        await Views.ShowViewAsync(EViewKey.Squad, new SquadBuildingInfo(IsSentOff: Match.IsSentOff), token);
        await Show<VelmoraBaseView>(EViewKey.HalfTimeSub, token);
        await Frames.UntilPatiently(() => isOver || Match.HasSecondHalfBegun, token);
        // nobody can answer when the time is up
        var hasTime = new HalfTimeClock(Match, Frames).SecondsLeft >= 1;
        // With interactions enabled and 1 second left the player is still asked; with 0 left the
        // second half follows at once.
        await GoTo(HasInteractions && hasTime ? EGameState.MatchInteractions : EGameState.SecondHalf, token);
    }

    protected override async Task OnExitAsync(CancellationToken token)
    {
        // The base goes first: it ends the subscriptions and cancels Play's token, so the step
        // can't request a state while the crest loads.
        await base.OnExitAsync(token);
        await _player.LoadLocalPlayerClubCrest();
    }

    protected override Task OnUnloadAsync(CancellationToken token)
    {
        Sounds.UnloadSoundBank(BANKS.SB_SQUADBUILDING, 5);
        return Views.UnloadViewAsync(EViewKey.HalfTimeSub, token: token);
    }

    /// <summary>
    /// The request is copied with the sending-off status taken from the match, so whatever value
    /// the sender put there is replaced.
    /// </summary>
    Task OnShowCardInspector(ShowCardInspectorEvent request) =>
        _inspector.OpenFromSquad(request with { IsSentOff = Match.IsSentOff(request.RosterEntry?.FootballerId) }, isMidMatch: true);
}
