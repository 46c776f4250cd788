/*
 * Swaps cards in and out of a known squad in which "weak" keeps the goal and "good" and "best"
 * wait in reserve. The tests reach the swap by button, key, swipe or list, from the pitch, the
 * collection or a match. Most open the inspector, make the swap, wait in LeaveInspector until it
 * has closed and then call AssertKeeper, which holds the server's roster against the client's.
 * Trouble with the server is arranged through player.Line before the swap starts, because the save
 * follows at once.
 */
using Avalonia;
using Avalonia.Controls;
using Avalonia.Headless.XUnit;
using Avalonia.Input;
using Avalonia.VisualTree;

namespace Velmora.Tests;

public class CardSwapJourneys
{
    [AvaloniaTheory]
    [InlineData("en")]
    [InlineData("de")]
    public async Task A_card_of_the_pitch_leaves_for_a_reserve_that_the_player_has_weighed(string language)
    {
        await using var player = Journey.Start(name: $"Weighed swap {language}", language: language);
        await player.SignInWithKnownEleven();
        await player.OpenSquad();
        // Listening starts before the card is opened, because opening it already publishes the
        // proposal that is awaited next.
        var previews = player.Hear<UpdateTopBarStats>();
        await player.InspectOnPitch("weak");
        // The pattern looks at the last event alone: it must be a proposed change, and its team
        // rating must beat that of the squad as it stands.
        await player.Until(() => previews is [.., { IsChange: true } proposed] && proposed.Stats.TeamOvr > player.Get<SquadService>().GetSquadOverall(), "see what the proposal would do");
        player.Picture("proposal");
        await player.Press("UpgradeOption");
        await player.Pass(0.5);
        player.Picture("upgrade");
        await player.Press("SwapOption");
        await player.Pass(0.5);
        previews.Clear();

        await player.Press("SwapWith");
        await player.Find<SwapSelection>();
        Assert.Equal(["best", "good"], Listed(player));
        // Opening the list chooses nobody, so there is nothing to confirm until a card is pressed.
        Assert.False(player.CanPress("ConfirmSwap"));
        player.Picture("list");
        await player.PressInList("best");
        await player.Until(() => previews.Count > 0, "see what the swap would do");
        Assert.True(previews[^1].IsChange && previews[^1].Stats.TeamOvr > player.Get<SquadService>().GetSquadOverall());
        player.Picture("chosen");

        // the first step back only takes the choice away
        await player.Keys(Key.Escape);
        // The top bar has to return to the squad as it stands. Were the last event still a change,
        // the bar would go on promising the rating of a card that is no longer chosen.
        Assert.False(previews[^1].IsChange);
        await player.PressInList("good");
        await player.Pass(0.5);
        // Choosing "good" has published a preview of its own. It is dropped here, so that whatever
        // turns up afterwards can only come from the wallet.
        previews.Clear();
        await player.While(player.Get<PlayerManager>().RefreshPlayerWallet());
        await player.Pass(0.5);
        // news of the wallet don't bring the proposal back
        Assert.Empty(previews);
        // The second press must not undo or repeat the first: "good" has to be in goal at the end,
        // at the server and in the client alike.
        await player.Press("ConfirmSwap", times: 2);
        await player.LeaveInspector();

        await player.Find<PitchCard>(card => card.FootballerId == "good");
        AssertKeeper(player, "good");
        await player.Pass(1);
        player.Picture("after");
    }

    /// <summary>
    /// In each case "good" is still offered as the quick swap, yet Enter opens the list and "weak"
    /// stays in goal. The cases reach that point with full stamina, by way of the upgrade and back
    /// to the swap, and with a tired keeper.
    /// </summary>
    [AvaloniaTheory]
    [InlineData(100)]
    [InlineData(100, "UpgradeOption", "SwapOption")]
    [InlineData(10, "SwapOption")]
    public async Task Enter_brings_on_no_better_card_that_costs_the_team_a_trait_worth_more(int stamina, params string[] options)
    {
        await using var player = Journey.Start();
        await player.SignInWithKnownEleven(stored =>
        {
            // Without "best", the one reserve left to offer is "good".
            stored.Cards.Remove(stored.Card("best"));
            // three of the World Stage lift the whole team, and the keeper is one of them
            foreach (var (id, area) in new[] { ("weak", "GK"), ("card9", "ST"), ("card10", "RW") })
                stored.Cards[stored.Cards.IndexOf(stored.Card(id))] = new() { Id = id, Footballer = KnownEleven.Footballers.First(one => one.Area == area && one is { Edition: "stage", Overall: < 76 }).Id };
            // This has to follow the loop, which puts a new object in the place of "weak". A
            // stamina set earlier would be lost with the old one.
            stored.Card("weak").Stamina = stamina;
        });
        await player.OpenSquad();
        await player.InspectOnPitch("weak");
        foreach (var option in options) await player.PressByKeys(option);
        await player.Pass(1.2);
        player.Picture();
        Assert.Equal("good", player.Seen<CardInspectorView>().Single().QuickSwap?.FootballerId);

        await player.Keys(Key.Enter);

        await player.Find<SwapSelection>();
        AssertKeeper(player, "weak");
    }

