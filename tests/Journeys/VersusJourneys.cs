/*
 * Plays the versus event through the headless user interface against a test server, from the story
 * and the choice of a side to the prize and the next event. A test starts a Journey, signs in,
 * presses, drags or types on the screens, and compares what is shown with what the server has
 * stored. Time moves on the test's clock: Pass lets seconds go by, Skip jumps past the end of the
 * event. Faults are made on player.Line, which cuts, refuses or loses named requests. A side has
 * to be joined before tokens count for it and before Stranger can add to the scores.
 */
using Avalonia.Headless.XUnit;
using Avalonia.Input;
using Avalonia.Media;
using Velmora.Server.Events;

namespace Velmora.Tests;

public class VersusJourneys
{
    /// <summary>
    /// Id of the footballer whose card tells the two prizes apart: the winner must own it
    /// afterwards, the loser must not.
    /// </summary>
    const int Gyllander = 10511;

    /// <summary>
    /// Enough to carry the clock from the running event past its end, so that the result, or the
    /// next event, is due at once.
    /// </summary>
    static readonly TimeSpan RestOfWeek = TimeSpan.FromHours(36);

    /// <summary>
    /// The English run plays with motion on and the German one with it off, so both ways of drawing
    /// are walked in two runs.
    /// </summary>
    [AvaloniaTheory]
    [InlineData("en")]
    [InlineData("de")]
    public async Task A_player_must_choose_a_side_and_his_tokens_fill_its_score_and_his_track(string language)
    {
        await using var player = Journey.Start(language: language, motion: language == "en", prepare: Journey.InVersusWeek);
        await player.SignIn();
        // Listening starts before the choice, so that Single() further down proves that each event
        // was sent exactly once in the whole journey.
        var (chosen, levels) = (player.Overhear<DueloChooseSide>(), player.Overhear<DueloLevelUpAnalyticEvent>());
        await player.See(Terms.Get("FTUE/Stories/DueloXmas20241"));
        await Picture(player, "story");
        await player.ReachChoiceOfSide();
        // Escape must not lead out of the choice: the state stays VersusEvent, and the main prize
        // can't be opened while no side is picked.
        await player.Keys(Key.Escape);
        await Picture(player, "choice");
        Assert.Equal((EGameState.VersusEvent, false), (player.State, player.CanPress("MainPrize")));

        await player.Drag(new Avalonia.Point(720, 2000), new(1250, 2000));
        await player.Drop();
        await player.See(Terms.Get("DueloX/Duelo_Phrase_Confirmation", ("0", "Huamán")));
        await Picture(player, "confirm");
        await player.Press("MainPrize");
        await player.See(Terms.Get("DueloX/Duelo_MainPrize_Explainer", ("0", "Huamán")));
        await Picture(player, "prize");
        // The first Escape closes the explainer and uncovers the question, the second one answers
        // the question with no. Waiting for Cancel in between keeps the second from being pressed
        // too early.
        await player.Keys(Key.Escape);
        await player.Until(() => player.CanPress("Cancel"), "be asked again");
        await player.Keys(Key.Escape);
        // Right and then Left ends on the left side, which the server counts as side 0. That is
        // why North and the score of side 0 are expected below, whatever the drag had picked
        // before.
        await player.Keys(Key.Right, Key.Left, Key.Enter);
        // whoever presses more often than he reads joins no side
        for (var press = 0; press < 6; press++)
        {
            await player.Pass(0.35);
            await player.Keys(Key.Enter);
        }
        await player.PressByKeys("Join");
        await player.See(Terms.Get("DueloX/YourPoints"));
        await Picture(player, "summary");
        // No match has been played yet: the 10 points come from joining alone, in a bundle of
        // tokens that is redeemed along with the choice.
        Assert.Equal(("North", 10), (chosen.Single().Side, player.Stored.Events.Versus.Single().Points));
        Assert.True(player.Sees(DataUtil.ToAmountText(ScoreOf(player, 0))));
        await player.Press("ProgressionTab");
        await player.Press("SummaryTab");
        await player.See(DataUtil.ToAmountText(ScoreOf(player, 0)));

        // 240 tokens on top of the 10 for joining make 250, which the banner shows as 250/300.
        await player.Win("MATCH_REWARDS", "left behind", ("EVENT_TOKENS", 240));
        await player.Keys(Key.Escape);
        // Popups may come up at any moment on the way home, so each poll presses one on before it
        // looks. All three conditions must hold in the same poll, as the tokens, the unclaimed
        // steps and the button needn't arrive together.
        await player.Until(() =>
        {
            if (player.Seen<RewardsPopupView>().Any()) player.Key(Key.Enter);
            return player.Sees("250/300") && player.Versus.HasUnclaimedRewards && player.CanPress("VersusEvent");
        }, "see the tokens on the banner");
        await Picture(player, "home");
        // The leap from 10 to 250 passes several steps but is reported once, with the number 4,
        // and not once for each step.
        Assert.Equal(new("duelo_north_south", 4), levels.Single());

        await player.Press("VersusEvent");
        await player.Find<VersusEventRewardsProgression>();
        await Picture(player, "track");
        // This step is claimed out of turn, while the first one is still open. It pays the 70
        // gems; ClaimNext on the summary afterwards goes back to the first step and its 200 coins,
        // which makes 1200 of 1000.
        await player.Touch((await player.Find<VersusStepCell>(cell => cell.Index == 2)).Step.ClaimButton);
        await player.Until(() => player.Get<PlayerManager>().GetUserUserCurrency(CurrencyType.GEMS) == 70, "get the gems");
        await player.Pass(0.5);
        Assert.True(player.CanPress("Close"));
        await player.Press("SummaryTab");
        await Picture(player, "gauge");
        await player.Press("ClaimNext");
        await player.Until(() => player.Money == (1200, 70), "get the coins");
    }

