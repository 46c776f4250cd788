using Avalonia.Controls;
using Avalonia.Input;
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Cards;
using Velmora.Game.Framework;
using Velmora.Game.PlayerStore;
using Velmora.Game.UI;
using Keys = Avalonia.Input.Key;

namespace Velmora.Game.Squad;

/// <summary>
/// The eleven on the pitch: to be arranged from the menus and at half time, to be looked at before a match. <see cref="SquadStateController"/> says which.
/// This file opens, builds and closes the screen; the others beside it drag, save, inspect and open drawers.
/// </summary>
public partial class SquadBuildingView : VelmoraBaseView<SquadBuildingInfo>
{
    const double SecondsBetweenInjuryChecks = 5;

    static readonly TimeSpan InjuryPopupTime = TimeSpan.FromSeconds(2);

    [Inject] readonly SquadStateController _state = null!;
    [Inject] readonly SquadService _squad = null!;
    [Inject] readonly PlayerManager _player = null!;
    [Inject] readonly BarsService _bars = null!;
    [Inject] readonly IGameStateService _states = null!;
    [Inject] readonly CardInspectorService _inspector = null!;
    [Inject] readonly InputService _input = null!;
    [Inject] readonly DateTimeUtil _time = null!;
    [Inject] readonly SoundPlayer _sounds = null!;
    [Inject] readonly Frames _frames = null!;
    [Inject] readonly Bus _bus = null!;

    readonly Bag _subscriptions = new();

    /// <summary>That of the squad on the pitch. The controller may be in the next one already while this screen closes.</summary>
    ESquadContextState _context;

    public SquadBuildingView()
    {
        InitializeComponent();
        Play.Click += (_, _) => OnPlayMatch();
        Close.Click += (_, _) => OnCloseClick();
        BackToMatch.Click += (_, _) => HalfTimeBackToMatch();
        DebugInjury.Click += (_, _) => AddInjuryToSquad();
        TraitsPanel.GetCard = TraitReveal.GetCard = GetCard;
        StaminaController.Pitch = Pitch;
        StaminaController.Toggled += OnStaminaOverlayToggled;
        AddDrawer(TraitsPanel);
    }

    /// <summary>A drawer or the stamina overlay came or went.</summary>
    public event Action? StateChanged;

    public SquadBuildingInfo Info { get; private set; } = new();

    /// <summary>The first build has ended: there are cards to point at.</summary>
    public bool HasBuiltSquad { get; private set; }

    /// <summary>Something is being shown over the pitch: a new trait, or what the cards have earned.</summary>
    public virtual bool IsCelebrating => TraitReveal.IsRevealing;

    public override bool IsQuiet => IsFullSquad && !StaminaController.IsExplaining;

    /// <summary>The way back has been pressed: the next screen is on its way.</summary>
    protected bool IsLeaving { get; private set; }

    bool IsFullSquad => _context == ESquadContextState.FullSquad;

    /// <summary>Where the arrows lead from the pitch, and what waits while the last move is saved.</summary>
    protected virtual Button MainButton => IsFullSquad ? Play : BackToMatch;

    public UserSquad? GetUserSquad() => Pitch.UserSquad;

    public ICardComponent? GetCard(string? footballerId) => Pitch.Cards.FirstOrDefault(card => card.FootballerId == footballerId)?.Card;

    public void Refresh() => Detached.Run(BuildContent);

    public void UpdateHalfTimeTimer(int seconds) => HalfTimePanel.UpdateHalfTimeTimer(seconds);

    public void UpdateClubsInfos(int homeScore, int awayScore)
    {
        HalfTimePanel.UpdateClubCrest(_player);
        HalfTimePanel.UpdateMatchScore(homeScore, awayScore);
    }

