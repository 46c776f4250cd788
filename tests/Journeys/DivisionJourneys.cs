/*
 * Drives the game headlessly through the division ladder: the locked entrance, the dots that lead
 * to a reward, claims, popups and the ways in and out of the squad. Most tests go through
 * AtTheLadder, which signs in, sets the division points and opens the list of tiers; the others
 * start a Journey themselves. A test then touches the Collect button of a tier found by Tier and
 * compares what the screen shows with the stored wallet, the preferences and the game state.
 * Points have to be set before the divisions are opened, and amounts read before the claim they
 * are compared with.
 */
using Avalonia.Controls;
using Avalonia.Headless.XUnit;
using Avalonia.Input;
using Avalonia.VisualTree;

namespace Velmora.Tests;

public class DivisionJourneys
{
    /// <summary>
    /// One walk in two languages: locked at first, then a win that crosses the line, then the dots
    /// followed to the reward and gone once it is collected.
    /// </summary>
    [AvaloniaTheory]
    [InlineData("en")]
    [InlineData("de")]
    public async Task A_won_match_crosses_a_tier_and_the_dots_lead_to_its_reward(string language)
    {
        await using var player = Journey.Start(consent: true, name: $"TierCrossed-{language}", language: language);
        await player.SignIn();
        await player.Press("Divisions");
        // A press on the locked tile only gives a hint, so the state must still be MainMenu
        // afterwards and the ladder must be missing from the More menu.
        await player.See(Terms.Get("GlobalRankingMenu/Locked_Hint"));
        await player.Pass(0.4);
        player.Picture("locked");
        Assert.Equal(EGameState.MainMenu, player.State);
        Assert.False(await IsInMenu());

        // With 19 points the player stands one short of Bronze I, so any win that brings at least
        // one point crosses to 20. The single arranged goal makes the match a win.
        await player.Change(club => (club.Supporters, club.DivisionPoints) = (130, 19));
        player.Arrange([new(Velmora.Server.Matches.Engine.MomentKind.Goal)], []);
        await player.StartMatch();
        await player.FinishMatch();
        await player.Go(EGameState.MainMenu);
        await player.Until(() => HasDot<HomeVersusWidget>(player), "see the tile's dot");
        await player.Pass(2);
        player.Picture("home");
        Assert.True(await IsInMenu());

        await player.Press("Divisions");
        await player.Until(() => HasDot<SquadDivisionPanel>(player), "see the squad's dot");
        // The record must hold the level event exactly once by now, though both the home screen
        // and the squad have shown the new tier.
        Assert.Single(await player.RecordNames("attribution"), "qel_level_achieved");
        Assert.Equal("Division", player.Get<SquadService>().GetSquadEntryPointName());
        await player.Press("DivisionRewards");
        var tier = await Tier(player, "Bronze I");
        player.Picture("ladder", large: language == "en");
        // Read before the touch, because the later check expects exactly this amount plus 300.
        var coins = player.Stored.Amount("COINS");
        await player.Touch(Collect(tier));
        await player.Press("Continue");
        await player.Until(() => tier.Classes.Contains("collected"), "see the tick");
        Assert.Equal(coins + 300, player.Stored.Amount("COINS"));
        // A lower bound is enough, as the win may bring more than the one point that was missing
        // from 19.
        Assert.True(player.Get<PreferenceStore>().GetInt(DivisionGameState.SeenPointsKey) >= 20);

        Assert.False(player.Get<PreferenceStore>().Has("ALREADY_RATED"));
        // The way back runs from the ladder to the squad and then home, and the dot must be gone
        // at both stops now that nothing is left to collect.
        await player.Keys(Key.Escape);
        await player.Find<SquadDivisionPanel>();
        Assert.False(HasDot<SquadDivisionPanel>(player));
        await player.Press("DivisionsClose");
        await player.Find<HomeVersusWidget>();
        await player.Pass(1);
        Assert.False(HasDot<HomeVersusWidget>(player));
        Assert.Empty(Books.Differences(player));

        // Opens the More menu, looks whether Ladder can be pressed and closes the menu again, so
        // the caller is back where it was. The pauses let the menu come and go.
        async Task<bool> IsInMenu()
        {
            await player.Press("More");
            await player.Pass(0.5);
            var isThere = player.CanPress("Ladder");
            await player.Keys(Key.Escape);
            await player.Pass(0.5);
            return isThere;
        }
    }

