/*
 * Feeds small tutorial scripts to the app and checks when their steps start, finish, break off and
 * leave a marker. Script and Step build the XML, and Step adds CheckIfFtueIsCompleted='false'
 * unless the trigger's text already names that attribute. A test signs in, publishes the event a
 * trigger listens to on the Bus, and then reads the result from DynamicFtueService, FtueMarkers or
 * the events collected by Overhear. Overhear counts from the moment it is called, so its place in
 * a test decides which starts are included.
 */
using Avalonia.Headless.XUnit;
using Avalonia.Input;

namespace Velmora.Tests;

/// <summary>Small scripts of their own show when steps begin, end and are broken off.</summary>
public class TutorialRunnerJourneys
{
    /// <summary>
    /// Said is part of the text that Line puts on the screen, so seeing it means that a Speak
    /// action is running.
    /// </summary>
    const string Line = "Leagues/Freekick/Guide", Said = "pick a corner";
    const string Speak = $"""<ShowBrisaDialog LocalizedStrings="{Line}" UseDialogCloseButton="true" />""";
    /// <summary>
    /// An action that needs no answer, so a step made of it finishes by itself.
    /// </summary>
    const string Nothing = """<SetFtuePointerVisible IsVisible="false" />""";
    /// <summary>
    /// Takes the tab bar and the cards away from the player, which gives AssertFree something to
    /// find if a broken-off step doesn't clean up.
    /// </summary>
    const string Lock = """<TabBarInteractivity Enable="false" /><BlockCardInteraction Value="true" />""";

    [AvaloniaFact]
    public async Task The_sign_in_waits_for_the_first_step_and_markers_follow_their_account()
    {
        // Step 1 speaks before anyone has signed in, step 2 finishes by itself, and step 3 stays
        // open until it is answered, so that the log-out can interrupt it.
        await using var player = Journey.Start(script: Script(
            Step("FirstLoginPromptTrigger", 1, Speak), Step("SeasonEndTrigger", 2, Nothing), Step("LeagueLowStaminaTrigger", 3, Lock + Speak)));
        await player.See(Said);
        Assert.False(player.Sees("Play as guest"));
        await Answer(player);
        // The listening starts after step 1 has been answered, so step 1 is missing from the list
        // of starts at the end.
        var (bus, preferences, started) = (player.Get<Bus>(), player.Get<PreferenceStore>(), player.Overhear<FtueComponentStarted>());
        preferences.Set(FtueMarkers.StarNameKey, "Nine");
        // The marker of step 1 was made before an account was known. It goes to the first one to
        // sign in, here the keeper, and the striker later doesn't have it.
        await SignInAs(player, "keeper@game.test");
        bus.Publish(new SeasonEndFtuePromptEvent());
        await player.Pass(1);
        bus.Publish(new MidLowStaminaEvent());
        await player.See(Said);

        // Step 3 is still speaking here. The log-out breaks it off without a marker and must also
        // undo its Lock, which AssertFree checks under the next account.
        bus.Publish(new LogOutEvent());
        await SignInAs(player, "striker@game.test");
        AssertFree(player);
        Assert.Equal([false, false, false], Completed(player, 1, 2, 3));
        Assert.False(preferences.Has(FtueMarkers.StarNameKey));

        bus.Publish(new LogOutEvent());
        await SignInAs(player, "keeper@game.test");
        Assert.Equal([true, true, false], Completed(player, 1, 2, 3));
        Assert.Equal("Nine", preferences.GetText(FtueMarkers.StarNameKey));
        // Both prompts are repeated for the keeper. Step 2 has its marker and stays quiet, while
        // step 3 was broken off and speaks again, hence the starts 2, 3, 3.
        bus.Publish(new SeasonEndFtuePromptEvent());
        bus.Publish(new MidLowStaminaEvent());
        await player.See(Said);
        Assert.Equal([2, 3, 3], started.Select(step => step.Guid.Guid));
    }

