/*
 * Plays seasons of matches through the game's own screens against a server that runs with it, and
 * checks that what the player sees agrees with what the server has stored. Each test starts its
 * own Journey, signs in, sets the season up, arranges the moments of the coming match, and then
 * plays by pressing, touching and waiting. The order matters: a match is decided soon after it is
 * asked for, so cues, switches and listeners have to be in place before that. player.Season and
 * player.Leagues are the game's view, player.Stored and player.StoredSeason the server's, and many
 * checks compare the two. Faults come from player.Line, which delays, holds, refuses or cuts
 * requests, and from the server's Switches. Tests that restart the game hand one temporary folder
 * to two Journeys in turn.
 */
using System.Globalization;
using Avalonia.Controls;
using Avalonia.Headless.XUnit;
using Avalonia.Input;
using Avalonia.Threading;
using Velmora.Server.Matches;
using Velmora.Server.Matches.Engine;
using Velmora.Server.Rewards;
using State = Velmora.Game.Seasons.QuickMatchView.State;

namespace Velmora.Tests;

public class SeasonJourneys
{
    /// <summary>
    /// A cue counts for the player's side unless Home is false, so Goal and Conceded differ in that
    /// flag alone. The tests reckon results from these: [Conceded, Goal] and [Goal] make a 2-1 win,
    /// and two empty lists make a draw without goals.
    /// </summary>
    static readonly Cue Goal = new(MomentKind.Goal), Conceded = new(MomentKind.Goal, Home: false), Booking = new(MomentKind.YellowCard);

    /// <summary>
    /// Returns a live list that goes on filling as messages of type T reach the bus. It has to be
    /// called before the step that sends them, as what was sent earlier is missing from it, and it
    /// is read at the end of a test.
    /// </summary>
    static List<T> Hear<T>(Journey player)
    {
        List<T> heard = [];
        player.Get<Bus>().Subscribe<T>(message => heard.Add(message));
        return heard;
    }

    static Task ComeHome(Journey player) => player.Reach(EGameState.MainMenu);

    [AvaloniaTheory]
    [InlineData("en")]
    [InlineData("de")]
    public async Task A_match_is_introduced_told_goal_by_goal_and_paid(string language)
    {
        // Motion is switched on here because the pictures are taken at set moments of running
        // animations.
        await using var player = Journey.Start(language: language, motion: true);
        await player.SignIn();
        await player.SkipToMatch(played: 4, points: 6);
        // Three goals in all, two of them the player's, so the match is won 2-1 after being
        // behind. That order is what makes a comment about taking the lead appear, which is looked
        // for further down.
        player.Arrange([Conceded, Goal], [Goal]);
        var screen = await player.PlaySeason();

        await player.Until(() => screen.CurrentState == State.PreMatch, "be introduced");
        await player.Film("intro", 2, pictures: 4);
        await player.See(player.Season.OpponentSquad!.SquadClubInfo!.Name);
        await player.Until(() => screen.CurrentState == State.Match, "see the kick-off");
        await player.Film("goals", 5.2, pictures: 4);
        // Two holders carry a card because two of the three goals are the player's own. The
        // conceded goal adds none.
        Assert.Equal(2, player.Seen<CardHolderComponent>().Count(holder => holder.Card != null));
        // The comment may be any one of the configured variants, so it is enough that one of them
        // is on the screen.
        Assert.Contains(player.Get<QuickMatchVisualConfig>().TakesTheLeadLocs, term => player.Sees(Terms.Get(term)));
        // The last event's time is taken now, to be compared with the clock, whose text is read
        // anew on every check.
        var (clock, lastGoal) = (player.Seen<QuickMatchScoreboard>().Single().FindControl<TextBlock>("TimeText")!, player.Season.GetMatchEvents()[^1].Time);
        // The clock's text ends in a minute mark, so 67' is read as 67. A text that is still no
        // number after the trimming counts as not yet there, and the wait goes on instead of
        // failing.
        await player.Until(() => int.TryParse(clock.Text!.TrimEnd('\''), out var minute) && minute > lastGoal, "see the clock run on with the ball");

        await player.Find<SeasonResult>();
        await player.Film("result", 2.4, pictures: 4);
        // Six points were given by the skip and three come from this win, which makes nine. Wins
        // is one, because the skipped matches bring points but no wins.
        Assert.Equal((9, 1), (player.Season.CurrentSeasonData!.Points, player.Season.CurrentSeasonData.Wins));
        // Four matches were skipped and one was played, so five of the ten remain.
        Assert.True(player.Sees(Terms.Get("Leagues/Descriptions/Match_Remaining", ("0", 5))));
        // The sum runs over the whole XP of the stored cards, not over a difference. It equals
        // what this match gave only as long as the cards start without any XP.
        Assert.True(player.Sees($"+{player.Stored.Cards.Sum(card => card.Xp)} {Terms.Get("Leagues/Summary/Card_Exp")}"));
    }

    [AvaloniaFact]
    public async Task Cards_that_have_earned_all_of_the_days_xp_are_told_so()
    {
        await using var player = Journey.Start(language: "de");
        await player.SignIn();
        // The count of 1000 is booked on the last day the calendar type knows, so it can't be
        // taken for that of a day gone by. Both values are set through the server's club before
        // the season starts, so the match is decided with them.
        await player.Change(club => club.Cards.ForEach(card => (card.XpDay, card.XpOfDay) = (DateOnly.MaxValue, 1000)));
        player.Arrange([Goal], []);
        await player.PlaySeason();
        await player.See(Terms.Get("PostMatch/XpLimit"));
        await player.Pass(1);
        player.Picture();
    }

    /// <summary>The balance that is asked for after the match may come late, and also holds what the track is about to give.</summary>
    [AvaloniaTheory]
    [InlineData(0)]
    [InlineData(4)]
    public async Task The_top_bar_counts_the_coins_of_a_match_and_then_those_of_its_track_and_takes_none_back(double late)
    {
        await using var player = Journey.Start(motion: true);
        await player.SignIn();
        await player.SkipToMatch(played: 4, points: 6);
        player.Arrange([Goal], [Goal]);
        // The list begins with 0 so that shown[^1] can be read before a coin counter has been on
        // the screen. The zero can't disturb the check of the order either, as it is the smallest
        // balance there is.
        var (screen, shown) = (await player.PlaySeason(), new List<int> { 0 });
        await player.Until(() => screen.CurrentState == State.Match, "see the kick-off");
        // Holds back the answers about the balance by the given seconds. It begins after the
        // kick-off, so signing in and opening the season aren't slowed.
        using var slow = player.Line.Slow(late, "userWallets");
        // Notes the balance once per tick, not once per change, so the same number appears as many
        // times as there were ticks showing it. Ticks without a coin counter add nothing.
        using var watching = player.Frames.OnTick(() =>
        {
            // The figure is read from the text on the screen and not from the player's data, since
            // it is the display that must not run backwards. Thousands separators are accepted, so
            // 1,060 is read as 1060.
            if (player.Seen<CurrencyCounter>().FirstOrDefault(counter => counter.Currency == CurrencyType.COINS) is { } coins)
                shown.Add(int.Parse(Journey.TextsIn(coins).First(), NumberStyles.AllowThousands, CultureInfo.InvariantCulture));
        });
        await player.Until(() => shown[^1] > 1000, "see the coins come");
        await player.Pass(3);
        // Comparing the list with its sorted self proves that it never fell. Equal neighbours are
        // allowed: 1000, 1000, 1060 passes, while 1060, 1000 would fail.
        Assert.Equal(shown.Order(), shown);
        // 1060 is the balance with the match's coins but without those of the track. It has to
        // stand for at least 10 ticks, so that the two gains are seen apart, and for no more than
        // 60, so that the second isn't kept waiting.
        Assert.InRange(shown.Count(coins => coins == 1060), 10, 60);
    }

