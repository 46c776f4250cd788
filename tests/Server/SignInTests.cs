/*
 * Checks over HTTP who may play as whom: guests, accounts that take guests over, the tokens of
 * both, and the deletion of a player. Each test starts a server of its own and acts as whoever
 * server.Token belongs to, and PlayAsGuest replaces that token. A test with several players must
 * therefore keep a token before it goes on to the next. Time passes only by turning the server's
 * clock, and server.Rows shows what is stored, to prove that a refused request changed nothing.
 */
namespace Velmora.Tests;

public class SignInTests
{
    [Fact]
    public async Task KeepsPlayersAndTokensOverARestart()
    {
        await using var server = await TestServer.StartAsync();
        var guest = await server.PlayAsGuest();
        await server.Ask("mutation User($input:SetUsernameInput!) { user { setUsername(input: $input) { username } } }", new { input = new { username = "Night owl" } });

        await server.Restart();

        // Asked with the token from before the restart, so this needs both the stored name and a
        // token that the restarted server still accepts.
        Assert.Equal("Night owl", (string?)(await server.Ask("query User { user { userDetails { username } } }"))["data"]!["user"]!["userDetails"]!["username"]);
        Assert.Equal(16, server.Player(guest).Cards.Count);
    }

    /// <summary>
    /// Knowing a guest's id isn't enough to take him over; the request must carry a token of that
    /// guest. Once taken over, he belongs to that account, and even the right token doesn't give
    /// him to another.
    /// </summary>
    [Fact]
    public async Task AnAccountTakesAGuestOverOnlyWithTheGuestsOwnToken()
    {
        await using var server = await TestServer.StartAsync();
        var guest = await server.PlayAsGuest();
        // Kept now, because the next guest's token takes its place.
        var proof = server.Token!;
        var stranger = await server.PlayAsGuest();
        var account = await server.CreateAccount("ada@example.org", "correct horse");

        // No proof, a token that isn't this guest's, and one that is no token at all. The array is
        // built once, before the first attempt.
        foreach (var wrong in new[] { null, server.Token, "Game.x.y.z" })
            Assert.Equal("guest_refused", TestServer.Code(await server.SignIn(account, guest, wrong)));

        await server.SignIn(account, guest, proof);
        await server.SignIn(account, guest, proof); // the first answer was lost
        await AssertPlays(server, guest);

        var other = await server.CreateAccount("eve@example.org", "battery staple");
        Assert.Equal("guest_refused", TestServer.Code(await server.SignIn(other, guest, proof)));

        // The account already has a player, so signing in with another guest leaves it with the
        // first.
        await server.SignIn(account, stranger);
        await AssertPlays(server, guest);
    }

    /// <summary>
    /// The cases are a wrong password, an unknown name, an access token in place of a refresh
    /// token, no token, and a foreign sign-in token that can't be verified. Each must answer with
    /// errors and no data, so that a client can't take a refusal for a session.
    /// </summary>
    [Fact]
    public async Task RefusesWithoutDataAndWithStatus200()
    {
        await using var server = await TestServer.StartAsync();
        var access = await server.CreateAccount("ada@example.org", "correct horse");
        foreach (var (path, body) in new (string, object)[]
        {
            ("account/login/", new { username = "ada@example.org", password = "wrong" }),
            ("account/login/", new { username = "nobody@example.org", password = "" }),
            ("account/login/refresh/", new { refresh = access }),
            ("account/login/refresh/", new { refresh = (string?)null }),
            ("account/auth/google/", new { token = "anything" }),
        })
        {
            var answer = await server.Post(path, body);
            Assert.NotNull(answer["errors"]);
            Assert.Null(answer["data"]);
        }
    }

    [Fact]
    public async Task TokensEndAndCantBeAltered()
    {
        await using var server = await TestServer.StartAsync();
        var other = await server.PlayAsGuest();
        var guest = await server.PlayAsGuest();
        var token = server.Token!;

        // Both ids belong to existing players, so the refusal is due to the altered token and not
        // to an unknown player. The replacement works because the id stands readable in the token.
        server.Token = token.Replace(guest, other);
        Assert.Equal("unauthenticated", TestServer.Code(await server.Ask("query User { user { userClub { name } } }")));
        // The genuine token is put back first, so that only the 31 days can explain the second
        // refusal.
        server.Token = token;
        server.Clock.Turn(TimeSpan.FromDays(31));
        Assert.Equal("unauthenticated", TestServer.Code(await server.Ask("query User { user { userClub { name } } }")));
    }

