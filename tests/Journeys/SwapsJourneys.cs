/*
 * Plays the card swaps through the real screens against the journey's own server: picking cards,
 * confirming, taking the pack, and what happens when the week ends or the line fails in between.
 * Most journeys call Begin for a known set of spare cards, Open to reach a swap's card list, then
 * Place and Confirm. Results are read from two sides, InSlots, Drawer and Lanes from the screen
 * and Owned from the stored account, so a test can tell what is shown from what is truly owned.
 * Line faults last as long as their using block, unless a test mends the line itself.
 */
using Avalonia;
using Avalonia.Controls;
using Avalonia.Headless;
using Avalonia.Headless.XUnit;
using Avalonia.Input;
using Velmora.Server.Content;
using Velmora.Server.Players;

namespace Velmora.Tests;

/// <summary>Journeys begin on a Saturday, in the week of the front line deal. The week of the back line deal follows.</summary>
public class SwapsJourneys
{
    /// <summary>
    /// Trades three cards for one, with a detour through a wrong choice. DEF0 is placed and taken
    /// back, which is why the counts at the end are one tile, four placings and one removal for a
    /// swap of three cards.
    /// </summary>
    [AvaloniaFact]
    public async Task A_swap_goes_from_its_first_card_to_its_pack()
    {
        await using var player = Journey.Start();
        await Begin(player);
        List<SwapsConfirmSwapAnalyticsEvent> reports = [];
        player.Get<Bus>().Subscribe<SwapsConfirmSwapAnalyticsEvent>(reports.Add);
        var (chosen, placed, removed) = (player.Overhear<SwapsOverviewTileClickedAnalyticEvent>(), player.Overhear<SwapsPlacedCardAnalyticsEvent>(), player.Overhear<SwapsRemovedCardAnalyticsEvent>());
        await player.Pass(1);
        player.Picture("home");
        Assert.True(await HasDot(player));
        await Open(player, "Front line deal", pictures: true);

        // the first demand is the filter, until it is met
        Assert.Equal(["FWD"], Lanes(player));
        player.Picture("empty", large: true);
        await Place(player, "FWD0");
        // With the forward in place his demand is met, so its filter falls away and the drawer
        // shows all four lanes.
        Assert.Equal(["DEF", "FWD", "GKP", "MID"], Lanes(player));
        await Place(player, "DEF0");
        await Place(player, "DEF1");
        // Three cards fill the places, yet a demand is still open, so the swap can't be made. A
        // fourth card is turned away with a message.
        Assert.False(player.CanPress("MakeSwap"));
        await player.Touch(await Cell(player, "DEF2"));
        await player.See("All places are taken");
        await player.Press("ShowRequirements");
        await player.See("0 / 1");
        await player.Pass(0.5);
        player.Picture("unmet");
        await player.Keys(Key.Escape);

        // The slots hold FWD0, DEF0, DEF1, so index 1 is DEF0. Taking it back leaves a gap in the
        // middle, which MID0 fills below: the order becomes FWD0, MID0, DEF1.
        await player.Touch(player.Seen<SwapsCardSlot>().ElementAt(1));
        await player.See("Card 2");
        await player.Pass(0.5);
        player.Picture("card");
        await player.Press("Take back");
        await player.See("Cards: 2 / 3");
        await player.Pass(0.4);
        await player.Touch(player.Seen<SwapsRequirement>().First());
        Assert.Equal(["MID"], Lanes(player));
        await Place(player, "MID0");
        Assert.Equal(["FWD0", "MID0", "DEF1"], InSlots(player));
        await player.Pass(5);
        player.Picture("ready");

        var before = Owned(player);
        await player.Press("MakeSwap");
        await player.See("leave your club for good");
        await player.Keys(Key.Escape);
        await player.Press("MakeSwap");
        await player.Pass(0.5);
        player.Picture("confirm");
        // Confirming twice must still make one swap: Single on the reports below fails if a second
        // one went out.
        await player.Press("ConfirmSwap", times: 2);
        await player.TakePack();
        await player.See("Spare parts");

        // Compares by card id in both directions: exactly the three placed cards are gone, and
        // exactly one new card has come.
        Assert.Equal(["DEF1", "FWD0", "MID0"], before.Except(Owned(player)).Order());
        Assert.Single(Owned(player).Except(before));
        Assert.Equal(("Front line deal", "Easy", true, 3, 1), reports.Select(r => (r.SwapName, r.Difficulty, r.Repeatable, r.CardsBurned, r.CardsRewarded)).Single());
        Assert.Equal((1, 4, 1), (chosen.Count, placed.Count, removed.Count));
        await player.Keys(Key.Escape);
        await player.SeeHome();
        Assert.False(await HasDot(player));
        await player.Until(() => Books.Differences(player).Count == 0, "agree with the server");
    }

