/*
 * Makes the sounds of coins, gems, tokens and points, and two loops for numbers that roll and bars
 * that fill. The single sounds are plain mixes. The loops lay their hits on an even grid that
 * divides the loop exactly, so the pulse goes on over the seam. Recipe.Render checks that such a
 * mix and a name ending in -loop go together.
 */
using static Velmora.Engine.Studio.Curve;
using static Velmora.Engine.Studio.Instruments;

namespace Velmora.Engine.Studio;

public static partial class SoundBook
{
    static Recipe[] Currency =>
    [
        new("coin", Family.Currency, dice => new Mix()
            .Add(Clink(3350, 0.35)).Add(Clink(4480, 0.3), 0.045, 0.8)
            .Add(Slap(dice, 5200, 0.01), level: 0.3), Lift: -2),

        new("coins", Family.Currency, dice =>
        {
            Mix mix = new Mix().Add(Thump(240, 130, 0.12), level: 0.5);
            // The random delay stays below the 0.036 between coins, so they keep their order. The
            // last coin loses 0.48 of its level, which leaves 0.22 to 0.52 and never drops below
            // zero.
            for (int i = 0; i < 9; i++)
                mix.Add(Clink(dice.Between(2700, 4700), dice.Between(0.18, 0.35)), i * 0.036 + dice.Between(0, 0.035), dice.Between(0.7, 1) - 0.06 * i, dice.Between(-0.7, 0.7));
            return mix.Reverb(0.5, 0.12);
        }),

        new("gems", Family.Currency, dice => new Mix()
            .Add(Run("B5 F#6 D6 A6 F#7", 0.05, hertz => Chime(hertz, 0.7), 0.6))
            .Add(Slap(dice, 6000, 0.015), level: 0.2)
            .Reverb(0.9, 0.25, 0.8)),

        new("token", Family.Currency, dice => new Mix()
            .Add(Wave.Ring(0.25, (980, 0.7, 0.12), (2210, 0.4, 0.08), (3890, 0.25, 0.05)))
            .Add(Wave.Ring(0.25, (1170, 0.6, 0.12), (2630, 0.4, 0.08), (4610, 0.2, 0.05)), 0.07)
            .Add(Slap(dice, 2800, 0.015), level: 0.4)
            .Add(Mallet(Notes.Hertz("A5"), 0.4), 0.07, 0.5)
            .Reverb(0.5, 0.15)),

        // Played higher and higher while points flow: the steps stand in the event table.
        new("xp-tick", Family.Currency, dice => new Mix()
            .Add(Mallet(Notes.Hertz("D5"), 0.2))
            .Add(Wave.Sine(0.08, Glide(900, 1500, 0.05)).Shape(Strike(0.09, 0.004)), level: 0.25)
            .Add(Slap(dice, 5000, 0.01), level: 0.2), Lift: -3),

        // Numbers roll.
        new("count-loop", Family.Currency, dice =>
        {
            var mix = new Mix(0.8);
            // 16 hits of 0.05 seconds fill the 0.8 exactly. Change the count, the step or the
            // length together, or the rhythm stumbles at the seam.
            for (int i = 0; i < 16; i++)
                mix.Add(Mallet(Notes.Hertz(i % 4 == 0 ? "A5" : "D5"), 0.07), i * 0.05, i % 2 == 0 ? 0.8 : 0.5, i % 2 == 0 ? -0.2 : 0.2)
                    .Add(Slap(dice, 4200, 0.012), i * 0.05, 0.25);
            return mix;
        }, Lift: -4),

        // A bar fills: a soft shimmer that neither rises nor falls, so the game can bend its pitch with the bar.
        new("fill-loop", Family.Currency, dice =>
        {
            var mix = new Mix(1.2);
            // 12 steps of 0.1 fill the loop, and 12 divides by both 3 and 2, so the octave pattern
            // and the change of sides also close. Each tone lasts 0.165 seconds and so overlaps
            // the next; the last one ends 0.065 into the loop.
            for (int i = 0; i < 12; i++)
                mix.Add(Wave.Sine(0.25, Notes.Hertz("A4") * (i % 3 == 0 ? 2 : 1)).Shape(Swell(0.015, 0, 0.15)), i * 0.1, 0.5, i % 2 == 0 ? -0.5 : 0.5)
                    .Add(Whoosh(dice, 0.25, 900, 2400), i * 0.1, 0.5, i % 2 == 0 ? 0.5 : -0.5);
            return mix.Reverb(0.5, 0.2);
        }, Lift: -5),
    ];
}
