/*
 * Plays the scripted trial match that opens the tutorial in a headless app and checks the screens,
 * the services and what the server has stored. A test calls Start for a Journey on variant_a, then
 * Arrive to sign up as a guest. From there Listen closes the guide's dialogs one at a time, or
 * KeepPressingEnter runs through them up to a given condition. AssertPastTheTutorial waits for the
 * main menu and also takes the packs lying there, so whatever follows it starts from a cleared
 * home.
 */
using Autofac;
using Avalonia.Controls;
using Avalonia.Headless.XUnit;
using Avalonia.Input;
using static Velmora.Game.Matches.MatchWebSocketMessages;

namespace Velmora.Tests;

/// <summary>The beginning of a player who has drawn variant A.</summary>
public class TrialMatchJourneys
{
    [AvaloniaTheory]
    [InlineData("en")]
    [InlineData("de")]
    public async Task A_new_player_wins_the_trial_match_and_comes_home_to_England(string language)
    {
        await using var player = Start(language);
        await Arrive(player, pictures: true);
        var known = player.Get<PlayerManager>();

        await Listen(player, "FTUE/Trial_Intro");
        await player.Find<MatchMakingView>(view => view.IsOpen);
        await player.Pass(2);
        player.Picture("sides");
        for (var side = 0; side < 2; side++)
        {
            await player.Keys(Key.Enter);
            await player.Pass(2.5);
        }
        player.Picture("opponent");
        await player.Reach(EGameState.FirstHalf);
        await player.Pass(7);
        player.Picture("duel");
        await player.HurryTo(EGameState.HalfTime);
        await Listen(player, "FTUE/Trial_HalfTime");
        await player.Press("BackToMatch");
        await player.HurryTo(EGameState.PostMatch);
        var match = player.Get<ShortMatchService>();
        Assert.Equal((2, 1), (match.HomeScore, match.AwayScore));
        // Assert.All passes on an empty list, so it is the score above that shows there were home
        // goals to look at.
        Assert.All(match.GetMatchEvents().Where(moment => moment is { Type: MatchEventType.Goal, IsHome: true }), goal => Assert.True(known.IsFootballerInSquad(goal.Footballer1Id!)));
        await Listen(player, "FTUE/Trial_Won");
        await Listen(player, "FTUE/Trial_Home");
        await player.HurryTo(EGameState.MainMenu);

        await AssertPastTheTutorial(player);
        Assert.Equal(["trial-1"], player.Stored.Tutorial.Matches);
        Assert.NotSame(known.DefaultProfilePicture, known.PlayerProfilePicture);
        Assert.Equal(0, player.Line.Count("instantMatch"));
        // the home of the tutorial isn't counted
        Assert.Single(await player.RecordNames(), name => name == AnalyticsEvents.PennantHomepageLoadfinish(0).Name);
        // Name and attribute are joined into one text, so a record without props ends in a blank
        // and doesn't match. Exactly one record may carry both values.
        Assert.Single(await player.Records("attribution"), record => $"{record["name"]} {record["props"]?["qel_attr_content"]}" == "qel_tutorial_complete trialMatch");
    }

    [AvaloniaFact]
    public async Task Who_comes_on_for_the_scorer_scores_and_the_change_is_for_this_match_only()
    {
        await using var player = Start();
        await Arrive(player);
        // The pressing stops as soon as half-time is reached, which leaves the guide's dialog open
        // for Listen to close.
        await KeepPressingEnter(player, () => player.State == EGameState.HalfTime);
        await Listen(player, "FTUE/Trial_HalfTime");
        var (known, match) = (player.Get<PlayerManager>(), player.Get<ShortMatchService>());
        player.Picture();
        Assert.DoesNotContain(player.Seen<TextBlock>(), text => text.Name == "Timer");
        // The script knows the scorer of the second half beforehand, so he can be taken off before
        // he scores. Single demands that the half has exactly one entry.
        var scorer = player.Get<FtueService>().CurrentMatch!.SecondHalf.Single().Footballer1Id!;

        await player.Touch(await player.Find<PitchCard>(card => card.FootballerId == scorer && player.IsOnTop(card)));
        await MatchDecisionJourneys.ChooseFromTheList(player, "SwapWith");
        // One change was made, so there is one pair, and FootballerIdB is the one who came on.
        var substitute = player.Get<SquadService>().GetSubs().Single().FootballerIdB;
        await player.Press("BackToMatch");
        await player.HurryTo(EGameState.PostMatch);

        var goal = match.GetMatchEvents().Last(moment => moment.Type == MatchEventType.Goal);
        Assert.Equal(substitute, goal.Footballer1Id);
        Assert.Contains(match.GetFootballer(substitute)!.Player.LastName, string.Concat(goal.Narrative!));
        Assert.DoesNotContain(match.GetFootballer(scorer)!.Player.LastName, string.Concat(goal.Narrative!));
        // The squad is put back some time after the final whistle, so this waits instead of
        // asserting at once.
        await player.Until(() => known.IsFootballerInSquad(scorer), "have the scorer back");
    }

    [AvaloniaFact]
    public async Task Who_closes_the_game_at_half_time_plays_the_trial_again_and_is_visited_later()
    {
        var folder = Directory.CreateTempSubdirectory("velmora-").FullName;
        // Both journeys share the folder, so the second finds what the first has left. The inner
        // block disposes of the first before the second opens the same folder.
        await using (var first = Start(folder: folder))
        {
            await Arrive(first);
            await KeepPressingEnter(first, () => first.State == EGameState.HalfTime);
        }
        await using var player = Start(folder: folder);

        // Arrive isn't called again because the guest is still signed in. The intro shows that the
        // match begins anew, though half-time had been reached.
        await player.See(Terms.Get("FTUE/Trial_Intro"));
        await KeepPressingEnter(player, () => player.Stored.FtueCompleted && player.State == EGameState.MainMenu);
        await AssertPastTheTutorial(player);
        await player.Press("Swaps");
        await player.See(Terms.Get("FTUE/Swaps_Intro"));
    }

