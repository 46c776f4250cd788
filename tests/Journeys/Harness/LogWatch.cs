/*
 * Sorts log lines into errors and excused ones as they arrive, and reports on request what was
 * unexpected or missing. Read decides by level, text and the state of the Line at that moment,
 * while the allowed parts are applied when Unexpected is called. The handlers hang on process-wide
 * events, so Dispose must take them off again.
 */
using System.Collections.Concurrent;
using System.Runtime.ExceptionServices;
using Xunit.Sdk;

namespace Velmora.Tests;

/// <summary>Reads the log of game and server along a journey, for lines that tell of a fault.</summary>
sealed class LogWatch : IDisposable
{
    readonly ConcurrentQueue<(string Text, string Trace)> _errors = [];
    readonly ConcurrentQueue<string> _excused = [];

    // there is no browser beside a journey
    readonly List<string> _allowed = [Line.Refusal, "can't be opened"];
    readonly List<string> _expected = [];
    readonly List<(string Part, Func<bool> Holds)> _excuses = [];
    readonly Line _line;

    public LogWatch(Line line)
    {
        _line = line;
        EngineLog.Received += Read;
        AppDomain.CurrentDomain.FirstChanceException += Notice;
    }

    /// <summary>The latest assertion that failed.</summary>
    public Exception? Thrown { get; private set; }

    public bool AllowsErrors { get; set; }

    /// <summary>
    /// An expected part is allowed too, or Unexpected would report the very line that was waited
    /// for.
    /// </summary>
    public void Expect(string part)
    {
        _expected.Add(part);
        Allow(part);
    }

    public void Allow(string part) => _allowed.Add(part);

    /// <summary>
    /// The condition is asked when the line is logged, and can excuse LogLevel.Error alone.
    /// </summary>
    public void Allow(string part, Func<bool> when) => _excuses.Add((part, when));

    public void Add(string fault) => _errors.Enqueue((fault, ""));

    /// <summary>
    /// A repeated text is reported once, with at most six calls from the trace of its first
    /// appearance.
    /// </summary>
    public IEnumerable<string> Unexpected() => _errors
        .Where(error => !_allowed.Exists(error.Text.Contains))
        .DistinctBy(error => error.Text)
        .Select(error => string.Join('\n', error.Trace.Split('\n').Where(call => call.Contains(" Velmora.") && !call.Contains("Log.")).Take(6).Prepend(error.Text)));

    /// <summary>
    /// Excused lines count as well, so an expected part may also turn up in a plain message or a
    /// warning.
    /// </summary>
    public IEnumerable<string> Missing() =>
        _expected.Where(part => !_errors.Select(error => error.Text).Concat(_excused).Any(text => text.Contains(part))).Select(part => $"The log never said \"{part}\".");

    public void Dispose()
    {
        EngineLog.Received -= Read;
        AppDomain.CurrentDomain.FirstChanceException -= Notice;
    }

    /// <summary>
    /// Raised for exceptions that are caught later, too; one that is no assertion leaves the last
    /// assertion in place.
    /// </summary>
    void Notice(object? sender, FirstChanceExceptionEventArgs thrown) => Thrown = thrown.Exception as XunitException ?? Thrown;

    void Read(string text, string trace, LogLevel level)
    {
        var isFault = level is not (LogLevel.Log or LogLevel.Warning) || text.StartsWith("Unknown term") || text.StartsWith("Unknown sound");
        // the game is right to complain of a request that came to nothing, but not to throw
        if (!isFault || level == LogLevel.Error && (AllowsErrors || _line.HasJustFailed || _excuses.Exists(excuse => text.Contains(excuse.Part) && excuse.Holds()))) _excused.Enqueue(text);
        else _errors.Enqueue((text, trace));
    }
}
