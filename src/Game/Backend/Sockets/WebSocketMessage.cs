using Newtonsoft.Json;

namespace Velmora.Game.Backend;

/// <summary>The envelope of everything that travels over a socket.</summary>
public abstract record WebSocketMessage([property: JsonProperty(Order = -3)] string Type, [property: JsonProperty(Order = -2)] int Version = 1)
{
    [JsonIgnore] public string Body => BackendJson.Write(this);
}

public abstract record WebSocketMessage<TPayload>(string Type, TPayload Data) : WebSocketMessage(Type);
