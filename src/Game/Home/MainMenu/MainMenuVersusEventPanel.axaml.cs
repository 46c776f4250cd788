/*
 * Draws the versus event's state, score and countdown, and opens the event when tapped. OnInjected
 * fetches the points gained once and calls PrepContent, which works out the state to show and
 * passes on to ShowSides, SetProgress and ShowAddScore. PrepContent runs again on each
 * RenewedEvent and as the timer's callback, so it has to set everything anew from the service.
 */
using Avalonia.Controls;
using Avalonia.Media;
using R3;
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Events;
using Velmora.Game.Framework;
using Velmora.Game.PlayerStore;

namespace Velmora.Game.Home;

/// <summary>The tug of war between the two sides of the versus event. It fills itself.</summary>
public partial class MainMenuVersusEventPanel : UserControl, IInjected
{
    const int PROGRESS_INDICATOR_MAX_SIZE = 1180;
    const double PlayerIconX = 440, SecondsOfAddScore = 5;

    [Inject] readonly VersusEventService _versus = null!;
    [Inject] readonly PlayerManager _player = null!;
    [Inject] readonly DateTimeUtil _time = null!;
    [Inject] readonly Frames _frames = null!;
    [Inject] readonly Bus _bus = null!;

    /// <summary>
    /// Points still to be announced. ShowAddScore sets it back to zero, which marks them as shown.
    /// </summary>
    int _playerScoreIncrease;

    public MainMenuVersusEventPanel()
    {
        InitializeComponent();
        VersusEvent.Click += (_, _) => OnPanelTouch();
    }

    public void OnInjected()
    {
        _bus.Subscribe<RenewedEvent>(_ => PrepContent()).RegisterTo(this.LifetimeToken());
        _playerScoreIncrease = _versus.PlayerSeeHomePageForPointGained();
        PrepContent();
    }

    void PrepContent()
    {
        var versus = _versus.GetActiveEvent();
        // A missing event or end time makes this comparison false, so an event without an end
        // never counts as over.
        var isOver = versus?.EndTime <= _time.GetServerTime();
        // An event that ran out while still in Default, where a side was yet to be chosen, has
        // nothing left to show and hides the panel.
        IsVisible = versus != null && !(isOver && versus.State == VersusEventState.Default);
        if (!IsVisible || versus == null || _versus.GetActiveEventConfig() is not { } edition) return;

        // The stored state can still be Active after the end time, so the clock decides here and
        // the panel turns to Ended by itself.
        var state = isOver && versus.State == VersusEventState.Active ? VersusEventState.Ended : versus.State;
        Classes.Set("choosing", state == VersusEventState.Default);
        Classes.Set("active", state == VersusEventState.Active);
        Classes.Set("ended", state == VersusEventState.Ended);
        News.IsVisible = state is VersusEventState.Default or VersusEventState.Ended;
        Timer.IsVisible = false;
        ShowSides(edition);
        if (state is VersusEventState.Active or VersusEventState.Ended) SetProgress(versus, edition);
        if (state == VersusEventState.Active && _playerScoreIncrease > 0) Detached.Run(ShowAddScore);
        // The "or" belongs to the pattern, so both states need an end time. PrepContent as the
        // callback is what moves the panel on to Ended, or hides it, when the countdown runs out.
        if (state is VersusEventState.Default or VersusEventState.Active && versus.EndTime is { } end) Timer.Init(end, PrepContent);
        Profile.Source = _player.PlayerProfilePicture ?? _player.DefaultProfilePicture;
    }

    void ShowSides(VersusEventConfig.ConfigPerEventType edition)
    {
        LeftSide.Fill = Fill.Background = new SolidColorBrush(edition.ColorOf(TeamSide.Left));
        RightSide.Fill = Track.Background = new SolidColorBrush(edition.ColorOf(TeamSide.Right));
        (LeftFace.Source, RightFace.Source) = (edition.FaceOf(TeamSide.Left), edition.FaceOf(TeamSide.Right));
    }

    /// <summary>A tie goes to the right side.</summary>
    void SetProgress(VersusEventData versus, VersusEventConfig.ConfigPerEventType edition)
    {
        // Index 0 is the left side and index 1 the right, so both teams have to be in the list, in
        // this order.
        var (left, right) = (versus.VersusEventTeams[0].CurrentPoints, versus.VersusEventTeams[1].CurrentPoints);
        WinningName.SetTerm("DueloX/DueloMain_WinningName", ("0", edition.LeaderOf(left > right ? TeamSide.Left : TeamSide.Right, versus)));
        Fill.Width = VersusStanding.GetShare(left, right) * PROGRESS_INDICATOR_MAX_SIZE;
        // The shift counts from the middle of the track. A share of 0.75 gives a width of 885, and
        // 885 - 590 puts the indicator 295 to the right; a share of 0.5 gives no shift.
        Indicator.RenderTransform = new TranslateTransform(Math.Round(Fill.Width - PROGRESS_INDICATOR_MAX_SIZE / 2), 0);
        PlayerIcon.RenderTransform = new TranslateTransform(versus.PlayerSide == TeamSide.Left ? -PlayerIconX : PlayerIconX, 0);
    }

    /// <summary>Once, however often the panel is filled anew.</summary>
    async Task ShowAddScore()
    {
        AddedPoints.SetTerm("DueloX/AddPoints", ("0", _playerScoreIncrease));
        // Cleared after the text has taken the number but before the wait, so a PrepContent during
        // those five seconds doesn't start the announcement again.
        _playerScoreIncrease = 0;
        AddScore.IsVisible = true;
        await _frames.DelayUnscaled(SecondsOfAddScore, this.LifetimeToken());
        AddScore.IsVisible = false;
    }

    void OnPanelTouch()
    {
        _bus.Publish(new EventBannerTapped());
        _bus.Publish(new GameStateChangeEvent(EGameState.VersusEvent));
    }
}
