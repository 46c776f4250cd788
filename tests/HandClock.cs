/*
 * Keeps time as a tick count that moves when Turn is called, with slept time in a second count
 * which GetUtcNow adds and GetTimestamp leaves out. With RingsTimers set, CreateTimer hands out
 * alarms that sit in a list guarded by its own lock. Turn moves the count first, then rings
 * whatever has become due, on the caller's thread and outside the lock.
 */
namespace Velmora.Tests;

/// <summary>A clock that only a test turns.</summary>
public sealed class HandClock : TimeProvider
{
    static readonly DateTimeOffset Start = new(2026, 8, 1, 12, 0, 0, TimeSpan.Zero);

    readonly List<Alarm> _alarms = [];
    long _ticks, _slept;

    /// <summary>The machine sleeps: the calendar goes on, the monotonic clock doesn't.</summary>
    public void Sleep(TimeSpan time) => Interlocked.Add(ref _slept, time.Ticks);

    /// <summary>Its timers ring when it is turned past their time. Otherwise they follow the true time.</summary>
    public bool RingsTimers { get; init; }

    /// <summary>
    /// One timestamp unit is one TimeSpan tick, so elapsed times need no conversion.
    /// </summary>
    public override long TimestampFrequency => TimeSpan.TicksPerSecond;

    public override long GetTimestamp() => Interlocked.Read(ref _ticks);

    public override DateTimeOffset GetUtcNow() => Start.AddTicks(GetTimestamp() + Interlocked.Read(ref _slept));

    public override ITimer CreateTimer(TimerCallback callback, object? state, TimeSpan dueTime, TimeSpan period)
    {
        if (!RingsTimers) return base.CreateTimer(callback, state, dueTime, period);
        var alarm = new Alarm(this, () => callback(state));
        alarm.Change(dueTime, period);
        return alarm;
    }

    public void Turn(TimeSpan time)
    {
        var now = Interlocked.Add(ref _ticks, time.Ticks);
        Alarm[] due;
        // Copied because Ring changes the list. An alarm rings at most once per turn: with a
        // period of 1 s, a turn of 10 s rings it once and sets it to 11 s.
        lock (_alarms) due = [.. _alarms.Where(alarm => alarm.Due <= now).OrderBy(alarm => alarm.Due)];
        foreach (var alarm in due) alarm.Ring();
    }

    sealed class Alarm(HandClock clock, Action ring) : ITimer
    {
        TimeSpan _period;

        public long Due { get; private set; }

        public bool Change(TimeSpan dueTime, TimeSpan period)
        {
            lock (clock._alarms)
            {
                clock._alarms.Remove(this);
                (Due, _period) = (clock.GetTimestamp() + dueTime.Ticks, period);
                if (dueTime != Timeout.InfiniteTimeSpan) clock._alarms.Add(this);
            }
            return true;
        }

        public void Ring()
        {
            // Rearmed before the callback runs, so a callback that changes or disposes its timer
            // has the last word.
            Change(_period > TimeSpan.Zero ? _period : Timeout.InfiniteTimeSpan, _period);
            ring();
        }

        public void Dispose() => Change(Timeout.InfiniteTimeSpan, Timeout.InfiniteTimeSpan);

        public ValueTask DisposeAsync()
        {
            Dispose();
            return default;
        }
    }
}
