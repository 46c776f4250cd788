namespace Velmora.Game.App;

/// <param name="Priority">The lower, the more important.</param>
public sealed record HapticMaterialMapping(string Bank, HapticClip HapticMaterial, int Priority);

/// <summary>
/// Decides which vibration plays. Screens load their bank while they are open; a pattern gives way only to one that is at least as important.
/// </summary>
public sealed class HapticManager
{
    const string EnabledKey = "HAPTICS_ENABLED";
    const int UsualPriority = 2;

    readonly PreferenceStore _store;
    readonly Frames _frames;
    readonly IHapticDevice _device;
    readonly ILookup<string, HapticMaterialMapping> _patterns;
    readonly HashSet<string> _loadedHapticBanks = [];
    bool _hapticsActive;
    int _currentHapticPriority = UsualPriority;

    public HapticManager(PreferenceStore store, Frames frames, IHapticDevice device)
    {
        _store = store;
        _frames = frames;
        _device = device;
        _patterns = File.ReadLines(Path.Combine(DataFolder.Content, "haptics.csv")).Skip(1).Select(line => line.Split(','))
            .ToLookup(row => row[1], row => new HapticMaterialMapping(row[0], new(row[1], [.. row[3].Split(' ').Select(int.Parse)]), int.Parse(row[2])));
        Initialize();
        store.Emptied += Initialize;
    }

    public bool GetHapticsActive() => _hapticsActive;

    /// <summary>Off until the player turns it on.</summary>
    public void SetHapticsActive(bool active)
    {
        _hapticsActive = active;
        _store.Set(EnabledKey, active ? 1 : 0);
        EngineLog.Log(active ? "Haptics Enabled" : "Haptics Disabled");
    }

    /// <summary>Also while the switch is off: the bank for the whole game is asked for only once, before a player can reach the settings.</summary>
    public void LoadHapticBank(string bankName) =>
        Tell(_loadedHapticBanks.Add(bankName) ? $"HapticBank loaded: {bankName}" : $"HapticBank already loaded: {bankName}");

    public void UnLoadHapticBank(string bankName) =>
        Tell(_loadedHapticBanks.Remove(bankName) ? $"HapticBank unloaded: {bankName}" : $"HapticBank was not loaded: {bankName}");

    /// <param name="delay">Seconds of play.</param>
    public void PlayHaptic(string materialName, float delay = 0) => Detached.Run(async () =>
    {
        if (delay > 0) await _frames.Delay(delay);
        if (!_hapticsActive) return;
        var found = _patterns[materialName].FirstOrDefault(mapping => _loadedHapticBanks.Contains(mapping.Bank));
        if (found == null) Tell($"Haptic not found in any loaded banks: {materialName}");
        else if (!GivesWayTo(found.Priority)) Tell($"Haptic not played: {materialName} priority too low");
        else
        {
            _currentHapticPriority = found.Priority;
            Play(found.HapticMaterial);
        }
    });

    /// <summary>Plays at once, whatever is loaded or playing: the answer to a press.</summary>
    public void PlayClip(string name)
    {
        if (_patterns[name].FirstOrDefault() is not { } found) EngineLog.Warning($"Unknown haptic clip: {name}");
        else if (_hapticsActive) Play(found.HapticMaterial);
    }

    /// <summary>As <see cref="PlayClip"/>, for an animation: false while something more important is playing.</summary>
    public bool TryPlayClip(string name)
    {
        if (!GivesWayTo(UsualPriority)) return false;
        PlayClip(name);
        return true;
    }

    public void StopAllPlayingHaptics() => _device.Stop();

    void Initialize() => SetHapticsActive(_store.GetInt(EnabledKey) == 1);

    bool GivesWayTo(int priority) => !_device.IsPlaying || priority <= _currentHapticPriority;

    void Play(HapticClip clip)
    {
        _device.Play(clip);
        Tell($"Haptic played: {clip.Name}");
    }

    void Tell(string text)
    {
        if (_hapticsActive) EngineLog.Log(text);
    }
}
