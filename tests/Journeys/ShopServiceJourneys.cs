/*
 * Plays the shop through a headless client against a game server. Most tests start a Journey,
 * bring the player home with SignIn and then call the ShopService that it returns. Service calls
 * run inside player.While, and changes to the stored player are made with player.Change, so a test
 * can set the server's data first and then look at what the client makes of it. player.Line stands
 * between the two and counts, refuses, cuts or replaces requests that it picks by a piece of their
 * text. Changes to the stored player have to come before the refresh that is meant to show them.
 */
using Avalonia.Headless.XUnit;
using Newtonsoft.Json;
using Velmora.Server;

namespace Velmora.Tests;

public class ShopServiceJourneys
{
    /// <summary>
    /// Picks the catalogue query out of the traffic. The space and the brace keep it apart from
    /// getShopStatus, which begins with the same letters.
    /// </summary>
    const string Catalogue = "getShop {";

    [AvaloniaFact]
    public async Task Home_brings_all_that_is_for_sale_and_the_game_has_a_look_for_each()
    {
        await using var player = Journey.Start(prepare: Journey.InStageEvent);
        var shop = await SignIn(player);
        // The skip in time and the earned currency both come before the forced refresh, so that
        // the shop read below was fetched with both in force.
        await player.SkipToTwoTeamOffer();
        await player.Change(stored => stored.Earn("WORLD_STAGE_CURRENCY", 5));
        await player.While(shop.GetLatest(forceUpdate: true));

        // The comparison is of whole sequences, so order and number count too: four packs at 700,
        // then one each at 800, 2800 and 7000.
        Assert.Equal([700, 700, 700, 700, 800, 2800, 7000], shop.GetCardPacksCanPurchaseWithCurrency(CurrencyType.COINS).Select(pack => pack.Price));
        Assert.True(shop.HasWorldStagePackOffers);
        Assert.Equal([CurrencyType.COINS, CurrencyType.GEMS], shop.LeaguePackOffers!.PacksList.Select(offer => offer.Pack.Currency));
        Assert.All(shop.DailyDeals, deal => Assert.NotNull(deal.UserFootballer.CardData.HeadshotAssetSource));
        // Packs reach the page by three ways: grouped in a dictionary whose values are flattened
        // here, in the list of special packs, and inside the league offers. The look of each is
        // checked in one go.
        List<CardPackShop> packs = [.. shop.GetCardPacks().Values.SelectMany(same => same), .. shop.SpecialOffersPackShop, .. shop.LeaguePackOffers.PacksList.Select(offer => offer.Pack)];
        List<SpecialOffer> offers = [.. shop.SpecialOffers, .. shop.LatestPickOneBundleResponse!.Event!.Teams.Select(team => team.SpecialOffer!)];
        Assert.Equal(4, offers.Count(offer => offer.IsActive(player.Now.UtcDateTime)));
        // A missing preview fails here as well, because null >= 3 is false.
        Assert.All(packs.Select(pack => pack.Preview).Concat(offers.Select(offer => offer.Preview)), preview => Assert.True(preview?.Cards.Count >= 3));

        // Reads the server's content from disk instead of asking the shop, so the check of keys
        // and titles isn't limited to what this player was sent today.
        var world = new Server.Content.World(Path.Combine(AppContext.BaseDirectory, "content", "world")).Shop;
        Assert.All(world.Packs, pack => Assert.True(RewardUtils.PacksEditionConfig.PackDataKeyExist(pack.Key) && RewardUtils.PacksEditionConfig.TryGetLocalizedPackTitle(pack.Key, out _)));
        // Except leaves the offer packs that have no entry in the localization data. The check
        // goes one way: an entry without an offer does no harm.
        Assert.Empty(world.Offers.Turns.Select(offer => offer.Pack).Except(player.Get<ContentCatalogue>().Load<SpecialOfferConfig>("SpecialOfferConfig").LocalizationData.Keys));

        // A closest offer must hold more than what is missing. For 599 the pack of 600 will do,
        // for exactly 600 it takes the one of 2000, and for 6000 there is none, hence null.
        Assert.Equal([600, 2000, null], new[] { 599, 600, 6000 }.Select(missing => shop.GetClosestOffer(CurrencyType.COINS, missing)?.Count));
        Assert.Equal((6000, null), (shop.GetBestValueOffer(CurrencyType.COINS)?.Count, shop.GetBestValueOffer(CurrencyType.GEMS)));
    }

