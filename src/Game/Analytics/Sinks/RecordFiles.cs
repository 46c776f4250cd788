using Newtonsoft.Json;
using Velmora.Game.App;

namespace Velmora.Game.Analytics;

/// <summary>
/// Where our sinks end: a file of JSON lines for each, written in the background. A full file takes the place of the one before it,
/// so a sink never holds more than two.
/// </summary>
public sealed class RecordFiles(GameOptions options, TimeProvider clock) : IAsyncDisposable
{
    public const int LargestFile = 1024 * 1024;

    readonly Lock _order = new();
    bool _hasFailed;

    public string Folder { get; } = options.Player.File("analytics");

    /// <summary>Ends when all that was added so far is on disk.</summary>
    public Task Written { get; private set; } = Task.CompletedTask;

    /// <summary>Takes the record as it is now. May be called on any thread.</summary>
    public void Add(string sink, object record)
    {
        var line = $$"""{"time":"{{clock.GetUtcNow().UtcDateTime:O}}",{{JsonConvert.SerializeObject(record)[1..]}}""";
        lock (_order) Written = Written.ContinueWith(_ => Append(Path.Combine(Folder, sink), line), TaskScheduler.Default);
    }

    public async ValueTask DisposeAsync() => await Written.ConfigureAwait(false);

    void Append(string path, string line)
    {
        try
        {
            Directory.CreateDirectory(Folder);
            if (new FileInfo(path + ".jsonl") is { Exists: true, Length: >= LargestFile } full) full.MoveTo(path + ".old.jsonl", overwrite: true);
            File.AppendAllText(path + ".jsonl", line + "\n");
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            // told once: the log's lines come back here
            if (_hasFailed) return;
            _hasFailed = true;
            EngineLog.Warning($"A record can't be kept: {failure.Message}");
        }
    }
}
