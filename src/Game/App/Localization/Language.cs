namespace Velmora.Game.App;

/// <summary>A language that the game can speak.</summary>
/// <param name="Name">The end of the term that shows it in the language's own words.</param>
/// <param name="Flag">The code of the country whose flag stands for it.</param>
public sealed record Language(string Code, string Name, string Flag)
{
    /// <summary>Those whose texts exist, in the order in which players choose.</summary>
    public static IReadOnlyList<Language> Enabled { get; } = [.. new Language[]
    {
        new("en", "English", "GB"),
        new("de", "German", "DE"),
        new("fr", "French", "FR"),
        new("it", "Italian", "IT"),
        new("es", "Spanish", "ES"),
        new("pt", "Portuguese", "PT"),
        new("pt-BR", "Brazilian_Portuguese", "BR"),
        new("id", "Indonesian", "ID"),
        new("ru", "Russian", "RU"),
        new("ar", "Arabic", "SA"),
        new("ja", "Japanese", "JP"),
        new("ko", "Korean", "KR"),
        new("zh-CN", "Simplified_Chinese", "CN"),
    }.Where(language => TermTable.Exists(language.Code))];
}
