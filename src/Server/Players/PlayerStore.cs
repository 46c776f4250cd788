using Velmora.Server.Changes;
using Velmora.Server.GraphQl;

namespace Velmora.Server.Players;

/// <summary>The players, for those who aren't inside a <see cref="Transaction"/>.</summary>
public sealed class PlayerStore
{
    readonly PlayerMemory _memory;
    readonly PlayerRows _rows;
    readonly CatchUps _catchUps;
    readonly Transactions _transactions;
    readonly TimeProvider _clock;

    internal PlayerStore(PlayerMemory memory, PlayerRows rows, CatchUps catchUps, Transactions transactions, TimeProvider clock) =>
        (_memory, _rows, _catchUps, _transactions, _clock) = (memory, rows, catchUps, transactions, clock);

    /// <summary>As he is stored, for reading only.</summary>
    public Player Get(string id) => Find(id) ?? throw Unknown();

    /// <summary>Like <see cref="Get"/>, but null for an id that is nobody's.</summary>
    public Player? Find(string id) => (_memory.Find(id) ?? _rows.Read(id))?.Player;

    /// <summary>Changes a player as a request would; tests prepare theirs with it.</summary>
    public Task Change(string id, Action<Player> change) => _transactions.Run(transaction => change(transaction.Player(id)));

    /// <summary>Caught up to now, for reading only. Mostly there is nothing to catch up, and nobody to wait for.</summary>
    internal async ValueTask<Player> Current(string id) =>
        _memory.Find(id)?.Player is { } player && !_catchUps.IsDue(player, _clock.GetUtcNow()) ? player : await _transactions.Run(transaction => transaction.Player(id));

    internal static Refusal Unknown() => new("This player isn't known here.", "unauthenticated");
}
