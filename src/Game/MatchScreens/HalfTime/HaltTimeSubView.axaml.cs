/*
 * Adds half time to the squad's screen: the score, the changes left and the clock. Opening hooks
 * it up to the squad view and the bus, and each hook is tied to CloseCancellationToken, so closing
 * undoes it. When the clock runs out it publishes HalfTimeBackToMatchEvent; the same event from
 * elsewhere stops the clock.
 */
using R3;
using Velmora.Game.App;
using Velmora.Game.Framework;
using Velmora.Game.Matches;
using Velmora.Game.Squad;
using Velmora.Game.Tutorial;
using Velmora.Game.UI;

namespace Velmora.Game.MatchScreens;

/// <summary>Lies over the squad's screen at half time: tells the changes that are left, keeps its clock going, and ends it when the time is up.</summary>
public partial class HaltTimeSubView : VelmoraBaseView
{
    [Inject] readonly Frames _frames = null!;
    [Inject] readonly Bus _bus = null!;
    [Inject] readonly IViewService _views = null!;
    [Inject] readonly BarsService _bars = null!;
    [Inject] readonly ShortMatchService _match = null!;
    [Inject] readonly FtueService _tutorial = null!;

    readonly ClipTrack _countdown = new();

    public HaltTimeSubView() => InitializeComponent();

    /// <summary>
    /// Looked up anew at each use and null when there is no such view, which each use has to allow
    /// for.
    /// </summary>
    SquadBuildingView? SquadView => _views.TryGetView<SquadBuildingView>(EViewKey.Squad, out var view) ? view : null;

    protected override Task OnOpenAsync(CancellationToken token)
    {
        if (SquadView is { } squad)
        {
            squad.UpdateClubsInfos(_match.HomeScore, _match.AwayScore);
            squad.StateChanged += MakeRoomForDrawer;
            // Without this the squad view would keep calling, and holding on to, a closed view.
            CloseCancellationToken.Register(() => squad.StateChanged -= MakeRoomForDrawer);
        }
        ShowSubsLeft(made: 0);
        _bars.TopBarVisibility.Borrow(true).RegisterTo(CloseCancellationToken);
        CloseCancellationToken.Register(_bus.Subscribe<SquadSubbingCompletedEvent>(OnSubbing).Dispose);
        CloseCancellationToken.Register(_bus.Subscribe<HalfTimeBackToMatchEvent>(_ => _countdown.Stop()).Dispose);
        // In the tutorial, or with no finish time set, no clock runs, and so nothing here ends
        // half time.
        if (!_tutorial.IsStarted && _match.IsSubstitutionFinishTimeSet) _countdown.Play(this, CountDown);
        return base.OnOpenAsync(token);
    }

    protected override Task OnCloseAsync(bool isInstant, CancellationToken token)
    {
        _countdown.Stop();
        // Closes instantly, whatever the caller asked for.
        return base.OnCloseAsync(isInstant: true, token);
    }

    async Task CountDown(CancellationToken token)
    {
        var clock = new HalfTimeClock(_match, _frames);
        // The first tick comes only after about a second, so the starting time is shown by hand.
        ShowTime(clock);
        await clock.RunOut(() => ShowTime(clock), token);
        // Reached only when the time ran out; the flag tells this apart from a press of the
        // button.
        _bus.Publish(new HalfTimeBackToMatchEvent(BackToMatchButtonClicked: false));
    }

    void OnSubbing(SquadSubbingCompletedEvent subbing)
    {
        // The count in the event replaces the one shown before; it isn't added to it.
        ShowSubsLeft(subbing.Subs.Count);
        _bus.Publish(new SubButtonClicked());
    }

    /// <summary>
    /// The clock can fall below zero when the window was already over; the player then sees 0.
    /// </summary>
    void ShowTime(HalfTimeClock clock) => SquadView?.UpdateHalfTimeTimer(Math.Max(0, clock.SecondsLeft));

    /// <summary>
    /// Hidden only while the drawer is known to be open; without a squad view the line stays.
    /// </summary>
    void MakeRoomForDrawer() => Subs.IsVisible = SquadView?.IsDrawerPanelShown != true;

    void ShowSubsLeft(int made) => SubsLeft.SetTerm("MatchFeedMenu/MatchHalftimeSubsInfo", ("0", SquadService.HALF_TIME_NBR_SUBS_ALLOWED - made));
}
