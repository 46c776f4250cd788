/*
 * Plays the daily drills and the week's points through the headless game: finishing, claiming,
 * milestones, toasts, the end of a day and answers that fail or come late. A test changes the
 * server's club through the Journey, calls FetchDrills so that the game learns of it, and then
 * acts on the screen. That order matters, since FinishDrills alone changes only what the server
 * stores. Slow, Hold, Refuse and Answer on player.Line shape the server's replies until they are
 * disposed of. Most tests start with AtHome, and OpenFinished brings them to a screen with drills
 * ready to be claimed.
 */
using System.Runtime.CompilerServices;
using Avalonia.Controls;
using Avalonia.Headless.XUnit;
using Avalonia.Input;
using Avalonia.VisualTree;
using Velmora.Server.Drills;
using Velmora.Server.Matches;
using Velmora.Server.Matches.Engine;
using Velmora.Server.Rewards;
using Reward = Velmora.Server.Content.Reward;
using State = Velmora.Game.Seasons.QuickMatchView.State;

namespace Velmora.Tests;

/// <summary>
/// Two counts recur in these tests. Five drills make six rows, as row 0 stands for the whole day
/// and the drills begin at row 1. A dealt drill brings 10 points, so a full day brings 50, and the
/// week's first milestone lies at 60.
/// </summary>
public class DrillJourneys
{
    /// <summary>
    /// Parts of request names by which player.Line picks the requests to delay, refuse or count.
    /// </summary>
    const string Fetch = "userDailyDrills", Redeem = "redeemRewardBundle(";

    /// <summary>From a Saturday to the Sunday of the next week.</summary>
    [AvaloniaFact]
    public async Task Nine_days_pay_all_that_was_done_once()
    {
        // The streak is switched on as well, so each visit begins with its reward before the
        // drills can be reached.
        await using var player = Journey.Start(prepare: server => server.Switches.Drills = server.Switches.Streak = true);
        await player.ArriveAtStreak();
        // Taken after the streak screen has come but before anything is claimed; all sums at the
        // end start from here. Only coins grows during the days, inside Day.
        var (coins, gems, cards, boosters) = (player.Money.Coins, player.Money.Gems, player.Stored.Cards.Count, player.Stored.Amount("STAMINA_REFILL_BOOSTER"));

        await Day(streak: 1, finished: 5, claimed: 5, weekPoints: 50);
        await Night();
        // Two drills are finished and left unclaimed, so the bar stays at Saturday's 50.
        await Day(streak: 2, finished: 2, claimed: 0, weekPoints: 50);

        // Sunday's points still reach the first milestone of their own week
        var forgotten = player.Stored.Drills.Tasks.Take(2).Sum(task => task.Drill.Coins);
        await Night();
        Assert.Contains($"+ {forgotten + 600}", await Day(streak: 3, finished: 5, claimed: 5, weekPoints: 50, greeting: "Double"));
        // Two days pass without a visit on the Tuesday, which sets the streak back to 1.
        await Night(days: 2);
        await Day(streak: 1, finished: 5, claimed: 0, weekPoints: 50);

        // all five were forgotten: the day's pack comes with them, and the milestone as the screen opens
        await Night();
        // Wednesday's 50 unclaimed points came in overnight, and Thursday's own five drills add 50
        // more: 50 + 50 + 50 = 150.
        Assert.Superset(new HashSet<string> { Terms.Get("MarketMenu/Packs/bronze_five"), "+ 600" }, await Day(streak: 2, finished: 5, claimed: 5, weekPoints: 150));
        foreach (var (streak, points) in new[] { (3, 200), (4, 250), (5, 300) })
        {
            await Night();
            await Day(streak, finished: 5, claimed: 5, weekPoints: points);
        }

        // The streak's own payments over both runs, the first of three days and the second of
        // five.
        const int StreakCoins = 200 + 2 * 400 + 200 + 400 + 600, StreakGems = 20;
        // Seven of the eight visits had all five drills finished, which gives 7 * 10 gems and 7 *
        // 5 cards. The 2 * 600 coins are the first milestone of each of the two weeks. The coins
        // of the drills are already in coins.
        Assert.Equal((coins + 2 * 600 + StreakCoins, gems + 7 * 10 + 25 + StreakGems, cards + 7 * 5 + 5), (player.Money.Coins, player.Money.Gems, player.Stored.Cards.Count));
        Assert.Equal(boosters + 2, player.Stored.Amount("STAMINA_REFILL_BOOSTER"));
        Assert.Equal(20, player.Stored.Amount("TALENT_TOKENS"));
        // Nothing may be left to pay, whether it was claimed by hand or overnight.
        Assert.DoesNotContain(player.Stored.Bundles, bundle => DrillPrize.In(bundle) != null);

        // One visit: streak, drills, claims and the way home. Returns the texts of the rewards
        // shown as the drills open, which are those the night has paid.
        async Task<HashSet<string>> Day(int streak, int finished, int claimed, int weekPoints, string greeting = "Claim")
        {
            // The index counts from 0, so the first day of a streak is found at 0.
            Assert.Equal(streak - 1, player.StreakDays.ToList().IndexOf(DailyRewardsElement.EState.Active));
            await player.ClaimStreak(greeting);
            // Counts the finished drills and not the claimed ones, because the night pays the
            // rest. It runs before the claims, while the day's tasks are still the ones in store.
            coins += player.Stored.Drills.Tasks.Take(finished).Sum(task => task.Drill.Coins);
            await player.OpenDrills();
            var overnight = await player.TakeRewardsUntil(() => true);
            await player.FinishDrills(finished);
            await player.FetchDrills();
            // A full day takes six claims: five drills and then the row of the day itself.
            for (var i = 0; i < (claimed == 5 ? 6 : claimed); i++) await player.ClaimDrill();
            // A milestone is paid after the points have landed, so the bar alone is not enough:
            // the weekly bundles must have left the store as well.
            await player.TakeRewardsUntil(() => player.WeekBar.ShownPoints == weekPoints && player.Stored.Bundles.TrueForAll(bundle => DrillPrize.In(bundle)?.Period != DrillPrize.Weekly));
            Assert.Equal(claimed == 5, player.Sees(Terms.Get("DailyDrillsMenu/AllDone_Title")));
            await player.Keys(Key.Escape);
            await player.SeeHome();
            await player.Pass(2);
            // Home shows the dot only while something finished is unclaimed, and one checkmark for
            // each claimed drill. On the Sunday that is a dot and 0 marks.
            Assert.Equal((finished > claimed, claimed), (HasDot<HomeDailyDrillsWidget>(player), player.Seen<Border>().Count(mark => mark.Name == "Checkmark")));
            Assert.Empty(Books.Differences(player));
            return overnight;
        }

        // the game stays open
        async Task Night(int days = 1)
        {
            // Kept from before the skip, to prove that the open game has fetched a new day by
            // itself: its end must lie exactly the skipped days later.
            var end = player.Drills.UserDailyDrills!.ExpiryTime;
            await player.Skip(TimeSpan.FromDays(days));
            await player.Rest(15);
            Assert.Equal(end!.Value.AddDays(days), player.Drills.UserDailyDrills!.ExpiryTime);
            Assert.Empty(Books.Differences(player));
            await player.NextVisit();
        }
    }

