/*
 * Drives the match view through single moments and checks what the player sees and what is
 * counted: chances, score, skips and the stop for an injury. One journey runs a match that the
 * server arranges; the others get their moments from HandedMatch. The tests wait for a state of
 * the view's sequence and press or look while it lasts. Those waits must follow the order in which
 * the view goes through its states, because a missed state comes back only with a later moment.
 */
using Avalonia;
using Avalonia.Controls;
using Avalonia.Headless.XUnit;
using Avalonia.Input;
using Velmora.Server.Matches.Engine;
using static Velmora.Game.Matches.MatchWebSocketMessages;
using static Velmora.Game.Matches.MatchWebSocketMessages.MatchEventType;

namespace Velmora.Tests;

public class DuelJourneys
{
    static readonly Point Anywhere = new(900, 1500);

    /// <summary>
    /// Three duels follow each other, and WatchChance is called once for each, in order. The
    /// figures fit a share rounded up: 40 of 70 is 57.1, shown as 58; then 46 of 76 gives 61, 50 of
    /// 80 gives 63 and 50 of 85 gives 59. In the third duel the raised 35 and 50 hold from the
    /// start, so a single figure follows the question marks: 35 of 85, or 42.
    /// </summary>
    [AvaloniaFact]
    public async Task Bonuses_move_the_chance_once_and_stay_with_their_cards()
    {
        await using var player = Journey.Start();
        var match = await HandedMatch.Begin(player);
        match.GiveBonuses();
        await match.PlayHalf(match.Moment(FirstHalfStart), match.Moment(Miss, intensity: 2), match.Moment(Goal, intensity: 3), match.Moment(Save, isHome: false, intensity: 5));

        // 40 against 30, and too calm for bonuses
        Assert.Equal(["??%", "58%"], await WatchChance());
        // the trait makes 46 of 40, the skill 50; then the rival's trait 35 of 30
        Assert.Equal(["??%", "58%", "61% up", "63% up", "59% down"], await WatchChance());
        // The goal counts only after its chance was shown: WatchChance returns as the state
        // changes, and the score is still 0.
        Assert.Equal(0, match.Service.HomeScore);
        // the keeper's 35 against 50, with nothing left to reveal
        Assert.Equal(["??%", "42%"], await WatchChance());
        await match.Reach(ESequenceState.SequenceComplete);
        Assert.Equal("1:0", player.Seen<ScorelinePanel>().Single().Score);
        Assert.True(player.Sees("21'") && player.Sees("<b>Mara</b>"));

        // what stands long enough to be read
        async Task<List<string>> WatchChance()
        {
            await match.Reach(ESequenceState.ProbabilityAndBonuses);
            var chance = player.Seen<TextBlock>().Single(text => text.Name == "Probability");
            var config = ShortMatchExperienceConfig.Instance!;
            List<string> frames = [];
            for (; match.View.CurrentState == ESequenceState.ProbabilityAndBonuses; await player.Pass(0))
                frames.Add(chance.Text + (chance.Foreground == config.PositiveColor ? " up" : chance.Foreground == config.NegativeColor ? " down" : ""));
            player.Picture();
            // Figures that merely run past stand in 12 samples or fewer and drop out. The rest
            // come in the order in which they were first seen, which the expected lists rely on.
            return [.. frames.CountBy(text => text).Where(text => text.Value > 12).Select(text => text.Key)];
        }
    }

    [AvaloniaFact]
    public async Task The_shown_chance_is_the_one_that_the_server_threw_and_the_first_skip_names_its_moment()
    {
        await using var player = Journey.Start();
        await player.SignIn();
        player.Arrange([new(MomentKind.Goal), new(MomentKind.Miss, Home: false), new(MomentKind.Miss), new(MomentKind.Goal, Home: false), new(MomentKind.Save)], []);
        await player.StartMatch();
        await player.HurryTo(EGameState.FirstHalf);
        var view = await player.Find<ShortMatchExperienceView>();
        foreach (var moment in player.StoredMatch.Moments.Take(4))
        {
            // Both states are awaited in turn: FinalizeEntry alone could still be that of the duel
            // before, with another chance on show.
            await player.Until(() => view.CurrentState == ESequenceState.ProbabilityAndBonuses, "see a duel");
            await player.Until(() => view.CurrentState == ESequenceState.FinalizeEntry, "see its chance");
            Assert.Contains($"{moment.Shot!.Chance}%", player.Read());
        }
        // Four duels have been watched, so this commentary belongs to the Save, which thereby
        // becomes the first moment skipped.
        await player.Until(() => view.CurrentState == ESequenceState.Narrative, "read the commentary");
        await player.HurryTo(EGameState.HalfTime);
        await player.Until(() => player.StoredMatch.SkippedMoment != null, "tell the server of the skip");
        Assert.Equal(player.Get<ShortMatchService>().GetMatchEvents().Single(moment => moment.Type == Save).MomentId, player.StoredMatch.SkippedMoment);
    }

