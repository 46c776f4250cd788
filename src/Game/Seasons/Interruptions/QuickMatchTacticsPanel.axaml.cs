/*
 * Runs one round of question and answer: StartTacticsFlow opens the panel, waits in Decide, sends
 * the pick to the server in Take, and closes. The button handlers do no work of their own; they
 * only set _picked and _canChoose, which Decide watches frame by frame. Time running out and the
 * do-nothing button both leave _picked null, so they end the same way.
 */
using Avalonia.Interactivity;
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Framework;
using Velmora.Game.PlayerStore;
using Velmora.Game.UI;

namespace Velmora.Game.Seasons;

/// <summary>The opponent announces a tactic, and the player answers it before the time is up.</summary>
public partial class QuickMatchTacticsPanel : SeasonPanel
{
    const double STARTING_DELAY = 1, Duration = 30, BoostFlight = 1;
    const string ANALYTIC_NO_CHOICE = "Do Nothing";

    [Inject] readonly QueryManager _queries = null!;
    [Inject] readonly PlayerManager _player = null!;
    [Inject] readonly BarsService _bars = null!;
    [Inject] readonly IViewService _views = null!;
    [Inject] readonly ToastNotificationService _toasts = null!;
    [Inject] readonly SoundPlayer _sounds = null!;
    [Inject] readonly Frames _frames = null!;
    [Inject] readonly Bus _bus = null!;

    /// <summary>
    /// True only while an answer counts. Decide raises it after the starting delay, and the first
    /// press or the end of the time lowers it.
    /// </summary>
    bool _canChoose;
    QuickMatchTacticsOption? _picked;

    public QuickMatchTacticsPanel() => InitializeComponent();

    /// <summary>
    /// The cast throws if anything but an option is placed among the children.
    /// </summary>
    IEnumerable<QuickMatchTacticsOption> Offered => Options.Children.Cast<QuickMatchTacticsOption>();

    /// <summary>The tactic that the player has taken; none when he did nothing, or the server didn't accept it.</summary>
    /// <param name="boost">What a free kick has lifted already.</param>
    public async Task<AvailableTacticsForPlayer?> StartTacticsFlow(OpponentTactics tactics, int leagueId, SeasonStatBoost? boost)
    {
        var choices = TacticChoices.Of(tactics.AvailableTacticsForPlayer);
        Open(tactics);
        _bus.Publish(new LeagueOpponentTacticViewedAnalyticEvent(choices));
        using (_bars.TopBarVisibility.Borrow(false)) await Decide();
        // home's Play comes here without it, and what the tactic lifts is seen there
        _bars.TopBarVisibility.Value = true;

        var tactic = _picked?.Tactic;
        if (tactic == null) _sounds.Post("AUE_QUICKMATCH_OPPONENTTACTICS_DONOTHING_ONVALIDATE");
        // Doing nothing counts as resolved without asking the server. A refused tactic doesn't: no
        // resolved event is published, and the caller gets null as if nothing had been chosen.
        var isResolved = tactic == null || await Take(_picked!, new(leagueId, tactics.MatchNumber, tactic.Name), boost);
        if (isResolved) _bus.Publish(new LeagueOpponentTacticResolvedAnalyticEvent(choices, tactic?.Name ?? ANALYTIC_NO_CHOICE));
        Disappear();
        return isResolved ? tactic : null;
    }

    void Open(OpponentTactics tactics)
    {
        _sounds.Post("AUE_QUICKMATCH_OPPONENTTACTICS_POPUP");
        _bars.TopBarState.Value = BarsState.Squad;
        (_picked, Timer.Value, Choices.IsEnabled) = (null, 1, false);
        var opponent = tactics.ChosenOpponentTactic;
        Title.SetTerm(tactics.ImpactDuration > 1 ? "LeagueTactics/BrisaDialog_Title" : "LeagueTactics/BrisaDialog_Title_Singular",
            ("0", tactics.ImpactDuration), ("1", opponent == null ? "" : Terms.Get(opponent.NameLocaKey)));
        QuickMatchTacticsStat.Fill(OpponentStats, opponent?.TeamStatModifier);
        // Options beyond the end of the list get null and show their lock: with two tactics
        // offered, the third place is closed.
        foreach (var (place, option) in Offered.Index())
            option.Init(tactics.AvailableTacticsForPlayer.ElementAtOrDefault(place), tactics.RequiredClubLevelForPaidTactics);
        Detached.Run(() => Appear(Threat, Choices));
    }

