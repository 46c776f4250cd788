/*
 * Plays through the care of tired and injured footballers as a player meets it: refills, healing,
 * recovery by time, colours and warnings. Each test starts a Journey, signs in with a known eleven
 * whose stored cards and wallet it may adjust first, and then acts through buttons or straight
 * through StaminaService. Results are read on two sides, the objects that the game holds and
 * player.Stored, because a refill counts only when both agree. The card "weak", fetched by Keeper,
 * takes part in nearly all of it; "best" stands for the reserve.
 */
using Avalonia.Controls;
using Avalonia.Headless.XUnit;
using Avalonia.Input;
using Avalonia.Media;
using Avalonia.VisualTree;

namespace Velmora.Tests;

public class StaminaJourneys
{
    /// <summary>
    /// One booster of each kind pays for both treatments. Without boosters the chosen price must
    /// still end in BOOSTER, so both calls return false although 20 gems are in the wallet: gems
    /// are not a silent substitute.
    /// </summary>
    [AvaloniaTheory]
    [InlineData(1, 20, true)]
    [InlineData(0, 20, false)]
    public async Task A_footballer_gets_fit_for_a_booster_and_gems_are_never_taken_unasked(int boosters, int gems, bool isDone)
    {
        await using var player = Journey.Start();
        await player.SignInWithKnownEleven(stored =>
        {
            stored.Card("weak").Stamina = 10;
            // The injury began an hour ago and ends in an hour, so it is current for the whole
            // test and can't have healed by itself when the heal price is read.
            stored.Card("weak").Injury = new(player.Now.AddHours(-1), player.Now.AddHours(1));
            (stored.Wallet["STAMINA_REFILL_BOOSTER"], stored.Wallet["INJURY_HEAL_BOOSTER"], stored.Wallet["GEMS"]) = (boosters, boosters, gems);
        });
        var (care, footballer) = (player.Get<StaminaService>(), Keeper(player));
        var refill = care.ChoosePrice(footballer.StaminaRefillPrices)!;
        var heal = care.ChoosePrice(footballer.Statuses!.Injury!.HealPrices)!;
        Assert.EndsWith("BOOSTER", refill.Currency);
        Assert.EndsWith("BOOSTER", heal.Currency);

        Assert.Equal(isDone, await player.While(care.ProcessRefillIndividualStamina(footballer, refill)));
        // Both halves compare with isDone, so the failing case also proves that neither the game's
        // footballer nor the stored card was raised to 100.
        Assert.Equal((isDone, isDone), (footballer.Stamina == 100, player.Stored.Card("weak").Stamina == 100));
        Assert.Equal(isDone, await player.While(care.ProcessHealInjury(footballer, heal)));
        Assert.Equal((isDone, isDone), (footballer.Statuses.Injury == null, player.Stored.Card("weak").Injury == null));
    }

    [AvaloniaFact]
    public async Task A_whole_squad_gets_fit_from_the_top_bar_and_its_transition_can_be_skipped()
    {
        await using var player = Journey.Start(motion: true);
        await player.SignInWithKnownEleven(stored =>
        {
            // Only this card is set below the others on purpose, which is why the analytics event
            // at the end must count one refilled player.
            stored.Card("weak").Stamina = 70;
            stored.Wallet["STAMINA_REFILL_BOOSTER"] = 2;
        });
        // Listening starts before the refill, since the event is published on the way and would be
        // missed by a later listener.
        var told = player.Hear<AnalyticTeamRefillStaminaPurchasedAnalyticEvent>();
        await player.OpenSquad();

        await player.Press("Stamina");
        await player.Pass(1.1);
        await player.Keys(Key.Enter);
        var transition = await player.Find<StaminaTransitionView>();
        // Space comes while the transition is still on screen; the view must then be hidden at
        // once, without waiting for its end.
        await player.Pass(0.4);
        player.Picture();
        await player.Keys(Key.Space);
        Assert.False(transition.IsVisible);

        await player.See("100%");
        await player.Until(() => player.CanPress("Play"), "play at once");
        // The two boosters of the start are both spent by one team refill, leaving 0, and the card
        // is full in the game as well as in the store.
        Assert.Equal((100, 100, 0), (Keeper(player).Stamina, player.Stored.Card("weak").Stamina, player.Get<PlayerManager>().GetUserUserCurrency(CurrencyType.StaminaRefill)));
        Assert.Equal((1, "SquadDivision"), told.Select(one => (one.RefillPlayerNumber, one.Location)).Single());
    }

