using System.Diagnostics;
using System.Globalization;

namespace Velmora.Tests;

/// <summary>Starts the real program in a window: how long until its first screen can be pressed, and what it costs there. That is the sign-in, and then home.</summary>
static class StartBench
{
    const int Starts = 4;
    static readonly TimeSpan Rest = TimeSpan.FromSeconds(5);

    public static async Task Run()
    {
        var data = Directory.CreateTempSubdirectory("velmora-bench-").FullName;
        for (var start = 1; start <= Starts; start++)
        {
            using var game = Process.Start(new ProcessStartInfo("dotnet", [Path.Combine(AppContext.BaseDirectory, "Velmora.dll"), "--data", data]) { RedirectStandardOutput = true })!;
            var line = await game.StandardOutput.ReadLineAsync().WaitAsync(TimeSpan.FromMinutes(1));
            // home's cards turn one round first
            await Task.Delay(2 * Rest);
            game.Refresh();
            var (memory, before) = (game.WorkingSet64, game.TotalProcessorTime);
            await Task.Delay(Rest);
            game.Refresh();
            var load = (game.TotalProcessorTime - before) / Rest;
            Console.WriteLine(string.Create(CultureInfo.InvariantCulture,
                $"start {start}{(start == 1 ? " (new player)" : " (home)")}: {line}; {memory / 1024 / 1024} MB, {load:0.0%} of a core at rest"));
            game.Kill();
            await game.WaitForExitAsync();
            if (start == 1) await Headless.SignIn(data);
        }
        Directory.Delete(data, recursive: true);
    }
}
