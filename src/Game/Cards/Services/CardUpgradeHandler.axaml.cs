using Avalonia;
using Avalonia.Animation.Easings;
using Avalonia.Controls;
using Avalonia.Input;
using Avalonia.Media;

namespace Velmora.Game;

/// <summary>Shows how a card rises: it waits for the server, gathers light and stands there as the next level. A press goes on.</summary>
public partial class CardUpgradeHandler : UserControl
{
    static readonly TimeSpan TimeToRead = TimeSpan.FromSeconds(3);

    Frames _frames = null!;
    SoundPlayer _sounds = null!;
    HapticManager _haptics = null!;
    Animator _animator = null!;

    public CardUpgradeHandler() => InitializeComponent();

    public void Inject(Frames frames, SoundPlayer sounds, HapticManager haptics)
    {
        _frames = frames;
        _sounds = sounds;
        _haptics = haptics;
        _animator = new Animator(this, frames);
    }

    public void ShowCard(UserFootballer footballer) => Card.SetData(footballer, showXpIcon: false);

    /// <summary>The footballer has his new card already. Ends when the player has seen it.</summary>
    public async Task PlayUpgrade(UserFootballer footballer)
    {
        Card.StartCardShineAnim();
        await _frames.TweenAsync(0, 1, Durations.Feast, GatherLight, new CubicEaseIn());
        ShowCard(footballer);
        ShowSkill(footballer.CardData);
        Classes.Add("risen");
        PlayLevelUp(footballer.CardData.Level);
        Card.StartCardShineAnim();
        await _frames.TweenAsync(1, 0, Durations.Reveal, GatherLight, new CubicEaseOut());
        await _animator.PlayAsync("read", TimeToRead);
    }

    void GatherLight(double light)
    {
        Hero.RenderTransform = new ScaleTransform(1 + 0.15 * light, 1 + 0.15 * light);
        Flash.Opacity = light * light;
    }

    void PlayLevelUp(int level)
    {
        _sounds.Post($"AUE_CARDPROGRESSION_LEVEL_{level}");
        _haptics.PlayHaptic($"hap_cardProgression_level{level}");
        var middle = Card.TranslatePoint(new Point(Card.Bounds.Width / 2, Card.Bounds.Height / 2), Particles) ?? default;
        Particles.Play(level == GameConstants.Skills.MAX_LEVEL ? Bursts.Confetti : Bursts.Sparks, middle);
    }

    void ShowSkill(CardData card)
    {
        var skill = card.SkillStats.Skills?.Find(option => option.Level == card.Level)?.ChosenSkill;
        NewSkill.IsVisible = skill != null;
        if (skill == null) return;
        SkillIcon.Data = SkillLook.IconOf(skill.LocKeyName);
        SkillName.SetTerm($"CardData/{skill.LocKeyName}");
        SkillDescription.SetTerm($"CardData/{skill.LocKeyDescription}");
    }

    void OnPress(object? sender, PointerPressedEventArgs e) => _animator.Skip();
}
