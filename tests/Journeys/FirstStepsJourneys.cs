/*
 * Plays the tutorial through a Pupil, who does what the guide asks and keeps the lessons he was
 * told, while the tests watch the game around him. Follow keeps him going until a condition holds,
 * and Act serves the test that closes the game between steps. Tests that start the game again pass
 * the same folder, so that the save carries on. Lessons are recognised by their text from
 * Terms.Get, and AssertArrival holds what must be true at the end.
 */
using System.Text.RegularExpressions;
using Autofac;
using Avalonia.Headless.XUnit;
using Avalonia.Input;
using Velmora.Server.Content;

namespace Velmora.Tests;

/// <summary>The whole tutorial, from the first picture to home, played by somebody who doesn't know it.</summary>
public partial class FirstStepsJourneys
{
    static readonly string[] Road =
    [
        "FTUE/Home_Welcome", "FTUE/Season_Play", "FTUE/Pack_Season1", "FTUE/Star_Pick", "FTUE/Tier_Upgrade", "FTUE/Season2_Play", "FTUE/CardUpgrade/Done",
        "FTUE/Shop_FirstPack", "FTUE/Climb_Again", "FTUE/Season3_Play", "FTUE/Season_Reward", "FTUE/Collection_Reward", "FTUE/England_Claim", "FTUE/Finished",
    ];

    [AvaloniaTheory]
    [InlineData(true, "en")]
    [InlineData(false, "de")]
    public async Task The_guide_leads_to_England_whether_every_match_is_won_or_lost(bool wins, string language)
    {
        await using var player = Pupil.Start($"First steps {(wins ? "won" : "lost")}", wins, language: language);
        var pupil = new Pupil { TakesPictures = true };
        await pupil.Follow(player, () => Pupil.IsDone(player));
        await player.Pass(2);
        player.Picture("end");

        List<string> lines = [.. Road.Select(term => Terms.Get(term))];
        // The filter keeps order and repeats, so a line of the road that is missing, told twice or
        // told too early fails here.
        Assert.Equal(lines, pupil.Lessons.Where(lines.Contains));
        // he hurries through every match
        Assert.DoesNotContain(Terms.Get("FTUE/Match2_Goal1"), pupil.Lessons);
        Assert.DoesNotContain(pupil.Lessons, lesson => lesson == Terms.Get("FTUE/Home_Back") || lesson is nameof(DailyRewardsPopup) or nameof(VersusEventView) or nameof(PickOneBundleView));
        Assert.False(player.Get<RewardsService>().TryGetFtuePendingRewards(out _));
        AssertArrival(player);
        var club = player.Stored;
        var eleven = club.Squads.Single(squad => squad.League == League.First).Roster.Select(place => club.Cards.Single(card => card.Id == place.Card)).ToList();
        Assert.Equal((32, 3), (club.Leagues[0].Tier, club.Cards.Count(card => card.Set == 308)));
        // The upgraded card and the chosen star must be in the eleven that plays; owning them
        // isn't enough. The star is found by the name kept in the preferences.
        Assert.Contains(eleven, card => card.Level == 2);
        Assert.Contains(player.Get<PreferenceStore>().GetText(FtueMarkers.StarNameKey), eleven.Select(card => player.Get<PlayerManager>().GetFootballerById(card.Id)!.CardData.CardName));
        Assert.All(player.Get<PlayerManager>().UserFootballers, card => Assert.Equal(100, card.Stamina));
        Assert.Empty(Books.Differences(player));
        Assert.Empty(player.Overlay?.AwaitedTargets ?? []);

        // a season has made another card ready: how to upgrade it is known by now, and so is the league's own eleven
        await player.Change(club => club.Cards.ForEach(card => card.Xp = 400));
        await player.While(player.Get<PlayerManager>().RefreshPlayerReserve());
        await player.EnterLeague();
        await player.Find<LeagueSquadBuildingView>(squad => squad.IsOpen);
        await player.Pass(3);
        // This gives the next check its meaning: with nothing to upgrade the guide would be silent
        // anyway.
        Assert.True(player.Get<DynamicFtueService>().CanAnyCardBeUpgraded);
        Assert.False(player.Get<DynamicFtueService>().IsActive);
    }

