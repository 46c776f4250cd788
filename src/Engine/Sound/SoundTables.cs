using System.Globalization;
using Velmora.Engine.Studio;

namespace Velmora.Engine;

/// <summary>What an event of the game does: play a sound, end the sounds of other events, or both.</summary>
/// <param name="Gain">Decibels.</param>
/// <param name="Pitch">Semitones. With several, plays in quick succession take one after the other.</param>
public sealed record SoundEvent(string Name, Recipe? Play, IReadOnlyList<string> Stop, double Gain, IReadOnlyList<double> Pitch);

/// <summary>How a value of the game changes the sound of an event while it plays: nothing at 0, gain and pitch in full at <paramref name="Full"/>.</summary>
public sealed record SoundControl(string Parameter, string Event, double Full, double Gain, double Pitch);

/// <summary>What the game's names mean for its sounds. A name that is in no table stays silent.</summary>
public sealed record SoundTables(
    IReadOnlyDictionary<string, SoundEvent> Events,
    ILookup<string, SoundControl> Controls,
    IReadOnlyDictionary<string, IReadOnlyList<Family>> Banks)
{
    public static SoundTables Read(string folder) => new(
        Rows(folder, "events.csv").Select(Event).ToDictionary(row => row.Name, StringComparer.OrdinalIgnoreCase),
        Rows(folder, "controls.csv").Select(row => new SoundControl(row[0], row[1], Number(row[2]), Number(row[3]), Number(row[4]))).ToLookup(row => row.Event),
        Rows(folder, "banks.csv").ToDictionary(row => row[0], IReadOnlyList<Family> (row) => [.. Words(row[1]).Select(Enum.Parse<Family>)]));

    /// <summary>What an event does now. A row named <c>EVENT@GROUP=VALUE</c> takes its place while that switch is set.</summary>
    public SoundEvent? Choose(string eventName, IReadOnlyDictionary<string, string> switches)
    {
        if (!Events.TryGetValue(eventName, out var plain)) return null;
        var chosen = switches.Select(set => Events.GetValueOrDefault($"{eventName}@{set.Key}={set.Value}")).FirstOrDefault(row => row != null);
        // what stops or bends the event knows it by its plain name
        return chosen == null ? plain : chosen with { Name = plain.Name };
    }

    static IEnumerable<string[]> Rows(string folder, string table) =>
        File.ReadLines(Path.Combine(folder, table)).Skip(1).Select(line => line.Split(','));

    static SoundEvent Event(string[] row)
    {
        if (row is not [var name, var play, var stop, var gain, var pitch]) throw new FormatException($"Five columns expected: {string.Join(',', row)}");
        var recipe = play == "" ? null : SoundBook.Find(play) ?? throw new FormatException($"{name}: no such sound: {play}");
        return new SoundEvent(name, recipe, Words(stop), Number(gain), pitch == "" ? [0] : [.. Words(pitch).Select(Number)]);
    }

    static string[] Words(string cell) => cell.Split(' ', StringSplitOptions.RemoveEmptyEntries);

    static double Number(string cell) => cell == "" ? 0 : double.Parse(cell, CultureInfo.InvariantCulture);
}
