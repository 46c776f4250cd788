using SDL;
using static SDL.SDL3;

namespace Velmora.Engine;

public enum SoundDriver
{
    /// <summary>What the machine has.</summary>
    Machine,

    /// <summary>Plays as usual, but for nobody.</summary>
    Dummy,

    None,
}

/// <summary>The machine's loudspeaker. Everything that is put into its streams is mixed and heard.</summary>
sealed unsafe class SoundOutput : IDisposable
{
    SDL_AudioDeviceID _device;

    SoundOutput(SDL_AudioDeviceID device) => _device = device;

    /// <summary>Null on a machine that can't play anything.</summary>
    public static SoundOutput? Open(SoundDriver driver)
    {
        if (driver == SoundDriver.None) return null;
        try
        {
            // the program keeps its own way of ending
            SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1"u8);
            if (driver == SoundDriver.Dummy) SDL_SetHint(SDL_HINT_AUDIO_DRIVER, "dummy"u8);
            if (!SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO)) return None();
            var device = SDL_OpenAudioDevice(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, null);
            if (device != 0) return new SoundOutput(device);
            SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
            return None();
        }
        catch (Exception failure) when (failure is DllNotFoundException or BadImageFormatException or EntryPointNotFoundException)
        {
            EngineLog.Log($"No sound: {failure.Message}");
            return null;
        }
    }

    public bool Pause(bool paused) => paused ? SDL_PauseAudioDevice(_device) : SDL_ResumeAudioDevice(_device);

    public SoundStream? NewStream()
    {
        var format = new SDL_AudioSpec { format = SDL_AUDIO_S16, channels = 2, freq = Studio.Wave.Rate };
        var stream = SDL_CreateAudioStream(&format, null);
        if (stream == null) return null;
        if (SDL_BindAudioStream(_device, stream)) return new SoundStream(stream);
        SDL_DestroyAudioStream(stream);
        return null;
    }

    public void Dispose()
    {
        if (_device == 0) return;
        SDL_CloseAudioDevice(_device);
        _device = 0;
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
    }

    static SoundOutput? None()
    {
        EngineLog.Log($"No sound: {SDL_GetError()}");
        return null;
    }
}

/// <summary>One sound on its way to the loudspeaker.</summary>
sealed unsafe class SoundStream(SDL_AudioStream* stream) : IDisposable
{
    /// <summary>Bytes that were put in and haven't been heard.</summary>
    public int Waiting => SDL_GetAudioStreamQueued(stream);

    public float Gain
    {
        set => SDL_SetAudioStreamGain(stream, value);
    }

    /// <summary>2 sounds an octave higher, and twice as fast.</summary>
    public float Speed
    {
        set => SDL_SetAudioStreamFrequencyRatio(stream, value);
    }

    public void Put(ReadOnlySpan<byte> samples)
    {
        fixed (byte* start = samples) SDL_PutAudioStreamData(stream, (nint)start, samples.Length);
    }

    /// <summary>Nothing more comes: plays out what is left.</summary>
    public void End() => SDL_FlushAudioStream(stream);

    public void Dispose() => SDL_DestroyAudioStream(stream);
}
