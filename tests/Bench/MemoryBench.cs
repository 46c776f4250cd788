using Autofac;
using Avalonia.Controls;
using Avalonia.Interactivity;
using Avalonia.VisualTree;
using Velmora.Desktop;
using Velmora.Server;
using Velmora.Server.Matches.Engine;

namespace Velmora.Tests;

/// <summary>Twenty matches in a window, with the server inside and the clock running fast: what the program holds after every fifth.</summary>
static class MemoryBench
{
    const int Matches = 20;

    public static async Task Run()
    {
        var data = Directory.CreateTempSubdirectory("velmora-bench-").FullName;
        await Headless.SignIn(data);
        await WindowBench.Run("memory", data);
        Directory.Delete(data, recursive: true);
    }

    public static async Task Measure(string data)
    {
        await using var server = await GameServer.StartAsync(new GameServerOptions(Path.Combine(data, "server")));
        // no injury, which would wait for a choice
        server.Switches.Match.FirstHalf = [new(MomentKind.Goal), new(MomentKind.Save, Home: false), new(MomentKind.YellowCard)];
        server.Switches.Match.SecondHalf = [new(MomentKind.Goal, Home: false), new(MomentKind.Miss), new(MomentKind.Goal)];
        var stage = new GameStage();
        var frames = new Frames(TimeProvider.System) { TimeScale = 8 };
        var window = new Window { Width = 540, Height = 960, Content = stage };
        window.Show();
        _ = new FrameTimer(frames, window);
        Pictures.Folder = Path.Combine(data, "pictures");
        await using var game = new GameRun(stage, frames, new GameOptions(new DataFolder(data), () => Task.FromResult(new Uri(server.Address)), () => { }, SoundDriver.None));
        await game.Play();
        var states = game.Scope!.Resolve<IGameStateService>();
        var player = game.Scope!.Resolve<PlayerManager>().GetUserDetails()!.CoreId;
        await states.SetStateAsync(EGameState.Squad);
        for (var match = 1; match <= Matches; match++)
        {
            await server.Players.Change(player, stored => stored.Cards.ForEach(card => card.Stamina = 100));
            await states.SetStateAsync(EGameState.PreMatch);
            while (states.CurrentStateRp.CurrentValue != EGameState.Squad)
            {
                PressOn(window);
                await frames.DelayUnscaled(0.1);
            }
            await frames.DelayUnscaled(1);
            if (match % 5 == 0) Console.WriteLine($"memory after {match} matches: {Environment.WorkingSet >> 20} MB, of which {GC.GetTotalMemory(forceFullCollection: true) >> 20} MB are living objects");
        }
    }

    /// <summary>The duels play by themselves, so that all of them is drawn.</summary>
    static void PressOn(Window window)
    {
        if (window.GetVisualDescendants().OfType<Button>().LastOrDefault(button => button is { Name: "Next" or "BackToMatch" or "Neutral" or "Continue", IsEffectivelyVisible: true }) is { } next)
            next.RaiseEvent(new RoutedEventArgs(Button.ClickEvent));
    }
}
