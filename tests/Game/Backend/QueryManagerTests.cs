/*
 * Checks when QueryManager repeats a request, renews the token, reports an error or gives up, and
 * which headers it sends. Each test prepares replies in a FakeServer, sends queries through the
 * manager, then looks at the recorded requests and the reported errors. A request for which
 * nothing is prepared fails like a lost connection.
 */
using System.Net;
using Avalonia.Headless.XUnit;

namespace Velmora.Tests;

public class QueryManagerTests
{
    /// <summary>
    /// Noon at +02:00 is 10:00 UTC, the value the first test expects.
    /// </summary>
    const string ServerTime = """{"data":{"init":{"serverTime":"2026-08-01T12:00:00+02:00"}}}""";

    const string Ended = """{"errors":[{"message":"Sign in first.","extensions":{"error_codes":["unauthenticated"]}}]}""";

    readonly FakeServer _server = new();

    [Fact]
    public async Task A_repeated_request_keeps_its_id_so_that_the_server_acts_once()
    {
        // The first send uses up three answers: a lost connection, a text that is not JSON, and a
        // good one. The fourth is for the second send.
        Queue<Func<HttpResponseMessage>> answers = new([
            () => throw new HttpRequestException("lost"),
            () => new(HttpStatusCode.OK) { Content = new StringContent("<html>") },
            () => new(HttpStatusCode.OK) { Content = new StringContent(ServerTime) },
            () => new(HttpStatusCode.OK) { Content = new StringContent(ServerTime) },
        ]);
        _server.Answer("serverTime", () => answers.Dequeue()());
        var queries = _server.CreateQueries();

        var answer = await queries.Send(new GetServerTimeQuery());
        await queries.Send(new GetServerTimeQuery());

        Assert.Equal(new DateTime(2026, 8, 1, 10, 0, 0, DateTimeKind.Utc), answer.Data);
        var ids = _server.Requests.Select(request => request.Headers["X-Request-Id"]).ToList();
        // The three tries of one send share an id, while the next send gets its own. A new id for
        // each try would let the server carry out the same request twice.
        Assert.Equal([ids[0], ids[0], ids[0]], ids[..3]);
        Assert.NotEqual(ids[0], ids[3]);
        Assert.Empty(_server.Errors);
    }

    /// <summary>
    /// Missing or null data counts as reached but silent, and an errors list in either form as a
    /// refusal; both end after one try. JSON of the wrong shape counts as not reached: "[]" is
    /// tried three times and then reported once.
    /// </summary>
    [Theory]
    [InlineData("", true, false, 1)]
    [InlineData("null", true, false, 1)]
    [InlineData("""{"data":{}}""", true, false, 1)]
    [InlineData("""{"data":null,"errors":null}""", true, false, 1)]
    [InlineData("""{"errors":[{"message":"No","extensions":{"error_codes":["no"]}}]}""", true, true, 1)]
    [InlineData("""{"errors":[{"status":"401","messages":["No"]}]}""", true, true, 1)]
    [InlineData("[]", false, false, 3)]
    [InlineData("""{"data":{"init":{"serverTime":{}}}}""", false, false, 3)]
    public async Task An_answer_without_data_is_a_refusal_a_silence_or_unreadable(string text, bool reached, bool refused, int tries)
    {
        _server.Answer("serverTime", text);

        var answer = await _server.CreateQueries().Send(new GetServerTimeQuery());

        Assert.Null(answer.Data);
        Assert.Equal((reached, refused), (answer.IsReached, answer.IsRefused));
        Assert.Equal(tries, _server.Requests.Count);
        Assert.Equal(reached ? 0 : 1, _server.Errors.Count);
    }

    [AvaloniaFact]
    public async Task Requests_that_meet_an_ended_token_wait_for_one_renewal()
    {
        var queries = _server.CreateQueries();
        var renewals = 0;
        queries.AuthToken = "old";
        queries.RenewToken = async () =>
        {
            renewals++;
            // Keeps the renewal open for a while, so that the other requests meet the ended token
            // while it is still running and have to join it.
            await Task.Delay(20);
            queries.AuthToken = "new";
            return true;
        };
        _server.Answer("serverTime", () => new(HttpStatusCode.OK)
        {
            Content = new StringContent(_server.Requests[^1].Headers["Authorization"] == "Bearer new" ? ServerTime : Ended),
        });

        var answers = await Task.WhenAll(Enumerable.Range(0, 5).Select(_ => queries.Send(new GetServerTimeQuery())));

        Assert.All(answers, answer => Assert.NotNull(answer.Data));
        Assert.Equal(1, renewals);
    }

    [AvaloniaFact]
    public async Task Of_requests_that_fail_together_the_player_hears_once()
    {
        var queries = _server.CreateQueries();

        // No answers are prepared, so all three fail. Failing side by side they give one error;
        // the later failure below is reported again, now with the state set in StateAfterFailure.
        await Task.WhenAll(queries.Send(new GetServerTimeQuery()), queries.Send(new GetUserDetailQuery()), queries.Send(new GetUserGlobalRankingQuery()));
        Assert.Equal(EGameState.Welcome, Assert.IsType<QueryFailedError>(Assert.Single(_server.Errors)).GameState);

        queries.StateAfterFailure = EGameState.MainMenu;
        await queries.Send(new GetServerTimeQuery());
        Assert.Equal(EGameState.MainMenu, ((QueryFailedError)_server.Errors[1]).GameState);
    }

    [Fact]
    public async Task Only_a_players_request_carries_his_token_and_device()
    {
        // The word is part of the address, so this one answer serves both queries.
        _server.Answer("graphql", "{}");
        var queries = _server.CreateQueries();
        queries.AuthToken = "token";

        await queries.Send(new CheckForceUpdateQuery());
        await queries.Send(new GetServerTimeQuery());

        var (anybody, player) = (_server.Requests[0].Headers, _server.Requests[1].Headers);
        // Taking away the headers that both requests have leaves what only the player's request
        // carries. The app location is set aside here, and sorting makes the order of the headers
        // irrelevant.
        Assert.Equal(["Authorization", "X-Velmora-User-Device-ID"], player.Keys.Except(anybody.Keys).Except(["X-Velmora-App-Location"]).Order());
        Assert.Equal(anybody["device-id"], player["X-Velmora-User-Device-ID"]);
        Assert.Matches(@"^[+-]\d{4}$", player["X-Velmora-User-TZ"]);
    }

    [Fact]
    public async Task A_request_is_not_repeated_for_the_next_player()
    {
        var queries = _server.CreateQueries();
        queries.AuthToken = "first";
        _server.Answer("userDetails", () =>
        {
            // The player changes while his request is under way, and the reply then says that the
            // token has ended. A repeat would ask with the second player's token on behalf of the
            // first, so the send must be cancelled after its single request.
            queries.AuthToken = "second";
            queries.ChangePlayer();
            return new(HttpStatusCode.OK) { Content = new StringContent(Ended) };
        });

        await Assert.ThrowsAsync<OperationCanceledException>(() => queries.Send(new GetUserDetailQuery()));

        Assert.Equal("Bearer first", Assert.Single(_server.Requests).Headers["Authorization"]);
    }
}
