namespace Velmora.Tests;

/// <summary>A clock that only a test turns.</summary>
public sealed class HandClock : TimeProvider
{
    static readonly DateTimeOffset Start = new(2026, 8, 1, 12, 0, 0, TimeSpan.Zero);

    TimeSpan _passed;

    public override long TimestampFrequency => TimeSpan.TicksPerSecond;

    public override long GetTimestamp() => _passed.Ticks;

    public override DateTimeOffset GetUtcNow() => Start + _passed;

    public void Turn(TimeSpan time) => _passed += time;
}