    [AvaloniaTheory]
    [InlineData(false)]
    [InlineData(true)]
    public async Task A_whole_season_shows_what_the_server_has_decided(bool isHurried)
    {
        await using var player = Journey.Start(seed: isHurried ? 1 : 2);
        await player.SignIn();
        // The stored state is taken before the first match, because the gains below are
        // differences from it. The two listeners have to be there as early, or they would miss
        // what is sent during the season.
        var (before, finished, taps) = (player.Stored, Hear<LeagueSeasonFinishedAnalyticEvent>(player), Hear<LeagueTapToSkipAnalyticEvent>(player));
        // One list per match, in the order of play: win, loss, draw, draw, win, loss, win, loss,
        // loss, loss. That is 3 wins, 2 draws and 5 losses, and 3 × 3 + 2 = 11 points, the numbers
        // expected below.
        Cue[][] matches = [[Goal], [Conceded], [], [Goal, Conceded], [Goal, Goal, Goal], [Conceded, Conceded], [Conceded, Goal, Goal], [Conceded], [Conceded], [Conceded]];
        player.Arrange(matches[0], []);
        var screen = await player.PlaySeason();
        for (var played = 1; played < matches.Length; played++)
        {
            // The server's count rises as soon as a match is decided, while the game is still
            // showing it. Waiting for that moment lets the next cues be set after one match is
            // decided and before the next is.
            await GoOnUntil(() => player.StoredSeason.Played == played);
            player.Arrange(matches[played], []);
        }
        // The end is awaited on the screen and not as a tenth played match, because the stored
        // count is back at 0 once the next season has begun.
        await GoOnUntil(() => screen.CurrentState == State.EndOfSeason);

        var (season, after) = (player.Season.CurrentSeasonData!, player.Stored);
        Assert.Equal((3, 2, 5, 11), (season.Wins, season.Draws, season.Losses, season.Points));
        Assert.Equal((3, 2, 5, 11, 11), finished.Select(told => (told.Wins, told.Draws, told.Losses, told.Points, told.PrestigePoints)).Single());
        // The hurried run waits ten times with HurrySeasonUntil and still has to report a single
        // event, so the tapping is told once a season and not once a tap.
        Assert.Equal(isHurried ? 1 : 0, taps.Count);
        // the track has paid 600 coins and 15 supporters besides
        Assert.Equal(after.Wallet["COINS"] - before.Wallet["COINS"], season.RewardedCoins + 600);
        Assert.Equal(after.Supporters - before.Supporters, season.RewardedClubSupporterPoints + 15);
        // Compares the game's own balance with the server's, which shows that the rewards were
        // added on both sides by the same amount.
        Assert.Equal(after.Wallet["COINS"], player.Get<PlayerManager>().GetUserUserCurrency(CurrencyType.COINS));
        // A card for which the season has no XP entry must not have gained any, so a missing entry
        // is read as 0. Cards are matched by Id, which has to be unique in the earlier state, or
        // Single throws.
        Assert.All(after.Cards, card => Assert.Equal(card.Xp - before.Cards.Single(old => old.Id == card.Id).Xp, season.GetXpDistributionData(card.Id)?.Xp ?? 0));
        // The best result keeps the 11 points, while Played is already 0 because the server has
        // gone on to the next season.
        Assert.Equal((11, 0), (after.Leagues[0].Best, after.Leagues[0].Season.Played));

        await player.Pass(3);
        await player.Press("Leave");
        await ComeHome(player);
        await player.Find<TopBarView>(bar => bar.Classes.Contains("shown"));

        // Both cases share the course of the test and differ in how they wait: one keeps pressing
        // to get on, the other just watches.
        Task GoOnUntil(Func<bool> condition) => isHurried ? player.HurrySeasonUntil(condition, "hurry on") : player.Until(condition, "watch on");
    }

    /// <summary>
    /// Covers two ways out in turn: leaving by key, which lets the running match end first, and
    /// closing the game while a decided match is still unpaid. The second Journey opens the same
    /// folder and has to find the result, the coins and the key there.
    /// </summary>
    [AvaloniaFact]
    public async Task A_season_that_is_left_or_broken_off_goes_on_where_it_stood_and_loses_nothing()
    {
        var folder = Directory.CreateTempSubdirectory("velmora-").FullName;
        // Declared outside the blocks because the first Journey sets it and the second compares
        // with it.
        int coins;
        await using (var player = Journey.Start(folder))
        {
            await player.SignIn();
            player.Arrange([Goal], []);
            var left = Hear<LeagueSubInitiatedEvent>(player);
            var screen = await player.PlaySeason();
            await player.HurrySeasonUntil(() => player.StoredSeason.Played == 3, "come to the third match");
            await player.Until(() => screen.CurrentState == State.Match, "see its kick-off");
            player.Key(Key.Escape);
            await player.See("After this match");
            await player.Until(() => !screen.IsAlive(), "come back to the squad");
            // The key leaves without asking for the stamina panel, hence false. Three matches are
            // played and seven are still listed, ten together.
            Assert.Equal((false, 3, 7), (left.Single().TriggerStaminaPanel, player.StoredSeason.Played, player.Leagues.GetCurrentLeagueProgression()!.SeasonMatches.Count));

            // the game is closed when the fourth match, which wins the tier's key, is decided and nothing of it claimed
            await player.While(player.Go(EGameState.MainMenu));
            // Stalled makes the server decide the match while the game doesn't get it whole. It is
            // set after three matches have been played normally, so it strikes the fourth.
            player.Server!.Switches.Match.SeasonStream = StreamEnding.Stalled;
            await player.PlaySeason();
            await player.Until(() => player.StoredSeason.Played == 4, "have the fourth decided");
            // Adds 8 points to those of four wins, 4 × 3 + 8 = 20, which is the number the second
            // Journey finds.
            await player.ScoreInLeague(0, 8);
            // Read after the fourth match is decided but before its reward is claimed, so the 60
            // coins expected later are that match's alone.
            coins = player.Stored.Wallet["COINS"];
        }

        await using (var player = Journey.Start(folder))
        {
            // Minus one means that no reward popup has been seen yet. The condition runs many
            // times: the first time a popup is up it notes the number of stored cards, and from
            // then on it waits until the game knows more cards than that and the popup is gone.
            var cards = -1;
            await player.HurryUntil(() =>
            {
                if (player.Seen<RewardsPopupView>().Any() && cards < 0) cards = player.Stored.Cards.Count;
                return cards > 0 && player.Get<PlayerManager>().UserFootballers.Count > cards && !player.Seen<RewardsPopupView>().Any();
            }, "get what was left waiting");
            Assert.Equal(coins + 60, player.Stored.Wallet["COINS"]);
            Assert.True(player.Stored.HasUnlocked("LEAGUE_TIER_UNLOCK", 1));
            await player.Until(() => player.Leagues.IsTierUnlocked(1), "know of his key");
            // The match's own bundle has been claimed and is gone, whereas a bundle of the league
            // is still waiting and must not have been lost with it.
            Assert.DoesNotContain(player.Stored.Bundles, bundle => bundle.Source.StartsWith("season-"));
            Assert.Contains(player.Stored.Bundles, bundle => bundle.Source.StartsWith("league-"));

            await player.PlaySeason();
            await player.See("Matches left: 6");
            Assert.Equal((4, 20), (player.Season.CurrentSeasonData!.Wins, player.Season.CurrentSeasonData.Points));
        }
        // Comes after the block, so the player who used the folder has been disposed of before it
        // is deleted.
        Directory.Delete(folder, recursive: true);
    }

