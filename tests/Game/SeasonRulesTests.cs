/*
 * Checks the rules played out during and after the matches of a season: result conditions, result
 * lines, comments on goals, boosts, opponent tactics and free kicks. Matches are written as short
 * strings that Match turns into events, so "xAA" is a win by 2 to 1 after being behind. Where a
 * rule rolls dice, Loaded supplies the roll, which makes the limits of each chance testable.
 */
using static Velmora.Game.Matches.MatchWebSocketMessages;
using static Velmora.Game.Seasons.ResultConditionType;

namespace Velmora.Tests;

public class SeasonRulesTests
{
    /// <summary>
    /// The order of the win conditions counts, since the first that fits gives the line. Each list
    /// holds a single text, so picking one at random has one outcome.
    /// </summary>
    static readonly QuickMatchVisualConfig Config = new()
    {
        WinDefaultLoc = "win",
        DrawDefaultLoc = "draw",
        LoseDefaultLoc = "loss",
        WinResultConditionConfigs = [new(WinAfterBeingBehind, 1, ResultStateValue.Turnaround, "turned", []), new(WinGoalDifferenceHigherThan, 1, ResultStateValue.BigVictory, "big", [])],
        TakesTheLeadLocs = ["lead"],
        StreakGoalsLocs = ["streak"],
        GoalsInMatchLocs = ["three"],
        RareLocs = ["rare"],
        RandomLocs = ["common"],
    };

    /// <summary>A letter is a goal by that footballer: a capital one for the player's side. A dot is a yellow card.</summary>
    static List<EventData> Match(string course) =>
        [.. course.Select(sign => new EventData { Type = sign == '.' ? MatchEventType.CardYellow : MatchEventType.Goal, IsHome = !char.IsLower(sign), Footballer1Id = $"{sign}" })];

    /// <summary>
    /// Each pair differs in what the condition looks at. A difference higher than 2 takes 3 to 0,
    /// not 2 to 0. For a loss after being ahead by 2, "AAxxx" holds, while "AxAxx" never led by
    /// more than one.
    /// </summary>
    [Theory]
    [InlineData(Win, 0, "A.", ".")]
    [InlineData(WinGoalDifferenceHigherThan, 2, "AAA", "AA")]
    [InlineData(WinExactGoal, 2, "AxA", "A")]
    [InlineData(WinAfterBeingBehind, 1, "xAA", "AAx")]
    [InlineData(Draw, 0, "Ax", "A")]
    [InlineData(DrawAfterBehindAhead, 1, "Ax", "xA")]
    [InlineData(DrawExactScore, 0, "", "Ax")]
    [InlineData(DrawOverGoals, 1, "AxAx", "Ax")]
    [InlineData(Loss, 0, "x", "Ax")]
    [InlineData(LossExactGoal, 2, "Axxx", "xxx")]
    [InlineData(LossAfterBeingAhead, 2, "AAxxx", "AxAxx")]
    [InlineData(LossOverEqualsGoals, 2, "Axxx", "Axx")]
    public void A_condition_tells_two_matches_apart(ResultConditionType type, int value, string holds, string fails)
    {
        var condition = new ResultConditionConfig(type, value, default, "", []);
        Assert.Equal((true, false), (condition.Evaluate(Match(holds)), condition.Evaluate(Match(fails))));
    }

    /// <summary>
    /// Special lines need both the third match and a roll above 50; with the second match or a roll
    /// of 50 the default remains. "xAAAA" is a turnaround and a big victory at once, and the
    /// turnaround stands first in the list.
    /// </summary>
    [Theory]
    [InlineData("xAAAA", 3, 51, "turned", ResultStateValue.Turnaround)]
    [InlineData("AAA", 3, 51, "big", ResultStateValue.BigVictory)]
    [InlineData("AAA", 2, 100, "win", ResultStateValue.Win)]
    [InlineData("AAA", 3, 50, "win", ResultStateValue.Win)]
    [InlineData("A", 3, 100, "win", ResultStateValue.Win)]
    [InlineData("", 3, 100, "draw", ResultStateValue.Draw)]
    [InlineData("x", 3, 100, "loss", ResultStateValue.Loss)]
    public void Later_matches_can_get_the_first_line_that_fits_them(string course, int number, int roll, string line, ResultStateValue state) =>
        Assert.Equal((line, state), Config.GetResultLocalizationTerm(Match(course), Goals.Of(Match(course)).Result, number, new Loaded(roll)));

