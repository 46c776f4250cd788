/*
 * Compares the server's speed for new players and for players with many cards, on requests from
 * the cheapest route to a change of one card. Run turns the tokens into seats, enlarges the second
 * half's collections and hands each kind of request to Compare. Compare lets both groups take
 * turns through Measure, which adds times to the group's Figures, and prints the two rates.
 */
using System.Diagnostics;
using System.Globalization;
using Newtonsoft.Json.Linq;
using Velmora.Server;

namespace Velmora.Tests;

/// <summary>What a small change costs a collector, against a new player. The two take turns, so that both meet the same machine.</summary>
static class ChangesBench
{
    const int AtOnce = 16, Cards = 2000, Turns = 8, RequestsInATurn = 100;
    const string Wallet = """{ "query": "{ user { userWallets { currency totalBalance } } }" }""";

    static readonly string[] Languages = [new SetUserLanguageQuery("en_US").GetBody(), new SetUserLanguageQuery("de_DE").GetBody()];

    sealed record Seat(string Id, string Token);

    /// <param name="Times">Of each request, in milliseconds.</param>
    sealed record Figures(List<double> Times)
    {
        /// <summary>
        /// Wall time summed over the turns. The seats of a turn run side by side, so Rate is what
        /// they reach together, not one seat's speed.
        /// </summary>
        public double Seconds { get; set; }
        public double Rate => Times.Count / Seconds;

        /// <summary>
        /// With 200 times, 99 percent is index 198. The percentage must stay below 100, which would
        /// point past the end.
        /// </summary>
        public double Within(int percent) => Times.Order().ElementAt(Times.Count * percent / 100);
    }

    public static async Task Run(GameServer server, HttpClient client, string[] tokens)
    {
        // Takes 32 tokens, 16 for each group, and asks the server for each player's id, which the
        // direct changes need.
        var seats = await Task.WhenAll(tokens.Take(2 * AtOnce).Select(async token => new Seat(
            (string)JObject.Parse(await Ask(token, new GetUserDetailQuery().GetBody())).SelectToken("data.user.userDetails.coreId", true)!, token)));
        var (newcomers, collectors) = (seats[..AtOnce], seats[AtOnce..]);
        // Fills up to 2000 with copies of the player's first card, each under its own id. He must
        // own at least one card and no more than 2000.
        foreach (var collector in collectors)
            await server.Players.Change(collector.Id, player =>
                player.Cards.AddRange([.. Enumerable.Range(0, Cards - player.Cards.Count).Select(_ => player.Cards[0] with { Id = Guid.NewGuid().ToString() })]));

        await Compare("the cheapest route", AtOnce, (_, _) => client.GetStringAsync("alive"));
        await Compare("a wallet", AtOnce, (seat, _) => Ask(seat.Token, Wallet));
        await Compare("a small change", AtOnce, SetLanguage);
        await Compare("a small change", 1, SetLanguage);
        // Calls the server's objects directly, so HTTP and the reading of the query stay out of
        // this figure.
        await Compare("a change of one card, without the network", AtOnce, (seat, _) => server.Players.Change(seat.Id, player => player.Cards[5].Xp++));

        // Alternates the two languages, so that a seat's next request asks for something other
        // than the one before.
        Task SetLanguage(Seat seat, int i) => Ask(seat.Token, Languages[i % 2]);

        // An answer that doesn't begin with data ends the run, so that refusals can't pass as fast
        // requests.
        async Task<string> Ask(string token, string body) =>
            await ServerBench.Ask(client, token, body) is var answer && answer.StartsWith("{\"data\"") ? answer : throw new InvalidOperationException(answer);

        async Task Compare(string what, int atOnce, Func<Seat, int, Task> request)
        {
            Figures fresh = new([]), rich = new([]);
            // A first round to warm up; its figures are thrown away.
            await Measure(collectors[..atOnce], request, new([]));
            for (var turn = 0; turn < Turns; turn++)
            {
                await Measure(newcomers[..atOnce], request, fresh);
                await Measure(collectors[..atOnce], request, rich);
            }
            // The cost is the ratio of the rates: 3000 against 2000 a second prints as 1.50.
            Console.WriteLine(string.Create(CultureInfo.InvariantCulture,
                $"server: {what}, {atOnce} at once: new {fresh.Rate:0} a second; with {Cards} cards {rich.Rate:0} ({fresh.Rate / rich.Rate:0.00} times the cost), half within {rich.Within(50):0.0} ms, 99 % within {rich.Within(99):0.0} ms"));
        }
    }

    static async Task Measure(Seat[] seats, Func<Seat, int, Task> request, Figures figures)
    {
        var start = Stopwatch.GetTimestamp();
        var times = await Task.WhenAll(seats.Select(async seat =>
        {
            // Each seat writes to its own array and waits for an answer before it asks again. So
            // no lock is needed, and there are never more requests under way than seats.
            var own = new double[RequestsInATurn];
            for (var i = 0; i < own.Length; i++)
            {
                var sent = Stopwatch.GetTimestamp();
                await request(seat, i);
                own[i] = Stopwatch.GetElapsedTime(sent).TotalMilliseconds;
            }
            return own;
        }));
        figures.Seconds += Stopwatch.GetElapsedTime(start).TotalSeconds;
        figures.Times.AddRange(times.SelectMany(own => own));
    }
}
