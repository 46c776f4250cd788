/*
 * Checks that what the player does is recorded only as far as he has consented. Each test starts a
 * journey with the question open or already answered, plays, and reads the records back through
 * player.Records and RecordNames or straight from the folder. Tests that span a restart create the
 * folder themselves, start two journeys in it one after the other and delete it at the end. The
 * first journey must be disposed before the second opens the same files.
 */
using Avalonia.Controls;
using Avalonia.Headless.XUnit;
using Avalonia.Input;
using Velmora.Server.Matches.Engine;

namespace Velmora.Tests;

public class ConsentJourneys
{
    /// <summary>
    /// Looked up at each use, so it follows the language that the running journey has set.
    /// </summary>
    static string Question => Terms.Get("Popups/Consent_Title");

    [AvaloniaTheory]
    [InlineData(true)]
    [InlineData(false)]
    public async Task A_match_a_pack_and_an_upgrade_are_recorded_in_order_with_consent_and_nowhere_without(bool isAllowed)
    {
        // With consent null the question is still open at the start. The welcome pack is switched
        // on because TakePack below needs one to open.
        await using var player = Journey.Start(consent: null, prepare: server => server.Switches.WelcomePack = true);
        await player.Find<SignupView>();
        await player.See(Question);
        await player.Pass(1);
        // Enter must not answer the question by accident: it stays on the screen and the service
        // goes on waiting.
        await player.Keys(Key.Enter);
        Assert.True(player.Sees(Question) && player.Get<DynamicFtueService>().WaitingForGdpr);
        await player.Press(Terms.Get(isAllowed ? "Popups/Consent_Yes" : "Popups/Consent_No"));
        Assert.False(player.Get<DynamicFtueService>().WaitingForGdpr);

        await player.SignIn();
        await player.TakePack();
        await player.TrainEleven();
        await player.Press("Training");
        await player.Press("Upgrade");
        await CardInspectorJourneys.WatchUpgrade(player);
        player.Arrange([new(MomentKind.Goal)], []);
        await player.StartMatch();
        await player.FinishMatch();

        var records = await player.Records();
        // The log follows the answer too: this entry must be there with consent and missing
        // without it.
        Assert.Equal(isAllowed, File.ReadAllText(Path.Combine(player.Folder, "Resource", "Log", "Application.log")).Contains("[Performance Monitor] RemoteServicesConfig"));
        if (!isAllowed)
        {
            // Without consent the folder for records must not even be created, and the time of the
            // first start is not kept in the game state either.
            Assert.False(Directory.Exists(Path.Combine(player.Folder, "analytics")));
            Assert.Null((await player.While(player.Get<ClientGameStateService>().GetClientGameState()))!.TimeFirstOpen);
            return;
        }
        string[] deeds =
        [
            "app-pennant-open", "app-pennant-open-loadFinish", "ftue-pennant-playAsGuest", "login-app-loginAttempt", "play-pennant-view", "training-view",
            "upgrades-training-upgradeCard", "match-pennant-playMatch", "match-pennant-loadScreen-matchFound", "match-pennant-matchStart", "match-pennant-halftime",
            "match-pennant-halftime-action", "match-pennant-matchEnd",
        ];
        // Records outside the list are dropped and the rest keep their order. A deed that is
        // missing, recorded twice or out of turn therefore fails the comparison.
        Assert.Equal(deeds, (await player.RecordNames()).Where(deeds.Contains));
        Assert.Contains(records, record => (string?)record["props"]!["rewardsList"]?[0]?["RewardType"] == "CARD_PACK");
        Assert.Equal("win", (string?)records.Single(record => (string?)record["name"] == "match-pennant-matchEnd")["props"]!["userOutcome"]);
        Assert.Contains("upgrades-training-upgradeCard", await player.RecordNames("attribution"));
    }

