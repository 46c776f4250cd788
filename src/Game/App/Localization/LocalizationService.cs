using Avalonia.Controls.Documents;
using Avalonia.Media;
using Velmora.Game.Framework;

namespace Velmora.Game.App;

/// <summary>The language has changed, and every live text with it. For texts that code has put together.</summary>
public readonly record struct ChangeLanguageEvent;

/// <summary>
/// The languages of the game and the change between them. Codes and names stand in the same order. A language in another script needs a font,
/// the machine's or one from the server: make sure of it with <see cref="DownloadFontsForLanguage"/> before the change.
/// </summary>
public sealed class LocalizationService
{
    /// <summary>The player's choice in the preference store. It outlives a sign-out.</summary>
    public const string StoredLanguageKey = "LANGUAGE";

    const string FigsLanguagesLabel = "font_figs";

    readonly PreferenceStore _preferences;
    readonly ContentCatalogue _catalogue;
    readonly RemoteAssetManager _remoteAssetManager;
    readonly GameOptions _options;
    readonly GameStage _stage;

    public LocalizationService(PreferenceStore preferences, ContentCatalogue catalogue, RemoteAssetManager remoteAssetManager, GameOptions options, GameStage stage)
    {
        _preferences = preferences;
        _catalogue = catalogue;
        _remoteAssetManager = remoteAssetManager;
        _options = options;
        _stage = stage;
        string[] wishes = [preferences.GetText(StoredLanguageKey), Language.NearestTo(options.Culture)?.Code ?? ""];
        Terms.Begin(wishes.FirstOrDefault(LocalizationUtils.IsValidLanguageCode) ?? LocalizationUtils.DEFAULT_LANGUAGE_CODE);
        stage.Speak(Terms.Spoken, GameFonts.ThemeAnd(MachineFont(Terms.Language)));
    }

    /// <summary>That of the present language.</summary>
    public FontFamily Font => TextElement.GetFontFamily(_stage.Stage);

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

    /// <summary>The font that this machine has for a language in a script of its own.</summary>
    public string? MachineFont(string languageCode) => _options.UsesMachineFonts ? Art.Fonts.FindOnMachine(languageCode) : null;

    /// <summary>The theme's font or the machine's has its letters.</summary>
    public bool NeedsNoDownload(string languageCode) => Language.Find(languageCode) is { Script: null } || MachineFont(languageCode) != null;

    /// <summary>True when neither this machine nor the server has a font for it. Afterwards the size of the download is known.</summary>
    public async Task<bool> LacksFont(string languageCode) => !HasFont(languageCode) && await _remoteAssetManager.AskFor(FontLabel(languageCode)) == false;

    /// <summary>True when the language can be shown. None when the player would rather keep the room on his disk.</summary>
    public async Task<bool?> DownloadFontsForLanguage(string languageCode)
    {
        if (HasFont(languageCode)) return true;
        if (!LocalizationUtils.IsValidNonLatinLanguage(languageCode) || await _remoteAssetManager.AskFor(FontLabel(languageCode)) != true) return false;
        return await _remoteAssetManager.DownloadRequiredAssetBundlesAsync([FontLabel(languageCode)]) is { } isComplete ? isComplete && HasFont(languageCode) : null;
    }

    public float GetDownloadSizeMB(string languageCode) =>
        NeedsNoDownload(languageCode) ? 0 : _remoteAssetManager.GetDownloadSize([FontLabel(languageCode)]) / 1024f / 1024f;

    public async Task LoadFontsForActiveLanguage() => _stage.Speak(Terms.Spoken, await LoadFontsForLanguage(Terms.Language));

    bool HasFont(string languageCode) => NeedsNoDownload(languageCode) || _catalogue.Locations([FontLabel(languageCode)]).Count > 0;

    async Task Show(string languageCode)
    {
        var font = await LoadFontsForLanguage(languageCode);
        await Terms.ChangeLanguageAsync(languageCode, () => _stage.Speak(Language.Find(languageCode)!, font));
    }

    async Task<FontFamily> LoadFontsForLanguage(string languageCode)
    {
        List<string> labels = [FigsLanguagesLabel];
        if (!NeedsNoDownload(languageCode)) labels.Add(FontLabel(languageCode));
        var bundled = await Task.WhenAll(_catalogue.Locations(labels).Select(_catalogue.LoadAsync<byte[]>));
        var family = MachineFont(languageCode);
        if (bundled.Length == 0 && family == null) return GameFonts.ThemeAnd();
        var files = await Task.Run(() => bundled.Select(Art.Fonts.Read).Concat(family == null ? [] : Art.Fonts.ReadWithBold(family)).ToList());
        return GameFonts.ThemeAnd([.. GameFonts.Use(files), family]);
    }

    static string FontLabel(string languageCode) => $"font_{languageCode}";
}
