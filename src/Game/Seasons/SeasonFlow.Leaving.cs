using Velmora.Game.Leagues;

namespace Velmora.Game.Seasons;

/// <summary>After a match: on to the next, back to the squad, or to the season's summary.</summary>
public sealed partial class SeasonFlow
{
    int _refreshes;
    bool _leavesForStamina;

    /// <summary>The visit has reached one of its own ends, which bring the league up to date.</summary>
    bool _hasSettled;

    /// <summary>The player goes to change his eleven as soon as the match is over.</summary>
    public bool IsLeaving { get; private set; }

    public void Leave(bool forStamina = false)
    {
        (IsLeaving, _leavesForStamina) = (true, _leavesForStamina || forStamina);
        RefreshEleven();
    }

    /// <summary>The screen closes. Something else may have led the player away in mid-season, such as an offer's way to the shop.</summary>
    public void Close()
    {
        _subscriptions.Dispose();
        _leagues.CurrentlyInSeason = false;
        _bus.Publish(TeamBoosts.Markers(null));
        if (Visit == null || _hasSettled) return;
        // a match counts and pays before it is shown
        if (_record.Summary.Matches < Visit.PlayedMatches) Count();
        RefreshStanding();
        Detached.Run(async () =>
        {
            await Task.WhenAll(_rewardClaim, _freeKickRequest ?? Task.CompletedTask);
            await _player.RefreshCardsAndWallet();
        });
    }

    /// <summary>Also when the player comes back from the league's rewards, to which the summary can lead. He sees the next one then.</summary>
    public async Task ShowSummary()
    {
        // behind an error's dialog, or the question for a rating that follows a climb, he would see nothing of it
        await Until(() => !_errors.IsHandling && _dialogs.Current.CurrentValue == null);
        var isBack = _leagues.RewardsExitEndOfSeason;
        if (isBack) (_record, _startingPoints) = (_season.CurrentSeasonData!, _leagues.GetCurrentLeaguePoints());
        if (_record != null)
        {
            _stored.Forget(_record.LeagueId);
            if (_leagues.GetLeagueProgression(_record.LeagueId)?.EndedSeason is { } ended) _record.End(ended);
            if (_player.Experiments.FeedbackImprovementsEnabled) _record.Advice ??= _advisor.Advise(_record);
            if (!isBack)
            {
                TellAnalytics();
                // nobody leaves before the server knows it: an older answer would tell the season again
                Refresh(() => _leagues.AcknowledgeSeason(_record.LeagueId));
            }
            if (await screen.ShowSummary(_record, _startingPoints)) return;
        }
        await PublishSeasonEnded();
    }

    /// <summary>True when the next match has come.</summary>
    async Task<bool> GoOn()
    {
        Detached.Run(() => _player.RefreshPlayerSquad());
        Visit.MatchIndex++;
        _record.CurrentMatchIndex++;
        await screen.ClearResult();
        if (_record.IsOver) await EndSeason();
        else if (IsLeaving) await LeaveForSquad();
        // a tutorial that holds the season leads away from here by itself
        else if (!(IsPaused && IsInTutorial))
        {
            // an answer that is still on its way could find the season over, and begin the next too early
            await screen.WaitFor(WaitForRefreshes());
            await WaitForErrors();
            return await WaitFor(FetchMatch());
        }
        return false;
    }

    async Task LeaveForSquad()
    {
        _hasSettled = true;
        RefreshStanding();
        await screen.WaitFor(Task.WhenAll(WaitForRefreshes(), _leagues.FetchRewardTracks()));
        if (_season.NewLeagueUnlockedId is var league && league == -1)
        {
            _bus.Publish(new LeagueSubInitiatedEvent(_leavesForStamina));
            return;
        }
        _season.ResetNewLeagueReward();
        var goesThere = await screen.AnnounceLeague(league);
        if (goesThere) _leagues.LastUnlockedLeagueId = league;
        await PublishSeasonEnded(goesThere);
    }

    async Task EndSeason()
    {
        _hasSettled = true;
        // the refresh beside the last match has failed, and the next season hasn't begun
        if (_refreshes == 0 && Visit.Progression.SeasonMatches.Count == 0) RefreshStanding();
        await screen.WaitFor(Task.WhenAll(WaitForRefreshes(), _leagues.FetchRewardTracks(updateSeason: false)));
        await ShowSummary();
    }

    void TellAnalytics()
    {
        var team = _player.GetSquadTeamStats();
        _bus.Publish(new LeagueSeasonFinishedAnalyticEvent(
            _record.LeagueConfig.Name, _record.TierConfig.TierNumber, _leagues.LastSeasonPlayedGetTierKey, _record.Wins, _record.Draws, _record.Losses, _record.Points,
            _leagues.GetCurrentLeaguePoints(), team.TeamOvr, team.TeamStamina, _record.Advice?.MainAdviceAnalytic, _record.Advice?.SecondaryAdviceAnalytic));
        _leagues.LastSeasonPlayedGetTierKey = false;
    }

    async Task PublishSeasonEnded(bool goToNextLeague = false)
    {
        _hasSettled = true;
        _leagues.CurrentlyInSeason = _leagues.RewardsExitEndOfSeason = false;
        await screen.WaitFor(WaitForSquad());
        _bus.Publish(new LeagueSeasonEndedEvent(goToNextLeague, _leavesForStamina));
    }

    /// <summary>The player may go on meanwhile, also to another league.</summary>
    void RefreshStanding(Task? after = null) => Refresh(async () =>
    {
        // the server may yet play the match that hasn't come: the answer can be from before it
        var isUncertain = !_season.AllDataReceived;
        await (after ?? Task.CompletedTask);
        await _leagues.RefreshProgressionInTurn(Visit.Progression.Id);
        Visit.Progression.IsOutdated |= isUncertain;
    });

    void RefreshEleven() => Refresh(async () =>
    {
        await _player.RefreshFootballerInSquad();
        await _player.RefreshPlayerSquad();
    });

    void Refresh(Func<Task> ask) => Detached.Run(async () =>
    {
        _refreshes++;
        try
        {
            await ask();
        }
        finally
        {
            _refreshes--;
        }
    });

    async Task WaitForSquad()
    {
        await WaitForRefreshes();
        await _player.RefreshPlayerSquad();
    }

    Task WaitForRefreshes() => Until(() => _refreshes == 0 && !_season.RefreshingNewLeague);
}
