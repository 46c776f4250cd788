using Avalonia.Controls;
using Avalonia.Headless.XUnit;
using Avalonia.Input;
using Velmora.Server.Rewards;
using Step = Velmora.Game.Rewards.ClubProgressionRewardUI;

namespace Velmora.Tests;

public class PrestigeJourneys
{
    const int England = 0, France = 1;
    const string Redeem = "redeemRewardBundle";

    [AvaloniaFact]
    public async Task Rewards_that_are_reached_are_claimed_one_at_a_time()
    {
        await using var player = Journey.Start(motion: true);
        await OpenRewards(player, points: 35);
        List<LeaguePrestigeRewardClaimedAnalyticEvent> told = [];
        using var listening = player.Get<Bus>().Subscribe<LeaguePrestigeRewardClaimedAnalyticEvent>(told.Add);
        var coins = Coins(player);
        player.Picture("track", large: true);
        Assert.Equal([Step.State.Claimable, Step.State.Claimable, Step.State.Locked], [StateAt(player, 10), StateAt(player, 25), StateAt(player, 45)]);

        using (player.Line.Hold(Redeem))
        {
            await Claim(player, 10);
            await Claim(player, 25);
            await player.Keys(Key.Escape);
            await player.Until(() => StateAt(player, 10) == Step.State.Claimed, "claim the coins");
        }
        await player.Film("coins", seconds: 1.2, pictures: 4);
        await player.Until(() => Coins(player) == coins + 400, "get the coins");
        Assert.Equal([new("League_England", 1, 1, "400 COINS")], told);

        await player.Keys(Key.Enter);
        await player.OpenPack();
        await player.Pass(2);
        await player.Keys(Key.Escape);
        await player.Until(() => told.Count == 2, "get the pack");
        await player.Pass(1);
        player.Picture("claimed");
        Assert.False(player.CanPress("Claim") || LeagueService.HasUnclaimedPrestigeRewards(player.Leagues.CurrentLeague));
        await player.Keys(Key.Escape);
        await player.Until(() => player.CanPress("Next tier"), "be back at the squad");
        Assert.True(player.Get<BarsService>().TopBarVisibility.Value);
    }

    [AvaloniaFact]
    public async Task Homes_dot_stands_on_the_way_to_the_reward()
    {
        await using var player = Journey.Start();
        await Enter(player, points: 12);
        var waiting = player.Leagues.CurrentLeague!.LeagueRewards[0].RewardId;
        await player.Change(club => club.Bundles.RemoveAll(bundle => bundle.Source != waiting));
        await player.While(player.Go(EGameState.MainMenu));
        var dot = await player.Find<Border>(dot => dot.Name == "PrestigeNotification");
        await player.Pass(1);
        player.Picture();
        await player.Touch(dot);
        await player.Press(Terms.Get("Leagues/Menu/Prestige"));
        await player.Find<LeagueRewardsView>();
    }

    [AvaloniaFact]
    public async Task Page_keys_move_the_track_also_when_the_focus_is_in_it()
    {
        await using var player = Journey.Start();
        await OpenRewards(player, points: 12);
        var track = await player.Find<ScrollArea>(area => area.ScrollBarMaximum.Y > 0);
        while (!track.IsKeyboardFocusWithin) await player.Keys(Key.Tab);
        await player.Keys(Key.PageUp, Key.PageUp, Key.PageUp);
        await player.Until(() => track.Offset.Y == 0, "climb to the last step");
    }

    [AvaloniaTheory]
    [InlineData("refused", Step.State.Claimable)]
    [InlineData("unlisted", Step.State.Claimable)]
    [InlineData("answer lost", Step.State.Claimed)]
    public async Task A_claim_that_fails_is_offered_again_and_pays_once(string trouble, Step.State after)
    {
        await using var player = Journey.Start(name: $"Prestige {trouble}");
        var view = await OpenRewards(player, points: 12);
        var coins = Coins(player);
        using (trouble switch { "refused" => player.Line.Refuse(Redeem), "unlisted" => player.Line.Refuse("pendingRewardBundles"), _ => player.Line.LoseAnswer(Redeem) })
        {
            await Claim(player, 10);
            await player.See(Terms.Get("MarketMenu/GeneralError"), seconds: 120);
            await player.Until(() => !view.IsClaimingReward, "end the claim");
        }
        Assert.Equal(after, StateAt(player, 10));
        if (after == Step.State.Claimable) await Claim(player, 10);
        await player.Until(() => Coins(player) == coins + 400, "get the coins");
    }

