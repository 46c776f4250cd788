namespace Velmora.Game.Backend;

/// <summary>The game's one websocket at a time. Everything that it tells arrives on the main thread.</summary>
public interface IWebSocketsManager
{
    bool IsWebSocketConnected { get; }

    /// <summary>Ends when the connection stands; throws when it can't be had. An earlier connection is closed, and its listener hears no more of it.</summary>
    Task ConnectAsync(string url, IReadOnlyDictionary<string, string> headers, SocketListener listener);

    /// <summary>Does nothing without an open connection. A failure is logged, and the listener hears of the lost connection.</summary>
    Task SendTextAsync(string text);

    /// <summary>The listener hears no more.</summary>
    Task CloseAsync();
}

/// <summary>Who hears a connection. It ends with one call of <c>Closed</c>, or of <c>Failed</c> with the reason.</summary>
public sealed record SocketListener(Action<string> Message, Action Closed, Action<string> Failed);
