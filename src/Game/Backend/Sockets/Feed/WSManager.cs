/*
 * Connects to the feed of one match and turns its text messages into typed ones. ConnectFeed hands
 * Unpack to the socket as its listener; Unpack finds the record type, builds the message and puts
 * it in the queue. The caller then takes messages one at a time with FireNextEvent, in the order
 * in which they came.
 */
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Velmora.Game.Backend;

/// <summary>The feed of a match that is told in words: its messages wait in a queue until they are asked for. No screen tells one yet: matches come over <c>MatchWebSocket</c>.</summary>
public sealed class WSManager(IWebSocketsManager sockets, BackEndEndpointConfig endpoints)
{
    readonly Queue<WebSocketMessage> _wsMessageQueue = [];

    /// <summary>
    /// Each key has to equal the type that the server sends, including its case; a type without an
    /// entry is logged and dropped.
    /// </summary>
    public static IReadOnlyDictionary<string, Type> WebSocketMessageTypes { get; } = new Dictionary<string, Type>
    {
        ["error"] = typeof(BackendErrorWsMessage),
        ["firstHalfFinished"] = typeof(FirstHalfFinishedWsMessage),
        ["halfTimeActions"] = typeof(HalfTimeActionsWsMessage),
        ["halfTimeReached"] = typeof(HalfTimeReachedWsMessage),
        ["halftimeStarted"] = typeof(HalfTimeStartedWsMessage),
        ["intervalActions"] = typeof(IntervalActionsWsMessage),
        ["matchReaction"] = typeof(MatchReactionWsMessage),
        ["narrativeFinished"] = typeof(NarrativeFinishedWsMessage),
        ["narrativeMoment"] = typeof(NarrativeMomentWsMessage),
        ["opponentReaction"] = typeof(OpponentReactionWsMessage),
        ["secondHalfFinished"] = typeof(SecondHalfFinishedWsMessage),
    };

    public int QueuedEventCount => _wsMessageQueue.Count;

    public static bool IsErrorWsMessage(WebSocketMessage message) => message is IServerErrorMessage;

    public Task ConnectFeed(string matchId)
    {
        // Messages left from an earlier match would otherwise be handed out as part of this one.
        _wsMessageQueue.Clear();
        // Escaping keeps the id a single piece of the address: "a/b" becomes "a%2Fb".
        var address = endpoints.Current.WebServiceDivisionStreamerUrl + Uri.EscapeDataString(matchId);
        return sockets.ConnectAsync(address, new Dictionary<string, string>(), new SocketListener(Unpack, _ => { }, _ => { }));
    }

    /// <summary>Takes the oldest message; nothing when none waits.</summary>
    public WebSocketMessage? FireNextEvent()
    {
        if (!_wsMessageQueue.TryDequeue(out var message)) return null;
        // The check decides only what is logged; the message is removed and returned in either
        // case.
        if (message is FirstHalfFinishedWsMessage or HalfTimeActionsWsMessage or IntervalActionsWsMessage)
        {
            EngineLog.Log("NextEvent :: " + message.GetType().Name);
            EngineLog.Log("FireNextEvent :: Good");
        }
        else EngineLog.Log($"FireNextEvent :: Nobody handles {message.GetType().Name}");
        return message;
    }

    void Unpack(string text)
    {
        try
        {
            var envelope = BackendJson.Read<JObject>(text);
            // A missing envelope or type becomes a name that isn't in the map, so the lookup
            // throws before envelope is used below.
            var type = WebSocketMessageTypes[envelope?["type"]?.ToString() ?? ""];
            _wsMessageQueue.Enqueue((WebSocketMessage)envelope!.ToObject(type)!);
        }
        catch (Exception failure) when (failure is JsonException or KeyNotFoundException)
        {
            // One unreadable or unknown message is logged and skipped, and later ones still reach
            // the queue. Other exceptions pass on to the caller.
            EngineLog.Error("UnpackWsMessage :: Error: " + failure.Message);
        }
    }
}
