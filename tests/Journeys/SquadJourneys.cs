/*
 * Plays the squad screen with drags, keys and buttons and checks the pitch, the top bar and the
 * server's copy. Most tests reach the screen by AtSquad or OpenSquad, while ShowIn puts it up
 * directly for the moments around a match. A move on the pitch leads to two requests, a preview
 * for the team's numbers and a save. player.Line delays, holds or fails either of them, found by
 * the names in Preview and Save. AgreeWithServer is the usual last step before the pitch is
 * judged, since a save may still be under way after a drop.
 */
using Avalonia;
using Avalonia.Controls;
using Avalonia.Headless.XUnit;
using Avalonia.Input;
using static Velmora.Game.Backend.EPitchAreaType;

namespace Velmora.Tests;

public class SquadJourneys
{
    const string Save = "updateSquad", Preview = "squadPreview";

    [AvaloniaFact]
    public async Task Two_cards_change_places_and_the_team_is_worth_less()
    {
        await using var player = await AtSquad(Journey.Start(motion: true));
        var (striker, keeper) = (player.CardAt(ST), player.CardAt(GK));
        var before = player.Get<SquadService>().GetSquadOverall();
        // Both ears are opened before the drag, so that no event of the move is missed.
        var moves = player.Hear<FootballerPositionChangedAnalyticEvent>();
        var told = player.Hear<UpdateTopBarStats>();

        // Drag ends with the card still in the hand, and Drop lets it go. Between the two the test
        // can look at the held card, which must lie within 2 units of the one it would replace.
        await player.Drag(striker, keeper);
        await player.Pass(0.5);
        Assert.InRange(((Vector)(player.Middle(striker) - player.Middle(keeper))).Length, 0, 2);
        player.Picture("held", large: true);
        await player.Drop();
        await player.Film("drop", 0.8, pictures: 4);
        await player.AgreeWithServer();

        Assert.Equal((keeper, striker), (player.CardAt(ST), player.CardAt(GK)));
        Assert.Equal([("ST", "GK"), ("GK", "ST")], moves.Select(move => (move.OldPosition, move.NewPosition)));
        // Two messages have come so far: the old rating, not marked as a change, and then the new
        // one, which is.
        Assert.Equal([(before, false), (player.Get<SquadService>().GetSquadOverall(), true)], told.Select(stats => (stats.Stats.TeamOvr, stats.IsChange)));
        Assert.True(told[1].Stats.TeamOvr < before);
        player.Picture("worse", large: true);
        await player.Pass(3);
        Assert.Equal(4, told.Count);
        // With motion on, the frames must come to rest once everything has arrived. An animation
        // that never ends would show here.
        Assert.False(player.Frames.IsMoving);
    }

    [AvaloniaFact]
    public async Task Cards_move_into_other_lanes_also_while_the_last_still_glide()
    {
        await using var player = await AtSquad(Journey.Start(motion: true));
        var (first, second) = (player.CardAt(LB), player.CardAt(RW));

        await player.CarryToFreePlace(first, LM);
        player.Picture("places", large: true);
        await player.Drop();
        await player.CarryToFreePlace(second, LM);
        // the first drop is saved while the second card is held
        await player.Pass(1);
        // The save of the first drop comes back while this card is in the air. The refresh that
        // follows must not take it out of the player's hand.
        Assert.True(second.IsHeld);
        await player.Drop();
        await player.AgreeWithServer();

        // The lanes are counted from the front and end with the keeper. From 3-3-4-1 the right
        // winger and the left back have both gone into midfield, which gives 2-5-3-1.
        Assert.Equal("2-5-3-1", player.Lanes);
        // Both were carried to the left of the midfield. The one dropped last stands outermost and
        // has pushed the first one a place inwards.
        Assert.Equal([second, first], player.Pitch.Formation.SlotMatrix[1].Take(2).Select(player.Pitch.GetCard));
        player.Picture("five", large: true);
    }

