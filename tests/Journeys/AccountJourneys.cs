/*
 * Plays sign-in, guest and account stories through the real screens, against a game server that
 * the test can silence or make fail. Journey.Start brings its own server, reached as
 * player.Server; tests that need to set the server up or keep it across several starts run
 * GameServer themselves and pass its address to StartAt. Where a story goes on after a restart,
 * the runs share one folder, and the earlier player is disposed before the next one starts. The
 * private SignIn and CreateAccount work with the constants below, while Journey's own SignIn is a
 * different way in.
 */
using System.Net.Http.Json;
using Avalonia.Headless.XUnit;
using Microsoft.Data.Sqlite;

namespace Velmora.Tests;

public class AccountJourneys
{
    const string Email = "keeper@game.test";
    const string Password = "three sticks";

    /// <summary>
    /// Three runs on one folder. The first leaves without pressing LetsPlay, so the second must
    /// show "This is you" again; once it is confirmed there, the third must go straight home with
    /// the chosen club name.
    /// </summary>
    [AvaloniaFact]
    public async Task A_guest_chooses_his_names_and_is_still_signed_in_the_next_day()
    {
        var folder = Directory.CreateTempSubdirectory("velmora-").FullName;
        // The block ends this run before the next one opens the same folder.
        await using (var player = Journey.Start(folder))
        {
            await player.Press("PlayAsGuest");
            await player.See("Play as a guest?");
            await player.Press("AsGuest");
            await player.See("This is you");
            await player.Pass(1);
            player.Picture(large: true);

            await player.Press("ChangeUsername");
            await player.Write("Field", "x");
            await player.Press("Save");
            await player.See("too short");
            await player.See("3 to 20 characters");
            player.Picture();
            await player.Write("Field", "Left Winger");
            await player.Press("Save");
            await player.See("Left Winger");

            await player.Press("ChangeClub");
            await player.See("3 to 20 characters");
            await player.Pass(0.5);
            player.Picture();
            await player.Press("Clear");
            // Type names no field, so this works only if Clear leaves the focus in the field it
            // has emptied.
            player.Type("The Woodwork");
            await player.Press("Save");
            await player.See("The Woodwork");
        }

        await using (var again = Journey.Start(folder, "A_guest_who_left_too_early"))
        {
            await again.See("This is you");
            again.Picture();
            await again.Press("LetsPlay");
            await again.SeeHome();
        }

        await using (var nextDay = Journey.Start(folder, "A_guest_the_next_day"))
        {
            await nextDay.SeeHome();
            await nextDay.See("The Woodwork");
            nextDay.Picture();
        }
        Directory.Delete(folder, recursive: true);
    }

    /// <summary>
    /// The second Enter comes 0.05 s after the first, with motion on, so it may fall while the
    /// question is still leaving. It must neither ask again nor leave the question lying over the
    /// next screen.
    /// </summary>
    [AvaloniaFact]
    public async Task A_guest_who_answers_twice_is_asked_once()
    {
        await using var player = Journey.Start(motion: true);
        await player.Press("PlayAsGuest");
        await player.See("Play as a guest?");
        await player.Pass(0.5);
        player.Key(Avalonia.Input.Key.Enter);
        await player.Pass(0.05);
        player.Key(Avalonia.Input.Key.Enter);
        await player.See("This is you");
        await player.Pass(0.5);
        Assert.False(player.Sees("Play as a guest?"), "the question lies over the next screen");
    }

    /// <summary>
    /// Goes through the ways to fail in turn: empty fields, a wrong password, a server that fails.
    /// The same form must stay usable after each of them, until the right password leads home.
    /// </summary>
    [AvaloniaFact]
    public async Task A_player_with_an_account_reads_what_is_wrong_until_he_is_signed_in()
    {
        await using var player = Journey.Start();
        await player.See("Sign in");
        await CreateAccount(player);

        await player.Press("SignIn");
        await player.See("Fill in both fields");
        player.Picture("empty");

        await player.Write("Email", Email);
        // The password is still empty here, so Enter may at most complain. The second that follows
        // gives a wrongly opened guest question time to appear.
        player.Key(Avalonia.Input.Key.Enter);
        await player.Pass(1);
        Assert.False(player.Sees("Play as a guest?"), "Enter in a field has also pressed the main button");

        await player.Write("Password", "guessed");
        await player.Press("SignIn");
        await player.See("Check your details");
        player.Picture("refused");

        // Set only now, so that the failures hit the sign-in and not the requests before it. The
        // next press succeeds without another switch, so a single press has to use up all three
        // failures before the player is told.
        player.Server!.Switches.FailNext(3);
        await player.Write("Password", Password);
        await player.Press("SignIn");
        // Taken right after the press, before any answer is awaited, to catch the form while it is
        // working.
        player.Picture("busy");
        await player.See("doesn't answer");
        player.Picture("unreachable");

        await player.Press("SignIn");
        await player.Press("LetsPlay");
        await player.SeeHome();
    }

