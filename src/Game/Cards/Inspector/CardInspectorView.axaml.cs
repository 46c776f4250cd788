/*
 * Drives the inspector from opening to closing. OnInitializeAsync keeps the arguments and
 * OnOpenAsync picks the card and its first mode. Browsing, store events and finished upgrades then
 * lead to ShowCard, which renews the card from the store, refreshes the options and lets SetMode
 * fill the panel, the swipes and the top bar. HasUse decides which modes fit the card. The
 * swapping code shares _swap, _isSwapping and Selection with this; while _isSwapping is set,
 * drawing, browsing and choosing stand still. OnCloseAsync gives back the bars and the sound bank
 * and shows the covered screens again.
 */
using Avalonia;
using Avalonia.Input;
using R3;
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Collection;
using Velmora.Game.Framework;
using Velmora.Game.Leagues;
using Velmora.Game.PlayerStore;
using Velmora.Game.Squad;
using Velmora.Game.UI;
using Keys = Avalonia.Input.Key;

namespace Velmora.Game.Cards;

/// <summary>One owned card, large: how it is, what makes it better, who could take its place, and the way to its neighbours in the list that it comes from.</summary>
public partial class CardInspectorView : VelmoraBaseView<CardInspectorViewInfo>
{
    /// <summary>Screens full of cards, which needn't be drawn behind the inspector.</summary>
    static readonly EViewKey[] CoveredScreens = [EViewKey.Squad, EViewKey.LeagueSquadBuilding, EViewKey.SquadCollection];

    [Inject] readonly PlayerManager _player = null!;
    [Inject] readonly UpgradeFlow _upgrades = null!;
    [Inject] readonly CardUpgradeService _upgradeService = null!;
    [Inject] readonly SquadService _squad = null!;
    [Inject] readonly SquadStateController _squadState = null!;
    [Inject] readonly StaminaService _stamina = null!;
    [Inject] readonly LeagueService _leagues = null!;
    [Inject] readonly BarsService _bars = null!;
    [Inject] readonly ToastNotificationService _toasts = null!;
    [Inject] readonly IGameStateService _states = null!;
    [Inject] readonly IViewService _views = null!;
    [Inject] readonly DateTimeUtil _time = null!;
    [Inject] readonly SoundPlayer _sounds = null!;
    [Inject] readonly Bus _bus = null!;

    readonly Bag _subscriptions = new();

    /// <summary>
    /// Null before the first opening and again after closing, which CompleteCard uses to see that
    /// the view has gone.
    /// </summary>
    CardInspectorViewInfo? _info;
    /// <summary>
    /// Replaced by the store's copy at each drawing, so don't hold on to it across an await;
    /// compare cards by FootballerId.
    /// </summary>
    UserFootballer _footballer = null!;
    InspectedCards _cards = null!;
    /// <summary>
    /// What ShowTopBar borrowed last. Each call swaps it for a new loan, and closing gives back the
    /// final one.
    /// </summary>
    IDisposable? _topBarLoan;

    /// <summary>Ends when the player turns to another card, or away.</summary>
    CancellationTokenSource _look = new();

    public CardInspectorView()
    {
        InitializeComponent();
        Close.Click += (_, _) => Leave();
        Previous.Click += (_, _) => Browse(-1);
        Next.Click += (_, _) => Browse(1);
        SwapOption.Click += (_, _) => Choose(CardInspectorMode.Swap);
        UpgradeOption.Click += (_, _) => Choose(CardInspectorMode.Upgrade);
        StaminaOption.Click += (_, _) => Choose(CardInspectorMode.Stamina);
        InjuryOption.Click += (_, _) => Choose(CardInspectorMode.Injury);
        CollectionSetOption.Click += (_, _) => Choose(CardInspectorMode.CollectionSet);
        // The token is read at the click, not when the handler is wired, so the upgrade is bound
        // to the card then shown and is cancelled when the player browses on.
        UpgradePanel.Upgrade.Click += (_, _) => Detached.Run(() => UpgradePanel.Upgrade.WhileBusy(() => _upgrades.Run(_footballer, Screen, ComeBack, _look.Token)));
        CarePanel.Helped += OnHelped;
        CarePanel.LeftForShop += Leave;
        // The tapped element's data context tells whether a skill was hit; a tap elsewhere on the
        // card yields null and opens nothing.
        Card.Tapped += (_, tap) => OpenSkillInspector((tap.Source as StyledElement)?.DataContext as Skill);
        WireSwap();
    }

