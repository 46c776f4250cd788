/*
 * Lets a journey check the records the game wrote, parsing one JSON object per line.
 */
using Autofac;
using Newtonsoft.Json.Linq;

namespace Velmora.Tests;

public sealed partial class Journey
{
    /// <summary>What a sink has on disk: "product", "attribution", "crashes" or "platform".</summary>
    public async Task<List<JObject>> Records(string sink = "product")
    {
        var files = _run.Scope!.Resolve<RecordFiles>();
        // Reading before this completes could miss the latest records.
        await files.Written;
        var file = Path.Combine(files.Folder, sink + ".jsonl");
        // A misspelt sink also gives an empty list, not an error.
        return File.Exists(file) ? [.. File.ReadAllLines(file).Select(JObject.Parse)] : [];
    }

    public async Task<List<string?>> RecordNames(string sink = "product") => (await Records(sink)).ConvertAll(record => (string?)record["name"]);
}
