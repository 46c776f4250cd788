/*
 * Drives a simulated player through the app and checks when the guide comes back after the
 * tutorial, and when it must stay silent. The tests bring the player and the stored club into a
 * state that should wake the guide, often through Graduate, and many then call Listen, which
 * follows the guide to its end and returns the lessons heard. Where the stored club is altered
 * after sign-in, Refetch has to run before the next screen is entered, so that the client works
 * with the new values.
 */
using Avalonia.Headless.XUnit;
using Velmora.Server.Rewards;

namespace Velmora.Tests;

/// <summary>After the tutorial the guide turns up once more where something first matters.</summary>
public class LaterVisitJourneys
{
    /// <summary>
    /// Stored ahead of time by the trait test, so that opening the squad does not bring the squad's
    /// own lesson before the one about traits.
    /// </summary>
    static readonly SerializableGuid SquadLesson = new(2030);

    /// <summary>
    /// Signs in and waits for home. With wasLed false nothing is marked, so a test can store single
    /// markers itself and leave the rest of the tutorial untold.
    /// </summary>
    static async Task<Journey> Graduate(string name, bool wasLed = true)
    {
        var player = Journey.Start(name: name, prepare: server => server.Switches.Drills = true);
        await player.SignIn();
        await player.SeeHome();
        if (wasLed) Pupil.MarkAsLed(player);
        return player;
    }

    /// <summary>
    /// Needs something that has already woken the guide: if it does not become active within ten
    /// seconds, the wait fails. The list mixes spoken lines with names of views such as
    /// OnBoardingSquadView, so tests compare against both.
    /// </summary>
    static async Task<List<string>> Listen(Journey player)
    {
        var (tutorial, pupil) = (player.Get<DynamicFtueService>(), new Pupil(pause: 1) { TakesPictures = true });
        await player.Until(() => tutorial.IsActive, "meet the guide", seconds: 10);
        await pupil.Follow(player, () => !tutorial.IsActive);
        return pupil.Lessons;
    }

    static async Task Refetch(Journey player) => await player.While(player.Get<PlayerManager>().Initialize(force: true));

    [AvaloniaFact]
    public async Task A_farewell_that_was_cut_off_comes_at_the_next_visit_and_only_then()
    {
        await using var player = await Graduate("Later farewell", wasLed: false);
        // The last lesson is stored but the farewell is not, which is the state a player is in
        // when he was cut off between the two.
        player.Get<FtueMarkers>().Store(Pupil.LastLesson);

        // The range compares the first three lessons and leaves later ones open; a list shorter
        // than three makes the slice throw.
        Assert.Equal([Terms.Get("FTUE/Other_Eleven"), nameof(OnBoardingSquadView), Terms.Get("FTUE/Finished")], (await Listen(player))[..3]);
        Assert.True(player.Get<FtueMarkers>().IsStored(Pupil.Farewell));
    }

    [AvaloniaFact]
    public async Task Whoever_is_led_elsewhere_by_a_link_hears_the_farewell_when_he_comes_home()
    {
        await using var player = await Graduate("Later link", wasLed: false);
        // He has to be away from home before the last lesson is stored, so that the guide becomes
        // active while it still has no home to speak in.
        await player.While(player.Go(EGameState.Collection));
        player.Get<FtueMarkers>().Store(Pupil.LastLesson);
        await player.Until(() => player.Get<DynamicFtueService>().IsActive, "be awaited at home", seconds: 10);
        // The link must be in place before Home is pressed, because it is the arrival at home that
        // follows it. Pack and shop then come first, and the farewell has to wait for the second
        // press.
        await player.While(player.Get<ClientGameStateService>().UpdateClientGameState(state => state.DeeplinkUrl = "tessaroll://shop"));
        await player.Win(BundleKind.Welcome, "", (RewardKind.Pack, "pennant_signup"));
        await player.Press("Home");
        await player.TakePack();
        await player.Find<ShopView>(shop => shop.IsOpen);
        await player.Pass(3);
        player.Picture();
        Assert.False(player.Sees(Terms.Get("FTUE/Other_Eleven")));

        await player.Press("Home");
        await player.See(Terms.Get("FTUE/Other_Eleven"));
    }

    [AvaloniaFact]
    public async Task A_tired_eleven_gets_fresh_legs()
    {
        await using var player = await Graduate("Later stamina");
        await player.Change(club =>
        {
            // A null StaminaAt in the tutorial record leaves this lesson untold, while the cards
            // drop to 35 as of the player's present time.
            club.Tutorial.StaminaAt = null;
            club.Cards.ForEach(card => (card.Stamina, card.StaminaAt) = (35, player.Now));
        });
        await Refetch(player);
        await player.EnterLeague(0);

        Assert.Contains(Terms.Get("FTUE/Stamina_Done"), await Listen(player));
        // The refill is really carried out and not just explained: 3 + 10 - 2 leaves 11 boosters,
        // and the first card has risen from 35 to 100.
        Assert.Equal((3 + 10 - 2, 100), (player.Stored.Amount("STAMINA_REFILL_BOOSTER"), player.Stored.Cards[0].Stamina));
    }

