/*
 * Covers the way to the start screen: language, an unreachable server, two games on one data
 * folder, several servers for one player, and missing content. Journey.Start is used where the
 * server doesn't matter; where a test must break or inspect it, the test starts a GameServer
 * itself and hands its address to Journey.StartAt. The failing starts follow one pattern: expect
 * the logged error, see the message, remove the cause, press the button and reach "Play as guest".
 */
using Avalonia.Headless.XUnit;

namespace Velmora.Tests;

public class StartJourneys
{
    [AvaloniaFact]
    public async Task A_player_starts_the_game_and_changes_the_language()
    {
        await using var player = Journey.Start();
        await player.See("Play as guest");
        player.Picture();

        await player.Press("Languages");
        await player.Press("Deutsch");
        await player.See("Als Gast spielen");
        player.Picture(large: true);
    }

    [AvaloniaFact]
    public async Task Without_a_server_the_player_is_told_and_can_try_again()
    {
        var isDown = true;
        await using var server = await Server.GameServer.StartAsync(new(Directory.CreateTempSubdirectory("velmora-").FullName));
        server.GreetNobody();
        // The delegate is asked for the address again at each try and reads isDown through its
        // closure. Changing the variable is therefore enough to make "Try again" succeed.
        await using var player = Journey.StartAt(() => isDown ? throw new IOException("The server doesn't answer.") : Task.FromResult(new Uri(server.Address)));
        player.ExpectError("The server doesn't answer.");
        await player.See("The game didn't start");
        player.Picture();

        isDown = false;
        await player.Press("Try again");
        await player.See("Play as guest");
        // After the recovery no animation may keep running on the start screen.
        await player.Until(() => !player.Frames.IsMoving, "see the game rest");
    }

    [AvaloniaFact]
    public async Task A_second_start_with_the_same_data_waits_for_the_first_to_end()
    {
        var folder = Directory.CreateTempSubdirectory("velmora-").FullName;
        // Not declared with "await using", because the first game has to end in the middle of the
        // test to free the folder for the second.
        var first = Journey.Start(folder);
        await first.See("Play as guest");
        await using var second = Journey.Start(folder);
        // The message is expected in both journeys, though only the second one shows it to its
        // player.
        first.ExpectError("already running");
        second.ExpectError("already running");
        await second.See("already running");
        second.Picture();

        await first.DisposeAsync();
        await second.Press("Try again");
        await second.See("Play as guest");
    }

    [AvaloniaFact]
    public async Task Each_server_has_its_own_guest_configuration_and_pictures()
    {
        var folder = Directory.CreateTempSubdirectory("velmora-").FullName;
        await using var north = await StartServer("north");
        await using var south = await StartServer("south");
        // Only north gets the note, so the kept configurations can be told apart by their content.
        north.Switches.Configuration["0"] = """{"CcdUrl":"/bundles","Note":"north"}""";

        var first = await Visit(north, "http://north.test", isNew: true);
        var second = await Visit(south, "http://south.test", isNew: true);
        // The same server with a slash at the end must count as known: without signing in, the
        // visit has to reach home as the guest of the first one.
        var again = await Visit(north, "http://north.test/", isNew: false);

        Assert.Equal(first.Guest, again.Guest);
        Assert.Equal(2, Kept("bundles.json").Length);
        // Three visits leave two caches, one for each server and none for the other spelling of
        // north.
        Assert.Equal(2, Directory.GetDirectories(Path.Combine(folder, "player"), "Cache", SearchOption.AllDirectories).Length);
        // The order of the files is not fixed, so the answers are sorted. False comes before true:
        // exactly one of the two files mentions north.
        Assert.Equal([false, true], Kept("0.json").Select(file => File.ReadAllText(file).Contains("north")).Order());
        // new art has new addresses, so no kept picture outlives it
        Assert.NotEmpty(second.Pictures);
        Assert.All(second.Pictures, address => Assert.Contains($"/pictures/{Art.ArtVersion.Number}/", address));

        string[] Kept(string file) => Directory.GetFiles(Path.Combine(folder, "player"), file, SearchOption.AllDirectories);

        async Task<Server.GameServer> StartServer(string name)
        {
            // Luck receives 'n' or 's', so the two servers are given different values.
            var server = await Server.GameServer.StartAsync(new Luck(name[0]).Fix(new(Path.Combine(folder, name)) { PictureFolder = Folders.Drawn }));
            server.GreetNobody();
            return server;
        }

        async Task<(string Guest, List<string> Pictures)> Visit(Server.GameServer server, string name, bool isNew)
        {
            // All visits share one player folder. The journey is disposed when the visit returns,
            // which lets the next one open the same folder instead of finding it in use.
            await using var player = Journey.StartAt(() => Task.FromResult(new Uri(server.Address)), Path.Combine(folder, "player"), server: name);
            if (isNew) await player.SignIn();
            await player.SeeHome(seconds: 10);
            return (player.Get<PlayerManager>().GetUserDetails()!.CoreId, [.. player.Line.Sent.Where(sent => sent.Contains("/pictures/"))]);
        }
    }

    [AvaloniaFact]
    public async Task A_player_who_misses_content_is_told_and_goes_on_when_it_can_be_had()
    {
        var data = Directory.CreateTempSubdirectory("velmora-").FullName;
        await using var server = await Server.GameServer.StartAsync(new(data));
        server.GreetNobody();
        // This isn't valid JSON. The game must report it and still reach the start screen once the
        // content is there.
        server.Switches.Configuration["0"] = "{broken";
        using var http = new HttpClient();
        // Asking for the catalogue first makes sure that the archive lies in the new folder. Moved
        // away afterwards, it is content that the server knows but can't deliver.
        await http.GetStringAsync($"{server.Address}/bundles/catalogue.json");
        var archive = Directory.GetFiles(Path.Combine(data, "bundles")).Single();
        File.Move(archive, archive + ".away");

        await using var player = Journey.StartAt(() => Task.FromResult(new Uri(server.Address)));
        player.ExpectError("can't be used: {broken");
        await player.See("No connection");
        player.Picture();
        // The archive must be back before Ok is pressed, since that press starts the next try.
        File.Move(archive + ".away", archive);
        await player.Press("Ok");
        await player.See("Play as guest");
    }
}
