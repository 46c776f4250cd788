/*
 * Takes a visit from its start to the kickoff of each match. StartSeason sets up the visit's
 * state, restores what an earlier visit left, and fetches the first match through StartNewMatch,
 * which serves the later ones too. Introduce then needs that fetched match: it claims the rewards,
 * counts the match, fills the scoreboard and plays the introduction. In the last match it also
 * closes the season on the server while the player is still watching. Both starting methods return
 * false once they have ended the visit themselves.
 */
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.DevTools;
using Velmora.Game.Framework;
using Velmora.Game.Matches;
using Velmora.Game.PlayerStore;
using Velmora.Game.UI;

namespace Velmora.Game.Seasons;

/// <summary>Before a match is shown: it is fetched whole, what it pays is claimed, and the two clubs are introduced.</summary>
public partial class QuickMatchView
{
    const float WEB_SOCKET_TIMEOUT = 10, TOAST_ERROR_DURATION = 4;
    const double DelayAfterPreMatch = 3, FadeLength = 0.12;

    [Inject] readonly HeadshotLoader _headshots = null!;

    List<string> _seasonRewardIds = [];
    List<RewardEntry> _currentMatchRewards = [];
    /// <summary>
    /// Kept so that others can wait for claims already under way: BreakOff awaits _rewardClaim
    /// before it refreshes the wallet. Both begin completed, so waiting before the first match
    /// costs nothing.
    /// </summary>
    Task _xpClaim = Task.CompletedTask, _rewardClaim = Task.CompletedTask;
    int _startingLeaguePoints;

    /// <summary>False when the visit has ended instead.</summary>
    async Task<bool> StartSeason()
    {
        if (_leagues.GetCurrentLeagueProgression() is not { } progression || _season.CurrentSeasonData == null)
        {
            TinyLog.Error($"League {_leagues.SelectedLeagueId} not found in player progression");
            await PublishSeasonEnded();
            return false;
        }
        if (progression.IsOutdated || progression.SeasonMatches.Count == 0) await CatchUp(progression.Id);
        _sounds.Post("AUE_QUICKMATCH_CROWD_KICKOFF");
        _sounds.Post("AUE_QUICKMATCH_CROWD_LOOP_START");
        _leagues.CurrentlyInSeason = true;
        _visit = new(progression);
        _currentFtueSeason = _tutorial.LastCompletedSeason;
        // A drill that already has a reward bundle can't be triggered again. IsFreeKickDue relies
        // on this being false when there is no drill.
        _canTriggerFreeKick = _player.Experiments.LeaguesFreeKickEnabled && _visit.Drill is { RewardBundleId: null or "" };
        TakeSeasonRecord();
        if (_player.Experiments.FeedbackImprovementsEnabled) _seasonData.SessionStartingPoints = _startingLeaguePoints;
        // a season that was ended by a climb, or never saw its summary, has left its prize behind
        if (_visit.PlayedMatches == 0) _stored.DeleteFreeKick(progression.Id);
        // Read after the deletion above, so only a season already under way gets its prize back.
        _freeKickRewardData = _stored.GetFreeKick(progression.Id);
        TakeUpTactics();
        ShowMatchesLeft(_seasonData.CurrentMatchIndex);

        var opponents = _visit.OpponentId == null ? Task.CompletedTask : _season.GetMatchOpponentSquad(_visit.OpponentIds);
        var first = StartNewMatch();
        // The three requests run side by side. The reward ids are read after the tracks have come,
        // and awaiting the first match again just gives its finished result.
        await Task.WhenAll(_leagues.FetchRewardTracks(), opponents, first);
        _seasonRewardIds = _leagues.GetCurrentSeasonRewardIds();
        return await first;
    }

    /// <summary>The last visit ended while the server was gone.</summary>
    async Task CatchUp(int leagueId)
    {
        await _leagues.RefreshProgressionInTurn(leagueId).WaitAsync(_token);
        // no match is played away behind an error's dialog
        await Until(() => !_errors.IsHandling);
        // Built after the refresh, since the tier is looked up in the league's state. The track is
        // set up again for the new season.
        _season.CreateSeasonAndSetAsCurrent(leagueId, _leagues.GetCurrentTierIdForLeague(leagueId, isUnlocked: true));
        Track.Init();
    }

