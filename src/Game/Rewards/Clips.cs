namespace Velmora.Game.Rewards;

/// <summary>Clips that are moved by code: each gets the share of its length that has passed, from 0 to 1.</summary>
static class Clips
{
    /// <summary>However the clip ends, its last pose is shown.</summary>
    public static async Task PlayAsync(this Animator animator, string clip, TimeSpan length, Action<double> pose, Frames frames)
    {
        var start = frames.GameTime;
        pose(0);
        using (frames.OnAnimate(() => pose(Math.Min(1, (frames.GameTime - start) / length.TotalSeconds)))) await animator.PlayAsync(clip, length);
        pose(1);
    }

    /// <summary>The share of a movement that takes only a stretch of the clip.</summary>
    public static double Between(double share, double from, double to) => Math.Clamp((share - from) / (to - from), 0, 1);

    /// <summary>The share of one of several things that move one after the other.</summary>
    public static double Staggered(double share, int place, int count)
    {
        var start = 0.5 * place / count;
        return Between(share, start, start + 0.5);
    }

    public static double Mix(double from, double to, double share) => from + (to - from) * share;
}
