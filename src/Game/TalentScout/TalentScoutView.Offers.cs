/*
 * Keeps the deck's offers up to date and carries them out: bringing back passed cards, opening a
 * locked place, and a new deal for a price or for a video. ShowDeck calls the three methods that
 * refresh these buttons, and the button presses arrive through OnPress, so input stays blocked
 * while an offer is at work. An offer that succeeds ends in DealNewCards; the paid and the video
 * refresh share RefreshDeal.
 */
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Rewards;
using Velmora.Game.Shop;
using Velmora.Game.UI;
using static Velmora.Game.App.AudrelHapticExtentions.HAPTICEVENTS;

namespace Velmora.Game.TalentScout;

/// <summary>The ways to more cards: the passed ones, the locked ones, a new deal, and time.</summary>
public partial class TalentScoutView
{
    const string AdPlacement = "TalenScoutRefresh";

    [Inject] readonly AdsService _ads = null!;
    [Inject] readonly ToastNotificationService _toasts = null!;

    /// <summary>
    /// Asked anew at each read, so a check made after GetAdsData sees the fresh answer.
    /// </summary>
    AvailableRewardedVideo? Video => _ads.GetAvailableRewardedVideoForPlacement(AdPlacement, fromClaim: true);

    bool IsVideoWatched => Video is { PendingUserRewardBundleIds.Count: > 0 };

    void ShowEmptyDeck()
    {
        var isEmpty = NoCards.IsVisible = !_scout.HasFootballers;
        ResetPile.IsVisible = isEmpty && _scout.HasRejectedCards;
        UpgradeSlot.IsVisible = isEmpty && _scout.CardLockCount > 0;
        NoCardsTitle.SetTerm(_scout.CardLockCount > 0 ? "TalentScout/UpgradeSlot_Desc" : "TalentScout/NoCards_Title");
        // One item for each locked place: a count of 3 gives 0, 1, 2, and a count of 0 an empty
        // list.
        Locks.ItemsSource = Enumerable.Range(0, _scout.CardLockCount).ToList();
    }

    void ShowPrices()
    {
        // Without a card the last prices stay as they are, since ShowDeck has hidden those
        // buttons.
        if (_currentFootballer is { } card)
        {
            var currency = TalentScoutService.PriceCurrencyOf(card);
            var price = card.GetPrice(currency) ?? 0;
            Recruit.SetCost(currency, price, _scout.HasEnoughCurrency(currency, card.PriceList));
            (GiftPrice.Icon, GiftPrice.Text, GiftPrice.IsVisible) = (RewardUtils.GetCurrencySprite(currency), DataUtil.ToAmountText(price), !card.IsTopDrop);
        }
        if (_scout.CardLockCount > 0) UpgradeSlot.SetCost(_scout.GetLockCardSlotCurrency(), _scout.GetNextSlotPrice(withGems: false), _scout.CanUpgradeSlot(withGems: false));
        (RefreshPrice.Icon, RefreshPrice.Text) = (RewardUtils.GetCurrencySprite(_scout.RefreshDropCurrency), $"{_scout.RefreshDropPrice}");
        Refresh.IsVisible = _scout.RefreshDropPrice > 0;
        // Only a lack of tokens disables it. At a price of 50, 49 tokens disable and 50 enable,
        // while with gems it stays enabled, because the press then offers to get more.
        Refresh.IsEnabled = _scout.RefreshDropCurrency != CurrencyType.TALENT_TOKENS || _player.GetUserUserCurrency(CurrencyType.TALENT_TOKENS) >= _scout.RefreshDropPrice;
    }

    Task OnResetClicked()
    {
        _scout.ResetSlot();
        DealNewCards();
        return Task.CompletedTask;
    }

    async Task OnUpgradeSlot(bool withGems)
    {
        var currency = _scout.GetLockCardSlotCurrency(withGems);
        if (_scout.CanUpgradeSlot(withGems))
        {
            // A refused upgrade, or a view closed meanwhile, ends here without sound or deal.
            if (!await UpgradeSlot.WhileBusy(() => _scout.TryUpgradeSlot(withGems)) || !IsOpen) return;
            _sounds.Post("AUE_UI_TALENTSCOUT_UNLOCKEDPLAYER");
            DealNewCards();
            return;
        }
        // gems can stand in for tokens; who only lacks the gems of the last place comes back to the offer
        var goesOn = withGems || currency == CurrencyType.TALENT_TOKENS;
        var isConfirmed = await AskForMore(
            currency, _scout.GetNextSlotPrice(withGems), "Talent scout upgrade slot", _scout.GetNextSlotPrice(withGems: true), goesOn ? "Common/Upgrade" : null);
        // The second call checks the gems afresh and may ask again, until the place is open, the
        // request fails or the player declines.
        if (isConfirmed && goesOn) await OnUpgradeSlot(withGems: true);
    }

    async Task OnRefreshClicked()
    {
        var result = _scout.CanRefresh();
        if (result == TalentScoutService.ECanRefreshResult.Approved) await Refresh.WhileBusy(RefreshDeal);
        else if (result == TalentScoutService.ECanRefreshResult.NotEnoughCurrency && _scout.RefreshDropCurrency == CurrencyType.GEMS)
            await AskForMore(CurrencyType.GEMS, _scout.RefreshDropPrice, "Talent scout refresh");
    }

    async Task RefreshDeal()
    {
        if (!await _scout.TryRefreshRecommendations() || !IsOpen) return;
        _sounds.Post("AUE_UI_TALENTSCOUT_FRESHDROP");
        _haptics.PlayHaptic(HAPTICS_TALENTSCOUT_FRESHDROP);
        DealNewCards();
    }

    /// <summary>
    /// A watched video keeps the button visible even with no rewards left for the day; without a
    /// video both tests are false.
    /// </summary>
    void UpdateTalentScoutAdButton() => RefreshWithAd.IsVisible = IsVideoWatched || Video?.RemainingDailyRewards > 0;

    async Task OnRefreshWithAdButton()
    {
        // A reward still pending from an earlier video is used first, without showing another.
        if (IsVideoWatched) await RefreshAfterAd(new(0));
        else if (Video is { RemainingDailyRewards: > 0 } video) _ads.ShowRewardedAd(video.AdUnitId, AdPlacement);
        UpdateTalentScoutAdButton();
    }

    void OnRewardedAdReceivedReward(AdsEvents.RewardedAdReceivedRewardEvent reward)
    {
        // Goes to Run directly, not through OnPress, so a reward that comes while input is blocked
        // isn't lost.
        if (reward.AdUnitId == Video?.AdUnitId) Run(() => RefreshAfterAd(reward.AdInfo));
    }

    /// <summary>The same request costs gems when the server knows of no video, so it is asked first.</summary>
    Task RefreshAfterAd(AdInfo adInfo) => RefreshWithAd.WhileBusy(async () =>
    {
        using var topBar = _bars.TopBarInteractivity.Borrow(false);
        if (!await _ads.GetAdsData() || !IsVideoWatched)
        {
            _toasts.ShowNotification(new(ToastNotificationType.Error, "MarketMenu/Reward_Video_Unavailable"));
            return;
        }
        await RefreshDeal();
        _ads.SendAdWatchedAnalytics(AdPlacement, adInfo);
        // until then the video that is used up seems to wait
        await _ads.GetAdsData();
    });
}
