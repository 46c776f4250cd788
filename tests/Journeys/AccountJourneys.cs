using Avalonia.Headless.XUnit;

namespace Velmora.Tests;

public class AccountJourneys
{
    [AvaloniaFact]
    public async Task A_new_player_begins_as_a_guest_and_chooses_his_names()
    {
        await using var player = Journey.Start();
        await player.Press("PlayAsGuest");
        await player.See("Play as a guest?");
        player.Picture();
        await player.Press("AsGuest");
        await player.See("This is you");
        await player.Pass(1);
        player.Picture(large: true);

        await player.Press("ChangeUsername");
        await player.Write("Field", "x");
        await player.Press("Save");
        await player.See("too short");
        player.Picture();
    }
}
