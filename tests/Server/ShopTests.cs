/*
 * Plays the shop's GraphQL fields against a running test server and compares refusal codes with
 * what the stored player has lost and gained. Before a test runs, InitializeAsync starts its
 * server and a guest with a known balance and no bundles, so Spent is simply the difference from
 * that balance. An ordinary purchase takes two requests, Prepare for an order and Complete to pay
 * it, and Buy joins them. The requests of the shop's field run through Ask, which names the field
 * "result" so that Result can unpack any of them. The server's clock and token are shared state,
 * moved together by PassDays.
 */
using System.Text.Json.Nodes;
using Velmora.Server.Accounts;
using Velmora.Server.Changes;
using Velmora.Server.Content;
using Velmora.Server.Players;
using Velmora.Server.Rewards;
using Velmora.Server.Shop;

namespace Velmora.Tests;

public sealed class ShopTests : IAsyncLifetime
{
    /// <summary>
    /// The starting balance in both currencies. Spent is measured against it, so a gain shows as a
    /// negative number, and a test that sets the wallet itself must compare the amounts directly.
    /// </summary>
    const int Rich = 100_000;

    /// <summary>
    /// Null only until InitializeAsync has run, which xunit awaits before the test's body.
    /// </summary>
    TestServer _server = null!;
    string _id = "";

    /// <summary>
    /// Looked up again at each use, so an assertion after a purchase or a restart sees the player
    /// as the server has him then.
    /// </summary>
    Player Player => _server.Player(_id);
    DateTimeOffset Now => _server.Clock.GetUtcNow();
    Shelves Shelves => _server.Service<Shelves>();
    (int Coins, int Gems) Spent => (Rich - Player.Amount("COINS"), Rich - Player.Amount("GEMS"));

    public async ValueTask InitializeAsync()
    {
        _server = await TestServer.StartAsync();
        _id = await _server.PlayAsGuest();
        await _server.Change(_id, player =>
        {
            player.Wallet["COINS"] = player.Wallet["GEMS"] = Rich;
            // Bundles the guest already has would spoil the counts and the Assert.Single calls
            // that look for bought ones.
            player.Bundles.Clear();
        });
    }

    public ValueTask DisposeAsync() => _server.DisposeAsync();

    /// <summary>
    /// Paying twice must neither fail nor charge twice: a client that lost the first answer asks
    /// again. The total of 800 coins, the price of one bronze_five, proves the single charge.
    /// </summary>
    [Fact]
    public async Task An_order_is_paid_once_and_only_by_its_owner()
    {
        var order = (string)Result(await Prepare("bronze_five", "COINS"))["id"]!;
        Assert.Equal("order_not_paid", TestServer.Code(await Query("getOrderData", "userPackIds", new { id = order })));

        await Complete(order);
        // With a restart between the two payments, the second one can only know from the disk that
        // the order is paid.
        await _server.Restart();
        Assert.Null(TestServer.Refusal(await Complete(order)));

        Assert.Equal((800, 0), Spent);
        Assert.Equal(Assert.Single(Player.Bundles).Id, (string?)Result(await Query("getOrderData", "userPackIds", new { id = order }))["userPackIds"]![0]);
        // From here the server's token is another guest's, while _id still names the buyer. The
        // order exists, but a stranger is told it is unknown.
        await _server.PlayAsGuest();
        Assert.Equal("order_unknown", TestServer.Code(await Complete(order)));
    }

    /// <summary>
    /// The refusal comes with Prepare, before there is an order. bronze_five sells for COINS in
    /// other tests, so its case turns on the currency alone. world_stage_pack has the right
    /// currency here, but the events that open its shop aren't switched on.
    /// </summary>
    [Theory]
    [InlineData("bronze_five", "GEMS")]
    [InlineData("weekly_five", "COINS")]
    [InlineData("ftue_welcome_pack", "COINS")]
    [InlineData("league_france", "COINS")]
    [InlineData("world_stage_pack", "WORLD_STAGE_CURRENCY")]
    [InlineData("offer-1", "GEMS")]
    public async Task What_isnt_on_the_shelves_for_this_money_cant_be_ordered(string id, string currency) =>
        Assert.Equal("not_for_sale", TestServer.Code(await Prepare(id, currency)));

