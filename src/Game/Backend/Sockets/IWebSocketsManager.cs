using System.Net.WebSockets;

namespace Velmora.Game.Backend;

/// <summary>The game's one websocket at a time. Everything that it tells arrives on the main thread.</summary>
public interface IWebSocketsManager
{
    bool IsWebSocketConnected { get; }

    /// <summary>Ends when the connection stands; throws when it can't be had. An earlier connection is closed, and its listener hears no more of it.</summary>
    Task ConnectAsync(string url, IReadOnlyDictionary<string, string> headers, SocketListener listener);

    /// <summary>False when the text didn't go out: there is no open connection, or it is lost now and the listener hears of it.</summary>
    Task<bool> SendTextAsync(string text);

    /// <summary>The listener hears no more. Ends when the server has noted it, unless that takes long.</summary>
    Task CloseAsync();
}

/// <summary>Who hears a connection. It ends with one call of <c>Closed</c> with the server's code, or of <c>Failed</c> with the reason.</summary>
public sealed record SocketListener(Action<string> Message, Action<WebSocketCloseStatus> Closed, Action<string> Failed);
