/*
 * Plays whole visits to the shop against a headless window and checks three things against each
 * other: what the view shows, what the client remembers, and what the server side has stored. A
 * test starts a Journey, signs in with a known balance, adds cards or event currency where it
 * needs them, and only then goes in, mostly through Enter, which picks a section through Open.
 * Trouble on the connection is set up through player.Line, by holding, refusing, cutting or
 * answering requests whose text matches. On and Counter look among the controls seen at that
 * moment, so they are called anew after the page changes instead of keeping old results. That the
 * "Squad" tab can be pressed serves throughout as the sign that no popup or running deal locks the
 * navigation.
 */
using Avalonia.Controls;
using Avalonia.Headless.XUnit;
using Avalonia.Input;

namespace Velmora.Tests;

public class ShopJourneys
{
    /// <summary>
    /// Picks the request that reads the shop out of the traffic. The same text is used to hold,
    /// refuse, answer and count it, so it has to go on matching the query that is sent, or these
    /// tests would act on nothing.
    /// </summary>
    const string Catalogue = "getShop {";

    [AvaloniaTheory]
    [InlineData("en")]
    [InlineData("de")]
    public async Task Each_tab_brings_its_section_and_follows_the_wheel(string language)
    {
        // Motion is on in English and off in German, so the two runs also cover the page with and
        // without animation. The language in the name keeps their pictures apart.
        await using var player = Journey.Start(name: $"Shop {language}", language: language, motion: language == "en", prepare: Journey.InStageEvent);
        await player.SignInToBuy(coins: 1000, gems: 50);
        await player.Own(40);
        await player.Change(club => club.Earn("WORLD_STAGE_CURRENCY", 5));
        await player.Press("Shop");
        var view = await player.Find<ShopView>();
        await player.Film("opening", 0.9);

        var tabs = TabsOf(player);
        // Gems have a section value but no tab, which is why the counter of gems leads elsewhere
        // in a later test.
        Assert.DoesNotContain(tabs, tab => tab.Tag is ShopSections.GemsPack);
        foreach (var tab in tabs)
        {
            await player.Touch(tab);
            await player.Pass(1);
            player.Picture($"{tab.Tag}");
            // Both sides are compared after each touch: the view must have taken the section from
            // the tab's Tag, and the tab itself must be the checked one.
            Assert.Equal(((ShopSections)tab.Tag!, true), (view.ActiveSection, tab.IsChecked == true));
        }
        // The loop has ended at the last section, so a long turn of the wheel back to the top must
        // check the first tab again without a touch.
        player.Wheel(50);
        await player.Pass(2);
        Assert.Equal((7, true), (tabs.Count, tabs[0].IsChecked));
        Assert.Equal(5, player.Get<PlayerManager>().GetUserUserCurrency(CurrencyType.WORLD_STAGE_CURRENCY));
        // A pack is disabled exactly when its price exceeds the stored amount of its own currency.
        // A price equal to the balance can still be paid: 1000 coins leave a pack of 1000 enabled.
        Assert.All(player.Seen<CardPackButton>(), pack => Assert.Equal(pack.Price > player.Stored.Amount($"{pack.CurrencyType}"), pack.Disabled));
    }

    [AvaloniaFact]
    public async Task One_purchase_from_each_section_costs_its_price_and_leaves_the_shop_free()
    {
        await using var player = Journey.Start(prepare: Journey.InStageEvent);
        var shop = await player.SignInToBuy(coins: 30000, gems: 2000);
        await player.Change(club => club.Earn("WORLD_STAGE_CURRENCY", 5));
        await Enter(player);
        // Kept before anything is bought, because the purchases below change which offers the shop
        // lists.
        var (first, second) = (shop.SpecialOffers[0], shop.SpecialOffers[1]);

        await Buy(ShopSections.SpecialOffers, () => player.Seen<SpecialOfferButton>().Last(), isPack: true);
        // The last button was the second offer, so the one left must carry the first one's price,
        // and the bought one must count as already seen.
        Assert.Equal((first.Price, true), (player.Seen<SpecialOfferButton>().Single().Price, shop.AlreadySawOffer(second.ID)));
        await Buy(ShopSections.SpecialOffers, () => player.Seen<SpecialCardOfferButton>().Single(), isPack: true);
        // a pack whose preview is missing is still that pack
        shop.GetCardPacksCanPurchaseWithCurrency(CurrencyType.COINS)[0].Preview = null;
        await Buy(ShopSections.CardPacks, () => On(player, "CardPacks")[0], isPack: true);
        // The cast back to CardShopButton gives access to Purchased, which is read from the same
        // button that was touched.
        var card = (CardShopButton)await Buy(ShopSections.DailyDeals, () => On(player, "Deals")[0], isPack: false);
        Assert.True(card.Purchased);
        await Buy(ShopSections.DailyDeals, () => On(player, "LeaguePacks")[0], isPack: true);
        await player.See("Today: 2 of 3 left");
        player.Picture();
        await Buy(ShopSections.WorldStageEvent, () => On(player, "StageTokens")[0], isPack: false);
        await Buy(ShopSections.WorldStageEvent, () => On(player, "StagePacks")[0], isPack: true);
        await Buy(ShopSections.BoostersPack, () => On(player, "Boosters")[0], isPack: false);
        await Buy(ShopSections.CoinsPack, () => On(player, "CoinPacks")[1], isPack: false);
        // The five tokens earned at the start are there again after both a ware from StageTokens
        // and one from StagePacks were bought.
        Assert.Equal(5, player.Stored.Amount("WORLD_STAGE_CURRENCY"));
        Assert.True(player.Get<BarsService>().TopBarWalletContentState.Value.Shows(CurrencyType.COINS));

        // Takes a function instead of a button, since the button is to be looked up only after the
        // section is open and earlier purchases have changed the page. It returns the button it
        // touched, for further checks.
        async Task<ShopBaseButton> Buy(ShopSections section, Func<ShopBaseButton> find, bool isPack)
        {
            await Open(player, section);
            var button = find();
            // Price and card count are read before the touch, because the button may change or
            // vanish once the deal is done.
            var (currency, price, cards) = ($"{button.CurrencyType}", button.Price, player.Stored.Cards.Count);
            var before = player.Stored.Amount(currency);
            await player.Touch(button);
            await player.Press("Buy");
            // A pack has to be opened and its cards taken, while other wares end with a single
            // confirmation. Waiting for the wrong ending would leave the popup open and the tabs
            // locked.
            await (isPack ? player.TakePack() : player.Press("Continue"));
            await player.Until(() => player.CanPress("Squad"), "get the tabs back");
            await player.Pass(1);
            // The stored balance must fall by exactly the price: 30000 coins less a price of 500
            // must give 29500. Cards must have grown in number if, and only if, the ware was a
            // pack or a single card.
            Assert.Equal((before - price, isPack || button is CardShopButton), (player.Stored.Amount(currency), player.Stored.Cards.Count > cards));
            return button;
        }
    }