    /// <summary>
    /// Both orders are prepared while they can be paid and are on sale. Completing them later must
    /// check again, or an old order would buy at a balance or a time that no longer allows it.
    /// </summary>
    [Fact]
    public async Task Balance_and_end_count_when_the_order_is_paid()
    {
        var pack = (string)Result(await Prepare("bronze_five", "COINS"))["id"]!;
        var offer = (string)Result(await Prepare(Shelves.Offers(Now).First().Id, "GEMS"))["id"]!;
        // One coin less than the 800 that bronze_five costs.
        await _server.Change(_id, player => player.Wallet["COINS"] = 799);
        // The day ends the offer, but bronze_five stays on sale, so each order fails for its own
        // reason: one for the balance, the other for its end.
        PassDays(1);

        Assert.Equal("not_enough", TestServer.Code(await Complete(pack)));
        Assert.Equal("not_for_sale", TestServer.Code(await Complete(offer)));
        Assert.Equal((799, Rich), (Player.Amount("COINS"), Player.Amount("GEMS")));
        Assert.Empty(Player.Bundles);
    }

    /// <summary>
    /// The pack adds 5 stamina and 3 injury boosters for 50 gems: 20 + 5 = 25 and 0 + 3 = 3. Were
    /// the bought stamina cut off at the starting 20, the first number would stay as it was.
    /// </summary>
    [Fact]
    public async Task Bought_boosters_go_beyond_the_cap_of_those_that_are_won()
    {
        await _server.Change(_id, player => (player.Wallet[Currency.Stamina], player.Wallet[Currency.Injury]) = (20, 0));

        Assert.Null(await Buy("team_doctor", "GEMS"));

        Assert.Equal((25, 3, 50), (Player.Amount(Currency.Stamina), Player.Amount(Currency.Injury), Spent.Gems));
    }

    /// <summary>
    /// Three things decide: the tutorial must be unfinished, the experiment switched on, and the
    /// pack not bought before. The test changes one at a time to see which refusal each gives.
    /// </summary>
    [Fact]
    public async Task The_welcome_pack_is_sold_once_and_only_in_the_tutorial()
    {
        const string Welcome = "ftue_welcome_pack";
        await _server.Change(_id, player => player.FtueCompleted = false);
        _server.Service<World>().Experiments["ftueExperiment"]!["ftueEnabled"] = false;
        Assert.Equal("not_for_sale", await Buy(Welcome, "COINS"));

        _server.Service<World>().Experiments["ftueExperiment"]!["ftueEnabled"] = true;
        // A tuple's parts are evaluated from left to right, so the first purchase succeeds and the
        // second meets the limit.
        Assert.Equal((null, "sold_out"), (await Buy(Welcome, "COINS"), await Buy(Welcome, "COINS")));
        // Unlike the daily limits of other packs, this one isn't renewed by a new day.
        PassDays(1);
        Assert.Equal("sold_out", await Buy(Welcome, "COINS"));

        await _server.Change(_id, player => player.FtueCompleted = true);
        // The pack is both bought and out of its time now. The answer changes from sold_out to
        // not_for_sale, so being off the shelves goes before the limit.
        Assert.Equal("not_for_sale", await Buy(Welcome, "COINS"));
        Assert.Equal((1, 500), (Player.Bundles.Count(bundle => bundle.Kind == "SHOP_REWARDS"), Spent.Coins));
    }

    /// <summary>
    /// The league of the day must not change in the middle of a day just because the player
    /// unlocked more leagues, or the packs on sale would change under him.
    /// </summary>
    [Fact]
    public async Task A_league_entered_today_sells_its_packs_from_tomorrow_on()
    {
        await _server.Change(_id, player => player.Unlocks.AddRange(from league in new[] { 1, 2 } select new BundledReward($"league-{league}", "LEAGUE_UNLOCK", $"{league}")));
        // The answer isn't looked at. The request stands between adding the two unlocks and the
        // check that the player has three leagues.
        await Query("getOrderData", "userPackIds", new { id = "" });
        Assert.Equal(3, Player.Leagues.Count);

        Assert.Equal(0, Shelves.LeagueOfDay(Player, Now));
        // The next three days show leagues 0, 1 and 2 once each. Which comes first is left open,
        // hence the sorting.
        Assert.Equal([0, 1, 2], Enumerable.Range(1, 3).Select(day => Shelves.LeagueOfDay(Player, Now.AddDays(day))).Order());
    }

