/*
 * Sells a card pack in two steps: OnBuy pays and gets a redeem id, OnContinue redeems that id and
 * hands the cards to the rewards. Show must come first, as it stores the offer and wires the
 * buttons through the base class. SetAsLeaguePack is an extra call for packs with a daily limit,
 * and changes both the layout and the request that Purchase sends.
 */
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.PlayerStore;
using Velmora.Game.Rewards;
using Velmora.Game.UI;

namespace Velmora.Game.Shop;

/// <summary>Sells a pack without showing what is in it, and opens it. No screen sells one this way yet.</summary>
public partial class PurchaseCardPackPopup : ShopBasePopup
{
    const string TutorialSource = "ftue_welcome_pack";

    [Inject] readonly ShopService _shop = null!;
    [Inject] readonly RewardsService _rewards = null!;
    [Inject] readonly PlayerManager _player = null!;
    [Inject] readonly BarsService _bars = null!;
    [Inject] readonly Bus _bus = null!;

    CardPackShop _offer = null!;
    Action<CurrencyType, int, string>? _noCoinsAction;
    Action? _successCallback;
    /// <summary>
    /// Joins the two steps: Purchase sets it, null meaning failure, and OnContinue redeems it.
    /// </summary>
    string? _validRedeemId;
    bool _hasNotEnoughCoins;
    bool _isLeaguePack;

    public PurchaseCardPackPopup() => InitializeComponent();

    string MachineName => _offer.PackContent.MachineName;

    /// <param name="noCoinsAction">Gets the currency, the price and what it was for.</param>
    public void Show(
        CardPackShop offer, Action<CardPackShop>? probabilityAction, bool hasNotEnoughCoins, Action<CurrencyType, int, string>? noCoinsAction,
        Action? successCallback, Action? closeCallback)
    {
        (_offer, _hasNotEnoughCoins, _noCoinsAction, _successCallback) = (offer, hasNotEnoughCoins, noCoinsAction, successCallback);
        Popup.Header = PackTexts.Title(MachineName, offer.PackContent.Label);
        Pack.Source = RewardUtils.PacksEditionConfig.TryGetPackTexture(MachineName, out var texture) ? texture.Image : null;
        MoreInfo.Click += (_, _) => probabilityAction?.Invoke(offer);
        Buttons.Action.SetCost(offer.Currency, offer.Price, !hasNotEnoughCoins);
        Buttons.Continue.Content = Terms.Get("Common/Open");
        Show(Buttons, closeCallback);
    }

    /// <summary>
    /// Must be called before the player buys, since Purchase picks its request by _isLeaguePack.
    /// </summary>
    public void SetAsLeaguePack(int dailyPurchaseLimit, int purchaseCountToday, bool canPurchase)
    {
        _isLeaguePack = true;
        // A limit of zero or less hides the line about availability.
        Available.IsVisible = dailyPurchaseLimit > 0;
        // With a limit of 3 and 1 bought today, the text gets 2 and 3.
        Available.SetTerm("MarketMenu/DailyLimit", ("0", dailyPurchaseLimit - purchaseCountToday), ("1", dailyPurchaseLimit));
        Available.Classes.Set("error", !canPurchase);
        Buttons.Action.IsEnabled = canPurchase;
    }

    protected override async Task OnBuy()
    {
        // The host decided this when it called Show. No request is sent; the popup goes and the
        // host learns the currency and the price.
        if (_hasNotEnoughCoins)
        {
            Hide();
            _noCoinsAction?.Invoke(_offer.Currency, _offer.Price, "Card pack");
            return;
        }
        if (!await Run(Purchase)) return;
        // The host hears of success before the animation, while the pack is still unopened.
        _successCallback?.Invoke();
        await PlayPurchase("SFX_UI_SHOP_PURCHASE_CARDPACK");
    }

    protected override async Task OnContinue()
    {
        // The id is set by then, as Continue is enabled by PlayPurchase, which runs only after a
        // successful Purchase. If redeeming gives null, no reward is shown and the popup just
        // closes.
        if (await Buttons.Continue.WhileBusy(() => _shop.StartRedeemPack(_validRedeemId!)) is { } pack)
        {
            // The top bar stays hidden until the rewards are claimed and comes back at the end of
            // this block, before Hide.
            using var withoutTopBar = _bars.TopBarVisibility.Borrow(false);
            await _rewards.ClaimShopRewards(pack.Cards, MachineName, customSource: _player.GetFtueCompletionStatus() ? null : TutorialSource);
        }
        Hide();
    }

    async Task<bool> Purchase()
    {
        _validRedeemId = _isLeaguePack
            ? await _shop.StartPurchaseDailyLeaguePack(MachineName, _shop.GetCurrentDailyDealsLeagueId())
            : await _shop.StartPurchaseCardPack(_offer.PackContent.Id, $"{_offer.Currency}");
        // Published after a failure as well, with false, as long as the player hasn't completed
        // the tutorial.
        if (!_player.GetFtueCompletionStatus()) _bus.Publish(new FtueCardPackBoughtEvent(_validRedeemId != null));
        return _validRedeemId != null;
    }
}
