using Velmora.Game.Rewards;

namespace Velmora.Game.Leagues;

/// <summary>Where points stand on the steps of a league's prestige track. A track without steps answers 0, or -1 for an index.</summary>
public readonly struct PrestigeTrack(IReadOnlyList<LeagueRewardConfig> steps)
{
    public int Points => Next?.PointProgress ?? 0;

    /// <summary>What the next step asks for, or the last when all are reached.</summary>
    public int RequiredPoints => Next?.PointRequired ?? 0;

    /// <summary>The highest step that the player has reached.</summary>
    public int ReachedIndex => steps.Count(step => step.PointRequired <= step.PointProgress) - 1;

    LeagueRewardConfig? Next => steps.FirstOrDefault(step => step.PointProgress < step.PointRequired) ?? steps.LastOrDefault();

    /// <summary>Where the step begins on which these points stand; 0 when all are reached.</summary>
    /// <param name="points">Below 0: the player's present ones.</param>
    public int MinThreshold(int points) => steps.FirstOrDefault(step => (points < 0 ? step.PointProgress : points) < step.PointRequired)?.MinimumPointThreshold ?? 0;

    /// <summary>How much of the way from the step before to this one the player has behind him, from 0 to 1.</summary>
    public double ProgressTo(int index) => TrackWay.Share(Points, steps[index].MinimumPointThreshold, steps[index].PointRequired);

    /// <summary>The first step that these points haven't reached, or the last.</summary>
    /// <param name="points">-1: the player's present ones.</param>
    public int NextIndex(float points)
    {
        var held = points > -1 ? points : Points;
        return Math.Min(steps.TakeWhile(step => step.PointRequired <= held).Count(), steps.Count - 1);
    }
}