    /// <summary>
    /// The side from which the card is opened decides who comes on. From the pitch "weak" is open
    /// and a quick swipe brings on "best"; from the collection "good" is open and takes the place
    /// of "weak", whichever way it is swiped.
    /// </summary>
    [AvaloniaTheory]
    [InlineData(true, true, "best")]
    [InlineData(false, true, "good")]
    [InlineData(false, false, "good")]
    public async Task A_swipe_swaps_in_either_direction(bool isFromPitch, bool isQuick, string keeper)
    {
        await using var player = Journey.Start(name: $"Swipe {isFromPitch} {isQuick}");
        await player.SignInWithKnownEleven();
        var quickSwaps = player.Hear<QuickSwapAnalyticEvent>();
        if (isFromPitch)
        {
            await player.OpenSquad();
            await player.InspectOnPitch("weak");
        }
        else
        {
            await player.While(player.Go(EGameState.SquadCollection));
            await player.PressInList("good");
            await player.Press("SwapOption");
        }

        // A drag to the right swaps at once, a drag to the left opens the list. The card moves
        // with Drag and the choice is made only by Drop, so the picture between them catches it on
        // its way.
        await player.Drag("Card", isQuick ? 260 : -260);
        player.Picture();
        await player.Drop();
        if (!isQuick)
        {
            await player.Find<SwapSelection>();
            // Seen from a reserve, the list holds those who could leave the pitch for him, and for
            // the keeper "good" that is "weak" alone.
            Assert.Equal(["weak"], Listed(player));
            await player.PressInList("weak");
            await player.Press("ConfirmSwap");
        }
        await player.LeaveInspector();

        AssertKeeper(player, keeper);
        // Only the swipe to the right counts as a quick swap; the way through the list must send
        // no such event.
        Assert.Equal(isQuick ? 1 : 0, quickSwaps.Count);
    }

    [AvaloniaFact]
    public async Task A_card_that_plays_already_cannot_be_brought_on_a_second_time()
    {
        await using var player = Journey.Start();
        await player.SignInWithKnownEleven();
        await player.While(player.Go(EGameState.SquadCollection));
        await player.PressInList("good");
        // The button works for the reserve first. So when it is off for "weak" below, that is due
        // to the card reached and not to the way the inspector was opened.
        Assert.True(player.CanPress("SwapOption"));

        while (!player.Sees(player.Get<PlayerManager>().GetFootballerById("weak")!.FullName) && player.CanPress("Next")) await player.Keys(Key.Right);

        Assert.False(player.CanPress("SwapOption"));
    }

    [AvaloniaFact]
    public async Task A_swap_that_the_server_refuses_is_told_and_can_be_made_again_by_keys()
    {
        await using var player = Journey.Start();
        await player.SignInWithKnownEleven();
        await player.OpenSquad();
        await player.InspectOnPitch("weak");
        player.ExpectError("Squad save error");
        // One refusal only: the swap by Enter fails, and the second try with the same button gets
        // through.
        player.Line.Refuse("updateSquad", times: 1);

        await player.Keys(Key.Enter);
        await player.See("That didn't work");
        await player.Until(() => player.CanPress("QuickSwap"), "try again");
        player.Picture();
        Assert.True(player.CanPress("Close"));
        // After the refusal the client must be back at the roster the server still has, with
        // "weak" in goal.
        AssertKeeper(player, "weak");

        await player.PressByKeys("QuickSwap");
        await player.LeaveInspector();
        AssertKeeper(player, "best");
    }

