using Velmora.Game.Backend;

namespace Velmora.Game.App;

/// <summary>Something that had ended was fetched anew, or the clock was set right: who shows what ends looks at its service again.</summary>
public readonly record struct RenewedEvent;

/// <summary>Data that end by themselves.</summary>
/// <param name="End">When; none while nothing ends, <see cref="Overdue"/> for what never came.</param>
/// <param name="Fetch">Gets what follows. The player hears nothing of a failure.</param>
public sealed record Renewal(Func<DateTime?> End, Func<Task> Fetch)
{
    public static readonly DateTime Overdue = DateTime.MinValue;

    internal bool IsFetching { get; set; }

    /// <summary>The session in which an answer was lost. What has ended may be forgotten by now, and its end with it.</summary>
    internal int? FailedIn { get; set; }

    internal double Pause { get; set; }
    internal double NextTry { get; set; }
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

    double _nextLook;

    public void Tick()
    {
        if (frames.RealTime < _nextLook || queries.AuthToken == "") return;
        _nextLook = frames.RealTime + 1;
        foreach (var renewal in table.Value.All.Where(renewal => !renewal.IsFetching))
            if (!IsDue(renewal)) renewal.Pause = 0;
            else if (frames.RealTime >= renewal.NextTry) Detached.Run(() => QueryManager.Quietly(() => Renew(renewal)));
    }

    bool IsDue(Renewal renewal) => renewal.FailedIn == queries.Session || renewal.End() <= time.GetServerTime();

    async Task Renew(Renewal renewal)
    {
        var (session, lost) = (queries.Session, queries.LostAnswers);
        renewal.IsFetching = true;
        try
        {
            await renewal.Fetch();
        }
        finally
        {
            renewal.FailedIn = lost == queries.LostAnswers ? null : session;
            renewal.Pause = Math.Clamp(2 * renewal.Pause, FirstPause, LongestPause);
            (renewal.IsFetching, renewal.NextTry) = (false, frames.RealTime + renewal.Pause);
        }
        if (!IsDue(renewal)) bus.Publish(new RenewedEvent());
    }
}