    [AvaloniaFact]
    public async Task A_card_that_is_dropped_outside_stays_in_sight_and_goes_back()
    {
        await using var player = await AtSquad(Journey.Start(motion: true));
        var card = player.CardAt(CM);
        var home = player.Middle(card);

        // The target lies far below the screen and at its left edge, to see how the card behaves
        // when the pointer leaves the pitch.
        await player.Drag(home, new Point(2, 2500), seconds: 0.4);
        player.Picture("leaning");
        await player.Pass(0.6);
        // The middle stays at least half a card from the edge, so the card is seen in its full
        // width, while the upper bound shows that it did follow the pointer.
        Assert.InRange(player.Middle(card).X, PitchPiece.CardSize.Width / 2, 200);
        await player.Drop();
        await player.AgreeWithServer();

        Assert.Equal(home, player.Middle(card));
        Assert.Equal(0, player.Line.Count(Save));
        // The release must not be taken for a click, which would open the inspector.
        Assert.False(player.Get<CardInspectorService>().IsOpen);
    }

    [AvaloniaFact]
    public async Task Answers_that_overtake_each_other_leave_the_latest_eleven()
    {
        await using var player = await AtSquad(Journey.Start());
        var before = player.Get<SquadService>().GetSquadOverall();
        var told = player.Hear<UpdateTopBarStats>();
        // Only the first preview and the first save are slow. The answers to the second swap
        // therefore arrive before those to the first, which are out of date by then.
        player.Line.Slow(4, Preview, times: 1);
        player.Line.Slow(3, Save, times: 1);

        await player.Swap(ST, GK);
        // The pause lets the requests of the first swap get under way before the second swap
        // undoes it.
        await player.Pass(0.6);
        await player.Swap(ST, GK);
        // Six seconds outlast the delays of 4 and 3, so the late answers have come in before the
        // checks.
        await player.Pass(6);
        await player.AgreeWithServer();

        Assert.Equal(GK, player.CardAt(GK).Card.CardData!.PrimaryPitchArea);
        Assert.Equal(before, player.Get<SquadService>().GetSquadOverall());
        // The second swap restores the old eleven, so no other rating may ever be told. One from
        // the late preview would show up as a second value.
        Assert.Equal([before], told.Select(stats => stats.Stats.TeamOvr).Distinct());
    }

    [AvaloniaTheory]
    [InlineData("refused", false)]
    [InlineData("cut", false)]
    [InlineData("answer lost", true)]
    public async Task After_a_save_that_fails_the_servers_eleven_stands(string trouble, bool hasArrived)
    {
        await using var player = await AtSquad(Journey.Start());
        var (striker, before) = (player.CardAt(ST), player.Get<SquadService>().GetSquadOverall());
        player.ExpectError("Squad save error");
        // The first two kinds of trouble keep the move from being stored. With a lost answer the
        // server has stored it and only the client doesn't know, so the swap must then stand.
        _ = trouble switch { "refused" => player.Line.Refuse(Save), "cut" => player.Line.Cut(Save), _ => player.Line.LoseAnswer(Save) };

        await player.Swap(ST, GK);
        await player.Press("Play");
        await player.See("That didn't work");
        await player.AgreeWithServer();

        Assert.Equal(striker, player.CardAt(hasArrived ? GK : ST));
        Assert.Equal(hasArrived, player.Get<SquadService>().GetSquadOverall() < before);
        // Play was pressed with the save still open. Its failure must keep the player on the squad
        // screen and not send him into a match with an eleven that the server doesn't have.
        Assert.Equal(EGameState.Squad, player.Get<IGameStateService>().CurrentStateRp.CurrentValue);
        player.Picture(trouble);
    }