    [AvaloniaFact]
    public async Task With_the_server_gone_a_claim_ends_at_home_and_the_reward_still_waits()
    {
        await using var player = Journey.Start();
        var view = await OpenRewards(player, points: 12);
        player.ExpectError("Failed to fetch reward tracks");
        using (player.Line.Cut())
        {
            await Claim(player, 10);
            await player.See(Terms.Get("Popups/ErrorDesc"), seconds: 120);
            await player.Until(() => !view.IsClaimingReward, "end the claim");
        }
        await player.Press("Ok");
        await player.SeeHome();
        await player.See("Shop");
        Assert.True(player.Get<BarsService>().TopBarVisibility.Value && LeagueService.HasUnclaimedPrestigeRewards(player.Leagues.CurrentLeague));
    }

    [AvaloniaFact]
    public async Task A_track_without_steps_says_so_and_can_be_left()
    {
        await using var player = Journey.Start();
        await OpenRewards(player, points: 0, steps => Task.Run(steps.Clear));
        await player.See(Terms.Get("Common/Empty"));
        player.Picture();
        await player.Keys(Key.Escape);
        await player.Until(() => player.CanPress("Next tier"), "be back at the squad");
    }

    [AvaloniaFact]
    public async Task Beyond_the_last_step_all_is_reached_and_the_track_opens_at_its_top()
    {
        await using var player = Journey.Start(language: "de");
        await OpenRewards(player, points: 9000);
        Assert.Equal(Step.State.Claimable, StateAt(player, player.Leagues.CurrentLeague!.LeagueRewards[^1].PointRequired));
        player.Picture();
        await player.Press("OpenTooltip");
        await player.See("Es sinkt nie");
        player.Picture("tooltip");
    }

    [AvaloniaTheory]
    [InlineData("Leagues/BTN/GoToLeague", true)]
    [InlineData("Leagues/BTN/StayInLeague", false)]
    public async Task A_reward_that_opens_a_league_lets_the_player_choose_once_the_game_knows_it(string choice, bool goesThere)
    {
        await using var player = Journey.Start(name: $"PrestigeLeague{goesThere}");
        await OpenRewards(player, points: 10, async steps =>
        {
            await player.Win(BundleKind.TrackTask, "key", (RewardKind.League, France));
            steps[0] = steps[0] with { RewardId = "key", Rewards = [new() { RewardKind = RewardKinds.LeagueUnlock, RewardValue = { Value = France } }] };
        });
        List<LeagueSeasonEndedEvent> ends = [];
        using var listening = player.Get<Bus>().Subscribe<LeagueSeasonEndedEvent>(ends.Add);
        player.Picture("track");
        using (player.Line.Hold("unlockedUserLeagues"))
        {
            await Claim(player, 10);
            await player.See("New league open");
            await player.Pass(0.5);
            player.Picture("unlocked");
            await player.Press(Terms.Get(choice, ("0", Terms.Get("Leagues/Leagues_England"))), times: 2);
            await player.See("One moment");
            Assert.Empty(ends);
        }
        await player.Reach(EGameState.MainMenu);
        Assert.Equal([new(goesThere, false)], ends);
        Assert.NotNull(player.Leagues.GetLeagueProgression(France));
        await player.Until(() => !player.Seen<LeagueRewardsView>().Any(), "leave the rewards");
    }