    [AvaloniaFact]
    public async Task After_breaks_and_a_restart_the_summary_tells_all_that_the_season_has_paid()
    {
        var folder = Directory.CreateTempSubdirectory("velmora-").FullName;
        int coins, supporters;
        await using (var player = Journey.Start(folder))
        {
            await player.SignIn();
            // Gives every prize of the free kick the same 250 coins, so the sum doesn't depend on
            // which corner is touched or on what lies behind it.
            Array.Fill(player.Server!.Get<Velmora.Server.Content.World>().Ladder.FreeKick.Prizes, new(RewardKinds.Coins, "250"));
            (coins, supporters) = (player.Stored.Wallet["COINS"], player.Stored.Supporters);
            player.Arrange([Goal], []);
            await player.SeeKickOff();
            await player.Press("BackToSquad");
            await player.Until(() => player.CanPress("Play"), "come back to the squad");
            await player.Press("Play");
            // Both halves are needed: the count alone rises before the match is on the screen, and
            // the view alone may still be showing an earlier match.
            await player.HurrySeasonUntil(() => player.StoredSeason.Played == 3 && player.Seen<QuickMatchView>().Any(season => season.CurrentState == State.Match), "see the third match");
            await player.While(player.Go(EGameState.Shop));
            await player.While(player.Go(EGameState.MainMenu));
            await player.SeeHome();
            await player.PlaySeason();
            await player.HurrySeasonUntil(() => player.Seen<FreeKickInterruptionPopup>().Any(), "win the free kick");
            await player.Touch(await player.Find<FreeKickPanel>(corner => corner.IsEnabled));
            // The first Journey ends with six matches decided, all won. The second loses the
            // remaining four, which gives the 6 and 4 checked at the end.
            await player.HurrySeasonUntil(() => player.StoredSeason.Played == 6, "go on");
        }

        await using (var player = Journey.Start(folder))
        {
            // Whatever the closed game left unclaimed is paid first, so that it belongs to the
            // sums before the season goes on.
            await player.BePaidAtHome();
            player.Arrange([Conceded], []);
            // a match is paid also when the game doesn't hear of it
            player.Line.LoseAnswer("redeemRewardBundle", times: 3);
            await player.PlaySeason();
            await player.HurrySeasonUntil(() => player.Sees("Season over"), "end the season");
            await player.Pass(3);
            player.Picture();

            var stored = player.Stored;
            // The summary must show the whole gain since before the first match, from both
            // Journeys and with the free kick in it. It is therefore compared with the difference
            // in the stored balance and not with sums kept by the second Journey.
            Assert.True(player.Sees($"+{stored.Wallet["COINS"] - coins:N0}"));
            Assert.True(player.Sees($"+{stored.Supporters - supporters}"));
            Assert.Equal((6, 4), (player.Season.CurrentSeasonData!.Wins, player.Season.CurrentSeasonData.Losses));
        }
        Directory.Delete(folder, recursive: true);
    }

    /// <summary>
    /// With "closed" the game is shut during the last match and started anew from the same folder.
    /// With "stalled" the same game gives up waiting and goes on. Both then have to pass the same
    /// SeeSummary.
    /// </summary>
    [AvaloniaTheory]
    [InlineData("closed")]
    [InlineData("stalled")]
    public async Task A_season_whose_last_match_is_never_told_shows_its_summary_when_the_player_comes_back(string ending)
    {
        var folder = Directory.CreateTempSubdirectory("velmora-").FullName;
        await using (var player = Journey.Start(folder))
        {
            await player.SignIn();
            await player.SkipToMatch(played: 9, points: 6);
            player.Arrange([Goal], []);
            if (ending == "stalled") player.Server!.Switches.Match.SeasonStream = StreamEnding.Stalled;
            var screen = await player.PlaySeason();
            if (ending == "stalled")
            {
                // Announced before the wait in which the error turns up.
                player.ExpectError("Did not receive all data in time");
                await player.Until(() => !screen.IsAlive(), "give up");
                await SeeSummary(player);
            }
            // the next season has begun on the server, too
            else await player.Until(() => screen.CurrentState == State.Match && player.StoredSeason.Played == 0, "see the kick-off");
        }
        if (ending == "closed")
        {
            await using var player = Journey.Start(folder);
            await SeeSummary(player);
        }
        Directory.Delete(folder, recursive: true);

        static async Task SeeSummary(Journey player)
        {
            // The rewards are collected before the season is opened again, as the summary is what
            // is being looked for next and not a popup at home.
            await player.BePaidAtHome();
            var finished = Hear<LeagueSeasonFinishedAnalyticEvent>(player);
            await player.PlaySeason();
            await player.See("Season over");
            await player.Pass(3);
            player.Picture();
            // The nine skipped matches are told as losses although they brought 6 points, so the
            // last win makes 1 win, 9 losses and 6 + 3 = 9 points. Single also demands that the
            // event came once.
            Assert.Equal((1, 9, 9, true), finished.Select(told => (told.Wins, told.Losses, told.Points, player.Sees("+660"))).Single());
            await player.Press("Leave");
            await player.SeeHome();

            // Undoes the stalling, without which the first match of the next season wouldn't
            // arrive whole either. In the "closed" case it changes nothing that this needs.
            player.Server!.Switches.Match.SeasonStream = StreamEnding.Whole;
            await player.PlaySeason();
            await player.See("Matches left: 10");
            await player.Until(() => player.StoredSeason.Played == 1, "play the next season");
        }
    }

