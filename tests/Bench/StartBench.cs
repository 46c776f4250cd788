using System.Diagnostics;
using System.Globalization;

namespace Velmora.Tests;

/// <summary>
/// Starts the real program in a window: how long from the start of its process until the boot screen leaves ("Ready"), until home is drawn
/// with its squad and takes presses ("Home"), and what it costs there.
/// </summary>
static class StartBench
{
    const int Starts = 4;
    static readonly TimeSpan Rest = TimeSpan.FromSeconds(5);

    public static async Task Run()
    {
        var (newcomer, regular) = (Directory.CreateTempSubdirectory("velmora-bench-"), Directory.CreateTempSubdirectory("velmora-bench-"));
        await Measure("new player", newcomer.FullName, until: "Ready");
        await Headless.BecomeRegular(regular.FullName);
        // the first one finds no pictures, sounds or notes of an earlier start
        for (var start = 1; start <= Starts; start++) await Measure(start == 1 ? "home, nothing kept" : "home", regular.FullName, until: "Home");
        newcomer.Delete(recursive: true);
        regular.Delete(recursive: true);
    }

    static async Task Measure(string name, string data, string until)
    {
        using var game = Process.Start(new ProcessStartInfo("dotnet", [Path.Combine(AppContext.BaseDirectory, "Velmora.dll"), "--data", data]) { RedirectStandardOutput = true, RedirectStandardError = true })!;
        // without a sound device, its library complains in twenty lines at each start
        game.ErrorDataReceived += (_, said) =>
        {
            if (said.Data is { Length: > 0 } line && !line.StartsWith("ALSA lib", StringComparison.Ordinal)) Console.Error.WriteLine(line);
        };
        game.BeginErrorReadLine();
        try
        {
            var times = await ReadTimes(game, until).WaitAsync(TimeSpan.FromMinutes(1));
            // home's cards turn one round first
            await Task.Delay(3 * Rest);
            game.Refresh();
            var before = game.TotalProcessorTime;
            await Task.Delay(Rest);
            game.Refresh();
            var load = (game.TotalProcessorTime - before) / Rest;
            Console.WriteLine(string.Create(CultureInfo.InvariantCulture,
                $"start ({name}): {times}; at rest {game.WorkingSet64 >> 20} MB (at most {game.PeakWorkingSet64 >> 20}) and {load:0.0%} of a core"));
        }
        finally
        {
            game.Kill();
            await game.WaitForExitAsync();
        }
    }

    static async Task<string> ReadTimes(Process game, string last)
    {
        var line = await game.StandardOutput.ReadLineAsync() ?? throw new InvalidOperationException("The game has ended by itself.");
        return line.StartsWith(last, StringComparison.Ordinal) ? line : $"{line}, {await ReadTimes(game, last)}";
    }
}
