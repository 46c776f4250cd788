using System.Diagnostics;
using Avalonia;
using Avalonia.Controls;
using Avalonia.Controls.ApplicationLifetimes;
using Velmora.Desktop;

namespace Velmora.Tests;

/// <summary>For what is measured in a window. It runs in a process of its own, which finds the screen and uses the system as the program does.</summary>
static class WindowBench
{
    public static async Task Run(string name, string data = "")
    {
        using var window = Process.Start("dotnet", [typeof(WindowBench).Assembly.Location, name, "here", data])!;
        await window.WaitForExitAsync();
    }

    public static void RunHere(Func<Task> measure) => AppBuilder.Configure<GameApp>()
        .UsePlatformDetect()
        .With(new X11PlatformOptions { RenderingMode = Drawing.Modes })
        .WithInterFont()
        .AfterSetup(builder =>
        {
            var program = (IClassicDesktopStyleApplicationLifetime)builder.Instance!.ApplicationLifetime!;
            program.Startup += async (_, _) =>
            {
                await measure();
                program.Shutdown();
            };
        })
        .StartWithClassicDesktopLifetime([], ShutdownMode.OnExplicitShutdown);
}
