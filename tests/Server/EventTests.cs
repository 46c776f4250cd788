/*
 * Moves a guest through the calendar of versus weeks and stage events and checks joining, points,
 * prizes, drills, tokens and the stage's league. Now, Player and Week are worked out anew at each
 * use, so they follow the clock. Pass turns the clock and then makes an empty change that brings
 * the player up to date. JoinAndClaim takes a side in the current week and redeems the bundle that
 * comes with it.
 */
using System.Text.Json.Nodes;
using Velmora.Server.Changes;
using Velmora.Server.Drills;
using Velmora.Server.Events;
using Velmora.Server.GraphQl;
using Velmora.Server.Leagues;
using Velmora.Server.Players;
using Velmora.Server.Rewards;
using Velmora.Server.Shop;
using Velmora.Server.Storage;

namespace Velmora.Tests;

/// <summary>They begin a day and a half before the end of a versus week; two more follow, then a stage event.</summary>
public sealed class EventTests : IAsyncLifetime
{
    TestServer _server = null!;
    string _id = "";

    DateTimeOffset Now => _server.Clock.GetUtcNow();
    Player Player => _server.Player(_id);
    EventCalendar Calendar => _server.Service<EventCalendar>();
    VersusScores Scores => _server.Service<VersusScores>();
    /// <summary>
    /// Use it only while a versus week runs, as there is none during a stage event. It moves with
    /// the clock, so a test that needs an earlier week must keep it in a local before calling Pass.
    /// </summary>
    VersusWeek Week => Calendar.Versus(Now)!;

    public async ValueTask InitializeAsync()
    {
        _server = await TestServer.StartAsync();
        _id = await _server.PlayAsGuest();
    }

    public ValueTask DisposeAsync() => _server.DisposeAsync();

    [Fact]
    public void On_every_day_of_five_years_exactly_one_event_runs()
    {
        // LatestStage can return an event that isn't running, hence the check of its bounds, with
        // the start included and the end not.
        var days = Enumerable.Range(0, 5 * 365).Select(day => Now.AddDays(day))
            .Select(now => (Versus: Calendar.Versus(now), Stage: Calendar.LatestStage(Player, now) is { } stage && stage.Start <= now && now < stage.End ? stage : null)).ToList();
        Assert.All(days, day => Assert.True(day.Versus is null != day.Stage is null));
        // The first week is cut by the starting day and the last by the end of the range, so only
        // the whole ones between must have seven days.
        Assert.Equal([7], days.Where(day => day.Versus is not null).CountBy(day => day.Versus!.Id).Select(week => week.Value).Skip(1).SkipLast(1).Distinct());
        // The first stage event begins after the starting day and is whole, so only the last is
        // left out.
        Assert.Equal([14], days.Where(day => day.Stage is not null).CountBy(day => day.Stage!.Id).Select(stage => stage.Value).SkipLast(1).Distinct());
    }

    [Fact]
    public void The_neighbours_leave_the_end_open_and_a_keen_player_mostly_decides_it()
    {
        // The guest has joined no side, so these leads hold no points of a player.
        var leads = Enumerable.Range(0, 200).Select(Calendar.Week).Select(week => Scores.OfSide(week, 0, week.End) - Scores.OfSide(week, 1, week.End)).ToList();
        // Of 200 weeks the left side wins 30 to 70 percent by itself, and at least 80 percent with
        // 800 points more.
        Assert.InRange(leads.Count(lead => lead > 0), 60, 140);
        Assert.InRange(leads.Count(lead => lead + 800 > 0), 160, 200);
    }

