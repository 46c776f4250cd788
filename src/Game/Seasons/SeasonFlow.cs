using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Daily;
using Velmora.Game.Framework;
using Velmora.Game.Leagues;
using Velmora.Game.PlayerStore;
using Velmora.Game.Rewards;
using Velmora.Game.Tutorial;
using Velmora.Game.UI;

namespace Velmora.Game.Seasons;

/// <summary>
/// A visit to a league's season, match after match. The server has decided each before it is shown.
/// It ends with a <see cref="LeagueSubInitiatedEvent"/> or a <see cref="LeagueSeasonEndedEvent"/>.
/// </summary>
/// <param name="token">Ends when the screen closes or the leagues are left.</param>
public sealed partial class SeasonFlow(ISeasonScreen screen, CancellationToken token) : IInjected
{
    const float WEB_SOCKET_TIMEOUT = 10, TOAST_ERROR_DURATION = 4;

    [Inject] readonly QuickMatchService _season = null!;
    [Inject] readonly StoredSeasonRewards _stored = null!;
    [Inject] readonly SeasonAdvisor _advisor = null!;
    [Inject] readonly LeagueService _leagues = null!;
    [Inject] readonly PlayerManager _player = null!;
    [Inject] readonly ClubProgressionService _club = null!;
    [Inject] readonly DynamicFtueService _tutorial = null!;
    [Inject] readonly VelmoraApplicationErrorService _errors = null!;
    [Inject] readonly NativeDialog _dialogs = null!;
    [Inject] readonly ToastNotificationService _toasts = null!;
    [Inject] readonly QueryManager _queries = null!;
    [Inject] readonly Frames _frames = null!;
    [Inject] readonly Bus _bus = null!;

    readonly Bag _subscriptions = new();
    SeasonData _record = null!;
    int _startingPoints;
    List<RewardEntry> _matchRewards = [];
    Task _rewardClaim = Task.CompletedTask, _xpClaim = Task.CompletedTask;

    /// <summary>None until the season has begun.</summary>
    public SeasonVisit Visit { get; private set; } = null!;

    /// <summary>The tutorial holds the replay.</summary>
    public bool IsPaused { get; private set; }

    bool IsInTutorial => _leagues.SelectedLeagueId == GameConstants.Ftue.FTUE_LEAGUE_ID && !_player.GetFtueCompletionStatus();

    public void OnInjected()
    {
        _bus.Subscribe<PauseSeasonEvent>(pause => IsPaused = pause.PauseSeason).AddTo(_subscriptions);
        _bus.Subscribe<StartFtueCollectionSetEvent>(_ => IsPaused = true).AddTo(_subscriptions);
    }

    /// <param name="arrival">The ball that rolls into the season has passed.</param>
    public async Task Play(Task arrival)
    {
        if (!await WaitFor(Begin())) return;
        // what was cut off comes first: a season's end, or a tactic
        if (_record.IsOver || Visit.ComingTactics.Any()) await arrival.WaitAsync(token);
        if (_record.IsOver)
        {
            await ShowSummary();
            return;
        }
        await CheckForNewTactics();
        if (!await WaitFor(FetchFirstMatch())) return;
        await arrival.WaitAsync(token);
        do
        {
            await Introduce();
            await screen.Replay();
            await ShowResult();
            await RunChecks();
        }
        while (await GoOn());
    }

    /// <summary>False when the visit has ended instead. A season that is over has a record, and nothing to visit.</summary>
    async Task<bool> Begin()
    {
        if (_leagues.GetCurrentLeagueProgression() is not { } progression || _season.CurrentSeasonData == null)
        {
            TinyLog.Error($"League {_leagues.SelectedLeagueId} not found in player progression");
            await PublishSeasonEnded();
            return false;
        }
        if (progression.IsOutdated) await CatchUp(progression.Id);
        (_record, _startingPoints) = (_season.CurrentSeasonData, _leagues.GetCurrentLeaguePoints());
        if (_record.IsOver)
        {
            await _leagues.FetchRewardTracks(updateSeason: false);
            return true;
        }
        _leagues.CurrentlyInSeason = true;
        Visit = new(progression, _player.Experiments.LeaguesFreeKickEnabled, _player.Experiments.LeagueTacticsEnabled) { TutorialSeason = _tutorial.LastCompletedSeason };
        if (_player.Experiments.FeedbackImprovementsEnabled) _record.SessionStartingPoints = _startingPoints;
        return true;
    }

    async Task<bool> FetchFirstMatch()
    {
        var opponents = Visit.OpponentId == null ? Task.CompletedTask : _season.GetMatchOpponentSquad(Visit.OpponentIds);
        var first = FetchMatch();
        var knewRewards = _leagues.GetCurrentSeasonRewardIds().Count > 0;
        await Task.WhenAll(_leagues.FetchRewardTracks(), opponents, first).WaitAsync(token);
        // after a climb on a bad line the new tier's rewards have only come now
        if (!knewRewards) screen.ShowSeason();
        return await first;
    }

