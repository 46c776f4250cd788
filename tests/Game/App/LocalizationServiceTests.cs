using System.Text;
using Avalonia.Headless.XUnit;
using Avalonia.Media;
using Avalonia.Platform;

namespace Velmora.Tests;

[Collection(typeof(AloneCollection))]
public sealed class LocalizationServiceTests : IDisposable
{
    readonly DataFolder _data = new(Directory.CreateTempSubdirectory().FullName);
    readonly ContentCatalogue _catalogue = new();

    public void Dispose()
    {
        Terms.Begin("en");
        Directory.Delete(_data.Path, recursive: true);
    }

    [AvaloniaFact]
    public async Task The_players_choice_holds_at_the_next_start()
    {
        var localization = Start();
        var german = localization.GetAllLanguagesNames().IndexOf("Deutsch");

        await localization.ChangeLanguage(99);
        Assert.Equal("en", localization.GetActiveLanguageCode());
        await localization.ChangeLanguage(german);
        Assert.Equal("de", localization.GetActiveLanguageCode());

        await localization.FallbackToDefaultLanguage();
        Assert.Equal("en", localization.GetActiveLanguageCode());
        Assert.Equal(german, Start().GetActiveLanguageIndex());
    }

    [AvaloniaTheory]
    [InlineData("de-AT", "de")]
    [InlineData("ja-JP", "en")]
    public void A_new_player_reads_the_language_of_his_machine(string machine, string language) =>
        Assert.Equal(language, Start(machine).GetActiveLanguageCode());

    [AvaloniaFact]
    public async Task A_language_in_another_script_needs_its_font()
    {
        var localization = Start();
        Assert.True(await localization.DownloadFontsForLanguage("de"));
        Assert.False(await localization.DownloadFontsForLanguage("ja"));
        Assert.False(await localization.DownloadFontsForLanguage("xx"));

        _catalogue.Add("Letters", _data.File("letters.ttf"), "font_figs", "font_ja");
        File.WriteAllBytes(_data.File("letters.ttf"), MakeFont("Letra"));
        Assert.True(await localization.DownloadFontsForLanguage("ja"));
        await localization.LoadFontsForActiveLanguage();

        Assert.True(FontManager.Current.TryGetGlyphTypeface(new("fonts:Inter#Letra"), out var font));
        Assert.Equal("Letra", font.FamilyName);
    }

    [AvaloniaTheory]
    [InlineData("en_US", "en")]
    [InlineData("EN_US", "en")]
    [InlineData("de", "de")]
    [InlineData("DE", "")]
    [InlineData("xx", "")]
    [InlineData(null, "")]
    public void The_servers_language_codes_are_understood(string? code, string expected) =>
        Assert.Equal(expected, LocalizationUtils.ConvertToLanguageCodeLocStandards(code));

    [AvaloniaTheory]
    [InlineData("Silver", "Silber")]
    [InlineData("Wooden", "Wooden")]
    [InlineData("", null)]
    public void Divisions_have_names(string division, string? name)
    {
        Terms.Begin("de");
        Assert.Equal(name, StringToLocalizationKey.LocalizeDivision(division));
    }

    LocalizationService Start(string machine = "")
    {
        var frames = new Frames(new HandClock());
        var (client, dialog, cache) = (new HttpClient(), new NativeDialog(), new BundleCache(_catalogue, _data));
        var assets = new RemoteAssetManager(client, cache, new(client, cache, dialog, frames), _data, new(1, new()), new(frames), dialog);
        var options = new GameOptions(_data, () => throw new NotSupportedException(), () => { }) { Culture = new(machine) };
        return new(new PreferenceStore(_data.File("preferences.json")), _catalogue, assets, options);
    }

    /// <summary>The theme's font under another name of five letters.</summary>
    static byte[] MakeFont(string name)
    {
        using var source = AssetLoader.Open(new("avares://Avalonia.Fonts.Inter/Assets/Inter-Regular.ttf"));
        using var font = new MemoryStream();
        source.CopyTo(font);
        var content = Encoding.Latin1.GetString(font.ToArray());
        string Wide(string text) => Encoding.Latin1.GetString(Encoding.BigEndianUnicode.GetBytes(text));
        return Encoding.Latin1.GetBytes(content.Replace(Wide("Inter"), Wide(name)).Replace("Inter", name));
    }
}
