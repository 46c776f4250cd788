namespace Velmora.Engine;

/// <summary>An entry of a list of callbacks. It ends when disposed, also from inside a callback.</summary>
sealed class Subscription(Action remove) : IDisposable
{
    Action? _remove = remove;

    public static IDisposable Add<T>(List<T> list, T entry)
    {
        list.Add(entry);
        return new Subscription(() => list.Remove(entry));
    }

    /// <summary>The entries that are there now, without those that end before their turn.</summary>
    public static IEnumerable<T> Present<T>(List<T> list)
    {
        foreach (var entry in list.ToArray())
            if (list.Contains(entry))
                yield return entry;
    }

    public void Dispose()
    {
        _remove?.Invoke();
        _remove = null;
    }
}
