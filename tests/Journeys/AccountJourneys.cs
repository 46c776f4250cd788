using Avalonia.Headless.XUnit;

namespace Velmora.Tests;

public class AccountJourneys
{
    [AvaloniaFact]
    public async Task A_guest_chooses_his_names_and_is_still_signed_in_the_next_day()
    {
        var folder = Directory.CreateTempSubdirectory("velmora-").FullName;
        await using (var player = Journey.Start(folder))
        {
            await player.Press("PlayAsGuest");
            await player.See("Play as a guest?");
            await player.Press("AsGuest");
            await player.See("This is you");
            await player.Pass(1);
            player.Picture(large: true);

            await player.Press("ChangeUsername");
            await player.Write("Field", "x");
            await player.Press("Save");
            await player.See("too short");
            player.Picture();
            await player.Write("Field", "Left Winger");
            await player.Press("Save");
            await player.See("Left Winger");

            await player.Press("ChangeClub");
            await player.Write("Field", "The Woodwork");
            await player.Press("Save");
            await player.See("The Woodwork");
            await player.Press("LetsPlay");
        }

        await using (var nextDay = Journey.Start(folder, "A_guest_the_next_day"))
        {
            await nextDay.See("The Woodwork");
            nextDay.Picture();
        }
        Directory.Delete(folder, recursive: true);
    }
}