    [AvaloniaFact]
    public async Task The_summary_of_a_season_waits_until_the_server_is_back()
    {
        await using var player = Journey.Start();
        await player.SignIn();
        // With all ten matches played there is none left to show, so opening the season leads
        // straight towards the summary.
        await player.SkipToMatch(played: 10);
        player.Line.Cut();
        await player.PlaySeason();
        await player.See(Terms.Get("Popups/ErrorDesc"));
        await player.Pass(2);
        // The line is mended before the message is confirmed, because the way home already needs
        // the server.
        player.Line.Mend();
        await player.Press("Ok");
        await player.SeeHome();
        await player.PlaySeason();
        await player.See("Season over");
    }

    [AvaloniaFact]
    public async Task The_stamina_in_the_top_bar_leads_to_the_squad_but_the_last_match_leads_to_the_summary()
    {
        await using var player = Journey.Start();
        await player.SignIn();
        // Eight are played, so the first visit shows the ninth match and the second the tenth. The
        // same touch on the gauge must therefore lead to the squad once and to the summary the
        // next time.
        await player.SkipToMatch(played: 8);
        player.Arrange([Conceded], []);
        var (left, ended) = (Hear<LeagueSubInitiatedEvent>(player), Hear<LeagueSeasonEndedEvent>(player));

        var screen = await PressStaminaInMatch();
        await player.Until(() => !screen.IsAlive(), "come back to the squad");
        await player.While(player.Go(EGameState.MainMenu));
        await PressStaminaInMatch();
        await player.Find<EndOfSeasonPanelV2>();
        await player.Pass(4);
        // Holding this answer keeps the way out waiting long enough for the loading text to be
        // seen. The block ends before the arrival at home is awaited, which couldn't happen while
        // it is held.
        using (player.Line.Hold("userClubProgression"))
        {
            await player.Press("Leave");
            await player.See(Terms.Get("Common/Loading"), seconds: 2);
        }
        await ComeHome(player);

        Assert.Equal((true, true), (left.Single().TriggerStaminaPanel, ended.Single().TriggerStaminaPanel));

        async Task<QuickMatchView> PressStaminaInMatch()
        {
            var opened = await player.SeeKickOff();
            await player.Touch(await player.Find<TeamStaminaGaugeComponent>());
            return opened;
        }
    }

    /// <summary>
    /// The first match runs normally in every case, and the switch is thrown after its kick-off, so
    /// the second is the one that suffers. A case without an error text must go on to that match;
    /// the others must show a message and end the season's visit.
    /// </summary>
    [AvaloniaTheory]
    [InlineData("whole", null)]
    [InlineData("left open", null)]
    [InlineData("closed early", "Did not receive all data in time. League: 0, Tier: 0")]
    [InlineData("stalled", "Did not receive all data in time")]
    [InlineData("broken", "Websocket error")]
    [InlineData("unreachable", "Websocket error")]
    [InlineData("refused", "Websocket error. League: 0, Tier: 0. A match needs eleven cards")]
    [InlineData("never opened", "Websocket never opened before Timeout")]
    public async Task A_match_is_shown_only_when_all_of_it_has_come_in_time(string stream, string? error)
    {
        await using var player = Journey.Start();
        await player.SignIn();
        player.Arrange([Goal], []);
        var (switches, ended) = (player.Server!.Switches, Hear<LeagueSeasonEndedEvent>(player));
        var screen = await player.PlaySeason();
        await player.Until(() => screen.CurrentState == State.Match, "see the first match");
        // "left open" becomes leftopen and is matched without regard to case. A name that is no
        // StreamEnding gives the default, and such a case depends on its own line below.
        switches.Match.SeasonStream = Enum.TryParse<StreamEnding>(stream.Replace(" ", ""), ignoreCase: true, out var ending) ? ending : default;
        switches.Match.Unreachable = stream == "unreachable";
        // Emptying the roster after the first kick-off makes the server turn down the second match
        // for want of eleven cards.
        if (stream == "refused") await player.Change(club => club.Squads.Single(squad => squad.League == 0).Roster = []);
        if (error != null) player.ExpectError(error);
        player.AllowError("League WS closed with code: InternalServerError");
        player.AllowError("Received error from WebSocketManager");

        await player.HurrySeasonUntil(() => screen.CurrentState == State.PostMatch, "finish it");
        var start = player.Now;
        // Waits for either outcome, so a wrong one is caught by the checks below and not by
        // running out of time.
        await player.Until(() => screen.CurrentState == State.PreMatch || player.Sees(Terms.Get("MarketMenu/GeneralError")), "hear of the second", seconds: 12);

        // Three cases have to use up the waiting time of more than nine seconds, the others must
        // be known sooner. "left open" is among the three although its match is shown: all of it
        // came, but the end of the stream did not.
        Assert.Equal(stream is "left open" or "stalled" or "never opened", player.Now - start > TimeSpan.FromSeconds(9));
        Assert.Equal(error == null, screen.CurrentState == State.PreMatch);
        if (error == null) return;
        await ComeHome(player);
        Assert.Single(ended);
        // what the server has decided is paid at home
        if (player.StoredSeason.Played == 2) await player.Find<RewardsPopupView>();
    }

    [AvaloniaTheory]
    [InlineData(EGameState.MainMenu)]
    [InlineData(EGameState.Shop)]
    [InlineData(EGameState.ClubProgression)]
    public async Task A_match_that_is_still_on_its_way_when_the_leagues_are_left_is_no_error(EGameState next)
    {
        await using var player = Journey.Start(motion: true);
        await player.SignIn();
        player.Server!.Switches.Match.SeasonStream = StreamEnding.Stalled;
        var screen = await player.PlaySeason();
        // Leaving must happen while the match is under way, so the test first waits until the
        // connection is open.
        await player.Until(() => player.Season.WebSocketHasOpened, "wait for the match");

        player.Line.Slow(0.5);
        // Not awaited, since the screen has to be watched while the change of place is still
        // running over the slowed line.
        _ = player.Go(next);
        await player.Until(() => !screen.IsAlive(), "leave the season");
        Assert.False(player.Sees(Terms.Get("MarketMenu/GeneralError")));
        // The match was decided on the server though the game never showed it, so the game must
        // count it as played.
        await player.Until(() => player.Leagues.GetCurrentLeagueProgression()!.PlayedMatches == 1, "know that it was played");
        if (next == EGameState.MainMenu) await player.See("Match 2 of 10", seconds: 5);
    }

