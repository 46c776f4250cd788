/*
 * Follows a player who signs in with the browser instead of inside the game. The game gives out
 * the address of a page and asks the server repeatedly until the player is done there. The tests
 * copy that address and send the page's form themselves through Fill, either for an existing
 * account or to create one. Afterwards they check whose club is open and which secrets are stored,
 * because a guest may lose neither his club nor his key without having agreed.
 */
using Avalonia.Headless.XUnit;
using Avalonia.Input;

namespace Velmora.Tests;

public class BrowserSignInJourneys
{
    const string Email = "keeper@game.test", Password = "three sticks";
    /// <summary>
    /// Keys in the secure store. The first holds what a guest needs to come back. The second must
    /// be missing after signing out, after a failed sign-in and when a guest keeps his club.
    /// </summary>
    const string RefreshToken = "PLATFORM_REFRESH_TOKEN", Session = "PROVIDER_SESSION";

    /// <summary>
    /// Goes through the whole sign-in in two languages, since the page that the server shows must
    /// speak the language of the game.
    /// </summary>
    [AvaloniaTheory]
    [InlineData("en")]
    [InlineData("de")]
    public async Task A_new_player_makes_his_account_in_the_browser(string language)
    {
        await using var player = Journey.Start(language: language);
        await player.Until(() => player.CanPress("InBrowser"), "see the sign-in");
        // Gathers four kinds of message in one list, so that their order is checked along with
        // their content. The subscriptions have to be made before the first press.
        List<object> told = [];
        player.Get<Bus>().Subscribe<LoginAttemptAnalyticEvent>(message => told.Add(message));
        // Also notes whether the player was already loaded at that moment. The comparison below
        // expects false, so LoginEvent must come before the player's data is ready.
        player.Get<Bus>().Subscribe<LoginEvent>(message => told.Add((message, player.Get<PlayerManager>().IsInitialized)));
        player.Get<Bus>().Subscribe<AuthAttemptAnalyticEvent>(message => told.Add(message));
        player.Get<Bus>().Subscribe<LoginResultAnalyticEvent>(message => told.Add(message));
        await player.Pass(1);
        player.Picture("screen", large: true);
        await player.Press("PlayAsGuest");
        await player.Pass(0.5);
        player.Picture("question");
        await player.Press("WithBrowser");
        var page = await player.CopyAddress();
        await player.See(Terms.Get("LoginMenu/Browser_Title"));
        // Four lost polls must not end the sign-in, and the game has to go on asking.
        player.Line.Cut("browser/poll", times: 4);
        await player.Pass(6);
        player.Picture("waiting");

        // No account exists yet, so this attempt is turned down. It must not use up the page,
        // because the next line creates the account on the same address.
        Assert.Contains(language == "de" ? "E-Mail oder Passwort stimmt nicht" : "E-mail or password is wrong", await Fill(page));
        Assert.Contains(language == "de" ? "Geh zurück ins Spiel" : "Go back to the game", await Fill(page, create: true));
        await player.Press("LetsPlay");
        await player.SeeHome();

        Assert.Equal(Email, player.Get<PlayerManager>().GetUserDetails()!.Email);
        Assert.Equal(
            [
                new LoginAttemptAnalyticEvent("google"), (new LoginEvent(Connections.Browser, false), false),
                new AuthAttemptAnalyticEvent(true, Connections.Browser), new LoginResultAnalyticEvent(true, "google", false),
            ],
            told);
    }

    /// <summary>
    /// The guest links his club to an account, and a second start must find it again without a
    /// question. The two cases differ in the connection that was noted last.
    /// </summary>
    [AvaloniaTheory]
    [InlineData(Connections.Browser)]
    [InlineData(Connections.GamesPlatform)]
    public async Task A_guest_keeps_everything_and_comes_back_unasked_until_he_signs_out(string connection)
    {
        // Made here, not by the journey, because both starts have to use the same data.
        var folder = Directory.CreateTempSubdirectory("velmora-").FullName;
        string guest;
        await using (var player = Journey.Start(folder))
        {
            await player.SignIn();
            // An unusual amount that marks the club as the guest's own when it is compared later.
            await player.Change(stored => stored.Wallet["GEMS"] = 4321);
            guest = player.Stored.Id;
            // The answer to the first request gets lost, so the game has to send it again. The id
            // and the gems below prove that this doesn't lead to another club.
            player.Line.LoseAnswer("auth/google", times: 1);
            await Fill(await OpenPageFromSettings(player), create: true);
            await player.SeeHome();
            Assert.Equal((guest, 4321, false), (player.Stored.Id, player.Stored.Wallet["GEMS"], player.Get<LoginService>().IsGuest));
            // Spoils the stored key, so that the next start can't simply go on with it and must
            // get a new one through the account.
            player.Get<SecureStore>().Set(RefreshToken, "ended");
            player.Get<PreferenceStore>().Set(AuthenticationManager.LastConnection, connection);
            player.ComeBack();
        }

        await using var next = Journey.Start(folder);
        await next.SeeHome();
        var secrets = next.Get<SecureStore>();
        Assert.Equal(guest, next.Stored.Id);
        Assert.NotEqual("ended", secrets.GetText(RefreshToken));
        // The device's token must be reported exactly once in this run, neither forgotten nor sent
        // twice.
        Assert.Equal(1, next.Line.Count($"\"deviceToken\":\"{secrets.GetText(PushNotificationsService.StoredTokenKey, "none")}\""));

        await next.OpenSettings();
        await next.Press("Logout");
        await next.Press("Sign out");
        await next.See("Play as guest");
        Assert.False(secrets.Has(Session));
    }

