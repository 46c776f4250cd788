/*
 * Tests the main menu as the home screen: its buttons, offer slots, drills, event panels and what
 * it does at the change of day. Each test goes through the local Start, which sets MainMenuView as
 * home, and then signs in. SeeMenu waits until the menu can be used, and ComeBack goes there from
 * any other state and waits likewise. Tests change the server's switches or the client's own data
 * first, then leave and return or build the view again, so that the panels show the new values.
 */
using Avalonia;
using Avalonia.Controls;
using Avalonia.Headless.XUnit;
using Avalonia.Input;
using Avalonia.VisualTree;
using Velmora.Server;
using Velmora.Server.Content;

namespace Velmora.Tests;

public class MainMenuJourneys
{
    [AvaloniaTheory]
    [InlineData("en")]
    [InlineData("de")]
    public async Task Every_way_leads_from_the_main_menu_and_back(string language)
    {
        // The switches bring in the events and drills whose buttons are pressed below.
        await using var player = Start("Main menu", language, server => server.Switches.Events = server.Switches.Drills = server.Switches.PartnerEvent = true);
        await player.SignIn();
        await player.JoinSide(TeamSide.Left);
        await player.Press("Close");
        await SeeMenu(player);
        player.Picture(large: true);
        // Listening starts before the first button, so the counts checked after the loop cover the
        // whole round.
        var (banners, clubs) = (player.Overhear<EventBannerTapped>(), player.Overhear<ClubProgressionViewOpenedAnalyticEvent>());

        // Two buttons may share a state: the drills and the weekly challenge both lead to
        // DailyDrills.
        foreach (var (button, state) in new[]
        {
            ("VersusEvent", EGameState.VersusEvent), ("DailyDrills", EGameState.DailyDrills), ("WeeklyChallenge", EGameState.DailyDrills),
            ("Divisions", EGameState.Squad), ("Club", EGameState.ClubProgression), ("Friends", EGameState.FriendsReferralReward), ("Explore", EGameState.Explore),
            ("PlayLeague", EGameState.QuickMatch),
        })
        {
            await player.Press(button);
            await player.Reach(state);
            await player.Pass(1);
            await HearStory(player);
            await ComeBack(player);
        }
        // Only one button of the round may report a tapped banner, and only one the club's view.
        // The squad's entry point must name the main menu, as Divisions was opened from there.
        Assert.Equal((1, "Nav Menu", ESquadEntryPoint.MainMenu), (banners.Count, clubs.Single().ViewSource, player.Get<PlayerManager>().LastSquadEntryPoint));

        // These are judged by PlayLeague becoming unpressable instead of by a state.
        foreach (var button in new[] { "Leaderboard", "Training", "Swaps" })
        {
            await player.Press(button);
            await player.Until(() => !player.CanPress("PlayLeague"), $"open {button}");
            await player.Pass(1);
            await HearStory(player);
            // Views may lie on top of each other, so up to three Escapes are tried. The loop stops
            // once the menu is free, as a further Escape would act on the menu itself.
            for (var i = 0; i < 3 && !player.CanPress("PlayLeague"); i++)
            {
                await player.Keys(Key.Escape);
                await player.Pass(1);
            }
            await SeeMenu(player);
        }
    }