    /// <summary>
    /// Setting it alone redraws nothing. OnOpenAsync and Browse do so just before a ShowCard, which
    /// paints it; elsewhere SetMode is the way.
    /// </summary>
    public CardInspectorMode Mode { get; private set; }

    /// <summary>Explains the card's first skill, if it has one.</summary>
    public void ForceOpenCurrentCardSkillInspector() =>
        OpenSkillInspector(_footballer.CardData.SkillStats.Skills?.Skip(1).Select(level => level.ChosenSkill).FirstOrDefault(skill => skill != null));

    /// <summary>An inspector that is open keeps its card.</summary>
    protected override Task OnInitializeAsync(CardInspectorViewInfo args, CancellationToken token)
    {
        _info ??= args;
        return Task.CompletedTask;
    }

    /// <summary>
    /// The order matters: _cards and TurnTo come before GetFirstMode, because HasUse reads the card
    /// and its swap, and the mode must stand before ShowCard draws it.
    /// </summary>
    protected override async Task OnOpenAsync(CancellationToken token)
    {
        _sounds.LoadBank(AudrelAudioExtensions.BANKS.SB_CARDINSPECTOR);
        _sounds.Post("AUE_UI_CARD_VIEWCARDSDETAILS");
        _bars.TabBarVisibility.Borrow(false).AddTo(_subscriptions);
        Listen();
        Ground.Club = _player.GetUserClub()?.CrestId ?? "";
        _cards = new(_info!, _player, _leagues);
        // An injury in a running match demands a substitute, so neither closing nor another mode
        // is offered.
        Close.IsVisible = Options.IsVisible = _info!.Injury == null;
        TurnTo(_info.Entry);
        Mode = GetFirstMode();
        ShowCard();
        TellWhyNoRefill();
        Detached.Run(CompleteCard);
        _bus.Publish(new DetailedCardClickedEvent());
        await base.OnOpenAsync(token);
        // The view may have been closed during the await. Hiding the screens behind it now would
        // leave nobody to show them again.
        if (!IsOpen) return;
        ShowCoveredScreens(false);
        Card.SetIdleMovement(true);
        Focus();
    }

    protected override async Task OnCloseAsync(bool isInstant, CancellationToken token)
    {
        // Event handlers end first, because they redraw the card from _info, which becomes null
        // below. The tab bar is given back with them.
        _subscriptions.Dispose();
        _topBarLoan?.Dispose();
        _bars.TopBarWalletContentState.Value = default;
        _sounds.UnloadSoundBank(AudrelAudioExtensions.BANKS.SB_CARDINSPECTOR, 3);
        // A swap that was only being tried has changed the team's numbers in the bar; they go back
        // to the real ones.
        if (ShowsTeam) Detached.Run(_swap.ResetBarStatPreview);
        ShowCoveredScreens(true);
        Detached.Run(() => _views.DestroyViewAsync(EViewKey.SkillInspector));
        await base.OnCloseAsync(isInstant, token);
        var closed = _info;
        // Cleared before the callback, so that an inspector opened from within it takes its new
        // arguments instead of keeping these.
        _info = null;
        closed?.OnCloseCallback?.Invoke();
    }

    protected override void OnKeyDown(KeyEventArgs e)
    {
        base.OnKeyDown(e);
        // While the list of substitutes or an upgrade is showing, the keys belong to that.
        if (e.Handled || !Screen.IsVisible || _upgrades.IsShowing) return;
        // Taken as handled beforehand and released in the last branch. An arrow at the end of the
        // list is thus swallowed too, and doesn't move the focus.
        e.Handled = true;
        if (e.KeyIn(this) == Keys.Left) Browse(-1);
        else if (e.KeyIn(this) == Keys.Right) Browse(1);
        else if (e.Key is Keys.Enter or Keys.Space && e.Source is StyledElement { DataContext: Skill skill }) OpenSkillInspector(skill);
        else e.Handled = false;
    }

