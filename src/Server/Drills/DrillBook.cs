using Velmora.Server.Content;

namespace Velmora.Server.Drills;

/// <summary>A player's drills of his latest day, and the points of his weeks.</summary>
public sealed class DrillBook
{
    /// <summary>As <see cref="Changes.Days"/> counts them.</summary>
    public int Day { get; set; }
    public List<DrillTask> Tasks { get; set; } = [];
    public bool IsDayRewarded { get; set; }

    /// <summary>By the week's first day. An ended week is kept while a drill of it waits to be paid.</summary>
    public Dictionary<int, int> Points { get; init; } = [];
}

/// <param name="Drill">As it was dealt: a new pool changes no running day.</param>
public sealed record DrillTask(Drill Drill)
{
    public int Progress { get; set; }

    public bool IsDone() => Progress >= Drill.Target;
}
