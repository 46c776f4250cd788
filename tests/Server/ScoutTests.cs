using System.Text.Json.Nodes;
using Velmora.Server.Boards;
using Velmora.Server.Content;
using Velmora.Server.Drills;
using Velmora.Server.Players;
using Velmora.Server.Scout;

namespace Velmora.Tests;

public sealed class ScoutTests : IAsyncLifetime
{
    const string Purchase = "purchaseTalentScoutRecommendation", Gift = "giftTalentScoutRecommendation", Unlock = "unlockTalentScoutRecommendationSlot";
    const int Rich = 100_000;

    TestServer _server = null!;
    string _id = "";

    Player Player => _server.Player(_id);
    Find First => Player.Scout.Finds.First(find => find is { IsTaken: false, IsTopDrop: false, IsLocked: false });

    public async ValueTask InitializeAsync()
    {
        _server = await TestServer.StartAsync();
        _id = await _server.PlayAsGuest();
        await _server.Change(_id, player => player.Wallet["COINS"] = player.Wallet["GEMS"] = player.Wallet["TALENT_TOKENS"] = Rich);
        await Deal();
    }

    public ValueTask DisposeAsync() => _server.DisposeAsync();

    [Theory]
    [InlineData(Purchase, "locked", "COINS", "not_offered")]
    [InlineData(Purchase, "top", "COINS", "not_for_sale")]
    [InlineData(Purchase, "open", "TALENT_TOKENS", "not_for_sale")]
    [InlineData(Purchase, "taken", "COINS", "not_offered")]
    [InlineData(Purchase, "over", "COINS", "not_offered")]
    [InlineData(Purchase, "poor", "COINS", "not_enough")]
    [InlineData(Gift, "taken", "COINS", "not_offered")]
    [InlineData(Gift, "top", "GEMS", "not_for_sale")]
    [InlineData(Unlock, "open", "GEMS", "not_offered")]
    [InlineData(Unlock, "last", "TALENT_TOKENS", "not_for_sale")]
    public async Task What_the_scout_does_not_offer_costs_nothing(string deed, string which, string currency, string code)
    {
        var finds = Player.Scout.Finds;
        var id = (which switch { "locked" or "last" => finds[^1], "top" => finds.Single(find => find.IsTopDrop), _ => First }).Id;
        if (which == "taken") await Do(Purchase, id);
        if (which == "last") await Do(Unlock, finds[^2].Id, currency);
        if (which == "over") _server.Clock.Turn(Player.Scout.Until - _server.Clock.GetUtcNow());
        if (which == "poor") await _server.Change(_id, player => player.Wallet["COINS"] = 299);
        var (money, cards) = (Player.Wallet.Values.Sum(), Player.Cards.Count);

        Assert.Equal(code, TestServer.Code(await Do(deed, id, currency)));
        Assert.Equal((money, cards), (Player.Wallet.Values.Sum(), Player.Cards.Count));
    }

    [Fact]
    public async Task Passed_cards_outlive_a_refresh_but_not_the_day_and_a_deal_that_is_due_is_free()
    {
        var (passed, other) = (First, Player.Scout.Finds.Last(find => find is { IsLocked: false, IsTopDrop: false }));
        await Refresh();
        Assert.Contains($$"""{"id":"{{passed.Id}}","status":"REJECTED"}""", (await Deal()).ToJsonString());
        Assert.Null(TestServer.Refusal(await Do(Purchase, passed.Id)));

        _server.Clock.Turn(Player.Scout.Until - _server.Clock.GetUtcNow());
        await Refresh();
        Assert.Equal(Rich - 20, Player.Amount("GEMS"));
        Assert.Equal("not_offered", TestServer.Code(await Do(Purchase, other.Id)));
    }

    [Fact]
    public async Task Of_many_who_open_a_gift_at_the_same_moment_one_gets_it()
    {
        var gift = (string)(await Do(Gift, First.Id))["data"]!["rewardTracks"]![Gift]!["giftId"]!;
        Assert.Equal("Sender cannot claim the gift", TestServer.Refusal(await Redeem(_server.Token)));
        List<(string Id, string? Token)> friends = [];
        for (var i = 0; i < 4; i++) friends.Add((await _server.PlayAsGuest(), _server.Token));
        var cards = Cards();
        _server.Token = null;

        var answers = await Task.WhenAll(friends.Select(friend => Redeem(friend.Token)));

        Assert.Equal(3, answers.Count(answer => TestServer.Refusal(answer) == "Talent scout gift already claimed"));
        Assert.Equal(cards + 1, Cards());
        Assert.Equal(gift, Assert.Single(Player.Bundles, bundle => bundle.Kind == "TALENT_SCOUT_GIFT_CLAIMED").Source);

        int Cards() => friends.Sum(friend => _server.Player(friend.Id).Cards.Count);
        Task<JsonNode> Redeem(string? token) => _server.Ask(
            $$"""mutation { rewardTracks { redeemTalentScoutGift(input: { giftId: "{{gift}}" }) { giftId } } }""", null, _server.Token == null ? [("Authorization", "Bearer " + token)] : []);
    }

