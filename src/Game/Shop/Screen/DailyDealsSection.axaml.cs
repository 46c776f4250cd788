/*
 * Fills the daily part of the shop page: free gems, a rewarded video, cards and league packs.
 * Build draws all four from the state that ShopService and AdsService hold, and can run again at
 * each refresh because tiles are reused. Gems and video rewards are claimed here, while a press on
 * a card or pack only publishes a message that opens a popup. Claims are asynchronous, so the code
 * checks that the section is still alive before it draws again.
 */
using Avalonia.Controls;
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Framework;
using Velmora.Game.Home;
using Velmora.Game.PlayerStore;
using Velmora.Game.UI;

namespace Velmora.Game.Shop;

/// <summary>What is new each day: free gems, a video, some cards, and a league's packs.</summary>
public partial class DailyDealsSection : UserControl
{
    const string Placement = "Shop_placement_1";
    const string DailyRewardAdPackName = "mens_single_gems";

    [Inject] readonly ShopService _shop = null!;
    [Inject] readonly AdsService _ads = null!;
    [Inject] readonly PlayerManager _player = null!;
    [Inject] readonly LocalNotificationsService _notifications = null!;
    [Inject] readonly ISceneObjectInstantiator _instantiator = null!;
    [Inject] readonly SoundPlayer _sounds = null!;
    [Inject] readonly HapticManager _haptics = null!;
    [Inject] readonly Bus _bus = null!;

    public DailyDealsSection() => InitializeComponent();

    public event Action? Bought;

    /// <summary>The reward of a video is being claimed, or no longer.</summary>
    public event Action<bool>? ClaimingVideoReward;

    /// <summary>
    /// A video alone doesn't count, so without gems, deals and league packs the section stays
    /// hidden.
    /// </summary>
    public bool HasWares => _shop.GetFreeGemsCount() > 0 || _shop.DailyDeals.Count > 0 || _shop.LeaguePackOffers?.PacksList.Count > 0;

    /// <summary>Also when today's are used up: the last one's reward may still wait, and the next ones have their time.</summary>
    AvailableRewardedVideo? PlacedVideo => _ads.GetAvailableRewardedVideoForPlacement(Placement, fromClaim: true);

    public void Build(bool doIntro)
    {
        ShowFreeGems(doIntro);
        ShowVideo();
        ShowCards(doIntro);
        ShowLeaguePacks();
        var end = _shop.GetDailyDealsEndingTime();
        Countdown.IsVisible = end != null;
        DailyTimer.Init(end);
    }

    /// <summary>The row comes when there is something to get, and then stays.</summary>
    public void ShowVideo()
    {
        var video = PlacedVideo;
        // A reward still to be claimed keeps the row active with no videos left: 0 remaining and
        // one pending bundle is active, 0 and none is not. No video at all matches neither
        // pattern.
        var isActive = video is { RemainingDailyRewards: > 0 } or { PendingUserRewardBundleIds: [_, ..] };
        if (!isActive && !Video.IsVisible) return;
        // The intro plays only on first showing, so this must read IsVisible before the next line
        // sets it.
        if (video != null) Video.SetData(DailyRewardAdPackName, video, OnTouchAdCard, doIntro: !Video.IsVisible);
        Video.IsVisible = true;
        if (!isActive) Video.StartTimer(video?.NextRewardResetOn);
    }

    /// <param name="adInfo">None for the reward of an earlier video.</param>
    public async Task ClaimVideoReward(AdInfo? adInfo)
    {
        ClaimingVideoReward?.Invoke(true);
        try
        {
            // The button is busy until the claim ends. If the claim throws, the two lines below
            // are skipped, but the finally block still reports the end, without which listeners
            // would keep the page locked.
            await Video.Take.WhileBusy(() => _ads.ClaimAdReward(Placement));
            if (adInfo != null) _ads.SendAdWatchedAnalytics(Placement, adInfo);
            if (this.IsAlive()) ShowVideo();
        }
        finally
        {
            ClaimingVideoReward?.Invoke(false);
        }
    }

