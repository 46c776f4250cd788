/*
 * Plays one reveal from start to end: PlayAnimation fills in the trait, Appear runs the intro, and
 * after a pause FlyTo carries Flier to the traits button. The returned task ends only when the
 * component is hidden again. OnInjected must have run before, as it creates the animator that
 * these steps use.
 */
using Avalonia;
using Avalonia.Controls;
using Avalonia.Media;
using Velmora.Game.App;
using Velmora.Game.Framework;
using Velmora.Game.UI;

namespace Velmora.Game.Squad;

/// <summary>A new trait stands in the middle of the stage for a moment, and flies into the top bar.</summary>
public partial class TraitRevealComponent : UserControl, IInjected
{
    const double ShowSeconds = 1.5, FlightSeconds = 1.3, ContentEndScale = 0.2;

    [Inject] readonly Frames _frames = null!;
    [Inject] readonly SoundPlayer _sounds = null!;

    Animator _animator = null!;

    public TraitRevealComponent() => InitializeComponent();

    public void OnInjected() => _animator = new(this, _frames);

    /// <param name="traitsButton">Where it flies; without one it only stands.</param>
    public async Task PlayAnimation(TraitConfig trait, Control? traitsButton, CancellationToken token)
    {
        Badge.Show(trait, isLarge: true);
        TraitName.SetTerm(trait.NameLocTerm);
        Description.SetTerm(trait.DescriptionLocTerm);
        IsVisible = true;
        try
        {
            await Appear();
            await _frames.Delay(ShowSeconds, token);
            _animator.Set("shown", false);
            // TranslatePoint gives null when the button and this control share no visual tree; the
            // flight is then left out.
            if (traitsButton?.TranslatePoint(CentreOf(traitsButton), this) is { } goal) await FlyTo(goal, token);
        }
        finally
        {
            // Runs after a cancellation or fault too, so the next reveal doesn't start displaced
            // or shrunk.
            IsVisible = false;
            Flier.RenderTransform = null;
            _animator.Set("shown", false);
        }
    }

    Task Appear()
    {
        // The control has only just become visible; without a layout pass the bounds used for the
        // sparks could be out of date.
        UpdateLayout();
        _animator.Set("shown", true);
        _sounds.Post("AUE_UI_SUBS_TRAIT_ANIMATION_ACTIVATED");
        Sparks.Play(Bursts.Sparks, Flier.Bounds.Center);
        return _animator.PlayAsync("intro", Durations.Reveal);
    }

    async Task FlyTo(Point goal, CancellationToken token)
    {
        var way = goal - Flier.Bounds.Center;
        await _frames.TweenAsync(0, 1, TimeSpan.FromSeconds(FlightSeconds), time =>
        {
            // The place is eased twice, the size not at all: at time 0.25 it has gone about 7% of
            // the way, but is already down to 0.8.
            var (place, size) = (way * SmoothStep(SmoothStep(time)), double.Lerp(1, ContentEndScale, time));
            // Scaling comes first, so that it doesn't shorten the way.
            Flier.RenderTransform = new MatrixTransform(Matrix.CreateScale(size, size) * Matrix.CreateTranslation(place));
        }, token: token);
        _sounds.Post("AUE_UI_SUBS_TRAIT_ANIMATION_ADDTOTRAITS");
    }

    static Point CentreOf(Control control) => new Rect(control.Bounds.Size).Center;

    static double SmoothStep(double x) => x * x * (3 - 2 * x);
}
