using System.Threading.Channels;

namespace Velmora.Server.Matches;

/// <summary>Knows which matches have a socket. A match has one at most: a new one ends the old.</summary>
sealed class MatchSockets
{
    readonly Dictionary<string, Seat> _seats = [];

    /// <summary>A socket's place at its match.</summary>
    public sealed class Seat(MatchSockets sockets, string match) : IDisposable
    {
        /// <summary>What the client says. Null only asks for another look at the match.</summary>
        public Channel<ClientMessage?> Inbox { get; } = Channel.CreateBounded<ClientMessage?>(16);
        public CancellationTokenSource Replaced { get; } = new();
        public TaskCompletionSource Left { get; } = new(TaskCreationOptions.RunContinuationsAsynchronously);

        public void Dispose()
        {
            lock (sockets._seats)
                if (sockets._seats.GetValueOrDefault(match) == this)
                    sockets._seats.Remove(match);
            Left.TrySetResult();
        }
    }

    public bool IsOpen(string match) => Find(match) is not null;

    /// <summary>The match has more to tell.</summary>
    public void Wake(string match) => Find(match)?.Inbox.Writer.TryWrite(null);

    /// <summary>Waits until the socket before it has left, so that no frame goes out twice.</summary>
    public async Task<Seat> Take(string match)
    {
        Seat? before;
        var seat = new Seat(this, match);
        lock (_seats)
        {
            before = _seats.GetValueOrDefault(match);
            _seats[match] = seat;
        }
        if (before is not null)
        {
            await before.Replaced.CancelAsync();
            await before.Left.Task;
        }
        return seat;
    }

    Seat? Find(string match)
    {
        lock (_seats)
            return _seats.GetValueOrDefault(match);
    }
}
