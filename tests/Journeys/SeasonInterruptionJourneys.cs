/*
 * Checks what can come between the matches of a season: tactics, free kicks, injuries, tired legs,
 * packs and the summary. Every test calls Prepare first, which sets the stored club and brings the
 * game up to the chosen match, and then plays or hurries the season until the interruption
 * appears. A win adds three points, so the played and points arguments decide which interruption
 * comes next. Failures are set on player.Line before the request they concern is made. Many tests
 * end by comparing player.Stored with the game's PlayerManager, since the two must agree even
 * after an answer was lost.
 */
using Avalonia;
using Avalonia.Headless.XUnit;
using Avalonia.Input;
using Velmora.Server.Matches.Engine;
using State = Velmora.Game.Seasons.QuickMatchView.State;

namespace Velmora.Tests;

public class SeasonInterruptionJourneys
{
    const string PickReward = "pickShootingDrillReward";

    static readonly Cue Goal = new(MomentKind.Goal);

    /// <summary>The player wins each match, and has taken free kicks before.</summary>
    static async Task Prepare(Journey player, int played, int points = 0, Action<Velmora.Server.Players.Player>? change = null, bool knowsFreeKicks = true)
    {
        // The order matters: the club is changed in the store first, then the two refreshes bring
        // the game's copy level with it, and only then does the season skip to its match. A change
        // made after the refreshes would leave the game with old cards or gems.
        await player.SignIn();
        await player.KnowLeagues();
        await player.While(player.Get<ClientGameStateService>().UpdateClientGameState(state => state.FreeKickPlayedAtLeastOnce = knowsFreeKicks));
        await player.Change(change ?? (_ => { }));
        await player.While(player.Get<PlayerManager>().RefreshAllPlayer());
        await player.While(player.Get<PlayerManager>().RefreshPlayerWallet(currencyType: CurrencyType.GEMS));
        await player.SkipToMatch(played, points);
        // One goal for the player and nothing for the opponent makes each match a win. A test that
        // needs another course calls Arrange again after Prepare.
        player.Arrange([Goal], []);
    }

    /// <summary>
    /// Returns a tenth of a second after the first T is seen, when a panel may not take presses
    /// yet. Callers that want to press something wait longer or wait for the button.
    /// </summary>
    static async Task HurryTo<T>(Journey player) where T : Avalonia.Visual
    {
        await player.PlaySeason();
        await player.HurrySeasonUntil(() => player.Seen<T>().Any(), $"meet {typeof(T).Name}");
        await player.Pass(0.1);
    }

    /// <summary>
    /// Puts the same prize in all corners, so the result does not depend on where the ball goes. It
    /// overwrites the array in the running server's world, so it has to be called before the free
    /// kick is taken.
    /// </summary>
    static void PutIntoEveryCorner(Journey player, string kind, string value) =>
        Array.Fill(player.Server!.Get<Velmora.Server.Content.World>().Ladder.FreeKick.Prizes, new(kind, value));

    /// <summary>
    /// Single throws unless exactly one match view is shown, so this also fails when the season has
    /// been left or opened twice.
    /// </summary>
    static Task NextMatch(Journey player) => player.Until(() => player.Seen<QuickMatchView>().Single().CurrentState == State.PreMatch, "get the next match");

