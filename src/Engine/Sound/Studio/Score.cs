using System.Globalization;

namespace Velmora.Engine.Studio;

/// <summary>Time in a piece of music: bars of four beats that end where the loop begins again.</summary>
internal sealed class Score(double tempo, int bars, double swing = 0)
{
    public double Beat => 60 / tempo;

    public Mix Part() => new(bars * 4 * Beat);

    /// <summary>Seconds at a beat of a bar, both from 0. With swing, what falls between two beats comes late.</summary>
    public double At(int bar, double beat)
    {
        double between = beat - Math.Floor(beat);
        double late = swing * (between <= 0.5 ? between : 1 - between) * 2;
        return (bar * 4 + beat + late) * Beat;
    }

    /// <summary>Lays a hit on each letter of a bar in sixteenths: "x" loud, "o" soft, "." rest.</summary>
    public void Drum(Mix part, int bar, string pattern, Func<Wave> hit, double level, double pan = 0)
    {
        for (int i = 0; i < pattern.Length; i++)
            if (pattern[i] != '.') part.Add(hit(), At(bar, i / 4.0), level * (pattern[i] == 'x' ? 1 : 0.5), pan);
    }

    /// <summary>Plays a line written as beats and notes by turns, "0 A4 1.5 B4". The player is told the time to the next note.</summary>
    public void Line(Mix part, int bar, string line, Func<double, double, Wave> play, double level, double pan = 0)
    {
        string[] words = line.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        for (int i = 0; i < words.Length; i += 2)
        {
            double beat = double.Parse(words[i], CultureInfo.InvariantCulture);
            double next = i + 2 < words.Length ? double.Parse(words[i + 2], CultureInfo.InvariantCulture) : 4;
            part.Add(play(Notes.Hertz(words[i + 1]), (next - beat) * Beat), At(bar, beat), level, pan);
        }
    }
}
