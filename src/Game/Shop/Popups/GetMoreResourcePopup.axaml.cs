/*
 * Turns a shortage into up to two offers and carries out the chosen one. OnInitializeAsync builds
 * _offers by currency, and ShowCost keeps _selected in step with the radio buttons. BuyClicked
 * then either reopens the popup for the currency the price lacks, or runs the offer's Buy
 * delegate, closes and confirms. Without offers, the way out is GoToShop. What is borrowed from
 * the bars, and the watch on the game state, lasts from OnOpenAsync to OnCloseAsync.
 */
using R3;
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Framework;
using Velmora.Game.PlayerStore;
using Velmora.Game.Rewards;
using Velmora.Game.UI;

namespace Velmora.Game.Shop;

/// <summary>
/// Tells the player what he lacks, and sells it on the spot. Where he lacks the price too, it comes again for that; what nobody sells leads to the shop.
/// </summary>
public partial class GetMoreResourcePopup : VelmoraBaseView<GetMoreResourcePopupInfo>
{
    const string Texts = "MarketMenu/GetMore/";

    [Inject] readonly ShopService _shop = null!;
    [Inject] readonly PlayerManager _player = null!;
    [Inject] readonly IViewService _views = null!;
    [Inject] readonly IGameStateService _states = null!;
    [Inject] readonly BarsService _bars = null!;
    [Inject] readonly InputService _input = null!;
    [Inject] readonly SoundPlayer _sounds = null!;
    [Inject] readonly Frames _frames = null!;
    [Inject] readonly Bus _bus = null!;

    readonly Bag _whileOpen = new();

    GetMoreResourcePopupInfo _info = null!;
    /// <summary>
    /// In the order of OfferButtons: index 0 belongs to FirstOffer, index 1 to SecondOffer.
    /// ShowCost relies on that.
    /// </summary>
    List<Offer> _offers = [];
    /// <summary>
    /// Null when there is nothing to buy; BuyClicked then does nothing.
    /// </summary>
    Offer? _selected;

    public GetMoreResourcePopup() => InitializeComponent();

    GetMoreResourceButton[] OfferButtons => [FirstOffer, SecondOffer];

    EGameState State => _states.CurrentStateRp.CurrentValue;

    /// <summary>Whoever asks for talent tokens looks at the wallet himself.</summary>
    int MissingCurrency => _selected == null || _info.CurrencyType == CurrencyType.TALENT_TOKENS ? 0 : _selected.Price - _player.GetUserUserCurrency(_selected.Currency);

    protected override void OnInjected()
    {
        FirstOffer.IsCheckedChanged += (_, _) => ShowCost();
        SecondOffer.IsCheckedChanged += (_, _) => ShowCost();
        Buy.Click += (_, _) => Detached.Run(BuyClicked);
        ToShop.Click += (_, _) => Detached.Run(GoToShop);
        Close.Click += (_, _) => Detached.Run(() => _views.HideViewAsync(this));
    }

    protected override Task OnInitializeAsync(GetMoreResourcePopupInfo info, CancellationToken token)
    {
        (_info, FirstOffer.IsVisible, SecondOffer.IsVisible) = (info, false, false);
        // Must be filled before the radio buttons are set below, as their change handlers read it
        // through ShowCost. The Offer methods also make visible the buttons they fill, which were
        // hidden just above.
        _offers = info.CurrencyType switch
        {
            CurrencyType.COINS or CurrencyType.GEMS or CurrencyType.WORLD_STAGE_CURRENCY => OfferCurrencyPacks(),
            CurrencyType.StaminaRefill => OfferBoosters(BoosterPackShop.Stamina, "AUE_SQUAD_STAMINA_STATS_INCREASE"),
            CurrencyType.InjuryHeal => OfferBoosters(BoosterPackShop.Injury, "AUE_INJURY_HEAL_BUTTON"),
            CurrencyType.XP => OfferCallersPrice("AUE_UI_SHOP_BUYMOREXP"),
            CurrencyType.TALENT_TOKENS => OfferCallersPrice("AUE_UI_REWARD_CLAIMTALENTTOKENS"),
            _ => throw new ArgumentOutOfRangeException(nameof(info), info.CurrencyType, "Nobody can lack this."),
        };
        _sounds.Post(info.CurrencyType == CurrencyType.XP ? "AUE_UI_SHOP_GETMOREXP" : "AUE_UI_SHOP_NOTENOUGHMONEY");
        (FirstOffer.IsChecked, SecondOffer.IsChecked) = (true, false);
        ShowWhatIsMissing();
        // Needed besides the handlers: when the first button was already checked from an earlier
        // showing, setting it again raises no change, and the old cost would stay.
        ShowCost();
        return Task.CompletedTask;
    }

