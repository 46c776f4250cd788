using Microsoft.Data.Sqlite;
using Velmora.Server.Changes;
using Velmora.Server.Players;
using Velmora.Server.Storage;

namespace Velmora.Server.Boards;

/// <summary>What a real player has on one board. See <see cref="ScoreTables"/>.</summary>
/// <param name="Reached">When the score last changed: of equal ones the earlier stands first.</param>
/// <param name="Code">Invites a partner, on a board that has pairs.</param>
sealed record Entry(Entrant Entrant, int Score, long Reached, string Team, string? Partner, string? Code);

/// <summary>The real players' scores. They carry name and crest, so that no board has to load a player.</summary>
sealed class ScoreStore(Database data) : IListener<PlayerRenamed>
{
    const string Select = "select player, name, crest, points, score, reached, team, partner, code from scores";

    public Entry? Find(string board, string player) => data.First($"{Select} where player = $player and board = $board", Read, ("$player", player), ("$board", board));

    public Entry? FindByCode(string board, string code) => data.First($"{Select} where board = $board and code = $code", Read, ("$board", board), ("$code", code));

    public List<Entry> Best(string board, int count) =>
        data.All($"{Select} where board = $board and team = player order by score desc, reached, team limit $count", Read, ("$board", board), ("$count", count));

    public int CountAhead(string board, Entry entry) => data.First(
        """
        select (select count(*) from scores where board = $board and team = player and score > $score)
             + (select count(*) from scores where board = $board and team = player and score = $score and (reached, team) < ($reached, $team))
        """,
        row => row.GetInt32(0), ("$board", board), ("$score", entry.Score), ("$reached", entry.Reached), ("$team", entry.Team));

    /// <summary>Puts him on the board without points, unless he is on it.</summary>
    public void Enter(string board, Player player, DateTimeOffset now, string? code = null) => data.Run(
        "insert into scores values ($player, $board, $name, $crest, 0, 0, $now, $player, null, $code) on conflict (player, board) do nothing",
        ("$player", player.Id), ("$board", board), ("$name", player.Name), ("$crest", player.Club.Crest), ("$now", now.ToUnixTimeMilliseconds()), ("$code", code));

    /// <summary>They count for his partner too.</summary>
    public void Add(string board, Player player, int points, DateTimeOffset now)
    {
        Enter(board, player, now);
        data.Run(
            """
            update scores set points = points + iif(player = $player, $points, 0), score = score + $points, reached = $now
            where board = $board and player in ($player, (select partner from scores where player = $player and board = $board))
            """,
            ("$board", board), ("$player", player.Id), ("$points", points), ("$now", now.ToUnixTimeMilliseconds()));
    }

    public void Pair(string board, Entry one, Entry other, DateTimeOffset now) => data.Run(
        "update scores set partner = iif(player = $one, $other, $one), team = $one, score = $score, reached = $now where board = $board and player in ($one, $other)",
        ("$board", board), ("$one", one.Entrant.Id), ("$other", other.Entrant.Id), ("$score", one.Score + other.Score), ("$now", now.ToUnixTimeMilliseconds()));

    public void Hear(Transaction transaction, PlayerRenamed renamed) =>
        data.Run("update scores set name = $name where player = $player", ("$name", renamed.Player.Name), ("$player", renamed.Player.Id));

    static Entry Read(SqliteDataReader row) => new(
        new(row.GetString(0), row.GetString(1), row.GetString(2), row.GetInt32(3)), row.GetInt32(4), row.GetInt64(5), row.GetString(6), row[7] as string, row[8] as string);
}