    [Fact]
    public async Task A_side_is_joined_once_and_only_while_its_event_runs()
    {
        var first = Week;
        Assert.Null((await _server.Ask("query($id: String!) { events { dueloXPlayerEvent(input: { eventId: $id }) { player { teamId } } } }", new { id = first.Id }))["data"]!["events"]!["dueloXPlayerEvent"]);
        Assert.Equal("event_not_open", TestServer.Code(await Join(Calendar.Week(first.Number + 1).TeamId(0))));
        await JoinAndClaim(1);
        // Joining the same side again is no error, but the empty id means that no second bundle is
        // given.
        Assert.Equal("", (string?)(await Join(first.TeamId(1)))["data"]!["events"]!["joinEvent"]!["joinEventRewardBundleId"]);
        Assert.Equal("side_chosen", TestServer.Code(await Join(first.TeamId(0))));
        // The ten points come from the claimed bundle, and the repeated join adds none.
        Assert.Equal(10, Assert.Single(Player.Events.Versus).Points);

        // A day and a half was left, so two days lead into the next week and the ended one has its
        // prize waiting.
        await Pass(2);
        await Claim(Player.Bundles.Single(bundle => bundle.Kind == BundleKind.VersusEvent).Id);
        await JoinAndClaim(0);
        // Back in the first week's time, that week can't be joined a second time. The list then
        // starts at the week after the two the player was in.
        await Pass(-2);
        Assert.Equal("event_not_open", TestServer.Code(await Join(first.TeamId(0))));
        Assert.Equal(Calendar.Week(first.Number + 2).Id, (string?)(await _server.Ask("query { events { dueloXEvents { eventId } } }"))["data"]!["events"]!["dueloXEvents"]![0]!["eventId"]);
        await Pass(2);
        // Passing the end of the first week again must not bring back the prize that was claimed.
        Assert.DoesNotContain(Player.Bundles, bundle => bundle.Kind == BundleKind.VersusEvent);
    }

    /// <summary>
    /// The side joined, the lead the left side ends with, and whether the player wins. With a lead
    /// of 0 the left loses and the right wins.
    /// </summary>
    [Theory]
    [InlineData(0, 0, false)]
    [InlineData(1, 0, true)]
    [InlineData(0, 1, true)]
    public async Task The_prize_goes_by_the_last_point_and_a_tie_to_the_right(int side, int leftLead, bool wins)
    {
        var week = Week;
        await JoinAndClaim(side);
        // Brings the left side's final lead to exactly leftLead. With 900 to 950 and a wanted lead
        // of 1 it is 1 - 900 + 950 = 51, which makes 951 to 950. It is worked out after joining,
        // so the player's own points are in it.
        var missing = leftLead - Scores.OfSide(week, 0, week.End) + Scores.OfSide(week, 1, week.End);
        await _server.Change(_id, _ => _server.Service<Database>().Run("insert into versus_points values ($week, null, 0, $points)", ("$week", week.Number), ("$points", missing)));
        // A long absence and one more catching up must still leave a single prize, that of the
        // week joined.
        await Pass(400);
        await Pass(1);
        var prize = Assert.Single(Player.Bundles, bundle => bundle.Kind == BundleKind.VersusEvent);
        // The losing side gets a bundle too; only the winner's holds the pack of the side.
        Assert.Equal((week.Id, wins), (prize.Source, prize.Rewards.Any(reward => reward.Value == week.Edition.Sides[side].Pack)));
    }

    /// <summary>
    /// Versus tokens need a joined side and a lead, so two days on, in a week not yet joined, there
    /// are none. Day 21 lies in the stage event, which pays without joining and even after a
    /// defeat; by day 30 it is over.
    /// </summary>
    [Theory]
    [InlineData(false, 0, 1, "")]
    [InlineData(true, 0, 1, "EVENT_TOKENS 10")]
    [InlineData(true, 0, 0, "")]
    [InlineData(true, 2, 1, "")]
    [InlineData(true, 21, 1, "WORLD_STAGE_CURRENCY 3")]
    [InlineData(false, 21, -1, "WORLD_STAGE_CURRENCY 1")]
    [InlineData(false, 30, 1, "")]
    public async Task A_match_brings_the_tokens_of_the_event_that_runs(bool joins, int days, int lead, string pay)
    {
        if (joins)
            await JoinAndClaim(0);
        await Pass(days);
        Assert.Equal(pay, string.Concat(_server.Service<EventPay>().ForMatch(Player, lead, Now).Where(reward => reward.Value != "0").Select(reward => $"{reward.Kind} {reward.Value}")));
    }

