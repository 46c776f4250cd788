/*
 * Plays sessions of the game in a headless window to check languages that need a font of their
 * own, and the mirrored Arabic stage. Each test first calls a guard in LanguageJourneys for the
 * texts or font it relies on. The journeys then open or close the two font sources, machineFonts
 * on the game's side and SharesMachineFonts on the server's, and act as a player would. Results
 * are read from Terms.Language, from the requests counted on player.Line and from the controls on
 * the stage. Where a font must outlast a session, two journeys run one after the other on the same
 * folder.
 */
using Avalonia;
using Avalonia.Controls;
using Avalonia.Headless.XUnit;
using Avalonia.Input;
using Avalonia.Media;

namespace Velmora.Tests;

/// <summary>Languages with letters of their own: where their font comes from, and the mirrored stage.</summary>
public class ScriptJourneys
{
    [AvaloniaFact]
    public async Task Without_any_font_the_game_starts_in_English_and_the_picker_says_what_to_install()
    {
        LanguageJourneys.NeedTexts("ja");
        // Both sources are closed, so no font can arrive. The session asks for "ja" and still ends
        // in "en", before and after the player picks Japanese.
        await using var player = Journey.Start(language: "ja", machineFonts: false, configure: server => server with { SharesMachineFonts = false });
        await player.See("Play as guest");

        await player.Press("Languages");
        await player.Press("Japanese");

        await player.See("Install Noto Sans CJK JP");
        player.Picture();
        Assert.Equal("en", Terms.Language);
    }

    [AvaloniaFact]
    public async Task Without_room_for_a_font_the_player_keeps_his_language_and_hears_no_more_of_it()
    {
        LanguageJourneys.NeedTexts("ja");
        await using var player = Journey.Start(machineFonts: false);
        await player.See("Play as guest");
        // 1L << 50 is 1,125,899,906,842,624, far more than a disk has free, so the download must
        // be turned down for want of room before it begins.
        var font = new { bundleName = "Letters", hash = new string('0', 64), bundleSize = 1L << 50, retryCount = 0, labels = new[] { "font_ja" } };
        player.Line.Answer("catalogue.json", new { version = "1", bundles = new[] { font } });
        await player.Press("Languages");
        await player.Press("Japanese");
        await player.Press("Change");
        await player.See("Your disk is full");
        player.Picture("full");

        await player.Press("Not now");
        await player.Pass(1);

        player.Picture("kept");
        // The picker must still be open and usable after the refusal, and the empty list of toasts
        // shows that the failure is not reported a second time.
        Assert.True(player.CanPress("Japanese"));
        Assert.Empty(player.Seen<ToastNotifComponent>());
    }

    [AvaloniaTheory]
    [InlineData("de", true)]
    [InlineData("ja", false)]
    public async Task The_boot_screens_tips_wait_for_their_font(string code, bool showsTip)
    {
        LanguageJourneys.NeedTexts(code);
        await using var player = Journey.Start(language: code);
        // While the catalogue is held the boot screen stands still, so its tip can be looked for:
        // German shows one, Japanese none. The explicit Dispose below lets the boot go on, and the
        // using calls Dispose once more at the end, so the hold has to bear both.
        using var beforeFonts = player.Line.Hold("catalogue.json");
        await player.Until(() => player.Line.Count("catalogue.json") > 0, "ask for the catalogue");
        await player.Pass(0.1);

        Assert.Equal(showsTip, player.Seen<TextBlock>().Any(text => text.Name == "LoadingText"));
        beforeFonts.Dispose();
        await player.Until(() => player.CanPress("PlayAsGuest"), "see the first screen");
    }

    [AvaloniaTheory]
    [InlineData("ar", "Arabic", false)]
    [InlineData("ko", "Korean", true)]
    public async Task A_machine_without_the_font_gets_it_from_the_server_and_keeps_it(string code, string name, bool isInDataFolder)
    {
        LanguageJourneys.NeedFont(code);
        var folder = Directory.CreateTempSubdirectory("velmora-").FullName;
        // Korean runs with sharing off and its font copied to server/fonts/ko.otf, so that folder
        // has to supply it. Arabic runs with an empty folder and sharing on, so the server has to
        // take it from the machine.
        if (isInDataFolder)
            File.WriteAllBytes(Path.Combine(Directory.CreateDirectory(Path.Combine(folder, "server", "fonts")).FullName, $"{code}.otf"), Art.Fonts.Read(Art.Fonts.FindOnMachine(code)!)!);
        await using (var player = Start())
        {
            await player.Press("Languages");
            await player.Press(name);
            await player.See(" MB");
            await player.Press("Change");
            await player.Until(() => Terms.Language == code, "read the language", seconds: 60);
        }

        // The first session is disposed before this one opens the same folder. No language is
        // passed here, so the code must come from what was kept, and a count of 0 for "font_"
        // shows that the font was not fetched again.
        await using (var again = Start())
        {
            await again.Until(() => again.CanPress("PlayAsGuest"), "see the first screen");
            again.Picture(code);
            Assert.Equal((code, 0), (Terms.Language, again.Line.Count("font_")));
            Assert.Contains("fonts:Language", again.Get<LocalizationService>().Font.Key!.ToString());
        }
        Directory.Delete(folder, recursive: true);

        Journey Start() => Journey.Start(folder, machineFonts: false, configure: server => server with { SharesMachineFonts = !isInDataFolder });
    }

