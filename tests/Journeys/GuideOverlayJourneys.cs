/*
 * Checks the guide overlay, its speaking box, pointing hand, input blocker, popups and stories, by
 * running short scripts of tutorial actions against real screens. Rehearsal.Of wraps the actions
 * into a script, Journey.Start loads it, and Begin sets the step going. AtTheSquad leaves Begin to
 * the test, so that things can be arranged first, whereas AtHome returns with the step already
 * begun. Many waits are placed just before and just after a limit, often ViewFtue.LongestBlock, so
 * a change to those durations in the app shifts what these tests prove.
 */
using Avalonia;
using Avalonia.Controls;
using Avalonia.Headless.XUnit;
using Avalonia.Input;
using Avalonia.Media;
using Avalonia.VisualTree;

namespace Velmora.Tests;

public class GuideOverlayJourneys
{
    const string Welcome = "FTUE/Home_Welcome", Intro = "FTUE/Squad_Intro", Play = "FTUE/Season_Play";

    /// <summary>
    /// A spoken line without a close button, followed by a wait for the play button. The line stays
    /// readable while the hand points, so tests can use its text as the sign that pointing has
    /// begun.
    /// </summary>
    static readonly string PointAtPlay = $"""<ShowBrisaDialog LocalizedStrings="{Play}" />{Rehearsal.Presses("LeaguePlay")}""";

    [AvaloniaTheory]
    [InlineData("en")]
    [InlineData("de")]
    public async Task The_guide_speaks_until_she_is_answered_and_then_points(string language)
    {
        // The first line has its own term, distinct from Play, so seeing Play later proves that
        // the script has moved on.
        var script = Rehearsal.Of($"""<ShowBrisaDialog Guid="77" Target="LeaguePlay" LocalizedStrings="FTUE/Season3_Play" UseDialogCloseButton="true" AnchorType="BottomHigh" />{PointAtPlay}""");
        await using var player = await AtTheSquad(Journey.Start(script: script, language: language, motion: true));
        await player.Begin();
        var words = await player.Find<TextTypewriterController>();
        await player.Film("speaking", 0.45, 3);

        // the first press beside the button only ends the writing
        await player.Touch(new Point(720, 600));
        Assert.True(!words.IsWriting && player.Overlay!.ShowingBrisaDialog);
        await player.Pass(0.4);
        player.Picture("said", large: true);
        // The hand must not appear until the first line is answered; the next touch does that.
        Assert.Null(player.PointedAt);
        await player.Touch(new Point(720, 600));

        await player.See(Terms.Get(Play));
        await player.Film("pointing", 1.2, 4);
        await player.Pass(1);
        player.Picture("pointing", large: true);
        // Y grows downwards, so the box's lower edge is its middle plus half its height. With the
        // target's middle at 1000 that edge must lie above 900.
        var box = player.Seen<GuideBox>().Single();
        Assert.True(player.Middle(box).Y + box.Bounds.Height / 2 < player.Middle(player.PointedAt!).Y - 100, "the box covers the target");

        // After a long rest no animation may still be asking for frames, even though this journey
        // runs with motion on.
        await player.Rest(60);
        Assert.False(player.Frames.IsMoving);
        await player.FollowHand();
        await player.Find<QuickMatchView>();
    }

    [AvaloniaFact]
    public async Task What_a_line_speaks_of_can_be_pressed_in_place_of_its_button()
    {
        var script = Rehearsal.Of($"""<ShowBrisaDialog Guid="77" Target="LeaguePlay" LocalizedStrings="{Play}" UseDialogCloseButton="true" />""");
        await using var player = await AtTheSquad(Journey.Start(script: script));
        await player.Begin();
        // The touch goes to the button itself, not to the dialog's close button. One press has to
        // end the line and also open the match view.
        await player.Touch(player.Seen<SquadLeaguePlayButton>().Single());

        await player.Find<QuickMatchView>();
        // A missing overlay counts as not speaking, since null == true is false.
        Assert.False(player.IsLed() || player.Overlay?.ShowingBrisaDialog == true);
    }

