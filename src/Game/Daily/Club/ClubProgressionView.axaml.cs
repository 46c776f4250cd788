/*
 * Shows the club's levels as a road, lets the player claim their rewards, and presents a league
 * that a claim unlocks. Opening builds the steps from ClubProgressionService and subscribes to the
 * events that call Refresh, which writes the claimed marks into the steps and updates the visible
 * cells. A press runs Claim, which holds _claiming until all that follows has ended; for a league
 * it goes on through Welcome and ShowUnlockedLeague to the main menu. The closing event comes from
 * Leave, or from OnCloseAsync when Leave has not run.
 */
using Avalonia;
using Avalonia.Controls;
using R3;
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Framework;
using Velmora.Game.Leagues;
using Velmora.Game.PlayerStore;
using Velmora.Game.Rewards;
using Velmora.Game.Tutorial;
using Velmora.Game.UI;

namespace Velmora.Game.Daily;

/// <summary>The club's road: all its levels from the bottom up, each with its reward, and where the club stands among them.</summary>
public partial class ClubProgressionView : VelmoraBaseView
{
    /// <summary>
    /// Counted from 1, as the player sees levels, so the step that belongs to it has the id 2.
    /// </summary>
    const int EnglandLevel = 3;

    [Inject] readonly ClubProgressionService _club = null!;
    [Inject] readonly RewardsService _rewards = null!;
    [Inject] readonly LeagueService _leagues = null!;
    [Inject] readonly PlayerManager _player = null!;
    [Inject] readonly OnBoardingService _stories = null!;
    [Inject] readonly BarsService _bars = null!;
    [Inject] readonly IViewService _views = null!;
    [Inject] readonly ISceneObjectInstantiator _instantiator = null!;
    [Inject] readonly SoundPlayer _sounds = null!;
    [Inject] readonly Frames _frames = null!;
    [Inject] readonly Bus _bus = null!;

    /// <summary>The highest first.</summary>
    List<ClubStep> _steps = [];
    /// <summary>
    /// Null when no claim is under way. While set, it blocks a second claim, disables Close and
    /// makes Refresh show this step as claimed before the server has answered.
    /// </summary>
    ClubStep? _claiming;
    /// <summary>
    /// Set by Leave so that OnCloseAsync doesn't publish the closing event a second time; each
    /// opening resets it.
    /// </summary>
    bool _closedByButton;

    public ClubProgressionView() => InitializeComponent();

    /// <summary>Up to the end of what follows: a new league is shown, and leads home.</summary>
    public bool IsClaiming => _claiming != null;

    int SupportersCount => _club.UserClubProgression?.SupportersCount ?? 0;

    IEnumerable<ClubStepCell> Cells => Steps.Children.OfType<ClubStepCell>().Where(cell => cell.IsVisible);

    /// <summary>Where the tutorial points at, while the club is no further and the step is in sight.</summary>
    public Button? GetEnglandLeagueButton() =>
        _club.UserClubProgression?.Level > EnglandLevel ? null : Cells.FirstOrDefault(cell => cell.Shown?.Level.Id == EnglandLevel - 1)?.ClaimButton;

    protected override void OnInjected()
    {
        Ground.Club = _player.GetUserClub()?.CrestId ?? "";
        UnlockedLeague.OfferNoChoice();
        Close.Click += (_, _) => Leave();
        Info.Click += (_, _) => Detached.Run(() => _stories.StartOnBoardingAsync(EOnBoarding.ClubProgression, forced: true));
        Supporters.Click += (_, _) => Tooltip.IsVisible = true;
        CloseTooltip.Click += (_, _) => Tooltip.IsVisible = false;
        Tooltip.PointerReleased += (_, _) => Tooltip.IsVisible = false;
    }