    /// <summary>
    /// The first claim is refused and must leave the tier collectable, so that the same button
    /// succeeds once the line is free again.
    /// </summary>
    [AvaloniaFact]
    public async Task The_last_tier_pays_its_pack_also_after_a_claim_that_failed()
    {
        await using var player = await AtTheLadder(points: 2500);
        var tier = await Tier(player, "Prestige I");
        player.Picture();
        using (player.Line.Refuse("redeemRewardBundle"))
        {
            await player.Touch(Collect(tier));
            await player.See(Terms.Get("MarketMenu/GeneralError"));
            // Gives the error time to go before the button is touched again.
            await player.Pass(5);
        }
        await player.Touch(Collect(tier));
        await player.TakePack();
        await player.Until(() => tier.Classes.Contains("collected"), "see the tick");
        Assert.Equal(13, player.Stored.Bundles.Count(bundle => bundle.Kind == "TIER_PROGRESSION"));
        // What is remembered as seen is 2000, although the player has 2500 points.
        Assert.Equal(2000, player.Get<PreferenceStore>().GetInt(DivisionGameState.SeenPointsKey));
    }

    [AvaloniaFact]
    public async Task A_claim_begun_while_another_runs_does_not_take_its_popup_away()
    {
        await using var player = await AtTheLadder(points: 120);
        var (first, second) = (await Tier(player, "Bronze I"), await Tier(player, "Bronze II"));
        // Answers take 1 second here, so the second touch falls while the first claim still runs.
        // The pause of 2 below outlasts both answers, and the first popup must still stand; the
        // second, + 15, comes only after Continue.
        using (player.Line.Slow(1, "redeemRewardBundle"))
        {
            await player.Touch(Collect(first));
            await player.Touch(Collect(second));
            await player.See("+ 300");
            await player.Pass(2);
            Assert.True(player.Sees("+ 300"));
        }
        await player.Press("Continue");
        await player.See("+ 15");
        Assert.Contains("collected", first.Classes);
    }

    [AvaloniaFact]
    public async Task A_ladder_whose_list_of_rewards_fails_to_come_still_offers_them()
    {
        await using var player = await AtTheLadder(points: 20);
        // AtTheLadder has already loaded the rewards, so the ladder is left and entered anew to
        // make the request fail.
        await player.Keys(Key.Escape);
        await player.Find<SquadDivisionPanel>();
        using (player.Line.Refuse("pendingRewardBundles"))
        {
            await player.Press("DivisionRewards");
            // Tier waits until the Collect button is on top, which proves that the reward is
            // offered without the list.
            await Tier(player, "Bronze I");
        }
        var coins = player.Stored.Amount("COINS");
        await player.Touch(Collect(await Tier(player, "Bronze I")));
        await player.Until(() => player.Stored.Amount("COINS") == coins + 300, "get the coins");
    }

    [AvaloniaFact]
    public async Task A_claim_in_the_second_rank_of_bronze_asks_for_a_rating()
    {
        await using var player = await AtTheLadder(points: 90);
        player.Picture();
        await player.Touch(Collect(await Tier(player, "Bronze I")));
        await player.Press("Continue");
        // The rating is noticed by its preference key, which appears after the popup has been
        // closed with Continue.
        await player.Until(() => player.Get<PreferenceStore>().Has("ALREADY_RATED"), "be asked");
    }

    [AvaloniaFact]
    public async Task A_ladder_without_tiers_says_so_and_leads_back_to_the_squad()
    {
        await using var player = await AtTheLadder(points: 0);
        await player.Keys(Key.Escape);
        await player.Find<SquadDivisionPanel>();
        // The empty list is served only for the second entry; the first one, inside AtTheLadder,
        // had real tiers.
        using var empty = player.Line.Answer("tiers", new { data = new { init = new { tiers = Array.Empty<object>() } } });
        await player.Press("DivisionRewards");
        await player.See(Terms.Get("MarketMenu/GeneralError"));
        await player.Reach(EGameState.Squad);
        await player.See("Shop");
        // No empty container may stay behind, or later code would take the divisions as loaded.
        Assert.Null(player.Get<PlayerManager>().DivisionDataContainer);
    }

    /// <summary>
    /// The squad has a form with the division panel and one with tabs. Leaving the first by way of
    /// the shop must not bring its panel back when the squad is opened from home.
    /// </summary>
    [AvaloniaFact]
    public async Task Who_goes_to_the_shop_from_the_ladders_squad_later_finds_his_squad_with_its_tabs()
    {
        await using var player = Journey.Start();
        await player.SignIn();
        await player.While(player.Go(EGameState.Division));
        await player.Find<SquadDivisionPanel>();
        await player.While(player.Go(EGameState.Shop));
        await player.Press("Home");
        await player.SeeHome();
        await player.Press("Squad");
        await player.Find<SquadBuildingView>(squad => squad.IsOpen);
        await player.Pass(1);
        player.Picture();
        Assert.Empty(player.Seen<SquadDivisionPanel>());
        await player.Press("Home");
    }

