using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Framework;
using Velmora.Game.Rewards;
using Velmora.Game.UI;

namespace Velmora.Game.Shop;

/// <summary>Buying, selling and claiming. A failure is told to the player by a toast, and to the caller by false or none.</summary>
public sealed partial class ShopService
{
    /// <summary>The caller refreshes the coins, so that they fly from where they were bought.</summary>
    public async Task<bool> StartPurchaseCoinsPack(string packId)
    {
        if (!await _orders.ShopPurchaseCoinsPack(packId)) return Fail<bool>("Shop Sell coin Pack purchase failed");
        RefreshWallet(CurrencyType.GEMS);
        _bus.Publish(new ShopItemPurchasedEvent(HasCards: false));
        return true;
    }

    public async Task<bool> StartPurchaseBoostersPack(BoosterPackShop pack)
    {
        if (!await _orders.ShopPurchaseBoostersPack(pack.MixedPackID, pack.Currency)) return Fail<bool>("Shop: boosters Pack purchase failed");
        _player.RefreshBoostersLocally(DataUtil.CurrencyTypeToCurrencyFilter(CurrencyType.StaminaRefill), pack.StaminaCount);
        _player.RefreshBoostersLocally(DataUtil.CurrencyTypeToCurrencyFilter(CurrencyType.InjuryHeal), pack.InjuryCount);
        // the server's numbers have the last word
        RefreshWallet(pack.CurrencyType);
        _bus.Publish(new ShopItemPurchasedEvent(HasCards: false));
        _bus.Publish(new ShopPurchaseBoosterAnalyticEvent(pack.BoosterType, pack.Price));
        return true;
    }

    public async Task<bool> StartPurchaseDailyCard(string dailyDealId, string currency)
    {
        var answer = await _orders.Send(new PostShopPurchaseDailyCardQuery(dailyDealId, currency));
        if (answer is not { Data.Length: > 0, Errors: [] }) return await FailUnlessSold<bool>(dailyDealId, answer.IsRefused);
        await AfterDailyPurchase(DataUtil.CurrencyFilterToCurrencyType(currency), hasCards: true);
        return true;
    }

    /// <summary>Answers with the id for <see cref="StartRedeemPack"/>.</summary>
    public async Task<string?> StartPurchaseDailyLeaguePack(string machineName, int leagueId)
    {
        var currency = LeaguePacks.FirstOrDefault(pack => pack.PackContent.MachineName == machineName)?.Currency ?? CurrencyType.None;
        if (await _orders.ShopPurchaseDailyLeaguePack(machineName, leagueId) is not { } userPackId) return Fail<string>();
        await AfterDailyPurchase(currency, hasCards: false);
        return userPackId;
    }

    /// <summary>Answers with the id for <see cref="StartRedeemPack"/>. Where such a pack is paid and was never seen, that one comes, and nothing is paid.</summary>
    /// <param name="packId">That of a pack, or of a special offer.</param>
    public async Task<string?> StartPurchaseCardPack(string packId, string currency)
    {
        var offer = AllOffers.FirstOrDefault(special => special.ID == packId);
        var key = offer?.NameID ?? Packs.FirstOrDefault(pack => pack.PackContent.Id == packId)?.PackContent.MachineName ?? packId;
        var losses = _queries.LostAnswers;
        if (await _orders.ShopPurchaseCardPack(packId, currency, key) is not { } userPackId)
            return await FailUnlessSold<string>(packId, isRefused: offer != null && losses == _queries.LostAnswers, "Shop Sell Card Pack purchase failed");
        if (key == TutorialPack) TakeTutorialPackAway();
        var extras = offer?.PackContent.Where(content => content.ContentType == SpecialOffer.ContentOffer.CurrencyType).Select(content => content.Currency);
        foreach (var changed in (extras ?? []).Prepend(currency).Distinct()) RefreshWallet(DataUtil.CurrencyFilterToCurrencyType(changed));
        _bus.Publish(new ShopItemPurchasedEvent(HasCards: false));
        return userPackId;
    }

    /// <summary>Nothing is left in a pack that home has opened meanwhile.</summary>
    public async Task<RedeemPack?> StartRedeemPack(string userPackId)
    {
        var answer = await _orders.RedeemCardPack(userPackId);
        if (answer.Errors.Any(error => error.Code == RewardsService.NotPending)) return new();
        if (answer.Data is not { } pack) return Fail<RedeemPack>($"Redeem pack {userPackId} Failed");
        _bus.Publish(new ShopItemPurchasedEvent(HasCards: true));
        return pack;
    }

    /// <summary>An offer is sold once, and must go before the lists come anew. Who has shown it may hold an earlier list's copy of it.</summary>
    public void MarkPurchased(SpecialOffer offer)
    {
        foreach (var copy in AllOffers.Where(known => known.ID == offer.ID).Append(offer)) copy.Purchased = true;
    }

    /// <summary>The caller refreshes the wallet and the cards.</summary>
    public async Task<bool> StartSellCard(string userCardId)
    {
        if (await _orders.Send(new PostShopSellCardQuery(userCardId)) is not { Data: true, Errors: [] }) return Fail<bool>($"Shop Sell Card {userCardId} Failed");
        if (_data.SellingCards.Find(card => card.ID == userCardId)?.UserFootballer is { } sold)
            _bus.Publish(new FootballerSoldAnalyticEvent(userCardId, sold.FootballerId, sold.CardData.OverallRating));
        _data.SellingCards.RemoveAll(card => card.ID == userCardId);
        _bus.Publish(new ShopCardSoldEvent(userCardId));
        return true;
    }

    /// <summary>Takes the day's free gems. A failure is left to the caller to tell.</summary>
    public async Task<bool> ClaimShopReward()
    {
        if (await _orders.Send(new PostShopClaimRewardQuery()) is not { Data: true, Errors: [] })
        {
            // perhaps he has taken them on another machine
            await PartialUpdate(ShopSections.DailyDeals);
            return false;
        }
        _data.IsFreeGemsClaimed = true;
        _bus.Publish(new ShopDailyRewardStatusChangedEvent());
        await _rewards.ClaimShopRewards(null, "", _data.FreeGems, isShopReward: true);
        _bus.Publish(new ShopItemPurchasedEvent(HasCards: false));
        return true;
    }

    public void ShowGenericErrorToastNotification() => _toasts.ShowNotification(new(ToastNotificationType.Error, "MarketMenu/GeneralError", Delay: 4));

    async Task AfterDailyPurchase(CurrencyType paid, bool hasCards)
    {
        // on a slow line, the next purchase needs the balance sooner than the shelves
        RefreshWallet(paid);
        await PartialUpdate(ShopSections.DailyDeals);
        _bus.Publish(new ShopItemPurchasedEvent(hasCards));
    }

    /// <summary>What is sold once is refused to a player who has bought it on another machine: that is no failure.</summary>
    async Task<T?> FailUnlessSold<T>(string id, bool isRefused, string? log = null)
    {
        if (isRefused) await GetLatest(forceUpdate: true);
        if (!isRefused || !IsSold(id)) return Fail<T>(log);
        _toasts.ShowNotification(new(ToastNotificationType.Info, "MarketMenu/Offer_Ended"));
        return default;
    }

    T? Fail<T>(string? log = null)
    {
        if (log != null) TinyLog.Error(log);
        ShowGenericErrorToastNotification();
        return default;
    }
}