    [AvaloniaTheory]
    [InlineData(0.2)]
    [InlineData(0.4)]
    public async Task A_double_click_on_a_ware_shows_its_price_and_pays_nothing(double pause)
    {
        await using var player = Journey.Start(motion: true);
        await player.SignInToBuy(coins: 30000, gems: 2000);
        await Enter(player, ShopSections.BoostersPack);
        await player.Touch(On(player, "Boosters")[0]);
        await player.Pass(1);
        // The popup is opened once just to learn where its button lies. The point outlives the
        // popup, so the clicks below can hit the same place before and after the price appears.
        var buy = player.Middle(player.Seen<Button>().Single(button => button.Name == "Action"));
        await player.Keys(Key.Escape);
        await player.Pass(1);

        // another ware lies where the price will stand
        player.Click(buy);
        // With the click before the loop this makes five at one point. They span 0.8 seconds at a
        // pause of 0.2 and 1.6 seconds at 0.4, so some fall while the price is still new.
        for (var press = 0; press < 4; press++)
        {
            await player.Pass(pause);
            player.Click(buy);
        }
        await player.Pass(1);
        // Unchanged money alone would also fit a popup that never came, so the price must still be
        // standing with its button ready.
        Assert.Equal((30000, 2000, true), (player.Money.Coins, player.Money.Gems, player.CanPress("Action")));
    }

    [AvaloniaTheory]
    [InlineData(true)]
    [InlineData(false)]
    public async Task A_bought_offer_is_gone_before_the_lists_come_anew(bool inShop)
    {
        await using var player = Journey.Start();
        var shop = await player.SignInToBuy(coins: 0, gems: 2000);
        // Both are remembered from the first list. The price finds the offer in the shop, and the
        // second one is what must take its place.
        var (first, second) = (shop.SpecialOffers[0], shop.SpecialOffers[1]);
        if (inShop) await Enter(player);
        // what is shown is of an earlier list now
        else await player.While(shop.GetLatest(forceUpdate: true));

        // Held until the test ends, so no new list can arrive after the purchase. If the bought
        // offer disappears, the client has removed it by itself.
        using var late = player.Line.Hold(Catalogue);
        if (inShop) await player.Touch(player.Seen<SpecialOfferButton>().Single(offer => offer.Price == first.Price));
        else await player.Press("DailyDeal");
        await player.Press("Buy");
        await player.TakePack();
        await player.Until(() => player.CanPress("Squad"), "get the tabs back");
        // In the shop, one button must remain and it must be the second offer. At home, the same
        // entry is pressed again and must now name the second offer.
        if (inShop) Assert.Equal(second.Price, player.Seen<SpecialOfferButton>().Single().Price);
        else
        {
            await player.Press("DailyDeal");
            await player.See(second.Name);
        }
    }

