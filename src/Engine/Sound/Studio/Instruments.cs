using static Velmora.Engine.Studio.Curve;

namespace Velmora.Engine.Studio;

/// <summary>What the recipes play on. Each call gives one note or one hit.</summary>
internal static class Instruments
{
    // Struck and plucked

    /// <summary>Wood under a soft mallet.</summary>
    public static Wave Mallet(double hertz, double seconds = 0.6) => Wave.Ring(seconds,
        (hertz, 0.8, seconds), (hertz * 3.93, 0.2, seconds * 0.25), (hertz * 9.2, 0.07, seconds * 0.08)).Shape(Swell(0.001, seconds - 0.02, 0.019));

    /// <summary>A small metal bar: clear, with a long ring.</summary>
    public static Wave Chime(double hertz, double seconds = 1.2) => Wave.Ring(seconds,
        (hertz, 0.6, seconds), (hertz * 1.003, 0.25, seconds * 0.8), (hertz * 2.756, 0.2, seconds * 0.4), (hertz * 5.404, 0.08, seconds * 0.15));

    /// <summary>A coin on other coins.</summary>
    public static Wave Clink(double hertz, double seconds = 0.3) => Wave.Ring(seconds,
        (hertz, 0.5, seconds), (hertz * 1.51, 0.4, seconds * 0.7), (hertz * 2.13, 0.3, seconds * 0.5), (hertz * 2.87, 0.2, seconds * 0.3));

    /// <summary>Electric piano: a round tone with a tine on top that fades first.</summary>
    public static Wave Keys(double hertz, double seconds, double force = 0.5)
    {
        Wave body = Wave.Sine(seconds, hertz).Shape(Strike(4) * (0.05 + 0.25 * force));
        Wave tine = Wave.Sine(seconds, hertz * 7).Shape(Strike(0.6) * (0.07 * force));
        return Wave.Sine(seconds, hertz, body.Plus(tine)).Shape(Strike(7, 0.003) * Swell(0.001, seconds * 0.6 - 0.001, seconds * 0.4));
    }

    /// <summary>A plucked synthetic string that starts bright and closes.</summary>
    public static Wave Pluck(double hertz, double seconds, double bright = 4000) =>
        Wave.Saw(seconds, hertz).Plus(Wave.Saw(seconds, hertz * 1.005, 0.4), 0.7)
            .LowPass(Glide(bright, Math.Min(bright, hertz * 1.5), seconds * 0.5), 1.1).Shape(Strike(seconds, 0.002) * 0.5);

    // Held

    /// <summary>Three saws that drift against each other behind a soft filter.</summary>
    public static Wave Pad(double hertz, double seconds, double bright, double rise = 0.4, double fall = 0.6) =>
        Wave.Saw(seconds, hertz * 0.996).Plus(Wave.Saw(seconds, hertz, 0.3)).Plus(Wave.Saw(seconds, hertz * 1.0045, 0.7))
            .LowPass(bright).Shape(Swell(rise, seconds - rise - fall, fall) * 0.3);

    /// <summary>Brass that opens as it is blown.</summary>
    public static Wave Brass(double hertz, double seconds, double bright = 4000)
    {
        Curve pitch = Glide(hertz * 0.985, hertz, 0.06) * Sway(5.2, 0.003);
        Curve mouth = new(time => hertz + (bright - hertz) * Math.Min(1, time / 0.07) * Math.Exp(-time * 0.5));
        return Wave.Saw(seconds, pitch).Plus(Wave.Saw(seconds, pitch * 1.006, 0.5)).LowPass(mouth, 0.9).HighPass(180)
            .Shape(Swell(0.025, seconds * 0.4, seconds * 0.6 - 0.025) * 0.5);
    }

    public static Wave Bass(double hertz, double seconds, double bright = 500) =>
        Wave.Saw(seconds, hertz).LowPass(Glide(bright, Math.Max(60, bright * 0.4), seconds), 0.9)
            .Plus(Wave.Sine(seconds, hertz)).Shape(Swell(0.004, seconds - 0.044, 0.04) * Strike(seconds * 4) * 0.6);

