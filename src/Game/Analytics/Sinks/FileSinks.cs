/*
 * Implements the four sink interfaces by handing each record to RecordFiles, which turns it into a
 * JSON line under the sink's name: product, attribution, crashes or platform. User, device and
 * custom keys are held here and read at the moment a record is added, so set them before the
 * events that should carry them.
 */
namespace Velmora.Game.Analytics;

public sealed class ProductAnalyticsFile(RecordFiles files) : IProductAnalytics
{
    public string DeviceId { get; set; } = "";

    public string? UserId { get; set; }

    public void LogEvent(string name, IReadOnlyDictionary<string, object?> props) => files.Add("product", new { name, props, user = UserId, device = DeviceId });
}

public sealed class AttributionFile(RecordFiles files) : IAttribution
{
    /// <summary>A file needs no start.</summary>
    public void Start()
    {
    }

    public void Event(string name, IReadOnlyDictionary<string, object?>? attributes) => files.Add("attribution", new { name, props = attributes });
}

public sealed class CrashReportFile(RecordFiles files) : ICrashReporter
{
    /// <summary>
    /// Kept from one failure to the next; setting a key again replaces its value.
    /// </summary>
    readonly Dictionary<string, string> _keys = [];

    public bool IsCollectionEnabled => true;

    public string? UserId { get; set; }

    public Task StartAsync() => Task.CompletedTask;

    public void SetCustomKey(string key, string value) => _keys[key] = value;

    public void Log(string line) => files.Add("crashes", new { log = line });

    /// <summary>
    /// Add serializes before it returns, so keys set later don't alter this record.
    /// </summary>
    public void LogException(Exception exception) =>
        files.Add("crashes", new { name = exception.GetType().Name, message = exception.Message, trace = exception.StackTrace, user = UserId, keys = _keys });
}

public sealed class PlatformAnalyticsFile(RecordFiles files) : IPlatformAnalytics
{
    public bool IsCollectionEnabled { get; set; }

    public string? UserId { get; set; }

    public void LogEvent(string name, IReadOnlyList<(string Key, string Value)> parameters)
    {
        // Collection is off until it is switched on, and what comes before is lost. While it is
        // on, a key given twice makes ToDictionary throw.
        if (IsCollectionEnabled) files.Add("platform", new { name, props = parameters.ToDictionary(), user = UserId });
    }

    public void SetUserProperty(string name, string value) => LogEvent("user_property", [(name, value)]);
}
