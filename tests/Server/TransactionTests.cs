/*
 * Checks that a change to players takes effect whole or not at all, using a test server that each
 * test starts for itself. Two nested classes plug a small feature into it: Diary offers a mutation
 * that touches two players and listens for activities, and DiaryTables gives it a table, so that a
 * transaction also leaves rows to count. Tests take Known, a snapshot of players as JSON, and
 * often the server's Rows, then act and compare. The later tests turn the clock or restart the
 * server to check healing, stamina, memory and dice.
 */
using System.Text.Json;
using Velmora.Server.Cards;
using Velmora.Server.Changes;
using Velmora.Server.GraphQl;
using Velmora.Server.Players;
using Velmora.Server.Storage;

namespace Velmora.Tests;

public class TransactionTests
{
    /// <summary>
    /// Entries belong to a player: Forget, with his id as $player, clears them when he is deleted,
    /// which ListenersHearOfWhatReallyHappened checks at its end.
    /// </summary>
    sealed class DiaryTables : ITables
    {
        public string Name => "diary";
        public string[] Steps => ["create table diary (player text not null references players, entry text not null)"];
        public string Forget => "delete from diary where player = $player";
    }

    /// <summary>A feature that writes down what it hears, and lets a player hand his last card to another for a coin.</summary>
    sealed class Diary(Database data) : IOperations, IListener<CardUpgraded>, IListener<PlayerRenamed>, IListener<ClubRenamed>
    {
        public List<string> Entries => data.All("select entry from diary", row => row.GetString(0));

        /// <summary>
        /// The payment comes last on purpose. By the time Pay can fail, the seller has his coin,
        /// the card has changed hands and the diary has its row, so a refusal leaves three things
        /// to undo. The seller needs at least one card, as Cards[^1] throws on an empty list.
        /// </summary>
        [Mutation("diary.sell")]
        public bool Sell(Transaction transaction, Player player, string to)
        {
            var buyer = transaction.Player(to);
            player.Earn("COINS", 1);
            buyer.Cards.Add(player.Cards[^1]);
            player.Cards.RemoveAt(player.Cards.Count - 1);
            Write(player, "sold");
            return buyer.Pay(new(1, "COINS")) ? true : throw new Refusal("He can't pay.");
        }

        public void Hear(Transaction transaction, CardUpgraded activity) => Write(activity.Player, $"level {activity.Card.Level}");

        public void Hear(Transaction transaction, PlayerRenamed activity) => Write(activity.Player, activity.Player.Name);

        public void Hear(Transaction transaction, ClubRenamed activity) => Write(activity.Player, activity.Player.Club.Name);

        /// <summary>
        /// Writes straight to the database and not through a player, so the row tests whether the
        /// transaction also covers what a feature stores by itself.
        /// </summary>
        void Write(Player player, string entry) => data.Run("insert into diary values ($player, $entry)", ("$player", player.Id), ("$entry", entry));
    }

    static Task<TestServer> Start() => TestServer.StartAsync(typeof(Diary), typeof(DiaryTables));

    /// <summary>
    /// Two ways to fail. With an empty second part the buyer has 0 coins and Sell itself refuses.
    /// Otherwise he has 1 coin, the sale succeeds, and the same request then renames the seller to
    /// the buyer's name, which is taken.
    /// </summary>
    [Theory]
    [InlineData("refused by its rule", "")]
    [InlineData("refused when the second player is stored", "user { setUsername(input: { username: $name }) { username } }")]
    public async Task AChangeOverTwoPlayersThatFailsHalfWayLeavesBothAsTheyWere(string how, string then)
    {
        await using var server = await Start();
        var buyer = await server.PlayAsGuest();
        // The seller must sign in last: Ask names no player, and the test counts on it speaking
        // for the latest guest.
        var seller = await server.PlayAsGuest();
        await server.Change(buyer, player => player.Wallet["COINS"] = then == "" ? 0 : 1);
        // Taken after the wallet is set, so that the comparison covers the mutation alone.
        var (rows, known) = (server.Rows(), Known(server, buyer, seller));

        var answer = await server.Ask($"mutation {{ diary {{ sell(to: $buyer) }} {then} }}", new { buyer, name = server.Player(buyer).Name });

        Assert.True(TestServer.Refusal(answer) is "He can't pay." or "This name is taken.", how);
        Assert.Equal(rows, server.Rows());
        Assert.Equal(known, Known(server, buyer, seller));
    }