    [AvaloniaTheory]
    [InlineData("en")]
    [InlineData("de")]
    public async Task In_a_stage_event_a_drill_shows_and_pays_its_currency(string language)
    {
        await using var player = Journey.Start(name: "Drills on stage", language: language, prepare: server =>
        {
            // The event must be set up before the game starts, as the first drills are already
            // expected to carry its currency.
            Journey.InStageEvent(server);
            server.Switches.Drills = server.Switches.PartnerEvent = true;
        });
        await player.SignIn();
        await player.Pass(3);
        player.Picture("home");
        Assert.False(player.Seen<HomeWeeklyChallengeWidget>().Single().IsBig);
        await player.OpenDrills();
        await player.FinishDrills(1);
        await player.FetchDrills();
        await player.Pass(1);
        player.Picture("screen");
        // The promise is taken from the row on screen and the amount from the store, both before
        // the claim, so the check ties what is shown to what is paid.
        var (promised, had) = (player.DrillRows[1].TaskData.Rewards.Single(reward => reward.RewardKind == DDRewardKind.WORLD_STAGE_CURRENCY), player.Stored.Amount("WORLD_STAGE_CURRENCY"));
        await player.ClaimDrill();
        await player.Pass(3);
        Assert.Equal(had + promised.RewardValue, player.Stored.Amount("WORLD_STAGE_CURRENCY"));
        Assert.Empty(Books.Differences(player));
    }

    /// <summary>The server has decided a season's match before it is shown, and also while its stream still keeps the player waiting.</summary>
    [AvaloniaTheory]
    [InlineData(StreamEnding.Whole)]
    [InlineData(StreamEnding.LeftOpen)]
    public async Task No_drill_tells_how_a_match_will_end(StreamEnding stream)
    {
        await using var player = Journey.Start(motion: true, prepare: server => server.Switches.Drills = true);
        await player.SignIn();
        await player.DealWholePool();
        await player.FetchDrills();
        await player.Pass(6);
        // The opponent scores first and the player twice afterwards, so a match ends 2:1. It is
        // worth one win and two goals to the drills.
        player.Arrange([new(MomentKind.Goal, Home: false)], [new(MomentKind.Goal), new(MomentKind.Goal)]);
        player.Server!.Switches.Match.SeasonStream = stream;
        var screen = await player.PlaySeason();
        var (state, ended, early, late) = (screen.CurrentState, 0, 0, 0);
        // Toasts are short, so each frame is watched instead of asking now and then.
        using var watching = player.Frames.OnTick(() =>
        {
            // The assignment inside the condition lets a match count once, on the frame in which
            // PostMatch begins.
            if (state != screen.CurrentState && (state = screen.CurrentState) == State.PostMatch) ended++;
            if (player.DrillToast?.TaskData is not { ObjectiveId: Objective.Won or Objective.Goals, Progress: > 0 and var told } drill) return;
            // After n ended matches a toast may tell of at most 2n goals or n wins. One goal told
            // with ended at 0 is 1 > 0 and early; two goals after the first match are 2 > 2, which
            // is false, and so late.
            _ = told > ended * (drill.ObjectiveId == Objective.Goals ? 2 : 1) ? early++ : late++;
        });
        // Needs a toast and two ended matches, or the zero below would prove nothing.
        await player.Until(() => late > 0 && ended > 1, "hear of the drill after the match", seconds: 120);
        Assert.Equal(0, early);
    }

