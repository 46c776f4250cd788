namespace Velmora.Engine;

/// <summary>The levels of a line, in the numbers that log readers know.</summary>
public enum LogLevel
{
    Error = 0,
    Assert = 1,
    Warning = 2,
    Log = 3,
    Exception = 4,
}

/// <summary>The console of the game: each line goes to the standard error stream and to everybody who listens, on the thread that wrote it.</summary>
public static class EngineLog
{
    /// <summary>Text, stack trace (may be empty) and level of each line.</summary>
    public static event Action<string, string, LogLevel>? Received;

    public static void Log(string text) => Write(text, "", LogLevel.Log);

    public static void Warning(string text) => Write(text, "", LogLevel.Warning);

    public static void Error(string text) => Write(text, Environment.StackTrace, LogLevel.Error);

    public static void Exception(Exception exception) => Write(
        string.Join(" ---> ", WithCauses(exception).Select(failure => $"{failure.GetType().Name}: {failure.Message}")),
        string.Join("\n--- caused by ---\n", WithCauses(exception).Select(failure => failure.StackTrace).OfType<string>()),
        LogLevel.Exception);

    static IEnumerable<Exception> WithCauses(Exception? failure) =>
        failure == null ? [] : [failure, .. failure is AggregateException several ? several.InnerExceptions.SelectMany(WithCauses) : WithCauses(failure.InnerException)];

    static void Write(string text, string trace, LogLevel level)
    {
        if (level != LogLevel.Log) Console.Error.WriteLine(text);
        Received?.Invoke(text, trace, level);
    }
}
