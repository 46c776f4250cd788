using System.Net.WebSockets;
using System.Text.Json;

namespace Velmora.Server.Matches;

/// <summary>One socket that tells a match. It decides nothing and keeps nothing: another can go on where it ends.</summary>
sealed class MatchStream(WebSocket socket, MatchSockets.Seat seat, string player, string match, MatchTeller teller, MatchSwitches switches, TimeProvider clock)
{
    const int LongestMessage = 8 * 1024;

    /// <summary>The player may leave an injured card, or his machine, alone for hours.</summary>
    public static readonly TimeSpan Patience = TimeSpan.FromDays(1);
    static readonly TimeSpan TimeToClose = TimeSpan.FromSeconds(5);

    static readonly ClientMessage GoOnWithoutHim = new(ClientMessage.HalfTimeActions);

    readonly Queue<Frame> _unsent = [];
    volatile bool _cut, _impatient, _overrun, _isLeft;

    public async Task Run(CancellationToken aborted)
    {
        using var end = CancellationTokenSource.CreateLinkedTokenSource(aborted, seat.Replaced.Token);
        using var timer = clock.CreateTimer(_ => LosePatience(), null, Patience, Timeout.InfiniteTimeSpan);
        switches.Cutting += Cut;
        var listening = Listen(end.Token);
        try
        {
            var status = await Tell(end.Token);
            await socket.CloseOutputAsync(status, null, end.Token);
            // a connection that ends before the client has answered can take the last frames with it
            await listening.WaitAsync(TimeToClose, clock, end.Token);
        }
        catch (Exception gone) when (gone is WebSocketException or OperationCanceledException or IOException or TimeoutException)
        {
            // The client may come back.
        }
        finally
        {
            switches.Cutting -= Cut;
            await end.CancelAsync();
            await listening;
            await HearTheRest();
            await teller.Leave(player, match, _unsent.Count, mayReturn: !_isLeft);
        }
    }

    async Task<WebSocketCloseStatus> Tell(CancellationToken end)
    {
        for (ClientMessage? said = null; ;)
        {
            var awaitsClient = await Step(said);
            for (; _unsent.TryPeek(out var frame); _unsent.Dequeue())
            {
                if (_cut || switches.CutsBefore(frame))
                    return WebSocketCloseStatus.InternalServerError;
                await socket.SendAsync(JsonSerializer.SerializeToUtf8Bytes(frame.Message), WebSocketMessageType.Text, endOfMessage: true, end);
            }
            if (!awaitsClient || ReferenceEquals(said, GoOnWithoutHim) || !await seat.Inbox.Reader.WaitToReadAsync(end))
                return _overrun ? WebSocketCloseStatus.MessageTooBig : WebSocketCloseStatus.NormalClosure;
            if (_cut)
                return WebSocketCloseStatus.InternalServerError;
            seat.Inbox.Reader.TryRead(out said);
            if (_impatient)
                said = GoOnWithoutHim;
        }
    }

    async Task<bool> Step(ClientMessage? said)
    {
        var news = await teller.Step(player, match, said);
        foreach (var frame in news.Frames)
            _unsent.Enqueue(frame);
        return news.AwaitsClient;
    }

    /// <summary>What came in while the socket was closing still counts.</summary>
    async Task HearTheRest()
    {
        while (seat.Inbox.Reader.TryRead(out var said))
            await Step(said);
    }

    /// <summary>Until the client closes or is gone. What can't be read is dropped.</summary>
    async Task Listen(CancellationToken end)
    {
        var buffer = new byte[LongestMessage];
        try
        {
            for (var length = 0; length < buffer.Length;)
            {
                var part = await socket.ReceiveAsync(buffer.AsMemory(length), end);
                length += part.Count;
                if (part.MessageType == WebSocketMessageType.Close)
                {
                    // an answer to the server's own close leaves nothing
                    _isLeft = socket.State == WebSocketState.CloseReceived;
                    return;
                }
                if (!part.EndOfMessage)
                    continue;
                if (Routes.Parse<ClientMessage>(buffer[..length]) is { } said)
                    await seat.Inbox.Writer.WriteAsync(said, end);
                length = 0;
            }
            _overrun = true;
        }
        catch (Exception gone) when (gone is WebSocketException or OperationCanceledException or IOException)
        {
            // The same as a close.
        }
        finally
        {
            seat.Inbox.Writer.Complete();
        }
    }

    void LosePatience()
    {
        _impatient = true;
        seat.Inbox.Writer.TryWrite(null);
    }

    void Cut()
    {
        _cut = true;
        seat.Inbox.Writer.TryWrite(null);
    }
}
