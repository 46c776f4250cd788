/*
 * Makes the sounds of the stand: two endless beds, and single reactions such as a cheer, a groan
 * or clapping. Stand fills a loop of fixed length, in which whatever runs past the end goes on at
 * the start; the reactions use plain mixes that grow. Shout and Stand send saw waves through Mouth
 * to turn them into vowels, while Roar shapes plain noise. All chance comes from the one Dice a
 * recipe receives, so changing the order of calls changes what later layers draw.
 */
using static Velmora.Engine.Studio.Curve;
using static Velmora.Engine.Studio.Instruments;

namespace Velmora.Engine.Studio;

public static partial class SoundBook
{
    static Recipe[] Crowd =>
    [
        // The same stand at rest and on its feet: equally long, so the game can run both and turn from one to the other.
        new("crowd-calm-loop", Family.Crowd, dice => Stand(dice, heat: 0.15), Lift: -6),
        new("crowd-hot-loop", Family.Crowd, dice => Stand(dice, heat: 1), Lift: -2),

        new("goal-cheer", Family.Crowd, dice => new Mix()
            .Add(Shout(dice, 4.6, 1.9, new Curve(time => 0.75 + 0.6 * Math.Min(1, time / 0.35) - 0.07 * time), Glide(480, 800, 0.3), Glide(1750, 1300, 0.4)))
            .AddWide(() => Roar(dice, 4.8, 950, 0.1, 1.6), level: 0.9)
            .AddWide(() => Roar(dice, 4.8, 2300, 0.25, 1.2), level: 0.3)
            .Add(FanWhistles(dice, 7, 2), 0.6, 0.16)
            .Add(Applause(dice, 3.4, 0.8, 1), 1.2, 0.3)
            .Reverb(1.4, 0.25), Lift: 5),

        new("miss-groan", Family.Crowd, dice => new Mix()
            .Add(Shout(dice, 2, 0.35, Glide(1.15, 0.7, 1.2), Glide(560, 400, 0.8), Glide(950, 760, 0.8)))
            .AddWide(() => Roar(dice, 2.1, 480, 0.12, 0.3), level: 0.7)
            .Reverb(1.2, 0.25), Lift: 3),

        // Gloves on the ball, a gasp, hands.
        new("save", Family.Crowd, dice => new Mix()
            .Add(Thump(200, 90, 0.13)).Add(Slap(dice, 1300, 0.06), level: 1.3)
            .Add(Shout(dice, 1.4, 0.25, Glide(0.95, 1.25, 0.35), Glide(400, 560, 0.4), 950), 0.12, 0.8)
            .AddWide(() => Roar(dice, 1.6, 620, 0.15, 0.3), 0.1, 0.5)
            .Add(Applause(dice, 1.8, 0.3, 0.7), 0.6, 0.4)
            .Reverb(1.1, 0.22), Lift: 3),

        new("clap", Family.Crowd, dice => new Mix()
            .Add(Applause(dice, 2.8, 0.3, 1)).Reverb(0.9, 0.15), Lift: 2),
    ];

    static Mix Stand(Dice dice, double heat)
    {
        // A bed lasts 18 seconds in a loop of 16, so its seconds 16 to 18 land on 0 to 2, where
        // the same bed is still rising. Rise, hold and fall (2, 14 and 2) must add up to the bed's
        // length.
        const double seconds = 16, fade = 2;
        var mix = new Mix(seconds);
        // The bed is longer than the loop: its end fades out over its own start.
        Wave Bed(double hertz, double depth) => Wave.Noise(seconds + fade, dice).BandPass(hertz, 0.6)
            .Shape(Wander(dice, 0.7, depth) * Swell(fade, seconds - fade, fade));
        mix.AddWide(() => Bed(430, 0.15 + 0.15 * heat), level: 0.6).AddWide(() => Bed(1050, 0.3), level: 0.2 + 0.3 * heat);

        // Single voices out of the crowd: short calls on open vowels, many at a time.
        (double First, double Second)[] vowels = [(420, 900), (560, 1000), (720, 1250), (500, 1700), (650, 1500)];
        // The 36 calls are made once and laid many times, about 10 times each at heat 0.15 and 16
        // at heat 1. Laying only reads a wave, so they can be shared.
        var calls = new Wave[36];
        for (int i = 0; i < calls.Length; i++)
        {
            double length = dice.Between(0.25, 0.8), pitch = dice.Between(120, 250 + 110 * heat);
            (double first, double second) = dice.Pick(vowels);
            Wave throat = Wave.Saw(length, Glide(pitch, pitch * dice.Between(0.75, 1.15), length) * Wander(dice, 14, 0.025));
            calls[i] = Mouth(throat, first, second).Shape(Swell(length * 0.25, length * 0.2, length * 0.55));
        }
        // Heat 0.15 gives 359 calls and heat 1 gives 580. They may start anywhere: one of 0.8
        // seconds that starts at 15.6 finishes in the first 0.4 seconds of the loop.
        int count = (int)(320 + 260 * heat);
        for (int i = 0; i < count; i++)
            mix.Add(dice.Pick(calls), dice.Between(0, seconds), dice.Between(0.1, 0.5) * (0.6 + 0.8 * heat), dice.Between(-0.9, 0.9));
        // This applause rises from nothing and falls back to nothing within the 16 seconds, so it
        // leaves no jump at the seam.
        if (heat > 0.5) mix.Add(FanWhistles(dice, 5, seconds), level: 0.05).Add(Applause(dice, seconds, 1.5, 0.35), level: 0.3);
        return mix.Reverb(1.6, 0.3, 0.35);
    }

