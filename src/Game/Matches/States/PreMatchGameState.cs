/*
 * Leads a match from the search for an opponent to the first half. Play runs the stages in order:
 * the intro covers the search and the preloading, then both squads are presented, then the
 * kick-off is shown. The screens steer it only through bus events, which move _finished; the waits
 * check that field against the step they need. A failed search ends Play without a change of state
 * from here.
 */
using Velmora.Game.App;
using Velmora.Game.Framework;
using Velmora.Game.MatchScreens;
using Velmora.Game.Squad;
using Velmora.Game.Tutorial;
using Velmora.Game.UI;
using static Velmora.Game.App.AudrelAudioExtensions;
using static Velmora.Game.App.AudrelHapticExtentions;

namespace Velmora.Game.Matches;

/// <summary>From the search for an opponent over both elevens to the kick-off.</summary>
public sealed class PreMatchGameState : MatchStepGameState
{
    /// <summary>Seconds from the opponent's screen until the match starts by itself.</summary>
    const double PRE_MATCH_TIME_BEFORE_FORCE_START = 15;

    /// <summary>
    /// Preloaded one after another while the match is being prepared, the views for after the match
    /// included.
    /// </summary>
    static readonly EViewKey[] ComingViews =
        [EViewKey.MatchMaking, EViewKey.HomeSquad, EViewKey.KickOff, EViewKey.Squad, EViewKey.PostMatchResult, EViewKey.PostMatchXpAssignation];

    [Inject] readonly SquadStateController _squadState = null!;
    [Inject] readonly SquadService _squad = null!;
    [Inject] readonly FtueService _tutorial = null!;
    [Inject] readonly BarsService _bars = null!;
    [Inject] readonly HapticManager _haptics = null!;
    [Inject] readonly ScreenUtility _screen = null!;
    [Inject] readonly IApplicationErrorService _errors = null!;

    /// <summary>
    /// The latest step reported as done. Waits compare it with &gt;=, so the order of the enum's
    /// values matters.
    /// </summary>
    PreMatchSubState _finished;

    protected override Task OnLoadAsync(CancellationToken token)
    {
        Sounds.LoadBank(BANKS.SB_MATCH);
        _haptics.LoadHapticBank(HAPTICBANKS.HB_MATCH);
        Sounds.UnloadSoundBank(BANKS.SB_REWARDS, 5);
        _haptics.UnLoadHapticBank(HAPTICBANKS.HB_REWARDS);
        Sounds.LoadBank(BANKS.SB_PREMATCH);
        _haptics.LoadHapticBank(HAPTICBANKS.HB_PREMATCH);
        return Task.CompletedTask;
    }

    protected override async Task Play(CancellationToken token)
    {
        // Reset before subscribing: a value left from an earlier run would let the waits pass at
        // once.
        _finished = PreMatchSubState.GameModeIntro;
        Bus.Subscribe<PreMatchNextEvent>(next => _finished = next.SubState).AddTo(Subscriptions);
        Bus.Subscribe<OnPreMatchFinishedEvent>(_ => _finished = PreMatchSubState.KickOff).AddTo(Subscriptions);
        Announce();
        if (!await FindOpponent(token)) return;
        await PresentSides(token);
        await KickOff(token);
        await GoTo(EGameState.FirstHalf, token);
    }

    /// <summary>
    /// Only the pre-match banks go here. The match banks from OnLoadAsync stay loaded for the
    /// halves that follow.
    /// </summary>
    protected override Task OnUnloadAsync(CancellationToken token)
    {
        Sounds.UnloadSoundBank(BANKS.SB_PREMATCH, 5);
        _haptics.UnLoadHapticBank(HAPTICBANKS.HB_PREMATCH);
        return Task.CompletedTask;
    }

    void Announce()
    {
        Sounds.SetState("AUDIOPARAM_ISMATCH", "TRUE");
        Bus.Publish(new PlayMatchAnalyticEvent(GameMode.DIVISIONS, _squad.GetSquadEntryPointName()));
        _screen.SetNeverSleepTimeout();
        Bus.Publish(new MatchStartedEvent());
    }

    async Task<bool> FindOpponent(CancellationToken token)
    {
        var intro = await Show<GameModeIntroView>(EViewKey.GameModeIntro, token);
        // Started but not yet awaited, so the search and the preloading below overlap. The
        // scripted match is taken only when the tutorial has started and has a current one.
        var preparation = _tutorial is { IsStarted: true, CurrentMatch: { } script } ? Match.InitializeFtue(script, token) : Match.Initialize(token);
        foreach (var key in ComingViews) await Views.PreloadViewAsync(key, token);
        var isReady = await preparation;
        // Only a successful search waits for the intro to be seen. A failure is reported at once,
        // unless it is already marked as told.
        if (isReady) await intro.Seen;
        else if (Match.InitializationFailure is { IsTold: false }) _errors.Report(new MatchmakingFailedError(Terms.Get("MatchFeedMenu/Matchmaking_error"), EGameState.MainMenu));
        return isReady;
    }

    async Task PresentSides(CancellationToken token)
    {
        await Show<MatchMakingView>(EViewKey.MatchMaking, token);
        // One deadline for all three waits, not one each. With the opponent shown at 100 it is
        // 115; a profile finished at 106 leaves 9 seconds for both squads.
        var forcedStart = Frames.GameTime + PRE_MATCH_TIME_BEFORE_FORCE_START;
        if (!await IsDoneInTime(PreMatchSubState.Profile)) return;
        await PresentSquad(ESquadType.Player, token);
        if (!await IsDoneInTime(PreMatchSubState.HomeSquad)) return;
        await PresentSquad(ESquadType.Opponent, token);
        // The result doesn't matter here, since the kick-off follows either way.
        await IsDoneInTime(PreMatchSubState.AwaySquad);

        async Task<bool> IsDoneInTime(PreMatchSubState step)
        {
            // A report of a later step ends this wait too, so skipping ahead passes the earlier
            // ones.
            await Frames.Until(() => _finished >= step || Frames.GameTime >= forcedStart, token);
            // False once the deadline is reached, even if the step was finished as well; the
            // caller then skips the squads still to come.
            return Frames.GameTime < forcedStart;
        }
    }

    async Task PresentSquad(ESquadType side, CancellationToken token)
    {
        var isHome = side == ESquadType.Player;
        _squadState.SquadContextState = isHome ? ESquadContextState.PreGameHome : ESquadContextState.PreGameAway;
        var squad = await Show<SquadBuildingView>(EViewKey.Squad, token);
        // Both sides use the same squad view, so the second showing has to replace the first
        // side's content.
        if (!isHome) squad.Refresh();
        (await Show<HomeSquadView>(EViewKey.HomeSquad, token)).Present(isHome);
        Bus.Publish(new PreMatchShowSquadEvent(side));
    }

    async Task KickOff(CancellationToken token)
    {
        await Views.UnloadViewAsync(EViewKey.HomeSquad, token: token);
        await Show<KickOffView>(EViewKey.KickOff, token);
        // also when no eleven was presented: no change during the match may be saved
        _squadState.SquadContextState = ESquadContextState.PreGameAway;
        _bars.TopBarVisibility.Value = false;
        Bus.Publish(new PreMatchShowSquadEvent(ESquadType.Player));
        // The deadline has no effect here: a forced start leaves _finished unchanged, so the match
        // still waits for KickOff to be reported. If that has already happened, this passes at
        // once.
        await Frames.Until(() => _finished == PreMatchSubState.KickOff, token);
    }
}