    /// <summary>
    /// The three ways to fail are leaving with Escape, letting five minutes pass, and a server that
    /// refuses although the page was filled in.
    /// </summary>
    [AvaloniaTheory]
    [InlineData("cancel")]
    [InlineData("time")]
    [InlineData("refused")]
    public async Task A_sign_in_that_comes_to_nothing_leaves_the_guest_his_key(string how)
    {
        await using var player = Journey.Start();
        await player.SignIn();
        var secrets = player.Get<SecureStore>();
        // Remembered before the attempt, to show that the failure leaves it unchanged.
        var key = secrets.GetText(RefreshToken);
        var page = await OpenPageFromSettings(player);
        await player.See("Continue in your browser");

        if (how == "cancel") await player.Keys(Key.Escape);
        else if (how == "time") await player.Skip(TimeSpan.FromMinutes(5));
        else
        {
            player.Line.Refuse("auth/google");
            await Fill(page, create: true);
        }
        await player.See("Signing in didn't work");
        await player.Pass(0.5);
        player.Picture(how);

        Assert.False(player.Sees("Continue in your browser"));
        // The page must be over as well. Otherwise the browser could finish a sign-in that the
        // game has already given up.
        Assert.Contains("This sign-in is over", await Fill(page));
        Assert.Equal((key, false, true), (secrets.GetText(RefreshToken), secrets.Has(Session), player.Get<LoginService>().IsGuest));
        await player.Press("Back");
        await player.See("Language");
    }

    /// <summary>
    /// Needs two clubs: one that belongs to the account, made first, and one of a guest who then
    /// signs in to that account.
    /// </summary>
    [AvaloniaTheory]
    [InlineData("Keep my club")]
    [InlineData("Switch")]
    public async Task A_guest_is_asked_before_he_leaves_his_club_for_that_of_the_account(string answer)
    {
        await using var player = Journey.Start();
        await player.Press("InBrowser");
        await Fill(await player.CopyAddress(), create: true);
        await player.Press("LetsPlay");
        await player.SeeHome();
        var owner = player.Stored.Id;
        player.Get<Bus>().Publish(new LogOutEvent());
        await player.SignIn();
        var guest = player.Stored.Id;
        // Fetched before the question, so that the albums are already known. Whether they are
        // asked for again then shows which club the game believes it is in.
        await player.While(player.Get<CollectionService>().Fetch());
        var albums = player.Line.Count("collectionSets");

        await Fill(await OpenPageFromSettings(player));
        await player.Press(answer);
        var leaves = answer == "Switch";
        await (leaves ? player.SeeHome() : player.Pass(1));

        await player.While(player.Get<CollectionService>().Fetch());
        // After a switch the albums known so far belong to the other club and must be fetched
        // anew. A guest who stays keeps them, and the count doesn't rise.
        Assert.Equal(leaves, player.Line.Count("collectionSets") > albums);
        Assert.Equal((leaves ? owner : guest, leaves), (player.Stored.Id, player.Get<SecureStore>().Has(Session)));
    }

    /// <summary>
    /// The line is cut once before there is a page and once after it has been filled in. Both must
    /// tell of a server out of reach.
    /// </summary>
    [AvaloniaTheory]
    [InlineData("browser/begin")]
    [InlineData("browser/profile")]
    public async Task A_server_that_is_gone_is_not_blamed_on_the_players_details(string request)
    {
        await using var player = Journey.Start();
        player.Line.Cut(request);
        await player.Press("InBrowser");
        if (request == "browser/profile") await Fill(await player.CopyAddress(), create: true);

        await player.See(Terms.Get("LoginMenu/Unreachable"));
    }

    [AvaloniaFact]
    public async Task The_page_of_a_slow_server_never_opens_over_another_screen()
    {
        await using var player = Journey.Start();
        await player.SignIn();
        await player.OpenSettings();
        await player.Press("Login");
        // Escape is pressed while the address is still being fetched, and the sign-in must stay
        // open. When the answer is let through, its page therefore appears where it was asked for,
        // without another press.
        using (player.Line.Hold("browser/begin"))
        {
            await player.Press("InBrowser");
            await player.Keys(Key.Escape);
            await player.Pass(1);
            Assert.True(player.Sees(Terms.Get("LoginMenu/BTN/Browser")));
        }

        await Fill(await player.CopyAddress(), create: true);
        await player.SeeHome();
    }

    /// <summary>
    /// These connections must give the default result at once, and the count shows that no account
    /// request was sent for them.
    /// </summary>
    [AvaloniaFact]
    public async Task A_provider_that_the_desktop_lacks_fails_without_a_request()
    {
        await using var player = Journey.Start();
        await player.See("Play as guest");

        foreach (var connection in new[] { Connections.DeviceMaker, Connections.DeviceMakerGames, Connections.SocialNetwork })
            Assert.Equal(default, await player.While(player.Get<LoginService>().ProviderButtonAction(connection)));

        Assert.Equal(0, player.Line.Count("account/"));
    }

    /// <summary>
    /// Expects a player who is signed in already, and leaves the game waiting for the browser.
    /// </summary>
    static async Task<string> OpenPageFromSettings(Journey player)
    {
        await player.OpenSettings();
        await player.Press("Login");
        await player.Press("InBrowser");
        return await player.CopyAddress();
    }

    /// <returns>The page that the browser shows then.</returns>
    static async Task<string> Fill(string page, bool create = false)
    {
        // A new client for each call shares no cookies with the one before, so the address alone
        // tells the server which sign-in is meant.
        using var browser = new HttpClient();
        var fields = new Dictionary<string, string> { ["email"] = Email, ["password"] = Password };
        // Without this field the form signs in to an existing account, and with it a new one is
        // created.
        if (create) fields["create"] = "yes";
        return await (await browser.PostAsync(page, new FormUrlEncodedContent(fields))).Content.ReadAsStringAsync();
    }
}