    /// <summary>
    /// Two days from the Saturday start lead into the following week, with a card of the old week
    /// still in its slot.
    /// </summary>
    [AvaloniaFact]
    public async Task The_week_ends_in_the_middle_and_the_next_gives_a_named_card()
    {
        await using var player = Journey.Start();
        await Begin(player);
        await Open(player, "Front line deal");
        await Place(player, "FWD0");
        var before = Owned(player);

        // while the server doesn't tell the next week, the game keeps what it has and asks ever more rarely
        using (player.Line.Cut("scheduledSwaps"))
        {
            await player.Skip(TimeSpan.FromDays(2));
            await player.Rest(600);
            var asked = player.Line.Count("scheduledSwaps");
            await player.Rest(600);
            // Counts just the requests of the second rest. At least one shows that the game hasn't
            // given up, at most nine that it has slowed down.
            Assert.InRange(player.Line.Count("scheduledSwaps") - asked, 1, 9);
            Assert.Equal(["FWD0"], InSlots(player));
        }
        // The line works again from here, but the next request may be some way off after so many
        // failures, so time is moved on to reach it.
        await player.Skip(TimeSpan.FromMinutes(5));
        await player.See("Back line deal");
        await player.Pass(1);
        player.Picture("next");
        // A card in a slot still belongs to the player. The end of the week gives up the slot, not
        // the card.
        Assert.Equal(before, Owned(player));

        await Choose(player, "Back line deal");
        foreach (var card in new[] { "DEF0", "DEF1", "DEF2" }) await Place(player, card);
        // Read before the swap is made, then compared with the footballer of the newest stored
        // card, to prove that the card shown is the card given.
        var promised = player.Get<SwapsService>().CurrentSpecificPlayerCardData!.Player.Id;
        await Confirm(player);
        await player.OpenPack();
        await player.Pass(1);
        player.Picture("signed");
        await player.TakePack();
        await player.See("Done");
        await player.Pass(0.5);
        player.Picture("done");
        Assert.Equal(promised, $"{player.Stored.Cards[^1].Footballer}");
        // Unlike the front line deal, which reports itself as repeatable, this swap is closed once
        // it is done.
        Assert.False(player.Seen<SwapsOverviewTile>().Single(tile => tile.Swap.Name == "DefendersForKeeper").FindControl<Button>("Tile")!.IsEnabled);

        await player.Keys(Key.Escape);
        Assert.False(await HasDot(player));
    }

    /// <summary>
    /// The week runs out with the question open, with the request under way, or with its answer
    /// lost. Without a yes the club keeps its size. With a yes three cards go and one comes, so 20
    /// cards would become 18.
    /// </summary>
    [AvaloniaTheory]
    [InlineData("before the yes")]
    [InlineData("before the answer")]
    [InlineData("and the answer is lost")]
    public async Task The_week_ends_at_the_last_question(string when)
    {
        await using var player = Journey.Start();
        await Begin(player);
        await Open(player, "Front line deal");
        foreach (var card in new[] { "FWD0", "MID0", "DEF0" }) await Place(player, card);
        var before = Owned(player).Count;
        await player.Press("MakeSwap");
        await player.Pass(0.5);
        var saysYes = when != "before the yes";
        // Without a yes no completeSwap is sent, so the hold has nothing to catch in that case.
        using (when == "and the answer is lost" ? player.Line.LoseAnswer("completeSwap") : player.Line.Hold("completeSwap"))
        {
            if (saysYes) await player.Press("ConfirmSwap");
            // Waits until the server has taken the cards before the week is skipped. Otherwise the
            // swap could arrive after its week and the test would check another case.
            await player.Until(() => Owned(player).Count == before - (saysYes ? 3 : 0), "give the cards");
            await player.Skip(TimeSpan.FromDays(2));
        }

        if (saysYes) await player.TakePack();
        await player.See("Back line deal");
        Assert.False(player.Sees("didn't go through"));
        Assert.Equal(before - (saysYes ? 2 : 0), Owned(player).Count);
        await player.Until(() => Books.Differences(player).Count == 0, "agree with the server");
        await Choose(player, "Back line deal");
    }

