/*
 * Measures in real milliseconds how long the game takes to change screens after a press on a tab.
 * Measure sets up a server, a stage and a game in this process, with a timer that steps the
 * frames, and hands over to Visit. Visit goes through the tagged tabs for ten rounds, returns home
 * after each, and sorts the times into three lists, which Print reduces to a median and a maximum.
 */
using System.Diagnostics;
using System.Globalization;
using Avalonia.Controls;
using Avalonia.Interactivity;
using Avalonia.Threading;
using Avalonia.VisualTree;
using Velmora.Server;

namespace Velmora.Tests;

/// <summary>A player goes through the tabs, and home after each: how long until the new screen is there and nothing lies over it.</summary>
static class TabsBench
{
    const int Rounds = 10;

    public static async Task Run()
    {
        var data = Directory.CreateTempSubdirectory("velmora-bench-").FullName;
        await Headless.SignIn(data);
        await WindowBench.Run("tabs", data);
        Directory.Delete(data, recursive: true);
    }

    public static async Task Measure(string data)
    {
        // Disposal runs in reverse order, so the game ends before the server it talks to.
        await using var server = await GameServer.StartAsync(new GameServerOptions(Path.Combine(data, "server")));
        server.GreetNobody();
        var stage = new GameStage();
        var frames = new Frames(TimeProvider.System);
        new Window { Width = 540, Height = 960, Content = stage }.Show();
        // The waits in Press go forward as the frames are stepped, so times much finer than a step
        // of 16.7 ms can't be told apart.
        new DispatcherTimer(TimeSpan.FromSeconds(1.0 / 60), DispatcherPriority.Render, (_, _) => frames.Step()).Start();
        await using var game = new GameRun(stage, frames, new GameOptions(new DataFolder(data), () => Task.FromResult(new Uri(server.Address)), () => { }, SoundDriver.None) { Consent = false });
        await game.Play();
        await Visit(stage, frames);
    }

    static async Task Visit(GameStage stage, Frames frames)
    {
        var screens = stage.GetVisualDescendants().OfType<VelmoraViewRoot>().Single();
        var tabs = stage.GetVisualDescendants().OfType<TabBarView>().Single().GetVisualDescendants().OfType<RadioButton>().ToList();
        var home = tabs.Single(tab => tab.Tag is EGameState.MainMenu);
        List<double> away = [], shop = [], back = [];
        for (var round = 0; round < Rounds; round++)
            foreach (var tab in tabs.Where(tab => tab != home && tab.Tag != null))
            {
                (tab.Tag is EGameState.Shop ? shop : away).Add(await Press(tab));
                // Going home in between gives the next tab a different screen to replace, without
                // which the wait in Press would not end.
                back.Add(await Press(home));
            }
        Print("to another screen", away);
        Print("to the shop", shop);
        Print("home", back);

        async Task<double> Press(RadioButton tab)
        {
            await frames.Delay(0.5);
            // Taken before the click, because the old screen is still open right after it and
            // would otherwise end the wait at once.
            var old = screens.Find(EViewLayer.Background);
            var start = Stopwatch.GetTimestamp();
            tab.RaiseEvent(new RoutedEventArgs(Button.ClickEvent));
            await frames.Until(() => screens.Find(EViewLayer.Background) is { IsOpen: true } view && view != old && screens.Find(EViewLayer.Loading) is not { IsVisible: true });
            return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        }
    }

    static void Print(string way, List<double> times)
    {
        // Both figures need the order: of ten times, index 5 is the sixth shortest. An empty list
        // would throw.
        times.Sort();
        Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"tabs: {way} half within {times[times.Count / 2]:0} ms, the longest {times[^1]:0} ms"));
    }
}