    [AvaloniaFact]
    public async Task She_walks_to_the_place_of_her_next_line()
    {
        var lines = $"""<ShowBrisaDialog LocalizedStrings="{Welcome}" /><WaitForDuration WaitDuration="1" /><ShowBrisaDialog LocalizedStrings="{Intro}" AnchorType="Top" />""";
        await using var player = await AtTheSquad(Journey.Start(script: Rehearsal.Of(lines), motion: true));
        await player.Begin();
        var (box, tops) = (await player.Find<GuideBox>(), new List<double>());
        // M32 is the vertical offset of the box's transform, recorded at every animated frame to
        // give the path of the walk.
        using var watch = player.Frames.OnAnimate(() => tops.Add(box.RenderTransform!.Value.M32));
        await player.Pass(2);

        // Upwards means a smaller offset, so first minus last is the height climbed.
        Assert.True(tops[0] - tops[^1] > 1000);
        // Neighbouring frames are paired to rule out a jump. Offsets 1500, 1200, 400 would climb
        // 1100 and pass the check above, but the step of 800 fails here.
        Assert.All(tops.Zip(tops.Skip(1)), step => Assert.InRange(Math.Abs(step.Second - step.First), 0, 400));
    }

    [AvaloniaTheory]
    [InlineData(Key.Enter)]
    [InlineData(Key.Space)]
    public async Task Keys_press_what_the_hand_points_at_and_nothing_under_the_blocker(Key key)
    {
        var script = Rehearsal.Of($"""<ShowBrisaDialog LocalizedStrings="{Intro}" UseDialogCloseButton="true" />{PointAtPlay}""");
        await using var player = await AtTheSquad(Journey.Start(script: script));
        // Chosen and focused before the guide begins, so that keyboard focus rests on a button
        // that the blocker will cover. The key must then answer the guide and not press this
        // button.
        var close = player.Seen<Button>().First(button => button.Name == "Close" && player.IsOnTop(button));
        close.Focus(NavigationMethod.Tab);
        await player.Begin();
        await player.Keys(key);
        await player.See(Terms.Get(Play));

        // Neither a touch on the covered button nor Escape and Tab may get past the blocker: the
        // hand keeps its target and the focus stays on the guide's own button.
        await player.Touch(close);
        await player.Keys(Key.Escape, Key.Tab, Key.Tab, Key.Escape);
        await player.Pass(1);
        Assert.IsType<SquadLeaguePlayButton>(player.PointedAt);
        Assert.IsType<FtueButton>(player.Focused);

        await player.Keys(key);
        await player.Find<QuickMatchView>();
        Assert.False(player.IsLed());
    }

    [AvaloniaTheory]
    [InlineData(FlowDirection.LeftToRight)]
    [InlineData(FlowDirection.RightToLeft)]
    public async Task The_hand_follows_its_target(FlowDirection direction)
    {
        await using var player = await AtTheSquad(Journey.Start(script: Rehearsal.Of(PointAtPlay), name: $"Hand-{direction}"));
        player.Get<VelmoraViewRoot>().FlowDirection = direction;
        await player.Begin();
        // The target is moved, its parent narrowed and the window resized after the hand has
        // settled, so a position computed once at the start would now be wrong.
        player.PointedAt!.RenderTransform = new TranslateTransform(-80, -900);
        ((Control)player.PointedAt.Parent!).Width = 500;
        player.Resize(1200, 700);
        await player.Pass(0.1);
        player.Picture();

        var tap = player.Seen<FtueButton>().Single();
        // The guide's press area may lie at most 4 units from the middle of the target, in either
        // flow direction.
        Assert.True(((Vector)(player.Middle(player.PointedAt) - player.Middle(tap))).Length < 4);
        await player.FollowHand();
        await player.Find<QuickMatchView>();
    }

    [AvaloniaFact]
    public async Task The_overlay_steps_aside_for_a_popup_over_its_target()
    {
        await using var player = await AtTheSquad(Journey.Start(script: Rehearsal.Of(PointAtPlay)));
        await player.Begin();
        await player.While(player.Get<IViewService>().ShowViewAsync(EViewKey.RedeemCode));
        // One second longer than the longest block, to show that a target hidden by a popup does
        // not let the step run out. The hand must still lead on once the popup is closed.
        await player.Pass(ViewFtue.LongestBlock + 1);
        Assert.Null(player.PointedAt);

        await player.Keys(Key.Escape);
        await player.FollowHand();
        await player.Find<QuickMatchView>();
    }