    /// <summary>
    /// Starts at 45 points so that two claims of 10 pass the milestone at 60: first to 55, then
    /// over 60 to 65.
    /// </summary>
    [AvaloniaTheory]
    [InlineData("en")]
    [InlineData("de")]
    public async Task A_claim_fills_the_week_and_its_milestone_pays(string language)
    {
        await using var player = await AtHome(language, motion: true, name: $"Drills {language}");
        var (claims, milestones) = (player.Hear<DailyDrillsTaskCompletedAnalyticEvent>(), player.Hear<DailyDrillsMilestoneReachedAnalyticEvent>());
        await player.HaveWeekPoints(45);
        await player.FinishDrills(2);
        await player.FetchDrills();
        await player.Pass(1.4);
        player.Picture("home", large: language == "en");
        // A toast that is still up could lie over what is touched next.
        await player.Until(() => !player.Seen<DailyDrillsToastNotificationView>().Any() && player.DrillToast == null, "see the toast go");
        await player.Pass(3);
        await player.OpenDrills();
        player.Picture("screen", large: language == "en");

        var (coins, first) = (player.Money.Coins, player.Stored.Drills.Tasks[0].Drill);
        // The second touch follows at once and must not claim: the bar ends at 45 + 10 = 55, and
        // exactly one claim is heard, that of the first drill.
        await player.Touch(player.DrillRows[1]);
        await player.Touch(player.DrillRows[2]);
        await player.Film("claim", 1.2, pictures: 3);
        await player.Until(() => player.WeekBar.ShownPoints == 55, "see the bar climb");
        Assert.Equal((coins + first.Coins, new("WeeklyGoals weekly_five", first.Objective)), (player.Money.Coins, Assert.Single(claims)));

        // the answer comes long after the points have landed, and the bar goes on from where it stands
        using (player.Line.Slow(4, Redeem, times: 1))
        {
            await player.PressByKeys(Terms.Get("Common/Claim"));
            await player.Until(() => player.WeekBar.ShownPoints != 55, "see the bar climb again");
        }
        // The first value after 55 has to be 56, which shows that the bar climbs point by point
        // and does not jump or start again.
        Assert.Equal(56, player.WeekBar.ShownPoints);
        await player.Until(() => player.WeekBar.ShownPoints == 60, "reach the milestone");
        await player.Film("milestone", 1.4, pictures: 2);
        await player.Until(() => player.WeekBar.ShownPoints == 65, "see the bar go on");
        await player.Pass(3);
        // The milestone is told once, and the coins are its 600 and those of the two claimed
        // drills.
        Assert.Equal((60, coins + 600 + player.Stored.Drills.Tasks.Take(2).Sum(task => task.Drill.Coins)), (Assert.Single(milestones).MilestoneReached, player.Money.Coins));
        Assert.Empty(Books.Differences(player));

        // Milestones can be touched to preview what they pay; the third shows tokens and the last
        // a pack.
        await player.Touch(player.Seen<WeeklyChallengeMilestoneElement>().ElementAt(2));
        await player.See(Terms.Get("Rewards/Descriptions/TALENT_TOKENS"));
        await player.Pass(0.5);
        await player.Keys(Key.Escape);
        await player.Until(() => !player.Seen<RewardsPreviewView>().Any(), "close the preview");
        await player.Touch(player.Seen<WeeklyChallengeMilestoneElement>().Last());
        await player.See(Terms.Get("MarketMenu/Packs/weekly_five"));
        await player.Pass(1);
        player.Picture("pack");
        await player.Keys(Key.Escape);
        await player.Press("Info");
        await player.Pass(0.5);
        player.Picture("tooltip");
        await player.Press("Story");
        await player.See(Terms.Get("FTUE/Stories/DailyDrills1"));
        await player.Pass(1);
        player.Picture("story");
        // The condition itself presses Enter each time it is asked, so the story is paged through
        // whatever its length.
        await player.Until(() =>
        {
            player.Key(Key.Enter);
            return !player.Seen<FeatureStory>().Any();
        }, "leave the story");
        // The tooltip may have closed with the story, so it is only pressed away if it is still
        // there.
        if (player.CanPress("CloseTooltip")) await player.Press("CloseTooltip");

        await player.FinishDrills(5);
        await player.FetchDrills();
        await player.Pass(1);
        // Two of the five drills are claimed already, which leaves three and the row of the day.
        for (var i = 0; i < 4; i++) await player.ClaimDrill();
        await player.See(Terms.Get("DailyDrillsMenu/AllDone_Title"));
        player.Picture("done");
    }