    protected override Task OnOpenAsync(CancellationToken token)
    {
        _bus.Publish(new GetMoreResourcePopupOpenedAnalyticEvent($"{State}", $"{_info.CurrencyType}", _info.MissingAmount, _info.AnalyticsPurpose));
        _bars.HoldWalletInFront(_input).AddTo(_whileOpen);
        _bars.TopBarWalletContentState.Borrow(default).AddTo(_whileOpen);
        // half time may end meanwhile
        _states.CurrentStateRp.Skip(1).Subscribe(_ => Detached.Run(() => _views.HideViewAsync(this))).AddTo(_whileOpen);
        AllowPresses(true);
        return base.OnOpenAsync(token);
    }

    protected override async Task OnCloseAsync(bool isInstant, CancellationToken token)
    {
        _bus.Publish(new GetMoreResourcePopupClosedAnalyticEvent($"{State}", $"{_info.CurrencyType}", _info.MissingAmount, _info.AnalyticsPurpose));
        // Gives back the wallet and bar states and ends the watch on the game state before the
        // caller's OnCloseAction runs, so that action finds none of them held.
        _whileOpen.Dispose();
        await base.OnCloseAsync(isInstant, token);
        _info.OnCloseAction?.Invoke();
    }

    List<Offer> OfferCurrencyPacks()
    {
        // The pack closest to the missing amount comes first and is thus preselected; the best
        // value comes second.
        CurrencyPackShop?[] packs = [_shop.GetClosestOffer(_info.CurrencyType, _info.MissingAmount), _shop.GetBestValueOffer(_info.CurrencyType)];
        // Missing packs drop out, and if both searches find the same pack it is offered once. Zip
        // then pairs what is left with the buttons from the left, so a single pack takes
        // FirstOffer and SecondOffer stays hidden.
        return [.. packs.OfType<CurrencyPackShop>().Distinct().Zip(OfferButtons, (pack, button) =>
        {
            button.Init(pack.Count, pack.Name, pack.CurrencyType);
            return new Offer(DataUtil.CurrencyFilterToCurrencyType(pack.Currency), pack.Price, "AUE_UI_REWARD_CLAIMCOINS", () => BuyCurrencyPack(pack, button));
        })];
    }

    List<Offer> OfferBoosters(string type, string sound)
    {
        // The pack of the wanted kind comes before the bundle of both kinds. If the shop has only
        // one of them, it takes the first button.
        BoosterPackShop?[] packs = [_shop.GetBoosterPackByType(type), _shop.GetBoosterPackByType(BoosterPackShop.Bundle)];
        return [.. packs.OfType<BoosterPackShop>().Zip(OfferButtons, (pack, button) =>
        {
            // A pack of the wanted kind shows its one count; the bundle shows stamina first and
            // injury second.
            if (pack.BoosterType == type) button.Init(pack.Count, type, _info.CurrencyType);
            else button.Init(pack.StaminaCount, pack.BoosterType, CurrencyType.StaminaRefill, pack.InjuryCount, CurrencyType.InjuryHeal);
            return new Offer(pack.CurrencyType, pack.Price, sound, () => _shop.StartPurchaseBoostersPack(pack));
        })];
    }

    /// <summary>
    /// Nothing is bought here: the delegate just answers true, and OnConfirmAction lets the caller
    /// take the price. No button is filled, so the offer exists without a picture of its own.
    /// Without a price the list is empty.
    /// </summary>
    List<Offer> OfferCallersPrice(string sound) => _info.OverridenPrice is var (currency, price) ? [new(currency, price, sound, () => Task.FromResult(true))] : [];

