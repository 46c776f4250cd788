/*
 * Shows the panels and popups that a season can need between matches and at its end, and hands the
 * player's answers back to the caller. The ISeasonScreen methods can be reached only through that
 * interface; each opens its view, and those that need an answer return it as a task. Interrupt
 * builds a panel and lays it over the screen, and the panel properties keep what it built for
 * later use.
 */
using Avalonia.Controls;
using Avalonia.Layout;
using Velmora.Game.Backend;
using Velmora.Game.Framework;
using Velmora.Game.Leagues;
using Velmora.Game.UI;

namespace Velmora.Game.Seasons;

/// <summary>What lies over the screen between two matches, and after the last.</summary>
public partial class QuickMatchView
{
    const double DelayAfterInjury = 3;

    QuickMatchTacticsPanel TacticsPanel => field ??= Interrupt<QuickMatchTacticsPanel>();
    LeagueInjuryPanel InjuryPanel => field ??= Interrupt<LeagueInjuryPanel>();
    LeagueLowStaminaPanel LowStaminaPanel => field ??= Interrupt<LeagueLowStaminaPanel>();
    /// <summary>
    /// The experiment is read on first use, and the panel chosen then stays.
    /// </summary>
    EndOfSeasonPanelBase Summary => _summary ??= _player.Experiments.FeedbackImprovementsEnabled ? Interrupt<EndOfSeasonPanelV2>() : Interrupt<EndOfSeasonPanel>();

    async Task ISeasonScreen.TakeFreeKick(ShootingDrillSlots corners, List<Bundle> won, int points)
    {
        Track.CompleteFreeKick();
        _bars.TopBarState.Value = BarsState.Squad;
        if (await _views.ShowViewAsync<FreeKickInterruptionPopup>(EViewKey.FreeKickInterruptionPopup, _token) is not { } popup) return;
        try
        {
            await popup.StartFreeKick(corners, won, points).WaitAsync(_token);
        }
        finally
        {
            // Also runs when the token cancels the wait, so the popup doesn't outlive the visit.
            await _views.DestroyViewAsync(popup);
        }
    }

    async Task ISeasonScreen.TellInjury(UserFootballer injured)
    {
        SkipArea.IsEnabled = true;
        // Goes on when both the animation and the delay have ended. The skip area is on just for
        // this time, and off again before the panel opens.
        await Task.WhenAll(Result.ShowInjury(injured.CardData.CardName, _reel), WaitForSkippableDuration(DelayAfterInjury));
        SkipArea.IsEnabled = false;
        using var free = _bars.TopBarEventVisibility.Borrow(false);
        await InjuryPanel.Open(injured, _flow.Visit.IsLastMatch).WaitAsync(_token);
    }

    async Task<bool> ISeasonScreen.AskAboutTiredLegs()
    {
        using var free = _bars.TopBarEventVisibility.Borrow(false);
        // The await matters: returning the task itself would give the event bar back before the
        // player has answered.
        return await LowStaminaPanel.Open().WaitAsync(_token);
    }

    Task<AvailableTacticsForPlayer?> ISeasonScreen.AskForTactic(OpponentTactics window) =>
        TacticsPanel.StartTacticsFlow(window, _flow.Visit.Progression.Id, _flow.Visit.Boost).WaitAsync(_token);

    async Task<bool> ISeasonScreen.AnnounceLeague(int leagueId)
    {
        _sounds.Post("AUE_UI_LEAGUES_ENDOFSEASON_FULL");
        MatchDay.IsVisible = _bars.TopBarVisibility.Value = false;
        var choice = new TaskCompletionSource<bool>();
        // The answer comes through the callback, so the completion source turns it into something
        // to await. Init's own task runs detached.
        Detached.Run(() => Interrupt<LeagueUnlockedPanel>().Init(leagueId, (_, goesThere) => choice.SetResult(goesThere)));
        return await choice.Task.WaitAsync(_token);
    }

    Task<bool> ISeasonScreen.ShowSummary(SeasonData season, int startingPoints)
    {
        CurrentState = State.EndOfSeason;
        MatchDay.IsVisible = Track.IsVisible = SkipArea.IsEnabled = _bars.TopBarVisibility.Value = _bars.TopBarEventVisibility.Value = false;
        _bars.TopBarState.Value = BarsState.Squad;
        // on the upper edge of Continue: no word lies below it
        (Note.HorizontalAlignment, Note.Margin) = (HorizontalAlignment.Center, new(0, 0, 0, 198));
        return Summary.Init(season, startingPoints);
    }

    /// <summary>What many seasons never show is built when it is needed: the screen opens sooner.</summary>
    T Interrupt<T>() where T : Control, new()
    {
        // Builds a new panel on each call and never removes it here, so a caller that shows one
        // repeatedly has to keep it.
        var panel = _instantiator.Instantiate<T>();
        Interruptions.Children.Add(panel);
        return panel;
    }
}