    [AvaloniaFact]
    public async Task A_move_is_saved_when_the_player_leaves_at_once()
    {
        await using var player = await AtSquad(Journey.Start());
        // The id is kept and not the card on the pitch, as the screen is left and opened again in
        // between.
        var striker = player.CardAt(ST).FootballerId;

        await player.Swap(ST, CM);
        // Nothing is waited for after the swap, so leaving the screen has to see to it that the
        // move is still saved.
        await player.Press("Home");
        await player.SeeHome();
        await player.OpenSquad();

        await player.AgreeWithServer();
        Assert.Equal(striker, player.CardAt(CM).FootballerId);
    }

    [AvaloniaFact]
    public async Task A_move_that_is_refused_after_the_player_came_back_is_not_on_the_pitch()
    {
        await using var player = await AtSquad(Journey.Start());
        var striker = player.CardAt(ST).FootballerId;
        player.ExpectError("Squad save error");
        // Three sends are cut, so that trying again doesn't rescue the save.
        player.Line.Cut(Save, times: 3);

        await player.Swap(ST, CM);
        await player.While(player.Go(EGameState.Collection));
        // The failure comes to light only once he is back on the squad screen. The pitch, which
        // was opened with the move on it, then has to take it back.
        Assert.False(player.Sees("That didn't work"));
        await player.While(player.Go(EGameState.Squad));
        await player.See("That didn't work");

        await player.AgreeWithServer();
        Assert.Equal(striker, player.CardAt(ST).FootballerId);
    }

    [AvaloniaFact]
    public async Task Fresh_legs_from_the_reserve_lift_the_gauge_into_the_next_band()
    {
        await using var player = Journey.Start();
        await player.SignInWithKnownEleven(stored =>
        {
            // Ten cards at 72 and one at 35 make 755 / 11 = 68.6, shown as 69%. With a rested card
            // at 100 in place of the weak one it is 820 / 11 = 74.5, shown as 75%, and that is in
            // the High band.
            stored.Cards.Take(SquadService.SquadSize).ToList().ForEach(card => card.Stamina = 72);
            stored.Card("weak").Stamina = 35;
        });
        await player.OpenSquad();
        await player.See("69%");
        Assert.NotEqual(StaminaThreshold.High, player.SquadView.GetUserSquad()!.TeamStaminaThreshold);
        await player.InspectOnPitch("weak");

        await player.Press("QuickSwap");
        await player.LeaveInspector();

        await player.See("75%");
        await player.Pass(1);
        Assert.Equal(StaminaThreshold.High, player.SquadView.GetUserSquad()!.TeamStaminaThreshold);
    }

    [AvaloniaTheory]
    [InlineData("en", "All forward")]
    [InlineData("de", "Alle nach vorn")]
    public async Task A_hint_names_the_traits_that_a_change_has_brought_and_cost(string language, string gained)
    {
        await using var player = Journey.Start(language: language);
        await player.SignInWithKnownEleven();
        await player.OpenSquad();

        // The swap goes through the service with refreshSquad off, so the view hears of it only by
        // the Refresh below. That call then has one change to compare and explain.
        Assert.True(await player.While(player.Get<SquadService>().SquadCollectionSwap(player.CardAt(LB).FootballerId!, "striker", slotIndex: 20, refreshSquad: false)));
        player.SquadView.Refresh();

        await player.See(Terms.Get("SquadsMenu/TraitRemoved"));
        await player.See(gained);
        await player.Pass(0.5);
        player.Picture(large: true);
        // The panel is found while it is fully shown and then kept, because the next line waits
        // for this same one to fade out by itself.
        var hint = await player.Find<SquadBuildingTraitsHintPanel>(shown => shown.Opacity == 1);
        await player.Until(() => hint.Opacity == 0, "see the hint go");
    }

    [AvaloniaFact]
    public async Task During_the_tutorial_no_card_leaves_its_place()
    {
        await using var player = await AtSquad(Journey.Start());
        var store = player.Get<PlayerManager>();
        // Set after the screen has opened, so the rule must be looked up when a card is grasped
        // and not only when the view is built.
        store.GetUserDetails()!.FtueCompleted = false;
        var striker = player.CardAt(ST);

        await player.Drag(striker, player.CardAt(GK));
        Assert.False(striker.IsHeld);
        await player.Drop();

        Assert.Equal(striker, player.CardAt(ST));
        Assert.True(player.Get<SquadStateController>().IsIdle);
    }