    [Fact]
    public async Task ChangesThatShareAFlushSeeEachOtherAndFailAlone()
    {
        await using var server = await Start();
        string[] two = [await server.PlayAsGuest(), await server.PlayAsGuest()];
        var (transactions, diary, before) = (server.Service<Transactions>(), server.Service<Diary>(), Known(server, two));
        var coins = server.Player(two[0]).Amount("COINS");
        using var held = new ManualResetEventSlim();
        // The continuation must run on another thread. Otherwise SetResult could run the rest of
        // the test inside the first transaction, before it reaches held.Wait.
        var (holding, wrote) = (new TaskCompletionSource(TaskCreationOptions.RunContinuationsAsynchronously), server.Rows());

        // The first sale stops with its changes made but not finished, which gives the test time
        // to look from outside and to queue the others behind it.
        var first = transactions.Run(transaction =>
        {
            diary.Sell(transaction, transaction.Player(two[0]), two[1]);
            holding.SetResult();
            held.Wait();
        });
        await holding.Task;
        // Read while the first sale is held: neither the players nor the rows may show it yet.
        var (seenMeanwhile, rowsMeanwhile) = (Known(server, two), server.Rows());
        // ToList starts all thirty before the first is let go; a lazy Select would start them only
        // in WhenAll, after held.Set. Even numbers sell from the first player to the second, odd
        // ones the other way round.
        var others = Enumerable.Range(0, 30).Select(i => transactions.Run(transaction =>
        {
            diary.Sell(transaction, transaction.Player(two[i % 2]), two[1 - i % 2]);
            if (i % 3 == 0)
                throw new InvalidOperationException();
        })).ToList();
        held.Set();
        // WhenAll waits for every task before it throws, so the counts below are final.
        await Assert.ThrowsAsync<InvalidOperationException>(() => Task.WhenAll([first, .. others]));

        Assert.Equal(before, seenMeanwhile);
        Assert.Equal(wrote, rowsMeanwhile);
        // Ten of the thirty fail (0, 3, up to 27), and 20 sales and the first one leave 21
        // entries. Five of the failures are even and five odd, so ten sales each way cancel out,
        // and only the first sale's coin shows in the balances.
        Assert.Equal((10, 21), (others.Count(other => other.IsFaulted), diary.Entries.Count));
        Assert.Equal([coins + 1, coins - 1], two.Select(id => server.Player(id).Amount("COINS")));
        // After a restart the players must come from storage, so equality shows that what was seen
        // in memory was also written.
        var after = Known(server, two);
        await server.Restart();
        Assert.Equal(after, Known(server, two));
    }

    [Fact]
    public async Task ListenersHearOfWhatReallyHappened()
    {
        await using var server = await Start();
        var taken = server.Player(await server.PlayAsGuest()).Name;
        var id = await server.PlayAsGuest();
        // Enough experience for the upgrade further down.
        await server.Change(id, player => player.Cards[0].Xp = 5000);

        // Three requests, one entry: the taken name is refused, the first "Night owl" is a real
        // change, and the second changes nothing.
        foreach (var username in new[] { taken, "Night owl", "Night owl" })
            await server.Ask("mutation { user { setUsername(input: $input) { username } } }", new { input = new { username } });
        await server.Ask("""mutation { user { updateUserClub(input: { name: "Night owls" }) { name } } }""");
        await server.Ask("mutation { cards { upgrade(input: $input) { cardName } } }", new { input = new { userCardId = server.Player(id).Cards[0].Id } });

        Assert.Equal(["Night owl", "Night owls", "level 2"], server.Service<Diary>().Entries);
        await server.Service<Transactions>().Run(transaction => transaction.Delete(id));
        Assert.Empty(server.Service<Diary>().Entries);
    }

