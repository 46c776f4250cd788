using System.Diagnostics;
using Avalonia.Headless.XUnit;

namespace Velmora.Tests;

/// <summary>Game and server play in a process of their own, which is killed again and again. VELMORA_KILLS says how often.</summary>
public sealed class KillJourneys
{
    const string Folder = "VELMORA_VICTIM_FOLDER", Life = "VELMORA_VICTIM_LIFE";

    static readonly TimeSpan LongestSilence = TimeSpan.FromMinutes(3);

    /// <summary>For each deed: how many seconds it may take, and how many rows of the ledger it writes.</summary>
    static readonly (double Seconds, int Rows)[] Spans = [(1, 2), (3, 2), (6, 15), (2, 1)];

    readonly List<string> _said = [];
    readonly Random _chance = new();

    static int Kills => int.Parse(Environment.GetEnvironmentVariable("VELMORA_KILLS") ?? "4");

    /// <summary>This process is the one that is killed.</summary>
    static bool IsVictim => Environment.GetEnvironmentVariable(Life) != null;

    [AvaloniaFact]
    public async Task Killed_at_any_moment_the_game_starts_again_and_nothing_is_lost_or_doubled()
    {
        if (IsVictim)
        {
            await Live(Environment.GetEnvironmentVariable(Folder)!, int.Parse(Environment.GetEnvironmentVariable(Life)!));
            return;
        }
        var folder = Directory.CreateTempSubdirectory("velmora-").FullName;
        for (var life = 0; life < Kills; life++)
        {
            await Kill(folder, life);
            var deed = _said.FindLast(words => words.StartsWith(Victim.Begins));
            TestContext.Current.TestOutputHelper!.WriteLine($"Kill {life + 1}, he {deed}, last \"{_said[^1]}\": {await Audit.Check(folder, _said)}");
        }
        await Kill(folder, life: -1);
        await Audit.Check(folder, _said);
        Directory.Delete(folder, recursive: true);
    }

    static async Task Live(string folder, int life)
    {
        await using var player = Journey.Start(folder, "Victim", seed: life, configure: Ledger.HangInto, prepare: server =>
        {
            server.Switches.Match.SparesCards = true;
            server.Get<Ledger>().Writing = () => Victim.Say(Victim.Writes);
        });
        // all his lives lie in one week of swaps
        player.Clock.Turn(TimeSpan.FromDays(life < 0 ? 1 : (double)life / Kills));
        await new Victim(player, life).Live();
    }

    /// <summary>Anywhere in his first deed, or within the few milliseconds in which a change goes to the disk and its answer to the game.</summary>
    async Task Kill(string folder, int life)
    {
        var start = Worker.Again("-method", $"{typeof(KillJourneys).FullName}.*");
        (start.Environment[Folder], start.Environment[Life], start.Environment["VELMORA_PROCESSES"]) = (folder, $"{life}", "1");
        using var process = Process.Start(start)!;
        List<string> output = [];
        try
        {
            await Hear(life < 0 ? Victim.Home : Victim.Begins);
            if (life < 0) return;
            var (seconds, rows) = Spans[life % Spans.Length];
            var isAimed = _chance.Next(2) == 0;
            for (var row = isAimed ? _chance.Next(rows) : -1; row >= 0; row--) await Hear(Victim.Writes);
            await Task.Delay(TimeSpan.FromSeconds(_chance.NextDouble() * (isAimed ? 0.008 : seconds)));
        }
        finally
        {
            process.Kill();
            await process.WaitForExitAsync();
            while (await Read() != null) { }
        }
        if (output.Exists(line => line.Contains("[FAIL]"))) Fail();

        void Fail() => Assert.Fail($"Life {life} in {folder} ended by itself:\n{string.Join('\n', output.TakeLast(80))}");

        async Task Hear(string beginning)
        {
            while (await Read() is { } line)
                if (line.Contains(Victim.Mark + beginning)) return;
            Fail();
        }

        async Task<string?> Read()
        {
            if (await process.StandardOutput.ReadLineAsync().WaitAsync(LongestSilence) is not { } line) return null;
            if (line.Split(Victim.Mark) is [_, var words]) _said.Add(words);
            output.Add(line);
            return line;
        }
    }
}
