/*
 * Drives the settings screen, and the sign-in, language, code and account steps reached from it,
 * through Avalonia's headless test platform. Each test starts its own Journey, signs in and
 * presses controls by label or name, then checks what can be seen, what is stored or how the stage
 * is moved. Awaited steps such as See, NoLongerSee and Until bring the screen to a known state,
 * and only then do Sees, IsOn and Read take their single look. Several tests set
 * Server.Switches.Silent to play a server that gives no answer, and set it back before the next
 * step that needs one. Only the restart test shares state between two journeys, through a folder.
 */
using Avalonia.Controls;
using Avalonia.Headless.XUnit;
using Avalonia.Input;
using Avalonia.Input.Platform;
using Newtonsoft.Json;

namespace Velmora.Tests;

public class SettingsJourneys
{
    [AvaloniaFact]
    public async Task Escape_takes_back_one_step_at_a_time()
    {
        // Escape is tried at two depths: once on the menu behind "More", then twice from the
        // language list. The first of those two must land on settings, which "Privacy policy"
        // proves, and only the second on home. An Escape that closed everything at once would fail
        // at that middle check.
        await using var player = Journey.Start();
        await player.SignIn();
        await player.Press("More");
        await player.See("Friends");
        player.Key(Key.Escape);
        await player.NoLongerSee("Friends");

        await player.OpenSettings();
        await player.Press("Languages");
        await player.See("Deutsch");
        player.Key(Key.Escape);
        await player.NoLongerSee("Deutsch");
        await player.See("Privacy policy");
        player.Key(Key.Escape);
        await player.SeeHome();
    }

    [AvaloniaFact]
    public async Task The_server_also_hears_of_a_language_that_a_guest_chooses_on_the_sign_in_screen()
    {
        await using var player = Journey.Start();
        await player.SignIn();
        await player.OpenSettings();
        await player.Press("Login");
        await player.See("Sign in");

        // Here the choice takes effect without the "Change" confirmation that the settings screen
        // asks for.
        await player.Press("Languages");
        await player.Press("Deutsch");

        // Stored is asked repeatedly because the choice reaches the server some time after the
        // press; a single look could come too early.
        await player.Until(() => player.Stored.Language == "de", "be spoken to in German");
        await player.See("Deutsch");
    }

    [AvaloniaFact]
    public async Task A_player_changes_the_language_and_every_text_follows()
    {
        await using var player = Journey.Start();
        await player.SignIn();
        await player.OpenSettings();
        await player.See("Terms of service");
        await player.Pass(1);
        player.Picture(large: true);
        // Taken before the switch, as the list of English texts that must be gone afterwards.
        var english = player.Read();

        await player.Press("Languages");
        player.Picture("languages", large: true);
        await player.Press("Deutsch");
        player.Picture("question");
        // Cancel must leave the language list open, since "Deutsch" is pressed again straight
        // after it.
        await player.Press("Cancel");
        await player.Press("Deutsch");
        await player.Press("Change");
        await player.See("Nutzungsbedingungen");
        await player.NoLongerSee("Schließen");
        player.Picture(large: true);

        var (en, de) = (Words("en"), Words("de"));
        // Keeps the terms whose English text was on screen and whose German text differs. A word
        // spelled alike in both languages may rightly stay, so it would raise a false alarm below.
        var terms = en.Keys.Where(term => english.Contains(en[term]) && en[term] != de[term]).ToList();
        // Without this floor, an empty list of terms would let the next check pass without
        // comparing anything.
        Assert.True(terms.Count > 5);
        Assert.Empty(player.Read().Intersect(terms.Select(term => en[term])));

        await player.Press("Back");
        await player.SeeHome();
    }