    [AvaloniaFact]
    public async Task Counters_lead_to_their_section_and_what_cannot_be_paid_to_what_is_missing()
    {
        await using var player = Journey.Start();
        await player.SignInToBuy(coins: 0, gems: 25);
        // Listening has to begin before the touch, since the list collects events only as they
        // come.
        var clicks = player.Hear<CardClickedAnalyticEvent>();

        // Touched from outside the shop, the counter has to open it and choose the section in one
        // go.
        await player.Touch(Counter(player, CurrencyType.COINS));
        var view = await player.Find<ShopView>(shop => shop.ActiveSection == ShopSections.CoinsPack);
        await player.Pass(1);
        // With no tab for gems, their counter leads to the daily deals.
        await player.Touch(Counter(player, CurrencyType.GEMS));
        Assert.Equal(ShopSections.DailyDeals, view.ActiveSection);

        var deal = On(player, "Deals")[0];
        await player.Touch(deal);
        // With no coins at all, what is missing equals the whole price. The disabled deal still
        // answers a touch, and that touch is reported with its cost.
        await player.See($"Still missing: {deal.Price}");
        Assert.Equal((true, deal.Price), (deal.Disabled, clicks.Single().Cost));
        await player.Keys(Key.Escape);
        // Exactly the price is the smallest balance that pays, so this checks the edge. The deal
        // must enable itself in place, as the same button object is asked again.
        await player.Have(coins: deal.Price, gems: 25);
        Assert.False(deal.Disabled);

        await player.Touch(deal);
        await player.See("Sign this footballer?");
        // A counter touched while the question is open must not carry the page off to the coins.
        // After Escape the daily deals are still active and the tabs are free.
        await player.Touch(Counter(player, CurrencyType.COINS));
        await player.Keys(Key.Escape);
        Assert.Equal((ShopSections.DailyDeals, true), (view.ActiveSection, player.CanPress("Squad")));

        await Open(player, ShopSections.SpecialOffers);
        // The button for details lies on the offer itself, so its key press must show the odds
        // without also opening the purchase, which the empty search for the popup confirms.
        await player.PressByKeys("MoreInfo");
        await player.See("How often each rating");
        Assert.Empty(player.Seen<SquadBuildingDailyDealPopup>());

        await player.Keys(Key.Escape);
        // Walks on with Tab until the pack for 7000 has the focus. The limit of 40 keeps a missing
        // pack from looping for ever; the search for the popup then fails instead.
        for (var step = 0; step < 40 && !(player.Focused is CardPackButton { Price: 7000 }); step++) await player.Keys(Key.Tab);
        await player.Keys(Key.Enter);
        await player.Find<SquadBuildingDailyDealPopup>();
        // Nobody touched a tab here: the active section has followed the focus down the page.
        Assert.Equal(ShopSections.CardPacks, view.ActiveSection);
    }

    [AvaloniaFact]
    public async Task The_shop_opens_without_waiting_for_previews_that_it_knows_and_every_pack_tells_its_odds()
    {
        await using var player = Journey.Start(prepare: Journey.InStageEvent);
        var shop = await player.SignInToBuy(coins: 0, gems: 0);
        await player.Change(club => club.Earn("WORLD_STAGE_CURRENCY", 5));
        // Reads the shop once while the line is free, so that the previews are known before the
        // requests for them are held.
        await player.While(shop.GetLatest(forceUpdate: true));
        var (opened, taps) = (player.Hear<MarketViewOpenedAnalyticEvent>(), player.Hear<SpecialOfferTapAnalyticEvent>());
        // The count before opening. It must have risen after the hold, which proves that previews
        // were asked for and the page did not wait for them.
        var asked = player.Line.Count("getPackPreview");

        using (player.Line.Hold("Preview(input"))
        {
            await player.Press("Shop");
            await player.See("5 cards, rated", seconds: 1);
            await player.Touch(On(player, "CardPacks")[0]);
            await player.See("Who could join you");
            await player.Keys(Key.Escape);
        }
        Assert.True(player.Line.Count("getPackPreview") > asked);

        var offer = shop.SpecialOffers[0];
        await player.Touch(player.Seen<SpecialOfferButton>().First());
        // The cast cuts the hours down instead of rounding: 5.9 hours left are reported as 5. The
        // shop must also have reported its opening just once, although popups came and went.
        Assert.Equal((1, (int)(offer.EndTime!.Value - player.Now.UtcDateTime).TotalHours), (opened.Count, taps.Single().HoursRemaining));
        await player.Keys(Key.Escape);

        foreach (var section in new[] { ShopSections.CardPacks, ShopSections.DailyDeals, ShopSections.WorldStageEvent })
        {
            await Open(player, section);
            player.Picture($"{section}");
            await player.Press("Odds");
            await player.Find<LeaguePackProbabilityPanel>();
            player.Picture("odds");
            Assert.True(player.Sees("%"));
            Assert.Empty(player.Seen<SquadBuildingDailyDealPopup>());
            await player.Keys(Key.Escape);
        }
    }