    /// <summary>
    /// The server outlives both players and the folder is shared, so the second start finds a
    /// player who is already signed in and has only the connection to wait for.
    /// </summary>
    [AvaloniaFact]
    public async Task The_server_is_gone_at_the_start_and_the_game_goes_on_when_it_is_back()
    {
        var folder = Directory.CreateTempSubdirectory("velmora-").FullName;
        await using var server = await Server.GameServer.StartAsync(new(Path.Combine(folder, "server")));
        server.GreetNobody();
        await using (var player = Journey.StartAt(() => Task.FromResult(new Uri(server.Address)), folder)) await player.SignIn();

        server.Switches.Silent = true;
        await using var again = Journey.StartAt(() => Task.FromResult(new Uri(server.Address)), folder);
        await again.See("No connection");
        server.Switches.Silent = false;
        await again.Press("Ok");
        await again.SeeHome();
        Directory.Delete(folder, recursive: true);
    }

    [AvaloniaFact]
    public async Task A_connection_that_is_lost_at_home_comes_back()
    {
        await using var player = Journey.Start();
        await player.SignIn();
        player.Server!.Switches.Silent = true;
        await player.See("No connection");
        // OK while the server is still silent must bring the notice back rather than let the
        // player through.
        await player.Press("Ok");
        await player.See("No connection");

        // a question that was asked before OK finds no answer afterwards
        var asked = player.Line.Count("alive");
        player.Line.Slow(60, "alive", times: 1);
        // The count goes up once the slowed question is on its way. Only then may the server come
        // back, or the question would not belong to the time before OK.
        await player.Until(() => player.Line.Count("alive") > asked, "be looked for");
        player.Server.Switches.Silent = false;
        player.Line.Slow(0.2);
        await player.Press("Ok");
        await player.See("One moment");
        await player.SeeHome();
        // Being home once proves little, since a late failure could still bring the notice back.
        // So six more seconds pass before the check.
        await player.Pass(6);
        Assert.False(player.Sees("No connection"));
    }

    /// <summary>
    /// The guest's club must move into the account at sign-in, stay there through a change of
    /// account, and not be shown to the other player.
    /// </summary>
    [AvaloniaFact]
    public async Task A_guest_takes_his_club_to_an_account_and_back_from_another_player()
    {
        await using var player = Journey.Start();
        await player.Press("PlayAsGuest");
        await player.Press("AsGuest");
        await player.Press("ChangeClub");
        await player.Write("Field", "The Woodwork");
        await player.Press("Save");
        await player.Press("LetsPlay");
        await CreateAccount(player);

        await player.OpenSettings();
        await player.Press("Login");
        await player.See("Sign in");
        await player.Pass(0.5);
        player.Picture("link", large: true);
        await player.Press("Back");
        await player.Press("Login");
        // The first sign-in ends in "doesn't answer", and pressing again must still lead home with
        // the guest's club. A repeated sign-in may therefore not lose what the guest had.
        player.Server!.Switches.LoseNextAnswers(3);
        await SignIn(player);
        await player.See("doesn't answer");
        await player.Press("SignIn");
        await player.SeeHome();
        Assert.True(player.Sees("The Woodwork"));

        const string other = "striker@game.test";
        await CreateAccount(player, other);
        // The other account comes first because Email is signed in at this point. For other the
        // comparison is false and the club must be absent; for Email it is true and the club must
        // be back.
        foreach (var email in new[] { other, Email })
        {
            await player.OpenSettings();
            await player.Press("Logout");
            await player.Press("Sign out");
            await SignIn(player, email);
            await player.SeeHome();
            Assert.Equal(email == Email, player.Sees("The Woodwork"));
        }
    }

    [AvaloniaFact]
    public async Task A_guest_who_can_not_begin_is_told_and_tries_again()
    {
        await using var player = Journey.Start();
        await player.See("Play as guest");
        // Set after the first screen has come, so the failures fall on the start of the guest and
        // not on the start of the game.
        player.Server!.Switches.FailNext(3);
        await player.Press("PlayAsGuest");
        await player.Press("AsGuest");
        await player.See("We couldn't start your club");
        await player.Pass(0.5);
        player.Picture(large: true);
        await player.SignIn();
    }

    /// <summary>
    /// Losing the connection and getting it back must not become a way around the update: after OK
    /// the same screen has to be there again.
    /// </summary>
    [AvaloniaFact]
    public async Task An_old_version_leads_to_the_new_one_and_nowhere_else()
    {
        var folder = Directory.CreateTempSubdirectory("velmora-").FullName;
        await using var server = await Server.GameServer.StartAsync(new(folder));
        server.GreetNobody();
        server.Switches.MustUpdate = true;
        await using var player = Journey.StartAt(() => Task.FromResult(new Uri(server.Address)));
        await player.See("Time for an update");
        await player.Pass(0.5);
        player.Picture();

        server.Switches.Silent = true;
        await player.See("No connection");
        server.Switches.Silent = false;
        await player.Pass(2);
        await player.Press("Ok");
        await player.Pass(3);
        Assert.True(player.Sees("Time for an update"));
    }

