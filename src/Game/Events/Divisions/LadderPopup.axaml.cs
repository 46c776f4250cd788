using Avalonia.Controls;
using Avalonia.Media;
using Velmora.Game.App;
using Velmora.Game.Framework;
using Velmora.Game.UI;

namespace Velmora.Game.Events;

/// <summary>What the popups of the divisions share: a picture that lands, a line, and one button.</summary>
public partial class LadderPopup : UserControl
{
    [Inject] readonly SoundPlayer _sounds = null!;
    [Inject] readonly Frames _frames = null!;

    public LadderPopup() => InitializeComponent();

    /// <summary>Ends when the popup is gone. A press during its way in counts as soon as that is over.</summary>
    protected async Task Present(string title, IImage? picture, string? headline, string button, string sound)
    {
        var (animator, pressed, size) = (new Animator(this, _frames), new TaskCompletionSource(), new ScaleTransform());
        (Popup.Header, Picture.Source, Picture.RenderTransform) = (Terms.Get(title), picture, size);
        (Headline.Text, Continue.Content) = (headline, Terms.Get(button));
        Continue.Click += (_, _) => pressed.TrySetResult();
        await animator.PlayAsync("intro", Durations.Reveal, share => size.ScaleX = size.ScaleY = double.Lerp(1.8, 1, share * share), _frames);
        _sounds.Post(sound);
        Particles.Play(Bursts.Sparks, new(720, 1100));
        await pressed.Task.WaitAsync(this.LifetimeToken());
        await animator.PlayAsync("outro", Durations.Quick, share => Opacity = 1 - share, _frames);
        this.Destroy();
    }
}