    /// <summary>For the tutorial: the card in this area, or else the last one in the middle of its lane.</summary>
    public PitchCard? GetHitzoneTransformFromPitchArea(EPitchAreaType area)
    {
        return Pitch.Cards.FirstOrDefault(card => StandsIn(card, area)) ?? Pitch.Cards.LastOrDefault(card => StandsIn(card, GetCenteredPitchArea(area)));

        bool StandsIn(PitchCard card, EPitchAreaType wanted) => Pitch.GetSlot(card)?.Area == wanted;
    }

    public PitchCard? GetHitzoneTransformFromSquadEntry(SquadRosterEntry entry) => Pitch.Cards.FirstOrDefault(card => card.FootballerId == entry.FootballerId);

    /// <summary>For developers: injures somebody on this screen alone.</summary>
    public void AddInjuryToSquad()
    {
        if (!_player.SquadContainsInjuredPlayer() && Pitch.Cards.Count > 0)
        {
            _sounds.Post("AUE_INJURY_APPEAR");
            var now = _time.GetServerTime();
            (Pitch.Cards[Random.Shared.Next(Pitch.Cards.Count)].Card.FootballerData!.Statuses ??= new()).Injury = new()
            {
                EventTime = now.AddSeconds(-1),
                Expiration = now.AddHours(1 + 4 * Random.Shared.NextDouble()),
                HealPrices = [Price(2, CurrencyType.InjuryHeal), Price(10, CurrencyType.GEMS)],
            };
        }
        ShowConditions();

        static HealPrice Price(int price, CurrencyType currency) => new() { Price = price, Currency = DataUtil.CurrencyTypeToCurrencyFilter(currency) };
    }

    protected override Task OnInitializeAsync(SquadBuildingInfo args, CancellationToken token)
    {
        Info = args;
        IsLeaving = false;
        Close.IsVisible = args.CloseAction != null;
        return Task.CompletedTask;
    }

    protected override async Task OnOpenAsync(CancellationToken token)
    {
        Detached.Run(() => base.OnOpenAsync(token));
        _context = _state.SquadContextState;
        _sounds.Post("AUE_UI_GLOBAL_TEXTAPPEAR");
        if (IsFullSquad)
        {
            _sounds.Post("AUE_ENV_SUBS_SOCCERTAINING_START");
            R3.Disposable.Create(() => _sounds.Post("AUE_ENV_SUBS_SOCCERTAINING_STOP")).AddTo(_subscriptions);
        }
        Subscribe();
        _squad.EnterSquad();
        _state.SquadActionState = ESquadActionState.Idle;
        _inspectorOpen = false;
        SetState();
        BackToMatch.IgnorePresses(_frames, Presses.Hurry);
        DivisionsPanel.Show(IsFullSquad ? _player.DivisionDataContainer : null);
        StaminaController.OnSquadBuildingViewOpen();
        TellAnalytics(isOpen: true);
        Detached.Run(() => WatchInjuries(CloseCancellationToken));
        if (!IsFullSquad)
        {
            // the match's clock runs, however long the server takes
            Refresh();
            return;
        }
        // the last visit's save may yet be taken back
        await _player.WaitForSquadSaves(CloseCancellationToken);
        await BuildContent();
    }

    protected override async Task OnCloseAsync(bool isInstant, CancellationToken token)
    {
        _subscriptions.Dispose();
        AbandonDrag();
        StaminaController.OnSquadBuildingViewClose();
        CloseDrawer();
        TraitsPanel.OnClosed();
        Detached.Run(SaveChanges);
        _currentFetchSquadPreviewId++;
        StopChangeEffect();
        TellAnalytics(isOpen: false);
        await base.OnCloseAsync(isInstant, token);
        if (!IsOpen) Pitch.ClearCardsOnPitch();
    }

