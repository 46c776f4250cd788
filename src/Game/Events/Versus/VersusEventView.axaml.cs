/*
 * Decides which screen of the event is shown and fills it. OnInjected wires the buttons and
 * OnOpenAsync calls PrepContent, which takes event and edition from the service, draws the shared
 * parts and branches by the event's state to choice, summary or end; without a usable event it
 * exits. Later changes come back the same way: Follow on a RenewedEvent, Refresh after a new
 * query, OpenTab on the way to the summary. _state changes in SetState alone, and IsClaimingReward
 * holds back buttons and redraws that would disturb a claim.
 */
using Avalonia.Media;
using R3;
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Framework;
using Velmora.Game.Leagues;
using Velmora.Game.PlayerStore;
using Velmora.Game.Rewards;
using Velmora.Game.UI;

namespace Velmora.Game.Events;

/// <summary>The versus event: the choice of a side, the race of the two with the player's own track beside it, and the end with its prize.</summary>
public partial class VersusEventView : VelmoraBaseView
{
    [Inject] readonly VersusEventService _versus = null!;
    [Inject] readonly RewardsService _rewards = null!;
    [Inject] readonly PlayerManager _player = null!;
    [Inject] readonly LeagueService _leagues = null!;
    [Inject] readonly IViewService _views = null!;
    [Inject] readonly BarsService _bars = null!;
    [Inject] readonly SoundPlayer _sounds = null!;
    [Inject] readonly Frames _frames = null!;
    [Inject] readonly Bus _bus = null!;

    /// <summary>
    /// Empty until the first PrepContent, which replaces event and edition together.
    /// </summary>
    VersusEventData _event = new();
    VersusEventConfig.ConfigPerEventType _edition = new();
    ScreenState _state;

    public VersusEventView() => InitializeComponent();

    /// <summary>
    /// None lasts until the first screen is set. During it PrepContent accepts any event,
    /// afterwards only the one already shown.
    /// </summary>
    enum ScreenState { None, Choice, Confirmation, Summary, Progression, Ended }

    public bool IsClosingAndReturningToMainMenu { get; private set; }

    bool IsClaimingReward => Track.IsClaimingReward || _isClaimingEventReward;

    int Points => _event.PlayerInfo?.PlayerPointsContributed ?? 0;

    protected override void OnInjected()
    {
        Ground.Club = _player.GetUserClub()?.CrestId ?? "";
        InitChoice();
        Close.Click += (_, _) => Unless(IsClaimingReward, Exit);
        PlayMatch.Click += (_, _) => Unless(IsClaimingReward, OnMatch);
        MainPrize.Click += (_, _) => Unless(IsClaimingReward, OnPrizeExplainer);
        ClaimPrize.Click += (_, _) => Unless(IsClaimingReward, () => Detached.Run(ProcessReward));
        // The tabs need no Unless, as OpenTab itself keeps the present screen during a claim.
        SummaryTab.Click += (_, _) => OpenTab(ScreenState.Summary);
        ProgressionTab.Click += (_, _) => OpenTab(ScreenState.Progression);
        Gauge.OnClaimReward += bundleId => Unless(IsClaimingReward, () => Detached.Run(() => Track.ClaimRewards(bundleId)));
        Track.Changed += UpdateRewardsProgressionPanelAndGauge;
    }

    protected override Task OnOpenAsync(CancellationToken token)
    {
        _sounds.Post("AUE_AMB_VIPEVENT_AMBIENT_LOOP_START");
        // The loan of the top bar and the subscription below are tied to the close token, so
        // closing ends both.
        _bars.TopBarVisibility.Borrow(false).RegisterTo(CloseCancellationToken);
        _bus.Subscribe<RenewedEvent>(_ => Detached.Run(() => Follow(CloseCancellationToken))).RegisterTo(CloseCancellationToken);
        PrepContent();
        // Asked after PrepContent, which may have gone to the choice, the end or home instead of
        // the summary.
        if (_state == ScreenState.Summary && _versus.HasUnclaimedRewards) OpenTab(ScreenState.Progression);
        return base.OnOpenAsync(token);
    }