    [AvaloniaFact]
    public async Task Matches_shop_and_squad_advance_every_drill_of_the_pool_and_each_tells_it_in_a_toast()
    {
        await using var player = Journey.Start(prepare: server => server.Switches.Drills = true);
        // The known eleven has the players that are picked below as weak and best.
        await player.SignInWithKnownEleven();
        await player.DealWholePool();
        await player.FetchDrills();
        // Holds the last toast of each objective, with its progress and the number of currencies
        // shown on it. A later toast for the same objective replaces the earlier one.
        Dictionary<string, (int Progress, int Badges)> told = [];
        using var watching = player.Frames.OnTick(() =>
        {
            if (player.DrillToast is { TaskData: var task } toast) told[task.ObjectiveId!] = (task.Progress, toast.GetVisualDescendants().OfType<DailyDrillsTaskCurrencyElement>().Count());
        });

        await Follow(Objective.Changes, EGameState.Squad);
        await player.Find<SquadBuildingView>(view => view.HasBuiltSquad);
        await player.Pass(1);
        await player.InspectOnPitch("weak");
        await player.Press("SwapWith");
        await player.PressInList("best");
        await player.Press("ConfirmSwap");
        // One swap advances two drills: one change, and two traits.
        await Told((Objective.Changes, 1), (Objective.Traits, 2));

        player.Arrange([new(MomentKind.Goal), new(MomentKind.Goal, Home: false)], [new(MomentKind.Goal)]);
        await player.StartMatch();
        await player.FinishMatch();
        // The two goals come from both halves; the opponent's goal does not count.
        await Told((Objective.Played, 1), (Objective.Won, 1), (Objective.Goals, 2));

        await player.While(player.Go(EGameState.MainMenu));
        await Follow(Objective.Purchases, EGameState.Shop);
        var shop = player.Get<ShopService>();
        // The purchase returns what has to be redeemed, so the pack is bought first and opened
        // second. Buying advances one drill and the three cards another.
        await player.While(shop.StartRedeemPack((await player.While(shop.StartPurchaseCardPack("bronze_five", "COINS")))!));
        await Told((Objective.Purchases, 1), (Objective.Cards, 3));

        await player.While(player.Go(EGameState.MainMenu));
        await player.PlaySeason();
        await player.HurrySeasonUntil(() => player.StoredSeason.Matches[0].Score != null, "play a match of the season");
        // The friendly match above was the first, and the season's match must count for the same
        // drill.
        Assert.Equal(2, player.Stored.Drills.Tasks.Single(task => task.Drill.Objective == Objective.Played).Progress);

        // Touching an unfinished drill leads to the place where it can be done; the state reached
        // is the proof.
        async Task Follow(string objective, EGameState state)
        {
            await player.OpenDrills();
            await player.Touch(player.DrillRows.Single(row => row.TaskData.ObjectiveId == objective));
            await player.Reach(state);
            await player.Pass(1);
        }

        // An objective without a toast yields (0, 0), which cannot match, since two currencies are
        // expected on each toast.
        Task Told(params (string Objective, int Progress)[] drills) =>
            player.Until(() => drills.All(drill => told.GetValueOrDefault(drill.Objective) == (drill.Progress, 2)), $"be told of {string.Join(", ", drills)}");
    }

    /// <summary>On a Thursday the fifth drill also reaches a milestone of the week, whose reward comes while the day's pack is being opened.</summary>
    [AvaloniaTheory]
    [InlineData(190, 1)]
    [InlineData(260, 2)]
    public async Task A_milestone_takes_no_pack_from_the_players_eyes(int points, int packs)
    {
        await using var player = await AtHome(motion: true);
        // Four claims of 10 lead to the given points and the fifth goes 10 further. From 190 that
        // is 200, whose reward is no pack; from 260 it is 270, the last milestone, whose pack
        // comes on top of the day's.
        await player.HaveWeekPoints(points - 40);
        await OpenFinished(player);
        for (var i = 0; i < 4; i++) await player.ClaimDrill();
        await player.Until(() => player.WeekBar.ShownPoints == points, "see the points");
        await player.Pass(2);
        // The first round claims the fifth drill and waits until its row is gone; the second
        // claims the day, while the milestone is still on its way.
        for (var i = 0; i < 2; i++)
        {
            var row = await player.Find<DailyDrillsTaskElement>(shown => shown.Classes.Contains("idle") && player.IsOnTop(shown));
            await player.Touch(row);
            if (i == 0) await player.Until(() => !row.IsAlive(), "claim the fifth drill");
        }
        // a player reads before he goes on
        await player.Pass(3);
        for (var i = 0; i < packs; i++) await player.TakePack();
        await player.TakeRewardsUntil(() => true);
        // The game must know as many cards as the server stores, so no pack was opened unseen and
        // left out.
        Assert.Equal(player.Stored.Cards.Count, player.Get<PlayerManager>().UserFootballers.Count);
    }

    /// <summary>
    /// Waits between claims only for the row to go and the next to finish its entrance, not for the
    /// points. Four claims must fit into 4 seconds of game time.
    /// </summary>
    [AvaloniaFact]
    public async Task The_next_drill_can_be_claimed_while_the_points_of_the_last_still_fly()
    {
        await using var player = await AtHome(motion: true);
        await OpenFinished(player);
        await player.Pass(1);
        var start = player.Frames.GameTime;
        // Six rows become five with the first claim, so left is the number of rows expected after
        // each touch.
        for (var left = 5; left > 1; left--)
        {
            await player.Touch(player.DrillRows[1]);
            if (left == 3) await player.Film("claims", 0.3, pictures: 2);
            await player.Until(() => player.DrillRows.Count == left && !player.DrillRows[1].Classes.Contains("intro"), "claim it");
        }
        Assert.InRange(player.Frames.GameTime - start, 0, 4);
        // Afterwards the bar and the coins must still catch up with what the service and the
        // server hold.
        await player.Until(() => player.WeekBar.ShownPoints == player.Drills.WeeklyChallengeData!.WeeklyGoalPoints, "see the points");
        await player.Until(() => Books.Differences(player).Count == 0, "see all coins");
    }