    [AvaloniaFact]
    public async Task A_tab_chosen_by_keys_hands_them_to_its_section_and_a_booster_shows_what_pays_it()
    {
        await using var player = Journey.Start(prepare: Journey.InStageEvent);
        var shop = await player.SignInToBuy(coins: 500, gems: 0);
        var view = await Enter(player);
        var clicks = player.Hear<CardClickedAnalyticEvent>();

        // The focus may be null, and the null-safe access then counts as not yet there, so the
        // walk goes on for up to 20 steps.
        for (var step = 0; step < 20 && player.Focused?.Tag is not ShopSections.BoostersPack; step++) await player.Keys(Key.Tab);
        await player.Keys(Key.Enter);
        // The Enter that chooses the tab must not also reach the ware that receives the focus.
        // Only the second Enter, half a second later, opens the popup.
        Assert.Empty(player.Seen<PurchaseBoostersPopup>());
        await player.Pass(0.5);
        await player.Keys(Key.Enter);
        await player.Find<PurchaseBoostersPopup>();
        await player.Pass(1);
        player.Picture();
        // A new list arrives while the popup is open. The counters it has put up must survive
        // that.
        await player.While(shop.GetLatest(forceUpdate: true));
        await player.Pass(0.5);
        // Order sorts by the numeric values of the enum, so the expected list has to be written in
        // that order too.
        Assert.Equal([CurrencyType.COINS, CurrencyType.GEMS, CurrencyType.StaminaRefill], player.Seen<CurrencyCounter>().Select(counter => counter.Currency).Order());
        await player.Keys(Key.Escape);
        await player.Pass(1);
        Assert.Equal(ShopSections.BoostersPack, view.ActiveSection);

        await Open(player, ShopSections.CardPacks);
        // There are no gems, so a pack priced in gems is sure to end at the way to the shop
        // instead of a purchase.
        for (var step = 0; step < 40 && player.Focused is not CardPackButton { CurrencyType: CurrencyType.GEMS }; step++) await player.Keys(Key.Tab);
        await player.Keys(Key.Enter);
        await player.PressByKeys("Buy");
        await player.PressByKeys("To the shop");
        await player.Until(() => clicks.Count == 2, "be counted as one who wants more");
        await player.Pass(0.5);
        Assert.IsType<DailyRewardButton>(player.Focused);
        // The second event must equal the first in everything but the flag, so both speak of the
        // same pack. The page has moved to the daily deals and the keys with it.
        Assert.Equal((ShopSections.DailyDeals, clicks[0] with { IsInsufficientCoinClicked = true }), (view.ActiveSection, clicks[1]));
    }

    [AvaloniaFact]
    public async Task What_was_sold_or_claimed_is_gone_at_once_also_when_the_shop_cannot_be_read_again()
    {
        await using var player = Journey.Start();
        var shop = await player.SignInToBuy(coins: 0, gems: 0);
        await player.Own(30);
        await Enter(player, ShopSections.DailyDeals);
        // These refusals are not disposed, so they last for the rest of the test. What disappears
        // from here on can only have been removed by the client.
        player.Line.Refuse(Catalogue);
        player.Line.Refuse("getQuickSellCards");

        await player.Press("Claim");
        await player.Until(() => player.Money.Gems > 0, "get the gems");
        // This reading is refused. It must not bring the claimed gems back to the page.
        await player.While(shop.GetLatest(forceUpdate: true));
        Assert.False(player.CanPress("Claim"));

        var sales = player.Hear<FootballerSoldAnalyticEvent>();
        await Open(player, ShopSections.SellCards);
        await SellFirst();
        await player.Press("SellAll");
        await SellFirst();
        // One card was sold from the page and one from the full list, so 30 become 28.
        Assert.Equal(28, player.Stored.Cards.Count);

        // Sells whichever tile lies on top, which is one of the popup's tiles when the full list
        // covers the page. The ID is kept first, because the tile may show another card after the
        // sale.
        async Task SellFirst()
        {
            var tile = await player.Find<CardShopButton>(player.IsOnTop);
            var id = tile.Data!.ID;
            await player.Touch(tile);
            await player.Press("Action");
            await player.Press("Continue");
            await player.Pass(1);
            Assert.DoesNotContain(player.Seen<CardShopButton>(), button => button.Data!.ID == id);
            Assert.Equal((id, true), (sales[^1].CardId, sales[^1] is { Ovr: > 0, FootballerId: not "" }));
        }
    }

    [AvaloniaTheory]
    [InlineData("Offers", "Buy")]
    [InlineData("Boosters", "Buy")]
    [InlineData("SellCards", "Sell")]
    public async Task Who_keeps_pressing_Enter_after_a_deal_makes_no_other(string shelf, string deal)
    {
        await using var player = Journey.Start(name: $"Pressing on {shelf}", motion: true);
        await player.SignInToBuy(coins: 3000, gems: 2000);
        await player.Own(30);
        await Enter(player);
        // Finds the shelf by the name of the focused control's parent. Both can be null on the
        // way, and the walk then simply goes on.
        for (var step = 0; step < 80 && player.Focused?.Parent?.Name != shelf; step++) await player.Keys(Key.Tab);
        await player.Keys(Key.Enter);
        await player.PressByKeys(deal);
        await player.Pass(1.2);
        // Taken after the one intended deal. Money and number of cards together reveal a second
        // purchase as well as a second sale.
        var after = (player.Money, player.Stored.Cards.Count);

        // Fifteen presses 1.2 seconds apart are slow enough for each popup to settle, so a guard
        // against quick double clicks alone would not do.
        for (var press = 0; press < 15; press++)
        {
            await player.Keys(Key.Enter);
            await player.Pass(1.2);
        }

        // Without this the test would also pass if the first deal had never happened.
        Assert.NotEqual(((3000, 2000), 30), after);
        Assert.Equal(after, (player.Money, player.Stored.Cards.Count));
    }