    [AvaloniaFact]
    public async Task A_match_that_is_left_counts_at_home_also_when_the_league_could_not_be_refreshed()
    {
        await using var player = Journey.Start(motion: true);
        await player.SignIn();
        player.Arrange([Goal], []);
        await player.SeeKickOff();
        // The refusal starts after the kick-off and stays, so home can't learn the standing from
        // this request. The 3 points of the win must come from what the game already knows.
        player.Line.Refuse("userLeague(");
        await player.While(player.Go(EGameState.MainMenu));
        await player.See("3/26 points", seconds: 5);
    }

    [AvaloniaFact]
    public async Task The_next_season_that_could_not_begin_begins_at_home()
    {
        await using var player = Journey.Start();
        await player.SignIn();
        // One refusal only: the first attempt to begin the next season fails and a later one gets
        // through. That is why home first shows match 10 and then match 1.
        player.Line.Refuse("restartLeagueTier", times: 1);
        await player.SkipToMatch(played: 10);
        await player.See("Match 10 of 10");
        await player.See("Match 1 of 10", seconds: 5);
    }

    [AvaloniaFact]
    public async Task A_season_that_the_server_refuses_is_asked_for_ever_more_rarely()
    {
        await using var player = Journey.Start();
        await player.SignIn();
        player.ExpectError("Failed to Restart league tier");
        using var slow = player.Line.Slow(2, "userLeague(");
        using var refusal = player.Line.Refuse("restartLeagueTier");
        await player.SkipToMatch(played: 10);
        await player.Rest(300);
        // At least two requests prove that it tries again. At most eight in 300 seconds means more
        // than half a minute between them on average, which a steady quick retry would exceed.
        Assert.InRange(player.Line.Count("restartLeagueTier"), 2, 8);
    }

    [AvaloniaFact]
    public async Task Home_does_not_wait_for_the_standing_of_a_season_that_was_left()
    {
        await using var player = Journey.Start(motion: true);
        await player.SignIn();
        player.Arrange([Goal], []);
        await player.SeeKickOff();
        // Home has to be reached and to show the second match while the answer is still held, so
        // both checks stand inside the block. Disposing of the hold lets the answer go.
        using (player.Line.Hold("userLeague("))
        {
            await player.While(player.Go(EGameState.MainMenu));
            await player.SeeHome(seconds: 3);
            Assert.True(player.Sees("Match 2 of 10"));
        }
    }

    [AvaloniaTheory]
    [InlineData(false)]
    [InlineData(true)]
    public async Task Play_right_after_leaving_goes_on_with_the_next_match_also_when_the_league_could_not_be_refreshed(bool refreshFails)
    {
        await using var player = Journey.Start(motion: true);
        await player.SignIn();
        player.Arrange([Goal], []);
        var first = await player.SeeKickOff();
        if (refreshFails) player.Line.Refuse("userLeague(");
        await player.Press("BackToSquad");
        await player.Until(() => player.CanPress("Play"), "come back to the squad");
        await player.Press("Play");

        var second = await player.Find<QuickMatchView>(screen => screen.CurrentState == State.Match);
        // A new view proves that the season was really left and opened again, and not merely shown
        // further.
        Assert.NotSame(first, second);
        // The server has decided two matches, but the game counts 3 points and not 6, as the
        // second win isn't told before its match has been shown.
        Assert.Equal((2, 3, true), (player.StoredSeason.Played, player.Season.CurrentSeasonData!.Points, player.CanPress("Change your eleven")));
    }

    [AvaloniaFact]
    public async Task A_match_of_which_the_game_never_heard_is_not_asked_for_again()
    {
        await using var player = Journey.Start(motion: true);
        await player.SignIn();
        player.Server!.Switches.Match.SeasonStream = StreamEnding.Stalled;
        var screen = await player.PlaySeason();
        await player.Until(() => player.StoredSeason.Played == 1, "have it decided");
        // Refused while the player leaves, so the game goes home without having learned that the
        // match was decided.
        using (player.Line.Refuse("userLeague("))
        {
            _ = player.Go(EGameState.MainMenu);
            await player.Until(() => !screen.IsAlive(), "leave the season");
            await player.Press("Continue");
        }

        player.Server.Switches.Match.SeasonStream = StreamEnding.Whole;
        player.Arrange([Goal], []);
        // it keeps matches for a week only
        await player.Change(player.Server.Get<MatchStore>().Forget);
        await player.SeeHome();
        await player.PlaySeason();
        await player.Until(() => player.StoredSeason.Played == 2, "play the next");
    }

    [AvaloniaFact]
    public async Task No_match_is_played_away_while_the_player_reads_that_his_standing_never_came()
    {
        await using var player = Journey.Start(motion: true);
        await player.SignIn();
        player.Arrange([Goal], []);
        await player.SeeKickOff();
        player.Line.Refuse("userLeague(");
        await player.Press("BackToSquad");
        await player.Until(() => player.CanPress("Play"), "come back to the squad");
        // The refusal is lifted and the same request is cut instead, so that Play meets a line
        // that is down and not an answer that says no.
        player.Line.Mend();
        player.Line.Cut("userLeague(");
        await player.Press("Play");
        await player.See(Terms.Get("Popups/ErrorDesc"));
        // Gives a match that was wrongly begun behind the message time to be decided. The count
        // must still be 1 afterwards.
        await player.Pass(15);
        Assert.Equal(1, player.StoredSeason.Played);

        player.Line.Mend();
        await player.Press("Ok");
        await player.SeeHome();
        await player.PlaySeason();
        await player.See("Matches left: 9");
    }

    [AvaloniaFact]
    public async Task Without_a_connection_no_match_is_played_away_and_the_season_goes_on_after_it()
    {
        await using var player = Journey.Start();
        await player.SignIn();
        player.Arrange([Goal], []);
        var screen = await player.SeeKickOff();
        using (player.Line.Cut())
        {
            await player.See("No connection");
            await player.Rest(40);
        }
        var played = player.StoredSeason.Played;
        // One or two, depending on whether the second match had been asked for before the line was
        // cut. More would mean that matches were played without the player.
        Assert.InRange(played, 1, 2);

        // More time passes after the count was taken. Had another match been decided meanwhile,
        // the number of matches left at the end would be too low.
        await player.Rest(20);
        await player.Press("Ok");
        await player.Until(() => !screen.IsAlive(), "leave the season");
        await player.BePaidAtHome();
        await player.PlaySeason();
        await player.See($"Matches left: {10 - played}");
    }