    [AvaloniaFact]
    public async Task A_match_begun_while_the_divisions_load_has_no_tabs_over_it()
    {
        await using var player = Journey.Start();
        await player.SignIn();
        await player.Press("Squad");
        await player.Find<SquadBuildingView>();
        // the press on Play comes between the divisions and their squad
        var (bus, states) = (player.Get<Bus>(), player.Get<IGameStateService>());
        // Every change of state starts another one to PreMatch, detached so that the publisher
        // does not wait for it.
        using var hurry = bus.Subscribe<GameStateChangeEvent>(_ => Detached.Run(() => states.SetStateAsync(EGameState.PreMatch)));
        await player.While(player.Go(EGameState.Division));
        await player.Reach(EGameState.PreMatch);
        // Must end before the match goes on: the change to FirstHalf would otherwise send the game
        // back to PreMatch.
        hurry.Dispose();
        await player.Reach(EGameState.FirstHalf);
        Assert.False(player.Get<BarsService>().TabBarVisibility.Value);
    }

    [AvaloniaFact]
    public async Task The_popups_of_the_ladder_wait_for_their_button()
    {
        await using var player = await AtTheLadder(points: 0);
        player.Picture("start");
        var (view, claims) = (await player.Find<DivisionsSceneView>(), 0);
        await player.Keys(Key.PageUp, Key.Up, Key.PageUp);
        await player.Until(() => view.FindControl<ScrollArea>("Scroll")!.Offset.Y == 0, "climb to the top by keys");
        (string Text, Func<Task> Show)[] popups =
        [
            ("A new division", () => view.Open<DivisionUnlockedPopup>().Show("Gold")),
            (Terms.Get("GlobalRankingMenu/NewRank_Title"), () => view.Open<TierUnlockedPopup>().Show("I", "II", "Silver")),
            ("40 Gems", () => view.Open<ClaimRewardPopup>().Show("Gems", "40", RewardUtils.GetCurrencySprite(CurrencyType.GEMS), () => claims++)),
        ];
        foreach (var (text, show) in popups)
        {
            var shown = show();
            await player.See(text);
            await player.Pass(1);
            player.Picture(text.Replace(" ", ""));
            // After a second on screen the popup's task must still be open and no claim counted;
            // Enter is what completes it.
            Assert.Equal((false, 0), (shown.IsCompleted, claims));
            await player.Keys(Key.Enter);
            await player.While(shown);
        }
        Assert.Equal(1, claims);
        Assert.Empty(player.Seen<LadderPopup>());
    }

    [AvaloniaFact]
    public async Task Home_opens_with_the_new_rank_although_its_answer_is_slow()
    {
        await using var player = Journey.Start();
        await player.SignIn();
        await player.While(player.Go(EGameState.Squad));
        await player.Change(club => (club.Supporters, club.DivisionPoints) = (130, 95));
        // The answer is held back for 2 seconds, yet the title is read without waiting as soon as
        // home is reached. Home must therefore wait for the rank instead of showing the old one
        // first.
        using (player.Line.Slow(2, "userGlobalRanking")) await player.While(player.Go(EGameState.MainMenu));
        Assert.Equal("Bronze II", (await player.Find<HomeVersusWidget>()).FindControl<HomeTile>("Standing")!.Title);
    }

    /// <summary>
    /// A dot is a seen Border named News somewhere below a control of type T. It is false too when
    /// no such control is shown, so callers find the control first.
    /// </summary>
    static bool HasDot<T>(Journey player) where T : Control => player.Seen<Border>().Any(dot => dot.Name == "News" && dot.FindAncestorOfType<T>() != null);

    /// <summary>
    /// Waits for the named tier until its Collect button is uncovered, so that a touch right
    /// afterwards hits it.
    /// </summary>
    static Task<TierView> Tier(Journey player, string name) => player.Find<TierView>(tier => tier.Data.Tier.Name == name && player.IsOnTop(Collect(tier)));

    static Button Collect(TierView tier) => tier.FindControl<Button>("Collect")!;

    /// <summary>
    /// Goes straight to the Division state instead of pressing the home tile, so it needs no
    /// supporters. The journey takes the name of the calling test, and the caller must dispose of
    /// it.
    /// </summary>
    static async Task<Journey> AtTheLadder(int points, [System.Runtime.CompilerServices.CallerMemberName] string name = "")
    {
        var player = Journey.Start(name: name);
        await player.SignIn();
        await player.Change(club => club.DivisionPoints = points);
        await player.While(player.Go(EGameState.Division));
        await player.Press("DivisionRewards");
        await player.Find<TierView>();
        await player.Pass(0.5);
        return player;
    }
}