    [AvaloniaFact]
    public async Task Who_is_one_too_many_leaves_and_analytics_hear_of_the_visit()
    {
        await using var player = Journey.Start();
        await player.SignInWithKnownEleven();
        var store = player.Get<PlayerManager>();
        // Puts a card too many into the client's squad without telling the server. Opening the
        // screen has to drop it again and end up with the server's eleven.
        store.AddCardSquad(new() { FootballerId = "striker", PitchArea = "ST", FootballerData = store.GetFootballerById("striker") });
        var visits = player.Hear<SquadViewOpenedOrClosedAnalyticEvent>();

        await player.OpenSquad();
        await player.AgreeWithServer();
        await player.While(player.Go(EGameState.MainMenu));

        Assert.False(store.IsFootballerInSquad("striker"));
        Assert.Equal([true, false], visits.Select(visit => visit.IsOpen));
        Assert.Equal(store.GetPlayerSquad()!.TeamOvr, visits[1].TeamOvr);
        // A half is rounded to the even neighbour: 72.5 gives 72 and 73.5 gives 74.
        foreach (var (stamina, rounded) in new[] { (72.5f, 72), (73.5f, 74) })
        {
            store.GetPlayerSquad()!.Roster.ForEach(entry => entry.FootballerData!.Stamina = stamina);
            Assert.Equal(rounded, player.Get<SquadService>().GetSquadStamina());
        }
    }

    [AvaloniaFact]
    public async Task At_half_time_the_gauge_follows_a_substitute_and_the_overlay_leaves_the_clock_in_sight()
    {
        await using var player = Journey.Start();
        // The two values differ, so that the gauge must change when one card replaces the other,
        // and neither is full, so that a refill has something to do for both.
        await player.SignInWithKnownEleven(stored =>
        {
            stored.Wallet["STAMINA_REFILL_BOOSTER"] = 9;
            stored.Card("weak").Stamina = 45;
            stored.Card("best").Stamina = 80;
        });
        player.Arrange([], []);
        await player.OpenSquad();
        await player.StartMatch();
        await player.HurryTo(EGameState.HalfTime);
        await player.Find<PitchCard>(card => card.FootballerId == "weak");
        await player.Pass(1);
        await player.InspectOnPitch("weak");
        await player.Press("QuickSwap");
        await player.LeaveInspector();
        await player.Pass(1);
        // The expected figure is asked of the service after the swap, so this checks that the
        // gauge on the screen has followed it.
        await player.See($"{player.Get<SquadService>().GetSquadStamina()}%");
        await player.Until(() => player.CanPress("Stamina"), "see the traits out");
        await player.Press("Stamina");
        await player.Pass(0.5);
        player.Picture("overlay", large: true);
        Assert.True(player.IsOnTop(await player.Find<HalfTimeSquadBuildingPanel>()));

        // the shop would end the match for him
        var boosters = player.Stored.Wallet["STAMINA_REFILL_BOOSTER"];
        // During a match the purchase has to open a small window over the half-time screen. The
        // state is checked after buying to show that the match is still on.
        await player.Press("Purchase");
        await player.See("You need more fresh legs");
        player.Picture("boosters");
        await player.Press("Buy");
        await player.Until(() => player.Seen<Amount>().Any(shown => shown.Name == "Owned" && shown.Text == $"{boosters + 1}"), "have one more");
        Assert.Equal(EGameState.HalfTime, player.State);

        // who has come on is refilled, and not who has gone
        await player.Press("Refill");
        await player.Until(() => player.Stored.Card("best").Stamina == 100, "see the eleven refilled");
        // The card that went off keeps its 45. One booster was bought and the count is still one
        // lower than before, so the refill has cost two.
        Assert.Equal((45, boosters - 1), ((int)player.Stored.Card("weak").Stamina, player.Stored.Wallet["STAMINA_REFILL_BOOSTER"]));
        // and who has gone makes nobody tired again
        await player.Pass(2);
        Assert.True(player.CanPress("BackToMatch"));
        await player.Press("Stamina");
        await player.Pass(0.5);
        // The eleven is full, so there is nothing to refill. A button that can be pressed would
        // mean that the tired card off the pitch still counts.
        Assert.False(player.CanPress("Refill"));

        await player.Press("Purchase");
        await player.See("You need more fresh legs");
        // The window is left open on purpose when the break ends. It must close by itself and not
        // lie over the second half.
        await player.Reach(EGameState.SecondHalf);
        await player.NoLongerSee("You need more fresh legs", seconds: 2);
    }

