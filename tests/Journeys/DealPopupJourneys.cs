/*
 * Plays pack purchases through the deal popup in a headless Avalonia client and checks what is
 * left in coins, gems and cards. Each test starts its own Journey, signs in with a chosen balance,
 * brings up the popup and then presses its buttons. Most go through Open, which wires the popup's
 * callbacks to two counters; the others come by the shop page, a reward preview, the popup that
 * offers cards for a set, or a toast. Network trouble is staged through player.Line, which
 * refuses, holds or loses a named request, and deadlines are reached by moving the player's clock.
 * ExpectError goes before the step that logs the error.
 */
using Avalonia.Headless.XUnit;
using Avalonia.Input;

namespace Velmora.Tests;

public class DealPopupJourneys
{
    const EViewKey Deal = EViewKey.SquadBuildingDailyDealPopup;

    /// <summary>
    /// Raised by the callbacks that Open attaches, or by a test's own lambda. xUnit builds a new
    /// instance of the class for each test case, so both start at zero, but within one test they
    /// add up over several popups.
    /// </summary>
    int _closed, _succeeded;

    /// <summary>
    /// Runs once for each language. The popup is worked by keyboard alone, and Enter is sent twice
    /// with nothing awaited in between, so the second press arrives while the first purchase may
    /// still be under way.
    /// </summary>
    [AvaloniaTheory]
    [InlineData("en")]
    [InlineData("de")]
    public async Task A_pack_shows_its_odds_is_bought_once_by_keys_and_opens(string language)
    {
        await using var player = Journey.Start(name: "Deal pack " + language, language: language);
        var shop = await player.SignInToBuy(coins: 3000, gems: 0);
        var cards = player.Stored.Cards.Count;
        await Open(player, SquadBuildingDailyDealPopupInfo.For(Pack(shop, "silver_five")) with { ShowCardPreview = true });
        await player.See("85-94");
        await player.Pass(0.5);
        player.Picture(large: true);
        player.Wheel(-30);
        await player.Pass(1);
        player.Picture("end");

        player.Key(Key.Tab);
        player.Key(Key.Enter);
        player.Key(Key.Enter);
        await player.TakePack();

        await player.Until(() => _closed > 0, "have the popup closed");
        // The pack costs 2800, so 3000 coins leave 200. Five new cards and a single success show
        // that the second Enter neither paid nor opened anything.
        Assert.Equal((200, cards + 5, 1, 1), (player.Money.Coins, player.Stored.Cards.Count, _succeeded, _closed));
        // Closing must also give the top bar back its home state and leave the page below usable.
        Assert.Equal((BarsState.Home, true), (player.Get<BarsService>().TopBarState.Value, player.CanPress("More")));
    }

    /// <summary>
    /// Paying and opening are separate steps, and here only the opening fails. The pack costs 800
    /// of the 900 coins, so the remaining 100 could not pay for it again: the next press has to
    /// open what is already paid for.
    /// </summary>
    [AvaloniaTheory]
    [InlineData("is refused")]
    [InlineData("is not answered")]
    public async Task A_paid_pack_that_does_not_open_is_opened_by_the_next_press_though_the_coins_are_gone(string opening)
    {
        await using var player = Journey.Start();
        var shop = await player.SignInToBuy(coins: 900, gems: 0);
        var cards = player.Stored.Cards.Count;
        // Puts the player back into the tutorial in the details the client holds, before listening
        // for the tutorial's event.
        player.Get<PlayerManager>().GetUserDetails()!.FtueCompleted = false;
        var toldTutorial = player.Hear<FtueCardPackBoughtEvent>();
        await Open(player, SquadBuildingDailyDealPopupInfo.For(Pack(shop, "bronze_five")));
        player.ExpectError("Redeem pack");
        // The fault lasts only to the end of this block, so the later press finds redeemPack
        // working again.
        using (opening == "is refused" ? player.Line.Refuse("redeemPack") : player.Line.LoseAnswer("redeemPack"))
        {
            await player.Press("Buy");
            await player.See("That didn't work");
        }
        // Single also proves that the event came just once. It reports the pack as bought although
        // it has not opened, because the payment went through.
        Assert.True(toldTutorial.Single().IsCardPackBought);
        // 800 is the price. Once it is paid the popup must stop showing it, or the next press
        // would look like a second purchase.
        Assert.False(player.Sees("800"));

        await player.Pass(1.5);
        // No Tab comes first, so Enter has to act on the popup as the failed attempt left it.
        await player.Keys(Key.Enter);
        await player.TakePack();

        Assert.Equal((100, cards + 5, 1), (player.Money.Coins, player.Stored.Cards.Count, _succeeded));
    }