    [AvaloniaFact]
    public async Task Who_has_missed_the_upgrade_is_shown_it_when_a_card_is_ready()
    {
        await using var player = await Graduate("Later upgrade", wasLed: false);
        await player.Change(club => (club.Tutorial.UpgradeAt, club.Cards[3].Xp) = (null, 400));
        await Refetch(player);
        await player.EnterLeague(0);

        Assert.Contains(Terms.Get("FTUE/CardUpgrade/Pay"), await Listen(player));
        // Single fails on none as well as on two, so following the lesson must have raised exactly
        // one card.
        Assert.Single(player.Stored.Cards, card => card.Level == 2);
    }

    [AvaloniaFact]
    public async Task The_first_trait_that_lights_up_is_explained()
    {
        await using var player = Journey.Start(name: "Later trait", motion: true);
        await player.SignInWithKnownEleven(club =>
        {
            // Puts the footballer with the highest Overall of the area into places 2 and 9. The
            // with expression changes the footballer alone, so the card keeps its other values.
            foreach (var (index, area) in new[] { (2, "CB"), (9, "ST") })
                club.Cards[index] = club.Cards[index] with { Footballer = KnownEleven.Footballers.Where(one => one.Area == area).MaxBy(one => one.Overall)!.Id };
        });
        Pupil.MarkAsLed(player);
        player.Get<FtueMarkers>().Store(SquadLesson);
        await player.OpenSquad();
        await player.InspectOnPitch("weak");
        await player.Press("QuickSwap");
        await player.See(Terms.Get("FTUE/Squad_Traits"));
        await player.Pass(2);
        player.Picture();

        // nothing can be pressed during the reveal, so the line goes by itself
        await player.Until(() => !player.Get<DynamicFtueService>().IsActive && player.CanPress("Play"), "be free again");
    }

    /// <summary>
    /// A null line stands for screens where the lesson is recognised by the squad's onboarding view
    /// and not by a spoken text.
    /// </summary>
    [AvaloniaTheory]
    [InlineData(EGameState.DailyDrills, "FTUE/Drills_Intro")]
    [InlineData(EGameState.Division, "FTUE/Division_Intro")]
    [InlineData(EGameState.Squad, null)]
    [InlineData(EGameState.QuickMatch, null)]
    public async Task A_screen_is_introduced_once(EGameState screen, string? line)
    {
        await using var player = await Graduate($"Later {screen}");
        await Visit();
        Assert.Contains(line == null ? nameof(OnBoardingSquadView) : Terms.Get(line), await Listen(player));

        await player.While(player.Go(EGameState.MainMenu));
        await Visit();
        // Absence cannot be waited for, so the guide gets two seconds in which it could wrongly
        // turn up.
        await player.Pass(2);
        Assert.False(player.Get<DynamicFtueService>().IsActive);

        Task Visit()
        {
            // without a ladder to show, the divisions lead to the squad
            player.Get<PlayerManager>().DivisionDataContainer = screen == EGameState.Division ? new() : null;
            return screen == EGameState.QuickMatch ? player.EnterLeague(0) : player.While(player.Go(screen));
        }
    }

    [AvaloniaFact]
    public async Task The_guide_waits_until_the_squad_has_explained_stamina()
    {
        await using var player = await Graduate("Later than stamina");
        // With stamina at 5 the squad opens its own explanation, and the guide must stay inactive
        // until CloseTutorial is pressed.
        await player.Change(club => club.Cards.ForEach(card => (card.Stamina, card.StaminaAt) = (5, player.Now)));
        await Refetch(player);
        await player.While(player.Go(EGameState.Squad));
        await player.Pass(3);
        Assert.False(player.Get<DynamicFtueService>().IsActive);
        await player.Press("CloseTutorial");

        Assert.Contains(nameof(OnBoardingSquadView), await Listen(player));
    }

    [AvaloniaFact]
    public async Task An_injury_that_leads_to_a_leagues_first_eleven_is_told_when_the_guide_has_ended()
    {
        await using var player = await Graduate("Later injured");
        // The injury began an hour ago and lasts five more, so it is in force for the whole test.
        await player.Change(club => club.Cards.ForEach(card => card.Injury = new(player.Now.AddHours(-1), player.Now.AddHours(5))));
        await Refetch(player);
        await player.EnterLeague(0, EQuickMatchRedirect.Squad);

        Assert.Contains(nameof(OnBoardingSquadView), await Listen(player));
        await player.See("Somebody is injured");
    }

    [AvaloniaTheory]
    [InlineData(true)]
    [InlineData(false)]
    public async Task Only_who_was_led_by_the_guide_hears_of_the_swaps(bool wasLed)
    {
        await using var player = await Graduate($"Later swaps {wasLed}", wasLed);
        await player.Press("Swaps");
        await player.Pass(3);
        player.Picture();
        // One assertion covers both cases: the line must be seen if he was led and must be missing
        // if he was not.
        Assert.Equal(wasLed, player.Sees(Terms.Get("FTUE/Swaps_Intro")));
    }
}
