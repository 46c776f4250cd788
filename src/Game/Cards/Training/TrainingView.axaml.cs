/*
 * Lays out a squad's footballers in three groups and lets the player inspect or upgrade them.
 * Initialising settles which squad and league are meant; opening then subscribes to changes,
 * builds the card elements, hides the home screen and deals the cards in one by one. The list of
 * elements is shared: it is sorted once, split into the groups, walked by the deal and by later
 * refreshes, and handed to the card inspector. Wallet changes, renewals, a finished upgrade and a
 * closed inspector lead back to a refresh that updates the elements in place. Closing drops the
 * subscriptions and brings the home screen back.
 */
using Avalonia.Controls.Primitives;
using R3;
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Framework;
using Velmora.Game.Home;
using Velmora.Game.Leagues;
using Velmora.Game.PlayerStore;
using Velmora.Game.Tutorial;
using Velmora.Game.UI;

namespace Velmora.Game.Cards;

/// <summary>The cards of a squad by what training can do for them: those that can rise now, those that need experience, those at the last level.</summary>
public partial class TrainingView : VelmoraBaseView<TrainingViewInfo>
{
    /// <summary>
    /// The wait follows the last card too, so eleven cards take about 11 × 0.1 = 1.1 seconds.
    /// </summary>
    const double SecondsBetweenCards = 0.1;

    [Inject] readonly PlayerManager _player = null!;
    [Inject] readonly CardUpgradeService _upgrades = null!;
    [Inject] readonly UpgradeFlow _upgradeFlow = null!;
    [Inject] readonly LeagueService _leagues = null!;
    [Inject] readonly OnBoardingService _stories = null!;
    [Inject] readonly BarsService _bars = null!;
    [Inject] readonly IGameStateService _states = null!;
    [Inject] readonly IViewService _views = null!;
    [Inject] readonly ISceneObjectInstantiator _instantiator = null!;
    [Inject] readonly Frames _frames = null!;
    [Inject] readonly SoundPlayer _sounds = null!;
    [Inject] readonly Bus _bus = null!;

    readonly Bag _subscriptions = new();
    readonly List<TrainingCardElement> _trainingCards = [];

    string _squadId = "";

    public TrainingView()
    {
        InitializeComponent();
        Close.Click += (_, _) => Leave();
        Info.Click += (_, _) => Detached.Run(() => _stories.StartOnBoardingAsync(EOnBoarding.CardUpgradeFtue02, forced: true));
    }

    public IReadOnlyList<TrainingCardElement> TrainingCards => _trainingCards;

    /// <summary>
    /// A squad named by the caller wins over the player's active one. This must run before opening,
    /// which reads the squad id to find cards and discounts.
    /// </summary>
    protected override Task OnInitializeAsync(TrainingViewInfo args, CancellationToken token)
    {
        _squadId = args.SquadId ?? _player.GetPlayerSquad()?.Id ?? "";
        ShowLeague(args.LeagueId is { } id ? _leagues.Config.FindLeagueConfig(id) : null);
        return Task.CompletedTask;
    }

    protected override async Task OnOpenAsync(CancellationToken token)
    {
        _bars.TabBarVisibility.Borrow(false).AddTo(_subscriptions);
        // A reactive property hands its present value to each new subscriber; without Skip(1) the
        // screen would leave as soon as it opened.
        _states.CurrentStateRp.Skip(1).Subscribe(_ => Leave()).AddTo(_subscriptions);
        _bus.Subscribe<PlayerWalletUpdatedEvent>(_ => Refresh()).AddTo(_subscriptions);
        _bus.Subscribe<RenewedEvent>(_ => Refresh()).AddTo(_subscriptions);
        // CardUpgradeService publishes this only when the fetched level is higher than before, so
        // an upgrade whose new numbers didn't arrive isn't reported here.
        _bus.Subscribe<SendUpgradeAnalytic>(upgrade => _bus.Publish(new TrainingUpgradeAnalyticEvent(upgrade.NewTier, upgrade.CardData.UserCardId))).AddTo(_subscriptions);
        AddCards();
        ShowDiscount();
        await base.OnOpenAsync(token);
        // The screen may have closed during the await. Hiding the home screen then would undo what
        // OnCloseAsync has just done.
        if (IsOpen) HomeScreen.SetActive(_views, false);
        Focus();
        Detached.Run(DealCards);
        _bus.Publish(new TrainingViewOpenedAnalyticEvent());
    }

    protected override Task OnCloseAsync(bool isInstant, CancellationToken token)
    {
        // This also ends the borrowed hiding of the tab bar, which sits in the same bag as the
        // handlers.
        _subscriptions.Dispose();
        HomeScreen.SetActive(_views, true);
        return base.OnCloseAsync(isInstant, token);
    }

