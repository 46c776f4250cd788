using Avalonia.Threading;

namespace Velmora.Tests;

/// <summary>An hour of matches, seasons, packs and looks at every screen: what the program holds on the way.</summary>
static class MemoryBench
{
    const double Hour = 3600, Look = 10;
    const int Readings = 4;
    static readonly TimeSpan Pause = TimeSpan.FromSeconds(15);

    /// <param name="haste">The game's clock runs this many times as fast. Fewer frames are drawn then, of the same things.</param>
    public static async Task Measure(Sitting player, int haste)
    {
        player.Frames.TimeScale = haste;
        // home greets with what the drills have earned
        var taking = new DispatcherTimer(TimeSpan.FromSeconds(0.5), DispatcherPriority.Input, (_, _) => player.TakeReward());
        var (start, rounds) = (player.Frames.GameTime, 0);
        List<string> readings = [];
        for (var reading = 1; reading <= Readings; reading++)
        {
            while (player.Frames.GameTime - start < Hour * reading / Readings) await PlayRound(player, rounds++);
            var (minutes, playing) = ((player.Frames.GameTime - start) / 60, Environment.WorkingSet >> 20);
            // on the quick clock no pause is long enough for the game to tidy up
            player.Frames.TimeScale = 1;
            await Task.Delay(Pause);
            player.Frames.TimeScale = haste;
            readings.Add($"{minutes:0} min {playing} MB, {Environment.WorkingSet >> 20} after a pause ({GC.GetGCMemoryInfo(GCKind.Any).HeapSizeBytes >> 20} in objects)");
        }
        taking.Stop();
        Console.WriteLine($"memory, {rounds} rounds of a match, a season, a pack and six screens, on a clock {haste} times as fast: after {string.Join(", ", readings)};"
            + $" at most {System.Diagnostics.Process.GetCurrentProcess().PeakWorkingSet64 >> 20} MB");
    }

    static async Task PlayRound(Sitting player, int round)
    {
        await player.Go(EGameState.Squad);
        await player.PlayMatch();
        await Screen.Home.Reach(player);
        await player.PlaySeason();
        await player.OpenPack("card_pack_legendary");
        foreach (var screen in Screen.All.Where((_, i) => i % 3 == round % 3))
        {
            await screen.Reach(player);
            await player.Frames.Delay(Look);
            await screen.Leave(player);
            await player.Frames.Delay(Look);
        }
    }
}
