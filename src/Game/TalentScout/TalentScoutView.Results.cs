/*
 * Handles the service's answers to a thrown card, and shows the gifts and track rewards that are
 * waiting. A success is celebrated and brings the next card; a failure brings the card back and
 * may offer what was missing. Run calls ShowNews once the last work is done, and that takes the
 * opened gifts first, then the rewards. Feedback, popups and notes are awaited until they are
 * gone, which is what keeps input blocked beneath them.
 */
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Framework;
using Velmora.Game.PlayerStore;
using Velmora.Game.Rewards;
using Velmora.Game.Shop;
using Velmora.Game.UI;
using static Velmora.Game.App.AudrelHapticExtentions.HAPTICEVENTS;

namespace Velmora.Game.TalentScout;

/// <summary>What follows a card's flight, and what comes by itself: gifts, and the rewards of the track.</summary>
public partial class TalentScoutView
{
    const string BuyPurpose = "Talent scout buy card";

    /// <summary>Seconds that the deck is seen before a gift covers it.</summary>
    const double GiftDelay = 1;

    [Inject] readonly CacheService _cache = null!;

    /// <summary>
    /// Explain puts a new one here for each note, and CloseNote completes whichever is here at the
    /// press.
    /// </summary>
    TaskCompletionSource _noteRead = new();

    /// <summary>A gift's link was opened. While something else is going on, it is shown after that.</summary>
    public void HandleGiftReceivedFromDeeplink()
    {
        // Empty work is enough, because Run looks for news after it.
        if (!BlockInput) Run(() => Task.CompletedTask);
    }

    async Task OnBuyTalentScout(BuyTalentScoutEvent result)
    {
        if (result.Succeed)
        {
            _sounds.Post("AUE_UI_TALENTSCOUT_ACCEPTPLAYER");
            _haptics.PlayHaptic(HAPTICS_TALENTSCOUT_ACCEPTPLAYER);
            await Celebrate("TalentScout/Signed", tokens: 0);
            return;
        }
        TakeCardBack();
        if (result.Card is not { } card) return;
        // Only missing tokens can be replaced by gems at once. After any other currency the player
        // has to throw the card again.
        if (await ShowNotEnoughCurrencyPopup(result.CurrencyType, card, BuyPurpose) && result.CurrencyType == CurrencyType.TALENT_TOKENS) await BuyCardWithGems(card);
    }

    async Task OnSendTalentScoutAsGift(SendTalentScoutAsGiftEvent result)
    {
        if (result.Succeed)
        {
            _sounds.Post("AUE_UI_TALENTSCOUT_SENDTOFRIEND_PROMPT");
            await Celebrate("TalentScout/GiftSent", _scout.TalentTokensDiff);
            return;
        }
        TakeCardBack();
        // The answer isn't used: the card is back, and the gift must be thrown again.
        if (result.Card is { } card) await ShowNotEnoughCurrencyPopup(result.CurrencyType, card, "Talent scout send gift");
    }

    Task OnSkipTalentScout()
    {
        _sounds.Post("AUE_UI_TALENTSCOUT_DISCADPLAYER");
        _haptics.PlayHaptic(HAPTICS_TALENTSCOUT_DISCARDPLAYER);
        ShowNextCard();
        return Task.CompletedTask;
    }

    /// <summary>
    /// Not awaited, so the popup needn't wait for the card.
    /// </summary>
    void TakeCardBack() => Detached.Run(Card.ComeBack);

    async Task BuyCardWithGems(Recommendation card)
    {
        // Checked before the flight, so a card that can't be paid for stays where it is.
        if (!_scout.HasEnoughCurrency(CurrencyType.GEMS, card.PriceList))
        {
            await ShowNotEnoughCurrencyPopup(CurrencyType.GEMS, card, BuyPurpose);
            return;
        }
        await Card.FlyOut(ESwipeDirection.Right);
        // The deal may change during the flight. Then nothing is bought, and FreeInput deals the
        // new cards.
        if (card == _scout.FirstFootballer) await Recruit.WhileBusy(() => _scout.TryRecruitFootballerWithCurrency(CurrencyType.GEMS));
    }

    /// <summary>
    /// A card without a price in this currency counts as 0, and its price in gems, if it has one,
    /// becomes the popup's replacement offer.
    /// </summary>
    Task<bool> ShowNotEnoughCurrencyPopup(CurrencyType currency, Recommendation card, string purpose) =>
        AskForMore(currency, card.GetPrice(currency) ?? 0, purpose, card.GetPrice(CurrencyType.GEMS));

