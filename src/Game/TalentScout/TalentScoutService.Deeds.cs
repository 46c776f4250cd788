using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.PlayerStore;
using Velmora.Game.UI;

namespace Velmora.Game.TalentScout;

/// <summary>What the player can do with the deal. One deed at a time: another that is asked for meanwhile fails.</summary>
public sealed partial class TalentScoutService
{
    /// <summary>When just so many cards are locked, gems alone open them.</summary>
    public const int LAST_SLOT_NUMBER = 1;

    const string NotOffered = "not_offered";

    bool _isBusy;

    /// <summary>An answer has not come: the server may have done what was asked.</summary>
    bool _isInDoubt;

    public enum ECanRefreshResult
    {
        Approved = 0,
        NotEnoughCurrency = 1,
        RefreshAlreadyInProgress = 2,
    }

    /// <summary>-1 when the server has named none.</summary>
    public int RefreshDropPrice { get; private set; } = -1;

    public CurrencyType RefreshDropCurrency { get; private set; } = CurrencyType.COINS;

    public static CurrencyType PriceCurrencyOf(Recommendation card) => card.IsTopDrop ? CurrencyType.TALENT_TOKENS : CurrencyType.COINS;

    /// <summary>Without a price in this currency the server decides.</summary>
    public bool HasEnoughCurrency(CurrencyType currency, List<TalentScoutPrice> prices) =>
        _player.GetUserUserCurrency(currency) >= (prices.Find(price => CurrencyOf(price) == currency)?.Price ?? 0);

    /// <summary>The scout's own card tells of its flight; those of other screens, which the bus carries too, must buy nothing.</summary>
    public async Task OnSwipeAnimCompleted(ESwipeDirection direction)
    {
        if (direction == ESwipeDirection.Right) await RecruitFootballer();
        else if (direction == ESwipeDirection.Up) await SendFootballerAsGift();
        else RejectFootballer();
    }

    public async Task RecruitFootballer()
    {
        if (FirstFootballer is not { } card) return;
        var currency = PriceCurrencyOf(card);
        if (HasEnoughCurrency(currency, card.PriceList)) await TryRecruitFootballerWithCurrency(currency);
        else _bus.Publish(new BuyTalentScoutEvent(Succeed: false, NotEnoughCurrency: true, currency, card));
    }

    public async Task<bool> TryRecruitFootballerWithCurrency(CurrencyType currency)
    {
        var isBought = FirstFootballer is { } card && await Do(new PurchaseTalentScoutRecommendationQuery(card.ID, currency), async _ =>
        {
            _pendingCardDrop.Remove(card);
            _bus.Publish(new FootballersReceivedEvent());
            Report(ETalentScoutEvent.Buy, card, currency);
            await UpdateRewardTracksAndPlayerWallet(currency, card.ID);
        });
        _bus.Publish(new BuyTalentScoutEvent(isBought, NotEnoughCurrency: false, currency));
        return isBought;
    }

    public async Task SendFootballerAsGift()
    {
        if (FirstFootballer is not { } card) return;
        var currency = PriceCurrencyOf(card);
        if (HasEnoughCurrency(currency, card.PriceList)) await TrySendFootballerAsGiftWithCurrency(currency);
        else _bus.Publish(new SendTalentScoutAsGiftEvent(Succeed: false, NotEnoughCurrency: true, currency, card));
    }

    /// <summary>The gift is made whether or not its link is shared now: the list of gifts offers it again.</summary>
    public async Task<bool> TrySendFootballerAsGiftWithCurrency(CurrencyType currency)
    {
        var isSent = FirstFootballer is { } card && await Do(new GiftTalentScoutRecommendationQuery(card.ID, currency), async giftId =>
        {
            _pendingCardDrop.Remove(card);
            Report(ETalentScoutEvent.SendGift, card, currency);
            ShowGiftListOnBoarding = !_preferences.Has(GIFT_LIST_ON_BOARDING_PLAYER_PREFS);
            // its link must not depend on the list's coming
            SentGifts = [new(new(giftId, "", Claimed: false, null, null, null, card.CardData), null), .. SentGifts];
            await Task.WhenAll(CreateAndUpdateGiftList(), UpdateRewardTracksAndPlayerWallet(currency, giftId));
            await Share(giftId);
            EngineLog.Log($"send footballer as gift: {card.FullName} : {card.FullName}");
        }, "TalentScout/Error_Gift_Send");
        _bus.Publish(new SendTalentScoutAsGiftEvent(isSent, NotEnoughCurrency: false, currency));
        return isSent;
    }

    /// <summary>The server hears nothing of it.</summary>
    public void RejectFootballer()
    {
        if (!_isBusy && FirstFootballer is { } card)
        {
            _pendingCardDrop.Remove(card);
            _rejectedCardDrop.Add(card);
        }
        _bus.Publish(new RejectTalentScoutEvent());
    }

