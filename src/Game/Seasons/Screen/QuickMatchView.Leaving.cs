using Velmora.Game.App;
using Velmora.Game.Leagues;
using Velmora.Game.Rewards;
using Velmora.Game.Tutorial;
using Velmora.Game.UI;

namespace Velmora.Game.Seasons;

/// <summary>After a match: on to the next, back to the squad, or to the season's summary.</summary>
public partial class QuickMatchView
{
    [Inject] readonly VelmoraApplicationErrorService _errors = null!;

    int _refreshAmountInProgress;
    bool _hasEnded;

    /// <summary>The visit has reached one of its own ends, which bring the league up to date.</summary>
    bool _hasSettled;

    EndOfSeasonPanelBase? _summary;

    EndOfSeasonPanelBase Summary => _summary ??= _player.Experiments.FeedbackImprovementsEnabled ? Interrupt<EndOfSeasonPanelV2>() : Interrupt<EndOfSeasonPanel>();

    /// <summary>True when the next match has come.</summary>
    async Task<bool> GoOn()
    {
        CurrentState = State.PostMatch;
        Particles.Clear();
        _season.RefreshPlayerSquad();
        _visit.MatchIndex++;
        _seasonData.CurrentMatchIndex++;
        await Result.Leave(_reel).WaitAsync(_token);
        if (_seasonData.CurrentMatchIndex >= _seasonData.TotalMatchesToPlay) await EndSeason();
        else if (_isLeagueSubInitiated || _seasonInterruptionNeeded) await LeaveForSquad();
        else if (!IsHeldByTutorial)
        {
            // an answer that is still on its way could find the season over, and begin the next too early
            await WaitForServer(WaitForRefreshes());
            // no match is played away behind an error's dialog
            await Until(() => !_errors.IsHandling);
            return await WaitForServer(StartNewMatch());
        }
        return false;
    }

    async Task LeaveForSquad()
    {
        _hasSettled = Spinner.IsVisible = true;
        RefreshLeagueProgressions();
        await WaitForRefreshes();
        await _leagues.FetchRewardTracks().WaitAsync(_token);
        Spinner.IsVisible = false;
        ShowStageCurrency(false);
        if (_season.NewLeagueUnlockedId == -1) _bus.Publish(new LeagueSubInitiatedEvent(_staminaButtonTapped));
        else await ShowUnlockedLeague();
    }

    async Task ShowUnlockedLeague()
    {
        _sounds.Post("AUE_UI_LEAGUES_ENDOFSEASON_FULL");
        var league = _season.NewLeagueUnlockedId;
        _season.ResetNewLeagueReward();
        MatchDay.IsVisible = _bars.TopBarVisibility.Value = false;
        await Interrupt<LeagueUnlockedPanel>().Init(league, (_, goesThere) => Detached.Run(() => PublishSeasonEnded(goesThere)));
    }

    /// <summary>Something else has led the player away in mid-season, such as an offer's way to the shop.</summary>
    void BreakOff()
    {
        ShowStageCurrency(false);
        // a match counts and pays before it is shown
        if (_seasonData.Wins + _seasonData.Draws + _seasonData.Losses < _visit.PlayedMatches) Count(_season.MatchResult);
        RefreshLeagueProgressions();
        Detached.Run(async () =>
        {
            await _rewardClaim;
            await _player.RefreshCardsAndWallet();
        });
    }

    async Task EndSeason()
    {
        _hasSettled = true;
        HideDialog();
        _stored.DeleteFreeKick(_seasonData.LeagueId);
        _bars.TopBarState.Value = BarsState.Squad;
        ShowStageCurrency(false);
        // the refresh beside the last match has failed, and the next season hasn't begun
        if (_refreshAmountInProgress == 0 && _visit.Progression.SeasonMatches.Count == 0) RefreshLeagueProgressions();
        await WaitForServer(Task.WhenAll(WaitForRefreshes(), _leagues.FetchRewardTracks(updateSeason: false)));
        await ShowEndOfSeason();
    }

    /// <summary>Also when the player comes back from the league's rewards, to which the summary can lead.</summary>
    async Task ShowEndOfSeason()
    {
        CurrentState = State.EndOfSeason;
        MatchDay.IsVisible = Track.IsVisible = SkipArea.IsEnabled = _bars.TopBarVisibility.Value = _bars.TopBarEventVisibility.Value = false;
        if (_season.CurrentSeasonData != null)
        {
            if (_seasonData == null) TakeSeasonRecord();
            var advice = (Summary as EndOfSeasonPanelV2)?.GenerateAdvicesResult(_seasonData!);
            if (!_leagues.RewardsExitEndOfSeason) TellAnalytics(advice);
            var showsLeagueRewards = await Summary.Init(_seasonData!, _startingLeaguePoints, _freeKickRewardData);
            if (showsLeagueRewards) return;
        }
        await PublishSeasonEnded();
    }

    void TellAnalytics(AdvicesResult? advice)
    {
        var (season, team) = (_seasonData, _player.GetSquadTeamStats());
        _bus.Publish(new LeagueSeasonFinishedAnalyticEvent(
            season.LeagueConfig.Name, season.TierConfig.TierNumber, _leagues.LastSeasonPlayedGetTierKey, season.Wins, season.Draws, season.Losses, season.Points,
            _leagues.GetCurrentLeaguePoints(), team.TeamOvr, team.TeamStamina, advice?.MainAdviceAnalytic, advice?.SecondaryAdviceAnalytic));
        _leagues.LastSeasonPlayedGetTierKey = false;
    }

    /// <summary>A visit ends once.</summary>
    async Task PublishSeasonEnded(bool goToNextLeague = false)
    {
        if (_hasEnded) return;
        _hasEnded = _hasSettled = Spinner.IsVisible = true;
        _leagues.CurrentlyInSeason = _leagues.RewardsExitEndOfSeason = false;
        await WaitForRefreshes();
        await _player.RefreshPlayerSquad().WaitAsync(_token);
        Spinner.IsVisible = false;
        ShowStageCurrency(false);
        _bus.Publish(new LeagueSeasonEndedEvent(goToNextLeague, _staminaButtonTapped, StaminaTutorial: _tutorial.IsActive && _staminaButtonTapped));
    }

    /// <summary>The player may go on meanwhile, also to another league.</summary>
    void RefreshLeagueProgressions(Task? after = null) => Detached.Run(async () =>
    {
        _refreshAmountInProgress++;
        try
        {
            await (after ?? Task.CompletedTask);
            await _leagues.RefreshProgressionInTurn(_visit.Progression.Id);
        }
        finally
        {
            _refreshAmountInProgress--;
        }
    });

    Task WaitForRefreshes() => Until(() => _refreshAmountInProgress == 0 && _season.RefreshAmountInProgress == 0 && !_season.RefreshingNewLeague);
}
