/*
 * Makes the sounds of play on the pitch: whistles, the ball, duels, chances, goals, cards and
 * injuries. Impacts are built from a low Thump for weight, a Slap for the contact and sometimes a
 * Ring for metal, all starting at nearly the same time. Whistle builds the four referee signals
 * from a list of blast lengths. Only chance-loop has a fixed length; the other mixes grow, and
 * their Reverb lengthens them further so that the room can die away.
 */
using static Velmora.Engine.Studio.Curve;
using static Velmora.Engine.Studio.Instruments;

namespace Velmora.Engine.Studio;

public static partial class SoundBook
{
    static Recipe[] Match =>
    [
        new("whistle-short", Family.Match, dice => Whistle(dice, 0.28), Lift: -4),
        new("whistle-kickoff", Family.Match, dice => Whistle(dice, 0.75), Lift: -3),
        new("whistle-half", Family.Match, dice => Whistle(dice, 0.3, 0.95), Lift: -3),
        new("whistle-full", Family.Match, dice => Whistle(dice, 0.3, 0.3, 1.3), Lift: -3),

        new("ball-kick", Family.Match, dice => new Mix()
            .Add(Thump(230, 78, 0.16).Drive(1.5))
            .Add(Slap(dice, 1900, 0.03), level: 0.9)
            .Add(Slap(dice, 620, 0.07), level: 0.6)
            .Reverb(0.4, 0.08)),

        new("ball-bounce", Family.Match, dice => new Mix()
            .Add(Thump(210, 110, 0.12)).Add(Slap(dice, 900, 0.03), level: 0.5)
            .Add(Thump(220, 120, 0.1), 0.3, 0.55).Add(Slap(dice, 900, 0.025), 0.3, 0.3)
            .Add(Thump(230, 130, 0.08), 0.5, 0.3).Add(Slap(dice, 900, 0.02), 0.5, 0.15), Lift: -3),

        new("ball-flight", Family.Match, dice =>
        {
            // Three separate takes start at 0, 0.06 and 0.12 seconds on the left, in the middle
            // and on the right, which carries the ball across.
            Wave Spin() => Whoosh(dice, 0.75, 320, 1500, 0.55, 1.6).Shape(Sway(17, 0.35));
            return new Mix().Add(Spin(), 0, 0.8, -0.7).Add(Spin(), 0.06, 1, 0).Add(Spin(), 0.12, 0.8, 0.7);
        }, Lift: -5),

        // Ball against the frame of the goal.
        new("post-hit", Family.Match, dice => new Mix()
            .Add(Thump(240, 95, 0.14), level: 0.8)
            .Add(Wave.Ring(1.1, (412, 0.5, 1), (1083, 0.45, 0.8), (2020, 0.3, 0.5), (3310, 0.2, 0.3), (4870, 0.12, 0.2)))
            .Add(Slap(dice, 2500, 0.02), level: 0.6)
            .Reverb(1, 0.2), Lift: -1),

        // Two cards meet.
        new("duel-hit", Family.Match, dice => new Mix()
            .Add(Whoosh(dice, 0.16, 500, 3200, 0.95), level: 0.7, pan: -0.8)
            .Add(Whoosh(dice, 0.16, 500, 3200, 0.95), level: 0.7, pan: 0.8)
            .Add(Thump(190, 55, 0.32).Drive(2), 0.15, 0.9)
            .AddWide(() => Slap(dice, 1500, 0.09), 0.15)
            .Add(Wave.Ring(0.5, (740, 0.3, 0.4), (1865, 0.25, 0.25), (3520, 0.2, 0.15)), 0.15, 0.6)
            .Reverb(0.8, 0.2)),

        new("chance-up", Family.Match, dice => new Mix()
            .Add(Run("D5 F#5 A5", 0.07, hertz => Pluck(hertz, 0.3, 4500)), level: 0.8)
            .AddWide(() => Whoosh(dice, 0.28, 700, 3500, 0.8), level: 0.4)
            .Reverb(0.5, 0.18), Lift: -3),

        new("chance-down", Family.Match, dice => new Mix()
            .Add(Run("A4 F#4 D4", 0.08, hertz => Pluck(hertz, 0.35, 1900)), level: 0.8)
            .AddWide(() => Whoosh(dice, 0.3, 300, 1800, 0.15), level: 0.4)
            .Reverb(0.5, 0.15), Lift: -3),

        // Heartbeat and clock while the chance is counted; four beats of the match music long.
        new("chance-loop", Family.Match, dice =>
        {
            // 128 beats a minute make a beat of 0.46875 seconds and a loop of 1.875. The .0
            // matters: with two whole numbers the division would give 0.
            const double beat = 60 / 128.0;
            var mix = new Mix(4 * beat);
            for (int i = 0; i < 4; i++)
                mix.Add(Thump(95, 48, 0.25), i * beat, 0.9).Add(Thump(85, 45, 0.2), i * beat + 0.14, 0.55);
            // Four ticks to a beat, about 0.117 seconds apart, with the louder one on the beat. 16
            // of them fill the loop exactly.
            for (int i = 0; i < 16; i++)
                mix.Add(Slap(dice, 3400, 0.02, 2.5), i * beat / 4, i % 4 == 0 ? 0.35 : 0.18, i % 2 == 0 ? -0.4 : 0.4);
            // The pads last five beats in a loop of four, so their fifth beat lies over their
            // first. Their last two arguments are one beat each to match that overlap.
            return mix.Add(Pad(Notes.Hertz("B3"), 5 * beat, 900, beat, beat), level: 0.25)
                .Add(Pad(Notes.Hertz("F#3"), 5 * beat, 900, beat, beat), level: 0.25).Reverb(0.5, 0.12);
        }, Lift: -6),

        // The net, and the fanfare on top of the crowd's own cheer.
        new("goal", Family.Match, dice => new Mix()
            .AddWide(() => Rub(dice, 0.35, 3200), level: 0.8)
            .Add(Boom(dice, 0.9), 0.06, 0.8)
            .Add(Chord("D3 A3 D4 F#4", hertz => Brass(hertz, 0.2, 3600)), 0.1, 0.4)
            .Add(Chord("D3 A3 D4 F#4", hertz => Brass(hertz, 0.2, 3600)), 0.335, 0.4)
            .Add(Chord("D3 A3 D4 F#4 A4 D5", hertz => Brass(hertz, 1.2, 4500)), 0.57, 0.42)
            .Reverb(1.2, 0.25)),

        // The referee's card comes out.
        new("card-shown", Family.Match, dice => new Mix()
            .Add(Rub(dice, 0.1, 3500), level: 0.7)
            .Add(Slap(dice, 2600, 0.04), 0.08)
            .Add(Thump(130, 60, 0.4), 0.1, 0.9)
            .Add(Chord("B2 F#3 D4", hertz => Brass(hertz, 0.55, 1800)), 0.1, 0.45)
            .Reverb(0.8, 0.2), Lift: -1),

        new("injury", Family.Match, dice => new Mix()
            .Add(Thump(120, 48, 0.4).Drive(1.5))
            .Add(Slap(dice, 420, 0.12), level: 0.7)
            .Add(Chord("E3 G3 C#4", hertz => Pad(hertz, 1.4, 800, 0.1, 0.9)), 0.05, 0.6)
            .Add(Thump(85, 45, 0.25), 0.6, 0.6).Add(Thump(80, 42, 0.22), 0.78, 0.4)
            .Reverb(0.9, 0.2), Lift: -3),
    ];