    /// <summary>
    /// Impatient input must not place, swap or confirm anything by accident. Touches go to fixed
    /// points rather than to controls, because what lies under the pointer changes between them.
    /// </summary>
    [AvaloniaFact]
    public async Task A_double_click_or_a_held_key_moves_no_card()
    {
        await using var player = Journey.Start();
        await Begin(player);
        await Open(player, "Front line deal");
        foreach (var card in new[] { "FWD0", "MID0" }) await Place(player, card);
        // The spot is remembered while DEF0 can be reached. The touch right after the card's
        // window closes lands there, and must not place DEF0.
        var beneath = player.Middle(await Cell(player, "DEF0"));
        await player.Touch(player.Seen<SwapsCardSlot>().First());
        await player.Press("Close");
        await player.Touch(beneath);
        await player.Pass(1.2);
        Assert.Equal(["FWD0", "MID0"], InSlots(player));

        // the list moves up under the pointer after each card
        var place = player.Middle(await Cell(player, "DEF0"));
        for (var press = 0; press < 5; press++) await player.Touch(place);
        await player.Until(() => InSlots(player).Count == 3, "place a card");
        Assert.Equal(["FWD0", "MID0", "DEF0"], InSlots(player));
        await player.Pass(1);
        // Five quick touches on one point of the button may open the question, but must not run on
        // into its yes.
        var swap = player.Middle(await player.Find<Button>(button => button.Name == "MakeSwap")) + new Vector(300, 0);
        for (var press = 0; press < 5; press++) await player.Touch(swap);
        Assert.True(player.CanPress("ConfirmSwap"));
        await player.Keys([.. Enumerable.Repeat(Key.Enter, 20), Key.Escape]);
        await player.Pass(0.5);
        var window = TopLevel.GetTopLevel(await player.Find<SwapsView>())!;
        // Presses without a release between them are what a held key sends. None of them may
        // confirm, so completeSwap is still at 0. After the release, one fresh Enter makes the
        // swap.
        for (var repeat = 0; repeat < 3; repeat++)
        {
            window.KeyPressQwerty(PhysicalKey.Enter, RawInputModifiers.None);
            await player.Pass(0.7);
        }
        window.KeyReleaseQwerty(PhysicalKey.Enter, RawInputModifiers.None);
        Assert.Equal(0, player.Line.Count("completeSwap"));
        await player.Keys(Key.Enter);
        await player.TakePack();
    }

    /// <summary>
    /// Cards are added on the server's side, so the reserve has to be refreshed before the game can
    /// know them. "star" is there before the drawer opens, "late" comes while it is open.
    /// </summary>
    [AvaloniaFact]
    public async Task Every_spare_card_is_offered_also_the_best_and_one_that_comes_late()
    {
        await using var player = Journey.Start();
        await Begin(player);
        var best = player.Server!.Get<World>().Footballers.MaxBy(footballer => footballer.Overall)!;
        await player.Change(club => club.Cards.Add(new() { Id = "star", Footballer = best.Id, StaminaAt = player.Now }));
        await player.While(player.Get<PlayerManager>().RefreshPlayerReserve());
        await Open(player, "Spare parts");

        Assert.Contains(Drawer(player), card => card.CardData.UserCardId == "star");
        await player.Change(club => club.Cards.Add(new() { Id = "late", Footballer = best.Id, StaminaAt = player.Now }));
        await player.While(player.Get<PlayerManager>().RefreshPlayerReserve());
        Assert.Contains(Drawer(player), card => card.CardData.UserCardId == "late");
    }

