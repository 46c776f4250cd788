using Avalonia;
using Avalonia.Controls;
using Avalonia.Media;
using Velmora.Game.Framework;

namespace Velmora.Game.UI;

/// <summary>A text that is written letter by letter, and heard. It has its whole size from the start, so nothing around it moves.</summary>
public sealed class TextTypewriterController : TextBlock
{
    const double LettersInAMove = 12;

    [Inject] readonly Frames _frames = null!;
    [Inject] readonly SoundPlayer _sounds = null!;

    IDisposable? _motion;

    /// <summary>How many letters can be seen; none for all.</summary>
    double? _written;

    uint _startSound;
    uint _endSound;

    public string? OnTypewriterStart { get; set; }
    public string? OnTypewriterCharacterEvent { get; set; }
    public string? OnTypewriterEnd { get; set; }

    public bool IsWriting => _motion != null;

    protected override Type StyleKeyOverride => typeof(TextBlock);

    /// <summary>Writes the text from its start, or from where it was stopped.</summary>
    public void Play()
    {
        if (IsWriting) return;
        Show(_written ?? 0);
        _startSound = Post(OnTypewriterStart);
        _motion = _frames.OnAnimate(Write);
    }

    /// <summary>Writes another text from its start.</summary>
    public void Restart(string text)
    {
        FallSilent();
        Text = text;
        Play();
    }

    /// <summary>Goes on with a text that was stopped before its end.</summary>
    public void Resume()
    {
        if (_written != null) Play();
    }

    /// <summary>Shows at once what is still to be written.</summary>
    public void Finish()
    {
        if (_written == null) return;
        Stop();
        Show(null);
        _endSound = Post(OnTypewriterEnd);
    }

    public void Stop()
    {
        _motion?.Dispose();
        _motion = null;
    }

    protected override void OnDetachedFromVisualTree(VisualTreeAttachmentEventArgs e)
    {
        base.OnDetachedFromVisualTree(e);
        FallSilent();
    }

    protected override void OnPropertyChanged(AvaloniaPropertyChangedEventArgs change)
    {
        base.OnPropertyChanged(change);
        if (change.Property == IsVisibleProperty && !IsVisible) FallSilent();
    }

    void Write()
    {
        var before = _written!.Value;
        var written = Durations.Move > TimeSpan.Zero ? before + LettersInAMove * _frames.Delta / Durations.Move.TotalSeconds : double.MaxValue;
        if (Math.Floor(written) > before) Post(OnTypewriterCharacterEvent);
        if (written < Text?.Length)
        {
            Show(written);
            return;
        }
        Finish();
    }

    void Show(double? letters)
    {
        _written = letters;
        // a group without a part would hide nothing
        Clip = letters is { } count
            ? new GeometryGroup { FillRule = FillRule.NonZero, Children = [new RectangleGeometry(), .. TextLayout.HitTestTextRange(0, (int)count).Select(line => new RectangleGeometry(line))] }
            : null;
    }

    void FallSilent()
    {
        Stop();
        Show(null);
        if (_startSound != 0) _sounds.Stop(_startSound);
        if (_endSound != 0) _sounds.Stop(_endSound);
        _startSound = _endSound = 0;
    }

    uint Post(string? sound) => string.IsNullOrEmpty(sound) ? 0 : _sounds.Post(sound);
}
