/*
 * Makes the short answers to touches, menus, messages and countdowns. Most are a few quiet layers:
 * a pitched mallet or chime for the note, a thump for body and a slap for the click. The second
 * argument of Add is the start in seconds, and small offsets there turn two layers into one
 * gesture. Direction carries meaning: confirm and open step up in pitch, back and close step down.
 */
using static Velmora.Engine.Studio.Curve;
using static Velmora.Engine.Studio.Instruments;

namespace Velmora.Engine.Studio;

public static partial class SoundBook
{
    /// <summary>
    /// None of these names ends in -loop, so each recipe has to return a mix without a fixed
    /// length, or Recipe.Render throws. The family aims at -25 decibels and Lift is added to that:
    /// press ends up at -29, clock-end at -21. A recipe that takes _ draws nothing from the dice
    /// itself.
    /// </summary>
    static Recipe[] Interface =>
    [
        // The finger goes down: only felt.
        new("press", Family.Interface, dice => new Mix()
            .Add(Thump(340, 190, 0.05))
            .Add(Slap(dice, 2400, 0.012), level: 0.25), Lift: -4),

        // And up again: the answer.
        new("tap", Family.Interface, dice => new Mix()
            .Add(Mallet(Notes.Hertz("D5"), 0.14))
            .Add(Thump(420, 290, 0.05), level: 0.4)
            .Add(Slap(dice, 3200, 0.01), level: 0.25)),

        new("confirm", Family.Interface, dice => new Mix()
            .Add(Mallet(Notes.Hertz("D5"), 0.2))
            .Add(Mallet(Notes.Hertz("A5"), 0.35), 0.07)
            .Add(Slap(dice, 3000, 0.012), level: 0.2)
            .Reverb(0.4, 0.12), Lift: 1),

        new("back", Family.Interface, dice => new Mix()
            .Add(Mallet(Notes.Hertz("A4"), 0.16))
            .Add(Mallet(Notes.Hertz("E4"), 0.2), 0.055, 0.9)
            .Add(Slap(dice, 2000, 0.012), level: 0.2)),

        new("toggle", Family.Interface, dice => new Mix()
            .Add(Slap(dice, 1800, 0.02, 2), level: 0.7)
            .Add(Thump(500, 420, 0.03), level: 0.4)
            .Add(Slap(dice, 3300, 0.025, 2), 0.05)
            .Add(Thump(760, 700, 0.05), 0.05, 0.5)),

        new("tab", Family.Interface, dice => new Mix()
            .AddWide(() => Whoosh(dice, 0.14, 700, 2600, 0.6), level: 0.5)
            .Add(Mallet(Notes.Hertz("F#4"), 0.16), 0.06)),

        new("open", Family.Interface, dice => new Mix()
            .AddWide(() => Whoosh(dice, 0.24, 350, 2800, 0.75), level: 0.7)
            .Add(Mallet(Notes.Hertz("D4"), 0.2), 0.08, 0.5)
            .Add(Mallet(Notes.Hertz("A4"), 0.3), 0.15, 0.5)),

        new("close", Family.Interface, dice => new Mix()
            .AddWide(() => Whoosh(dice, 0.2, 350, 2400, 0.2), level: 0.7)
            .Add(Mallet(Notes.Hertz("A4"), 0.16), 0.02, 0.4)
            .Add(Mallet(Notes.Hertz("D4"), 0.22), 0.08, 0.5)),

        new("error", Family.Interface, _ =>
        {
            // Rise, hold and fall (0.002, 0.098 and 0.03) add up to the 0.13 seconds of the wave,
            // so it ends at zero without a click. G3 and C#4 lie six half tones apart, which makes
            // the pair harsh. The second pair starts at 0.15, after a gap of 0.02.
            Wave Dull(string note) => Wave.Square(0.13, Notes.Hertz(note)).LowPass(900).Shape(Strike(0.25, 0.003) * Swell(0.002, 0.098, 0.03));
            return new Mix()
                .Add(Dull("G3")).Add(Dull("C#4"), level: 0.6)
                .Add(Dull("G3"), 0.15).Add(Dull("C#4"), 0.15, 0.6);
        }, Lift: 1),

        new("toast", Family.Interface, _ => new Mix()
            .Add(Chime(Notes.Hertz("A5"), 0.5), level: 0.8, pan: -0.2)
            .Add(Chime(Notes.Hertz("D6"), 0.8), 0.09, 0.8, 0.2)
            .Reverb(0.7, 0.2), Lift: 1),

        new("type", Family.Interface, dice => new Mix()
            .Add(Slap(dice, dice.Between(2600, 3000), 0.014, 2))
            .Add(Thump(900, 800, 0.012), level: 0.3), Lift: -6),

        new("whoosh", Family.Interface, dice => new Mix()
            .AddWide(() => Whoosh(dice, 0.32, 400, 1900)), Lift: 1),

        // The last seconds of a countdown, then its end.
        new("clock-tick", Family.Interface, dice => new Mix()
            .Add(Wave.Ring(0.12, (1180, 0.8, 0.09), (2950, 0.3, 0.04)))
            .Add(Slap(dice, 4000, 0.008), level: 0.3), Lift: 2),

        new("clock-end", Family.Interface, _ => new Mix()
            .Add(Chime(Notes.Hertz("D6"), 0.5)).Add(Mallet(Notes.Hertz("D5"), 0.4), level: 0.8)
            .Reverb(0.5, 0.15), Lift: 4),
    ];
}