    [AvaloniaFact]
    public async Task Play_begins_the_next_season_when_the_last_has_ended_without_word_from_the_server()
    {
        await using var player = Journey.Start();
        await player.SignIn();
        await player.SkipToMatch(played: 9, points: 1);
        player.Arrange([Conceded], []);
        // Covers the last match and the way home, so the game isn't told of the new season there.
        // It ends before Play is pressed, which then has to start that season itself.
        using (player.Line.Refuse("userLeague("))
        {
            await player.PlaySeason();
            await player.HurrySeasonUntil(() => player.Sees("Season over"), "play the last match");
            await player.While(player.Go(EGameState.MainMenu));
            await player.HurryUntil(() => player.CanPress("PlayLeague"), "be able to play");
        }
        await player.Press("PlayLeague");

        await player.Find<QuickMatchView>(screen => screen.CurrentState == State.Match);
        // The server has decided the first match of the new season, while the game stands at index
        // 0 with an empty track. Values left over from the old season would show up here.
        Assert.Equal((1, 0, 0), (player.StoredSeason.Played, player.Season.CurrentSeasonData!.CurrentMatchIndex, player.Seen<LeagueSeasonRewardTrack>().Single().CurrentProgress));
    }

    [AvaloniaFact]
    public async Task Homes_play_ends_a_season_whose_last_but_one_match_has_left_a_card_injured()
    {
        await using var player = Journey.Start();
        await player.SignIn();
        await player.SkipToMatch(played: 8);
        player.Arrange([new(MomentKind.Injury)], []);
        await player.PlaySeason();
        await player.HurrySeasonUntil(() => player.Seen<LeagueInjuryPanel>().Any(), "hear of the injury");
        await player.Press("Change the eleven");
        await player.Find<SquadBuildingView>(squad => squad.ViewState == EViewState.Opened);
        await player.While(player.Go(EGameState.MainMenu));

        player.Arrange([Goal], []);
        await player.Until(() => player.CanPress("PlayLeague"), "be able to play");
        // Home must not ask for a change of the eleven, although the match before left an injured
        // card.
        Assert.False(player.Sees("Change your eleven"));
        await player.Press("PlayLeague");
        // The general error ends the wait as well, so a failure is reported by the next line at
        // once.
        await player.HurrySeasonUntil(() => player.Sees("Season over") || player.Sees(Terms.Get("MarketMenu/GeneralError")), "play the last match");
        Assert.Equal((true, 1), (player.Sees("Season over"), player.Season.CurrentSeasonData!.Wins));
    }

    [AvaloniaFact]
    public async Task An_injury_holds_up_the_next_season_also_when_the_game_knows_only_the_last()
    {
        await using var player = Journey.Start();
        await player.SignIn();
        await player.SkipToMatch(played: 9, points: 1);
        player.Arrange([Conceded], []);
        player.ExpectError("Failed to Restart league tier");
        // As long as this is refused the game knows no season but the finished one, and the injury
        // has to be noticed all the same.
        using (player.Line.Refuse("restartLeagueTier"))
        {
            await player.PlaySeason();
            await player.HurrySeasonUntil(() => player.Sees("Season over"), "play the last match");
            // Injures the card in the sixth place of the league's squad for five hours by the
            // Journey's own clock, which is the one the server's times are compared with. It
            // happens after the last match, so that match isn't touched by it.
            await player.Change(club => club.Card(club.Squads.Single(squad => squad.League == 0).Roster[5].Card!).Injury = new(player.Now, player.Now.AddHours(5)));
            await player.While(player.Go(EGameState.MainMenu));
            await player.HurryUntil(() => player.CanPress("PlayLeague"), "be able to press the button");
        }
        player.Picture();
        await player.Press("PlayLeague");
        await player.See("Somebody is injured");
    }

    [AvaloniaFact]
    public async Task A_slow_server_is_waited_for_with_a_word_and_no_key_leads_out_of_the_match()
    {
        await using var player = Journey.Start();
        await player.SignIn();
        player.Arrange([Goal], []);
        // Each answer takes three seconds. The word must be there within two, and gone within five
        // more, which would be too short if the squads were fetched one after the other.
        using var slow = player.Line.Slow(3, "opponentSquad");
        var screen = await player.PlaySeason();
        await player.See("One moment", seconds: 2);
        player.Picture();
        // all elevens travel at once
        await player.NoLongerSee("One moment", seconds: 5);
        await player.Find<SeasonResult>();

        // Tab is pressed several times because one press might stay inside by chance. The focus
        // must be within the screen after each of them.
        for (var press = 0; press < 6; press++)
        {
            await player.Keys(Key.Tab);
            Assert.True(screen.IsKeyboardFocusWithin);
        }
    }

    [AvaloniaTheory]
    [InlineData("GoToNewLeague", true)]
    [InlineData("Stay", false)]
    public async Task A_league_that_the_track_opens_is_announced_when_the_player_leaves(string button, bool goesThere)
    {
        await using var player = Journey.Start(motion: true);
        await player.SignIn();
        await player.KnowLeagues();
        var step = player.Leagues.GetCurrentSeasonRewardIds()[0];
        // Puts the opening of league 1 on the first step of the season's track as a promised
        // bundle. The match itself is lost, so the league can't come from a win.
        await player.Change(club => player.Server!.Get<RewardGiver>().Promise(club, BundleKind.TrackTask, step, new Server.Content.Reward(RewardKind.League, "1")));
        player.Arrange([Conceded], []);
        var (left, ended) = (Hear<LeagueSubInitiatedEvent>(player), Hear<LeagueSeasonEndedEvent>(player));
        var screen = await player.SeeKickOff();
        await player.Press("BackToSquad");

        await player.Until(() => screen.CurrentState == State.PostMatch, "finish the match");
        await player.See(Terms.Get("Leagues/Popup/NewLeague_Title"), seconds: 1);
        await player.Film("unlocked", 1.2, pictures: 2);
        Assert.True(player.Sees("France"));
        await player.Press(button);
        await ComeHome(player);
        // Leaving with a newly opened league ends the season's visit, so the event for a change of
        // squad must not be sent. The league is open in both cases, and the button decides only
        // where the player goes.
        Assert.Equal((0, goesThere, true), (left.Count, ended.Single().GoingToNextLeague, player.Leagues.IsLeagueUnlocked(1)));
        await player.Find<TopBarView>(bar => bar.Classes.Contains("shown"));
        await player.Find<HomeLeagueSelector>(leagues => leagues.Snapped?.LeagueConfig.Id == (goesThere ? 1 : 0));
    }

    [AvaloniaFact]
    public async Task In_an_event_a_win_shows_its_tokens_and_the_stages_currency_until_the_player_leaves()
    {
        await using var player = Journey.Start(motion: true, language: "de", prepare: Journey.InVersusWeek);
        await player.SignInOnSide(TeamSide.Right);
        await player.KnowLeagues();
        (await player.PretendStageEvent(TimeSpan.FromDays(1))).LeagueCountryCode = player.Leagues.CurrentLeague!.CountryCode;
        player.Arrange([Goal], []);
        var bars = player.Get<BarsService>();
        // Delays one answer by five seconds, so the match is decided on the server well before its
        // kick-off is seen.
        player.Line.Slow(5, "opponentSquad", times: 1);
        var screen = await player.PlaySeason();
        await player.Until(() => player.StoredSeason.Played == 1, "have the match decided");
        await player.Until(() => screen.CurrentState == State.Match, "see the kick-off");
        await player.Press("BackToSquad");

        await player.Find<SeasonResult>();
        Assert.Contains(player.Seen<CurrencyCounter>(), counter => counter.Currency == CurrencyType.WORLD_STAGE_CURRENCY);
        await player.Film("result", 1.5, pictures: 3);
        Assert.Equal((true, 10, true), (player.Sees("+10"), player.Season.CurrentSeasonData!.RewardedDueloTokens, bars.TopBarEventVisibility.Value));
        await player.Until(() => !screen.IsAlive(), "come back to the squad");
        // Both the event's bar and the stage's currency have to be taken back when the screen
        // closes, or they would stay on over the squad.
        Assert.Equal((false, false), (bars.TopBarEventVisibility.Value, bars.TopBarWalletContentState.Value.ShowWorldStageCurrency));
    }