    /// <summary>The last visit ended while the server was gone.</summary>
    async Task CatchUp(int leagueId)
    {
        await _leagues.RefreshProgressionInTurn(leagueId).WaitAsync(token);
        await WaitForErrors();
        _leagues.SelectedTierId = _leagues.GetCurrentTierIdForLeague(leagueId, isUnlocked: true);
        _season.CreateSeasonAndSetAsCurrent(leagueId, _leagues.SelectedTierId);
        screen.ShowSeason();
    }

    /// <summary>A match that doesn't come ends the visit: false. What the server has decided of it stands, and its rewards wait at home.</summary>
    async Task<bool> FetchMatch()
    {
        if (Visit.IsLastMatch) _leagues.CurrentlyInSeason = false;
        if (await ReceiveMatch() is not { } failure)
        {
            // the server has played it, whether it comes to be shown or not
            if (Visit.IsLastMatch && IsInTutorial) Detached.Run(_tutorial.FinishSeason);
            _xpClaim = _season.FetchMatchXp(Visit.MatchId!);
            return true;
        }
        TinyLog.Error(failure);
        _toasts.ShowNotification(new(ToastNotificationType.Error, "MarketMenu/GeneralError", Delay: TOAST_ERROR_DURATION));
        RefreshStanding();
        RefreshEleven();
        await PublishSeasonEnded();
        return false;
    }

    /// <summary>Gives what went wrong, or nothing.</summary>
    async Task<string?> ReceiveMatch()
    {
        if (Visit.MatchId is not { } id) return $"Error while fetching new match: Mismatch between season matches and match index {Visit.MatchIndex}";
        using var race = CancellationTokenSource.CreateLinkedTokenSource(token);
        try
        {
            await await Task.WhenAny(_season.CreateNewSeasonMatch(id), _frames.Delay(WEB_SOCKET_TIMEOUT, race.Token));
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            return "Error while fetching new match: " + failure.Message;
        }
        finally
        {
            race.Cancel();
            _season.ForceCloseMatch();
        }
        token.ThrowIfCancellationRequested();
        var where = $"League: {_leagues.SelectedLeagueId}, Tier: {_leagues.SelectedTierId}";
        return _season.WebSocketHasError ? $"Error while fetching match {id}: Websocket error. {where}" + (_season.Refusal is { } reason ? $". {reason}" : "")
            : !_season.WebSocketHasOpened ? $"Error while fetching match {id}: Websocket never opened before Timeout. {where}"
            : !_season.AllDataReceived ? $"Error while fetching match ID {id}: Did not receive all data in time. {where}"
            : null;
    }

    async Task Introduce()
    {
        if (Visit.OpponentId is { } opponentId) _season.SetMatchOpponentSquad(opponentId);
        TellTopBar();
        await screen.Introduce(CountMatch());
        if (Visit.IsLastMatch) CloseSeasonOnServer();
    }

    async Task CountMatch()
    {
        await (_rewardClaim = ClaimRewards());
        token.ThrowIfCancellationRequested();
        Visit.CountMatch();
    }

    async Task ClaimRewards()
    {
        token.ThrowIfCancellationRequested();
        _matchRewards = await _season.ClaimRewards(Visit.MatchId!);
    }

    /// <summary>The refresh begins the next season on the server: a free kick that the last match earns must be drawn before it.</summary>
    void CloseSeasonOnServer()
    {
        if (IsFreeKickDue(_leagues.Config.PointsFor(_season.MatchResult))) _freeKickRequest = RequestFreeKick();
        RefreshStanding(after: _freeKickRequest);
        RefreshEleven();
    }

    async Task ShowResult()
    {
        await screen.WaitFor(_xpClaim);
        await screen.ShowResult(_season.MatchResult, Count());
    }

    /// <summary>Enters in the season's record what the match has brought.</summary>
    MatchGains Count()
    {
        var gains = new MatchGains(
            _leagues.Config.PointsFor(_season.MatchResult), _season.MatchXpEarnings, Paid(RewardKinds.Coins), Paid(RewardKinds.Supporters), Paid(RewardKinds.EventTokens), Paid(RewardKinds.StageCurrency));
        _record.Count(_season.MatchResult, gains);
        // by the last match the progression is the next season's
        if (!Visit.IsLastMatch) Visit.Progression.SeasonSummary = _record.Summary;
        return gains;

        int Paid(string kind) => _matchRewards.Find(reward => reward.RewardKind == kind)?.RewardValue.Value ?? 0;
    }

    async Task<T> WaitFor<T>(Task<T> answer)
    {
        await screen.WaitFor(answer);
        return await answer;
    }

    /// <summary>No match is played away behind an error's dialog.</summary>
    Task WaitForErrors() => Until(() => !_errors.IsHandling);

    Task Until(Func<bool> condition) => condition() ? Task.CompletedTask : _frames.Until(condition, token);

    /// <summary>The top bar forgets a boost whenever the squad is fetched, so each match tells it again.</summary>
    void TellTopBar()
    {
        var tactic = Visit.PlayerTactic?.TeamStatModifier;
        _bus.Publish(new UpdateTopBarStats(_player.GetSquadTeamStats(), _player.GetPlayerTotalActiveTraitsCount(), UpdateStamina: false));
        _bus.Publish(TeamBoosts.ForTopBar(_player, Visit.Boost, tactic));
        _bus.Publish(TeamBoosts.Markers(tactic));
    }
}