    /// <summary>Many throats with one thought: the tune bends all pitches, the vowel moves with it.</summary>
    static Mix Shout(Dice dice, double seconds, double held, Curve tune, Curve first, Curve second)
    {
        // 48 voices share six mouths, so the costly filters run per group and not per person. The
        // groups stand from pan -0.9 to 0.9 in steps of 0.36.
        const int groups = 6, people = 8;
        var mix = new Mix();
        for (int group = 0; group < groups; group++)
        {
            var throats = new Wave(seconds);
            for (int person = 0; person < people; person++)
            {
                // The fall takes at most what late and stay leave over, so no voice outlasts the
                // shout. This needs held to stay at least 0.22 below seconds.
                double late = dice.Between(0.02, 0.22), stay = held * dice.Between(0.6, 1), fall = (seconds - late - stay) * dice.Between(0.5, 1);
                // The tune is a factor on each person's own base pitch, so all voices bend alike.
                // Breath is squared below, which turns a half into a quarter and softens both
                // ends.
                Curve pitch = tune * Wander(dice, 11, 0.03) * dice.Between(120, 300), breath = Swell(late, stay, fall);
                throats.Plus(Wave.Saw(late + stay + fall, pitch, dice.Next()).Shape(breath * breath), 0.25);
            }
            mix.Add(Mouth(throats, first * dice.Between(0.93, 1.07), second * dice.Between(0.93, 1.07)), dice.Between(0, 0.03), 1, group * 0.36 - 0.9);
        }
        return mix;
    }

    static Wave Mouth(Wave throat, Curve first, Curve second)
    {
        // Both copies are taken before throat goes through its own band, so the three bands start
        // from the same raw sound. The callers do not use throat afterwards.
        Wave middle = throat.Copy().BandPass(second, 6), high = throat.Copy().BandPass(2700, 5);
        return throat.BandPass(first, 4).Plus(middle, 0.5).Plus(high, 0.16);
    }

    static Wave Roar(Dice dice, double seconds, double hertz, double rise, double held) =>
        Wave.Noise(seconds, dice).BandPass(hertz, 0.7).Shape(Wander(dice, 6, 0.15) * Swell(rise, held, seconds - rise - held) * Swell(rise, held, seconds - rise - held));

    static Mix Applause(Dice dice, double seconds, double rise, double density)
    {
        Wave[] hands = [.. Enumerable.Range(0, 24).Select(_ => Clap(dice, dice.Between(800, 2300)))];
        Curve crowd = Swell(rise, (seconds - rise) * 0.35, (seconds - rise) * 0.65);
        var mix = new Mix();
        // The curve is the chance of a clap at each try, not its loudness, so applause thins out
        // instead of fading. Tries come up to 6 milliseconds apart at density 1 and up to 17 at
        // 0.35; density must be above zero.
        for (double time = 0; time < seconds; time += dice.Between(0, 0.006) / density)
            if (dice.Next() < crowd.At(time)) mix.Add(dice.Pick(hands), time, dice.Between(0.1, 0.5), dice.Between(-0.9, 0.9));
        return mix;
    }

    // Two fingers in the mouth, far away.
    static Mix FanWhistles(Dice dice, int count, double within)
    {
        var mix = new Mix();
        for (int i = 0; i < count; i++)
        {
            double length = dice.Between(0.35, 0.7), pitch = dice.Between(1500, 2100);
            // The sine is zero at both ends of the whistle and one in its middle, so 2000 Hz
            // climbs to 2700 and comes back.
            Curve tune = new(time => pitch * (1 + 0.35 * Math.Sin(Math.PI * time / length)));
            mix.Add(Wave.Sine(length, tune).Shape(Swell(0.05, length - 0.2, 0.15)), dice.Between(0, within), dice.Between(0.3, 1), dice.Between(-0.9, 0.9));
        }
        return mix;
    }
}