    /// <summary>
    /// Goes through six ways to meet the question. Buying stores "short-passes" and Enter stores
    /// the free "keep-shape", while escaping, waiting, hurrying and a refusal leave the stored
    /// answer null. The null cases report "Do Nothing" to the analytics, except the refusal, which
    /// reports nothing.
    /// </summary>
    [AvaloniaTheory]
    [InlineData("buys", "short-passes")]
    [InlineData("goes on with Enter", "keep-shape")]
    [InlineData("escapes", null)]
    [InlineData("waits", null)]
    [InlineData("is refused", null)]
    [InlineData("hurries on", null)]
    public async Task A_tactic_counts_only_when_the_server_has_taken_it(string way, string? tactic)
    {
        await using var player = Journey.Start();
        await Prepare(player, played: 2, change: club =>
        {
            (club.Supporters, club.Wallet["GEMS"]) = (way == "waits" ? 0 : 5000, 4);
            // The 3 is the number of matches played when the question comes, one more than the two
            // that Prepare skips. The second number is how many matches the tactic lasts, as the
            // text "Deep block for 2 matches" shows.
            club.Leagues[0].Season.Tactics.Add(new(3, 2, "deep-block"));
        });
        var (resolved, lifts) = (player.Hear<LeagueOpponentTacticResolvedAnalyticEvent>(), player.Hear<LeagueBoostEvent>());
        await HurryTo<QuickMatchTacticsPanel>(player);
        // Right after the panel appears its free answer cannot be pressed yet, so a press meant
        // for the match does not answer by accident.
        Assert.False(player.CanPress(Terms.Get("LeagueTactics/DoNothing")));
        // where "Press to skip" stood
        for (var press = 0; way == "hurries on" && press < 6; press++)
        {
            // Six presses spread over 3 × 1.2 + 3 × 2 = 9.6 seconds. None of them may count as an
            // answer, because the panel is examined as still open afterwards.
            await player.Touch(new Point(720, 1976));
            await player.Pass(press < 3 ? 1.2 : 2);
        }
        await player.Pass(2.2);
        player.Picture();
        Assert.True(player.Sees("Deep block for 2 matches"));
        // With no supporters the paid answer is closed and the panel names the club level it
        // needs. "All out" is closed in all six cases: it costs five gems and the wallet holds
        // four.
        Assert.Equal((way != "waits", false, way == "waits"), (player.CanPress("Short passes"), player.CanPress("All out"), player.Sees("Club level 5")));
        var coins = player.Stored.Amount("COINS");
        // the next match must not pay into the sum
        using var unpaid = player.Line.Hold("redeemRewardBundle");

        if (way == "is refused")
        {
            player.Line.Refuse("choosePlayerTactic");
            player.ExpectError("Error while choosing tactic");
        }
        // The button is pressed twice on purpose. The sum at the end allows for one payment of 120
        // coins, so the second press must not buy again.
        if (way is "buys" or "is refused") await player.Press("Short passes", times: 2);
        else if (way is "escapes" or "hurries on") player.Key(Key.Escape);
        else if (way == "waits") await player.Pass(15);
        else player.Key(Key.Enter);
        await player.Pass(0.5);
        if (way == "buys") player.Picture("taken");
        await player.Until(() => player.StoredSeason.Played == 4, "play on");

        // The boost is active exactly when an answer was stored, the free one included. After a
        // refusal the last boost event must be inactive, or the game would show a lift that the
        // server knows nothing of.
        Assert.Equal((tactic, tactic != null), (player.StoredSeason.Tactics[0].Player, lifts[^1].IsActive));
        Assert.Equal(way == "is refused" ? [] : [tactic ?? "Do Nothing"], resolved.Select(told => told.PlayerChoice));
        Assert.Equal(coins - (way == "buys" ? 120 : 0), player.Get<PlayerManager>().GetUserUserCurrency(CurrencyType.COINS));
    }

    /// <summary>
    /// With 129 supporters the club is one win short of level 5. The match won on the way to the
    /// panel has to count at once, so the paid answer is offered and the hint about the level is
    /// gone.
    /// </summary>
    [AvaloniaFact]
    public async Task A_win_that_lifts_the_club_to_their_level_opens_the_paid_answers_at_once()
    {
        await using var player = Journey.Start();
        await Prepare(player, played: 1, change: club =>
        {
            (club.Supporters, club.Wallet["GEMS"]) = (129, 4);
            club.Leagues[0].Season.Tactics.Add(new(2, 2, "deep-block"));
        });
        await HurryTo<QuickMatchTacticsPanel>(player);
        await player.See("Short passes");
        Assert.False(player.Sees("Club level 5"));
    }

    /// <summary>
    /// Leaves the question open in two ways: by closing the game while the panel stands, or by
    /// going back to the squad during the match before it. In both cases the next Play has to ask
    /// before another match is counted.
    /// </summary>
    [AvaloniaTheory]
    [InlineData(true)]
    [InlineData(false)]
    public async Task Whoever_goes_away_before_he_has_answered_a_tactic_is_asked_when_he_comes_back(bool closesGame)
    {
        var folder = Directory.CreateTempSubdirectory("velmora-").FullName;
        await using (var player = Journey.Start(folder))
        {
            await Prepare(player, played: 2, change: club => club.Leagues[0].Season.Tactics.Add(new(3, 2, "deep-block")));
            if (closesGame) await HurryTo<QuickMatchTacticsPanel>(player);
            else
            {
                await player.SeeKickOff();
                await player.Press("BackToSquad");
                await player.Until(() => player.CanPress("Play"), "come back to the squad");
                await player.Press("Play");
                await Answer(player);
            }
        }
        if (closesGame)
        {
            // A new session on the same folder finds the season as the first one left it. What the
            // finished match won is paid at home first, and only then can the season be entered
            // again.
            await using var player = Journey.Start(folder);
            await player.BePaidAtHome();
            await player.PlaySeason();
            await Answer(player);
        }
        Directory.Delete(folder, recursive: true);

        static async Task Answer(Journey player)
        {
            await player.Find<QuickMatchTacticsPanel>();
            await player.Pass(2.2);
            player.Picture();
            // Still 3 while the question is open. It becomes 4 only after the answer, which shows
            // that the next match waits for it.
            Assert.Equal(3, player.StoredSeason.Played);
            player.Key(Key.Enter);
            await player.Pass(0.5);
            Assert.True(player.Get<BarsService>().TopBarVisibility.Value);
            await player.Until(() => player.StoredSeason.Played == 4, "play on");
            Assert.Equal("keep-shape", player.StoredSeason.Tactics[0].Player);
            await player.Until(() => player.Seen<QuickMatchView>().Single().CurrentState == State.Match, "see the kick-off");
        }
    }

