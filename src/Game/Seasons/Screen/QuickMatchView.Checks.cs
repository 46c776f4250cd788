/*
 * Runs the stops between two matches, and keeps the boost and tactics that the coming match is
 * shown with. RunChecks takes the stops in turn, each waiting for the one before. The injury and
 * stamina checks open a panel and wait for _interruptionAnswered, which OnSeasonInterruptionNeeded
 * sets. That handler also sets _seasonInterruptionNeeded, which passes over the stamina check and
 * makes GoOn leave for the squad. TakeUpTactics restores a tactic that is still running when a
 * visit begins.
 */
using Velmora.Game.Backend;
using Velmora.Game.Framework;
using Velmora.Game.Leagues;
using Velmora.Game.Rewards;
using Velmora.Game.UI;

namespace Velmora.Game.Seasons;

/// <summary>What the player decides between two matches.</summary>
public partial class QuickMatchView
{
    const double DelayAfterInjury = 3;

    /// <summary>
    /// CloseSeasonOnServer fills this in the last match if its points make the free kick due. While
    /// it is null, CheckForFreeKickInterruption sends the query itself.
    /// </summary>
    Task<BackendAnswer<List<Bundle>>>? _freeKickRequest;
    RewardData? _freeKickRewardData;
    bool _canTriggerFreeKick, _freeKickTargetShown;

    SeasonStatBoost? _seasonBoost;
    ChosenTactic? _playerTactic, _opponentTactic;

    UserFootballer? _injured;
    bool _previouslyShowedLowStamina, _seasonInterruptionNeeded, _interruptionAnswered;

    QuickMatchTacticsPanel TacticsPanel => field ??= Interrupt<QuickMatchTacticsPanel>();
    LeagueInjuryPanel InjuryPanel => field ??= Interrupt<LeagueInjuryPanel>();
    LeagueLowStaminaPanel LowStaminaPanel => field ??= Interrupt<LeagueLowStaminaPanel>();

    /// <summary>
    /// Empty while the experiment is off, so the tactics steps below find nothing to do.
    /// </summary>
    IEnumerable<OpponentTactics> TacticWindows => _player.Experiments.LeagueTacticsEnabled ? _visit.Tactics : [];

    async Task RunChecks()
    {
        // the keys belong to the panels now
        SkipArea.IsEnabled = false;
        await CheckForFreeKickInterruption();
        // Cleared before the panels, so that the answer to an earlier one can't end the visit now.
        _seasonInterruptionNeeded = false;
        if (_player.Experiments.InjuryEnabled) await CheckForInjury();
        if (_player.Experiments.StaminaEnabled && !_seasonInterruptionNeeded) await CheckForLowStamina();
        // Ended tactics go before new ones are asked for: one window may start at the match where
        // another runs out, and the other order would wipe the fresh choice.
        CheckForEndOfTactics();
        await CheckForNewTactics();
    }

    void ShowFreeKickTarget()
    {
        // Introduce calls this for each match, after CountMatch has run. The flag lets the target
        // come in once.
        if (_freeKickTargetShown || !_player.Experiments.LeaguesFreeKickEnabled || _visit.Drill is not { } drill || _visit.PlayedMatches <= 1) return;
        _freeKickTargetShown = true;
        Track.ShowFreeKick();
        if (Track.CurrentProgress >= drill.TargetPoints) Track.CompleteFreeKick();
    }

    /// <summary>
    /// StartSeason sets _canTriggerFreeKick only if there is a drill, so Drill isn't null once the
    /// first test has passed. Points that the track doesn't show yet go in as comingPoints: 8 on
    /// the track and 3 to come reach a target of 10.
    /// </summary>
    bool IsFreeKickDue(int comingPoints = 0) => _canTriggerFreeKick && Track.CurrentProgress + comingPoints >= _visit.Drill!.TargetPoints;

    Task<BackendAnswer<List<Bundle>>> RequestFreeKick() => _queries.Send(new GetFreeKickInterruptionRewardQuery(_leagues.SelectedLeagueId));

