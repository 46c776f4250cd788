using System.Collections.Concurrent;
using Velmora.Server.Changes;
using Velmora.Server.Content;
using Velmora.Server.Players;
using Velmora.Server.Storage;

namespace Velmora.Server.Events;

/// <summary>The points of the two sides: those of real players, and those of the neighbours who take part, which come hour by hour.</summary>
sealed class VersusScores(World world, Database database, SecretDice chance)
{
    readonly ConcurrentDictionary<int, Supporter[]> _crowds = [];

    /// <param name="Days">What he wins on each.</param>
    sealed record Supporter(int Side, int[] Days)
    {
        /// <summary>An hour's points come at its beginning: none is added at the very end.</summary>
        public int PointsAt(VersusWeek week, DateTimeOffset now)
        {
            var hours = (int)Math.Floor((now - week.Start).TotalHours) + 1;
            return Days.Select((points, day) => points * Math.Clamp(hours - 24 * day, 0, 24) / 24).Sum();
        }
    }

    public int OfSide(VersusWeek week, int side, DateTimeOffset now) =>
        Crowd(week).Where(supporter => supporter.Side == side).Sum(supporter => supporter.PointsAt(week, now))
        + database.First("select coalesce(sum(points), 0) from versus_points where week = $week and side = $side", row => row.GetInt32(0), ("$week", week.Number), ("$side", side));

    /// <summary>A tie goes to the right side.</summary>
    public int Winner(VersusWeek week) => OfSide(week, 0, week.End) > OfSide(week, 1, week.End) ? 0 : 1;

    public void Write(Player player, VersusEntry entry) => database.Run(
        "insert or replace into versus_points values ($week, $player, $side, $points)", ("$week", entry.Week), ("$player", player.Id), ("$side", entry.Side), ("$points", entry.Points));

    Supporter[] Crowd(VersusWeek week) => _crowds.GetOrAdd(week.Number, _ => [.. Gather(week)]);

    /// <summary>They come in pairs of equal zeal, one for each side: only their days differ, so the race stays close enough for one player to decide it.</summary>
    IEnumerable<Supporter> Gather(VersusWeek week)
    {
        var (dice, rules) = (chance.For(week.Id), world.Events.Versus);
        for (var pair = 0; pair < rules.Crowd.Count; pair++)
        {
            var zeal = 2 * dice.Next() * rules.Crowd.Daily;
            for (var side = 0; side < 2; side++)
                yield return new(side, [.. Enumerable.Range(0, rules.Days).Select(_ => (int)(2 * dice.Next() * zeal))]);
        }
    }
}
