using Avalonia.Controls;

namespace Velmora.Game.Seasons;

/// <summary>Plays the clips of the season's screen, at the speed that the player has chosen. Each is a function from its time to a picture.</summary>
public sealed class SeasonReel(Control screen, Frames frames)
{
    int _skips;

    public double Speed { get; set; } = 1;

    /// <summary>A skipped clip shows its last picture and tells the events that it hasn't reached.</summary>
    public Task Play(double seconds, Action<double> show, params (double At, Action Tell)[] events)
    {
        var (time, skips, coming) = (0.0, _skips, new Queue<(double At, Action Tell)>(events));
        show(0);
        return frames.Until(() =>
        {
            time = skips == _skips ? Math.Min(seconds, time + frames.Delta * Speed) : seconds;
            show(time);
            while (coming.TryPeek(out var next) && next.At <= time) coming.Dequeue().Tell();
            return time >= seconds;
        }, screen.LifetimeToken());
    }

    /// <summary>Takes the running clips to their end.</summary>
    public void Skip() => _skips++;
}
