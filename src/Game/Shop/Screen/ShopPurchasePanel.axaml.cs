/*
 * Turns the shop's messages into popups for buying and selling, and lets one such purchase or sale
 * run at a time. A handler opens either a popup in PopupZone through Open or a view through
 * ShowView; both call StartBuy, which locks the bars and makes Hear drop further wishes.
 * CompleteBuy, passed along as or added to the close callback, undoes this. Handlers for cards and
 * packs also record the click, which GetMoreCoinAction sends again when the player is short of
 * money.
 */
using Avalonia.Controls;
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Framework;
using Velmora.Game.PlayerStore;
using Velmora.Game.UI;

namespace Velmora.Game.Shop;

/// <summary>
/// Opens the popups in which the player buys and sells, and locks the bars while one is up. It lies over the whole of a screen with the shop's
/// buttons, and hears their messages from <see cref="Init"/> to <see cref="Dispose"/>.
/// </summary>
public sealed partial class ShopPurchasePanel : UserControl, IDisposable
{
    [Inject] readonly ShopService _shop = null!;
    [Inject] readonly PlayerManager _player = null!;
    [Inject] readonly BarsService _bars = null!;
    [Inject] readonly IViewService _views = null!;
    [Inject] readonly IGameStateService _states = null!;
    [Inject] readonly ISceneObjectInstantiator _instantiator = null!;
    [Inject] readonly DateTimeUtil _time = null!;
    [Inject] readonly Bus _bus = null!;

    readonly Bag _subscriptions = new();

    /// <summary>
    /// The last card or pack click published by Tell, kept so that GetMoreCoinAction can repeat it
    /// with the flag for missing money.
    /// </summary>
    CardClickedAnalyticEvent _lastClick;
    /// <summary>
    /// The top bar's wallet state borrowed for a booster popup; CompleteBuy gives it back.
    /// </summary>
    IDisposable? _boosterWallet;
    /// <summary>
    /// True from StartBuy to CompleteBuy. Hear ignores messages while it is set.
    /// </summary>
    bool _isBuying;

    public ShopPurchasePanel() => InitializeComponent();

    public void Init()
    {
        ProbabilityPopup.Hide();
        SellAllPopup.Hide();
        Hear<ShopOpenSpecialOfferPopupEvent>(OnTouchSpecialOffer);
        Hear<ShopOpenSpecialOfferCardPopupEvent>(OnTouchSpecialCardOffer);
        Hear<ShopOpenBuyCardPackPopupEvent>(wish => ShowCardPackInformation(wish.Data, wish.OnSuccessCallback, wish.OnCloseCallback, wish.ShowCardPreview, fromHomeScreen: false));
        Hear<ShopOpenCurrencyPackPopupEvent>(OnTouchCurrencyPack);
        Hear<ShopOpenBoosterPackPopupEvent>(wish => OnTouchBoosterPack(wish.Data));
        Hear<ShopOpenBuyCardPopupEvent>(OnTouchBuyCard);
        Hear<ShopOpenCardPackProbabilityPopupEvent>(wish => ProbabilityPopup.Show(wish.Data));
        Hear<ShopOpenSellCardPopupEvent>(wish => OpenSellCard(wish.Data, wish.OnSuccessCallback));
        // Showing the list doesn't call StartBuy, so messages are still heard while it is up. Only
        // the confirmation of a single card locks the bars.
        Hear<ShopOpenSellAllCardPopupEvent>(wish => SellAllPopup.Show(card => OpenSellCard(card, wish.OnSuccessCardSoldCallback), wish.OnCloseCallback));
        Hear<ShopCloseSellAllCardPopupEvent>(_ => SellAllPopup.OnClose());
        // Subscribed without Hear, because a sold card must leave the list even while a popup is
        // up.
        _bus.Subscribe<ShopCardSoldEvent>(sold => SellAllPopup.Remove(sold.UserCardId)).AddTo(_subscriptions);

        // while one popup is on its way, a second press opens no other
        void Hear<T>(Action<T> open) where T : struct => _bus.Subscribe<T>(wish =>
        {
            if (!_isBuying) open(wish);
        }).AddTo(_subscriptions);
    }

