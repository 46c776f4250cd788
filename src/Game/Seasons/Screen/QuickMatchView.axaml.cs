/*
 * Opens and closes the season's screen and gives its other parts what they share: the reel, the
 * flow, the league's visuals and a cancellation token. OnInjected makes the reel, then OnOpenAsync
 * makes the token and the flow, subscribes to the bus, dresses the screen and starts the season in
 * the background. From there the flow drives the screen through ISeasonScreen, while the buttons
 * here change the speed or ask the flow to leave. OnCloseAsync undoes what opening has set up. The
 * waits made through Until end with the token.
 */
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Events;
using Velmora.Game.Framework;
using Velmora.Game.Leagues;
using Velmora.Game.PlayerStore;
using Velmora.Game.Rewards;
using Velmora.Game.UI;

namespace Velmora.Game.Seasons;

/// <summary>The screen on which a season is played. It shows what the <see cref="SeasonFlow"/> of the present visit tells it to.</summary>
public partial class QuickMatchView : VelmoraBaseView, ISeasonScreen
{
    /// <summary>Seconds that the server may take before the player is told that he is waiting for it.</summary>
    const double SilentWait = 0.8;

    [Inject] readonly Func<ISeasonScreen, CancellationToken, SeasonFlow> _begin = null!;
    [Inject] readonly QuickMatchService _season = null!;
    [Inject] readonly QuickMatchVisualConfig _config = null!;
    [Inject] readonly LeagueService _leagues = null!;
    [Inject] readonly PlayerManager _player = null!;
    [Inject] readonly BarsService _bars = null!;
    [Inject] readonly VersusEventService _versus = null!;
    [Inject] readonly StageEventService _stage = null!;
    [Inject] readonly IViewService _views = null!;
    [Inject] readonly ISceneObjectInstantiator _instantiator = null!;
    [Inject] readonly ScreenUtility _screen = null!;
    [Inject] readonly SoundPlayer _sounds = null!;
    [Inject] readonly HapticManager _haptics = null!;
    [Inject] readonly Frames _frames = null!;
    [Inject] readonly Bus _bus = null!;

    readonly Bag _subscriptions = new();
    /// <summary>
    /// May be completed before the season begins to play, since the flow is given the task and not
    /// the call. TrySetResult makes a second call harmless.
    /// </summary>
    readonly TaskCompletionSource _transitionEnded = new();

    /// <summary>
    /// These are null until the screen has been set up: the reel comes with injection, the flow and
    /// the visuals with opening.
    /// </summary>
    SeasonReel _reel = null!;
    SeasonFlow _flow = null!;
    QuickMatchVisualConfig.VisualConfig _visuals = null!;
    EndOfSeasonPanelBase? _summary;

    /// <summary>Ends the visit's steps when the screen closes or the leagues are left.</summary>
    CancellationToken _token;

    public QuickMatchView() => InitializeComponent();

    /// <summary>
    /// The order matters: KeepsResult takes each value below PostMatch as a match not yet shown to
    /// its end.
    /// </summary>
    public enum State
    {
        StartOfSeason = 0,
        PreMatch = 1,
        Match = 2,
        PostMatch = 3,
        EndOfSeason = 4,
    }

    public State CurrentState { get; private set; }

    /// <summary>The server has decided a match, or is about to, that hasn't been shown to its end.</summary>
    public bool KeepsResult => CurrentState < State.PostMatch || _season.IsFetching;

    /// <summary>
    /// Null while the top bar isn't there, so callers must allow for that.
    /// </summary>
    TopBarView? TopBar => _views.TryGetView<TopBarView>(EViewKey.TopBar, out var bar) ? bar : null;

    bool HasActiveEvent => _versus.GetActiveEventSelectedSide() != TeamSide.None;

    /// <summary>The ball that rolls into the season has passed: the first match can be introduced.</summary>
    public void OnVideoTransitionEnded() => _transitionEnded.TrySetResult();

    public void ShowSeason()
    {
        if (_season.CurrentSeasonData is not { } season) return;
        LeagueName.Text = $"{Terms.Get(season.LeagueConfig.FullNameLocalizationTerm)} · {Terms.Get("Leagues/Menu/Tier_Number", ("PARAM_VALUE", season.TierConfig.TierNumber))}";
        ShowMatchesLeft(season.CurrentMatchIndex);
        Track.Init();
    }

    public async Task WaitFor(Task answer)
    {
        var late = _frames.GameTime + SilentWait;
        // The second task also watches the answer, so it doesn't linger when the answer comes
        // early. An answer within 0.8 seconds never brings up the spinner.
        await Task.WhenAny(answer, Until(() => answer.IsCompleted || _frames.GameTime >= late));
        Spinner.IsVisible = !answer.IsCompleted;
        await answer.WaitAsync(_token);
        // WaitAsync on a task that has already completed doesn't look at the token, so a visit
        // that has ended is caught here.
        _token.ThrowIfCancellationRequested();
        Spinner.IsVisible = false;
    }

    protected override void OnInjected()
    {
        _reel = new(this, _frames);
        SkipArea.OnTap += OnTapToSkip;
        Course.MinutePlayed += Scoreboard.ShowMinute;
        BackToSquad.Click += (_, _) => Leave();
        Speed.Click += (_, _) => On2XClicked();
    }

