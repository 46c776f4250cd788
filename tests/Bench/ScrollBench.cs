/*
 * Fills a headless player's collection with 1,000 cards, opens it and passes 500 frames, with a
 * turn of the wheel at every tenth. The work of each frame is collected and sorted for the printed
 * figures, and the process's working set is read before and after the scrolling.
 */
using System.Diagnostics;
using System.Globalization;

namespace Velmora.Tests;

/// <summary>A player of 1,000 cards turns the wheel: what a frame takes on the UI thread, and the memory with it.</summary>
static class ScrollBench
{
    const int Cards = 1000, Frames = 500;

    public static Task Run() => Headless.Play(Scroll);

    static async Task Scroll()
    {
        await using var player = Journey.Start();
        await player.SignIn();
        await player.Own(Cards);
        await player.Go(EGameState.SquadCollection);
        // A second passes before the first reading, so that the opening of the screen falls
        // outside the figures.
        await player.Pass(1);
        var before = Memory();
        List<double> work = [];
        for (var frame = 0; frame < Frames; frame++)
        {
            if (frame % 10 == 0) player.Wheel(-1);
            await player.Pass(0);
            work.Add(player.FrameWork.TotalMilliseconds);
        }
        work.Sort();
        Console.WriteLine(string.Create(CultureInfo.InvariantCulture,
            $"scroll: {Cards} cards, a frame takes {work.Average():0.0} ms, 99 of 100 stay under {work[Frames * 99 / 100]:0.0} ms; {before} MB before, {Memory()} MB after"));
    }

    static long Memory()
    {
        using var process = Process.GetCurrentProcess();
        return process.WorkingSet64 / 1024 / 1024;
    }
}