    void ShowFreeGems(bool doIntro)
    {
        // A rebuild during a claim leaves the tile alone; ClaimDailyReward calls this again when
        // the button is free.
        if (FreeGems.Take.IsBusy()) return;
        FreeGems.IsVisible = _shop.GetFreeGemsCount() > 0;
        FreeGems.SetData(_shop.GetFreeGemsCount(), () => Detached.Run(ClaimDailyReward), _shop.IsFreeGemsClaimed, doIntro);
        if (_shop.IsFreeGemsClaimed) FreeGems.StartTimer(_shop.NextFreeCoinStartTime);
    }

    void ShowCards(bool doIntro) => _instantiator.SyncButtons(Deals, _shop.DailyDeals, (CardShopButton button, DailyDealsShop deal, int index) =>
    {
        var card = new CardShop { DailyId = deal.ID, Price = deal.Price, Currency = deal.Currency, Purchased = deal.Purchased, UserFootballer = deal.UserFootballer };
        button.SetData(CardShopType.Buy, card, index, _ => _bus.Publish(new ShopOpenBuyCardPopupEvent(card, OnCardBought)), waitLoadDelay: true, doIntro);

        // SyncButtons may have given this button another card while the popup was up, so the tile
        // is marked only if it still holds the bought one.
        void OnCardBought()
        {
            card.Purchased = true;
            if (button.Data == card) button.SetPurchased();
        }
    });

    void ShowLeaguePacks()
    {
        // Zero stands both for no offers and for no limit, and then no count is shown. With a
        // limit of 3 and one bought today, the tile gets 1 and 3.
        var limit = _shop.LeaguePackOffers?.DailyPurchaseLimit ?? 0;
        _instantiator.SyncButtons(LeaguePacks, _shop.LeaguePackOffers?.PacksList ?? [], (CardPackButton button, ShopLeaguePacks entry, int index) =>
        {
            // Bought is read here, when the tile is filled: a handler added later isn't in this
            // wish until the next build.
            var wish = new ShopOpenBuyCardPackPopupEvent(entry.Pack, Bought, null, limit, entry.PurchaseCountToday, entry.CanPurchase, IsLeaguePack: true, ShowCardPreview: false);
            button.SetData(entry.Pack, index, _ => _bus.Publish(wish), doIntro: false, entry.CanPurchase);
            button.OfferOdds(() => _bus.Publish(new ShopOpenCardPackProbabilityPopupEvent(entry.Pack)));
            if (limit > 0) button.ShowDailyLimit(entry.PurchaseCountToday, limit);
        });
    }

    async Task ClaimDailyReward()
    {
        if (FreeGems.Disabled) return;
        await FreeGems.Take.WhileBusy(async () =>
        {
            if (await _shop.ClaimShopReward()) await CollectFreeGems();
            // those that he has taken on another machine only have their time again
            else if (!_shop.IsFreeGemsClaimed) _shop.ShowGenericErrorToastNotification();
        });
        // Must come after WhileBusy has ended, since ShowFreeGems does nothing while the button is
        // busy.
        if (this.IsAlive()) ShowFreeGems(doIntro: false);
    }

    async Task CollectFreeGems()
    {
        // Disabled first, so that ClaimDailyReward turns away further presses. The wallet refresh
        // runs on its own, and only the update of the deals is waited for.
        FreeGems.SetDisabled();
        _sounds.Post("AUE_UI_REWARD_DAILYREWARD_OBTAINED");
        _haptics.PlayHaptic(AudrelHapticExtentions.HAPTICEVENTS.HAPTIC_SHOP_REWARD_OBTAINED);
        Detached.Run(() => _player.RefreshPlayerWallet(FreeGems.Picture.MiddleOnStage(), currencyType: CurrencyType.GEMS));
        _notifications.ClaimDailyReward();
        await _shop.PartialUpdate(ShopSections.DailyDeals);
    }

    void OnTouchAdCard()
    {
        // Looked up afresh at each press. A pending reward goes first, even when the tile is
        // disabled, and is claimed without ad info, so no watched event is sent for it. If nothing
        // is left, the row is only drawn again.
        var video = PlacedVideo;
        if (video is { PendingUserRewardBundleIds: [_, ..] }) Detached.Run(() => ClaimVideoReward(null));
        else if (Video.Disabled) return;
        else if (video is { RemainingDailyRewards: > 0 }) _ads.ShowRewardedAd(video.AdUnitId, Placement);
        else ShowVideo();
    }
}