    void TakeSeasonRecord()
    {
        _seasonData = _season.CurrentSeasonData!;
        // A negative index, such as -1, becomes 0, because the index also picks the background and
        // gives the matches left.
        _seasonData.CurrentMatchIndex = Math.Max(0, _seasonData.CurrentMatchIndex);
        _startingLeaguePoints = _leagues.GetCurrentLeaguePoints();
    }

    /// <summary>
    /// With 10 matches to play and 3 played, the term is given 7.
    /// </summary>
    void ShowMatchesLeft(int played) => MatchesLeft.SetTerm("Leagues/Descriptions/Match_Remaining", ("0", _seasonData.TotalMatchesToPlay - played));

    /// <summary>A match that doesn't come ends the visit. What the server has decided of it stands, and its rewards wait at home.</summary>
    async Task<bool> StartNewMatch()
    {
        if (_visit.IsLastMatch) _leagues.CurrentlyInSeason = false;
        if (await FetchMatch() is not { } failure)
        {
            // the server has played it, whether it comes to be shown or not
            if (_visit.IsLastMatch && IsTutorialLeague) _season.SetFtueLastSeasonFinished();
            // Started but not awaited, so the match needn't wait for its experience points.
            _xpClaim = _season.FetchMatchXp(_visit.MatchId!);
            return true;
        }
        TinyLog.Error(failure);
        _toasts.ShowNotification(new(ToastNotificationType.Error, "MarketMenu/GeneralError", Delay: TOAST_ERROR_DURATION));
        RefreshLeagueProgressions();
        _season.RefreshFootballers();
        await PublishSeasonEnded();
        return false;
    }

    /// <summary>Gives what went wrong, or nothing.</summary>
    async Task<string?> FetchMatch()
    {
        if (_visit.MatchId is not { } id) return $"Error while fetching new match: Mismatch between season matches and match index {_visit.MatchIndex}";
        using var race = CancellationTokenSource.CreateLinkedTokenSource(_token);
        try
        {
            // The outer await gives whichever task ended first, and the inner one rethrows its
            // failure. A timeout throws nothing: the flags below tell how far the match came.
            await await Task.WhenAny(_season.CreateNewSeasonMatch(id), _frames.Delay(WEB_SOCKET_TIMEOUT, race.Token));
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            return "Error while fetching new match: " + failure.Message;
        }
        finally
        {
            // Stops the delay if the match came first. The socket is closed on every way out,
            // including cancellation, which the catch lets through.
            race.Cancel();
            _season.ForceCloseMatch();
        }
        _token.ThrowIfCancellationRequested();
        var where = $"League: {_leagues.SelectedLeagueId}, Tier: {_leagues.SelectedTierId}";
        // Ordered from the most telling cause to the least: an error is named before a socket that
        // never opened, and that before missing data. Null means that the whole match is here.
        return _season.WebSocketHasError ? $"Error while fetching match {id}: Websocket error. {where}"
            : !_season.WebSocketHasOpened ? $"Error while fetching match {id}: Websocket never opened before Timeout. {where}"
            : !_season.AllDataReceived ? $"Error while fetching match ID {id}: Did not receive all data in time. {where}"
            : null;
    }

