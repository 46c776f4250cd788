using Velmora.Game.Backend;
using Velmora.Game.Framework;

namespace Velmora.Game.App;

/// <summary>Something that had ended was fetched anew, or the clock was set right: who shows what ends looks at its service again.</summary>
public readonly record struct RenewedEvent;

/// <summary>Data that end by themselves.</summary>
/// <param name="End">When; none while nothing ends, <see cref="Overdue"/> for what never came.</param>
/// <param name="Fetch">Gets what follows. The player hears nothing of a failure.</param>
public sealed record Renewal(Func<DateTime?> End, Func<Task> Fetch)
{
    public static readonly DateTime Overdue = DateTime.MinValue;
}

/// <summary>What is to be renewed, feature by feature.</summary>
public interface IRenewalTable
{
    IReadOnlyList<Renewal> All { get; }
}

/// <summary>
/// Fetches anew what has ended, wherever the player is. Services hold the data; screens that stay open draw them again at a <see cref="RenewedEvent"/>.
/// An answer as old as the last is asked for ever more rarely, as is one that doesn't come.
/// </summary>
public sealed class Renewals(Lazy<IRenewalTable> table, DateTimeUtil time, QueryManager queries, Frames frames, Bus bus) : ITickableService
{
    const double FirstPause = 5, LongestPause = 300;

    readonly List<Watch> _watches = [];
    double _nextLook;

    public void Tick()
    {
        if (frames.RealTime < _nextLook || queries.AuthToken == "") return;
        _nextLook = frames.RealTime + 1;
        if (_watches.Count == 0) _watches.AddRange(table.Value.All.Select(renewal => new Watch(renewal)));
        foreach (var watch in _watches)
            if (!IsDue(watch)) watch.Pause = 0;
            else if (!watch.IsFetching && frames.RealTime >= watch.NextTry) Detached.Run(() => QueryManager.Quietly(() => Renew(watch)));
    }

    bool IsDue(Watch watch) => watch.FailedIn == queries.Session || watch.Renewal.End() <= time.GetServerTime();

    async Task Renew(Watch watch)
    {
        var (session, lost) = (queries.Session, queries.LostAnswers);
        watch.IsFetching = true;
        try
        {
            await watch.Renewal.Fetch();
        }
        finally
        {
            watch.FailedIn = lost == queries.LostAnswers ? null : session;
            watch.Pause = Math.Clamp(2 * watch.Pause, FirstPause, LongestPause);
            (watch.IsFetching, watch.NextTry) = (false, frames.RealTime + watch.Pause);
        }
        if (!IsDue(watch)) bus.Publish(new RenewedEvent());
    }

    sealed class Watch(Renewal renewal)
    {
        public Renewal Renewal => renewal;
        public bool IsFetching { get; set; }

        /// <summary>The session in which an answer was lost. What has ended may be forgotten by now, and its end with it.</summary>
        public int? FailedIn { get; set; }

        public double Pause { get; set; }
        public double NextTry { get; set; }
    }
}
