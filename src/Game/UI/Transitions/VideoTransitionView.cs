using Avalonia.Controls;
using Avalonia.Media;
using Velmora.Game.Framework;

namespace Velmora.Game.UI;

/// <summary>A film as its pictures.</summary>
public sealed record VideoClip(IReadOnlyList<IImage> Pictures, double PicturesPerSecond);

/// <summary>A film over the whole stage that covers a change. None is shown yet: <see cref="VFXFootballTransitionView"/> covers those of the game.</summary>
public class VideoTransitionView : VelmoraBaseView
{
    [Inject] readonly Frames _frames = null!;
    [Inject] readonly SoundPlayer _sounds = null!;

    readonly Image _screen = new() { Stretch = Stretch.UniformToFill, IsVisible = false };

    public VideoTransitionView()
    {
        Classes.Add("still");
        Content = _screen;
    }

    public string? Sound { get; set; }

    /// <summary>How long the last picture stays.</summary>
    public double VfxDurationInSeconds { get; set; }

    /// <param name="onCompleted">Called once, also when the view goes before the film ends.</param>
    public void PlayVideo(VideoClip clip, Action onCompleted) => Detached.Run(async () =>
    {
        var (count, token) = (clip.Pictures.Count, CloseCancellationToken);
        _screen.IsVisible = true;
        if (Sound != null) _sounds.Post(Sound);
        try
        {
            var length = TimeSpan.FromSeconds(count / clip.PicturesPerSecond);
            await _frames.TweenAsync(0, count, length, place => _screen.Source = clip.Pictures.ElementAtOrDefault(Math.Min((int)place, count - 1)), token: token);
            await _frames.Delay(VfxDurationInSeconds, token);
        }
        finally
        {
            (_screen.IsVisible, _screen.Source) = (false, null);
            onCompleted();
        }
    });
}
