using System.Globalization;
using Avalonia.Controls;
using Velmora.Game.Framework;

namespace Velmora.Game.App;

/// <summary>Dates as numbers and texts, and timers as the player reads them. <see cref="DateTimeOffset"/> has the plain ways to and from Unix time. No screen needs most of these yet.</summary>
public sealed partial class DateTimeUtil
{
    public static DateTime GetDateTimeUTCFromUnixTimestamp(long unixTimeSeconds) => DateTimeOffset.FromUnixTimeSeconds(unixTimeSeconds).UtcDateTime;

    /// <summary>Unix seconds. A date that isn't marked as UTC counts as local time.</summary>
    public static long GetDateInSeconds(DateTime dateTime) => new DateTimeOffset(dateTime).ToUnixTimeSeconds();

    /// <summary>Seconds since 1970 began on this machine's clock.</summary>
    public static long ToTimeStampsSecsNoUtc(DateTimeOffset moment) => (long)(moment - new DateTimeOffset(new DateTime(1970, 1, 1))).TotalSeconds;

    public static string ConvertDateTimeToYYYYMMDD(DateTime dateTime) => dateTime.ToString("yyyy-MM-dd", CultureInfo.InvariantCulture);

    /// <summary>The server's time stands in for a text that is no date.</summary>
    public DateTime ConvertMailTimeToDateTime(string rawDate)
    {
        if (DateTime.TryParse(rawDate, out var date)) return date;
        TinyLog.Error("DateTimeUtil :: ConvertMailTimeToDateTime - Could not convert date received {0}", rawDate);
        return GetServerTimeOffset().DateTime;
    }

    public static DateTime SetTime(DateTime current, int hour, int minute, int second) => new(current.Year, current.Month, current.Day, hour, minute, second);

    /// <summary>A start that falls on that day is the answer itself.</summary>
    public static DateTime GetNextWeekday(DateTime start, DayOfWeek day, bool resetHour) =>
        (resetHour ? start.Date : start).AddDays((day - start.DayOfWeek + DAYS_IN_WEEKS) % DAYS_IN_WEEKS);

    public static void DisplayMMSSTimer(TextBlock text, string term, float seconds) =>
        text.SetTerm(term, ("PARAM_VALUE", TimeSpan.FromSeconds(seconds).ToString(@"mm\:ss")));

    public static void DisplayHHMMSSTimer(TextBlock text, string term, float seconds) =>
        text.SetTerm(term, ("PARAM_VALUE", TimeSpan.FromSeconds(seconds).ToString(@"hh\:mm\:ss")));

    /// <summary>Hours only from the first one on, and beyond 24.</summary>
    public static string GetFloatTimerAsDefaultFormattedString(float seconds)
    {
        var time = TimeSpan.FromSeconds(Math.Floor(seconds));
        return time.TotalHours < 1 ? $"{time.Minutes:00}:{time.Seconds:00}" : $"{(int)time.TotalHours:00}:{time.Minutes:00}:{time.Seconds:00}";
    }
}
