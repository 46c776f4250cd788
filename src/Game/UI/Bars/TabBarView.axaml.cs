using Avalonia.Controls;
using R3;
using Velmora.Game.Collection;
using Velmora.Game.Framework;
using Velmora.Game.Home;
using Velmora.Game.PlayerStore;
using Velmora.Game.Shop;

namespace Velmora.Game.UI;

/// <summary>
/// The tabs below every main screen, and the menu of all others. A tab leads to the game state in its <c>Tag</c>; while one change runs, further presses do nothing.
/// </summary>
public partial class TabBarView : BarView
{
    [Inject] readonly IGameStateService _states = null!;
    [Inject] readonly BarsService _bars = null!;
    [Inject] readonly PlayerManager _player = null!;
    [Inject] readonly ShopService _shop = null!;
    [Inject] readonly CollectionService _collections = null!;
    [Inject] readonly SupportSdkEventsListener _support = null!;
    [Inject] readonly SoundPlayer _sounds = null!;
    [Inject] readonly Bus _bus = null!;

    RadioButton? _lit;

    /// <summary>A tab that would lead nowhere doesn't answer a press either.</summary>
    bool ChangeStateAvailable
    {
        get;
        set
        {
            field = value;
            SetInteractivity();
        }
    }

    public TabBarView()
    {
        InitializeComponent();
        foreach (var tab in Tabs.Children.Cast<RadioButton>()) tab.Click += (_, _) => Press(tab);
        Menu.StateChosen += state => Detached.Run(() => SetStateAsync(state));
    }

    protected override Task OnOpenAsync(CancellationToken token)
    {
        _bars.TabBarState.Subscribe(SetState).RegisterTo(CloseCancellationToken);
        _bars.TabBarVisibility.Subscribe(SetVisibility).RegisterTo(CloseCancellationToken);
        _bars.TabBarInteractivity.Subscribe(_ => SetInteractivity()).RegisterTo(CloseCancellationToken);
        Hear<LoadStateCompletedEvent>(_ => ChangeStateAvailable = true);
        Hear<SellAllCardsPopupEvent>(popup => _bars.TabBarVisibility.Value = !popup.PopupIsOpened);
        Hear<TransactionTakingPlaceEvent>(OnTransaction);
        Hear<ShopDailyRewardStatusChangedEvent>(_ => SetShopButtonNotification());
        Hear<PlayerReserveUpdatedEvent>(_ => SetCollectionNotification());
        Hear<CollectionFetchedEvent>(_ => SetCollectionNotification());
        _support.OnMessageUnread += OnSupportMessageUnread;
        _support.OnMessageOpened += OnSupportMessageOpened;
        CloseCancellationToken.Register(() => _support.OnMessageUnread -= OnSupportMessageUnread);
        CloseCancellationToken.Register(() => _support.OnMessageOpened -= OnSupportMessageOpened);
        if (_support.MessageUnreadCount > 0) OnSupportMessageUnread();
        SetShopButtonNotification();
        ChangeStateAvailable = true;
        return base.OnOpenAsync(token);

        void Hear<T>(Action<T> react) where T : struct => _bus.Subscribe(react).RegisterTo(CloseCancellationToken);
    }

    void SetState(BarsState state)
    {
        Highlight(state);
        HomeTab.Classes.Set("home", state != BarsState.Home);
        // home shows the bar when it is ready, the divisions when they are; on the way to their match it stays away
        if (state == BarsState.None) _bars.TabBarVisibility.Value = false;
        else if (state is not (BarsState.Home or BarsState.Division) && _player.DivisionDataContainer == null) _bars.TabBarVisibility.Value = true;
        _bars.TabBarInteractivity.Value = state != BarsState.None;
        if (state != BarsState.Collection) SetCollectionNotification();
        SetVisibility(_bars.TabBarVisibility.Value);
    }

    void SetInteractivity() => Tabs.IsHitTestVisible = ChangeStateAvailable && _bars.TabBarInteractivity.Value;

    /// <summary>A screen may give the bar back after the player has left it for one where no bar belongs.</summary>
    void SetVisibility(bool isShown)
    {
        Menu.IsOpen = false;
        Detached.Run(() => Slide(Bar, isShown && _bars.TabBarState.Value != BarsState.None));
    }

    /// <summary>While the popup that sells all cards is open, it alone decides about the bar.</summary>
    void OnTransaction(TransactionTakingPlaceEvent purchase)
    {
        if (!_shop.IsInAllCardsPopup) _bars.TabBarVisibility.Value = !purchase.IsInActiveTransaction;
    }

    void SetShopButtonNotification() => ShopNotification.IsVisible = !_shop.IsFreeGemsClaimed;

    void SetCollectionNotification() =>
        CollectionNotification.IsVisible = _player.Experiments.CollectionBoardEnabled && _collections.GetAllCardsNotInASet().Count > 0;

    void OnSupportMessageUnread() => MoreNotification.IsVisible = Menu.SettingsNotification.IsVisible = true;

    void OnSupportMessageOpened() => MoreNotification.IsVisible = Menu.SettingsNotification.IsVisible = false;

    /// <summary>Two main screens stand in the menu and light its tab. Any other screen without a tab leaves the light where it is.</summary>
    void Highlight(BarsState state)
    {
        _lit = state is BarsState.Division or BarsState.Explore
            ? More
            : Tabs.Children.Cast<RadioButton>().FirstOrDefault(tab => tab.Tag is EGameState target && BarsService.GameStateToTabBarsState(target) == state) ?? _lit;
        foreach (var tab in Tabs.Children.Cast<RadioButton>()) tab.IsChecked = tab == _lit;
    }

    void Press(RadioButton tab)
    {
        // the press has lit its tab, but only a change of state may do that
        Highlight(_bars.TabBarState.Value);
        if (tab.Tag is EGameState state) Detached.Run(() => SetStateAsync(state));
        else OnMore();
    }

    void OnMore()
    {
        Menu.IsOpen = true;
        _sounds.Post("AUE_UI_GLOBAL_TEXTAPPEAR");
    }

    async Task SetStateAsync(EGameState state)
    {
        if (!ChangeStateAvailable || IsShowing(state)) return;
        ChangeStateAvailable = false;
        try
        {
            await _states.SetStateAsync(state);
        }
        finally
        {
            // a change that fails never tells that it has loaded
            ChangeStateAvailable = true;
        }
    }

    bool IsShowing(EGameState state) => BarsService.GameStateToTabBarsState(state) == _bars.TabBarState.Value
        && _bars.TabBarState.Value is BarsState.Home or BarsState.Division or BarsState.Shop or BarsState.Explore or BarsState.Collection;
}
