using Avalonia.Animation.Easings;

namespace Velmora.Engine;

public static class Tweens
{
    /// <summary>
    /// Moves a value in game time. It begins at once, so that no picture shows what was there before, and ends exactly at its target. A cancelled one stays where it is.
    /// </summary>
    public static Task TweenAsync(
        this Frames frames, double from, double to, TimeSpan length, Action<double> set, Easing? easing = null, CancellationToken token = default)
    {
        var start = frames.GameTime;
        return !token.IsCancellationRequested && Move() ? Task.CompletedTask : frames.Until(Move, token);

        bool Move()
        {
            var share = length > TimeSpan.Zero ? (frames.GameTime - start) / length.TotalSeconds : 1;
            set(share >= 1 ? to : from + (to - from) * (easing?.Ease(share) ?? share));
            return share >= 1;
        }
    }
}
