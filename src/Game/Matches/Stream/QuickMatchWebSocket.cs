using System.Net.WebSockets;
using Velmora.Game.App;
using Velmora.Game.Backend;
using static Velmora.Game.Matches.MatchWebSocketMessages;

namespace Velmora.Game.Matches;

/// <summary>The stream of a league's matches, started anew for each. It only listens and never reconnects: its owner decides what follows a loss.</summary>
public sealed class QuickMatchWebSocket(IWebSocketsManager sockets, QueryManager queries, VersionInfo version, string streamerUrl)
    : MatchStream(sockets, queries, version, streamerUrl)
{
    /// <summary>Also the end of the match, and the server's word that it couldn't be played.</summary>
    public event Action<EventData>? EventReceived;

    public event Action? Opened;

    public event Action<WebSocketCloseStatus>? Closed;

    public event Action? Failed;

    protected override void OnConnectionOpened()
    {
        Opened?.Invoke();
        IsOpened = true;
    }

    protected override void OnMessageReceived(string text)
    {
        if (Read(BackendJson.Read<Message>(text)) is { } moment) EventReceived?.Invoke(moment);
    }

    protected override void OnConnectionClosed(WebSocketCloseStatus code)
    {
        IsOpened = false;
        Closed?.Invoke(code);
    }

    protected override void OnErrorReceived(string error)
    {
        IsOpened = false;
        Failed?.Invoke();
        EngineLog.Error("Received error from WebSocketManager: " + error);
    }

    static EventData? Read(Message? message)
    {
        if (message?.Type == "QuickMatchFinished") return new() { IsEndOfMatch = true };
        if (message?.Data is { } data) return message.Type == "Error" ? new() { Type = MatchEventType.Error, Narrative = [data.Message ?? ""] } : MatchFrames.ToLeagueEvent(data);
        EngineLog.Error("[QM] Received message/data is null");
        return null;
    }
}
