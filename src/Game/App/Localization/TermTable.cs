using System.Text.Json;

namespace Velmora.Game.App;

/// <summary>Every term of one language with its text. A text may hold places for parameters: <c>{0}</c> or <c>{[CARDNAME]}</c>.</summary>
public sealed class TermTable
{
    static readonly string Folder = Path.Combine(DataFolder.Content, "texts");

    readonly Dictionary<string, string> _texts = new(StringComparer.OrdinalIgnoreCase);

    TermTable(string language) => Language = language;

    public string Language { get; }

    /// <summary>A term without a text shows itself, and the log says so.</summary>
    public string this[string term]
    {
        get
        {
            if (_texts.TryGetValue(term, out var text)) return text;
            if (term != "") EngineLog.Warning($"Unknown term: {term} ({Language})");
            return term;
        }
    }

    public bool Has(string term) => _texts.ContainsKey(term);

    public static bool Exists(string language) => File.Exists(FileOf(language));

    public static TermTable Read(string language)
    {
        var table = new TermTable(language);
        using var stream = File.OpenRead(FileOf(language));
        using var document = JsonDocument.Parse(stream);
        foreach (var entry in document.RootElement.EnumerateObject())
            table._texts[entry.Name] = entry.Value.GetString()!;
        return table;
    }

    static string FileOf(string language) => Path.Combine(Folder, $"{language}.json");
}
