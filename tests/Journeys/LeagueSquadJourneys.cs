/*
 * Plays through the screen where an eleven is fitted to the demands of a league tier, from the
 * first look at the demands to the start of a match. SignInAtTier takes a callback that shapes the
 * stored club before the game loads it, OpenLeagueSquad opens the screen, and the tests then act
 * by touch, drag or key. A swap shows on the screen before the server has it, so
 * AgreeOnLeagueEleven comes before stored and shown elevens are compared. Slow, held or cut
 * requests on player.Line bring about the moments in between.
 */
using Avalonia;
using Avalonia.Headless.XUnit;
using Avalonia.Input;
using Avalonia.VisualTree;

namespace Velmora.Tests;

/// <summary>
/// The ids england0 to england5 are six English reserves that SignInAtTier gives the club. Places
/// on the pitch are named by area and number, such as ST0, while the stored roster is reached by
/// index. Demands lists the texts of the requirement buttons from first to last: card demands
/// first, then the boosts with their multipliers.
/// </summary>
public class LeagueSquadJourneys
{
    [AvaloniaFact]
    public async Task A_demand_is_met_by_press_and_by_drag_and_Play_opens()
    {
        await using var player = Journey.Start(motion: true);
        await player.SignInAtTier(1);
        await player.OpenLeagueSquad();
        // Listening starts before the first swap, so that the two swaps below, one by press and
        // one by drag, can be counted at the end.
        var moves = player.Hear<FootballerPositionChangedAnalyticEvent>();
        Assert.Equal(["0/2", "2x", "2x"], player.Demands);
        player.Picture("unmet", large: true);

        // Play can't be pressed as long as a demand is open, so it is merely touched. The touch
        // has to tell why, and the message has to go away by itself.
        await player.Touch("Play");
        await player.See("English cards: 0/2");
        await player.Pass(0.4);
        player.Picture("why not");
        await player.NoLongerSee("Your eleven doesn't fit yet", seconds: 3);

        await player.Press("Change your eleven");
        await player.See("Not met yet");
        await player.Pass(0.5);
        player.Picture("drawer");
        await player.PressInList("england0");
        // A reserve alone makes no swap. "Bring on" wakes once a place on the pitch is chosen too.
        Assert.False(player.CanPress("Bring on"));
        player.Picture("who makes way");
        // The second place replaces the first: the roster checked below has england0 at ST, not at
        // LW.
        await player.PressOnPitch("LW0");
        await player.PressOnPitch("ST0");
        player.Picture("pair");
        await player.Press("Bring on");
        await player.AgreeOnLeagueEleven();
        Assert.Equal("1/2", player.Demands.First());
        Assert.False(player.CanPress("Play"));

        // Carrying a card onto a place is a complete swap and needs no "Bring on".
        await player.CarryFromDrawer("england1", "LB0");
        player.Picture("carried");
        await player.Drop();
        await player.Film("dropped", 0.6, 3);
        await player.AgreeOnLeagueEleven();
        Assert.Equal("2/2", player.Demands.First());
        Assert.False(player.Sees("Change your eleven"));
        // Reads the league's own stored eleven. The division's squad is checked just after,
        // because a swap made for a league must not reach it.
        Assert.Equal([("ST", "england0"), ("LB", "england1")], player.Stored.Squads.Single(squad => squad.League == 0).Roster
            .Where(place => place.Card!.StartsWith("england")).OrderBy(place => place.Card).Select(place => (place.Area, place.Card)));
        Assert.Equal(2, moves.Count);
        Assert.DoesNotContain(player.Stored.DivisionSquad().Roster, place => place.Card!.StartsWith("england"));
        player.Picture("met");

        var starts = player.Hear<PlayMatchAnalyticEvent>();
        // Two quick presses must start a single match, which Assert.Single checks on the analytics
        // event below.
        await player.Press("Play", times: 2);
        await player.Find<QuickMatchView>();
        await player.Until(() => starts.Count > 0, "tell of the start");
        await player.Pass(2);
        Assert.Equal((GameMode.LEAGUES, "League_England"), (Assert.Single(starts).GameMode, starts[0].LeagueName));
    }