    [AvaloniaFact]
    public async Task One_refresh_runs_at_a_time_and_one_that_fails_leaves_the_page_with_what_it_had()
    {
        await using var player = Journey.Start();
        var shop = await SignIn(player);
        // Sign-in may have asked for the catalogue already, so requests are counted from here. The
        // events need no such base, since the subscription only begins on the next line.
        var (asked, told) = (player.Line.Count(Catalogue), 0);
        player.Get<Bus>().Subscribe<ShopGetLatestEvent>(_ => told++);

        // With a catalogue in hand the unforced call sends nothing and tells nothing. If it did,
        // the counts after the next step would be one higher.
        await shop.GetLatest(forceUpdate: false);
        // Both calls begin before either is awaited. They have to share one request and one event,
        // and the display property is false while that request is under way.
        var both = Task.WhenAll(shop.GetLatest(forceUpdate: true), shop.GetLatest(forceUpdate: true));
        Assert.False(shop.UpdateDisplayReactiveProperty.CurrentValue);
        await player.While(both);
        Assert.Equal((asked + 1, 1), (player.Line.Count(Catalogue), told));

        // The refusal lasts for this statement only. The event still comes after a failure, so
        // listeners can stop waiting, and the three daily deals are kept.
        using (player.Line.Refuse(Catalogue)) await player.While(shop.GetLatest(forceUpdate: true));
        Assert.Equal((2, 3), (told, shop.DailyDeals.Count));

        // A refresh that is cancelled before it begins tells nobody, but must not leave the
        // service marked as updating or the display switched off.
        await player.While(shop.GetLatest(forceUpdate: true, new CancellationToken(canceled: true)));
        Assert.Equal((2, true, false), (told, shop.UpdateDisplayReactiveProperty.CurrentValue, shop.IsUpdating));
    }

    [AvaloniaFact]
    public async Task Packs_that_the_game_cant_draw_and_the_tutorials_are_left_out_and_what_is_absent_stays()
    {
        await using var player = Journey.Start();
        var shop = await SignIn(player);
        // The answer names two lists only. Deals and currency packs are absent from it, which is
        // not the same as empty.
        var sent = new { cardPackShop = new[] { Pack("Bronze_five"), Pack("gold_five") }, specialOfferPackShop = new[] { Pack("ftue_welcome_pack") } };
        player.Line.Answer(Catalogue, new { data = new { shop = new { getShop = new { shop = sent } } } });

        await player.While(shop.PartialUpdate(ShopSections.CardPacks));

        Assert.Equal("gold_five", Assert.Single(Assert.Single(shop.GetCardPacks()).Value).PackContent.MachineName);
        // The tutorial's pack is not among the special ones. The three deals and three currency
        // packs can only be those from before, as the answer has none.
        Assert.Equal((0, 0, 3, 3, 0), (shop.SpecialOffersPackShop.Count, shop.SpecialOffers.Count, shop.DailyDeals.Count, shop.CurrencyPacks.Count, shop.GetCurrentDailyDealsLeagueId()));

        static object Pack(string key) => new { currency = "COINS", pack = new { id = key, machineName = key } };
    }

    [AvaloniaFact]
    public async Task Spare_cards_come_page_by_page_each_once_with_the_rating_that_the_player_knows()
    {
        await using var player = Journey.Start();
        var shop = await SignIn(player);
        // One card is raised to level 3, so that the ratings compared below don't all belong to
        // cards as they were first handed out.
        await player.Change(stored => stored.Cards[^1].Level = 3);
        await player.Own(200);
        await player.While(shop.UpdateSellingCards());

        // 100 cards are asked for while further pages are refused. The call gives the 60 that it
        // already has instead of failing.
        using (player.Line.Refuse("getQuickSellCards")) Assert.Equal(60, (await player.While(shop.GetSellingCard(100))).Count);
        // Two fetches at once must not bring the same page twice. The full comparison below would
        // show the doubles.
        await player.While(Task.WhenAll(shop.FetchMoreSellCard(), shop.FetchMoreSellCard()));
        var cards = await player.While(shop.GetSellingCard(500));

        var known = player.Get<PlayerManager>();
        // Expected are the cards in no squad, with the client's own rating. Order sorts both
        // sides, so the server's order is free, but a double or a gap fails.
        Assert.Equal(
            known.UserFootballers.Where(card => !known.IsFootballerInAnySquad(card.FootballerId)).Select(card => (card.CardData.UserCardId, card.CardData.OverallRating)).Order(),
            cards.Select(card => (card.ID, card.UserFootballer.CardData.OverallRating)).Order());
        Assert.True(await player.While(shop.StartSellCard(cards[0].ID)));
        await player.While(shop.PartialUpdate(ShopSections.SellCards));
        // After a sale the refreshed list begins anew: the second card has moved up to the first
        // place, and the end no longer counts as reached.
        Assert.Equal((false, cards[1].ID), (shop.IsSellCardListEndReached, shop.SellingCards[0].ID));
    }

