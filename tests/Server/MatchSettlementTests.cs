/*
 * Checks what a finished match pays and costs: coins, supporters, division points, card XP and
 * stamina, and the XP report. Each test gets a fresh server and guest, whose state at setup is
 * kept in _before as the base for differences. Arrange stages the goals, TestMatch plays the
 * match, and the reward is then claimed through a bundle, while XP and stamina are read from the
 * cards. The Ends listener collects MatchEnded events, which shows that a match is settled once,
 * however the player leaves it. The clock moves when a test turns it, so stage the goals before
 * the half concerned is played.
 */
using System.Text.Json.Nodes;
using Velmora.Server.Changes;
using Velmora.Server.Matches;
using Velmora.Server.Matches.Engine;
using Velmora.Server.Players;

namespace Velmora.Tests;

public sealed class MatchSettlementTests : IAsyncLifetime
{
    /// <summary>
    /// Handed to the server at start by its type and fetched back through Service, so the tests
    /// read the same list that the server's events fill.
    /// </summary>
    sealed class Ends : IListener<MatchEnded>
    {
        public List<MatchEnded> Heard { get; } = [];

        public void Hear(Transaction transaction, MatchEnded activity) => Heard.Add(activity);
    }

    TestServer _server = null!;
    string _id = "";
    Player _before = null!;

    /// <summary>
    /// Looks the player up anew on each use, so assertions see the present state, while _before
    /// stays the one read at setup.
    /// </summary>
    Player Player => _server.Player(_id);
    List<MatchEnded> Ended => _server.Service<Ends>().Heard;

    public async ValueTask InitializeAsync()
    {
        _server = await TestServer.StartAsync(typeof(Ends));
        _id = await _server.PlayAsGuest();
        _before = Player;
        // Default for tests that do not arrange goals themselves: a 1:0 win, worth 150 coins.
        Arrange("+", "");
    }

    public ValueTask DisposeAsync() => _server.DisposeAsync();

    [Theory]
    [InlineData("+", 150, 10, 3, 60)]
    [InlineData("+-", 100, 6, 1, 50)]
    [InlineData("-", 70, 4, 0, 40)]
    public async Task AResultPaysOnce(string goals, int coins, int supporters, int points, int xp)
    {
        Arrange(goals, "");
        await TestMatch.AddTwin(_server, _id);
        using var match = await TestMatch.Play(_server, _id);

        // The match is already over here. Connecting again and ending half-time again must not pay
        // a second time, which the balance check in Redeem would reveal.
        await match.Connect();
        await match.Hear();
        await _server.Ask("mutation($id:String!) { matches { htActions(input: { matchId: $id, substitutions: [] }) { matchId } } }", new { id = match.Id });
        await Redeem(match);

        Assert.Equal((coins, supporters, points), (Player.Amount("COINS") - _before.Amount("COINS"), Player.Supporters, Player.DivisionPoints));
        // The eleven who played gain XP and drop from 100 to 92 stamina; the five on the bench
        // keep 100 and gain nothing.
        Assert.Equal([.. Enumerable.Repeat((xp, 92.0), 11), .. Enumerable.Repeat((0, 100.0), 5)], Player.Cards.Select(card => (Gained(card), card.Stamina)));
        Assert.Equal((match.Id, match.Stored.Score), (Ended.Single().MatchId, Ended[0].Score));
    }

    [Theory]
    [InlineData("never connects")]
    [InlineData("drops the socket")]
    [InlineData("signs in again")]
    [InlineData("looks for another match")]
    public async Task AMatchIsPlayedOutForAPlayerWho(string leaves)
    {
        var guest = _server.Token;
        // A player who never connects is left with a match just found, the others with one waiting
        // at half-time. The two kinds get different time limits below.
        using var match = leaves == "never connects" ? await TestMatch.Find(_server, _id) : await TestMatch.AtHalfTime(_server, _id);
        await match.Leave();
        // Five seconds away must not end the match yet. A dropped socket has ended it after five
        // more, a match never joined after two more minutes.
        await Wait(TimeSpan.FromSeconds(5));
        Assert.Empty(Ended);

        await (leaves switch
        {
            "never connects" => Wait(TimeSpan.FromMinutes(2)),
            "drops the socket" => Wait(TimeSpan.FromSeconds(5)),
            "signs in again" => SignInAgain(),
            _ => TestMatch.Search(_server, _id),
        });
        Assert.Single(Ended);
        // The match has been settled by now. An hour more must neither raise a second event nor
        // add a second bundle.
        await Wait(TimeSpan.FromHours(1));
        await Redeem(match);

        Assert.Single(Ended);
        Assert.Equal(_before.Amount("COINS") + 150, Player.Amount("COINS"));

        async Task SignInAgain() => await _server.SignIn(await _server.CreateAccount("back@game.test", "a long password"), _id, guest);
    }

