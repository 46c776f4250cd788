namespace Velmora.Game;

/// <summary>The languages of the game and the change between them. Names, codes and translated names stand in the same order.</summary>
public sealed class LocalizationService
{
    /// <summary>The player's choice in the preference store. It outlives a sign-out.</summary>
    public const string StoredLanguageKey = "LANGUAGE";

    readonly PreferenceStore _preferences;

    public LocalizationService(PreferenceStore preferences)
    {
        _preferences = preferences;
        var stored = preferences.GetText(StoredLanguageKey);
        Terms.Begin(LocalizationUtils.IsValidLanguageCode(stored) ? stored : LocalizationUtils.DEFAULT_LANGUAGE_CODE);
    }

    public string GetActiveLanguageCode() => Terms.Language;

    public int GetActiveLanguageIndex() => Math.Max(0, GetAllLanguagesCode().IndexOf(Terms.Language));

    public List<string> GetAllLanguagesCode() => [.. Language.Enabled.Select(language => language.Code)];

    /// <summary>Each language's name for itself.</summary>
    public List<string> GetAllLanguagesNames() => [.. Language.Enabled.Select(language => Terms.Get($"SettingsMenu/Lang_{language.Name}"))];

    public bool TryGetLanguageCodeFromIndex(int index, out string languageCode)
    {
        languageCode = Language.Enabled.ElementAtOrDefault(index)?.Code ?? "";
        return languageCode != "";
    }

    /// <summary>Changes every text. The caller has made sure that the language's fonts are there.</summary>
    public async Task ChangeLanguage(int langIndex)
    {
        if (TryGetLanguageCodeFromIndex(langIndex, out var code)) await ChangeLanguage(code);
    }

    public Task FallbackToDefaultLanguage() => ChangeLanguage(LocalizationUtils.DEFAULT_LANGUAGE_CODE);

    async Task ChangeLanguage(string code)
    {
        await Terms.ChangeLanguageAsync(code);
        _preferences.Set(StoredLanguageKey, code);
    }
}
