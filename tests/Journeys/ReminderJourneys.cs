/*
 * Tests of the reminders that appear in the tray while the game is minimised, and of the question
 * that asks leave for them. Time is moved on with Skip, and Minimise and ComeBack decide whether
 * it counts as absence. One test allows the reminders and restarts on the same folder; the other
 * declines and checks when it is asked again.
 */
using Avalonia.Headless.XUnit;

namespace Velmora.Tests;

public class ReminderJourneys
{
    [AvaloniaTheory]
    [InlineData("en")]
    [InlineData("de")]
    public async Task Who_allows_it_is_reminded_while_the_game_is_minimised_also_after_a_restart(string language)
    {
        var folder = Directory.CreateTempSubdirectory("velmora-").FullName;
        await using (var first = Journey.Start(folder, language: language))
        {
            first.Tray.IsBlocked = false;
            await first.SignIn();
            var reminders = first.Get<LocalNotificationsService>();
            reminders.ClaimDailyReward();
            // The same claim is made twice. Before the tutorial is complete it must not bring up
            // the question; after it, it must.
            Assert.Null(first.Get<NativeDialog>().Current.CurrentValue);
            await first.While(first.Get<PlayerManager>().SetFtueComplete());
            reminders.ClaimDailyReward();
            await first.See(Terms.Get("LocalNotifications/Permission_Title"));
            await first.Pass(0.5);
            first.Picture(large: true);
            await first.Press(Terms.Get("LocalNotifications/BTN/Allow"));

            first.Minimise();
            await first.Skip(TimeSpan.FromHours(11));
            first.ComeBack();
            await first.Skip(TimeSpan.FromDays(2));
            // Eleven hours away are too short for a reminder, and the two days after coming back
            // don't count as absence.
            Assert.Empty(first.Tray.Shown);
        }

        // The same folder again, and the question is not answered a second time: the permission
        // has to outlast the restart.
        await using var player = Journey.Start(folder, language: language);
        player.Tray.IsBlocked = false;
        await player.SeeHome();
        List<string?> opened = [];
        player.Get<Bus>().Subscribe<NotificationOpenedAnalyticEvent>(message => opened.Add(message.Text));
        player.Minimise();
        await player.Skip(TimeSpan.FromHours(23.5));
        // One reminder has come after 23.5 hours; with 12 more, 35.5 in all, the second has come
        // too.
        Assert.Single(player.Tray.Shown);
        await player.Skip(TimeSpan.FromHours(12));
        string[] texts = [Terms.Get("LocalNotifications/LocalReminderInactive12"), Terms.Get("LocalNotifications/LocalReminderInactive24")];
        Assert.Equal(texts, player.Tray.Shown.Select(shown => shown.Body));

        player.Tray.Press(player.Tray.Shown[1]);
        player.ComeBack();
        // Coming back twice must report the pressed reminder only once, and with the text of the
        // second.
        player.ComeBack();
        Assert.Equal([texts[1]], opened);
    }

    [AvaloniaFact]
    public async Task Who_says_no_gets_nothing_and_is_asked_only_once_more()
    {
        await using var player = Journey.Start();
        player.Tray.IsBlocked = false;
        await player.SignIn();
        var (reminders, dialogs) = (player.Get<LocalNotificationsService>(), player.Get<NativeDialog>());

        // An answer means that the question must appear at that number of seasons, null that it
        // must not. It comes at 5, stays away at 6, comes once more at 30, and is gone for good by
        // 60.
        foreach (var (seasons, answer) in new (int, string?)[] { (4, null), (5, "Not now"), (6, null), (30, "No, never"), (60, null) })
        {
            reminders.NewSeasonPlayedValidation(seasons);
            if (answer != null) await player.Press(answer);
            Assert.Null(dialogs.Current.CurrentValue);
        }
        player.Minimise();
        await player.Skip(TimeSpan.FromDays(2));

        Assert.Empty(player.Tray.Shown);
    }
}
