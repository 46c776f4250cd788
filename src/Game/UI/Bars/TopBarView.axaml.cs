/*
 * Draws the top bar from what the services hold at the moment. Opening subscribes it to bus events
 * and to the reactive values of BarsService; nearly all of them end in ShowClub, ShowAmounts or
 * ShowLayout, which read the present state afresh, so a redraw too many does no harm. Gains with a
 * starting point go through Fly instead. Fly shares the list _flying with ShowAmounts and
 * ShowLayout: while a currency stands in it, the counter keeps its old number and the bar stays
 * out.
 */
using Avalonia;
using R3;
using Velmora.Game.Account;
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Cards;
using Velmora.Game.Daily;
using Velmora.Game.Events;
using Velmora.Game.Framework;
using Velmora.Game.PlayerStore;
using Velmora.Game.Rewards;
using Velmora.Game.Shop;
using Velmora.Game.Squad;

namespace Velmora.Game.UI;

/// <summary>
/// The strip above most screens: the player's club with its level, and what he can spend. <see cref="BarsService"/> decides how it looks;
/// currency that was gained somewhere on the stage flies into its counter here.
/// </summary>
public partial class TopBarView : BarView
{
    [Inject] readonly PlayerManager _player = null!;
    [Inject] readonly ClubProgressionService _clubProgression = null!;
    [Inject] readonly RewardsService _rewards = null!;
    [Inject] readonly SquadService _squadService = null!;
    [Inject] readonly CardInspectorService _inspector = null!;
    [Inject] readonly ShopService _shop = null!;
    [Inject] readonly VersusEventService _versusEvent = null!;
    [Inject] readonly BarsService _bars = null!;
    [Inject] readonly IGameStateService _states = null!;
    [Inject] readonly SoundPlayer _sounds = null!;
    [Inject] readonly Frames _frames = null!;
    [Inject] readonly Bus _bus = null!;

    readonly Bag _subscriptions = new();
    /// <summary>
    /// A list and not a set, because two flights of one currency may overlap: it then stands here
    /// twice, each flight takes one entry away, and the counter is held back until the second has
    /// landed.
    /// </summary>
    readonly List<CurrencyType> _flying = [];

    public TopBarView() => InitializeComponent();

    IEnumerable<CurrencyCounter> Counters => Wallet.Children.OfType<CurrencyCounter>();

    public void UpdateFillImage(double ratio) => ClubGauge.Value = ratio;

    /// <summary>
    /// Without a level the text is empty.
    /// </summary>
    public void UpdateLevel(int? level) => ClubLevel.Text = $"{level}";

    protected override void OnInjected()
    {
        WirePresses();
        WireSquad();
    }

    protected override Task OnOpenAsync(CancellationToken token)
    {
        _bus.Subscribe<PlayerWalletUpdatedEvent>(OnWalletUpdated).AddTo(_subscriptions);
        _bus.Subscribe<UpdateCurrencyLocally>(OnLocalUpdate).AddTo(_subscriptions);
        _bus.Subscribe<NewClubSupportersEvent>(_ => ShowClub()).AddTo(_subscriptions);
        _bus.Subscribe<GetPendingRewardsEvent>(_ => ShowClub()).AddTo(_subscriptions);
        _bus.Subscribe<UserDetailsReceivedEvent>(_ => ShowPlayer()).AddTo(_subscriptions);
        _bus.Subscribe<ChangeLanguageEvent>(_ => ShowAmounts()).AddTo(_subscriptions);
        _bus.Subscribe<UpdateClubInfoEvent>(_ => ShowClub()).AddTo(_subscriptions);
        ListenForSquad();
        // A reactive property hands its present value to a new subscriber at once, so these lines
        // also draw the first layout. ShowPlayer below fills in club, amounts and squad but never
        // calls ShowLayout.
        _bars.TopBarState.Subscribe(OnBarState).AddTo(_subscriptions);
        _bars.TopBarState.Subscribe(_ => ShowLayout()).AddTo(_subscriptions);
        _bars.TopBarState.Subscribe(_ => ShowClub()).AddTo(_subscriptions);
        _bars.TopBarVisibility.Subscribe(_ => ShowClub()).AddTo(_subscriptions);
        _bars.TopBarEventVisibility.Subscribe(isShown => EventPanel.IsVisible = isShown).AddTo(_subscriptions);
        _bars.TopBarVisibility.Subscribe(_ => ShowLayout()).AddTo(_subscriptions);
        _bars.TopBarWalletContentState.Subscribe(_ => ShowLayout()).AddTo(_subscriptions);
        _bars.TopBarInteractivity.Subscribe(SetInteractivity).AddTo(_subscriptions);
        _bars.TopBarCanvasSortingOrder.Subscribe(order => ZIndex = order).AddTo(_subscriptions);
        ShowPlayer();
        return base.OnOpenAsync(token);
    }

