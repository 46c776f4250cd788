/*
 * Drives a timed wait by hand: the clock is turned, a frame is stepped, and the progress values
 * that the command reports are collected.
 */
using Avalonia.Headless.XUnit;

namespace Velmora.Tests;

public class CommandTests
{
    [AvaloniaFact]
    public async Task A_timed_wait_tells_each_tenth_and_stands_still_with_the_game()
    {
        var clock = new HandClock();
        var frames = new Frames(clock) { TimeScale = 0 };
        var wait = new WaitForSecCommandAsync(2.5f, frames);
        List<float> told = [];
        wait.OnProgressUpdated += told.Add;
        var waiting = wait.ExecuteAsync(CancellationToken.None);

        await PassQuarters(5);
        Assert.Empty(told);

        frames.TimeScale = 1;
        await PassQuarters(11);
        Assert.True(waiting.IsCompletedSuccessfully);
        // A quarter second is a tenth of 2.5 seconds, so the eleven values run from 0 to 1. The
        // five quarters at TimeScale 0 add nothing.
        Assert.Equal(Enumerable.Range(0, 11).Select(tenth => tenth / 10f), told);

        async Task PassQuarters(int count)
        {
            for (var i = 0; i < count; i++)
            {
                clock.Turn(TimeSpan.FromSeconds(0.25));
                frames.Step();
                await Task.Yield();
            }
        }
    }
}
