using Avalonia.Media.Imaging;
using Newtonsoft.Json;

namespace Velmora.Engine;

/// <summary>
/// Every asset of the game under its key: templates made of control classes, and files, which become pictures, texts or configuration records.
/// A key is looked up in a table and never becomes part of a path.
/// </summary>
public sealed class ContentCatalogue
{
    readonly Dictionary<string, Entry> _entries = new(StringComparer.Ordinal);

    public void Add(string key, Template template) => _entries[key] = new(template, null, []);

    public void Add(string key, string file, params string[] labels) => _entries[key] = new(null, file, labels);

    /// <summary>Adds each file of a folder under its name; records (.json) go without their ending.</summary>
    public void AddFolder(string folder)
    {
        if (!Directory.Exists(folder)) return;
        foreach (var file in Directory.EnumerateFiles(folder))
            Add(Path.GetExtension(file) == ".json" ? Path.GetFileNameWithoutExtension(file) : Path.GetFileName(file), file);
    }

    public bool Exists(string key) => _entries.ContainsKey(key);

    /// <summary>The keys of all assets that carry at least one of the labels.</summary>
    public IReadOnlyList<string> Locations(IEnumerable<string> labels)
    {
        var wanted = labels.ToHashSet();
        return [.. _entries.Where(entry => entry.Value.Labels.Any(wanted.Contains)).Select(entry => entry.Key)];
    }

    /// <summary>Reads a small record at once, for the start: while nothing is on the screen yet.</summary>
    public T Load<T>(string key) where T : class => Read<T>(_entries[key].File!);

    /// <summary>Loads an asset as a template, picture, text, bytes or, for any other type, as a configuration record.</summary>
    public async Task<T> LoadAsync<T>(string key) where T : class
    {
        if (!_entries.TryGetValue(key, out var entry)) throw new KeyNotFoundException($"The content catalogue has no asset \"{key}\".");
        if (entry.Template != null)
            return entry.Template as T ?? throw new InvalidCastException($"The asset \"{key}\" is a template, not {typeof(T).Name}.");
        return await Task.Run(() => Read<T>(entry.File!));
    }

    static T Read<T>(string file) where T : class
    {
        object? asset = typeof(T) switch
        {
            var type when type == typeof(Bitmap) => new Bitmap(file),
            var type when type == typeof(string) => File.ReadAllText(file),
            var type when type == typeof(byte[]) => File.ReadAllBytes(file),
            _ => JsonConvert.DeserializeObject<T>(File.ReadAllText(file), new LongEnumConverter()),
        };
        return (T?)asset ?? throw new InvalidDataException($"{Path.GetFileName(file)} is empty.");
    }

    sealed record Entry(Template? Template, string? File, string[] Labels);
}
