/*
 * Keeps one client websocket and passes its texts to a listener. ConnectAsync parts from the
 * earlier socket, opens a new one and leaves Listen reading it until the connection ends. The
 * field _socket names the current connection: closing, disposing or connecting anew changes it,
 * and Listen compares it with its own socket before it tells anything, so a replaced connection
 * falls silent without unsubscribing.
 */
using System.Net.WebSockets;
using System.Text;

namespace Velmora.Game.Backend;

public sealed class WebSocketsManager : IWebSocketsManager, IDisposable
{
    static readonly TimeSpan TimeLimit = TimeSpan.FromSeconds(10), TimeToPart = TimeSpan.FromSeconds(1);

    ClientWebSocket? _socket;
    Task _listening = Task.CompletedTask;

    public bool IsWebSocketConnected => _socket?.State == WebSocketState.Open;

    public async Task ConnectAsync(string url, IReadOnlyDictionary<string, string> headers, SocketListener listener)
    {
        // CloseAsync takes and clears the fields before its first await. Its wait for the old
        // server isn't awaited here, so a slow goodbye doesn't hold up the new connection.
        Detached.Run(CloseAsync);
        var socket = _socket = new();
        socket.Options.Proxy = new OutsideProxy();
        foreach (var (name, value) in headers) socket.Options.SetRequestHeader(name, value);
        // a server that falls silent counts as lost
        socket.Options.KeepAliveInterval = socket.Options.KeepAliveTimeout = TimeLimit;
        using var limit = new CancellationTokenSource(TimeLimit);
        await socket.ConnectAsync(new(url), limit.Token);
        Detached.Run(() => _listening = Listen(socket, listener));
    }

    public async Task<bool> SendTextAsync(string text)
    {
        if (!IsWebSocketConnected) return false;
        try
        {
            using var limit = new CancellationTokenSource(TimeLimit);
            await _socket!.SendAsync(Encoding.UTF8.GetBytes(text), WebSocketMessageType.Text, endOfMessage: true, limit.Token);
            return true;
        }
        catch (Exception failure) when (IsLostConnection(failure))
        {
            EngineLog.Exception(failure);
            return false;
        }
    }

    public async Task CloseAsync()
    {
        // Copies, because a new connection may fill both fields while this call still waits.
        var (socket, listening) = (_socket, _listening);
        _socket = null;
        if (socket?.State == WebSocketState.Open)
        {
            await SayGoodbye(socket);
            // Listen ends when the server's close frame arrives, and disposes the socket itself.
            // After one second the caller goes on without it.
            await Task.WhenAny(listening, Task.Delay(TimeToPart));
        }
        else socket?.Dispose();
    }

    /// <summary>The game ends: the listener hears no more, and the server need not wait for the player.</summary>
    public void Dispose()
    {
        var socket = _socket;
        // Cleared before the disposal: the pending receive then fails, and Listen no longer finds
        // its socket here and tells nobody.
        _socket = null;
        socket?.Dispose();
    }

    async Task Listen(ClientWebSocket socket, SocketListener listener)
    {
        using var end = socket;
        try
        {
            while (await Receive(socket) is { } message)
                if (_socket == socket)
                    Tell(listener, message);
            // The server closed first and waits for the answer. After a goodbye of our own the
            // state is already Closed, so no second one goes out.
            if (socket.State == WebSocketState.CloseReceived) await SayGoodbye(socket);
            if (_socket == socket) listener.Closed(socket.CloseStatus ?? WebSocketCloseStatus.Empty);
        }
        catch (Exception failure) when (IsLostConnection(failure))
        {
            if (_socket == socket) listener.Failed(failure.Message);
        }
    }

    /// <summary>A message that the listener can't bear must not cost him the rest, nor the end.</summary>
    static void Tell(SocketListener listener, string message)
    {
        try
        {
            listener.Message(message);
        }
        catch (Exception failure)
        {
            EngineLog.Exception(failure);
        }
    }

    static async Task SayGoodbye(ClientWebSocket socket)
    {
        try
        {
            using var limit = new CancellationTokenSource(TimeLimit);
            await socket.CloseOutputAsync(WebSocketCloseStatus.NormalClosure, null, limit.Token);
        }
        catch (Exception failure) when (IsLostConnection(failure))
        {
            // it is gone, as wanted
        }
    }

    /// <summary>The next text, or nothing when the server has closed the connection.</summary>
    static async Task<string?> Receive(ClientWebSocket socket)
    {
        using var message = new MemoryStream();
        var part = new byte[4096];
        while (true)
        {
            var received = await socket.ReceiveAsync(part, CancellationToken.None);
            if (received.MessageType == WebSocketMessageType.Close) return null;
            message.Write(part, 0, received.Count);
            // Decoded only when whole, since a character of several bytes may be split between two
            // parts. A text of 10000 bytes takes at least three receives of up to 4096.
            if (received.EndOfMessage) return Encoding.UTF8.GetString(message.ToArray());
        }
    }

    /// <summary>
    /// A time limit that runs out arrives as a cancellation, a socket disposed during a call as
    /// ObjectDisposedException.
    /// </summary>
    static bool IsLostConnection(Exception failure) => failure is WebSocketException or OperationCanceledException or ObjectDisposedException;
}
