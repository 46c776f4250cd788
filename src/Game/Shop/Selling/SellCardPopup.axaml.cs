/*
 * Confirms the sale of one card, sells it through ShopService and then shows the coins gained.
 * Show has to come first, since it stores the card that OnBuy sells and the callback that
 * OnContinue calls.
 */
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.PlayerStore;
using Velmora.Game.UI;

namespace Velmora.Game.Shop;

/// <summary>Sells one of the player's cards: it turns into its coins.</summary>
public partial class SellCardPopup : ShopBasePopup
{
    [Inject] readonly ShopService _shop = null!;
    [Inject] readonly PlayerManager _player = null!;

    CardShop _offer = null!;
    Action? _successCallback;

    public SellCardPopup() => InitializeComponent();

    /// <param name="successCallback">Called when the player goes on after the sale; the close callback follows.</param>
    public void Show(CardShop offer, Action? successCallback, Action? closeCallback)
    {
        (_offer, _successCallback) = (offer, successCallback);
        CardHolder.CreateCard(offer.UserFootballer, GameConstants.Cards.BEAUTY_CARD, showCollectionIcon: true).HideStaminaInjuryGauges();
        Buttons.Action.Text = Terms.Get("Common/Sell");
        Buttons.Action.SetCost(CurrencyType.COINS, offer.Price, canPay: true);
        Show(Buttons, closeCallback);
    }

    protected override async Task OnBuy()
    {
        // When the sale doesn't succeed, the popup shows no gain, and neither reserve nor wallet
        // is read again.
        if (!await Run(() => _shop.StartSellCard(_offer.ID))) return;
        (Coins.Source, Gain.Text) = (Paying.PileOf(CurrencyType.COINS, _offer.Price), "+" + DataUtil.ToAmountText(_offer.Price));
        Popup.Header = Terms.Get("MarketMenu/Sell_Done");
        Detached.Run(_player.RefreshPlayerReserve);
        Detached.Run(() => _player.RefreshPlayerWallet(CardHolder.MiddleOnStage()));
        await PlayPurchase("AUE_UI_SHOP_SELL_CARD");
    }

    protected override Task OnContinue()
    {
        // Has to run before the outro: SellConfirmationView swaps its end callback here, and the
        // close callback then calls the swapped one.
        _successCallback?.Invoke();
        return OnOutro();
    }
}