    /// <summary>
    /// Covers a paid pack whose opening was refused here and which is gone from the stored club by
    /// the time the player tries again.
    /// </summary>
    [AvaloniaFact]
    public async Task A_paid_pack_that_has_opened_on_another_machine_meanwhile_is_not_bought_again()
    {
        await using var player = Journey.Start();
        var shop = await player.SignInToBuy(coins: 3000, gems: 0);
        await Open(player, SquadBuildingDailyDealPopupInfo.For(Pack(shop, "bronze_five")));
        player.ExpectError("Redeem pack");
        using (player.Line.Refuse("redeemPack"))
        {
            await player.Press("Buy");
            await player.See("That didn't work");
        }
        // Emptying the stored bundles plays the part of the other machine. It must come after the
        // failed opening, since the purchase is what puts the pack there.
        await player.Change(club => club.Bundles.Clear());

        // The button now reads Open instead of Buy, because the pack is already paid for.
        await player.Press("Open");

        await player.Until(() => _closed > 0, "have the popup closed");
        // One payment of 800 leaves 2200 of 3000 coins; a second would leave 1400.
        Assert.Equal(2200, player.Money.Coins);
    }

    [AvaloniaFact]
    public async Task The_welcome_pack_is_bought_on_the_page_and_the_tutorial_hears_of_each_try()
    {
        await using var player = Journey.Start();
        await player.SignInToBuy(coins: 500, gems: 0);
        var (known, cards) = (player.Get<PlayerManager>(), player.Stored.Cards.Count);
        // The tutorial flag is kept twice, in the stored club and in the client's details, and
        // both have to say that it is unfinished.
        await player.Change(club => club.FtueCompleted = false);
        known.GetUserDetails()!.FtueCompleted = false;
        var toldTutorial = player.Hear<FtueCardPackBoughtEvent>();
        player.Get<ShopService>().OpenShop(ShopSections.SpecialOffers);
        var tile = await player.Find<SpecialCardOfferButton>();
        await player.Pass(1);
        await player.Touch(tile);
        await player.Find<SquadBuildingDailyDealPopup>();
        await player.Pass(0.5);
        player.Picture();

        player.ExpectError("ftue_welcome_pack order Complete failed");
        player.ExpectError("Card Pack purchase failed");
        // Only the first completeOrder is refused, so the same button succeeds on the second
        // press.
        player.Line.Refuse("completeOrder", times: 1);
        await player.Press("Buy");
        await player.See("That didn't work");
        // Holds back the shop's fresh list of offers, so that the tile can only disappear through
        // what the client itself knows about the purchase.
        using var slowShop = player.Line.Hold("specialOfferPackShop");
        await player.Press("Buy");
        await player.TakePack();

        // a second press would only be refused
        Assert.Empty(player.Seen<SpecialCardOfferButton>());
        // Lets the held answer through to check that the refreshed list does not bring the tile
        // back. The using declaration disposes it once more when the method ends.
        slowShop.Dispose();
        await player.Pass(1);
        Assert.Empty(player.Seen<SpecialCardOfferButton>());
        // One event for each try, in order: false for the refused order, true for the paid one.
        Assert.Equal([false, true], toldTutorial.Select(told => told.IsCardPackBought));
        Assert.Equal((0, cards + 5), (player.Money.Coins, player.Stored.Cards.Count));
    }

    [AvaloniaFact]
    public async Task A_pack_can_still_be_bought_when_the_shop_below_its_popup_has_gone()
    {
        await using var player = Journey.Start();
        await player.SignInToBuy(coins: 500, gems: 0);
        await player.Change(club => club.FtueCompleted = false);
        player.Get<PlayerManager>().GetUserDetails()!.FtueCompleted = false;
        player.Get<ShopService>().OpenShop(ShopSections.SpecialOffers);
        await player.Touch(await player.Find<SpecialCardOfferButton>());
        await player.Find<SquadBuildingDailyDealPopup>();
        // Removes the shop's view while the popup stays open, so the purchase has to finish
        // without the page that opened it.
        await player.Get<IViewService>().DestroyViewAsync(EViewKey.Shop);
        await player.Pass(0.5);

        await player.Press("Buy");
        await player.TakePack();

        Assert.Equal(0, player.Money.Coins);
    }

