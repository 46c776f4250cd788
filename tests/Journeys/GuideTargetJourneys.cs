/*
 * Checks that tutorial targets lead the hand to the right control and that pressing it has that
 * control's real effect. A test usually starts a journey whose script waits for one or two
 * targets, brings the player to the screen, and calls Press, which waits for the hand, follows it
 * and returns the control pressed. The test then compares that control's data, or what the player
 * has stored, with what was expected. Player data and star markers must be in place before the
 * hand looks for its target.
 */
using Avalonia.Controls;
using Avalonia.Headless.XUnit;
using Avalonia.LogicalTree;

namespace Velmora.Tests;

/// <summary>Each kind of behaviour finds its thing on the real screen, and the press does what that thing does.</summary>
public class GuideTargetJourneys
{
    [AvaloniaFact]
    public void Every_target_stands_on_a_screen()
    {
        // Builds every view's template and gathers the target behaviours in its logical tree.
        // Except is a set difference, so a target found on two screens passes, while a new
        // EFtueTarget value fails until some template carries it.
        var placed = GameViews.All.SelectMany(view => view.Template.Create().GetLogicalDescendants().OfType<BaseFtueBehaviour>()).ToList();
        Assert.Empty(Enum.GetValues<EFtueTarget>().Except(placed.Select(behaviour => behaviour.Target)));
    }

    [AvaloniaFact]
    public async Task A_card_of_the_drawer_takes_the_place_of_one_on_the_pitch()
    {
        await using var player = Start("DrawerCard", "PitchCardToReplace");
        await player.SignInAtTier(1);
        await player.OpenLeagueSquad(EQuickMatchRedirect.PrepareSquad);
        // The marker is set before the step begins and steers the second target to a card in the
        // ST area, as the check on the leaving card confirms.
        player.Get<PreferenceStore>().Set(FtueMarkers.StarAreaKey, "ST");
        var coming = (await Press<CardCell>(player, begins: true)).Card.FootballerData!.FootballerId;
        // No begins here: the script is already running and has moved on to its second target.
        var leaving = (await Press<PitchCard>(player)).FootballerId;
        Assert.StartsWith("ST", leaving);

        // The hand leads only to the two cards; the test confirms the swap itself, and both halves
        // of the exchange are checked.
        await player.Press("ConfirmSwap");
        await player.Until(() => player.LeagueEleven.Contains(coming) && !player.LeagueEleven.Contains(leaving), "swap the two");
    }

    [AvaloniaFact]
    public async Task An_empty_drawer_ends_the_tutorial_and_leads_home()
    {
        await using var player = Start("DrawerCard");
        // Without these cards the drawer has nothing to point at. The tutorial must then show an
        // error, go home, drop the overlay and be stored as completed, rather than leave the
        // player blocked.
        await player.SignInAtTier(1, stored => stored.Cards.RemoveAll(card => card.Id.StartsWith("england")));
        await player.OpenLeagueSquad(EQuickMatchRedirect.PrepareSquad);
        await player.Begin();
        await player.See(Terms.Get("MarketMenu/GeneralError"));
        await player.SeeHome();
        Assert.True(!player.IsLed() && player.Overlay == null && player.Stored.FtueCompleted);
    }

    [AvaloniaFact]
    public async Task The_star_is_found_in_the_inspectors_list_however_far_down()
    {
        await using var player = Journey.Start(script: Rehearsal.Of(
            $"""{Rehearsal.Presses("PitchCardOfStar")}<WaitForButtonClicked Guid="2" Target="InspectorStarCard" />"""));
        await player.SignInAtTier(0);
        await player.Own(90);
        await player.OpenLeagueSquad();
        Assert.StartsWith("CM", (await Press<PitchCard>(player, begins: true)).FootballerId);
        await player.Press("SwapWith");
        // Waits for more than 20 entries, so that the last one lies far down the list and has to
        // be brought into view.
        var inspector = await player.Find<CardInspectorView>(view => view.Collection.CollectionList.Count > 20);
        var star = inspector.Collection.CollectionList[^1].CardData.CardName;
        // The star's name can be set only now, because it is taken from the list just opened. The
        // pause gives the waiting step time to find it.
        player.Get<PreferenceStore>().Set(FtueMarkers.StarNameKey, star);
        await player.Pass(0.5);

        Assert.Equal(star, (await Press<CardCell>(player)).Card.FootballerData!.CardData.CardName);
        // Confirms that the press chose the star for the swap, beyond merely landing on its cell.
        Assert.Equal(star, player.Seen<SwapSelection>().Single().Chosen!.CardData.CardName);
    }