    [AvaloniaFact]
    public async Task Each_demand_speaks_for_itself_and_offers_only_the_reserves_who_help_with_it()
    {
        await using var player = Journey.Start();
        await player.SignInAtTier(4, stored =>
        {
            // Places 6 to 10 get england0 to england4, so five English cards play and england5
            // stays in reserve.
            var roster = stored.Squads.Single(squad => squad.League == 0).Roster;
            for (var place = 6; place <= 10; place++) roster[place] = roster[place] with { Card = $"england{place - 6}" };
            // The best footballer who isn't English joins as a reserve. He helps with the strength
            // demand but not with the country demand.
            stored.Cards.Add(new() { Id = "star", Footballer = KnownEleven.Footballers.Where(one => one.Country != "GB-ENG").MaxBy(one => one.Overall)!.Id, StaminaAt = player.Now });
            var weakest = stored.Cards.FindIndex(card => card.Id == "england4");
            // One of the five English starters becomes a footballer rated 75 to 78, below the 80
            // of the other demand. The country demand then stands at 5/5 and the strength demand
            // at 4/5.
            stored.Cards[weakest] = stored.Cards[weakest] with { Footballer = KnownEleven.Footballers.First(one => one is { Country: "GB-ENG", Overall: > 74 and < 79 }).Id };
        });
        await player.OpenLeagueSquad();
        // five are English, and only four of them are good enough for the other demand
        Assert.Equal(["5/5", "OVR 80", "4/5"], player.Demands.Take(3));
        await player.See("Cards rated 80+: 4/5");

        await player.Press("Change your eleven");
        await player.See("Not met yet");
        await player.Pass(0.5);
        player.Picture("strength");
        // The general button opens the drawer for the demand that is still unmet, where the star
        // is the one useful reserve.
        AssertOffers("star", "4");
        Assert.DoesNotContain(player.Builder.CurrentOpenedPanel!.GetVisualDescendants().OfType<LeagueTierIcon>(), crest => crest.IsEffectivelyVisible);

        await player.Keys(Key.Escape);
        // The button of a met demand still opens its own drawer, now with the remaining English
        // reserve.
        await player.Touch(player.Seen<SquadRequirementButton>().First());
        await player.See("Your eleven meets it");
        await player.Pass(0.5);
        player.Picture("country");
        AssertOffers("england5", "5");

        // Compares the whole list of offered cards, so one reserve too many fails as well as one
        // missing.
        void AssertOffers(string reserve, string inSquad)
        {
            var drawer = player.Builder.CurrentOpenedPanel!;
            Assert.Equal([reserve], drawer.CollectionUI.CollectionList.Select(card => card.FootballerId));
            Assert.Contains(inSquad, Journey.TextsIn(drawer));
        }
    }

    [AvaloniaFact]
    public async Task A_drawer_shows_its_reserves_also_when_one_long_frame_opens_it()
    {
        await using var player = Journey.Start(motion: true);
        await player.SignInAtTier(1);
        await player.OpenLeagueSquad();
        await player.Press("Change your eleven");
        await player.Pass(1);
        await player.Keys(Key.Escape);
        await player.Pass(1);
        // all pictures are known now: nothing else brings a layout
        await player.Until(() => player.CanPress("Change your eleven"), "be free");
        // The key goes in without the waiting that Keys brings. Time then passes in one piece
        // before the next frames run, which is the long frame that opens the drawer.
        player.Key(Key.Enter);
        await player.Rest(0.3);
        await player.Pass(1);
        // The six English reserves must be laid out although no picture arriving late asks for a
        // new layout.
        Assert.Equal(6, player.Seen<CardCell>().Count());
    }

    [AvaloniaTheory]
    [InlineData(true)]
    [InlineData(false)]
    public async Task The_way_back_does_not_wait_for_an_eleven_whose_condition_is_still_unknown(bool isFromHome)
    {
        await using var player = Journey.Start(name: $"Back at once {isFromHome}");
        await player.SignInAtTier(0);
        // While this request is held the eleven can be seen but its condition is unknown, so Play
        // shows itself as busy. Close has to work all the same.
        using (player.Line.Hold("query Footballers("))
        {
            if (isFromHome) await player.EnterLeague(0);
            else
            {
                player.Get<PreferenceStore>().Set("ONBOARDING_LEAGUE_0", 0);
                await player.While(player.Go(EGameState.QuickMatch));
                await player.Touch(await player.Find<LeaguePanel>(panel => panel.League.Id == 0));
            }
            await player.Until(() => player.Seen<PitchCard>().Count() == 11, "see the eleven");
            await player.Pass(0.5);
            Assert.Contains("busy", player.Seen<SquadLeaguePlayButton>().Single().Classes);
            player.Picture();
            Assert.False(player.CanPress("Play"));
            await player.Press("Close");
            await AssertIsBack();
        }
        // Releasing the held answer must not bring the squad screen back, so the same check runs
        // again after two more seconds.
        await player.Pass(2);
        await AssertIsBack();

        // Back means the squad view is gone and the screen the player came from is there: home or
        // the league map.
        Task AssertIsBack() => player.Until(
            () => !player.Seen<LeagueSquadBuildingView>().Any() && (isFromHome ? player.Seen<HomeView>().Any() : player.Seen<LeagueSelectionView>().Any()), "be back");
    }

    [AvaloniaFact]
    public async Task The_top_bar_tells_what_the_next_swap_would_bring_until_the_player_has_decided()
    {
        await using var player = Journey.Start();
        await player.SignInAtTier(1);
        await player.OpenLeagueSquad();
        await player.CarryFromDrawer("england0", "ST0");
        await player.Drop();
        await player.AgreeOnLeagueEleven();
        // A first swap is already saved. This opens the drawer again and pairs england1 with LB0
        // without confirming, which leaves a preview standing in the top bar.
        await player.Touch(player.Seen<SquadRequirementButton>().First());
        await player.Pass(0.5);
        await player.PressInList("england1");
        await player.PressOnPitch("LB0");

        // Listening begins after the pair is chosen, so an empty list means that for five seconds
        // nothing has replaced the preview.
        var bar = player.Hear<UpdateTopBarStats>();
        await player.Pass(5);
        Assert.Empty(bar);
        // Giving up the swap sends the bar its values again, and the first message must carry the
        // overall of the squad as it really is.
        await player.Keys(Key.Escape, Key.Escape);
        Assert.Equal(player.Get<SquadService>().GetSquadOverall(), bar[0].Stats.TeamOvr);
        // and beside it again what its stamina costs it
        Assert.True(bar[^1] is { IsChange: true, IsMainValueSwap: false });
    }

