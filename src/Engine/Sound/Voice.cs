namespace Velmora.Engine;

/// <summary>A sound that plays. It is fed from its samples bit by bit, so that long ones need no memory.</summary>
sealed class Voice(SoundEvent cause, uint id, double pitch) : IDisposable
{
    /// <summary>One second lies ready, so that a busy machine leaves no gap.</summary>
    const int Reserve = Studio.Wave.Rate * 4;

    readonly byte[] _portion = new byte[16 * 1024];

    Stream? _samples;
    SoundStream? _stream;
    long _start;
    double _fade = 1;
    double _fadePerSecond;
    bool _isRead;

    /// <summary>The event that wants this sound, the newest where several want the same music.</summary>
    public SoundEvent Cause { get; set; } = cause;

    public uint Id { get; set; } = id;

    public bool IsFading => _fadePerSecond != 0;

    public bool IsEnding => _fadePerSecond < 0;

    /// <summary>Its file is still being made.</summary>
    public bool IsWaiting => _stream == null;

    public bool IsOver => _fade <= 0 || _isRead && _stream!.Waiting == 0;

    public void Begin(Stream samples, SoundStream stream)
    {
        _samples = samples;
        _start = samples.Position;
        _stream = stream;
    }

    public void FadeIn(double seconds)
    {
        _fade = 0.001;
        _fadePerSecond = 1 / seconds;
    }

    public void FadeOut(double seconds) => _fadePerSecond = -1 / seconds;

    /// <param name="gain">Decibels that the mix adds now.</param>
    /// <param name="bend">Semitones that the mix adds now.</param>
    public void Update(double elapsed, double volume, double gain, double bend)
    {
        _fade = Math.Min(1, _fade + _fadePerSecond * elapsed);
        if (_fade is 1 or <= 0) _fadePerSecond = 0;
        if (_stream == null) return;
        _stream.Gain = (float)(Math.Max(0, _fade) * volume * Math.Pow(10, (Cause.Gain + gain) / 20));
        _stream.Speed = (float)Math.Pow(2, (pitch + bend) / 12);
        Feed();
    }

    public void Dispose()
    {
        _stream?.Dispose();
        _samples?.Dispose();
    }

    void Feed()
    {
        while (!_isRead && _stream!.Waiting < Reserve)
        {
            var length = _samples!.Read(_portion);
            if (length > 0) _stream.Put(_portion.AsSpan(0, length));
            else if (Cause.Play!.Loops && _samples.Position > _start) _samples.Position = _start;
            else
            {
                _stream.End();
                _isRead = true;
            }
        }
    }
}
