/*
 * Composes two pieces of music from chord tables, note strings and drum patterns. Both builders
 * take the same path: a Score turns bars and beats into times and hands out parts, loops over the
 * bars fill those parts with instrument sounds, and effects then work on a part in place. The
 * order of calls matters, since an effect reaches only what was added before it. The melody has a
 * part of its own with its own echo and reverb, and is laid over the rest at the end. MatchMusic
 * leaves its drums to MatchDrums and its horn sound to Horns.
 */
using static Velmora.Engine.Studio.Curve;
using static Velmora.Engine.Studio.Instruments;

namespace Velmora.Engine.Studio;

public static partial class SoundBook
{
    static Recipe[] Music =>
    [
        new("music-menu-loop", Family.Music, MenuMusic, Lift: -1),
        new("music-match-loop", Family.Music, MatchMusic),
    ];

    // An evening after training: electric piano, round bass, brushes, and now and then a few notes of wood.
    static Mix MenuMusic(Dice dice)
    {
        (string Bass, string Chord)[] bars =
        [
            ("G2", "B3 D4 F#4 A4"), ("F#2", "A3 C#4 E4 A4"), ("B2", "A3 D4 F#4 C#5"), ("A2", "A3 D4 F#4"),
            ("G2", "B3 D4 F#4 A4"), ("F#2", "A3 C#4 E4"), ("E2", "G3 B3 D4 F#4"), ("A2", "G3 B3 D4 E4"),
            ("D2", "F#3 A3 C#4 E4"), ("C#3", "A3 C#4 E4"), ("B2", "A3 D4 F#4 C#5"), ("F#2", "A3 C#4 E4"),
            ("G2", "B3 D4 F#4 A4"), ("E2", "G3 B3 D4 F#4"), ("A2", "G3 B3 D4 E4"), ("A2", "G3 C#4 E4 F#4"),
        ];
        // Four bars of melody at a time, each written twice: every take of the piece has its own choice.
        string[][][] phrases =
        [
            [["0.5 B4 1.5 D5 2 F#5", "0 E5 2 A4", "0.5 D5 1.5 F#5 2 A5", "0 F#5 1.5 E5 2 D5"], ["2 A5 2.5 F#5", "0 E5 1.5 C#5", "2 D5 3 F#5", "0 E5"]],
            [["0.5 B4 1.5 D5 2 F#5", "0 E5 1.5 F#5 2 A5", "0.5 F#5 1.5 E5 2 D5", "0 E5 2.5 B4"], ["0 D5 2.5 B4", "0 A4 3 C#5", "0 D5 1.5 E5 2 F#5", "0 E5"]],
            [["", "", "1 F#5 1.5 E5 2.5 D5", "0 E5"], ["0.5 F#5 1 A5 2 F#5", "0 E5", "0.5 D5 1 F#5 2 D5", "0 C#5 2 A4"]],
            [["", "1.5 A5 2 F#5 3 D5", "0 E5", ""], ["0.5 D5 1.5 E5 2 F#5", "0 G5 1.5 F#5 2 E5", "0 D5 2 B4", "0 A4"]],
        ];
        // Pick takes one of the two versions of each phrase, so four phrases of four bars give the
        // sixteen strings that melody[bar] needs. A phrase of another length would shift all later
        // ones off their chords.
        string[] melody = [.. phrases.SelectMany(dice.Pick)];

        var score = new Score(tempo: 76.8, bars.Length, swing: 0.12);
        Mix room = score.Part();
        for (int bar = 0; bar < bars.Length; bar++)
        {
            double[] notes = Notes.Of(bars[bar].Chord);
            for (int i = 0; i < notes.Length; i++)
            {
                // The chord is rolled: its notes come 0, 18, 36 and 54 ms late, each with up to 10
                // ms of chance on top, and are spread from -0.4 to 0.35.
                double pan = i * 0.25 - 0.4, rolled = i * 0.018 + dice.Between(0, 0.01);
                room.Add(Keys(notes[i], 3, dice.Between(0.35, 0.5)), score.At(bar, 0) + rolled, 0.25, pan);
                // Bars with an even index repeat the whole chord on beat 2.5. The others break it
                // up: note 0 is left out, and notes 1, 2 and 3 fall on beats 2, 2.5 and 3.
                if (bar % 2 == 0) room.Add(Keys(notes[i], 1, 0.25), score.At(bar, 2.5) + rolled / 2, 0.125, pan);
                else if (i > 0) room.Add(Keys(notes[i], 1.4, 0.3), score.At(bar, 2 + 0.5 * (i - 1)), 0.14, pan);
            }
        }
        // 1.28 is 76.8 / 60, the beats in a second, so a new tempo needs a new number here. Only
        // the keys sway, because the pads are added after this call.
        room.Shape(Sway(1.28, 0.25), Sway(1.28, 0.25, 0.5));
        for (int bar = 0; bar < bars.Length; bar++)
        {
            double[] notes = Notes.Of(bars[bar].Chord);
            double bright = bar is >= 8 and < 12 ? 2600 : 1500;
            // 4.6 beats last about 3.6 s and a bar only 3.1 s, so neighbouring chords overlap. The
            // pan falls from 0.8 to -0.7, against the direction of the keys.
            for (int i = 0; i < notes.Length; i++)
                room.Add(Pad(notes[i], 4.6 * score.Beat, bright, 1, 1.4), score.At(bar, 0) - 0.2, 0.13, 0.8 - i * 0.5);
        }
        // Comes before the bass and drums enter the room, which keeps them out of this reverb.
        room.Reverb(1.8, 0.2, 0.5);

        Mix wood = score.Part();
        for (int bar = 0; bar < bars.Length; bar++)
        {
            double root = Notes.Hertz(bars[bar].Bass);
            // In every fourth bar the last note is half as high again, a fifth above the root: 110
            // Hz becomes 165 Hz.
            room.Add(Bass(root, 1.9 * score.Beat, 260), score.At(bar, 0), 0.48)
                .Add(Bass(root, 0.4 * score.Beat, 260), score.At(bar, 2.5), 0.3)
                .Add(Bass(bar % 4 == 3 ? root * 1.5 : root, 0.9 * score.Beat, 260), score.At(bar, 3), 0.36);

            // Sixteen characters fill a bar, so each is a quarter of a beat: the x at index 10
            // lands on beat 2.5, together with the second bass note.
            score.Drum(room, bar, bar % 2 == 0 ? "x.........x....." : "x......o..x.....", () => Thump(105, 46, 0.3), 0.6);
            score.Drum(room, bar, "....x.......x...", () => Slap(dice, 1750, 0.07, 1.4).Plus(Thump(330, 300, 0.04), 0.4), 0.24, 0.1);
            score.Drum(room, bar, bar % 4 == 3 ? "o.x.o.x.o.xoo.x." : "o.x.o.x.o.x.o.x.", () => Brush(dice), 0.24, -0.35);
            score.Line(wood, bar, melody[bar], (hertz, _) => Mallet(hertz, 1.1), 0.5, 0.25);
        }
        return room.Add(wood.Echo(1.5 * score.Beat, 0.35).Reverb(1.6, 0.3, 0.5), level: 1.1);
    }