    /// <summary>
    /// LoseAnswer lets the server do its work and drops the reply, unlike Refuse. "All out" has
    /// therefore cost 5 of the 20 gems although the game sees an error, and the game has to learn
    /// the new sum of 15 instead of keeping 20.
    /// </summary>
    [AvaloniaFact]
    public async Task The_wallet_tells_what_a_tactic_has_cost_when_its_answer_is_lost()
    {
        await using var player = Journey.Start();
        await Prepare(player, played: 2, change: club =>
        {
            (club.Supporters, club.Wallet["GEMS"]) = (5000, 20);
            club.Leagues[0].Season.Tactics.Add(new(3, 2, "deep-block"));
        });
        await HurryTo<QuickMatchTacticsPanel>(player);
        player.Line.LoseAnswer("choosePlayerTactic");
        player.ExpectError("Error while choosing tactic");
        await player.Press("All out");
        await player.See("That didn't work");
        await player.Pass(0.5);

        Assert.Equal((15, 15), (player.Money.Gems, player.Get<PlayerManager>().GetUserUserCurrency(CurrencyType.GEMS)));
    }

    /// <summary>
    /// The first free kick comes with a guide and has no time limit that the test reaches. A later
    /// one shows another prompt and is shot by the game when the player does nothing, which the
    /// event reports as PlayerTapped being false.
    /// </summary>
    [AvaloniaTheory]
    [InlineData(true, "en")]
    [InlineData(false, "de")]
    public async Task The_first_free_kick_waits_for_the_player_and_a_later_one_is_taken_for_him(bool isFirst, string language)
    {
        await using var player = Journey.Start(language: language, motion: isFirst);
        await Prepare(player, played: 5, points: 9, knowsFreeKicks: !isFirst);
        var kicks = player.Hear<LeagueFreeKickAnalyticEvent>();
        await HurryTo<FreeKickInterruptionPopup>(player);
        if (isFirst) await player.Film("prizes", 4.2, pictures: 8);
        var prompt = Terms.Get(isFirst ? "Leagues/Freekick/Guide" : "Leagues/Freekick/Choose");
        await player.See(prompt);
        await player.Pass(1);
        player.Picture("aim");
        // Together with the second before, 5.5 seconds pass without a press. The prompt of a first
        // free kick must still stand then, and that of a later one must be gone.
        await player.Pass(4.5);
        Assert.Equal(isFirst, player.Sees(prompt));
        if (isFirst)
        {
            // the hand only suggests a corner
            var suggested = Assert.IsType<FreeKickPanel>(player.PointedAt);
            // Tab moves away from the suggested corner and Space shoots. The corner under the hand
            // then carries "missed", so the suggestion did not decide the shot.
            await player.Keys(Key.Tab, Key.Space);
            Assert.Contains("missed", suggested.Classes);
            await player.Film("shot", 1, pictures: 8);
        }
        await player.HurrySeasonUntil(() => player.Seen<QuickMatchView>().Single().CurrentState == State.PreMatch, "play on");

        // The 12 points are the 9 from Prepare and 3 for the win. One request means that the prize
        // was asked for once, whether the player or the game took the kick.
        Assert.Equal((isFirst, 12, 1), (Assert.Single(kicks).PlayerTapped, kicks[0].LeaguePoints, player.Line.Count(PickReward)));
        Assert.True((await player.While(player.Get<ClientGameStateService>().GetClientGameState()))!.FreeKickPlayedAtLeastOnce);
        Assert.Equal(player.Stored.Cards.Count, player.Get<PlayerManager>().UserFootballers.Count);
    }

    [AvaloniaFact]
    public async Task The_boost_that_counts_is_the_one_that_was_won_and_not_the_last_in_the_goal()
    {
        await using var player = Journey.Start();
        await Prepare(player, played: 5, points: 9);
        // The reply is replaced by a boost with id 0, which raises the attack by 2. Whatever the
        // corners show, the team's figures have to follow this reply, and the defence has to stay
        // as it was.
        var won = new { id = "1", bundleId = "1", rewardKind = RewardKinds.LeagueBoost, redeemedRewardValue = new { statBoostId = 0 } };
        player.Line.Answer(PickReward, new { data = new { leagues = new { pickShootingDrillReward = new { redeemedRewards = new[] { won } } } } });
        var stats = player.Hear<UpdateTopBarStats>();
        await HurryTo<FreeKickInterruptionPopup>(player);
        var first = await player.Find<FreeKickPanel>(corner => corner.IsEnabled);
        // The walk over the corners ends where it began, so Enter shoots at the first enabled one,
        // and the class on it confirms that.
        await player.Keys(Key.Right, Key.Right, Key.Down, Key.Left, Key.Up, Key.Enter);
        Assert.Contains("IsFloating", first.Classes);
        await NextMatch(player);

        var team = player.Get<PlayerManager>().GetSquadTeamStats();
        Assert.Equal((team.TeamAtk + 2, team.TeamDef), (stats[^1].Stats.TeamAtk, stats[^1].Stats.TeamDef));
    }