    [AvaloniaFact]
    public async Task A_code_gives_its_reward_once()
    {
        await using var player = Journey.Start();
        await player.SignIn();
        await player.See("1,000");
        await player.OpenSettings();
        await player.Press("Redeem");

        // The order matters. The misspelt code is unknown, the lower-case one pays 500, and the
        // same code in capitals then counts as used, which shows that case makes no difference.
        // The last one is known but expired.
        foreach (var (code, answer) in new[] { ("FIRSTWHISTEL", "We don't know this code"), ("firstwhistle", "+ 500"), ("FIRSTWHISTLE", "has been used"), ("LASTSUMMER", "has expired") })
        {
            await player.Write("Code", code);
            await player.Press("RedeemCode");
            await player.See(answer);
            player.Picture(code);
            // Only the paid code brings up the reward screen, which has to be left before the next
            // code can be written.
            if (!player.Sees("Well earned")) continue;
            await player.Press("Continue");
            await player.See("Code accepted");
        }
        player.Server!.Switches.Silent = true;
        // The field still holds the last code, so this press sends a request that gets no answer.
        await player.Press("RedeemCode");
        await player.See("server doesn't answer");
        player.Server.Switches.Silent = false;

        await player.Press("Close");
        await player.Press("Back");
        // 1,000 at the start plus one reward of 500. Had the repeated code paid as well, this
        // would be 2,000.
        await player.See("1,500");
    }

    [AvaloniaFact]
    public async Task Sound_stays_off_over_a_restart()
    {
        var folder = Directory.CreateTempSubdirectory("velmora-").FullName;
        // The block disposes the first player before the second one starts on the same folder.
        await using (var player = Journey.Start(folder))
        {
            await player.SignIn();
            await player.OpenSettings();
            await player.See("Music");
            Assert.True(player.IsOn("Sound"));
            await player.Press("Sound");
        }
        await using (var player = Journey.Start(folder, "Sound_after_a_restart"))
        {
            // No sign-in this time: the folder carries the session over as well as the switch.
            await player.OpenSettings();
            await player.See("Music");
            Assert.False(player.IsOn("Sound"));
            // Music was left alone, so it shows that the two switches are stored separately.
            Assert.True(player.IsOn("Music"));
            player.Picture();
        }
        Directory.Delete(folder, recursive: true);
    }

    [AvaloniaFact]
    public async Task Vibration_nudges_the_stage_from_the_moment_it_is_switched_on()
    {
        await using var player = Journey.Start();
        await player.SignIn();
        await player.OpenSettings();
        await player.See("Vibration");
        Assert.False(player.IsOn("Haptics"));

        await player.Press("Haptics");
        // Switching it on is itself a press that nudges, so the stage is already displaced here
        // and must be back at rest 0.2 later.
        Assert.NotEqual(0, Nudge());
        await player.Pass(0.2);
        Assert.Equal(0, Nudge());

        await player.Press("Use e-mail");
        Assert.NotEqual(0, Nudge());

        // M32 is the vertical offset of the transform matrix; a stage without a transform counts
        // as 0, at rest.
        double Nudge() => player.Stage.FindControl<Control>("Stage")!.RenderTransform?.Value.M32 ?? 0;
    }

    [AvaloniaFact]
    public async Task The_way_to_delete_the_club_leads_to_the_servers_page_or_says_that_it_failed()
    {
        await using var player = Journey.Start();
        await player.SignIn();
        await player.OpenSettings();

        player.Server!.Switches.Silent = true;
        await player.Press("Delete your club");
        await player.See("That didn't work");
        player.Server.Switches.Silent = false;

        // a journey has no browser; the log tells the page, without its ticket
        player.ExpectError($"{player.Server.Address}/account/delete can't be opened");
        await player.Press("Delete your club");
        await player.See("The browser didn't open");
        player.Picture();
        await player.Press("Copy");
        // Compares only up to the question mark, because the rest of the copied address differs
        // from run to run.
        Assert.StartsWith($"{player.Server.Address}/account/delete?", await TopLevel.GetTopLevel(player.Stage)!.Clipboard!.TryGetTextAsync());
    }