    [Theory]
    [InlineData(true, 59, 0)]
    [InlineData(true, 60, 1)]
    [InlineData(true, 90, 2)]
    [InlineData(false, 600, 0)]
    public async Task A_neighbour_takes_each_gift_after_its_hour_when_nobody_else_plays(bool isAlone, int minutes, int taken)
    {
        await Do(Gift, First.Id);
        _server.Clock.Turn(TimeSpan.FromMinutes(30));
        await Do(Gift, First.Id);
        var token = _server.Token;
        if (!isAlone) await _server.PlayAsGuest();
        _server.Token = token;

        for (var minute = 30; minute < minutes; minute += Math.Min(30, minutes - minute))
        {
            _server.Clock.Turn(TimeSpan.FromMinutes(Math.Min(30, minutes - minute)));
            await Deal();
        }

        var gifts = (await _server.Ask("{ rewardTracks { userSentGifts(statusFilter: CLAIMED) { receiverUsername } } }"))["data"]!["rewardTracks"]!["userSentGifts"]!.AsArray();
        Assert.Equal(taken, gifts.Count(gift => (string?)gift!["receiverUsername"] is { Length: > 0 }));
        Assert.Equal(taken, Player.Bundles.Count(bundle => bundle.Kind == "TALENT_SCOUT_GIFT_CLAIMED"));
    }

    [Fact]
    public async Task Drills_ask_for_a_gift_only_when_the_scout_has_come_and_count_it()
    {
        _server.Switches.Drills = true;
        Assert.Null(await FindDrill());
        await _server.Change(_id, player => player.Supporters = 80);
        Assert.False((await FindDrill())!.IsDone());

        await Do(Gift, First.Id);
        Assert.True(Drill()!.IsDone());

        DrillTask? Drill() => Player.Drills.Tasks.Find(task => task.Drill.Objective == Objective.Gifts);

        async Task<DrillTask?> FindDrill()
        {
            for (var day = 0; day < 12 && Drill() == null; day++)
            {
                _server.Clock.Turn(TimeSpan.FromDays(1));
                await Deal();
            }
            return Drill();
        }
    }

    [Fact]
    public async Task Each_bought_find_counts_in_the_event_for_transfers()
    {
        var (events, now) = (_server.Service<PartnerEvents>(), _server.Clock.GetUtcNow());
        events.SkipTo("BUY_APLAYER", now);
        await Do(Purchase, First.Id);
        await Do(Gift, First.Id);
        await Do(Purchase, First.Id, "unknown");

        Assert.Equal(2, _server.Service<ScoreStore>().Find(events.Running(now).Id, _id)?.Score);
    }

    [Fact]
    public async Task The_track_pays_each_step_once_and_begins_anew()
    {
        for (var i = 0; i < 3; i++)
        {
            await Do(Gift, First.Id);
            await _server.Ask($$"""mutation { user { redeemRewardBundle(input: { bundleId: "{{Player.Bundles[^1].Id}}" }) { id } } }""");
        }
        Assert.Equal("COMPLETED 150, ACTIVE 150, LOCKED 150", await Track());
        Assert.Equal(Rich + 30, Player.Amount("TALENT_TOKENS"));

        await _server.Change(_id, player => player.Scout.PointsUntil = _server.Clock.GetUtcNow());
        Assert.Equal("ACTIVE 0, LOCKED 0, LOCKED 0", await Track());
        Assert.Single(Player.Bundles, bundle => bundle.Kind == "TALENT_SCOUT");

        async Task<string> Track() => string.Join(", ", (await _server.Ask("{ rewardTracks { userTalentScoutRewardTrack { tasks { status progress } } } }"))
            ["data"]!["rewardTracks"]!["userTalentScoutRewardTrack"]!["tasks"]!.AsArray().Select(task => $"{task!["status"]} {task["progress"]}"));
    }

    [Fact]
    public void During_an_event_the_locked_cards_are_of_its_edition()
    {
        _server.Switches.Events = true;
        var (scouting, world, player) = (_server.Service<Scouting>(), _server.Service<World>(), Player);
        var (start, end) = scouting.Event(_server.Clock.GetUtcNow().AddYears(5))!.Value;

        scouting.DealIfOver(player, start);

        Assert.All(player.Scout.Finds.Where(find => find.IsLocked), find => Assert.Equal("stage", world.Footballer(find.Footballer).Edition));
        Assert.True(scouting.Event(end)!.Value.Start > end);
    }

    Task<JsonNode> Deal() => _server.Ask("{ rewardTracks { talentScoutRecommendations { recommendations { id status } } } }");

    Task<JsonNode> Refresh() => _server.Ask("""mutation { rewardTracks { refreshTalentScoutRecommendations(input: { currencyType: "GEMS" }) { recommendations { id } } } }""");

    Task<JsonNode> Do(string deed, string id, string currency = "COINS") =>
        _server.Ask($$"""mutation { rewardTracks { {{deed}}(input: { recommendationId: "{{id}}", currencyType: "{{currency}}" }) { giftId id } } }""");
}