    protected override Task OnOpenAsync(CancellationToken token)
    {
        _sounds.Post("AUE_UI_GLOBAL_TEXTAPPEAR");
        (_closedByButton, _club.HasSeenClubProgressionView) = (false, true);
        // Both subscriptions end with CloseCancellationToken. Each opening subscribes anew, so
        // without this they would pile up and refresh several times for one event.
        _bus.Subscribe<GetPendingRewardsEvent>(_ => Refresh()).RegisterTo(CloseCancellationToken);
        _bus.Subscribe<NewClubSupportersEvent>(_ => Refresh()).RegisterTo(CloseCancellationToken);
        BuildRoad();
        // Not awaited, so the road opens with the rewards known so far; a later
        // GetPendingRewardsEvent corrects the marks.
        Detached.Run(_rewards.UpdatePendingRewards);
        return base.OnOpenAsync(token);
    }

    protected override Task OnCloseAsync(bool isInstant, CancellationToken token)
    {
        _sounds.Post("AUE_UI_REWARD_PROGRESSBAR_STOP_SILENCE");
        // When the view closes without Leave, the service must still hear of it to take the
        // present progression as the last one seen. False keeps it from changing to the main menu.
        if (!_closedByButton) _bus.Publish(new OnCloseClubProgressionEvent(IsFromCloseButton: false));
        return base.OnCloseAsync(isInstant, token);
    }

    /// <summary>
    /// Asks for the main menu through the closing event, which ClubProgressionService answers with
    /// a state change. A second press finds the flag set and does nothing.
    /// </summary>
    void Leave()
    {
        if (_closedByButton) return;
        _sounds.Post("AUE_UI_REWARD_PROGRESSBAR_STOP");
        _closedByButton = true;
        _bus.Publish(new OnCloseClubProgressionEvent(IsFromCloseButton: true));
    }

    void BuildRoad()
    {
        // CreateStep gives null for a level without a reward preview, and OfType drops it, so an
        // index in _steps can't be taken for a level id.
        _steps = [.. _club.ClubLevels.Select(CreateStep).OfType<ClubStep>().Reverse()];
        // Must come before Steps.Show, because a cell derives its first state from the IsClaimed
        // that is set here.
        Refresh();
        Steps.Show(_steps, _instantiator.Instantiate<ClubStepCell>, (cell, step) => cell.Show(step, SupportersCount));
        // ScrollToLevel counts from 1 and ids from 0, so 5 asks for id 4; -1 means the club's own
        // id, or 0 without a progression.
        var wanted = _club.ScrollToLevel == -1 ? _club.UserClubProgression?.Id ?? 0 : _club.ScrollToLevel - 1;
        // Cleared only now, because CreateStep has read it above for PlayPop; left set, it would
        // steer the next opening too.
        _club.ScrollToLevel = -1;
        // As ids fall along the list, this finds the wanted step or, if that was dropped, the next
        // lower one: for 4 among the ids 6, 5, 3, 2 it gives index 2.
        if (_steps.Count > 0) Road.SetImmediateFocus(_steps.FindIndex(step => step.Level.Id <= wanted));
    }

    ClubStep? CreateStep(ClubLevel level)
    {
        // The start has no level before it, so it has to return before the lookup at level.Id - 1
        // below.
        if (level.Id == 0) return new(level, 0, null, new() { IsClaimed = true });
        if (_rewards.GetRewardPreview(level) is not { } preview)
        {
            TinyLog.Error("Reward previewData for {0} cannot be created", level.Id);
            return null;
        }
        // The stretch begins at the threshold of the level before: with thresholds 0, 10 and 30,
        // the step of id 2 runs from 10 to 30.
        var step = new ClubStep(level, _club.ClubLevels[level.Id - 1].TotalNeededSupporters, preview.ClubProgressionRewardInfo, new()
        {
            DisplayedLevel = level.Id + 1,
            ClubSupporters = level.TotalNeededSupporters,
            RewardSprite = preview.Sprite,
            RewardCardPackStickerSprite = preview.CardPackSticker,
            Value = preview.Label,
            ClaimSoundEvent = preview.ClaimSoundEvent,
            PlayPop = _club.ScrollToLevel == level.Id + 1,
        });
        step.Look.ClaimLevelRewardsAction = place => Detached.Run(() => Claim(step, place));
        if (_leagues.Config.FindLeagueConfig(step.League ?? -1) is { } league)
            (step.Look.UnlockableLeagueCountryCode, step.Look.Value) = (league.CountryCode, Terms.Get(league.FullNameLocalizationTerm));
        return step;
    }