    /// <summary>
    /// Five cards wait in a swap while the club changes behind it. Four lose their place, each for
    /// another reason, and MID0 alone stays.
    /// </summary>
    [AvaloniaFact]
    public async Task Cards_that_found_another_use_have_left_the_swap()
    {
        await using var player = Journey.Start();
        await Begin(player);
        await Open(player, "Spare parts");
        foreach (var card in new[] { "DEF0", "DEF1", "DEF2", "MID0", "MID1" }) await Place(player, card);
        await player.Keys(Key.Escape);
        await player.Keys(Key.Escape);
        await player.SeeHome();

        await player.Change(club =>
        {
            // DEF0 joins the squad, DEF1 gets a set, DEF2 leaves the club and MID1 is pinned. MID0
            // is left alone, to show that the clearing takes no more than it must.
            club.DivisionSquad().Roster[1] = club.DivisionSquad().Roster[1] with { Card = "DEF0" };
            club.Cards.Find(card => card.Id == "DEF1")!.Set = 308;
            club.Cards.RemoveAll(card => card.Id == "DEF2");
            club.Pinned = ["MID1"];
        });
        await player.While(player.Get<PlayerManager>().RefreshAllPlayer());
        await player.Press("Swaps");
        // The removals are slowed, so the slots are looked at while the server may still be busy
        // with them.
        using (player.Line.Slow(1, "removeCardFromSwap"))
        {
            await TouchTile(player, "Spare parts");
            await player.Find<SwapsCardSlot>();
        }

        Assert.Equal(["MID0"], InSlots(player));
        // MID0 is missing from the drawer too, since it lies in a slot. The others are either no
        // longer spare or no longer owned.
        Assert.DoesNotContain(Drawer(player), card => card.CardData.UserCardId is "DEF0" or "DEF1" or "DEF2" or "MID0" or "MID1");
    }

    /// <summary>
    /// Refuses the three requests of a swap in turn: adding a card, completing, and redeeming. The
    /// first two must leave the club as it was. After the third the cards are spent, so the reward
    /// has to remain claimable.
    /// </summary>
    [AvaloniaFact]
    public async Task No_card_is_gone_without_its_reward()
    {
        await using var player = Journey.Start();
        player.AllowError("Error adding card");
        await Begin(player);
        await Open(player, "Front line deal");
        var before = Owned(player);
        using (player.Line.Refuse("addCardToSwap"))
        {
            await player.Touch(await Cell(player, "FWD0"));
            await player.See("That card didn't get in");
            // The touched card may show in its slot before the server has answered, so the test
            // waits for the slot to empty again.
            await player.Until(() => InSlots(player).Count == 0, "get the card back");
        }
        foreach (var card in new[] { "FWD0", "MID0", "DEF0" }) await Place(player, card);
        using (player.Line.Refuse("completeSwap"))
        {
            await Confirm(player);
            await player.See("Your cards are safe");
        }
        Assert.Equal(before, Owned(player));

        await TouchTile(player, "Front line deal");
        using (player.Line.Refuse("redeemRewardBundle"))
        {
            await Confirm(player);
            await player.See("Your reward is safe", seconds: 30);
            await player.See("Spare parts");
        }
        // The swap went through and its reward didn't: three cards are gone and none has come. Two
        // days later, with the swap's week over, opening the swaps still hands out the pack, which
        // brings the loss down to two.
        Assert.Equal(before.Count - 3, Owned(player).Count);
        await player.Skip(TimeSpan.FromDays(2));
        await player.See("Back line deal");
        await player.Keys(Key.Escape);
        await player.Press("Swaps");
        await player.TakePack();
        Assert.Equal(before.Count - 2, Owned(player).Count);
    }