    // Under the floodlights: a straight beat, a bass between the kicks, a pattern that opens up, horns when it counts.
    // Four sections of eight bars: start, tune, breath, tune.
    static Mix MatchMusic(Dice dice)
    {
        (string Bass, string Chord)[] verse =
        [
            ("B1", "B3 D4 F#4"), ("B1", "B3 D4 F#4"), ("G1", "B3 D4 G4"), ("G1", "B3 D4 G4"),
            ("D2", "A3 D4 F#4"), ("D2", "A3 D4 F#4"), ("A1", "A3 C#4 E4"), ("A1", "A3 C#4 E4"),
        ];
        (string Bass, string Chord)[] breath =
        [
            ("E2", "B3 E4 G4"), ("G1", "B3 D4 G4"), ("B1", "B3 D4 F#4"), ("A1", "A3 C#4 E4"),
            ("E2", "B3 E4 G4"), ("G1", "B3 D4 G4"), ("A1", "A3 D4 E4"), ("A1", "A3 C#4 E4"),
        ];
        string[] tune =
        [
            "0 B4 0.75 D5 1.5 F#5 3 E5", "0 D5 1.5 B4", "0 B4 0.75 D5 1.5 G5 3 F#5", "0 E5 1.5 D5",
            "0 F#5 0.75 F#5 1.5 A5 3 F#5", "0 E5 1.5 D5", "0 E5 0.75 E5 1.5 C#5 3 E5", "0 F#5 1.5 E5 2.5 C#5",
        ];
        string[] answer =
        [
            "0 F#5 0.75 F#5 1.5 B5 3 A5", "0 F#5 1.5 E5 2 D5", "0 D5 0.75 E5 1.5 G5 3 B5", "0 A5 1.5 G5 2.5 F#5",
            "0 F#5 0.75 A5 1.5 A5 3 F#5", "0 D5 1.5 E5 2 F#5", "0 E5 0.75 F#5 1.5 E5 3 C#5", "0 E5 1.5 F#5 2.5 C#5",
        ];
        // A beat lasts 60 / 128 = 0.469 s, so 32 bars of four beats take one minute. The tables
        // hold eight entries each: bar / 8 gives the section and bar % 8 the entry, so bar 21 is
        // section 2, step 5.
        var score = new Score(tempo: 128, bars: 32);
        Mix band = score.Part();
        for (int bar = 0; bar < 32; bar++)
        {
            int section = bar / 8, step = bar % 8;
            bool quiet = section == 2 && step < 4;
            (string bass, string chord) = (section == 2 ? breath : verse)[step];
            double root = Notes.Hertz(bass);
            double[] notes = Notes.Of(chord);

            // 0.24 of a beat is just less than one step of the pattern, so bass notes on
            // neighbouring steps stay apart.
            double held = (quiet ? 1.4 : 0.24) * score.Beat;
            score.Drum(band, bar, quiet ? "x.........x....." : "..xx..xx..xx..xo",
                () => Bass(root, held, 700).Plus(Bass(root * 2, 0.22 * score.Beat, 900), 0.35), 0.75);
            // The plucks open from 1200 to 2950 over the first section and from 900 to 5100 over
            // the breath; under the tunes they stay put.
            double open = section switch { 0 => 1200 + 250 * step, 1 => 4000, 2 => 900 + 600 * step, _ => 5500 };
            for (int i = 0; i < 16; i++)
            {
                // With three notes in a chord, the index runs 0, 2, 1, 0 in each beat. Every third
                // step jumps up an octave (2, 5, 8, 11, 14), so the high notes wander across the
                // beats.
                double note = notes[(i * 2 + i / 4) % notes.Length] * (i % 3 == 2 ? 2 : 1);
                band.Add(Pluck(note, 0.28, open + (i % 4 == 0 ? 500 : 0)), score.At(bar, i / 4.0), 0.45, i % 2 == 0 ? -0.5 : 0.5);
            }
            for (int i = 0; i < notes.Length; i++)
                band.Add(Pad(notes[i], 4.3 * score.Beat, section == 0 ? 1600 : 3000, 0.08, 0.2), score.At(bar, 0), 0.32, i * 0.7 - 0.7);
        }
        // Everything but the drums and horns gives way to each kick.
        band.Shape(new Curve(time => 1 - 0.6 * Math.Exp(-9 * (time / score.Beat % 1)) * Math.Min(1, time / score.Beat % 1 * 60))).Reverb(0.9, 0.12, 0.5);

        Mix horns = score.Part();
        // A second pass over the bars, because the dip and reverb on band must be done before the
        // drums go in.
        for (int bar = 0; bar < 32; bar++)
        {
            int section = bar / 8, step = bar % 8;
            MatchDrums(dice, score, band, bar, section, step, quiet: section == 2 && step < 4);
            if (section is 1 or 3) score.Line(horns, bar, (section == 1 ? tune : answer)[step], Horns, 0.4);
            // The last section plays the verse chords again, so the stabs on beat 2.5 can read
            // them from verse.
            if (section == 3) foreach (double note in Notes.Of(verse[step].Chord)) horns.Add(Brass(note, 0.3, 1900), score.At(bar, 2.5), 0.16, 0.4);
        }
        return band.Add(horns.Echo(0.75 * score.Beat, 0.3).Reverb(1.4, 0.25, 0.5), level: 0.73);
    }

