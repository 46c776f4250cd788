/*
 * Builds the sounds for rewards, for the tile collection and for the end of a match. The recipes
 * layer chords, runs and hits into a new Mix, with start times that line up by hand, and close
 * with Reverb so that it covers everything. Boom, which the pack sounds use as well, gives the
 * bigger moments their weight. Win and firework need loops or a helper and so fill a local mix
 * step by step, while the others are a single chain.
 */
using static Velmora.Engine.Studio.Curve;
using static Velmora.Engine.Studio.Instruments;

namespace Velmora.Engine.Studio;

public static partial class SoundBook
{
    /// <summary>
    /// Start times follow from the runs before them: in reward-small three notes 0.07 s apart leave
    /// the chime to come in at 0.21 s. The milestone chords stand 0.27 s apart, and the last two
    /// runs of hits keep to that grid.
    /// </summary>
    static Recipe[] Rewards =>
    [
        new("reward-small", Family.Rewards, dice => new Mix()
            .Add(Run("A4 D5 F#5", 0.07, hertz => Mallet(hertz, 0.5)))
            .Add(Chime(Notes.Hertz("A5"), 0.9), 0.21, 0.6)
            .AddWide(() => Whoosh(dice, 0.3, 800, 4000, 0.7), level: 0.25)
            .Reverb(0.8, 0.22), Lift: -3),

        new("reward-big", Family.Rewards, dice => new Mix()
            .AddWide(() => Whoosh(dice, 0.35, 400, 5500, 0.88), level: 0.6)
            .Add(Boom(dice, 0.6), 0.3, 0.7)
            .Add(Chord("D3 A3 D4 F#4 A4", hertz => Brass(hertz, 1.1, 3200)), 0.3, 0.38)
            .Add(Run("D5 F#5 A5 D6 F#6", 0.06, hertz => Chime(hertz, 1.1)), 0.34, 0.5)
            .Add(Sparks(dice, 0.9, 12), 0.6, 0.3)
            .Reverb(1.1, 0.25), Lift: -1),

        // A place reached for good: three chords that climb home.
        new("milestone", Family.Rewards, dice => new Mix()
            .Add(Boom(dice, 0.5), 0, 0.6)
            .Add(Chord("G3 B3 D4 G4", hertz => Brass(hertz, 0.3, 3000)), 0, 0.38)
            .Add(Chord("A3 C#4 E4 A4", hertz => Brass(hertz, 0.3, 3400)), 0.27, 0.38)
            .Add(Boom(dice, 0.9), 0.54, 0.9)
            .Add(Chord("D3 A3 D4 F#4 A4 D5", hertz => Brass(hertz, 1.5, 4000)), 0.54, 0.4)
            .Add(Run("D5 A5 D6 F#6 A6 D7", 0.075, hertz => Chime(hertz, 1.2), 0.6), 0.6, 0.5)
            .Add(Sparks(dice, 1.2, 16), 1, 0.3)
            .Reverb(1.4, 0.27)),

        new("firework", Family.Rewards, dice =>
        {
            // The whistle climbs for 0.55 s, and its Swell adds up to the same length. The burst
            // waits until 0.6 s, which leaves a short silence before it.
            Mix mix = new Mix().Add(Wave.Sine(0.55, Glide(700, 2300, 0.55) * Sway(30, 0.01)).Shape(Swell(0.3, 0.1, 0.15)), level: 0.12, pan: -0.3)
                .Add(Boom(dice, 0.7), 0.6, 0.5);
            for (int i = 0; i < 70; i++)
            {
                // Squaring the share crowds the sparks together right after the burst: 0.5 gives
                // 0.68 + 0.275 = 0.955 s, while 1 would give 1.78 s. The same share lowers the
                // level, so late sparks are fainter, and 1.1 keeps that factor above zero even at
                // 1.
                double share = dice.Next();
                mix.Add(Slap(dice, dice.Between(2500, 8000), 0.02, 2), 0.68 + 1.1 * share * share, dice.Between(0.3, 1.2) * (1.1 - share), dice.Between(-1, 1));
            }
            return mix.Reverb(1.4, 0.25);
        }, Lift: -3),
    ];