    [AvaloniaFact]
    public async Task The_slots_take_the_first_offers_that_are_open_and_leave_the_shop_its_lists()
    {
        await using var player = Start("Main menu offers");
        await player.SignIn();
        await SeeMenu(player);
        // Without coins and with a known number of gems, the sum checked below can only come from
        // the two purchases.
        await player.Have(coins: 0, gems: 3000);
        var shop = player.Get<ShopService>();
        var prices = shop.SpecialOffers.Select(offer => offer.Price).ToList();
        // Slots gives the number of special offers, the number of card offers, and whether the
        // empty slot can be pressed. At first two special offers fill the places.
        Assert.Equal((2, 0, false), Slots());

        await BuyFirst();
        // The bought offer has gone and a card offer has moved up. The remaining special offer has
        // the second price, so the first one was bought.
        Assert.Equal((1, 1, false), Slots());
        Assert.Equal(prices[1], player.Seen<SpecialOfferButton>().Single().Price);
        player.Picture("mixed", large: true);
        await BuyFirst();
        // With both specials bought, one card offer and one empty slot remain, and exactly the two
        // prices have left the 3000 gems.
        Assert.Equal(((0, 1, true), 3000 - prices.Sum()), (Slots(), player.Money.Gems));
        player.Picture("free slot");
        await player.Press("MoreInfo");
        await player.Find<CardPackProbabilityPopup>();
        await player.Keys(Key.Escape);
        await SeeMenu(player);
        await player.Touch(player.Seen<SpecialCardOfferButton>().Single());
        await player.Find<DailyLeaguePackPanel>();
        await player.Press("Close");

        // a bought offer stands before an open one, and the tutorial's pack is listed
        var (specials, packs) = ((List<SpecialOffer>)shop.SpecialOffers, (List<CardPackShop>)shop.SpecialOffersPackShop);
        var end = player.Now.UtcDateTime.AddHours(1);
        // The casts reach the shop's own lists, so these inserts change what the menu will be
        // given. The bought offer costs 1 and the open one 2, which lets the price tell which was
        // chosen.
        specials.InsertRange(0, [new() { Template = "default", Price = 1, Purchased = true, EndTime = end }, new() { Template = "default", Price = 2, EndTime = end }]);
        packs[0].PackContent.MachineName = ShopService.TutorialPack;
        // The view is destroyed and shown again so that it fills its slots from the changed lists.
        await player.While(player.Get<IViewService>().DestroyViewAsync(EViewKey.MainMenu));
        await player.While(player.Get<IViewService>().ShowViewAsync(EViewKey.MainMenu));
        player.Seen<MainMenuView>().Single().ReadyToPlay = true;
        await SeeMenu(player);
        // The button must show price 2, so the bought offer was passed over. The tutorial's pack
        // fills no slot but is still counted in the shop's list, so the menu may filter but not
        // remove.
        Assert.Equal(((1, 0, true), 2, 1), (Slots(), player.Seen<SpecialOfferButton>().Single().Price, shop.SpecialOffersPackShop.Count));

        (int, int, bool) Slots() => (player.Seen<SpecialOfferButton>().Count(), player.Seen<SpecialCardOfferButton>().Count(), player.CanPress("EmptyOffer"));

        async Task BuyFirst()
        {
            await player.Touch(player.Seen<SpecialOfferButton>().First());
            await player.Press("Buy");
            await player.TakePack();
            await SeeMenu(player);
        }
    }

    [AvaloniaFact]
    public async Task The_open_drills_take_turns_and_a_claimed_one_is_left_out()
    {
        await using var player = Start("Main menu drills", prepare: server => server.Switches.Drills = true);
        await player.SignIn();
        // Two drills are finished and one is claimed, so open, completed and claimed ones can be
        // told apart.
        await player.FinishDrills(2);
        await player.FetchDrills();
        await player.OpenDrills();
        await player.ClaimDrill();
        await ComeBack(player);
        var panel = player.Seen<MainMenuDailyDrillsPanel>().Single();
        HashSet<string?> shown = [];
        // Ten looks, three seconds apart, cover about half a minute of turns. The set keeps each
        // text once, however often it returns.
        for (var i = 0; i < 10; i++)
        {
            shown.Add(panel.FindControl<TextBlock>("Objective")!.Text);
            await player.Pass(3);
        }
        // Makes sure that a claimed drill exists, as otherwise the next check could not show that
        // it is left out.
        Assert.Contains(player.Drills.DailyDrillsTasks, task => task.Status == DDStatusEnum.CLAIMED);
        Assert.Equal(player.Drills.DailyDrillsTasks.Where(task => task.Status is DDStatusEnum.ACTIVE or DDStatusEnum.COMPLETED).Select(task => Terms.Get(task.NameTerm, ("0", task.Target))).Order(), shown.Order());
    }

    [AvaloniaFact]
    public async Task The_versus_panel_tells_the_points_won_and_ends_before_the_players_eyes()
    {
        await using var player = Start("Main menu versus", prepare: Journey.InVersusWeek);
        await player.SignIn();
        await player.JoinSide(TeamSide.Right);
        await ComeBack(player);
        // The live event object is edited in the client: 300 points against 100, an end ten
        // seconds away, and 40 more points from the player.
        var versus = player.Versus.GetActiveEvent()!;
        (versus.VersusEventTeams[0].CurrentPoints, versus.VersusEventTeams[1].CurrentPoints, versus.EndTime) = (300, 100, player.Now.UtcDateTime.AddSeconds(10));
        versus.PlayerInfo!.PlayerPointsContributed += 40;
        await player.While(player.Get<IViewService>().DestroyViewAsync(EViewKey.MainMenu));
        await player.While(player.Get<IViewService>().ShowViewAsync(EViewKey.MainMenu));

        await player.See("+40");
        // The left side's leader is named although the player joined the right, so the text
        // follows the points and not the player.
        await player.See(player.Versus.GetActiveEventConfig()!.LeaderOf(TeamSide.Left, versus) + " leads");
        var panel = player.Seen<MainMenuVersusEventPanel>().Single();
        // X reads the horizontal shift out of the render transform, so these are the places of the
        // indicator and the player's icon along the bar.
        Assert.Equal((118, 440), (X("Indicator"), X("PlayerIcon")));
        await player.NoLongerSee("+40", seconds: 6);
        // The gain is told once. A renewed event arriving after it has faded must not bring it
        // back.
        player.Get<Bus>().Publish(new RenewedEvent());
        Assert.False(player.Sees("+40"));
        await player.See(Terms.Get("DueloX/Ended_Banner"), seconds: 10);
        player.Picture("ended");

        double X(string name) => panel.FindControl<Control>(name)!.RenderTransform!.Value.M31;
    }

