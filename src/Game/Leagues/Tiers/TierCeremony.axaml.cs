/*
 * Plays the climb as two movements on one Animator: Gather narrows the old crest to a line, and
 * Arrive opens the new one from that line. Both compute their whole pose from a share between 0
 * and 1, so each frame stands by itself. Play prepares the crests while hidden, awaits the
 * movements in turn and hides the control again.
 */
using Avalonia.Animation.Easings;
using Avalonia.Controls;
using Avalonia.Media;
using Velmora.Game.App;
using Velmora.Game.Framework;
using Velmora.Game.UI;

namespace Velmora.Game.Leagues;

/// <summary>The climb: the old crest gathers light in the dark and turns over, the new one comes out of it and the lamps go on.</summary>
public partial class TierCeremony : UserControl
{
    [Inject] readonly Frames _frames = null!;
    [Inject] readonly SoundPlayer _sounds = null!;
    [Inject] readonly HapticManager _haptics = null!;

    readonly ScaleTransform _left = new(), _reached = new(), _wave = new();

    Animator? _animator;

    public TierCeremony()
    {
        InitializeComponent();
        (Left.RenderTransform, Reached.RenderTransform, Wave.RenderTransform) = (_left, _reached, _wave);
        Skip.Click += (_, _) => _animator?.Skip();
    }

    /// <summary>Ends by itself; a press cuts each of its two movements short.</summary>
    public async Task Play(int tierNumber, string? countryCode, string stadium)
    {
        if (!this.IsAlive()) return;
        _animator ??= new(this, _frames);
        Ground.Club = stadium;
        Title.SetTerm("Leagues/Tiers/Climbed", ("PARAM_VALUE", tierNumber));
        await Task.WhenAll(Left.InitAsync(tierNumber - 1, countryCode), Reached.InitAsync(tierNumber, countryCode));
        IsVisible = true;
        // The control has just become visible; Hero.Bounds must be laid out before the particles
        // take their centre from it.
        UpdateLayout();

        _sounds.Post("AUE_REDEEMLEAGUE_START");
        // Resets what an earlier run left at its end: the new crest has no width, wave and words
        // are unseen, and the dark is full. Gather touches none of these.
        Arrive(0);
        Particles.Play(Bursts.Light, Hero.Bounds.Center);
        await _animator.PlayAsync("Gather", Durations.Feast, Gather, _frames);

        _sounds.Post("AUE_UI_LEAGUES_TIERUPGRADE");
        _haptics.PlayHaptic("hap_transient_strength_40_20ms");
        Particles.Play(Bursts.Sparks, Hero.Bounds.Center);
        Particles.Play(Bursts.Confetti, Hero.Bounds.Center);
        await _animator.PlayAsync("Upgrade", Durations.Feast * 3, Arrive, _frames);
        Particles.Clear();
        IsVisible = false;
    }

    void Gather(double share)
    {
        Opacity = share.Share(0, 0.15);
        Light.Opacity = share;
        _left.ScaleY = double.Lerp(0.85, 0.65, share);
        // The last fifth turns the crest edge-on: at 0.9 its width is 0.67 * cos 45°, about 0.47,
        // and at 1 it is zero. The height ends at 0.65, where Arrive starts.
        _left.ScaleX = _left.ScaleY * Math.Cos(share.Share(0.8, 1) * Math.PI / 2);
    }

    void Arrive(double share)
    {
        var spread = new CubicEaseOut().Ease(share.Share(0, 0.3));
        _reached.ScaleY = double.Lerp(0.65, 1, new BackEaseOut().Ease(share.Share(0, 0.16)));
        _reached.ScaleX = _reached.ScaleY * Math.Sin(share.Share(0, 0.05) * Math.PI / 2);
        _wave.ScaleX = _wave.ScaleY = 1 + 2 * spread;
        // At share 0 the formula alone would give full opacity, and the wave would stand there all
        // through Gather.
        Wave.Opacity = share > 0 ? 1 - spread : 0;
        Dark.Opacity = 1 - 0.75 * spread;
        Words.Opacity = share.Share(0.06, 0.16);
    }
}