    /// <summary>
    /// The server completes the swap but the game never hears of it. It must find out by itself,
    /// either at once or, with getActiveSwaps cut as well, after the line is mended. Both ways end
    /// at three cards less and one more.
    /// </summary>
    [AvaloniaTheory]
    [InlineData(false)]
    [InlineData(true)]
    public async Task A_swap_whose_answer_is_lost_still_pays(bool lineStaysDown)
    {
        await using var player = Journey.Start();
        await Begin(player);
        await Open(player, "Front line deal");
        foreach (var card in new[] { "FWD0", "MID0", "DEF0" }) await Place(player, card);
        var before = Owned(player).Count;
        player.Line.LoseAnswer("completeSwap");
        if (lineStaysDown) player.Line.Cut("getActiveSwaps");
        await Confirm(player);
        if (lineStaysDown)
        {
            // With no way to ask what became of the swap, the game ends in the general error. The
            // long wait leaves room for its attempts before that.
            await player.See(Terms.Get("Popups/ErrorDesc"), seconds: 120);
            player.Line.Mend();
            await player.Keys(Key.Enter);
            await player.Skip(TimeSpan.FromMinutes(1));
            await player.See("Your reward is safe", seconds: 70);
            Assert.Empty(Books.Differences(player));
            await player.Press("Swaps");
        }
        await player.TakePack();
        await player.Until(() => Books.Differences(player).Count == 0, "agree with the server");
        Assert.Equal(before - 2, Owned(player).Count);
        Assert.False(player.Sees("didn't go through"));
    }

    /// <summary>
    /// The view has to open before its data is there, and a player who has left it must not be
    /// pulled back.
    /// </summary>
    [AvaloniaFact]
    public async Task On_a_slow_line_the_swaps_open_at_once_and_never_over_another_screen()
    {
        await using var player = Journey.Start();
        await player.SignIn();
        using (player.Line.Hold("getActiveSwaps"))
        {
            await player.Press("Swaps");
            await player.Find<SwapsView>(view => view.ViewState == EViewState.Opened);
            player.Picture("loading");
            await player.Press("Back");
            await player.Until(() => !player.Seen<SwapsView>().Any(), "be back at home", seconds: 1);
        }
        // The held answer is let go by now. Time passes so that a late opening would show itself
        // before the check.
        await player.Pass(2);
        Assert.Empty(player.Seen<SwapsView>());
    }

    /// <summary>
    /// Fills a swap of eight in German with the keyboard, from a club large enough to meet its
    /// demands.
    /// </summary>
    [AvaloniaFact]
    public async Task A_long_swap_is_looked_into_and_filled_by_keys()
    {
        await using var player = Journey.Start(language: "de");
        await player.SignIn();
        await player.Own(300);
        await player.Press("Swaps");

        // the pack on a tile tells its odds, and doesn't open the tile
        await player.Touch((await player.Find<SwapsRewardVisual>()).FindControl<Button>("Pack")!);
        await player.Find<SquadBuildingDailyDealPopup>();
        await player.Pass(1);
        player.Picture("odds");
        await player.Keys(Key.Escape);
        await player.Pass(0.5);
        Assert.Empty(player.Seen<SwapsFirstEncounterPanel>());

        await TouchTile(player, "Eine Stufe höher");
        await player.PressByKeys("Karten wählen");
        await player.Press("ShowHelp");
        await player.Pass(0.3);
        player.Picture("help");
        await player.Keys(Key.Escape);
        await player.Press("Expand");
        await player.Touch(player.Seen<SwapsRequirement>().ElementAt(1));
        // Touching the second demand narrows the drawer to goalkeepers rated 60 or more.
        Assert.All(Drawer(player), card => Assert.True(card.CardData is { OverallRating: >= 60, Player.Position: "GOALKEEPER" }));
        player.Picture("expanded");

        await player.Pass(0.4);
        // Arrow keys and Enter act on the focused control, so the focus is moved into the cards
        // first.
        player.Seen<CollectionUI>().Single().FocusCards();
        await player.Keys(Key.Right);
        // Each Enter has to add exactly one card before the next is sent, so a lost or doubled key
        // stops the loop at its own number.
        for (var placed = 1; placed <= 8; placed++)
        {
            await player.Keys(Key.Enter);
            await player.Until(() => player.Get<SwapsService>().GetCardsFromAllSwaps().Count == placed, $"place card {placed}");
            await player.Pass(1);
            if (placed == 6) player.Picture("six", large: true);
        }
        // With all eight places filled, the same key no longer places a card but brings up the
        // question.
        await player.Keys(Key.Enter);
        await player.See("Tauschen?");
        await player.Pass(0.5);
        player.Picture("confirm");
    }

