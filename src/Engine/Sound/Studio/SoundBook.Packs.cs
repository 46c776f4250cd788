/*
 * Builds the sounds around opening a pack, from the tearing foil to the reveals and the summary,
 * along with a plain impact and a transition. Each recipe is a function that gets a Dice and
 * layers instrument sounds into a new Mix, placing each by start in seconds, level and pan. Reverb
 * comes last in each, so that it covers all the layers. Boom is the shared heavy hit, used by the
 * reward and result sounds too.
 */
using static Velmora.Engine.Studio.Curve;
using static Velmora.Engine.Studio.Instruments;

namespace Velmora.Engine.Studio;

public static partial class SoundBook
{
    /// <summary>
    /// Rising air is timed to run into the hit that follows, so the two must move together. In
    /// reveal-legendary 0.8 s of air meets the Boom at 0.78 s, and the chords follow 0.48 s apart,
    /// at 0.78, 1.26 and 1.74 s.
    /// </summary>
    static Recipe[] Packs =>
    [
        // Foil: a crackle that runs faster and brighter, then gives way.
        new("pack-tear", Family.Packs, dice =>
        {
            // The parts of the Swell, 0.42, 0 and 0.13, add up to the 0.55 s of the noise.
            Mix mix = new Mix().AddWide(() => Wave.Noise(0.55, dice).BandPass(Glide(1800, 5200, 0.5), 0.6).Shape(Wander(dice, 160, 1) * Swell(0.42, 0, 0.13)), level: 0.9);
            // The gaps shrink as time goes on: 2.2 to 33 ms at the start, about 0.7 to 10 ms near
            // the end. The factor would reach zero at 0.69 s and the loop would stall, so the 0.48
            // limit must stay below that.
            for (double time = 0; time < 0.48; time += dice.Between(0.002, 0.03) * (1.1 - 1.6 * time))
                mix.Add(Slap(dice, dice.Between(2000, 7500), 0.012, 3), time, dice.Between(0.3, 1.1), dice.Between(-0.8, 0.8));
            return mix.Add(Slap(dice, 1600, 0.09), 0.45, 1.1).Add(Thump(190, 80, 0.18), 0.45, 0.8)
                .AddWide(() => Whoosh(dice, 0.35, 1200, 6000, 0.15), 0.44, 0.6).Reverb(0.5, 0.12);
        }),

        // A roll on the snare and a tone that climbs, until the reveal cuts it off.
        new("drum-roll", Family.Packs, dice =>
        {
            var mix = new Mix();
            // The hits come 40 ms apart, the last at 2.12 s, just inside the 2.2 s of air and tone
            // below. The level grows with the square, so most of the rise comes late: 0.12 at
            // first, 0.27 halfway, 0.7 at the end. 54.0 keeps the division from rounding down to
            // zero.
            for (int i = 0; i < 54; i++)
                mix.Add(Snare(dice, 0.12), i * 0.04 + dice.Between(0, 0.006), 0.12 + 0.6 * Math.Pow(i / 54.0, 2), i % 2 == 0 ? -0.25 : 0.25);
            return mix.AddWide(() => Whoosh(dice, 2.2, 200, 4000, 0.98), level: 0.35)
                .Add(Pad(Notes.Hertz("A3"), 2.2, 1400, 2, 0.1), level: 0.3).Reverb(0.7, 0.15);
        }, Lift: -2),

        new("reveal-common", Family.Packs, dice => new Mix()
            .Add(Thump(170, 75, 0.2), level: 0.8)
            .Add(Slap(dice, 1700, 0.04), level: 0.5)
            .Add(Chord("D4 A4 D5", hertz => Mallet(hertz, 0.7)), level: 0.6)
            .Reverb(0.6, 0.2), Lift: -3),

        new("reveal-limited", Family.Packs, dice => new Mix()
            .AddWide(() => Whoosh(dice, 0.3, 500, 4000, 0.85), level: 0.5)
            .Add(Thump(160, 65, 0.28), 0.25, 0.9)
            .Add(Chord("D4 F#4 A4 D5", hertz => Pluck(hertz, 1, 3200)), 0.25, 0.6)
            .Add(Run("A5 D6", 0.09, hertz => Chime(hertz, 1)), 0.3, 0.5)
            .Reverb(0.9, 0.25), Lift: -2),

        new("reveal-rare", Family.Packs, dice => new Mix()
            .AddWide(() => Whoosh(dice, 0.45, 300, 6000, 0.9), level: 0.7)
            .Add(Boom(dice, 0.6), 0.4)
            .Add(Chord("B2 F#3 B3 D4 F#4", hertz => Brass(hertz, 0.5, 2400)), 0.4, 0.35)
            .Add(Chord("D3 A3 D4 F#4 A4", hertz => Brass(hertz, 1.2, 3200)), 0.78, 0.4)
            .Add(Run("F#5 A5 D6 F#6", 0.06, hertz => Chime(hertz, 1.2)), 0.8, 0.5)
            .Add(Sparks(dice, 0.8, 10), 1, 0.3)
            .Reverb(1.3, 0.28), Lift: -0.5),

        // Everything holds its breath, then the stadium lights go on.
        new("reveal-legendary", Family.Packs, dice => new Mix()
            .AddWide(() => Whoosh(dice, 0.8, 150, 7000, 0.96), level: 0.9)
            .Add(Boom(dice, 1.2), 0.78, 1.2)
            .Add(Chord("G2 D3 G3 B3 D4", hertz => Brass(hertz, 0.55, 2800)), 0.78, 0.4)
            .Add(Chord("A2 E3 A3 C#4 E4", hertz => Brass(hertz, 0.55, 3200)), 1.26, 0.4)
            .Add(Boom(dice, 0.8), 1.74)
            .Add(Chord("D2 D3 A3 D4 F#4 A4", hertz => Brass(hertz, 2, 4200)), 1.74, 0.42)
            .Add(Chord("D4 F#4 A4 D5", hertz => Pad(hertz, 2.4, 3000, 0.2, 1.6)), 1.74, 0.4)
            .Add(Run("D5 F#5 A5 D6 F#6 A6 D7", 0.07, hertz => Chime(hertz, 1.3), 0.7), 1.78, 0.5)
            .Add(Sparks(dice, 1.8, 26), 2.1, 0.35)
            .Reverb(1.8, 0.3), Lift: 1),

        new("pack-summary", Family.Packs, dice => new Mix()
            .AddWide(() => Whoosh(dice, 0.4, 500, 2600), level: 0.4)
            .Add(Run("A5 F#5 D5 A4", 0.07, hertz => Mallet(hertz, 0.5)), 0.1, 0.8)
            .Add(Chord("D4 A4 E5", hertz => Keys(hertz, 1.2)), 0.36, 0.5)
            .Reverb(0.9, 0.22), Lift: -3),

        // A heavy hit without a tune, for anything that lands.
        new("impact", Family.Packs, dice => new Mix()
            .Add(Boom(dice, 0.8))
            .Reverb(0.9, 0.2), Lift: -1),

        new("transition", Family.Packs, dice => new Mix()
            .AddWide(() => Whoosh(dice, 0.75, 180, 3600, 0.6))
            .AddWide(() => Whoosh(dice, 0.4, 900, 7000, 0.7), 0.15, 0.4)
            .Add(Thump(120, 50, 0.35), 0.45, 0.7)
            .Reverb(0.6, 0.15), Lift: -4),
    ];

    /// <summary>
    /// Three layers make the hit: a driven thump for weight, a slap for the edge and noise that
    /// darkens from 6000 to 350. The slap keeps its 0.2 s whatever the length, while the noise
    /// filter takes 60 percent of it: 0.72 s of a 1.2 s Boom.
    /// </summary>
    static Mix Boom(Dice dice, double seconds) => new Mix()
        .Add(Thump(190, 52, seconds).Drive(4), level: 0.6)
        .Add(Slap(dice, 650, 0.2, 0.6), level: 1.1)
        .AddWide(() => Wave.Noise(seconds, dice).LowPass(Glide(6000, 350, seconds * 0.6)).Shape(Strike(seconds)), level: 0.9);
}
