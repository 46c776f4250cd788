/*
 * Steps through Sprites by elapsed game frames' time: Play registers Advance with Frames, and
 * Advance picks the picture and calls Stop at the last one. _motion is both the registration and
 * the sign of playing. Pause ends silently, while Stop also raises OnFinished.
 */
using Avalonia;
using Avalonia.Controls;
using Avalonia.Interactivity;
using Avalonia.Media;

namespace Velmora.Game.UI;

/// <summary>Shows its pictures one after the other, once. Like every clip it also ends when it is hidden or taken away.</summary>
public sealed class UISpritesheetAnimation : Image
{
    [Inject] readonly Frames _frames = null!;

    IDisposable? _motion;
    double _currentTime;

    public event Action? OnFinished;

    public IReadOnlyList<IImage> Sprites { get; set; } = [];

    public int FramesPerSecond { get; set; } = 30;

    /// <summary>Plays each time it comes into sight.</summary>
    public bool PlayOnEnable { get; set; }

    public bool IsPlaying => _motion != null;

    protected override Type StyleKeyOverride => typeof(Image);

    public void Play()
    {
        Pause();
        Reset();
        _motion = _frames.OnAnimate(Advance);
        // Comes after _motion is set, so the change handler sees a running clip and doesn't start
        // it twice.
        IsVisible = true;
        if (!this.IsActiveInScene()) EngineLog.Error("Tried to play animation on inactive object.");
    }

    public void Stop()
    {
        // Pausing first lets a handler of OnFinished call Play again.
        Pause();
        OnFinished?.Invoke();
    }

    public void Pause()
    {
        _motion?.Dispose();
        _motion = null;
    }

    public void Reset() => _currentTime = 0;

    protected override void OnLoaded(RoutedEventArgs e)
    {
        base.OnLoaded(e);
        PlayIfEnabled();
    }

    protected override void OnPropertyChanged(AvaloniaPropertyChangedEventArgs change)
    {
        base.OnPropertyChanged(change);
        if (change.Property == IsVisibleProperty && IsLoaded) PlayIfEnabled();
    }

    void PlayIfEnabled()
    {
        if (PlayOnEnable && !IsPlaying && IsVisible && this.IsActiveInScene()) Play();
    }

    void Advance()
    {
        _currentTime += _frames.Delta;
        var last = Sprites.Count - 1;
        // At 30 a second, 0.2 seconds give picture 6; with ten pictures the index stops at 9.
        // Without pictures it is -1, which clears Source and ends the clip.
        var frame = this.IsActiveInScene() ? Math.Min((int)(_currentTime * FramesPerSecond), last) : last;
        Source = Sprites.ElementAtOrDefault(frame);
        if (frame == last) Stop();
    }
}