    [AvaloniaFact]
    public async Task Who_presses_on_at_a_price_in_coins_that_he_lacks_pays_no_gems()
    {
        await using var player = Journey.Start(motion: true);
        await player.SignInToBuy(coins: 0, gems: 2000);
        await Enter(player, ShopSections.BoostersPack);
        await player.Touch(await player.Find<ShopBaseButton>(tile => tile is { CurrencyType: CurrencyType.COINS, Price: > 0 } && player.IsOnTop(tile)));
        await player.Pass(1.2);
        // The point is kept instead of the button, so the touches go to the same place whatever
        // stands there by then.
        var buy = player.Middle(await player.Find<Button>(button => button.Name == "Action"));
        for (var press = 0; press < 5; press++)
        {
            await player.Touch(buy);
            await player.Pass(1.2);
        }
        // Five touches, 1.2 seconds apart, must not turn gems into the missing coins.
        Assert.Equal((0, 2000), player.Money);

        // Together with the last pass in the loop this leaves 2.7 seconds without a touch. After
        // such a rest one touch must count: coins come in and gems go down.
        await player.Pass(1.5);
        await player.Touch(buy);
        await player.Until(() => player.Money is { Coins: > 0, Gems: < 2000 }, "buy what he has read");
    }

    [AvaloniaTheory]
    [InlineData("held")]
    [InlineData("refused")]
    [InlineData("cut")]
    public async Task The_shop_opens_without_waiting_for_what_could_be_sold(string trouble)
    {
        const string Request = "getQuickSellCards";
        await using var player = Journey.Start(name: $"Cards to sell {trouble}");
        // The trouble begins before signing in and ends with the block, so the list cannot have
        // been read earlier.
        using (trouble == "held" ? player.Line.Hold(Request) : trouble == "refused" ? player.Line.Refuse(Request) : player.Line.Cut(Request))
        {
            await player.SignInToBuy(coins: 0, gems: 0);
            await player.Own(30);
            await Enter(player, ShopSections.SellCards);
            await player.Pass(5);
            player.Picture("waiting");
            Assert.Empty(On(player, "SellCards"));
            // An unanswered question is not an empty list, so the text for having nothing to sell
            // must not appear.
            Assert.False(player.Sees(Terms.Get("MarketMenu/SellEmpty")));
        }
        // Nothing is pressed after the line recovers. The six tiles have to come by themselves.
        await player.Until(() => On(player, "SellCards").Count == 6, "see what he could sell");
    }

    [AvaloniaFact]
    public async Task A_sale_whose_answer_is_lost_shows_at_home_and_leaves_nothing_locked()
    {
        await using var player = Journey.Start();
        var shop = await player.SignInToBuy(coins: 0, gems: 0);
        await player.Own(30);
        await Enter(player, ShopSections.SellCards);
        await player.Press("SellAll");
        var tile = await player.Find<CardShopButton>(player.IsOnTop);
        var card = tile.Data!;
        player.AllowError("The answer was lost");
        player.ExpectError("Shop Sell Card");

        // Unlike a refusal, the sale itself goes through and only its answer is missing, so the
        // client cannot tell from the call whether the card is sold.
        using (player.Line.LoseAnswer("quickSellCard"))
        {
            await player.Touch(tile);
            await player.Press("Action");
            await player.Press("OK");
        }
        await player.SeeHome();
        await player.Pass(3);
        var known = player.Get<PlayerManager>();
        // Home shows the truth: the coins have come and 30 cards are 29. The mark for the open
        // list must be cleared too, although the list was left through an error.
        Assert.Equal((card.Price, 29, false), (known.GetUserUserCurrency(CurrencyType.COINS), known.UserFootballers.Count, shop.IsInAllCardsPopup));

        await player.Touch(Counter(player, CurrencyType.COINS));
        await player.Find<ShopView>(view => view.ActiveSection == ShopSections.CoinsPack);
        Assert.DoesNotContain(shop.SellingCards, spare => spare.ID == card.ID);
        await player.Press("Squad");
    }

    [AvaloniaFact]
    public async Task Escape_leads_back_from_a_sale_and_then_from_the_list()
    {
        await using var player = Journey.Start();
        await player.SignInToBuy(coins: 0, gems: 0);
        await player.Own(30);
        await Enter(player, ShopSections.SellCards);
        await player.Press("SellAll");

        await player.Touch(await player.Find<CardShopButton>(player.IsOnTop));
        await player.Press("Action");
        await player.Until(() => player.CanPress("Continue"), "see the coins");
        await player.Keys(Key.Escape);
        await player.Pass(1);
        // The first Escape closes the sale alone and leaves the list beneath it. The second closes
        // the list, and the player is still in the shop.
        Assert.Equal((0, 1), (player.Seen<SellCardPopup>().Count(), player.Seen<SellAllCardPopup>().Count()));
        await player.Keys(Key.Escape);
        await player.Pass(1);
        Assert.Equal((EGameState.Shop, true), (player.State, player.CanPress("Squad")));
    }