    /// <summary>
    /// A league pack can be bought by an order or by purchaseLeaguePack. One purchase by the first
    /// and two by the second use up the same three a day, after which both refuse. The cost is 3 ×
    /// 1200 = 3600 coins either way.
    /// </summary>
    [Fact]
    public async Task A_league_pack_has_one_limit_a_day_on_both_of_its_roads()
    {
        Assert.Null(await Buy("league_england", "COINS"));
        Assert.Equal((null, null, "sold_out"), (await BuyLeaguePack(), await BuyLeaguePack(), await BuyLeaguePack()));
        Assert.Equal("sold_out", await Buy("league_england", "COINS"));
        Assert.Equal((3, 3600), (Player.Bundles.Count, Spent.Coins));

        PassDays(1);
        Assert.Null(await BuyLeaguePack());

        async Task<string?> BuyLeaguePack() => TestServer.Code(await Mutate("purchaseLeaguePack", "userPackId", new { leagueId = 0, machineName = "league_england" }));
    }

    /// <summary>
    /// The pack needs both the switch for events and a date at which its shop is open; the 21 days
    /// lead to such a date. Three can be bought a day, and the next day allows more.
    /// </summary>
    [Fact]
    public async Task The_stages_packs_come_back_each_day_while_its_shop_is_open()
    {
        _server.Switches.Events = true;
        PassDays(21);
        // This currency isn't among those that InitializeAsync fills.
        await _server.Change(_id, player => player.Wallet[Currency.WorldStage] = Rich);

        Assert.Equal((null, null, null, "sold_out"), (await BuyPack(), await BuyPack(), await BuyPack(), await BuyPack()));
        PassDays(1);
        Assert.Null(await BuyPack());

        Task<string?> BuyPack() => Buy("world_stage_pack", Currency.WorldStage);
    }

    [Fact]
    public async Task A_deal_gives_the_card_that_was_shown_once_and_ends_with_its_day()
    {
        // Read before anything is bought, so that the card and the price can be compared with what
        // the player was shown.
        var deals = Result(await Query("getShop", "dailyDeals { results { id price cardTypeId } }"))["dailyDeals"]!["results"]!;
        var card = (string?)Result(await BuyDeal(1))["userCardId"];

        // The purchase answers with the id of the new card. Its footballer is a number, turned
        // into text here because the shop lists cardTypeId as text.
        Assert.Equal((string?)deals[1]!["cardTypeId"], $"{Player.Cards.Single(own => own.Id == card).Footballer}");
        Assert.Equal("sold_out", TestServer.Code(await BuyDeal(1)));
        PassDays(1);
        // Deal 0 was never bought, so only the end of its day can explain the refusal.
        Assert.Equal("not_for_sale", TestServer.Code(await BuyDeal(0)));
        Assert.Equal(((int)deals[1]!["price"]!, 0), Spent);

        Task<JsonNode> BuyDeal(int place) => Mutate("purchaseDailyDeal", "userCardId", new { dailyDealId = (string?)deals[place]!["id"], currency = "COINS" });
    }

    /// <summary>
    /// The steps are relative, so the claims fall on days 0, 0, 1, 0 and 1. Only the first claim on
    /// day 0 and the first on day 1 pay, 15 gems each, which makes Spent -30. If a claim were
    /// refused only when the last one was on the same day, going back to day 0 would pay again.
    /// </summary>
    [Fact]
    public async Task Free_gems_come_once_a_day_also_when_the_clock_is_set_back()
    {
        List<string?> refusals = [];
        foreach (var days in new[] { 0, 0, 1, -1, 1 })
        {
            PassDays(days);
            refusals.Add(TestServer.Code(await Mutate("claimFreeGems", "success")));
        }

        Assert.Equal([null, "sold_out", null, "sold_out", "sold_out"], refusals);
        Assert.Equal(-30, Spent.Gems);
    }