    [AvaloniaFact]
    public async Task The_card_that_can_rise_is_opened_and_without_one_the_overlay_goes()
    {
        await using var player = Start("PitchCardToUpgrade");
        // With no experience on any card none can rise, so the first run has no target: it must
        // log the expected error and end by itself within 4 seconds.
        await player.SignInAtTier(0, stored => stored.Cards.ForEach(card => card.Xp = 0));
        await player.OpenLeagueSquad();
        player.ExpectError("Failed to get a card transform");
        await player.Begin();
        await player.SeeStepEnd(seconds: 4);

        await player.Change(stored => stored.Cards.Find(card => card.Id == "ST0")!.Xp = 400);
        // The experience was changed in the stored data, so the client is made to load it again
        // before the step is begun a second time.
        await player.While(player.Get<PlayerManager>().Initialize(force: true));
        Assert.Equal("ST0", (await Press<PitchCard>(player, begins: true)).FootballerId);
        await player.Find<CardInspectorView>();
    }

    [AvaloniaFact]
    public async Task A_card_of_the_training_screen_is_upgraded()
    {
        await using var player = Start("TrainingCard");
        // Given before sign-in, so the client loads it with everything else and needs no forced
        // refresh.
        await player.SignInAtTier(0, stored => stored.Cards.Find(card => card.Id == "ST0")!.Xp = 400);
        await player.While(player.Get<IViewService>().ShowViewAsync(EViewKey.Training, new TrainingViewInfo()));
        await player.Pass(1);
        Assert.Equal("ST0", (await Press<TrainingCardElement>(player, begins: true)).Footballer.FootballerId);
        await CardInspectorJourneys.WatchUpgrade(player);
    }

    [AvaloniaFact]
    public async Task The_first_prestige_reward_is_claimed_also_from_far_up_the_track()
    {
        await using var player = Start("LeagueReward");
        await PrestigeJourneys.OpenRewards(player, points: 400);
        List<int> ranks = [];
        using var listening = player.Get<Bus>().Subscribe<LeaguePrestigeRewardClaimedAnalyticEvent>(claim => ranks.Add(claim.PrestigeRank));
        await Press<Button>(player, begins: true);
        // The pattern matches a list holding exactly the rank 1. A claim of a later rank, or a
        // second claim, would never satisfy it.
        await player.Until(() => ranks is [1], "claim the first step");
    }

    [AvaloniaFact]
    public async Task Englands_club_level_is_claimed()
    {
        await using var player = Start("EnglandLeague");
        await player.SignIn();
        await player.Change(club => club.Supporters = 30);
        // Both services are refreshed before the screen opens, since the supporters were changed
        // behind the client's back.
        await player.While(Task.WhenAll(player.Get<ClubProgressionService>().FetchUserClubProgression(), player.Get<RewardsService>().UpdatePendingRewards()));
        // Counted after the refresh, so the claim has to take away exactly one waiting bundle.
        var waiting = player.Stored.Bundles.Count;
        await player.While(player.Go(EGameState.ClubProgression));
        await player.Pass(2);
        await Press<Button>(player, begins: true);
        await player.Until(() => player.Stored.Bundles.Count == waiting - 1, "claim the level");
    }

    [AvaloniaFact]
    public async Task A_finished_drill_is_paid()
    {
        await using var player = Journey.Start(script: Rehearsal.Of(Rehearsal.Presses("DailyDrill")), prepare: server => server.Switches.Drills = true);
        await player.SignIn();
        await player.OpenDrills();
        await player.FinishDrills(1);
        // Finishing the drill is followed by a fetch, so that the screen knows there is something
        // to claim. The coins are read after it, leaving the press as the cause of the rise.
        await player.FetchDrills();
        var coins = player.Stored.Amount("COINS");
        await Press<Button>(player, begins: true);
        await player.Until(() => player.Stored.Amount("COINS") > coins, "be paid");
    }

