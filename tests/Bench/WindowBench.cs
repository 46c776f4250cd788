using System.Diagnostics;
using Avalonia.Controls;
using Velmora.Desktop;

namespace Velmora.Tests;

/// <summary>For what is measured in a window. It runs in a process of its own, which finds the screen and uses the system as the program does.</summary>
static class WindowBench
{
    /// <param name="starts">How often the same player starts the game and is measured. The first start finds nothing that an earlier one has prepared.</param>
    public static async Task Run(string name, int starts = 1)
    {
        var data = Directory.CreateTempSubdirectory("velmora-bench-").FullName;
        await Headless.SignIn(data);
        for (var start = 1; start <= starts; start++)
        {
            if (starts > 1) Console.WriteLine($"{name}: start {start} of the game");
            using var window = Process.Start("dotnet", [typeof(WindowBench).Assembly.Location, name, "here", data])!;
            await window.WaitForExitAsync();
            if (window.ExitCode != 0) Environment.ExitCode = window.ExitCode;
        }
        Directory.Delete(data, recursive: true);
    }

    public static void RunHere(string data, Func<Sitting, Task> measure)
    {
        WarmUp.Begin(new DataFolder(data));
        Toolkit.Run(async program =>
        {
            await Sitting.Play(data, measure);
            program.Shutdown();
        }, ShutdownMode.OnExplicitShutdown);
    }
}
