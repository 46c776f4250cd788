/*
 * Runs small tutorial scripts in the app and checks what their actions leave behind in the client,
 * at the server and among the published events. AtHome signs a player in and waits for the home
 * screen. Play wraps actions into a single step with Guid 1 and returns when that step is
 * completed; tests that have to act while a step is running start the script themselves. Steps
 * that follow in the same journey take other Guids, since a completed step is not run again.
 */
using Avalonia.Headless.XUnit;

namespace Velmora.Tests;

/// <summary>The classic runner and the actions that keep the tutorial's books, with steps of the test's own.</summary>
public class ClassicRunnerJourneys
{
    [AvaloniaFact]
    public async Task The_first_step_that_is_ready_runs_and_each_runs_once()
    {
        await using var player = await AtHome();
        var started = player.Hear<FtueComponentStarted>();

        // Step 1 waits for match 1 and isn't ready at first, so step 2 runs and stays open until
        // its dialog is closed. Its SetNextMatch then makes step 1 ready, which stands before step
        // 3 and goes first: 2, 1, 3. Three times SetNextMatch gives match 3.
        await player.StartClassicTutorial("""
            <FtueComponent Guid="1"><FtueMatchRequirement Match="1" /><SetNextMatch /></FtueComponent>
            <FtueComponent Guid="2"><ShowBrisaDialog LocalizedStrings="FTUE/Trial_Intro" UseDialogCloseButton="true" BlockInput="true" /><SetNextMatch /></FtueComponent>
            <FtueComponent Guid="3"><SetNextMatch BlockInput="true" /></FtueComponent>
            """);
        await player.Pass(3);
        Assert.Equal([2], started.Select(step => step.Guid.Guid));
        await player.Press("Close");
        await player.Pass(1);

        Assert.Equal([2, 1, 3], started.Select(step => step.Guid.Guid));
        Assert.Equal(3, player.Get<FtueService>().GetCurrentMatchIndex());
        // The last step blocked the input, so reaching the settings shows that the block was
        // lifted with its end.
        await player.OpenSettings();
        await player.Reach(EGameState.Settings);
    }

    [AvaloniaFact]
    public async Task The_books_are_kept_at_the_server_and_what_it_refuses_is_tried_again()
    {
        await using var player = await AtHome();
        var pauses = player.Hear<PauseSeasonEvent>();
        // Only the first write is refused. The state read back below is complete all the same, so
        // that write must have been made up for.
        player.Line.Refuse("updateClientGameState", times: 1);

        await Play(player, """
            <SetLeaguePauseStatus Pause="true" /><SetCurrentFtueMatch CurrentMatch="2" /><SetLastFtueSeasonPlayed /><SetCurrentFtueMatch CurrentMatch="3" />
            <SetFtueCollectionSetIntroduced /><SendFtueAnalyticEvent Event="Ftue2TierIntro" /><SendFeatureUnlockAnalyticEvent TutorialDesc="stamina" />
            <SendFtueAnalyticEvent Event="Ftue2ShopInfo" SendToProductAnalytics="false" />
            """);
        await player.Pass(1);

        var state = (await player.While(player.Get<ClientGameStateService>().GetClientGameState()))!;
        // SetLastFtueSeasonPlayed runs while the current match is 2 and before it becomes 3, which
        // is why the two numbers differ.
        Assert.Equal((3, 2, true), (state.FtueCurrentMatch, state.FtueLastCompletedSeason, state.FtueCollectionSetIntroduced));
        Assert.Equal([true, false, true], pauses.Select(pause => pause.PauseSeason));
        // Intersect keeps the order of the records and drops all names but these three. The shop
        // event is expected to be absent, because its action turns product analytics off.
        Assert.Equal(["ftue2-tierIntro", "brisaTutorial-view"], (await player.RecordNames()).Intersect(["ftue2-tierIntro", "brisaTutorial-view", "ftue2-shopInfo"]));
        // An event name that isn't known is turned down while the script is parsed, before any of
        // its steps can run.
        Assert.Throws<InvalidDataException>(() => FtueScript.Parse("""<FtueAsset><FtueComponent Guid="1"><SendFtueAnalyticEvent Event="None" /></FtueComponent></FtueAsset>"""));
    }

    [AvaloniaFact]
    public async Task The_gifts_are_in_the_players_hands_when_their_actions_end()
    {
        await using var player = await AtHome();
        // The tutorial's books are emptied at the server only, so the client is forced to load the
        // player again before the gifts are asked for.
        await player.Change(stored => stored.Tutorial = new());
        var known = player.Get<PlayerManager>();
        await player.While(known.Initialize(force: true));
        var (refills, coins) = (known.GetUserUserCurrency(CurrencyType.StaminaRefill), known.GetUserUserCurrency(CurrencyType.COINS));
        // The award for the card skill fails once and has to be asked for again, yet the coins
        // below may rise by 250 only once.
        player.Line.Refuse("CARD_SKILL_UPGRADE", times: 1);

        await Play(player, """<AwardCurrencyForTutorial FtueNeededCurrencyType="STAMINA_REFILL" /><AwardCurrencyForTutorial FtueNeededCurrencyType="CARD_SKILL_UPGRADE" />""");

        var ready = Assert.Single(known.UserFootballers, footballer => footballer.CardData.IsReadyToUpgrade());
        Assert.True(known.IsFootballerInSquad(ready.FootballerId));
        Assert.Equal((refills + 10, coins + 250), (known.GetUserUserCurrency(CurrencyType.StaminaRefill), known.GetUserUserCurrency(CurrencyType.COINS)));
        Assert.True(known.GetUserDetails() is { FtueStaminaTutorialCompletedAt: not null, FtueCardSkillsTutorialCompletedAt: not null });
    }

