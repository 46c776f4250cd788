/*
 * Follows the offers at home: the bundle of two teams, the daily deal and the special pack, from
 * the first look through the purchase to the next offer. SignInToBuy gives the player his money
 * and the shop service, whose offers are read before a purchase because buying replaces them.
 * ComeHome refreshes the shop on the way and brings up whatever home has to tell. Held, lost or
 * outdated answers are then put in the way of a purchase, and the tests compare gems, views and
 * requests.
 */
using Avalonia.Controls;
using Avalonia.Headless.XUnit;
using Avalonia.Input;
using Avalonia.LogicalTree;
using Avalonia.VisualTree;

namespace Velmora.Tests;

public class OfferJourneys
{
    [AvaloniaTheory]
    [InlineData("en")]
    [InlineData("de")]
    public async Task Two_teams_greet_the_player_once_he_picks_one_and_hears_the_result_once(string language)
    {
        await using var player = Journey.Start(name: "Two teams " + language, language: language);
        var shop = await player.SignInToBuy(coins: 0, gems: 200);
        var (looks, taps) = (player.Hear<PickOneBundleOfferInfoViewEvent>(), player.Hear<PickOneBundleOfferPurchaseTapEvent>());
        await player.SkipToTwoTeamOffer();
        await ComeHome(player);
        await player.Find<PickOneBundleView>();
        await player.Pass(0.5);
        player.Picture("running", large: true);
        // Keeps the shop's answer back until the block ends. The refresh is still open when Enter
        // is pressed, and the assertion below makes sure that leaving didn't wait for it.
        using (player.Line.Hold("getShop {"))
        {
            var refresh = shop.GetLatest(forceUpdate: true);
            await player.Keys(Key.Enter);
            await player.Until(() => !player.Seen<PickOneBundleView>().Any(), "leave while the shop is refreshed");
            Assert.False(refresh.IsCompleted);
        }
        // Coming home a second time must not greet again, so home itself has to be free.
        await ComeHome(player);
        await player.SeeHome();
        await player.Pass(1);
        player.Picture("home");
        Assert.False(player.CanPress("DailyDeal"));

        await player.Press("TwoTeams");
        using (player.Line.Hold("getShop {"))
        {
            Detached.Run(() => shop.GetLatest(forceUpdate: true));
            await player.PressByKeys("RightTile");
            await player.Find<PickOneBundleTile>(tile => tile.Classes.Contains("busy"));
            // Pressed while the right tile is still busy. It must not count, which the single tap
            // with side "right" proves further down.
            await player.Press("LeftTile");
        }
        await player.Find<SquadBuildingDailyDealPopup>();
        await player.Pass(0.5);
        player.Picture("bundle");
        await player.Press("Buy");
        await player.TakePack();

        await player.See(Terms.Get("MarketMenu/MatchOffer/Picked"));
        player.Picture("picked");
        // The bundle takes 80 of the 200 gems and brings 600 coins; afterwards the other team
        // can't be picked.
        Assert.Equal(((600, 120), "right", false), (player.Money, looks.Single().TeamSide, player.CanPress("LeftTile")));
        Assert.Equal("right", taps.Single().TeamSide);
        await player.Press("Close");
        await player.Until(() => player.CanPress("More"), "have the bars back");
        Assert.Empty(player.Seen<HomePickOneBundleWidget>());

        await player.Skip(TimeSpan.FromDays(5));
        await ComeHome(player);
        var teams = shop.LatestPickOneBundleResponse!.Event!.Teams;
        // The player holds the right team, which is teams[1]. With 1 for the left and 2 for the
        // right the sign is 1 and the text is Winner; equal scores give Draw.
        await player.See(Terms.Get("MarketMenu/MatchOffer/Description/" + Math.Sign(teams[1].CurrentScore - teams[0].CurrentScore) switch { 0 => "Draw", 1 => "Winner", _ => "Loser" }));
        await player.Pass(0.5);
        player.Picture("ended");
        await player.Press("Close");
        await ComeHome(player);
        await player.SeeHome();
        Assert.Empty(player.Seen<PickOneBundleView>());
    }

    [AvaloniaFact]
    public async Task Two_teams_whose_match_ends_before_the_players_eyes_tell_who_has_won()
    {
        await using var player = Journey.Start();
        await player.SignInToBuy(coins: 0, gems: 0);
        await player.SkipToTwoTeamOffer();
        await ComeHome(player);
        await player.Find<PickOneBundleView>();
        // The time runs out with the view open, so the result has to appear in place. Nothing was
        // bought, hence no word of a bundle that is his.
        await player.Skip(TimeSpan.FromDays(5));
        await player.See("Full time");
        await player.Until(() => player.Seen<TextBlock>().Any(text => text.Name == "ResultTitle"), "hear the result");
        Assert.False(player.Sees("the bundle is yours"));
    }