    [AvaloniaFact]
    public async Task Who_plays_after_another_has_a_trial_match_of_his_own()
    {
        await using var player = Start();
        await Arrive(player);
        await KeepPressingEnter(player, () => player.Stored.FtueCompleted && player.State == EGameState.MainMenu);
        await AssertPastTheTutorial(player);

        await player.OpenSettings();
        // Logging out leads back to the sign-up within the same running app, so services that
        // outlive the first guest are put to the test by the second.
        player.Get<Bus>().Publish(new LogOutEvent());
        await Arrive(player);

        await player.See(Terms.Get("FTUE/Trial_Intro"));
        Assert.Equal(0, player.Get<FtueService>().GetCurrentMatchIndex());
    }

    [AvaloniaFact]
    public async Task An_end_that_gets_lost_is_sent_again_and_leads_home()
    {
        await using var player = Start();
        await Arrive(player);
        // The cut lasts until it is disposed of. Meanwhile the end of the tutorial can't be
        // stored: the error popup appears, Enter closes it, and the guide is back at Trial_Won
        // with the completion status still false.
        var cut = player.Line.Cut("completeFtue }");

        await KeepPressingEnter(player, () => player.Sees(Terms.Get("Popups/ErrorDesc")));
        await player.Pass(1);
        await player.Keys(Key.Enter);
        await player.See(Terms.Get("FTUE/Trial_Won"));
        Assert.False(player.Get<PlayerManager>().GetFtueCompletionStatus());
        cut.Dispose();

        await AssertPastTheTutorial(player);
    }

    [AvaloniaFact]
    public async Task Without_its_script_the_player_gets_the_usual_beginning()
    {
        await using var player = Start();
        // The refusal has to stand before Arrive, ahead of the request for the script, and it
        // isn't lifted during the test.
        player.Line.Refuse("initFtue");

        await Arrive(player);

        await player.See(Terms.Get("FTUE/Home_Welcome"));
    }

    [AvaloniaFact]
    public async Task The_tools_skip_the_tutorial_from_its_first_words()
    {
        await using var player = Start();
        player.Line.Mend();
        await Arrive(player);
        await player.See(Terms.Get("FTUE/Home_Welcome"));

        // The cheats are registered in a child scope of their own, where they still get the
        // running app's services from the parent.
        using var tools = player.Get<ILifetimeScope>().BeginLifetimeScope(builder => builder.RegisterType<FTUECheats>());
        await player.While(tools.Resolve<FTUECheats>().SkipFTUE());

        await AssertPastTheTutorial(player);
        Assert.False(player.Get<DynamicFtueService>().IsActive);
    }

    /// <summary>
    /// The compiler fills in the calling test's name, so callers leave it out. The variant is drawn
    /// right after the start, before anyone has signed up.
    /// </summary>
    static Journey Start(string language = "en", string? folder = null, [System.Runtime.CompilerServices.CallerMemberName] string name = "")
    {
        var player = Journey.Start(folder, name, language, consent: true, script: Journey.Script, prepare: server => server.Switches.Tutorial = server.Switches.WelcomePack = true);
        player.DrawVariant("variant_a");
        return player;
    }

    static async Task Arrive(Journey player, bool pictures = false)
    {
        await KeepPressingEnter(player, () => player.Seen<SignupView>().Any());
        await player.Pass(1);
        if (pictures) player.Picture("sign-in");
        await player.Press("PlayAsGuest");
        await player.Press("AsGuest");
        await player.Press("LetsPlay");
    }

    /// <summary>
    /// The picture is named after the term without its first five characters, so "FTUE/Trial_Intro"
    /// gives "Trial_Intro". A term therefore needs a prefix of that length.
    /// </summary>
    static async Task Listen(Journey player, string term)
    {
        await player.See(Terms.Get(term));
        await player.Pass(3);
        player.Picture(term[5..]);
        await player.Press("Close");
    }

    /// <summary>
    /// The condition is checked before the key, so no Enter follows once it holds. Otherwise Enter
    /// is pressed at every 72nd check, that is at 72, 144 and so on, for 300 seconds at most.
    /// </summary>
    static Task KeepPressingEnter(Journey player, Func<bool> until)
    {
        var frame = 0;
        return player.Until(() =>
        {
            if (until()) return true;
            if (++frame % 72 == 0) player.Key(Key.Enter);
            return false;
        }, "go on by the main buttons", seconds: 300);
    }

    static async Task AssertPastTheTutorial(Journey player)
    {
        await player.Until(() => !player.Get<FtueService>().IsStarted && player.State == EGameState.MainMenu, "end the tutorial");
        // the pack that the Copper Cup had put aside, and the welcome
        await player.TakePack();
        await player.Pass(1);
        await player.TakePack();
        await player.Pass(1);
        var home = await player.SeeHome();
        player.Picture("home");
        // The squad shown at home must be the one stored for league 0, so that the tutorial's own
        // line-up isn't left standing there.
        Assert.Equal(player.Stored.Leagues.Single(league => league.League == 0).Squad, home.Squad!.Id);
        Assert.Equal((true, null), (player.Stored.FtueCompleted, player.Overlay));
    }
}
