/*
 * Checks the envelope of an outgoing match message and how WSManager queues incoming ones. The
 * class itself stands in for the socket: ConnectFeed reaches its ConnectAsync, which keeps the
 * listener, and the test then hands texts to that listener as if a server had sent them.
 */
namespace Velmora.Tests;

public class FeedTests : IWebSocketsManager
{
    /// <summary>
    /// Null until ConnectFeed has run.
    /// </summary>
    SocketListener _listener = null!;

    public bool IsWebSocketConnected => true;

    [Fact]
    public void A_message_travels_in_its_envelope() => Assert.Equal(
        """{"type":"halfTimeActions","version":1,"data":{"substitutions":[{"replacedFootballerId":"a","substituteFootballerId":"b"}]}}""",
        new HalfTimeActionsWsMessage(Data: new([new("a", "b")])).Body);

    [Fact]
    public async Task The_feed_queues_what_it_can_read_and_drops_the_rest()
    {
        var endpoints = new BackEndEndpointConfig();
        endpoints.Initialize(new BackEndEndpoint(BackEndEndpointType.Production, new("http://game.test")));
        var feed = new WSManager(this, endpoints);
        await feed.ConnectFeed("7");

        _listener.Message("""{"type":"narrativeMoment","version":1,"data":{"narrative":"He runs @@ he shoots","minute":12}}""");
        // Broken JSON, a missing type and an unknown type must neither throw nor take a place in
        // the queue, so two of the five messages remain.
        foreach (var unreadable in (string[])["{broken", "{}", """{"type":"unknown"}"""]) _listener.Message(unreadable);
        _listener.Message("""{"type":"error","data":{"kind":"closed","is_critical":true}}""");

        Assert.Equal(2, feed.QueuedEventCount);
        // "@@" separates the moments, and the blanks around it are trimmed.
        Assert.Equal(["He runs", "he shoots"], Assert.IsType<NarrativeMomentWsMessage>(feed.FireNextEvent()).Data.SubMoments);
        var error = feed.FireNextEvent()!;
        Assert.True(WSManager.IsErrorWsMessage(error) && error is BackendErrorWsMessage { Data.IsCritical: true });
    }

    Task IWebSocketsManager.ConnectAsync(string url, IReadOnlyDictionary<string, string> headers, SocketListener listener) => Task.FromResult(_listener = listener);

    Task<bool> IWebSocketsManager.SendTextAsync(string text) => Task.FromResult(true);

    Task IWebSocketsManager.CloseAsync() => Task.CompletedTask;
}
