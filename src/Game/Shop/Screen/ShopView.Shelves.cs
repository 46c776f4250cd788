/*
 * Decides which sections of the shop page show, and fills them with tiles from ShopService's
 * lists. BuildShop starts the special offers, then lets Plan show or hide each section with its
 * tab and queue the work of filling it in _unbuilt. On the first build BuildNext takes one entry
 * per frame, while a refresh or a jump to a section empties the queue at once through BuildRest.
 * Purchases and changes to the cards for sale lead back here, so each build method must bear being
 * run again.
 */
using Avalonia.Controls;
using Velmora.Game.Backend;
using Velmora.Game.UI;

namespace Velmora.Game.Shop;

/// <summary>Fills the sections, and keeps them fresh.</summary>
public partial class ShopView
{
    const int CardsToSell = 6;

    /// <summary>
    /// Filling work in page order, shared by the frame loop and BuildRest.
    /// </summary>
    readonly Queue<Action> _unbuilt = new();

    /// <summary>
    /// The load of the newest build's special offers; it starts completed, so it can be awaited at
    /// any time.
    /// </summary>
    Task _specialsLoaded = Task.CompletedTask;

    List<CardPackShop> PacksForMoney => [.. _shop.GetCardPacksCanPurchaseWithCurrency(CurrencyType.COINS), .. _shop.GetCardPacksCanPurchaseWithCurrency(CurrencyType.GEMS)];

    IReadOnlyList<CardPackShop> PacksForTokens => _shop.GetCardPacksCanPurchaseWithCurrency(CurrencyType.WORLD_STAGE_CURRENCY);

    /// <summary>
    /// Packs of any other booster type are left out of the shop.
    /// </summary>
    List<BoosterPackShop> BoosterPacks => [.. _shop.BoosterPacks.Where(pack => pack.BoosterType is BoosterPackShop.Stamina or BoosterPackShop.Injury or BoosterPackShop.Bundle)];

    List<CurrencyPackShop> PacksOf(CurrencyType currency) => [.. _shop.CurrencyPacks.Where(pack => pack.CurrencyType == currency).OrderBy(pack => pack.Count)];

    /// <summary>A new page gets its special offers at once, and then one section in each frame: their tiles come in after a moment anyway.</summary>
    /// <param name="goTo">Is shown when all above it has its size.</param>
    void BuildShop(bool doIntro = false, ShopSections? goTo = null)
    {
        // OnPurchaseSuccess calls this after waiting for the server, when the page may have
        // closed.
        if (!IsOpen) return;
        var closing = CloseCancellationToken;
        // Drops what an earlier build left over; all of it is planned anew below, and would
        // otherwise be filled twice.
        _unbuilt.Clear();
        FreeGemsDot.IsVisible = !_shop.IsFreeGemsClaimed;
        _specialsLoaded = Specials.Build(doIntro && goTo != ShopSections.SpecialOffers, closing);
        // Has nothing to queue, since the line above already started these.
        Plan(ShopSections.SpecialOffers, Specials.HasWares, null);
        Plan(ShopSections.CardPacks, PacksForMoney.Count > 0, () => BuildCardPacks(doIntro));
        Plan(ShopSections.DailyDeals, Daily.HasWares, () => Daily.Build(doIntro));
        Plan(ShopSections.WorldStageEvent, _player.GetFtueCompletionStatus() && PacksForTokens.Count > 0, () => BuildWorldStageOffers(doIntro));
        Plan(ShopSections.BoostersPack, BoosterPacks.Count > 0, BuildBoosterPacks);
        Plan(ShopSections.CoinsPack, PacksOf(CurrencyType.COINS).Count > 0, () => BuildCurrencyPacks(CoinPacks, CurrencyType.COINS));
        Plan(ShopSections.GemsPack, PacksOf(CurrencyType.GEMS).Count > 0, () => BuildCurrencyPacks(GemPacks, CurrencyType.GEMS));
        Plan(ShopSections.SellCards, true, () => BuildSellCard(doIntro));
        LightTab();
        // A refresh fills everything in this call, so the loop below finds nothing left to do.
        if (!doIntro) BuildRest();

        Detached.Run(async () =>
        {
            await _specialsLoaded;
            closing.ThrowIfCancellationRequested();
            UpdateButtonStates();
            // Scrolling needs the true heights of the sections above, so it waits for the special
            // offers, and ScrollTo fills the rest of the queue before it measures.
            if (goTo is { } section) SetSelectTab(section);
            // Waits a frame before each section. A newer build may refill the queue in the
            // meantime; then both loops draw from it until it is empty.
            for (; _unbuilt.Count > 0; BuildNext()) await _frames.Next(closing);
        });
    }

