using Avalonia.Headless.XUnit;

namespace Velmora.Tests;

public class StartJourneys
{
    [AvaloniaFact]
    public async Task A_player_starts_the_game_changes_the_language_and_quits()
    {
        await using var player = Journey.Start();
        await player.See("Language");
        player.Picture();

        await player.Press("Deutsch");
        await player.See("Sprache");
        player.Picture(large: true);

        await player.Press("Beenden");
        Assert.True(player.HasQuit);
    }

    [AvaloniaFact]
    public async Task Without_a_server_the_player_is_told_and_can_try_again()
    {
        var isDown = true;
        await using var server = await Server.GameServer.StartAsync(new(Directory.CreateTempSubdirectory("velmora-").FullName));
        await using var player = Journey.StartAt(() => isDown ? throw new IOException("The server doesn't answer.") : Task.FromResult(new Uri(server.Address)));
        await player.See("The game didn't start");
        player.Picture();

        isDown = false;
        await player.Press("Try again");
        await player.See("Language");
    }
}
