/*
 * Times the opening of every screen in Screen.All, and of home in between, over two rounds. Time
 * takes one press: it moves the mouse, starts the clocks, lets the screen be reached and waits
 * until a composition batch is rendered. Measure then groups the presses by screen and keeps the
 * first of each apart from the later ones, for the lines per screen and the two sums.
 */
using System.Diagnostics;
using Avalonia.Rendering.Composition;

namespace Velmora.Tests;

/// <summary>A player opens one screen after the other, and goes home after each: how long from his press until the screen is laid out, and until it is drawn.</summary>
static class PressBench
{
    /// <summary>
    /// Rounds must be at least 2: with one round most screens would have no later press, and Median
    /// throws on an empty list.
    /// </summary>
    const int Rounds = 2, Look = 350, Step = 25;

    /// <param name="Work">Of the interface's thread, until it is laid out.</param>
    sealed record Press(string Screen, double LaidOut, double Work, double Drawn);

    public static async Task Measure(Sitting player)
    {
        List<Press> presses = [];
        for (var round = 0; round < Rounds; round++)
            foreach (var screen in Screen.All)
            {
                presses.Add(await Time(player, screen));
                // Leaving a screen that lies over home uncovers home, so there is no press to
                // time. The others are followed by a timed way home, which gives home many more
                // presses than any other screen.
                if (screen.LiesOverHome) await screen.Leave(player);
                else presses.Add(await Time(player, Screen.Home));
            }
        var screens = presses.GroupBy(press => press.Screen).ToList();
        foreach (var screen in screens)
        {
            var (first, later) = (screen.First(), screen.Skip(1).ToList());
            Console.WriteLine($"press, {screen.Key}: first {first.LaidOut:0} ms (work {first.Work:0}, drawn {first.Drawn:0}), later {Median(later, press => press.LaidOut):0} ms"
                + $" (work {Median(later, press => press.Work):0}, drawn {Median(later, press => press.Drawn):0})");
        }
        Sum("the first time", [.. screens.Select(screen => screen.First())]);
        Sum("later", [.. screens.SelectMany(screen => screen.Skip(1))]);
    }

    static async Task<Press> Time(Sitting player, Screen screen)
    {
        await MoveHand(player);
        player.Mouse.Key(Avalonia.Input.Key.LeftShift);
        var (watch, before) = (Stopwatch.StartNew(), ThreadTime.Milliseconds);
        await screen.Reach(player);
        // Both clocks are read before the wait for the drawing, so work ends with the layout,
        // while the watch runs on for the drawn time.
        var (laidOut, work) = (watch.Elapsed.TotalMilliseconds, ThreadTime.Milliseconds - before);
        await ElementComposition.GetElementVisual(player.Window)!.Compositor.RequestCompositionBatchCommitAsync().Rendered;
        var press = new Press(screen.Name, laidOut, work, watch.Elapsed.TotalMilliseconds);
        await MoveHand(player);
        return press;
    }

    /// <summary>On its way to a button, and away from it.</summary>
    static async Task MoveHand(Sitting player)
    {
        for (var way = 0; way < Look; way += Step)
        {
            // x alternates between 2 and 3, so each of the 14 steps is a real move.
            player.Mouse.Move(new(2 + way / Step % 2, 2));
            await Task.Delay(Step);
        }
    }

    static void Sum(string when, List<Press> presses)
    {
        var worst = presses.MaxBy(press => press.LaidOut)!;
        Console.WriteLine($"press, any screen {when}: half within {Median(presses, press => press.LaidOut):0} ms, at worst {worst.LaidOut:0} ms ({worst.Screen})");
    }

    /// <summary>
    /// For an even count this is the upper of the two middle values: of 4 presses, the one at index
    /// 2.
    /// </summary>
    static double Median(List<Press> presses, Func<Press, double> figure) => presses.Select(figure).Order().ElementAt(presses.Count / 2);
}
