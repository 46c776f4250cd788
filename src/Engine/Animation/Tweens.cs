using Avalonia.Animation.Easings;

namespace Velmora.Engine;

public static class Tweens
{
    /// <summary>Moves a value in game time. It ends exactly at its target; a cancelled one stays where it is.</summary>
    public static Task TweenAsync(
        this Frames frames, double from, double to, TimeSpan length, Action<double> set, Easing? easing = null, CancellationToken token = default)
    {
        if (length <= TimeSpan.Zero && !token.IsCancellationRequested)
        {
            set(to);
            return Task.CompletedTask;
        }
        var start = frames.GameTime;
        return frames.Until(() =>
        {
            var share = (frames.GameTime - start) / length.TotalSeconds;
            set(share >= 1 ? to : from + (to - from) * (easing?.Ease(share) ?? share));
            return share >= 1;
        }, token);
    }
}