    /// <summary>
    /// Sets up league 9 at tier 32 with 10 points after four matches, so the next win brings 13.
    /// The season ends soon after, yet the popup has to be shown and its prize asked for once.
    /// </summary>
    [AvaloniaFact]
    public async Task The_tutorials_last_season_shows_the_free_kick_that_it_pays()
    {
        await using var player = Journey.Start();
        await Prepare(player, played: 0);
        await player.OpenLeague(9);
        await player.While(player.Leagues.FetchUnlockedLeagues());
        // Single needs exactly one entry for league 9, so the league must have been opened before.
        // The fetch that follows makes the game see the new tier.
        await player.Change(club => club.Leagues.Single(entry => entry.League == 9).Tier = 32);
        await player.While(player.Leagues.FetchUnlockedLeagues());
        await player.SkipToMatch(played: 4, points: 10, league: 9);
        await player.While(player.Leagues.FetchRewardTracks());
        await player.PlaySeason(league: 9);
        await player.HurrySeasonUntil(() => player.Seen<FreeKickInterruptionPopup>().Any(), "take the free kick");
        Assert.Equal(1, player.Line.Count(PickReward));
    }

    /// <summary>
    /// The free kick depends on three requests, and a delay in any of them has to show the loading
    /// text instead of a screen that seems stuck.
    /// </summary>
    [AvaloniaTheory]
    [InlineData(PickReward)]
    [InlineData("shootingDrillSlots")]
    [InlineData("clientGameState")]
    public async Task A_free_kick_that_waits_for_an_answer_says_so(string request)
    {
        await using var player = Journey.Start();
        await Prepare(player, played: 5, points: 9);
        await player.SeeKickOff();
        using var held = player.Line.Hold(request);
        // Counted before the season is hurried on, because the same request may have been sent
        // earlier. Only a rise above this number shows that the free kick is now waiting on the
        // held one.
        var asked = player.Line.Count(request);
        await player.HurrySeasonUntil(() => player.Line.Count(request) > asked, "ask");
        await player.See(Terms.Get("Common/Loading"), seconds: 6);
        player.Picture(request);
    }

    /// <summary>
    /// The server hands out the five cards of "bronze_five" but the reply is lost. After the error
    /// dialog the player lands at home, and there the game's books must match the stored ones
    /// again, with the five cards among them.
    /// </summary>
    [AvaloniaFact]
    public async Task A_pack_that_the_free_kick_wins_while_the_line_breaks_is_among_the_cards_at_home()
    {
        await using var player = Journey.Start();
        await Prepare(player, played: 5, points: 9);
        PutIntoEveryCorner(player, RewardKinds.CardPack, "bronze_five");
        var owned = player.Stored.Cards.Count;
        player.Line.LoseAnswer(PickReward);
        await player.PlaySeason();
        await player.HurrySeasonUntil(() => player.Get<NativeDialog>().Current.CurrentValue != null, "hear of the failure");
        await player.Keys(Avalonia.Input.Key.Enter);
        await player.SeeHome();
        await player.Pass(2);

        Assert.Equal(owned + 5, player.Stored.Cards.Count);
        Assert.Empty(Books.Differences(player));
    }

    [AvaloniaFact]
    public async Task Who_leaves_while_a_free_kick_is_on_its_way_finds_its_prize_at_home()
    {
        await using var player = Journey.Start();
        await Prepare(player, played: 5, points: 9);
        PutIntoEveryCorner(player, RewardKinds.Gems, "37");
        // The answer is slowed so that the player can be gone before it arrives. The later wait
        // gives it time to come in, and it must not pay the prize a second time on top of what
        // home has paid.
        using var _ = player.Line.Slow(2, PickReward);
        await player.PlaySeason();
        await player.HurrySeasonUntil(() => player.Line.Count(PickReward) > 0, "ask for it");
        await player.While(player.Go(EGameState.MainMenu));
        await player.BePaidAtHome();
        await player.Pass(5);
        Assert.NotNull(player.Stored.Leagues[0].Season.FreeKick);
        Assert.Empty(Books.Differences(player));
    }

    /// <summary>
    /// The free kick falls before the last two matches are over and its reply is lost, so the game
    /// never hears of the 37 gems from that request. The season is then entered again and played to
    /// its end, where the summary has to list them all the same.
    /// </summary>
    [AvaloniaFact]
    public async Task What_a_free_kick_has_won_without_the_games_knowledge_stands_in_the_summary()
    {
        await using var player = Journey.Start();
        await Prepare(player, played: 8, points: 9);
        PutIntoEveryCorner(player, RewardKinds.Gems, "37");
        player.Line.LoseAnswer(PickReward);
        await player.PlaySeason();
        await player.HurrySeasonUntil(() => player.Get<NativeDialog>().Current.CurrentValue != null, "hear of the failure");
        await player.Keys(Avalonia.Input.Key.Enter);
        await player.SeeHome();

        await player.PlaySeason();
        await player.HurrySeasonUntil(() => player.Sees("Season over"), "end the season");
        await player.Pass(3);
        player.Picture();
        Assert.True(player.Sees("+37"));
    }