    [AvaloniaFact]
    public async Task A_demand_is_met_by_keys_alone()
    {
        await using var player = Journey.Start(language: "de");
        await player.SignInAtTier(1);
        await player.OpenLeagueSquad();
        player.Picture();
        // Each round brings on one English card, so the first demand reads 1/2 and then 2/2.
        for (var cards = 1; cards <= 2; cards++)
        {
            await player.Keys(Key.Enter);
            await player.Until(() => player.Seen<CardCell>().Any(), "see the reserves");
            // Tabs until a card has the focus. The limit of nine ends the loop if the focus never
            // gets there.
            for (var tabs = 0; tabs < 9 && player.Focused is not CardCell; tabs++) await player.Keys(Key.Tab);
            player.Picture("drawer");
            // Enter picks the reserve and Down moves on to the pitch. In the second round Right
            // goes one place further, as taking the same place again would send the first English
            // card off and leave the count at 1/2.
            await player.Keys(Key.Enter, Key.Down);
            if (cards == 2) await player.Keys(Key.Right);
            await player.Keys(Key.Enter);
            player.Picture("pair");
            await player.Keys(Key.Enter);
            await player.AgreeOnLeagueEleven();
            Assert.Equal($"{cards}/2", player.Demands.First());
        }
        // With both demands met the focus must already be on Play, so Enter alone starts the
        // match.
        await player.Keys(Key.Enter);
        await player.Find<QuickMatchView>();
    }

    [AvaloniaTheory]
    [InlineData(false)]
    [InlineData(true)]
    public async Task Who_lacks_a_demand_is_led_to_it_unless_a_tutorial_will_show_him_the_upgrade(bool hasTutorial)
    {
        await using var player = Journey.Start(script: Journey.NoScript);
        // Without English cards no reserve can meet the demand, so the drawer has to point to
        // packs. The experience given to ST0 makes an upgrade possible, which is the condition for
        // the tutorial that competes with the drawer.
        await player.SignInAtTier(1, stored =>
        {
            stored.Cards.RemoveAll(card => card.Id.StartsWith("england"));
            stored.Card("ST0").Xp = 5000;
        });
        var store = player.Get<PlayerManager>();
        // A missing completion time makes the card tutorial still due. The drawer then has to stay
        // closed to leave the screen to it.
        if (hasTutorial) store.GetUserDetails()!.FtueCardSkillsTutorialCompletedAt = null;
        await player.OpenLeagueSquad(EQuickMatchRedirect.PrepareSquad);
        Assert.True(player.Get<CardUpgradeService>().CanAnyCardBeUpgraded(player.Builder.GetUserSquad()!.Id));
        Assert.Equal(!hasTutorial, player.Builder.IsDrawerPanelShown);
        Assert.Equal(!hasTutorial, player.Sees("New cards come in packs"));
        if (!hasTutorial) player.Picture();
    }

    [AvaloniaFact]
    public async Task An_inspector_that_is_still_closing_puts_no_bar_over_the_tier_lists_way_back()
    {
        await using var player = Journey.Start(motion: true);
        await player.SignInAtTier(0);
        await player.OpenLeagueSquad();
        await player.InspectOnPitch("ST0");
        // Just 0.02 seconds pass between Escape and the click, so the inspector is still on its
        // way out when the tier list opens.
        player.Key(Key.Escape);
        await player.Pass(0.02);
        player.Click(player.Middle(player.Seen<UnlockTierButton>().Single()));
        await player.Pass(1);
        Assert.Single(player.Seen<LeagueTierListPanel>());
        // By now the inspector has finished closing. Its end must not show the top bar again over
        // the list; closing the list does that.
        Assert.False(player.Get<BarsService>().TopBarVisibility.Value);
        await player.Press("Close");
        Assert.True(player.Get<BarsService>().TopBarVisibility.Value);
    }