    [AvaloniaFact]
    public async Task Whoever_claims_quickly_from_top_to_bottom_stays_with_the_drills()
    {
        await using var player = await AtHome();
        await OpenFinished(player, drills: 4);
        // The places are fixed before the first click, since rows move up as others are claimed. A
        // later click can therefore fall on the one unfinished drill, which must not lead the
        // player away.
        foreach (var place in player.DrillRows.Skip(1).Take(4).Select(player.Middle).ToList())
        {
            player.Click(place);
            await player.Pass(0.3);
        }
        await player.Pass(1);
        // Six rows less two claims leave four: not every one of the four hurried clicks has
        // claimed a drill.
        Assert.Equal((EGameState.DailyDrills, 4), (player.State, player.DrillRows.Count));
    }

    [AvaloniaFact]
    public async Task Who_has_claimed_his_only_finished_drill_can_go_to_an_open_one_at_once()
    {
        await using var player = await AtHome();
        await OpenFinished(player, drills: 1);
        await player.Touch(player.DrillRows[1]);
        await player.Until(() => player.DrillRows.Count == 5, "claim it");
        // The counterpart to the hurried clicks: with nothing left to claim, a click on an open
        // drill must work within a second. Only rows that lead to another state can prove it.
        player.Click(player.Middle(player.DrillRows.Skip(2).First(row => row.Destination is not (null or EGameState.DailyDrills))));
        await player.Until(() => player.State != EGameState.DailyDrills, "be led to it", seconds: 1);
    }

    [AvaloniaTheory]
    [InlineData(true)]
    [InlineData(false)]
    public async Task Enter_claims_one_drill_after_the_other(bool hasWalked)
    {
        await using var player = await AtHome();
        await OpenFinished(player);
        // Enter must claim whether the player has first moved to the button by keys or has just
        // opened the screen.
        await (hasWalked ? player.PressByKeys(Terms.Get("Common/Claim")) : player.Keys(Key.Enter));
        for (var left = 5; left > 2; left--)
        {
            // The first press has already claimed one, so five rows are expected at the start;
            // focus must pass to the next drill by itself for Enter to go on.
            await player.Until(() => player.DrillRows.Count == left, "claim it", seconds: 5);
            await player.Pass(1);
            await player.Keys(Key.Enter);
        }
    }

    [AvaloniaFact]
    public async Task A_claim_that_was_on_its_way_when_the_player_came_back_is_shown()
    {
        await using var player = await AtHome();
        await OpenFinished(player);
        // Stays slow to the end of the test, so the claim is still unanswered when the screen is
        // opened again. All six rows must be there at first, and the fifth drill less only once
        // the answer has come.
        using var line = player.Line.Slow(3, "redeemRewardBundle");
        await player.Touch(player.DrillRows[1]);
        await player.While(player.Go(EGameState.MainMenu));
        await player.OpenDrills();
        Assert.Equal(6, player.DrillRows.Count);
        await player.Until(() => player.DrillRows.Count == 5 && player.WeekBar.ShownPoints > 0, "see what was claimed", seconds: 10);
    }

    [AvaloniaFact]
    public async Task A_pack_that_was_won_is_told_as_a_bought_one_is()
    {
        await using var player = await AtHome();
        await player.DealWholePool();
        // Only the drill for cards is kept, so no other one can raise the awaited toast.
        await player.Change(club => club.Drills.Tasks.RemoveAll(task => task.Drill.Objective != Objective.Cards));
        await player.FetchDrills();
        await player.Pass(5);
        await player.Change(club => player.Server!.Get<RewardGiver>().Promise(club, BundleKind.TrackTask, "won", new Reward("CARD_PACK", "bronze_five")));
        var rewards = player.Get<RewardsService>();
        // The game must have heard of the bundle that was just promised on the server before it
        // can claim it by its id.
        await player.While(rewards.UpdatePendingRewards());
        await player.While(rewards.ClaimReward(player.Stored.Bundles.Single(bundle => bundle.Source == "won").Id, Showing.Nothing));
        // The won bronze_five brings 3 cards, the same progress as the bought one in the shop
        // test.
        await player.Until(() => player.DrillToast?.TaskData.Progress == 3, "be told of the cards", seconds: 10);
    }

    [AvaloniaFact]
    public async Task A_drill_can_be_claimed_after_an_early_press_and_after_a_refusal()
    {
        await using var player = await AtHome();
        // The new drill is put first, so it is found at row 1, and the day now has six drills and
        // seven rows.
        await player.Change(club => club.Drills.Tasks = [new(new("Obj_PlayFriendMatches", Target: 1, Coins: 70, Points: 10)), .. club.Drills.Tasks]);
        await player.FetchDrills();
        await player.OpenDrills();
        // The drill is not finished yet; this early press must not spoil the claim that follows.
        await player.Touch(player.DrillRows[1]);
        await player.FinishDrills(1);
        await player.FetchDrills();
        await player.Pass(1);
        Assert.Null(player.DrillToast);

        var coins = player.Money.Coins;
        // Announced before the refusal, as the failed claim reports an error.
        player.ExpectError("failed [Backend error]");
        using (player.Line.Refuse(Redeem)) await player.ClaimDrill();
        // A refusal must leave everything as it was: seven rows, no points and the same coins.
        Assert.Equal((7, 0, coins), (player.DrillRows.Count, player.WeekBar.ShownPoints, player.Money.Coins));
        await player.ClaimDrill();
        Assert.Equal((6, coins + 70), (player.DrillRows.Count, player.Money.Coins));
    }

