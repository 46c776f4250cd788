using System.Collections.Concurrent;

namespace Velmora.Server.Players;

/// <summary>The players who have been seen lately. Anybody may ask for one; all else is for the thread of the transactions.</summary>
sealed class PlayerMemory(PlayerRows rows, TimeProvider clock)
{
    static readonly TimeSpan Kept = TimeSpan.FromMinutes(15);

    sealed class Seat(StoredPlayer stored, long seen)
    {
        public StoredPlayer Stored => stored;
        public long Seen { get; set; } = seen;
    }

    readonly ConcurrentDictionary<string, Seat> _seats = [];
    readonly Dictionary<string, StoredPlayer?> _unconfirmed = [];
    long _tidied = clock.GetTimestamp();

    /// <summary>As he is on the disk; null when he isn't in the memory.</summary>
    public StoredPlayer? Find(string id)
    {
        if (!_seats.TryGetValue(id, out var seat))
            return null;
        seat.Seen = clock.GetTimestamp();
        return seat.Stored;
    }

    /// <summary>With the changes that wait for the next flush.</summary>
    public StoredPlayer? Latest(string id) => _unconfirmed.TryGetValue(id, out var player) ? player : Find(id) ?? (_unconfirmed[id] = rows.Read(id));

    /// <param name="player">Null for a deleted one.</param>
    public void Note(string id, StoredPlayer? player) => _unconfirmed[id] = player;

    /// <summary>What was noted is on the disk now.</summary>
    public void Confirm()
    {
        foreach (var (id, player) in _unconfirmed)
            if (player is null)
                _seats.TryRemove(id, out _);
            else
                _seats[id] = new(player, clock.GetTimestamp());
        _unconfirmed.Clear();
        if (clock.GetElapsedTime(_tidied) > Kept)
            Tidy();
    }

    public void Discard() => _unconfirmed.Clear();

    void Tidy()
    {
        _tidied = clock.GetTimestamp();
        foreach (var seat in _seats.Where(seat => clock.GetElapsedTime(seat.Value.Seen) > Kept))
            _seats.TryRemove(seat);
    }
}
