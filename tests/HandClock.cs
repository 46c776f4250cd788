namespace Velmora.Tests;

/// <summary>A clock that only a test turns.</summary>
public sealed class HandClock : TimeProvider
{
    static readonly DateTimeOffset Start = new(2026, 8, 1, 12, 0, 0, TimeSpan.Zero);

    readonly List<Alarm> _alarms = [];
    TimeSpan _passed;

    /// <summary>Its timers ring once, when it is turned past their time. Otherwise they follow the true time.</summary>
    public bool RingsTimers { get; init; }

    public override long TimestampFrequency => TimeSpan.TicksPerSecond;

    public override long GetTimestamp() => _passed.Ticks;

    public override DateTimeOffset GetUtcNow() => Start + _passed;

    public override ITimer CreateTimer(TimerCallback callback, object? state, TimeSpan dueTime, TimeSpan period)
    {
        if (!RingsTimers)
            return base.CreateTimer(callback, state, dueTime, period);
        var alarm = new Alarm(this, () => callback(state));
        alarm.Change(dueTime, period);
        lock (_alarms)
            _alarms.Add(alarm);
        return alarm;
    }

    public void Turn(TimeSpan time)
    {
        _passed += time;
        List<Alarm> due;
        lock (_alarms)
            due = _alarms.FindAll(alarm => alarm.Due <= _passed);
        due.ForEach(alarm => alarm.Ring());
    }

    sealed class Alarm(HandClock clock, Action ring) : ITimer
    {
        public TimeSpan? Due { get; private set; }

        public void Ring()
        {
            Due = null;
            ring();
        }

        public bool Change(TimeSpan dueTime, TimeSpan period)
        {
            Due = dueTime == Timeout.InfiniteTimeSpan ? null : clock._passed + dueTime;
            return true;
        }

        public void Dispose() => Due = null;

        public ValueTask DisposeAsync()
        {
            Dispose();
            return default;
        }
    }
}
