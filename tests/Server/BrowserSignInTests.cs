/*
 * Signs a player in through a web page and checks what the server takes afterwards. Begin opens a
 * visit with a code and a key, Fill posts the form to the address that carries the code, and
 * polling with the key hands out the session; SignIn runs these in that order. Prove then trades
 * the session for a token or an auth code, which the game's own sign-in paths accept.
 */
using System.Text.Json.Nodes;

namespace Velmora.Tests;

public class BrowserSignInTests
{
    [Theory]
    [InlineData("account/auth/google/", "token")]
    [InlineData("account/auth/games/google_play_games/", "auth_code")]
    public async Task OnlyAFreshProofOfThisServerIsTakenAndOnlyOnce(string path, string member)
    {
        await using var server = await TestServer.StartAsync();
        await using var foreign = await TestServer.StartAsync();
        var session = await SignIn(server);
        var proof = await Prove(server, session, member);

        // Five proofs that must fail: one cut short, one altered at its underscores, the bare
        // session, one from another server, and the other kind of proof from this server. They use
        // request id 1, which still works for the real proof below, so a refusal doesn't use the
        // id up.
        foreach (var forged in new[] { proof[..^2], proof.Replace("_", "0_"), session, await Prove(foreign, await SignIn(foreign), member), await Prove(server, session, member == "token" ? "auth_code" : "token") })
            Assert.False(await Takes(forged, "1"));
        Assert.True(await Takes(proof, "1"));
        // The same request id gets its answer again although the proof is spent; a new id with the
        // same proof is refused, also after a restart.
        Assert.True(await Takes(proof, "1"));
        Assert.False(await Takes(proof, "2"));
        await server.Restart();
        Assert.False(await Takes(proof, "3"));

        // Neither this proof nor request id 4 has been used, so only its age of three minutes can
        // get it refused.
        var late = await Prove(server, session, member);
        server.Clock.Turn(TimeSpan.FromMinutes(3));
        Assert.False(await Takes(late, "4"));

        async Task<bool> Takes(string token, string request) =>
            (await server.Post(path, new JsonObject { [member] = token, ["email"] = "ada@example.org" }, ("X-Request-Id", request)))["data"] is not null;
    }

    [Fact]
    public async Task ThePagesAddressFetchesNothingAndIsGoodOnceAndNotForLong()
    {
        await using var server = await TestServer.StartAsync();
        // Both visits begin at the same moment; the slow one stays untouched so that only time can
        // end it.
        var (visit, slow) = (await Begin(server), await Begin(server));
        Assert.Contains("Go back to the game", await Fill(server, visit, "ada@example.org"));
        Assert.Contains("is over", await Fill(server, visit, "eve@example.org"));
        // The code is visible in the page's address, so polling with it instead of the key must
        // give no session.
        Assert.Null((await server.Post("account/browser/poll", new { key = (string?)visit["code"] }))["data"]);

        server.Clock.Turn(TimeSpan.FromMinutes(7));
        Assert.Contains("is over", await Fill(server, slow, "bob@example.org"));
        Assert.Null((await server.Post("account/browser/poll", new { key = (string?)visit["key"] }))["data"]);
    }

    [Fact]
    public async Task GuessesOnThePageCountWithThoseInTheGameAndOnlyTheEmailComesBack()
    {
        const string Email = "\"><i>@example.org";
        await using var server = await TestServer.StartAsync();
        var address = $"account/browser?code={(await Begin(server))["code"]}";
        // Five wrong guesses through the game make the one on the page the sixth, which is refused
        // only if both ways share a count.
        for (var i = 0; i < 5; i++)
            await server.Post("account/login", new { username = Email, password = "guess" });

        var page = (await server.Send(address, new FormUrlEncodedContent([new("email", Email), new("password", "one more")]))).Text;

        Assert.Contains("Too many wrong passwords", page);
        // The quote and brackets in the email would break out of the input's value if they came
        // back unescaped.
        Assert.Contains("value=\"&quot;&gt;&lt;i&gt;@example.org\"", page);
        Assert.DoesNotContain("one more", page);
    }

    static async Task<JsonNode> Begin(TestServer server) => (await server.Post("account/browser/begin", new { }))["data"]!;

    static async Task<string> Fill(TestServer server, JsonNode visit, string email) =>
        (await server.Send($"account/browser?code={visit["code"]}", new FormUrlEncodedContent([new("email", email), new("password", "correct horse"), new("create", "yes")]))).Text;

    /// <returns>The session.</returns>
    static async Task<string> SignIn(TestServer server)
    {
        var visit = await Begin(server);
        await Fill(server, visit, "ada@example.org");
        return (string)(await server.Post("account/browser/poll", new { key = (string?)visit["key"] }))["data"]!["session"]!;
    }

    static async Task<string> Prove(TestServer server, string session, string member) => member == "token"
        ? (string)(await server.Post("account/browser/profile", new { session }))["data"]!["token"]!
        : (string)(await server.Post("account/browser/auth-code", new { session }))["data"]!;
}
