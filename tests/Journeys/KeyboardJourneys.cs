/*
 * Plays the game by keyboard, at times mixed with the pointer, and checks where the focus stands
 * and what a key press does. Each journey starts its own game with Journey.Start, signs in where
 * it needs a club, walks to a screen and sends keys. The outcome is then read from the focused
 * control, from the views on show or from the squad and stored club. Passing time between the
 * steps matters, because a main button may not take a press at once and scrolling needs time to
 * settle.
 */
using Autofac;
using Avalonia;
using Avalonia.Controls;
using Avalonia.Headless;
using Avalonia.Headless.XUnit;
using Avalonia.Input;
using Avalonia.VisualTree;

namespace Velmora.Tests;

public class KeyboardJourneys
{
    [AvaloniaFact]
    public async Task Enter_presses_the_main_button()
    {
        await using var player = Journey.Start();
        await player.Press("PlayAsGuest");
        await player.Press("AsGuest");
        await player.See("This is you");
        await player.Pass(0.5);

        player.Key(Key.Enter);

        await player.SeeHome();
    }

    [AvaloniaFact]
    public async Task Who_came_to_the_squad_by_mouse_goes_on_with_the_arrows()
    {
        await using var player = Journey.Start();
        await player.SignIn();
        await player.Press("Squad");
        await player.Find<PitchCard>();
        await player.Pass(1);
        // No Tab comes first: after the mouse press the arrow alone has to put the focus on a
        // card, or Enter would open nothing.
        await player.Keys(Key.Up, Key.Enter);
        await player.Find<CardInspectorView>();
    }

    [AvaloniaTheory]
    [InlineData("Squad", true)]
    [InlineData("Squad", false)]
    [InlineData("Training", true)]
    [InlineData("Collection", true)]
    [InlineData("Collection", false)]
    [InlineData("CardsToPlace", true)]
    [InlineData("CardsToPlace", false)]
    public async Task Who_looks_at_a_card_by_keys_comes_back_to_its_place(string screen, bool motion)
    {
        await using var player = Journey.Start(motion: motion);
        await player.SignInWithKnownEleven();
        // The names take three ways. CardsToPlace goes to the Collection state and then, through
        // the else below, also presses the button of that name. Collection goes straight to
        // SquadCollection, and the others are only pressed.
        if (screen == "CardsToPlace") await player.While(player.Go(EGameState.Collection));
        if (screen == "Collection") await player.While(player.Go(EGameState.SquadCollection));
        else await player.Press(screen);
        await player.Until(() => player.Seen<CardCell>().Any() || player.Seen<TrainingCardElement>().Any() || player.Seen<PitchCard>().Any(), "see cards");
        while (Place() == null) await player.Keys(Key.Tab);
        // One step beyond the first card reached, so that a focus which merely falls back to that
        // first card does not pass for a return.
        await player.Keys(Key.Tab);
        var chosen = Place();
        await player.Keys(Key.Enter);
        await player.Find<CardInspectorView>();
        await player.Pass(1);

        await player.Keys(Key.Escape);
        await player.LeaveInspector();
        // The comparison is by reference, so the very same control must hold the focus again, not
        // another one that shows the same card.
        await player.Until(() => Place() == chosen, "go on where he was");

        // The focus may lie on a part inside a card, so the nearest card around it counts. Without
        // a focus, or outside the cards, the result is null.
        object? Place() => player.Focused?.GetSelfAndVisualAncestors().FirstOrDefault(control => control is CardCell or TrainingCardElement or PitchCard);
    }

    [AvaloniaFact]
    public async Task Who_has_looked_at_a_card_by_mouse_goes_on_from_it_with_the_arrows()
    {
        await using var player = Journey.Start();
        await player.SignIn();
        await player.Own(30);
        await player.While(player.Go(EGameState.SquadCollection));
        var list = await player.Find<CollectionUI>();
        // The card at index 1 is touched, so a single Right has to land on index 2. A focus that
        // began again at the list's start would end elsewhere.
        await player.Touch(await player.Find<CardCell>(cell => cell.Card.FootballerData == list.CollectionList[1]));
        await player.Find<CardInspectorView>();
        await player.Press("Close");
        await player.LeaveInspector();

        await player.Keys(Key.Right);

        Assert.Equal(list.CollectionList[2], Assert.IsType<CardCell>(player.Focused).Card.FootballerData);
    }

