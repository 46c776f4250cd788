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
        _server.Answer("serverTime", () =>
        {
            _clock.Turn(TimeSpan.FromMilliseconds(800));
            return new() { Content = new StringContent("""{ "data": { "init": { "serverTime": "2030-01-01T10:00:00Z" } } }""") };
        });

        Assert.True(await _time.TryInitializeAsync());
        _clock.Turn(TimeSpan.FromMinutes(5));

        Assert.Equal(new DateTime(2030, 1, 1, 10, 5, 0, 800, DateTimeKind.Utc), _time.GetServerTime());
    }

    [Fact]
    public async Task Without_an_answer_the_clock_runs_on()
    {
        _server.Answer("serverTime", """{ "errors": [{ "message": "no" }] }""");

        Assert.False(await _time.TryInitializeAsync());

        Assert.Equal(_clock.GetUtcNow().UtcDateTime, _time.GetServerTime());
    }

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
}
