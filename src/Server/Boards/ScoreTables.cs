using Velmora.Server.Storage;

namespace Velmora.Server.Boards;

/// <summary>A player's "points" are his own, his "score" has his partner's too. Two partners stand on a board once: as the one whose id is their "team".</summary>
sealed class ScoreTables : ITables
{
    public string Name => "scores";

    public string[] Steps =>
    [
        """
        create table scores (
            player text not null, board text not null, name text not null, crest text not null, points integer not null, score integer not null,
            reached integer not null, team text not null, partner text, code text, primary key (player, board)) without rowid;
        create index scores_by_rank on scores (board, score desc, reached, team) where team = player;
        create index scores_by_partner on scores (partner) where partner is not null;
        create unique index scores_by_code on scores (board, code) where code is not null
        """,
    ];

    /// <summary>His partner goes on alone.</summary>
    public string Forget => "update scores set partner = null, team = player, score = points where partner = $player; delete from scores where player = $player";
}