    async Task Introduce()
    {
        CurrentState = State.PreMatch;
        (_bars.TopBarVisibility.Value, _bars.TopBarState.Value) = (true, BarsState.Squad);
        ShowBoostedStats();
        TopBar?.ForceStaminaButtonInteractivity(false);
        if (_visit.IsLastMatch) AllowLeaving(false);
        // Must come before the squad is read below, or the crest, name and scorers would be those
        // of the previous opponent.
        if (_visit.OpponentId is { } opponentId) _season.SetMatchOpponentSquad(opponentId);
        var opponent = _season.OpponentSquad;
        var crest = _player.LoadClubCrestByURL(opponent?.SquadClubInfo?.CrestUrl ?? "");
        Detached.Run(() => _headshots.RetrieveBytes(OpponentScorers()));
        // The claim is stored as it starts, so that BreakOff can find it even if this wait is cut
        // short.
        await WaitForServer(Task.WhenAll(_rewardClaim = ClaimRewards(), crest));
        PrepareTutorialMatch();
        _visit.CountMatch();
        ShowFreeKickTarget();

        // The fade starts from the present opacity, so a board that is already hidden doesn't
        // flash up first.
        var shown = Scoreboard.Opacity;
        await _reel.Play(FadeLength, time => Scoreboard.Opacity = shown * (1 - time / FadeLength)).WaitAsync(_token);
        var overall = TeamBoosts.Apply(_player.GetSquadTeamStats(), _seasonBoost, _playerTactic?.TeamStatModifier).TeamOvr;
        Scoreboard.Own.ShowClub(_player.GetUserClub()?.Name ?? _player.GetPlayerSquad()?.Name, overall, _player.ClubCrest, _playerTactic);
        // The crest has finished loading by now, so this await just takes its result.
        Scoreboard.Opponent.ShowClub(opponent?.SquadClubInfo?.Name, opponent?.TeamOvr, await crest, _opponentTactic);
        await PlayIntroduction();
        if (_visit.IsLastMatch)
        {
            CloseSeasonOnServer();
            // built while the match runs, so that the season's end needn't wait for it
            _ = Summary;
        }
        AllowLeaving(true);
    }

    /// <summary>
    /// Needs the opponent's squad and the match's events. It picks those in the roster whom some
    /// event names as first footballer, so the other headshots aren't loaded. No squad gives an
    /// empty list.
    /// </summary>
    List<UserFootballer> OpponentScorers() =>
    [
        .. from place in _season.OpponentSquad?.Roster ?? []
           where _season.GetMatchEvents().Any(moment => moment.Footballer1Id == place.FootballerId)
           select place.FootballerData!,
    ];

    async Task PlayIntroduction()
    {
        // The backgrounds repeat: with 3 of them, match index 4 takes number 1.
        Ground.Club = _visuals.Backgrounds[_seasonData.CurrentMatchIndex % _visuals.Backgrounds.Length];
        (Scoreboard.Opacity, SkipHint.IsVisible, SkipArea.IsEnabled) = (1, true, true);
        // Set anew for each match, so that a skip in the last one doesn't carry over.
        _skipMatch = LeaguesCheats.SpeedRunLeagueMatches;
        Detached.Run(() => Course.Begin(_reel));
        var (clip, end) = (Scoreboard.Introduce(_reel), _frames.GameTime + DelayAfterPreMatch);
        // The delay of 3 is longer than the scoreboard's 2.8, so an unskipped introduction plays
        // to its end. After a skip, the reel is cut short before the clip is awaited.
        await Until(() => _skipMatch || _frames.GameTime >= end);
        _reel.Skip();
        await clip;
        _sounds.Post(_skipMatch ? "AUE_QUICKMATCH_INTRO_SKIP" : "AUE_QUICKMATCH_EVENT_KICKOFFWHISTLE");
    }

    async Task ClaimRewards()
    {
        _token.ThrowIfCancellationRequested();
        await _season.UpdatePendingRewards();
        // A claim without a bundle leaves an empty list, not the previous match's rewards.
        _currentMatchRewards = [.. (await _season.ClaimRewards(_visit.MatchId!)).PendingRewardBundle?.Rewards.Select(pending => pending.Reward) ?? []];
        await _season.CheckForLeagueRewards(_seasonRewardIds);
    }

    /// <summary>The refresh begins the next season on the server: a free kick that the last match earns must be drawn before it.</summary>
    void CloseSeasonOnServer()
    {
        // The track doesn't hold this match's points yet, so they are added here. If no free kick
        // is due, the request stays null and the refresh starts without waiting.
        if (IsFreeKickDue(PointsFor(_season.MatchResult))) _freeKickRequest = RequestFreeKick();
        RefreshLeagueProgressions(after: _freeKickRequest);
        _season.RefreshFootballers();
    }

    /// <summary>
    /// A loss, like any other result without a case, brings no points.
    /// </summary>
    int PointsFor(EMatchResult result) => result switch
    {
        EMatchResult.Win => _leagues.Config.PointVictory,
        EMatchResult.Draw => _leagues.Config.PointDraw,
        _ => 0,
    };
}
