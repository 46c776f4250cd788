using Avalonia.Media;

namespace Velmora.Game.App;

/// <summary>A desktop doesn't vibrate, so the stage does: each beat pushes it down a little and lets it swing back.</summary>
public sealed class StageNudge(GameStage stage, Frames frames) : IHapticDevice, IDisposable
{
    const double BeatSeconds = 0.08;

    /// <summary>How far the strongest beat goes, in units of the stage.</summary>
    const double Reach = 14;

    readonly TranslateTransform _place = new();
    IDisposable? _motion;

    public bool IsPlaying => _motion != null;

    public void Play(HapticClip clip)
    {
        Stop();
        var start = frames.UnscaledTime;
        stage.Stage.RenderTransform = _place;
        _motion = frames.OnAnimate(() => Move(clip, (frames.UnscaledTime - start) / BeatSeconds));
    }

    public void Stop()
    {
        _motion?.Dispose();
        _motion = null;
        _place.Y = 0;
    }

    public void Dispose() => Stop();

    void Move(HapticClip clip, double beat)
    {
        if (beat >= clip.Beats.Count) Stop();
        else _place.Y = Reach * clip.Beats[(int)beat] / 100 * Math.Sin(beat * Math.Tau);
    }
}
