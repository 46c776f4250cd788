namespace Velmora.Engine;

/// <summary>An entry of a list of callbacks that ends when disposed, also from inside a callback.</summary>
sealed class Registration(Action remove) : IDisposable
{
    Action? _remove = remove;

    public static IDisposable Add<T>(List<T> list, T entry)
    {
        list.Add(entry);
        return new Registration(() => list.Remove(entry));
    }

    public static void RunAll(List<Action> callbacks)
    {
        for (var i = 0; i < callbacks.Count; i++)
        {
            var callback = callbacks[i];
            callback();
            // the callback may have ended itself or others
            if (i >= callbacks.Count || !ReferenceEquals(callbacks[i], callback)) i = Math.Min(i, callbacks.Count) - 1;
        }
    }

    public void Dispose()
    {
        _remove?.Invoke();
        _remove = null;
    }
}