    [AvaloniaFact]
    public async Task A_link_leads_to_drills_that_failed_to_come_and_midnight_deals_new_ones_before_the_eyes()
    {
        await using var player = Journey.Start(prepare: server => server.Switches.Drills = true);
        // The drills fail from before the sign-in, so home has no tile and the link finds the
        // screen without data.
        using (player.Line.Refuse(Fetch))
        {
            await player.SignIn();
            await player.Pass(1);
            Assert.Empty(player.Seen<HomeDailyDrillsWidget>());
            player.OpenLink("tessaroll://daily-drills");
            await player.See(Terms.Get("DailyDrillsMenu/Missing"));
            player.Picture("missing");
        }
        await player.HaveWeekPoints(30);
        // 35.9 hours now and 0.1 later make 36, which end both the day and the week, as the bar
        // then falls from 30 to 0. In between, the timer is in its last minutes.
        await player.Skip(TimeSpan.FromHours(35.9));
        await player.Keys(Key.Enter);
        await player.Until(() => player.DrillRows.Count == 6, "see the drills");
        // The link has to be used up once the drills are there.
        Assert.False(player.Get<DeepLinkService>().IsDeepLink);
        Assert.Equal(30, player.WeekBar.ShownPoints);
        Assert.Single(player.Seen<TimerPanel>(), timer => timer.Classes.Contains("low"));
        player.Picture("last minutes");

        // The id tells a new deal apart from the old one, because the number of rows stays the
        // same.
        var first = player.DrillRows[1].TaskData.Id;
        await player.Skip(TimeSpan.FromHours(0.1));
        await player.Until(() => player.DrillRows[1].TaskData.Id != first, "see the new day", seconds: 5);
        Assert.Equal(0, player.WeekBar.ShownPoints);
        Assert.DoesNotContain(player.Seen<TimerPanel>(), timer => timer.Classes.Contains("low"));
    }

    [AvaloniaFact]
    public async Task A_drill_that_goes_on_while_an_older_answer_is_on_its_way_is_told_too()
    {
        await using var player = await AtHome();
        await player.DealWholePool();
        await player.FetchDrills();
        using (player.Line.Hold(Fetch))
        {
            player.Get<Bus>().Publish(new MatchEndedAnalyticEvent());
            await player.Pass(2.5);
            await player.FinishDrills(1);
            // The drill was finished after the held request had gone out, so this second event
            // must lead to another request and may not be dropped because one is running.
            player.Get<Bus>().Publish(new MatchEndedAnalyticEvent());
            await player.Pass(0.1);
        }
        await player.Until(() => player.DrillToast != null, "be told", seconds: 10);
    }

    /// <summary>
    /// Counts requests on the line: one match asks three times on the bus but fetches once, and two
    /// forced calls at the same time also share one fetch.
    /// </summary>
    [AvaloniaFact]
    public async Task Requests_are_merged_and_a_player_who_has_left_is_forgotten()
    {
        await using var player = await AtHome();
        await player.DealWholePool();
        await player.FetchDrills();
        var (bus, drills, asked) = (player.Get<Bus>(), player.Drills, player.Line.Count(Fetch));
        var requests = player.Hear<DailyDrillsService.RequestDataUpdateEvent>();
        bus.Publish(new MatchEndedAnalyticEvent());
        await player.Pass(1.9);
        // Shortly before the pause of merging ends, the three requests are heard but nothing has
        // been sent.
        Assert.Equal((3, asked), (requests.Count, player.Line.Count(Fetch)));
        await player.Pass(3);
        // Without force the fresh data is used, so the count stays at one more than before.
        await player.While(drills.GetLatest(forceUpdate: false, doAutoClaimReward: false));
        Assert.Equal(asked + 1, player.Line.Count(Fetch));

        // Declared outside so that it is awaited after the hold has ended; inside, its answer
        // could not come.
        Task late;
        using (player.Line.Hold(Fetch))
        {
            late = Task.WhenAll(drills.GetLatest(forceUpdate: true, doAutoClaimReward: false), drills.GetLatest(forceUpdate: true, doAutoClaimReward: false));
            await player.Pass(0.2);
            // The player leaves while the answer is held. When it comes, it must not fill the
            // service again.
            bus.Publish(new LogOutEvent());
        }
        await player.While(late);
        bus.Publish(new MatchEndedAnalyticEvent());
        await player.Skip(TimeSpan.FromDays(1));
        await player.Rest(15);
        // Neither another match nor a new day makes the service ask after the logout: still three
        // requests, and two fetches in all.
        Assert.Equal((false, null, 3, asked + 2), (drills.FirstLoadCompleted, drills.UserDailyDrills, requests.Count, player.Line.Count(Fetch)));
    }

