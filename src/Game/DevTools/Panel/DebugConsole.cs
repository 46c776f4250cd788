/*
 * Keeps the engine's log lines in a queue and tells listeners of each new one. Lines may come from
 * any thread, hence the concurrent queue, while Written is raised through the UI thread's
 * dispatcher. Dispose ends the subscription that the constructor began.
 */
using System.Collections.Concurrent;
using Avalonia.Threading;

namespace Velmora.Game.DevTools;

public sealed record DebugEntry(string Message, LogLevel Level)
{
    public bool IsFault => Level is not (LogLevel.Log or LogLevel.Warning);
}

/// <summary>The latest lines of the game's log.</summary>
public sealed class DebugConsole : IDisposable
{
    const int MostEntries = 1000;

    readonly ConcurrentQueue<DebugEntry> _entries = [];

    public DebugConsole() => EngineLog.Received += Keep;

    /// <summary>On the main thread, wherever the line was written.</summary>
    public event Action<DebugEntry>? Written;

    /// <summary>The oldest first.</summary>
    public IEnumerable<DebugEntry> Entries => _entries;

    public void Dispose() => EngineLog.Received -= Keep;

    void Keep(string text, string trace, LogLevel level)
    {
        var entry = new DebugEntry(text, level);
        _entries.Enqueue(entry);
        // Each line pushes out at most one: the 1001st removes the first.
        if (_entries.Count > MostEntries) _entries.TryDequeue(out _);
        Dispatcher.UIThread.Post(() => Written?.Invoke(entry));
    }
}
