/*
 * Plays short matches in which the connection is cut, slowed or stalled, or in which the player
 * leaves or closes the game, and checks both what is shown and what the server keeps. Most tests
 * begin with StartMatchToWin, which signs in, arranges goals for a 3:1 win and starts the match;
 * the arrangement and a planned cut have to stand before the start. From there the journey hurries
 * to a state, makes the trouble happen and follows the way home. TakeWaitingRewards and
 * CloseWithoutFault hold the checks that several tests share at their end.
 */
using Avalonia.Headless.XUnit;
using Velmora.Server.Matches;
using Velmora.Server.Matches.Engine;

namespace Velmora.Tests;

/// <summary>Matches in which the server or the line fails.</summary>
public class MatchTroubleJourneys
{
    /// <summary>
    /// Not the name of an event on the stream: StartMatchToWin tells it apart from the other values
    /// and cuts by hand once half time is on the screen.
    /// </summary>
    const string AtHalfTime = "half time";

    [AvaloniaTheory]
    [InlineData("FirstHalfEnd")]
    [InlineData(AtHalfTime)]
    [InlineData("MatchEnd")]
    public async Task A_socket_that_is_cut_once_costs_nothing(string before)
    {
        await using var player = Journey.Start();
        await StartMatchToWin(player, before, forGood: false);
        await player.HurryTo(EGameState.PostMatch);

        var match = player.Get<ShortMatchService>();
        Assert.Equal((3, 1), (match.HomeScore, match.AwayScore));
        // After the socket is back, an event taken in twice would raise this count and a lost one
        // would lower it, even where the score still came out right.
        Assert.Equal(8, match.GetMatchEvents().Count);
    }

    [AvaloniaTheory]
    [InlineData("MatchStart")]
    [InlineData("FirstHalfEnd")]
    [InlineData("HalftimeStarted")]
    [InlineData(AtHalfTime)]
    [InlineData("MatchEnd")]
    public async Task A_socket_that_is_gone_for_good_leads_home_and_the_win_is_kept(string before)
    {
        await using var player = Journey.Start();
        player.ExpectError("Received error");
        player.AllowError("MatchLostError");
        await StartMatchToWin(player, before, forGood: true);
        // The cut before the end falls into the second half, so the journey has to get there
        // first; in the other cases the dialog is awaited from where StartMatchToWin leaves off.
        if (before == "MatchEnd") await player.HurryTo(EGameState.SecondHalf);
        await player.See("We lost the line");
        // behind the dialog the match runs on as far as it can
        await player.Rest(before == "MatchStart" ? 25 : 90);
        player.Picture(before);
        await player.Press("Ok");
        await TakeWaitingRewards(player);

        Assert.Equal(EGameState.MainMenu, player.State);
        // A match view left behind would add its name here. Toasts and popups are filtered out
        // because they may still lie over home, and the names are sorted, so the expected list has
        // to stay alphabetical.
        Assert.Equal(["HomeView", "TabBarView", "TopBarView"], player.Seen<VelmoraBaseView>().Where(view => view is not (ToastNotificationView or PopupView)).Select(view => view.GetType().Name).Order());
        Assert.False(player.Get<ScreenUtility>().IsKeptAwake);
        // The player never saw the match end, so the final score has to come from what the server
        // played and stored.
        Assert.Equal((true, new Score(3, 1)), (player.StoredMatch.IsOver, player.StoredMatch.Score));
    }

    [AvaloniaFact]
    public async Task Half_time_and_the_result_wait_for_no_answer()
    {
        await using var player = Journey.Start();
        await StartMatchToWin(player);
        await player.HurryTo(EGameState.FirstHalf);
        // The slowness lasts for this block; FinishMatch below runs on the normal line again.
        using (player.Line.Slow(4))
        {
            await player.HurryTo(EGameState.HalfTime);
            await player.See("Changes left: 5", seconds: 2);
            await player.Touch(await player.Find<PitchCard>(player.IsOnTop));
            await player.Find<CardInspectorView>(inspector => inspector.IsOpen);
            // The clock starts once the inspector is open, so that just the swap is measured. The
            // bound of 3.5 seconds lies below the 4 handed to Slow: a swap that waited for its
            // answer would exceed it.
            var start = player.Now;
            await MatchDecisionJourneys.ChooseFromTheList(player, "SwapWith");
            Assert.InRange((player.Now - start).TotalSeconds, 0, 3.5);
            await player.HurryTo(EGameState.PostMatch);
            await player.See(Terms.Get("MatchFeedMenu/KeyEvents"), seconds: 4);
            await player.Press("Next");
            await player.Find<PostMatchXPAssignationView>();
            await player.Until(() => player.Seen<PostMatchXPGauge>().Any(), "see the XP on its way", seconds: 5.5);
        }
        await player.FinishMatch();
        Assert.Equal(1, player.Line.Count("redeemRewardBundle"));
    }

