using Velmora.Engine.Studio;

namespace Velmora.Engine;

/// <summary>
/// The short sounds that open screens hold ready in memory. Several screens may hold the same bank; it is given up with the last of them.
/// A sound outside every loaded bank comes from its file each time.
/// </summary>
sealed class SoundBanks(SoundFiles files, IReadOnlyDictionary<string, IReadOnlyList<Family>> families)
{
    readonly Dictionary<string, int> _holders = [];
    readonly Dictionary<string, byte[]> _samples = [];

    public void Load(string bank)
    {
        _holders[bank] = _holders.GetValueOrDefault(bank) + 1;
        files.Hurry(IsHeld);
    }

    public void Unload(string bank)
    {
        var left = _holders.GetValueOrDefault(bank) - 1;
        if (left > 0) _holders[bank] = left;
        else _holders.Remove(bank);
        foreach (var name in _samples.Keys)
            if (!IsHeld(SoundBook.Find(name)!))
                _samples.Remove(name);
    }

    /// <summary>The samples of a sound; null while they aren't made.</summary>
    public Stream? Open(Recipe recipe)
    {
        if (!_samples.TryGetValue(recipe.Name, out var samples))
        {
            var file = files.Open(recipe);
            if (file == null || !IsHeld(recipe)) return file;
            using (file)
            {
                samples = new byte[file.Length - file.Position];
                file.ReadExactly(samples);
            }
            _samples[recipe.Name] = samples;
        }
        return new MemoryStream(samples, writable: false);
    }

    bool IsHeld(Recipe recipe) => _holders.Keys.Any(bank => families.TryGetValue(bank, out var held) && held.Contains(recipe.Family));
}
