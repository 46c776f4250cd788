using System.Globalization;
using Velmora.Server.Players;
using Velmora.Server.Rewards;

namespace Velmora.Server.Drills;

/// <summary>What a bundle was won for: a drill, a whole day, or a milestone of a week. Its text is the bundle's source and the task's id.</summary>
/// <param name="Day">The first one of its period.</param>
/// <param name="Name">The drill's objective, or the milestone's points.</param>
readonly record struct DrillPrize(string Period, int Day, string Name)
{
    public const string Daily = "drills", Weekly = "week", WholeDay = "all";
    public const int DaysInWeek = 7;

    /// <summary>The first day without it.</summary>
    public int End => Day + (Period == Daily ? 1 : DaysInWeek);

    public static DrillPrize OfDay(int day, string objective = WholeDay) => new(Daily, day, objective);

    public static DrillPrize OfWeek(int monday, int points) => new(Weekly, monday, $"{points}");

    /// <summary>Day 0 was a Thursday.</summary>
    public static int MondayOf(int day) => day - (day + 3) % DaysInWeek;

    /// <summary>None for a bundle of any other feature.</summary>
    public static DrillPrize? In(RewardBundle bundle) => bundle.Kind == BundleKind.TrackTask && bundle.Source.Split('/') is [(Daily or Weekly) and var period, var day, var name]
        ? new(period, int.Parse(day, CultureInfo.InvariantCulture), name)
        : null;

    public RewardBundle? WaitingFor(Player player)
    {
        var prize = this;
        return player.Bundles.Find(bundle => In(bundle) == prize);
    }

    public override string ToString() => $"{Period}/{Day}/{Name}";
}