    protected override async Task OnOpenAsync(CancellationToken token)
    {
        // The flow takes this token, and the handlers set up by Listen use the flow, so the three
        // steps must keep their order.
        _token = CancellationTokenSource.CreateLinkedTokenSource(CloseCancellationToken, _season.Lifetime).Token;
        _flow = _begin(this, _token);
        _screen.SetNeverSleepTimeout();
        _bars.TopBarInteractivity.Value = false;
        Listen();
        Dress();
        await base.OnOpenAsync(token);
        // The season runs detached, so opening doesn't wait for it to be played. If the visit was
        // cancelled while the screen opened, nothing is started. When only the rewards of an ended
        // season are due, the summary is shown straight away.
        if (!_token.IsCancellationRequested) Detached.Run(_leagues.RewardsExitEndOfSeason ? _flow.ShowSummary : PlaySeason);
    }

    protected override Task OnCloseAsync(bool isInstant, CancellationToken token)
    {
        _screen.SetSystemSleepTimeout();
        _sounds.Post("AUE_QUICKMATCH_CROWD_LOOP_STOP");
        _subscriptions.Dispose();
        (_bars.TopBarInteractivity.Value, _bars.TopBarEventVisibility.Value) = (true, false);
        _stageCurrency?.Dispose();
        _flow.Close();
        // The base's closing is started here, but its task is only handed back after the match and
        // the summary have been dealt with.
        var closing = base.OnCloseAsync(isInstant, token);
        _season.ForceCloseMatch();
        _summary?.Dispose();
        return closing;
    }

    Task PlaySeason()
    {
        _sounds.Post("AUE_QUICKMATCH_CROWD_KICKOFF");
        _sounds.Post("AUE_QUICKMATCH_CROWD_LOOP_START");
        return _flow.Play(_transitionEnded.Task);
    }

    void Listen()
    {
        // Until the tutorial is completed, the request for stamina is ignored and the player
        // stays.
        _bus.Subscribe<ShowHideStaminaOverlayEvent>(_ =>
        {
            if (_player.GetFtueCompletionStatus()) Leave(forStamina: true);
        }).AddTo(_subscriptions);
        _bus.Subscribe<FtueCardPackOpeningEvent>(_ => ShowPackDialog()).AddTo(_subscriptions);
        _bus.Subscribe<StartFtueCollectionSetEvent>(_ => HideDialog()).AddTo(_subscriptions);
        // Releases WaitForTutorialStory, which holds back the first match until this flag falls.
        _bus.Subscribe<FtueLeagueMatchStoryEndedEvent>(_ => _waitsForStory = false).AddTo(_subscriptions);
    }

    /// <summary>In the colours of the league, and of the player's side in a versus event.</summary>
    void Dress()
    {
        var league = _leagues.CurrentLeague;
        _visuals = _config.GetVisualConfigForLeague(league?.Name);
        Ground.Club = _visuals.Backgrounds[0];
        Spinner.IsVisible = false;
        SetSpeed(1);
        if (league != null) Detached.Run(() => Task.WhenAll(Ball.SetMaterial(league.CountryCode), Course.Ball.SetMaterial(league.CountryCode)));
        if (HasActiveEvent) TopBar?.SetCurrentEventImages();
        // The assignment inside the call gives the heading and the top bar the same value, so they
        // can't disagree about whether the event is shown.
        Heading.Classes.Set("besideEvent", _bars.TopBarEventVisibility.Value = HasActiveEvent && TopBar != null);
        if (!_leagues.RewardsExitEndOfSeason) ShowSeason();
    }

    /// <summary>
    /// Ten matches with four played leave six. The season's data must be there.
    /// </summary>
    void ShowMatchesLeft(int played) => MatchesLeft.SetTerm("Leagues/Descriptions/Match_Remaining", ("0", _season.CurrentSeasonData!.TotalMatchesToPlay - played));

    /// <summary>Nobody changes his eleven for a match that doesn't come, nor in the tutorial.</summary>
    void AllowLeaving(bool isAllowed)
    {
        // Once the player has asked to leave, a later call with true can't enable the buttons
        // again.
        isAllowed &= !_flow.IsLeaving;
        BackToSquad.IsEnabled = isAllowed && !_flow.Visit.IsLastMatch && _player.GetFtueCompletionStatus();
        TopBar?.ForceStaminaButtonInteractivity(isAllowed);
    }

    /// <summary>The match is played to its end first.</summary>
    void Leave(bool forStamina = false)
    {
        _flow.Leave(forStamina);
        AllowLeaving(false);
        BackToSquadText.SetTerm("Leagues/BTN/Leaving");
        _sounds.Post("AUE_QUICKMATCH_CROWD_LOOP_STOP");
        // The button that was pressed is now disabled, so the screen takes the focus and goes on
        // receiving the keys.
        Focus();
    }

    void On2XClicked()
    {
        SetSpeed(_reel.Speed == 1 ? 2 : 1);
        // after a click the space bar goes on hurrying
        if (!Speed.Classes.Contains(":focus-visible")) Focus();
    }

    void SetSpeed(double speed)
    {
        // The reel reads its speed on each frame, so clips that are already running change pace
        // too.
        _reel.Speed = speed;
        SpeedText.SetTerm(speed == 1 ? "Leagues/Summary/Speed_Normal" : "Leagues/Summary/Speed_Double");
    }

    /// <summary>
    /// A condition that already holds costs no frame, and then the token isn't looked at either.
    /// </summary>
    Task Until(Func<bool> condition) => condition() ? Task.CompletedTask : _frames.Until(condition, _token);
}
