using Velmora.Server.Neighbours;
using Velmora.Server.Players;
using Dice = Velmora.Art.Dice;

namespace Velmora.Server.Boards;

/// <summary>Ranks the real players of a board among its neighbours. No two share a rank, and of equal scores a real player's comes first.</summary>
sealed class Ranking(ScoreStore scores, Neighbourhood neighbours)
{
    const int Listed = 20;

    /// <summary>Beyond every bracket of the clients. They would read 0 as first place.</summary>
    public const int Unranked = 1_000_000;

    /// <summary>In a pair that has him, the player stands before his partner.</summary>
    /// <param name="own">None while he isn't on the board.</param>
    public (List<Standing> Best, Standing Own) Read(Board board, Player player, Entry? own)
    {
        var rivals = Rivals(board);
        var real = scores.Best(board.Id, Listed).Select(entry => StandingOf(board, entry.Partner == player.Id ? own ?? entry : entry));
        List<Standing> best = [.. real.Concat(rivals).OrderByDescending(standing => standing.Score).Take(Listed).Select((standing, i) => standing with { Rank = i + 1 })];
        return (best, own is null ? new(Entrant.Of(player, 0), Rank: Unranked) : StandingOf(board, own) with { Rank = RankOf(board, own, rivals) });
    }

    public int RankOf(Board board, Entry entry) => RankOf(board, entry, Rivals(board));

    public int ScoreOf(Board board, Player neighbour) => Rivals(board).Find(rival => rival.Entrant.Id == neighbour.Id)?.Score ?? 0;

    int RankOf(Board board, Entry entry, List<Standing> rivals) => 1 + scores.CountAhead(board.Id, entry) + rivals.Count(rival => rival.Score > entry.Score);

    Standing StandingOf(Board board, Entry entry) => new(entry.Entrant, entry.Partner is { } partner ? scores.Find(board.Id, partner)?.Entrant : null);

    /// <summary>Those who have scored. Each board has its own order, in which strong clubs tend to lead; some start fast and some finish fast, and no score ever falls.</summary>
    List<Standing> Rivals(Board board)
    {
        var (dice, all) = (new Dice($"board/{board.Id}"), neighbours.All);
        List<Player> order = [.. all.Select((neighbour, i) => (neighbour, Zeal: dice.Next() + (float)i / all.Count)).OrderByDescending(one => one.Zeal).Select(one => one.neighbour)];
        var places = Math.Min(board.Rivals ?? all.Count, board.HasPairs ? all.Count / 2 : all.Count);
        List<Standing> rivals = [];
        for (var i = 0; i < places; i++)
        {
            var score = (int)(FinalScore(board, i + 1, places) * Math.Pow(board.Elapsed, dice.Between(0.7f, 1.3f)));
            var (isPair, share) = (dice.Chance(0.4f) && board.HasPairs, dice.Between(0.25f, 0.5f));
            var partners = isPair ? (int)(score * share) : 0;
            if (score > 0)
                rivals.Add(new(Entrant.Of(order[i], score - partners), isPair ? Entrant.Of(order[places + i], partners) : null));
        }
        return rivals;
    }

    /// <summary>It falls steeply through the listed places, and from there evenly to almost nothing.</summary>
    static double FinalScore(Board board, int place, int places) => place <= Listed
        ? board.Pace.First * Math.Pow((double)board.Pace.Twentieth / board.Pace.First, Math.Log(place) / Math.Log(Listed))
        : board.Pace.Twentieth * (places + 1.0 - place) / (places + 1 - Listed);
}
