using System.Globalization;

namespace Velmora.Engine.Sound;

/// <summary>What an event of the game does: play a sound, end the sounds of other events, or both.</summary>
/// <param name="Gain">Decibels.</param>
/// <param name="Pitch">Semitones. With several, plays in quick succession take one after the other.</param>
public sealed record SoundEvent(string Name, Recipe? Play, IReadOnlyList<string> Stop, double Gain, IReadOnlyList<double> Pitch);

/// <summary>The table from event names to recipes. A name that is not in it stays silent.</summary>
public static class EventTable
{
    public static IReadOnlyDictionary<string, SoundEvent> Read(TextReader table)
    {
        var events = new Dictionary<string, SoundEvent>(StringComparer.OrdinalIgnoreCase);
        table.ReadLine();
        while (table.ReadLine() is { Length: > 0 } line)
        {
            if (line.Split(',') is not [string name, string play, string stop, string gain, string pitch])
                throw new FormatException($"Five columns expected: {line}");
            Recipe? recipe = play == "" ? null : SoundBook.Find(play) ?? throw new FormatException($"No such sound: {line}");
            events.Add(name, new SoundEvent(name, recipe, Words(stop), gain == "" ? 0 : Number(gain), pitch == "" ? [0] : [.. Words(pitch).Select(Number)]));
        }
        return events;
    }

    private static string[] Words(string cell) => cell.Split(' ', StringSplitOptions.RemoveEmptyEntries);

    private static double Number(string cell) => double.Parse(cell, CultureInfo.InvariantCulture);
}