    void Listen()
    {
        // The property hands its present value to a new subscriber. Without the skip the inspector
        // would leave as soon as it opened.
        _states.CurrentStateRp.Skip(1).Subscribe(_ => Leave()).AddTo(_subscriptions);
        _bus.Subscribe<TopBarCurrencyClickedEvent>(_ => Leave()).AddTo(_subscriptions);
        _bus.Subscribe<HalfTimeBackToMatchEvent>(_ => Leave()).AddTo(_subscriptions);
        _bus.Subscribe<PlayerWalletUpdatedEvent>(_ => ShowCard()).AddTo(_subscriptions);
        _bus.Subscribe<RenewedEvent>(_ => ShowCard()).AddTo(_subscriptions);
        _bus.Subscribe<CollectionFetchedEvent>(_ => ShowCard()).AddTo(_subscriptions);
        _bus.Subscribe<SendUpgradeAnalytic>(upgrade => _bus.Publish(new UpgradeAnalyticEvent(upgrade.CardData, upgrade.NewTier, upgrade.FastTrack))).AddTo(_subscriptions);
    }

    void Leave() => Detached.Run(() => _views.DestroyViewAsync(this));

    /// <summary>
    /// Touches only screens that are open, so the same call serves for hiding and for showing
    /// again.
    /// </summary>
    void ShowCoveredScreens(bool isShown)
    {
        foreach (var key in CoveredScreens)
            if (_views.TryGetView(key, out var screen) && screen.IsOpen)
                screen.IsVisible = isShown;
    }

    /// <summary>The card so many places further in the list; none beyond its ends.</summary>
    UserFootballer? FindNeighbour(int step)
    {
        var cards = _info!.Cards;
        var place = cards.TakeWhile(card => card.FootballerId != _footballer.FootballerId).Count();
        // A card missing from the list gives place == Count, and without the check a step of -1
        // would wrongly find the last card. With three cards and the first one shown, -1 asks for
        // index -1 and gets null, while 1 gets the second card.
        return place < cards.Count ? cards.ElementAtOrDefault(place + step) : null;
    }

    void Browse(int step)
    {
        if (_isSwapping || FindNeighbour(step) is not { } neighbour) return;
        TurnTo(neighbour);
        // Asked after TurnTo, since the answer depends on the new card. The mode stays while it
        // has a use, so a player can compare upgrades from card to card; a neighbour at the
        // highest level falls back to its own first mode.
        if (!HasUse(Mode)) Mode = GetFirstMode();
        ComeBack();
        Detached.Run(CompleteCard);
    }

    void TurnTo(UserFootballer footballer)
    {
        _look.Cancel();
        // Linked to the closing of the view, so one token covers both ways of turning away. The
        // old one is cancelled first, which stops work begun for the previous card.
        _look = CancellationTokenSource.CreateLinkedTokenSource(CloseCancellationToken);
        CarePanel.TurnedAway = _look.Token;
        _footballer = footballer;
        Renew();
    }

    async Task CompleteCard()
    {
        // Null skills mean that the details haven't been fetched yet; the card is drawn without
        // them at first and again when they arrive. If the player has browsed on by then, ShowCard
        // simply redraws the card that is current.
        if (_footballer.CardData.SkillStats.Skills != null) return;
        await _upgradeService.RequestMissingInformation(_footballer);
        if (_info != null) ShowCard();
    }

    /// <summary>The store may hold a newer copy.</summary>
    void Renew()
    {
        _footballer = _player.GetFootballerById(_footballer.FootballerId) ?? _footballer;
        // Built anew with each copy, so that the proposition and the permission to swap belong to
        // the card now shown.
        _swap = new(_info!, _footballer, _squad, _squadState, _player);
    }

    void ShowCard()
    {
        // Wallet and collection events can arrive while a swap is under way; redrawing then would
        // exchange _swap and the panel beneath it.
        if (_isSwapping) return;
        Renew();
        FullName.Text = _footballer.FullName;
        Glow.Fill = CardLook.Of(_footballer.CardData).Beam;
        _cards.Show(Card, _footballer);
        (Previous.IsVisible, Next.IsVisible) = (FindNeighbour(-1) != null, FindNeighbour(1) != null);
        ShowOptions();
        // no button that drops the card stands where its heal or its last upgrade was
        SetMode(HasUse(Mode) ? Mode : CardInspectorMode.Stamina);
    }