    [AvaloniaFact]
    public async Task A_refill_that_the_server_refuses_leaves_the_footballer_tired()
    {
        await using var player = Journey.Start();
        await player.SignInWithKnownEleven(stored => (stored.Card("weak").Stamina, stored.Wallet["GEMS"]) = (10, 100));
        // The gems vanish from the store after sign-in, when the game has already loaded 100. The
        // refill therefore passes on the game's side and the refusal comes from the server.
        await player.Change(stored => stored.Wallet["GEMS"] = 0);
        player.ExpectError("Refill Stamina error");

        Assert.False(await player.While(player.Get<StaminaService>().ProcessRefillIndividualStamina(Keeper(player), new() { Price = 4, Currency = "GEMS" })));

        // The bound is 20 and not exactly 10 because stamina recovers with time, so a point or so
        // may be gained while the test runs.
        Assert.True(Keeper(player).Stamina < 20);
    }

    [AvaloniaFact]
    public async Task A_tired_card_of_the_pitch_is_offered_a_refill_first_and_the_team_is_told_low_only_there()
    {
        await using var player = Journey.Start();
        await player.SignInWithKnownEleven(stored =>
        {
            // Ten cards at 40 and one at 10 make 410 / 11, about 37% for the team. After "weak" is
            // refilled to 100 it is 500 / 11, which is the 45% awaited at the end.
            stored.Cards.ForEach(card => card.Stamina = 40);
            stored.Card("weak").Stamina = 10;
            stored.Wallet["STAMINA_REFILL_BOOSTER"] = 1;
        });
        var warnings = player.Hear<MidLowStaminaEvent>();
        // Leaving for the collection and returning enters the main menu afresh with the tired
        // team, so the empty list shows that this screen gives no warning. Only opening the squad
        // may add one.
        await player.While(player.Go(EGameState.Collection));
        await player.While(player.Go(EGameState.MainMenu));
        await player.Pass(1);
        Assert.Empty(warnings);

        await player.OpenSquad();
        Assert.NotEmpty(warnings);
        // The tutorial that opens with the squad has to be closed before the buttons of the screen
        // are pressed.
        await player.Press("CloseTutorial");
        player.Picture("tired");
        await player.Press("OverallButton");
        Assert.True(player.Sees("-6"));
        await player.InspectOnPitch("weak");
        await player.Press("Refill");
        await player.See("Well rested");
        await player.Press("Close");

        await player.See("45%");
    }

    [AvaloniaTheory]
    [InlineData("StaminaOption")]
    [InlineData("InjuryOption")]
    public async Task A_footballer_who_has_recovered_by_himself_meanwhile_costs_nothing_and_is_no_error(string option)
    {
        await using var player = Journey.Start(name: $"Recovered {option}");
        await player.SignInWithKnownEleven(stored =>
        {
            (stored.Card("weak").Stamina, stored.Wallet["GEMS"]) = (30, 50);
            if (option == "InjuryOption") stored.Card("weak").Injury = new(player.Now.AddHours(-1), player.Now.AddHours(1));
        });
        await player.While(player.Get<IViewService>().ShowViewAsync(EViewKey.CardInspector, new CardInspectorViewInfo(Keeper(player))));
        await player.Press(option);
        // ToDictionary makes a copy, so the later comparison is with the balance before the
        // payment and not with the live wallet itself.
        var wallet = player.Stored.Wallet.ToDictionary();
        // While the answer to this query is held back, the game doesn't learn from it that the
        // footballer has recovered. It goes on offering Pay, which is the situation under test.
        using var unknown = player.Line.Hold("userFootballers");
        // A day outlasts both the injury, which had one hour left, and the rest that stamina of 30
        // needs.
        await player.Skip(TimeSpan.FromDays(1));

        await player.Press("Pay");

        await player.See("Well rested");
        Assert.Equal(wallet, player.Stored.Wallet);
        Assert.Empty(player.Seen<ToastNotifComponent>());
    }

