/*
 * Checks the clock that DateTimeUtil takes over from the server, and the windows, deadlines and
 * timers reckoned with it. Each case gets its own instance, which shows the time of the HandClock
 * until TryInitializeAsync has succeeded. Tests move time themselves, so the expected moments are
 * exact.
 */
namespace Velmora.Tests;

public class DateTimeUtilTests
{
    readonly HandClock _clock = new();
    readonly FakeServer _server = new();
    readonly DateTimeUtil _time;

    public DateTimeUtilTests() => _time = new(new Frames(_clock), _server.CreateQueries());

    [Fact]
    public async Task The_clock_follows_the_server_from_its_first_answer_on()
    {
        Assert.Equal(_clock.GetUtcNow().UtcDateTime, _time.GetServerTime());
        // The clock turns while the request is under way, which plays a slow connection.
        _server.Answer("serverTime", () =>
        {
            _clock.Turn(TimeSpan.FromMilliseconds(800));
            return new() { Content = new StringContent("""{ "data": { "init": { "serverTime": "2030-01-01T10:00:00Z" } } }""") };
        });

        Assert.True(await _time.TryInitializeAsync());
        _clock.Turn(TimeSpan.FromMinutes(5));

        // 10:00:00 plus 800 ms of waiting plus 5 minutes: the server's time is set against the
        // moment of asking, not that of the answer.
        Assert.Equal(new DateTime(2030, 1, 1, 10, 5, 0, 800, DateTimeKind.Utc), _time.GetServerTime());
    }

    [Fact]
    public async Task Without_an_answer_the_clock_runs_on()
    {
        _server.Answer("serverTime", """{ "errors": [{ "message": "no" }] }""");

        Assert.False(await _time.TryInitializeAsync());

        Assert.Equal(_clock.GetUtcNow().UtcDateTime, _time.GetServerTime());
    }

    /// <summary>
    /// Now equal to the start is inside, now equal to the end is outside, and a missing start keeps
    /// the window closed.
    /// </summary>
    [Theory]
    [InlineData(0, 1, true)]
    [InlineData(-1, 0, false)]
    [InlineData(1, 2, false)]
    [InlineData(null, 1, false)]
    public void A_window_is_open_from_its_start_until_before_its_end(int? start, int? end, bool isOpen)
    {
        var now = _time.GetServerTime();

        Assert.Equal(isOpen, _time.IsCurrentTimeWithinDateTimes(start is { } a ? now.AddHours(a) : null, end is { } b ? now.AddHours(b) : null));
    }

    [Fact]
    public void Deadlines_count_by_the_server_clock()
    {
        var now = _time.GetServerTime();

        Assert.False(_time.IsDateTimeExpiredWithCurrent(now));
        Assert.False(_time.IsDateTimeBeforeCurrent(null));
        // 47 hours hold one whole day, and a deadline in the past gives 0 rather than a negative
        // count.
        Assert.Equal((1, 0), (_time.GetTimeLeftInDays(now.AddHours(47)), _time.GetTimeLeftInDays(now.AddDays(-3))));
        // Unix time drops the fraction of the second, so the rest lies between -91 and -90;
        // Ceiling brings it to -90.
        Assert.Equal(-90, Math.Ceiling(_time.RemainingTimeFromNowToTimestampUtc(_time.GetServerUnixTimeSecs() - 90).TotalSeconds));
    }

    /// <summary>
    /// 2 February 2028 is a Wednesday, so asking for Wednesday returns the same day with its hour
    /// kept.
    /// </summary>
    [Theory]
    [InlineData(DayOfWeek.Wednesday, false, "2028-02-02T15:30:00Z")]
    [InlineData(DayOfWeek.Tuesday, true, "2028-02-08T00:00:00Z")]
    public void The_next_weekday_may_be_today(DayOfWeek day, bool resetHour, string expected) =>
        Assert.Equal(expected, DataUtil.ToRfc3339String(DateTimeUtil.GetNextWeekday(new(2028, 2, 2, 15, 30, 0), day, resetHour)));

    /// <summary>
    /// Fractions are cut off, and 90000 seconds stay 25 hours instead of becoming a day.
    /// </summary>
    [Theory]
    [InlineData(59.9f, "00:59")]
    [InlineData(3600, "01:00:00")]
    [InlineData(90000, "25:00:00")]
    public void A_timer_shows_hours_only_when_it_has_some(float seconds, string expected) =>
        Assert.Equal(expected, DateTimeUtil.GetFloatTimerAsDefaultFormattedString(seconds));
}
