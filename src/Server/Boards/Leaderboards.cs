/*
 * Keeps two rankings whose boards are built afresh from the time at each call, while their scores
 * are stored under the board's id. Ended matches add points to the week's board; completed sets
 * and sign-ins bring the album's score up to date. Find picks a board by its type and Read has
 * Ranking place the player on it, both for the query here and for LeaderboardPage. A new week has
 * a new id, so its scores are counted apart from the last one's.
 */
using Velmora.Server.Accounts;
using Velmora.Server.Album;
using Velmora.Server.Changes;
using Velmora.Server.Content;
using Velmora.Server.GraphQl;
using Velmora.Server.Matches;
using Velmora.Server.Pictures;
using Velmora.Server.Players;

namespace Velmora.Server.Boards;

/// <summary>The two boards that are always there: the league points of the week, which turns on Monday, and the completed sets of all time.</summary>
sealed class Leaderboards(World world, ScoreStore scores, Ranking ranking, TimeProvider clock)
    : IOperations, IListener<MatchEnded>, IListener<SetCompleted>, IListener<SignedIn>
{
    public const string Weekly = "WEEKLY_LEAGUE_POINTS", Collections = "COMPLETED_COLLECTIONS";

    public sealed record Request(string LeaderboardType);

    [Query("user.leaderboard")]
    public object Leaderboard(Player player, Request request)
    {
        var board = Find(request.LeaderboardType) ?? throw new Refusal("There is no such leaderboard.");
        var (best, own) = Read(board, player);
        return new { startTime = board.Start, endTime = board.End, top20 = best.Select(Position), userPosition = Position(own) };
    }

    public Board? Find(string? type) => type switch
    {
        Weekly => Week(clock.GetUtcNow()),
        Collections => Album(clock.GetUtcNow()),
        _ => null,
    };

    public (List<Standing> Best, Standing Own) Read(Board board, Player player) => ranking.Read(board, player, scores.Find(board.Id, player.Id));

    public int SetsOf(Player neighbour) => ranking.ScoreOf(Album(clock.GetUtcNow()), neighbour);

    public void Hear(Transaction transaction, MatchEnded match)
    {
        // A match outside a league, or one that earns no points, adds nothing. The rest count for
        // the week of the transaction's time.
        if (match.League is not null && world.Ladder.PointsFor(match.Score.Lead(home: true)) is > 0 and var points)
            scores.Add(Week(transaction.Now).Id, match.Player, points, transaction.Now);
    }

    public void Hear(Transaction transaction, SetCompleted completed) => CountSets(completed.Player, transaction.Now);

    /// <summary>His sets may be older than the board.</summary>
    public void Hear(Transaction transaction, SignedIn signedIn) => CountSets(signedIn.Player, transaction.Now);

    void CountSets(Player player, DateTimeOffset now)
    {
        var board = Album(now).Id;
        // Adds only the difference: with 5 completed sets and a stored score of 3 it adds 2, and a
        // repeated sign-in then adds nothing.
        if (player.Album.Completed.Count - (scores.Find(board, player.Id)?.Score ?? 0) is > 0 and var more)
            scores.Add(board, player, more, now);
    }

    Board Week(DateTimeOffset now)
    {
        // Goes back to Monday, midnight UTC. The remainder keeps the minus sign: Monday gives -7 %
        // 7 = 0, Wednesday -9 % 7 = -2, and Sunday, which is day 0, -6 % 7 = -6.
        var monday = new DateTimeOffset(now.UtcDateTime.Date.AddDays(-((int)now.UtcDateTime.DayOfWeek + 6) % 7), TimeSpan.Zero);
        return Board.Between($"week/{monday.ToUnixTimeSeconds()}", world.Boards.Week, monday, monday.AddDays(7), now);
    }

    Board Album(DateTimeOffset now)
    {
        // This board has no end, so its Elapsed only nears 1: it is 0 when the economy's year
        // begins, 0.5 after AlbumHalfDays and 0.75 after twice as many. Max keeps it at 0 for a
        // time before that year.
        var days = Math.Max(0, (now.UtcDateTime - new DateTime(world.Economy.Year, 1, 1)).TotalDays);
        return new("album", world.Boards.Album, 1 - Math.Pow(0.5, days / world.Boards.AlbumHalfDays));
    }

    static object Position(Standing standing) => new
    {
        score = standing.Score,
        rank = standing.Rank,
        username = standing.Entrant.Name,
        userId = standing.Entrant.Id,
        crestUrl = Gallery.Crest(standing.Entrant.Crest),
        isBlacklisted = false,
    };
}