    protected override Task OnCloseAsync(bool isInstant, CancellationToken token)
    {
        // A flight under way is not among the subscriptions: it runs on to its finally block and
        // still calls back.
        _subscriptions.Dispose();
        return base.OnCloseAsync(isInstant, token);
    }

    /// <summary>Each part by itself, so that a screen can let the stamina be pressed all the same.</summary>
    void SetInteractivity(bool canPress) =>
        Club.IsHitTestVisible = Stats.OverallButton.IsHitTestVisible = Stats.TraitsButton.IsHitTestVisible = Stats.Stamina.IsHitTestVisible = canPress;

    void ShowPlayer()
    {
        ShowClub();
        ShowAmounts();
        Stats.ShowSquad(isNewPlayer: true);
    }

    /// <summary>
    /// Takes nothing from the events that lead here, so any of them may call it. A missing club
    /// leaves the name empty, a missing picture gives way to the default one.
    /// </summary>
    void ShowClub()
    {
        Crest.Source = _player.ClubCrest;
        ClubName.Text = _player.GetUserClub()?.Name;
        ProfilePicture.Source = _player.PlayerProfilePicture ?? _player.DefaultProfilePicture;
        UpdateLevel(_clubProgression.UserClubProgression?.Level);
        UpdateFillImage(_clubProgression.GetCompletedCsRatioToLevelUp());
        // The mark points to the club progression screen and is therefore hidden while that screen
        // is open. This is one reason why ShowClub also listens to TopBarState.
        ClubNews.IsVisible = _bars.TopBarState.Value != BarsState.ClubProgression && _clubProgression.ShouldShowNotificationClubProgression(_rewards);
    }

    /// <summary>A counter to which something flies waits for it.</summary>
    void ShowAmounts()
    {
        foreach (var counter in Counters.Where(counter => !_flying.Contains(counter.Currency))) counter.SetAmount(_player.GetUserUserCurrency(counter.Currency));
    }

    /// <summary>What flies finds its counter, whatever the present screen shows.</summary>
    void ShowLayout()
    {
        // The screen's own wish and what is shown can differ. With a state that has no bar and
        // coins in flight, own is None and layout is Club: the bar slides in with its backing,
        // takes no presses and shows only the coins. When they have landed both are None and it
        // slides out.
        var own = _bars.TopBarVisibility.Value ? GetLayout(_bars.TopBarState.Value) : TopBarLayout.None;
        var layout = _flying.Count > 0 ? TopBarLayout.Club : own;
        Detached.Run(() => Slide(Bar, layout != TopBarLayout.None));
        // who claims and goes on means what lies below a bar that has come for the flight only
        Bar.IsHitTestVisible = own != TopBarLayout.None && own == layout;
        // a bar that leaves keeps its face
        if (layout == TopBarLayout.None) return;
        // a screen without a bar has its own things up there
        Backing.IsVisible = own == TopBarLayout.None;
        Club.IsVisible = layout == TopBarLayout.Club;
        Team.IsVisible = layout == TopBarLayout.Team;
        OpenSettings.IsVisible = _bars.TopBarState.Value == BarsState.Home && _states.CurrentStateRp.CurrentValue == EGameState.MainMenu;
        foreach (var counter in Counters)
            counter.IsVisible = _flying.Count > 0 ? _flying.Contains(counter.Currency) : _bars.TopBarWalletContentState.Value.Shows(counter.Currency);
    }

