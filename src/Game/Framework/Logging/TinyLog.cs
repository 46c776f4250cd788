using System.Globalization;

namespace Velmora.Game.Framework;

/// <summary>The game's warnings and errors, with their time. Plain lines and exceptions go to <see cref="EngineLog"/> itself.</summary>
public static class TinyLog
{
    /// <summary>With arguments the message is a template with numbered places; without, it is written as it is.</summary>
    public static void Error(string log, params object?[] format) => EngineLog.Error($"Error :: {GetTimeStamp()}:: {Fill(log, format)}");

    public static void Warning(string log) => EngineLog.Warning($"Warning :: {GetTimeStamp()}:: {log}");

    static string GetTimeStamp() => DateTime.UtcNow.ToString("yyyy-MM-dd HH:mm:ss:fff", CultureInfo.InvariantCulture);

    static string Fill(string log, object?[] format)
    {
        if (format.Length == 0) return log;
        try
        {
            return string.Format(CultureInfo.InvariantCulture, log, format);
        }
        catch (FormatException)
        {
            // a text from outside may hold braces: the line matters more than its form
            return log;
        }
    }
}