    [Fact]
    public async Task AQueryCatchesUpAndAClockSetBackTakesNothingAway()
    {
        await using var server = await TestServer.StartAsync();
        var id = await server.PlayAsGuest();
        var now = server.Clock.GetUtcNow();
        await server.Change(id, player => player.Cards[0].Injury = new(now, now.AddHours(5)));

        // The turns add up: the clock stands 4, then 6, then 3 hours after the injury. The last
        // time lies within the five hours again, yet the card stays healed, because the query at 6
        // hours has already settled it.
        foreach (var (hours, injured) in new[] { (4, true), (2, false), (-3, false) })
        {
            server.Clock.Turn(TimeSpan.FromHours(hours));
            var answer = await server.Ask("{ footballers { userFootballers { statuses { injury { expiration } } } } }");
            Assert.Equal(injured, answer.ToJsonString().Contains("expiration"));
        }
    }

    [Fact]
    public async Task AClockSetBackNeitherTiresACardNorRestsItTwice()
    {
        await using var server = await TestServer.StartAsync();
        // The empty with makes a copy, so tiring the card leaves the server's player alone.
        var (card, stamina, now) = (server.Player(await server.PlayAsGuest()).Cards[0] with { }, server.Service<Stamina>(), server.Clock.GetUtcNow());

        // Tired at a time a day before the card's own. If that moved the card's time back, the day
        // in between would count as rest.
        stamina.Tire(card, 30, now.AddDays(-1));

        // 100 less 30 is 70, both a day ago and now; rest counts only from now on, and one hour
        // brings 8.
        Assert.Equal([70, 70, 78], new[] { -24, 0, 1 }.Select(hours => stamina.Of(card, now.AddHours(hours))));
    }

    [Fact]
    public async Task AFailedChangeOfACardIsNotStoredWithTheNext()
    {
        await using var server = await TestServer.StartAsync();
        var id = await server.PlayAsGuest();
        await server.Change(id, player => player.Cards[0].Xp = 1);

        await Assert.ThrowsAsync<Refusal>(() => server.Change(id, player =>
        {
            player.Cards[0].Xp = 2;
            throw new Refusal("No.");
        }));
        // Another card is changed, so a 2 left over from the failed change would be stored along
        // with it and show up here.
        await server.Change(id, player => player.Cards[1].Xp = 3);

        Assert.Equal([1, 3], server.Player(id).Cards[..2].Select(card => card.Xp));
    }

    [Fact]
    public async Task APlayerWhoHasGoneLeavesTheMemoryAndComesBackWhole()
    {
        await using var server = await TestServer.StartAsync();
        var gone = await server.PlayAsGuest();
        var (stays, before) = (await server.PlayAsGuest(), Known(server, gone));

        server.Clock.Turn(TimeSpan.FromHours(1));
        // The other player acts after the hour has passed, so he is the one who must stay in
        // memory.
        await server.Change(stays, player => player.Earn("COINS", 1));

        // Looked up before Known, which fetches the player again.
        Assert.Null(server.Service<PlayerMemory>().Find(gone));
        Assert.NotNull(server.Service<PlayerMemory>().Find(stays));
        Assert.Equal(before, Known(server, gone));
    }

    [Fact]
    public async Task DiceAreTheSameAfterARestartAndOthersOnAnotherServer()
    {
        await using var server = await TestServer.StartAsync();
        await using var other = await TestServer.StartAsync();
        var first = Throw(server);
        await server.Restart();

        Assert.Equal(first, Throw(server));
        Assert.NotEqual(first, Throw(other));

        // "is var" always matches and only gives the dice a name within the expression, so both
        // draws come from the same dice; the empty array is never returned.
        static float[] Throw(TestServer server) => server.Service<SecretDice>().For("a match") is var dice ? [dice.Next(), dice.Next()] : [];
    }

    /// <summary>
    /// Cards are written beside the player, so they are compared whatever the player's own JSON
    /// holds.
    /// </summary>
    static string Known(TestServer server, params string[] ids) =>
        string.Join('\n', ids.Select(server.Player).Select(player => JsonSerializer.Serialize(new { player, player.Cards })));
}
