/*
 * Opens a journey for each requested screen, signs in, and lets HangingAnswers search that screen
 * for presses that give no sign or leave the player stuck. The environment variable decides which
 * cases exist, and the faults found are reported together in one failure message.
 */
using Avalonia.Headless.XUnit;

namespace Velmora.Tests;

/// <summary>Runs when asked, up to six minutes for each screen: VELMORA_HANGS names them ("Home Shop"), or says "all".</summary>
public class HangingAnswerJourneys
{
    static readonly string[] All =
    [
        "Home", "Shop", "DailyDrills", "TalentScout", "VersusEvent", "Swaps", "PartnerEvent", "WeeklyBoard", "LeagueSquad", "Squad", "Collection", "SquadCollection",
        "ClubProgression", "Explore", "Settings", "Training", "SpecialPack", "DailyDeal",
    ];

    /// <summary>
    /// Unset gives no cases, which SkipTestWithoutData turns into a skip instead of a failure.
    /// Names are split at single spaces and not checked against All.
    /// </summary>
    public static TheoryData<string> Screens => Environment.GetEnvironmentVariable("VELMORA_HANGS") switch
    {
        null => [],
        "all" => [.. All],
        var chosen => [.. chosen.Split(' ')],
    };

    [AvaloniaTheory(SkipTestWithoutData = true)]
    [MemberData(nameof(Screens))]
    public async Task While_an_answer_hangs_each_press_gives_a_sign_and_the_player_can_leave(string screen)
    {
        await using var player = Journey.Start(name: $"Hang-{screen}", prepare: server => server.Switches.Drills = server.Switches.PartnerEvent = server.Switches.Events = true);
        player.AllowLoggedErrors();
        await player.SignInWithAll();
        var hanging = new HangingAnswers(player, screen);
        await hanging.Search();
        TestContext.Current.TestOutputHelper!.WriteLine($"Presses tried: {hanging.Tried}, left: {hanging.Left}");
        Assert.True(hanging.Faults.Count == 0, string.Join('\n', hanging.Faults));
    }
}
