namespace Velmora.Game.App;

/// <summary>The time that is left, as terms and their parameters: <c>text.SetTerm(term, parameters)</c> shows it.</summary>
public static partial class DataUtil
{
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