    /// <summary>The cards stand at once; the build ends when the server has said how they are.</summary>
    protected virtual async Task BuildContent()
    {
        var closed = CloseCancellationToken;
        await _squad.GetPitchAreas();
        closed.ThrowIfCancellationRequested();
        AbandonDrag();
        _context = _state.SquadContextState;
        _hasUnsavedDrop = false;
        _currentFetchSquadPreviewId++;
        SetState();
        // the server answers while the cards take their places
        var conditions = Task.WhenAll(Pitch.RefreshFootballers(), IsFullSquad && _player.Experiments.StaminaEnabled ? _player.RefreshTeamStamina() : Task.CompletedTask);
        await Pitch.LineUp();
        ShowSquad();
        await conditions;
        closed.ThrowIfCancellationRequested();
        ShowSquad();
        RefreshTopBarStats();
        HasBuiltSquad = true;
    }

    protected virtual void OnPlayMatch()
    {
        if (!_player.SquadContainsInjuredPlayer())
        {
            Detached.Run(StartMatch);
            return;
        }
        Detached.Run(ShowInjuryPopup);
        _bus.Publish(new AnalyticMatchStopperEvent(InjuryStopper: true));
    }

    protected virtual void OnCloseClick()
    {
        if (IsLeaving) return;
        IsLeaving = true;
        Info.CloseAction?.Invoke();
    }

    protected override void OnKeyDown(KeyEventArgs e)
    {
        base.OnKeyDown(e);
        if (e.Handled) return;
        if (e.Key is Keys.Enter or Keys.Space && e.Source is PitchCard card)
        {
            e.Handled = true;
            OnCardPressed(card);
        }
        else e.Handled = !IsDrawerPanelShown && FindNextFocus(e.Key, e.Source)?.Focus(NavigationMethod.Directional) == true;
    }

    /// <summary>The look that goes with what the screen is doing.</summary>
    protected virtual EAnimatorParamSquadState GetState() =>
        _context is ESquadContextState.PreGameHome or ESquadContextState.PreGameAway ? EAnimatorParamSquadState.PreGame
        : IsDrawerPanelShown ? EAnimatorParamSquadState.DrawerExpanded
        : IsStaminaOverlayOpen ? EAnimatorParamSquadState.Stamina
        : IsFullSquad ? EAnimatorParamSquadState.Default
        : EAnimatorParamSquadState.HalfTime;

    protected void SetState()
    {
        Pitch.Classes.Set("pressable", GetState() != EAnimatorParamSquadState.PreGame);
        Animator.Set("halfTime", _context == ESquadContextState.HalfTime);
        Animator.Set("SquadState", GetState());
        StateChanged?.Invoke();
    }

    /// <summary>The ways of the arrows onto the pitch and off it; between the cards the pitch leads.</summary>
    Control? FindNextFocus(Keys key, object? from) => (key, from) switch
    {
        (Keys.Down, PitchCard) => IsStaminaOverlayOpen ? StaminaController.MainButton : MainButton,
        (Keys.Up, Button) => Pitch.Cards.MaxBy(card => card.Target.Y),
        (Keys.Left or Keys.Right or Keys.Up or Keys.Down, not (PitchCard or Button)) => Pitch.Cards.MinBy(card => (card.Target.Y, card.Target.X)),
        _ => null,
    };

    void Subscribe()
    {
        _bus.Subscribe<InputTouchHoldStartEvent>(OnTouchHoldStartInternal).AddTo(_subscriptions);
        _bus.Subscribe<InputTouchHoldReleaseEvent>(OnTouchHoldReleaseInternal).AddTo(_subscriptions);
        _bus.Subscribe<InputTouchPressEvent>(OnTouchPressInternal).AddTo(_subscriptions);
        _bus.Subscribe<ToggleTraitsDrawer>(_ => OnToggleTraitsDrawer()).AddTo(_subscriptions);
        _bus.Subscribe<OverallClickedEvent>(_ => OnOverallClicked()).AddTo(_subscriptions);
        if (!_player.Experiments.StaminaEnabled) return;
        _bus.Subscribe<ShowHideStaminaOverlayEvent>(_ => ShowHideStaminaOverlay()).AddTo(_subscriptions);
        _bus.Subscribe<RefillStaminaEvent>(_ => OnStaminaRefilled()).AddTo(_subscriptions);
        _bus.Subscribe<PlayerWalletUpdatedEvent>(_ => StaminaController.Refresh()).AddTo(_subscriptions);
    }

