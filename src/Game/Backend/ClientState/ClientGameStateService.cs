using Newtonsoft.Json;
using Velmora.Game.Framework;
using ErrorEventArgs = Newtonsoft.Json.Serialization.ErrorEventArgs;

namespace Velmora.Game.Backend;

/// <summary>
/// Reads and changes what the client remembers of the player at the server. It is one text for all features, so the changes run one after the other.
/// </summary>
public sealed class ClientGameStateService(QueryManager queries)
{
    static readonly JsonSerializerSettings Format = new()
    {
        DateFormatString = "MM/dd/yyyy HH:mm:ss",
        Error = PassOverSpoiltDate,
    };

    readonly SemaphoreSlim _changes = new(1);

    /// <summary>Nothing when the server can't tell.</summary>
    public async Task<ClientGameStateObject?> GetClientGameState()
    {
        var answer = await queries.Send(new GetClientGameStateQuery());
        if (answer.Data == null || answer.Errors.Count > 0) return null;
        if (answer.Data.ClientGameState?.GameState is not { Length: > 0 } text) return new();
        try
        {
            return JsonConvert.DeserializeObject<ClientGameStateObject>(text, Format);
        }
        catch (JsonException failure)
        {
            EngineLog.Exception(failure);
            return null;
        }
    }

    /// <summary>False when the change was not stored. What could not be read is never written over, and no change lands on the next player.</summary>
    public async Task<bool> UpdateClientGameState(Action<ClientGameStateObject> change)
    {
        var session = queries.Session;
        await _changes.WaitAsync();
        try
        {
            if (await GetClientGameState() is not { } state || session != queries.Session) return false;
            change(state);
            var text = JsonConvert.SerializeObject(state, Format);
            var stored = (await queries.Send(new UpdateClientGameStateQuery(text))).Data;
            if (stored != null && stored != text) TinyLog.Error("UpdateClientGameState : BE probably failed.");
            return stored != null;
        }
        finally
        {
            _changes.Release();
        }
    }

    /// <summary>
    /// All else stays readable. The look for new friends begins anew, and an announcement counts as unseen; a first day that can't be told any more is long ago.
    /// </summary>
    static void PassOverSpoiltDate(object? sender, ErrorEventArgs failure)
    {
        var date = failure.ErrorContext.Path.Split('.')[^1];
        failure.ErrorContext.Handled = date is "TimeFirstOpen" or "socialLastCheckDateNewFriend" or "lastSeen";
        if (date != "TimeFirstOpen" || failure.CurrentObject is not ClientGameStateObject state) return;
        TinyLog.Error("Cannot parse TimeFirstOpen.");
        state.TimeFirstOpen = DateTime.MinValue;
    }
}