    [AvaloniaFact]
    public async Task The_question_of_a_sale_goes_with_the_shop()
    {
        await using var player = Journey.Start();
        var shop = await player.SignInToBuy(coins: 0, gems: 0);
        await player.Own(30);
        await Enter(player);
        // The event opens the question without a tile being touched, so it stands over the page
        // when the state changes.
        player.Get<Bus>().Publish(new ShopOpenSellCardPopupEvent { Data = shop.SellingCards[0] });
        await player.Find<SellCardPopup>();
        await player.While(player.Go(EGameState.MainMenu));
        await player.SeeHome();

        Assert.Empty(player.Seen<SellCardPopup>());
        // Pressing something at home proves that no unseen popup still takes the input.
        await player.Press("Shop");
    }

    [AvaloniaFact]
    public async Task The_keys_stay_on_an_offer_while_all_wares_come_anew()
    {
        await using var player = Journey.Start();
        var shop = await player.SignInToBuy(coins: 0, gems: 0);
        await Enter(player);
        for (var step = 0; step < 40 && player.Focused is not SpecialOfferButton; step++) await player.Keys(Key.Tab);
        var offer = Assert.IsType<SpecialOfferButton>(player.Focused);

        await player.While(shop.GetLatest(forceUpdate: true));
        await player.Pass(0.5);

        // Asks for the same object, not for an equal one: the new list has to be filled into the
        // existing buttons, or the focus would be lost with the old one.
        Assert.Same(offer, player.Focused);
    }

    [AvaloniaFact]
    public async Task A_tile_that_gets_the_next_pack_while_it_disappears_stays()
    {
        await using var player = Journey.Start(motion: true);
        var shop = await player.SignInToBuy(coins: 0, gems: 0);
        var tile = (await Enter(player)).SpecialCardOfferButtons.Single();

        // Both calls come without a pause and with motion on, so the new pack arrives while the
        // tile is still going. The end of that first animation must not hide it afterwards.
        tile.Disappear();
        tile.SetData(shop.SpecialOffersPackShop[0], 0, _ => { }, null, doIntro: false);
        await player.Pass(1);

        Assert.True(tile.IsVisible);
    }

    [AvaloniaFact]
    public async Task Free_gems_come_once_a_day_and_stay_when_the_claim_fails()
    {
        await using var player = Journey.Start();
        var shop = await player.SignInToBuy(coins: 0, gems: 0);
        await Enter(player, ShopSections.DailyDeals);
        var (gems, deal) = (shop.GetFreeGemsCount(), shop.DailyDeals[0].ID);

        using (player.Line.Refuse("claimFreeGems"))
        {
            await player.Press("Claim");
            await player.See("That didn't work");
        }
        // The double press stands for an impatient player. The count below is 2 in all, one
        // refused and one accepted, so the second press must have sent nothing.
        await player.Press("Claim", times: 2);
        await player.Until(() => player.Get<PlayerManager>().GetUserUserCurrency(CurrencyType.GEMS) == gems && !player.CanPress("Claim"), "get the gems");
        await player.Pass(5);
        Assert.False(player.CanPress("FreeGems"));
        player.Picture();
        Assert.Equal((gems, 2), (player.Money.Gems, player.Line.Count("claimFreeGems")));

        // Counted afresh here, so the range at the end covers only what is asked after the day has
        // changed: at least one reading, but no more than two.
        var asked = player.Line.Count(Catalogue);
        await player.Skip(TimeSpan.FromDays(1));
        await player.Rest(70);
        await player.Press("Claim");
        // The second day pays the same amount again, so the balance is twice the first claim.
        await player.Until(() => player.Money.Gems == 2 * gems, "get tomorrow's");
        Assert.NotEqual(deal, ((CardShopButton)On(player, "Deals")[0]).Data!.DailyId);
        Assert.InRange(player.Line.Count(Catalogue) - asked, 1, 2);
    }

    [AvaloniaFact]
    public async Task What_was_taken_on_another_machine_is_taken_here_too_and_no_failure()
    {
        await using var player = Journey.Start();
        var shop = await player.SignInToBuy(coins: 5000, gems: 0);
        await Enter(player, ShopSections.DailyDeals);
        // Alters the stored club behind the client's back: the free gems and the first deal are
        // taken for five hours and ten gems are added, while the page still offers both.
        await player.Change(club =>
        {
            foreach (var taken in new[] { "free-gems", shop.DailyDeals[0].ID }) club.Shop.Take(taken, player.Now, player.Now.AddHours(5));
            club.Earn("GEMS", 10);
        });

        await player.Press("Claim");
        // Ten is what the other machine earned. The claim must adopt that balance and add nothing
        // to it.
        await player.Until(() => !player.CanPress("Claim") && player.Get<PlayerManager>().GetUserUserCurrency(CurrencyType.GEMS) == 10, "have the gems, and read when the next come");
        await player.Touch(On(player, "Deals")[0]);
        await player.Press("Action");
        await player.See("This offer has ended");
        Assert.False(player.Sees("That didn't work"));
        await player.Press("Not now");
        await player.Pass(1);
        player.Picture();
        Assert.True(((CardShopButton)On(player, "Deals")[0]).Purchased);
    }