    // A whistle with a pea: two close tones that the pea chops some forty times a second.
    static Mix Whistle(Dice dice, params double[] blasts)
    {
        var mix = new Mix();
        double at = 0;
        foreach (double seconds in blasts)
        {
            // One curve drives all three sines below, so they slide and tremble together and keep
            // their ratios. From 2420 Hz the second tone lies at about 2602, close enough to sound
            // rough against the first.
            Curve pitch = Glide(2100, 2420, 0.03) * Sway(41, 0.018) * Wander(dice, 12, 0.006);
            // The swell adds up to exactly the blast's length, so a blast must be longer than
            // 0.055 seconds. The sway has the same rate, 41, as the one in the pitch, so both move
            // in step.
            Curve breath = Sway(41, 0.4, 0.2) * Swell(0.015, seconds - 0.055, 0.04);
            mix.Add(Wave.Sine(seconds, pitch).Plus(Wave.Sine(seconds, pitch * 1.075), 0.7).Plus(Wave.Sine(seconds, pitch * 2.01), 0.12).Shape(breath), at, 0.5)
                .AddWide(() => Wave.Noise(seconds, dice).BandPass(3300, 1.5).Shape(breath), at, 0.14, 0.4);
            // Leaves 0.12 seconds of rest after each blast: 0.3, 0.3 and 1.3 start at 0, 0.42 and
            // 0.84.
            at += seconds + 0.12;
        }
        // The order counts: Echo copies the mix as it stands, so its single repeat, 0.21 seconds
        // later with the sides swapped, carries the reverb too. Both come after the loop, so that
        // they cover all blasts.
        return mix.Reverb(1.1, 0.16).Echo(0.21, 0.12, 1);
    }
}