    [AvaloniaFact]
    public async Task A_drill_that_the_days_end_pays_while_the_player_claims_it_brings_no_complaint()
    {
        await using var player = await AtHome();
        await player.FinishDrills(2);
        await player.FetchDrills();
        await player.OpenDrills();
        // One second before the end, so that with an answer delayed by 1.5 the day ends while the
        // claim is under way.
        await player.Skip(player.Drills.UserDailyDrills!.ExpiryTime!.Value - player.Now.UtcDateTime - TimeSpan.FromSeconds(1));
        player.ExpectError("ClaimDailyDrillsTask");
        using (player.Line.Slow(1.5, Redeem))
        {
            player.Click(player.Middle(player.DrillRows.First(row => row.TaskData.Status == DDStatusEnum.COMPLETED)));
            await player.Until(() => player.Drills.HasAutoRedeemedBundles, "be paid");
            // The condition also checks for the error message each time it is asked, so one that
            // only flashes up would be caught.
            await player.Until(() =>
            {
                Assert.False(player.Sees(Terms.Get("MarketMenu/GeneralError")));
                return !player.Seen<DailyDrillsPanel>().Single().IsBusy;
            }, "have an answer");
        }
        await player.Pass(3);
        Assert.False(player.Sees(Terms.Get("MarketMenu/GeneralError")));
        Assert.Empty(Books.Differences(player));
    }

    [AvaloniaFact]
    public async Task Who_has_the_drills_open_at_the_days_end_sees_what_it_pays()
    {
        // Skips a Sunday, after which the bar would start at 0 again and could not be compared
        // with the points before.
        await using var player = await AtHome();
        // the next day is the same week's
        if (player.Now.DayOfWeek == DayOfWeek.Sunday) await player.Skip(TimeSpan.FromDays(1));
        await player.FetchDrills();
        await player.OpenDrills();
        await player.FinishDrills(1);
        await player.FetchDrills();
        // Taken before the day ends, because the new deal replaces these tasks.
        var (drill, points) = (player.Stored.Drills.Tasks[0].Drill, player.WeekBar.ShownPoints);
        await player.Skip(player.Drills.UserDailyDrills!.ExpiryTime!.Value - player.Now.UtcDateTime);
        var shown = await player.TakeRewardsUntil(() => player.WeekBar.ShownPoints > points);
        Assert.Contains($"+ {drill.Coins}", shown);
        // The points come on top of the old ones, and once shown, the bundles no longer count as
        // waiting.
        Assert.Equal((points + drill.Points, false), (player.WeekBar.ShownPoints, player.Drills.HasAutoRedeemedBundles));
    }

    [AvaloniaFact]
    public async Task What_several_nights_have_paid_is_shown_at_once_although_a_bundle_was_empty_and_the_game_was_closed()
    {
        // Both journeys use this folder, so the second finds what the first has kept.
        var folder = Directory.CreateTempSubdirectory("velmora-");
        await using (var player = await AtHome(folder: folder.FullName))
        {
            // The paid bundles below are made up by the test and the server does not book them, so
            // their sum is given by hand: 70 + 7 + 300 = 377.
            await player.Change(club => club.Earn("COINS", 377));
            // The first bundle has no rewards and must not stop those after it from being kept.
            await Night(player, new { bundleId = "a", redeemedRewards = Array.Empty<object>() }, Paid("b", 70), Paid("c", 7));
            await Night(player, Paid("d", 300));
            await player.Pass(3);
            Assert.Empty(Books.Differences(player));
        }
        await using (var player = Journey.Start(folder.FullName, prepare: server => server.Switches.Drills = true))
        {
            await player.SeeHome();
            await player.OpenDrills();
            // One sum for both nights is expected, shown by a game that was started anew.
            Assert.Contains("+ 377", await player.TakeRewardsUntil(() => !player.Drills.HasAutoRedeemedBundles));
        }
        folder.Delete(recursive: true);

        static async Task Night(Journey player, params object[] paid)
        {
            // Answers one request only, so each night has its own bundles.
            player.Line.Answer("autoClaimRewardBundles", new { data = new { user = new { autoClaimRewardBundles = paid } } }, times: 1);
            await player.While(player.Drills.AutoClaimExpiredRewardsAsync());
        }

        static object Paid(string id, int coins) =>
            new { bundleId = id, redeemedRewards = new[] { new { id = $"{id}/0", bundleId = id, rewardKind = "COINS", redeemedRewardValue = new { value = coins } } } };
    }

