/*
 * Leads the player from the final result out of the match. Entering shows the result view and then
 * subscribes to its events, which drive the rest: the key events can be opened, and going on leads
 * to the card XP, the reward claim and the squad screen. In the tutorial, going on leads directly
 * to the main menu. The handlers share a token that is cancelled on exit, so work still in flight
 * can't request another state, and a flag that lets the player go on just once.
 */
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Daily;
using Velmora.Game.DevTools;
using Velmora.Game.Framework;
using Velmora.Game.MatchScreens;
using Velmora.Game.PlayerStore;
using Velmora.Game.Rewards;
using Velmora.Game.Squad;
using Velmora.Game.Tutorial;
using Velmora.Game.UI;
using static Velmora.Game.App.AudrelAudioExtensions;
using static Velmora.Game.App.AudrelHapticExtentions;

namespace Velmora.Game.Matches;

/// <summary>After the final whistle: the result, the key events for who wants them, the cards' XP, the rewards, and back to the squad.</summary>
public sealed class PostMatchGameState : VelmoraGameState
{
    const string CrowdStart = "AUE_ENV_MATCH_CROWD_STEADY_START", CrowdStop = "AUE_ENV_MATCH_CROWD_STEADY_STOP";

    [Inject] readonly IViewService _views = null!;
    [Inject] readonly IGameStateService _states = null!;
    [Inject] readonly ISceneObjectInstantiator _instantiator = null!;
    [Inject] readonly ContentCatalogue _catalogue = null!;
    [Inject] readonly PlayerManager _player = null!;
    [Inject] readonly ShortMatchService _match = null!;
    [Inject] readonly KeyEventsService _keyEvents = null!;
    [Inject] readonly QueryManager _queries = null!;
    [Inject] readonly RewardsService _rewards = null!;
    [Inject] readonly ClubProgressionService _progression = null!;
    [Inject] readonly ToastNotificationService _toasts = null!;
    [Inject] readonly BarsService _bars = null!;
    [Inject] readonly SquadStateController _squadState = null!;
    [Inject] readonly FtueService _tutorial = null!;
    [Inject] readonly SoundPlayer _sounds = null!;
    [Inject] readonly HapticManager _haptics = null!;
    [Inject] readonly ScreenUtility _screen = null!;
    [Inject] readonly Bus _bus = null!;

    readonly Bag _subscriptions = new();

    /// <summary>Ends when the state is left: an error may lead away at any step, and no later step may follow it.</summary>
    CancellationTokenSource _stay = new();

    /// <summary>The list of what waits for the player, with this match's rewards.</summary>
    Task _rewardsListed = Task.CompletedTask;

    /// <summary>
    /// Read once on entering, so the way out and the sleep timeout follow the same answer even if
    /// the tutorial's state changes meanwhile.
    /// </summary>
    bool _isFtue;
    bool _hasGoneOn;

    string MatchId => _match.ShortMatchData.MatchId;

    protected override Task OnLoadAsync(CancellationToken token)
    {
        (RewardsCheats.MatchId, RewardsCheats.UserId) = (MatchId, _player.GetUserDetails()?.CoreId);
        _sounds.LoadBank(BANKS.SB_REWARDS);
        _sounds.LoadBank(BANKS.SB_POSTMATCH);
        _haptics.LoadHapticBank(HAPTICBANKS.HB_POSTMATCH);
        _haptics.LoadHapticBank(HAPTICBANKS.HB_REWARDS);
        _sounds.Post(CrowdStart);
        EngineLog.Log("Loaded PostMatchGameState");
        // the result doesn't wait for it
        _rewardsListed = _rewards.UpdatePendingRewards();
        return Task.CompletedTask;
    }