    [AvaloniaFact]
    public async Task Arrows_walk_the_cards_and_Enter_opens_one_when_the_save_is_through()
    {
        await using var player = await AtSquad(Journey.Start());
        var requests = player.Hear<ShowCardInspectorEvent>();
        // The save is held back until Dispose, so that Enter is pressed while the swap is not yet
        // stored.
        var saving = player.Line.Hold(Save);
        await player.Swap(LW, RW);

        await player.Keys(Key.Left, Key.Left, Key.Up, Key.Right, Key.Down);
        Assert.Equal(player.CardAt(CM), player.Focused);
        player.Picture("focus");
        await player.Keys(Key.Enter);
        await player.Pass(1);
        // The wish to see the card is kept and not dropped: nothing is asked for while the save
        // hangs, and exactly one request follows when it is through.
        Assert.Empty(requests);
        player.Picture("waiting");
        saving.Dispose();
        await player.Find<CardInspectorView>();
        Assert.Equal((11, "CM"), (Assert.Single(requests).SlotIndex, requests[0].RosterEntry!.PitchArea));

        await player.Pass(0.5);
        await player.Keys(Key.Escape);
        await player.Until(() => !player.Get<CardInspectorService>().IsOpen, "close the inspector");
        await player.Pass(0.5);
        // A second swap after the inspector has closed shows that the waiting has left the pitch
        // usable. It also puts both wingers back.
        await player.Swap(LW, RW);
        await player.AgreeWithServer();
        Assert.Equal(LW, player.CardAt(LW).Card.CardData!.PrimaryPitchArea);
    }

    [AvaloniaTheory]
    [InlineData("en")]
    [InlineData("de")]
    public async Task An_injured_card_blocks_Play_and_the_refill_and_says_why(string language)
    {
        await using var player = Journey.Start(language: language);
        await player.SignIn();
        // One card is injured for five more minutes. Another is at 60, so that the refill would
        // have something to do and only the injury can be what stops it.
        await player.Change(stored => (stored.Cards[3].Injury, stored.Cards[4].Stamina, stored.Cards[4].StaminaAt) = (new(player.Now.AddHours(-1), player.Now.AddMinutes(5)), 60, player.Now));
        await player.While(player.Get<PlayerManager>().RefreshAllPlayer());
        await player.OpenSquad();
        var stops = player.Hear<AnalyticMatchStopperEvent>();
        var why = Terms.Get("SquadsMenu/SquadBuildingStopper");

        await player.Press("Play");
        await player.See(why);
        player.Picture(large: true);
        await player.NoLongerSee(why, seconds: 2.5);
        Assert.True(Assert.Single(stops).InjuryStopper);
        Assert.Equal(EGameState.Squad, player.Get<IGameStateService>().CurrentStateRp.CurrentValue);

        await player.Press("Stamina");
        await player.Press("Refill");
        await player.See(why);
        // The refusal is made in the client, and no request for a refill has gone out.
        Assert.Equal(0, player.Line.Count("refillStamina"));

        // Goes to the moment when the injury ends. The open screen has to notice this by itself:
        // the refill unlocks and the mark on Play goes, without the screen being opened again.
        await player.Skip(TimeSpan.FromMinutes(5));
        var refill = player.Seen<CurrencyAmountButtonComponent>().Single(button => button.Name == "Refill");
        await player.Until(() => !refill.Classes.Contains("locked"), "see the refill open", seconds: 10);
        await player.Keys(Key.Escape);
        await player.Until(() => !player.Seen<PathIcon>().Any(icon => icon.Name == "InjuryPlayBlocker"), "see the injury run out");
    }

