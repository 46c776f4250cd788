/*
 * Checks how ClientGameStateService reads, changes and writes a player's state, which travels as
 * one JSON text. The constructor makes the FakeServer act as a small store: an update puts its
 * text into _stored, and a query hands that text back. Tests read _stored to see what was written,
 * and null there means that no update arrived. A test that needs another reply adds one for the
 * same word, and the newest holds.
 */
using System.Net;
using Avalonia.Headless.XUnit;
using Newtonsoft.Json.Linq;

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
        // Added after the query's answer and therefore looked up before it, so a request that
        // contains both words is taken as an update.
        _server.Answer("updateClientGameState", () =>
        {
            // The state is itself a string inside the request's JSON. FakeServer records a request
            // before it answers, so the last one in the list is the one being answered.
            _stored = JObject.Parse(_server.Requests[^1].Body).SelectToken("variables.input.gameState")!.Value<string>();
            return Give("updateClientGameState");
        });
    }

    [AvaloniaFact]
    public async Task Changes_that_start_together_all_survive()
    {
        var seen = new DateTime(2026, 8, 1, 12, 0, 0);

        // Each update writes the whole text, so changes that began from the same old state would
        // erase one another. They are started without waiting, and the state read afterwards must
        // contain all four.
        var done = await Task.WhenAll(
            _states.UpdateClientGameState(state => state.GemReceived = true),
            _states.UpdateClientGameState(state => state.SetAnnouncementSeen("news", seen)),
            _states.UpdateClientGameState(state => state.LeaderboardLastPosition = [new(7, ELeaderboardType.WEEKLY_LEAGUE_POINTS)]),
            _states.UpdateClientGameState(state => state.LastPlayedLeague = new("europe", 3, 12)));

        Assert.DoesNotContain(false, done);
        var state = (await _states.GetClientGameState())!;
        Assert.True(state.GemReceived);
        Assert.Equal([new("news", seen)], state.Announcements);
        Assert.Equal([new(7, ELeaderboardType.WEEKLY_LEAGUE_POINTS)], state.LeaderboardLastPosition);
        Assert.Equal(new("europe", 3, 12), state.LastPlayedLeague);
    }

    [AvaloniaFact]
    public async Task The_text_is_what_other_versions_of_the_game_read()
    {
        await _states.UpdateClientGameState(state =>
        {
            state.SetAnnouncementSeen("news", new(2026, 1, 1));
            // Same id as the line before, so it replaces that entry: the expected text has one
            // "news" with the August date.
            state.SetAnnouncementSeen("news", new(2026, 8, 1, 15, 30, 0));
            state.TimeFirstOpen = new(2026, 7, 31, 9, 5, 0, DateTimeKind.Utc);
            state.LeaderboardLastPosition = [new(7, ELeaderboardType.WEEKLY_LEAGUE_POINTS)];
            state.LastPlayedLeague = new("europe", 3, 12);
        });

        // Compared character by character, which fixes the names with their casing, the order,
        // enums as numbers and the defaults, such as the single blank in lastEventJoined. Dates
        // are month first with a 24-hour clock. The line breaks only help reading and are removed
        // before the comparison.
        Assert.Equal(
            """
            {"gemReceived":false,"newLeaguePopupShown":false,"gameIntroFtueDone":false,
            "ftueCurrentMatch":0,"ftueLastCompletedSeason":0,"ftueCollectionSetIntroduced":false,
            "lastPlayedLeague":{"RegionId":"europe","LeagueId":3,"TierId":12},"quilletIntroPlayed":false,"dorrowIntroPlayed":false,
            "dueloIdIntroPlayed":null,"socialLastCheckDateNewFriend":null,
            "TimeFirstOpen":"07/31/2026 09:05:00","retentionSet":false,"announcements":[{"id":"news","lastSeen":"08/01/2026 15:30:00"}],
            "leaderboardLastPosition":[{"rank":7,"leaderboardType":3}],"freeKickPlayed":false,"lastEventJoined":" ","DeeplinkUrl":null,"DeeplinkData":null}
            """.ReplaceLineEndings(""),
            _stored);
    }

    /// <summary>
    /// Four replies that give no usable state: a server error, no data, a refusal, and null where a
    /// bool belongs. If one were taken for an empty state, the update would replace the player's
    /// stored progress with defaults, so it must return false and send nothing.
    /// </summary>
    [Theory]
    [InlineData(HttpStatusCode.InternalServerError, "")]
    [InlineData(HttpStatusCode.OK, "{}")]
    [InlineData(HttpStatusCode.OK, """{"errors":[{"message":"No"}]}""")]
    [InlineData(HttpStatusCode.OK, """{"data":{"user":{"clientGameState":{"gameState":"{ \"gemReceived\": null }"}}}}""")]
    public async Task What_could_not_be_read_is_not_written_over(HttpStatusCode status, string answer)
    {
        _server.Answer("{ clientGameState", () => new(status) { Content = new StringContent(answer) });

        Assert.False(await _states.UpdateClientGameState(state => state.GemReceived = true));
        Assert.Null(_stored);
    }

    [Fact]
    public async Task Spoilt_dates_spoil_nothing_else()
    {
        _stored = """
            {"socialLastCheckDateNewFriend":"the other day","TimeFirstOpen":"long ago",
            "announcements":[{"id":"a","lastSeen":"soon"},{"id":"b","lastSeen":null},{"id":"c","lastSeen":"08/01/2026 15:30:00"}],"gemReceived":true}
            """;

        // An unreadable date becomes null where that is allowed and the year 1 in TimeFirstOpen,
        // while an announcement without a readable date is dropped, which leaves "c". gemReceived
        // comes last in the text, so true shows that reading went on past the bad dates.
        Assert.True(await _states.GetClientGameState() is { SocialLastCheckDateNewFriend: null, TimeFirstOpen.Year: 1, Announcements: [{ Id: "c" }], GemReceived: true });
    }

    [Fact]
    public async Task A_change_that_spans_a_change_of_account_is_dropped()
    {
        var queries = _server.CreateQueries();
        _server.Answer("{ clientGameState", () =>
        {
            // Changes the player while the read is still under way. Going on to write would put
            // the first player's state into the next player's account.
            queries.ChangePlayer();
            return Give("clientGameState");
        });

        Assert.False(await new ClientGameStateService(queries).UpdateClientGameState(state => state.GemReceived = true));
        Assert.Null(_stored);
    }

    /// <summary>
    /// _stored is null until the first update. The service must take that as a readable, new state,
    /// since the updates above succeed from there.
    /// </summary>
    HttpResponseMessage Give(string field) => new(HttpStatusCode.OK)
    {
        Content = new StringContent(BackendJson.Write(new { data = new { user = new Dictionary<string, object> { [field] = new { gameState = _stored } } } })),
    };
}