    protected override async Task OnEnterAsync(CancellationToken token)
    {
        EngineLog.Log("Entered PostMatchGameState");
        // The handlers below outlive the entering, so they get this token, which ends with the
        // stay, and not the one passed in for the state change.
        var stay = (_stay = new()).Token;
        (_isFtue, _hasGoneOn) = (_tutorial.IsStarted, false);
        // This also clears the unfinished flag in MatchGameState; without it, unloading would
        // treat the played match as abandoned.
        _bus.Publish(new MatchCompletedEvent());
        _squadState.SquadContextState = ESquadContextState.FullSquad;
        // Detached, so a slow ranking request doesn't hold back the result.
        Detached.Run(_player.UpdateGlobalRanking);
        _player.JustGainedXp = true;

        EngineLog.Log("Entered PostMatchGameState start");
        await InstantiatePostMatchView(token);
        EngineLog.Log("Entered PostMatchGameState end");

        // Has to precede the subscriptions, since opening the key events reads KeyEventsData.
        _keyEvents.InitializeKeyEventsData();
        _bus.Subscribe<PostMatchResultNextEvent>((_, _) => GoOn(stay)).AddTo(_subscriptions);
        _bus.Subscribe<PostMatchResultKeyEventsEvent>((_, _) => InstantiateKeyEventsView(stay)).AddTo(_subscriptions);
        _bus.Subscribe<PostMatchXpAssignationEndedEvent>((_, _) => ClaimRewardsAndLeave(stay)).AddTo(_subscriptions);
        _bus.Publish(new MatchEndedAnalyticEvent(_match.HomeScore, _match.AwayScore, _match.SkipCount));
        _sounds.UnloadSoundBank(BANKS.SB_MATCH, 3);
        _haptics.UnLoadHapticBank(HAPTICBANKS.HB_MATCH);
    }

    protected override Task OnExitAsync(CancellationToken token)
    {
        _subscriptions.Dispose();
        // Disposing the subscriptions stops new events; cancelling reaches the handlers that are
        // already waiting on something.
        _stay.Cancel();
        _bars.TopBarVisibility.Value = true;
        // Outside the tutorial the usual sleep timeout returns here; within it the setting is left
        // as it is.
        if (!_isFtue) _screen.SetSystemSleepTimeout();
        return Task.CompletedTask;
    }

    protected override Task OnUnloadAsync(CancellationToken token)
    {
        _sounds.Post(CrowdStop);
        _sounds.UnloadSoundBank(BANKS.SB_POSTMATCH, 5);
        _haptics.UnLoadHapticBank(HAPTICBANKS.HB_POSTMATCH);
        // hidden, it would keep its cards and the whole match
        return _views.DestroyViewAsync(EViewKey.KeyEvents, isInstant: true, token);
    }

    async Task InstantiatePostMatchView(CancellationToken token)
    {
        // The config holds a timeline template per match result, and a fresh copy of the matching
        // one is handed to the view.
        var config = await _catalogue.LoadAsync<PostMatchConfig>(nameof(PostMatchConfig));
        var details = _match.ShortMatchData.InstantMatchDetails;
        // May be null: the opponent's crest, club name and picture are then null too, while the
        // username comes from the match details. The opponent's level is 1 in either case.
        var opponent = _player.GetOpponentSquad();
        var args = new PostMatchResultArgs(
            (PostMatchTimeline)_instantiator.Instantiate(config.GetTemplate(_match.GetMatchResult())),
            PlayerClubCrestUIData: new(_player.ClubCrest, _progression.UserClubProgression?.Level ?? 1, _player.GetUserClub()?.Name),
            OpponentClubCrestUIData: new(opponent?.ClubCrest, Level: 1, opponent?.SquadClubInfo?.Name),
            PlayerProfileUIData: new(_player.PlayerProfilePicture, details.PlayerUsername),
            OpponentProfileUIData: new(opponent?.Profile, details.OpponentUsername),
            _match.HomeScore, _match.AwayScore);
        await _views.ShowViewAsync(EViewKey.PostMatchResult, args, token);
    }