    [AvaloniaFact]
    public async Task The_next_account_sees_nothing_of_the_last()
    {
        await using var player = Journey.Start();
        await Begin(player);
        await Open(player, "Spare parts");
        await Place(player, "DEF0");
        // Taken before the log out, so that the very object that held the first account's swaps is
        // the one found empty.
        var swaps = player.Get<SwapsService>();
        player.Get<Bus>().Publish(new LogOutEvent());
        await player.Reach(EGameState.Login);
        await player.Pass(1);

        Assert.Empty(player.Seen<SwapsView>());
        Assert.Empty(swaps.ActiveSwaps);
        Assert.Null(swaps.CurrentSwapData);
    }

    /// <summary>
    /// Opens each swap once in each language and takes its pictures. The name carries the language,
    /// which tells the two runs apart.
    /// </summary>
    [AvaloniaTheory]
    [InlineData("en")]
    [InlineData("de")]
    public async Task Every_swap_of_every_week_can_be_read(string language)
    {
        await using var player = Journey.Start(language: language, name: $"Every_swap_{language}");
        await Begin(player);
        await player.Own(120);
        await player.Press("Swaps");
        var swaps = player.Get<SwapsService>();
        HashSet<string> seen = [];
        foreach (var week in player.Server!.Get<World>().Swaps.Weeks)
        {
            // After a skip the old week may still be loaded. An end that lies ahead of the
            // player's clock shows that the current one has arrived.
            await player.Until(() => swaps.CurrentSwapsEndTime > player.Now, "get the week");
            await player.Pass(1);
            player.Picture("week");
            // Add returns false for a name already in the set, so a swap that comes back in a
            // later week isn't opened again.
            foreach (var swap in swaps.ScheduledSwaps.Where(swap => seen.Add(swap.Name)))
            {
                await TouchTile(player, Terms.Get(swap.TitleTerm));
                await player.Find<SwapsFirstEncounterPanel>();
                await player.Pass(0.7);
                player.Picture(swap.Name);
                await player.Keys(Key.Enter);
                await player.Find<SwapsMainPanel>();
                await player.Pass(0.4);
                player.Picture($"{swap.Name}-slots");
                Assert.Equal(swap.NumberOfCards, player.Seen<SwapsMainPanelSlots>().Single().FindControl<Panel>("Row")!.Children.Count);
                await player.Keys(Key.Escape);
            }
            await player.Skip(TimeSpan.FromDays(7));
        }
        // Equal counts prove that no swap is left out of all the weeks.
        Assert.Equal(player.Server.Get<World>().Swaps.Swaps.Length, seen.Count);
    }

    /// <summary>A guest whose spare cards are three weak ones of each lane: "DEF0" and so on.</summary>
    static async Task Begin(Journey player)
    {
        await player.SignIn();
        var footballers = player.Server!.Get<World>().Footballers.OrderBy(footballer => footballer.Overall);
        await player.Change(club =>
        {
            // Cards in use stay, so the squad remains whole. The rest make way for a reserve the
            // tests can name.
            var playing = club.CardsInUse();
            club.Cards.RemoveAll(card => !playing.Contains(card.Id));
            // The footballers come sorted from weakest up and GroupBy keeps that order, so the
            // first three of each lane are its weakest. The id joins lane and index: the second
            // weakest defender is "DEF1".
            club.Cards.AddRange(footballers.GroupBy(footballer => footballer.Lane)
                .SelectMany(lane => lane.Take(3).Select((footballer, i) => new OwnedCard { Id = $"{lane.Key}{i}", Footballer = footballer.Id, StaminaAt = player.Now })));
        });
        await player.While(player.Get<PlayerManager>().RefreshPlayerReserve());
    }