    [AvaloniaTheory]
    [InlineData(0, 9, true, false)]
    [InlineData(0, 10, false, false)]
    [InlineData(0, 10, true, true)]
    [InlineData(405, 420, true, false)]
    public async Task A_bar_that_gets_full_opens_the_rewards_when_it_may(int before, int points, bool allowRedirect, bool opens)
    {
        await using var player = Journey.Start(name: $"PrestigeGain{points}{allowRedirect}");
        await Enter(player, before);
        player.Seen<LeagueSquadReputationPanel>().Single().StartIncrement(points, () => allowRedirect);
        await player.See($"{points} / {player.Leagues.GetCurrentActiveLeagueRewardRequiredPoint()}");
        await player.Pass(1);
        if (opens) await player.Find<LeagueRewardsView>();
        else Assert.Empty(player.Seen<LeagueRewardsView>());
    }

    [AvaloniaFact]
    public async Task The_rewards_stay_shut_while_the_league_is_being_left()
    {
        await using var player = Journey.Start();
        await Enter(player, points: 0);
        var panel = player.Seen<LeagueSquadReputationPanel>().Single();
        using (player.Line.Hold("getSquad"))
        {
            Detached.Run(() => player.Go(EGameState.ClubProgression));
            await player.While(panel.OpenLeagueRewardsView(fromSeason: false));
            Assert.Empty(player.Seen<LeagueRewardsView>());
        }
        await player.Find<ClubProgressionView>();
    }

    [AvaloniaFact]
    public async Task The_tooltip_of_a_tiers_key_shows_its_crest_and_goes_at_a_key()
    {
        await using var player = Journey.Start();
        await Enter(player, points: 0);
        var key = player.Leagues.GetTierConfig(0)!.SeasonRewards.Single(reward => reward.UnlockedTierId >= 0);
        player.Get<Bus>().Publish(new LeagueSeasonRewardTrackElement.Clicked(key));
        await player.See("At 12 pts");
        Assert.Contains(player.Seen<LeagueTierIcon>(), crest => crest is { ShowsKey: true, TierNumber: 2 });
        player.Picture();
        await player.Keys(Key.Escape);
        Assert.Equal((false, EGameState.QuickMatch), (player.Sees("At 12 pts"), player.State));
    }

    [Theory]
    [InlineData(0, -1, new[] { 0.0, 0, 0, 0 })]
    [InlineData(20, 1, new[] { 1.0, 1, 0, 0 })]
    [InlineData(30, 1, new[] { 1, 1, 0.5, 0 })]
    [InlineData(100, 3, new[] { 1.0, 1, 1, 1 })]
    public void The_track_is_filled_as_far_as_the_points_reach(int points, int reached, double[] fills)
    {
        var track = new PrestigeTrack([.. new[] { (0, 10), (10, 20), (20, 40), (40, 80) }.Select(step => new LeagueRewardConfig("", step.Item1, points, step.Item2, []))]);
        Assert.Equal(reached, track.ReachedIndex);
        Assert.Equal(fills, Enumerable.Range(0, 4).Select(track.ProgressTo));
    }

    static async Task Enter(Journey player, int points)
    {
        await player.SignIn();
        await player.KnowLeagues();
        await player.ScoreInLeague(England, points);
        await player.While(player.Leagues.FetchRewardTracks());
        await player.EnterLeague();
        await player.Until(() => player.CanPress(Terms.Get("Leagues/Menu/Prestige")), "see the league's squad");
    }

    internal static async Task<LeagueRewardsView> OpenRewards(Journey player, int points, Func<List<LeagueRewardConfig>, Task>? change = null)
    {
        await Enter(player, points);
        await (change?.Invoke(player.Leagues.CurrentLeague!.LeagueRewards) ?? Task.CompletedTask);
        await player.Press(Terms.Get("Leagues/Menu/Prestige"));
        var view = await player.Find<LeagueRewardsView>(view => view.ViewState == EViewState.Opened);
        await player.Pass(0.2);
        return view;
    }

    static int Coins(Journey player) => player.Get<PlayerManager>().GetUserUserCurrency(CurrencyType.COINS);

    static Step At(Journey player, int points) => player.Seen<Step>().Single(step => step.FindControl<Amount>("Supporters")!.Text == DataUtil.ToAmountText(points));

    static Step.State StateAt(Journey player, int points) => At(player, points).CurrentState;

    static Task Claim(Journey player, int points) => player.Touch(At(player, points).FindControl<Button>("Claim")!);
}