    [AvaloniaFact]
    public async Task Waiting_rewards_are_claimed_and_a_claim_of_nothing_leaves_no_guard_behind()
    {
        await using var player = await AtHome();
        var blocks = player.Hear<BlockInputEvent>();
        // Clears away whatever has been waiting since the sign-in, so that the cards counted next
        // and the claims below concern only what the test itself hands out.
        await Play(player, "<ClaimFtuePendingRewards /><ClaimPendingRewards />");
        var cards = player.Get<PlayerManager>().UserFootballers.Count;
        await player.Win("FTUE_COMPLETION", "", ("CARD_PACK", "pennant_signup"));
        // Drops the blocks of the claims above; from here on exactly one is expected.
        blocks.Clear();

        await player.StartClassicTutorial("""<FtueComponent Guid="2"><ClaimFtuePendingRewards /></FtueComponent>""");
        await player.TakePack();
        await player.Until(() => player.Get<FtueService>().IsComponentCompleted(new(2)), "end the claim");

        Assert.Single(blocks);
        // Leaves time for a guard to show itself, as a check made at once could come too early to
        // find one.
        await player.Pass(4);
        Assert.Empty(player.Seen<FtuePointer>());
        Assert.True(player.Get<PlayerManager>().UserFootballers.Count > cards);

        await player.Win("MATCH_REWARDS", "a match", ("COINS", 70));
        await player.StartClassicTutorial("""<FtueComponent Guid="3"><ClaimPendingRewards BlockInput="true" /></FtueComponent>""");
        await player.Until(() => player.Get<IViewService>().TryGetView(EViewKey.RewardsView, out _), "see the reward");
        await player.HurryUntil(() => player.Get<FtueService>().IsComponentCompleted(new(3)), "take the reward");
        await player.Pass(1);
        // The reward must be gone from the server too, or it would be waiting to be claimed again.
        Assert.DoesNotContain(player.Stored.Bundles, bundle => bundle.Source == "a match");
        Assert.False(player.Get<IViewService>().TryGetView(EViewKey.RewardsView, out _));
    }

    [AvaloniaFact]
    public async Task A_step_can_sign_the_player_in_anew()
    {
        await using var player = await AtHome();
        // The name changes at the server alone, so the client can only learn of it by loading the
        // player anew.
        await player.Change(stored => stored.Name = "Renamed");
        var known = player.Get<PlayerManager>();

        await Play(player, "<ResetPlayerManagerInitialization /><AuthenticateExistingUser />");

        // The step may be over before the player is loaded, so the load is awaited on its own.
        await player.Until(() => known.IsInitialized, "load the player anew");
        Assert.Equal("Renamed", known.GetUserDetails()!.Username);
    }

    [AvaloniaFact]
    public async Task The_end_is_sent_until_the_server_confirms_it_and_only_then_stored()
    {
        await using var player = await AtHome();
        var (tutorial, preferences) = (player.Get<FtueService>(), player.Get<PreferenceStore>());
        // Removed first, so that finding the entry later proves that this run has written it.
        preferences.Delete("FtueCompleted");
        var sent = player.Line.Count("completeFtue");
        var refusal = player.Line.Refuse("completeFtue");

        await player.StartClassicTutorial("""<FtueComponent Guid="1"><SetFtueCompleted BlockInput="true" /></FtueComponent>""");
        // More than one call beyond the earlier count means that the first was refused and another
        // has followed. Only then is it worth checking that the tutorial still runs and nothing is
        // stored.
        await player.Until(() => player.Line.Count("completeFtue") > sent + 1, "send it again");
        Assert.Equal((true, false), (tutorial.IsStarted, preferences.Has("FtueCompleted")));
        // Lifts the refusal, so the next try is confirmed and the tutorial can end.
        refusal.Dispose();
        await player.Until(() => !tutorial.IsStarted, "end the tutorial");
        await player.Pass(1);
        await player.SeeHome();

        Assert.Equal((true, 1, null), (player.Stored.FtueCompleted, preferences.GetInt("FtueCompleted"), player.Overlay));
        Assert.Contains("\"ftueCollectionSetIntroduced\":true", player.Stored.ClientState);
    }

    /// <summary>
    /// The compiler fills in the name of the calling test, so each journey is named after its test
    /// although all of them start here.
    /// </summary>
    static async Task<Journey> AtHome([System.Runtime.CompilerServices.CallerMemberName] string name = "")
    {
        var player = Journey.Start(name: name, consent: true);
        await player.SignIn();
        await player.SeeHome();
        await player.Pass(1);
        return player;
    }

    /// <summary>
    /// The actions run in the order in which they are written. A step that never completes makes
    /// the wait below fail instead of letting the test go on with half the work done.
    /// </summary>
    static async Task Play(Journey player, string actions)
    {
        await player.StartClassicTutorial($"""<FtueComponent Guid="1">{actions}</FtueComponent>""");
        await player.Until(() => player.Get<FtueService>().IsComponentCompleted(new(1)), "end the step");
    }
}
