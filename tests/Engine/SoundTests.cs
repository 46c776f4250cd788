/*
 * Checks the recipes in SoundBook by measuring what they render, and the event tables in the
 * sounds folder by their references to each other. Recipes go through ClipOf, which keeps rendered
 * clips for the tests that follow, and Side, which cuts a clip into one channel of numbers between
 * -1 and 1.
 */
using Velmora.Engine.Studio;

namespace Velmora.Tests;

public class SoundTests
{
    public static TheoryData<string> Names => [.. SoundBook.All.Select(recipe => recipe.Name)];

    /// <summary>
    /// Static because xUnit makes a new instance for each case. Tests of one class run one after
    /// another, so a plain dictionary will do.
    /// </summary>
    static readonly Dictionary<string, Clip> Clips = [];

    [Theory, MemberData(nameof(Names))]
    public void A_sound_is_clean(string name)
    {
        Clip clip = ClipOf(SoundBook.Find(name)!);
        float[] left = Side(clip, 0), right = Side(clip, 1);

        foreach (float[] side in new[] { left, right })
        {
            // The peak must be audible yet stay about 1 dB below full scale, which is 1.
            Assert.InRange(side.Max(Math.Abs), 0.05, 0.89);
            // An average away from zero would mean that the whole wave is shifted to one side.
            Assert.InRange(side.Average(), -0.002, 0.002);
            if (clip.Loops)
            {
                // Where the end meets the start, the wave must not bend harder than it does elsewhere.
                double[] bends = [.. side.Select((now, i) => Math.Abs(side[(i + side.Length - 1) % side.Length] - 2.0 * now + side[(i + 1) % side.Length]))];
                // The bend that about 99 of 100 samples stay within: of 1000 values, the one at
                // index 990. The first and last bends reach across the seam and may exceed it by a
                // fifth.
                double sharp = bends.Order().ElementAt(bends.Length * 99 / 100);
                Assert.InRange(Math.Max(bends[0], bends[^1]), 0, sharp * 1.2);
            }
            else
            {
                // A sound that doesn't loop has to begin and end near zero, or the jump would
                // click.
                Assert.InRange(Math.Abs(side[0]), 0, 0.001);
                Assert.InRange(Math.Abs(side[^1]), 0, 0.001);
            }
        }
    }

    [Fact]
    public void A_family_is_evenly_loud()
    {
        foreach (var family in SoundBook.All.Where(recipe => recipe.Family != Family.Music).GroupBy(recipe => recipe.Family))
        {
            // Lift is a recipe's intended distance from its family, so it is taken off first: -17
            // dB with a lift of 3 counts as -20.
            double[] levels = [.. family.Select(recipe =>
            {
                Clip clip = ClipOf(recipe);
                return Master.Loudness(Side(clip, 0), Side(clip, 1), clip.Loops) - recipe.Lift;
            })];
            Assert.True(levels.Max() - levels.Min() < 1, $"{family.Key}: {levels.Min():0.0} to {levels.Max():0.0} dB");
        }
    }

    [Fact]
    public void A_take_is_always_the_same_and_the_next_one_is_not()
    {
        Recipe coins = SoundBook.Find("coins")!;
        Assert.Equal(coins.Render().Samples, coins.Render().Samples);
        Assert.NotEqual(coins.Render(1).Samples, coins.Render().Samples);
    }

    [Fact]
    public void Every_loop_that_an_event_starts_can_be_stopped()
    {
        var events = SoundTables.Read(Path.Combine(AppContext.BaseDirectory, "sounds")).Events;
        HashSet<string> stopped = [.. events.Values.SelectMany(row => row.Stop)];

        Assert.All(stopped, name => Assert.NotNull(events[name].Play));
        // Music is exempt. Other loops would go on without end if no event listed them.
        Assert.All(events.Values.Where(row => row.Play is { Loops: true, Family: not Family.Music }), row => Assert.Contains(row.Name, stopped));
    }

    [Fact]
    public void What_changes_with_the_game_names_an_event_that_plays()
    {
        var tables = SoundTables.Read(Path.Combine(AppContext.BaseDirectory, "sounds"));

        Assert.All(tables.Controls, control => Assert.NotNull(tables.Events[control.Key].Play));
    }

    static Clip ClipOf(Recipe recipe) => Clips.TryGetValue(recipe.Name, out var clip) ? clip : Clips[recipe.Name] = recipe.Render();

    /// <summary>
    /// Left and right samples alternate, so sample 3 of side 1 is at index 7. A value of 16384
    /// becomes 0.5.
    /// </summary>
    static float[] Side(Clip clip, int side) =>
        [.. Enumerable.Range(0, clip.Samples.Length / 2).Select(i => clip.Samples[2 * i + side] / 32768f)];
}