    /// <summary>
    /// The player leaves while the last opponent is only being introduced. Home pays the 37 gems of
    /// the free kick he never saw, and the next Play leads to the summary, which still names them.
    /// </summary>
    [AvaloniaFact]
    public async Task A_free_kick_of_the_last_match_is_paid_also_when_the_player_leaves_before_it()
    {
        await using var player = Journey.Start();
        await Prepare(player, played: 9, points: 9);
        PutIntoEveryCorner(player, RewardKinds.Gems, "37");
        var gems = player.Stored.Amount("GEMS");
        var screen = await player.PlaySeason();
        await player.Until(() => screen.CurrentState == State.PreMatch, "meet the opponent");
        await player.While(player.Go(EGameState.MainMenu));
        await player.BePaidAtHome();
        Assert.Equal(gems + 37, player.Get<PlayerManager>().GetUserUserCurrency(CurrencyType.GEMS));

        await player.PlaySeason();
        await player.See("Season over");
        await player.See("+37");
    }

    /// <summary>The line was down, and home tries again some seconds later.</summary>
    [AvaloniaFact]
    public async Task A_free_kick_of_the_last_match_is_taken_although_home_had_lost_the_leagues_standing()
    {
        const string Standing = "nextTierSeasonRewardTrack";
        await using var player = Journey.Start();
        await Prepare(player, played: 9, points: 9);
        await player.SeeHome();
        player.ExpectError("getting player progression");
        // Cut only once home is reached, so that the start itself is not disturbed. Marking the
        // standing as outdated makes home ask for it again, and waiting for exactly three more
        // requests uses up all the cuts before the season starts.
        player.Line.Cut(Standing, times: 3);
        var asked = player.Line.Count(Standing);
        player.Leagues.GetCurrentLeagueProgression()!.IsOutdated = true;
        await player.Until(() => player.Line.Count(Standing) == asked + 3, "miss the standing");
        await player.Pass(3);
        await player.PlaySeason();
        // The free kick depends on the standing that was missed. If the season started without it,
        // the popup would not come and this search would fail.
        await player.Find<FreeKickInterruptionPopup>();
    }

    [AvaloniaFact]
    public async Task A_pack_that_the_free_kick_wins_opens_once_and_its_card_stands_in_the_summary()
    {
        await using var player = Journey.Start();
        await Prepare(player, played: 8, points: 9);
        PutIntoEveryCorner(player, RewardKinds.CardPack, "bronze_five");
        var owned = player.Stored.Cards.Select(card => card.Id).ToList();
        await HurryTo<FreeKickInterruptionPopup>(player);
        await player.Touch(await player.Find<FreeKickPanel>(corner => corner.IsEnabled));
        await player.Pass(1.5);
        player.Picture("won");

        // The set is filled inside the condition, which runs again and again until the season is
        // over. One opening seen in many rounds counts once, while a second opening would add a
        // second entry.
        HashSet<PackOpeningSequencePlayer> openings = [];
        await player.HurrySeasonUntil(() =>
        {
            openings.UnionWith(player.Seen<PackOpeningSequencePlayer>());
            return player.Sees("Season over");
        }, "open the pack");
        await player.Pass(1);
        player.Picture("summary");

        // The new cards are those whose ids were not owned before: five of them, and the game must
        // hold the old and the new together. The card shown last in the summary has to be one of
        // these five.
        var won = player.Stored.Cards.Select(card => card.Id).Except(owned).ToList();
        Assert.Equal((1, 5, owned.Count + 5), (openings.Count, won.Count, player.Get<PlayerManager>().UserFootballers.Count));
        Assert.Contains(player.Seen<CardHolderComponent>().Last().Card!.CardData!.UserCardId, won);
    }

    /// <summary>
    /// The corners cannot be loaded, so no popup can be shown. The prize still has to be paid and
    /// known to the game, and the player only meets an error message before the next match.
    /// </summary>
    [AvaloniaTheory]
    [InlineData(RewardKinds.Gems, "10")]
    [InlineData(RewardKinds.CardPack, "bronze_five")]
    [InlineData(RewardKinds.LeagueBoost, "1")]
    public async Task Without_its_corners_the_free_kick_gives_its_prize_and_lets_the_season_go_on(string kind, string value)
    {
        await using var player = Journey.Start();
        await Prepare(player, played: 5, points: 9);
        PutIntoEveryCorner(player, kind, value);
        var stats = player.Hear<UpdateTopBarStats>();
        player.Line.Refuse("shootingDrillSlots");
        await player.PlaySeason();
        await player.HurrySeasonUntil(() => player.Sees(Terms.Get("MarketMenu/GeneralError")), "hear of the failure");
        await NextMatch(player);

        var club = player.Get<PlayerManager>();
        Assert.Empty(player.Seen<FreeKickInterruptionPopup>());
        Assert.Equal((player.Money.Gems, player.Stored.Cards.Count), (club.GetUserUserCurrency(CurrencyType.GEMS), club.UserFootballers.Count));
        // Boost "1" lifts the defence by 2, while gems and a pack leave it unchanged. Last throws
        // when no change was told, so the top bar must have been informed for all three prizes.
        Assert.Equal(kind == RewardKinds.LeagueBoost ? 2 : 0, stats.Last(told => told.IsChange).Stats.TeamDef - club.GetSquadTeamStats().TeamDef);
    }