    [AvaloniaFact]
    public async Task The_card_that_was_missing_for_the_next_tier_counts_as_soon_as_it_is_bought()
    {
        await using var player = Journey.Start();
        // Leaves one English card where the next tier asks for two. The key is there and 30 points
        // are scored, hence 2/3, and the gems pay for the pack that brings the missing card.
        await player.SignInAtTier(0, stored =>
        {
            stored.Cards.RemoveAll(card => card.Id.StartsWith("england") && card.Id != "england5");
            stored.Unlocks.Add(new("key", Server.Rewards.RewardKind.LeagueTier, "1"));
            (stored.Leagues[0].Best, stored.Wallet[Server.Players.Currency.Gems]) = (30, 5000);
        });
        await player.OpenLeagueSquad();
        await player.See("2/3");
        await player.Press("League deal");
        await player.Press("Buy");
        // The game counts the new card by itself and shows 3/3 while the server's answer is held.
        // The climb must stay closed until that answer has come.
        using (player.Line.Hold("GetUserLeagueInput"))
        {
            await player.TakePack();
            await player.See("3/3");
            await player.Press("UnlockTier");
            await player.Pass(0.3);
            Assert.False(player.CanPress("Climb to tier 2"));
        }
        await player.Until(() => player.CanPress("Climb to tier 2"), "climb once the server agrees", seconds: 10);
    }

    [AvaloniaFact]
    public async Task A_swap_that_is_given_up_changes_nothing()
    {
        await using var player = Journey.Start();
        await player.SignInAtTier(1);
        await player.OpenLeagueSquad(EQuickMatchRedirect.PrepareSquad);
        // Copied into a list of its own, so that the eleven at the end is compared with the one
        // from before the attempts.
        var before = player.LeagueEleven.ToList();
        // The redirect has been used up by opening the screen, so nothing is left of it for the
        // next visit.
        Assert.Null(player.Leagues.QuickMatchGameStateInfo);

        // dropped beside all cards, it goes back into its drawer
        await player.Drag(player.Middle(await player.InDrawer("england0")), new Point(100, 1850));
        await player.Drop();
        await player.Pass(0.5);

        // a slow press is no drop on the keeper, who stands beneath the drawer
        var cell = await player.InDrawer("england1");
        await player.Hold(player.Middle(cell) + new Vector(120, -100), seconds: 0.6);
        await player.Drop();
        await player.See("Choose who makes way");

        // While a reserve waits for his place, a press on the pitch chooses who makes way and must
        // not open the inspector. The stamina overlay and the traits drawer, asked for over the
        // bus, have to stay closed as well.
        await player.PressOnPitch("CM0");
        Assert.False(player.Get<CardInspectorService>().IsOpen);
        player.Get<Bus>().Publish(new ShowHideStaminaOverlayEvent());
        player.Get<Bus>().Publish(new ToggleTraitsDrawer());
        Assert.False(player.Builder.IsStaminaOverlayOpen || player.Builder.IsDrawerPanelShown);
        // Takes the pair apart again, so "Bring on" needs a new choice.
        await player.Press("Choose another");
        Assert.False(player.CanPress("Bring on"));
        await player.Keys(Key.Escape);
        await player.See("Change your eleven");
        await player.AgreeOnLeagueEleven();
        Assert.Equal(before, player.LeagueEleven);
    }

    [AvaloniaFact]
    public async Task A_swap_that_never_reaches_the_server_is_taken_back_and_starts_no_season()
    {
        await using var player = Journey.Start();
        // One English card plays from the start, so the demand begins at 1/2 and a single swap
        // would complete it.
        await player.SignInAtTier(1, stored => stored.Squads.Single(squad => squad.League == 0).Roster[1] = stored.DivisionSquad().Roster[1] with { Card = "england5" });
        await player.OpenLeagueSquad();
        player.ExpectError("Squad save error");
        // Three attempts to save are cut, after which the game gives the swap up.
        player.Line.Cut("updateSquad", times: 3);
        await player.CarryFromDrawer("england0", "ST0");
        await player.Drop();
        // Play can be pressed at once because the game already counts the swap, but the save is
        // still running. When it fails the count falls back to 1/2, england0 leaves the eleven and
        // the squad screen is still there, so no match has started.
        await player.Press("Play");
        Assert.True(player.Builder.IsSavingChanges);
        await player.AgreeOnLeagueEleven();
        Assert.Equal("1/2", player.Demands.First());
        Assert.DoesNotContain("england0", player.LeagueEleven);
        Assert.True(player.CanPress("Change your eleven"));
    }

    [AvaloniaTheory]
    [InlineData(0)]
    [InlineData(0.8)]
    public async Task Each_demand_counts_on_its_own_button_and_a_boost_shows_who_brings_its_trait(double late)
    {
        await using var player = Journey.Start();
        // england0 plays from the start, which gives both card demands a count of 1/5. OVR 80 has
        // no count because it speaks of the whole team.
        await player.SignInAtTier(4, stored => stored.Squads.Single(squad => squad.League == 0).Roster[9] = stored.DivisionSquad().Roster[9] with { Card = "england0" });
        // Runs once without delay and once with the preview 0.8 seconds late; the wait after the
        // touch grows by the same time.
        using var slow = player.Line.Slow(late, "squadPreview");
        await player.OpenLeagueSquad();
        Assert.Equal(["1/5", "OVR 80", "1/5", "3x", "3x"], player.Demands);
        Assert.True(player.Sees("Top tier reached") && !player.CanPress("UnlockTier"));
        player.Picture();

        var bar = player.Hear<UpdateTopBarStats>();
        // A TraitConfig tells a boost from a card demand. Single also proves that just one of the
        // two boosts is still inactive.
        var boost = player.Seen<SquadRequirementButton>().Single(button => button is { TraitConfig: not null, IsFulfilled: false });
        await player.Touch(boost);
        await player.See("Not active yet");
        await player.Pass(0.5 + late);
        player.Picture("boost");
        Assert.NotEmpty(player.Seen<CardCell>());
        Assert.True(bar[^1] is { IsChange: true, IsAffectingStat: false });
        await player.Keys(Key.Escape);
        // the team as it is again, and what its stamina costs it
        Assert.Equal((false, true), (bar[^2].IsChange, bar[^2].IsAffectingStat));
        Assert.True(bar[^1] is { IsChange: true, IsMainValueSwap: false });
    }

