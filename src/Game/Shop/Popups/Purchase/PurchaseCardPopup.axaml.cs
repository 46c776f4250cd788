/*
 * Sells a single daily card and keeps watch on the end of its offer. Show fills in the card and
 * the price, wires the buttons through the base class and starts the wait. OnBuy and
 * LeaveWithOffer share _isBought, and both run as commands of the base class, so they can't
 * overlap.
 */
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Collection;
using Velmora.Game.PlayerStore;
using Velmora.Game.UI;

namespace Velmora.Game.Shop;

/// <summary>Sells one of today's cards to a player who can pay it.</summary>
public partial class PurchaseCardPopup : ShopBasePopup
{
    [Inject] readonly ShopService _shop = null!;
    [Inject] readonly PlayerManager _player = null!;
    [Inject] readonly CollectionService _collection = null!;
    [Inject] readonly ToastNotificationService _toasts = null!;
    [Inject] readonly DateTimeUtil _time = null!;
    [Inject] readonly Frames _frames = null!;

    CardShop _offer = null!;
    Action? _successCallback;
    bool _isBought;

    public PurchaseCardPopup() => InitializeComponent();

    public void Show(CardShop offer, Action? successCallback, Action? closeCallback)
    {
        (_offer, _successCallback) = (offer, successCallback);
        Popup.Header = Terms.Get("MarketMenu/BuyCard_Title");
        CardHolder.CreateCard(offer.UserFootballer, GameConstants.Cards.BEAUTY_CARD, showCollectionIcon: true).HideStaminaInjuryGauges();
        Buttons.Action.SetCost(offer.Currency, offer.Price, canPay: true);
        Show(Buttons, closeCallback);
        // Without an ending time there is no wait, and the popup stays until the player leaves.
        if (_shop.GetDailyDealsEndingTime() is { } end) Detached.Run(() => LeaveWithOffer(end));
    }

    protected override async Task OnBuy()
    {
        _isBought = await Run(() => _shop.StartPurchaseDailyCard(_offer.DailyId, $"{_offer.Currency}"));
        // after a failure too: only its answer may have been lost
        Detached.Run(() => _player.RefreshPlayerReserve());
        // After a failure the base class has already enabled Close again, and the card stays as it
        // was.
        if (!_isBought) return;
        _collection.CheckForDiscoveredSet([_offer.UserFootballer.CardData], fromShop: true);
        Popup.Header = Terms.Get("MarketMenu/BuyCard_Done");
        CardHolder.Card?.StartCardShineAnim();
        await PlayPurchase();
        // Comes after the animation, so the host is told once the card has been celebrated.
        _successCallback?.Invoke();
    }

    /// <summary>The next day has other cards.</summary>
    async Task LeaveWithOffer(DateTime end)
    {
        // Measured by the server's time, so a wrong clock on the device doesn't move the end. The
        // token ties the wait to the popup's lifetime.
        await _frames.DelayUntil(end, _time.GetServerTime, this.LifetimeToken());
        // Command ignores this if a purchase is running at that moment, so the popup isn't taken
        // away in the middle of it.
        Command(async () =>
        {
            // A bought card belongs to the player, whatever happens to the offer: the popup stays
            // for him to continue.
            if (_isBought) return;
            _toasts.ShowNotification(new(ToastNotificationType.Info, "MarketMenu/Offer_Ended"));
            await OnOutro();
        });
    }
}