    [Fact]
    public async Task A_drill_counts_for_the_side_when_it_is_claimed_and_one_done_before_promises_nothing()
    {
        _server.Switches.Drills = true;
        // The argument is the drill's index, not a count. This drill is done before the side is
        // joined, so it alone shows no event tokens below.
        await Finish(1);
        await JoinAndClaim(0);
        var day = await _server.Ask("query { rewardTracks { userDailyDrills { tasks { rewards { rewardKind } } } } }");
        var tasks = day["data"]!["rewardTracks"]!["userDailyDrills"]!["tasks"]!.AsArray();
        Assert.Equal([true, false, true], tasks.Take(3).Select(task => task!.ToJsonString().Contains(RewardKind.EventTokens)));

        // Taken after joining, so the ten points of the join are already in it.
        var before = Scores.OfSide(Week, 0, Now);
        await Finish(0);
        // Finishing the drill put its bundle last in the list. The five points reach both player
        // and side when it is claimed: 10 + 5 = 15.
        await Claim(Player.Bundles[^1].Id);
        Assert.Equal((15, before + 5), (Player.Events.Versus[0].Points, Scores.OfSide(Week, 0, Now)));

        Task Finish(int drill) => _server.Change(_id, player => _server.Service<DrillRules>().Advance(player, player.Drills.Tasks[drill].Drill.Objective, _ => int.MaxValue));
    }

    [Fact]
    public async Task A_drill_that_is_claimed_in_the_next_event_counts_in_its_own_and_changes_no_winner()
    {
        _server.Switches.Drills = true;
        await JoinAndClaim(0);
        var week = Week;
        await _server.Change(_id, player =>
        {
            // Set to 15 so that the drill's five points reach 20, the step of the track whose
            // bundle is looked for at the end.
            player.Events.Versus[0].Points = 15;
            _server.Service<DrillRules>().Advance(player, player.Drills.Tasks[0].Drill.Objective, _ => int.MaxValue);
        });
        var (drill, score) = (Player.Bundles[^1].Id, Scores.OfSide(week, 0, week.End));
        await Pass(2);
        await JoinAndClaim(1);
        await Claim(drill);
        // The late claim goes to the old week's entry, 15 + 5 = 20, while the new week has only
        // the ten from joining.
        Assert.Equal([20, 10], Player.Events.Versus.Select(entry => entry.Points));
        // The player's entry grew but the side's final score didn't, so the winner stays the same.
        Assert.Equal(score, Scores.OfSide(week, 0, week.End));
        Assert.Single(Player.Bundles, bundle => bundle.Source == BundleKind.Loose($"{week.Edition.Track}/20"));
    }

    /// <summary>
    /// The days count from day 21, inside the stage event. After ten more the shop is still open;
    /// after eleven it has closed and 50 tokens have become 1000 coins, 20 for each. After 35 stage
    /// wares are on sale again, but the old tokens are still gone.
    /// </summary>
    [Theory]
    [InlineData(10, true, 50, 0)]
    [InlineData(11, false, 0, 1000)]
    [InlineData(35, true, 0, 1000)]
    public async Task Stage_tokens_are_good_until_their_own_shop_closes(int daysLater, bool isSold, int tokens, int coins)
    {
        await Pass(21);
        await _server.Change(_id, player => (player.Wallet[Currency.WorldStage], player.Wallet[Currency.Coins]) = (50, 0));
        await Pass(daysLater);
        // Catches up a second time, which must not exchange anything again.
        await Pass(0);
        Assert.Equal((tokens, coins), (Player.Amount(Currency.WorldStage), Player.Amount(Currency.Coins)));
        Assert.Equal(isSold ? 3 : 0, _server.Service<Shelves>().All(Player, Now).Count(ware => ware.Id.Contains("stage")));
    }