    /// <summary>A screen that goes with a popup still up leaves no lock behind.</summary>
    public void Dispose()
    {
        _subscriptions.Dispose();
        if (SellAllPopup.IsVisible) SellAllPopup.OnClose();
        // left up, it would answer to this panel while the next one waits for it
        if (_isBuying) Detached.Run(() => _views.DestroyViewAsync(EViewKey.SellConfirmation, isInstant: true));
        // Comes last, because it clears the flag that the check above needs.
        CompleteBuy();
    }

    /// <summary>For who can't pay the card or pack that he has pressed: leads to the section with more coins, or more gems.</summary>
    public void GetMoreCoinAction(CurrencyType currency)
    {
        Tell(_lastClick with { IsInsufficientCoinClicked = true });
        // Any currency but coins leads to the gems, the tokens of the world stage too.
        var section = currency == CurrencyType.COINS ? ShopSections.CoinsPack : ShopSections.GemsPack;
        // Inside the shop the open page scrolls to the section on this message; from elsewhere the
        // shop has to be opened first.
        if (_states.CurrentStateRp.CurrentValue == EGameState.Shop) _bus.Publish(new SetSelectTabEvent(section));
        else _shop.OpenShop(section);
    }

    /// <summary>
    /// Each call needs a later CompleteBuy, or the bars stay locked and Hear keeps dropping
    /// messages.
    /// </summary>
    void StartBuy()
    {
        _isBuying = true;
        _bars.TopBarInteractivity.Value = _bars.TabBarInteractivity.Value = false;
        _bus.Publish(new TransactionTakingPlaceEvent(true));
    }

    void CompleteBuy()
    {
        // A close callback, ShowView and Dispose can all end the same purchase. Only the first
        // call counts, so a late one can't change bars that are no longer held here.
        if (!_isBuying) return;
        _isBuying = false;
        _boosterWallet?.Dispose();
        _bars.TopBarInteractivity.Value = _bars.TabBarInteractivity.Value = true;
        // The tab bar stays hidden if the popup with all cards is still open beneath.
        _bars.TabBarVisibility.Value = !_shop.IsInAllCardsPopup;
    }

    void OnTouchSpecialOffer(ShopOpenSpecialOfferPopupEvent wish)
    {
        // Adding CompleteBuy to the caller's close callback works when that is null too; otherwise
        // the caller's runs first. The same holds for the other handlers that do so.
        ShowView(EViewKey.SquadBuildingDailyDealPopup, new SquadBuildingDailyDealPopupInfo
        {
            SpecialOffer = wish.Data,
            OnSuccessCallback = wish.OnSuccessCallback,
            OnCloseCallback = wish.OnCloseCallback + CompleteBuy,
        });
        TellSpecialTouch(wish.Data.EndTime);
    }

    void OnTouchSpecialCardOffer(ShopOpenSpecialOfferCardPopupEvent wish)
    {
        ShowCardPackInformation(wish.Data, wish.OnSuccessCallback, wish.OnCloseCallback, showCardPreview: true, wish.FromHomeScreen);
        TellSpecialTouch(wish.Data.EndTime);
    }

    void ShowCardPackInformation(CardPackShop pack, Action? onSuccess, Action? onClose, bool showCardPreview, bool fromHomeScreen)
    {
        ShowView(EViewKey.SquadBuildingDailyDealPopup, SquadBuildingDailyDealPopupInfo.For(pack) with
        {
            ShowCardPreview = showCardPreview,
            OnSuccessCallback = onSuccess,
            OnCloseCallback = onClose + CompleteBuy,
            GetMoreAction = GetMoreCoinAction,
        });
        // Besides reporting the click this sets _lastClick, so GetMoreCoinAction, handed to the
        // view above, repeats the right pack.
        Tell(new(pack.Price, DataUtil.CurrencyTypeToCurrencyFilter(pack.Currency), PackId: pack.PackContent.Id, Description: pack.PackContent.Label, FromHomeScreen: fromHomeScreen));
    }

    void OnTouchCurrencyPack(ShopOpenCurrencyPackPopupEvent wish)
    {
        // gems aren't had for gems
        var isForGems = wish.CurrencyType != CurrencyType.GEMS;
        // For a gem pack the second argument is true whatever the player owns, and no way to more
        // gems is offered. For other packs it is true only when gems fall short: at a price of
        // 100, 80 gems give true and 100 give false.
        Open<PurchaseCoinsPopup>().Show(wish.Data, !isForGems || !CanPay(CurrencyType.GEMS, wish.Data.Price), isForGems ? ShowMoreCoinPopup : null, wish.Texture, CompleteBuy);
    }