    protected override Task OnCloseAsync(bool isInstant, CancellationToken token)
    {
        _sounds.Post("AUE_AMB_VIPEVENT_AMBIENT_LOOP_STOP");
        Countdown.Init(null);
        return base.OnCloseAsync(isInstant, token);
    }

    static void Unless(bool isBusy, Action action)
    {
        if (!isBusy) action();
    }

    /// <summary>
    /// An active event lands on the summary, so a caller that wants the other tab has to open it
    /// afterwards.
    /// </summary>
    void PrepContent()
    {
        // another event has a story of its own: home leads there
        if (_versus.GetActiveEvent() is not { } versus || _versus.GetActiveEventConfig() is not { } edition || _state != ScreenState.None && versus.EventId != _event.EventId)
        {
            Exit();
            return;
        }
        (_event, _edition) = (versus, edition);
        SetVisual();
        if (versus.State == VersusEventState.Default) ShowChoice();
        else if (versus.State == VersusEventState.Active) ShowSummary();
        else Detached.Run(() => ShowEnd(CloseCancellationToken));
        if (versus.State is VersusEventState.Default or VersusEventState.Active) Countdown.Init(versus.EndTime);
    }

    /// <summary>Who has won follows from the scores of the end, not from those on the screen.</summary>
    async Task Follow(CancellationToken token)
    {
        if (_versus.GetActiveEvent() == _event) return;
        await _frames.Until(() => !IsClaimingReward, token);
        // Remembered because PrepContent goes back to the summary. The tab is opened again only if
        // the event still runs; one that has ended stays on its end screen.
        var tab = _state;
        PrepContent();
        if (_state == ScreenState.Summary && tab == ScreenState.Progression) OpenTab(tab);
    }

    async Task Refresh(CancellationToken token)
    {
        await _frames.Until(() => !IsClaimingReward, token);
        await _versus.GetLatest();
        // The view may have closed while the query was out.
        if (!token.IsCancellationRequested) PrepContent();
    }

    /// <summary>
    /// Close is hidden during the confirmation, which leaves Cancel and Join. On the choice screen,
    /// while ShouldGoToDueloAfterFtue is true, it stays hidden until a join has failed.
    /// </summary>
    void SetState(ScreenState state, TeamSide lit)
    {
        _state = state;
        Animator.Set("ScreenState", state);
        Animator.Set("Lit", lit);
        (SummaryTab.IsChecked, ProgressionTab.IsChecked) = (state == ScreenState.Summary, state == ScreenState.Progression);
        // home mostly sends a player without a side straight back
        Close.IsVisible = state != ScreenState.Confirmation && (state != ScreenState.Choice || _hasJoinFailed || !_player.ShouldGoToDueloAfterFtue());
    }

    void ShowSummary()
    {
        SetState(ScreenState.Summary, _event.PlayerSide);
        PlayMatch.Content = Terms.Get(_player.Experiments.DueloRedirectsToLeagues ? "DueloX/BTN/PlayLeague" : "DueloX/BTN/PlayDivision");
        UpdateRewardsProgressionPanelAndGauge();
    }

    void OpenTab(ScreenState tab)
    {
        // During a claim the old state is set once more, which puts the check marks of the tabs
        // back after the press.
        SetState(IsClaimingReward ? _state : tab, _event.PlayerSide);
        if (_state == ScreenState.Progression) Track.SetImmediateFocus();
        else if (!IsClaimingReward) PrepContent();
    }

    void UpdateRewardsProgressionPanelAndGauge()
    {
        var track = _versus.ActiveRewardTracks;
        // Init stands last because it also builds the column: it runs only with a track and before
        // the end. If any part is false, tab and gauge both hide.
        ProgressionTab.IsVisible = Gauge.IsVisible = track != null && _state != ScreenState.Ended && Track.Init(track, Points, _edition, _event.PlayerSide);
        if (Gauge.IsVisible) Gauge.Setup(track!, Points);
    }

