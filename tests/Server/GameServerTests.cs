/*
 * Starts the server on a fresh temporary folder and expects a plain GET of /alive to return
 * exactly "alive".
 */
using Velmora.Server;

namespace Velmora.Tests;

public class GameServerTests
{
    [Fact]
    public async Task SaysThatItIsAlive()
    {
        await using var server = await GameServer.StartAsync(new(Directory.CreateTempSubdirectory().FullName));
        using var http = new HttpClient();
        Assert.Equal("alive", await http.GetStringAsync($"{server.Address}/alive"));
    }
}
