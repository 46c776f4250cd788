/*
 * Plays the club-level reward road as a simulated player would, from the dot at home to claims
 * that succeed, fail or lose their answer. Tests that begin on the road go through AtTheRoad,
 * which signs in, sets the stored supporters, refreshes the services and opens the screen through
 * the menu. Step then looks up a cell by level and reward state, so it is both a lookup and a
 * check. Faults are laid on player.Line in using blocks and end with them. Results are compared
 * with player.Stored, which holds the server's side, as well as with what is on the screen.
 */
using Avalonia.Controls;
using Avalonia.Headless.XUnit;
using Avalonia.Input;
using static Velmora.Game.Rewards.ClubProgressionRewardUI.State;

namespace Velmora.Tests;

public class ClubJourneys
{
    [AvaloniaTheory]
    [InlineData("en")]
    [InlineData("de")]
    public async Task A_won_match_raises_the_club_and_its_dot_leads_to_the_reward(string language)
    {
        await using var player = Journey.Start(name: $"ClubRises-{language}", language: language);
        await player.SignIn();
        // The match must supply what is missing for level 2. Other tests here start at 12
        // supporters and find that step claimable at once, so 11 leaves the rise to the win.
        await player.Change(club => club.Supporters = 11);
        player.Arrange([new(Velmora.Server.Matches.Engine.MomentKind.Goal)], []);
        await player.StartMatch();
        await player.FinishMatch();
        await player.Go(EGameState.MainMenu);
        await player.Until(() => HasDot(player), "see the dot");
        player.Picture("dot", large: language == "en");

        await player.Touch(await player.Find<Border>(dot => dot.Name == "ClubNews"));
        await Step(player, 2, Claimable);
        player.Picture("road", large: language == "en");
        var coins = player.Stored.Amount("COINS");
        // The button is pressed twice on purpose. The coins may rise by 300 just once, which the
        // comparison with the amount read beforehand proves.
        await player.Press("Claim", times: 2);
        await Step(player, 2, Claimed);
        await player.Pass(3);
        Assert.Equal(coins + 300, player.Stored.Amount("COINS"));
        Assert.Empty(Books.Differences(player));

        await player.Press("Supporters");
        player.Picture("tooltip");
        // One Escape is for what the press on Supporters opened, the second leaves the road.
        await player.Keys(Key.Escape, Key.Escape);
        await player.Reach(EGameState.MainMenu);
        // Both must be false: the dot on the screen and the service's own flag, since either alone
        // could outlive the claim.
        Assert.False(HasDot(player) || player.Get<ClubProgressionService>().HasLevelUp());
    }

    [AvaloniaFact]
    public async Task A_claim_that_fails_can_be_tried_again_by_keys()
    {
        await using var player = await AtTheRoad(supporters: 12);
        // The refusal lasts as long as the block. The claim by keys comes after it and therefore
        // gets through.
        using (player.Line.Refuse("redeemRewardBundle"))
        {
            await player.Press("Claim");
            await player.See(Terms.Get("MarketMenu/GeneralError"));
            // A refused claim must leave the step claimable, otherwise there would be nothing to
            // try again.
            await Step(player, 2, Claimable);
        }
        (await Step(player, 2, Claimable)).Focus(NavigationMethod.Directional);
        await player.Pass(0.2);
        player.Picture("focus");
        await player.PressByKeys("Claim");
        // TrueForAll also holds for an empty list, so this waits until no club bundle is left,
        // whatever else the player owns.
        await player.Until(() => player.Stored.Bundles.TrueForAll(bundle => bundle.Kind != "CLUB_PROGRESSION"), "claim");
        await Step(player, 2, Claimed);
    }

    [AvaloniaFact]
    public async Task A_list_that_fails_to_come_ticks_no_reward_off()
    {
        await using var player = await AtTheRoad(supporters: 130);
        var cards = player.Stored.Cards.Count;
        // Only the list of pending rewards is refused here, not the claims. A missing list must
        // not be read as an empty one, which would make unclaimed steps look claimed.
        using (player.Line.Refuse("pendingRewardBundles"))
        {
            await player.Touch((await Step(player, 5, Claimable)).ClaimButton);
            await player.Pass(3);
            await player.Touch((await Step(player, 4, Claimable)).ClaimButton);
            await player.See(Terms.Get("MarketMenu/GeneralError"));
            // Step 5 was claimed before the error and keeps its tick, while step 4 must still be
            // claimable once the line works again.
            await Step(player, 5, Claimed);
        }
        await player.Touch((await Step(player, 4, Claimable)).ClaimButton);
        // The cards were counted before either claim, so the two steps together must bring exactly
        // five.
        await player.Until(() => player.Stored.Cards.Count == cards + 5, "get the pack");
    }