    void OnWalletUpdated(PlayerWalletUpdatedEvent update)
    {
        // Without a starting point nothing flies and the counters take the balance at once.
        if (update.CoinsGainedStartPos is not { } start) ShowAmounts();
        else Detached.Run(() => Fly(update.CurrencyType, update.Gain, start, update.AnimCompletedCallback));
    }

    void OnLocalUpdate(UpdateCurrencyLocally update)
    {
        if (update.CoinGainedWorldPos is { } start)
        {
            // Fly calls back by itself at its end, so this branch must return: going on would call
            // back a second time, and before the landing.
            Detached.Run(() => Fly(update.CurrencyType, update.Amount, start, update.AnimCompletedCallback));
            return;
        }
        ShowAmounts();
        update.AnimCompletedCallback?.Invoke();
    }

    /// <summary>The counter rises when the gain has landed, and by no more: another may follow. The callback comes once, however the flight ends.</summary>
    async Task Fly(CurrencyType currency, int? gain, Point start, Action? landed)
    {
        // Must come before ShowLayout, which brings the bar out because of this entry. It also
        // keeps other events from setting the counter to the new balance while the gain is still
        // in the air.
        _flying.Add(currency);
        try
        {
            // Leaving here still passes through the finally block, so the callback comes even for
            // a currency without a counter.
            if (FindCounter(currency) is not { } counter) return;
            ShowLayout();
            // The counter may have become visible only just now; without a forced layout pass its
            // bounds would still be the old ones, and the flight would aim at the wrong place.
            UpdateLayout();
            // where the counter will be when the bar has come
            var end = counter.TranslatePoint(new(counter.Bounds.Height / 2, counter.Bounds.Height / 2), Bar)!.Value;
            await Flights.CurrencyFly(start, end, currency);
            var balance = _player.GetUserUserCurrency(currency);
            // With 100 shown, gains of 50 and 30 in the air and a balance of 180, the first
            // landing shows 150 and the second 180. If something was spent meanwhile and the
            // balance is 120, the first shows 120. An unknown gain shows the whole balance.
            counter.SetAmount(gain is { } won ? Math.Min(counter.Amount + won, balance) : balance);
            await counter.Land();
            // Leaves the new amount in sight before the finally block may send the bar away.
            await _frames.Delay(Durations.Reveal.TotalSeconds, this.LifetimeToken());
        }
        finally
        {
            // The entry goes first, since both redraws look at the list: otherwise ShowAmounts
            // would pass over this counter and ShowLayout would keep the bar out. The callback
            // comes last and finds the bar already told where to go.
            _flying.Remove(currency);
            ShowAmounts();
            ShowLayout();
            landed?.Invoke();
        }
    }

    CurrencyCounter? FindCounter(CurrencyType currency) => Counters.FirstOrDefault(counter => counter.Currency == currency);

    /// <summary>
    /// A state that is not listed gets no bar.
    /// </summary>
    static TopBarLayout GetLayout(BarsState state) => state switch
    {
        BarsState.Squad or BarsState.HalfTimeSubstitution or BarsState.PreMatch => TopBarLayout.Team,
        BarsState.ClubProgression or BarsState.Home or BarsState.DailyDrills or BarsState.Explore or BarsState.Shop or BarsState.Scout
            or BarsState.CardInspector or BarsState.ShopPurchasePopup or BarsState.DailyRewards or BarsState.Currency or BarsState.QuickMatchResult => TopBarLayout.Club,
        _ => TopBarLayout.None,
    };

    enum TopBarLayout { None, Club, Team }
}
