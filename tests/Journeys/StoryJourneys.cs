/*
 * Exercises the stories that introduce leagues and features: their pages, the ways to turn, hold
 * or leave them, and what is remembered afterwards. OnBoardingService starts a story and returns a
 * task that ends with it. The tests keep that task, drive the view meanwhile and await it last;
 * awaiting it first would block, as nobody would turn the pages. A story that was told to its end
 * calls back and is remembered, while one that breaks off does neither, and the input has to be
 * free again in both cases.
 */
using Avalonia.Headless.XUnit;
using Avalonia.Input;

namespace Velmora.Tests;

public class StoryJourneys
{
    [AvaloniaTheory]
    [InlineData("en", 0)]
    [InlineData("de", 6)]
    public async Task A_leagues_guide_tells_six_pages_and_the_story_is_remembered(string language, int league)
    {
        await using var player = Journey.Start(language: language);
        await player.SignIn();
        // The league's configuration is looked up next, so the leagues must be known by then.
        await player.KnowLeagues();
        var (stories, config) = (player.Get<OnBoardingService>(), player.Leagues.Config.FindLeagueConfig(league)!);
        var finished = 0;
        player.Get<Bus>().Subscribe<LeagueOnboardingFinishedEvent>(_ => finished++);

        var telling = stories.PlayLeagueStory(config);
        for (var page = 1; page <= 6; page++)
        {
            await player.See(Terms.Get($"Leagues/Stories/{config.Name}_{page}"));
            await player.Pass(0.2);
            player.Picture($"{language}-{page}");
            // The description of boosted traits belongs to the fifth page alone; the comparison
            // also checks that the other five don't show it.
            Assert.Equal(page == 5, player.Sees(Terms.Get("Leagues/Descriptions/Boosted_Traits")));
            // Checked on each page before it is turned: even on the sixth the story is neither
            // remembered nor announced until the last "Next".
            Assert.Equal((false, 0), (stories.HasSeenLeagueStory(league), finished));
            await player.Press("Next");
        }
        await player.While(telling);

        Assert.Equal((true, 1), (stories.HasSeenLeagueStory(league), finished));
        Assert.False(player.Get<InputService>().IsBlocked);
        Assert.Empty(player.Seen<OnBoardingView>());
    }

    [AvaloniaFact]
    public async Task Presses_and_keys_turn_the_pages_and_a_press_that_stays_holds_one_still()
    {
        await using var player = Journey.Start(motion: true);
        await player.SignIn();
        var told = 0;
        var stories = player.Get<OnBoardingService>();
        var telling = stories.StartOnBoardingAsync(EOnBoarding.Collection, () => told++);
        var story = await player.Find<FeatureStory>();
        await player.Film("opening", 1.4, 4);

        // A touch at 470 means back and one at 480 means forward, so the border lies between them.
        // On page 0 there is nothing to go back to and the page stays.
        await player.Touch(new Avalonia.Point(470, 1000));
        Assert.Equal(0, story.CurrentPage);
        await player.Touch(new Avalonia.Point(480, 1000));
        Assert.Equal(1, story.CurrentPage);
        await player.Hold(new Avalonia.Point(1000, 1000), 0.3);
        // While the finger is down the progress must stand still for a whole second. After the
        // release the page plays to its end and is still page 1, so a long press doesn't also
        // count as a turn.
        var played = story.Played;
        await player.Pass(1);
        Assert.Equal(played, story.Played);
        await player.Drop();
        await player.Until(() => story.Played == 1, "see the page play on");
        Assert.Equal(1, story.CurrentPage);
        await player.Touch(new Avalonia.Point(470, 1000));
        Assert.Equal(0, story.CurrentPage);
        // From page 0 the keys lead to 1, 2, 1 and 2: Right, Space and Enter go forward, Left goes
        // back.
        await player.Keys(Key.Right, Key.Space, Key.Left, Key.Enter);
        Assert.Equal(2, story.CurrentPage);
        player.Key(Key.Enter);
        player.Key(Key.Enter);
        await player.While(telling);
        Assert.Equal(1, told);

        // Not forced and already told, the story ends at once without a view and without a second
        // callback.
        await player.While(stories.StartOnBoardingAsync(EOnBoarding.Collection, () => told++));
        Assert.Equal(1, told);
    }