    /// <summary>
    /// The lead comment goes to the goal that first turns a deficit into a lead, for either side:
    /// in "AxyBC" that is y, and C gets none. In "ABAA" the last goal is both the third of A and
    /// the second in a row, and the streak comes first. Otherwise the roll decides: 2 is rare, 15
    /// still common, 16 gives nothing.
    /// </summary>
    [Theory]
    [InlineData("xAyBC", 100, "- - - - lead")]
    [InlineData("xABC", 100, "- - lead -")]
    [InlineData("AxyBC", 100, "- - lead - -")]
    [InlineData("AAA", 100, "- streak three")]
    [InlineData("ABAA", 100, "- - - streak")]
    [InlineData("A", 2, "rare")]
    [InlineData("A", 15, "common")]
    [InlineData("A", 16, "-")]
    public void A_goal_gets_the_first_comment_that_applies(string course, int roll, string comments)
    {
        var tally = new MatchTally();
        Assert.Equal(comments, string.Join(' ', Match(course).Select(goal =>
        {
            // The goal has to be added first, because the comment depends on the score and scorer
            // after it.
            tally.Add(goal);
            return Config.GetCardPerformanceTerm(tally.Scorer, tally.IsComeback, new Loaded(roll)) ?? "-";
        })));
    }

    /// <summary>
    /// The tactic's attack is added to that of the boost, so 4 and 4 give 8. Its 9 alone raises the
    /// overall by 2, a quarter without the remainder. Boosts of 4 throughout give the overall 4
    /// without a tactic but 2 with one, so a tactic changes the reckoning and does not merely add
    /// to it.
    /// </summary>
    [Theory]
    [InlineData(4, 4, null, 4, 4)]
    [InlineData(4, 4, 4, 2, 8)]
    [InlineData(2, 2, 4, 1, 6)]
    [InlineData(-3, 0, null, 0, -3)]
    [InlineData(0, 0, 9, 2, 9)]
    public void Boosts_add_to_their_stats_and_are_quartered_for_the_overall(int boostAttack, int boostOthers, int? tacticAttack, int overall, int attack)
    {
        var shown = TeamBoosts.Apply(new() { TeamOvr = 60, TeamAtk = 50, TeamDef = 40 }, new(boostAttack, boostOthers, boostOthers, boostOthers), tacticAttack is { } more ? new(more, 0, 0, 0) : null);
        Assert.Equal((60 + overall, 50 + attack, 40 + boostOthers), (shown.TeamOvr, shown.TeamAtk, shown.TeamDef));
    }

    /// <summary>
    /// The visit starts after 2 matches, so index 0 stands at number 2. The first tactic starts at
    /// 3 and lasts 2, hence it runs at indexes 1 and 2 and is announced at 0; the second runs at 4
    /// and is announced at 3.
    /// </summary>
    [Theory]
    [InlineData(0, "", "first")]
    [InlineData(1, "first", "")]
    [InlineData(2, "first", "")]
    [InlineData(3, "", "second")]
    [InlineData(4, "second", "")]
    public void A_tactic_counts_in_the_matches_of_its_window_and_is_answered_before_them(int shown, string running, string coming)
    {
        var progression = new LeagueProgression(0);
        progression.TakeSeason(new(), new()
        {
            PlayedMatches = 2,
            SeasonMatches = [.. "cdefg".Select(match => $"{match}")],
            OpponentTactics = [new() { MatchNumber = 3, ImpactDuration = 2, ChosenOpponentTactic = new("first", "", null) }, new() { MatchNumber = 6, ImpactDuration = 1, ChosenOpponentTactic = new("second", "", null) }],
        });
        var visit = new SeasonVisit(progression);
        while (visit.MatchIndex < shown)
        {
            visit.CountMatch();
            visit.MatchIndex++;
        }
        // The match at the current index is counted too, so there are one more counts than steps:
        // played matches go from 2 to 3 plus the index, and the five season matches shrink by as
        // many.
        visit.CountMatch();

        Assert.Equal((running, coming), (visit.OpponentTactic?.Name ?? "", visit.ComingTactics.SingleOrDefault()?.ChosenOpponentTactic!.Name ?? ""));
        Assert.Equal((3 + shown, 4 - shown), (progression.PlayedMatches, progression.SeasonMatches.Count));
    }

    /// <summary>
    /// Exactly 12 points are enough. A drill whose bundle is already set is not due again, and a
    /// visit without free kicks has none due whatever the points.
    /// </summary>
    [Theory]
    [InlineData("", 11, false)]
    [InlineData("", 12, true)]
    [InlineData("taken", 12, false)]
    public void A_free_kick_is_due_once_when_the_season_has_its_points(string bundle, int points, bool isDue)
    {
        var progression = new LeagueProgression(0) { ShootingDrill = new(12, bundle) };
        Assert.Equal((isDue, false), (new SeasonVisit(progression).IsFreeKickDue(points), new SeasonVisit(progression, hasFreeKicks: false).IsFreeKickDue(points)));
    }

    /// <summary>
    /// Returns the chosen roll, capped at the highest value allowed: 100 stands for the top of any
    /// range, and a list of one item yields index 0. Rules must draw through this overload, as the
    /// others stay random.
    /// </summary>
    sealed class Loaded(int roll) : Random
    {
        public override int Next(int maxValue) => Math.Min(roll, maxValue - 1);
    }
}