    [AvaloniaFact]
    public async Task A_season_that_is_left_learns_its_standing_also_while_another_leagues_is_on_its_way()
    {
        await using var player = Journey.Start(motion: true);
        await player.SignIn();
        await player.OpenLeague(1);
        await player.While(player.Leagues.FetchUnlockedLeagues());
        await player.SeeKickOff();
        using (player.Line.Hold("userLeague("))
        {
            // Started without waiting, because the request is held and couldn't finish inside the
            // block. It occupies the refresh with league 1 while league 0 is being left.
            Detached.Run(() => player.Leagues.RefreshProgressionInTurn(1));
            await player.While(player.Go(EGameState.Shop));
            await player.Pass(1);
        }
        // Once the hold is gone, the latest request for a league must carry the id of league 0. If
        // the refresh of the left league had been dropped as already running, the last one would
        // still be that of league 1.
        await player.Until(() => player.Line.Sent.Last(sent => sent.Contains("userLeague(")).Contains(player.Leagues.GetUserLeagueIdByLeagueId(0)!), "ask for the league that was left");
    }

    [AvaloniaTheory]
    [InlineData(EGameState.Explore)]
    [InlineData(EGameState.MainMenu)]
    public async Task A_match_that_was_on_its_way_when_the_player_left_is_counted_and_not_asked_for_again(EGameState elsewhere)
    {
        await using var player = Journey.Start();
        await player.SignIn();
        await player.KnowLeagues();
        Task? leaving = null;
        player.Line.Sending += request =>
        {
            // Leaves at the very moment the request for a match goes out. The call is posted to
            // the UI thread and not run inside the hook, and ??= sees to it that further requests
            // of the kind don't leave a second time.
            if (request.Contains("opponentSquad") && request.Contains("roster")) leaving ??= Dispatcher.UIThread.InvokeAsync(() => player.Go(elsewhere));
        };
        // Not awaited, as the player is led elsewhere before this entry comes to its end.
        _ = player.EnterLeague(redirect: EQuickMatchRedirect.PlayOrResumeSeason);
        await player.Until(() => leaving != null, "be about to get a match");
        await player.Reach(elsewhere);
        await player.Pass(3);
        Assert.Equal(1, player.StoredSeason.Played);

        if (elsewhere != EGameState.MainMenu)
        {
            await player.While(player.Go(EGameState.MainMenu));
            await player.BePaidAtHome();
        }
        await player.See(Terms.Get("HomeMenu/Matches", ("PARAM_VALUE", 2), ("AMOUNT_VALUE", 10)));
        await player.SeeKickOff();
        // The kick-off belongs to a second match. A count still at 1 would mean that the first had
        // been handed out again.
        Assert.Equal(2, player.StoredSeason.Played);
    }

    [AvaloniaFact]
    public async Task In_an_event_the_side_of_the_player_makes_way_for_the_points_of_his_season()
    {
        await using var player = Journey.Start(prepare: Journey.InVersusWeek);
        await player.SignInOnSide(TeamSide.Right);
        // Nine are played, so the first match shown is also the last, and the end of the season
        // follows it.
        await player.SkipToMatch(played: 9);
        var (screen, bars) = (await player.PlaySeason(), player.Get<BarsService>());
        await player.Until(() => screen.CurrentState == State.Match, "see the kick-off");
        Assert.True(bars.TopBarEventVisibility.Value);

        await player.HurrySeasonUntil(() => screen.CurrentState == State.EndOfSeason, "end the season");
        Assert.False(bars.TopBarEventVisibility.Value);
    }

    [AvaloniaFact]
    public async Task The_speed_button_halves_the_goals_and_a_press_before_the_match_skips_them_but_not_its_result()
    {
        await using var player = Journey.Start();
        await player.SignIn();
        player.Arrange([Goal, Conceded], [Conceded, Conceded]);
        var screen = await player.PlaySeason();

        await player.Until(() => screen.CurrentState == State.PreMatch && player.Sees("Press to skip"), "be introduced");
        // Touching this button during the introduction must not count as the press that skips, so
        // half a second later the state has to be unchanged.
        await player.Touch("Change your eleven");
        await player.Pass(0.5);
        Assert.Equal(State.PreMatch, screen.CurrentState);
        var normal = await TimeGoals();
        await player.Press("Speed");
        Assert.True(player.Sees("2×"));
        // Exactly half would be 0.5. The range leaves room for parts that don't run at double
        // speed and for the steps in which time is measured.
        Assert.InRange(await TimeGoals() / normal, 0.45, 0.6);

        await player.Until(() => screen.CurrentState == State.PreMatch && player.Sees("Press to skip"), "be introduced");
        await player.Touch(new Avalonia.Point(720, 1200));
        await player.Until(() => player.Sees("Beaten today"), "see the result", seconds: 1);
        // A holder with a card appears for a goal of the player's, so none may be there when the
        // goals were skipped.
        Assert.DoesNotContain(player.Seen<CardHolderComponent>(), holder => holder.Card != null);
        await player.Pass(2);
        // The result is shown within the Match state, and skipping the goals must not cut its time
        // short as well.
        Assert.Equal(State.Match, screen.CurrentState);

        async Task<double> TimeGoals()
        {
            // Waits for the introduction first, so that a match already running isn't measured
            // from its middle. The time then runs from the kick-off to the result.
            await player.Until(() => screen.CurrentState == State.PreMatch, "be introduced");
            await player.Until(() => screen.CurrentState == State.Match, "see the kick-off");
            var start = player.Now;
            await player.Find<SeasonResult>();
            return (player.Now - start).TotalSeconds;
        }
    }