    [AvaloniaFact]
    public void Japanese_does_not_make_do_with_a_Chinese_font()
    {
        LanguageJourneys.NeedFont("zh-CN");
        // One typeface is put to both scripts. The first answer, true, proves that the font is
        // good for Chinese, so the false for Japanese cannot come from a typeface that suits
        // nothing.
        var chinese = SkiaSharp.SKFontManager.Default.MatchFamily(Art.Fonts.FindOnMachine("zh-CN"));

        Assert.Equal((true, false), (Art.Fonts.Scripts["zh-CN"].MakesDoWith(chinese), Art.Fonts.Scripts["ja"].MakesDoWith(chinese)));
    }

    [AvaloniaFact]
    public async Task Korean_lines_end_between_words()
    {
        LanguageJourneys.NeedFont("ko");
        await using var player = Journey.Start(language: "ko");
        await player.Until(() => player.CanPress("PlayAsGuest"), "see the first screen");
        var block = new TextBlock { Text = "선수들이 경기에서 XP를 얻으면 100포인트를 받아요.", FontSize = 40, FontFamily = player.Get<LocalizationService>().Font, TextWrapping = Avalonia.Media.TextWrapping.Wrap };

        // Tries 22 widths, from 260 to 680. At each one the character before a line's start must
        // be a space, since a break inside a word would leave a letter there. The count above 1
        // keeps the check from passing on a text that never wrapped.
        for (var width = 260; width < 700; width += 20)
        {
            block.Measure(new(width, 1000));
            Assert.True(block.TextLayout.TextLines.Count > 1);
            Assert.All(block.TextLayout.TextLines.Skip(1), line => Assert.Equal(' ', block.Text[line.FirstTextSourceIndex - 1]));
        }
    }

    [AvaloniaFact]
    public async Task Arabic_mirrors_the_screens_but_not_the_pitch_and_English_turns_them_back()
    {
        LanguageJourneys.NeedFont("ar");
        await using var player = Journey.Start(language: "ar");
        await player.SignIn();
        Assert.EndsWith(" 3", player.Get<PlayerManager>().GetTierName("Bronze", tierId: 4));
        await player.While(player.Go(EGameState.Squad));
        await player.Pass(0.5);
        var pitch = await player.Find<SquadPitchPanel>();
        Assert.Equal((true, false), (IsMirrored(await player.Find<TabBarView>()), IsMirrored(pitch)));
        Assert.DoesNotContain(player.Seen<Card2DComponent>(), IsMirrored);

        // Takes the row with the most cards, ordered from left to right, so that line[0] and
        // line[1] are neighbours. The goal is read before the drag, because the exchange changes
        // the targets.
        var line = pitch.Cards.GroupBy(card => card.Target.Y).MaxBy(row => row.Count())!.OrderBy(card => card.Target.X).ToList();
        var goal = line[1].Target;
        await player.Drag(line[0], line[1]);
        await player.Drop();
        await player.Until(() => line[0].Target == goal, "see the card in its new place");

        await player.While(player.Go(EGameState.SquadCollection));
        await player.Pass(0.5);
        // Home goes to the first card. In the mirrored grid the next card lies to its left, so
        // Left moves forward, and Enter then opens the second card, the one that has a "Previous".
        await player.Keys(Key.Down, Key.Home);
        var first = OnScreen(player.Focused!);
        await player.Keys(Key.Left);
        Assert.True(OnScreen(player.Focused!) < first);
        await player.Keys(Key.Enter);
        await player.Until(() => player.CanPress("Previous"), "look at the second card");
        Assert.True(OnScreen(await player.Find<Button>(one => one.Name == "Next")) < OnScreen(await player.Find<Button>(one => one.Name == "Previous")));
        await player.Keys(Key.Right);
        await player.Until(() => !player.CanPress("Previous"), "come back to the first card");
        await player.Keys(Key.Escape);
        await player.Press("Filter");
        await player.Pass(0.5);
        player.Picture("filter");
        await player.Keys(Key.Escape);

        await player.While(player.Go(EGameState.Settings));
        await player.Press("Languages");
        await player.Press("English");
        await player.Press(Terms.Get("Common/Change"));
        await player.See("Language");
        await player.Pass(0.5);
        player.Picture();
        Assert.DoesNotContain(player.Seen<Control>().Where(control => control is Button or TextBlock or PathIcon), IsMirrored);
        // A text block can keep its letters unmirrored and still flow from right to left, so the
        // transform alone would not catch one that was left behind.
        Assert.DoesNotContain(player.Seen<TextBlock>(), text => text.FlowDirection == FlowDirection.RightToLeft);

        // M11 is the horizontal scale from the visual to the stage, with its ancestors included.
        // One mirrored ancestor gives a negative value, and a second mirroring inside it turns it
        // positive again, as on the pitch.
        bool IsMirrored(Visual visual) => visual.TransformToVisual(player.Stage)!.Value.M11 < 0;

        double OnScreen(Visual visual) => visual.MiddleIn(player.Stage).X;
    }
}