    [AvaloniaFact]
    public async Task A_guest_who_leaves_his_club_for_another_takes_no_markers_along()
    {
        await using var player = Journey.Start(script: Script(Step("SeasonEndTrigger", 1, Nothing)));
        // The keeper's account is made first and left again, so that the guest later has an
        // existing club to move to.
        await SignInAs(player, "keeper@game.test");
        player.Get<Bus>().Publish(new LogOutEvent());
        await player.SignIn();
        player.Get<Bus>().Publish(new SeasonEndFtuePromptEvent());
        await player.Until(() => Completed(player, 1)[0], "finish the step");

        // The login is called directly because the guest is still signed in, while SignInAs would
        // wait for the sign-in screen. The guest's marker for step 1 must not show up under the
        // keeper.
        await player.While(player.Get<AuthenticationManager>().DoLoginAsync("keeper@game.test", "three sticks", leavesGuest: true));
        await player.Pass(1);
        Assert.False(Completed(player, 1)[0]);
    }

    /// <summary>Four prompts, of which the first comes before the requirement is met.</summary>
    [AvaloniaTheory]
    [InlineData("SeasonEndTrigger", 1, true)]
    [InlineData("SeasonEndTrigger DontSave='true'", 1, false)]
    [InlineData("SeasonEndTrigger DontSave='true' SetCompletedOnStart='true'", 1, true)]
    [InlineData("SeasonEndTrigger Repeats='true'", 3, false)]
    [InlineData("SeasonEndTrigger UseTrigger='false'", 0, false)]
    [InlineData("SeasonEndTrigger CheckIfFtueIsCompleted='true'", 0, false)]
    [InlineData("LeagueOnboardingFinishedTrigger", 0, false)]
    [InlineData("ClaimLeagueRewardTrackPackTrigger Repeats='true'", 3, false)]
    [InlineData("RevealTraitStartedTrigger DontSave='true'", 1, false)]
    [InlineData("ShowBrisaDynamicDialogTrigger DontSave='true'", 2, false)]
    [InlineData("ViewOpenedTrigger View='MainMenu'", 1, true)]
    [InlineData("OneOfMultipleViewOpenedTrigger View='Shop MainMenu' DontSave='true'", 1, false)]
    [InlineData("OneOfMultipleViewOpenedTrigger View='Shop InGameLoading'", 0, false)]
    public async Task A_trigger_starts_its_step_as_often_as_its_kind_and_flags_allow(string trigger, int starts, bool leavesMarker)
    {
        // The step asks for season 1, which isn't completed until the first round is over. Its two
        // actions still make one start, because starts are counted by step.
        await using var player = Journey.Start(script: Script(Step(trigger, 1, """<FtueSeasonCompletedRequirement Season="1" />""" + Nothing + Nothing)));
        await player.SignIn();
        await player.Pass(1);
        var (bus, started) = (player.Get<Bus>(), player.Overhear<FtueComponentStarted>());
        for (var prompt = 0; prompt < 4; prompt++)
        {
            // The event goes out twice in a row, yet Repeats='true' is expected to give 3 starts
            // for rounds 1 to 3, so the second event of a round adds none.
            bus.Publish(new SeasonEndFtuePromptEvent());
            bus.Publish(new SeasonEndFtuePromptEvent());
            bus.Publish(new LeagueOnboardingFinishedEvent());
            // Held back in round 0, so this event and the next are first heard when the season
            // requirement is met. With Repeats='true' the three remaining rounds give 3 starts.
            if (prompt > 0) bus.Publish(new ClaimLeagueRewardTrackPackEvent());
            if (prompt > 0) bus.Publish(new TraitRevealStarted());
            // The last dialog is announced in round 2. Round 0 fails the requirement, rounds 1 and
            // 2 start the step, and round 3 comes too late, which makes 2 starts.
            bus.Publish(new ShowBrisaDynamicDialogEvent(IsLastOne: prompt == 2));
            await player.Pass(1);
            // Set at the end of the round, so round 0 runs without the requirement and the later
            // rounds with it. Setting it again changes nothing.
            player.Get<DynamicFtueService>().LastCompletedSeason = 1;
        }
        // The marker is checked along with the count because the two are independent:
        // DontSave='true' can start the step once and leave none, unless
        // SetCompletedOnStart='true' stores it at the beginning.
        Assert.Equal((starts, leavesMarker), (started.Count, player.Get<FtueMarkers>().IsStored(new(1))));
    }