    /// <summary>
    /// Swap, upgrade and set vanish when they have no use. Stamina and injury depend on their
    /// experiments instead, and the injury option stays visible but disabled, with the caption for
    /// a fit card, when there is nothing to heal.
    /// </summary>
    void ShowOptions()
    {
        SwapOption.IsVisible = HasUse(CardInspectorMode.Swap);
        UpgradeOption.IsVisible = HasUse(CardInspectorMode.Upgrade);
        CollectionSetOption.IsVisible = HasUse(CardInspectorMode.CollectionSet);
        XpGauge.Value = _upgradeService.BaseXp.GetShare(_footballer.CardData);
        ReadyToUpgrade.IsVisible = _footballer.CardData.IsReadyToUpgrade();
        StaminaOption.IsVisible = _player.Experiments.StaminaEnabled;
        InjuryOption.IsVisible = _player.Experiments.InjuryEnabled;
        LevelCaption.Header = $"{Terms.Get("Common/LVL")} {_footballer.CardData.Level}";
        StaminaCaption.Header = $"{Terms.Get("Popups/Card_Inspector/Stamina")} {_footballer.Stamina:0}{Terms.Spoken.PercentSign}";
        InjuryOption.IsEnabled = HasUse(CardInspectorMode.Injury);
        InjuryCaption.Header = Terms.Get(InjuryOption.IsEnabled ? "Popups/Card_Inspector/Injured" : "Popups/Card_Inspector/Fit");
    }

    /// <summary>
    /// The first arm must stay first: with a match injury pending it rules out all modes but
    /// InjuryMatch. Without one, InjuryMatch reaches the last arm and is refused. Stamina has a use
    /// in each other case, which makes it fit as the fallback.
    /// </summary>
    bool HasUse(CardInspectorMode mode) => mode switch
    {
        _ when _info!.Injury != null => mode == CardInspectorMode.InjuryMatch,
        CardInspectorMode.Swap => _swap.IsOffered,
        CardInspectorMode.Upgrade => _footballer.CardData.Level < GameConstants.Skills.MAX_LEVEL && !_swap.IsAtHalfTime,
        CardInspectorMode.Injury => _footballer.HasInjury(_time.GetServerTime()),
        CardInspectorMode.Stamina => true,
        // the way to a set would lead out of a running match
        CardInspectorMode.CollectionSet => SetsPanel.HasAlbum && _info.Place?.IsMidMatch != true,
        _ => false,
    };

    /// <summary>In a squad a card is asked what keeps it from playing well, in a list how it gets better.</summary>
    CardInspectorMode GetFirstMode()
    {
        if (_info!.Injury != null) return CardInspectorMode.InjuryMatch;
        if (_info.FromCollectionState && HasUse(CardInspectorMode.CollectionSet)) return CardInspectorMode.CollectionSet;
        // Neither a place in a squad nor a country means that the card comes from a list. A fit
        // card at the highest level has no use for either mode here and so opens on stamina.
        if (_info.Place == null && _info.CountryCode == null) return FirstOfUse(CardInspectorMode.Upgrade, CardInspectorMode.Injury);
        if (IsStaminaOverlayOpen()) return CardInspectorMode.Stamina;
        var isTired = _player.Experiments.StaminaEnabled && _footballer.IsLowStaminaThreshold;
        // An injury goes before tiredness, and tiredness before a swap. If the swap isn't offered
        // either, stamina is shown.
        return FirstOfUse(CardInspectorMode.Injury, isTired ? CardInspectorMode.Stamina : CardInspectorMode.Swap);
    }

    CardInspectorMode FirstOfUse(params CardInspectorMode[] modes) => modes.FirstOrDefault(HasUse, CardInspectorMode.Stamina);

    bool IsStaminaOverlayOpen() => CoveredScreens.Any(key => _views.TryGetView<SquadBuildingView>(key, out var screen) && screen.IsStaminaOverlayOpen);

    void Choose(CardInspectorMode mode)
    {
        if (_isSwapping) return;
        // Choosing the present mode again redraws nothing, but still moves the keyboard focus into
        // the panel below.
        if (mode != Mode)
        {
            SetMode(mode);
            TellWhyNoRefill();
        }
        // the keys go on in the panel: from the option they would pass all others
        if (Options.Children.Any(option => option.Classes.Contains(":focus-visible")))
            (Mode == CardInspectorMode.Swap ? SwapPanel.Recommended : MainButton).Focus(NavigationMethod.Tab);
    }

    void TellWhyNoRefill()
    {
        // Speaks only when the stamina panel is showing, there is something to refill and an
        // injury stands in the way. Opening and choosing a mode call it, browsing doesn't.
        if (Mode == CardInspectorMode.Stamina && _footballer.Stamina < 100 && _player.Experiments.InjuryEnabled && HasUse(CardInspectorMode.Injury))
            _toasts.ShowNotification(new(ToastNotificationType.DisclaimerAlert, "SquadsMenu/SquadBuildingStopper", ToastContentType.Disclaimer, Delay: 4));
    }

