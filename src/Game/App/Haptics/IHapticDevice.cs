namespace Velmora.Game.App;

/// <summary>What a player can feel. It plays one pattern at a time.</summary>
public interface IHapticDevice
{
    bool IsPlaying { get; }

    void Play(string pattern);

    void Stop();
}

/// <summary>A desktop doesn't vibrate.</summary>
public sealed class NoHapticDevice : IHapticDevice
{
    public bool IsPlaying => false;

    public void Play(string pattern)
    {
    }

    public void Stop()
    {
    }
}