    [AvaloniaFact]
    public async Task An_injury_shows_its_card_and_leads_to_the_squad()
    {
        await using var player = Journey.Start();
        await Prepare(player, played: 1);
        // Replaces the goal that Prepare arranged with an injury to one of the player's own
        // footballers. The panel must then show the very card that is stored as hurt.
        player.Arrange([new(MomentKind.Injury)], []);
        await HurryTo<LeagueInjuryPanel>(player);
        await player.Pass(1);
        player.Picture();

        var hurt = player.Stored.Cards.Single(card => card.Injury != null);
        var shown = player.Seen<CardHolderComponent>().Last().Card!.FootballerData!;
        Assert.Equal((hurt.Id, true), (shown.CardData.UserCardId, shown.HasInjury(player.Now.UtcDateTime)));
        await player.Keys(Key.Enter);
        await player.Find<SquadBuildingView>(squad => squad.IsOpen);
        // Going to the squad must not start the next match: one was played before and one just
        // now, so the count stays at 2.
        Assert.Equal(2, player.StoredSeason.Played);
    }

    [AvaloniaTheory]
    [InlineData("Refill")]
    [InlineData("Play on")]
    [InlineData("Change the eleven")]
    public async Task Tired_legs_are_refilled_changed_or_played_on_with(string answer)
    {
        await using var player = Journey.Start();
        await Prepare(player, played: 1, change: club =>
        {
            club.Wallet[RewardKinds.StaminaBooster] = 2;
            // All cards are set to a stamina of 15 as of this moment, low enough for the panel to
            // come after the next match.
            club.Cards.ForEach(card => (card.Stamina, card.StaminaAt) = (15, player.Now));
        });
        await HurryTo<LeagueLowStaminaPanel>(player);
        player.Picture();
        if (answer == "Refill")
        {
            // The refusal lasts until the end of this block. The first press fails and the panel
            // comes back, and the same press below then reaches the server.
            using var refusal = player.Line.Refuse("refillStamina");
            player.AllowError("Refill Stamina error");
            await player.Press(answer);
            await player.See(Terms.Get("MarketMenu/GeneralError"));
            await player.Until(() => !player.Seen<StaminaTransitionView>().Any(), "see the panel again");
        }
        await player.Press(answer);

        if (answer == "Change the eleven") await player.Find<SquadBuildingView>(squad => squad.IsOpen);
        else await NextMatch(player);
        Assert.Empty(player.Seen<LeagueLowStaminaPanel>());
        // A refill uses both boosters and brings footballers above 90. The other two answers leave
        // both boosters in the wallet and nobody refilled.
        Assert.Equal(answer == "Refill" ? (0, true) : (2, false), (player.Stored.Amount(RewardKinds.StaminaBooster), player.Stored.Cards.Exists(card => card.Stamina > 90)));
    }

    [AvaloniaFact]
    public async Task What_is_missing_for_fresh_legs_does_not_lead_out_of_the_season()
    {
        await using var player = Journey.Start();
        await Prepare(player, played: 1, change: club =>
        {
            club.Wallet[RewardKinds.StaminaBooster] = 0;
            club.Cards.ForEach(card => (card.Stamina, card.StaminaAt) = (15, player.Now));
        });
        await HurryTo<LeagueLowStaminaPanel>(player);
        // Emptied only when the panel stands, so that nothing the match before has paid can be
        // left to spend.
        await player.Have(coins: 0, gems: 0);

        await player.Press("Refill");
        // Each lack leads to the next: fresh legs are bought with coins and coins with gems. At
        // the gems the chain ends without a way to the shop, because that would leave the season,
        // and "Not now" has to lead back to a panel that can still be played on from.
        foreach (var missing in new[] { "fresh legs", "coins" })
        {
            await player.See("You need more " + missing);
            await player.Press("Get them");
        }
        await player.See("You need more gems");
        player.Picture();

        Assert.False(player.CanPress("ToShop"));
        await player.Press("Not now");
        await player.Press("Play on");
        await NextMatch(player);
    }

    /// <summary>
    /// Follows the order of the last match: the key to the next tier, the free kick, the
    /// introduction of the opponent, the injury and then the summary. The opponent is met after the
    /// free kick, so the points of a win count before the match is shown.
    /// </summary>
    [AvaloniaFact]
    public async Task The_last_match_has_its_key_its_free_kick_and_its_injury_before_the_summary()
    {
        await using var player = Journey.Start();
        await Prepare(player, played: 9, points: 9);
        player.Arrange([Goal], [new(MomentKind.Injury)]);
        var finished = player.Hear<LeagueSeasonFinishedAnalyticEvent>();
        await HurryTo<LeagueTierUnlockRewardPanel>(player);
        player.Picture("key");
        Assert.True(player.Sees("The key to tier 2!"));
        await player.HurrySeasonUntil(() => player.Seen<FreeKickInterruptionPopup>().Any(), "get the free kick");
        await player.Until(() => player.Sees($"vs {player.Season.OpponentSquad!.Name}"), "meet the last opponent");
        // nothing is left that a boost could lift
        Assert.Empty(player.Seen<QuickMatchTacticsStat>());
        await player.HurrySeasonUntil(() => player.Seen<LeagueInjuryPanel>().Any(), "hear of the injury");
        await player.Press("Continue");
        await player.See("Season over");
        player.Picture("summary");

        Assert.Equal((1, true), (player.Line.Count(PickReward), Assert.Single(finished).TierKeySecured));
        // By the time the summary stands the stored season has begun anew, with no matches, no
        // free kick and no boost carried over.
        Assert.Equal((0, null, null), (player.StoredSeason.Played, player.StoredSeason.FreeKick, player.Leagues.GetCurrentLeagueProgression()!.SeasonStatBoost));
    }

