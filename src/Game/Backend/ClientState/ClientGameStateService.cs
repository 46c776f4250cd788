using Newtonsoft.Json;

namespace Velmora.Game.Backend;

/// <summary>
/// Reads and changes what the client remembers of the player at the server. It is one text for all features, so the changes run one after the other.
/// </summary>
public sealed class ClientGameStateService(QueryManager queries)
{
    static readonly JsonSerializerSettings Format = new() { DateFormatString = "MM/dd/yyyy HH:mm:ss" };

    readonly SemaphoreSlim _changes = new(1);

    /// <summary>Nothing when the server can't tell.</summary>
    public async Task<ClientGameStateObject?> GetClientGameState()
    {
        var answer = await queries.Send(new GetClientGameStateQuery());
        if (!answer.IsReached || answer.IsRefused) return null;
        if (string.IsNullOrEmpty(answer.Data)) return new();
        try
        {
            return JsonConvert.DeserializeObject<ClientGameStateObject>(answer.Data, Format);
        }
        catch (JsonException failure)
        {
            EngineLog.Exception(failure);
            return null;
        }
    }

    /// <summary>False when the change was not stored. What could not be read is never written over.</summary>
    public async Task<bool> UpdateClientGameState(Action<ClientGameStateObject> change)
    {
        await _changes.WaitAsync();
        try
        {
            if (await GetClientGameState() is not { } state) return false;
            change(state);
            return (await queries.Send(new UpdateClientGameStateQuery(JsonConvert.SerializeObject(state, Format)))).Data != null;
        }
        finally
        {
            _changes.Release();
        }
    }
}