    [AvaloniaFact]
    public async Task The_offers_at_home_lose_their_dot_at_a_look_and_a_bought_one_gives_way_to_the_next()
    {
        await using var player = Journey.Start();
        var shop = await player.SignInToBuy(coins: 0, gems: 2000);
        await player.Pass(1);
        player.Picture(large: true);
        var (first, second, pack) = (shop.SpecialOffers[0], shop.SpecialOffers[1], shop.SpecialOffersPackShop.Single());
        Assert.Equal(2, Dots());

        await player.Press("SpecialPack");
        await player.Find<DailyLeaguePackPanel>();
        await player.Press("Close");
        // A look at the pack takes away its dot and is remembered by the shop; the dot of the
        // daily deal stays.
        Assert.Equal((1, true), (Dots(), shop.AlreadySawOffer(pack.PackContent.Id)));
        await player.Press("DailyDeal");
        await player.Press("Buy");
        await player.TakePack();
        await player.Press("DailyDeal");
        await player.Press("Buy");
        await player.TakePack();

        await player.Pass(1);
        Assert.Equal((2000 - first.Price - second.Price, false, true), (player.Money.Gems, player.CanPress("DailyDeal"), player.CanPress("More")));

        // Counts just the dots within offer tiles, since a Border named News could also sit
        // elsewhere.
        int Dots() => player.Seen<Border>().Count(dot => dot.Name == "News" && dot.FindAncestorOfType<OfferTile>() != null);
    }

    [AvaloniaFact]
    public async Task The_discount_of_a_bundle_is_true_of_what_its_parts_cost_in_the_shop()
    {
        await using var player = Journey.Start();
        var shop = await player.SignInToBuy(coins: 0, gems: 0);
        var world = new Server.Content.World(Path.Combine(AppContext.BaseDirectory, "content", "world")).Shop;

        foreach (var team in world.TwoTeams.Turns.SelectMany(teams => teams))
        {
            // Packs are matched by their slots, because the bundle's pack and the one sold alone
            // can have different keys but the same draw. Single fails if no pack or more than one
            // fits.
            var cards = shop.GetCardPacksCanPurchaseWithCurrency(CurrencyType.GEMS).Single(pack => DrawOf(pack.PackContent.MachineName) == DrawOf(team.Offer.Pack));
            var worth = cards.Price + shop.CurrencyPacks.Single(pack => pack.Count == team.Offer.Coins).Price + team.Offer.Gems;
            // The worth is the pack's price plus the price of the coin pack of the same size plus
            // the gems at face value. A worth of 160 and a price of 80 would make 50 percent.
            // 100.0 keeps the fraction, so a rounded claim doesn't pass.
            Assert.Equal(player.Get<PickOneBundleConfig>().FindVisualConfig(team.Asset)!.DiscountPercentage, 100 - 100.0 * team.Offer.Price / worth);
        }

        string DrawOf(string key) => System.Text.Json.JsonSerializer.Serialize(world.Packs.Single(pack => pack.Key == key).Slots);
    }

    [AvaloniaTheory]
    [InlineData(EViewKey.PickOneBundle)]
    [InlineData(EViewKey.CollectionGetCards)]
    public async Task Who_lacks_gems_for_an_offer_gets_to_a_shop_over_which_nothing_lies(EViewKey offer)
    {
        await using var player = Journey.Start(name: $"From {offer} to the shop");
        var shop = await player.SignInToBuy(coins: 0, gems: 0);
        if (offer == EViewKey.PickOneBundle)
        {
            await player.SkipToTwoTeamOffer();
            await ComeHome(player);
        }
        else await player.Show(offer, new GetCardsPopup.GetCardsPopupInfo([.. shop.GetCardPacksCanPurchaseWithCurrency(CurrencyType.GEMS)]));

        await player.Press(offer == EViewKey.PickOneBundle ? "LeftTile" : "Mystery five");
        await player.Press("Buy");
        await player.Press("ToShop");
        await player.Reach(EGameState.Shop);
        await player.Pass(1);

        // The offer has to be closed and not just covered; the pressable More button shows that
        // nothing lies over the bars.
        Assert.False(player.Get<IViewService>().TryGetView(offer, out _));
        Assert.True(player.CanPress("More"));
    }

