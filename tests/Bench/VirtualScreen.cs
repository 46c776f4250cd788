using System.Diagnostics;

namespace Velmora.Tests;

/// <summary>A screen where there is no real one.</summary>
static class VirtualScreen
{
    public static Process? Start()
    {
        if (!OperatingSystem.IsLinux() || Environment.GetEnvironmentVariable("DISPLAY") != null) return null;
        var screen = Process.Start(new ProcessStartInfo("Xvfb", ["-displayfd", "1", "-screen", "0", "1280x1320x24"]) { RedirectStandardOutput = true, RedirectStandardError = true })!;
        // it takes a free number, and tells it when it is ready
        Environment.SetEnvironmentVariable("DISPLAY", ":" + screen.StandardOutput.ReadLine());
        return screen;
    }
}