    /// <summary>
    /// Starts at home and ends with the swap's cards ready to be touched.
    /// </summary>
    static async Task Open(Journey player, string title, bool pictures = false)
    {
        await player.Press("Swaps");
        await player.See(title);
        await player.Pass(1);
        if (pictures) player.Picture("overview", large: true);
        await Choose(player, title);
    }

    /// <summary>
    /// Starts at the overview, so a test that is already there after a change of week can use it
    /// without Open.
    /// </summary>
    static async Task Choose(Journey player, string title)
    {
        await TouchTile(player, title);
        await player.Press("Choose cards");
        await player.Find<CardCell>();
        await player.Pass(0.4);
    }

    /// <summary>
    /// Titles are compared as translated, so the caller passes the words of the journey's language.
    /// A tile covered by something else doesn't count, as the touch would hit what covers it.
    /// </summary>
    static async Task TouchTile(Journey player, string title) =>
        await player.Touch(await player.Find<SwapsOverviewTile>(tile => Terms.Get(tile.Swap.TitleTerm) == title && player.IsOnTop(tile)));

    static async Task<bool> HasDot(Journey player) => (await player.Find<HomeSwapsWidget>()).FindControl<Border>("News")!.IsVisible;

    /// <summary>
    /// The list scrolls, and a touch goes to whatever is on top. The cell is therefore brought into
    /// view and waited for until nothing covers it.
    /// </summary>
    static async Task<CardCell> Cell(Journey player, string id)
    {
        var cell = await player.Find<CardCell>(one => one.Card.CardData?.UserCardId == id);
        cell.BringIntoView();
        await player.Pass(0.2);
        await player.Until(() => player.IsOnTop(cell), $"reach {id}");
        return cell;
    }

    /// <summary>
    /// Waits until the service itself lists the card, so a placing that fails stops the test here.
    /// The pause keeps the next touch apart from this one, since quick touches in a row place a
    /// single card.
    /// </summary>
    static async Task Place(Journey player, string id)
    {
        await player.Touch(await Cell(player, id));
        await player.Until(() => player.Get<SwapsService>().GetCardsFromAllSwaps().Exists(card => card.UserCardId == id), $"place {id}");
        await player.Pass(0.4);
    }

    /// <summary>
    /// Returns without waiting for an outcome, because callers expect different ones: a pack, a
    /// refusal or a lost answer.
    /// </summary>
    static async Task Confirm(Journey player)
    {
        await player.Press("MakeSwap");
        await player.Pass(0.5);
        await player.Press("ConfirmSwap");
    }

    /// <summary>
    /// Builds a new list on each call, so one taken before a swap stays as it was and can be
    /// compared afterwards.
    /// </summary>
    static List<string> Owned(Journey player) => [.. player.Stored.Cards.Select(card => card.Id)];

    /// <summary>
    /// Empty slots have no card id and are dropped by OfType: FWD0, nothing, DEF1 gives two
    /// entries. The count is therefore that of placed cards, not of places.
    /// </summary>
    static List<string> InSlots(Journey player) => [.. player.Seen<SwapsCardSlot>().Select(slot => slot.UserCardId).OfType<string>()];

    /// <summary>
    /// Needs exactly one card list on screen, and Single throws otherwise.
    /// </summary>
    static IReadOnlyList<UserFootballer> Drawer(Journey player) => player.Seen<CollectionUI>().Single().CollectionList;

    /// <summary>
    /// Gives each lane once and in alphabetical order, so the checks depend neither on how many
    /// cards a lane has nor on how the drawer sorts them.
    /// </summary>
    static IEnumerable<string> Lanes(Journey player) => Drawer(player).Select(card => DataUtil.ToPositionAcronym(card.CardData.Player.Position)).Distinct().Order();
}