    [AvaloniaTheory]
    [InlineData("en")]
    [InlineData("de")]
    public async Task Help_has_a_dot_until_the_answer_is_read_and_the_privacy_choices_open(string language)
    {
        await using var player = Journey.Start(language: language);
        await player.SignIn();
        var support = player.Get<SupportSdkEventsListener>();
        support.ReportUnread(1);
        await player.OpenSettings();
        await player.Until(HasDot, "see the dot");
        await player.Pass(0.5);
        player.Picture(large: true);
        support.ReportOpened();
        // Checked without waiting: the open screen has to follow the listener's reports at once,
        // in both directions.
        Assert.False(HasDot());
        support.ReportUnread(2);
        Assert.True(HasDot());

        await player.PressByKeys("PrivacySettings");
        // Looked up by key, so the same line expects the right text in both languages.
        await player.See(Terms.Get("SettingsMenu/ConsentSettings_Desc"));
        player.Picture();

        bool HasDot() => player.Seen<Border>().Any(dot => dot.Name == "HelpAndSupportNotification");
    }

    [AvaloniaTheory]
    [InlineData(false)]
    [InlineData(true)]
    public async Task Who_has_deleted_his_club_in_the_browser_can_begin_anew(bool isConnectionLost)
    {
        await using var player = Journey.Start();
        await player.SignIn();
        await player.OpenSettings();
        // The address is fetched while the club still exists and the server answers.
        var page = await player.While(player.Get<QueryManager>().Send(new GetAccountDeletionUrlQuery()));
        using var browser = new HttpClient();
        player.Server!.Switches.Silent = isConnectionLost;
        // Waits until the player has noticed the silence; switching it off sooner could leave no
        // lost connection to test.
        if (isConnectionLost) await player.See("No connection");
        player.Server.Switches.Silent = false;
        (await browser.PostAsync(page.Data, null)).EnsureSuccessStatusCode();

        await player.Pass(2);

        // home asks for what is gone, or the start does
        await player.Press(isConnectionLost ? "Ok" : "Back");

        // Succeeds only if the player has been led back to the sign-in screen.
        await player.SignIn();
    }

    [AvaloniaFact]
    public async Task A_guest_takes_an_account_and_signs_out()
    {
        await using var player = Journey.Start();
        await player.SignIn();
        await player.OpenSettings();
        await player.See("An e-mail keeps your club safe");
        // The name is the text read just before this sentence: if the sentence is at index 7, the
        // name is at 6. IndexOf needs the whole sentence, whereas See is content with a part of
        // it.
        var name = player.Read()[player.Read().IndexOf("An e-mail keeps your club safe on every device.") - 1];
        using var browser = new HttpClient();
        var account = new FormUrlEncodedContent(new Dictionary<string, string> { ["email"] = "keeper@game.test", ["password"] = "three sticks" });
        (await browser.PostAsync(player.Server!.Address + "/account/create", account)).EnsureSuccessStatusCode();

        await player.Press("Use e-mail");
        await player.Write("Email", "keeper@game.test");
        await player.Write("Password", "three sticks");
        await player.Press("Sign in");
        await player.SeeHome();
        await player.OpenSettings();
        await player.See("keeper@game.test");
        // The guest's name is still there under the account, so the club was kept and not replaced
        // by a new one.
        await player.See(name);
        player.Picture(large: true);

        await player.Press("Sign out");
        await player.See("Your club stays safe");
        player.Picture("question");
        await player.Press("Confirm");
        await player.See("Play as guest");
        Assert.False(player.Sees(name));
    }

    [AvaloniaFact]
    public async Task No_tab_bar_lies_over_the_settings_that_are_opened_from_the_training()
    {
        await using var player = Journey.Start();
        await player.SignIn();
        await player.Press("Training");
        // Goes to settings directly from the training, without passing through home.
        await player.While(player.Go(EGameState.Settings));
        await player.See("Language");
        // Gives a tab bar that appears late the time to show up before its absence is checked.
        await player.Pass(1);

        Assert.False(player.Sees("Shop"));
    }

    /// <summary>
    /// Reads the texts from the game's own content folder, so the language test follows changes in
    /// wording without being edited.
    /// </summary>
    static Dictionary<string, string> Words(string language) =>
        JsonConvert.DeserializeObject<Dictionary<string, string>>(File.ReadAllText(Path.Combine(Engine.DataFolder.Content, "texts", language + ".json")))!;
}
