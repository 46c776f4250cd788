namespace Velmora.Game.Analytics;

/// <summary>Takes how the game is played.</summary>
public interface IProductAnalytics
{
    string DeviceId { get; set; }

    string? UserId { get; set; }

    void LogEvent(string name, IReadOnlyDictionary<string, object?> props);
}

/// <summary>Takes the milestones that tell whether a player stays.</summary>
public interface IAttribution
{
    void Start();

    void Event(string name, IReadOnlyDictionary<string, object?>? attributes);
}

/// <summary>Takes failures and the log around them. Id and keys only go out with a failure.</summary>
public interface ICrashReporter
{
    bool IsCollectionEnabled { get; }

    string? UserId { get; set; }

    Task StartAsync();

    void SetCustomKey(string key, string value);

    /// <summary>Called on any thread.</summary>
    void Log(string line);

    void LogException(Exception exception);
}

/// <summary>Takes sign-ins. What it gets while it doesn't collect is dropped.</summary>
public interface IPlatformAnalytics
{
    bool IsCollectionEnabled { get; set; }

    string? UserId { get; set; }

    void LogEvent(string name, IReadOnlyList<(string Key, string Value)> parameters);

    void SetUserProperty(string name, string value);
}