    [AvaloniaFact]
    public async Task A_popup_that_has_sent_the_target_away_can_be_answered()
    {
        await using var player = await AtHome(Rehearsal.Presses("CollectionTab"));
        // Borrowing the tab bar's visibility as false takes the target off the screen until the
        // loan is disposed of. The popup has to be answered while the loan is held, otherwise the
        // test would not cover a missing target.
        var loan = player.Get<BarsService>().TabBarVisibility.Borrow(false);
        await player.While(player.Get<IViewService>().ShowViewAsync(EViewKey.RedeemCode));
        await player.Pass(2);
        Assert.True(player.CanPress("Close"));
        await player.Pass(ViewFtue.LongestBlock);
        await player.Press("Close");
        loan.Dispose();
        await player.FollowHand();
        await player.SeeStepEnd();
    }

    [AvaloniaFact]
    public async Task A_target_may_come_late_but_nobody_waits_for_ever()
    {
        // The player signs in but does not open the squad, so the play button is not there when
        // the step begins.
        await using var player = Journey.Start(script: Rehearsal.Of(PointAtPlay));
        await player.SignInAtTier(0);
        await player.Begin();
        // Input is held for half of LongestBlock, then released while the step still waits, and
        // the step ends within another half. Were LongestBlock 10, the checks would fall at 4
        // seconds (blocked) and 6 (free, still led), with the end due by 11.
        await player.Pass(ViewFtue.LongestBlock / 2 - 1);
        Assert.False(player.CanPress("More"));
        await player.Pass(2);
        Assert.True(player.CanPress("More") && player.IsLed());
        await player.SeeStepEnd(seconds: ViewFtue.LongestBlock / 2);

        // The same step begun again, this time with the target arriving while it waits.
        await player.Begin();
        await player.OpenLeagueSquad();
        await player.FollowHand();
        await player.Find<QuickMatchView>();
    }

    [AvaloniaFact]
    public async Task A_blocker_that_offers_nothing_lets_go()
    {
        // Input is blocked with no hand and no line, so the player has nothing to answer. The
        // block must hold one second before LongestBlock and be gone half a second after it.
        await using var player = await AtHome("""<SetFtuePointerVisible IsVisible="false" BlockInput="true" />""");
        await player.Pass(ViewFtue.LongestBlock - 1);
        Assert.False(player.CanPress("More"));
        await player.Pass(1.5);
        Assert.True(player.CanPress("More"));
    }

    [AvaloniaFact]
    public async Task A_line_in_passing_goes_by_itself_and_holds_no_press()
    {
        await using var player = await AtHome("<ShowBrisaDynamicDialog />");
        foreach (var line in new[] { Welcome, Intro })
        {
            // The line is handed to the service before Begin, because the action carries no text
            // of its own.
            player.Get<DynamicFtueService>().SetCurrentDynamicBrisaDialog(line);
            await player.Begin();
            await player.Pass(2.5);
            Assert.True(player.Sees(Terms.Get(line)) && player.CanPress("More"));
        }
        // With 2.5 seconds already passed, the last line has to vanish by about 3.1 without a
        // press.
        await player.NoLongerSee(Terms.Get(Intro), seconds: 0.6);
    }

