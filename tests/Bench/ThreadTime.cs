using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Velmora.Tests;

/// <summary>How long the interface's thread has worked, whatever else the machine does. Only Linux tells it finely enough for a single frame.</summary>
static class ThreadTime
{
    const int OwnThreadsClock = 3;

    static readonly ProcessThread First = Process.GetCurrentProcess().Threads[0];

    public static double Milliseconds
    {
        get
        {
            if (!OperatingSystem.IsLinux()) return First.TotalProcessorTime.TotalMilliseconds;
            var time = new long[2];
            clock_gettime(OwnThreadsClock, time);
            return time[0] * 1e3 + time[1] / 1e6;
        }
    }

    [DllImport("libc")]
    static extern int clock_gettime(int clock, [Out] long[] time);
}