    /// <summary>
    /// Adds one bar of drums. The patterns depend on where the bar stands: quiet thins them out,
    /// and step 7, the last of a section, gets an extra kick and the toms.
    /// </summary>
    static void MatchDrums(Dice dice, Score score, Mix drums, int bar, int section, int step, bool quiet)
    {
        bool last = step == 7;
        score.Drum(drums, bar, quiet ? "x..............." : last ? "x...x...x...x.x." : "x...x...x...x...", () => Thump(165, 47, 0.28).Drive(1.5), 0.73);
        score.Drum(drums, bar, quiet ? "..o...o...o...o." : "..x...x...x...x.", () => Hat(dice, 0.12), 0.56, 0.2);
        if (quiet) score.Drum(drums, bar, "x..x..x.........", () => Thump(150, 75, 0.35), 0.5, -0.2);
        else score.Drum(drums, bar, "o.ooo.ooo.ooo.oo", () => Hat(dice, 0.04), 0.45, -0.3);
        // The clap stays out for the first four bars of the piece, so that the beat builds up.
        if (section > 0 || step >= 4)
            score.Drum(drums, bar, quiet ? "............x..." : "....x.......x...", () => Clap(dice, 1500).Plus(Snare(dice, 0.16), 0.5), 0.85);

        // A new section is announced by toms and rising air, and greeted by a cymbal.
        if (last) score.Drum(drums, bar, section == 2 ? "x.x.x.x.xxxxxxxx" : "..........x.xx.x", () => Thump(dice.Between(170, 210), 85, 0.22), 0.56, 0.3);
        // Eight beats of air start four beats before this bar and so end with it, right where the
        // next section begins. Section 1 has none, as the breath follows it.
        if (last && section != 1) drums.AddWide(() => Whoosh(dice, 8 * score.Beat, 400, 7000, 0.98), score.At(bar, -4), 0.4);
        if (step == 0 && section != 2) drums.Add(Hat(dice, 1.6), score.At(bar, 0), 0.56, -0.2);
    }

    static Wave Horns(double hertz, double time)
    {
        // A short note still sounds for 0.3 s and a long one stops at 1.1 s. Both layers share
        // this length, since Plus mixes only as far as the shorter wave reaches.
        double seconds = Math.Clamp(time * 0.9, 0.3, 1.1);
        return Brass(hertz, seconds, 3200).Plus(Brass(hertz / 2, seconds, 2200), 0.7);
    }
}
