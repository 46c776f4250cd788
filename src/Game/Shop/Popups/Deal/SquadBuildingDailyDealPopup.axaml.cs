/*
 * Turns the info it is opened with into one Deal, fills the matching panel, and takes that deal
 * through paying, redeeming and opening. OnInitializeAsync only stores the info; OnOpenAsync
 * builds the deal, its cost and its countdown. BuyClicked runs Purchase, which pays and redeems,
 * and then Open, which shows the cards and closes the popup. _isBuying, _paidPack and _hasEnded
 * keep the end of the countdown from cutting off a purchase, and OnCloseAsync gives back what was
 * borrowed for the time the popup was open.
 */
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Framework;
using Velmora.Game.PlayerStore;
using Velmora.Game.Rewards;
using Velmora.Game.Squad;
using Velmora.Game.UI;

namespace Velmora.Game.Shop;

/// <summary>Shows one deal in full, sells it and opens its pack: a pack of the shop, a special offer, or one team's bundle.</summary>
public partial class SquadBuildingDailyDealPopup : VelmoraBaseView<SquadBuildingDailyDealPopupInfo>
{
    [Inject] readonly ShopService _shop = null!;
    [Inject] readonly RewardsService _rewards = null!;
    [Inject] readonly PlayerManager _player = null!;
    [Inject] readonly IViewService _views = null!;
    [Inject] readonly BarsService _bars = null!;
    [Inject] readonly InputService _input = null!;
    [Inject] readonly DateTimeUtil _time = null!;
    [Inject] readonly ToastNotificationService _toasts = null!;
    [Inject] readonly Bus _bus = null!;

    /// <summary>
    /// Holds what is borrowed from the bars. It is disposed at each close and filled again at the
    /// next open.
    /// </summary>
    readonly Bag _whileOpen = new();

    SquadBuildingDailyDealPopupInfo _info = null!;
    Deal? _deal;
    bool _isBuying;
    /// <summary>
    /// Remembers an end that came during a purchase, so that BuyClicked can close the popup if
    /// nothing was paid.
    /// </summary>
    bool _hasEnded;

    /// <summary>The id of a pack that is paid and didn't open: the next press opens it, and costs nothing.</summary>
    string? _paidPack;

    public SquadBuildingDailyDealPopup() => InitializeComponent();

    protected override void OnInjected()
    {
        Buy.Click += (_, _) => Detached.Run(BuyClicked);
        Close.Click += (_, _) => CloseClicked();
    }

    /// <summary>An open popup keeps its deal: a second press on what opened it changes nothing.</summary>
    protected override Task OnInitializeAsync(SquadBuildingDailyDealPopupInfo info, CancellationToken token)
    {
        if (!IsOpen) _info = info;
        return Task.CompletedTask;
    }

    protected override Task OnOpenAsync(CancellationToken token)
    {
        (_paidPack, _hasEnded, Page.Offset) = (null, false, default);
        _bars.HoldWalletInFront(_input).AddTo(_whileOpen);
        _deal = _info.DealType switch
        {
            SquadBuildingDailyDealPopupInfo.EDealType.LeagueCardPack => ShowPack(),
            SquadBuildingDailyDealPopupInfo.EDealType.PickOneBundle => ShowBundle(),
            _ => ShowSpecialOffer(),
        };
        ShowCost();
        Countdown.IsVisible = _info.ShowTimer && _deal?.IsTimed == true;
        var opening = base.OnOpenAsync(token);
        // No deal means that the offer or the team's data was missing, so the popup closes as soon
        // as its opening has started. A timed deal without an end counts down to now, and so ends
        // at once.
        if (_deal == null) CloseClicked();
        else if (Countdown.IsVisible) Countdown.Init(_deal.End ?? _time.GetServerTime(), OnDealEnded);
        return opening;
    }

    protected override async Task OnCloseAsync(bool isInstant, CancellationToken token)
    {
        _whileOpen.Dispose();
        Countdown.Init(null);
        _info.OnCloseCallback?.Invoke();
        await base.OnCloseAsync(isInstant, token);
        // The panels are cleared only after the base close is done, so their content stays while
        // the popup closes.
        PackPanel.Clear();
        OfferPanel.Clear();
    }

