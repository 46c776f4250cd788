using Avalonia.Headless.XUnit;

namespace Velmora.Tests;

public class HomeJourneys
{
    [AvaloniaFact]
    public async Task A_player_visits_every_tab_and_comes_home()
    {
        await using var player = Journey.Start();
        await player.SignIn();
        await player.Pass(1);
        player.Picture(large: true);
        await player.Pass(1);

        foreach (var tab in new[] { "Shop", "Squad", "Leagues" })
        {
            await player.Press(tab);
            await player.See("The builders are in");
            player.Picture(tab);
            await player.Press("Home");
            await player.See("All cards");
        }
    }
}