    [AvaloniaTheory]
    [InlineData("en")]
    [InlineData("de")]
    public async Task Tired_legs_are_explained_once_and_refilled(string language)
    {
        await using var player = Journey.Start(language: language);
        await player.SignIn();
        await player.Change(stored =>
        {
            stored.Wallet["STAMINA_REFILL_BOOSTER"] = 20;
            // Multiplication and remainder go from left to right, so the stamina is 5 plus a step
            // of 7 that starts over after ten cards: 5, 12, up to 68, then 5 again. None is empty
            // and none is full.
            foreach (var (index, card) in stored.Cards.Index()) (card.Stamina, card.StaminaAt) = (5 + index * 7 % 70, player.Now);
        });
        await player.While(player.Get<PlayerManager>().Initialize(force: true));
        await player.OpenSquad();
        var refills = player.Hear<StaminaRefilledEvent>();
        player.Picture("popup", large: true);
        await player.Press("CloseTutorial");
        await player.Pass(0.5);
        player.Picture("tired");

        await player.Press("Stamina");
        await player.Pass(0.5);
        // Tries to move cards while the overlay lies over the pitch. The check for the keeper
        // further down shows that this moved nobody.
        await player.Swap(ST, GK);
        player.Picture("overlay", large: true);
        // Only the first refill is refused. The event comes with Success false, and the button has
        // to be usable again for the second try, which is made with the keys.
        player.Line.Refuse("refillStamina", times: 1);
        await player.Press("Refill");
        await player.Until(() => refills.Count == 1, "hear of the refusal");
        await player.Keys(Key.Down, Key.Down, Key.Down, Key.Down, Key.Down, Key.Enter);
        await player.Until(() => refills.Count == 2, "refill");
        await player.AgreeWithServer();

        Assert.Equal([false, true], refills.Select(refill => refill.Success));
        Assert.All(player.Pitch.CardList, card => Assert.Equal(100, card.FootballerData!.Stamina));
        Assert.Equal(GK, player.CardAt(GK).Card.CardData!.PrimaryPitchArea);
        Assert.False(player.CanPress("Refill"));
        player.Picture("fresh");

        // All are tired again, so the popup would have its reason. That it stays away shows that
        // it is given once and not at each visit.
        await player.Change(stored => stored.Cards.ForEach(card => card.Stamina = 5));
        await player.While(player.Get<PlayerManager>().RefreshAllPlayer());
        await player.While(player.Go(EGameState.MainMenu));
        await player.OpenSquad();
        Assert.False(player.CanPress("CloseTutorial"));
    }

    [AvaloniaFact]
    public async Task On_the_way_to_a_division_match_the_rank_stands_in_the_place_of_the_tabs()
    {
        await using var player = Journey.Start();
        await player.SignIn();
        var store = player.Get<PlayerManager>();
        // This container is what marks the visit as the way to a division match. While it is set
        // the rank is shown instead of the tabs, and leaving by Escape must clear it.
        store.DivisionDataContainer = new() { DivisionDatas = [new() { DivisionName = store.GetUserGlobalRanking()!.Division, DivisionSprite = store.ClubCrest }] };

        await player.OpenSquad();
        await player.See($"{Terms.Get("GlobalRankingMenu/DivisionNameWelcome")} {store.Tiers.Single(tier => tier.Id == store.GetUserGlobalRanking()!.TierId).Rank}");
        Assert.False(player.CanPress("Home"));
        player.Picture();
        await player.Keys(Key.Escape);

        await player.Until(() => player.CanPress("Shop"), "get the tabs back");
        Assert.Null(store.DivisionDataContainer);
    }

