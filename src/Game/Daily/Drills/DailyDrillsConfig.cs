using Material.Icons;

namespace Velmora.Game.Daily;

/// <summary>The objectives that the game knows, by the server's names for them.</summary>
public sealed record DailyDrillsConfig(IReadOnlyList<DailyDrillsConfig.Entry> Triggers)
{
    /// <param name="Class">The name of a <see cref="BaseObjectiveTrigger"/>.</param>
    public sealed record Entry(string ObjectiveId, string Class, MaterialIconKind Icon)
    {
        /// <summary>One for all the tasks of this objective.</summary>
        public BaseObjectiveTrigger Trigger { get; } = (BaseObjectiveTrigger)Activator.CreateInstance(Type.GetType($"{typeof(Entry).Namespace}.{Class}", throwOnError: true)!)!;
    }

    public BaseObjectiveTrigger? FindObjectiveTrigger(string objectiveId) => Find(objectiveId)?.Trigger;

    public MaterialIconKind IconOf(string? objectiveId) => Find(objectiveId)?.Icon ?? MaterialIconKind.ClipboardCheck;

    Entry? Find(string? objectiveId) => Triggers.FirstOrDefault(entry => entry.ObjectiveId == objectiveId);
}