    [AvaloniaFact]
    public async Task A_boosts_drawer_does_not_open_before_it_knows_its_cards()
    {
        await using var player = Journey.Start();
        await player.SignInAtTier(4);
        // The last button is a boost, whose drawer needs the server's word on which cards carry
        // the trait. While that is held a touch opens nothing, rather than an empty drawer, and
        // after the release the same touch works.
        using (player.Line.Hold("getActivatingFootballers"))
        {
            await player.OpenLeagueSquad();
            await player.Touch(player.Seen<SquadRequirementButton>().Last());
            Assert.Null(player.Builder.CurrentOpenedPanel);
        }
        await player.Pass(0.5);
        await player.Touch(player.Seen<SquadRequirementButton>().Last());
        Assert.NotNull(player.Builder.CurrentOpenedPanel);
    }

    [AvaloniaFact]
    public async Task An_injured_card_stops_Play_until_the_inspector_has_swapped_it()
    {
        await using var player = Journey.Start();
        // The injury began an hour ago and ends in five hours, so it holds for the whole test.
        await player.SignInAtTier(0, stored => stored.Card("ST0").Injury = new(player.Now.AddHours(-1), player.Now.AddHours(5)));
        // home has sent him because of it
        await player.OpenLeagueSquad(EQuickMatchRedirect.Squad);
        await player.See("Somebody is injured");
        await player.NoLongerSee("Somebody is injured", seconds: 4);
        // Unlike with an unmet demand, Play can be pressed here, and it answers with the message
        // again instead of starting.
        await player.Press("Play");
        await player.See("Somebody is injured");
        Assert.False(player.Seen<SquadLeaguePlayButton>().Single().IsAvailable);
        player.Picture();

        await player.InspectOnPitch("ST0");
        // The swap is made through the service while the inspector is open on the injured card, so
        // the screen beneath has to notice it on the way back.
        await player.While(player.Get<SquadService>().SquadCollectionSwap("ST0", "england0", 0, refreshSquad: true));
        await player.Keys(Key.Escape);
        await player.LeaveInspector();
        await player.AgreeOnLeagueEleven();
        Assert.True(player.Seen<SquadLeaguePlayButton>().Single().IsAvailable);
        Assert.False(player.Get<BarsService>().TabBarVisibility.Value);
    }

    [AvaloniaFact]
    public async Task Play_judges_an_eleven_that_has_changed_behind_the_screen()
    {
        await using var player = Journey.Start();
        await player.SignInAtTier(1, stored =>
        {
            // Two English cards in places 8 and 9 meet the demand from the start.
            var roster = stored.Squads.Single(squad => squad.League == 0).Roster;
            (roster[8], roster[9]) = (roster[8] with { Card = "england0" }, roster[9] with { Card = "england1" });
        });
        await player.OpenLeagueSquad();
        Assert.Equal("2/2", player.Demands.First());
        // The division's card at place 9 is the one that england1 replaced, so this swap undoes
        // that place and leaves one English card. It runs through the service, without a touch on
        // the screen.
        var stranger = player.Stored.DivisionSquad().Roster[9].Card!;
        await player.While(player.Get<SquadService>().SquadCollectionSwap("england1", stranger, 0, refreshSquad: true));

        // Play has to judge the eleven as it is now, not as it was when the demand showed 2/2.
        await player.Touch("Play");
        await player.See("Your eleven doesn't fit yet");
    }

    [AvaloniaFact]
    public async Task A_climb_puts_the_new_tiers_demands_before_the_same_eleven()
    {
        await using var player = Journey.Start();
        // The key is already claimed and 30 points are scored, so the climb is open without a
        // purchase.
        await player.SignInAtTier(0, stored =>
        {
            stored.Unlocks.Add(new("key", Server.Rewards.RewardKind.LeagueTier, "1"));
            stored.Leagues[0].Best = 30;
        });
        await player.OpenLeagueSquad();
        await player.Press("UnlockTier");
        // Looking at the tier list and leaving it must give back the top bar and free the input,
        // or the second visit could not be made.
        await player.Keys(Key.Escape);
        Assert.True(player.Get<BarsService>().TopBarVisibility.Value && !player.Get<InputService>().IsBlocked);
        player.Picture();

        await player.Press("UnlockTier");
        await player.Press("Climb to tier 2");
        // The count 0/2 belongs to the second tier, so its appearance marks the end of the climb.
        // The eleven has stayed the same and has no English card yet.
        await player.HurryUntil(() => player.Demands.Contains("0/2"), "arrive in the next tier");
        await player.Pass(1);
        // An offer may or may not stand in the way at this point, so it is dismissed if it is
        // there.
        if (player.CanPress("Not now")) await player.Press("Not now");
        await player.CarryFromDrawer("england0", "ST0");
        await player.Drop();
        await player.AgreeOnLeagueEleven();
        Assert.Equal("1/2", player.Demands.First());
    }