    void SetMode(CardInspectorMode mode)
    {
        Mode = mode;
        SwapOption.Classes.Set("chosen", mode == CardInspectorMode.Swap);
        UpgradeOption.Classes.Set("chosen", mode == CardInspectorMode.Upgrade);
        StaminaOption.Classes.Set("chosen", mode == CardInspectorMode.Stamina);
        InjuryOption.Classes.Set("chosen", mode == CardInspectorMode.Injury);
        CollectionSetOption.Classes.Set("chosen", mode == CardInspectorMode.CollectionSet);
        // The panel goes first: ShowSwipes allows a swipe to the right only if the panel's main
        // button is visible and enabled.
        ShowPanel();
        ShowSwipes();
        ShowTopBar();
    }

    void ShowPanel()
    {
        SwapPanel.IsVisible = Mode == CardInspectorMode.Swap;
        UpgradePanel.IsVisible = Mode == CardInspectorMode.Upgrade;
        SetsPanel.IsVisible = Mode == CardInspectorMode.CollectionSet;
        // Takes whatever the other three don't: stamina, injury and the injury in a match. A new
        // mode without a panel of its own would land here and in the default case below.
        CarePanel.IsVisible = !SwapPanel.IsVisible && !UpgradePanel.IsVisible && !SetsPanel.IsVisible;
        switch (Mode)
        {
            case CardInspectorMode.Swap:
                SwapPanel.Show(_swap, _cards);
                // Weighing asks for the team's numbers with the proposed card and finishes later.
                // While the list is open the numbers belong to the card chosen there, so it is
                // left out.
                if (!Selection.IsVisible && _swap.Proposition is { } proposition) Detached.Run(() => WeighProposal(proposition));
                break;
            case CardInspectorMode.Upgrade: UpgradePanel.Show(_footballer.CardData); break;
            case CardInspectorMode.CollectionSet: SetsPanel.Show(_footballer); break;
            case CardInspectorMode.Stamina: CarePanel.ShowStamina(_footballer); break;
            case CardInspectorMode.Injury: CarePanel.ShowInjury(_footballer, _info!.Place?.RosterEntry); break;
            default: CarePanel.ShowInjuryInMatch(_footballer); break;
        }
        CarePanel.OfferSwap(_swap);
    }

    /// <summary>The wallet where something costs, the team's numbers while a swap is tried, else none.</summary>
    void ShowTopBar()
    {
        // Once the view has closed, nobody would give a new loan back.
        if (!IsOpen) return;
        var hasPrice = !Selection.IsVisible && Mode is CardInspectorMode.Upgrade or CardInspectorMode.Stamina or CardInspectorMode.Injury;
        Screen.Classes.Set("team", ShowsTeam);
        // The old loan is returned only after the new one stands, so the bars don't fall back in
        // between to what they showed before the inspector.
        var before = _topBarLoan;
        _topBarLoan = Disposable.Combine(
            _bars.TopBarState.Borrow(hasPrice ? BarsState.CardInspector : ShowsTeam ? BarsState.Squad : BarsState.None),
            _bars.TopBarInteractivity.Borrow(hasPrice),
            _bars.TopBarVisibility.Borrow(!_upgrades.IsShowing));
        before?.Dispose();
        // Assigned, not borrowed, which is why OnCloseAsync has to reset it by hand.
        _bars.TopBarWalletContentState.Value = Mode switch
        {
            CardInspectorMode.Stamina => new(TopBarWalletState.FillStamina) { ShowGems = true },
            CardInspectorMode.Injury => new(TopBarWalletState.HealInjury) { ShowGems = true },
            _ => default,
        };
    }

    void OnHelped()
    {
        if (!IsOpen) return;
        ComeBack();
        Card.StartCardShineAnim();
    }

    /// <summary>
    /// Handed out as a callback to the upgrade and the skill inspector, which may finish after this
    /// view has closed; hence the check.
    /// </summary>
    void ComeBack()
    {
        if (!IsOpen) return;
        ShowCard();
        Card.SetIdleMovement(true);
    }

    void OpenSkillInspector(Skill? skill)
    {
        if (skill != null) Detached.Run(() => _views.ShowViewAsync(EViewKey.SkillInspector, new SkillInspectorArgs(skill, ComeBack)));
    }
}
