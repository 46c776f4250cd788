using Velmora.Game.Backend;

namespace Velmora.Game.Daily;

/// <summary>Whether a copy from the server goes on with the one before, or begins anew.</summary>
public static class DrillPeriods
{
    /// <summary>A day without an end may get one.</summary>
    public static bool IsSameDay(UserDailyDrills? before, UserDailyDrills now) =>
        before != null && (before.ExpiryTime == null || before.ExpiryTime == now.ExpiryTime) && before.Tasks.Count == now.Tasks.Count;

    /// <summary>A week may not.</summary>
    public static bool IsSameWeek(UserWeeklyGoals? before, UserWeeklyGoals now) =>
        before != null && before.ExpiryTime == now.ExpiryTime && before.Milestones.Count == now.Milestones.Count;
}