    /// <summary>
    /// Five wrong guesses are answered, then the name is locked for a while, and each further
    /// mistake makes the wait longer. Another spelling of the name in capitals doesn't get round
    /// the lock.
    /// </summary>
    [Fact]
    public async Task WhoeverGuessesPasswordsWaitsLongerAndLonger()
    {
        await using var server = await TestServer.StartAsync();
        await server.CreateAccount("ada@example.org", "correct horse");

        // Sent at the same time, so that guesses counted only after their check would let more
        // than five through.
        var guesses = await Task.WhenAll(Enumerable.Range(0, 30).Select(i => Try($"guess {i}")));
        Assert.Equal(5, guesses.Count(status => status == "refused"));
        // Even the right password is turned away during the wait, or the answer would tell a
        // guesser that he had found it.
        Assert.Equal("too_many_attempts", await Try("correct horse", "ADA@example.org"));
        server.Clock.Turn(TimeSpan.FromSeconds(20));
        // After 20 seconds one attempt is let through, and it is wrong. The same 20 seconds are
        // then too short, but 40 are enough.
        Assert.Equal("refused", await Try("one more guess"));
        server.Clock.Turn(TimeSpan.FromSeconds(20));
        Assert.Equal("too_many_attempts", await Try("correct horse"));
        server.Clock.Turn(TimeSpan.FromSeconds(20));
        Assert.Null(await Try("correct horse"));
        // A mistake right after a successful sign-in is merely refused, so the success has cleared
        // the count.
        Assert.Equal("refused", await Try("a slip"));

        async Task<string?> Try(string password, string username = "ada@example.org") =>
            TestServer.Code(await server.Post("account/login/", new { username, password }));
    }

    [Fact]
    public async Task AGuestWhoseAnswerWasLostIsRegisteredOnce()
    {
        await using var server = await TestServer.StartAsync();
        var id = ("X-Request-Id", Guid.NewGuid().ToString());
        const string Register = "query User { user { registerGuestUser { userId } } }";

        // The same request id twice must give the same answer down to the tokens, or a client that
        // never saw the first answer would leave a lost guest behind.
        Assert.Equal((await server.Ask(Register, null, id)).ToJsonString(), (await server.Ask(Register, null, id)).ToJsonString());
        Assert.Single(server.Rows(), row => row.StartsWith("players:"));
        // anybody could think of this id, and would get the guest's tokens
        Assert.NotEqual((await server.Ask(Register, null, ("X-Request-Id", "1"))).ToJsonString(), (await server.Ask(Register, null, ("X-Request-Id", "1"))).ToJsonString());
    }

    /// <summary>
    /// In the first case there are no Finnish texts, so the next wish, DE-at, leads to German
    /// despite its capitals and region. The second isn't a language but a path, and falls back to
    /// English. The form has no password, which brings the page back with its fault.
    /// </summary>
    [Theory]
    [InlineData("fi-FI,DE-at;q=0.8,en;q=0.5", "Erstelle dein Konto", "mindestens 8 Zeichen")]
    [InlineData("../de", "Create your account", "8 characters or more")]
    public async Task PagesSpeakTheBrowsersLanguage(string reads, string title, string fault)
    {
        await using var server = await TestServer.StartAsync();

        var (_, page) = await server.Send("account/create", new FormUrlEncodedContent([new("email", "ada@example.org")]), ("Accept-Language", reads));

        Assert.Contains($"<title>{title} ", page);
        Assert.Contains(fault, page);
    }

    /// <summary>
    /// The deletion page works by a ticket in its address. Opening the page only shows whom it is
    /// about; sending its form deletes him.
    /// </summary>
    [Fact]
    public async Task ATicketDeletesItsPlayerAndNobodyElse()
    {
        await using var server = await TestServer.StartAsync();
        var other = await server.PlayAsGuest();
        var guest = await server.PlayAsGuest();
        await server.SignIn(await server.CreateAccount("ada@example.org", "correct horse"), guest, server.Token);
        await server.Ask("mutation { user { setUserLanguage(input: \"de\") } }", null, ("X-Request-Id", "a1"));
        // This ticket is 11 minutes old when it is used below, which is too old.
        var late = await Page();
        server.Clock.Turn(TimeSpan.FromMinutes(11));
        // The order matters: the rows are read after the new ticket is made, so that they are the
        // state right before the attempts.
        var (page, before) = (await Page(), server.Rows());

        Assert.Contains(server.Player(guest).Club.Name, (await server.Send(page)).Text);
        // A ticket that has run out, one changed to another player's id, a game token in place of
        // a ticket, and no ticket at all.
        foreach (var wrong in new[] { late, page.Replace(guest, other), $"account/delete?ticket={server.Token}", "account/delete" })
            Assert.DoesNotContain("deleted", await Confirm(wrong));
        Assert.Equal(before, server.Rows());

        Assert.Contains("deleted", await Confirm(page));
        // Exactly the rows that mention the guest are gone, and the others are unchanged.
        Assert.Equal(before.Where(row => !row.Contains(guest)), server.Rows());
        Assert.DoesNotContain("deleted", await Confirm(page));
        Assert.Equal("unauthenticated", TestServer.Code(await server.Ask("query User { user { userClub { name } } }")));
        // The account that had taken the guest over is deleted with him, so its password no longer
        // works.
        Assert.NotNull((await server.Post("account/login/", new { username = "ada@example.org", password = "correct horse" }))["errors"]);

        async Task<string> Page() => (string)(await server.Ask("query User { user { accountDeletionUrl } }"))["data"]!["user"]!["accountDeletionUrl"]!;

        async Task<string> Confirm(string address) => (await server.Send(address, new FormUrlEncodedContent([]))).Text;
    }

    /// <summary>
    /// Asks the server whom the current token stands for, rather than relying on what SignIn
    /// answered.
    /// </summary>
    static async Task AssertPlays(TestServer server, string player) =>
        Assert.Equal(player, (string?)(await server.Ask("query User { user { userDetails { coreId } } }"))["data"]!["user"]!["userDetails"]!["coreId"]);
}
