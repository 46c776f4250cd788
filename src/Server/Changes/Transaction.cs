using Velmora.Server.GraphQl;
using Velmora.Server.Players;
using Velmora.Server.Storage;

namespace Velmora.Server.Changes;

/// <summary>
/// One change of the game: the players that it takes, and all that is written to the <see cref="Database"/> while it runs,
/// are stored together or not at all. An operation gets it as a parameter; anybody else asks <see cref="Transactions"/>.
/// </summary>
sealed class Transaction(DateTimeOffset now, PlayerMemory memory, PlayerRows rows, CatchUps catchUps, Feed feed)
{
    readonly Dictionary<string, (StoredPlayer Before, Player Copy)> _taken = [];
    readonly List<string> _deleted = [];

    public DateTimeOffset Now => now;

    /// <summary>The player, caught up and free to be changed. The same object each time.</summary>
    public Player Player(string id) => Find(id) ?? throw PlayerStore.Unknown();

    /// <summary>Like <see cref="Player"/>, but null for an id that is nobody's.</summary>
    public Player? Find(string id)
    {
        if (_taken.TryGetValue(id, out var taken))
            return taken.Copy;
        if (Stored(id) is not { } stored)
            return null;
        var player = stored.Copy();
        _taken[id] = (stored, player);
        if (catchUps.IsDue(stored.Player, now))
            catchUps.Run(this, player);
        return player;
    }

    /// <summary>For reading only, and cheaper: the player isn't caught up.</summary>
    public Player? Peek(string id) => _taken.TryGetValue(id, out var taken) ? taken.Copy : Stored(id)?.Player;

    /// <exception cref="Refusal">His name or his club's is taken.</exception>
    public void Add(Player player) => _taken[player.Id] = (rows.Add(player), player);

    /// <summary>With all that any feature's tables know of him.</summary>
    public void Delete(string id)
    {
        rows.Delete(id);
        _taken.Remove(id);
        _deleted.Add(id);
    }

    /// <summary>Tells every <see cref="IListener{T}"/> at once.</summary>
    public void Announce<T>(T activity) => feed.Tell(this, activity);

    /// <summary>Writes what has changed in the players.</summary>
    /// <returns>Each as he is now; null for a deleted one.</returns>
    public List<(string Id, StoredPlayer? Player)> Write() =>
        [.. _taken.Select(taken => (taken.Key, rows.Update(taken.Value.Before, taken.Value.Copy))), .. _deleted.Select(id => (id, (StoredPlayer?)null))];

    StoredPlayer? Stored(string id) => _deleted.Contains(id) ? null : memory.Latest(id);
}
