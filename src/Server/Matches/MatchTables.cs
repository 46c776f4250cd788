using Velmora.Server.Storage;

namespace Velmora.Server.Matches;

sealed class MatchTables : ITables
{
    public string Name => "matches";

    public string[] Steps =>
    [
        """
        create table matches (id text primary key, player text not null, started integer not null, document blob not null);
        create index matches_by_player on matches (player, started);
        create table elevens (player text primary key, overall integer not null) without rowid;
        create index elevens_by_overall on elevens (overall)
        """,
    ];

    /// <summary>Other players' matches against him keep their copy of his eleven until they are cleared away.</summary>
    public string Forget => "delete from matches where player = $player; delete from elevens where player = $player";
}
