namespace Velmora.Game.App;

/// <summary>A language that the game can speak.</summary>
/// <param name="Name">The end of the term that shows it in the language's own words.</param>
public sealed record Language(string Code, string Name)
{
    /// <summary>Those whose texts exist, in the order in which players choose.</summary>
    public static IReadOnlyList<Language> Enabled { get; } = [.. new Language[]
    {
        new("en", "English"),
        new("de", "German"),
        new("fr", "French"),
        new("it", "Italian"),
        new("es", "Spanish"),
        new("pt", "Portuguese"),
        new("pt-BR", "Brazilian_Portuguese"),
        new("id", "Indonesian"),
        new("ru", "Russian"),
        new("ar", "Arabic"),
        new("ja", "Japanese"),
        new("ko", "Korean"),
        new("zh-CN", "Simplified_Chinese"),
    }.Where(language => TermTable.Exists(language.Code))];
}