    [AvaloniaTheory]
    [InlineData("overlay")]
    [InlineData("failure")]
    public async Task A_step_that_is_broken_off_frees_the_player_and_comes_again(string by)
    {
        await using var player = Journey.Start(prepare: Newcomer, script: Script(
            Step("FirstMainMenuTrigger", 1, Lock + """<ChangeStateFromFtueActionButton GoToState="Shop" ButtonText="Common/Next" BlockInput="true" />""")));
        await player.SignIn();
        await player.See(Terms.Get("Common/Next"));
        // The step is already on the screen, so its first start isn't in this list and a count of
        // 1 means that it has begun again.
        var started = player.Overhear<FtueComponentStarted>();

        // After a failure the step comes back on the same screen. Without its overlay it is
        // dropped, and the main menu has to be left and entered again before the trigger starts it
        // anew.
        if (by == "failure") player.Get<Bus>().Publish(new GameStateChangeEvent(EGameState.MainMenu, AfterError: true));
        else
        {
            await player.While(player.Get<IViewService>().DestroyViewAsync(EViewKey.Ftue));
            await player.Pass(0.5);
            AssertFree(player);
            await player.While(player.Go(EGameState.Shop));
            await player.While(player.Go(EGameState.MainMenu));
        }
        await player.Until(() => started.Count == 1, "begin again");
        // Being broken off must not count as done. The marker appears after the button has been
        // pressed and the step has led to the shop.
        Assert.False(Completed(player, 1)[0]);
        await player.Press(Terms.Get("Common/Next"));
        await player.Find<ShopView>();
        Assert.True(Completed(player, 1)[0]);
    }

    [AvaloniaFact]
    public async Task A_prompt_waits_until_the_server_has_told_how_far_the_player_is()
    {
        await using var player = Journey.Start(prepare: Newcomer, script: Script(Step("FirstMainMenuTrigger", 1, Speak)));
        // While clientGameState is refused, the player's progress is unknown and the step must
        // keep silent. Once the refusal is lifted the guide speaks without another prompt from the
        // test, so the first one wasn't lost.
        var refusal = player.Line.Refuse("clientGameState");
        await player.SignIn();
        await player.Pass(3);
        Assert.False(player.Sees(Said));
        refusal.Dispose();
        await player.See(Said);
    }

    [AvaloniaTheory]
    [InlineData("ended")]
    [InlineData("broken off")]
    public async Task The_first_match_waits_for_its_story_however_that_ends(string end)
    {
        await using var player = Journey.Start(script: Script(Step("FtueLeagueMatchStartedTrigger", 1, Speak)));
        await player.SignIn();
        var answers = player.Overhear<FtueLeagueMatchStoryEndedEvent>();
        player.Get<Bus>().Publish(new FtueLeagueMatchStartedPromptEvent());
        await player.See(Said);
        // The match mustn't be told to go on while the guide is still speaking.
        Assert.Empty(answers);

        // Either the dialog is answered or its view is destroyed. Both ways must give exactly one
        // end event, as a missing one would leave the match waiting.
        await (end == "ended" ? Answer(player) : player.While(player.Get<IViewService>().DestroyViewAsync(EViewKey.Ftue)));
        await player.Pass(1);
        Assert.Single(answers);
    }