    void ShowSquad()
    {
        ShowConditions();
        StaminaController.Refresh();
        InitTraitPanel();
    }

    /// <summary>The marks on the cards, and whether Play is open.</summary>
    protected virtual void ShowConditions()
    {
        var showsInjuries = IsFullSquad && _player.Experiments.InjuryEnabled;
        var showsStamina = _context != ESquadContextState.PreGameAway && _player.Experiments.StaminaEnabled;
        Play.Classes.Set("short", showsInjuries && _player.SquadContainsInjuredPlayer());
        foreach (var card in Pitch.CardList)
        {
            card.HideStaminaInjuryGauges();
            if (IsStaminaOverlayOpen) card.ShowOrHideStaminaGauge();
            else if (showsStamina) card.ShowOrHideLowStaminaIcon();
            if (showsInjuries) card.ShowOrHideInjuryOutline();
            if (_squad.GetSubs().Any(sub => sub.FootballerIdB == card.FootballerData?.FootballerId)) card.OnSwapReady();
            else card.OnRemoveSwap();
            if (Info.IsSentOff?.Invoke(card.FootballerData?.FootballerId) == true) card.MarkSentOff();
        }
    }

    /// <summary>An injury counts down, and Play and the refill open when it is over.</summary>
    async Task WatchInjuries(CancellationToken closed)
    {
        while (true)
        {
            await _frames.DelayUnscaled(SecondsBetweenInjuryChecks, closed);
            if (Play.Classes.Contains("short")) ShowSquad();
        }
    }

    /// <summary>The match is played by the squad that the server holds, so the last move gets there first.</summary>
    Task StartMatch() => MainButton.WhileBusy(async () =>
    {
        // the inspector lets presses through while its swap is on the way
        if (_inspector.IsOpen) return;
        var failures = _failedSaves;
        await WaitForSave();
        if (failures == _failedSaves) Info.PlayAction?.Invoke();
    });

    protected async Task ShowInjuryPopup()
    {
        InjuryText.Text = Terms.Get("SquadsMenu/SquadBuildingStopper");
        Detached.Run(ShakeInjured);
        await Animator.PlayAsync("stopper", InjuryPopupTime);
        await _frames.Delay(Durations.Quick.TotalSeconds, this.LifetimeToken());
        if (!Classes.Contains("stopper")) InjuryText.Text = null;
    }

    /// <summary>The words leave open who it is.</summary>
    Task ShakeInjured()
    {
        var injured = Pitch.Cards.Where(card => card.Card.FootballerData is { } footballer && _player.IsInjured(footballer)).ToList();
        return _frames.PlayClip(0.6, time => injured.ForEach(card => card.Card.SceneObject.Pose(x: 24 * time.Shake(0, 0.6))), this.LifetimeToken());
    }

    void HalfTimeBackToMatch() => _bus.Publish(new HalfTimeBackToMatchEvent(BackToMatchButtonClicked: true));

    /// <summary>There is no bench: the starters are the team.</summary>
    void TellAnalytics(bool isOpen) =>
        _bus.Publish(new SquadViewOpenedOrClosedAnalyticEvent(isOpen, _squad.GetSquadOverall(), _squad.GetSquadOverall(), BenchOvr: 0, _squad.GetTraits()));

    static EPitchAreaType GetCenteredPitchArea(EPitchAreaType area) => area is EPitchAreaType.GK or >= EPitchAreaType.SUB ? area : DataUtil.ToPitchLaneFromArea(area) switch
    {
        EPitchLaneType.DEF => EPitchAreaType.CB,
        EPitchLaneType.MID => EPitchAreaType.CM,
        _ => EPitchAreaType.ST,
    };
}