    [AvaloniaTheory]
    [InlineData(true, "en")]
    [InlineData(false, "de")]
    public async Task The_end_is_decided_by_the_last_scores_and_its_prize_leads_on_to_the_next_event(bool wins, string language)
    {
        await using var player = Journey.Start(language: language, prepare: Journey.InVersusWeek);
        await player.SignIn();
        await player.JoinSide(TeamSide.Left);
        var cards = player.Stored.Cards.Count;
        // The order decides what is tested. For a win the client first fetches a state in which
        // the other side leads by 5000, and only then do 10,000 points reach the player's own
        // side, unfetched. A client that judged by its last known scores would show the wrong
        // title.
        await Stranger(player, side: wins ? 1 : 0, points: 5000);
        await player.While(player.Versus.GetLatest());
        await Stranger(player, side: wins ? 0 : 1, points: 10_000);

        await player.Skip(RestOfWeek);
        await player.See(Terms.Get(wins ? "DueloX/Duelo_Victory_Title" : "DueloX/Duelo_Defeat_Title"));
        await Picture(player, $"{wins}");
        await player.Press("ClaimPrize");
        await player.See(Terms.Get(wins ? "MarketMenu/Packs/duelo_xmas_north" : "MarketMenu/Packs/duelo_thanks"));
        // The next event's story has to follow from the prize by itself, so the rewards are
        // pressed on until it appears.
        await Collect(player, () => player.Seen<OnBoardingView>().Any());

        // Victory gives one card, that of Gyllander, and brings the coins to 1500; defeat gives
        // three cards without him and brings them to 1250. The cards were counted after joining,
        // so that only the prize makes the difference.
        Assert.Equal((cards + (wins ? 1 : 3), wins, wins ? 1500 : 1250), (player.Stored.Cards.Count, player.Stored.Cards.Exists(card => card.Footballer == Gyllander), player.Money.Coins));
        await player.ReachChoiceOfSide();
        await player.See("Quattrocchi");
        await Picture(player, $"next-{wins}");
    }

    [AvaloniaFact]
    public async Task Who_is_still_choosing_as_the_event_ends_hears_the_next_ones_story()
    {
        await using var player = Journey.Start(prepare: Journey.InVersusWeek);
        await player.SignIn();
        await player.ReachChoiceOfSide();
        await player.Press("ChooseLeft");
        await player.Until(() => player.CanPress("Join"), "be asked again");
        // The event ends while the explainer lies over an unanswered question. Both must give way
        // to the next story, and no result may be shown, since no side was joined.
        await player.Press("MainPrize");
        await player.Find<MainPrizeExplainerView>();
        await player.Skip(RestOfWeek);
        await player.Find<OnBoardingView>();
        await player.ReachChoiceOfSide();
        await player.See("Quattrocchi");
    }