    [AvaloniaFact]
    public async Task Deals_that_stay_ended_are_asked_for_ever_more_rarely()
    {
        await using var player = Journey.Start();
        await player.SignInToBuy(coins: 0, gems: 0);
        await Enter(player);
        var asked = player.Line.Count(Catalogue);

        // Held in a variable without using, because the refusal has to end in the middle of the
        // test.
        var refusal = player.Line.Refuse(Catalogue);
        await player.Skip(TimeSpan.FromDays(1));
        await player.Rest(150);
        // At least two attempts show that it keeps asking, and at most six that it does not ask at
        // a steady quick pace.
        Assert.InRange(player.Line.Count(Catalogue) - asked, 2, 6);
        Assert.Empty(player.Seen<SpecialCardOfferButton>());

        refusal.Dispose();
        // The wait between attempts has grown by now, so it takes a long rest before the next one
        // succeeds and the offer returns.
        await player.Rest(170);
        Assert.Single(player.Seen<SpecialCardOfferButton>());
    }

    [AvaloniaFact]
    public async Task A_video_pays_when_it_is_watched_and_the_last_one_waits_for_who_has_left()
    {
        await using var player = Journey.Start();
        await player.SignInToBuy(coins: 0, gems: 0);
        await Enter(player, ShopSections.DailyDeals);
        var watched = player.Hear<AdWatchedAnalyticEvent>();

        await player.Press("Watch");
        // A video that is broken off pays nothing, so the five gems awaited below must come from
        // the second attempt alone.
        await player.Press("Stop, without the reward");
        await player.Press("Watch");
        await player.Until(() => player.Money.Gems == 5, "get the video's gems", 30);
        await TakeReward();
        await player.See("Videos left today: 2");

        // Reports two more videos directly to the server, as if the player had left before taking
        // the rewards. Three a day are allowed and one is used, so this uses up the rest.
        for (var video = 0; video < 2; video++) await player.While(player.Get<QueryManager>().Send(new PostVideoWatchedRequest("Shop_placement_1")));
        await player.While(player.Get<AdsService>().GetAdsData());
        await player.Press("Video");
        await player.Until(() => !player.CanPress("Squad"), "be locked while claiming");
        player.Picture("locked");
        await TakeReward();
        player.Picture();
        // Three videos at 5 gems make 15, but only one was watched through the page, so only one
        // event is heard.
        Assert.Equal((15, 1, false), (player.Money.Gems, watched.Count, player.CanPress("Watch")));

        await player.Skip(TimeSpan.FromDays(1));
        await player.Rest(70);
        await player.See("Videos left today: 3");

        // Confirms rewards until the tabs are free, for at most 20 tries. Enter is sent only while
        // a reward is showing, because otherwise it would press whatever has the focus on the
        // page.
        async Task TakeReward()
        {
            for (var tries = 0; tries < 20 && !player.CanPress("Squad"); tries++)
            {
                await player.Pass(1);
                if (player.Seen<RewardsPopupView>().Any()) player.Key(Key.Enter);
            }
            Assert.True(player.CanPress("Squad"));
        }
    }

    [AvaloniaTheory]
    [InlineData("en")]
    [InlineData("de")]
    public async Task A_card_is_sold_from_the_page_and_stays_when_the_server_says_no(string language)
    {
        await using var player = Journey.Start(name: $"Selling {language}", language: language, motion: true);
        await player.SignInToBuy(coins: 0, gems: 0);
        await player.Own(30);
        await Enter(player, ShopSections.SellCards);
        var card = ((CardShopButton)On(player, "SellCards")[0]).Data!;
        player.ExpectError("Shop Sell Card");

        using (player.Line.Refuse("quickSellCard"))
        {
            await player.Touch(On(player, "SellCards")[0]);
            await player.Pass(1);
            player.Picture("question");
            await player.Press("Action");
            // This button is found by its text, which differs between the two languages, so it is
            // looked up in the terms.
            await player.Press(Terms.Get("Common/NotNow"));
            await player.Pass(1);
        }
        await player.Touch(On(player, "SellCards")[0]);
        await player.Press("Action");
        await player.Film("sold", 1.2, pictures: 4);
        await player.Press("Continue");
        await player.Until(() => On(player, "SellCards").All(button => ((CardShopButton)button).Data!.ID != card.ID) && player.CanPress("Squad"), "see the next cards");

        // The refused attempt must have cost nothing: one price is paid and one card is gone, both
        // in the store and in what the client knows.
        Assert.Equal((card.Price, 29, 29), (player.Money.Coins, player.Stored.Cards.Count, player.Get<PlayerManager>().UserFootballers.Count));
    }

