/*
 * Follows one support answer from the server's disk to the player's eyes and out again with his
 * account. The answer is a text file in the player's support folder, the dots in the game announce
 * it, and a plain HTTP client stands in for his browser. The steps build on each other: the dot
 * must survive a help page that was addressed but not fetched, and go once the page was fetched.
 */
using Avalonia.Controls;
using Avalonia.Headless.XUnit;

namespace Velmora.Tests;

public class SupportJourneys
{
    [AvaloniaFact]
    public async Task An_answer_has_a_dot_until_its_player_has_read_it()
    {
        await using var player = Journey.Start();
        await player.SignIn();
        await player.OpenSettings();
        var folder = Directory.CreateDirectory(Path.Combine(player.Folder, "server", "support", player.Stored.Id)).FullName;
        File.WriteAllText(Path.Combine(folder, "answer.txt"), "Your <gems> are back.");
        await player.Press("Back");
        await player.Until(() => HasDot("MoreNotification"), "hear of the answer");

        // a page that was never opened has shown nothing
        await OpenHelp();
        await player.Press("Back");
        await player.Until(() => HasDot("MoreNotification"), "hear of it again");

        var address = await OpenHelp();
        using var browser = new HttpClient();
        Assert.Contains("Your &lt;gems&gt; are back.", await browser.GetStringAsync(address));
        // One address shows the letter for a single fetch. A newly copied address shows it again
        // further down.
        Assert.DoesNotContain("gems&gt;", await browser.GetStringAsync(address));
        await player.Press("Back");
        await player.SeeHome();
        await player.Pass(1);
        Assert.False(HasDot("MoreNotification"));

        await player.OpenSettings();
        await player.Press("Help");
        Assert.Contains("<p class=\"letter\">Your", await browser.GetStringAsync(await player.CopyAddress()));
        await player.Press("DeleteAccount");
        // The empty POST to the deletion page's address is what removes the account, and its
        // support folder with it.
        await browser.PostAsync(await player.CopyAddress(), null);
        Assert.False(Directory.Exists(folder));

        bool HasDot(string name) => player.Seen<Border>().Any(dot => dot.Name == name);

        // Must start at home, and ends in the settings with the address copied, but not fetched.
        async Task<string> OpenHelp()
        {
            await player.OpenSettings();
            await player.Until(() => HasDot("HelpAndSupportNotification"), "see the dot");
            await player.Press("Help");
            var copied = await player.CopyAddress();
            Assert.False(HasDot("HelpAndSupportNotification"));
            return copied;
        }
    }
}