    /// <summary>
    /// Without preview data the popup must still name the pack and know its price: 800 less the 320
    /// coins held gives the 480 that are missing.
    /// </summary>
    [AvaloniaFact]
    public async Task A_pack_without_its_preview_stays_that_pack_and_tells_what_is_missing()
    {
        await using var player = Journey.Start();
        var shop = await player.SignInToBuy(coins: 320, gems: 0);
        await Open(player, SquadBuildingDailyDealPopupInfo.For(Pack(shop, "bronze_five")) with { Pack = null });
        await player.See("Bronze five");
        player.Picture();

        await player.Press("Buy");

        await player.See("Still missing: 480");
        // The popup closes without reporting success, and no prepareOrder was sent: the shortfall
        // is found before an order is begun.
        Assert.Equal((1, 0, 0), (_closed, _succeeded, player.Line.Count("prepareOrder")));
    }

    [AvaloniaFact]
    public async Task A_stage_pack_shows_the_stage_tokens_and_those_that_are_missing_are_sold_for_gems()
    {
        await using var player = Journey.Start(prepare: Journey.InStageEvent);
        var shop = await player.SignInToBuy(coins: 0, gems: 500);
        await player.Change(club => club.Wallet["WORLD_STAGE_CURRENCY"] = 1);
        // Fetches the shop anew after the wallet was changed in the stored club.
        await player.While(shop.GetLatest(forceUpdate: true));
        // Keeps the state object and not its value, so the two checks below read the wallet as it
        // is at that moment.
        var wallet = player.Get<BarsService>().TopBarWalletContentState;
        await Open(player, SquadBuildingDailyDealPopupInfo.For(Pack(shop, "world_stage_pack")));
        Assert.True(wallet.Value.Shows(CurrencyType.WORLD_STAGE_CURRENCY));

        await player.Press("Buy");
        await player.See("You need more stage tokens");
        player.Picture();
        await player.Press("Get them");
        await player.NoLongerSee("You need more");

        // Finds the token pack by the gems that were spent: if 400 of the 500 were left, it would
        // be the one priced 100. Single fails when no pack, or more than one, has that price.
        var bought = shop.CurrencyPacks.Single(pack => pack.CurrencyType == CurrencyType.WORLD_STAGE_CURRENCY && pack.Price == 500 - player.Money.Gems);
        // The first token and the bought ones are all still there, so buying tokens does not go on
        // to buy the stage pack. The top bar's wallet is back at its default.
        Assert.Equal((1 + bought.Count, default(TopBarWalletContentState)), (player.Get<PlayerManager>().GetUserUserCurrency(CurrencyType.WORLD_STAGE_CURRENCY), wallet.Value));
    }

    [AvaloniaFact]
    public async Task The_second_special_offer_is_the_one_that_is_sold()
    {
        await using var player = Journey.Start();
        var shop = await player.SignInToBuy(coins: 0, gems: 1000);
        // Takes the second offer on purpose: a popup that fell back on the first one would charge
        // or deliver the wrong amounts.
        var offer = shop.SpecialOffers[1];
        await Open(player, new() { SpecialOffer = offer });
        await player.Pass(0.5);
        player.Picture(large: true);

        await player.Press("Buy");
        await player.TakePack();

        await player.While(shop.GetLatest(forceUpdate: true));
        // The player began without coins, so the coins held now are exactly those in the offer's
        // content.
        Assert.Equal((offer.PackContent.Single(content => content.Currency == "COINS").Amount, 1000 - offer.Price), player.Money);
        // After the refresh the offer may be missing or be listed as purchased; both count as
        // sold.
        Assert.DoesNotContain(shop.SpecialOffers, open => open.ID == offer.ID && !open.Purchased);
    }

    [AvaloniaFact]
    public async Task A_deal_that_ends_closes_its_popup_and_an_offer_outlasts_the_cards_of_the_day()
    {
        await using var player = Journey.Start();
        var shop = await player.SignInToBuy(coins: 0, gems: 0);
        // The offer that ends last is chosen so that it is still running when the deals of the day
        // are over.
        var offer = shop.SpecialOffers.MaxBy(one => one.EndTime)!;
        var dealsEnd = shop.GetDailyDealsEndingTime()!.Value;
        await Open(player, SquadBuildingDailyDealPopupInfo.For(shop.LeaguePackOffers!.PacksList[0].Pack));
        await player.Pass(0.5);
        player.Picture();

        await PassTo(player, dealsEnd);
        Assert.Equal(1, _closed);

        await Open(player, new() { SpecialOffer = offer });
        // Long enough for the countdown to look at the clock once, and the offer must survive that
        // look although the daily deals have ended.
        await player.Rest(61);
        Assert.Equal(1, _closed);
        await PassTo(player, offer.EndTime!.Value);
        Assert.Equal((2, true), (_closed, player.CanPress("More")));

        // none is left to look up
        foreach (var other in shop.SpecialOffers) other.Purchased = true;
        // With neither pack nor offer given and every offer marked as purchased, the popup has
        // nothing to show and closes by itself, which still counts as a close.
        await Open(player, new());
        await player.Pass(1);
        Assert.Equal(3, _closed);
        Assert.Empty(player.Seen<SquadBuildingDailyDealPopup>());
    }

