/*
 * Checks that stored players survive restarts, older and newer data, damaged files and a killed
 * server. The tests change the database behind the server's back, by Alter through SQL or by Kill
 * on a copy of the data folder, and then start a server on the result. Either the server opens the
 * data without loss, or it refuses and leaves what is on the disk as it was. The last tests
 * compare the cards in memory with those on the disk, and keep the card's type from allowing
 * changes that can't be noticed.
 */
using System.Reflection;
using System.Runtime.CompilerServices;
using CsCheck;
using Velmora.Server.Changes;
using Velmora.Server.Players;
using Velmora.Server.Storage;

namespace Velmora.Tests;

public class StoredDataTests
{
    const string Name = "{ user { userDetails { coreId username } } }";

    /// <summary>"OldData/1" is a folder as the first server left it: a guest with one upgraded card, and a registered account. It is never made anew.</summary>
    [Fact]
    public async Task TheFirstServersFolderOpensAndPlays()
    {
        // Not started yet, so that the old files lie in the folder before a server opens it for
        // the first time.
        await using var server = new TestServer();
        foreach (var file in Directory.GetFiles(Path.Combine(AppContext.BaseDirectory, "OldData", "1")))
            File.Copy(file, Path.Combine(server.Data, Path.GetFileName(file)));
        await server.Restart();

        await server.SignIn((string)(await server.Post("account/login/", new { username = "ada@example.org", password = "correct horse" }))["data"]!["access"]!);
        Assert.Equal("Old member", (string?)(await server.Ask(Name))["data"]!["user"]!["userDetails"]!["username"]);
        // The folder also holds a token of its guest, the only way back to a player without a
        // password.
        var refresh = File.ReadAllText(Path.Combine(server.Data, "guest-refresh-token"));
        await server.SignIn((string)(await server.Post("account/login/refresh/", new { refresh }))["data"]!["access"]!);
        var guest = server.Player((string)(await server.Ask(Name))["data"]!["user"]!["userDetails"]!["coreId"]!);
        var card = Assert.Single(guest.Cards, card => card.Level == 2);
        Assert.Equal(("Old guest", 16, 750, 500, 1), (guest.Name, guest.Cards.Count, guest.Amount("COINS"), card.Xp, card.Skills.Count));
        Assert.Equal(guest.Cards[..11].Select(card => card.Id), guest.Squads[0].Roster.Select(place => place.Card));

        Assert.True(guest is { FtueCompleted: true, Tutorial: { StaminaAt: not null, UpgradeAt: not null } });

        // A card with enough experience, so that the upgrade is accepted and the old data is
        // written as well as read.
        var next = guest.Cards.First(card => card is { Level: 1, Xp: >= 400 });
        Assert.Null(TestServer.Refusal(await server.Ask("mutation { cards { upgrade(input: $input) { cardName } } }", new { input = new { userCardId = next.Id } })));
        await server.Restart();
        Assert.Equal((16, 2), (server.Player(guest.Id).Cards.Count, server.Player(guest.Id).Cards.Count(card => card.Level == 2)));
        // The players' data, with the journal beside it, must be readable by its owner alone.
        // Windows has no such file modes, and asking for them there would throw.
        if (!OperatingSystem.IsWindows())
            foreach (var file in Directory.GetFiles(server.Data, "players.db*"))
                Assert.Equal(UnixFileMode.UserRead | UnixFileMode.UserWrite, File.GetUnixFileMode(file));
    }

    /// <summary>
    /// A database can be newer in two ways: a known feature has had more steps than this server
    /// knows, or there is a feature it has never heard of.
    /// </summary>
    [Theory]
    [InlineData("update versions set steps = steps + 1 where feature = 'players'")]
    [InlineData("insert into versions values ('a feature of next year', 1)")]
    public async Task ANewerDatabaseIsRefused(string change)
    {
        await using var server = await TestServer.StartAsync();
        await Alter(server, change);
        Assert.Contains("newer version", (await Assert.ThrowsAsync<NewerDataException>(server.Restart)).Message);
    }