    /// <summary>
    /// In tile-place the higher modes of the Ring die sooner. Each falls to about a thousandth in
    /// its own decay time, at most 0.1 s, well within the 0.2 s of the wave. In set-complete six
    /// notes 0.065 s apart end at 0.39 s, where the thump and the first chord take over.
    /// </summary>
    static Recipe[] Collection =>
    [
        // Stone on stone, with a note in it.
        new("tile-place", Family.Collection, dice => new Mix()
            .Add(Thump(260, 125, 0.12))
            .Add(Wave.Ring(0.2, (640, 0.5, 0.1), (1490, 0.4, 0.07), (2710, 0.3, 0.04)))
            .Add(Slap(dice, 2300, 0.025), level: 0.7)
            .Add(Mallet(Notes.Hertz("D5"), 0.4), 0.02, 0.35)
            .Reverb(0.5, 0.15)),

        new("tile-open", Family.Collection, dice => new Mix()
            .Add(Slap(dice, 1900, 0.03, 2)).Add(Thump(300, 160, 0.08), level: 0.7)
            .AddWide(() => Whoosh(dice, 0.4, 600, 4500, 0.7), 0.05, 0.4)
            .Add(Run("E5 A5 B5", 0.08, hertz => Chime(hertz, 0.8)), 0.12, 0.6)
            .Reverb(0.9, 0.25), Lift: 1),

        new("set-complete", Family.Collection, dice => new Mix()
            .Add(Run("D4 F#4 A4 B4 D5 F#5", 0.065, hertz => Mallet(hertz, 0.6), 0.6), level: 0.9)
            .Add(Thump(140, 60, 0.3), 0.39, 0.7)
            .Add(Chord("G3 D4 F#4 A4", hertz => Keys(hertz, 0.9, 0.8)), 0.39, 0.5)
            .Add(Chord("D3 A3 D4 F#4 A4", hertz => Keys(hertz, 2, 0.9)), 0.8, 0.55)
            .Add(Chord("D4 A4", hertz => Pad(hertz, 1.8, 2400, 0.1, 1.2)), 0.8, 0.3)
            .Add(Sparks(dice, 1.1, 14), 0.85, 0.35)
            .Reverb(1.2, 0.25), Lift: 3),
    ];

    /// <summary>
    /// The three outcomes differ in pace as well as in harmony: the chords of draw come every 0.5
    /// s, those of loss every 0.62 s with the bass stepping down from B to A to G.
    /// </summary>
    static Recipe[] Results =>
    [
        new("win", Family.Results, dice =>
        {
            Mix mix = new Mix();
            // Adds one brass chord to the mix above. The calls keep to a grid of 0.24 s, and each
            // chord but the last is a little shorter than the gap to the next, so that repeated
            // notes are heard apart. The drum times below repeat the first four starts and must
            // change with them; the fifth, at 1.44 s, gets the Boom.
            void Blow(string notes, double at, double seconds) => mix.Add(Chord(notes, hertz => Brass(hertz, seconds, 3600)), at, 0.4);
            Blow("D3 A3 D4 F#4", 0, 0.2);
            Blow("D3 A3 D4 F#4", 0.24, 0.2);
            Blow("G3 D4 G4 B4", 0.48, 0.42);
            Blow("A3 E4 A4 C#5", 0.96, 0.42);
            Blow("D3 A3 D4 A4 D5 F#5", 1.44, 1.9);
            foreach (double at in (double[])[0, 0.24, 0.48, 0.96]) mix.Add(Thump(150, 62, 0.3), at, 0.7).Add(Snare(dice), at, 0.35);
            return mix.Add(Boom(dice, 1), 1.44)
                .Add(Run("D5 F#5 A5 D6 F#6 A6", 0.08, hertz => Chime(hertz, 1.2), 0.6), 1.5, 0.45)
                .Add(Sparks(dice, 1.4, 18), 1.9, 0.3).Reverb(1.4, 0.27);
        }),

        new("draw", Family.Results, dice => new Mix()
            .Add(Thump(130, 60, 0.3), level: 0.6)
            .Add(Chord("G3 B3 D4 A4", hertz => Keys(hertz, 0.9, 0.7)), 0, 0.6)
            .Add(Chord("A3 D4 E4 B4", hertz => Keys(hertz, 0.9, 0.7)), 0.5, 0.6)
            .Add(Thump(130, 60, 0.3), 1, 0.6)
            .Add(Chord("D3 A3 E4 A4", hertz => Keys(hertz, 2, 0.7)), 1, 0.65)
            .Add(Chord("D4 A4", hertz => Pad(hertz, 1.9, 1600, 0.2, 1.3)), 1, 0.3)
            .AddWide(() => Whoosh(dice, 0.5, 400, 1800), 0.7, 0.15)
            .Reverb(1.2, 0.25), Lift: -3),

        new("loss", Family.Results, dice => new Mix()
            .Add(Thump(110, 48, 0.5), level: 0.8)
            .Add(Chord("B2 F#3 D4 F#4", hertz => Keys(hertz, 1.1, 0.6)), 0, 0.6)
            .Add(Chord("A2 E3 C#4 E4", hertz => Keys(hertz, 1.1, 0.5)), 0.62, 0.6)
            .Add(Thump(100, 45, 0.5), 1.24, 0.7)
            .Add(Chord("G2 D3 B3 D4", hertz => Keys(hertz, 2.4, 0.5)), 1.24, 0.65)
            .Add(Chord("G3 B3 D4", hertz => Pad(hertz, 2.3, 900, 0.3, 1.6)), 1.24, 0.35)
            .AddWide(() => Whoosh(dice, 0.9, 150, 700, 0.2), 0, 0.3)
            .Reverb(1.4, 0.25), Lift: -4),
    ];
}
