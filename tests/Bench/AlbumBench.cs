/*
 * Measures the work of each frame while the album is dragged and zoomed, and how long the game
 * moves on after the last release. Browse signs in, uncovers the sets and waits until the board
 * can be used, so that loading stays out of the figures.
 */
using System.Globalization;
using Avalonia;

namespace Velmora.Tests;

/// <summary>A player drags the album in circles and turns the wheel, with every set discovered: what a frame takes on the UI thread.</summary>
static class AlbumBench
{
    const int Drags = 5, Frames = 200;

    public static Task Run() => Headless.Play(Browse);

    static async Task Browse()
    {
        await using var player = Journey.Start(motion: true);
        await player.SignIn();
        player.Get<CollectionService>().ToggleBoardDiscovered();
        await player.Press("Collection");
        await player.Find<CollectionBoard>(board => board.CanInteract);
        List<double> work = [];
        for (var drag = 0; drag < Drags; drag++)
        {
            // This is where the circle below begins: at frame 0 the sine is 0 and the cosine 1,
            // which gives 720 and 1740.
            await player.Hold(new Point(720, 1740));
            for (var frame = 0; frame < Frames; frame++)
            {
                var (sin, cos) = Math.SinCos(frame * 0.06);
                var place = new Point(720 + 480 * sin, 1280 + 460 * cos);
                player.Hover(place);
                // Each drag turns the wheel ten notches one way and ten back, so the turns cancel
                // out.
                if (frame % 10 == 0) player.Wheel(frame < Frames / 2 ? -1 : 1, place);
                await player.Pass(0);
                work.Add(player.FrameWork.TotalMilliseconds);
            }
            await player.Drop();
        }
        // Taken before the wait, so that the difference printed below is the time in which the
        // throw runs out.
        var released = player.Frames.GameTime;
        await player.Until(() => !player.Frames.IsMoving, "see the game rest");
        work.Sort();
        Console.WriteLine(string.Create(CultureInfo.InvariantCulture,
            $"album: a frame takes {work.Average():0.00} ms, 99 of 100 stay under {work[work.Count * 99 / 100]:0.0} ms, the longest {work[^1]:0.0} ms; the game rests {player.Frames.GameTime - released:0.0} s after the last throw"));
    }
}