    [AvaloniaFact]
    public async Task Who_takes_his_choice_of_a_substitute_back_walks_on_in_the_list()
    {
        await using var player = Journey.Start();
        await player.SignIn();
        await player.Own(25);
        await player.Press("Squad");
        await player.InspectOnPitch((await player.Find<PitchCard>()).FootballerId!);
        await player.Press("SwapWith");
        await player.Until(() => player.Seen<CardCell>().Any(), "see reserves");
        // Right goes to a reserve and the two Enters lead to the confirming button, which is
        // focused but not yet pressed.
        await player.Keys(Key.Right, Key.Enter, Key.Enter);
        Assert.Equal("ConfirmSwap", player.Focused?.Name);

        // Escape takes the choice back, and the next arrow must reach a card although the button
        // that had the focus belonged to that choice.
        await player.Keys(Key.Escape, Key.Right);

        Assert.IsType<CardCell>(player.Focused);
    }

    [AvaloniaTheory]
    [InlineData("Training")]
    [InlineData("Shop")]
    public async Task Arrows_and_page_keys_move_what_is_longer_than_its_screen(string screen)
    {
        await using var player = Journey.Start();
        await player.SignIn();
        await player.Press(screen);
        // Only an area with something left to scroll will do; in one that fits its screen no key
        // could change the offset.
        var area = await player.Find<ScrollArea>(area => area.ScrollBarMaximum.Y > 0);
        await player.Pass(1);
        List<double> places = [area.Offset.Y];

        foreach (var key in (Key[])[Key.Down, Key.PageDown, Key.Up])
        {
            await player.Keys(key);
            await player.Pass(1);
            places.Add(area.Offset.Y);
        }

        // Four offsets are compared: at the start, after Down, after PageDown and after Up. For
        // example 0, 50, 600, 550 passes, while a key that moves nothing leaves two equal values
        // and fails.
        Assert.True(places[0] < places[1] && places[1] < places[2] && places[2] > places[3], string.Join(" ", places));
    }

    [AvaloniaTheory]
    [InlineData(true)]
    [InlineData(false)]
    public async Task After_a_swap_by_keys_they_go_on_from_who_has_come_on(bool motion)
    {
        await using var player = Journey.Start(motion: motion);
        await player.SignInWithKnownEleven();
        await player.Press("Squad");
        await player.Find<PitchCard>(card => card.FootballerId == "weak");
        // The ids are noted before the swap, so that the newcomer can later be told by not being
        // among them.
        var eleven = player.Seen<PitchCard>().Select(card => card.FootballerId).ToList();
        while ((player.Focused as PitchCard)?.FootballerId != "weak") await player.Keys(Key.Tab);
        await player.Keys(Key.Enter);
        await player.Find<SwapPanel>();
        // The main button does not take a press right after it gets the focus, so an Enter without
        // this wait would swap nobody.
        await player.Pass(1.1);

        await player.Keys(Key.Enter);
        await player.LeaveInspector();

        // With motion the newcomer may take the focus late, hence the waiting. The focus must be
        // on a pitch card whose id was not in the old eleven.
        await player.Until(() => player.Focused is PitchCard card && !eleven.Contains(card.FootballerId), "go on from the newcomer");
        Assert.DoesNotContain(player.Get<PlayerManager>().GetPlayerSquad()!.Roster, entry => entry.FootballerId == "weak");
    }

