/*
 * Starts a season from the squad and leads back out of it when a bus event reports its end or a
 * break. OnPlayAsync creates the season, opens its screen behind the ball transition and takes the
 * squad down. A break returns to the squad; an end leads to the next league, the main menu or,
 * during the tutorial, the squad. _isPlayPressed blocks a second start until the squad is opened
 * again.
 */
using Velmora.Game.Backend;
using Velmora.Game.Daily;
using Velmora.Game.Framework;
using Velmora.Game.Matches;
using Velmora.Game.Seasons;
using Velmora.Game.Tutorial;
using Velmora.Game.UI;

namespace Velmora.Game.Leagues;

/// <summary>Into a season, and the ways out of it.</summary>
public sealed partial class QuickMatchGameState
{
    [Inject] readonly ClubProgressionService _club = null!;
    [Inject] readonly ClientGameStateService _clientState = null!;
    [Inject] readonly DynamicFtueService _tutorial = null!;

    /// <summary>
    /// Resolved from the mode's scope in OnLoadAsync, so it is null until then.
    /// </summary>
    QuickMatchService _season = null!;

    /// <summary>
    /// Numbers other than 2 and 3 give the first mode: 1 does, and so would 4.
    /// </summary>
    public static GameMode GetTutorialGameMode(int season) => season switch
    {
        2 => GameMode.FTUE_GAME_2,
        3 => GameMode.FTUE_GAME_3,
        _ => GameMode.FTUE_GAME_1,
    };

    /// <summary>Home's Play passes the squad by.</summary>
    async Task PlayAtOnce()
    {
        // Used up here: left in place, its redirect could start a season again at a later entry.
        _leagues.QuickMatchGameStateInfo = null;
        _bars.TopBarVisibility.Value = _bars.TabBarVisibility.Value = false;
        TellTopBar();
        await ProcessLeagueOnboardingStory(isReplay: false);
        await OnPlayAsync();
    }

    async Task OnPlayAsync()
    {
        // Nothing is awaited between this check and the setting of the flag, so a second press
        // ends here.
        if (_isPlayPressed || !IsActive || _tutorial.HoldsSeasonBack) return;
        var visit = _visit.Token;
        InitializeNewSeason();
        (_isPlayPressed, _isLeagueSelected) = (true, false);
        _player.FlagPlayerSquadsToRefresh([.. _player.GetFootballerSquad().Select(footballer => footballer.FootballerId)]);
        var ball = await _views.ShowViewAsync<VFXFootballTransitionView>(EViewKey.VideoTransitionQuickMatch, visit);
        if (ball != null) await ball.SetMaterial(_leagues.CurrentLeague?.CountryCode ?? "");
        // Without a transition view it completes at once, or the detached task below would wait
        // forever.
        var hasPassed = new TaskCompletionSource();
        if (ball != null) ball.PlayVFX(hasPassed.SetResult);
        else hasPassed.SetResult();
        await _views.ShowViewAsync(EViewKey.QuickMatchExperience, visit);
        // Detached, so that the squad can be taken down while the ball still plays.
        Detached.Run(async () =>
        {
            await hasPassed.Task;
            await OnVideoTransitionEnded();
        });
        // a season that couldn't begin may have led back to the squad already
        if (_isPlayPressed) await DestroySquadBuilding();
        Detached.Run(TellAnalytics);
    }

    void InitializeNewSeason() =>
        _season.CreateSeasonAndSetAsCurrent(_leagues.SelectedLeagueId, _leagues.GetCurrentTierIdForLeague(_leagues.SelectedLeagueId, isUnlocked: true));

    Task OnVideoTransitionEnded()
    {
        if (_views.TryGetView<QuickMatchView>(EViewKey.QuickMatchExperience, out var season)) season.OnVideoTransitionEnded();
        return _views.HideViewAsync(EViewKey.VideoTransitionQuickMatch);
    }

    async Task TellAnalytics()
    {
        var mode = GameMode.LEAGUES;
        // A stored 2 with the tutorial unfinished gives FTUE_GAME_2; no stored state, or 0, leaves
        // LEAGUES.
        if (await _clientState.GetClientGameState() is { FtueCurrentMatch: >= 1 and var season } && !_player.GetFtueCompletionStatus())
        {
            _tutorial.SetCurrentSeason(season);
            mode = GetTutorialGameMode(season);
        }
        _bus.Publish(new PlayMatchAnalyticEvent(mode, _squad.GetSquadEntryPointName(), LeagueName: _leagues.CurrentLeague?.Name));
        _bus.Publish(new MatchStartedAnalyticEvent(_squad.GetSquadOverall(), _squad.GetSquadStamina()));
    }

    async Task OnLeagueSubInitiated(LeagueSubInitiatedEvent leaving)
    {
        _player.JustGainedXp = true;
        await BackToSquad(leaving.TriggerStaminaPanel);
    }

    async Task OnSeasonFinished(LeagueSeasonEndedEvent end)
    {
        _player.JustGainedXp = true;
        var level = CheckClubLevel();
        // below the summary the player is told that he waits
        if (_views.TryGetView<QuickMatchView>(EViewKey.QuickMatchExperience, out var season) && season.IsOpen) await season.WaitFor(level);
        // Throws when the mode has been left meanwhile, so that a late answer can't change the
        // state; an error of the club check also surfaces here.
        await level.WaitAsync(_visit.Token);
        // a prestige reward that opens a league ends the season from there
        Detached.Run(() => _views.DestroyViewAsync(EViewKey.LeagueRewards));
        if (end.GoingToNextLeague) await OnLeagueSquadBuildingClose();
        else if (_player.GetFtueCompletionStatus()) await _states.SetStateAsync(EGameState.MainMenu);
        else
        {
            // BackToSquad decides for itself whether the season's screen goes, hence the return
            // before the line that destroys it.
            await BackToSquad(end.TriggerStaminaPanel);
            return;
        }
        await _views.DestroyViewAsync(EViewKey.QuickMatchExperience);
    }

    async Task BackToSquad(bool triggerStaminaPanel)
    {
        // Opening clears _isPlayPressed first, so if it is set afterwards, a new season has begun
        // and needs the screen.
        await OpenSquadBuildingAsync(triggerStaminaPanel);
        // Play may have been pressed again while the squad was still opening
        if (!_isPlayPressed) await _views.DestroyViewAsync(EViewKey.QuickMatchExperience);
    }

    async Task CheckClubLevel()
    {
        await _club.FetchUserClubProgression();
        if (!_club.HasLevelUp()) return;
        _bus.Publish(new ClubRankedUpAnalyticEvent(_club.UserClubProgression!.Level));
        _bus.Publish(new ClubProgressionViewOpenedAnalyticEvent("Redirect"));
    }
}