    void Leave() => Detached.Run(() => _views.DestroyViewAsync(this));

    void ShowLeague(LeagueConfig? league)
    {
        League.IsVisible = league != null;
        if (league == null) return;
        LeagueName.SetTerm(league.FullNameLocalizationTerm);
        var tier = _leagues.GetCurrentTierConfigForLeague(league.Id, isUnlocked: true);
        Detached.Run(() => TierIcon.InitAsync(tier?.TierNumber ?? LeagueTierIcon.NoTier, league.CountryCode));
    }

    void AddCards()
    {
        // OfType leaves out roster places without a footballer, as it skips null.
        foreach (var footballer in (_player.GetPlayerSquad(_squadId)?.Roster ?? []).Select(entry => entry.FootballerData).OfType<UserFootballer>())
        {
            var element = _instantiator.Instantiate<TrainingCardElement>();
            element.Init(footballer);
            // Both handlers ask the element at the press, because its Refresh may have swapped in
            // another footballer object than the one from this loop.
            element.Card.Click += (_, _) => Inspect(element.Footballer);
            element.Upgrade.Click += (_, _) => Detached.Run(() => _upgradeFlow.Run(element.Footballer, Screen, ComeBack));
            _trainingCards.Add(element);
        }
        // Needs the states that Init has set, and must precede Fill, which keeps this order.
        // States 4, 1, 3 become 1, 3, 4; List.Sort isn't stable, so cards of equal state may
        // change places.
        _trainingCards.Sort((one, other) => one.UpgradeState.CompareTo(other.UpgradeState));
        UpgradableSection.IsVisible = Fill(Upgradable, EUpgradedState.Upgradable);
        NoUpgradeAvailable.IsVisible = !UpgradableSection.IsVisible;
        NotUpgradableSection.IsVisible = Fill(NotUpgradable, EUpgradedState.NotUpgradable);
        FullyUpgradedSection.IsVisible = Fill(FullyUpgraded, EUpgradedState.FullyUpgraded);
    }

    /// <summary>
    /// Tells whether the group got any card. An element can have only one parent, so each state
    /// belongs to one group and is filled once.
    /// </summary>
    bool Fill(UniformGrid group, EUpgradedState state)
    {
        group.Children.AddRange(_trainingCards.Where(element => element.UpgradeState == state));
        return group.IsVisible = group.Children.Count > 0;
    }

    async Task DealCards()
    {
        // a screen that was left in the middle of its deal has left the tones half way up
        _sounds.Post("AUE_QUICKMATCH_CARDSXP_DISTRIBUTION_RESETPLAYLIST");
        foreach (var element in _trainingCards)
        {
            element.PlayIn();
            if (element.UpgradeState == EUpgradedState.Upgradable) _sounds.Post("AUE_QUICKMATCH_CARDSXP_DISTRIBUTION");
            // Closing cancels this wait and ends the deal before the reset below.
            await _frames.Delay(SecondsBetweenCards, CloseCancellationToken);
        }
        _sounds.Post("AUE_QUICKMATCH_CARDSXP_DISTRIBUTION_RESETPLAYLIST");
    }

    /// <summary>A card that has risen stays in its place until the screen is opened anew.</summary>
    void Refresh()
    {
        foreach (var element in _trainingCards) element.Refresh();
        ShowDiscount();
    }

    void ShowDiscount()
    {
        // Null when no discounts were fetched or they have run out; the banner then hides and the
        // timer is left alone.
        var discounts = _upgrades.GetDiscountedSquad(_squadId);
        DiscountBanner.IsVisible = discounts != null;
        Discount.SetTerm("Popups/Card_Upgrade/Discount", ("PARAM_VALUE", discounts?.DiscountedPercent));
        if (discounts != null) Timer.Init(discounts.EndTime);
    }

    /// <summary>
    /// The upgrade flow and the inspector may call back after this screen has closed, when there is
    /// nothing left to refresh.
    /// </summary>
    void ComeBack()
    {
        if (IsOpen) Refresh();
    }

    void Inspect(UserFootballer footballer)
    {
        var card = footballer.CardData;
        // The inspector gets a list of its own, in the screen's order; footballers swapped in by a
        // later Refresh don't enter it.
        Detached.Run(() => _views.ShowViewAsync(EViewKey.CardInspector, new CardInspectorViewInfo(footballer)
        {
            Cards = [.. _trainingCards.Select(element => element.Footballer)],
            OnCloseCallback = ComeBack,
        }));
        if (!card.IsReadyToUpgrade()) _bus.Publish(new TrainingNotUpgradableCardClickedAnalyticEvent(card.Level, card.UserCardId));
    }
}