    /// <summary>A section without wares is hidden with its tab.</summary>
    void Plan(ShopSections section, bool hasWares, Action? build)
    {
        // Needs a part of the page and exactly one tab tagged with the section; without them this
        // throws, so a new section needs both.
        SectionOf(section)!.IsVisible = Tabs.Children.Single(tab => section.Equals(tab.Tag)).IsVisible = hasWares;
        if (hasWares && build != null) _unbuilt.Enqueue(build);
    }

    void BuildNext()
    {
        // The queue can be emptied by BuildRest while the loop waits for its frame, so finding
        // nothing here is normal.
        if (!_unbuilt.TryDequeue(out var build)) return;
        build();
        // New tiles don't yet know whether the player can pay them.
        UpdateButtonStates();
    }

    void BuildRest()
    {
        while (_unbuilt.Count > 0) BuildNext();
    }

    void BuildCardPacks(bool doIntro) => _instantiator.SyncButtons(CardPacks, PacksForMoney, (CardPackButton button, CardPackShop pack, int index) =>
    {
        button.SetData(pack, index, _ => _bus.Publish(new ShopOpenBuyCardPackPopupEvent(pack, ShowCardPreview: false)), doIntro, canPurchase: true);
        button.OfferOdds(() => _bus.Publish(new ShopOpenCardPackProbabilityPopupEvent(pack)));
    });

    void BuildWorldStageOffers(bool doIntro)
    {
        Detached.Run(() => _player.RefreshPlayerWallet(currencyType: CurrencyType.WORLD_STAGE_CURRENCY));
        BuildCurrencyPacks(StageTokens, CurrencyType.WORLD_STAGE_CURRENCY);
        _instantiator.SyncButtons(StagePacks, PacksForTokens, (CardPackButton button, CardPackShop pack, int index) =>
        {
            button.SetData(pack, index, _ => _bus.Publish(new ShopOpenBuyCardPackPopupEvent(pack, OnPurchaseSuccess)), doIntro, pack.CanPurchase);
            button.OfferOdds(() => _bus.Publish(new ShopOpenCardPackProbabilityPopupEvent(pack)));
        });
        // Never more columns than packs: 2 packs beside a card shelf of 3 columns get 2.
        StagePacks.Columns = Math.Min(PacksForTokens.Count, CardPacks.Columns);
        // Borrowed once per opening, however often the section is rebuilt; OnCloseAsync gives it
        // back and clears the field for the next.
        _tokenCounter ??= _bars.TopBarWalletContentState.Borrow(new(TopBarWalletState.Shop, ShowWorldStageCurrency: true));
        // Takes the last pack in the list that has an end time, not the latest time. If none has
        // one, the timer is hidden.
        var end = PacksForTokens.LastOrDefault(pack => pack.EndTime != null)?.EndTime;
        StageTimer.Init(end);
        StageTimer.IsVisible = end != null;
    }

    void BuildCurrencyPacks(Panel shelf, CurrencyType currency) => _instantiator.SyncButtons(shelf, PacksOf(currency), (CurrencyPackButton button, CurrencyPackShop pack, int index) =>
        button.SetData(pack, index, _ => _bus.Publish(new ShopOpenCurrencyPackPopupEvent(currency, pack, button.Texture))));

    void BuildBoosterPacks() => _instantiator.SyncButtons(Boosters, BoosterPacks, (BoosterPackButton button, BoosterPackShop pack, int index) =>
        button.SetData(pack, index, () => _bus.Publish(new ShopOpenBoosterPackPopupEvent(pack))));

    void BuildSellCard(bool doIntro = false)
    {
        // Bus messages lead here as well as the queue, so the page may not be open.
        if (!IsOpen) return;
        List<CardShop> cards = [.. _shop.SellingCards.Take(CardsToSell)];
        _instantiator.SyncButtons(SellCards, cards, (CardShopButton button, CardShop card, int index) =>
            button.SetData(CardShopType.Sell, card, index, _ => _bus.Publish(new ShopOpenSellCardPopupEvent(card)), waitLoadDelay: true, doIntro));
        // Exactly one of these three shows. With 10 cards there are 6 tiles and the button for
        // all; with none, the text depends on whether the service still awaits cards.
        SellAll.IsVisible = cards.Count > 0;
        CardsOnTheirWay.IsVisible = cards.Count == 0 && _shop.AwaitsSellCards;
        NothingToSell.IsVisible = cards.Count == 0 && !_shop.AwaitsSellCards;
    }

    /// <summary>New cards may be spare ones.</summary>
    void OnItemPurchased(ShopItemPurchasedEvent purchase)
    {
        if (purchase.HasCards) Detached.Run(() => _shop.PartialUpdate(ShopSections.SellCards));
    }

    /// <summary>What is sold out goes at once, the rest when the server's lists have come.</summary>
    void OnPurchaseSuccess()
    {
        // Without intro or target, both builds fill the page in one go and leave the scroll
        // position alone.
        BuildShop();
        Detached.Run(async () =>
        {
            await _shop.UpdateBaseShop();
            BuildShop();
        });
    }
}
