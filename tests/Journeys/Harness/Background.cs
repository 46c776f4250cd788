using System.Diagnostics;
using Avalonia.Threading;

namespace Velmora.Tests;

/// <summary>
/// Work beside the frames: the server's answers, files, pictures. Time stands still until it is done, so that a journey goes the same way
/// on a quick machine and on a busy one.
/// </summary>
sealed class Background(Func<bool> isLineQuiet)
{
    static readonly TimeSpan LongestAnswer = TimeSpan.FromMinutes(2), LongestWork = TimeSpan.FromSeconds(15);

    /// <summary>Threads of the pool that are taken whatever the game does: the test runner's.</summary>
    static int _idle;

    /// <summary>Before any game or server is at work.</summary>
    public static void Begin() => _idle = TakenThreads();

    public void Finish()
    {
        var start = Stopwatch.GetTimestamp();
        while (!IsDone())
        {
            Thread.Sleep(1);
            Dispatcher.UIThread.RunJobs();
            var waited = Stopwatch.GetElapsedTime(start);
            if (waited > LongestAnswer) Assert.Fail("The server doesn't answer.");
            if (waited < LongestWork || !isLineQuiet()) continue;
            // somebody has taken a thread for good
            _idle = TakenThreads();
            return;
        }
    }

    bool IsDone()
    {
        var waiting = ThreadPool.PendingWorkItemCount;
        var taken = TakenThreads();
        _idle = Math.Min(_idle, taken);
        return waiting == 0 && taken == _idle && isLineQuiet();
    }

    static int TakenThreads()
    {
        ThreadPool.GetMaxThreads(out var all, out _);
        ThreadPool.GetAvailableThreads(out var free, out _);
        return all - free;
    }
}