    [AvaloniaFact]
    public async Task What_is_chosen_by_keys_in_a_cards_page_hands_them_to_its_main_button_which_takes_no_press_yet()
    {
        await using var player = Journey.Start();
        await player.SignInWithKnownEleven();
        await player.Press("Squad");
        await player.Touch(await player.Find<PitchCard>(card => card.FootballerId == "weak"));
        await player.Find<SwapPanel>();
        foreach (var (option, main) in new[] { ("UpgradeOption", "Upgrade"), ("SwapOption", "QuickSwap") })
        {
            // The limit of twenty steps lets an option that cannot be reached fail at the
            // assertion below instead of looping for ever.
            for (var step = 0; step < 20 && player.Focused?.Name != option; step++) await player.Keys(Key.Tab);
            // The first Enter chooses the option and hands the focus to its main button. The
            // second falls on that button at once and must have no effect.
            await player.Keys(Key.Enter, Key.Enter);
            Assert.Equal(main, player.Focused?.Name);
        }

        await player.Pass(1);
        // Had the early Enter on QuickSwap counted, "weak" would have left the roster by now.
        Assert.Contains(player.Get<PlayerManager>().GetPlayerSquad()!.Roster, entry => entry.FootballerId == "weak");
    }

    [AvaloniaTheory]
    [InlineData(true)]
    [InlineData(false)]
    public async Task On_a_cards_page_Enter_heals_and_the_way_back_begins_at_the_pages_end(bool walks)
    {
        await using var player = Journey.Start();
        await player.SignInWithKnownEleven(stored =>
        {
            // The injury began an hour ago and ends in an hour, so it is still running, and the
            // one booster in the wallet can pay for the healing.
            stored.Card("weak").Injury = new(player.Now.AddHours(-1), player.Now.AddHours(1));
            stored.Wallet["INJURY_HEAL_BOOSTER"] = 1;
        });
        await player.OpenSquad();
        await player.InspectOnPitch("weak");
        await player.Until(() => player.CanPress("Pay"), "be offered help");
        await player.Pass(1.1);
        if (walks) player.Key(Key.Tab, RawInputModifiers.Shift);
        // Shift and Tab from the page's beginning wrap round to its last button, Pay. Without that
        // step no button has the focus, and Enter must heal all the same.
        Assert.Equal(walks ? "Pay" : null, (player.Focused as Button)?.Name);

        await player.Keys(Key.Enter);
        await player.Until(() => player.Stored.Card("weak").Injury == null, "heal him", seconds: 3);
    }

    /// <summary>In the shop a pack holds the button that tells its odds.</summary>
    [AvaloniaFact]
    public async Task Shift_and_Tab_lead_back_the_way_that_Tab_has_come()
    {
        await using var player = Journey.Start();
        await player.SignIn();
        await player.While(player.Go(EGameState.Shop));
        var way = new Stack<Control?>();
        while (player.Focused?.Name != "Odds")
        {
            await player.Keys(Key.Tab);
            way.Push(player.Focused);
        }

        // The top of the stack is the control focused now, so each round compares first and steps
        // back afterwards. Stepping first would be off by one.
        while (way.TryPop(out var last))
        {
            Assert.Equal(last, player.Focused);
            player.Key(Key.Tab, RawInputModifiers.Shift);
        }
    }

    [AvaloniaFact]
    public async Task Tab_walks_a_long_list_card_by_card_and_the_list_follows()
    {
        await using var player = Journey.Start();
        await player.SignIn();
        await player.Own(30);
        await player.While(player.Go(EGameState.SquadCollection));
        var list = await player.Find<CollectionUI>();
        while (player.Focused is not CardCell) await player.Keys(Key.Tab);

        List<UserFootballer> walked = [];
        // Tab is pressed after each noted card, so the focus must already be on the list's first
        // card when the loop begins.
        for (; walked.Count < list.CollectionList.Count; await player.Keys(Key.Tab))
        {
            var cell = Assert.IsType<CardCell>(player.Focused);
            // The middle of the focused card must lie within the list's own bounds, which fails if
            // the list does not scroll along.
            Assert.True(new Rect(list.Bounds.Size).Contains(cell.TranslatePoint(new Rect(cell.Bounds.Size).Center, list)!.Value));
            walked.Add(cell.Card.FootballerData!);
        }

        // Equality covers the order too: a card that is skipped or visited twice shifts the rest
        // and fails.
        Assert.Equal(list.CollectionList, walked);
    }