    [Fact]
    public async Task AMatchGoesOnWhileAGuestElsewhereIsAskedWhetherHeLeavesHisClub()
    {
        var account = await _server.CreateAccount("home@game.test", "a long password");
        await _server.SignIn(account, _id, _server.Token);
        using var match = await TestMatch.AtHalfTime(_server, _id);

        var guest = await _server.PlayAsGuest();
        // A second guest signs in to an account that already has a club. That alone leaves the
        // account's running match untouched; the sign-in without a guest below is what ends it.
        await _server.SignIn(account, guest, _server.Token);
        Assert.Empty(Ended);

        await _server.SignIn(account);
        Assert.Single(Ended);
    }

    [Fact]
    public async Task HalfAMatchCostsAndBringsHalfAndSkillsCount()
    {
        // One goal each makes a draw, worth 50 XP for a whole match.
        Arrange("+", "-");
        var (off, on, learner, runner) = (Player.Cards[5].Id, Player.Cards[11].Id, Player.Cards[1].Id, Player.Cards[2].Id);
        await _server.Change(_id, player => (player.Cards[1].Skills, player.Cards[2].Skills) = (["fast-learner"], ["big-lungs"]));

        using var match = await TestMatch.Play(_server, _id, (off, on));

        // The card that left and the one that came on each get half: 25 of 50 XP, and 4 of 8
        // stamina lost. The fast learner gains 57 instead of 50, and big lungs cut the loss from 8
        // to 6.4. Rounding removes floating-point noise before the comparison.
        Assert.Equal([(25, 96), (25, 96), (57, 92), (50, 93.6)], new[] { off, on, learner, runner }
            .Select(id => Player.Cards.Find(card => card.Id == id)!).Select(card => (Gained(card), Math.Round(card.Stamina, 2))));
        Assert.Equal((1, _before.Traits.Count), (Ended[0].Substitutions, Ended[0].ActiveTraits));
    }

    [Fact]
    public async Task XpStopsAtTheDaysLimitAndAtTheLastLevel()
    {
        Arrange("+", "-");
        // Card 0 has earned 980 XP today and card 1 stands ten short of 7500. A draw is worth 50,
        // so the first gets 20 up to the day's 1000, the second 10 up to the last level, and the
        // third the full 50.
        await _server.Change(_id, player =>
        {
            (player.Cards[0].XpDay, player.Cards[0].XpOfDay, player.Cards[0].Xp) = (DateOnly.FromDateTime(_server.Clock.GetUtcNow().UtcDateTime), 980, 1000);
            player.Cards[1].Xp = 7490;
        });

        using var today = await TestMatch.Play(_server, _id);
        Assert.Equal([20, 10, 50], (await Report(today))["cards"]!.AsArray().Take(3).Select(card => (int)card!["earnings"]!["baseXp"]!));
        _server.Clock.Turn(TimeSpan.FromHours(12));
        using var tomorrow = await TestMatch.Play(_server, _id);

        // After the clock has turned, card 0 earns in full again: 1000 + 20 + 50 = 1070. Card 1
        // stays at 7500.
        Assert.Equal((1070, 7500), (Player.Cards[0].Xp, Player.Cards[1].Xp));
    }