    /// <summary>With VELMORA_WHOLE_TUTORIAL it also tells how long the rest takes.</summary>
    [AvaloniaFact]
    public async Task Who_reads_and_watches_plays_within_a_minute_and_has_won_something_within_three()
    {
        await using var player = Pupil.Start("First minutes", wins: false, motion: true);
        var pupil = new Pupil(pause: 2.5) { IsPatient = true };
        await Reach("first match", () => pupil.Lessons.Contains(Terms.Get("FTUE/Stories/FirstMatch3")) && !player.Seen<OnBoardingView>().Any(), 60);
        await Reach("first pack", () => player.Seen<RewardsPopupView>().Any(), 180);
        if (Environment.GetEnvironmentVariable("VELMORA_WHOLE_TUTORIAL") != null) await Reach("end", () => Pupil.IsDone(player), 15 * 60);

        // The limits count from the start of the game, not from the leg before: the 180 seconds
        // for the first pack include the time until the first match.
        async Task Reach(string what, Func<bool> isThere, double seconds)
        {
            await pupil.Follow(player, isThere);
            TestContext.Current.TestOutputHelper!.WriteLine($"{what}: {pupil.Presses} presses, {player.Frames.UnscaledTime:0} s");
            Assert.InRange(player.Frames.UnscaledTime, 0, seconds);
        }
    }

    [AvaloniaFact]
    public async Task Who_watches_hears_each_line_out_but_none_outlives_its_match_or_its_card()
    {
        await using var player = Pupil.Start("First lines", wins: true, motion: true);
        var pupil = new Pupil(pause: 0.5) { IsPatient = true };
        await pupil.Follow(player, () => pupil.Chapter == Terms.Get("FTUE/Match1_Goal1"));
        await player.Pass(2);
        Assert.True(player.Sees(pupil.Chapter));

        await pupil.Follow(player, () => pupil.Chapter == Terms.Get("FTUE/Match1_Goal2"));
        // Starts as true, so that a dialog that never appears fails too. Each poll with the dialog
        // on show overwrites it, which leaves its last state before the result: false only if no
        // text was still being written.
        var isCutShort = true;
        await player.Until(() =>
        {
            if (player.Overlay!.ShowingBrisaDialog) isCutShort = player.Seen<TextTypewriterController>().Any(words => words.IsWriting);
            return player.Seen<SeasonResult>().Any();
        }, "see the result");
        Assert.False(isCutShort);

        await pupil.Follow(player, () => pupil.Chapter == Terms.Get("FTUE/Match4_Goal1"));
        await player.Pass(1);
        player.Picture("scorer");
        // The press brings the result while the scorer's line is up, and the dialog must go with
        // its match.
        player.Key(Key.Enter);
        await player.Find<SeasonResult>();
        Assert.False(player.Overlay!.ShowingBrisaDialog);
        await pupil.Follow(player, () => pupil.Chapter == Terms.Get("FTUE/Pack_Season1"));
        await pupil.Follow(player, () => !player.Seen<PackOpeningSequencePlayer>().Any());
        Assert.False(player.Overlay!.ShowingBrisaDialog);
    }

    [AvaloniaFact]
    public async Task The_guide_calls_nobody_away_from_a_match_and_who_leaves_it_for_a_league_takes_nothing_of_it_along()
    {
        await using var player = Pupil.Start("First short match", wins: null, motion: true);
        await new Pupil().Follow(player, () => player.Overlay?.ShowingBrisaDialog == true && player.Seen<LeagueSquadBuildingView>().Any());
        // The guide is dropped in the middle of a line, and the player goes to a match on his own.
        // No overlay may come back there, even after three seconds.
        player.Get<DynamicFtueService>().AbandonSteps();
        await player.Go(EGameState.PreMatch);
        await player.Press("Next");
        await player.Find<HomeSquadView>();
        await player.Pass(3);
        Assert.Null(player.Overlay);

        await player.Go(EGameState.QuickMatch);
        await player.Pass(1);
        Assert.Empty(player.Seen<HomeSquadView>());
    }

    /// <summary>The press on Play can be refused, as by a save that has failed.</summary>
    [AvaloniaFact]
    public async Task Who_goes_home_after_a_play_that_began_no_season_is_called_back()
    {
        await using var player = Pupil.Start("First play refused", wins: null);
        await new Pupil().Follow(player, () => player.Overlay is { ShowingBrisaDialog: true, HasTarget: true } && player.PointedAt is SquadLeaguePlayButton);
        // While this is 9 the press on Play begins no season, as the missing QuickMatchView shows.
        // It returns to 0 after the press has had two seconds to act, but before the way home,
        // where the guide has to call again.
        player.Get<DynamicFtueService>().LastCompletedSeason = 9;
        player.Click(player.Middle(player.PointedAt!));
        await player.Pass(2);
        player.Get<DynamicFtueService>().LastCompletedSeason = 0;
        Assert.Empty(player.Seen<QuickMatchView>());

        await player.Go(EGameState.MainMenu);
        await player.See(Terms.Get("FTUE/Home_Back"));
    }

