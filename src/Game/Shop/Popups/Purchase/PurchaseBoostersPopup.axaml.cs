/*
 * Shows a booster pack with its price and buys it through the shop. Show stores the pack and the
 * host's verdict on the wallet, fills in the layout, and hands the buttons to the base class,
 * which calls OnBuy on a press. OnBuy either sends the player back to the host for more currency,
 * or buys and plays the purchase.
 */
using Velmora.Game.App;
using Velmora.Game.Backend;

namespace Velmora.Game.Shop;

/// <summary>Sells a pack of boosters: of one kind, or of both.</summary>
public partial class PurchaseBoostersPopup : ShopBasePopup
{
    [Inject] readonly ShopService _shop = null!;

    BoosterPackShop _pack = null!;
    bool _hasEnoughCurrency;
    Action<CurrencyType, int, string>? _notEnoughCurrencyCallback;

    public PurchaseBoostersPopup() => InitializeComponent();

    /// <param name="notEnoughCurrencyCallback">Gets the currency, the price and what it was for.</param>
    public void Show(BoosterPackShop pack, bool hasEnoughCurrency, Action<CurrencyType, int, string>? notEnoughCurrencyCallback, Action? closeCallback)
    {
        (_pack, _hasEnoughCurrency, _notEnoughCurrencyCallback) = (pack, hasEnoughCurrency, notEnoughCurrencyCallback);
        // A type that is neither stamina nor injury is treated as the bundle.
        var kind = pack.BoosterType switch { BoosterPackShop.Stamina => "Stamina", BoosterPackShop.Injury => "Injury", _ => "Bundle" };
        Popup.Header = Terms.Get("Boosters/Titles/" + kind, ("PARAM_VALUE", pack.Count));
        Description.SetTerm("Boosters/Descriptions/" + kind, ("0", pack.StaminaCount), ("1", pack.InjuryCount));
        // A kind with a count of zero gets no picture, so a pack of one kind shows one pile.
        Stamina.Source = pack.StaminaCount > 0 ? Paying.PileOf(CurrencyType.StaminaRefill, pack.StaminaCount) : null;
        Injury.Source = pack.InjuryCount > 0 ? Paying.PileOf(CurrencyType.InjuryHeal, pack.InjuryCount) : null;
        Buttons.Action.SetCost(pack.CurrencyType, pack.Price, hasEnoughCurrency);
        Show(Buttons, closeCallback);
    }

    protected override async Task OnBuy()
    {
        // Relies on what the host said in Show; the wallet is not asked again here. The popup goes
        // first, then the host hears what was lacking.
        if (!_hasEnoughCurrency)
        {
            Hide();
            _notEnoughCurrencyCallback?.Invoke(_pack.CurrencyType, _pack.Price, "Boosters");
        }
        else if (await Run(() => _shop.StartPurchaseBoostersPack(_pack))) await PlayPurchase("AUE_UI_SHOP_PURCHASE_HARDCURRENCY");
    }
}
