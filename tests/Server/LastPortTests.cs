/*
 * Runs the server three times on one folder. The second run must get the first one's port again;
 * the third finds it held by another listener and must still start, on a different port.
 */
using System.Net;
using System.Net.Sockets;
using Velmora.Server;

namespace Velmora.Tests;

public class LastPortTests
{
    [Fact]
    public async Task ASharedLinkOutlivesTheRunAndATakenPortStopsNoStart()
    {
        var folder = Directory.CreateTempSubdirectory();
        var first = await Run();
        Assert.Equal(first, await Run());
        using var other = new TcpListener(IPAddress.Loopback, first);
        other.Start();
        Assert.NotEqual(first, await Run());
        folder.Delete(recursive: true);

        async Task<int> Run()
        {
            using var browser = new HttpClient();
            // Disposal when Run returns frees the port for the next run.
            await using var server = await LastPort.StartAsync(new(folder.FullName));
            Assert.Contains("talent-scout/a1", await browser.GetStringAsync($"{server.Address}/gift?_p=a1"));
            return new Uri(server.Address).Port;
        }
    }
}