    [AvaloniaTheory]
    [InlineData("refused")]
    [InlineData("cut")]
    public async Task A_failed_swap_of_the_list_is_told_where_it_hides_no_title_and_no_way_out(string trouble)
    {
        await using var player = Journey.Start(name: $"Failed swap {trouble}");
        await player.SignInWithKnownEleven();
        await player.OpenSquad();
        await player.InspectOnPitch("weak");
        await player.Press("SwapWith");
        await player.PressInList("good");
        player.ExpectError("Squad save error");
        // The handle is thrown away because this test never lifts the trouble; it ends with "weak"
        // still in goal.
        _ = trouble == "cut" ? player.Line.Cut("updateSquad") : player.Line.Refuse("updateSquad");

        await player.Press("ConfirmSwap");
        var toast = await player.Find<ToastNotifComponent>();
        await player.Until(() => player.CanPress("ConfirmSwap"), "try again");
        player.Picture();
        // The toast is checked against the buttons of the list first and, once the list is closed,
        // against the button of the inspector beneath it, since each has its own way out.
        AssertClearOfToast("Cancel", "CloseSwap");
        await player.Press("CloseSwap");
        AssertClearOfToast("Close");

        AssertKeeper(player, "weak");

        // Single makes the check fail as well when a named control is not on the screen, so a
        // button that has vanished does not pass as clear of the toast.
        void AssertClearOfToast(params string[] names) =>
            Assert.All(names, name => Assert.False(PlaceOf(player.Seen<Control>().Single(one => one.Name == name)).Intersects(PlaceOf(toast))));

        // Bounds are relative to a control's parent, and the toast and the buttons have different
        // parents. Each rectangle is therefore taken at the control's own size and carried over to
        // the coordinates of the stage, where the two can be compared.
        Rect PlaceOf(Control control) => new Rect(control.Bounds.Size).TransformToAABB(control.TransformToVisual(player.Stage)!.Value);
    }

    [AvaloniaFact]
    public async Task A_swap_chosen_by_keys_stands_when_only_the_answer_was_lost()
    {
        await using var player = Journey.Start();
        await player.SignInWithKnownEleven();
        await player.OpenSquad();
        await player.InspectOnPitch("weak");
        player.ExpectError("Squad save error");
        // The server carries out the change and only its answer gets lost. Going back to "weak"
        // would then part the client from the server, so the swap has to stand.
        player.Line.LoseAnswer("updateSquad");

        await player.PressByKeys("SwapWith");
        // The keys need cards to move over, so the first cell is awaited before they are sent.
        await player.Find<CardCell>();
        // With "best" listed before "good", two steps to the right and Enter choose "good".
        await player.Keys(Key.Right, Key.Right, Key.Enter);
        await player.PressByKeys("ConfirmSwap");

        await player.LeaveInspector();
        AssertKeeper(player, "good");
    }

    [AvaloniaFact]
    public async Task While_a_slow_swap_is_saved_no_key_leaves_or_swaps_again()
    {
        await using var player = Journey.Start();
        await player.SignInWithKnownEleven();
        await player.OpenSquad();
        await player.InspectOnPitch("weak");
        // Counted beforehand, so that the comparison at the end sees the saves of this swap alone.
        var saves = player.Line.Count("updateSquad");
        player.Line.Slow(3, "updateSquad");

        // The first Enter starts the quick swap. The other three keys fall into the time of the
        // slow save, where Escape may not close the inspector and Enter may not send a second
        // save.
        await player.Keys(Key.Enter, Key.Enter, Key.Escape, Key.Enter);
        await player.Pass(1);
        Assert.True(player.Get<CardInspectorService>().IsOpen);
        await player.LeaveInspector();

        await player.Find<PitchCard>(card => card.FootballerId == "best");
        AssertKeeper(player, "best");
        Assert.Equal(saves + 1, player.Line.Count("updateSquad"));
    }

    [AvaloniaTheory]
    [InlineData("heal", "weak", "en")]
    [InlineData("swap", "good", "de")]
    public async Task An_injured_card_of_the_pitch_is_healed_or_taken_off(string choice, string keeper, string language)
    {
        await using var player = Journey.Start(name: $"Injured {choice}", language: language);
        await player.SignInWithKnownEleven(stored =>
        {
            // Both injuries began an hour ago and last two hours more by the journey's own clock.
            // As "best" is hurt too, the list of replacements shrinks to "good".
            stored.Card("weak").Injury = stored.Card("best").Injury = new(player.Now.AddHours(-1), player.Now.AddHours(2));
            stored.Wallet["INJURY_HEAL_BOOSTER"] = 1;
        });
        var told = player.Hear<AnalyticInjuryHealedOrSwapEvent>();
        await player.OpenSquad();
        await player.InspectOnPitch("weak");
        player.Picture();

        if (choice == "heal")
        {
            await player.Press("Heal");
            await player.See("Well rested");
            player.Picture("healed");
            // where the heal was, no button brings on another
            Assert.Empty(player.Seen<SwapPanel>());
            await player.Press("Close");
        }
        else
        {
            await player.Press("Replace");
            await player.Find<SwapSelection>();
            Assert.Equal(["good"], Listed(player));
            await player.PressInList("good");
            await player.Press("ConfirmSwap");
        }
        await player.LeaveInspector();

        AssertKeeper(player, keeper);
        // In the swap case "weak" is still hurt, but he is in reserve now, and only those in the
        // squad count here.
        Assert.False(player.Get<PlayerManager>().SquadContainsInjuredPlayer());
        // Single also demands that the choice was reported exactly once, and it is marked as made
        // outside a match.
        Assert.Equal((choice, "GK", "SquadDivision", false), told.Select(one => (one.Choice, one.Position, one.Location, one.DoneInMatch)).Single());
    }