    [AvaloniaFact]
    public async Task The_scouts_event_brings_its_panel_and_a_taken_invitation_its_toast()
    {
        await using var player = Start("Main menu stage", prepare: server =>
        {
            server.Switches.Events = server.Switches.Drills = true;
            var clock = (HandClock)server.Get<TimeProvider>();
            // Turns the clock by the distance to one hour after the event's start: if that start
            // were five hours away, it would turn by six.
            clock.Turn(server.Get<Server.Scout.Scouting>().Event(clock.GetUtcNow())!.Value.Start.AddHours(1) - clock.GetUtcNow());
        });
        await player.SignIn();
        await SeeMenu(player);
        Assert.False(player.CanPress("ScoutEvent"));
        // The supporters are changed on the server, so the club's progression and the player are
        // fetched again. The trip to the settings and back then lets the menu show the panel.
        await player.Change(club => club.Supporters = 2000);
        await player.While(player.Get<ClubProgressionService>().FetchUserClubProgression());
        await player.While(player.Get<PlayerManager>().Initialize(force: true));
        await player.While(player.Go(EGameState.Settings));
        await ComeBack(player);
        // A second player is needed because an invitation has to come from somebody else. Its name
        // must appear in the analytics event.
        using var host = await OtherPlayer.Join(player);
        var accepted = player.Overhear<SocialReferMessageAcceptAnalyticEvent>();
        player.OpenLink($"tessaroll://friends-referral/{await host.Get(new CreateUserInvitationQuery())}");
        await player.Find<FriendsReferralToast>();
        player.Picture("toast");
        await player.Keys(Key.Escape);
        Assert.Equal((host.Stored.Name, false), (accepted.Single().Friend, player.Seen<FriendsReferralToast>().Any()));

        player.Picture("scout");
        await player.Press("ScoutEvent");
        await player.Reach(EGameState.TalentScout);
    }

    [AvaloniaTheory]
    [InlineData(true)]
    [InlineData(false)]
    public async Task Without_the_leagues_there_is_still_a_match_to_play(bool areSwitchedOn)
    {
        // Both cases refuse the request for the unlocked leagues; the experiment only decides
        // whether the leagues are switched on at all.
        await using var player = Start("Main menu without leagues", prepare: server => server.Get<World>().Experiments["leaguesExperiment"]!["leaguesEnabled"] = areSwitchedOn);
        player.AllowError("Something went wrong when getting player progression");
        player.Line.Refuse("unlockedUserLeagues");
        await player.SignIn();
        // SeeMenu would not do here, as it waits for PlayLeague, and this menu falls back to the
        // plain Play button.
        await player.Until(() => player.CanPress("Play") && !player.Seen<LeaguePlayButton>().Any(), "give up on the leagues");
        // The Leagues button follows the switch and not the failed request.
        Assert.Equal(areSwitchedOn, player.Seen<MainMenuView>().Single().FindControl<Button>("Leagues")!.IsVisible);
        await player.Pass(1);
        player.Picture($"{areSwitchedOn}");
        await player.Press("Play");
        await player.Reach(EGameState.Squad);
    }

