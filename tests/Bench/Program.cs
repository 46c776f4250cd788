using System.Globalization;
using Velmora.Desktop;
using Velmora.Tests;

// Prints what the present build costs. "start", "press", "frames", "rest", "memory", "match", "season", "server" and "boards" choose one of them;
// "hour" is "memory" on the real clock, and is run only when it is asked for.
CultureInfo.DefaultThreadCurrentCulture = CultureInfo.InvariantCulture;
Memory.KeepNoPictures();
if (args is [var name, "here", var data])
{
    WindowBench.RunHere(data, name switch
    {
        "press" => PressBench.Measure,
        "frames" => FramesBench.Measure,
        "rest" => RestBench.Measure,
        _ => player => MemoryBench.Measure(player, haste: name == "hour" ? 1 : 20),
    });
    return;
}
using var screen = VirtualScreen.Start();
try
{
    if (args is [] or ["start"]) await StartBench.Run();
    if (args is [] or ["server"]) await ServerBench.Run();
    if (args is [] or ["boards"]) await BoardsBench.Run();
    // the first two take long and need little: they count their own work, whatever runs beside them
    await Task.WhenAll(InWindow("frames"), InWindow("rest"), PressesThenTheHeavyOnes());
    if (args is ["hour"]) await WindowBench.Run("hour");
}
finally
{
    screen?.Kill();
}

Task InWindow(string bench, int starts = 1) => args is [] || args[0] == bench ? WindowBench.Run(bench, starts) : Task.CompletedTask;

async Task PressesThenTheHeavyOnes()
{
    await InWindow("press", starts: 2);
    await Task.WhenAll(InWindow("memory"), OnGameClock());
}

async Task OnGameClock()
{
    if (args is [] or ["match"]) await MatchBench.Run();
    if (args is [] or ["season"]) await SeasonBench.Run();
}