    [Theory]
    [InlineData("gone", true)]
    [InlineData("emptied", true)]
    [InlineData("rubbish", true)]
    [InlineData("rubbish after its first page", false)]
    [InlineData("a few bytes short", false)]
    public async Task ADamagedDatabaseAndItsJournalStayAsTheyAre(string damage, bool hasJournal)
    {
        await using var server = await TestServer.StartAsync();
        var id = await server.PlayAsGuest();
        // With a name there is a change that only the journal holds; without one the journal has
        // been emptied. The damage is done to the copy, while the first server keeps its own
        // files.
        var folder = Kill(server, id, hasJournal ? ["LATEST"] : []);
        string[] files = [Path.Combine(folder, "players.db"), Path.Combine(folder, "players.db-wal")];
        var content = File.ReadAllBytes(files[0]);
        // "rubbish" overwrites the whole file, the longer name only what follows the first 4096
        // bytes, so the file still begins like a database. The fixed seed gives the same bytes on
        // each run.
        if (damage.StartsWith("rubbish"))
            new Random(1).NextBytes(content.AsSpan(damage == "rubbish" ? 0 : 4096));
        File.WriteAllBytes(files[0], damage switch { "emptied" => [], "a few bytes short" => content[..^3], _ => content });
        if (damage == "gone")
            File.Delete(files[0]);
        // The list is needed: left lazy, the files would be read only after the start and be
        // compared with themselves. A missing file reads as null, so one that was created anew
        // would be noticed too.
        var before = files.Select(Read).ToList();

        await Assert.ThrowsAsync<DamagedDataException>(() => Velmora.Server.GameServer.StartAsync(new(folder)));

        Assert.Equal(before, files.Select(Read));

        static byte[]? Read(string file) => File.Exists(file) ? File.ReadAllBytes(file) : null;
    }

    /// <summary>
    /// SQLite stops at the first part of a journal whose checksum is wrong and says nothing, so the
    /// latest changes would vanish silently. The server must notice this, name the journal and
    /// leave it as it is.
    /// </summary>
    [Theory]
    [InlineData("")]
    [InlineData("emptied")]
    [InlineData("cut short")]
    [InlineData("rubbish")]
    public async Task TheLastChangesOfAKilledServerAreThereOrTheirJournalIsNamedAndKept(string damage)
    {
        await using var server = await TestServer.StartAsync();
        var id = await server.PlayAsGuest();
        // Two changes, one after the other, so that a journal cut short can lose the later one and
        // keep the earlier.
        var folder = Kill(server, id, "FIRST", "LATEST");
        var journal = Path.Combine(folder, "players.db-wal");
        var content = File.ReadAllBytes(journal);
        if (damage == "rubbish")
            new Random(1).NextBytes(content.AsSpan(content.Length / 2, 100));
        content = damage switch { "emptied" => [], "cut short" => content[..(content.Length * 2 / 3)], _ => content };
        File.WriteAllBytes(journal, content);

        if (damage == "")
        {
            await using var next = await Velmora.Server.GameServer.StartAsync(new(folder));
            Assert.Equal("LATEST", next.Get<Database>().First("select name from players where id = $id", row => row.GetString(0), ("$id", id)));
            return;
        }
        var failure = await Assert.ThrowsAsync<DamagedDataException>(() => Velmora.Server.GameServer.StartAsync(new(folder)));
        Assert.Equal(journal, failure.File);
        Assert.Equal(content, File.ReadAllBytes(journal));
    }

    /// <summary>
    /// Stands for a player saved by a newer server, either with a higher version or with a member
    /// that this one doesn't know. Reading and saving him here would drop that member, so the
    /// change must be refused.
    /// </summary>
    [Theory]
    [InlineData("players", "$.Version")]
    [InlineData("players", "$.Trophies")]
    [InlineData("cards", "$.Autograph")]
    public async Task ANewerPlayerIsRefusedAndLosesNothing(string table, string member)
    {
        await using var server = await TestServer.StartAsync();
        await server.PlayAsGuest();
        // The document is stored as a blob, so it is turned into text for json_set and back again.
        await Alter(server, $"update {table} set document = cast(json_set(cast(document as text), '{member}', 999) as blob)");
        // The server must read the altered rows from the disk and not go on with the player it has
        // in memory.
        await server.Restart();
        var before = server.Rows();

        Assert.Equal("newer_data", TestServer.Code(await server.Ask("""mutation { user { setUserLanguage(input: "de") } }""")));
        Assert.Equal(before, server.Rows());
    }

    /// <summary>
    /// While the footballer is unknown, the card is hidden but not deleted.
    /// </summary>
    [Fact]
    public async Task ACardWhoseFootballerIsMissingWaitsForHim()
    {
        await using var server = await TestServer.StartAsync();
        var id = await server.PlayAsGuest();
        var card = server.Player(id).Cards[0];
        await SetFootballer(-1);

        // One request both saves the player and lists his cards and squads, so the hidden card has
        // to survive a save. Of 16 cards 15 are left, and its id appears nowhere in the answer.
        var answer = await server.Ask("""mutation { user { setUserLanguage(input: "de") } footballers { userFootballers { id } } squads { userSquads { teamOvr roster { footballerId } } } }""");
        Assert.Equal(15, answer["data"]!["footballers"]!["userFootballers"]!.AsArray().Count);
        Assert.DoesNotContain(card.Id, answer.ToJsonString());

        await SetFootballer(card.Footballer);
        // Back in its old place, the first, and not added at the end.
        Assert.Equal(card.Id, server.Player(id).Cards[0].Id);

        async Task SetFootballer(int footballer)
        {
            await Alter(server, $"update cards set document = cast(json_set(cast(document as text), '$.Footballer', {footballer}) as blob) where id = '{card.Id}'");
            await server.Restart();
        }
    }