    [AvaloniaFact]
    public async Task A_half_that_cannot_be_shown_to_its_end_leads_home()
    {
        await using var player = Journey.Start();
        player.ExpectError("canceled");
        player.AllowError("MatchLostError");
        await StartMatchToWin(player);
        await player.Find<ShortMatchExperienceView>(view => view.IsOpen);
        // Takes the view away from under the running half. The half is then canceled, which has to
        // end in one dialog and the way home instead of a match that waits for a view that is
        // gone.
        await player.While(player.Get<IViewService>().DestroyViewAsync(EViewKey.MatchExperience));
        await player.See(Terms.Get("Popups/ErrorDesc"));
        await player.Press("Ok");
        await player.Reach(EGameState.MainMenu);
    }

    [AvaloniaFact]
    public async Task Changes_of_a_match_that_is_left_at_half_time_are_taken_back()
    {
        await using var player = Journey.Start();
        await StartMatchToWin(player);
        var eleven = Places(player.Get<PlayerManager>());
        await player.HurryTo(EGameState.HalfTime);
        await player.Pass(1);
        await player.Drag(player.Seen<PitchCard>().First(), player.Seen<PitchCard>().ElementAt(5));
        await player.Drop();
        await player.Pass(2);
        // Proves that the drag changed something; without this the comparisons after leaving would
        // also pass if the drag had missed.
        Assert.NotEqual(eleven, Places(player.Get<PlayerManager>()));
        await player.While(player.Go(EGameState.MainMenu));
        Assert.Equal(eleven, Places(player.Get<PlayerManager>()));
        // The refresh fetches the squads anew, so the second comparison fails if the change was
        // undone just in the state held before it.
        await player.While(player.Get<PlayerManager>().RefreshAllSquadsAsync());
        Assert.Equal(eleven, Places(player.Get<PlayerManager>()));

        // the reward of the match that was left may have come home already
        await player.Pass(2);
        await player.HurryUntil(() => !player.Seen<RewardsPopupView>().Any(), "take the reward");
        await player.StartMatch();
        await player.HurryTo(EGameState.PostMatch);
        // Nothing is arranged anew for the second match, so three home goals show that it was
        // played through to its end after the first was abandoned.
        Assert.Equal(3, player.Get<ShortMatchService>().HomeScore);

        // Joins area and footballer and sorts the result, so the order of the roster doesn't
        // matter but a swap does: a in P and b in Q give Pa, Qb, and after the swap Pb, Qa.
        static List<string> Places(PlayerManager known) => [.. known.GetPlayerSquad()!.Roster.Select(entry => entry.PitchArea + entry.FootballerId).Order()];
    }

    [AvaloniaFact]
    public async Task Home_knows_of_an_injury_in_a_match_that_was_left_at_half_time()
    {
        await using var player = Journey.Start();
        await player.SignIn();
        // The injury is put into the second list, for the half that the player leaves before
        // seeing; home can learn of it just from the server.
        player.Arrange([], [new(MomentKind.Injury)]);
        await player.StartMatch();
        await player.HurryTo(EGameState.HalfTime);
        await player.While(player.Go(EGameState.MainMenu));
        await player.Until(() => player.Get<PlayerManager>().SquadContainsInjuredPlayer(), "know that somebody is injured", seconds: 5);
    }

    [AvaloniaFact]
    public async Task A_game_that_is_closed_at_half_time_finds_its_match_won()
    {
        var folder = Directory.CreateTempSubdirectory("velmora-");
        await using (var player = Journey.Start(folder.FullName))
        {
            await StartMatchToWin(player);
            await player.HurryTo(EGameState.HalfTime);
            await player.Find<HaltTimeSubView>();
            Assert.False(player.StoredMatch.IsOver);
        }
        // Starts on the same folder and without signing in, so the account and the open match must
        // be found again from what the first game left there.
        await using (var player = Journey.Start(folder.FullName))
        {
            await player.See("3 : 1");
            await player.Pass(1);
            player.Picture("told");
            await TakeWaitingRewards(player);
            Assert.Equal((true, new Score(3, 1)), (player.StoredMatch.IsOver, player.StoredMatch.Score));
        }
        folder.Delete(recursive: true);
    }

    [AvaloniaTheory]
    [InlineData(EGameState.PreMatch)]
    [InlineData(EGameState.FirstHalf)]
    [InlineData(EGameState.HalfTime)]
    public async Task A_match_ends_with_the_game(EGameState during)
    {
        await using var player = Journey.Start(name: $"Closed{during}");
        await StartMatchToWin(player);
        await player.HurryTo(during);
        await player.Pass(2);
        await CloseWithoutFault(player);
    }

    [AvaloniaFact]
    public async Task A_season_whose_match_hangs_ends_with_the_game()
    {
        await using var player = Journey.Start();
        await player.SignIn();
        // Set before the season is played, so that its stream stalls from the start; the wait for
        // the opened socket below makes sure the game closes with a live connection.
        player.Server!.Switches.Match.SeasonStream = StreamEnding.Stalled;
        await player.PlaySeason();
        await player.Until(() => player.Season.WebSocketHasOpened, "wait for the match");
        await CloseWithoutFault(player);
    }

