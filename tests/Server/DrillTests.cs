/*
 * Follows the daily drills over days, restarts and claims. Before each test InitializeAsync starts
 * a server, switches drills on and creates the guest. Day asks for the current day as the game
 * does, Finish completes the first drills directly on the player, and AutoClaim asks for whatever
 * the server pays by itself.
 */
using System.Text.Json.Nodes;
using Velmora.Server.Content;
using Velmora.Server.Drills;
using Velmora.Server.Rewards;

namespace Velmora.Tests;

public sealed class DrillTests : IAsyncLifetime
{
    TestServer _server = null!;
    string _id = "";

    DrillBook Book => _server.Player(_id).Drills;

    public async ValueTask InitializeAsync()
    {
        _server = await TestServer.StartAsync();
        _server.Switches.Drills = true;
        _id = await _server.PlayAsGuest();
    }

    public ValueTask DisposeAsync() => _server.DisposeAsync();

    [Fact]
    public async Task A_day_stays_as_it_was_dealt_over_a_restart_and_a_clock_that_is_set_back()
    {
        // One finished drill makes progress part of what is compared.
        await Finish(1);
        var dealt = (await Day()).ToJsonString();
        await _server.Restart();
        _server.Clock.Turn(TimeSpan.FromDays(-3));
        Assert.Equal(dealt, (await Day()).ToJsonString());
        // The finished drill's day hasn't ended by the clock that was set back, so it isn't paid.
        Assert.Empty(await AutoClaim());
    }

    [Fact]
    public async Task Days_differ_and_ask_for_no_change_of_one_who_has_no_reserve()
    {
        // Removes each card that is in no place of the squad or only in a SUB place, which leaves
        // the starters alone.
        await _server.Change(_id, player => player.Cards.RemoveAll(card => player.DivisionSquad().Roster.TrueForAll(place => place.Card != card.Id || place.Area == "SUB")));
        List<string[]> days = [];
        for (var i = 0; i < 12; i++)
        {
            _server.Clock.Turn(TimeSpan.FromDays(1));
            days.Add([.. (await Day())["tasks"]!.AsArray().Select(task => (string)task!["objectiveType"]!)]);
        }
        // Except also drops doubles, so a count of five means five different objectives, none of
        // them a change.
        Assert.All(days, day => Assert.Equal(5, day.Except([Objective.Changes]).Count()));
        // More than five kinds over twelve days means that the days can't all be alike.
        Assert.True(days.SelectMany(day => day).Distinct().Count() > 5);
    }

    [Fact]
    public async Task The_day_is_completed_by_claims_and_only_what_has_ended_is_paid_by_itself()
    {
        await Finish(5);
        // A promise that has nothing to do with the drills; AutoClaim must leave it waiting to the
        // end.
        await _server.Change(_id, player => _server.Service<RewardGiver>().Promise(player, BundleKind.TrackTask, "season-0/3", new Reward("COINS", "5")));
        Assert.Empty(await AutoClaim());
        foreach (var task in (await Day())["tasks"]!.AsArray())
        {
            // Asked before each claim: all five drills are done, but the day stays active even
            // when four are claimed.
            Assert.Equal("ACTIVE", (string?)(await Day())["status"]);
            await _server.Ask("mutation($id: String!) { user { redeemRewardBundle(input: { bundleId: $id }) { id } } }", new { id = (string?)task!["rewardBundleId"] });
        }
        Assert.Equal("COMPLETED", (string?)(await Day())["status"]);

        _server.Clock.Turn(TimeSpan.FromDays(1));
        Assert.Single(await AutoClaim());
        Assert.Contains(_server.Player(_id).Bundles, bundle => bundle.Source == "season-0/3");
    }

    Task Finish(int count) => _server.Change(_id, player =>
    {
        // The callback answers int.MaxValue whatever it is asked, so a single step reaches any
        // goal.
        foreach (var task in player.Drills.Tasks.Take(count)) _server.Service<DrillRules>().Advance(player, task.Drill.Objective, _ => int.MaxValue);
    });

    async Task<JsonNode> Day() =>
        (await _server.Ask("query { rewardTracks { userDailyDrills { status expiryTime tasks { id objectiveType status progress rewardBundleId } } } }"))["data"]!["rewardTracks"]!["userDailyDrills"]!;

    async Task<JsonArray> AutoClaim() => (await _server.Ask("mutation { user { autoClaimRewardBundles { bundleId } } }"))["data"]!["user"]!["autoClaimRewardBundles"]!.AsArray();
}