    [AvaloniaFact]
    public async Task Escape_leaves_a_story_that_the_player_has_opened_but_not_one_that_he_must_hear()
    {
        await using var player = Journey.Start();
        await player.SignIn();
        var stories = player.Get<OnBoardingService>();

        // A forced start is the player's own wish, so Escape may end it. Going back on the first
        // page, by touch or by key, must not close it.
        var asked = stories.StartOnBoardingAsync(EOnBoarding.StaminaFtue, forced: true);
        var story = await player.Find<FeatureStory>();
        await player.Touch(new Avalonia.Point(470, 1000));
        await player.Keys(Key.Left);
        Assert.True(story.IsAlive());
        player.Key(Key.Escape);
        await player.While(asked);

        var told = stories.StartOnBoardingAsync(EOnBoarding.StaminaFtue);
        await player.Find<FeatureStory>();
        // Of these four keys only Enter moves the story on. If Escape counted for anything, the
        // task could be complete at the next line.
        await player.Keys(Key.Escape, Key.Enter, Key.Escape, Key.Escape);
        Assert.False(told.IsCompleted);
        await player.HurryUntil(() => told.IsCompleted, "hear the story to its end");
    }

    [AvaloniaFact]
    public async Task Every_story_of_a_feature_is_told_and_only_some_are_told_again_unasked()
    {
        await using var player = Journey.Start(language: "de");
        await player.SignIn();
        var stories = player.Get<OnBoardingService>();
        // Stories without pages of their own take their texts from here, so they have to be set
        // before the loop reaches such a story.
        stories.SetDynamicNarratorTextsLoc(["FTUE/Squad_Intro", "FTUE/Drills_Intro"]);
        var all = await player.While(player.Get<ContentCatalogue>().LoadAsync<OnBoardingConfigAsset>(nameof(OnBoardingConfigAsset)));

        // League stories are left out because they depend on a league's configuration, which
        // StartOnBoardingAsync isn't given.
        foreach (var (type, pages, _, _, _, _) in all.OnBoardingList.Where(story => story.Type is not (EOnBoarding.League or EOnBoarding.SpecialLeague)))
        {
            var telling = stories.StartOnBoardingAsync(type);
            foreach (var term in pages.Count > 0 ? pages.Select(page => page.Term) : stories.DynamicNarratorTexts)
            {
                await player.See(Terms.Get(term));
                await player.Pass(0.2);
                player.Picture($"{type}-{term[^1]}");
                await player.Press("Next");
            }
            await player.While(telling);
        }
        // Both have just been told, yet only the second may start again unasked: having heard a
        // story doesn't settle the matter for every type.
        Assert.False(stories.CanStartOnBoarding(EOnBoarding.ClubProgression));
        Assert.True(stories.CanStartOnBoarding(EOnBoarding.StaminaFtue));
    }

    [AvaloniaFact]
    public async Task A_story_that_is_missing_fails_or_is_taken_away_frees_the_input_and_counts_as_unheard()
    {
        await using var player = Journey.Start();
        await player.SignIn();
        await player.KnowLeagues();
        var (stories, input) = (player.Get<OnBoardingService>(), player.Get<InputService>());

        player.ExpectError("unable to find on boarding asset ref of type None");
        // A missing story is reported in the log and ends normally. The callback fails the test,
        // since nothing was told.
        await player.While(stories.StartOnBoardingAsync(EOnBoarding.None, () => Assert.Fail("it wasn't told")));
        Assert.False(input.IsBlocked);

        // Here the exception does reach the caller, and the input must be released all the same.
        await Assert.ThrowsAsync<NullReferenceException>(() => player.While(stories.PlayLeagueStory(new() { Id = 0, Name = "Broken", Story = null! })));
        Assert.False(input.IsBlocked);

        var telling = stories.StartOnBoardingAsync(EOnBoarding.Collection, () => Assert.Fail("it wasn't told"), forced: true);
        await player.Find<FeatureStory>();
        // Removing the view from outside has to end the waiting task too; otherwise the next line
        // would hang. The story counts as unheard and may start again.
        await player.While(player.Get<IViewService>().DestroySideViewsAsync());
        await player.While(telling);
        Assert.False(input.IsBlocked);
        Assert.True(stories.CanStartOnBoarding(EOnBoarding.Collection));
        // A real press that reaches the squad shows that the input works and isn't only reported
        // as free.
        await player.Press("Squad");
        await player.Reach(EGameState.Squad);
    }
}
