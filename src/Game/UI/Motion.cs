using Avalonia;
using Avalonia.Animation.Easings;
using Avalonia.Controls;
using Avalonia.Media;

namespace Velmora.Game.UI;

/// <summary>Clips that are moved by code. Each is a function from its time to a picture, so a skip only has to ask for the last one.</summary>
static class Motion
{
    static readonly BackEaseOut Overshoot = new();

    /// <summary>Shows a clip's pictures in game time and tells its events in their order. A cancelled clip stays where it is and tells no more.</summary>
    /// <param name="show">Gets the seconds since the start.</param>
    public static Task PlayClip(this Frames frames, double seconds, Action<double> show, CancellationToken token, params (double At, Action Tell)[] events)
    {
        var coming = new Queue<(double At, Action Tell)>(events);
        return frames.TweenAsync(0, seconds, TimeSpan.FromSeconds(seconds), Show, token: token);

        void Show(double time)
        {
            show(time);
            while (coming.TryPeek(out var next) && next.At <= time) coming.Dequeue().Tell();
        }
    }

    /// <summary>However the clip ends, its last pose is shown.</summary>
    /// <param name="pose">Gets the share of the length that has passed, from 0 to 1.</param>
    public static async Task PlayAsync(this Animator animator, string clip, TimeSpan length, Action<double> pose, Frames frames)
    {
        var start = frames.GameTime;
        pose(0);
        using (frames.OnAnimate(() => pose(Math.Min(1, (frames.GameTime - start) / length.TotalSeconds)))) await animator.PlayAsync(clip, length);
        pose(1);
    }

    /// <summary>Shows the control away from its place in the layout.</summary>
    public static void Pose(this Control control, double x = 0, double y = 0, double scale = 1, double angle = 0, double opacity = 1)
    {
        if (control.RenderTransform is not MatrixTransform pose) control.RenderTransform = pose = new MatrixTransform();
        pose.Matrix = Matrix.CreateScale(scale, scale) * Matrix.CreateRotation(Matrix.ToRadians(angle)) * Matrix.CreateTranslation(x, y);
        control.Opacity = opacity;
    }

    /// <summary>0 before the span, 1 after it, and evenly between.</summary>
    public static double Share(this double time, double from, double to) => Math.Clamp((time - from) / (to - from), 0, 1);

    /// <summary>The share of one of several things that move one after the other.</summary>
    public static double Staggered(this double share, int place, int count)
    {
        var start = 0.5 * place / count;
        return share.Share(start, start + 0.5);
    }

    /// <summary>As <see cref="Share"/>, slowing down.</summary>
    public static double Arrive(this double time, double from, double to) => 1 - Math.Pow(1 - time.Share(from, to), 3);

    /// <summary>As <see cref="Share"/>, a little too far and back.</summary>
    public static double Land(this double time, double from, double to) => Overshoot.Ease(time.Share(from, to));

    /// <summary>From 0 to 1 and back within the span.</summary>
    public static double Swing(this double time, double from, double to) => Math.Sin(Math.PI * time.Share(from, to));

    /// <summary>Between -1 and 1, dying away within the span.</summary>
    public static double Shake(this double time, double from, double to) => Math.Sin(time.Share(from, to) * 7 * Math.PI) * (1 - time.Share(from, to));
}
