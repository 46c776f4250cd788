namespace Velmora.Game.Analytics;

/// <summary>One thing that has happened, as the sinks get it. Its name, its keys and the kinds of its values are a contract with them.</summary>
public sealed class AnalyticsEvent(string name, params IEnumerable<(string Key, object? Value)> props)
{
    public string Name => name;

    public OrderedDictionary<string, object?> Props { get; } = new(props.Select(prop => KeyValuePair.Create(prop.Key, prop.Value)));

    /// <summary>Read at the moment when attribution gets the record.</summary>
    public Func<(string Key, object? Value)[]> AttributionKeys { get; init; } = () => [];

    /// <summary>The attribution keys stay in <see cref="Props"/>.</summary>
    public OrderedDictionary<string, object?> GetAttributionProperties()
    {
        foreach (var (key, value) in AttributionKeys()) Props[key] = value;
        return Props;
    }

    /// <summary>Adds a key that only some records of this name have.</summary>
    public AnalyticsEvent With(string key, string? value)
    {
        if (value != null) Props.Add(key, value);
        return this;
    }
}