    [AvaloniaFact]
    public async Task An_injury_in_a_match_waits_for_a_substitute_who_is_none_of_half_time()
    {
        await using var player = Journey.Start();
        await player.SignInWithKnownEleven();
        var (store, inspector) = (player.Get<PlayerManager>(), player.Get<CardInspectorService>());
        player.Get<SquadStateController>().SquadContextState = ESquadContextState.HalfTime;
        List<(string, string)> sent = [];
        var closes = 0;
        // The inspector is opened with two callbacks in place of a save of its own: one counts how
        // often it closes, the other collects who leaves for whom.
        await player.While(inspector.InitInjuryPanelDuringMatch(
            store.GetSquadRosterEntryFromFootballerId("weak"), store.GetFootballerById("weak")!, store.GetFootballerById("best"), EPitchAreaType.GK,
            () => closes++, (leaving, coming) => sent.Add((leaving, coming))));
        await player.See("59");
        Assert.DoesNotContain(player.Seen<CardCondition>(), player.Seen<CardInspectorView>().Single().IsVisualAncestorOf);
        player.Picture();

        // Escape must not close the panel, and Enter must open the list instead of taking the
        // substitute who was passed in.
        await player.Keys(Key.Escape, Key.Enter);
        await player.Find<SwapSelection>();
        // The first Escape leaves the list; the second finds the injury still undecided and must
        // not close the inspector.
        await player.Keys(Key.Escape, Key.Escape);
        Assert.True(inspector.IsOpen);
        await player.Press("Replace");
        await player.PressInList("good");
        await player.Press("ConfirmSwap", times: 2);
        await player.Pass(1);

        // Two presses on confirm, yet the match hears of one change.
        Assert.Equal([("weak", "good")], sent);
        Assert.True(inspector.IsOpen && store.IsFootballerInSquad("good"));
        Assert.Empty(player.Get<SquadService>().GetSubs());
        // Until the match goes on, only the client has "good" in its squad, while the server still
        // has "weak" in goal. That is why AssertKeeper, which wants both alike, cannot be used
        // here.
        Assert.Equal("weak", StoredKeeper(player));
        // Making the swap leaves the inspector open; it goes only when the match reports the swap
        // as finished, and the close callback must then have run once.
        inspector.FinishSwapWithForInjuryMidMatch();
        await player.LeaveInspector();
        Assert.Equal(1, closes);
    }

    [AvaloniaTheory]
    [InlineData("injured")]
    [InlineData("taken off")]
    [InlineData("brought on and taken off")]
    public async Task Who_was_injured_or_taken_off_in_the_match_is_passed_over_for_the_next_best(string how)
    {
        await using var player = Journey.Start(name: $"Passed over {how}");
        await player.SignInWithKnownEleven();
        await player.OpenSquad();
        await player.InspectOnPitch("weak");
        // The starting point: before anything happens in the match, "best" is the one offered.
        Assert.Equal("best", player.Seen<CardInspectorView>().Single().QuickSwap?.FootballerId);
        await player.Keys(Key.Escape);
        await player.LeaveInspector();
        var (inspector, best) = (player.Get<CardInspectorService>(), player.Get<PlayerManager>().GetFootballerById("best")!);
        if (how == "injured")
        {
            // Opening and finishing the panel for "best" is enough to mark him as injured in this
            // match; nobody is swapped for him.
            await player.While(inspector.InitInjuryPanelDuringMatch(null, best, null, EPitchAreaType.GK, null, (_, _) => { }));
            inspector.FinishSwapWithForInjuryMidMatch();
            await player.LeaveInspector();
        }
        // An entry names the one who leaves and then the one who comes on. For the third case this
        // goes in first, so that "best" has come on before the next entry takes him off again.
        if (how == "brought on and taken off") player.Get<SquadService>().AddSub(new("somebody", "best", SlotIndex: 0));
        if (how != "injured") player.Get<SquadService>().AddSub(new("best", "weak", SlotIndex: 0));

        await player.InspectOnPitch("weak");

        Assert.Equal("good", player.Seen<CardInspectorView>().Single().QuickSwap?.FootballerId);
    }

