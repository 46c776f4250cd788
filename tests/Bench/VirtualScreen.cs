using System.ComponentModel;
using System.Diagnostics;

namespace Velmora.Tests;

/// <summary>A screen where there is no real one.</summary>
static class VirtualScreen
{
    public static Process? Start()
    {
        if (!OperatingSystem.IsLinux() || Environment.GetEnvironmentVariable("DISPLAY") != null) return null;
        // else it begins anew after each program that leaves it, and the next one waits for that
        var screen = Run("Xvfb", "-displayfd", "1", "-screen", "0", "1280x1320x24", "-noreset");
        // it takes a free number, and tells it when it is ready
        Environment.SetEnvironmentVariable("DISPLAY", ":" + screen.StandardOutput.ReadLine());
        return screen;
    }

    static Process Run(string program, params string[] arguments)
    {
        try
        {
            return Process.Start(new ProcessStartInfo(program, arguments) { RedirectStandardOutput = true, RedirectStandardError = true })!;
        }
        catch (Win32Exception)
        {
            Console.Error.WriteLine($"There is no display, and no {program} to stand in for it: install it (on Debian, the package xvfb) or set DISPLAY.");
            Environment.Exit(1);
            throw;
        }
    }
}
