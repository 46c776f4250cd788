using Avalonia;
using Avalonia.Controls;
using Avalonia.Input;
using Avalonia.Interactivity;
using R3;
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Framework;
using Velmora.Game.PlayerStore;
using Velmora.Game.UI;
using Keys = Avalonia.Input.Key;

namespace Velmora.Game.Cards;

/// <summary>One owned card, large: how it is, what makes it better, and the way to its neighbours in the list that it comes from.</summary>
public partial class CardInspectorView : VelmoraBaseView<CardInspectorViewInfo>
{
    [Inject] readonly PlayerManager _player = null!;
    [Inject] readonly UpgradeFlow _upgrades = null!;
    [Inject] readonly BarsService _bars = null!;
    [Inject] readonly IGameStateService _states = null!;
    [Inject] readonly IViewService _views = null!;
    [Inject] readonly DateTimeUtil _time = null!;
    [Inject] readonly SoundPlayer _sounds = null!;
    [Inject] readonly Bus _bus = null!;

    readonly Bag _subscriptions = new();

    CardInspectorViewInfo? _info;
    UserFootballer _footballer = null!;
    CardInspectorMode _mode;

    public CardInspectorView()
    {
        InitializeComponent();
        Close.Click += (_, _) => Leave();
        Previous.Click += (_, _) => Browse(-1);
        Next.Click += (_, _) => Browse(1);
        UpgradeOption.Click += (_, _) => SetMode(CardInspectorMode.Upgrade);
        StaminaOption.Click += (_, _) => SetMode(CardInspectorMode.Stamina);
        InjuryOption.Click += (_, _) => SetMode(CardInspectorMode.Injury);
        UpgradePanel.Upgrade.Click += (_, _) => Detached.Run(Upgrade);
        SwipePanel.Follow(Swipes);
        CardPlace.Follow(Swipes);
        CardPlace.SwipeAnimCompleted += _ =>
        {
            CardPlace.ComeBack();
            if (MainButton.IsEnabled) MainButton.RaiseEvent(new RoutedEventArgs(Button.ClickEvent));
        };
        CarePanel.Helped += () =>
        {
            // shows the result, and offers nothing to a second press
            _mode = CardInspectorMode.Stamina;
            ComeBack();
            Card.StartCardShineAnim();
        };
        Card.Tapped += (_, tap) => OpenSkillInspector((tap.Source as StyledElement)?.DataContext as Skill);
    }

    /// <summary>A swipe to the right does the same.</summary>
    Button MainButton => _mode == CardInspectorMode.Upgrade ? UpgradePanel.Upgrade : CarePanel.Pay;

    /// <summary>An inspector that is open keeps its card.</summary>
    protected override Task OnInitializeAsync(CardInspectorViewInfo args, CancellationToken token)
    {
        _info ??= args;
        return Task.CompletedTask;
    }

    protected override async Task OnOpenAsync(CancellationToken token)
    {
        _sounds.LoadBank(AudrelAudioExtensions.BANKS.SB_CARDINSPECTOR);
        _bars.TopBarState.Borrow(BarsState.CardInspector).AddTo(_subscriptions);
        _bars.TopBarVisibility.Borrow(true).AddTo(_subscriptions);
        _bars.TabBarVisibility.Borrow(false).AddTo(_subscriptions);
        _states.CurrentStateRp.Skip(1).Subscribe(_ => Leave()).AddTo(_subscriptions);
        _bus.Subscribe<PlayerWalletUpdatedEvent>(_ => ShowCard()).AddTo(_subscriptions);
        _bus.Subscribe<SendUpgradeAnalytic>(upgrade => _bus.Publish(new UpgradeAnalyticEvent(upgrade.CardData, upgrade.NewTier, upgrade.FastTrack))).AddTo(_subscriptions);
        Ground.Club = _player.GetUserClub()?.CrestId ?? "";
        _footballer = _info!.Entry;
        ShowCard();
        _bus.Publish(new DetailedCardClickedEvent());
        await base.OnOpenAsync(token);
        Focus();
    }

    protected override async Task OnCloseAsync(bool isInstant, CancellationToken token)
    {
        _subscriptions.Dispose();
        _bars.TopBarWalletContentState.Value = default;
        _sounds.UnloadSoundBank(AudrelAudioExtensions.BANKS.SB_CARDINSPECTOR, 3);
        await base.OnCloseAsync(isInstant, token);
        var closed = _info;
        _info = null;
        closed?.OnCloseCallback?.Invoke();
    }