    [AvaloniaFact]
    public async Task An_offer_brings_its_coins_and_its_card_and_gives_way_to_the_next()
    {
        await using var player = Journey.Start();
        var shop = await SignIn(player);
        await player.Change(stored => stored.Wallet["GEMS"] = 1000);
        Assert.True(shop.TryGetDailySpecialDeal(out var offer));
        var known = player.Get<PlayerManager>();

        var pack = await player.While(shop.StartPurchaseCardPack(offer.ID, offer.Currency));

        Assert.Equal(offer.Rarity, Assert.Single((await player.While(shop.StartRedeemPack(pack!)))!.Cards).Rarity);
        // Both balances are read in one condition, since they may arrive after the purchase has
        // returned. The second entry of the pack's content is its coins, which come on top of the
        // 1000 he had.
        await player.Until(() => (known.GetUserUserCurrency(CurrencyType.GEMS), known.GetUserUserCurrency(CurrencyType.COINS)) == (1000 - offer.Price, 1000 + offer.PackContent[1].Amount), "count");
        await player.While(shop.PartialUpdate(ShopSections.SpecialOffers));
        Assert.True(shop.TryGetDailySpecialDeal(out var next) && next.ID != offer.ID);
    }

    [AvaloniaFact]
    public async Task The_gems_that_were_paid_leave_the_counter()
    {
        await using var player = Journey.Start();
        var shop = await SignIn(player);
        // Without its first letter the text fits both "Failed" and "failed".
        player.AllowError("ailed");
        await player.Change(stored => stored.Wallet["GEMS"] = 3);
        // The purchase is refused for want of gems, and the refusal must also bring the client the
        // balance of 3 that it had not heard of.
        Assert.False(await player.While(shop.StartPurchaseCoinsPack("coins_small")));
        await player.Until(() => Gems() == 3, "see what he has spent on another machine");

        await player.Change(stored => stored.Wallet["GEMS"] = 100);

        // The prices show in the differences: from 100 to 80 the coins cost 20, and from 80 to 35
        // the pack costs 45.
        await player.While(shop.StartPurchaseCoinsPack("coins_small"));
        await player.Until(() => Gems() == 80, "see the price of the coins go");
        await player.While(shop.StartPurchaseDailyLeaguePack("league_england_star", 0));
        await player.Until(() => Gems() == 35, "see the price of the pack go");

        int Gems() => player.Get<PlayerManager>().GetUserUserCurrency(CurrencyType.GEMS);
    }

    [AvaloniaFact]
    public async Task A_no_without_a_reason_is_neither_gems_nor_a_sale()
    {
        await using var player = Journey.Start();
        var shop = await SignIn(player);
        var no = new { success = false };
        // One answer serves both mutations, because each reads only its own field. It holds
        // success = false and no reason, so the player gets the general error.
        player.Line.Answer("mutation Shop", new { data = new { shop = new { claimFreeGems = no, quickSellCard = no } } });

        Assert.False(await player.While(shop.ClaimShopReward()));
        Assert.False(await player.While(shop.StartSellCard(shop.SellingCards[0].ID)));
        await player.See(Terms.Get("MarketMenu/GeneralError"));
    }

    [AvaloniaFact]
    public async Task An_offer_stays_seen_over_a_restart_until_its_end_or_for_half_a_day()
    {
        var folder = Directory.CreateTempSubdirectory("velmora-");
        // Both journeys use the same folder, so the second can read what the first has stored. The
        // block ends the first one before the second starts.
        await using (var player = Journey.Start(folder.FullName))
        {
            var shop = await SignIn(player);
            shop.AddOrUpdateSpecialOfferSeen(new("endless", null));
            shop.AddOrUpdateSpecialOfferSeen(new("offer", player.Now.UtcDateTime.AddHours(1)));
            // The same offer is added twice, and the later end replaces the earlier. With the
            // first end of 1 hour it would be forgotten after the skip of 11.
            shop.AddOrUpdateSpecialOfferSeen(new("offer", player.Now.UtcDateTime.AddHours(20)));
        }
        await using (var player = Journey.Start(folder.FullName))
        {
            await player.Find<HomeView>(home => home.ReadyToPlay);
            var shop = player.Get<ShopService>();
            await player.Skip(TimeSpan.FromHours(11));
            Assert.Equal((true, true), (shop.AlreadySawOffer("endless"), shop.AlreadySawOffer("offer")));
            // Now 13 hours have gone by. That is past the half day given to an offer without an
            // end, but short of the 20 hours of the other.
            await player.Skip(TimeSpan.FromHours(2));
            Assert.Equal((false, true), (shop.AlreadySawOffer("endless"), shop.AlreadySawOffer("offer")));
        }
        folder.Delete(recursive: true);
    }

