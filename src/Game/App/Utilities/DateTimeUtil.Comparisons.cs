using System.Globalization;

namespace Velmora.Game.App;

public enum ERecurrenceType
{
    None = 0,
    Daily = 1,
    Weekly = 2,
    Monthly = 3,
}

/// <summary>Dates held against the server's clock. Time stamps are Unix seconds.</summary>
public sealed partial class DateTimeUtil
{
    const int DAYS_IN_WEEKS = 7;

    public DateTimeOffset GetServerTimeOffset() => new(GetServerTime().Ticks, TimeSpan.Zero);

    public long GetServerUnixTimeSecs() => GetServerTimeOffset().ToUnixTimeSeconds();

    public long GetServerTimeStampMillis() => GetServerTimeOffset().ToUnixTimeMilliseconds();

    /// <summary>The start belongs to the window, its end no more. A window without both is closed.</summary>
    public bool IsCurrentTimeWithinDateTimes(DateTime? start, DateTime? end) => GetServerTime() is var now && start <= now && now < end;

    public bool IsDateTimeBeforeCurrent(DateTime? dateTime) => dateTime < GetServerTime();

    /// <summary>At the very moment of a deadline it has not passed yet.</summary>
    public bool IsDateTimeExpiredWithCurrent(DateTime deadline) => GetServerTime() > deadline;

    public bool DateNowIsBetweenMinMaxInclusive(long minTimeStamp, long maxTimeStamp) =>
        TimeStampIsBetweenMinMaxInclusive(GetServerUnixTimeSecs(), minTimeStamp, maxTimeStamp);

    public static bool TimeStampIsBetweenMinMaxInclusive(long timeStamp, long minTimeStamp, long maxTimeStamp) => minTimeStamp <= timeStamp && timeStamp <= maxTimeStamp;

    /// <summary>Negative once it has passed.</summary>
    public TimeSpan RemainingTimeFromNowToTimestampUtc(long timeStamp) => GetDateTimeUTCFromUnixTimestamp(timeStamp) - GetServerTime();

    /// <summary>Whole days, never fewer than none.</summary>
    public int GetTimeLeftInDays(DateTime dateTime) => Math.Max(0, (dateTime - GetServerTime()).Days);

    /// <summary>As this machine's calendar counts.</summary>
    public int GetCurrentWeekNumber()
    {
        var format = DateTimeFormatInfo.CurrentInfo;
        return format.Calendar.GetWeekOfYear(GetServerTime(), format.CalendarWeekRule, format.FirstDayOfWeek);
    }

    /// <summary>The length of the present period in seconds; -1 for what doesn't recur.</summary>
    public long GetResetTimeTickByType(ERecurrenceType resetType) => resetType switch
    {
        ERecurrenceType.Daily => TimeSpan.SecondsPerDay,
        ERecurrenceType.Weekly => DAYS_IN_WEEKS * TimeSpan.SecondsPerDay,
        ERecurrenceType.Monthly => DateTime.DaysInMonth(GetServerTime().Year, GetServerTime().Month) * TimeSpan.SecondsPerDay,
        _ => -1,
    };
}
