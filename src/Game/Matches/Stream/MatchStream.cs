using System.Net.WebSockets;
using Velmora.Game.App;
using Velmora.Game.Backend;

namespace Velmora.Game.Matches;

/// <summary>What the streams of division and league matches share: one socket for one match, opened as the player who is signed in.</summary>
public abstract class MatchStream(IWebSocketsManager sockets, QueryManager queries, VersionInfo version, string streamerUrl)
{
    string _matchId = "";
    int _connection, _heard;

    public bool IsOpened { get; protected set; }

    protected string Url => streamerUrl + _matchId;

    /// <summary>The id becomes part of an address: nothing in it may lead elsewhere.</summary>
    public static bool IsMatchId(string? id) => !string.IsNullOrEmpty(id) && id.All(sign => char.IsAsciiLetterOrDigit(sign) || sign is '-' or '_');

    /// <summary>Ends with the first try to connect; how that went is told like all that follows.</summary>
    public Task StartMatch(string matchId)
    {
        (_matchId, _heard) = (matchId, 0);
        return ConnectMatch();
    }

    /// <summary>Nothing is heard after this.</summary>
    public virtual Task EndMatch()
    {
        _connection++;
        IsOpened = false;
        return sockets.CloseAsync();
    }

    protected async Task ConnectMatch()
    {
        var connection = ++_connection;
        var isTold = false;
        // a quick server has said all before the call to connect returns
        var failure = await TryConnect(new(AfterOpening<string>(Read), AfterOpening<WebSocketCloseStatus>(OnConnectionClosed), AfterOpening<string>(OnErrorReceived)));
        if (connection != _connection) return;
        if (failure == null) TellOpened();
        else OnErrorReceived(failure);

        Action<T> AfterOpening<T>(Action<T> hear) => news =>
        {
            TellOpened();
            hear(news);
        };

        void TellOpened()
        {
            if (isTold) return;
            isTold = true;
            OnConnectionOpened();
        }
    }

    protected Task<bool> SendText(string text) => sockets.SendTextAsync(text);

    protected abstract void OnConnectionOpened();

    protected abstract void OnMessageReceived(string text);

    protected abstract void OnConnectionClosed(WebSocketCloseStatus code);

    /// <summary>The connection couldn't be made, or is lost.</summary>
    protected abstract void OnErrorReceived(string error);

    /// <summary>The reason when it failed.</summary>
    async Task<string?> TryConnect(SocketListener listener)
    {
        if (!IsMatchId(_matchId)) return "The match has no usable id.";
        // the player's token must not be readable on its way
        if (new Uri(Url) is not ({ Scheme: "wss" } or { Scheme: "ws", IsLoopback: true })) return "The stream's address isn't encrypted.";
        var headers = new Dictionary<string, string>
        {
            ["Authorization"] = "Bearer " + queries.AuthToken,
            ["X-Client-Version"] = version.ClientVersion,
            // the server goes on from there
            ["X-Frames-Heard"] = $"{_heard}",
        };
        try
        {
            await sockets.ConnectAsync(Url, headers, listener);
            return null;
        }
        catch (Exception failure) when (failure is WebSocketException or OperationCanceledException or ObjectDisposedException)
        {
            return failure.Message;
        }
    }

    /// <summary>A broken message is dropped, and the stream goes on.</summary>
    void Read(string text)
    {
        // what it tells has already cost stamina and won rewards
        queries.NoteChange();
        _heard++;
        try
        {
            OnMessageReceived(text);
        }
        catch (Exception failure)
        {
            EngineLog.Exception(failure);
        }
    }
}
