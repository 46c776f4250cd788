namespace Velmora.Tests;

/// <summary>The player takes his hand away: what the whole program then takes of a core, on each screen.</summary>
static class RestBench
{
    /// <summary>By then what greets on a screen has moved, a looked-at card has swayed, and the memory has been tidied up. Home's cards turn one round first.</summary>
    static readonly TimeSpan Settling = TimeSpan.FromSeconds(16), SettlingAtHome = TimeSpan.FromSeconds(19), Rest = TimeSpan.FromSeconds(4);
    static readonly TimeSpan Glance = TimeSpan.FromSeconds(0.4);

    public static async Task Measure(Sitting player)
    {
        // code that has begun to run often is compiled once more, on a thread beside: that is over after a first visit
        await VisitAll(player, _ => Task.Delay(Glance));
        List<(string Screen, double Load)> loads = [(Screen.Home.Name, await Load(SettlingAtHome))];
        await VisitAll(player, async screen => loads.Add((screen.Name, await Load(Settling))));
        Console.WriteLine($"rest, % of a core: {string.Join(", ", loads.OrderByDescending(one => one.Load).Select(one => $"{one.Screen} {one.Load * 100:0.0}"))}");
    }

    static async Task VisitAll(Sitting player, Func<Screen, Task> stay)
    {
        foreach (var screen in Screen.All)
        {
            await screen.Reach(player);
            await stay(screen);
            await screen.Leave(player);
            await Task.Delay(Glance);
        }
    }

    static async Task<double> Load(TimeSpan settling)
    {
        await Task.Delay(settling);
        var before = Environment.CpuUsage.TotalTime;
        await Task.Delay(Rest);
        return (Environment.CpuUsage.TotalTime - before) / Rest;
    }
}
