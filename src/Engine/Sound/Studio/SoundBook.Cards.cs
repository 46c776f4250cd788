/*
 * Builds the recipes for handling, upgrading and refilling cards. Reading Cards makes a new array,
 * but no sound is computed until Recipe.Render hands a Dice to a recipe's Make. That function
 * stacks layers in a plain Mix, which grows as they come, and Master.Finish then trims it and sets
 * its loudness. So the levels here only balance layers against each other, while Lift moves the
 * whole sound.
 */
using static Velmora.Engine.Studio.Curve;
using static Velmora.Engine.Studio.Instruments;

namespace Velmora.Engine.Studio;

public static partial class SoundBook
{
    static Recipe[] Cards =>
    [
        new("card-pick", Family.Cards, dice => new Mix()
            .AddWide(() => Rub(dice, 0.11, 2600), level: 0.8, width: 0.5)
            .Add(Slap(dice, 4200, 0.012), 0.01, 0.4)
            .Add(Thump(260, 420, 0.1), 0.02, 0.25)),

        new("card-drop", Family.Cards, dice => new Mix()
            .Add(Thump(250, 120, 0.1), level: 0.6)
            .Add(Slap(dice, 1300, 0.06), level: 1.3)
            .AddWide(() => Slap(dice, 3600, 0.03), 0.004)),

        new("card-swap", Family.Cards, dice => new Mix()
            .Add(Rub(dice, 0.16, 2200), level: 0.9, pan: -0.6)
            .Add(Rub(dice, 0.16, 3000), 0.09, 0.9, 0.6)
            .Add(Thump(230, 120, 0.1), 0.2, 0.7)
            .Add(Slap(dice, 1900, 0.03), 0.2, 0.7)),

        new("card-flip", Family.Cards, dice =>
        {
            // AddWide calls this twice, so left and right get flutters with draws of their own.
            // The slap and thump at 0.17 land just before its 0.2 seconds are over.
            Wave Flutter() => Whoosh(dice, 0.2, 700, 3200, 0.6).Shape(Sway(27, 0.6));
            return new Mix().AddWide(Flutter)
                .Add(Slap(dice, 2400, 0.03), 0.17, 0.9)
                .Add(Thump(300, 180, 0.06), 0.17, 0.5);
        }),

        new("card-shine", Family.Cards, dice => new Mix()
            .AddWide(() => Whoosh(dice, 0.5, 3000, 9000, 0.4), level: 0.25)
            .Add(Run("D6 F#6 A6 B6 D7", 0.035, hertz => Chime(hertz, 0.6)), 0.08, 0.5)
            .Reverb(0.9, 0.3, 0.8)),

        .. Enumerable.Range(1, 5).Select(step => new Recipe($"level-up-{step}", Family.Cards, dice => LevelUp(dice, step), Lift: 0.5 * step)),

        new("skill-won", Family.Cards, dice => new Mix()
            .AddWide(() => Whoosh(dice, 0.3, 500, 5000, 0.85), level: 0.5)
            .Add(Run("A4 D5 F#5 A5", 0.06, hertz => Pluck(hertz, 0.5, 5000)), 0.16, 0.6)
            .Add(Chord("D5 A5 D6", hertz => Chime(hertz, 1.1)), 0.4, 0.6)
            .Add(Thump(160, 70, 0.3), 0.4, 0.6)
            .Reverb(1, 0.25)),

        // A bond between cards lights up.
        new("link", Family.Cards, dice => new Mix()
            .Add(Run("A4 E5", 0.09, hertz => Mallet(hertz, 0.4)), level: 0.9)
            .Add(Chime(Notes.Hertz("B5"), 0.8), 0.18, 0.5)
            .AddWide(() => Whoosh(dice, 0.3, 1500, 5000, 0.7), level: 0.2)
            .Reverb(0.8, 0.25)),

        // Stamina comes back: bubbles of air that rise.
        new("refill", Family.Cards, dice =>
        {
            var mix = new Mix();
            double[] steps = Notes.Of("D4 E4 F#4 A4 B4 D5 E5");
            // Seven bubbles start 0.065 seconds apart, the last at 0.39. Each slides up from three
            // quarters of its note, and the level climbs from 0.4 to 0.82.
            for (int i = 0; i < steps.Length; i++)
                mix.Add(Wave.Sine(0.13, Glide(steps[i] * 0.75, steps[i], 0.07)).Shape(Strike(0.16, 0.01)), i * 0.065, 0.4 + 0.07 * i, dice.Between(-0.5, 0.5));
            return mix.AddWide(() => Whoosh(dice, 0.6, 500, 2600, 0.8), level: 0.3).Reverb(0.6, 0.2);
        }),
    ];

    // Each step starts higher, is brighter and has more notes than the one before.
    static Mix LevelUp(Dice dice, int step)
    {
        // Both tables are read at step - 1, so step must lie from 1 to 5, as the range in Cards
        // provides.
        string[] runs = ["D4 A4 D5", "E4 B4 E5", "F#4 A4 D5 F#5", "A4 D5 F#5 A5", "D5 F#5 A5 D6 F#6"];
        string[] chords = ["D4 A4", "E4 B4", "D4 F#4 A4", "D4 F#4 A4 D5", "D4 A4 D5 F#5 A5"];
        // The spaces count the gaps between notes, so chord and thump wait for a longer run: two
        // gaps give 0.23 seconds, four give 0.34.
        double hit = 0.12 + 0.055 * runs[step - 1].Count(letter => letter == ' ');
        Mix mix = new Mix()
            .AddWide(() => Whoosh(dice, hit + 0.08, 400, 2500 + 900 * step, 0.85), level: 0.5)
            .Add(Run(runs[step - 1], 0.055, hertz => Mallet(hertz, 0.5)), 0.06, 0.8)
            .Add(Chord(chords[step - 1], hertz => Pluck(hertz, 0.5 + 0.15 * step, 1800 + 900 * step)), hit, 0.45)
            .Add(Thump(130 + 10 * step, 60, 0.25), hit, 0.5 + 0.08 * step);
        // Step 4 passes 0.5 and 12, step 5 passes 0.75 and 15. At step 2 the first value would
        // already be zero, so the condition is needed.
        if (step >= 4) mix.Add(Sparks(dice, 0.25 * step - 0.5, step * 3), hit + 0.05, 0.35);
        return mix.Reverb(0.6 + 0.15 * step, 0.22);
    }
}
