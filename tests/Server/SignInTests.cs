using Velmora.Server;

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

        Assert.Equal("Night owl", (string?)(await server.Ask("query User { user { userDetails { username } } }"))["data"]!["user"]!["userDetails"]!["username"]);
        Assert.Equal(16, server.Player(guest).Cards.Count);
    }

    [Fact]
    public async Task AnAccountTakesAGuestOverOnlyWithTheGuestsOwnToken()
    {
        await using var server = await TestServer.StartAsync();
        var guest = await server.PlayAsGuest();
        var proof = server.Token!;
        var stranger = await server.PlayAsGuest();
        var account = await server.CreateAccount("ada@example.org", "correct horse");

        foreach (var wrong in new[] { null, server.Token, "Game.x.y.z" })
            Assert.Equal("guest_refused", TestServer.Code(await server.SignIn(account, guest, wrong)));

        await server.SignIn(account, guest, proof);
        await server.SignIn(account, guest, proof); // the first answer was lost
        await AssertPlays(server, guest);

        var other = await server.CreateAccount("eve@example.org", "battery staple");
        Assert.Equal("guest_refused", TestServer.Code(await server.SignIn(other, guest, proof)));

        await server.SignIn(account, stranger);
        await AssertPlays(server, guest);
    }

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

        server.Token = token.Replace(guest, other);
        Assert.Equal("unauthenticated", TestServer.Code(await server.Ask("query User { user { userClub { name } } }")));
        server.Token = token;
        server.Clock.Turn(TimeSpan.FromDays(31));
        Assert.Equal("unauthenticated", TestServer.Code(await server.Ask("query User { user { userClub { name } } }")));
    }

    static async Task AssertPlays(TestServer server, string player) =>
        Assert.Equal(player, (string?)(await server.Ask("query User { user { userDetails { coreId } } }"))["data"]!["user"]!["userDetails"]!["coreId"]);
}
