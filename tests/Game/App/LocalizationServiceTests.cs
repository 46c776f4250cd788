/*
 * Checks how the game chooses, stores and switches its language, gets the fonts for it, writes
 * days and amounts, and keeps numbers readable in lines from right to left. Terms and the
 * FontManager belong to the whole process, so the class runs in AloneCollection and Dispose goes
 * back to English. Start builds a complete service over the folder and catalogue of the test;
 * calling it twice in one test plays a second launch of the game.
 */
using System.Text;
using Avalonia.Controls;
using Avalonia.Headless.XUnit;
using Avalonia.Media;
using Avalonia.Media.TextFormatting;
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

        // An index outside the list is ignored and the language stays.
        await localization.ChangeLanguage(99);
        Assert.Equal("en", localization.GetActiveLanguageCode());
        await localization.ChangeLanguage(german);
        Assert.Equal("de", localization.GetActiveLanguageCode());

        // The fallback holds for this run only: it must not overwrite the stored choice, which the
        // second Start reads back as German.
        await localization.FallbackToDefaultLanguage();
        Assert.Equal("en", localization.GetActiveLanguageCode());
        Assert.Equal(german, Start().GetActiveLanguageIndex());
    }

    /// <summary>
    /// The region is dropped, so de-AT finds "de"; a language the game does not have leads to
    /// English.
    /// </summary>
    [AvaloniaTheory]
    [InlineData("de-AT", "de")]
    [InlineData("fi-FI", "en")]
    public void A_new_player_reads_the_language_of_his_machine(string machine, string language) =>
        Assert.Equal(language, Start(machine).GetActiveLanguageCode());

    [AvaloniaFact]
    public async Task A_language_in_another_script_needs_its_font()
    {
        var localization = Start();
        // True means that the language can be shown: German and Russian do so with nothing in the
        // catalogue, Japanese only once its font can be fetched, and an unknown code never does.
        Assert.True(await localization.DownloadFontsForLanguage("de"));
        Assert.True(await localization.DownloadFontsForLanguage("ru"));
        Assert.False(await localization.DownloadFontsForLanguage("ja"));
        Assert.False(await localization.DownloadFontsForLanguage("xx"));

        _catalogue.Add("Letters", _data.File("letters.ttf"), "font_figs", "font_ja");
        File.WriteAllBytes(_data.File("letters.ttf"), MakeFont("Letra"));
        Assert.True(await localization.DownloadFontsForLanguage("ja"));
        await localization.LoadFontsForActiveLanguage();

        // Loading puts the font into the "fonts:Language" collection, where it is found by the
        // family name written inside the file, not by the file's name.
        Assert.True(FontManager.Current.TryGetGlyphTypeface(new("fonts:Language#Letra"), out var font));
        Assert.Equal("Letra", font.FamilyName);
    }

    /// <summary>
    /// The server's en_US is taken in either case, but a bare code must be in small letters.
    /// Whatever is not understood, null included, gives an empty string.
    /// </summary>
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
    [InlineData("en", "07/03", "12,500")]
    [InlineData("de", "07.03.", "12.500")]
    public void Days_and_amounts_are_written_as_the_language_does(string language, string day, string amount)
    {
        Terms.Begin(language);
        Assert.Equal((day, amount), (DataUtil.ToDayText(new(2026, 3, 7)), DataUtil.ToAmountText(12_500)));
    }

    /// <summary>
    /// Signs and spaces have no direction of their own, so a line from right to left could show "2
    /// / 10" as "10 / 2" or move the plus behind its number. KeepOrder has to prevent that without
    /// breaking up the kept part.
    /// </summary>
    [AvaloniaTheory]
    [InlineData("+5", "+5")]
    [InlineData("2 / 10", "2 / 10")]
    [InlineData("Harbour Gulls!", "Harbour Gulls!")]
    [InlineData("هدف 2 / 10", "2 / 10")]
    [InlineData("هدف +15%", "+15%")]
    [InlineData("فريق 70-79.", "70-79")]
    [InlineData("ضد 1860 United", "1860 United")]
    public void In_a_line_from_right_to_left_numbers_and_names_keep_their_order(string text, string kept)
    {
        var shown = RightToLeft.KeepOrder(text);
        using var layout = new TextLayout(shown, new(GameFonts.ThemeAnd()), 40, null, flowDirection: FlowDirection.RightToLeft);

        // Takes the left edge of each letter as laid out. The start is searched in the result of
        // KeepOrder, where the part may stand at another index than in the input.
        var places = Enumerable.Range(shown.IndexOf(kept, StringComparison.Ordinal), kept.Length).Select(letter => layout.HitTestTextRange(letter, 1).First().X).ToList();

        // Equal to its own sorted copy means that the letters run from left to right.
        Assert.Equal(places.Order(), places);
    }

    [AvaloniaFact]
    public async Task A_label_shows_its_new_term_also_where_the_first_was_put_in_order()
    {
        Terms.Begin("ar");
        // While this watch lives, the label's text may differ from the term's by marks for the
        // order, hence Plain in the comparison below.
        using var mirroring = RightToLeft.Watch();
        var label = new TextBlock();
        label.Bind(TextBlock.TextProperty, Terms.Live("Common/Play"));

        // The label begins with a binding to Common/Play, and the second round returns to that
        // term, so a SetTerm that took the text for unchanged would show up.
        foreach (var term in new[] { "Leagues/BTN/Resume", "Common/Play", "Leagues/BTN/UpdateSquad" })
        {
            label.SetTerm(term);
            Assert.Equal(Terms.Get(term), RightToLeft.Plain(label.Text));
        }
        // German needs no marks, so here the text must match without Plain.
        await Terms.ChangeLanguageAsync("de");
        Assert.Equal(Terms.Get("Leagues/BTN/UpdateSquad"), label.Text);
    }

    /// <summary>
    /// A name without a term comes back as it is; an empty one gives null.
    /// </summary>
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
        var assets = new RemoteAssetManager(client, cache, new(client, cache, dialog, frames), _data, new(1, new()), new(frames), dialog, new(), frames);
        // An empty machine name makes the invariant culture. Machine fonts are off, so that
        // installed Japanese fonts cannot change the result, and the first callback fails the test
        // if anything calls it.
        var options = new GameOptions(_data, () => throw new NotSupportedException(), () => { }) { Culture = new(machine), UsesMachineFonts = false };
        return new(new PreferenceStore(_data.File("preferences.json")), _catalogue, assets, options, new GameStage());
    }

    /// <summary>The theme's font under another name of five letters.</summary>
    static byte[] MakeFont(string name)
    {
        using var source = AssetLoader.Open(new("avares://Avalonia.Fonts.Inter/Assets/Inter-Regular.ttf"));
        using var font = new MemoryStream();
        source.CopyTo(font);
        // Latin-1 maps each byte to one character and back without loss, so the binary file can be
        // searched like text.
        var content = Encoding.Latin1.GetString(font.ToArray());
        string Wide(string text) => Encoding.Latin1.GetString(Encoding.BigEndianUnicode.GetBytes(text));
        // The name is replaced both in two-byte and in one-byte letters. A name of another length
        // would shift the tables behind it and spoil the offsets in the font.
        return Encoding.Latin1.GetBytes(content.Replace(Wide("Inter"), Wide(name)).Replace("Inter", name));
    }
}
