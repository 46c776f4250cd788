using Avalonia;
using Avalonia.Animation.Easings;
using Avalonia.Controls;
using Avalonia.Media;
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Framework;
using Velmora.Game.PlayerStore;
using Velmora.Game.UI;

namespace Velmora.Game.Rewards;

/// <summary>
/// The ground at night on which a pack is opened, and each thing that can happen there. A <see cref="PackOpeningSequence"/> decides on their order.
/// This half is about the pack; the other is about its cards.
/// </summary>
public partial class PackStage : UserControl, IInjected
{
    const double RestingDarkness = 0.8;

    static readonly Easing Out = new CubicEaseOut(), In = new CubicEaseIn(), InOut = new CubicEaseInOut(), Land = new SplineEasing(0.2, 1.3, 0.4, 1);

    /// <summary>Where the cards lie while they are in the pack.</summary>
    static readonly CardPose InPack = new(new(0, 330), 0.78);

    [Inject] readonly ISceneObjectInstantiator _instantiator = null!;
    [Inject] readonly PlayerManager _player = null!;
    [Inject] readonly SoundPlayer _sounds = null!;
    [Inject] readonly HapticManager _haptics = null!;
    [Inject] readonly Frames _frames = null!;

    readonly List<CardRevealComponent> _cards = [];
    readonly TranslateTransform _packPlace = new(0, -2400), _quake = new();
    readonly RotateTransform _packLean = new();
    readonly ScaleTransform _titleSize = new(), _waveSize = new();

    Animator _animator = null!;
    bool _isHurried;

    public PackStage()
    {
        InitializeComponent();
        Scene.RenderTransform = _quake;
        Pack.RenderTransform = new TransformGroup { Children = { _packLean, _packPlace } };
        Headline.RenderTransform = _titleSize;
        Wave.RenderTransform = _waveSize;
    }

    /// <summary>The best card gives its colour to the light that comes out of the pack.</summary>
    RevealStyle Best => _cards.Select(card => card.Style).MaxBy(style => style.Lamps) ?? RevealStyle.Common;

    public void OnInjected()
    {
        _animator = new Animator(this, _frames);
        Ground.Club = _player.GetUserClub()?.CrestId ?? "";
    }

    public void ShowPack(PackOpeningVisualsEntry visuals) => Pack.Show(visuals);

    /// <summary>The first lies on top.</summary>
    public void Fill(IEnumerable<CardData> cards, bool showCollectionIcon)
    {
        foreach (var card in cards)
        {
            var reveal = _instantiator.Instantiate<CardRevealComponent>();
            reveal.SetCard(card, showCollectionIcon);
            reveal.IsVisible = false;
            Cards.Children.Insert(0, reveal);
            _cards.Add(reveal);
        }
        Pack.SetLight(Best.Color);
    }

    /// <summary>Tells the player what he can do; none takes the words away.</summary>
    public void Ask(string? term)
    {
        PromptChip.IsVisible = term != null;
        if (term != null) Prompt.SetTerm(term);
    }

    /// <summary>Ends the present step at once. The next one takes its time again.</summary>
    public void Hurry()
    {
        _isHurried = true;
        _animator.Skip();
    }

    public async Task BringPack(string? packKey)
    {
        _isHurried = false;
        _sounds.Post("AUE_POE_SWIPEUP");
        Title.SetTerm(RewardUtils.PacksEditionConfig.GetPackTitleLocTerm(packKey));
        await Play("arrive", Durations.Reveal * 1.4, share =>
        {
            _packPlace.Y = -2000 * (1 - Land.Ease(share));
            _packLean.Angle = -14 * (1 - Out.Ease(share));
            Headline.Opacity = share.Share(0.5, 1);
            Light.Show(Colors.White, 0.3 * share, 0);
        });
        _sounds.Post("AUE_POE_PREOPEN");
    }

    /// <summary>The foil gives way as far as the player has pulled, and never closes again.</summary>
    public void Pull(double share)
    {
        if (share <= Pack.Torn) return;
        if (Pack.Torn == 0) _sounds.Post("AUE_POE_SWIPE_OPEN");
        Pack.Tear(Math.Min(1, share));
        _packLean.Angle = 2 * Math.Sin(Math.PI * Pack.Torn);
        Light.Show(Best.Color, double.Lerp(0.3, 0.8, Pack.Torn), 0);
        if (Pack.TranslatePoint(Pack.TearPoint, Particles) is { } at) Particles.Play(SparksOf(Best) with { Count = 4, Speed = 1100, Spread = 150 }, at);
    }

    /// <summary>Tears what is left, and takes the cards out, face down.</summary>
    public async Task OpenPack()
    {
        _isHurried = false;
        var torn = Pack.Torn;
        await Play("tear", Durations.Move * (1.3 * (1 - torn)), share => Pull(double.Lerp(torn, 1, share)));
        _sounds.Post("AUE_POE_SWIPE_OPENED");
        _haptics.PlayHaptic(Best.Haptic);
        Particles.Play(SparksOf(Best) with { Count = 90, Speed = 2800, Spread = 100 }, new(720, 830));
        foreach (var card in _cards) card.IsVisible = true;
        await Play("unpack", Durations.Reveal * 2, share =>
        {
            Pack.ThrowTop(share.Share(0, 0.5));
            Pack.Dim(share.Share(0.3, 0.7));
            _packPlace.Y = 2200 * In.Ease(share.Share(0.15, 0.85));
            Headline.Opacity = 1 - share.Share(0, 0.3);
            Light.Show(Best.Color, double.Lerp(0.8, 0, share.Share(0.4, 1)), 0);
            foreach (var (place, card) in _cards.Index())
                card.Pose = (InPack with { Offset = new(0, 330 - 520 * Out.Ease(share.Share(0.05, 0.6))) }).Towards(InStack(place), InOut.Ease(share.Share(0.6, 1)));
        });
        Pack.IsVisible = false;
    }

    static ParticleBurst SparksOf(RevealStyle style) => Bursts.Sparks with { Colors = [style.Color, style.Color, Colors.White] };

    async Task Play(string clip, TimeSpan length, Action<double> pose)
    {
        await _animator.PlayAsync(clip, _isHurried ? TimeSpan.Zero : length, pose, _frames);
        this.LifetimeToken().ThrowIfCancellationRequested();
    }
}