    /// <summary>
    /// Raises the version in the stored players between two runs, which makes the running game the
    /// older one. The guest is refused, but his identity must survive: once the version is lowered
    /// again, the same Id comes home.
    /// </summary>
    [AvaloniaFact]
    public async Task A_guest_whom_a_newer_version_has_stored_is_told_and_keeps_his_key()
    {
        var folder = Directory.CreateTempSubdirectory("velmora-").FullName;
        string guest;
        await using (var first = Journey.Start(folder))
        {
            await first.SignIn();
            guest = first.Stored.Id;
        }
        MoveVersion(by: 1);

        await using (var older = Journey.Start(folder, language: "de"))
        {
            await older.See("Dein Club braucht ein Update");
            older.Picture();
            await older.Press("OK");
            // Asking for a new guest must end at the same message. A fresh guest here would
            // replace the stored key and fail the comparison of Ids at the end.
            await older.Press("PlayAsGuest");
            await older.Press("AsGuest");
            await older.See("Dein Club braucht ein Update");
        }
        MoveVersion(by: -1);

        await using var updated = Journey.Start(folder);
        await updated.Until(() => updated.Seen<HomeView>().Any(home => home.IsOpen), "come home");
        Assert.Equal(guest, updated.Stored.Id);

        // Adds to the Version of every stored player, so +1 and then -1 restores the old number.
        // Call it only between runs, while no server has the database open.
        void MoveVersion(int by)
        {
            // Without pooling the file is let go as soon as the connection is disposed, so the
            // next server can open it.
            using var data = new SqliteConnection($"Data Source={Path.Combine(folder, "server", "players.db")};Pooling=false");
            data.Open();
            using var change = new SqliteCommand(
                $"update players set document = cast(json_set(cast(document as text), '$.Version', (cast(document as text) ->> 'Version') + {by}) as blob)", data);
            change.ExecuteNonQuery();
        }
    }

    /// <summary>
    /// Guesses five times past the screens, then tries once through them. The server's clock stands
    /// still, so the wait can't run out in between, however slow the test is.
    /// </summary>
    [AvaloniaFact]
    public async Task After_many_wrong_passwords_the_player_reads_that_he_must_wait()
    {
        await using var server = await Server.GameServer.StartAsync(new(Directory.CreateTempSubdirectory("velmora-").FullName) { Clock = new HandClock() });
        server.GreetNobody();
        await using var player = Journey.StartAt(() => Task.FromResult(new Uri(server.Address)));
        await player.See("Sign in");
        using var guesser = new HttpClient();
        for (var i = 0; i < 5; i++)
            await guesser.PostAsJsonAsync(server.Address + "/account/login", new { username = Email, password = $"guess {i}" });

        await SignIn(player);

        await player.See("Too many wrong passwords");
        player.Picture();
    }

    /// <summary>
    /// Backing out of the guest question must leave no record. The names from before are cut off by
    /// their count, so the slice holds what came after the logout: one guest start, from the
    /// sign-in at the end.
    /// </summary>
    [AvaloniaFact]
    public async Task Only_a_confirmed_guest_is_counted()
    {
        await using var player = Journey.Start(consent: true);
        await player.SignIn();
        var bus = player.Get<Bus>();
        var earlier = (await player.RecordNames()).Count;

        bus.Publish(new LogOutEvent());

        await player.Press("PlayAsGuest");
        await player.See("Play as a guest?");
        await player.Pass(0.1);
        await player.Keys(Avalonia.Input.Key.Escape);
        await player.NoLongerSee("Play as a guest?");
        await player.SignIn();
        Assert.Single((await player.RecordNames())[earlier..], "ftue-pennant-playAsGuest");
    }

    /// <summary>
    /// Needs the sign-in form to be open and returns right after the press, without waiting for the
    /// outcome. The caller has to wait for what should follow.
    /// </summary>
    static async Task SignIn(Journey player, string email = Email)
    {
        await player.Write("Email", email);
        await player.Write("Password", Password);
        await player.Press("SignIn");
    }

    /// <summary>
    /// Posts the server's own form with a separate client, so the player's session isn't touched
    /// and an account can be made while somebody is signed in. Throws if the server refuses, so a
    /// test doesn't go on without its account.
    /// </summary>
    static async Task CreateAccount(Journey player, string email = Email)
    {
        using var browser = new HttpClient();
        var form = new FormUrlEncodedContent(new Dictionary<string, string> { ["email"] = email, ["password"] = Password });
        (await browser.PostAsync(player.Server!.Address + "/account/create", form)).EnsureSuccessStatusCode();
    }
}