    /// <summary>
    /// With four changes made one is left. With five made none is, and the swap is off, unless
    /// "weak" himself came on with the last of them: then he may still be replaced, though the
    /// screen shows no changes left.
    /// </summary>
    [AvaloniaTheory]
    [InlineData(4, "somebody", true)]
    [InlineData(5, "somebody", false)]
    [InlineData(5, "weak", true)]
    public async Task Half_time_allows_five_swaps_and_no_upgrade_and_its_end_closes_the_inspector(int made, string lastToComeOn, bool canSwap)
    {
        await using var player = Journey.Start(name: $"Half time {made} {lastToComeOn}");
        await player.SignInWithKnownEleven();
        var store = player.Get<PlayerManager>();
        player.Get<SquadStateController>().SquadContextState = ESquadContextState.HalfTime;
        // Each change gets a slot and names of its own, and only the last brings on the card of
        // the case: with four made, on1 to on3 and then "somebody".
        for (var slot = 1; slot <= made; slot++) player.Get<SquadService>().AddSub(new($"off{slot}", slot < made ? $"on{slot}" : lastToComeOn, slot));
        var request = new ShowCardInspectorEvent(null, store.GetSquadRosterEntryFromFootballerId("weak"), store.GetFootballerById("best"));
        await player.While(player.Get<CardInspectorService>().OpenFromSquad(request, isMidMatch: true));
        await player.See($"Changes left: {5 - made}");
        player.Picture();
        player.Stage.Haste.Forget();

        Assert.Equal((canSwap, canSwap, false), (player.CanPress("QuickSwap"), player.CanPress("SwapWith"), player.CanPress("UpgradeOption")));
        // The swipe is a second way to the list, so it has to keep to the same limit as the
        // buttons.
        await player.Drag("Card", -260);
        await player.Drop();
        await player.Pass(0.5);
        Assert.Equal(canSwap, player.Seen<SwapSelection>().Any());

        // Nobody presses Close here: the return to the match has to shut the inspector by itself.
        player.Get<Bus>().Publish(new HalfTimeBackToMatchEvent(false));
        await player.LeaveInspector();
    }

    [AvaloniaFact]
    public async Task A_card_of_home_belongs_to_a_leagues_squad_and_is_not_swapped_there()
    {
        await using var player = Journey.Start();
        await player.SignInWithKnownEleven();
        await player.While(player.Go(EGameState.Collection));
        await player.While(player.Go(EGameState.MainMenu));
        await player.SeeHome();
        await player.Pass(1);

        await player.PressFrontCard();
        // Waits for the inspector's own text first, as a button that isn't there yet couldn't be
        // pressed either and the check below would say nothing.
        await player.See("Stamina 100%");
        await player.NoLongerSee("League eleven");
        Assert.False(player.CanPress("SwapOption"));
        await player.Press("Close");
        await player.SeeHome();
        player.Picture();
    }

    /// <summary>
    /// The ids keep the order of the list, so a comparison checks the ranking as well as the
    /// choice. The query runs only when it is read, and then shows the list as it is at that
    /// moment.
    /// </summary>
    static IEnumerable<string> Listed(Journey player) => player.Seen<CardInspectorView>().Single().Collection.CollectionList.Select(card => card.FootballerId);

    /// <summary>
    /// Reads what the server has stored, whatever the client shows.
    /// </summary>
    static string? StoredKeeper(Journey player) => player.Stored.DivisionSquad().Roster.Single(place => place.Area == "GK").Card;

    /// <summary>
    /// Beyond the keeper, it compares the whole squad of server and client as pairs of card and
    /// area. Both are sorted first, so the order of the places doesn't matter, but a swap that only
    /// one side knows of fails.
    /// </summary>
    static void AssertKeeper(Journey player, string id)
    {
        Assert.Equal(id, StoredKeeper(player));
        Assert.Equal(
            player.Stored.DivisionSquad().Roster.Select(place => (place.Card, place.Area)).Order(),
            player.Get<PlayerManager>().GetPlayerSquad()!.Roster.Select(entry => (entry.FootballerId, entry.PitchArea)).Order());
    }
}