    [AvaloniaFact]
    public async Task Without_a_next_tier_the_tutorials_league_blocks_nothing_and_a_long_press_is_a_press()
    {
        await using var player = Journey.Start();
        await player.SignInAtTier(0);
        await player.OpenLeague(9);
        await player.While(player.Leagues.FetchUnlockedLeagues());
        // Takes the second tier out of the loaded config, which leaves the league without a next
        // one. It is done before the league is entered.
        player.Leagues.Config.FindLeagueConfig(9)!.Tiers.RemoveAt(1);
        var store = player.Get<PlayerManager>();
        await player.EnterLeague(9);
        await player.SeeLeagueSquad();
        // The tutorial is reopened once the screen stands, so that the press on UnlockTier happens
        // with it unfinished. With no tier to lead to, the press must leave bar and input free.
        store.GetUserDetails()!.FtueCompleted = false;

        await player.Press("UnlockTier");
        Assert.True(player.Get<BarsService>().TopBarVisibility.Value && !player.Get<InputService>().IsBlocked);
        // A hold of 0.6 seconds without moving must open the inspector as a short press does.
        await player.Hold(await player.OnPitch("ST0"), seconds: 0.6);
        await player.Drop();
        await player.Find<CardInspectorView>();
    }

    [AvaloniaFact]
    public async Task The_squad_of_a_league_closes_when_its_time_is_over()
    {
        await using var player = Journey.Start();
        await player.SignInAtTier(0);
        var leagues = player.Leagues.Config.Regions[0].Leagues;
        var england = leagues.FindIndex(league => league.Id == 0);
        // The end time can be given in an initializer but not assigned to a league that already
        // exists, so it is set by reflection.
        typeof(LeagueConfig).GetProperty(nameof(LeagueConfig.LeagueEndTime))!.SetValue(leagues[england], player.Now.UtcDateTime.AddMinutes(5));
        await player.OpenLeagueSquad();
        // Three seconds in, the league still has time and the squad must stay open. Skipping five
        // minutes passes the end, and the player has to be home within two seconds.
        await player.Pass(3);
        Assert.Equal(EGameState.QuickMatch, player.State);
        await player.Skip(TimeSpan.FromMinutes(5));
        await player.Until(() => player.State == EGameState.MainMenu, "be sent home", seconds: 2);
    }

    [AvaloniaFact]
    public async Task A_pack_that_is_bought_beside_the_squad_fills_the_drawer()
    {
        await using var player = Journey.Start();
        // Gems for the pack that is bought below.
        await player.SignInAtTier(1, stored => stored.Wallet[Server.Players.Currency.Gems] = 5000);
        await player.OpenLeagueSquad();
        var (cards, deal) = (player.Stored.Cards.Count, player.Seen<SquadBuildingDailyDealButton>().Single());
        // The dot marks a deal not yet looked at, so it must be gone after the visit.
        Assert.True(HasDot(deal));
        player.Picture();

        await player.Press("League deal");
        await player.Pass(0.5);
        player.Picture("deal");
        await player.Press("Buy");
        await player.TakePack();
        // The shop's views close in steps; the bars can be judged once the deal button is no
        // longer covered.
        await player.Until(() => player.IsOnTop(deal), "be back at the squad");
        Assert.False(HasDot(deal));
        Assert.True(player.Get<BarsService>() is { TopBarVisibility.Value: true, TopBarState.Value: BarsState.Squad, TabBarVisibility.Value: false });
        await player.Press("Change your eleven");
        // The drawer opens filtered by the demand. "Show all" lifts the filter, so cards from the
        // pack that help with nothing are listed too and the count exceeds the six English
        // reserves.
        await player.Press("Show all");
        await player.See("Today's pack for England");
        player.Picture("drawer");
        Assert.True(player.Stored.Cards.Count > cards && player.Builder.CurrentOpenedPanel!.CollectionUI.AllCards.Count > 6);
        await player.Keys(Key.Escape);
        await player.NoLongerSee("Today's pack for England", seconds: 1);
    }

