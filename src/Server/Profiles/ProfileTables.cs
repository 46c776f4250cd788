/*
 * Creates the table of likes, one per player and profile; its key begins with the profile, so
 * Forget needs the index to find the likes a player has given.
 */
using Velmora.Server.Storage;

namespace Velmora.Server.Profiles;

sealed class ProfileTables : ITables
{
    public string Name => "profiles";

    public string[] Steps =>
    [
        """
        create table likes (profile text not null, player text not null, primary key (profile, player)) without rowid;
        create index likes_by_player on likes (player)
        """,
    ];

    public string Forget => "delete from likes where profile = $player or player = $player";
}
