/*
 * Checks who may push metrics and how much the server keeps. TokenOf fetches a token for a device
 * id, and Push sends a body under a job name with "device:token" as Basic credentials, returning
 * only the status.
 */
using System.Net;
using System.Net.Http.Json;
using System.Text;
using Velmora.Server.Reporting;

namespace Velmora.Tests;

public class ReportingTests
{
    [Fact]
    public async Task A_token_writes_only_the_metrics_of_its_own_machine_and_only_until_its_end()
    {
        await using var server = await TestServer.StartAsync();
        var (own, other) = (Guid.NewGuid().ToString(), Guid.NewGuid().ToString());
        var token = await TokenOf(server, own);

        Assert.Equal(HttpStatusCode.OK, await Push(server, own, $"{own}:{token}"));
        // First the rightful pair is sent to another machine's job, then the other machine's name
        // with a token that was not issued for it.
        Assert.Equal(HttpStatusCode.Forbidden, await Push(server, other, $"{own}:{token}"));
        Assert.Equal(HttpStatusCode.Forbidden, await Push(server, other, $"{other}:{token}"));
        Assert.Equal(HttpStatusCode.Forbidden, await Push(server, own, ""));
        Assert.Equal(HttpStatusCode.RequestEntityTooLarge, await Push(server, own, $"{own}:{token}", MetricsEndpoints.LongestPush + 1));
        Assert.Equal(HttpStatusCode.BadRequest, (await server.Send("/reporting/token/", JsonContent.Create(new { device_id = "../token-key" }))).Status);
        // The same push that was accepted at the start is refused once the clock has moved an
        // hour.
        server.Clock.Turn(TimeSpan.FromHours(1));
        Assert.Equal(HttpStatusCode.Forbidden, await Push(server, own, $"{own}:{token}"));
    }

    [Fact]
    public async Task Strangers_cannot_fill_the_disk()
    {
        await using var server = await TestServer.StartAsync();
        // Three machines too many, each with a valid token of its own. The pushes' statuses are
        // not looked at; the number of files decides.
        foreach (var device in Enumerable.Range(0, MetricsEndpoints.MostMachines + 3).Select(_ => Guid.NewGuid().ToString()))
            await Push(server, device, $"{device}:{await TokenOf(server, device)}");

        Assert.Equal(MetricsEndpoints.MostMachines, Directory.GetFiles(Path.Combine(server.Data, "metrics")).Length);
    }

    static async Task<string> TokenOf(TestServer server, string device) => (string)(await server.Post("/reporting/token/", new { device_id = device }))["token"]!;

    /// <summary>
    /// Each '#' is one byte in the body, so length is also the size the server receives.
    /// </summary>
    static async Task<HttpStatusCode> Push(TestServer server, string job, string credentials, int length = 10) =>
        (await server.Send("/reporting/job/" + job, new StringContent(new string('#', length)), ("Authorization", "Basic " + Convert.ToBase64String(Encoding.UTF8.GetBytes(credentials))))).Status;
}
