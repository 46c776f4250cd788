using Velmora.Game.Framework;

namespace Velmora.Game.App;

/// <summary>
/// The languages of the game and the change between them. Codes and names stand in the same order. A language in another script needs fonts
/// from the server: get them with <see cref="DownloadFontsForLanguage"/> before the change.
/// </summary>
public sealed class LocalizationService
{
    /// <summary>The player's choice in the preference store. It outlives a sign-out.</summary>
    public const string StoredLanguageKey = "LANGUAGE";

    const string FigsLanguagesLabel = "font_figs";

    readonly PreferenceStore _preferences;
    readonly ContentCatalogue _catalogue;
    readonly RemoteAssetManager _remoteAssetManager;

    public LocalizationService(PreferenceStore preferences, ContentCatalogue catalogue, RemoteAssetManager remoteAssetManager, GameOptions options)
    {
        _preferences = preferences;
        _catalogue = catalogue;
        _remoteAssetManager = remoteAssetManager;
        string[] wishes = [preferences.GetText(StoredLanguageKey), options.Culture.Name, options.Culture.TwoLetterISOLanguageName];
        Terms.Begin(wishes.FirstOrDefault(LocalizationUtils.IsValidLanguageCode) ?? LocalizationUtils.DEFAULT_LANGUAGE_CODE);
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

    /// <summary>Changes every text and remembers the choice.</summary>
    public async Task ChangeLanguage(int langIndex)
    {
        if (!TryGetLanguageCodeFromIndex(langIndex, out var code)) return;
        await Show(code);
        _preferences.Set(StoredLanguageKey, code);
    }

    /// <summary>For now only: the next start tries the player's choice again.</summary>
    public Task FallbackToDefaultLanguage() => Show(LocalizationUtils.DEFAULT_LANGUAGE_CODE);

    /// <summary>True when the language can be shown.</summary>
    public async Task<bool> DownloadFontsForLanguage(string languageCode)
    {
        if (!LocalizationUtils.IsValidNonLatinLanguage(languageCode)) return LocalizationUtils.IsValidLatinLanguage(languageCode);
        string[] labels = [FontLabel(languageCode)];
        return await _remoteAssetManager.DownloadRequiredAssetBundlesAsync(labels) && _catalogue.Locations(labels).Count > 0;
    }

    public float GetDownloadSizeMB(string languageCode) =>
        LocalizationUtils.IsValidNonLatinLanguage(languageCode) ? _remoteAssetManager.GetDownloadSize([FontLabel(languageCode)]) / 1024f / 1024f : 0;

    public Task LoadFontsForActiveLanguage() => LoadFontsForLanguage(Terms.Language);

    async Task Show(string languageCode)
    {
        await LoadFontsForLanguage(languageCode);
        await Terms.ChangeLanguageAsync(languageCode);
    }

    async Task LoadFontsForLanguage(string languageCode)
    {
        List<string> labels = [FigsLanguagesLabel];
        if (LocalizationUtils.IsValidNonLatinLanguage(languageCode)) labels.Add(FontLabel(languageCode));
        GameFonts.Use(await Task.WhenAll(_catalogue.Locations(labels).Select(_catalogue.LoadAsync<byte[]>)));
    }

    static string FontLabel(string languageCode) => $"font_{languageCode}";
}