    Deal ShowPack()
    {
        var key = _info.MachineName;
        // A reward pack never counts as a league pack, even if its key is one. It then has no
        // countdown and is bought by id.
        var isLeaguePack = !_info.RewardPack && RewardUtils.PacksEditionConfig.IsLeaguePack(key);
        Popup.Header = PackTexts.Title(key);
        PackPanel.Init(_info.Pack, key, isLeaguePack, _info.ShowCardPreview);
        // An end given by the opener wins; only a league pack falls back to the end of the daily
        // deals.
        var end = _info.EndTime ?? (isLeaguePack ? _shop.GetDailyDealsEndingTime() : null);
        return new(_info.PackId, key, _info.Currency, _info.Price, isLeaguePack, end) { IsLeaguePack = isLeaguePack, CanBuy = _info.CanBuy };
    }

    Deal? ShowSpecialOffer()
    {
        var offer = _info.SpecialOffer;
        if (offer == null && !_shop.TryGetDailySpecialDeal(out offer)) return null;
        OfferPanel.Init(offer);
        Popup.Header = OfferPanel.Title;
        return DealOf(offer);
    }

    Deal? ShowBundle()
    {
        // Needs the event, the team and the team's offer; if one is missing there is no deal.
        if (_info is not { PickOneBundleEventData: not null, PickOneBundleTeamData: { SpecialOffer: { } offer } team }) return null;
        OfferPanel.Init(team, offer, _info.PickOneBundleVisualConfig);
        Popup.Header = OfferPanel.Title;
        return DealOf(offer);
    }

    static Deal DealOf(SpecialOffer offer) =>
        new(offer.ID, offer.NameID, DataUtil.CurrencyFilterToCurrencyType(offer.Currency), offer.Price, offer.EndTime != null, offer.EndTime) { Offer = offer };

    void ShowCost()
    {
        (Buy.IsVisible, Buy.IsDefault) = (_deal?.CanBuy == true, false);
        if (_deal is not { CanBuy: true } deal) return;
        Buy.Text = Terms.Get("MarketMenu/BTN/Buy");
        Buy.SetCost(deal.Currency, deal.Price, canPay: Missing(deal) <= 0);
        _bars.TopBarVisibility.Borrow(true).AddTo(_whileOpen);
        var wallet = deal.Currency == CurrencyType.WORLD_STAGE_CURRENCY ? new(TopBarWalletState.Shop, ShowWorldStageCurrency: true) : default(TopBarWalletContentState);
        _bars.TopBarWalletContentState.Borrow(wallet).AddTo(_whileOpen);
    }

    /// <summary>
    /// With a price of 500 and 320 in the wallet this gives 180; with 700 it gives -200, so zero or
    /// less means payable. A paid pack misses nothing.
    /// </summary>
    int Missing(Deal deal) => _paidPack != null ? 0 : deal.Price - _player.GetUserUserCurrency(deal.Currency);

    void CloseClicked() => Detached.Run(() => _views.HideViewAsync(this));

    /// <summary>What is being bought, or is paid, is finished first.</summary>
    void OnDealEnded()
    {
        _hasEnded = true;
        if (_isBuying || _paidPack != null) return;
        _toasts.ShowNotification(new(ToastNotificationType.Info, "MarketMenu/Offer_Ended"));
        CloseClicked();
    }

