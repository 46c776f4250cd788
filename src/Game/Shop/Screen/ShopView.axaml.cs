using Avalonia.Controls;
using Avalonia.Input;
using Avalonia.LogicalTree;
using R3;
using Velmora.Game.App;
using Velmora.Game.Framework;
using Velmora.Game.PlayerStore;
using Velmora.Game.UI;

namespace Velmora.Game.Shop;

/// <summary>The shop: one page of sections, each with its tab. It buys nothing: a press becomes a message for the <see cref="ShopPurchasePanel"/>.</summary>
public partial class ShopView : VelmoraBaseView
{
    /// <summary>A section lights its tab when it begins this near the top.</summary>
    const double NearTop = 300;

    [Inject] readonly ShopService _shop = null!;
    [Inject] readonly PlayerManager _player = null!;
    [Inject] readonly BarsService _bars = null!;
    [Inject] readonly ISceneObjectInstantiator _instantiator = null!;
    [Inject] readonly SoundPlayer _sounds = null!;
    [Inject] readonly HapticManager _haptics = null!;
    [Inject] readonly Frames _frames = null!;
    [Inject] readonly Bus _bus = null!;

    IDisposable? _lockedBars, _tokenCounter;

    public ShopView() => InitializeComponent();

    /// <summary>The tutorial points at its pack among these.</summary>
    public IReadOnlyList<SpecialCardOfferButton> SpecialCardOfferButtons => Specials.SpecialCardOfferButtons;

    /// <summary>The section at the top of the sight.</summary>
    public ShopSections ActiveSection =>
        Page.Children.LastOrDefault(section => section.IsVisible && section.Bounds.Top <= Area.Offset.Y + NearTop)?.Tag as ShopSections? ?? ShopSections.None;

    /// <summary>Brings the section to the top. The tutorial keeps the page where it has put it.</summary>
    public void SetSelectTab(ShopSections section)
    {
        // where no gems are sold, the free ones are the way to more
        if (section == ShopSections.GemsPack && SectionOf(section) is { IsVisible: false }) section = ShopSections.DailyDeals;
        if (_player.GetFtueCompletionStatus()) ScrollTo(section);
        LightTab();
    }

    public void ScrollToFTUESpecialOffers() => ScrollTo(ShopSections.SpecialOffers);

    protected override void OnInjected()
    {
        foreach (var tab in Tabs.Children.Cast<RadioButton>()) tab.Click += (_, _) => SetSelectTab((ShopSections)tab.Tag!);
        Area.ScrollChanged += (_, _) => LightTab();
        // the page follows the keys, but doesn't jump under the mouse
        Page.GotFocus += (_, focus) =>
        {
            if (focus.NavigationMethod == NavigationMethod.Tab) (focus.Source as Control)?.BringIntoView();
        };
        SellAll.Click += (_, _) => _bus.Publish(new ShopOpenSellAllCardPopupEvent(() => Detached.Run(() => _player.RefreshPlayerWallet())));
        Specials.Bought += OnPurchaseSuccess;
        Daily.Bought += OnPurchaseSuccess;
        Daily.ClaimingVideoReward += Lock;
    }

    protected override Task OnOpenAsync(CancellationToken token)
    {
        _sounds.Post("AUE_UI_GLOBAL_TEXTAPPEAR");
        _haptics.LoadHapticBank(AudrelHapticExtentions.HAPTICBANKS.HB_SHOP);
        CloseCancellationToken.Register(() => _haptics.UnLoadHapticBank(AudrelHapticExtentions.HAPTICBANKS.HB_SHOP));
        Listen();
        _bus.Publish(new MarketViewOpenedAnalyticEvent());
        PurchasePanel.Init();

        (var section, _shop.NextShopEntryGoToSection) = (_shop.NextShopEntryGoToSection, null);
        var isFirstBuild = true;
        _shop.UpdateDisplayReactiveProperty.Where(isFresh => isFresh).Subscribe(_ =>
        {
            BuildShop(doIntro: isFirstBuild, isFirstBuild ? section : null);
            isFirstBuild = false;
        }).RegisterTo(CloseCancellationToken);
        return base.OnOpenAsync(token);
    }

