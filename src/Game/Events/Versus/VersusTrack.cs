using Velmora.Game.Backend;
using Velmora.Game.Rewards;

namespace Velmora.Game.Events;

/// <summary>How far a player's points have come on the event's track.</summary>
public static class VersusTrack
{
    public const string Completed = "COMPLETED", Claimed = "CLAIMED";

    /// <summary>How many steps are reached.</summary>
    public static int GetLevel(List<RewardTrackTask> tasks, int points) => tasks.TakeWhile(task => task.Target <= points).Count();

    /// <summary>Of the whole track, which has one segment for each step and one beyond the last.</summary>
    public static double GetNormalizeFillAmount(List<RewardTrackTask> tasks, int points)
    {
        var level = GetLevel(tasks, points);
        return level == tasks.Count ? 1 : (level + GetShare(tasks, level, points)) / (tasks.Count + 1);
    }

    /// <summary>How much of a step's own segment that fill covers.</summary>
    public static double GetItemFill(List<RewardTrackTask> tasks, int index, double fill) => Math.Clamp(Math.Round(fill * (tasks.Count + 1) - index, 9), 0, 1);

    /// <summary>Of the way from the step before to this one.</summary>
    public static double GetShare(List<RewardTrackTask> tasks, int index, int points) => TrackWay.Share(points, GetStart(tasks, index), tasks[index].Target);

    public static int GetStart(List<RewardTrackTask> tasks, int index) => index == 0 ? 0 : tasks[index - 1].Target;
}
