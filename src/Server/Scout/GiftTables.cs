/*
 * Defines the table of sent gifts and what becomes of it when a player is forgotten. A null
 * receiver means that the gift still waits; an empty one means taken, so nobody can claim it
 * again.
 */
using Velmora.Server.Storage;

namespace Velmora.Server.Scout;

sealed class GiftTables : ITables
{
    public string Name => "gifts";

    public string[] Steps =>
    [
        """
        create table gifts (
            id text primary key, sender text not null, footballer integer not null, price integer not null, currency text not null, sent integer not null, receiver text);
        create index gifts_by_sender on gifts (sender, sent)
        """,
    ];

    /// <summary>A gift that he took stays taken, by nobody.</summary>
    public string Forget => "delete from gifts where sender = $player; update gifts set receiver = '' where receiver = $player";
}
