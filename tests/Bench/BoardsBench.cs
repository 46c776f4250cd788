/*
 * Times leaderboard requests over HTTP for the player with the fewest points. Run starts a server
 * on a temporary folder, signs one client in, fills the weekly board and then asks the same
 * question again and again, one request after the other. The last answer supplies the rank that is
 * printed with the times.
 */
using System.Diagnostics;
using Velmora.Server;
using Velmora.Server.Boards;
using Velmora.Server.Changes;
using Velmora.Server.Players;

namespace Velmora.Tests;

/// <summary>What the last of very many players waits for his leaderboard: his rank is the one that takes longest to count.</summary>
static class BoardsBench
{
    const int Players = 10_000, Rounds = 300;

    public static async Task Run()
    {
        var data = Directory.CreateTempSubdirectory("velmora-bench-").FullName;
        await using (var server = await GameServer.StartAsync(new GameServerOptions(data)))
        {
            server.Switches.Tutorial = false;
            using var client = new HttpClient { BaseAddress = new Uri(server.Address) };
            var token = await ServerBench.SignIn(client);
            var (board, scores) = (server.Get<Leaderboards>().Find(Leaderboards.Weekly)!.Id, server.Get<ScoreStore>());
            var id = server.Get<Velmora.Server.Accounts.Tokens>().PlayerOf($"Bearer {token}")!;
            // Number 0 is the signed-in player with 1 point. The others are new players with 2 to
            // 901 points, so nobody shares the last place with him.
            await Task.WhenAll(Enumerable.Range(0, Players).Select(i => server.Get<Transactions>().Run(transaction =>
                scores.Add(board, i == 0 ? transaction.Player(id) : server.Get<Newcomers>().Welcome(transaction, "en"), i == 0 ? 1 : 2 + i % 900, transaction.Now))));

            // Built once, so that making the question isn't part of the measured time.
            var (question, answer) = (new FetchLeaderboardQuery(ELeaderboardType.WEEKLY_LEAGUE_POINTS).GetBody(), "");
            List<double> times = [];
            while (times.Count < Rounds)
            {
                var start = Stopwatch.GetTimestamp();
                answer = await ServerBench.Ask(client, token, question);
                times.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
            }
            // Sorted, the 300 times give the half at index 150 and the 99 % at index 297.
            times.Sort();
            var rank = BackendJson.ReadAnswer<VelmoraLeaderboard>(answer, "user.leaderboard").Data!.UserPosition!.Rank;
            Console.WriteLine(FormattableString.Invariant($"boards: rank {rank} with {Players} players stored, half within {times[Rounds / 2]:0.0} ms, 99 % within {times[Rounds * 99 / 100]:0.0} ms"));
        }
        // Only after the block above has disposed of the server, which keeps its data in this
        // folder.
        Directory.Delete(data, recursive: true);
    }
}
