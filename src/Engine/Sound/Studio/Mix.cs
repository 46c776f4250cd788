namespace Velmora.Engine.Studio;

/// <summary>Stereo sound put together from layers. A plain mix grows with its layers; a loop has a fixed length,
/// and whatever rings past its end goes on at its start.</summary>
public sealed class Mix
{
    public Mix() { }

    /// <summary>A seamless loop.</summary>
    public Mix(double loopSeconds)
    {
        Loops = true;
        Length = (int)Math.Round(loopSeconds * Wave.Rate);
        (Left, Right) = (new float[Length], new float[Length]);
    }

    public bool Loops { get; }

    public float[] Left { get; private set; } = [];
    public float[] Right { get; private set; } = [];

    /// <summary>Samples in each channel.</summary>
    public int Length { get; private set; }

    /// <summary>Lays a wave into the mix; pan runs from -1 (left) to 1 (right).</summary>
    public Mix Add(Wave wave, double at = 0, double level = 1, double pan = 0)
    {
        double angle = (pan + 1) * Math.PI / 4;
        Lay(wave.Samples, wave.Samples, at, level * Math.Cos(angle), level * Math.Sin(angle));
        return this;
    }

    /// <summary>Lays two takes of the same sound left and right, which makes it wide yet clean on one loudspeaker.</summary>
    public Mix AddWide(Func<Wave> take, double at = 0, double level = 1, double width = 0.8) =>
        Add(take(), at, level * 0.7, -width).Add(take(), at, level * 0.7, width);

    public Mix Add(Mix other, double at = 0, double level = 1)
    {
        Lay(other.Left.AsSpan(0, other.Length), other.Right.AsSpan(0, other.Length), at, level, level);
        return this;
    }

    public Mix Shape(Curve loudness) => Shape(loudness, loudness);

    /// <summary>Gives each side its own loudness; two that sway against each other carry the sound from side to side.</summary>
    public Mix Shape(Curve left, Curve right)
    {
        var (leftWalk, rightWalk) = (new Curve.Walk(left), new Curve.Walk(right));
        for (int i = 0; i < Length; i++)
        {
            Left[i] *= (float)leftWalk.Next();
            Right[i] *= (float)rightWalk.Next();
        }
        return this;
    }

    /// <summary>Repeats that fade and change sides, as from the far stand.</summary>
    public Mix Echo(double seconds, double level, int repeats = 3)
    {
        float[] left = Left[..Length], right = Right[..Length];
        for (int repeat = 1; repeat <= repeats; repeat++)
        {
            (left, right) = (right, left);
            double loud = Math.Pow(level, repeat);
            Lay(left, right, seconds * repeat, loud, loud);
        }
        return this;
    }

    /// <summary>Adds a room: eight delays that feed each other, duller with each round. Deep tones stay out of it.</summary>
    public Mix Reverb(double seconds, double level, double brightness = 0.6)
    {
        ReadOnlySpan<int> lengths = [1031, 1327, 1523, 1871, 2053, 2311, 2539, 2801];
        if (!Loops) Reach(Length + (int)(seconds * Wave.Rate));
        var lines = new float[8][];
        var (places, fades, dull, heard) = (new int[8], new float[8], new float[8], new float[8]);
        for (int line = 0; line < 8; line++)
        {
            lines[line] = new float[lengths[line]];
            fades[line] = (float)Math.Pow(10, -3 * lengths[line] / (seconds * Wave.Rate));
        }
        float deepLeft = 0, deepRight = 0;
        // A loop goes round twice: the first round fills the room, the second is kept.
        for (int round = Loops ? 0 : 1; round < 2; round++)
        {
            for (int i = 0; i < Length; i++)
            {
                float sum = 0;
                for (int line = 0; line < 8; line++)
                {
                    dull[line] += (float)brightness * (lines[line][places[line]] - dull[line]);
                    heard[line] = dull[line];
                    sum += heard[line];
                }
                sum *= 0.25f;
                deepLeft += 0.03f * (Left[i] - deepLeft);
                deepRight += 0.03f * (Right[i] - deepRight);
                for (int line = 0; line < 8; line++)
                {
                    float input = line % 2 == 0 ? Left[i] - deepLeft : Right[i] - deepRight;
                    lines[line][places[line]] = input * 0.5f + (heard[line] - sum) * fades[line];
                    if (++places[line] == lines[line].Length) places[line] = 0;
                }
                if (round == 0) continue;
                Left[i] += (float)level * (heard[0] - heard[2] + heard[4] - heard[6]);
                Right[i] += (float)level * (heard[1] - heard[3] + heard[5] - heard[7]);
            }
        }
        return this;
    }

    void Lay(ReadOnlySpan<float> left, ReadOnlySpan<float> right, double at, double leftLevel, double rightLevel)
    {
        int place = (int)Math.Round(at * Wave.Rate);
        if (Loops) place = (place % Length + Length) % Length;
        else Reach(place + left.Length);
        while (!left.IsEmpty)
        {
            int part = Math.Min(left.Length, Length - place);
            AddUp(Left.AsSpan(place, part), left[..part], (float)leftLevel);
            AddUp(Right.AsSpan(place, part), right[..part], (float)rightLevel);
            left = left[part..];
            right = right[part..];
            place = 0;
        }
    }

    static void AddUp(Span<float> into, ReadOnlySpan<float> from, float level)
    {
        for (int i = 0; i < into.Length; i++) into[i] += from[i] * level;
    }

    void Reach(int length)
    {
        if (length <= Length) return;
        if (length > Left.Length)
        {
            float[] left = Left, right = Right;
            Array.Resize(ref left, length * 3 / 2);
            Array.Resize(ref right, length * 3 / 2);
            (Left, Right) = (left, right);
        }
        Length = length;
    }
}
