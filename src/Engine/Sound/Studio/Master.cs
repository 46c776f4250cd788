namespace Velmora.Engine.Studio;

/// <summary>The last step of every sound: no rumble, no clicks, no silence at its end, and the loudness asked for.</summary>
public static class Master
{
    const float Ceiling = 0.85f, Knee = 0.5f, Silence = 0.0015f;

    internal static Clip Finish(Mix mix, double loudness)
    {
        bool loops = mix.Loops;
        // a loop's arrays are as long as the loop
        float[] left = loops ? mix.Left : mix.Left[..mix.Length], right = loops ? mix.Right : mix.Right[..mix.Length];
        foreach (float[] side in new[] { left, right }) CutRumble(side, loops);
        if (!loops) Trim(ref left, ref right);

        double gain = Math.Pow(10, (loudness - Loudness(left, right, loops)) / 20);
        // Bent tops cost loudness: give back what is missing.
        float peak = Peak(left, right);
        for (int round = 0; round < 3 && peak * gain > Knee; round++)
            gain *= Math.Pow(10, (loudness - Loudness(Bound(left, gain), Bound(right, gain), loops)) / 20);

        var samples = new short[left.Length * 2];
        for (int i = 0; i < left.Length; i++)
        {
            samples[2 * i] = (short)MathF.Round(Bound(left[i] * (float)gain) * short.MaxValue);
            samples[2 * i + 1] = (short)MathF.Round(Bound(right[i] * (float)gain) * short.MaxValue);
        }
        return new Clip(samples, loops);
    }

    /// <summary>How loud an ear finds a sound, in decibels: deep tones count less, bright ones more. A short sound counts
    /// by its loudest fifth of a second, a loop by its whole length.</summary>
    public static double Loudness(ReadOnlySpan<float> left, ReadOnlySpan<float> right, bool loops)
    {
        const int slice = Wave.Rate / 100, window = 20;
        var energy = new double[left.Length / slice + window];
        AddHeard(energy, left, slice);
        AddHeard(energy, right, slice);
        double loudest = loops ? energy.Sum() * slice / left.Length : 0;
        double sum = 0;
        for (int i = 0; i < energy.Length && !loops; i++)
        {
            sum += energy[i] - (i >= window ? energy[i - window] : 0);
            loudest = Math.Max(loudest, sum / window);
        }
        return 10 * Math.Log10(Math.Max(loudest, 1e-12)) - 0.7;
    }

    // The ear curve of ITU-R BS.1770: a shelf that lifts the treble, then a cut of the bass.
    static void AddHeard(double[] energy, ReadOnlySpan<float> side, int slice)
    {
        double a1 = 0, a2 = 0, b1 = 0, b2 = 0;
        for (int i = 0; i < side.Length; i++)
        {
            double shelf = side[i] + 1.69065929318241 * a1 - 0.73248077421585 * a2;
            double bright = 1.53512485958697 * shelf - 2.69169618940638 * a1 + 1.19839281085285 * a2;
            (a2, a1) = (a1, shelf);
            double cut = bright + 1.99004745483398 * b1 - 0.99007225036621 * b2;
            double heard = cut - 2 * b1 + b2;
            (b2, b1) = (b1, cut);
            energy[i / slice] += heard * heard / slice;
        }
    }

    static float[] Bound(float[] side, double gain) => Array.ConvertAll(side, value => Bound(value * (float)gain));

    // Bends whatever passes the knee, so that nothing reaches the ceiling. It has no memory and so leaves loops seamless.
    static float Bound(float value)
    {
        float size = Math.Abs(value);
        if (size > Knee) size = Knee + (Ceiling - Knee) * MathF.Tanh((size - Knee) / (Ceiling - Knee));
        return MathF.CopySign(size, value);
    }

    // Takes away what lies below 25 Hz. A loop goes round twice, so that the filter is settled when it starts.
    static void CutRumble(float[] side, bool loops)
    {
        const double follow = 25 * Math.Tau / Wave.Rate;
        double floor = 0;
        if (loops) foreach (float sample in side) floor += follow * (sample - floor);
        for (int i = 0; i < side.Length; i++)
        {
            floor += follow * (side[i] - floor);
            side[i] -= (float)floor;
        }
    }

    static float Peak(params ReadOnlySpan<float[]> sides)
    {
        float peak = 0;
        foreach (float[] side in sides)
            foreach (float sample in side) peak = Math.Max(peak, Math.Abs(sample));
        return peak;
    }

    static void Trim(ref float[] left, ref float[] right)
    {
        float quiet = Peak(left, right) * Silence;
        int end = left.Length;
        while (end > 1 && Math.Max(Math.Abs(left[end - 1]), Math.Abs(right[end - 1])) < quiet) end--;
        (left, right) = (left[..end], right[..end]);

        int rise = Math.Min(16, end), fall = Math.Min(Wave.Rate / 50, end / 2);
        foreach (float[] side in new[] { left, right })
        {
            for (int i = 0; i < rise; i++) side[i] *= i / (float)rise;
            for (int i = 0; i < fall; i++) side[end - 1 - i] *= i / (float)fall;
        }
    }
}
