using System.Globalization;

namespace Velmora.Game.App;

/// <summary>A language that the game can speak.</summary>
/// <param name="Name">The end of the term that shows it in the language's own words.</param>
public sealed record Language(string Code, string Name)
{
    static readonly Language[] All =
    [
        new("en", "English") { Formats = "en-GB", KeepsCapitals = true },
        new("de", "German") { KeepsCapitals = true, PercentSign = "\u00a0%" },
        new("fr", "French") { PercentSign = "\u00a0%", Colon = "\u00a0:" },
        new("it", "Italian"),
        new("es", "Spanish"),
        new("pt", "Portuguese") { Formats = "pt-PT" },
        new("pt-BR", "Brazilian_Portuguese"),
        new("id", "Indonesian"),
        new("ru", "Russian") { BendsCountedNouns = true },
        // its digits are the Western ones, as on the cards, and so are the signs between them
        new("ar", "Arabic") { Formats = "en-GB", IsRightToLeft = true, BendsCountedNouns = true },
        new("ja", "Japanese"),
        new("ko", "Korean"),
        new("zh-CN", "Simplified_Chinese"),
    ];

    /// <summary>Those whose texts exist, in the order in which players choose.</summary>
    public static IReadOnlyList<Language> Enabled { get; } = [.. All.Where(language => TermTable.Exists(language.Code))];

    public bool IsRightToLeft { get; private init; }

    /// <summary>The form of a noun depends on the number before it, so the plain plural can't follow one.</summary>
    public bool BendsCountedNouns { get; private init; }

    /// <summary>The name of a thing keeps its capital after a number.</summary>
    public bool KeepsCapitals { get; private init; }

    /// <summary>With the space that it takes after the number.</summary>
    public string PercentSign { get; private init; } = "%";

    /// <summary>With the space that it takes after the word.</summary>
    public string Colon { get; private init; } = ":";

    /// <summary>None where the theme's font has all its letters.</summary>
    public Art.Script? Script => Art.Fonts.Scripts.GetValueOrDefault(Code);

    /// <summary>How it writes numbers and dates, and sorts.</summary>
    public CultureInfo Culture => CultureInfo.GetCultureInfo(Formats);

    string Formats { get; init; } = Code;

    public static Language? Find(string code) => Array.Find(All, language => language.Code == code);

    /// <summary>The language of this very country, else the plain one, else another country's.</summary>
    public static Language? NearestTo(CultureInfo machine) =>
        Enabled.FirstOrDefault(language => language.Code == machine.Name)
        ?? Enabled.FirstOrDefault(language => language.Code.Split('-')[0] == machine.TwoLetterISOLanguageName);
}
