using Avalonia.Headless.XUnit;
using Avalonia.VisualTree;

namespace Velmora.Tests;

/// <summary>What all other journeys rely on.</summary>
public class HarnessJourneys
{
    [AvaloniaFact]
    public async Task A_week_passes_for_game_and_server_alike()
    {
        await using var player = Journey.Start();
        await player.SignIn();
        var start = player.Now;
        await player.Skip(TimeSpan.FromDays(7));

        var onServer = (await player.While(player.Get<QueryManager>().Send(new GetServerTimeQuery()))).Data;
        Assert.Equal(start.UtcDateTime.AddDays(7), onServer!.Value, TimeSpan.FromSeconds(1));
        Assert.Equal(onServer.Value, player.Get<DateTimeUtil>().GetServerTime(), TimeSpan.FromSeconds(1));
    }

    [AvaloniaFact]
    public async Task With_motion_styles_move_by_the_journeys_clock()
    {
        await using var player = Journey.Start(language: "de", motion: true);
        await player.SignIn();
        await player.Pass(2);
        await player.Press("More");
        var menu = await player.Find<MoreMenu>();

        var opening = Look();
        player.Picture("opening");
        Assert.Equal(opening, Look());
        await player.Pass(1);
        Assert.NotEqual(opening, Look());
        player.Picture("open");

        string Look() => string.Join(' ', menu.GetVisualDescendants().Select(part => (part.Opacity, part.RenderTransform?.Value)));
    }
}