    /// <summary>
    /// The stage event runs from day 15.5, after the rest of the first week and two more, to day
    /// 29.5. So days 16 and 29 lie inside it, and 15 and 29.6 outside.
    /// </summary>
    [Theory]
    [InlineData(15, "league_closed")]
    [InlineData(16, "requirements_unmet")]
    [InlineData(29, "requirements_unmet")]
    [InlineData(29.6, "league_closed")]
    public async Task The_stages_league_is_played_only_while_its_event_runs(double daysLater, string refusal)
    {
        await _server.Change(_id, player => player.Unlocks.Add(new("", RewardKind.League, "7")));
        await Pass(daysLater);

        var match = Player.Leagues.Single(entry => entry.League == 7).Season.Next!.Id;
        // The match is refused in every case. The code requirements_unmet shows that the league
        // itself was open and something else was missing.
        var refused = await Assert.ThrowsAsync<Refusal>(() => _server.Service<Transactions>().Run(transaction => _server.Service<SeasonReferee>().Decide(transaction, transaction.Find(_id)!, match)));
        Assert.Equal(refusal, refused.Code);

        var regions = (await _server.Ask("query { init { leagues { leagues { id startTime endTime } } } }"))["data"]!["init"]!["leagues"]!.AsArray();
        var leagues = regions.SelectMany(region => region!["leagues"]!.AsArray()).Select(league => (Id: (int)league!["id"]!, Start: (DateTimeOffset?)league["startTime"], End: (DateTimeOffset?)league["endTime"])).ToList();
        Assert.Equal(7, Assert.Single(leagues, league => league.Start is not null).Id);
        // The times told to the game must agree with the referee's answer.
        Assert.Equal(refusal != "league_closed", leagues.Exists(league => league.Start <= Now && Now < league.End));
    }

    [Fact]
    public async Task A_stage_event_that_has_ended_is_told_only_to_those_who_were_there()
    {
        // Day 29 is still within the stage event, so the guest created next is there for its last
        // hours. The one created a day later has missed it and sees only the next.
        await Pass(29);
        await _server.PlayAsGuest();
        await Pass(1);
        Assert.True(await Stages() is [var ended, var next] && ended < Now && Now < next);
        await _server.PlayAsGuest();
        Assert.True(Now < Assert.Single(await Stages()));

        async Task<List<DateTimeOffset>> Stages() =>
            [.. (await _server.Ask("query { init { seasonalEvents { endDate } } }"))["data"]!["init"]!["seasonalEvents"]!.AsArray().Select(stage => (DateTimeOffset)stage!["endDate"]!)];
    }

    /// <summary>And the player is caught up.</summary>
    Task Pass(double days)
    {
        // Negative days set the clock back, and zero only catches the player up again.
        _server.Clock.Turn(TimeSpan.FromDays(days));
        return _server.Change(_id, _ => { });
    }

    /// <summary>
    /// Returns the whole answer, so that a test can read either the bundle or the code of a
    /// refusal.
    /// </summary>
    Task<JsonNode> Join(string teamId) => _server.Ask("mutation($teamId: String!) { events { joinEvent(input: { teamId: $teamId }) { joinEventRewardBundleId } } }", new { teamId });

    /// <summary>
    /// Only for the first join of a week, since a repeated one gives an empty id with nothing to
    /// claim.
    /// </summary>
    async Task JoinAndClaim(int side) => await Claim((string)(await Join(Week.TeamId(side)))["data"]!["events"]!["joinEvent"]!["joinEventRewardBundleId"]!);

    async Task Claim(string id) => Assert.Null(TestServer.Refusal(await _server.Ask("mutation($id: String!) { user { redeemRewardBundle(input: { bundleId: $id }) { id } } }", new { id })));
}