    [AvaloniaFact]
    public async Task Whose_line_breaks_as_the_event_ends_stays_with_it_until_the_end_is_known()
    {
        await using var player = Journey.Start(prepare: Journey.InVersusWeek);
        await player.SignIn();
        await player.JoinSide(TeamSide.Left);
        // The cut lasts as long as the using block. The clock says that the event is over, but the
        // result can't be fetched, so the player must neither be sent home nor be shown a guess.
        using (player.Line.Cut("dueloX"))
        {
            await player.Skip(RestOfWeek);
            await player.Pass(10);
            // another feature's news
            player.Get<Bus>().Publish(new RenewedEvent());
            await player.Pass(1);
            Assert.Equal(EGameState.VersusEvent, player.State);
        }
        // Nothing is pressed after the line is whole again: the screen has to ask for the result
        // of its own accord, within 60 seconds.
        await player.Until(() => player.CanPress("ClaimPrize"), "see the end", seconds: 60);
    }

    [AvaloniaFact]
    public async Task An_old_prize_has_homes_banner_before_a_stage_event_and_the_steps_left_on_the_track_are_paid()
    {
        await using var player = Journey.Start(prepare: Journey.InVersusWeek);
        await player.SignInOnSide(TeamSide.Right);
        // 10 tokens and the 10 for joining reach the first step at 20. It is left unclaimed on
        // purpose, to be paid after the event has ended.
        await player.While(player.Get<RewardsService>().ClaimReward(await player.Win("MATCH_REWARDS", "m", ("EVENT_TOKENS", 10)), Showing.Nothing));
        await player.While(player.Go(EGameState.Settings));
        await player.Skip(TimeSpan.FromDays(21));
        // Not awaited, because rewards can come up on the way home and Collect has to press them
        // on while the journey there is still running.
        Detached.Run(() => player.Go(EGameState.MainMenu));
        await Collect(player, () => player.CanPress("VersusEvent"));
        await Picture(player, "home");
        // The 200 coins of the step left on the track have been paid without a claim, 1000 to
        // 1200. The stage event has to wait for its place until the old prize is taken.
        Assert.Equal((1200, false), (player.Money.Coins, player.CanPress("StageShop")));

        await player.Press("VersusEvent");
        await player.Press("ClaimPrize");
        await Collect(player, () => player.CanPress("StageShop"));
        Assert.False(player.CanPress("VersusEvent"));
    }

    [AvaloniaFact]
    public async Task A_choice_that_does_not_arrive_can_be_made_again_or_left_and_one_without_its_tokens_still_holds()
    {
        await using var player = Journey.Start(prepare: Journey.InVersusWeek);
        await player.SignIn();
        await player.ReachChoiceOfSide();
        // Without a using block these cuts hold until Mend, so the choice fails and asking the
        // server about it fails as well.
        player.Line.Cut("joinEvent");
        player.Line.Cut("dueloXPlayerEvent");
        await player.Press("ChooseRight");
        await player.Press("Join");
        await player.See(Terms.Get("DueloX/DueloErrorChooseSideFailed"));
        await player.Press("Close");
        await player.Until(() => player.Seen<HomeView>().Any(home => home.ReadyToPlay) && player.State == EGameState.MainMenu, "stay at home", seconds: 120);

        player.Line.Mend();
        // Only the first redeeming is refused. The side is therefore kept while its tokens are
        // missing, which shows as 0 points below; once back at home the bundle is redeemed after
        // all and the banner reads 10/20.
        player.Line.Refuse("redeemRewardBundle", times: 1);
        await player.While(player.Go(EGameState.Settings));
        Detached.Run(() => player.Go(EGameState.MainMenu));
        await player.Until(() => player.CanPress("ChooseLeft"), "choose again, without the story");
        await player.JoinSide(TeamSide.Left);
        Assert.Equal((TeamSide.Left, 0), (player.Versus.GetActiveEventSelectedSide(), player.Versus.GetActiveEvent()!.PlayerInfo!.PlayerPointsContributed));
        await player.Press("Close");
        await Collect(player, () => player.Sees("10/20"));
    }

