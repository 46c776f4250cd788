/*
 * Holds the texts that can be shown for a match, with the condition that decides whether they fit.
 * Evaluate reads the match's events either as the final score or as the running scores and
 * compares them with ConditionValue. GetRandomLoc draws one text and doesn't test the condition
 * itself.
 */
using static Velmora.Game.Matches.MatchWebSocketMessages;

namespace Velmora.Game.Seasons;

public enum ResultConditionType
{
    Win = 0,
    WinGoalDifferenceHigherThan = 1,
    WinExactGoal = 2,
    WinAfterBeingBehind = 3,
    Draw = 100,
    DrawAfterBehindAhead = 101,
    DrawExactScore = 102,
    DrawOverGoals = 103,
    Loss = 200,
    LossExactGoal = 201,
    LossAfterBeingAhead = 202,
    LossOverEqualsGoals = 203,
}

/// <summary>Lines for a match that went in a certain way.</summary>
public sealed record ResultConditionConfig(ResultConditionType ConditionType, int ConditionValue, ResultStateValue ResultAnimatorState, string DefaultLoc, string[] AltLocs)
{
    /// <summary>
    /// Next gives 0 up to AltLocs.Length, so each text is equally likely: with two alternatives, 0
    /// gives DefaultLoc and 2 gives AltLocs[1]. An empty array leaves only the default.
    /// </summary>
    public string GetRandomLoc(Random random) => random.Next(AltLocs.Length + 1) is > 0 and var place ? AltLocs[place - 1] : DefaultLoc;

    /// <summary>
    /// Lead is positive when the player is ahead, so the tests for being behind negate it: a
    /// running 0-2 has a lead of -2 and meets a value of 2. A type without a case gives false.
    /// </summary>
    public bool Evaluate(IReadOnlyList<EventData> events)
    {
        var (end, value) = (Goals.Of(events), ConditionValue);
        return ConditionType switch
        {
            ResultConditionType.Win => end.Lead > 0,
            ResultConditionType.WinGoalDifferenceHigherThan => end.Lead > value,
            ResultConditionType.WinExactGoal => end.Own == value,
            ResultConditionType.WinAfterBeingBehind => Goals.Running(events).Any(score => -score.Lead >= value),
            ResultConditionType.Draw => end.Lead == 0,
            ResultConditionType.DrawAfterBehindAhead or ResultConditionType.LossAfterBeingAhead => Goals.Running(events).Any(score => score.Lead >= value),
            ResultConditionType.DrawExactScore => end == new Goals(value, value),
            ResultConditionType.DrawOverGoals => end.Own > value && end.Opponent > value,
            ResultConditionType.Loss => end.Lead < 0,
            ResultConditionType.LossExactGoal => -end.Lead == value,
            ResultConditionType.LossOverEqualsGoals => -end.Lead >= value,
            _ => false,
        };
    }
}