    [AvaloniaFact]
    public async Task A_goal_counts_once_wherever_it_is_skipped()
    {
        await using var player = Journey.Start();
        var match = await HandedMatch.Begin(player);
        match.GiveBonuses();
        ESequenceState[] states = [ESequenceState.Narrative, ESequenceState.CardsIntro, ESequenceState.ProbabilityAndBonuses, ESequenceState.FinalizeEntry];
        // Only the second goal is the rival's, which makes the 3:1 at the end and the rival's
        // crest on one board.
        await match.PlayHalf([.. states.Select((_, i) => match.Moment(Goal, isHome: i != 1, intensity: 5))]);

        foreach (var (skips, state) in states.Index())
        {
            await match.Reach(ESequenceState.MovingToNextEntry);
            player.Click(Anywhere);
            await player.Pass(0.5);
            Assert.True(match.View.CanSkip, "A press hurries the ball, and skips nothing");
            Assert.Equal(skips == 0, player.Sees("A long ball"));
            await match.Reach(state);
            // Two presses in a row must make one skip and one goal: at index 2 both sums go from 2
            // to 3.
            player.Click(Anywhere);
            player.Key(Key.Enter);
            await player.Pass(0.3);
            Assert.Equal((skips + 1, skips + 1), (match.Service.SkipCount, match.Service.HomeScore + match.Service.AwayScore));
            Assert.Empty(player.Seen<ShortMatchExperienceProbabilityPanel>());
            player.Picture(state.ToString());
            var board = player.Seen<GoalScoreBehaviour>().Single();
            Assert.Equal(player.Seen<ScorelinePanel>().Single().Score, string.Concat(Journey.TextsIn(board)));
            Assert.Equal(skips == 1, board.FindControl<Image>("ClubLogo")!.Source == match.Get<PlayerManager>().GetOpponentSquad()!.ClubCrest);
        }
        await match.Reach(ESequenceState.SequenceComplete);
        player.Click(Anywhere);
        Assert.Equal(("3:1", 4), (player.Seen<ScorelinePanel>().Single().Score, match.Service.SkipCount));
    }

    [AvaloniaTheory]
    [InlineData("watched")]
    [InlineData("skipped in its commentary")]
    [InlineData("skipped by itself")]
    public async Task Play_stands_still_for_an_own_injury_until_it_is_answered(string how)
    {
        await using var player = Journey.Start();
        var match = await HandedMatch.Begin(player);
        List<ShowCardInspectorEvent> asked = [];
        match.Get<Bus>().Subscribe<ShowCardInspectorEvent>(asked.Add);
        await match.PlayHalf(match.Moment(MatchEventType.Injury), match.Moment(MatchEventType.Injury, isHome: false), match.Moment(Goal));
        // Auto-skip is set up as if one skip had been made, and what it skips doesn't add to that
        // 1. Space counts as a skip in the commentary but not in CardsIntro, so the watched case
        // ends with 0.
        if (how == "skipped by itself") (match.View.Settings.AutoSkipAfterFirstSkip, match.Service.SkipCount) = (true, 1);
        else if (how == "skipped in its commentary") await SkipIn(ESequenceState.Narrative);
        else await SkipIn(ESequenceState.CardsIntro);

        await player.Until(() => asked.Count > 0, "replace the injured");
        // Neither a press nor waiting may let play go on, or the goal that ends the half would be
        // counted.
        player.Key(Key.Space);
        await player.Rest(30);
        Assert.Equal(0, match.Service.HomeScore);
        Assert.Same(match.Own, asked[0].CardData!.CardData);
        // This callback lets play go on. The rival's injury comes next and asks for nothing, so
        // one event remains the total.
        asked[0].CloseCallback!();
        await match.Reach(ESequenceState.SequenceComplete);
        Assert.Equal((1, 1, how == "watched" ? 0 : 1), (asked.Count, match.Service.HomeScore, match.Service.SkipCount));

        async Task SkipIn(ESequenceState state)
        {
            await match.Reach(state);
            player.Key(Key.Space);
        }
    }

    [AvaloniaTheory]
    [InlineData("en")]
    [InlineData("de")]
    public async Task Every_kind_of_moment_comes_to_its_end_also_late_or_without_a_card(string language)
    {
        await using var player = Journey.Start(language: language, name: $"Moments-{language}");
        var match = await HandedMatch.Begin(player);
        await match.Play();
        foreach (var (type, isHome) in new[] { (Goal, false), (Save, true), (Miss, true), (CardYellow, true), (CardRed, false), (MatchEventType.Injury, false), (MatchEventType.Substitution, true) })
        {
            // The next moment is added only when the view has run out of them. Space finds nothing
            // to skip meanwhile, so the count stays 0.
            await match.Reach(ESequenceState.WaitingEntry);
            player.Key(Key.Space);
            player.Picture();
            match.View.AddEvent(match.Moment(type, isHome));
            await match.Reach(ESequenceState.CardsIntro);
        }
        var nobody = match.Moment(Goal, intensity: 5);
        nobody.Card2 = null;
        match.View.AddEvent(nobody);
        match.View.AddEvent(match.Moment(FirstHalfEnd));
        // A goal after the end of the half must not count: the 1:1 comes from the rival's goal in
        // the loop and the one without a second card.
        match.View.AddEvent(match.Moment(Goal));
        await match.Reach(ESequenceState.SequenceComplete);
        await player.Rest(20);
        Assert.Equal(("1:1", 0), (player.Seen<ScorelinePanel>().Single().Score, match.Service.SkipCount));
        Assert.False(player.Frames.IsMoving);
    }

    /// <summary>
    /// The view is destroyed before the goal is counted. It must then neither run on to its end nor
    /// leave anything moving.
    /// </summary>
    [AvaloniaFact]
    public async Task A_half_that_is_left_in_a_duel_counts_nothing_more()
    {
        await using var player = Journey.Start();
        var match = await HandedMatch.Begin(player);
        await match.PlayHalf(match.Moment(Goal));
        await match.Reach(ESequenceState.ProbabilityAndBonuses);
        await player.Pass(1);
        await player.While(match.Get<IViewService>().DestroyViewAsync(EViewKey.MatchExperience));
        await player.Rest(20);
        Assert.Equal(0, match.Service.HomeScore);
        Assert.False(match.View.CurrentState == ESequenceState.SequenceComplete || player.Frames.IsMoving);
    }
}