    [AvaloniaTheory]
    [InlineData(true)]
    [InlineData(false)]
    public async Task Home_has_the_offers_of_the_new_day(bool staysAtHome)
    {
        await using var player = Journey.Start();
        var shop = await player.SignInToBuy(coins: 0, gems: 1000);
        var old = shop.SpecialOffersPackShop.Single();
        if (!staysAtHome) await player.While(player.Go(EGameState.Settings));

        await player.Skip(TimeSpan.FromDays(1));
        // At home nobody enters anew, so the new offers must arrive by themselves within 61
        // seconds; otherwise the return from the settings brings them.
        if (staysAtHome) await player.Rest(61);
        else await player.While(player.Go(EGameState.MainMenu));
        await player.Press("SpecialPack");
        await player.Press("Buy");
        await player.TakePack();

        var pack = shop.SpecialOffersPackShop.Single();
        // The differing price proves that the new day's pack was bought, not yesterday's.
        Assert.Equal((1000 - pack.Price, true), (player.Money.Gems, pack.Price != old.Price));
    }

    [AvaloniaFact]
    public async Task A_pack_that_has_left_the_shop_says_so_and_is_not_ordered()
    {
        await using var player = Journey.Start();
        await player.SignInToBuy(coins: 0, gems: 1000);
        await player.Press("SpecialPack");
        await player.Find<DailyLeaguePackPanel>();

        await player.Skip(TimeSpan.FromDays(1));
        await player.Press("Buy");

        await player.See("This offer has ended");
        await player.Until(() => player.CanPress("More"), "have the popup closed");
        // The popup was opened a day earlier. The purchase stops before an order is even prepared.
        Assert.Equal(0, player.Line.Count("prepareOrder"));
    }

    [AvaloniaFact]
    public async Task An_offer_that_was_bought_on_another_machine_gives_way_to_the_next()
    {
        await using var player = Journey.Start();
        var shop = await player.SignInToBuy(coins: 0, gems: 2000);
        var (first, second) = (shop.SpecialOffers[0], shop.SpecialOffers[1]);
        await player.Press("DailyDeal");
        // Takes the offer on the server while its popup is already open, so the player learns of
        // it just when his order fails.
        await player.Change(club => club.Shop.Take(first.ID, player.Now, DateTimeOffset.MaxValue));
        player.ExpectError("order Complete failed");
        await player.Press("Buy");
        await player.See("This offer has ended");
        player.Picture();

        await player.Press("DailyDeal");
        await player.Press("Buy");
        await player.TakePack();
        Assert.Equal(2000 - second.Price, player.Money.Gems);
    }

    [AvaloniaFact]
    public async Task An_offer_whose_answer_is_lost_at_home_opens_there_and_the_counters_tell_the_truth()
    {
        await using var player = Journey.Start();
        var offer = (await player.SignInToBuy(coins: 0, gems: 1000)).SpecialOffers[0];
        await player.Press("DailyDeal");
        // The order goes through but its answer gets lost, so the player is told of trouble
        // although he has paid. The pack must still open, and its price must leave his gems just
        // once.
        using (player.Line.LoseAnswer("completeOrder"))
        {
            await player.Press("Buy");
            await player.Press("OK");
        }

        await player.TakePack();
        await player.Pass(3);

        Assert.Equal((1000 - offer.Price, true), (player.Money.Gems, player.CanPress("More")));
        Assert.Empty(Books.Differences(player));
    }

    [AvaloniaFact]
    public async Task An_offer_that_is_paid_when_a_link_has_led_away_opens_there_and_builds_nothing_at_the_home_that_has_gone()
    {
        await using var player = Journey.Start();
        await player.SignInToBuy(coins: 0, gems: 1000);
        // Kept because the link replaces this view; the check below looks into the old one for
        // tiles that were built after it had gone.
        var home = player.Seen<HomeView>().Single();
        await player.Press("DailyDeal");
        // Holds the payment until the collection is open, so that it completes away from the place
        // where it began.
        using (player.Line.Hold("completeOrder"))
        {
            await player.Press("Buy");
            player.OpenLink("tessaroll://collection");
            await player.Find<CollectionView>(album => album.IsOpen);
            await player.Pass(1);
        }
        await player.TakePack();

        Assert.DoesNotContain(home.GetLogicalDescendants().OfType<HomeWidget>(), tile => tile.IsAlive());
        await player.Press("Home");
        await player.SeeHome();
        Assert.True(player.CanPress("More"));
    }

    /// <summary>
    /// Goes by way of the settings, so that home is entered afresh with a newly fetched shop. The
    /// last step isn't awaited: home may greet with a view that the test itself has to answer, so
    /// the method returns as soon as HomeView is found.
    /// </summary>
    static async Task ComeHome(Journey player)
    {
        await player.While(player.Go(EGameState.Settings));
        await player.While(player.Get<ShopService>().GetLatest(forceUpdate: true));
        Detached.Run(() => player.Go(EGameState.MainMenu));
        await player.Find<HomeView>();
    }
}