    /// <summary>
    /// Buying for one team closes the offer of the other. When the event is over, its result must
    /// stay readable, with the purchase and the final scores, though nothing is sold any more.
    /// </summary>
    [Fact]
    public async Task Of_two_teams_one_can_be_bought_and_the_end_still_tells_which()
    {
        Assert.Null(Shelves.TwoTeams(Player, Now));
        // Goes on to a day whose number divides by seven, 8 to 14 days ahead. With a remainder of
        // 3, for example, that is 14 - 3 = 11 days.
        PassDays(14 - Days.Of(Now) % 7);
        // Kept from the first day of the event, so that its scores can be compared with the final
        // ones below.
        var sides = Shelves.TwoTeams(Player, Now)!.Sides;

        Assert.Null(await Buy(sides[1].Offer.Id, "GEMS"));
        Assert.Equal("sold_out", await Buy(sides[0].Offer.Id, "GEMS"));
        Assert.Equal("sold_out", await Buy(sides[1].Offer.Id, "GEMS"));
        // The wallet gains 600 coins, hence the minus, and loses 90 gems while 10 come back, 80 in
        // all.
        Assert.Equal((-600, 90 - 10, "bundle_south"), (Spent.Coins, Spent.Gems, Assert.Single(Player.Bundles).Source));

        PassDays(5);
        var teams = Result(await Query("getLatestPickOneBundleEvent", "event { teams { currentScore specialOffer { purchased } } }"))["event"]!["teams"]!.AsArray();
        Assert.Equal([false, true], teams.Select(team => (bool)team!["specialOffer"]!["purchased"]!));
        Assert.True((int)teams[0]!["currentScore"]! > sides[0].Score);
        // A day later the score is still the same, so it stopped growing when the event ended.
        Assert.Equal((int)teams[0]!["currentScore"]!, Shelves.TwoTeams(Player, Now.AddDays(1))!.Sides[0].Score);
        Assert.Equal("not_for_sale", await Buy(sides[0].Offer.Id, "GEMS"));
    }

    /// <summary>
    /// The clock stands still and only the time passed to Shelves moves: 200 steps of 11 days cover
    /// about six years. As 11 and 7 have no common divisor, seven steps in a row meet each day of
    /// the week.
    /// </summary>
    [Fact]
    public void Every_day_of_the_years_to_come_has_deals_and_offers_and_no_pack_twice()
    {
        foreach (var now in Enumerable.Range(0, 200).Select(step => Now.AddDays(step * 11)))
        {
            var special = Shelves.Offers(now).Concat(Shelves.SpecialPacks(Player, now)).ToList();
            // A pack that appeared twice would be counted once and leave fewer than three.
            Assert.Equal(3, special.DistinctBy(ware => ware.Pack).Count(ware => ware.End > now));
            Assert.Equal(3, Shelves.Deals(Player, now).DistinctBy(deal => deal.Footballer).Count(deal => deal.End == Days.Tomorrow(now)));
        }
    }

    /// <summary>
    /// Goes through the packs of the content itself, so a new pack is checked without a change
    /// here, whether or not it is on sale.
    /// </summary>
    [Fact]
    public async Task Every_pack_tells_whole_odds_in_seven_lines_and_three_cards_that_can_be_in_it()
    {
        foreach (var pack in _server.Service<World>().Shop.Packs)
        {
            var preview = Result(await Query("getPackPreview", "overallProbabilities { value likelihood } cards { id }", new { packId = pack.Key }));
            var odds = preview["overallProbabilities"]!.AsArray();
            var samples = preview["cards"]!.AsArray().Select(card => _server.Service<World>().Footballer(int.Parse((string)card!["id"]!))).ToList();

            Assert.InRange(odds.Count, 1, 7);
            // The likelihoods are fractional numbers, so their sum may miss 100 by a rounding
            // error.
            Assert.Equal(100, odds.Sum(line => (double)line!["likelihood"]!), tolerance: 0.01);
            // Three different cards are wanted, or as many as the pack has if it names fewer
            // players: with two named, two are enough. The key is passed along to tell which pack
            // failed.
            Assert.True(samples.Distinct().Count() >= Math.Min(3, pack.Of?.Players?.Length ?? 3), pack.Key);
            // A sample passes if at least one band of any slot holds its footballer, so the
            // preview can't show a card that the pack would never give.
            Assert.All(samples, sample => Assert.Contains(pack.Slots.SelectMany(slot => slot.Odds.Keys), band => World.InBand(band)(sample)));
            if (pack.Key == "card_pack_limited") Assert.Equal(["[70,74] 65", "[75,79] 35"], odds.Select(line => $"{line!["value"]!.ToJsonString()} {line["likelihood"]}"));
        }
    }