    /// <summary>On a slow line the player is back from a pack before its cards are known.</summary>
    [AvaloniaTheory]
    [InlineData(false)]
    [InlineData(true)]
    public async Task A_card_that_comes_late_joins_the_open_drawer(bool isBoost)
    {
        await using var player = Journey.Start();
        await player.SignInAtTier(4);
        await player.OpenLeagueSquad();
        // The comparison reads as (TraitConfig != null) == isBoost: the first boost when isBoost
        // is true, otherwise the first card demand.
        await player.Touch(player.Seen<SquadRequirementButton>().First(button => button.TraitConfig != null == isBoost));
        var shown = (await player.Find<CardCell>()).Card.FootballerData!;
        // The new card has the same footballer as one already in the drawer, so it is sure to
        // belong there.
        await player.Change(club => club.Cards.Add(new() { Id = "late", Footballer = club.Cards.Find(card => card.Id == shown.FootballerId)!.Footballer, StaminaAt = player.Now }));
        // Tells the game that cards have arrived, while the drawer stays open.
        player.Get<Bus>().Publish(new FootballersReceivedEvent());
        await player.Until(() => player.Builder.CurrentOpenedPanel!.CollectionUI.CollectionList.Any(card => card.FootballerId == "late"), "see the new card");
    }

    [AvaloniaFact]
    public async Task A_card_that_has_risen_to_a_star_is_offered_for_the_boosted_trait_of_stars()
    {
        await using var player = Journey.Start();
        var nearlyStar = KnownEleven.Footballers.First(one => one.Overall == 80).Id;
        // The last stored card is england5. It gets a footballer rated exactly 80, to be raised
        // later in the test.
        await player.SignInAtTier(4, stored => stored.Cards[^1] = stored.Cards[^1] with { Footballer = nearlyStar });
        // Puts the trait that the test is about into the first boost before the screen reads the
        // config.
        player.Leagues.GetTierConfig(4)!.BoostTraitIds[0] = new(TraitId: 11, EffetMultiplier: 2);
        await player.OpenLeagueSquad();

        await player.Change(stored => stored.Card("england5").Level = 5);
        // Held before the inspector closes, so that the question about traits asked after the card
        // has risen stays unanswered for now.
        var slow = player.Line.Hold("getActivatingFootballersForTraits");
        await player.InspectOnPitch("CM0");
        await player.Keys(Key.Escape);
        await player.LeaveInspector();
        await player.Touch(player.Seen<SquadRequirementButton>().Single(button => button.TraitConfig?.Id == 11));
        await player.Pass(1);
        // The drawer opens with what was known before. england5 has to join it when the answer
        // comes, without the drawer being opened again.
        Assert.DoesNotContain("england5", Stars());

        slow.Dispose();
        await player.Until(() => Stars().Contains("england5"), "see the new star");

        // Reads the open drawer anew on each call, which lets Until see the list change.
        IEnumerable<string> Stars() => player.Builder.CurrentOpenedPanel!.CollectionUI.CollectionList.Select(card => card.FootballerId);
    }

    /// <summary>England's packs and those of France take turns.</summary>
    [AvaloniaFact]
    public async Task The_offer_beside_the_squad_is_that_of_the_new_day()
    {
        await using var player = Journey.Start();
        await player.SignInAtTier(0);
        // France must be open as well, or there would be no second league for the offer to move
        // to.
        await player.OpenLeague(1);
        await player.While(player.Get<ShopService>().GetLatest(forceUpdate: true));
        await player.OpenLeagueSquad();
        var deal = player.Seen<SquadBuildingDailyDealButton>().Single();
        // The first text of the button stands for the offer. It is kept so that the next day's can
        // be told from it.
        var today = Journey.TextsIn(deal).First();
        await player.Skip(TimeSpan.FromDays(1));
        await player.Until(() => Journey.TextsIn(deal).First() != today, "see the new offer");
    }

    [AvaloniaFact]
    public async Task The_events_pack_comes_before_the_leagues_and_that_before_the_special_offer()
    {
        await using var player = Journey.Start(prepare: Journey.InStageEvent);
        await player.SignInAtTier(0);
        var shop = player.Get<ShopService>();
        Assert.True(player.Get<StageEventService>().TryGetCurrentStageEventData(out var stage));
        await player.While(shop.GetLatest(forceUpdate: true, default));
        await player.OpenLeagueSquad();
        // The first pack of the league that costs gems, which is the one expected beside the
        // squad.
        var league = shop.LeaguePackOffers!.PacksList.First(offer => offer.Pack.Currency == CurrencyType.GEMS);
        shop.TryGetDailySpecialDeal(out var special);

        (shop.LeaguePackOffers.LeagueId, stage.LeagueCountryCode) = (0, "GB-ENG");
        await Opens(PackTexts.Title(shop.GetCardPacksCanPurchaseWithCurrency(CurrencyType.WORLD_STAGE_CURRENCY)[0].PackContent.MachineName));
        stage.LeagueCountryCode = "FR";
        await Opens(PackTexts.Title(league.Pack.PackContent.MachineName));
        shop.LeaguePackOffers.LeagueId = 1;
        await Opens(special!.Name);
        shop.LeaguePackOffers.LeagueId = 0;
        shop.LeaguePackOffers.PacksList.ForEach(offer => offer.CanPurchase = false);
        await Opens(special.Name);
        player.Picture();

        async Task Opens(string title)
        {
            // Waits for the popup to be fully open before reading it, and closes it again so that
            // the next call finds the button free.
            await player.Press("DailyDeal");
            var popup = await player.Find<SquadBuildingDailyDealPopup>(view => view.ViewState == EViewState.Opened);
            Assert.Contains(title, Journey.TextsIn(popup));
            await player.Keys(Key.Escape);
            await player.Pass(0.3);
        }
    }

