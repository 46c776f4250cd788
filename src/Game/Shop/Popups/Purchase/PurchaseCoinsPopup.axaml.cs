/*
 * Sells a currency pack, priced in gems whatever currency it holds. Show stores the pack and
 * whether the gems suffice, fills in title, pile and price, and passes the buttons to the base
 * class. On a press OnBuy either hands the shortage to the host or buys the pack, refreshes the
 * wallet and plays the purchase.
 */
using Avalonia.Media;
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.PlayerStore;
using Velmora.Game.UI;

namespace Velmora.Game.Shop;

/// <summary>Sells an amount of a currency for gems.</summary>
public partial class PurchaseCoinsPopup : ShopBasePopup
{
    [Inject] readonly ShopService _shop = null!;
    [Inject] readonly PlayerManager _player = null!;
    [Inject] readonly SoundPlayer _sounds = null!;

    CurrencyPackShop _pack = null!;
    bool _hasNotEnoughGems;
    Action<CurrencyType, int, string>? _noGemsAction;

    public PurchaseCoinsPopup() => InitializeComponent();

    /// <param name="noGemsAction">Gets the currency, the price and what it was for.</param>
    /// <param name="picture">That of the button which was pressed.</param>
    public void Show(CurrencyPackShop pack, bool hasNotEnoughGems, Action<CurrencyType, int, string>? noGemsAction, IImage? picture, Action? closeCallback)
    {
        (_pack, _hasNotEnoughGems, _noGemsAction) = (pack, hasNotEnoughGems, noGemsAction);
        // For any other currency there is no term, and the title is the bare amount.
        var term = pack.CurrencyType switch
        {
            CurrencyType.WORLD_STAGE_CURRENCY => "MarketMenu/ValueWorldStageTokens",
            CurrencyType.GEMS => "MarketMenu/ValueGems",
            CurrencyType.COINS => "MarketMenu/ValueCoins",
            _ => null,
        };
        var count = DataUtil.ToAmountText(pack.Count);
        Popup.Header = term == null ? count : Terms.Get(term, ("0", count));
        // Without the button's picture, the pile is chosen by currency and amount.
        Pile.Source = picture ?? Paying.PileOf(pack.CurrencyType, pack.Count);
        Buttons.Action.SetCost(CurrencyType.GEMS, pack.Price, !hasNotEnoughGems);
        Show(Buttons, closeCallback);
    }

    protected override async Task OnBuy()
    {
        // Nothing is sent to the shop in this case. The popup goes before the host is told, and
        // the host gets the full price, not the difference.
        if (_hasNotEnoughGems)
        {
            Hide();
            _noGemsAction?.Invoke(CurrencyType.GEMS, _pack.Price, "Coin pack");
            return;
        }
        if (!await Run(() => _shop.StartPurchaseCoinsPack(_pack.Id))) return;
        // Not awaited, so the purchase animation starts without waiting for the wallet.
        Detached.Run(() => _player.RefreshPlayerWallet(Pile.MiddleOnStage(), currencyType: _pack.CurrencyType));
        // Must come before PlayPurchase, which posts the sound this state applies to. Whatever
        // isn't gems counts as coins here, world stage currency included.
        _sounds.SetState(AudioIds.SWITCHES.AUDIOSWITCH_CURRENCYTYPE, _pack.CurrencyType == CurrencyType.GEMS ? "GEMS" : "COINS");
        await PlayPurchase("AUE_UI_SHOP_GETCURRENCY");
    }
}