    [AvaloniaFact]
    public async Task The_script_leads_through_the_screens_and_each_prompts_the_next_step()
    {
        // The last action of a step opens the screen that triggers the next: the main menu leads
        // to the drills, the drills to the shop, the shop to the squad building, and that to
        // collection set 308.
        await using var player = Journey.Start(prepare: server => server.Switches.Drills = server.Switches.Tutorial = true, script: Script(
            Step("FirstMainMenuTrigger", 1, """<ChangeState GoToState="DailyDrills" />"""),
            Step("DailyDrillOpenedTrigger", 2, Speak + """<GoToShopState ShopSection="DailyDeals" />"""),
            Step("ViewOpenedTrigger View='Shop'", 3, "<GoToSpecialOffersShopSection />" + Speak + """<GoToLeagueFtueSquad GoToState="QuickMatch" />"""),
            Step("FtueSquadBuildingReadyTrigger", 4, Speak + """<GoToCollectionSet SetId="308" />""")));
        await player.Press("PlayAsGuest");
        await player.Press("AsGuest");
        var sets = player.Overhear<StartSetScrollingEvent>();
        await player.Press("LetsPlay");
        // On both screens the step halts at its dialog, so the answer is what moves the script on.
        foreach (var state in new[] { EGameState.DailyDrills, EGameState.Shop })
        {
            await player.Until(() => player.State == state, $"come to {state}");
            await Answer(player);
        }
        await player.Find<LeagueSquadBuildingView>();
        await player.Pass(2);
        Assert.Equal((GameConstants.Ftue.FTUE_LEAGUE_ID, false), (player.Leagues.SelectedLeagueId, player.Get<BarsService>().TabBarVisibility.Value));
        var own = player.Get<PlayerManager>().UserFootballers[3];
        // The card has to be handed over before the answer, because the answer lets
        // GoToCollectionSet run. The scrolling event must then name the owned footballer whose
        // card it is.
        player.Get<DynamicFtueService>().SetCollectionSetUserFootballer(own.CardData);
        await Answer(player);
        await player.Until(() => Completed(player, 1, 2, 3, 4).All(isDone => isDone), "finish all steps");
        Assert.Equal((308, own), (Assert.Single(Assert.Single(sets).SetIds), sets[0].Footballer));
    }

    [AvaloniaFact]
    public async Task A_step_opens_a_cards_first_skill_and_another_leads_to_the_sign_in()
    {
        // Step 1 opens the skill inspector on top of the card inspector. Step 2 requires it to be
        // open, so its marker also proves that step 1 worked, and it closes both views before it
        // goes to the login.
        await using var player = Journey.Start(script: Script(
            Step("ViewOpenedTrigger View='CardInspector'", 1, "<ForceOpenCardSkillInspector />"),
            Step("SeasonEndTrigger", 2, """<ViewOpenedRequirement ViewKey="SkillInspector" /><HideView View="SkillInspector" /><HideView View="CardInspector" /><ChangeState GoToState="Login" />""")));
        await player.SignIn();
        var card = player.Get<PlayerManager>().UserFootballers[0];
        // The choice is made before the view is shown, since the step starts as soon as the card
        // inspector opens.
        card.CardData.SkillStats.Skills![1].ChosenSkill = card.CardData.SkillStats.Skills[1].SkillAvailables[0];
        await player.Show(EViewKey.CardInspector, new CardInspectorViewInfo(card));
        await player.Find<SkillInspectorView>();

        // Listening from here on keeps the first sign-in out of the list, so Single sees just the
        // login that the step has caused.
        var reasons = player.Overhear<LoginTriggerEvent>();
        player.Get<Bus>().Publish(new SeasonEndFtuePromptEvent());
        await player.Until(() => Completed(player, 2)[0], "finish the step");
        Assert.Equal((EGameState.Login, LoginTrigger.FtueNewUserFlow), (player.State, Assert.Single(reasons).LoginTrigger));
        await player.Find<SignupView>();
        Assert.Empty(player.Seen<SkillInspectorView>());
    }