    void ShowWhatIsMissing()
    {
        var missing = _info.CurrencyType;
        Popup.Header = Terms.Get(Texts + "Title", ("PARAM_VALUE", Terms.Get($"{Texts}Currency_{missing}")));
        Description.IsVisible = _info.MissingAmount > 0;
        Description.SetTerm(Texts + "Description", ("PARAM_VALUE", DataUtil.ToAmountText(_info.MissingAmount)));
        SubDescription.SetTerm($"{Texts}SubDescription_{missing}");
        Buy.Text = Terms.Get(_info.OverrideBuyLoc is { Length: > 0 } term ? term : Texts + "Buy");
        Resource.Source = RewardUtils.GetCurrencyStackOfferSprite(missing) ?? RewardUtils.GetCurrencySprite(missing);
        (Offers.IsVisible, Resource.IsVisible) = (FirstOffer.IsVisible, !FirstOffer.IsVisible);
        Buy.IsVisible = _offers.Count > 0;
        // With no offer the shop is the way on, unless it is out of reach; then neither button is
        // shown.
        ToShop.IsVisible = _offers.Count == 0 && !_shop.IsOutOfReach;
    }

    void ShowCost()
    {
        // Gives null for an empty list instead of throwing.
        _selected = _offers.ElementAtOrDefault(SecondOffer.IsChecked == true ? 1 : 0);
        // A shortage of zero or less means that the wallet covers the price. The button can still
        // be pressed when it doesn't, as BuyClicked handles that case.
        if (_selected != null) Buy.SetCost(_selected.Currency, _selected.Price, canPay: MissingCurrency <= 0);
        Buy.SetCoins(_info.Coins);
    }

    async Task BuyClicked()
    {
        if (!IsOpen || _selected is not { } offer) return;
        // Kept because the popup can be initialised again for another shortage once it is hidden,
        // which replaces _info.
        var info = _info;
        // With a price of 500 and 350 in the wallet, missing is 150, and the popup comes back
        // asking for 150 of the price's currency. The purpose and the opener's way to the shop go
        // along; the first purchase is not resumed from here.
        if (MissingCurrency is var missing and > 0)
        {
            await _views.HideViewAsync(this);
            // the keys let go of the button, which comes back with another price
            await _frames.Next();
            await _views.ShowViewAsync(EViewKey.MissingResource, new GetMoreResourcePopupInfo(offer.Currency, missing, AnalyticsPurpose: info.AnalyticsPurpose) { GetMoreAction = info.GetMoreAction });
            return;
        }
        // Neither a second purchase, nor closing, nor another choice may come between the request
        // and its answer.
        AllowPresses(false);
        var isBought = await Buy.WhileBusy(offer.Buy);
        AllowPresses(true);
        // After a failure the popup stays open with its buttons enabled, so the player can try
        // again.
        if (!isBought) return;
        _sounds.Post("AUE_UI_SHOP_BUYMORERECOURCES");
        _sounds.Post(offer.Sound);
        await _views.HideViewAsync(this);
        info.OnConfirmAction?.Invoke();
    }

    async Task<bool> BuyCurrencyPack(CurrencyPackShop pack, GetMoreResourceButton button)
    {
        if (!await _shop.StartPurchaseCoinsPack(pack.Id)) return false;
        // Runs only after a successful purchase, and is awaited, so the popup stays until the
        // wallet is refreshed. The button's middle on the stage is passed along.
        await _player.RefreshPlayerWallet(button.MiddleOnStage(), currencyType: pack.CurrencyType);
        return true;
    }

    /// <summary>The day's free gems lie among the deals.</summary>
    async Task GoToShop()
    {
        // Taken before hiding, for the same reason as in BuyClicked. The opener's own action goes
        // first; otherwise the shop's tab is switched if the player is already there, or the shop
        // is opened.
        var info = _info;
        await _views.HideViewAsync(this);
        if (info.GetMoreAction != null) info.GetMoreAction(info.CurrencyType);
        else if (State == EGameState.Shop) _bus.Publish(new SetSelectTabEvent(ShopSections.DailyDeals));
        else _shop.OpenShop(ShopSections.DailyDeals);
    }

    void AllowPresses(bool isAllowed) => Buy.IsEnabled = Close.IsEnabled = Offers.IsEnabled = isAllowed;

    /// <param name="Buy">True when it is bought.</param>
    sealed record Offer(CurrencyType Currency, int Price, string Sound, Func<Task<bool>> Buy);
}
