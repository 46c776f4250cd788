using System.Globalization;
using System.Text.RegularExpressions;

namespace Velmora.Game.App;

/// <summary>The time that is left, as terms and their parameters: <c>text.SetTerm(term, parameters)</c> shows it.</summary>
public static partial class DataUtil
{
    /// <summary>The date as it stands, with a "Z": hand in UTC.</summary>
    public static string ToRfc3339String(DateTime dateTime) => dateTime.ToString("yyyy-MM-dd'T'HH:mm:ss'Z'", CultureInfo.InvariantCulture);

    public static string ToGStandardString(DateTime dateTime) => dateTime.ToString("G", CultureInfo.InvariantCulture);

    /// <summary>Day and month in figures, as the player's language orders them.</summary>
    public static string ToDayText(DateTime day) => day.ToString(Regex.Replace(Terms.Culture.DateTimeFormat.ShortDatePattern, @"^y+\W*|[/-]?y+$", ""), Terms.Culture);

    /// <summary>By this machine's clock. An end that isn't marked as UTC counts as local time.</summary>
    public static TimeSpan GetTimeLeft(DateTime endTime, TimeProvider clock) => endTime.ToUniversalTime() - clock.GetUtcNow().UtcDateTime;

    public static (string Name, object? Value)[] FormattedTimeLeftMin(TimeSpan left) => [("0", (int)RoundUpToMinute(left).TotalMinutes)];

    /// <summary>The two largest units of a template that has one word each for days, hours and minutes; further words stay.</summary>
    public static string FormattedTimeLeftDynamic(TimeSpan left, string template)
    {
        left = RoundUpToMinute(left);
        var words = string.Format(CultureInfo.InvariantCulture, template, left.Days, left.Hours, left.Minutes).Split(' ');
        var units = left.Days >= 1 ? words[..2] : left.Hours < 1 ? words[2..3] : words[1..3];
        return string.Join(' ', [.. units, .. words[3..]]);
    }

    public static (string Name, object? Value)[] FormattedTimeLeftHourMin(TimeSpan left)
    {
        left = RoundUpToMinute(left);
        return [("0", left.Days * 24 + left.Hours), ("1", left.Minutes)];
    }

    public static (string Name, object? Value)[] FormattedTimeLeftDayHourMin(TimeSpan left)
    {
        left = RoundUpToMinute(left);
        return [("0", left.Days), ("1", left.Hours), ("2", left.Minutes)];
    }

    /// <summary>Picks the term that fits best, from days down to seconds.</summary>
    public static (string Term, (string Name, object? Value)[] Parameters) FormattedTimeLeftDynamic(TimeSpan left, bool useLongVersion, bool useLeftFormat)
    {
        var term = ChooseTimerTerm(left, useLongVersion);
        if (term == "Timer/Hour_Minute")
        {
            left = RoundUpToMinute(left);
            // the last minute before a full day makes it one
            term = ChooseTimerTerm(left, useLongVersion);
        }
        return (useLeftFormat ? term + "_Left" : term, [("DAY", left.Days), ("HOUR", left.Hours), ("MINUTE", left.Minutes), ("SECOND", left.Seconds)]);
    }

    static string ChooseTimerTerm(TimeSpan left, bool useLongVersion) => left.TotalSeconds switch
    {
        >= 86400 when !useLongVersion => "Timer/Day_Hour",
        >= 172800 => "Timer/Plural_Day",
        >= 86400 => "Timer/Singular_Day",
        > 3600 => "Timer/Hour_Minute",
        3600 => "Timer/Singular_Hour",
        > 60 => "Timer/Minute_Second",
        60 => "Timer/Minute",
        _ => "Timer/Second",
    };

    static TimeSpan RoundUpToMinute(TimeSpan left) => left.Seconds > 0 ? left + TimeSpan.FromMinutes(1) : left;
}