    [AvaloniaFact]
    public async Task Two_packs_that_one_win_crosses_open_once_each()
    {
        await using var player = Journey.Start();
        // The win takes the season from 18 to 21 points. The free kick is marked as taken so that
        // it does not come between the two packs.
        await Prepare(player, played: 9, points: 18, club => club.Leagues[0].Season.FreeKick = "taken");
        // no track of ours has two packs so close: the step before the pack becomes one
        var track = player.Leagues.GetTierConfig(player.Leagues.SelectedTierId)!.SeasonRewards;
        var before = track.FindIndex(step => step.RewardKind == ELeagueRewardType.CARD_PACK) - 1;
        // The step takes over the pack's kind and look but keeps its own RewardId, so the two are
        // claimed apart. It now needs 19 points, so the win crosses it and the pack behind it
        // together. The first pack must not be the track's first step, or there would be none
        // before it.
        track[before] = track[before + 1] with { PointRequired = 19, RewardId = track[before].RewardId };
        await player.Win("REWARD_TRACK_TASK", track[before].RewardId, (RewardKinds.CardPack, "bronze_five"));
        await player.PlaySeason();

        HashSet<PackOpeningSequencePlayer> openings = [];
        await player.HurrySeasonUntil(() =>
        {
            openings.UnionWith(player.Seen<PackOpeningSequencePlayer>());
            return player.Sees("Season over");
        }, "open the packs");
        await player.Pass(1);
        player.Picture();
        Assert.Equal(2, openings.Count);
        Assert.True(player.Sees(Terms.Get("Leagues/Summary/Reward_Card")));
    }

    /// <summary>A match's pack is claimed before it begins, and a free kick's before it is taken.</summary>
    [AvaloniaTheory]
    [InlineData(7, 18)]
    [InlineData(5, 11)]
    [InlineData(9, 9)]
    public async Task A_pack_that_the_player_has_not_come_to_when_he_closes_the_game_opens_at_the_next_start(int played, int points)
    {
        var folder = Directory.CreateTempSubdirectory("velmora-");
        await using (var player = Journey.Start(folder.FullName))
        {
            await Prepare(player, played, points);
            // Matters where the pack comes from the free kick. With 7 matches and 18 points it
            // comes from the reward track.
            PutIntoEveryCorner(player, "CARD_PACK", "bronze_five");
            var cards = player.Stored.Cards.Count;
            await player.PlaySeason();
            // Waits for the stored cards and not for the screen: the pack is already owned here,
            // although its opening has not begun. Closing at this point is what would lose the
            // opening if the next start did not make up for it.
            await player.HurrySeasonUntil(() => player.Stored.Cards.Count > cards, "win a pack");
            await player.Pass(0.5);
            Assert.Empty(player.Seen<PackOpeningSequencePlayer>());
        }
        await using (var player = Journey.Start(folder.FullName))
        {
            await player.TakePack();
            await player.SeeHome();
            await player.Pass(2);
            // The pack was opened as the session began, so home must not offer it again as a
            // reward.
            Assert.Empty(player.Seen<RewardsPopupView>());
        }
        folder.Delete(recursive: true);
    }