    [AvaloniaFact]
    public async Task An_offer_gets_its_own_button_or_else_the_default_one()
    {
        await using var player = Journey.Start();
        var shop = await SignIn(player);
        // Only these three names are registered, in small letters. The Name of the loaded result
        // tells which one was taken.
        foreach (var name in new[] { "default", "gold", "forced" }) player.Get<ContentCatalogue>().Add(name, new Template(name, () => new Avalonia.Controls.Button()));
        player.ExpectError("Could not found gold_smaller template");

        // At home the name gets the ending _smaller. As gold_smaller is not registered, an error
        // is logged and the default steps in, as it does for an empty name.
        Assert.Equal(("gold", "default", "default"), (await Load("gold"), await Load("gold", atHome: true), await Load("")));
        // The forced template goes before the offer's own, and its capital letter doesn't keep it
        // from finding "forced".
        shop.ShopCheats.DebugSpecialOfferTemplate = "Forced";
        Assert.Equal("forced", await Load("gold"));

        async Task<string?> Load(string template, bool atHome = false) =>
            (await player.While(shop.LoadSpecialOfferButton(new SpecialOffer { Template = template }, CancellationToken.None, atHome)))?.Name;
    }

    [AvaloniaFact]
    public async Task A_closed_shop_says_so_and_leads_home()
    {
        await using var player = Journey.Start();
        await SignIn(player);
        player.ExpectError("Shop is unavailable");
        player.Line.Answer("getShopStatus", new { data = new { shop = new { getShopStatus = new { success = false } } } });

        await player.Press("Shop");
        await player.See(Terms.Get("Popups/ShopUnavailableTitle"));
        player.Picture();
        await player.Press("Ok");

        await player.Until(() => player.CanPress("Squad") && GameStateUtils.VelmoraGameStateService!.CurrentStateRp.CurrentValue == EGameState.MainMenu, "come home");
    }

    [AvaloniaFact]
    public async Task A_shop_that_cant_be_reached_is_told_once()
    {
        await using var player = Journey.Start();
        await SignIn(player);
        player.AllowError("Shop is unavailable");
        player.Line.Cut("getShopStatus");

        await player.Press("Shop");
        await player.Press("OK");
        // Gives a second message the time to appear before the tabs are tried.
        await player.Pass(2);

        Assert.True(player.CanPress("Squad"));
        Assert.Equal(EGameState.MainMenu, GameStateUtils.VelmoraGameStateService!.CurrentStateRp.CurrentValue);
    }

    [AvaloniaFact]
    public async Task An_announced_pack_is_told_at_home_when_it_has_come_into_the_shop()
    {
        string[] keys = ["card_pack_limited", "card_pack_rare", "card_pack_legendary"];
        await using var player = Journey.Start(prepare: Announce);
        await player.SignIn();
        var shop = player.Get<ShopService>();
        // The message has to be closed first, as it stands in the way of a home screen that is
        // ready to play.
        await CloseTodays();
        await player.Find<HomeView>(home => home.ReadyToPlay);

        await player.Skip(TimeSpan.FromDays(1));
        await player.While(shop.GetLatest(forceUpdate: true));
        await CloseTodays();

        // The pack is read from the shop at the moment of the call, so the same steps check the
        // first day's pack and, after the refresh, the next day's.
        async Task CloseTodays()
        {
            await player.See("New: ");
            Assert.True(player.Sees("New: " + shop.SpecialOffersPackShop[0].PackContent.MachineName));
            await player.Press("Close");
            await player.NoLongerSee("New: ");
        }

        // All three packs are announced with a start long past. Dates therefore hold none of them
        // back, and only the shop's stock decides which one is told.
        void Announce(GameServer server) => server.Switches.Configuration["Messaging"] = JsonConvert.SerializeObject(new PopupDataRemoteConfig
        {
            PopupData = [.. keys.Select(key => new PopupData
            {
                UniqueID = key, CardPackMachineName = key, Context = ["Home"], StartDate = DateTime.UnixEpoch, TitleText = [new("en", "New: " + key)],
            })],
        });
    }

    static async Task<ShopService> SignIn(Journey player)
    {
        await player.SignIn();
        await player.Find<HomeView>(home => home.ReadyToPlay);
        return player.Get<ShopService>();
    }
}
