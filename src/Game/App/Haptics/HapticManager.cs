namespace Velmora.Game.App;

/// <param name="Priority">The lower, the more important.</param>
public sealed record HapticMaterialMapping(string MaterialName, int Priority);

/// <summary>
/// Decides which vibration plays. Screens load their bank while they are open; a pattern gives way only to one that is at least as important.
/// </summary>
public sealed class HapticManager
{
    const string EnabledKey = "HAPTICS_ENABLED";

    readonly PreferenceStore _store;
    readonly Frames _frames;
    readonly IHapticDevice _device;
    readonly ILookup<string, HapticMaterialMapping> _banks;
    readonly List<string> _loadedHapticBanks = [];
    bool _hapticsActive;
    int _currentHapticPriority = 2;

    public HapticManager(PreferenceStore store, Frames frames, IHapticDevice device)
    {
        _store = store;
        _frames = frames;
        _device = device;
        _banks = File.ReadLines(Path.Combine(DataFolder.Content, "haptics.csv")).Skip(1).Select(line => line.Split(','))
            .ToLookup(row => row[0], row => new HapticMaterialMapping(row[1], int.Parse(row[2])));
        SetHapticsActive(store.GetInt(EnabledKey) == 1);
    }

    public bool GetHapticsActive() => _hapticsActive;

    /// <summary>Off until the player turns it on.</summary>
    public void SetHapticsActive(bool active)
    {
        _hapticsActive = active;
        _store.Set(EnabledKey, active ? 1 : 0);
    }

    public void LoadHapticBank(string bankName)
    {
        if (_hapticsActive && !_loadedHapticBanks.Contains(bankName)) _loadedHapticBanks.Add(bankName);
    }

    public void UnLoadHapticBank(string bankName)
    {
        if (_hapticsActive) _loadedHapticBanks.Remove(bankName);
    }

    /// <param name="delay">Seconds of play.</param>
    public void PlayHaptic(string materialName, float delay = 0) => Detached.Run(async () =>
    {
        if (delay > 0) await _frames.Delay(delay);
        if (_hapticsActive && !_loadedHapticBanks.Any(bank => TryPlay(bank, materialName)))
            EngineLog.Log($"Haptic not found in any loaded banks: {materialName}");
    });

    public void StopAllPlayingHaptics() => _device.Stop();

    bool TryPlay(string bank, string materialName)
    {
        if (_banks[bank].FirstOrDefault(mapping => mapping.MaterialName == materialName) is not { } found) return false;
        if (_device.IsPlaying)
        {
            if (found.Priority > _currentHapticPriority) return false;
            _device.Stop();
        }
        _device.Play(materialName);
        _currentHapticPriority = found.Priority;
        return true;
    }
}