    async Task InstantiateKeyEventsView(CancellationToken token)
    {
        // A press on key events that arrives after going on would bring the view up over the XP or
        // the way out.
        if (_hasGoneOn) return;
        _sounds.Post(CrowdStop);
        // together, so that the score never stands over the result and nothing can be pressed in between
        await Task.WhenAll(
            _views.ShowViewAsync(EViewKey.Scoreboard, token),
            _views.ShowViewAsync(EViewKey.KeyEvents, new KeyEventsViewArgs(_keyEvents.KeyEventsData, () => GoOn(token)), token));
    }

    /// <summary>Only the first press counts: every way from here leaves the state.</summary>
    async Task GoOn(CancellationToken token)
    {
        if (_hasGoneOn) return;
        // Set before the first await, so a second press during the XP request already finds it
        // true.
        _hasGoneOn = true;
        if (_isFtue)
        {
            await HideKeyEvents(token);
            await GoTo(EGameState.MainMenu, token);
        }
        else
        {
            await AssignMatchExp(token);
        }
    }

    async Task AssignMatchExp(CancellationToken token)
    {
        // The answer decides between three ways: cards and a view lead to the XP screen; a reached
        // server without them skips to the rewards; an unreached one leaves the state waiting
        // here.
        var answer = await _queries.Send(new GetPostMatchXpProgressionQuery(MatchId, isLeague: false));
        token.ThrowIfCancellationRequested();
        if (answer.Data is { CardList.Count: > 0 } distribution && await _views.ShowViewAsync<PostMatchXPAssignationView>(EViewKey.PostMatchXpAssignation, token) is { } view)
        {
            view.InitFromQuery(distribution);
            await HideKeyEvents(token);
            await _player.RefreshPlayerReserve();
            // The state isn't left yet: PostMatchXpAssignationEndedEvent later calls
            // ClaimRewardsAndLeave.
            return;
        }
        TinyLog.Error($"ERROR: GetPostMatchXpProgressionResponse is invalid , matchID : ({MatchId})");
        _toasts.ShowNotification(new(ToastNotificationType.Error, "MarketMenu/GeneralError", Delay: 4));
        // the dialog of a lost request leads home, where the rewards wait: claimed now, they would be shown behind it
        if (answer.IsReached) await SkipMatchExp(token);
    }

    async Task SkipMatchExp(CancellationToken token)
    {
        await HideKeyEvents(token);
        await ClaimRewardsAndLeave(token);
    }

    async Task ClaimRewardsAndLeave(CancellationToken token)
    {
        // The listing was started on load and may still be running; claiming needs it finished,
        // and a failure in it surfaces here.
        await _rewardsListed;
        token.ThrowIfCancellationRequested();
        // From here on the token is looked at only in GoTo: if the state is left during the claim,
        // claim and level check still run to their end, but the squad screen isn't requested.
        await _rewards.ClaimMatchRewards(MatchId);
        await CheckProgressionLevelUp();
        await GoTo(EGameState.Squad, token);
    }

    async Task CheckProgressionLevelUp()
    {
        await _progression.FetchUserClubProgression();
        // The progression is fetched first, so the comparison uses the level after the claim.
        if (!_progression.HasLevelUp()) return;
        _bus.Publish(new ClubRankedUpAnalyticEvent(_progression.UserClubProgression!.Level));
    }

    /// <summary>
    /// Callers don't check whether the key events were ever opened, so this also runs when neither
    /// view was shown.
    /// </summary>
    async Task HideKeyEvents(CancellationToken token)
    {
        await _views.HideViewAsync(EViewKey.KeyEvents, token: token);
        await _views.HideViewAsync(EViewKey.Scoreboard, token: token);
    }

    /// <summary>
    /// After the state has been left this quietly does nothing, so a late handler ends without an
    /// error.
    /// </summary>
    Task GoTo(EGameState next, CancellationToken token) => token.IsCancellationRequested ? Task.CompletedTask : _states.SetStateAsync(next);
}