    [AvaloniaFact]
    public async Task The_prestige_bar_leads_to_its_rewards_and_has_lost_its_dot_afterwards()
    {
        await using var player = Journey.Start();
        await player.SignInAtTier(0);
        // Ten points reach the first prestige reward, which gives the bar its dot. The fetch has
        // to come before the screen is opened.
        await player.ScoreInLeague(0, 10);
        await player.While(player.Leagues.FetchRewardTracks());
        await player.OpenLeagueSquad();
        var prestige = player.Seen<LeagueSquadReputationPanel>().Single();
        Assert.True(HasDot(prestige));
        await player.Touch(prestige);
        await player.Find<LeagueRewardsView>(view => view.ViewState == EViewState.Opened);
        await player.Pass(1);
        await player.Keys(Key.Escape);
        await player.Until(() => player.CanPress("Play"), "be back at the squad");
        Assert.False(HasDot(prestige));

        // Builds a single reward element outside its track to check its tooltip. The reward
        // unlocks tier id 1, which players read as tier 2.
        var key = player.Get<ISceneObjectInstantiator>().Instantiate<LeagueSeasonRewardTrackElement>();
        await player.While(key.InitAsync(new(12, ELeagueRewardType.LEAGUE_TIER_UNLOCK, 1), positionX: 0, tierNumber: 2, "GB-ENG", interactable: true));
        key.RaiseEvent(new(Avalonia.Controls.Button.ClickEvent));
        await player.See("tier 2");
        player.Picture("tooltip");
    }

    [AvaloniaTheory]
    [InlineData(false, 3)]
    [InlineData(true, 1)]
    [InlineData(true, 1, 0.8)]
    public async Task What_the_cards_have_earned_is_handed_out_once(bool skips, int shown, double late = 0)
    {
        await using var player = Journey.Start(motion: true);
        // The cards and the season are prepared by hand, as no match is played. Each stored card
        // gets 60 experience.
        await player.SignInAtTier(0, stored => stored.Cards.ForEach(card => card.Xp = 60));
        await player.OpenLeagueSquad();
        var seasons = player.Get<QuickMatchService>();
        seasons.CreateSeasonAndSetAsCurrent(0, 0);
        var season = seasons.CurrentSeasonData!;
        // Five cards have earned something to list, but three of them count on the pitch: 30 for
        // ST0, 20 for CM0 and 10 for LB0 make the +60 awaited below. england0 is a reserve, and
        // GK0 has earned nothing.
        foreach (var (id, xp) in new[] { ("ST0", 30), ("england0", 50), ("GK0", 0), ("CM0", 20), ("LB0", 10) })
            season.XpDistributions.Add(new(player.Get<PlayerManager>().GetFootballerById(id)!.CardData.UserCardId) { Xp = xp, MaxXp = 100 });
        // The prestige bar starts at 0 and fills up to the 10 points scored next, hence "10 / 10".
        season.SessionStartingPoints = 0;
        await player.ScoreInLeague(0, 10);
        await player.While(player.Leagues.FetchRewardTracks());
        // Removes the squad view, so that the event below has to build it anew and start the
        // hand-out.
        await player.While(player.Get<IViewService>().DestroyViewAsync(EViewKey.LeagueSquadBuilding));

        using var slow = player.Line.Slow(late);
        player.Get<Bus>().Publish(new LeagueSubInitiatedEvent(TriggerStaminaPanel: false));
        await player.See("+60");
        Assert.False(player.Get<BarsService>().TopBarVisibility.Value);
        await player.Pass(0.55);
        // The click falls into the middle of the hand-out and cuts it short: one gauge still shows
        // text instead of three.
        if (skips) player.Click(new(720, 1200));
        await player.Film("flying", skips ? 0.4 : 0.9, 3);
        Assert.Equal(shown, player.Seen<PostMatchXPGauge>().Count(gauge => Journey.TextsIn(gauge).Any()));
        await player.NoLongerSee("+60");
        Assert.True(player.Get<BarsService>().TopBarVisibility.Value);
        await player.See("10 / 10");
        // The emptied list and the cleared starting points are what keep a second opening from
        // handing the same out again.
        Assert.Empty(season.XpDistributions);
        Assert.Null(season.SessionStartingPoints);
        Assert.False(player.Get<CardInspectorService>().IsOpen);
        // the prestige bar has got full, but who has pressed is on his way elsewhere
        await player.Pass(1.5);
        Assert.Equal(!skips, player.Seen<LeagueRewardsView>().Any());
    }

    /// <summary>
    /// Hidden dots stay in the visual tree, so a part with this class counts only if it can really
    /// be seen.
    /// </summary>
    static bool HasDot(Visual owner) => owner.GetVisualDescendants().Any(part => part.IsEffectivelyVisible && part.Classes.Contains("dot"));
}
