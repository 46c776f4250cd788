/*
 * Plays one half of four duels in a headless journey with motion on, and passes one frame at a
 * time until the match view's sequence is completed. Each frame's work goes into a list, which is
 * sorted so that the percentile and the longest can be read by index.
 */
using System.Globalization;
using static Velmora.Game.Matches.MatchWebSocketMessages;

namespace Velmora.Tests;

/// <summary>A half of duels is watched, with bonuses and confetti: what a frame takes on the UI thread.</summary>
static class DuelBench
{
    public static Task Run() => Headless.Play(Watch);

    static async Task Watch()
    {
        await using var player = Journey.Start(motion: true);
        var match = await HandedMatch.Begin(player);
        match.GiveBonuses();
        MatchEventType[] duels = [MatchEventType.Goal, MatchEventType.Save, MatchEventType.Miss, MatchEventType.Goal];
        await match.PlayHalf([.. duels.Select((type, i) => match.Moment(type, isHome: i != 2, intensity: 4))]);
        List<double> work = [];
        while (!match.View.IsSequenceCompleted)
        {
            await player.Pass(0);
            work.Add(player.FrameWork.TotalMilliseconds);
        }
        work.Sort();
        // Sixty frames count as one second, so 600 frames print as 10 s, and the 99 of 100 figure
        // is then read at index 594.
        Console.WriteLine(string.Create(CultureInfo.InvariantCulture,
            $"duel: {duels.Length} duels in {work.Count / 60.0:0} s, a frame takes {work.Average():0.0} ms, 99 of 100 stay under {work[work.Count * 99 / 100]:0.0} ms, the longest {work[^1]:0} ms"));
    }
}