    [Fact]
    public async Task Cards_in_a_squad_or_the_album_are_locked_and_a_sale_between_two_pages_hides_no_card()
    {
        // Enough spare cards for the list to need several pages. Number 7 also gets a Set, which
        // puts it in the album and so locks it, although it is in no squad.
        await _server.Change(_id, player => player.Cards.AddRange(Enumerable.Range(0, 130).Select(i =>
            new OwnedCard { Id = $"spare-{i}", Footballer = player.Cards[0].Footballer, Set = i == 7 ? 308 : null })));
        string[] inUse = [.. Player.DivisionSquad().Roster.Select(place => place.Card!), "spare-7"];
        // Copied before the first sale, since the sold card must still be found in the list.
        var owned = Player.Cards.Select(card => card.Id).ToList();

        List<JsonNode> listed = [];
        string? cursor = null;
        do
        {
            var page = Result(await Query("getQuickSellCards", "next results { id locked card { price } }", new { cursor }));
            listed.AddRange(page["results"]!.AsArray()!);
            // Tries to sell the first listed card after each page. The first try succeeds and
            // moves the cards behind it up by one, so a cursor that counted positions would skip a
            // card. Later tries are refused, as the card is gone, and are ignored.
            await Sell((string)listed[0]["id"]!);
            cursor = (string?)page["next"];
        } while (cursor != null);

        // Both sides are sorted but not made distinct, so a card listed twice fails here as well
        // as one left out.
        Assert.Equal(owned.Order(), listed.Select(entry => (string)entry["id"]!).Order());
        Assert.Equal(inUse.Order(), listed.Where(entry => (bool)entry["locked"]!).Select(entry => (string)entry["id"]!).Order());
        Assert.Equal(("card_locked", "card_locked"), (await Sell(inUse[0]), await Sell("spare-7")));
        Assert.Equal((owned.Count - 1, -(int)listed[0]["card"]!["price"]!), (Player.Cards.Count, Spent.Coins));

        async Task<string?> Sell(string userCardId) => TestServer.Code(await Mutate("quickSellCard", "success", new { userCardId }));
    }

    /// <summary>
    /// The id of the request stands for the viewing. The second "a" is accepted but brings nothing,
    /// b and c count, and d meets the limit of three, hence five answers but three bundles.
    /// </summary>
    [Fact]
    public async Task A_video_counts_once_for_a_signed_in_player_up_to_the_days_limit()
    {
        List<string?> refusals = [];
        foreach (var viewing in "aabcd") refusals.Add(await Watch($"{viewing}"));
        Assert.Equal([null, null, null, null, "sold_out"], refusals);
        Assert.Equal(3, Player.Bundles.Count);

        PassDays(1);
        // The day is new and the limit unused, so this refusal comes from the unknown ad unit, and
        // the next viewing shows that it took nothing from the player.
        Assert.Equal("sold_out", await Watch("e", "unknown"));
        Assert.Null(await Watch("f"));
        _server.Token = null;
        Assert.Equal("unauthenticated", await Watch("g"));

        async Task<string?> Watch(string request, string adUnitId = "Shop_placement_1") =>
            TestServer.Code(await _server.Post(Videos.Path, new { adUnitId }, ("X-Request-Id", request)));
    }

    /// <summary>The token wouldn't last that long.</summary>
    void PassDays(int days)
    {
        _server.Clock.Turn(TimeSpan.FromDays(days));
        // Made after the clock has moved, so that its lifetime counts from the new time, also when
        // the clock goes back. It is for _id, whoever played last.
        _server.Token = _server.Service<Tokens>().Make(TokenKind.Game, _id);
    }

    /// <returns>The code of the refusal, if there is one.</returns>
    async Task<string?> Buy(string id, string currency) =>
        await Prepare(id, currency) is var order && TestServer.Code(order) is { } code ? code : TestServer.Code(await Complete((string)Result(order)["id"]!));

    /// <summary>
    /// Only creates the order. No money moves before Complete.
    /// </summary>
    Task<JsonNode> Prepare(string id, string currency) => Mutate("prepareOrder", "id", new { currency, packIds = new[] { id } });

    Task<JsonNode> Complete(string orderId) => Mutate("completeOrder", "id", new { orderId });

    Task<JsonNode> Query(string field, string members, object? input = null) => Ask("query", field, members, input);

    Task<JsonNode> Mutate(string field, string members, object? input = null) => Ask("mutation", field, members, input);

    /// <summary>
    /// Without input the argument is left out altogether: Query("getShop", "x") sends "query Shop {
    /// shop { result: getShop { x } } }".
    /// </summary>
    Task<JsonNode> Ask(string kind, string field, string members, object? input) =>
        _server.Ask($"{kind} Shop {{ shop {{ result: {field}{(input is null ? "" : "(input: $input)")} {{ {members} }} }} }}", new { input });

    /// <summary>
    /// An answer without a result throws with the server's refusal as its message, so a failing
    /// test tells the reason instead of a null reference.
    /// </summary>
    static JsonNode Result(JsonNode answer) => answer["data"]?["shop"]?["result"] ?? throw new InvalidOperationException(TestServer.Refusal(answer));
}