    [AvaloniaFact]
    public async Task The_list_of_500_cards_keeps_its_place_and_its_end_after_a_sale()
    {
        await using var player = Journey.Start();
        var shop = await player.SignInToBuy(coins: 0, gems: 0);
        await player.Own(500);
        var view = await Enter(player, ShopSections.SellCards);
        await player.Press("SellAll");
        await player.Pass(1);
        player.Picture();
        var list = await player.Find<SellAllCardPopup>();

        await ScrollToEnd();
        var (count, last) = (shop.SellingCards.Count, shop.SellingCards[^1].ID);
        // More than 450 cards are for sale but fewer than 40 tiles exist, so the list builds tiles
        // only for a small part of its cards.
        Assert.True(count > 450 && player.Seen<CardShopButton>().Count() < 40);
        // The last card is spared because it serves as the mark of the list's end in the checks
        // that follow.
        var sold = player.Seen<CardShopButton>().First(button => player.IsOnTop(button) && button.Data!.ID != last);
        var (id, price) = (sold.Data!.ID, sold.Price);
        await player.Touch(sold);
        await player.Press("Sell");
        await player.Press("Continue");
        await player.Until(() => shop.SellingCards.Count == count - 1, "read the list again");
        await player.Pass(1);

        var shown = player.Seen<CardShopButton>().Select(button => button.Data!.ID).ToList();
        // The last card is still shown, so the list has not jumped back to its start, and the sold
        // one is gone. The tabs stay locked because the list is still open.
        Assert.Equal((true, false, price, false), (shown.Contains(last), shown.Contains(id), player.Money.Coins, player.CanPress("Squad")));
        await player.Touch(Counter(player, CurrencyType.COINS));
        await player.Pass(1);
        Assert.Equal((false, ShopSections.CoinsPack, true), (list.IsVisible, view.ActiveSection, player.CanPress("Squad")));

        // Reads only the cards for sale again. The end of the list must be reachable after that as
        // well.
        await player.While(shop.PartialUpdate(ShopSections.SellCards));
        await Open(player, ShopSections.SellCards);
        await player.Press("SellAll");
        await ScrollToEnd();
        Assert.Contains(player.Seen<CardShopButton>(), button => button.Data!.ID == last);

        async Task ScrollToEnd()
        {
            var area = player.Seen<ScrollArea>().Single();
            // One jump may not be enough if the end moves as tiles are built, so it is repeated
            // with a short pause each time.
            for (var page = 0; page < 12; page++)
            {
                area.ScrollToEnd();
                await player.Pass(0.3);
            }
        }
    }

    [AvaloniaFact]
    public async Task The_tutorial_shows_its_own_pack_alone_and_keeps_the_page_still()
    {
        await using var player = Journey.Start();
        var shop = await player.SignInToBuy(coins: 0, gems: 0);
        var view = await Enter(player);
        var known = player.Get<PlayerManager>();
        // Changed in the client's own data and only after entering, so the next reading of the
        // shop is treated as part of the tutorial.
        known.GetUserDetails()!.FtueCompleted = false;
        var packs = new[] { "gold_five", "ftue_welcome_pack" }.Select(key => new { currency = "COINS", price = 500, pack = new { id = key, machineName = key } });
        // The nesting and the property names have to mirror the real answer, because the client
        // reads its offers from this path.
        player.Line.Answer(Catalogue, new { data = new { shop = new { getShop = new { shop = new { specialOfferPackShop = packs } } } } });
        await player.While(shop.GetLatest(forceUpdate: true));

        await Open(player, ShopSections.CoinsPack);

        // The touch on the coins tab must change nothing. Both packs are known to the shop, yet
        // the view shows only the tutorial's own.
        Assert.Equal((ShopSections.SpecialOffers, 2), (view.ActiveSection, shop.SpecialOffersPackShop.Count));
        Assert.Equal("ftue_welcome_pack", Assert.Single(view.SpecialCardOfferButtons).Offer.PackContent.MachineName);
        player.Wheel(-20);
        await player.Pass(2);
        view.ScrollToFTUESpecialOffers();
        Assert.Equal(ShopSections.SpecialOffers, view.ActiveSection);
    }

    /// <summary>
    /// Goes in from a page with the "Shop" tab. The pass of one second lets the opening finish
    /// before a section is touched, and the default section is touched like any other.
    /// </summary>
    static async Task<ShopView> Enter(Journey player, ShopSections section = ShopSections.SpecialOffers)
    {
        await player.Press("Shop");
        var view = await player.Find<ShopView>();
        await player.Pass(1);
        await Open(player, section);
        return view;
    }

    /// <summary>
    /// Single fails if a section has no tab or two. Whether the section really became active is
    /// left to the caller, since the tutorial test expects that it does not.
    /// </summary>
    static async Task Open(Journey player, ShopSections section)
    {
        await player.Touch(TabsOf(player).Single(tab => section.Equals(tab.Tag)));
        await player.Pass(0.3);
    }

    /// <summary>
    /// The type of the Tag separates the section tabs from other radio buttons. The order is that
    /// of Seen, and callers rely on the first tab being the top section.
    /// </summary>
    static List<RadioButton> TabsOf(Journey player) => [.. player.Seen<RadioButton>().Where(tab => tab.Tag is ShopSections)];

    /// <summary>
    /// Gives an empty list for a shelf without wares, which some tests check for; those that take
    /// the first element fail there if nothing is shown.
    /// </summary>
    static List<ShopBaseButton> On(Journey player, string shelf) => [.. player.Seen<ShopBaseButton>().Where(button => button.Parent!.Name == shelf)];

    static CurrencyCounter Counter(Journey player, CurrencyType currency) => player.Seen<CurrencyCounter>().Single(counter => counter.Currency == currency);
}