    [AvaloniaFact]
    public async Task A_deal_that_ends_while_it_is_being_bought_is_still_opened()
    {
        await using var player = Journey.Start();
        var shop = await player.SignInToBuy(coins: 9000, gems: 900);
        var cards = player.Stored.Cards.Count;
        var end = shop.GetDailyDealsEndingTime()!.Value;
        // Leaves four seconds on the deal. The six that pass below, while the purchase is held,
        // run beyond its end.
        await player.Skip(end - player.Now.UtcDateTime - TimeSpan.FromSeconds(4));
        await Open(player, SquadBuildingDailyDealPopupInfo.For(shop.LeaguePackOffers!.PacksList[0].Pack));

        using (player.Line.Hold("purchaseLeaguePack"))
        {
            await player.Press("Buy");
            await player.Pass(6);
            // Neither the end of the deal nor Escape may close the popup while the purchase is
            // waiting for its answer.
            await player.Keys(Key.Escape);
            Assert.Equal(0, _closed);
        }
        await player.TakePack();

        Assert.True(player.Stored.Cards.Count > cards);
        Assert.Equal(1, _succeeded);
    }

    [AvaloniaFact]
    public async Task A_reward_pack_is_shown_without_price_and_time_and_an_unknown_one_not_at_all()
    {
        await using var player = Journey.Start();
        await player.SignInToBuy(coins: 0, gems: 0);
        var rewards = player.Get<RewardsService>();
        // An unknown name is logged as an error and opens no popup; the call itself still
        // completes.
        player.ExpectError("failed to get pack from name nothing");
        await player.While(rewards.OpenCardPackPreview("nothing", null, default));
        Assert.Empty(player.Seen<SquadBuildingDailyDealPopup>());

        await player.While(rewards.OpenCardPackPreview("league_spain", () => _closed++, default, rewardPack: true));

        await player.See("Only footballers from Spain");
        // Looks for the timer by name, so other timers on the screen do not disturb the check.
        Assert.Equal((false, false), (player.CanPress("Buy"), player.Seen<TimerPanel>().Any(timer => timer.Name == "Countdown")));
        await player.Keys(Key.Escape);
        Assert.Equal(1, _closed);
    }

    [AvaloniaFact]
    public async Task A_pack_of_legends_shows_its_editions_and_no_samples()
    {
        await using var player = Journey.Start();
        var shop = await player.SignInToBuy(coins: 0, gems: 0);
        // Borrows the cards of an ordinary pack and adds editions, which make it a pack of
        // legends. TotalCards is what appears as x3.
        var preview = new GetPackPreview { Cards = Pack(shop, "gold_five").Preview!.Cards, TotalCards = 3, Editions = ["evergreen", "rising"] };

        await Open(player, SquadBuildingDailyDealPopupInfo.For(Pack(shop, "gold_five")) with { MachineName = "gold_retro", Pack = preview });

        await player.See("Legends in this pack");
        player.Picture();
        // The sum is zero both when the sample panels are empty and when there are none.
        Assert.Equal((3, true, 0), (player.Seen<CardPreview>().Count(), player.Sees("x3"), player.Seen<SampleCards>().Sum(samples => samples.Children.Count)));
    }