    [AvaloniaFact]
    public async Task A_key_that_stays_down_presses_once()
    {
        await using var player = Journey.Start();
        var window = TopLevel.GetTopLevel(await player.Find<SignupView>())!;
        await player.Pass(0.5);
        await Hold();
        // The first key-down opens this question. It must still be open after the repeats, which
        // could otherwise have answered it.
        Assert.True(player.Sees("Play as a guest?"));

        await player.Press("WithEmail");
        await player.Write("Email", "nobody@velmora.example");
        await player.Write("Password", "guessed");
        await Hold();
        // Five key-downs with no release between them may send one login only.
        Assert.Equal(1, player.Line.Count("account/login"));

        // Sends five key-downs 0.2 seconds apart and one release at the end. The release matters,
        // since without it the next call would count as the same long press.
        async Task Hold()
        {
            for (var repeat = 0; repeat < 5; repeat++)
            {
                window.KeyPressQwerty(PhysicalKey.Enter, RawInputModifiers.None);
                await player.Pass(0.2);
                // another finger changes nothing
                player.Key(Key.LeftShift);
            }
            window.KeyReleaseQwerty(PhysicalKey.Enter, RawInputModifiers.None);
        }
    }

    [AvaloniaFact]
    public async Task A_popup_keeps_the_keys_until_it_closes()
    {
        await using var player = Journey.Start();
        await player.SignIn();
        await player.OpenSettings();
        await player.Press("Redeem");
        await player.Pass(0.5);
        var views = Services.Resolve<IViewService>();
        var popup = views.GetView<RedeemCodeView>(EViewKey.RedeemCode);

        // The focus is checked after each Tab, so even one step out to the settings behind the
        // popup is noticed.
        for (var i = 0; i < 12; i++)
        {
            player.Key(Key.Tab);
            Assert.True(popup.IsKeyboardFocusWithin);
        }
        player.Key(Key.Escape);
        await player.Pass(0.5);

        Assert.False(popup.IsAlive());
        // One Escape closes the popup alone; the settings below it stay open.
        Assert.True(views.GetView<SettingsView>(EViewKey.Settings).IsOpen);
    }

    [AvaloniaFact]
    public async Task A_popup_that_comes_again_does_not_begin_at_the_button_that_closed_it()
    {
        await using var player = Journey.Start(motion: true);
        await player.SignIn();
        await Show();
        await player.PressByKeys("Close");
        await player.Pass(1);

        // The same view key is shown a second time, after Close had the focus and was pressed by
        // keys. No button may hold the focus now.
        await Show();
        Assert.False(player.Focused is Button);

        async Task Show()
        {
            await player.Show(EViewKey.MissingResource, new GetMoreResourcePopupInfo(CurrencyType.COINS, 150));
            await player.Pass(1);
        }
    }

    [AvaloniaFact]
    public async Task A_block_stops_pointer_and_keys_until_it_is_lifted()
    {
        await using var player = Journey.Start();
        await player.SignIn();
        await player.OpenSettings();
        await player.See("Language");
        // The block lasts until it is disposed, so the inputs below are sent while it is held.
        var block = Services.Resolve<InputService>().Block();
        await player.Pass(0.1);

        await player.Touch("Language");
        foreach (var key in (Key[])[Key.Tab, Key.Enter, Key.Escape]) player.Key(key);
        await player.Pass(0.5);
        // Either text on the screen would mean that the touch or one of the keys had got through.
        Assert.False(player.Sees("Deutsch") || player.Sees("League eleven"));

        block.Dispose();
        await player.Pass(0.1);
        // The same key that did nothing under the block now leads home, which shows that it was
        // the block that held it back.
        player.Key(Key.Escape);
        await player.SeeHome();
    }

    /// <summary>
    /// Read anew at each use, because the container belongs to the current game state and a change
    /// of state brings another. It needs a running game.
    /// </summary>
    static ILifetimeScope Services => GameStateUtils.VelmoraGameStateService!.CurrentState!.Container;
}