    [AvaloniaFact]
    public async Task The_game_can_be_closed_after_every_step()
    {
        var (folder, pupil, starts) = (Directory.CreateTempSubdirectory("velmora-").FullName, new Pupil(), 0);
        for (var isDone = false; !isDone; starts++)
        {
            await using var player = Pupil.Start("First steps restarted", wins: null, folder);
            // Ends when Act returns true or the tutorial is done. After a true from Act, isDone is
            // still false, so the outer loop starts the game anew from the same folder.
            while (!await pupil.Act(player) && !(isDone = Pupil.IsDone(player))) { }
            await player.Pass(0.05);
            if (isDone) AssertArrival(player);
        }
        Directory.Delete(folder, recursive: true);
        // The bounds guard the test itself: too few starts would mean steps without a restart
        // between them, too many that steps are repeated.
        Assert.InRange(starts, 40, 120);
    }

    /// <summary>A question fails the first time it is asked, a change the first time in each lesson: with all three of its tries.</summary>
    [AvaloniaTheory]
    [InlineData("cut")]
    [InlineData("unanswered")]
    [InlineData("refused")]
    public async Task Each_request_can_fail(string how)
    {
        await using var player = Pupil.Start($"First steps {how}", wins: null);
        var (pupil, failed) = (new Pupil(), new HashSet<string>());
        player.AllowLoggedErrors();
        player.Line.Sending += request =>
        {
            if (Document().Match(request) is not { Success: true, Value: var document }) return;
            // The lock keeps the set whole if requests are sent at the same time. A known key lets
            // the request pass: a mutation fails in chapter A, passes when sent again in A and
            // fails once more in chapter B.
            lock (failed)
                if (!failed.Add(document.Contains("mutation") ? document + pupil.Chapter : document)) return;
            // The line counts the failures, not this handler: further tries find their key in the
            // set and return above.
            _ = how switch { "cut" => player.Line.Cut(document, times: 3), "unanswered" => player.Line.LoseAnswer(document, times: 3), _ => player.Line.Refuse(document, times: 1) };
        };
        await pupil.Follow(player, () => Pupil.IsDone(player));
        // the server may know of the end before the game does
        await player.Until(() => player.Get<PlayerManager>().BaseFtueCompletedThisSession, "hear that the tutorial is over");

        AssertArrival(player);
        // The lower bound shows that requests really failed; a pattern that matched none would
        // leave 0.
        Assert.InRange(failed.Count, 50, 500);
    }

    [AvaloniaFact]
    public async Task After_the_tools_reset_the_first_season_is_played_again()
    {
        var folder = Directory.CreateTempSubdirectory("velmora-").FullName;
        // The second run begins on what the first one's reset left in the folder. Its new Pupil
        // has heard nothing yet, so the lesson of the first season must really be told again.
        for (var run = 0; run < 2; run++)
        {
            await using var player = Journey.Start(folder, script: Journey.Script, prepare: server => server.GreetEverybody(), configure: options => options with { Developer = true });
            var pupil = new Pupil();
            await pupil.Follow(player, () => pupil.Lessons.Contains(Terms.Get("FTUE/Tier_Upgrade")));
            Assert.Contains(Terms.Get("FTUE/Pack_Season1"), pupil.Lessons);

            using var tools = player.Get<ILifetimeScope>().BeginLifetimeScope(builder => builder.RegisterType<FTUECheats>());
            await player.While(tools.Resolve<FTUECheats>().SkipFTUE());
            await player.While(tools.Resolve<FTUECheats>().ResetFTUE());
        }
        Directory.Delete(folder, recursive: true);
    }

    /// <summary>
    /// Looks at both sides: Stored is what the server keeps, while the selected league and the
    /// club's level are what the game itself holds.
    /// </summary>
    static void AssertArrival(Journey player)
    {
        Assert.Contains(player.Stored.Leagues, league => league.League == League.First);
        Assert.Equal(League.First, player.Leagues.SelectedLeagueId);
        Assert.True(player.Get<ClubProgressionService>().UserClubProgression!.Level >= 3);
    }

    /// <summary>
    /// A backslash is taken together with the character after it, so an escaped quote inside the
    /// query doesn't end the match.
    /// </summary>
    [GeneratedRegex("""
        "query":"(\\.|[^"])*"
        """)]
    private static partial Regex Document();
}