    [AvaloniaTheory]
    [InlineData(true)]
    [InlineData(false)]
    public async Task A_side_that_the_server_has_is_never_said_to_be_undecided(bool isAnswerLost)
    {
        await using var player = Journey.Start(prepare: Journey.InVersusWeek);
        await player.SignIn();
        await player.ReachChoiceOfSide();
        // The second choice for the same event is refused by the server with this message, which
        // would otherwise count as a failure of the journey.
        player.AllowError("You have chosen your side");
        // Two ways to a server that knows more than the screen: either the choice arrives and its
        // answer is lost, or the right side is sent past the screen and the player then presses
        // left. In both cases the right side must win.
        if (isAnswerLost) player.Line.LoseAnswer("joinEvent");
        else await player.While(player.Get<QueryManager>().Send(new UpdateVersusEventDueloXTeamsChosenQuery(player.Versus.GetActiveEvent()!.VersusEventTeams[1].TeamId)));

        await player.JoinSide(isAnswerLost ? TeamSide.Right : TeamSide.Left);
        Assert.Equal((TeamSide.Right, false), (player.Versus.GetActiveEventSelectedSide(), player.Sees("Nothing is decided")));
        await player.Press("Close");
        await Collect(player, () => player.Sees("10/20"));
    }

    [AvaloniaFact]
    public async Task Who_has_a_side_does_not_hear_the_story_again_when_the_server_can_not_tell()
    {
        await using var player = Journey.Start(prepare: Journey.InVersusWeek);
        await player.SignInOnSide(TeamSide.Right);
        player.Line.Refuse("clientGameState");
        await player.Press("VersusEvent");
        // Waits for either outcome, so that a story shown by mistake fails at the check below with
        // a clear reason and not by running out of time.
        await player.Until(() => player.Seen<OnBoardingView>().Any() || player.CanPress("PlayMatch"), "be there");
        Assert.Empty(player.Seen<OnBoardingView>());
    }

    [AvaloniaFact]
    public async Task A_step_that_the_server_does_not_give_can_be_claimed_again()
    {
        await using var player = Journey.Start(prepare: Journey.InVersusWeek);
        await player.SignInOnSide(TeamSide.Right);
        await player.While(player.Get<RewardsService>().ClaimReward(await player.Win("MATCH_REWARDS", "m", ("EVENT_TOKENS", 10)), Showing.Nothing));
        await player.Until(() => player.Versus.HasUnclaimedRewards, "reach the first step");
        await player.Press("VersusEvent");
        // One refusal only: the first claim must leave the coins at 1000 and the step open, and
        // the second one, on the same screen, must bring them to 1200.
        player.Line.Refuse("redeemRewardBundle", times: 1);
        await player.Press("Claim");
        await player.See(Terms.Get("MarketMenu/GeneralError"));
        Assert.Equal((1000, true), (player.Money.Coins, player.Versus.HasUnclaimedRewards));

        await player.Press("Claim");
        await player.Until(() => !player.Versus.HasUnclaimedRewards, "have the step");
        Assert.Equal((1200, false), (player.Money.Coins, player.CanPress("Claim")));
    }

    [AvaloniaFact]
    public async Task A_prize_that_is_late_is_asked_for_again_only_while_the_screen_is_open()
    {
        await using var player = Journey.Start(prepare: Journey.InVersusWeek);
        await player.SignIn();
        await player.JoinSide(TeamSide.Right);
        var late = player.Line.Refuse("pendingRewardBundles");
        await player.Skip(RestOfWeek);
        await player.See("Your prize is on its way");
        await player.Pass(1);
        late.Dispose();
        // No time has passed since the refusal was lifted, so the button can't be there yet. It
        // appears only when the screen asks again, for which it has 20 seconds.
        Assert.False(player.CanPress("ClaimPrize"));
        await player.Until(() => player.CanPress("ClaimPrize"), "get the prize", seconds: 20);

        player.Line.Refuse("pendingRewardBundles");
        player.Line.Refuse("redeemRewardBundle");
        await player.Press("ClaimPrize");
        await player.See("Your prize is on its way");
        await player.Press("Close");
        await player.OpenSettings();
        // Counted after the screen was left. 40 seconds are twice the time in which the open
        // screen had to ask again, so an equal count means that the asking has stopped.
        var asked = player.Line.Count("dueloXPlayerEvents");
        await player.Rest(40);
        Assert.Equal((EGameState.Settings, asked), (player.State, player.Line.Count("dueloXPlayerEvents")));
    }

