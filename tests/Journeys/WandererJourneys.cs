/*
 * Sends a random but repeatable player through the game and fails when he gets stuck or meets an
 * error that isn't allowed. The seed goes to both the Journey and the Wanderer, so the same
 * settings ask for the same walk.
 */
using Avalonia.Headless.XUnit;

namespace Velmora.Tests;

/// <summary>VELMORA_WANDER_STEPS, VELMORA_WANDER_SEEDS ("1 2 3") and VELMORA_WANDER_AS ("new rich") ask for longer and other walks.</summary>
public class WandererJourneys
{
    /// <summary>
    /// Pairs each seed with each kind of player: the usual settings give (1, rich) and (2, rich).
    /// </summary>
    public static TheoryData<int, string> Walks => [.. from seed in Setting("SEEDS", "1 2") from who in Setting("AS", "rich") select (int.Parse(seed), who)];

    static int Steps => int.Parse(Setting("STEPS", "300")[0]);

    /// <summary>
    /// Splits at every single blank or comma, so "1, 2" would hold an empty entry on which
    /// int.Parse throws.
    /// </summary>
    static string[] Setting(string name, string usual) => (Environment.GetEnvironmentVariable($"VELMORA_WANDER_{name}") ?? usual).Split(' ', ',');

    [AvaloniaTheory]
    [MemberData(nameof(Walks))]
    public async Task Nothing_that_a_player_does_leads_him_astray(int seed, string who)
    {
        // Unless a language is chosen, even seeds play in German and odd ones in English.
        await using var player = Journey.Start(name: $"Wanderer{seed}-{who}", language: LanguageJourneys.Chosen ?? (seed % 2 == 0 ? "de" : "en"), motion: true, seed: seed,
            prepare: server => server.Switches.Drills = server.Switches.PartnerEvent = server.Switches.Events = true);
        var wanderer = new Wanderer(player, seed, isRich: who == "rich");
        await wanderer.Walk(Steps);
        TestContext.Current.TestOutputHelper!.WriteLine($"Seen: {string.Join(", ", wanderer.Screens)}");
    }

    public static TheoryData<int> Seeds => [.. Setting("SEEDS", "1").Select(int.Parse)];

    [AvaloniaTheory]
    [MemberData(nameof(Seeds))]
    public async Task Nothing_that_a_newcomer_does_leaves_him_stuck_in_the_tutorial(int seed)
    {
        await using var player = Pupil.Start($"Wanderer{seed}-pupil", wins: null, motion: true, seed: seed);
        player.AllowError("Failed to upgrade league tier");
        // those of a tier that was reached on a bad line come with the season's first match
        player.AllowError("Season rewards count is 0", when: () => player.Line.HasFailedSince("SEASON_REWARDS"));
        await new Wanderer(player, seed, isRich: false).WalkThroughTutorial(Steps * 2);
    }
}