    protected override Task OnCloseAsync(bool isInstant, CancellationToken token)
    {
        PurchasePanel.Dispose();
        _tokenCounter?.Dispose();
        _tokenCounter = null;
        return base.OnCloseAsync(isInstant, token);
    }

    void Listen()
    {
        Hear<PlayerWalletUpdatedEvent>(_ => UpdateButtonStates());
        Hear<SetSelectTabEvent>(wish => Detached.Run(() => OnSetSelectedTab(wish)));
        Hear<SellAllCardsPopupEvent>(popup => SafeZone.IsVisible = !popup.PopupIsOpened);
        Hear<ShopDailyRewardStatusChangedEvent>(_ => FreeGemsDot.IsVisible = !_shop.IsFreeGemsClaimed);
        Hear<ShopItemPurchasedEvent>(OnItemPurchased);
        Hear<ShopCardSoldEvent>(_ => BuildSellCard());
        Hear<ShopSellCardsUpdatedEvent>(_ => BuildSellCard());
        Hear<AdsEvents.RewardedAdReceivedRewardEvent>(watched => Detached.Run(() => Daily.ClaimVideoReward(watched.AdInfo)));
        Hear<AdsEvents.GetAdsQueryEvent>(_ => Daily.ShowVideo());

        void Hear<T>(Action<T> react) where T : struct => _bus.Subscribe(react).RegisterTo(CloseCancellationToken);
    }

    async Task OnSetSelectedTab(SetSelectTabEvent wish)
    {
        if (_shop.IsInAllCardsPopup) _bus.Publish(new ShopCloseSellAllCardPopupEvent());
        // the popup that leads here gives the keys back to what lay under it
        await _frames.Next(CloseCancellationToken);
        SetSelectTab(wish.Section);
    }

    Control? SectionOf(ShopSections section) => Page.Children.FirstOrDefault(part => section.Equals(part.Tag));

    /// <summary>The keys go on in the section; from the tabs they would lead back to the top of the page.</summary>
    void ScrollTo(ShopSections section)
    {
        if (SectionOf(section) is not { IsVisible: true } target) return;
        BuildRest();
        UpdateLayout();
        Area.Offset = new(0, target.Bounds.Top);
        if (this.GetLogicalDescendants().OfType<Control>().Any(control => control.Classes.Contains(":focus-visible")))
            target.GetLogicalDescendants().OfType<ShopBaseButton>().FirstOrDefault(tile => tile is { IsEffectivelyVisible: true, IsEnabled: true })?.Focus(NavigationMethod.Tab);
    }

    void LightTab()
    {
        // sections that are still to be filled lie closer than they will
        var active = Area.Offset.Y == 0 ? Page.Children.First(section => section.IsVisible).Tag : ActiveSection;
        foreach (var tab in Tabs.Children.Cast<RadioButton>()) tab.IsChecked = Equals(tab.Tag, active);
    }

    /// <summary>The gold of a price goes out where the player can't pay it.</summary>
    void UpdateButtonStates()
    {
        foreach (var button in Page.GetLogicalDescendants().OfType<ShopBaseButton>().Where(button => button is not FreeRewardButton && button.Parent != SellCards))
            button.SetAvailable(button.Price <= _player.GetUserUserCurrency(button.CurrencyType));
    }

    void Lock(bool isLocked)
    {
        _lockedBars?.Dispose();
        _lockedBars = isLocked ? Disposable.Combine(_bars.TopBarInteractivity.Borrow(false), _bars.TabBarInteractivity.Borrow(false)) : null;
        Blocker.IsVisible = isLocked;
        Classes.Set("locked", isLocked);
    }
}
