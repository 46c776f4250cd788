using System.Net;
using Avalonia.Headless.XUnit;
using Newtonsoft.Json.Linq;
using Velmora.Game;

namespace Velmora.Tests;

public class ClientGameStateServiceTests
{
    readonly FakeServer _server = new();
    readonly ClientGameStateService _states;
    string? _stored;

    public ClientGameStateServiceTests()
    {
        _states = new(_server.CreateQueries());
        _server.Answer("{ clientGameState", () => Give("clientGameState"));
        _server.Answer("updateClientGameState", () =>
        {
            _stored = JObject.Parse(_server.Requests[^1].Body).SelectToken("variables.input.gameState")!.Value<string>();
            return Give("updateClientGameState");
        });
    }

    [AvaloniaFact]
    public async Task Changes_that_start_together_all_survive()
    {
        var seen = new DateTime(2026, 8, 1, 12, 0, 0, DateTimeKind.Utc);

        var done = await Task.WhenAll(
            _states.UpdateClientGameState(state => state.GemReceived = true),
            _states.UpdateClientGameState(state => state.Announcements["news"] = seen),
            _states.UpdateClientGameState(state => state.LeaderboardLastPosition[ELeaderboardType.WEEKLY_LEAGUE_POINTS] = 7),
            _states.UpdateClientGameState(state => state.LastPlayedLeague = new("europe", 3, 12)));

        Assert.DoesNotContain(false, done);
        var state = (await _states.GetClientGameState())!;
        Assert.True(state.GemReceived);
        Assert.Equal(seen, state.Announcements["news"]);
        Assert.Equal(7, state.LeaderboardLastPosition[ELeaderboardType.WEEKLY_LEAGUE_POINTS]);
        Assert.Equal(new("europe", 3, 12), state.LastPlayedLeague);
    }

    [Theory]
    [InlineData(HttpStatusCode.InternalServerError, "")]
    [InlineData(HttpStatusCode.OK, """{"errors":[{"message":"No"}]}""")]
    [InlineData(HttpStatusCode.OK, """{"data":{"user":{"clientGameState":{"gameState":"{ \"gemReceived\": null }"}}}}""")]
    public async Task What_could_not_be_read_is_not_written_over(HttpStatusCode status, string answer)
    {
        _server.Answer("{ clientGameState", () => new(status) { Content = new StringContent(answer) });

        Assert.False(await _states.UpdateClientGameState(state => state.GemReceived = true));
        Assert.Null(_stored);
    }

    HttpResponseMessage Give(string field) => new(HttpStatusCode.OK)
    {
        Content = new StringContent(BackendJson.Write(new { data = new { user = new Dictionary<string, object> { [field] = new { gameState = _stored } } } })),
    };
}