    [AvaloniaTheory]
    [InlineData(EGameState.MainMenu)]
    [InlineData(EGameState.SquadCollection)]
    public async Task The_reserve_rests_too_while_a_screen_stays_open(EGameState screen)
    {
        await using var player = Journey.Start(name: $"Rest at {screen}");
        // StaminaAt is the moment from which recovery is reckoned; setting it to now makes the
        // start exactly 10. Six hours must then bring more than 40 points.
        await player.SignInWithKnownEleven(stored => (stored.Card("best").Stamina, stored.Card("best").StaminaAt) = (10, player.Now));
        await player.While(player.Go(screen));

        await player.Skip(TimeSpan.FromHours(6));

        await player.Until(() => Best().Stamina > 50, "see that the card has rested");

        // The card is looked up anew at each check, because a refresh may replace the object. The
        // main menu is judged by the manager's data, the collection by the data that its own
        // widget shows.
        UserFootballer Best() => screen == EGameState.MainMenu
            ? player.Get<PlayerManager>().GetFootballerById("best")!
            : player.Seen<CollectionUI>().Single().CardWidgets.Single(card => card.FootballerData!.FootballerId == "best").FootballerData!;
    }

    [AvaloniaFact]
    public async Task Each_band_of_stamina_has_its_own_colour_and_the_team_and_a_card_agree_on_it()
    {
        await using var player = Journey.Start();
        await player.SignInWithKnownEleven();
        HashSet<IBrush?> colours = [];

        // One value is taken from each band. Four different brushes in the set at the end mean
        // that no two bands look alike.
        foreach (var stamina in new[] { 80, 55, 30, 10 })
        {
            await player.Change(stored => stored.Cards.ForEach(card => card.Stamina = stamina));
            // The change above touches only the store; the squad and its footballers must be
            // fetched again before the bars can show it. Waiting for the percentage then keeps the
            // colour of the previous round from being read.
            await player.While(player.Get<PlayerManager>().RefreshPlayerSquad((await player.SeeHome()).Squad!.Id, refreshFootballers: true));
            await player.See($"{stamina}%");
            var ofTeam = ColourOf("Slider");
            await player.While(player.Get<IViewService>().ShowViewAsync(EViewKey.CardInspector, new CardInspectorViewInfo(Keeper(player))));
            await player.Press("StaminaOption");
            Assert.Equal(ofTeam, ColourOf("Gauge"));
            colours.Add(ofTeam);
            await player.Press("Close");
            await player.LeaveInspector();
        }

        Assert.Equal(4, colours.Count);

        IBrush? ColourOf(string gauge) => player.Seen<ProgressBar>().Single(bar => bar.Name == gauge).Foreground;
    }

    [AvaloniaFact]
    public async Task An_injured_card_that_is_opened_for_a_refill_tells_why_it_gets_none()
    {
        await using var player = Journey.Start();
        await player.SignInWithKnownEleven(stored =>
            (stored.Card("weak").Stamina, stored.Card("weak").Injury) = (60, new(player.Now.AddHours(-1), player.Now.AddHours(1))));
        await player.OpenSquad();
        await player.Pass(6);
        await player.Press("Stamina");
        await player.Pass(0.5);
        // Pressing Stamina for the squad must raise no toast. The explanation is due only when the
        // injured card itself is opened below.
        Assert.Empty(player.Seen<ToastNotifComponent>());

        await player.InspectOnPitch("weak");

        Assert.Contains(Terms.Get("SquadsMenu/SquadBuildingStopper"), Journey.TextsIn(await player.Find<ToastNotifComponent>()));
        Assert.False(player.CanPress("Pay"));
    }

    [AvaloniaFact]
    public async Task Without_stamina_in_the_game_the_inspector_shows_none()
    {
        await using var player = Journey.Start();
        await player.SignInWithKnownEleven(stored => stored.Card("weak").Stamina = 10);
        // The switch is a string in the experiment's data and is turned off after sign-in but
        // before the squad opens, so the screens are built without stamina.
        player.Get<PlayerManager>().Experiments["staminaInjuryExperiment"]["staminaEnabled"] = "false";
        await player.OpenSquad();

        await player.InspectOnPitch("weak");

        var inspector = player.Seen<CardInspectorView>().Single();
        // With stamina in the game a card this tired would be offered a refill; here the inspector
        // must open in Swap mode instead.
        Assert.Equal((CardInspectorMode.Swap, false), (inspector.Mode, player.CanPress("StaminaOption")));
        Assert.DoesNotContain(player.Seen<CardCondition>(), inspector.IsVisualAncestorOf);
    }

    /// <summary>
    /// Fetches the game's own object for "weak" at each call, so it reflects the latest refresh. It
    /// relies on a signed-in player who owns that card.
    /// </summary>
    static UserFootballer Keeper(Journey player) => player.Get<PlayerManager>().GetFootballerById("weak")!;
}
