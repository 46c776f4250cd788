/*
 * Checks WebSocketsManager over a real connection on the loopback address. Connect plays the
 * server: it accepts the line, answers the upgrade request by hand and wraps the stream as the
 * server's end of the socket. The listeners write each message, close or failure as a text into
 * _heard, and Hear takes them out in order, so the tests check the sequence as well as the
 * content.
 */
using System.Net;
using System.Net.Sockets;
using System.Net.WebSockets;
using System.Security.Cryptography;
using System.Text;
using System.Text.RegularExpressions;
using System.Threading.Channels;

namespace Velmora.Tests;

public sealed class WebSocketsManagerTests : IDisposable
{
    static readonly Dictionary<string, string> Headers = new() { ["Authorization"] = "Bearer token" };

    /// <summary>
    /// Port 0 lets the system pick a free port, so instances do not compete for one.
    /// </summary>
    readonly TcpListener _server = new(IPAddress.Loopback, 0);
    readonly WebSocketsManager _sockets = new();
    readonly Channel<string> _heard = Channel.CreateUnbounded<string>();

    public WebSocketsManagerTests() => _server.Start();

    string Address => $"ws://{_server.LocalEndpoint}/";

    [Fact]
    public async Task A_new_connection_silences_the_old_one()
    {
        var (first, _) = await Connect("first");
        var (second, _) = await Connect("second");

        // The first connection has been replaced, so this text must not reach its listener. If it
        // did, one of the reads below would meet it.
        await Say(first, "late");
        await Say(second, "one");
        await Say(second, new string('x', 10_000));
        await _sockets.SendTextAsync("answer");
        // Waits for the client's own close and reads past the unused "answer" on the way.
        await second.CloseAsync(WebSocketCloseStatus.NormalClosure, null, TestContext.Current.CancellationToken);

        Assert.Equal("second: one", await Hear());
        // "second: " has 8 characters, so the long text must arrive whole and as one message.
        Assert.Equal(8 + 10_000, (await Hear()).Length);
        Assert.Equal("second closed: 1000", await Hear());
        Assert.False(_sockets.IsWebSocketConnected);
        Assert.False(await _sockets.SendTextAsync("into the void"));
    }

    [Fact]
    public async Task A_lost_connection_is_told_and_one_that_was_closed_here_is_not()
    {
        var (_, line) = await Connect("lost");
        // Cuts the line without a closing handshake, which must be told as a failure and not as a
        // close.
        line.Dispose();
        Assert.StartsWith("lost failed", await Hear());

        await Connect("closed");
        await _sockets.CloseAsync();
        // Closing again with nothing open must do no harm.
        await _sockets.CloseAsync();
        // Taken before Stop, after which LocalEndpoint no longer gives the port that was bound.
        var address = Address;
        _server.Stop();
        await Assert.ThrowsAsync<WebSocketException>(() => _sockets.ConnectAsync(address, Headers, Listener("refused")));
        // A close made here and a refused connection are both kept from the listeners; the refusal
        // reaches the caller as an exception.
        Assert.False(_heard.Reader.TryRead(out _));
    }

    [Fact]
    public async Task A_listener_that_throws_still_hears_the_rest_and_the_close_code()
    {
        var (socket, _) = await Connect("match");

        // The listener throws on this word before it writes anything, and receiving must go on
        // with the next message.
        await Say(socket, "unbearable");
        await Say(socket, "next");
        await socket.CloseOutputAsync(WebSocketCloseStatus.PolicyViolation, null, TestContext.Current.CancellationToken);

        Assert.Equal("match: next", await Hear());
        Assert.Equal("match closed: 1008", await Hear());
    }

    public void Dispose() => _server.Dispose();

    async Task<(WebSocket Socket, TcpClient Line)> Connect(string name)
    {
        // Not awaited yet: it completes only once the upgrade reply below is written, so waiting
        // here would never end.
        var connecting = _sockets.ConnectAsync(Address, Headers, Listener(name));
        var line = await _server.AcceptTcpClientAsync();
        var stream = line.GetStream();
        var request = new byte[4096];
        var text = Encoding.ASCII.GetString(request, 0, await stream.ReadAsync(request));
        Assert.Contains("Authorization: Bearer token", text);
        await stream.WriteAsync(Encoding.ASCII.GetBytes(
            $"HTTP/1.1 101 Switching Protocols\r\nConnection: Upgrade\r\nUpgrade: websocket\r\nSec-WebSocket-Accept: {Accept(text)}\r\n\r\n"));
        await connecting;
        return (WebSocket.CreateFromStream(stream, new WebSocketCreationOptions { IsServer = true }), line);
    }

    static string Accept(string request)
    {
        var key = Regex.Match(request, "Sec-WebSocket-Key: (.+)\r").Groups[1].Value;
        // The WebSocket protocol's proof of a handshake: the client's key joined to a fixed GUID,
        // hashed with SHA-1 and put in Base64. With any other value the client refuses the
        // connection.
        return Convert.ToBase64String(SHA1.HashData(Encoding.ASCII.GetBytes(key + "258EAFA5-E914-47DA-95CA-C5AB0DC85B11")));
    }

    SocketListener Listener(string name) =>
        new(text => Tell(text == "unbearable" ? throw new FormatException() : $"{name}: {text}"), code => Tell($"{name} closed: {(int)code}"), reason => Tell($"{name} failed: {reason}"));

    void Tell(string text) => _heard.Writer.TryWrite(text);

    /// <summary>
    /// The time limit turns a message that never comes into a failed test instead of a hanging one.
    /// </summary>
    async Task<string> Hear() => await _heard.Reader.ReadAsync(TestContext.Current.CancellationToken).AsTask().WaitAsync(TimeSpan.FromSeconds(10));

    static Task Say(WebSocket to, string text) =>
        to.SendAsync(Encoding.UTF8.GetBytes(text), WebSocketMessageType.Text, true, TestContext.Current.CancellationToken);
}