    [AvaloniaFact]
    public async Task With_every_panel_on_the_page_nothing_is_squeezed()
    {
        await using var player = Start("Main menu full", "de", server =>
        {
            server.Switches.Events = server.Switches.Drills = server.Switches.PartnerEvent = true;
            server.Get<World>().Experiments["dueloAfterFtueExperiment"]!["enabled"] = false;
        });
        await player.SignIn();
        await player.ReachChoiceOfSide();
        player.Get<PlayerManager>().SetBaseFtueCompleted();
        await ComeBack(player);
        // This panel is shown by hand and its timer given 50 hours, so it takes up its space
        // without the event having to run.
        var scout = player.Seen<MainMenuView>().Single().FindControl<MainMenuTalentScoutEventPanel>("TalentScoutEventPanel")!;
        scout.IsVisible = true;
        scout.FindControl<TimerPanel>("Timer")!.Init(player.Now.UtcDateTime.AddHours(50));
        await player.See(Terms.Get("HomeMenu/ChooseSide"));
        await player.Pass(1);
        player.Picture(large: true);

        Control[] panels = [scout, .. player.Seen<MainMenuDailyDrillsPanel>(), .. player.Seen<MainMenuVersusEventPanel>(), .. player.Seen<MainMenuWeeklyChallengePanel>()];
        // The font size is multiplied by the horizontal scale between the text and the panel's
        // parent. A size of 40 scaled to 0.7 gives 28, which is below 30, and the failing check
        // then lists that text.
        Assert.Empty(panels.SelectMany(panel => panel.GetVisualDescendants().OfType<TextBlock>()
            .Where(text => text.IsEffectivelyVisible && text.FontSize * text.TransformToVisual(panel.GetVisualParent()!)!.Value.M11 < 30).Select(text => text.Text)));
    }

    [AvaloniaFact]
    public async Task A_new_day_brings_new_drills_and_offers_to_who_stays_at_home()
    {
        await using var player = Start("Main menu midnight", prepare: server => server.Switches.Drills = true);
        await player.SignIn();
        await player.FinishDrills(5);
        await player.FetchDrills();
        // All completed drills are claimed one after another, since the "all done" title stands
        // only when none is left to claim.
        await player.OpenDrills();
        while (player.Drills.DailyDrillsTasks.Any(task => task.Status == DDStatusEnum.COMPLETED)) await player.ClaimDrill();
        await ComeBack(player);
        await player.See(Terms.Get("DailyDrillsMenu/AllDone_Title"));
        player.Picture("all done");
        var before = player.Seen<SpecialOfferButton>().ToList();

        // Skips exactly to the expiry of the drills, while the player stays on the menu.
        await player.Skip(player.Drills.UserDailyDrills!.ExpiryTime!.Value - player.Now.UtcDateTime);
        await player.NoLongerSee(Terms.Get("DailyDrillsMenu/AllDone_Title"));
        await player.See("0/5 drills");
        // Buttons are compared as objects, so two new ones must have been made. Equal prices on
        // both days would not disturb this.
        await player.Until(() => player.Seen<SpecialOfferButton>().Except(before).Count() == 2, "see the new day's offers");
        await player.Pass(5);
        // After five seconds to settle, only the regular requests may follow within the next
        // twenty. The renewal must not go on asking for drills or offers.
        var asked = player.Line.Sent.Count();
        await player.Rest(20);
        string[] regular = ["/alive", "/configuration/"];
        Assert.All(player.Line.Sent.Skip(asked), request => Assert.Contains(regular, request.Contains));
    }

    [AvaloniaFact]
    public async Task A_bought_offer_leaves_its_slot_also_when_the_answer_was_lost()
    {
        await using var player = Start("Main menu lost answer");
        await player.SignIn();
        await SeeMenu(player);
        await player.Have(coins: 0, gems: 1000);
        var bought = player.Seen<SpecialOfferButton>().First();
        await player.Touch(bought);
        // The answer to the order is lost only within this block. The purchase gets its OK press
        // here, and the pack is still expected afterwards.
        using (player.Line.LoseAnswer("completeOrder"))
        {
            await player.Press("Buy");
            await player.Press("OK");
        }
        await player.TakePack();
        await SeeMenu(player);
        // Exactly one special offer may remain, and its price must differ from that of the button
        // kept from before.
        Assert.NotEqual(bought.Price, player.Seen<SpecialOfferButton>().Single().Price);
    }

    static Journey Start(string name, string language = "en", Action<GameServer>? prepare = null) =>
        Journey.Start(name: name, language: language, prepare: prepare, home: EHomeScreen.MainMenuView);

    static async Task SeeMenu(Journey player)
    {
        // PlayLeague serves as the sign that nothing covers the menu. The pause after it gives the
        // menu time to settle before pictures and checks.
        await player.Until(() => player.CanPress("PlayLeague"), "see the main menu");
        await player.Pass(1.5);
    }

    static async Task HearStory(Journey player)
    {
        // Does nothing when no story is shown. The limit of 20 pages keeps a story that will not
        // end from holding up the test forever.
        for (var page = 0; page < 20 && player.Seen<OnBoardingView>().Any(); page++)
        {
            await player.Keys(Key.Enter);
            await player.Pass(1);
        }
    }

    static async Task ComeBack(Journey player)
    {
        await player.While(player.Go(EGameState.MainMenu));
        await SeeMenu(player);
    }
}