    async Task Decide()
    {
        await _frames.Delay(STARTING_DELAY, this.LifetimeToken());
        _canChoose = Choices.IsEnabled = true;
        // The timer falls from 1 to 0: once the deltas add up to 15 it stands at 0.5, and at 30
        // the wait ends. A choice is tested first, so the bar stops where it was when the player
        // pressed.
        await _frames.Until(() => !_canChoose || (Timer.Value -= _frames.Delta / Duration) <= 0, this.LifetimeToken());
        _canChoose = Choices.IsEnabled = false;
    }

    async Task<bool> Take(QuickMatchTacticsOption option, ChoosePlayerTacticQuery request, SeasonStatBoost? boost)
    {
        _sounds.Post("AUE_QUICKMATCH_OPPONENTTACTICS_SELECTTACTIC");
        option.Classes.Add("Pressed");
        // The token ends only the waiting, by an exception that skips everything below; a request
        // already sent isn't called back.
        var answer = await option.WhileBusy(() => _queries.Send(request)).WaitAsync(this.LifetimeToken());
        // it can be paid although no answer has come
        if (option.Tactic!.Price is { Price: > 0 } price) Detached.Run(() => _player.RefreshPlayerWallet(currencyType: price.Currency));
        if (answer.Data == null)
        {
            TinyLog.Error($"Error while choosing tactic: {answer.Errors.FirstOrDefault()?.Text}");
            _toasts.ShowNotification(new(ToastNotificationType.Error, "MarketMenu/GeneralError"));
            return false;
        }
        // The flight is awaited before the boosts are published, so the top bar changes when the
        // light has arrived. Without a top bar the flight is skipped and the boosts still apply.
        await FlyToTopBar(option);
        await ApplyStatsBoost(option.Tactic.TeamStatModifier, boost);
        return true;
    }

    async Task FlyToTopBar(QuickMatchTacticsOption option)
    {
        if (!_views.TryGetView<TopBarView>(EViewKey.TopBar, out var bar)) return;
        // The flight's start and goal are measured from the layout, which has to be current after
        // the top bar's return.
        UpdateLayout();
        foreach (var stat in option.Stats.Children.Cast<QuickMatchTacticsStat>()) stat.FlyTo(bar.StatsComponent, Particles);
        await _frames.TweenAsync(0, BoostFlight, TimeSpan.FromSeconds(BoostFlight), time => Threat.Opacity = 1 - time.Share(0, 0.2), token: this.LifetimeToken());
    }

    Task ApplyStatsBoost(TacticStatModifier? lift, SeasonStatBoost? boost)
    {
        // The top bar gets the free kick's boost and the tactic's together, the markers only the
        // tactic's.
        _bus.Publish(TeamBoosts.ForTopBar(_player, boost, lift));
        _bus.Publish(TeamBoosts.Markers(lift));
        return _player.RefreshFootballerInSquad();
    }

    void OnTacticChosen(object? sender, RoutedEventArgs press)
    {
        // The first press closes the gate, so a second one can't replace the pick.
        if (_canChoose) (_picked, _canChoose) = (press.Source as QuickMatchTacticsOption, false);
    }

    /// <summary>
    /// Before the gate opens this changes nothing, as Decide raises the flag afterwards.
    /// </summary>
    void OnDoNothingBtnClicked(object? sender, RoutedEventArgs press) => _canChoose = false;
}