    [AvaloniaFact]
    public async Task The_shops_first_special_pack_is_opened()
    {
        await using var player = Start("ShopWelcomePack");
        await player.SignInToBuy(coins: 100_000, gems: 10_000);
        player.Get<ShopService>().OpenShop(ShopSections.CoinsPack);
        await player.Find<ShopView>();
        await player.Pass(2);
        await Press<SpecialCardOfferButton>(player, begins: true);
        await player.See("Who could join you");
    }

    [AvaloniaFact]
    public async Task The_albums_tab_asks_for_its_step_and_its_tile_opens_the_set()
    {
        // The second wait needs the set to be opened by an action in between, so the script is put
        // together here instead of by Start.
        await using var player = Journey.Start(script: Rehearsal.Of(
            $"""{Rehearsal.Presses("CollectionTab")}<GoToCollectionSet SetId="308" /><WaitForButtonClicked Guid="2" Target="CollectionTile" BlockInput="true" />"""));
        await player.SignIn();
        await player.SeeHome();
        var asked = 0;
        using var listening = player.Get<Bus>().Subscribe<StartFtueCollectionSetEvent>(_ => asked++);
        await Press<RadioButton>(player, begins: true);
        // One press of the tab must publish the request once; a repeated request would raise the
        // count.
        Assert.Equal(1, asked);
        await player.Pass(3);
        // The tile must belong to set 308, the one named in the script.
        Assert.Equal(308, (await Press<HexagonTile>(player)).TileSet!.Id);
        await player.Find<CollectionSetPanel>();
    }

    [AvaloniaFact]
    public async Task What_a_step_hides_comes_back_at_that_steps_end_only()
    {
        // The step is never begun; its events are published by hand to control exactly which step
        // starts and ends.
        await using var player = Journey.Start(script: """<FtueAsset><FtueComponent Guid="7" Target="LeagueExtras"><WaitForButtonClicked /></FtueComponent></FtueAsset>""");
        await player.SignInAtTier(0);
        await player.OpenLeagueSquad();
        var bus = player.Get<Bus>();
        // Step 8 is a stranger to this target, whose script has Guid 7. Its start must hide
        // nothing, and its end must not bring back what step 7 has hidden.
        bus.Publish(new FtueComponentStarted(new(8)));
        Assert.True(player.CanPress("LeagueStory"));
        bus.Publish(new FtueComponentStarted(new(7)));
        bus.Publish(new FtueComponentCompleted(new(8)));
        Assert.False(player.CanPress("LeagueStory"));
        bus.Publish(new FtueComponentCompleted(new(7)));
        await player.Until(() => player.CanPress("LeagueStory"), "see it again", seconds: 0.2);
    }

    /// <summary>
    /// Builds a script of one or two presses. The compiler supplies the calling test's name, which
    /// would otherwise be lost behind this helper.
    /// </summary>
    static Journey Start(string target, string? next = null, [System.Runtime.CompilerServices.CallerMemberName] string name = "") =>
        Journey.Start(script: Rehearsal.Of(Rehearsal.Presses(next == null ? [target] : [target, next])), name: name);

    /// <summary>Presses what the hand points at, and gives it.</summary>
    static async Task<T> Press<T>(Journey player, bool begins = false) where T : Control
    {
        if (begins) await player.Begin();
        // Waiting for the type keeps a hand still resting on another kind of control from being
        // accepted. Which control of that type it is remains for the caller to check.
        await player.Until(() => player.PointedAt is T, $"see the hand on a {typeof(T).Name}");
        await player.Pass(0.3);
        player.Picture();
        // Kept before the press, because following the hand can move it to the next target or end
        // the step.
        var target = (T)player.PointedAt!;
        await player.FollowHand();
        return target;
    }
}