    [AvaloniaFact]
    public async Task A_set_of_a_country_is_offered_its_packs_of_the_day_first_and_the_way_to_its_league()
    {
        await using var player = Journey.Start();
        var shop = await player.SignInToBuy(coins: 9000, gems: 0);
        await player.KnowLeagues();
        var league = player.Leagues.Config.FindLeagueConfig(shop.GetCurrentDailyDealsLeagueId())!;
        await player.OpenLeague(league.Id);
        // The client has to fetch the unlocked leagues after the league was opened, or it would
        // not know of the change.
        await player.While(player.Leagues.FetchUnlockedLeagues());
        var today = shop.LeaguePackOffers!.PacksList.ConvertAll(offer => PackTexts.Title(offer.Pack.PackContent.MachineName));
        List<string> heard = [];
        // Each callback notes its name, so the list shows the order as well as the number of
        // calls. The play entry reads the current league only when it is called, which proves that
        // the league was already selected by then.
        var info = new GetCardsPopup.GetCardsPopupInfo(
            [Pack(shop, "gold_five")], null, () => heard.Add("close"), () => heard.Add($"play {player.Leagues.CurrentLeague?.Id}"), () => heard.Add("deal"), () => heard.Add("bought"));

        await player.Show(EViewKey.CollectionGetCards, info);
        await player.See("Gold five");
        // Without a country there is just the pack that was handed in, and no way to a league.
        Assert.Equal((1, false), (player.Seen<CardPackButton>().Count(), player.CanPress("League")));
        await player.Keys(Key.Escape);
        await player.Show(EViewKey.CollectionGetCards, info with { CountryCode = league.CountryCode });
        await player.Pass(1);
        player.Picture();
        string[] titles = [today[1], today[0], "Gold five"];
        // Keeps only the three known titles from the texts on the buttons, in the order shown. The
        // comparison fails if one is missing, repeated or out of place.
        Assert.Equal(titles, player.Seen<CardPackButton>().SelectMany(Journey.TextsIn).Where(titles.Contains));
        await player.Press(today[0]);
        await player.Press("Buy");
        await player.TakePack();
        await player.Press("To the league");

        await player.NoLongerSee("Cards for this set");
        // The first close is the Escape above. The rest follow the purchase: the deal is chosen,
        // the pack bought, the popup closed, and only then is the league entered.
        Assert.Equal(["close", "deal", "bought", "close", $"play {league.Id}"], heard);
    }

    [AvaloniaFact]
    public async Task The_toast_of_the_day_is_one_leads_to_the_shop_and_frees_its_place_when_the_deals_end()
    {
        await using var player = Journey.Start();
        var shop = await player.SignInToBuy(coins: 0, gems: 0);
        await player.KnowLeagues();
        var toasts = player.Get<ToastNotificationService>();
        await Ask(times: 2);
        await player.Rest(30);
        player.Picture();
        toasts.RemoveNotification(ToastNotificationType.Info);
        await player.Touch(player.Seen<DailyDealToastNotifComponent>().Single());
        await player.Reach(EGameState.Shop);
        // The toast stays after leading to the shop, and there is still only one.
        Assert.Single(player.Seen<DailyDealToastNotifComponent>());
        toasts.RemoveNotification(ToastNotificationType.DailyDealAlert);
        await player.NoLongerSee("Today's pack");
        // Not awaited on purpose: both requests are made before Ask returns, and the removal on
        // the next line has to cancel them before a toast can settle.
        var early = Ask(times: 2);
        toasts.RemoveNotification(ToastNotificationType.DailyDealAlert);
        await early;
        Assert.Empty(player.Seen<DailyDealToastNotifComponent>());

        await player.While(player.Go(EGameState.Settings));
        await Ask(times: 1);
        // the next day's deals are late
        using var refusal = player.Line.Refuse("dailyDeals");
        await PassTo(player, shop.GetDailyDealsEndingTime()!.Value);
        await Ask(times: 3);
        Assert.Empty(player.Seen<DailyDealToastNotifComponent>());
        // Another toast can only appear if the ended deal no longer holds the place.
        shop.ShowGenericErrorToastNotification();
        await player.See("That didn't work");

        // Makes its requests at once and then rests two seconds for each, so three requests give
        // six seconds in which a toast could appear.
        Task Ask(int times)
        {
            for (var i = 0; i < times; i++) toasts.ShowNotification(new(ToastNotificationType.DailyDealAlert, "", ToastContentType.DailyDeal));
            return player.Rest(2 * times);
        }
    }

    /// <summary>
    /// Throws with the key in the message, so a misspelt pack fails here and not later as an empty
    /// popup.
    /// </summary>
    static CardPackShop Pack(ShopService shop, string key) => shop.TryGetPackById(key, out var pack) ? pack : throw new KeyNotFoundException(key);

    /// <summary>A countdown looks at the clock once a minute.</summary>
    static async Task PassTo(Journey player, DateTime end)
    {
        // Subtracting dates ignores their kind, so the end has to be given in UTC like the clock
        // it is compared with.
        await player.Skip(end - player.Now.UtcDateTime);
        // One second more than the countdown's minute, so at least one look falls after the end.
        await player.Rest(61);
    }

    /// <summary>
    /// Replaces whatever callbacks the info already carries, so a test that needs its own has to
    /// show the popup another way.
    /// </summary>
    Task Open(Journey player, SquadBuildingDailyDealPopupInfo info) => player.Show(Deal, info with { OnCloseCallback = () => _closed++, OnSuccessCallback = () => _succeeded++ });
}
