/*
 * Declares the tables for invitation codes, one for each player, and for friendships, which
 * Friendships writes as two rows.
 */
using Velmora.Server.Storage;

namespace Velmora.Server.Friends;

sealed class FriendTables : ITables
{
    public string Name => "friends";

    public string[] Steps =>
    [
        """
        create table invitations (code text primary key, player text not null unique) without rowid;
        create table friends (player text not null, friend text not null, since integer not null, primary key (player, friend)) without rowid;
        create index friends_by_friend on friends (friend)
        """,
    ];

    /// <summary>
    /// A friendship has a row in each direction, so both columns are searched.
    /// </summary>
    public string Forget => "delete from invitations where player = $player; delete from friends where player = $player or friend = $player";
}
