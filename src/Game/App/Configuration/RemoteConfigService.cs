using Velmora.Game.Backend;

namespace Velmora.Game.App;

/// <summary>Reads settings that the server keeps under text keys. The last answer is kept for starts without a connection.</summary>
public sealed class RemoteConfigService(HttpClient client, BackEndEndpointConfig endpoints, DataFolder data)
{
    static readonly TimeSpan Limit = TimeSpan.FromSeconds(3);

    /// <summary>The text of an entry; empty when there is none or nobody has ever answered.</summary>
    public async Task<string> FetchAsync(string key)
    {
        var cache = data.File("configuration", key + ".json");
        try
        {
            using var limit = new CancellationTokenSource(Limit);
            var text = await client.GetStringAsync($"{endpoints.Current.PlatformUrl}configuration/{key}", limit.Token);
            await Task.Run(() => SafeFile.Keep(cache, text));
            return text;
        }
        catch (Exception failure) when (failure is HttpRequestException or OperationCanceledException or IOException)
        {
            EngineLog.Warning($"The configuration {key} can't be read: {failure.Message}");
            return File.Exists(cache) ? await File.ReadAllTextAsync(cache) : "";
        }
    }
}
