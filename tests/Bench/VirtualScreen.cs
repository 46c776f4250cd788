using System.Diagnostics;

namespace Velmora.Tests;

/// <summary>A screen where there is no real one.</summary>
static class VirtualScreen
{
    public static Process? Start()
    {
        if (!OperatingSystem.IsLinux() || Environment.GetEnvironmentVariable("DISPLAY") != null) return null;
        Environment.SetEnvironmentVariable("DISPLAY", ":94");
        var screen = Process.Start(new ProcessStartInfo("Xvfb", [":94", "-screen", "0", "1280x1320x24"]) { RedirectStandardError = true })!;
        Thread.Sleep(1000);
        return screen;
    }
}