    [AvaloniaFact]
    public async Task A_popup_turns_its_sentences_by_time_or_by_press()
    {
        await using var player = await AtHome($"""
            <DisplayPopup DisplayBackground="true">
              <PopupAsset Size="Big">
                <PopupSentence TexteLoc="{Welcome}" HasTitle="true" TitleLoc="FTUE/BTN/LetsGo" UseTimer="true" />
                <PopupSentence TexteLoc="{Intro}" />
              </PopupAsset>
            </DisplayPopup>
            <DisplayPopup DisplayBackground="true" UseFtueActionButtonToContinue="true" ActionButtonTerm="FTUE/BTN/ShowMe" ShowButtonAfterTime="1"
                          DelayBeforeClosingPopup="true" DelayBeforeClosing="2">
              <PopupAsset><PopupSentence TexteLoc="{Play}" /><PopupSentence TexteLoc="{Welcome}" /></PopupAsset>
            </DisplayPopup>
            """);
        // Just before the timer turns the page: the titled first sentence is still shown, without
        // a Got it button, and the next must follow within half a second.
        await player.Pass(2.7);
        Assert.True(player.Sees("Let's go") && !player.CanPress("More") && !player.Sees("Got it"));
        player.Picture("big");
        await player.See(Terms.Get(Intro), seconds: 0.5);
        Assert.False(player.Sees("Let's go"));
        await player.Keys(Key.Enter);

        await player.See(Terms.Get(Play));
        // ShowButtonAfterTime is 1, so the button is missing at first and has come after 1.1
        // seconds.
        Assert.False(player.CanPress("Show me"));
        await player.Pass(1.1);
        player.Picture("small");
        await player.Keys(Key.Space);
        // The step ends at the press, while the popup itself lingers for its closing delay of 2
        // seconds: at 1.5 its text is still there without the button, and at 2.2 the box is gone
        // and home can be pressed.
        await player.SeeStepEnd(seconds: 0.2);
        await player.Pass(1.5);
        Assert.True(player.Sees(Terms.Get(Play)) && !player.Sees("Show me"));
        await player.Pass(0.7);
        Assert.True(player.CanPress("More") && !player.Seen<GuideBox>().Any());
    }

    [AvaloniaFact]
    public async Task Stories_and_pages_are_waited_for_and_those_that_cannot_be_told_are_passed()
    {
        await using var player = await AtHome($"""
            <ShowOnboardingStory OnBoardingID="GenericNarrator" LocalizedStrings="{Welcome}" LocalizedStringsNoPYS="{Intro}" />
            <ShowOnboardingSquadView OpeningState="Trait" />
            <ShowDueloStoryIfNeeded />
            <ShowOnboardingStory OnBoardingID="GameIntro" />
            <ShowBrisaDialog LocalizedStrings="{Welcome}" LocalizedStringsNoPYS="{Play}" UseDialogCloseButton="true" ForceCloseViewFtueOnCompletion="true" />
            """);
        // Set while the first story is still waiting for its answer, so it is in place before the
        // script reaches the GameIntro story.
        player.Get<PreferenceStore>().Set(nameof(EOnBoarding.GameIntro), 0);
        // This player is given the LocalizedStringsNoPYS text, here and in the closing dialog, so
        // Intro appears instead of Welcome.
        await player.See(Terms.Get(Intro));
        await player.Pass(1);
        player.Picture("story", large: true);
        await player.Press("Got it");
        await player.Find<OnBoardingSquadView>();
        await player.Pass(3);
        // The squad page must hold the script until it is answered. The two stories after it
        // cannot be told and are passed over, so the dialog follows straight after Enter.
        Assert.False(player.Sees(Terms.Get(Play)));
        await player.Keys(Key.Enter);

        await player.See(Terms.Get(Play));
        Assert.Empty(player.Seen<OnBoardingSquadView>());
        await player.Keys(Key.Escape);
        await player.SeeStepEnd();
        // ForceCloseViewFtueOnCompletion removes the overlay altogether when the step ends.
        Assert.Null(player.Overlay);
    }

    [AvaloniaFact]
    public async Task The_story_of_a_running_versus_event_is_told_before_the_step_goes_on()
    {
        // Started by hand rather than through AtHome, because events must be switched on at the
        // server before sign-in.
        await using var player = Journey.Start(prepare: server => server.Switches.Events = true, script: Rehearsal.Of($"""<ShowDueloStoryIfNeeded /><ShowBrisaDialog LocalizedStrings="{Play}" />"""));
        await player.SignIn();
        await player.SeeHome();
        await player.Begin();

        await player.Find<OnBoardingView>();
        await player.Pass(3);
        Assert.False(player.Sees(Terms.Get(Play)));
        // The Pupil answers the story's pages until the next line of the script is seen.
        await new Pupil().Follow(player, () => player.Sees(Terms.Get(Play)));
    }