    [AvaloniaTheory]
    [InlineData("answer")]
    [InlineData("leagues")]
    [InlineData("answer and list")]
    public async Task A_league_that_opened_while_the_line_broke_waits_at_home(string lost)
    {
        await using var player = await AtTheRoad(supporters: 200, $"League opens, {lost} lost");
        if (lost == "leagues") player.ExpectError("Something went wrong when getting player progression");
        // The three cases break different places. "leagues" refuses the request for unlocked
        // leagues once, while the other two let the claim reach the server and lose its answer.
        // The second using adds a refused reward list for "answer and list"; for the other cases
        // it gets null, which a using statement accepts and ignores.
        using (lost == "leagues" ? player.Line.Refuse("unlockedUserLeagues", times: 1) : player.Line.LoseAnswer("redeemRewardBundle"))
        using (lost == "answer and list" ? player.Line.Refuse("pendingRewardBundles") : null)
        {
            await player.Touch((await Step(player, 6, Claimable)).ClaimButton);
            await player.Pass(5);
        }
        await player.Keys(Key.Escape);
        await player.HurryUntil(() => player.State == EGameState.MainMenu, "come home");
        await player.Find<HomeLeagueSelector>(selector => selector.Snapped?.LeagueConfig.Id == 1);
        await player.See("League eleven");
    }

    [AvaloniaFact]
    public async Task A_booster_that_has_no_room_to_fly_to_is_told_of_and_comes_when_it_has()
    {
        await using var player = await AtTheRoad(supporters: 130);
        // Twenty is the full store, shown below as 20/20, so the booster from step 5 has nowhere
        // to go.
        await player.Change(club => club.Wallet["STAMINA_REFILL_BOOSTER"] = 20);

        await player.Touch((await Step(player, 5, Claimable)).ClaimButton);
        await player.See("20/20");
        await player.Keys(Key.Escape);
        await Step(player, 5, Claimed);

        // Counted before going home, so that the comparison below shows whether home sent another
        // claim while the store was still full.
        var claims = player.Line.Count("redeemRewardBundle");
        await player.While(player.Go(EGameState.MainMenu));
        await player.Pass(3);
        Assert.Equal((claims, false), (player.Line.Count("redeemRewardBundle"), player.Sees("+ 1")));
        await player.Change(club => club.Wallet["STAMINA_REFILL_BOOSTER"] = 19);
        // Changing the stored wallet does not tell the client. It has to refresh, and then leave
        // home and enter it again, before the waiting booster is handed over.
        await player.While(player.Get<PlayerManager>().RefreshPlayerWallet());
        await player.While(player.Go(EGameState.Shop));
        await player.While(player.Go(EGameState.MainMenu));
        await player.See("+ 1");
        // 19 left after the change plus the one booster makes 20.
        Assert.Equal(20, player.Stored.Amount("STAMINA_REFILL_BOOSTER"));
    }

    [AvaloniaFact]
    public async Task The_road_has_no_dot_holds_the_player_while_he_claims_and_tells_once_that_it_closes()
    {
        await using var player = await AtTheRoad(supporters: 12);
        // Listening starts when the road is already open, so its first opening is not counted. Any
        // opening heard later would come from the touch on the button that leads to the screen the
        // player is on.
        var (closings, openings) = (player.Hear<OnCloseClubProgressionEvent>(), player.Hear<ClubProgressionViewOpenedAnalyticEvent>());
        Assert.False(HasDot(player));
        await player.Touch(await player.Find<Button>(button => button.Name == "ClubProgression" && player.IsOnTop(button)));
        using (player.Line.Hold("redeemRewardBundle"))
        {
            await player.Press("Claim");
            // While the claim is held, neither the Close button nor Escape may leave the road. The
            // state and both event counts are checked after a further second.
            Assert.False(player.CanPress("Close"));
            await player.Keys(Key.Escape);
            await player.Pass(1);
            Assert.Equal((EGameState.ClubProgression, 0, 0), (player.State, closings.Count, openings.Count));
        }
        await player.Pass(3);
        await player.While(player.Go(EGameState.Squad));
        await player.Until(() => closings.Count > 0, "see it close");
        // Leaving for another screen counts as one closing, and not as one by the button.
        Assert.Equal([new(IsFromCloseButton: false)], closings);
        Assert.Equal(EGameState.Squad, player.State);
    }

