/*
 * Measures the work of each frame while a card is carried over the squad's pitch. Drag signs in,
 * waits until the squad is built, then lifts a card four times, circles with it for 200 frames and
 * drops it. The times of all drags go into one list, which is sorted for the figures at the end.
 */
using System.Globalization;
using Avalonia;

namespace Velmora.Tests;

/// <summary>A player carries cards in circles over the pitch and drops them on others: what a frame takes on the UI thread.</summary>
static class DragBench
{
    const int Drags = 4, Frames = 200;

    public static Task Run() => Headless.Play(Drag);

    static async Task Drag()
    {
        await using var player = Journey.Start(motion: true);
        await player.SignIn();
        await player.Press("Squad");
        var screen = await player.Find<SquadBuildingView>(view => view.HasBuiltSquad);
        List<double> work = [];
        for (var drag = 0; drag < Drags; drag++)
        {
            await player.Pass(1.5);
            await player.Hold(screen.GetHitzoneTransformFromPitchArea(EPitchAreaType.CM)!);
            for (var frame = 0; frame < Frames; frame++)
            {
                // 200 steps of 0.06 make 12 radians, nearly two circles in each drag.
                var (sin, cos) = Math.SinCos(frame * 0.06);
                player.Hover(new Point(720 + 480 * sin, 1000 + 460 * cos));
                await player.Pass(0);
                work.Add(player.FrameWork.TotalMilliseconds);
            }
            await player.Drop();
        }
        // The 800 times must be in order: index 792 is the 99 % mark and the last one the longest.
        work.Sort();
        Console.WriteLine(string.Create(CultureInfo.InvariantCulture,
            $"drag: a frame takes {work.Average():0.00} ms, 99 of 100 stay under {work[work.Count * 99 / 100]:0.0} ms, the longest {work[^1]:0.0} ms"));
    }
}
