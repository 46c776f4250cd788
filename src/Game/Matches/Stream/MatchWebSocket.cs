using System.Net.WebSockets;
using Velmora.Game.App;
using Velmora.Game.Backend;
using static Velmora.Game.Matches.MatchWebSocketMessages;

namespace Velmora.Game.Matches;

/// <summary>The stream of one division match. A lost connection is made anew, twice at most, and hears again what the player has decided.</summary>
public sealed class MatchWebSocket(IWebSocketsManager sockets, QueryManager queries, VersionInfo version, Frames frames, string streamerUrl)
    : MatchStream(sockets, queries, version, streamerUrl)
{
    const int MAX_RECONNECTION_ATTEMPTS = 2;

    /// <summary>Seconds before the first reconnect; the second waits twice as long.</summary>
    const double ReconnectPause = 0.5;

    /// <summary>The player's changes, until the second half shows that they arrived. The server makes each only once.</summary>
    readonly List<string> _changes = [];

    int _reconnectAttempts;
    bool _isOver;

    public event Action<EventData>? EventReceived;

    /// <summary>The seconds that the server waits for half time's changes.</summary>
    public event Action<int>? HalfTimeDurationReceived;

    /// <summary>The stream is gone for good, and the end of the match has not come.</summary>
    public event Action? Lost;

    public Task SendSubstitutions(IReadOnlyList<SubstitutionDataEntry> substitutions) =>
        SendChange(BackendJson.Write(new SubstitutionsMessage(Data: new(substitutions))));

    public Task SendInjurySubstitutions(IReadOnlyList<SubstitutionDataEntry> substitutions) =>
        SendChange(BackendJson.Write(new InjurySubstitutionsMessage(Data: new(substitutions))));

    public async Task SendSkip(int momentId)
    {
        var text = BackendJson.Write(new SkippedEventMessage(new SkippedEventData(momentId)));
        if (await SendText(text)) Log("Sent skippedEvent: " + text);
    }

    public override Task EndMatch()
    {
        _isOver = true;
        return base.EndMatch();
    }

    protected override void OnConnectionOpened()
    {
        IsOpened = true;
        Log("connection opened with url: " + Url);
        string[] changes = [.. _changes];
        Detached.Run(async () =>
        {
            foreach (var text in changes) await Deliver(text);
        });
    }

    protected override void OnMessageReceived(string text)
    {
        Log("Received data: " + text);
        var message = BackendJson.Read<Message>(text);
        if (message?.Data is not { } data)
        {
            if (message?.Type != "NarrativeFinished") EngineLog.Error("[SME] Received message/data is null");
            return;
        }
        if (message.Type == "HalftimeStarted") HalfTimeDurationReceived?.Invoke(data.HalfTimeInterval);
        if (MatchFrames.ToShortMatchEvent(data) is not { } moment) return;
        if (moment.Type == MatchEventType.SecondHalfStart) _changes.Clear();
        if (moment.Type == MatchEventType.SecondHalfEnd) _isOver = true;
        EventReceived?.Invoke(moment);
    }

    protected override void OnConnectionClosed(WebSocketCloseStatus code)
    {
        Log($"connection closed: {code}");
        OnConnectionEnded(mayReturn: code != WebSocketCloseStatus.NormalClosure);
    }

    protected override void OnErrorReceived(string error)
    {
        EngineLog.Error("Received error: " + error);
        OnConnectionEnded(mayReturn: true);
    }

    void OnConnectionEnded(bool mayReturn)
    {
        IsOpened = false;
        if (_isOver) return;
        if (mayReturn && _reconnectAttempts < MAX_RECONNECTION_ATTEMPTS) Detached.Run(Reconnect);
        else Lost?.Invoke();
    }

    async Task Reconnect()
    {
        await frames.Delay(++_reconnectAttempts * ReconnectPause);
        if (!_isOver) await ConnectMatch();
    }

    Task SendChange(string text)
    {
        _changes.Add(text);
        return IsOpened ? Deliver(text) : Task.CompletedTask;
    }

    async Task Deliver(string text)
    {
        if (await SendText(text)) Log("Sent subs: " + text);
    }

    static void Log(string message) => EngineLog.Log("[SME] " + message);
}
