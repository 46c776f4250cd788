/*
 * Starts a game server on a temporary folder and loads it over HTTP with 200 guests at once. Run
 * signs all of them in first, then lets every Play go through its rounds of questions side by
 * side, and prints throughput and percentiles from the times of all players together. ChangesBench
 * goes on with the same server, client and tokens, so it has to run before the server is disposed.
 * Each request passes through Ask.
 */
using System.Diagnostics;
using System.Globalization;
using System.Net.Http.Headers;
using System.Text;
using Newtonsoft.Json.Linq;
using Velmora.Server;

namespace Velmora.Tests;

/// <summary>Many players at once, each with what a player asks most: everything about himself, his cards, and changes that are stored.</summary>
static class ServerBench
{
    /// <summary>
    /// With three questions a round this makes 200 * 20 * 3 = 12,000 timed requests.
    /// </summary>
    const int Players = 200, Rounds = 20;

    static readonly string[] Questions =
        [new GetUserDetailQuery().GetBody(), new GetFootballerReserveQuery().GetBody(), new SetUserLanguageQuery("en_US").GetBody()];

    public static async Task Run()
    {
        var data = Directory.CreateTempSubdirectory("velmora-bench-").FullName;
        var start = Stopwatch.GetTimestamp();
        await using (var server = await GameServer.StartAsync(new GameServerOptions(data)))
        {
            server.Switches.Tutorial = false;
            Console.WriteLine($"server: listens after {Stopwatch.GetElapsedTime(start).TotalMilliseconds:0} ms");
            // One connection for each player is allowed, so that requests need not queue in the
            // client and add to the times.
            using var client = new HttpClient(new SocketsHttpHandler { MaxConnectionsPerServer = Players }) { BaseAddress = new Uri(server.Address) };
            var tokens = await Task.WhenAll(Enumerable.Range(0, Players).Select(_ => SignIn(client)));

            start = Stopwatch.GetTimestamp();
            // The times are sorted across all players: of 12,000, half is read at index 6,000 and
            // 99 % at 11,880. The clock was started anew above, so signing in is not counted.
            var times = (await Task.WhenAll(tokens.Select(token => Play(client, token)))).SelectMany(one => one).Order().ToArray();
            var seconds = Stopwatch.GetElapsedTime(start).TotalSeconds;
            Console.WriteLine(string.Create(CultureInfo.InvariantCulture,
                $"server: {Players} players at once, {times.Length / seconds:0} requests a second, half within {times[times.Length / 2]:0.0} ms, 99 % within {times[times.Length * 99 / 100]:0.0} ms"));
            await ChangesBench.Run(server, client, tokens);
        }
        // The server keeps its data here, so the folder goes only after the block above has
        // disposed of it.
        Directory.Delete(data, recursive: true);
    }

    /// <summary>
    /// Takes two steps: a guest is registered without a token, and his access token is then
    /// exchanged for the one that later requests carry. A missing field throws, because SelectToken
    /// is told to.
    /// </summary>
    public static async Task<string> SignIn(HttpClient client)
    {
        var guest = JObject.Parse(await Ask(client, null, new GetAuthUserTokenForGuestQuery().GetBody()));
        var access = (string)guest.SelectToken("data.user.registerGuestUser.tokens.access", true)!;
        var player = JObject.Parse(await Ask(client, null, new GetAuthUserTokenFromPlatformTokenQuery(access, "en", null).GetBody()));
        return (string)player.SelectToken("data.user.authenticate.token", true)!;
    }

    static async Task<List<double>> Play(HttpClient client, string token)
    {
        List<double> times = [];
        for (var round = 0; round < Rounds; round++)
            foreach (var question in Questions)
            {
                var start = Stopwatch.GetTimestamp();
                var answer = await Ask(client, token, question);
                // Ask has read the whole body by now, so the time covers the complete answer. The
                // check comes after it and stays out of the figure.
                times.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
                // Judged by the body and not by the status code: an answer that begins with
                // anything but data stops the bench, with its text as the message.
                if (!answer.StartsWith("{\"data\"")) throw new InvalidOperationException(answer);
            }
        return times;
    }

    public static async Task<string> Ask(HttpClient client, string? token, string body)
    {
        using var message = new HttpRequestMessage(HttpMethod.Post, "graphql") { Content = new StringContent(body, Encoding.UTF8, "application/json") };
        message.Headers.Add("X-Request-Id", Guid.NewGuid().ToString());
        if (token != null) message.Headers.Authorization = new AuthenticationHeaderValue("Bearer", token);
        using var answer = await client.SendAsync(message);
        return await answer.Content.ReadAsStringAsync();
    }
}
