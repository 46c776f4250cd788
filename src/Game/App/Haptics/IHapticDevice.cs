namespace Velmora.Game.App;

/// <param name="Beats">One after the other, each as strong as 0 to 100.</param>
public sealed record HapticClip(string Name, IReadOnlyList<int> Beats);

/// <summary>What a player can feel. It plays one clip at a time.</summary>
public interface IHapticDevice
{
    bool IsPlaying { get; }

    /// <summary>Takes the place of the clip that is playing.</summary>
    void Play(HapticClip clip);

    void Stop();
}