    [AvaloniaFact]
    public async Task A_level_opens_its_league_which_tells_its_story_and_waits_at_home()
    {
        await using var player = await AtTheRoad(supporters: 200);
        player.Picture("road");
        await player.Touch((await Step(player, 6, Claimable)).ClaimButton);
        await player.Find<LeagueUnlockedPanel>();
        await player.Pass(1);
        player.Picture("league");
        Assert.False(player.CanPress("Stay"));
        // Stay cannot be pressed here, and Escape must not skip the story but lead on to it.
        await player.Keys(Key.Escape);
        await player.Find<LeagueOnboardingStoryPopup>();
        await player.HurryUntil(() => player.State == EGameState.MainMenu, "hear the story");

        var france = player.Stored.Leagues.Single(league => league.League == 1);
        // The client's progression must name the squad that the server stored for the league, and
        // the player's own list must contain that squad as well.
        Assert.Equal(france.Squad, player.Leagues.GetLeagueProgression(1)!.SquadId);
        Assert.Contains(player.Get<PlayerManager>().Squads, squad => squad.Id == france.Squad);
        // The predicate ignores the bar it is given and reads the service, so this waits for the
        // top bar to be switched on again.
        await player.Find<TopBarView>(bar => player.Get<BarsService>().TopBarVisibility.Value);
    }

    [AvaloniaFact]
    public async Task The_last_level_pays_its_pack_and_a_wanted_level_is_shown_first()
    {
        await using var player = await AtTheRoad(supporters: 9000);
        player.Picture("top");
        await player.Touch((await Step(player, 41, Claimable)).ClaimButton);
        await player.TakePack();
        await Step(player, 41, Claimed);
        // Claiming the top step takes its own bundle only; those of 39 lower steps stay pending.
        Assert.Equal(39, player.Stored.Bundles.Count(bundle => bundle.Kind == "CLUB_PROGRESSION"));

        await player.Press("Close");
        await player.Reach(EGameState.MainMenu);
        // The wish must be set before the screen opens. It is used once: after the road has shown
        // the step, the value is back at -1.
        player.Get<ClubProgressionService>().ScrollToLevel = 14;
        await player.Go(EGameState.ClubProgression);
        Assert.InRange(player.Middle(await Step(player, 14, Claimable)).Y, 1200, 1800);
        Assert.Equal(-1, player.Get<ClubProgressionService>().ScrollToLevel);
    }

    /// <summary>
    /// With 150 supporters the bar ends at 20 of 50, so it begins at 130. With exactly 130 the
    /// popup stays on the full old bar, 50 / 50, and does not show an empty new one.
    /// </summary>
    [AvaloniaTheory]
    [InlineData(150, "20 / 50")]
    [InlineData(130, "50 / 50")]
    public async Task The_level_up_popup_fills_the_old_bar_and_then_the_new(int supporters, string end)
    {
        await using var player = Journey.Start(name: $"LevelUp{supporters}");
        await player.SignIn();
        // The new progression comes before the old one. Ninety supporters are the start in both
        // cases, so the gain reads +60 for 150 and +40 for 130.
        var rise = new LevelUpUIData(player.Get<ClubProgressionService>().ClubLevels, new() { Id = 4, SupportersCount = supporters }, new() { Id = 3, SupportersCount = 90 });
        await player.While(player.Get<IViewService>().ShowViewAsync(EViewKey.LevelUp, rise));
        Assert.Contains("Level 4", player.Read());
        await player.Pass(2);
        player.Picture();
        // Other texts may be on the popup too; these three must be among them.
        Assert.Superset(new HashSet<string> { "Level 5", end, $"+{supporters - 90}" }, player.Read().ToHashSet());
        await player.Press("Continue");
        await player.NoLongerSee(end);
    }

    /// <summary>
    /// Looks at the screen as it is now and does not wait. Where the dot has yet to come, the call
    /// belongs inside Until.
    /// </summary>
    static bool HasDot(Journey player) => player.Seen<Border>().Any(dot => dot.Name == "ClubNews");

    /// <summary>
    /// The reward for reaching a level sits on the cell of the level before it: level 2 is looked
    /// for on the cell whose Id is 1.
    /// </summary>
    static async Task<ClubStepCell> Step(Journey player, int level, ClubProgressionRewardUI.State state) =>
        await player.Find<ClubStepCell>(cell => cell.Shown!.Level.Id == level - 1 && cell.FindControl<ClubProgressionRewardUI>("Step")!.CurrentState == state);

    /// <summary>
    /// The journey takes the name of the calling test. A theory whose cases should be told apart
    /// has to pass a name of its own.
    /// </summary>
    static async Task<Journey> AtTheRoad(int supporters, [System.Runtime.CompilerServices.CallerMemberName] string name = "")
    {
        var player = Journey.Start(name: name);
        await player.SignIn();
        await player.KnowLeagues();
        await player.Change(club => club.Supporters = supporters);
        // The supporters were changed in the stored data only, so the progression and the pending
        // rewards are fetched before the road is opened.
        await player.While(Task.WhenAll(player.Get<ClubProgressionService>().FetchUserClubProgression(), player.Get<RewardsService>().UpdatePendingRewards()));
        await player.Press("More");
        await player.Press("Club level");
        await player.Find<ClubStepCell>();
        await player.Pass(0.5);
        return player;
    }
}