    [AvaloniaTheory]
    [InlineData(true, "de")]
    [InlineData(false, "en")]
    public async Task After_a_look_at_the_leagues_rewards_the_season_ends_once(bool hasNewSummary, string language)
    {
        await using var player = Journey.Start(language: language, motion: hasNewSummary);
        await Prepare(player, played: 9, points: 4, club => club.Leagues[0].Prestige = 8);
        await player.While(player.Leagues.FetchRewardTracks());
        // Set after Prepare, whose refresh could bring the experiments back to what the server
        // says. The flag chooses between the two kinds of summary, and both derive from
        // EndOfSeasonPanelBase.
        player.Get<PlayerManager>().Experiments["matchFeedbackExperiment"]["enabled"] = $"{hasNewSummary}";
        var (ends, ranks) = (player.Hear<LeagueSeasonEndedEvent>(), player.Hear<LeaguePrestigeReachedAnalyticEvent>());
        await HurryTo<EndOfSeasonPanelBase>(player);
        // he was still hurrying the match
        player.Key(Key.Enter);
        if (hasNewSummary) await player.Film("summary", 2);
        // The league stood at 8 prestige points and the win adds 3. The bar fills to the rank at
        // 10 first, and after the look at the rewards it shows the remainder, 11 of the 25 for the
        // next rank.
        await player.See("10 / 10");
        player.Picture();
        // The new summary waits for a press, while the old one opens the rewards by itself.
        if (hasNewSummary) await player.Press("LeagueRewards");

        await player.Find<LeagueRewardsView>(rewards => rewards.ViewState == EViewState.Opened);
        await player.Keys(Key.Escape);
        await player.Until(() => !player.Seen<LeagueRewardsView>().Any(), "come back");
        await player.Pass(3);
        player.Picture("back");
        // the next one, from where he stands now
        Assert.True(player.Sees("11 / 25"));
        // Opening and closing the rewards is not yet the end of the season. The event may come
        // only when the player leaves the summary, and then once.
        Assert.Empty(ends);
        await player.Keys(Key.Enter);
        await player.Reach(EGameState.MainMenu);

        Assert.Equal((1, 1, false), (ends.Count, Assert.Single(ranks).PrestigeRank, player.Leagues.RewardsExitEndOfSeason));
    }

    /// <summary>
    /// The rank reached by going from 8 to 11 points has to be reported once even if the player
    /// leaves while the summary is still moving. As a rank was reached, no prompt is sent.
    /// </summary>
    [AvaloniaTheory]
    [InlineData(true)]
    [InlineData(false)]
    public async Task A_prestige_reward_is_reported_also_when_the_player_does_not_wait_for_the_summary(bool hasNewSummary)
    {
        await using var player = Journey.Start(motion: true);
        await Prepare(player, played: 9, points: 4, club => club.Leagues[0].Prestige = 8);
        await player.While(player.Leagues.FetchRewardTracks());
        player.Get<PlayerManager>().Experiments["matchFeedbackExperiment"]["enabled"] = $"{hasNewSummary}";
        var (ranks, prompts) = (player.Hear<LeaguePrestigeReachedAnalyticEvent>(), player.Hear<SeasonEndFtuePromptEvent>());
        await HurryTo<EndOfSeasonPanelBase>(player);
        if (hasNewSummary)
        {
            var advice = Advice();
            await player.Press("LeagueRewards", times: 2);
            await player.Find<LeagueRewardsView>(rewards => rewards.ViewState == EViewState.Opened);
            // a second look at the club would find something else to say
            player.Get<ShopService>().LeaguePackOffers = null;
            await player.Keys(Key.Escape);
            await player.Until(() => !player.Seen<LeagueRewardsView>().Any() && player.CanPress("Leave"), "come back");
            // Compares the texts from before and after the visit, so the summary must keep the
            // advice it first gave.
            Assert.Equal(advice, Advice());
        }
        await player.Press("Leave");
        await player.Reach(EGameState.MainMenu);

        Assert.Equal((1, 0), (ranks.Count, prompts.Count));

        List<string> Advice() => [.. Journey.TextsIn(player.Seen<EndOfSeasonAdviceElement>().Single())];
    }

    [AvaloniaFact]
    public async Task After_the_end_of_its_prestige_track_a_season_reaches_no_more_ranks()
    {
        await using var player = Journey.Start();
        // 1000 points lie past the last rank of the track. The win still adds to them, but no rank
        // is reported, and here the prompt is sent that a reached rank holds back.
        await Prepare(player, played: 9, points: 4, club => club.Leagues[0].Prestige = 1000);
        await player.While(player.Leagues.FetchRewardTracks());
        var (ranks, prompts) = (player.Hear<LeaguePrestigeReachedAnalyticEvent>(), player.Hear<SeasonEndFtuePromptEvent>());
        await HurryTo<EndOfSeasonPanelBase>(player);
        await player.Press("Leave");
        await player.Reach(EGameState.MainMenu);

        Assert.True(player.Leagues.GetCurrentLeaguePoints() > 1000);
        Assert.Equal((0, 1), (ranks.Count, prompts.Count));
    }

    [AvaloniaTheory]
    [InlineData("on sale", true)]
    [InlineData("bought", false)]
    [InlineData("another league's", false)]
    public async Task The_guide_points_to_the_leagues_pack_only_while_it_can_be_bought(string pack, bool isAdvised)
    {
        await using var player = Journey.Start();
        await Prepare(player, played: 9);
        var finished = player.Hear<LeagueSeasonFinishedAnalyticEvent>();
        await player.PlaySeason();
        // Read after the season has started and changed before it ends, because the advice is
        // chosen at the end. Marking the offers as bought or giving them to league 1 must each be
        // enough to keep the guide from pointing to them.
        var offers = player.Get<ShopService>().LeaguePackOffers!;
        if (pack == "bought") offers.PacksList.ForEach(offer => offer.CanPurchase = false);
        if (pack == "another league's") offers.LeagueId = 1;
        await player.HurrySeasonUntil(() => finished.Count > 0, "end the season");

        Assert.Equal(isAdvised, finished[0].FeedbackGivenCategory == "targeted_offer");
    }
}
