namespace Velmora.Engine.Studio;

/// <summary>A stretch of sound in one channel: made by a source, then changed in place by effects that can be chained.</summary>
public sealed class Wave
{
    public const int Rate = 48000;

    static readonly float[] SineTable = [.. Enumerable.Range(0, 4097).Select(i => (float)Math.Sin(i * Math.Tau / 4096))];

    public float[] Samples { get; }

    public Wave(double seconds) => Samples = new float[(int)Math.Round(seconds * Rate)];

    // Sources

    /// <summary>A pure tone. Another wave can bend its phase, which gives electric pianos and brass.</summary>
    public static Wave Sine(double seconds, Curve hertz, Wave? bend = null)
    {
        var wave = new Wave(seconds);
        var pitch = new Curve.Walk(hertz);
        double phase = 0;
        for (int i = 0; i < wave.Samples.Length; i++)
        {
            double turn = phase + (bend?.Samples[i] ?? 0);
            double place = (turn - Math.Floor(turn)) * 4096;
            int index = (int)place;
            float low = SineTable[index & 4095];
            wave.Samples[i] = low + (SineTable[(index & 4095) + 1] - low) * (float)(place - index);
            phase += pitch.Next() / Rate;
            if (phase >= 1) phase--;
        }
        return wave;
    }

    /// <summary>A bright, buzzing tone, rounded at its edge so that nothing folds back from above the hearing range.</summary>
    public static Wave Saw(double seconds, Curve hertz, double phase = 0)
    {
        var wave = new Wave(seconds);
        var pitch = new Curve.Walk(hertz);
        for (int i = 0; i < wave.Samples.Length; i++)
        {
            double step = pitch.Next() / Rate;
            wave.Samples[i] = (float)(2 * phase - 1 - Edge(phase, step));
            phase += step;
            if (phase >= 1) phase--;
        }
        return wave;
    }

    /// <summary>A hollow tone.</summary>
    public static Wave Square(double seconds, Curve hertz)
    {
        Wave wave = Saw(seconds, hertz);
        float[] half = Saw(seconds, hertz, 0.5).Samples;
        for (int i = 0; i < half.Length; i++) wave.Samples[i] -= half[i];
        return wave;
    }

    public static Wave Noise(double seconds, Dice dice)
    {
        var wave = new Wave(seconds);
        for (int i = 0; i < wave.Samples.Length; i++) wave.Samples[i] = (float)dice.Between(-1, 1);
        return wave;
    }

    /// <summary>A struck body: each of its modes rings at its own pitch and dies in its own time.</summary>
    public static Wave Ring(double seconds, params ReadOnlySpan<(double Hertz, double Level, double Decay)> modes)
    {
        var wave = new Wave(seconds);
        foreach ((double hertz, double level, double decay) in modes)
        {
            if (hertz > 0.45 * Rate) continue;
            double fade = Math.Exp(-6.9 / (decay * Rate)), angle = Math.Tau * hertz / Rate;
            double last = 0, now = level * fade * Math.Sin(angle), turn = 2 * fade * Math.Cos(angle);
            for (int i = 1; i < wave.Samples.Length; i++)
            {
                wave.Samples[i] += (float)now;
                (last, now) = (now, turn * now - fade * fade * last);
            }
        }
        return wave;
    }

    static double Edge(double phase, double step)
    {
        double near = 1 - Math.Min(phase, 1 - phase) / step;
        if (near <= 0) return 0;
        return phase < 0.5 ? -near * near : near * near;
    }

    // Effects

    public Wave Shape(Curve loudness)
    {
        var walk = new Curve.Walk(loudness);
        for (int i = 0; i < Samples.Length; i++) Samples[i] *= (float)walk.Next();
        return this;
    }

    /// <summary>Bends the wave's tops: warmth at 1, grit at 5. The level stays about the same.</summary>
    public Wave Drive(double amount)
    {
        float scale = (float)(1 / Math.Tanh(amount));
        for (int i = 0; i < Samples.Length; i++) Samples[i] = MathF.Tanh((float)amount * Samples[i]) * scale;
        return this;
    }

    public Wave Plus(Wave other, double level = 1)
    {
        int shared = Math.Min(Samples.Length, other.Samples.Length);
        for (int i = 0; i < shared; i++) Samples[i] += other.Samples[i] * (float)level;
        return this;
    }

    public Wave Copy()
    {
        var copy = new Wave(Samples.Length / (double)Rate);
        Samples.CopyTo(copy.Samples, 0);
        return copy;
    }

    public Wave LowPass(Curve hertz, double resonance = 0.7) => Filter(hertz, resonance, low: 1, band: 0, high: 0);

    public Wave HighPass(Curve hertz, double resonance = 0.7) => Filter(hertz, resonance, low: 0, band: 0, high: 1);

    /// <summary>Keeps what lies around a pitch; the higher the resonance, the narrower.</summary>
    public Wave BandPass(Curve hertz, double resonance = 1) => Filter(hertz, resonance, low: 0, band: 1, high: 0);

    // A state variable filter; it stays steady while its edge moves fast.
    Wave Filter(Curve hertz, double resonance, double low, double band, double high)
    {
        double damp = 1 / resonance, first = 0, second = 0, a = 0, b = 0, c = 0;
        for (int i = 0; i < Samples.Length; i++)
        {
            if (i % Curve.Step == 0)
            {
                double edge = Math.Tan(Math.PI * Math.Clamp(hertz.At(i / (double)Rate) / Rate, 0.0002, 0.45));
                a = 1 / (1 + edge * (edge + damp));
                b = edge * a;
                c = edge * b;
            }
            double input = Samples[i], rest = input - second;
            double middle = a * first + b * rest, bottom = second + b * first + c * rest;
            first = 2 * middle - first;
            second = 2 * bottom - second;
            Samples[i] = (float)(low * bottom + band * damp * middle + high * (input - damp * middle - bottom));
        }
        return this;
    }
}