    /// <summary>Puts the passed cards back.</summary>
    public void ResetSlot()
    {
        _pendingCardDrop.AddRange(_rejectedCardDrop);
        _rejectedCardDrop.Clear();
        AmountOfRecommendations = _pendingCardDrop.Count;
    }

    public CurrencyType GetLockCardSlotCurrency(bool withGems = false) => withGems || CardLockCount == LAST_SLOT_NUMBER ? CurrencyType.GEMS : CurrencyType.TALENT_TOKENS;

    public bool CanUpgradeSlot(bool withGems) => HasEnoughCurrency(GetLockCardSlotCurrency(withGems), _lockCardDrop[0].UnlockPriceList);

    public int GetNextSlotPrice(bool withGems) =>
        _lockCardDrop[0].UnlockPriceList.Find(price => CurrencyOf(price) == GetLockCardSlotCurrency(withGems))?.Price ?? 0;

    public async Task<bool> TryUpgradeSlot(bool withGems)
    {
        var currency = GetLockCardSlotCurrency(withGems);
        return _lockCardDrop is [var card, ..] && await Do(new UnlockTalentScoutRecommendationSlotQuery(card.ID, currency), _ =>
        {
            card.Status = "PENDING";
            _lockCardDrop.Remove(card);
            _pendingCardDrop.Add(card);
            AmountOfRecommendations++;
            return UpdateRewardTracksAndPlayerWallet(currency, card.ID);
        });
    }

    public ECanRefreshResult CanRefresh() => _isBusy ? ECanRefreshResult.RefreshAlreadyInProgress
        : _player.GetUserUserCurrency(RefreshDropCurrency) >= RefreshDropPrice ? ECanRefreshResult.Approved
        : ECanRefreshResult.NotEnoughCurrency;

    /// <summary>The passed cards stay.</summary>
    public async Task<bool> TryRefreshRecommendations()
    {
        var (paid, isNew) = (RefreshDropCurrency, false);
        await Do(new RefreshTalentScoutRecommendationQuery(paid), deal =>
        {
            isNew = deal.CardDrop.Count > 0;
            if (isNew) SetRecommendations(deal);
            return _player.RefreshPlayerWallet(currencyType: paid);
        });
        return isNew;
    }

    /// <summary>Fetches what the server may have done without its answer arriving.</summary>
    public Task SettleDoubts() => _isInDoubt ? CatchUp() : Task.CompletedTask;

    static CurrencyType CurrencyOf(TalentScoutPrice price) => DataUtil.CurrencyFilterToCurrencyType(price.Currency);

    /// <summary>True when the server has accepted it, whatever becomes of the work afterwards. Of a failure the player is told.</summary>
    async Task<bool> Do<T>(BackendRequest<T> request, Func<T, Task> accepted, string failure = "MarketMenu/GeneralError")
    {
        if (_isBusy) return false;
        _isBusy = true;
        var (signOut, isAccepted) = (_signOut.Token, false);
        try
        {
            var answer = await _queries.Send(request);
            if (signOut.IsCancellationRequested) return false;
            if (answer.Data is { } data)
            {
                isAccepted = true;
                await accepted(data);
            }
            else await Fail(answer, request.IsQuiet || answer.IsReached ? failure : null);
        }
        catch (Exception fault)
        {
            if (fault is not OperationCanceledException) EngineLog.Exception(fault);
        }
        finally
        {
            _isBusy = false;
        }
        return isAccepted;
    }

    /// <summary>A card that isn't offered any more is gone with its deal, or was taken already by a request whose answer got lost.</summary>
    async Task Fail<T>(BackendAnswer<T> answer, string? term)
    {
        _isInDoubt |= !answer.IsReached;
        if (answer.Errors.Any(error => error.Code == NotOffered) && await CatchUp()) _toasts.ShowNotification(new(ToastNotificationType.Info, "TalentScout/DealChanged"));
        else if (term != null) _toasts.ShowNotification(new(ToastNotificationType.Error, term));
    }

    async Task<bool> CatchUp()
    {
        if (!await LoadDeal(_signOut.Token)) return false;
        _isInDoubt = false;
        _bus.Publish(new FootballersReceivedEvent());
        await Task.WhenAll(_rewards.UpdatePendingRewards(), CreateAndUpdateGiftList(), _player.RefreshPlayerWallet(), _player.RefreshPlayerWallet(currencyType: CurrencyType.GEMS));
        await ClaimLeftovers();
        await UpdateRewardTracksAndPlayerWallet(CurrencyType.TALENT_TOKENS, "");
        return true;
    }

    void Report(ETalentScoutEvent deed, Recommendation card, CurrencyType currency) =>
        _bus.Publish(new TalentScoutAnalyticEvent(deed, card.IsTopDrop, card.CardData.Stats.Ovr, card.ID, $"{currency}", card.GetPrice(currency) ?? 0));
}