    /// <summary>One that the server doesn't grant is asked for again after the next match.</summary>
    async Task CheckForFreeKickInterruption()
    {
        if (!IsFreeKickDue()) return;
        var answer = await (_freeKickRequest ?? RequestFreeKick()).WaitAsync(_token);
        if (answer is not { Data: [_, ..] prize, Errors.Count: <= 1 }) return;
        (_canTriggerFreeKick, _pauseSeason) = (false, true);
        Track.CompleteFreeKick();
        _freeKickRewardData = RewardUtils.GetRewardData(prize, pendingReward: null, fromLeagueFreeKick: true);
        // Stored before the popup opens, so that StartSeason can read the prize back if this visit
        // ends before the summary.
        _stored.SetFreeKick(_visit.Progression.Id, _freeKickRewardData);
        _bars.TopBarState.Value = BarsState.Squad;

        var popup = await _views.ShowViewAsync<FreeKickInterruptionPopup>(EViewKey.FreeKickInterruptionPopup, _token);
        popup?.ReceiveRewardInfos(prize, _visit.Drill!.TargetPoints);
        // A popup that is null counts as closed, or the season would wait for a view that never
        // came.
        await Until(() => !_pauseSeason || popup is not { IsOpen: true });
        _pauseSeason = false;
        await _views.DestroyViewAsync(EViewKey.FreeKickInterruptionPopup);
        _seasonBoost = _visit.Progression.SeasonStatBoost;
        // a boost from the last match must not stay with the next season
        if (_visit.IsLastMatch) RefreshLeagueProgressions();
    }

    async Task CheckForInjury()
    {
        if (_injured is not { } injured) return;
        // Taken out before the first wait, so that one injury is told once.
        _injured = null;
        SkipArea.IsEnabled = true;
        await Task.WhenAll(Result.ShowInjury(injured.CardData.CardName, _reel), WaitForSkippableDuration(DelayAfterInjury));
        (SkipArea.IsEnabled, _interruptionAnswered) = (false, false);
        // Held until the method returns, and so through the wait for the answer as well.
        using var free = _bars.TopBarEventVisibility.Borrow(false);
        await InjuryPanel.Open(injured);
        await Until(() => _interruptionAnswered);
    }

    async Task CheckForLowStamina()
    {
        // Without a squad the threshold is null, which differs from Low, so nothing is asked.
        if (_previouslyShowedLowStamina || _visit.IsLastMatch || _player.GetPlayerSquad()?.TeamStaminaThreshold != StaminaThreshold.Low) return;
        (_previouslyShowedLowStamina, _interruptionAnswered) = (true, false);
        using var free = _bars.TopBarEventVisibility.Borrow(false);
        LowStaminaPanel.Open();
        await Until(() => _interruptionAnswered);
    }

    void OnSeasonInterruptionNeeded(LeagueSeasonInterruptionEvent answer)
    {
        RefreshLeagueProgressions();
        _season.RefreshFootballers();
        (_interruptionAnswered, _seasonInterruptionNeeded) = (true, answer.IsInterruptionNeeded);
    }

    /// <summary>A visit may begin in the middle of a tactic's matches.</summary>
    void TakeUpTactics()
    {
        // A window at match 3 with a duration of 2 covers 3 and 4 played matches, but not 5. If
        // windows overlap, the later one in the list wins.
        var window = TacticWindows.LastOrDefault(one => one.MatchNumber <= _visit.PlayedMatches && _visit.PlayedMatches < one.MatchNumber + one.ImpactDuration);
        (_seasonBoost, _opponentTactic) = (_visit.Progression.SeasonStatBoost, window?.ChosenOpponentTactic);
        _visit.Progression.PlayerChosenTactic = _playerTactic = window?.ChosenPlayerTactic;
        ShowBoostedStats();
    }

    void CheckForEndOfTactics()
    {
        // The same window ends when 5 matches have been played, as 3 + 2 = 5. The first comparison
        // keeps a window with a duration of 0 from ending at the match where it starts.
        if (!TacticWindows.Any(window => window.MatchNumber < _visit.PlayedMatches && window.MatchNumber + window.ImpactDuration == _visit.PlayedMatches)) return;
        _visit.Progression.PlayerChosenTactic = _playerTactic = _opponentTactic = null;
        ShowBoostedStats();
    }

    async Task CheckForNewTactics()
    {
        foreach (var window in TacticWindows.Where(window => window.MatchNumber == _visit.PlayedMatches))
        {
            var chosen = await TacticsPanel.StartTacticsFlow(window, _visit.Progression.Id, window.MatchNumber, _visit.Progression).WaitAsync(_token);
            _opponentTactic = window.ChosenOpponentTactic;
            // When no tactic is chosen, the player's current one stays in place.
            if (chosen != null) _playerTactic = new(chosen.Name, chosen.NameLocaKey, chosen.TeamStatModifier);
        }
    }

    /// <summary>The top bar forgets a boost whenever the squad is fetched, so each match tells it again.</summary>
    void ShowBoostedStats()
    {
        // The plain stats go out first and the boosts after them, since the bar drops its boost
        // when it gets new stats.
        _bus.Publish(new UpdateTopBarStats(_player.GetSquadTeamStats(), _player.GetPlayerTotalActiveTraitsCount(), UpdateStamina: false));
        _bus.Publish(TeamBoosts.ForTopBar(_player, _seasonBoost, _playerTactic?.TeamStatModifier));
        _bus.Publish(TeamBoosts.Markers(_playerTactic?.TeamStatModifier));
    }
}