    [AvaloniaTheory]
    [InlineData("en")]
    [InlineData("de")]
    public async Task Late_consent_delivers_what_has_waited_and_a_withdrawn_one_holds_also_after_sign_out_and_restart(string language)
    {
        var folder = Directory.CreateTempSubdirectory("velmora-");
        int kept;
        await using (var player = Journey.Start(folder.FullName, "Choices", language, consent: null))
        {
            await player.See(Question);
            await player.Pass(1);
            player.Picture("question", large: true);
            await player.Keys(Key.Escape);
            await player.SignIn();
            await player.OpenSettings();
            await Switch(player, "Play");
            var names = await player.RecordNames();
            // The first name dates from before consent was given, so what had waited was delivered
            // and not dropped. The last is the visit to the settings, where the switch is.
            Assert.Equal(("app-pennant-open", "settings-pennant-view"), (names[0], names[^1]));
            // Consent to one purpose opens its own file and no other.
            Assert.Equal(["product.jsonl"], Directory.GetFiles(Path.Combine(folder.FullName, "analytics")).Select(Path.GetFileName));

            // Pressing Play again withdraws it, while Faults is granted in the same visit.
            await Switch(player, "Play", "Faults");
            // The names were read before the withdrawal. After signing out, restarting and signing
            // in again, the count must still be this one.
            kept = names.Count;
            player.Get<Bus>().Publish(new LogOutEvent());
            await player.Find<SignupView>();
        }
        await using (var player = Journey.Start(folder.FullName, "Choices", language, consent: null))
        {
            await player.SignIn();
            Assert.Equal(kept, (await player.Records()).Count);
            Assert.NotEmpty(await player.Records("crashes"));
        }
        folder.Delete(recursive: true);

        // Each row is a toggle, so the same call grants or withdraws. The last check makes sure
        // that Escape closed the privacy page alone and left the settings open.
        static async Task Switch(Journey player, params string[] rows)
        {
            await player.Press("PrivacySettings");
            foreach (var row in rows) await player.PressByKeys(row);
            await player.Pass(0.5);
            player.Picture(rows[^1]);
            await player.Keys(Key.Escape);
            await player.Pass(0.1);
            Assert.Equal(EGameState.Settings, player.State);
        }
    }

    [AvaloniaFact]
    public async Task A_season_begun_at_home_is_recorded_as_such_and_so_is_the_next_load_of_home()
    {
        await using var player = Journey.Start(consent: true);
        await player.SignIn();
        await player.SkipToMatch(9, points: 6);
        // prestige, which ends the time of a beginner, comes with points
        player.Arrange([new(MomentKind.Goal)], []);
        await player.Press("PlayLeague");
        await player.See("Winnie Ashdown");
        for (var page = 0; page < 6; page++) await player.Press("Next");
        await player.Find<QuickMatchView>();
        await player.HurrySeasonUntil(() => player.Get<PlayerManager>().IsFtueCompletedHere, "leave the beginners behind");
        await player.While(player.Go(EGameState.MainMenu));

        var records = await player.Records();
        // Single also fails if the match was recorded twice.
        Assert.Equal("MainMenu", (string?)records.Single(record => (string?)record["name"] == "match-pennant-playMatch")["props"]!["Location"]);
        Assert.Single(await player.RecordNames(), "app-pennant-homepage-loadFinish");
    }

    [AvaloniaFact]
    public async Task Answers_that_cannot_be_read_open_no_sink_and_the_next_start_asks_again()
    {
        var folder = Directory.CreateTempSubdirectory("velmora-");
        // Broken JSON is written before the game starts, so the consent service meets it on its
        // first read.
        new PreferenceStore(Path.Combine(folder.FullName, "preferences.json")).Set(ConsentService.AnswersKey, "{yes");
        await using (var player = Journey.Start(folder.FullName, consent: null))
        {
            player.ExpectError("ConsentKit :: Initialization failed.");
            await player.SignIn();
            Assert.Empty(await player.Records());
        }
        // The question must come again: answers that cannot be read count neither as a yes nor as
        // a no.
        await using (var player = Journey.Start(folder.FullName, consent: null)) await player.Find<TextBlock>(text => text.Text == Question);
        folder.Delete(recursive: true);
    }
}
