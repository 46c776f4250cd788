/*
 * Checks the club's progression: the gauge towards the next level, the news of a level reached,
 * and what a refresh may change. Initialize sets the levels and the state at sign-in; Receive then
 * scripts an answer of the fake server and has the service fetch it. The bus carries the event for
 * new supporters and the log-out.
 */
namespace Velmora.Tests;

public class ClubProgressionTests
{
    readonly FakeServer _server = new();
    readonly Bus _bus = new();
    readonly ClubProgressionService _service;

    public ClubProgressionTests() => _service = new(_server.CreateQueries(), _bus);

    /// <summary>Each level needs 100 supporters more; the last of the ten is a bonus.</summary>
    static List<ClubLevel> Levels => [.. Enumerable.Range(0, 10).Select(id => new ClubLevel { Id = id, TotalNeededSupporters = id * 100 })];

    /// <summary>
    /// The gauge is the share of the way to the next level: (340 - 300) / 100 = 0.4. From id 8 on
    /// it stays at 1, since the bonus level doesn't start a new gauge.
    /// </summary>
    [Theory]
    [InlineData(0, 0, 0)]
    [InlineData(3, 340, 0.4)]
    [InlineData(7, 799, 0.99)]
    [InlineData(8, 800, 1)]
    [InlineData(9, 5000, 1)]
    public void The_gauge_fills_from_level_to_level_and_is_full_before_the_bonus(int id, int supporters, float gauge)
    {
        _service.Initialize(Levels, At(id, supporters));
        Assert.Equal(gauge, _service.GetCompletedCsRatioToLevelUp(), 0.001f);
    }

    [Fact]
    public async Task A_level_reached_since_the_sign_in_is_told()
    {
        _service.Initialize(Levels, At(2, 250));
        Assert.False(_service.HasLevelUp());

        await Receive(2, 299);
        Assert.False(_service.HasLevelUp());
        await Receive(4, 410);
        Assert.True(_service.HasLevelUp());
        // The level has risen from 4 to 8, but at 8 the gauge is full and no level-up is told.
        await Receive(8, 800);
        Assert.False(_service.HasLevelUp());
    }

    [Fact]
    public async Task A_new_level_is_news_also_for_who_has_looked_at_the_last()
    {
        _service.Initialize(Levels, At(2, 250));
        _service.HasSeenClubProgressionView = true;
        await Receive(2, 299);
        // More supporters within the same level leave the flag alone.
        Assert.True(_service.HasSeenClubProgressionView);

        var wasNews = false;
        // The flag is read inside the handler, so it must be cleared before the event goes out;
        // clearing it afterwards would fail here.
        _bus.Subscribe<NewClubSupportersEvent>(_ => wasNews = !_service.HasSeenClubProgressionView);
        await Receive(3, 300);
        Assert.True(wasNews);
    }

    [Fact]
    public async Task A_failed_refresh_changes_nothing_and_one_for_the_last_player_neither()
    {
        _service.Initialize(Levels, At(2, 250));
        var told = 0;
        _bus.Subscribe<NewClubSupportersEvent>(_ => told++);
        _server.Answer("userClubProgression", """{ "errors": [{ "message": "no" }] }""");
        await _service.FetchUserClubProgression();

        // The answer is made while the request is under way: the player changes in between, and
        // the 555 supporters belong to the one who has left.
        _server.Answer("userClubProgression", () =>
        {
            _bus.Publish(new LogOutEvent());
            _service.Initialize(Levels, At(0, 7));
            return new() { Content = new StringContent(Answer(5, 555)) };
        });
        await _service.FetchUserClubProgression();

        // The next player keeps their 7. The single event is the sum over everything since the
        // subscription, so neither the failed refresh nor the late answer may add another.
        Assert.Equal((7, 1), (_service.UserClubProgression!.SupportersCount, told));
    }

    static UserClubProgression At(int id, int supporters) => new() { Id = id, Level = id + 1, SupportersCount = supporters };

    static string Answer(int id, int supporters) =>
        $$"""{ "data": { "user": { "userClubProgression": { "supportersCount": {{supporters}}, "level": {{id + 1}}, "id": {{id}} } } } }""";

    Task Receive(int id, int supporters)
    {
        _server.Answer("userClubProgression", Answer(id, supporters));
        return _service.FetchUserClubProgression();
    }
}