    void Refresh()
    {
        Close.IsEnabled = _claiming == null;
        SupportersText.SetTerm("ClubProgression/Current_Supporters", ("PARAM_VALUE", DataUtil.ToAmountText(SupportersCount)));
        foreach (var step in _steps) step.Look.IsClaimed = step == _claiming || _rewards.IsRewardClaimed(step.Level);
        foreach (var cell in Cells) cell.Update(SupportersCount, animate: true);
    }

    /// <summary>The tick answers the press at once, and goes again when the server doesn't give the reward.</summary>
    async Task Claim(ClubStep step, Point place)
    {
        // Checked before the first await, so that a double press sends one claim. With 25
        // supporters a step that needs 30 is Locked, and the press ends here.
        if (_claiming != null || step.StateAt(SupportersCount) != ClubProgressionRewardUI.State.Claimable) return;
        _claiming = step;
        try
        {
            if (step.Look.ClaimSoundEvent is { } sound) _sounds.Post(sound);
            Refresh();
            Detached.Run(() => Road.SetFocus(_steps.IndexOf(step), Durations.Reveal));
            // A league doesn't fly from the pressed place, since Welcome presents it instead.
            var showing = step.League != null ? Showing.Nothing : Showing.FlyFrom(place);
            var claim = await _rewards.ClaimRewardClubProgression(step.Level, showing);
            if (step.League is not { } league) return;
            // only the answer may have been lost: the list tells, and where that fails too, home asks for the league
            if (!claim.Success && !await _rewards.UpdatePendingRewards()) _leagues.LastUnlockedLeagueId = league;
            else if (claim.Success || _rewards.IsRewardClaimed(step.Level)) await Welcome(league);
        }
        finally
        {
            // Reached on every way out, also when closing cancels the wait for the league, so that
            // a later claim isn't blocked.
            _claiming = null;
            if (IsOpen) Refresh();
        }
    }

    /// <summary>The new league presents itself while its data comes, tells its story once, and waits at home.</summary>
    async Task Welcome(int leagueId)
    {
        _leagues.LastUnlockedLeagueId = leagueId;
        // Started before the presentation and awaited inside it, so the data loads while the
        // player looks. If the view has closed by now, the refresh runs on alone.
        var refresh = _leagues.RefreshLeagueAfterUnlock(leagueId);
        if (!IsOpen) return;
        await ShowUnlockedLeague(leagueId, refresh, CloseCancellationToken);
        if (IsOpen) _bus.Publish(new GameStateChangeEvent(EGameState.MainMenu));
    }

    /// <summary>It stands there until its story covers it.</summary>
    async Task ShowUnlockedLeague(int leagueId, Task refresh, CancellationToken token)
    {
        // The top bar stays hidden until this method ends, and comes back even when the token
        // cancels a wait.
        using var topBar = _bars.TopBarVisibility.Borrow(false);
        var answer = new TaskCompletionSource();
        UnlockedLeague.IsVisible = true;
        Detached.Run(() => UnlockedLeague.Init(leagueId, (_, _) => answer.TrySetResult()));
        await answer.Task.WaitAsync(token);
        // The loading sign appears only if the player has answered before the league's data is
        // there.
        Loading.IsVisible = !refresh.IsCompleted;
        await refresh;
        await _player.RefreshPlayerSquad();
        Loading.IsVisible = false;
        // Without a config, or with the story already seen, this is a finished task, and the wait
        // below ends at once.
        var story = _leagues.Config.FindLeagueConfig(leagueId) is { } league && !_stories.HasSeenLeagueStory(leagueId) ? _stories.PlayLeagueStory(league) : Task.CompletedTask;
        // its pictures take a while
        await _frames.Until(() => story.IsCompleted || _views.IsOpen(EViewKey.OnBoarding), token);
        UnlockedLeague.IsVisible = false;
        await story;
    }
}