    /// <summary>
    /// Closes the game and fails if anything is logged as an error or exception, during the closing
    /// or in the 30 seconds after it, when leftovers of the match could still run. The listener is
    /// attached before the disposal for that reason and detached before the assertion, so a failing
    /// test leaves no listener behind.
    /// </summary>
    static async Task CloseWithoutFault(Journey player)
    {
        List<string> faults = [];
        EngineLog.Received += Note;
        // The callers hold the player with await using, so it is disposed a second time when they
        // end; DisposeAsync has to bear that.
        await player.DisposeAsync();
        await player.Rest(30);
        EngineLog.Received -= Note;
        Assert.True(faults.Count == 0, string.Join('\n', faults));

        void Note(string text, string trace, LogLevel level)
        {
            if (level is LogLevel.Exception or LogLevel.Error) faults.Add($"{text}\n{trace}");
        }
    }

    [AvaloniaTheory]
    [InlineData("refused", "instantMatch(", "We found no opponent")]
    [InlineData("refused", "getFootballers", "We found no opponent")]
    [InlineData("odd id", "pollInstantMatch", "We found no opponent")]
    [InlineData("cut", "pollInstantMatch", null)]
    public async Task A_search_that_fails_is_told_once_and_leads_home(string trouble, string request, string? text)
    {
        await using var player = Journey.Start();
        player.ExpectError("Unable to do matchmaking");
        player.AllowError("MatchmakingFailedError");
        await player.SignIn();
        await player.While(player.Go(EGameState.Squad));
        await player.Pass(1);
        // The trouble stays in force until the test ends, so a search that secretly went on would
        // meet it again during the rest below. The default arm serves the odd id: a well-formed
        // answer whose match id contains a path.
        using var line = trouble switch
        {
            "refused" => player.Line.Refuse(request),
            "cut" => player.Line.Cut(request),
            _ => player.Line.Answer(request, new { data = new { matches = new { pollInstantMatch = new { instantMatch = new { matchId = "../graphql" } } } } }),
        };
        var refusals = player.Hear<MatchSquadErrorsAnalyticEvent>();
        await player.StartMatch();
        await player.See(text ?? Terms.Get("Popups/ErrorDesc"));
        await player.Press("Ok");
        await player.Find<HomeView>(home => home.IsOpen);
        var polls = player.Line.Count("pollInstantMatch");
        await player.Rest(20);

        Assert.False(player.CanPress("Ok"));
        Assert.Equal(polls, player.Line.Count("pollInstantMatch"));
        // A refusal is reported exactly once, with the server's own message; the cut and the odd
        // id report none through this event.
        Assert.Equal(trouble == "refused" ? [Line.Refusal] : [], refusals.Select(refusal => refusal.Message));
    }

    [AvaloniaFact]
    public async Task The_search_asks_every_five_seconds_until_it_is_left()
    {
        await using var player = Journey.Start(prepare: server => server.Switches.Match.EmptyPolls = 99);
        player.ExpectError("Null response to poll instant match query");
        await player.SignIn();
        await player.StartMatch();
        await player.Pass(12);
        await player.While(player.Go(EGameState.MainMenu));
        await player.Rest(20);
        // Polls at 0, 5 and 10 seconds make three within the 12 that pass. The 20 seconds after
        // leaving add none.
        Assert.Equal(3, player.Line.Count("pollInstantMatch"));

        player.Server!.Switches.Match.EmptyPolls = 1;
        await player.StartMatch();
        await player.Find<MatchMakingView>();
        // With one empty poll the first try finds nothing and the second finds the opponent, so
        // the count goes from 3 to 5.
        Assert.Equal(5, player.Line.Count("pollInstantMatch"));
    }

    /// <summary>
    /// Takes the rewards that wait at home and checks that they were redeemed once. The count runs
    /// over the whole journey, so the caller must not have redeemed anything before; the rest of
    /// five seconds gives a second request time to show up.
    /// </summary>
    static async Task TakeWaitingRewards(Journey player)
    {
        await player.Find<RewardsPopupView>();
        await player.HurryUntil(() => !player.Seen<RewardsPopupView>().Any(), "take the rewards");
        await player.Rest(5);
        Assert.Equal(1, player.Line.Count("redeemRewardBundle"));
        Assert.True(player.Stored.Supporters > 0);
    }

    /// <summary>
    /// Signs in and starts a match that ends 3:1: one goal for each side in the first list, two for
    /// home in the second. A cut before a named event is planned ahead of the start and the method
    /// returns at once; with AtHalfTime it returns at half time, with the line already cut. Without
    /// forGood the socket can be opened again.
    /// </summary>
    static async Task StartMatchToWin(Journey player, string? cutBefore = null, bool forGood = false)
    {
        await player.SignIn();
        var switches = player.Server!.Switches.Match;
        player.Arrange([new(MomentKind.Goal), new(MomentKind.Goal, Home: false)], [new(MomentKind.Goal), new(MomentKind.Goal)]);
        if (cutBefore is not (null or AtHalfTime)) switches.CutBefore(cutBefore, forGood);
        await player.StartMatch();
        if (cutBefore != AtHalfTime) return;
        await player.HurryTo(EGameState.HalfTime);
        await player.Find<HaltTimeSubView>();
        switches.Cut(forGood);
    }
}