    [AvaloniaFact]
    public async Task Another_server_may_have_a_special_week_boosters_and_days_without_an_end()
    {
        await using var player = await AtHome();
        // Holding 20 of this booster makes the drill that pays it unavailable, while the one with
        // the other booster stays open. The wallet has to be refreshed for the game to know.
        await player.Change(club => club.Wallet["STAMINA_REFILL_BOOSTER"] = 20);
        await player.While(player.Get<PlayerManager>().RefreshPlayerWallet());
        object[] tasks = [Step("a", "STAMINA_REFILL_BOOSTER", new { value = 1 }), Step("b", "INJURY_HEAL_BOOSTER", new { value = 1 })];
        using (Serve("ACTIVE"))
        {
            await player.FetchDrills();
            await player.OpenDrills();
        }
        await player.See("This week: Weekly five");
        // Row 0 is the day, and the two served drills follow.
        Assert.Equal([false, true, false], player.DrillRows.Select(row => row.TaskData.IsNotAvailable));
        // The served day has no end, so there is nothing to count down.
        Assert.Empty(player.Seen<TimerPanel>());

        // when such a day is over, the game asks for the next until it has come
        using (Serve("CLAIMED"))
        {
            await player.FetchDrills();
            await player.Rest(60);
            // As long as the claimed day is served, the rows stay; once the real answers are back,
            // the six usual rows come without any action of the player.
            Assert.Equal(3, player.DrillRows.Count);
        }
        await player.Rest(60);
        Assert.Equal(6, player.DrillRows.Count);

        static object Step(string id, string rewardKind, object rewardValue) =>
            new { id, objectiveType = Objective.Goals, target = 3, rewards = new[] { new { rewardKind, rewardValue } } };

        // Answers the fetch with the two tasks above and a special week until disposed of.
        IDisposable Serve(string status)
        {
            var week = new { rewardTrackType = "SpecialWeeklyChallenges", tasks = new[] { Step("w", "CARD_PACK", new { name = "weekly_five" }) } };
            return player.Line.Answer(Fetch, new { data = new { rewardTracks = new { userDailyDrills = new { status, tasks }, userWeeklyGoals = week } } });
        }
    }

    [AvaloniaFact]
    public async Task The_week_gives_way_to_another_banner_and_to_the_partner_event()
    {
        await using var player = await AtHome();
        await player.HaveWeekPoints(50);
        await player.FinishDrills(1);
        await player.FetchDrills();
        // Claimed by the service and not on screen. The 10 points lift 50 to 60, so the
        // milestone's reward is waiting when home shows it.
        await player.While(player.Drills.ClaimDailyDrillsTask(player.Drills.DailyDrillsTasks[1].Id, null, isNotAvailable: true));
        await player.Pass(6);
        // While the week's widget is shown, it alone carries the dot for the waiting milestone.
        Assert.Equal((true, true, false), (player.Seen<HomeWeeklyChallengeWidget>().Single().IsBig, HasDot<HomeWeeklyChallengeWidget>(player), HasDot<HomeDailyDrillsWidget>(player)));
        await player.See("60/270");

        var home = await player.Find<HomeView>();
        // A second child among the banners makes the week's widget give up its big form.
        home.FindControl<Panel>("Banners")!.Children.Add(new Panel());
        await Rearrange();
        Assert.Equal((false, false), (player.Seen<HomeWeeklyChallengeWidget>().Single().IsBig, HasDot<HomeDailyDrillsWidget>(player)));
        player.Picture("small");

        // With this height and the event's widget active, there is no room left for the week, and
        // its dot passes to the drills.
        home.MinViewportHeightFor5Widgets = 2400;
        home.FindControl<HomeWidget>("LeaderboardEventWidget")!.IsActive = true;
        await Rearrange();
        Assert.Empty(player.Seen<HomeWeeklyChallengeWidget>());
        Assert.True(HasDot<HomeDailyDrillsWidget>(player));

        // The panel is filled by hand with the week's data; a touch on it must lead to the drills,
        // where the 600 of the milestone are paid at last.
        var panel = home.Cover<MainMenuWeeklyChallengePanel>();
        panel.VerticalAlignment = Avalonia.Layout.VerticalAlignment.Center;
        panel.Init(player.Drills.WeeklyChallengeData!, player.Drills);
        await player.See("1/5 drills");
        player.Picture("panel");
        await player.Touch(panel);
        await player.Reach(EGameState.DailyDrills);
        Assert.Contains("+ 600", await player.TakeRewardsUntil(() => true));

        // Home arranges its widgets anew when this event is published, so each change above has to
        // be followed by it.
        async Task Rearrange()
        {
            player.Get<Bus>().Publish(new OnContainerUpdateRequested());
            await player.Pass(1);
        }
    }

    /// <summary>
    /// Expects exactly one widget of the type on screen and throws otherwise, so false means that
    /// it is there without a dot.
    /// </summary>
    static bool HasDot<T>(Journey player) where T : HomeWidget => player.Seen<T>().Single().FindControl<Border>("News")!.IsVisible;

    /// <summary>So many of the day's drills wait to be claimed.</summary>
    static async Task OpenFinished(Journey player, int drills = 5)
    {
        // Finished on the server first and then fetched, so the screen opens with the drills
        // ready. The long pause lets what home tells about them pass.
        await player.FinishDrills(drills);
        await player.FetchDrills();
        await player.Pass(12);
        await player.OpenDrills();
    }

    /// <summary>
    /// Returns only after the first drills have arrived, as tests read player.Drills at once. The
    /// caller's name becomes the journey's unless another is given, and the caller disposes of it.
    /// </summary>
    static async Task<Journey> AtHome(string language = "en", bool motion = false, string? folder = null, [CallerMemberName] string name = "")
    {
        var player = Journey.Start(folder, name: name, language: language, motion: motion, prepare: server => server.Switches.Drills = true);
        await player.SignIn();
        await player.Until(() => player.Drills.FirstLoadCompleted, "get the drills");
        return player;
    }
}
