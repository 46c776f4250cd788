using Autofac;
using Avalonia.Controls;
using Avalonia.Interactivity;
using Avalonia.VisualTree;
using Velmora.Desktop;
using Velmora.Server;
using Velmora.Server.Matches.Engine;

namespace Velmora.Tests;

/// <summary>Twenty matches or ten seasons in a window, with the server inside and the clock running fast: what the program holds on the way.</summary>
static class MemoryBench
{
    const int Matches = 20, Seasons = 10;

    public static async Task Run(string played)
    {
        var data = Directory.CreateTempSubdirectory("velmora-bench-").FullName;
        await Headless.SignIn(data);
        await WindowBench.Run(played, data);
        Directory.Delete(data, recursive: true);
    }

    public static async Task Measure(string played, string data)
    {
        await using var server = await GameServer.StartAsync(new GameServerOptions(Path.Combine(data, "server")));
        server.GreetNobody();
        // no injury, which would wait for a choice
        server.Switches.Match.FirstHalf = [new(MomentKind.Goal), new(MomentKind.Save, Home: false), new(MomentKind.YellowCard)];
        server.Switches.Match.SecondHalf = [new(MomentKind.Goal, Home: false), new(MomentKind.Miss), new(MomentKind.Goal)];
        var stage = new GameStage();
        var frames = new Frames(TimeProvider.System) { TimeScale = 8 };
        var window = new Window { Width = 540, Height = 960, Content = stage };
        window.Show();
        _ = new FrameTimer(frames, window);
        Pictures.Folder = Path.Combine(data, "pictures");
        await using var game = new GameRun(stage, frames, new GameOptions(new DataFolder(data), () => Task.FromResult(new Uri(server.Address)), () => { }, SoundDriver.None) { Consent = false });
        await game.Play();
        var (states, leagues) = (game.Scope!.Resolve<IGameStateService>(), game.Scope!.Resolve<LeagueService>());
        var player = game.Scope!.Resolve<PlayerManager>().GetUserDetails()!.CoreId;
        await (played == "seasons" ? PlaySeasons() : PlayMatches());

        async Task PlayMatches()
        {
            await states.SetStateAsync(EGameState.Squad);
            for (var match = 1; match <= Matches; match++)
            {
                await Play(EGameState.PreMatch, until: EGameState.Squad);
                if (match % 5 == 0) Tell(match);
            }
        }

        async Task PlaySeasons()
        {
            // draws win no pack, which would wait to be opened
            server.Switches.Match.SecondHalf = [new(MomentKind.Goal, Home: false), new(MomentKind.Goal), new(MomentKind.Goal, Home: false)];
            game.Scope!.Resolve<PreferenceStore>().Set("ONBOARDING_LEAGUE_0", 0);
            await frames.Until(() => leagues.LeagueConfigFetched);
            for (var season = 1; season <= Seasons; season++)
            {
                (leagues.SkipWorldMap, leagues.QuickMatchGameStateInfo) = (true, new(EQuickMatchRedirect.PlayOrResumeSeason));
                await Play(EGameState.QuickMatch, until: EGameState.MainMenu);
                // counted by the server, at ten points each
                if (season is 1 or 5 or Seasons) Tell(server.Players.Get(player).Leagues[0].Prestige / 10);
            }
        }

        async Task Play(EGameState state, EGameState until)
        {
            await server.Players.Change(player, stored => stored.Cards.ForEach(card => card.Stamina = 100));
            await states.SetStateAsync(state);
            while (states.CurrentStateRp.CurrentValue != until)
            {
                PressOn(window);
                await frames.DelayUnscaled(0.1);
            }
            await frames.DelayUnscaled(1);
        }

        void Tell(int count) =>
            Console.WriteLine($"memory after {count} {played}: {Environment.WorkingSet >> 20} MB, of which {GC.GetTotalMemory(forceFullCollection: true) >> 20} MB are living objects");
    }

    /// <summary>The duels play by themselves, so that all of them is drawn.</summary>
    static void PressOn(Window window)
    {
        if (window.GetVisualDescendants().OfType<Button>().LastOrDefault(button => button is { Name: "Next" or "BackToMatch" or "Neutral" or "Continue" or "Leave", IsEffectivelyVisible: true }) is { } next)
            next.RaiseEvent(new RoutedEventArgs(Button.ClickEvent));
    }
}