    async Task BuyClicked()
    {
        if (_isBuying || !IsOpen || _deal is not { } deal) return;
        // A null End compares as false, so a deal without an end passes. A paid pack skips the
        // check and can still be opened after the end.
        if (_paidPack == null && deal.End <= _time.GetServerTime())
        {
            OnDealEnded();
            return;
        }

        if (_paidPack == null && _info.PickOneBundleEventData is { Teams: [var left, var right, ..] } match)
            _bus.Publish(new PickOneBundleOfferPurchaseTapEvent(
                match.EventName, left.TeamName, right.TeamName, match.GetHoursLeft(_time.GetServerTime()), _info.PickOneBundleTeamData == left ? "left" : "right"));
        // The tap event above is sent even when the currency is short. This popup closes before
        // the one for the missing amount opens.
        if (Missing(deal) is var missing and > 0)
        {
            await _views.HideViewAsync(this);
            await _views.ShowViewAsync(EViewKey.MissingResource, new GetMoreResourcePopupInfo(deal.Currency, missing, AnalyticsPurpose: "Card pack") { GetMoreAction = _info.GetMoreAction });
            return;
        }
        // Taken before the first await of the purchase, so the callback belongs to the info that
        // was pressed.
        var onSuccess = _info.OnSuccessCallback;
        SetBusy(true);
        try
        {
            // A pack opens. Paid but not redeemed turns the button into a free Open. Not paid
            // keeps the popup for another try, unless the deal has ended or is sold.
            if (await Buy.WhileBusy(() => Purchase(deal)) is { } pack) await Open(pack, deal, onSuccess);
            else if (_paidPack != null)
            {
                Buy.SetFree(Terms.Get("Common/Open"));
                // Enter buys nothing, but opens what is paid
                Buy.IsDefault = true;
            }
            else if (_hasEnded || _shop.IsSold(deal.Id)) CloseClicked();
        }
        finally
        {
            SetBusy(false);
        }
    }

    /// <summary>
    /// The id is kept as soon as paying succeeds. If redeeming then returns null, the next press
    /// skips Pay and redeems the same pack; if paying returns null, nothing is kept and the next
    /// press pays anew.
    /// </summary>
    async Task<RedeemPack?> Purchase(Deal deal) => (_paidPack ??= await Pay(deal)) is { } pack ? await _shop.StartRedeemPack(pack) : null;

    async Task<string?> Pay(Deal deal)
    {
        // A league pack is bought by its key and today's league, anything else by its id and the
        // currency's name.
        var pack = deal.IsLeaguePack
            ? await _shop.StartPurchaseDailyLeaguePack(deal.PackKey, _shop.GetCurrentDailyDealsLeagueId())
            : await _shop.StartPurchaseCardPack(deal.Id, $"{deal.Currency}");
        // During the first-time flow the event goes out for a failed payment too, with false.
        if (!_player.GetFtueCompletionStatus()) _bus.Publish(new FtueCardPackBoughtEvent(pack != null));
        return pack;
    }

    /// <summary>A league's squad steps aside for the pack, and comes back with its cards.</summary>
    async Task Open(RedeemPack pack, Deal deal, Action? onSuccess)
    {
        using var withoutTopBar = _bars.TopBarVisibility.Borrow(false);
        var squad = _views.TryGetView<SquadBuildingView>(EViewKey.LeagueSquadBuilding, out var view) && view.IsVisible ? view : null;
        squad?.IsVisible = false;
        if (deal.Offer is { } offer) _shop.MarkPurchased(offer);
        try
        {
            onSuccess?.Invoke();
            IsVisible = false;
            await _rewards.ClaimShopRewards(pack.Cards, deal.PackKey);
        }
        finally
        {
            // Runs even if claiming throws, so the popup, invisible by now, doesn't stay open. The
            // squad returns only after this hide, and only if its view still exists.
            await _views.HideViewAsync(this, isInstant: true);
            if (squad.IsAlive())
            {
                squad.IsVisible = true;
                squad.Refresh();
            }
        }
    }

    /// <summary>
    /// Close is disabled along with Buy, so the player can't press it while a pack is being paid or
    /// opened.
    /// </summary>
    void SetBusy(bool isBusy) => (_isBuying, Buy.IsEnabled, Close.IsEnabled) = (isBusy, !isBusy, !isBusy);

    /// <param name="End">A timed deal without one is over.</param>
    sealed record Deal(string Id, string PackKey, CurrencyType Currency, int Price, bool IsTimed, DateTime? End)
    {
        public bool CanBuy { get; init; } = true;
        public bool IsLeaguePack { get; init; }
        public SpecialOffer? Offer { get; init; }
    }
}