    [AvaloniaFact]
    public async Task Play_leads_into_the_league_and_the_ladder_takes_the_sides_colour()
    {
        await using var player = Journey.Start(prepare: Journey.InVersusWeek);
        await player.SignIn();
        await player.JoinSide(TeamSide.Right);
        player.Get<PreferenceStore>().Set("ONBOARDING_LEAGUE_0", 0);
        await player.Press("PlayMatch");
        await player.Find<LeagueSquadBuildingView>();
        Assert.Empty(player.Seen<VersusEventView>());
        await Picture(player, "league");

        // The first way to the divisions ends at the squad; only the second one shows the ladder,
        // whose tint is then compared with the colour of the right side.
        await player.While(player.Go(EGameState.Division));
        await player.Reach(EGameState.Squad);
        await player.While(player.Go(EGameState.Division));
        Assert.Equal(Color.Parse("#FF5D8F"), ((SolidColorBrush)(await player.Find<DivisionsSceneView>()).Resources["Tint"]!).Color);
    }

    [AvaloniaFact]
    public async Task Play_can_lead_to_a_division_match_whose_win_counts_as_points_gained_since_home()
    {
        await using var player = Journey.Start(prepare: Journey.InVersusWeek);
        await player.SignIn();
        player.Get<PlayerManager>().Experiments["defaultGameModeExperiment"]["gameMode"] = "DIVISIONS";
        await player.JoinSide(TeamSide.Left);
        // Besides giving the points gained since the last call, this call sets the mark for the
        // next. Calling it here keeps the 10 for joining out of the count after the match.
        Assert.Equal(0, player.Versus.PlayerSeeHomePageForPointGained());
        await player.See(Terms.Get("DueloX/BTN/PlayDivision"));
        await player.Press("PlayMatch", times: 2);
        await player.Reach(EGameState.Squad);
        await Picture(player, "squad");
        Assert.Empty(player.Seen<VersusEventView>());

        player.Arrange([new(Server.Matches.Engine.MomentKind.Goal)], []);
        await player.StartMatch();
        await player.FinishMatch();
        // 10 for joining and 10 for the win make 20, which is just the first step, so its bundle
        // must exist. The gain is then told once: 10 at the first call and 0 at the second.
        Assert.Equal((20, true), (player.Stored.Events.Versus.Single().Points, player.Stored.Bundles.Exists(bundle => bundle.Source == "versus-north-south/20")));
        Assert.Equal([10, 0], [player.Versus.PlayerSeeHomePageForPointGained(), player.Versus.PlayerSeeHomePageForPointGained()]);
    }

    [AvaloniaFact]
    public async Task The_next_player_on_the_machine_has_a_story_and_a_choice_of_his_own()
    {
        await using var player = Journey.Start(prepare: Journey.InVersusWeek);
        await player.SignIn();
        await player.JoinSide(TeamSide.Right);
        // Held on to across the log-out, so that the very object that served the first player is
        // shown to be empty and then to serve the second.
        var versus = player.Versus;
        player.Get<Bus>().Publish(new LogOutEvent());
        await player.Reach(EGameState.Login);
        Assert.Equal((false, TeamSide.None, null), (versus.HasActiveEvent, versus.TeamSide, versus.ActiveRewardTracks));

        await player.SignIn();
        await player.See(Terms.Get("FTUE/Stories/DueloXmas20241"));
        await player.JoinSide(TeamSide.Left);
        // Side 0 is the left one, which only the second player chose, and 10 is his own gift for
        // joining: 20 would mean that the first player's points had been kept.
        Assert.Equal((0, 10), (player.Stored.Events.Versus.Single().Side, versus.GetActiveEvent()!.PlayerInfo!.PlayerPointsContributed));
    }