    [AvaloniaFact]
    public async Task A_target_may_turn_and_shrink_the_hand_for_itself_alone()
    {
        await using var player = await AtTheSquad(Journey.Start(script: Rehearsal.Of(Rehearsal.Presses("PitchCardOfStar", "InspectorClose"))));
        // The settings are changed before Begin, so the hand reads them when it first comes to
        // this target.
        var target = player.Seen<LeagueSquadBuildingView>().Single().GetVisualDescendants().OfType<FtueSwapInYourStarBehaviour>().Single();
        (target.SpecificScale, target.UpsideDown, target.UsePointerPositionForButton) = (0.6, true, true);
        await player.Begin();
        var hand = await player.Find<FtuePointer>();
        player.Picture();
        // An upside-down hand has its tip above the target's middle, that is, at a smaller Y.
        Assert.Equal((0.6, true), (hand.Size, hand.TipPosition.Y < player.Middle(player.PointedAt!).Y));

        await player.FollowHand();
        await player.Until(() => player.PointedAt?.Name == "Close", "see the next target");
        // The next target sets nothing special, so size 1 and upright show that the first target's
        // settings were not carried over.
        Assert.Equal((1, false), (hand.Size, hand.IsUpsideDown));
        await player.Keys(Key.Escape);
        await player.Until(() => !player.IsLed(), "go back with Escape, as the hand says");
    }

    [AvaloniaFact]
    public async Task The_pack_hint_comes_back_after_each_press_until_the_eighth()
    {
        await using var player = await AtHome("""<SetFtuePointerVisible IsVisible="false" />""");
        player.Overlay!.StartPackPointer();
        player.Get<Bus>().Publish(new StartedRewardAnimationEvent());
        var hand = await player.Find<FtuePointer>();
        // The resting place before any press, against which later positions are compared.
        var middle = hand.TipPosition;
        for (var press = 1; press <= 8; press++)
        {
            player.Get<Bus>().Publish(new SkipRewardAnimationEvent());
            await player.Pass(2.8);
            Assert.False(hand.IsVisible);
            await player.Pass(0.4);
            // After each press the hand is away at 2.8 seconds and due back by 3.2. Presses 1 to 5
            // bring it back somewhere else, 6 and 7 in the middle, and after the eighth it stays
            // hidden with its tip still in the middle.
            Assert.Equal((press < 8, press >= 6), (hand.IsVisible, hand.TipPosition == middle));
        }
    }

    [AvaloniaFact]
    public async Task The_hand_shows_a_drag_again_and_again_until_it_is_stopped_for_good()
    {
        await using var player = await AtHome("""<SetFtuePointerVisible IsVisible="false" />""");
        var (overlay, from, to) = (player.Overlay!, new Point(200, 600), player.Seen<Button>().First(button => button.Name == "More"));
        overlay.SetDragPointer(from, to);
        var hand = await player.Find<FtuePointer>();
        // Long enough for one drag to reach its end; the restart must then put the tip exactly on
        // the starting point.
        await player.Pass(2.2);
        Assert.True(((Vector)(hand.TipPosition - player.Middle(to))).Length < 1);
        await player.Until(() => hand.TipPosition == from, "see the drag begin anew", seconds: 0.5);

        overlay.StopDragPointer();
        // A drag asked for after the stop must be ignored. The wait of 3 seconds outlasts a whole
        // drag, so a late start would be noticed.
        overlay.SetDragPointer(from, to);
        await player.Pass(3);
        Assert.False(hand.IsVisible);
    }

    static async Task<Journey> AtTheSquad(Journey player)
    {
        // Takes a journey that is already started, so each test can choose its script, language
        // and motion, and hands it back for the test to dispose of.
        await player.SignInAtTier(0);
        await player.OpenLeagueSquad();
        return player;
    }

    /// <summary>
    /// The compiler fills in the calling test's name, which is passed on so that the journey is
    /// named after the test and not after this helper.
    /// </summary>
    static async Task<Journey> AtHome(string actions, [System.Runtime.CompilerServices.CallerMemberName] string name = "")
    {
        var player = Journey.Start(script: Rehearsal.Of(actions), name: name);
        await player.SignIn();
        await player.SeeHome();
        await player.Begin();
        return player;
    }
}