    [AvaloniaTheory]
    [InlineData(ESquadContextState.PreGameHome, false)]
    [InlineData(ESquadContextState.HalfTime, true)]
    public async Task Around_a_match_nothing_is_saved(ESquadContextState context, bool mayMove)
    {
        await using var player = Journey.Start();
        await player.SignIn();
        // Before the match the swap must have no effect. At half time it changes the eleven of the
        // running match, but only in the client's roster.
        await ShowIn(player, context);
        var striker = player.CardAt(ST).FootballerId;

        await player.Swap(ST, GK);
        await player.Pass(1);
        Assert.Equal(mayMove ? "GK" : "ST", player.Get<PlayerManager>().GetSquadRosterEntryFromFootballerId(striker!)!.PitchArea);
        Assert.False(player.CanPress("Play"));
        Assert.Equal(mayMove, player.CanPress("BackToMatch"));

        // the match has ended before its screen closes
        player.Get<SquadStateController>().SquadContextState = ESquadContextState.FullSquad;
        // By now the context is that of the ordinary squad, where moves are saved. Closing must
        // still not send the move that was made at half time.
        await player.While(player.Get<IViewService>().DestroyViewAsync(EViewKey.Squad));
        await player.Pass(1);
        Assert.Equal(0, player.Line.Count(Save));
    }

    /// <summary>In the tutorial no number of the player's team ever falls, but the opponent's are not among them.</summary>
    [AvaloniaFact]
    public async Task An_opponent_leaves_none_of_his_numbers_in_the_top_bar()
    {
        await using var player = Journey.Start();
        await player.SignIn();
        var store = player.Get<PlayerManager>();
        // With the tutorial open the bar holds on to the higher number. A 99 taken over from the
        // opponent would therefore stay for good.
        store.GetUserDetails()!.FtueCompleted = false;
        store.CreateOpponentSquad(new() { Id = "opponent", TeamOvr = 99 }, []);
        await ShowIn(player, ESquadContextState.PreGameAway);
        await player.While(player.Get<IViewService>().DestroyViewAsync(EViewKey.Squad));

        await ShowIn(player, ESquadContextState.HalfTime);

        Assert.Contains($"{store.GetPlayerSquad()!.TeamOvr}", player.Read());
        Assert.DoesNotContain("99", player.Read());
    }

