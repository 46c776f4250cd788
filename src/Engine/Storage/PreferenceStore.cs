using System.Globalization;
using Newtonsoft.Json;

namespace Velmora.Engine;

/// <summary>
/// The player's small settings under text keys, in one file. Each change is in it when the call returns. A copy lies beside the file and
/// stands in when that is damaged: a guest has no other key to his club.
/// </summary>
public class PreferenceStore
{
    /// <summary>A member that is null keeps what it is made with.</summary>
    static readonly JsonSerializerSettings Defaults = new() { NullValueHandling = NullValueHandling.Ignore };

    readonly string _file;
    readonly bool _ownerOnly;
    readonly Dictionary<string, string> _values;

    public PreferenceStore(string file) : this(file, ownerOnly: false)
    {
    }

    protected PreferenceStore(string file, bool ownerOnly)
    {
        _file = file;
        _ownerOnly = ownerOnly;
        _values = Load();
    }

    string Copy => _file + ".copy";

    public bool Has(string key) => _values.ContainsKey(key);

    public string GetText(string key, string fallback = "") => _values.GetValueOrDefault(key, fallback);

    public int GetInt(string key, int fallback = 0) =>
        int.TryParse(GetText(key), NumberStyles.Integer, CultureInfo.InvariantCulture, out var value) ? value : fallback;

    public float GetFloat(string key, float fallback = 0) =>
        float.TryParse(GetText(key), NumberStyles.Float, CultureInfo.InvariantCulture, out var value) ? value : fallback;

    /// <summary>None for what isn't there. What can't be read is forgotten.</summary>
    public T? Read<T>(string key) where T : class
    {
        try
        {
            return JsonConvert.DeserializeObject<T>(GetText(key), Defaults);
        }
        catch (JsonException failure)
        {
            EngineLog.Warning($"The setting {key} is damaged: {failure.Message}");
            Delete(key);
            return null;
        }
    }

    /// <summary>Empty for what isn't there.</summary>
    public List<T> ReadList<T>(string key) where T : class => [.. Read<T?[]>(key)?.OfType<T>() ?? []];

    public void Write(string key, object value) => Set(key, JsonConvert.SerializeObject(value));

    public void Set(string key, string value)
    {
        if (_values.TryGetValue(key, out var present) && present == value) return;
        _values[key] = value;
        Save();
    }

    public void Set(string key, int value) => Set(key, value.ToString(CultureInfo.InvariantCulture));

    public void Set(string key, float value) => Set(key, value.ToString("R", CultureInfo.InvariantCulture));

    public void Delete(string key)
    {
        if (_values.Remove(key)) Save();
    }

    public event Action? Emptied;

    public void DeleteAll(params string[] except)
    {
        foreach (var key in _values.Keys.Except(except).ToList()) _values.Remove(key);
        Save();
        Emptied?.Invoke();
    }

    void Save()
    {
        if (Keep(_file, _values)) Keep(Copy, _values);
    }

    bool Keep(string file, Dictionary<string, string> values) => SafeFile.Keep(file, JsonConvert.SerializeObject(values, Formatting.Indented), _ownerOnly);

    /// <summary>Whichever of the two is damaged is made anew from the other.</summary>
    Dictionary<string, string> Load()
    {
        // signing out empties both files, so a copy that stands alone still holds the guest's key; settings that were deleted stay deleted
        if (!File.Exists(_file) && !_ownerOnly) return [];
        var (values, copy) = (Read(_file), Read(Copy));
        if (values == null && copy != null) Keep(_file, copy);
        if (values != null && copy?.SequenceEqual(values) != true) Keep(Copy, values);
        return values ?? copy ?? [];
    }

    static Dictionary<string, string>? Read(string file)
    {
        try
        {
            return File.Exists(file) ? JsonConvert.DeserializeObject<Dictionary<string, string>>(File.ReadAllText(file)) : null;
        }
        catch (JsonException failure)
        {
            // a file that can't even be opened is another matter: it may be good, and the next change would overwrite it
            EngineLog.Warning($"{Path.GetFileName(file)} is damaged: {failure.Message}");
            return null;
        }
    }
}