    /// <summary>
    /// The days are whole weeks, two and five, so the clock stands at the same hour of the week as
    /// in the other tests and RestOfWeek still reaches the end.
    /// </summary>
    [AvaloniaTheory]
    [InlineData(14, "de", "Orwick", "duelo_2_pack")]
    [InlineData(35, "en", "Penven", "duelo_torvane_prodigy")]
    public async Task A_later_edition_is_played_from_its_story_to_its_leader(int days, string language, string leader, string pack)
    {
        await using var player = Journey.Start(language: language, prepare: server =>
        {
            Journey.InVersusWeek(server);
            ((HandClock)server.Get<TimeProvider>()).Turn(TimeSpan.FromDays(days));
        });
        await player.SignIn();
        await player.Find<OnBoardingView>();
        await Picture(player, "story");
        await player.ReachChoiceOfSide();
        await Picture(player, "choice");
        await player.JoinSide(TeamSide.Right);
        await player.See(leader);
        await Picture(player, "joined");

        // Side 1 is the right one, which the player has joined, so these points make him a winner,
        // and the leader's card must be in his prize.
        await Stranger(player, side: 1, points: 5000);
        await player.Skip(RestOfWeek);
        await player.Press("ClaimPrize");
        await player.See(Terms.Get($"MarketMenu/Packs/{pack}"));
        await Picture(player, "pack");
        Assert.Contains(player.Stored.Cards, card => player.Server!.Get<Server.Content.World>().Footballer(card.Footballer).Last == leader);
    }

    [AvaloniaFact]
    public async Task Each_edition_of_the_server_has_its_look_with_its_track_and_the_faces_of_its_leaders()
    {
        await using var player = Journey.Start();
        await player.SignIn();
        var (world, config) = (player.Server!.Get<Server.Content.World>(), player.Versus.Config!);
        foreach (var edition in world.Events.Versus.Editions)
        {
            Assert.True(config.TryGetEventTypeForEventName(edition.Name.ToUpperInvariant(), out var type));
            var look = config.GetConfigForEventType(type);
            Assert.Equal((edition.Track, true), (look.RewardTrackName, Terms.Has(look.Title)));
            // A face's name is made of art, gender, age, country and club art, with the age
            // reckoned from the economy's year. A leader who changes in the world's data therefore
            // needs a new name here, and the server's first side must be the left one.
            Assert.Equal(
                edition.Sides.Select(side => world.Footballer(side.Leader)).Select(f => $"face:{f.Art}:{f.Gender}:{world.Economy.Year - f.Born.Year}:{f.Country}:{f.Club.Art}"),
                [look.LeftSideFaceIconTexture!.Name, look.RightSideFaceIconTexture!.Name]);
        }
        // A name that isn't known must be answered with false and not with an exception.
        Assert.False(config.TryGetEventTypeForEventName("Of a later version", out _));
    }

    /// <summary>
    /// The 1.5 seconds let movements come to rest before the picture. They also pass for the game,
    /// so a picture between two steps moves its clocks on.
    /// </summary>
    static async Task Picture(Journey player, string name)
    {
        await player.Pass(1.5);
        player.Picture(name, large: name == "summary");
    }

    /// <summary>Presses on through popups and packs.</summary>
    static Task Collect(Journey player, Func<bool> isDone) => player.Until(() =>
    {
        if (player.Seen<RewardsPopupView>().Any() || player.Seen<PackOpeningSummaryView>().Any()) player.Key(Key.Enter);
        return isDone();
    }, "take the rewards", seconds: 60);

    static int ScoreOf(Journey player, int side) => player.Server!.Get<VersusScores>().OfSide(player.Server.Get<EventCalendar>().Versus(player.Now)!, side, player.Now);

    /// <summary>
    /// Writes a row straight into the table, with null in the second column and past all rules for
    /// earning points. The week is read from the player's own entry, so he must have joined a side
    /// first.
    /// </summary>
    static Task Stranger(Journey player, int side, int points) => player.Change(club => player.Server!.Get<Server.Storage.Database>().Run(
        "insert into versus_points values ($week, null, $side, $points)", ("$week", club.Events.Versus[0].Week), ("$side", side), ("$points", points)));
}
