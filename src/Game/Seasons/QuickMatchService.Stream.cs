using System.Net.WebSockets;
using Velmora.Game.Framework;
using Velmora.Game.Matches;
using static Velmora.Game.Matches.MatchWebSocketMessages;

namespace Velmora.Game.Seasons;

/// <summary>A match comes whole over its stream, decided already. The player's side is always "home".</summary>
public sealed partial class QuickMatchService
{
    readonly List<EventData> _events = [];

    TaskCompletionSource? _connection;

    public QuickMatchWebSocket QuickMatchWebSocket { get; }

    /// <summary>A match has been called for, and its connection has not ended.</summary>
    public bool IsFetching => _connection != null;

    public bool WebSocketHasError { get; private set; }
    public bool WebSocketHasOpened { get; private set; }

    /// <summary>Why the server couldn't play the match, in its own words.</summary>
    public string? Refusal => _events.Find(moment => moment.Type == MatchEventType.Error)?.Narrative?[0];

    /// <summary>The match's last word has come.</summary>
    public bool AllDataReceived { get; private set; }

    /// <summary>Of the last match that came whole.</summary>
    public EMatchResult MatchResult { get; private set; }

    /// <summary>The live list of the present match.</summary>
    public IReadOnlyList<EventData> GetMatchEvents() => _events;

    /// <summary>Ends when the connection does, however that comes about: the three flags tell how it went.</summary>
    public async Task CreateNewSeasonMatch(string matchId)
    {
        ForceCloseMatch();
        WebSocketHasError = WebSocketHasOpened = AllDataReceived = false;
        _events.Clear();
        var connection = _connection = new();
        await QuickMatchWebSocket.StartMatch(matchId);
        await connection.Task;
    }

    /// <summary>Also gives up a connection that is still being made: nothing of it is heard afterwards.</summary>
    public void ForceCloseMatch()
    {
        if (_connection == null) return;
        // the goodbye to a server that has stopped listening must hold up nobody
        Detached.Run(QuickMatchWebSocket.EndMatch);
        EndConnection();
    }

    void OnEventReceived(EventData moment)
    {
        if (moment.Type == MatchEventType.Error) WebSocketHasError = true;
        _events.Add(moment);
        if (!moment.IsEndOfMatch) return;
        AllDataReceived = true;
        MatchResult = Goals.Of(_events).Result;
    }

    void OnConnectionOpened() => (WebSocketHasError, WebSocketHasOpened) = (false, true);

    void OnConnectionClosed(WebSocketCloseStatus code)
    {
        if (code != WebSocketCloseStatus.NormalClosure)
        {
            TinyLog.Error($"League WS closed with code: {code}");
            WebSocketHasError = true;
        }
        EndConnection();
    }

    void OnErrorReceived()
    {
        WebSocketHasError = true;
        EndConnection();
    }

    void EndConnection()
    {
        var ended = _connection;
        _connection = null;
        ended?.SetResult();
    }
}
