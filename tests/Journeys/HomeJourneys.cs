using Avalonia.Headless.XUnit;
using Velmora.Game;

namespace Velmora.Tests;

public class HomeJourneys
{
    [AvaloniaFact]
    public async Task A_player_visits_every_tab_and_comes_home()
    {
        await using var player = Journey.Start();
        await player.SignIn();
        await player.See("Your eleven");
        await player.Pass(1);
        player.Picture(large: true);

        foreach (var tab in new[] { "Shop", "Squad", "Leagues" })
        {
            await player.Press(tab);
            await player.See("The builders are at work");
            player.Picture(tab);
            await player.Press("Home");
            await player.See("All cards");
        }
    }

    [AvaloniaFact]
    public async Task The_way_home_stays_open_when_the_server_is_gone()
    {
        await using var player = Journey.Start();
        await player.SignIn();
        await player.See("All cards");
        await player.Press("Shop");
        await player.See("The builders are at work");

        player.Server!.Switches.Silent = true;
        await player.Press("Home");
        await player.See("No connection");
        player.Picture();
        player.Server.Switches.Silent = false;
        await player.Pass(2);
        await player.Press("Ok");
        await player.Press("Squad");
        await player.See("The builders are at work");
        await player.Press("Home");
        await player.See("All cards");
    }
}
