namespace Velmora.Game.App;

/// <summary>Language codes: the game writes "en" and "pt-BR", the game server "en_US" and "pt_PT".</summary>
public static class LocalizationUtils
{
    public const string DEFAULT_LANGUAGE_CODE = "en";

    static readonly HashSet<string> _validLatinLanguageCodes = ["en", "pt-BR", "fr", "de", "id", "it", "pt", "es"];
    static readonly HashSet<string> _validNonLatinLanguageCodes = ["ja", "ko", "ru", "ar", "zh-CN", "zh-TW"];

    public static bool IsValidLatinLanguage(string languageCode) => _validLatinLanguageCodes.Contains(languageCode);

    /// <summary>These languages need fonts of their own.</summary>
    public static bool IsValidNonLatinLanguage(string languageCode) => _validNonLatinLanguageCodes.Contains(languageCode);

    public static bool IsValidLanguageCode(string languageCode) => Language.Enabled.Any(language => language.Code == languageCode);

    public static string ConvertToLanguageCodeBEStandards(string languageCode) => languageCode switch
    {
        "en" => "en_US",
        "pt" => "pt_PT",
        _ => languageCode,
    };

    /// <summary>Empty when the game doesn't speak the server's language.</summary>
    public static string ConvertToLanguageCodeLocStandards(string? languageCode)
    {
        var code = languageCode?.ToLowerInvariant() switch
        {
            "en_us" => "en",
            "pt_pt" => "pt",
            "pt_br" => "pt-BR",
            "zh_cn" => "zh-CN",
            "zh_tw" => "zh-TW",
            _ => languageCode ?? "",
        };
        return IsValidLanguageCode(code) ? code : "";
    }
}
