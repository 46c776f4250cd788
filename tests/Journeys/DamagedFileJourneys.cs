/*
 * Plays once, keeps every file of the folder in memory, and then starts the game again for each
 * kind of file with that kind damaged. KindOf groups the paths, Damage spoils the contents and Lay
 * writes the whole folder anew, so no start sees the traces of the one before. A start must lead
 * home with the same club, except when the players' database is damaged: then it must be named and
 * left untouched.
 */
using System.Text.RegularExpressions;
using Avalonia.Headless.XUnit;

namespace Velmora.Tests;

/// <summary>A folder in which somebody has played, as a killed game leaves it. Each kind of file in it is damaged in turn.</summary>
public sealed partial class DamagedFileJourneys : IDisposable
{
    const string Players = "server/players.db";

    /// <summary>The next start needs these, and must have them as they were.</summary>
    static readonly string[] Mended = ["Cache/*", "server/pictures/*", "server/token-key", "bundles/*/title-ground.jpg"];

    readonly string _folder = Directory.CreateTempSubdirectory("velmora-").FullName;

    public void Dispose()
    {
        // The picture folder is a static setting that Start changes, so it is put back before the
        // folder it points to disappears.
        Pictures.Folder = Folders.Drawn;
        Directory.Delete(_folder, recursive: true);
    }

    [AvaloniaTheory]
    [InlineData("emptied")]
    [InlineData("cut short")]
    [InlineData("rubbish")]
    public async Task A_damaged_file_costs_nothing_or_is_named_and_left_alone(string damage)
    {
        var (files, club) = await Play();
        // Except leaves the kinds that the game did not write. Without this check the loop would
        // pass over a missing kind in silence.
        Assert.Empty(Mended.Append(Players).Append(Players + "-wal").Except(files.Keys.Select(KindOf)));

        foreach (var kind in files.Keys.GroupBy(KindOf))
        {
            TestContext.Current.TestOutputHelper!.WriteLine(kind.Key);
            // the server is asked only for pictures that the game hasn't kept
            var laid = files.Where(file => kind.Key != "server/pictures/*" || KindOf(file.Key) != "Cache/*")
                .ToDictionary(file => file.Key, file => kind.Contains(file.Key) ? Damage(file.Value, damage) : file.Value);
            Lay(laid);
            await using var player = Start();
            if (kind.Key == Players)
            {
                player.ExpectError("is damaged");
                await player.See("is damaged and was left as it is");
                // The database, the key and the secrets must be byte for byte as they were laid,
                // so nothing has been replaced by a new beginning.
                Assert.All([Players, "server/token-key", "secrets.json"], file => Assert.Equal(laid[file], Read(file)));
                continue;
            }
            await player.SeeHome();
            await player.Pass(1);
            Assert.Equal(club, ClubOf(player));
            // One file of the kind with its old content is enough, since a start need not fetch
            // all of them again.
            if (Mended.Contains(kind.Key)) Assert.Contains(kind, file => File.Exists(Path.Combine(_folder, file)) && Read(file).SequenceEqual(files[file]));
        }
    }

    async Task<(Dictionary<string, byte[]> Files, string Club)> Play()
    {
        await using var player = Start();
        var shop = await player.SignInToBuy(coins: 5000, gems: 100);
        await player.While(shop.StartPurchaseCoinsPack("coins_small"));
        player.Minimise();
        player.ComeBack();
        await player.Pass(2);
        // the server's own pause is one of true time
        for (var waited = 0; Read(Players + "-wal").Length > 0 && waited < 100; waited++) await Task.Delay(100);
        // The files are read while the game is still running, as a kill would leave them. Slashes
        // are made uniform because KindOf and the names above use forward ones.
        var files = Directory.GetFiles(_folder, "*", SearchOption.AllDirectories).Select(file => Path.GetRelativePath(_folder, file).Replace('\\', '/'));
        return (files.ToDictionary(file => file, Read), ClubOf(player));
    }

    /// <summary>With its pictures in its own folder, as the program has them.</summary>
    Journey Start()
    {
        var player = Journey.Start(_folder, consent: true, configure: options => options with { PictureFolder = Path.Combine(options.DataFolder, "pictures") });
        Pictures.Folder = Path.Combine(_folder, "pictures");
        return player;
    }

    static string ClubOf(Journey player) =>
        $"{player.Stored.Id} {player.Money} {player.Stored.Cards.Count} cards, guest: {player.Get<AuthenticationManager>().IsLoggedInAsGuest}";

    /// <summary>
    /// Cutting keeps two thirds, so 300 bytes become 200. Rubbish has the old length, or 5000 bytes
    /// for an empty file, and comes from a fixed seed, so a failure can be repeated.
    /// </summary>
    static byte[] Damage(byte[] content, string damage) => damage switch
    {
        "emptied" => [],
        "cut short" => content[..(content.Length * 2 / 3)],
        _ => new Random(1).GetItems<byte>([.. Enumerable.Range(0, 256).Select(value => (byte)value)], content.Length > 0 ? content.Length : 5000),
    };

    void Lay(Dictionary<string, byte[]> files)
    {
        // Everything goes first, including files that the last start added and that are not in the
        // given set.
        Directory.Delete(_folder, recursive: true);
        foreach (var (name, content) in files)
        {
            var file = new FileInfo(Path.Combine(_folder, name));
            file.Directory!.Create();
            File.WriteAllBytes(file.FullName, content);
        }
    }

    /// <summary>The empty files that keep other games out can't be opened.</summary>
    byte[] Read(string name)
    {
        var file = new FileInfo(Path.Combine(_folder, name));
        if (file.Length == 0) return [];
        // The game may have the file open for writing, so the sharing flags must allow that; a
        // stricter mode would fail here.
        using var content = new BinaryReader(file.Open(FileMode.Open, FileAccess.Read, FileShare.ReadWrite | FileShare.Delete));
        return content.ReadBytes((int)file.Length);
    }

    static string KindOf(string file) => Many().Replace(file, "*");

    /// <summary>
    /// The lookbehinds keep the folder and replace only what follows. The last part also matches
    /// nothing at all, so preferences.json itself becomes preferences.json* and shares a kind with
    /// names that continue it.
    /// </summary>
    [GeneratedRegex("(?<=^(Cache|pictures|server/pictures|server/bundles|analytics)/).+|(?<=^bundles/)[^/]+|(?<=^preferences[.]json).*")]
    private static partial Regex Many();
}
