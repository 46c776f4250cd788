using System.Collections.Concurrent;
using System.Text.RegularExpressions;

namespace Velmora.Tests;

/// <summary>Reads the log of game and server along a journey, for lines that tell of a fault.</summary>
sealed partial class LogWatch : IDisposable
{
    readonly ConcurrentQueue<(string Text, string Trace)> _errors = [];
    readonly List<string> _allowed = [Line.Refusal];
    readonly List<string> _expected = [];
    readonly Line _line;

    public LogWatch(Line line)
    {
        _line = line;
        EngineLog.Received += Read;
    }

    public void Expect(string part)
    {
        _expected.Add(part);
        Allow(part);
    }

    public void Allow(string part) => _allowed.Add(part);

    public void Add(string fault) => _errors.Enqueue((fault, ""));

    public IEnumerable<string> Unexpected() => _errors
        .Where(error => !_allowed.Exists(error.Text.Contains) && !(_line.HasFailed && LostConnection().IsMatch(error.Text)))
        .DistinctBy(error => error.Text)
        .Select(error => string.Join('\n', error.Trace.Split('\n').Where(call => call.Contains(" Velmora.") && !call.Contains("Log.")).Take(6).Prepend(error.Text)));

    public IEnumerable<string> Missing() =>
        _expected.Where(part => !_errors.Any(error => error.Text.Contains(part))).Select(part => $"The log never said \"{part}\".");

    public void Dispose() => EngineLog.Received -= Read;

    void Read(string text, string trace, LogLevel level)
    {
        if (level is not (LogLevel.Log or LogLevel.Warning) || text.StartsWith("Unknown term") || text.StartsWith("Unknown sound")) _errors.Enqueue((text, trace));
    }

    /// <summary>What the game says, rightly, when a request gets no answer.</summary>
    [GeneratedRegex(@":: (File \S+|\w+) failed: |QueryFailedError|NoInternetError")]
    private static partial Regex LostConnection();
}