    protected override void OnKeyDown(KeyEventArgs e)
    {
        base.OnKeyDown(e);
        if (e.Handled || !Screen.IsVisible) return;
        e.Handled = true;
        if (e.Key == Keys.Left) Browse(-1);
        else if (e.Key == Keys.Right) Browse(1);
        else e.Handled = false;
    }

    void Leave() => Detached.Run(() => _views.DestroyViewAsync(this));

    /// <summary>The card so many places further in the list; none beyond its ends.</summary>
    UserFootballer? FindNeighbour(int step)
    {
        var cards = _info!.Cards;
        var place = cards.TakeWhile(card => card.FootballerId != _footballer.FootballerId).Count();
        return place < cards.Count ? cards.ElementAtOrDefault(place + step) : null;
    }

    void Browse(int step)
    {
        if (FindNeighbour(step) is not { } neighbour) return;
        _footballer = neighbour;
        ComeBack();
    }

    void ShowCard()
    {
        // the store may hold a newer copy
        _footballer = _player.GetFootballerById(_footballer.FootballerId) ?? _footballer;
        var card = _footballer.CardData;
        FullName.Text = _footballer.FullName;
        Glow.Fill = CardLook.Of(card.Rarity).Beam;
        Card.SetData(_footballer, showCollectionIcon: _player.GetFtueCompletionStatus(), showBoostedStat: _info!.ShowBoostedStat);
        (Previous.IsVisible, Next.IsVisible) = (FindNeighbour(-1) != null, FindNeighbour(1) != null);

        UpgradeOption.IsVisible = HasUse(CardInspectorMode.Upgrade);
        StaminaOption.IsVisible = _player.Experiments.StaminaEnabled;
        InjuryOption.IsVisible = _player.Experiments.InjuryEnabled;
        LevelCaption.Header = $"{Terms.Get("Common/LVL")} {card.Level}";
        StaminaCaption.Header = $"{Terms.Get("Popups/Card_Inspector/Stamina")} {_footballer.Stamina:0}%";
        InjuryOption.IsEnabled = HasUse(CardInspectorMode.Injury);
        InjuryCaption.Header = Terms.Get(InjuryOption.IsEnabled ? "Popups/Card_Inspector/Injured" : "Popups/Card_Inspector/Fit");
        SetMode(HasUse(_mode) ? _mode : GetFirstMode());
    }

    bool HasUse(CardInspectorMode mode) => mode switch
    {
        CardInspectorMode.Upgrade => _footballer.CardData.Level < GameConstants.Skills.MAX_LEVEL,
        CardInspectorMode.Injury => _footballer.HasInjury(_time.GetServerTime()),
        CardInspectorMode.Stamina => true,
        _ => false,
    };

    CardInspectorMode GetFirstMode() =>
        HasUse(CardInspectorMode.Upgrade) ? CardInspectorMode.Upgrade
        : HasUse(CardInspectorMode.Injury) ? CardInspectorMode.Injury
        : CardInspectorMode.Stamina;

    void SetMode(CardInspectorMode mode)
    {
        _mode = mode;
        UpgradeOption.Classes.Set("chosen", mode == CardInspectorMode.Upgrade);
        StaminaOption.Classes.Set("chosen", mode == CardInspectorMode.Stamina);
        InjuryOption.Classes.Set("chosen", mode == CardInspectorMode.Injury);
        UpgradePanel.IsVisible = mode == CardInspectorMode.Upgrade;
        CarePanel.IsVisible = !UpgradePanel.IsVisible;
        if (mode == CardInspectorMode.Upgrade) UpgradePanel.Show(_footballer.CardData);
        else if (mode == CardInspectorMode.Injury) CarePanel.ShowInjury(_footballer);
        else CarePanel.ShowStamina(_footballer);
        SwipePanel.UpdateCardInspectorMode(mode);
        Swipes.UseSwipeRight = MainButton.IsEnabled;
        _bars.TopBarWalletContentState.Value = mode switch
        {
            CardInspectorMode.Stamina => new(TopBarWalletState.FillStamina) { ShowGems = true },
            CardInspectorMode.Injury => new(TopBarWalletState.HealInjury) { ShowGems = true },
            _ => default,
        };
    }

    async Task Upgrade()
    {
        await _upgrades.Run(_footballer, Screen);
        ComeBack();
    }

    /// <summary>A button that the player has just pressed may be gone: the keys still work.</summary>
    void ComeBack()
    {
        if (!IsOpen) return;
        ShowCard();
        Focus();
    }

    void OpenSkillInspector(Skill? skill)
    {
        if (skill != null) Detached.Run(() => _views.ShowViewAsync(EViewKey.SkillInspector, new SkillInspectorArgs(skill, ComeBack)));
    }
}