    [AvaloniaFact]
    public async Task A_visit_that_begins_within_a_tactic_shows_it_until_it_runs_out_and_the_boost_after_that()
    {
        await using var player = Journey.Start();
        await player.SignIn();
        await player.Change(club =>
        {
            // The tactic starts at 3 and lasts 2, so it covers 3 and 4. With four matches played
            // the visit begins at 4, its last one, and by the next match it has run out.
            club.Leagues[0].Season.Tactics.Add(new(Match: 3, Lasts: 2, "deep-block") { Player = "all-out" });
            club.Leagues[0].Season.Boost = 0;
        });
        await player.SkipToMatch(played: 4);
        player.Arrange([Conceded], []);
        var screen = await player.PlaySeason();

        await player.Until(() => screen.CurrentState == State.Match, "see the kick-off");
        player.Picture();
        // While the tactic holds, the attack is 8 above the squad's own, with the marker and three
        // lines of tactics. After it, the boost alone is left with 2, without marker or lines.
        Assert.Equal((8, true, 3), Shown());
        await player.Until(() => screen.CurrentState == State.PreMatch, "come to the next match");
        await player.Until(() => screen.CurrentState == State.Match, "see its kick-off");
        Assert.Equal((2, false, 0), Shown());

        (int MoreAttack, bool IsMarked, int TacticLines) Shown()
        {
            // Reads the attack off the screen and subtracts the squad's own value, so the expected
            // numbers don't depend on how strong the cards are.
            var attack = player.Seen<SquadStat>().Single(stat => stat.Name == "Attack");
            var value = int.Parse(Journey.TextsIn(attack).First());
            return (value - player.Get<PlayerManager>().GetSquadTeamStats().TeamAtk,
                player.Seen<Avalonia.Controls.PathIcon>().Any(icon => icon.Name == "BoostMarker"), player.Seen<QuickMatchTacticsStat>().Count());
        }
    }

    [AvaloniaFact]
    public async Task A_league_whose_progress_is_not_known_lets_the_player_go_home()
    {
        await using var player = Journey.Start();
        await player.SignIn();
        await player.EnterLeague();
        await player.Find<SquadBuildingView>(squad => squad.ViewState == EViewState.Opened);
        // Empties what the game knows of the leagues after the squad screen has opened, so the
        // match view is the first to miss it. The view is then opened directly and not by a
        // button.
        player.Leagues.PlayerLeagueProgression.LeagueProgressions.Clear();
        player.ExpectError("League 0 not found in player progression");

        await player.While(player.Get<IViewService>().ShowViewAsync(EViewKey.QuickMatchExperience));
        await ComeHome(player);
    }

    [AvaloniaFact]
    public async Task A_stored_reward_that_is_unreadable_or_an_earlier_seasons_is_forgotten()
    {
        await using var player = Journey.Start();
        await player.SignIn();
        var (preferences, card) = (player.Get<PreferenceStore>(), player.Get<PlayerManager>().UserFootballers[0].CardData);
        // An empty object can be parsed but holds no reward, so it has to be removed when the
        // season begins, without an error. The text that breaks off further down can't be parsed
        // and must be removed too, this time with an error.
        preferences.Set("league_rewarded_card_0", "{}");
        preferences.Set("league_freekick_reward_0", "{}");
        var screen = await player.PlaySeason();
        await player.Until(() => screen.CurrentState == State.Match, "begin the season");
        Assert.Equal((false, false), (preferences.Has("league_rewarded_card_0"), preferences.Has("league_freekick_reward_0")));
        preferences.Set("league_rewarded_card_0", "{ half a card");
        player.ExpectError("Invalid");
        player.Season.CreateSeasonAndSetAsCurrent(0, 0);
        Assert.False(preferences.Has("league_rewarded_card_0"));

        var (stored, prize) = (player.Get<StoredSeasonRewards>(), new RewardData());
        prize.AddReward("GEMS", 10);
        stored.SetCard(0, card);
        stored.SetFreeKick(1, prize);
        // The card stored under 0 must come back in the new season's data. The free kick stored
        // under 1 isn't this season's to clear, so it has to be there still.
        player.Season.CreateSeasonAndSetAsCurrent(0, 0);
        Assert.Equal(card.UserCardId, player.Season.CurrentSeasonData!.RewardedCard!.UserCardId);
        Assert.Equal(prize.List, stored.GetFreeKick(1)!.List);
    }

    [AvaloniaFact]
    public async Task The_tutorials_first_match_waits_for_its_story_and_its_guide_speaks_at_the_goals()
    {
        await using var player = Journey.Start(script: Rehearsal.Of("<ShowBrisaDynamicDialog />"));
        await player.SignIn();
        await player.KnowLeagues();
        await player.OpenLeague(9);
        await player.While(player.Leagues.FetchUnlockedLeagues());
        var (tutorial, prompts, lines) = (player.Get<DynamicFtueService>(), Hear<FtueLeagueMatchStartedPromptEvent>(player), new List<string?>());
        tutorial.CurrentVariant = EFtueVariant.A;
        // Notes which line the guide is set to each time she is asked to speak, and in that order,
        // so a missing, doubled or swapped line shows up at the end.
        player.Get<Bus>().Subscribe<ShowBrisaDynamicDialogEvent>(_ => lines.Add(tutorial.CurrentDynamicBrisaDialog));
        player.Arrange([Goal, Booking, Conceded], [Goal]);

        await player.PlaySeason(league: 9);
        // no story is told to this player, and the match must not wait for one
        await player.Until(() =>
        {
            Assert.False(player.Overlay?.ShowingBrisaDialog == true && player.Seen<Avalonia.Controls.Border>().Any(words => words.Name == "Comment"), "Her words cover the comment on the scorer");
            return player.Seen<SeasonResult>().Any();
        }, "see the result");
        Assert.Single(prompts);
        // Two of the four moments are goals of the player's, and each gets its own line in turn.
        // The booking and the conceded goal must pass without one.
        Assert.Equal(["FTUE/Match1_Goal1", "FTUE/Match1_Goal2"], lines);
    }

    [AvaloniaFact]
    public async Task In_the_tutorials_third_season_a_hand_shows_how_to_hurry_until_the_player_presses()
    {
        await using var player = Journey.Start(motion: true);
        await player.SignIn();
        await player.KnowLeagues();
        await player.OpenLeague(9);
        await player.While(player.Leagues.FetchUnlockedLeagues());
        // One match counts as played already. The first that is shown makes it two, so the 3
        // expected when the hand is there means that it appears with the match after that.
        await player.SkipToMatch(played: 1, league: 9);
        player.Get<DynamicFtueService>().LastCompletedSeason = 2;
        player.Arrange([Conceded], []);
        var screen = await player.PlaySeason(league: 9);

        await player.Find<CardPackOpeningFTUEHandController>();
        await player.Pass(1.5);
        player.Picture();
        Assert.Equal(3, player.StoredSeason.Played);
        // Touches a bare point, as the player would press anywhere to hurry. The short limit of
        // half a second makes sure that the press ended the introduction and not its own running
        // out.
        await player.Touch(new Avalonia.Point(1150, 1760));
        await player.Until(() => screen.CurrentState == State.Match, "skip the introduction", seconds: 0.5);
        Assert.Empty(player.Seen<CardPackOpeningFTUEHandController>());
    }
}