    /// <summary>
    /// The match can't be played on when a card on each side has lost its footballer. It must then
    /// end with the score it had, and not block the player's requests.
    /// </summary>
    [Fact]
    public async Task AnOpenMatchWithAMissingFootballerEndsAsItStands()
    {
        await using var server = await TestServer.StartAsync();
        var id = await server.PlayAsGuest();
        using var match = await TestMatch.Find(server, id);
        var atHalfTime = match.Stored.Score;
        await Alter(server, "update matches set document = cast(json_set(cast(document as text), '$.Opponent.Cards[3].Footballer', -1, '$.Starters[3].Card.Footballer', -1) as blob)");
        server.Clock.Turn(TimeSpan.FromHours(1));

        // A query that has nothing to do with matches is enough to close the one whose time is
        // over.
        Assert.Null(TestServer.Refusal(await server.Ask(Name)));

        Assert.Equal((true, atHalfTime), (match.Stored.IsOver, match.Stored.Score));
    }

    [Fact]
    public async Task WhateverHappensToCardsReachesTheDisk()
    {
        await using var server = await TestServer.StartAsync();
        var id = await server.PlayAsGuest();
        // CsCheck makes up series of one to five steps. They share one player, whose cards carry
        // over from series to series, so they must run on one thread.
        await Gen.Select(Gen.Int[0, 2], Gen.Int[0, 1000]).Array[1, 5].SampleAsync(async steps =>
        {
            await server.Change(id, player => Array.ForEach(steps, step => Take(player.Cards, step.Item1, step.Item2)));
            // Compares the written form of each card in order, so a lost, stale or misplaced card
            // shows.
            Assert.Equal(server.Player(id).Cards.Select(PlayerDocument.Write), server.Service<PlayerRows>().Read(id)!.Player.Cards.Select(PlayerDocument.Write));
        }, iter: 50, threads: 1);

        static void Take(List<OwnedCard> cards, int step, int which)
        {
            // Step 0 adds a copy with an id of its own, 1 removes a card and 2 raises its
            // experience. The remainder keeps any number within the list: 1000 with 16 cards means
            // index 8. The last card is never removed, since the remainder and the copy need one.
            if (step == 0 || cards.Count == 1)
                cards.Add(cards[0] with { Id = Guid.NewGuid().ToString() });
            else if (step == 1)
                cards.RemoveAt(which % cards.Count);
            else
                cards[which % cards.Count].Xp++;
        }
    }

    /// <summary>A change inside a member would reach the stored card before its transaction ends, and never the disk.</summary>
    [Fact]
    public void ACardsMembersCanOnlyBeReplaced()
    {
        Assert.Empty(typeof(OwnedCard).GetProperties().Where(member => !IsFixed(member.PropertyType)).Select(member => member.Name));

        // Fixed are value types, strings, read-only collections of fixed things, and types of the
        // server's own assembly whose members are fixed and have no setter. An array or a List
        // fails, because its content could be changed in place.
        static bool IsFixed(Type type) => type.IsValueType || type == typeof(string)
            || (type.Name.StartsWith("IReadOnly") ? type.GetGenericArguments().All(IsFixed)
                : type.Assembly == typeof(OwnedCard).Assembly && type.GetProperties().All(member => !HasSetter(member) && IsFixed(member.PropertyType)));

        // An init accessor is a setter to reflection and differs only by the modifier
        // IsExternalInit on its return parameter. A member without any setter gives null, which
        // isn't equal to false, so neither counts.
        static bool HasSetter(PropertyInfo member) => member.SetMethod?.ReturnParameter.GetRequiredCustomModifiers().Contains(typeof(IsExternalInit)) == false;
    }

    /// <summary>A data folder as a killed server leaves it: the player's latest names are only in the journal.</summary>
    static string Kill(TestServer server, string player, params string[] latestNames)
    {
        var (data, folder) = (server.Service<Database>(), Directory.CreateDirectory(Path.Combine(server.Data, "killed")).FullName);
        // Brings all earlier changes into the database file first, so that the journal holds the
        // names below and nothing else.
        data.EmptyJournal();
        foreach (var name in latestNames)
            data.Together(() => data.Run("update players set name = $name where id = $id", ("$id", player), ("$name", name)));
        // Copied while the server still runs, since an orderly stop could move the journal into
        // the database. The secret goes along if there is one.
        foreach (var file in Directory.GetFiles(server.Data, "players.db*").Append(Path.Combine(server.Data, "secret")).Where(File.Exists))
            File.Copy(file, Path.Combine(folder, Path.GetFileName(file)));
        return folder;
    }

    /// <summary>
    /// Runs in a transaction of the server but past the code that reads and writes players, so it
    /// can store what that code never would.
    /// </summary>
    static Task Alter(TestServer server, string sql) => server.Service<Transactions>().Run(_ => server.Service<Database>().Run(sql));
}