    [AvaloniaFact]
    public async Task A_step_for_the_own_profile_passes_over_anothers_and_calls_the_albums_step()
    {
        // Step 1 raises the event that steps 2 and 3 both listen to. Set 308 counts as discovered
        // and lets step 2 finish, while -1 is no discovered set and holds step 3 back.
        await using var player = Journey.Start(script: Script(
            Step("ViewOpenedTrigger View='PlayerProfile'", 1, "<CanEditPlayerProfileRequirement /><TriggerStartCollectionSetEvent /><TriggerStartCollectionSetEvent />"),
            Step("StartFtueCollectionSetTrigger", 2, """<FtueCollectionSetDiscoveredRequirement SetId="308" /><SetLastPlayedLeagueToDefault />"""),
            Step("StartFtueCollectionSetTrigger", 3, """<FtueCollectionSetDiscoveredRequirement SetId="-1" />""" + Nothing)));
        await player.SignIn();
        await player.SeeHome();
        // The player's own id is used both times, so it is CanEditProfile, not the id, that
        // decides whether step 1 may run.
        await player.Show(EViewKey.PlayerProfile, new PlayerProfileViewInfo(player.Stored.Id, CanEditProfile: false));
        await player.Pass(1);
        Assert.Equal([false, false, false], Completed(player, 1, 2, 3));
        // The profile has to be closed first, so that showing it again counts as opening it.
        player.Key(Key.Escape);
        await player.Pass(1);

        await player.Show(EViewKey.PlayerProfile, new PlayerProfileViewInfo(player.Stored.Id, CanEditProfile: true));
        await player.Pass(3);
        Assert.Equal([true, true, false], Completed(player, 1, 2, 3));
    }

    [AvaloniaFact]
    public async Task Requirements_follow_the_game()
    {
        await using var player = Journey.Start(prepare: Newcomer, script: Script());
        await player.SignIn();
        await player.KnowLeagues();
        await player.Pass(1);
        // A case pairs a requirement with the change that must turn it from unmet to met. Changes
        // aren't undone, so a new case has to be unmet after all those before it. For example,
        // "not in season 0" is false at first and true after SetCurrentSeason(1), and a wanted
        // season 2 is met by a completed season 3.
        var (bus, tutorial, data) = (player.Get<Bus>(), player.Get<DynamicFtueService>(), player.Get<PlayerManager>());
        (FtueRequirement Requirement, Action Change)[] cases =
        [
            (new ActionSavedAsCompletedRequirement { Component = new(-3) }, () => player.Get<PreferenceStore>().Set("-3", 1)),
            (new ComponentCompletedRequirement { Component = new(4) }, () => tutorial.AddComponentCompleted(new(4))),
            (new FeatureUnlockFtueDone { FeatureUnlockType = FeatureUnlockType.Stamina }, () => data.GetUserDetails()!.FtueStaminaTutorialCompletedAt = DateTime.UnixEpoch),
            (new FeatureUnlockFtueDone { FeatureUnlockType = FeatureUnlockType.CardSkills }, () => data.GetUserDetails()!.FtueCardSkillsTutorialCompletedAt = DateTime.UnixEpoch),
            (new FtueSeasonCompletedRequirement { Season = 2 }, () => tutorial.LastCompletedSeason = 3),
            (new LogicNotRequirement { Requirement = new FtueCurrentlyInSeasonRequirement { Season = 0 } }, () => tutorial.SetCurrentSeason(1)),
            (new FtuePYSEnabledRequirement { PYSEnabled = true }, () => data.PickYouStarFeatureFlagEnabled = true),
            (new OldFtueVariantRequirement { Variant = EFtueVariant.B }, () => player.Get<FtueService>().SetFtueVariant("variant_b")),
            (new FtueCurrentClubProgressionRequirement { WantedLevel = 3 }, () => player.Get<Game.Daily.ClubProgressionService>().UserClubProgression!.Level = 3),
            (new InMatchRequirement(), () => bus.Publish(new MatchStartedEvent())),
            (new MultipleRequirements { Requirement = [new FtueVariantRequirement { Variant = EFtueVariant.A }, new InLeagueSeasonRequirement()] }, () => player.Leagues.CurrentlyInSeason = true),
            (new FullyLoggedInRequirement(), () => bus.Publish(new LoginTriggerEvent(LoginTrigger.ExistingUserFlow))),
            (new FtueCompletedRequirement(), () => player.Get<PreferenceStore>().Set(PlayerManager.FtueCompletedKey, 1)),
            (new CanUpgradeCardRequirement(), () => data.GetFootballerSquad().ForEach(own => own.CardData.Exp = 1_000_000)),
        ];
        // The coins are there for the card upgrade, so that experience is all that is missing in
        // the last case. The forced Initialize loads them before the cases begin to change the
        // data.
        await player.Have(coins: 1_000_000, gems: 0);
        await player.While(data.Initialize(force: true));
        await player.Pass(1);
        foreach (var (requirement, change) in cases)
        {
            // The requirements are built by hand, so Inject has to supply their services.
            // Initialize must come before the change, because some learn of it from an event on
            // the Bus and would miss one published earlier.
            player.Get<Autofac.ILifetimeScope>().Inject(requirement).Initialize();
            var before = requirement.IsMet();
            change();
            // The requirement stands on both sides so that a failure names the case. Before the
            // change it must be unmet, after it met.
            Assert.Equal((requirement, false, true), (requirement, before, requirement.IsMet()));
        }
    }

