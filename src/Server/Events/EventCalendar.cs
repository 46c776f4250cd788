using Velmora.Server.Content;
using Velmora.Server.Players;

namespace Velmora.Server.Events;

/// <param name="Number">Counts all versus events since the calendar's start.</param>
sealed record VersusWeek(int Number, DateTimeOffset Start, DateTimeOffset End, VersusEdition Edition)
{
    public string Id => $"versus-{Number}";

    public string TeamId(int side) => $"{Id}-{side}";
}

sealed record Stage(string Id, DateTimeOffset Start, DateTimeOffset End, DateTimeOffset ShopCloses);

/// <summary>Round after round, for ever: some weeks of versus events, whose editions take turns, then a stage event.</summary>
sealed class EventCalendar(World world, Switches switches)
{
    EventTable Table => world.Events;

    int VersusDays => Table.VersusWeeks * Table.Versus.Days;

    int RoundDays => VersusDays + world.Economy.StageEvent.Days;

    public VersusWeek Week(int number)
    {
        var start = Table.Start.AddDays(number / Table.VersusWeeks * RoundDays + number % Table.VersusWeeks * Table.Versus.Days);
        return new(number, start, start.AddDays(Table.Versus.Days), Table.Versus.Editions[number % Table.Versus.Editions.Length]);
    }

    /// <summary>The one that runs.</summary>
    public VersusWeek? Versus(DateTimeOffset now) => LatestVersus(now) is { } week && now < week.End ? week : null;

    /// <summary>The one that runs, or ran last.</summary>
    public VersusWeek? LatestVersus(DateTimeOffset now) =>
        DayOf(now) is { } day ? Week(day / RoundDays * Table.VersusWeeks + Math.Min(day % RoundDays / Table.Versus.Days, Table.VersusWeeks - 1)) : null;

    /// <summary>The one that runs, then those to come.</summary>
    public IEnumerable<VersusWeek> VersusFrom(DateTimeOffset now, int count) =>
        LatestVersus(now) is { } latest ? Enumerable.Range(latest.Number + (now < latest.End ? 0 : 1), count).Select(Week) : [];

    /// <summary>The one that runs; in a pause the last one, for a player who was there before its end.</summary>
    public Stage? LatestStage(Player player, DateTimeOffset now) =>
        DayOf(now) is { } day && day >= VersusDays && StageOf((day - VersusDays) / RoundDays) is var stage && player.Created < stage.End ? stage : null;

    /// <summary>The one that runs; in a pause the next one.</summary>
    public Stage? NextStage(DateTimeOffset now) => DayOf(now) is { } day ? StageOf(day / RoundDays) : null;

    /// <summary>None while the stage's shop is closed.</summary>
    public DateTimeOffset? StageShopUntil(Player player, DateTimeOffset now) => LatestStage(player, now) is { } stage && now < stage.ShopCloses ? stage.ShopCloses : null;

    Stage StageOf(int round)
    {
        var end = Table.Start.AddDays((round + 1) * RoundDays);
        return new($"stage-{round}", end.AddDays(-world.Economy.StageEvent.Days), end, end.AddDays(world.Economy.StageEvent.ShopDays));
    }

    int? DayOf(DateTimeOffset now) => switches.Events && now >= Table.Start ? (now - Table.Start).Days : null;
}
