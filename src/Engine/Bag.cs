/*
 * Keeps disposables and ends them together, in the order in which they were added.
 */
namespace Velmora.Engine;

/// <summary>Subscriptions that end together with their owner.</summary>
public sealed class Bag : IDisposable
{
    readonly List<IDisposable> _entries = [];

    public void Add(IDisposable entry) => _entries.Add(entry);

    public void Dispose()
    {
        // The list is copied and emptied first, so an entry may use the bag during its own
        // disposal.
        var entries = _entries.ToArray();
        _entries.Clear();
        foreach (var entry in entries) entry.Dispose();
    }
}

public static class BagExtensions
{
    public static void AddTo(this IDisposable entry, Bag bag) => bag.Add(entry);
}