    /// <summary>
    /// The order of goals decides: "+-" then "+" is 2:1 after leading and earns nothing extra, "-+"
    /// then "+" is 2:1 from behind, and "++" then "+" is 3:0.
    /// </summary>
    [Theory]
    [InlineData("+-", "+", "")]
    [InlineData("-+", "+", "highlight_comeback")]
    [InlineData("++", "+", "highlight_leaguesapart")]
    public async Task TheReportAddsUpAndHasOneStar(string first, string second, string highlight)
    {
        Arrange(first, second);
        await TestMatch.AddTwin(_server, _id);
        using var match = await TestMatch.Play(_server, _id);

        var report = await Report(match);

        var (cards, highlights) = (report["cards"]!.AsArray(), report["matchHighlights"]!.AsArray());
        var scorers = match.Stored.Own(MomentKind.Goal);
        // Scorers are not staged, so a hat-trick may happen by chance. The expectation is
        // therefore worked out from the stored match, with the hat-trick ahead of the other
        // highlight.
        string[] expected = [scorers.Count == 3 && scorers.Distinct().Count() == 1 ? "highlight_hattrick" : "", highlight];
        Assert.Equal(expected.Where(name => name != ""), highlights.Select(bonus => (string?)bonus!["highlightName"]));
        Assert.Equal(Player.Cards[..11].Select(card => (card.Id, card.Xp, Gained(card))), cards.Select(card => ((string)card!["cardId"]!, (int)card["xp"]!, (int)card["earnings"]!["baseXp"]!)));
        // A card's own figure already includes its part of the highlights, but the team total does
        // not, so their amounts are added before comparing with what the cards gained.
        Assert.Equal(Player.Cards.Sum(Gained), (int)report["totalTeamBaseXpEarnings"]! + highlights.Sum(bonus => (int)bonus!["amount"]!));
        Assert.Contains((string)cards.Single(card => (bool)card!["earnings"]!["starPlayer"]!)!["cardId"]!, scorers);
        Assert.Equal([400, 1500, 3600, 7500, 7500], cards[0]!["xpRequirements"]!.AsArray().Select(level => (int)level!["maxXp"]!));
    }

    [Fact]
    public async Task AHatTrickAgainstABetterElevenIsTwoHighlights()
    {
        using var found = await TestMatch.Find(_server, _id);
        var (stored, striker) = (found.Stored, Player.Cards[9].Id);
        Moment Goal(string card, bool home) => new(1, MomentKind.Goal, home, card, "", new(1, 1, "", false));
        // Built by hand and given straight to MatchXp, since staged cues cannot name a scorer. The
        // search above supplies just the starters and the opponent. The rival goal in between must
        // not spoil the hat-trick.
        var match = new Match
        {
            Id = "",
            PlayerId = _id,
            Started = default,
            SquadId = "",
            SquadName = "",
            Starters = stored.Starters,
            Opponent = stored.Opponent,
            Handicap = 3,
            Moments = [Goal(striker, true), Goal(striker, true), Goal("theirs", false), Goal(striker, true)],
        };

        // Each starter counts as having played the whole match, at 60 XP. Over eleven cards the
        // expected amounts come to 15 each for the hat-trick and 10 each for the stronger
        // opponent.
        var report = _server.Service<MatchXp>().Give(match, stored.Starters.ToDictionary(place => place.Card, _ => 1.0), 60);

        Assert.Equal([new("highlight_hattrick", 165), new XpHighlight("highlight_differentlevel", 110)], report.Highlights);
        Assert.Equal(striker, report.Cards.Single(card => card.Star).Card);
    }

    /// <summary>"+" is a goal of the player's, "-" one against him.</summary>
    void Arrange(string first, string second)
    {
        static Cue[] Goals(string half) => [.. half.Select(goal => new Cue(MomentKind.Goal, goal == '+'))];
        (_server.Switches.Match.FirstHalf, _server.Switches.Match.SecondHalf) = (Goals(first), Goals(second));
    }

    /// <summary>
    /// Matches cards by id rather than by position. The card must have been owned at setup, or Find
    /// returns null and this throws.
    /// </summary>
    int Gained(OwnedCard card) => card.Xp - _before.Cards.Find(was => was.Id == card.Id)!.Xp;

    async Task Wait(TimeSpan time)
    {
        // Turning the clock comes first, so that the request after it reaches the server at the
        // new time.
        _server.Clock.Turn(time);
        await _server.Ask("query { user { userDetails { username } } }");
    }

    /// <summary>Exactly one bundle must be waiting, and nothing has been paid before it.</summary>
    Task Redeem(TestMatch match)
    {
        Assert.Equal((_before.Amount("COINS"), 0), (Player.Amount("COINS"), Player.Supporters));
        var bundle = Player.Bundles.Single(bundle => bundle.Kind == "MATCH_REWARDS");
        Assert.Equal(match.Id, bundle.Source);
        return _server.Ask("mutation($input:RedeemRewardBundleInput!) { user { redeemRewardBundle(input: $input) { id } } }", new { input = new { bundleId = bundle.Id } });
    }

    async Task<JsonNode> Report(TestMatch match) => (await _server.Ask(
        """
        query($matchId:String!, $isLeague:Boolean) { matches { matchXpDistributions(matchId: $matchId, isLeague: $isLeague) {
          totalTeamBaseXpEarnings matchHighlights { highlightName amount } cards { cardId xp xpRequirements { maxXp } earnings { baseXp starPlayer } } } } }
        """,
        new { matchId = match.Id, isLeague = false }))["data"]!["matches"]!["matchXpDistributions"]!;
}
