namespace Velmora.Engine.Studio;

/// <summary>Pitches by name, such as "F#4". Every tone of the game comes from D major, so any sound fits over any music.</summary>
public static class Notes
{
    /// <summary>The pitches in hertz of notes with spaces between them.</summary>
    public static double[] Of(string names) => [.. names.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(Hertz)];

    public static double Hertz(string name)
    {
        int steps = "C D EF G A B".IndexOf(name[0]) + (name[1] == '#' ? 1 : 0) + 12 * (name[^1] - '0') - 57;
        return 440 * Math.Pow(2, steps / 12.0);
    }
}
