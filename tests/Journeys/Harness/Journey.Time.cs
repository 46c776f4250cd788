using System.Diagnostics;
using Avalonia.Threading;

namespace Velmora.Tests;

// All time is the journey's own: it passes frame by frame, and only while the journey waits.
public sealed partial class Journey
{
    const double Frame = 1.0 / 60;

    /// <summary>Frames don't count more than this.</summary>
    const double LongestStep = 0.33;

    /// <summary>Seconds of the game after which a player gives up.</summary>
    const double Patience = 90;

    /// <summary>The clock of game and server.</summary>
    public HandClock Clock { get; }

    public DateTimeOffset Now => Clock.GetUtcNow();

    /// <summary>What the last frame took: the game's own work and the layout, without the drawing.</summary>
    public TimeSpan FrameWork { get; private set; }

    /// <summary>Lets game time pass, frame by frame.</summary>
    public async Task Pass(double seconds)
    {
        for (var frame = 0; frame < Math.Max(1, seconds * 60); frame++) await Step();
    }

    /// <summary>Lets a longer time pass in great steps.</summary>
    public async Task Rest(double seconds)
    {
        for (var rested = 0.0; rested < seconds; rested += LongestStep) await Step(LongestStep);
    }

    /// <summary>The machine sleeps for an hour, a day or a week: the clocks of game and server go on, the frames don't.</summary>
    public async Task Skip(TimeSpan time)
    {
        _background.Finish();
        await Step(time.TotalSeconds);
        await Pass(0.05);
    }

    /// <summary>Lets the game run until this work has ended.</summary>
    public async Task While(Task work)
    {
        await Until(() => work.IsCompleted, "wait for the server");
        await work;
    }

    public async Task<T> While<T>(Task<T> work)
    {
        await While((Task)work);
        return await work;
    }

    /// <param name="seconds">Of the game.</param>
    public async Task Until(Func<bool> condition, string aim, double seconds = Patience)
    {
        for (var frame = 1; !condition(); frame++)
        {
            if (frame > seconds * 60) Fail($"The player could not {aim}.");
            await Step();
            // nobody sees what travels on a socket, and it needs its moment too
            if (frame % 4 == 0) Thread.Sleep(1);
        }
    }

    async Task Step(double seconds = Frame)
    {
        Clock.Turn(TimeSpan.FromSeconds(seconds));
        _display.Turn(TimeSpan.FromSeconds(seconds));
        var start = Stopwatch.GetTimestamp();
        Frames.Step();
        Dispatcher.UIThread.RunJobs();
        FrameWork = Stopwatch.GetElapsedTime(start);
        _background.Finish();
        Display.Update();
        await Task.Yield();
    }
}
