using System.Globalization;
using Velmora.Server.Boards;
using Velmora.Server.Content;
using Velmora.Server.Players;

namespace Velmora.WorldTool;

/// <summary>Lets many play their month, and writes what came of it into economy.md.</summary>
sealed class Report(World world, List<Day>[] players, List<Day>[] losers, List<Trade> trades)
{
    const int Players = 16, Losers = 4;
    const string Begin = "<!-- measured -->", End = "<!-- end of measured -->";

    public static async Task<Report> Measure(World world) =>
        new(world, await Careers(world, Players, loses: false), await Careers(world, Losers, loses: true), await Trader.Run(world));

    public IEnumerable<string> Breaches() =>
    [
        .. players.SelectMany((days, i) => Promises.ToThePlayer(days).Select(breach => $"Player {i + 1}: {breach}")),
        .. losers.SelectMany(days => Promises.ToTheLoser(world, days)),
        .. Promises.OfTrades(trades),
    ];

    public void WriteInto(string file)
    {
        var page = File.ReadAllText(file);
        var (from, to) = (page.IndexOf(Begin, StringComparison.Ordinal) + Begin.Length, page.IndexOf(End, StringComparison.Ordinal));
        File.WriteAllText(file, string.Join('\n', [page[..from], .. Month(), "", .. Boards(), "", .. Trades(), page[to..]]));
    }

    public static IEnumerable<string> Diary(List<Day> days) => days.Select(day =>
        $"{day.Number,3}{day.Earned[Currency.Coins],7}{day.Earned[Currency.Gems],6}{day.Packs,7}{day.Upgrades,10}{day.Wins,6}{day.ClubLevel,6}{day.Team,6}{day.Tiers,7}{day.Sets,6}  {day.Season}")
        .Prepend("day  coins  gems  packs  upgrades  wins  club  team  tiers  sets  season");

    static async Task<List<Day>[]> Careers(World world, int count, bool loses)
    {
        var careers = new List<Day>[count];
        await Parallel.ForAsync(0, count, new ParallelOptions { MaxDegreeOfParallelism = 4 }, async (i, _) => careers[i] = await Career.Play(world, seed: i + 1, loses));
        return careers;
    }

    IEnumerable<string> Month() =>
    [
        $"The middle one of {Players} players, with the least and the most; in the last column of {Losers} who lose every match.",
        "",
        .. Head("", "First day", "First week", "First month", "Losing, first month"),
        Sum("Coins at the start and earned", day => day.Earned[Currency.Coins]),
        Sum("… of these for sold cards", day => day.Sales),
        Sum("… spent on upgrades", day => day.SpentOf(Currency.Coins, Purpose.Upgrades)),
        Sum("… on packs", day => day.SpentOf(Currency.Coins, Purpose.Packs)),
        Sum("… on daily deals", day => day.SpentOf(Currency.Coins, Purpose.Deals)),
        Sum("… at the scout's", day => day.SpentOf(Currency.Coins, Purpose.Scout)),
        Over("Coins of the poorest day, without sales", days => days.Min(day => day.Earned[Currency.Coins] - day.Sales)),
        Sum("Gems at the start and earned", day => day.Earned[Currency.Gems]),
        Sum("Scout's tokens earned", day => day.Earned[Currency.TalentTokens]),
        Sum("… spent", day => day.SpentOf(Currency.TalentTokens)),
        Sum("Cards signed at the scout's", day => day.Scouted),
        Sum("… of these top drops", day => day.TopDrops),
        Sum("Gifts sent", day => day.Gifts),
        Sum("Packs opened, won or bought", day => day.Packs),
        Sum("Upgrades", day => day.Upgrades),
        Sum("Swaps", day => day.Swaps),
        Over("Matches won, of 100", days => 100 * days.Sum(day => day.Wins) / days.Sum(day => day.Matches)),
        Over("Team overall", days => days[^1].Team),
        Over("… as printed, without levels and traits", days => days[^1].Printed),
        Over($"Club level, of {world.ClubLevels.Length}", days => days[^1].ClubLevel),
        Over($"Leagues open, of {world.Leagues.Count() - 1}", days => days[^1].Leagues),
        Over($"Tiers climbed, of {world.Leagues.Where(league => league.Id != League.Tutorial).Sum(league => league.Tiers.Length - 1)}", days => days[^1].Tiers),
        Over($"Sets filled, of {world.Album.Flowers.Sum(flower => flower.Sets.Length)}", days => days[^1].Sets),
    ];

    IEnumerable<string> Boards()
    {
        var placings = players.SelectMany(days => days.SelectMany(day => day.Placings.Where(placing => placing.Board != Leaderboards.Collections || day == days[^1])))
            .ToLookup(placing => placing.Board);
        string Line(string name, string board, Pace pace) => Row(name, $"{pace.First} / {pace.Twentieth}",
            Spread(placings[board].Select(placing => placing.Score)), Spread(placings[board].Select(placing => placing.Rank).Where(rank => rank != Ranking.Unranked)));
        return
        [
            .. Head("Board, at its end", "Neighbours: first / twentieth", "His score", "His place, if he scored"),
            Line("League points of the week", Leaderboards.Weekly, world.Boards.Week),
            Line("Sets, after his month", Leaderboards.Collections, world.Boards.Album),
            .. world.Boards.Event.Rounds.Select(round => Line($"{round.Name}, without a partner", round.Activity, round.Pace)),
        ];
    }

    IEnumerable<string> Trades() =>
    [
        .. Head("Trade", "Tried", "Without a limit: best return", "With a limit: most rounds", "… return of all together"),
        .. trades.GroupBy(trade => trade.Kind).Select(kind => Row(kind.Key, $"{kind.Count()}",
            Best(kind.Where(trade => !trade.Ends)), $"{kind.Where(trade => trade.Ends).Max(trade => (int?)trade.Rounds)}", Together([.. kind.Where(trade => trade.Ends)]))),
    ];

    string Sum(string name, Func<Day, int> of) => Over(name, days => days.Sum(of));

    string Over(string name, Func<List<Day>, int> of) =>
        Row([name, .. new[] { 1, 7, Career.Month }.Select(length => Spread(players.Select(days => of(days[..length])))), Spread(losers.Select(of))]);

    static string Best(IEnumerable<Trade> trades) => trades.MaxBy(trade => trade.Return) is { } best ? $"{Percent(best.Return)} ({best.Name})" : "";

    static string Together(Trade[] trades) => trades.Length > 0 ? Percent(trades.Sum(trade => trade.Back) / trades.Sum(trade => trade.Paid)) : "";

    static string Percent(double share) => $"{Math.Round(100 * share)} %";

    static string Spread(IEnumerable<int> numbers) => numbers.Order().ToList() switch
    {
        [] => "",
        var all when all[0] == all[^1] => Number(all[0]),
        var all => $"**{Number(all[all.Count / 2])}** ({Number(all[0])}–{Number(all[^1])})",
    };

    static string Number(int number) => number.ToString("N0", CultureInfo.InvariantCulture);

    static string[] Head(params string[] titles) => [Row(titles), $"|{string.Concat(titles.Select(_ => "---|"))}"];

    static string Row(params string[] cells) => $"| {string.Join(" | ", cells)} |";
}
