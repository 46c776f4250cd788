using Velmora.Server.Content;
using Velmora.Server.Players;

namespace Velmora.WorldTool;

/// <summary>What economy.md promises. Each rule yields a sentence for every breach.</summary>
public static class Promises
{
    const int Week = 7, FirstPacks = 9, FirstUpgrades = 7, WeeklyPacks = 10;

    public static IEnumerable<string> ToThePlayer(List<Day> days)
    {
        if (days[0].Packs < FirstPacks || days[0].Upgrades < FirstUpgrades)
            yield return $"The first day brings {days[0].Packs} packs and {days[0].Upgrades} upgrades.";
        foreach (var (before, week) in Weeks(days))
            if (week[^1].Tiers == before.Tiers || week[^1].ClubLevel == before.ClubLevel || week.Sum(day => day.Packs) < WeeklyPacks)
                yield return $"Days {week[0].Number} to {week[^1].Number} bring {week[^1].Tiers - before.Tiers} tiers, {week[^1].ClubLevel - before.ClubLevel} club levels and {week.Sum(day => day.Packs)} packs.";
    }

    public static IEnumerable<string> ToTheLoser(World world, List<Day> days)
    {
        var cheapest = world.Shop.Packs.Where(pack => pack is { Sold: "always", Currency: Currency.Coins }).Min(pack => pack.Price);
        foreach (var day in days)
            if (day.Earned[Currency.Coins] - day.Sales < cheapest || day.Matches < Career.ShortMatches + world.League(League.First).Matches)
                yield return $"Day {day.Number}: who loses every match can play {day.Matches} of them and earns {day.Earned[Currency.Coins] - day.Sales} coins.";
        foreach (var (before, week) in Weeks(days))
            if (week[^1].ClubLevel == before.ClubLevel)
                yield return $"Days {week[0].Number} to {week[^1].Number} bring no club level to one who loses every match.";
    }

    public static IEnumerable<string> OfTrades(List<Trade> trades) =>
        trades.Where(trade => trade.GainsWithoutEnd).Select(trade => $"{trade.Kind}, {trade.Name}: {trade.Return:P0} comes back, as often as one likes.");

    /// <summary>Any seven days in a row, with the day before them.</summary>
    static IEnumerable<(Day Before, List<Day> Week)> Weeks(List<Day> days) =>
        Enumerable.Range(0, days.Count - Week + 1).Select(first => (first == 0 ? new() { ClubLevel = 1 } : days[first - 1], days.GetRange(first, Week)));
}
