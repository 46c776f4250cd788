/*
 * Tries the debug mutations, which a server knows only when it runs as a developer's. Start gives
 * such a server and Debug wraps a single field into a mutation. The tests check that the fields
 * are hidden otherwise, that bad input is refused, and what a reset does to club rewards and the
 * running event.
 */
using System.Text.Json.Nodes;
using Velmora.Server.Boards;
using Velmora.Server.Rewards;

namespace Velmora.Tests;

public class DebugTests
{
    [Theory]
    [InlineData("resetFtueStatus { status }")]
    [InlineData("resetClubProgression(input: { supportersCount: 5000 }) { status }")]
    [InlineData("resetRewardTrackProgress(input: { points: 50, rewardTrackId: 108 }) { status }")]
    [InlineData("rewindLastLoginStreakClaim(input: { hours: 24 })")]
    [InlineData("startNewRotatingEvent(input: { eventId: 4 })")]
    public async Task Only_a_developers_server_knows_it(string field)
    {
        await using var test = await TestServer.StartAsync();
        await test.PlayAsGuest();

        Assert.Equal("unknown_operation", TestServer.Code(await Debug(test, field)));
        // The flag is set before the restart, and the same guest then sends the same call with
        // success.
        test.Developer = true;
        await test.Restart();
        Assert.Null(TestServer.Refusal(await Debug(test, field)));
    }

    /// <summary>
    /// A negative count, a track and an event other than those accepted above, and the largest int
    /// as hours, which is far more than any date can go back.
    /// </summary>
    [Theory]
    [InlineData("resetClubProgression(input: { supportersCount: -1 }) { status }")]
    [InlineData("resetRewardTrackProgress(input: { points: 5, rewardTrackId: 7 }) { status }")]
    [InlineData("rewindLastLoginStreakClaim(input: { hours: 2147483647 })")]
    [InlineData("startNewRotatingEvent(input: { eventId: 9 })")]
    public async Task Nonsense_is_refused(string field)
    {
        await using var test = await Start();
        await test.PlayAsGuest();

        Assert.NotNull(TestServer.Refusal(await Debug(test, field)));
        // The refusal must be a deliberate one and not the result of a failure inside the server.
        Assert.Empty(test.Faults);
    }

    [Fact]
    public async Task A_club_that_goes_up_and_down_has_each_levels_reward_waiting_once()
    {
        await using var test = await Start();
        var id = await test.PlayAsGuest();

        var high = await Waiting(5000);
        Assert.NotEmpty(high);
        // Going down takes the waiting rewards away, and going up again brings back the same list,
        // without doubles.
        Assert.Empty(await Waiting(0));
        Assert.Equal(high, await Waiting(5000));

        async Task<List<string>> Waiting(int supporters)
        {
            // The order matters: set the supporters, ask for the level, and only then read the
            // bundles.
            await Debug(test, $"resetClubProgression(input: {{ supportersCount: {supporters} }}) {{ status }}");
            await test.Ask("query { user { userClubProgression { level } } }");
            return [.. test.Player(id).Bundles.Where(bundle => bundle.Kind == BundleKind.ClubLevel).Select(bundle => bundle.Source)];
        }
    }

    [Fact]
    public async Task A_new_event_of_the_wanted_kind_takes_the_place_of_the_running_one()
    {
        await using var test = await Start();
        await test.PlayAsGuest();
        // The time is read once and the clock isn't turned, so the old event must end by the very
        // moment at which the new one already runs.
        var (events, now) = (test.Service<PartnerEvents>(), test.Clock.GetUtcNow());

        // the second time the same kind is running already
        for (var i = 0; i < 2; i++)
        {
            var old = events.Running(now).Id;
            await Debug(test, "startNewRotatingEvent(input: { eventId: 4 })");

            var running = events.Running(now);
            Assert.Equal("UPGRADE_CARD", running.Round.Activity);
            Assert.InRange(now, running.Board.Start!.Value, running.Board.End!.Value);
            Assert.True(events.Find(old, now)!.Board.End <= now);
        }
    }

    static async Task<TestServer> Start()
    {
        // Developer has to be set before the server starts, so Restart serves as the first start
        // here.
        var test = new TestServer { Developer = true };
        await test.Restart();
        return test;
    }

    static Task<JsonNode> Debug(TestServer test, string field) => test.Ask($"mutation {{ debug {{ {field} }} }}");
}