    void OnTouchBoosterPack(BoosterPackShop pack)
    {
        Open<PurchaseBoostersPopup>().Show(pack, CanPay(pack.CurrencyType, pack.Price), ShowMoreCoinPopup, CompleteBuy);
        // Gems are shown with each booster pack, coins only if the pack is paid in coins.
        _boosterWallet = _bars.TopBarWalletContentState.Borrow(new(pack.BoosterType switch
        {
            BoosterPackShop.Stamina => TopBarWalletState.FillStamina,
            BoosterPackShop.Injury => TopBarWalletState.HealInjury,
            _ => TopBarWalletState.BoosterBundle,
        }, ShowGems: true, ShowCoins: pack.CurrencyType == CurrencyType.COINS));
    }

    void OnTouchBuyCard(ShopOpenBuyCardPopupEvent wish)
    {
        var card = wish.Data;
        // Without enough money no purchase starts and the bars aren't locked by this panel; the
        // player is shown what is missing instead. The click is reported in both cases.
        if (CanPay(card.Currency, card.Price)) Open<PurchaseCardPopup>().Show(card, wish.OnSuccessCallback, wish.OnCloseCallback + CompleteBuy);
        else _shop.ShowMissingResource(Missing(card.Currency, card.Price, "Card") with { GetMoreAction = GetMoreCoinAction });
        Tell(new(card.Price, DataUtil.CurrencyTypeToCurrencyFilter(card.Currency), card.DailyId, card.UserFootballer.CardData.OverallRating));
    }

    void OpenSellCard(CardShop card, Action? onSuccess)
    {
        ShowView(EViewKey.SellConfirmation, new SellConfirmationViewInfo(new(card.ID, card.Price, card.UserFootballer), () => Detached.Run(OnSold), Close));

        void Close()
        {
            Detached.Run(() => _views.HideViewAsync(EViewKey.SellConfirmation));
            CompleteBuy();
        }

        // The bars are unlocked before the server is asked. The caller's callback comes last, and
        // doesn't run if the update or the refresh throws.
        async Task OnSold()
        {
            Close();
            await _shop.PartialUpdate(ShopSections.SellCards);
            await SellAllPopup.Refresh();
            onSuccess?.Invoke();
        }
    }

    /// <summary>
    /// Makes a new popup each time. The bars are locked on return, so the caller must hand
    /// CompleteBuy to the popup's Show.
    /// </summary>
    T Open<T>() where T : ShopBasePopup, new()
    {
        var popup = _instantiator.Instantiate<T>();
        PopupZone.Children.Add(popup);
        StartBuy();
        return popup;
    }

    /// <summary>A view that doesn't open can't unlock the bars.</summary>
    void ShowView<TInfo>(EViewKey key, TInfo info) where TInfo : class => Detached.Run(async () =>
    {
        StartBuy();
        try
        {
            await _views.ShowViewAsync(key, info);
        }
        finally
        {
            // Reached after an exception too. A view that did open keeps the lock until its own
            // close callback.
            if (!_views.IsOpen(key)) CompleteBuy();
        }
    });

    bool CanPay(CurrencyType currency, int price) => _player.GetUserUserCurrency(currency) >= price;

    void ShowMoreCoinPopup(CurrencyType currency, int price, string purpose) => _shop.ShowMissingResource(Missing(currency, price, purpose));

    /// <summary>
    /// The amount is what is lacking: a price of 500 with 320 owned gives 180. It is positive only
    /// when CanPay is false.
    /// </summary>
    GetMoreResourcePopupInfo Missing(CurrencyType currency, int price, string purpose) => new(currency, price - _player.GetUserUserCurrency(currency), AnalyticsPurpose: purpose);

    void Tell(CardClickedAnalyticEvent click) => _bus.Publish(_lastClick = click);

    /// <summary>
    /// Whole hours, cut off and not rounded: 5 hours 50 minutes give 5. No end time gives 0, and an
    /// offer that ended over an hour ago gives a negative number.
    /// </summary>
    void TellSpecialTouch(DateTime? endTime) => _bus.Publish(new SpecialOfferTapAnalyticEvent((int)((endTime - _time.GetServerTime())?.TotalHours ?? 0)));
}