    void SetVisual()
    {
        Title.SetTerm(_edition.Title);
        LeftLeader.Show(_edition, TeamSide.Left);
        RightLeader.Show(_edition, TeamSide.Right);
        LeftChoice.Text = LeftName.Text = _edition.LeaderOf(TeamSide.Left, _event);
        RightChoice.Text = RightName.Text = _edition.LeaderOf(TeamSide.Right, _event);
        Tint("LeftTint", TeamSide.Left);
        Tint("RightTint", TeamSide.Right);
        Tint("OwnTint", _event.PlayerSide);
        Profile.Source = _player.PlayerProfilePicture ?? _player.DefaultProfilePicture;
        (OwnScore.Icon, OwnScore.Text) = (_rewards.GetSpriteForCategory(RewardKinds.EventTokens)?.Image, DataUtil.ToAmountText(Points));
        // Comes after the names are set, since ShowScores reads the leader's name from LeftName or
        // RightName.
        ShowScores(TeamOf(TeamSide.Left).CurrentPoints, TeamOf(TeamSide.Right).CurrentPoints);
    }

    void ShowScores(int left, int right)
    {
        (LeftScore.Text, RightScore.Text) = (DataUtil.ToAmountText(left), DataUtil.ToAmountText(right));
        var share = VersusStanding.GetShare(left, right);
        LeftShare.RenderTransform = new ScaleTransform(share, 1);
        Indicator.RenderTransform = new TranslateTransform(VersusStanding.GetIndicatorX(share), 0);
        // 300 to 200 names the left leader; equal scores, 0 to 0 included, name nobody.
        if (left == right) Leading.SetTerm("DueloX/Level");
        else Leading.SetTerm("DueloX/DueloMain_WinningName", ("0", left > right ? LeftName.Text : RightName.Text));
    }

    /// <summary>
    /// The last call for a key holds: SetVisual gives OwnTint the joined side's colour,
    /// PreChooseTeam that of the side being considered.
    /// </summary>
    void Tint(string brush, TeamSide side) => Resources[brush] = new SolidColorBrush(_edition.ColorOf(side));

    /// <summary>
    /// The left team is first in the list and the right one second. Any side but Left, None
    /// included, gets the second.
    /// </summary>
    VersusEventTeams TeamOf(TeamSide side) => _event.VersusEventTeams[side == TeamSide.Left ? 0 : 1];

    void OnPrizeExplainer()
    {
        // During the confirmation the player hasn't joined yet, so the side he is asked about
        // counts.
        var side = _state == ScreenState.Confirmation ? _consideredSide : _event.PlayerSide;
        // With a prize ready to claim, the press claims it instead of explaining it.
        if (ClaimPrize is { IsEffectivelyVisible: true, IsEnabled: true }) Detached.Run(ProcessReward);
        else Detached.Run(() => _views.ShowViewAsync(_edition.PrizeExplainerView, new MainPrizeExplainerViewParam(side == TeamSide.Left ? 0 : 1)));
    }

    void OnMatch()
    {
        _player.LastSquadEntryPoint = ESquadEntryPoint.Duelo;
        if (_player.Experiments.DueloRedirectsToLeagues)
        {
            // League and flag are set before the state change is published, so they are in place
            // when it is handled. Without a last league the selection stays as it is.
            _leagues.SkipWorldMap = true;
            if (_leagues.LastPlayedLeague is { } last) _leagues.SelectLeague(last.RegionId, last.LeagueId, last.TierId);
        }
        _bus.Publish(new GameStateChangeEvent(_player.Experiments.DueloRedirectsToLeagues ? EGameState.QuickMatch : EGameState.Squad));
    }

    void Exit()
    {
        // Set before the state change goes out, so that whoever handles it can already read it.
        IsClosingAndReturningToMainMenu = true;
        // the event may have ended while he was reading
        Detached.Run(() => _views.HideViewAsync(_edition.PrizeExplainerView));
        _bus.Publish(new GameStateChangeEvent(EGameState.MainMenu));
    }
}
