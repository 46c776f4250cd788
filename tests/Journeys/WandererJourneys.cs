using Avalonia.Headless.XUnit;

namespace Velmora.Tests;

/// <summary>VELMORA_WANDER_STEPS and VELMORA_WANDER_SEEDS ("1 2 3") ask for longer and other walks.</summary>
public class WandererJourneys
{
    public static TheoryData<int> Seeds => [.. (Environment.GetEnvironmentVariable("VELMORA_WANDER_SEEDS") ?? "1 2").Split(' ', ',').Select(int.Parse)];

    static int Steps => int.Parse(Environment.GetEnvironmentVariable("VELMORA_WANDER_STEPS") ?? "300");

    [AvaloniaTheory]
    [MemberData(nameof(Seeds))]
    public async Task Nothing_that_a_player_does_leads_him_astray(int seed)
    {
        await using var player = Journey.Start(name: $"Wanderer{seed}", language: seed % 2 == 0 ? "de" : "en", motion: true, seed: seed,
            prepare: server => server.Switches.Drills = server.Switches.PartnerEvent = server.Switches.Events = true);
        var wanderer = new Wanderer(player, seed);
        await wanderer.Walk(Steps);
        TestContext.Current.TestOutputHelper!.WriteLine($"Seen: {string.Join(", ", wanderer.Screens)}");
    }
}
