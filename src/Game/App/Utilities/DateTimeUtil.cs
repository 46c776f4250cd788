using Velmora.Game.Backend;

namespace Velmora.Game.App;

/// <summary>
/// The time on the game server, by which deadlines count. It is asked once and then runs on by itself, whatever happens to this machine's clock.
/// Until the first answer it is this machine's time. All times are UTC.
/// </summary>
public sealed partial class DateTimeUtil(Frames frames, QueryManager queryManager)
{
    /// <summary>Seconds by which this machine's two clocks may come apart.</summary>
    const double LongestDrift = 30;

    DateTime? _fetchedServerTime;
    double _fetchedAt, _calendarAhead;
    bool _isFetching;

    /// <summary>The stopwatch stands still while the machine sleeps, the calendar goes on: this clock is behind until the server is asked anew.</summary>
    public bool HasSlept => _fetchedServerTime != null && Math.Abs(CalendarAhead - _calendarAhead) > LongestDrift;

    double CalendarAhead => (frames.Clock.GetUtcNow() - DateTimeOffset.UnixEpoch).TotalSeconds - frames.RealTime;

    /// <summary>Asks the server for its time. False when it doesn't tell, or when it is being asked already: the clock then runs on as it was.</summary>
    public async Task<bool> TryInitializeAsync()
    {
        if (_isFetching) return false;
        _isFetching = true;
        try
        {
            var begin = frames.RealTime;
            if ((await queryManager.Send(new GetServerTimeQuery())).Data is not { } answer) return false;
            (_fetchedAt, _calendarAhead) = (frames.RealTime, CalendarAhead);
            _fetchedServerTime = answer.AddSeconds(_fetchedAt - begin);
            return true;
        }
        finally
        {
            _isFetching = false;
        }
    }

    public DateTime GetServerTime() => _fetchedServerTime?.AddSeconds(frames.RealTime - _fetchedAt) ?? frames.Clock.GetUtcNow().UtcDateTime;
}
