using System.Diagnostics;
using Avalonia;
using Avalonia.Controls;
using Avalonia.Controls.ApplicationLifetimes;
using Velmora.Desktop;

namespace Velmora.Tests;

/// <summary>For what is measured in a window. It runs in a process of its own, which finds the screen and uses the system as the program does.</summary>
static class WindowBench
{
    public static async Task Run(string name)
    {
        var data = Directory.CreateTempSubdirectory("velmora-bench-").FullName;
        await Headless.SignIn(data);
        using var window = Process.Start("dotnet", [typeof(WindowBench).Assembly.Location, name, "here", data])!;
        await window.WaitForExitAsync();
        Directory.Delete(data, recursive: true);
        if (window.ExitCode != 0) Environment.ExitCode = window.ExitCode;
    }

    public static void RunHere(string data, Func<Sitting, Task> measure) => AppBuilder.Configure<GameApp>()
        .UsePlatformDetect()
        .With(Drawing.Options)
        .WithInterFont()
        .AfterSetup(builder =>
        {
            var program = (IClassicDesktopStyleApplicationLifetime)builder.Instance!.ApplicationLifetime!;
            program.Startup += async (_, _) =>
            {
                await Sitting.Play(data, measure);
                program.Shutdown();
            };
        })
        .StartWithClassicDesktopLifetime([], ShutdownMode.OnExplicitShutdown);
}