    // Drums and hits

    /// <summary>A skin or a body that gives way: a tone that falls from one pitch to another.</summary>
    public static Wave Thump(double from, double to, double seconds) =>
        Wave.Sine(seconds, Glide(from, to, seconds * 0.35)).Shape(Strike(seconds, 0.0015));

    /// <summary>A short burst of noise around a pitch: clicks, slaps, hats.</summary>
    public static Wave Slap(Dice dice, double hertz, double seconds, double resonance = 0.8) =>
        Wave.Noise(seconds, dice).BandPass(hertz, resonance).Shape(Strike(seconds, 0.0005) * 1.5);

    public static Wave Hat(Dice dice, double seconds) =>
        Wave.Noise(seconds, dice).HighPass(7500).Shape(Strike(seconds, 0.0005) * 0.6);

    public static Wave Brush(Dice dice) => Wave.Noise(0.07, dice).BandPass(6500, 0.8).Shape(Swell(0.012, 0, 0.058));

    public static Wave Snare(Dice dice, double seconds = 0.22) =>
        Wave.Noise(seconds, dice).BandPass(2600, 0.5).Shape(Strike(seconds) * 1.2).Plus(Thump(240, 180, seconds * 0.6), 0.6);

    /// <summary>Two hands: a few bursts within a hundredth of a second.</summary>
    public static Wave Clap(Dice dice, double hertz = 1300)
    {
        Wave clap = Wave.Noise(0.2, dice);
        double second = dice.Between(0.006, 0.011);
        return clap.BandPass(hertz, 1.2).Shape(new Curve(time =>
            Math.Exp(-time * 500) + Math.Exp(-Math.Abs(time - second) * 500) + (time > 2 * second ? Math.Exp(-(time - 2 * second) * 45) : 0)));
    }

    // Air, paper, sparks

    /// <summary>Air past the ear: noise whose colour rises to the middle and falls again.</summary>
    public static Wave Whoosh(Dice dice, double seconds, double low, double high, double top = 0.5, double resonance = 1.2)
    {
        double peak = seconds * top;
        Curve colour = new(time => time < peak ? low * Math.Pow(high / low, time / peak) : high * Math.Pow(low / high, (time - peak) / (seconds - peak)));
        return Wave.Noise(seconds, dice).BandPass(colour, resonance).Shape(Swell(peak, 0, seconds - peak) * Swell(peak, 0, seconds - peak));
    }

    /// <summary>Card against card: noise that sticks and slips.</summary>
    public static Wave Rub(Dice dice, double seconds, double hertz) =>
        Wave.Noise(seconds, dice).BandPass(hertz, 0.7).Shape(Wander(dice, 220, 0.8) * Swell(seconds * 0.3, 0, seconds * 0.7));

    /// <summary>Small bright notes strewn over a time, thinning out.</summary>
    public static Mix Sparks(Dice dice, double seconds, int count)
    {
        double[] pitches = Notes.Of("D6 F#6 A6 B6 D7 E7 F#7");
        var mix = new Mix();
        for (int i = 0; i < count; i++)
        {
            double share = (i + dice.Next()) / count;
            mix.Add(Chime(dice.Pick(pitches), 0.7), share * share * seconds, 0.5 * (1 - 0.7 * share), dice.Between(-0.9, 0.9));
        }
        return mix;
    }

    /// <summary>Notes one after the other.</summary>
    public static Mix Run(string notes, double apart, Func<double, Wave> play, double width = 0.3)
    {
        var mix = new Mix();
        double[] pitches = Notes.Of(notes);
        for (int i = 0; i < pitches.Length; i++) mix.Add(play(pitches[i]), i * apart, 0.7, width * (i % 2 == 0 ? -1 : 1));
        return mix;
    }

    public static Mix Chord(string notes, Func<double, Wave> play) => Run(notes, 0, play, width: 0.6);
}
