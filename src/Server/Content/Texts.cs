using System.Text.Json;

namespace Velmora.Server.Content;

/// <summary>What the server says to players, in each language that has a file.</summary>
public sealed class Texts
{
    const string English = "en";

    readonly Dictionary<string, Lazy<Dictionary<string, string>>> _languages;

    public Texts(GameServerOptions options)
    {
        _languages = Directory.GetFiles(Path.Combine(options.ContentFolder, "texts", "server"), "*.json").ToDictionary(
            file => Path.GetFileNameWithoutExtension(file),
            file => new Lazy<Dictionary<string, string>>(() => JsonSerializer.Deserialize<Dictionary<string, string>>(File.ReadAllBytes(file))!));
        Commentary = _languages[English].Value.Keys.Where(term => term.StartsWith("Commentary/", StringComparison.Ordinal)).Select(CommentaryLine.Of).ToLookup(line => line.Kind);
    }

    /// <summary>By kind of moment.</summary>
    public ILookup<string, CommentaryLine> Commentary { get; }

    /// <param name="language">As <see cref="Spoken"/> gave it.</param>
    public string Say(string language, string term) => _languages[language].Value.GetValueOrDefault(term) ?? _languages[English].Value[term];

    /// <summary>The first of these languages that the server speaks, else English. Games write "pt_PT" and "pt-BR", browsers "pt-br" and "zh".</summary>
    public string Spoken(params IEnumerable<string> wishes) => wishes.Select(Nearest).FirstOrDefault(language => language != null) ?? English;

    string? Nearest(string wish) =>
        _languages.Keys.FirstOrDefault(code => code.Equals(wish.Replace('_', '-'), StringComparison.OrdinalIgnoreCase))
        ?? _languages.Keys.Where(code => Root(code).Equals(Root(wish), StringComparison.OrdinalIgnoreCase)).MinBy(code => code.Length);

    static string Root(string code) => code.Split('-', '_')[0];
}
