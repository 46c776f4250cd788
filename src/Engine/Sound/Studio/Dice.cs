namespace Velmora.Engine.Studio;

/// <summary>Repeatable random numbers from a text seed: the same seed gives the same row of numbers everywhere.</summary>
public sealed class Dice
{
    ulong _state = 14695981039346656037;

    public Dice(string seed)
    {
        foreach (char letter in seed) _state = (_state ^ letter) * 1099511628211;
    }

    /// <summary>A number from 0 up to, not including, 1.</summary>
    public double Next()
    {
        _state += 0x9E3779B97F4A7C15;
        ulong mixed = (_state ^ (_state >> 30)) * 0xBF58476D1CE4E5B9;
        mixed = (mixed ^ (mixed >> 27)) * 0x94D049BB133111EB;
        return ((mixed ^ (mixed >> 31)) >> 11) / (double)(1UL << 53);
    }

    public double Between(double low, double high) => low + (high - low) * Next();

    public T Pick<T>(IReadOnlyList<T> choices) => choices[(int)(Next() * choices.Count)];
}
