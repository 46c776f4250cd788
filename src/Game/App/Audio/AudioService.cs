/*
 * Keeps the player's sound settings in the preference store and passes those that have a fader on
 * to SoundPlayer. The constructor applies the stored values, and does so again whenever the store
 * is emptied, which brings the defaults back. Suspension comes from two sides, the application's
 * pause and SuspendAudio, and the sound must stay off while either holds.
 */
namespace Velmora.Game.App;

/// <param name="AudioParamId">The fader that the setting drives, if any.</param>
public sealed record AudioSettingInfo(float DefaultValue, string? AudioParamId = null);

/// <summary>The player's sound settings. Screens play sounds through <see cref="SoundPlayer"/>.</summary>
public sealed class AudioService
{
    /// <summary>
    /// A setting without a fader is only stored; setting it sends nothing to SoundPlayer.
    /// </summary>
    static readonly OrderedDictionary<string, AudioSettingInfo> Settings = new()
    {
        ["AUDIO_MASTER"] = new(1, AudioIds.GAME_PARAMETERS.AUDIOPARAM_FADER_MASTER),
        ["AUDIO_MUSIC"] = new(1, AudioIds.GAME_PARAMETERS.AUDIOPARAM_FADER_MUSIC),
        ["AUDIO_SFX"] = new(1, AudioIds.GAME_PARAMETERS.AUDIOPARAM_FADER_SFX),
        ["AUDIO_VOICE"] = new(1),
        ["AUDIO_AMBIANCE"] = new(1, AudioIds.GAME_PARAMETERS.AUDIOPARAM_FADER_ENVIRONMENT),
        ["AUDIO_PAN"] = new(0.5f),
        ["AUDIO_MONO"] = new(0),
        ["AUDIO_BASS"] = new(0.5f),
        ["AUDIO_TREBLE"] = new(0.5f),
    };

    readonly SoundPlayer _sounds;
    readonly PreferenceStore _store;
    bool _isAudioSuspended;

    public AudioService(SoundPlayer sounds, PreferenceStore store, Bus bus)
    {
        _sounds = sounds;
        _store = store;
        ApplyStoredSettings();
        store.Emptied += ApplyStoredSettings;
        // The end of a pause must not wake sound that SuspendAudio has silenced, hence the second
        // condition.
        bus.Subscribe<ApplicationPause>(pause => _sounds.Suspend(pause.IsPaused || _isAudioSuspended));
    }

    /// <summary>-1 for a setting that doesn't exist.</summary>
    public float GetAudioSettings(string settingName)
    {
        if (Settings.TryGetValue(settingName, out var setting)) return _store.GetFloat(settingName, setting.DefaultValue);
        EngineLog.Warning($"Tried to get an audio setting that doesn't exist: {settingName}");
        return -1;
    }

    public void SetAudioSetting(string settingName, float value)
    {
        // An unknown name is dropped without the warning that GetAudioSettings gives.
        if (!Settings.TryGetValue(settingName, out var setting)) return;
        if (setting.AudioParamId != null) _sounds.SetParameter(setting.AudioParamId, value);
        _store.Set(settingName, value);
    }

    public void SuspendAudio(bool suspend)
    {
        _isAudioSuspended = suspend;
        _sounds.Suspend(suspend);
    }

    /// <summary>
    /// Reads each setting and sets it again, so defaults are also written to the store.
    /// </summary>
    void ApplyStoredSettings()
    {
        foreach (var name in Settings.Keys) SetAudioSetting(name, GetAudioSettings(name));
        // Emptying the store also ends a suspension made through SuspendAudio.
        if (_isAudioSuspended) SuspendAudio(false);
    }
}
