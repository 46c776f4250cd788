using System.Text;
using System.Threading.Channels;

namespace Velmora.Game.Framework;

/// <summary>
/// Adds every line of the game's console to a text file, errors with their stack traces. It writes in the background: whoever logs never waits.
/// While the file can't be written, the lines wait; a full queue drops the newest.
/// </summary>
public sealed class LogFileWriter : IAsyncDisposable
{
    const int LongestQueue = 10000;
    static readonly TimeSpan PauseAfterFailure = TimeSpan.FromSeconds(1);

    readonly string _file;
    readonly Channel<string> _lines = Channel.CreateBounded<string>(new BoundedChannelOptions(LongestQueue) { FullMode = BoundedChannelFullMode.DropWrite });
    readonly CancellationTokenSource _end = new();
    readonly Task _writing;

    public LogFileWriter(DataFolder data)
    {
        _file = data.File("Resource", "Log", "Application.log");
        EngineLog.Received += OnLogReceived;
        AppDomain.CurrentDomain.UnhandledException += OnCrash;
        _writing = Task.Run(WriteAsync);
    }

    /// <summary>Writes what is left, if that works at once.</summary>
    public async ValueTask DisposeAsync()
    {
        EngineLog.Received -= OnLogReceived;
        AppDomain.CurrentDomain.UnhandledException -= OnCrash;
        _lines.Writer.TryComplete();
        _end.Cancel();
        await _writing;
    }

    void OnLogReceived(string log, string stackTrace, LogLevel level)
    {
        var isUrgent = level is LogLevel.Error or LogLevel.Assert or LogLevel.Exception;
        _lines.Writer.TryWrite(isUrgent && stackTrace != "" ? $"{log}\n{stackTrace}\n" : $"{log}\n");
    }

    void OnCrash(object sender, UnhandledExceptionEventArgs crash)
    {
        if (crash.ExceptionObject is Exception failure) EngineLog.Exception(failure);
        // the process ends with this handler: the last lines are worth the wait
        DisposeAsync().AsTask().Wait(PauseAfterFailure);
    }

    async Task WriteAsync()
    {
        while (await _lines.Reader.WaitToReadAsync())
        {
            var text = new StringBuilder();
            while (_lines.Reader.TryRead(out var line)) text.Append(line);
            await AppendAsync(text.ToString());
        }
    }

    async Task AppendAsync(string text)
    {
        for (var isFirstTry = true; ; isFirstTry = false)
        {
            var isLastTry = _end.IsCancellationRequested;
            try
            {
                Directory.CreateDirectory(Path.GetDirectoryName(_file)!);
                await File.AppendAllTextAsync(_file, text);
                return;
            }
            catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
            {
                if (isFirstTry) EngineLog.Error($"The log file can't be written: {failure.Message}");
                if (isLastTry) return;
            }
            await Task.Delay(PauseAfterFailure, _end.Token).ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing);
        }
    }
}