    /// <summary>True when the player has bought what was missing, or will pay gems in the place of tokens. What he has said of an earlier deal doesn't count.</summary>
    async Task<bool> AskForMore(CurrencyType currency, int price, string purpose, int? gems = null, string? buyTerm = null)
    {
        // The end time of the drop serves as the mark of the deal, to be compared once the popup
        // has gone.
        var (closed, isConfirmed, open, deal) = (new TaskCompletionSource(), false, CloseCancellationToken, _scout.DropEndTime);
        // Asks just for the difference: at a price of 120 and a wallet of 80, the popup is about
        // 40.
        await _views.ShowViewAsync(EViewKey.MissingResource, new GetMoreResourcePopupInfo(currency, price - _player.GetUserUserCurrency(currency), () => isConfirmed = true, purpose)
        {
            OverridenPrice = gems is { } instead ? new(CurrencyType.GEMS, instead) : null,
            OverrideBuyLoc = buyTerm,
            OnCloseAction = () => closed.TrySetResult(),
        });
        // Closing the view cancels this wait, so the work doesn't hang on a popup that never
        // reports back.
        await closed.Task.WaitAsync(open);
        // the popup confirms after it has closed
        await _frames.Delay(Durations.Quick.TotalSeconds + 0.05, open);
        // A refusal is returned without a word; the notice is for a confirmation that came after
        // the deal had changed.
        if (!isConfirmed || deal == _scout.DropEndTime) return isConfirmed;
        _toasts.ShowNotification(new(ToastNotificationType.Info, "TalentScout/DealChanged"));
        return false;
    }

    async Task Celebrate(string term, int tokens)
    {
        // Reads the card from the front holder, so it must come before ShowNextCard, which fills
        // that holder anew.
        await Feedback.Show(term, Card.Front.Card!.CardData!, CloseCancellationToken, _scout.RewardTracksPointsDiff, tokens);
        // The next card is put in place while the feedback still covers the deck.
        ShowNextCard();
        await LeaveFeedback();
        if (_scout.ShowGiftListOnBoarding) await Explain("TalentScout/TalentScout_GiftList/Title", "TalentScout/GiftList_OnBoarding");
        if (_scout.ShowRewardPointsOnBoarding) await Explain("TalentScout/Points", "TalentScout/Points_Tooltip");
        // Comes after both notes: if the view closes during one, the cancelled wait skips this,
        // and they aren't marked as viewed.
        _scout.HasViewedOnBoarding();
    }

    async Task ShowNews()
    {
        // After rewards have been shown it looks at the queue again, so a gift that came meanwhile
        // isn't left behind.
        while (IsOpen)
            if (_scout.OpenedGifts.TryDequeue(out var gift)) await ShowGift(gift);
            else if (!await ShowRewards()) return;
    }

    async Task ShowGift(OpenedGift gift)
    {
        // Without both a card and a sender the gift can't be shown, and a note tells why:
        // "Claimed" when it was taken before, otherwise "Self".
        if (gift is not { FootballersReceivedAsGift: { } card, SenderData: { } sender })
        {
            var reason = gift.ShowAlreadyClaimedError ? "Claimed" : "Self";
            await Explain($"TalentScout/TalentScout_Error_Gift_{reason}_Title", $"TalentScout/TalentScout_Error_Gift_{reason}_Body");
            return;
        }
        // Loading begins before the delay, which gives the picture a head start. The feedback
        // opens without it if need be.
        var (picture, open) = (_cache.LoadTextureFromUrl(sender.ProfilePictureUrl), CloseCancellationToken);
        await _frames.Delay(GiftDelay, open);
        _sounds.Post("AUE_UI_TALENTSCOUT_RECEIVEGIFT");
        var shown = Feedback.Show("TalentScout/GiftFrom", card, open, sender: new(null, sender.Username));
        Detached.Run(async () =>
        {
            var face = await picture;
            // A picture that comes after the feedback has ended is dropped, or it could land on
            // the next sender.
            if (!shown.IsCompleted) Feedback.Sender.Initialize(new(face, sender.Username));
        });
        await shown;
        _sounds.Post("AUE_UI_TALENTSCOUT_GIFTTOCOLLECTION");
        await LeaveFeedback();
    }

    /// <summary>A press that comes too late for it would fall on what costs something.</summary>
    async Task LeaveFeedback()
    {
        await Feedback.Leave();
        Screen.IgnorePresses(_frames);
    }

    async Task<bool> ShowRewards()
    {
        // False tells ShowNews that nothing is left, which ends its loop.
        if (_rewards.Unseen.For(UnseenRewards.Place.Scout).Count == 0) return false;
        _sounds.Post(_scout.RewardTracksPoints == _scout.MaxRewardTracksPoints ? "AUE_TALENTSCOUT_REACHEDLASTTIER" : "AUE_TALENTSCOUT_NEWTIER_REACHED");
        Track.UpdateRewardTracks();
        // the gauge gets there first
        await _frames.Delay(Durations.Reveal.TotalSeconds, CloseCancellationToken);
        return await _rewards.ShowUnseen(UnseenRewards.Place.Scout);
    }

    Task OnOpenPointTooltip()
    {
        _bus.Publish(new TalentScoutRewardTrackTriggeredAnalyticEvent());
        return Explain("TalentScout/Points", "TalentScout/Points_Tooltip");
    }

    Task OnOpenTokenTooltip()
    {
        _bus.Publish(new TalentScoutTokensTriggeredAnalyticEvent());
        return Explain("TalentScout/Tokens", "TalentScout/Tokens_Tooltip");
    }

    async Task Explain(string title, string text)
    {
        using var topBar = _bars.TopBarVisibility.Borrow(false);
        NoteText.SetTerm(text);
        (Note.Header, Note.IsVisible, _noteRead) = (Terms.Get(title), true, new());
        // Ends at the press on CloseNote, or by cancellation when the view closes. Either way the
        // top bar is given back.
        await _noteRead.Task.WaitAsync(CloseCancellationToken);
        Note.IsVisible = false;
    }
}