    [AvaloniaFact]
    public async Task Substitutions_follow_their_cards_and_outlast_a_lost_preview_and_a_refill()
    {
        await using var player = Journey.Start();
        await player.SignIn();
        // The gems pay for the refill further down, and the first card is tired so that there is
        // something to refill.
        await player.Change(stored => (stored.Wallet["GEMS"], stored.Cards[0].Stamina, stored.Cards[0].StaminaAt) = (5000, 70, player.Now));
        await player.Own(30);
        await ShowIn(player, ESquadContextState.HalfTime);
        var (squad, store) = (player.Get<SquadService>(), player.Get<PlayerManager>());
        var reserve = store.GetFootballerReserve(excludeInjured: true, excludeActiveSquad: true).ConvertAll(card => card.FootballerId);
        var striker = player.CardAt(ST).FootballerId!;

        // The previews for the first steps are lost. The list of substitutes must not depend on
        // them.
        player.Line.Cut(Preview, times: 3);
        await Substitute(ST, reserve[0]);
        await player.Swap(ST, CM);
        await Substitute(CM, reserve[1]);
        // The first reserve came on for the striker, moved to midfield and was replaced there by
        // the second. What counts is who left and who is there now, so he doesn't appear at all.
        Assert.Equal([striker, reserve[1]], squad.GetSubsFlatListId());
        Assert.True(await player.While(store.RefillStaminaServer(store.GetPlayerSquad()!, "GEMS")));
        await player.Pass(1);
        // The refill brings fresh data for the squad. It must not put the eleven from before the
        // break back in place of the substitutes.
        Assert.True(store.IsFootballerInSquad(reserve[1]));
        player.SquadView.UpdateClubsInfos(2, 1);
        player.SquadView.UpdateHalfTimeTimer(42);
        player.Picture(large: true);

        await Substitute(CM, striker);
        // When the striker comes back for the man who stands in for him, the exchange is undone
        // and uses up no substitution.
        Assert.Empty(squad.GetSubs());
        foreach (var (index, area) in new[] { LW, RW, LM, RM, GK }.Index())
        {
            // Asked before each of the five, so the limit is not reached with none to four made.
            // Only the fifth fills it.
            Assert.False(player.Get<SquadStateController>().SquadSubFull);
            await Substitute(area, reserve[index]);
        }
        Assert.True(player.Get<SquadStateController>().SquadSubFull);

        // Looks up the slot by the area at the moment of the call, so it finds the right card also
        // after earlier moves. The view is refreshed by hand because the swap doesn't come from
        // the pitch.
        async Task Substitute(EPitchAreaType area, string coming)
        {
            var slot = player.Pitch.GetSlot(player.CardAt(area))!;
            Assert.True(await player.While(squad.SquadCollectionSwap(slot.Entry!.FootballerId!, coming, player.Pitch.Formation.GetPureIndexValue(slot), refreshSquad: true)));
            player.SquadView.Refresh();
            await player.Pass(1);
        }
    }

    [AvaloniaFact]
    public async Task A_roster_is_previewed_once_until_a_card_changes_and_a_failure_is_not_kept()
    {
        await using var player = Journey.Start();
        await player.SignIn();
        var (previews, store) = (player.Get<SquadService>().GetSquadPreviewController(), player.Get<PlayerManager>());
        var squad = store.GetPlayerSquad()!;

        player.Line.Refuse(Preview, times: 1);
        // A refused preview gives a result without stats and not an exception. It must not be
        // remembered, or the next question would get it again.
        Assert.Null((await player.While(Ask())).PreviewSquadTeamStats);
        var both = await player.While(Task.WhenAll(Ask(), Ask()));
        Assert.Same(both[0], both[1]);
        Assert.Same(both[0], await player.While(Ask()));
        // One request was refused and one answered. The two questions asked together shared the
        // second, and the later one was served from what was kept.
        Assert.Equal(2, player.Line.Count(Preview));

        // The squad is still the same object and only a card in it has changed. What is kept must
        // therefore be tied to the content of the roster and not to the object.
        squad.Roster[0].FootballerData!.CardData.Level++;
        Assert.NotSame(both[0], await player.While(Ask()));

        Task<PreviewSquadResult> Ask() => previews.FetchSquadPreview(squad, store.DiscoveredTraits);
    }

    /// <summary>
    /// Hands back the journey that it was given, so that the caller can start it and bring it to
    /// the screen in one line and still dispose of it.
    /// </summary>
    static async Task<Journey> AtSquad(Journey player)
    {
        await player.SignIn();
        await player.OpenSquad();
        return player;
    }

    /// <summary>
    /// Takes the place of the game's own way to the screen. The context and both bars are set
    /// before the view is shown, so that it opens under the conditions of that moment.
    /// </summary>
    static async Task ShowIn(Journey player, ESquadContextState context)
    {
        player.Get<SquadStateController>().SquadContextState = context;
        player.Get<BarsService>().TopBarState.Value = BarsState.Squad;
        player.Get<BarsService>().TabBarVisibility.Value = false;
        await player.While(player.Get<IViewService>().ShowViewAsync(EViewKey.Squad));
        await player.Pass(0.5);
    }
}