    /// <summary>A press in the guide's first moment doesn't count.</summary>
    static async Task Answer(Journey player)
    {
        await player.See("Got it");
        await player.Pass(1);
        await player.Press("Got it");
    }

    static void Newcomer(Velmora.Server.GameServer server) => server.Switches.Tutorial = true;

    static string Script(params string[] steps) => $"<FtueAsset>{string.Concat(steps)}</FtueAsset>";

    /// <param name="trigger">Its kind and attributes.</param>
    static string Step(string trigger, int id, string content) =>
        $"<{trigger} {(trigger.Contains("CheckIf") ? "" : "CheckIfFtueIsCompleted='false'")}><FtueComponent Guid='{id}'>{content}</FtueComponent></{trigger.Split(' ')[0]}>";

    /// <summary>
    /// The results keep the order of the ids, so Completed(player, 1, 2, 3) can be compared with a
    /// list of three.
    /// </summary>
    static bool[] Completed(Journey player, params int[] ids) => [.. ids.Select(id => player.Get<DynamicFtueService>().IsComponentCompleted(new(id)))];

    /// <summary>
    /// Four things must be back to normal: no step is running, no overlay is open, the tab bar
    /// reacts and input isn't blocked.
    /// </summary>
    static void AssertFree(Journey player) => Assert.Equal(
        (false, null, true, false),
        (player.Get<DynamicFtueService>().IsActive, player.Overlay, player.Get<BarsService>().TabBarInteractivity.Value, player.Get<InputService>().IsBlocked));

    /// <summary>
    /// Waits for the sign-in screen, so the player must be logged out. The reply to the account
    /// request isn't examined, which lets the same call serve a returning player whose account
    /// exists. The main menu is entered by hand because the login doesn't go through the screen's
    /// buttons.
    /// </summary>
    static async Task SignInAs(Journey player, string email)
    {
        await player.See("Play as guest");
        using var browser = new HttpClient();
        await browser.PostAsync(player.Server!.Address + "/account/create", new FormUrlEncodedContent([new("email", email), new("password", "three sticks")]));
        await player.While(player.Get<AuthenticationManager>().DoLoginAsync(email, "three sticks"));
        await player.While(player.Go(EGameState.MainMenu));
    }
}
